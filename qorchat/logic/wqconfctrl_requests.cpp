// What a window may ask of the running meeting.

#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "logic/wqconfctrl.h"

#include <QDebug>

using QORCLOUD::AVSDK;

namespace {

/// By the engine's result code.
constexpr const char* RESULT_TEXTS[] = {
    QT_TRANSLATE_NOOP("WqConfCtrl", "Success"),
    QT_TRANSLATE_NOOP("WqConfCtrl", "This feature is currently invalid"),
    QT_TRANSLATE_NOOP("WqConfCtrl", "Incorrect usage of the feature"),
    QT_TRANSLATE_NOOP("WqConfCtrl", "Wrong parameter"),
    QT_TRANSLATE_NOOP("WqConfCtrl", "Loading module failed"),
    QT_TRANSLATE_NOOP("WqConfCtrl", "No memory is allocated"),
    QT_TRANSLATE_NOOP("WqConfCtrl", "Internal service error"),
    QT_TRANSLATE_NOOP("WqConfCtrl", "Not initialized before the usage"),
    QT_TRANSLATE_NOOP("WqConfCtrl", "Not authorized before the usage"),
    QT_TRANSLATE_NOOP("WqConfCtrl", "No recording in process"),
    QT_TRANSLATE_NOOP("WqConfCtrl", "Transcoder module is not found"),
    QT_TRANSLATE_NOOP("WqConfCtrl", "The video service is not ready"),
    QT_TRANSLATE_NOOP("WqConfCtrl", "No permission"),
    QT_TRANSLATE_NOOP("WqConfCtrl", "Unknown error"),
    QT_TRANSLATE_NOOP("WqConfCtrl", "The other instance of the SDK is in process"),
    QT_TRANSLATE_NOOP("WqConfCtrl", "SDK internal error"),
    QT_TRANSLATE_NOOP("WqConfCtrl", "No audio device found"),
    QT_TRANSLATE_NOOP("WqConfCtrl", "No video device found"),
    QT_TRANSLATE_NOOP("WqConfCtrl", "API calls too frequently"),
    QT_TRANSLATE_NOOP("WqConfCtrl", "User can't be assigned with new privilege"),
    QT_TRANSLATE_NOOP("WqConfCtrl", "The current meeting doesn't support the feature"),
    QT_TRANSLATE_NOOP("WqConfCtrl", "The current user is not the presenter"),
    QT_TRANSLATE_NOOP("WqConfCtrl", "There is no sharing"),
    QT_TRANSLATE_NOOP("WqConfCtrl", "Incorrect ViewType parameters"),
    QT_TRANSLATE_NOOP("WqConfCtrl", "Annotation is disabled"),
    QT_TRANSLATE_NOOP("WqConfCtrl", "Current OS doesn't support the setting"),
};

// An empty id counts as no running meeting, and the requests below then send nothing.
QString currentConference()
{
    return appContext()->getCurConf().getId();
}

// The values have a parameter pack of their own, so their types may differ from the method's and
// are converted at the call. Returns -1 without an engine, otherwise the engine's own code, which
// getErrorCodeDescribe can put into words.
template<class... Parameters, class... Values>
int tell(AVSDK* media, const char* operation, int (AVSDK::*call)(Parameters...), const Values&... values)
{
    if (!media) {
        return -1;
    }
    const int result = (media->*call)(values...);
    // Only the operation's name and its result are logged, which keeps login's password out of the
    // log.
    qDebug() << operation << "Ret =" << result;
    return result;
}

} // namespace

// Sends nothing without a current conference or a device id, and the caller isn't told. The signal
// must take the conference id, the device id and then the values, in this order; connectRequests
// ties it to the facade. As a template defined here, it can be used only in this source file.
template<class Signal, class... Values>
void WqConfCtrl::requestFor(const QString& deviceId, Signal signal, Values... values)
{
    const QString conference = currentConference();
    if (!conference.isEmpty() && !deviceId.isEmpty()) {
        emit(this->*signal)(conference, deviceId, values...);
    }
}

void WqConfCtrl::reqContentShare(bool open)
{
    requestFor(getDeviceId(), &WqConfCtrl::sig_confControlcontentshare, open);
}

void WqConfCtrl::reqLockConference(bool lock)
{
    // No device takes part, so requestFor doesn't fit and the conference is tested here. The cloud
    // recording requests do the same.
    if (const QString conference = currentConference(); !conference.isEmpty()) {
        emit sig_confControllockmeeting(conference, lock);
    }
}

void WqConfCtrl::reqHandUp(const QString& deviceId, bool raise)
{
    requestFor(deviceId, &WqConfCtrl::sig_confControlhandup, raise);
}

void WqConfCtrl::reqOperator(const QString& deviceId, bool grant)
{
    requestFor(deviceId, &WqConfCtrl::sig_confControlauthority, grant);
}

void WqConfCtrl::reqSetHost(const QString& deviceId, bool make)
{
    // One expression can choose between the two signals only because they have the same type. The
    // choice itself says what is wanted, so make isn't sent along.
    requestFor(deviceId, make ? &WqConfCtrl::sig_confControlMakeHost : &WqConfCtrl::sig_confControlReclaimhost);
}

void WqConfCtrl::reqReclaimHost(const QString& deviceId)
{
    reqSetHost(deviceId, false);
}

void WqConfCtrl::reqSetCoHost(const QString& deviceId, bool make)
{
    requestFor(deviceId, &WqConfCtrl::sig_confControlMakeCohost, make);
}

// Concerns this device alone, while reqAdminMute takes the id of the participant to mute.
void WqConfCtrl::reqLocalMute(bool mute)
{
    requestFor(getDeviceId(), &WqConfCtrl::sig_confControlMuteaudio_local, mute);
}

void WqConfCtrl::reqAdminMute(const QString& deviceId, bool mute)
{
    requestFor(deviceId, &WqConfCtrl::sig_confControlmuteaudio, mute);
}

void WqConfCtrl::reqVideoMute(const QString& deviceId, bool mute)
{
    requestFor(deviceId, &WqConfCtrl::sig_confControlmutevideo, mute);
}

void WqConfCtrl::reportSigningResult()
{
    requestFor(getDeviceId(), &WqConfCtrl::sig_confSigning, 1);
}

void WqConfCtrl::reportRollingResult(bool answered)
{
    requestFor(getDeviceId(), &WqConfCtrl::sig_confRolling, answered);
}

// Goes to the business facade as sig_confPrerecord, with true to start and false to stop, and
// brings back no result. startCloudRecording asks the engine directly and returns its code.
void WqConfCtrl::reqStartCloudRecording()
{
    if (const QString conference = currentConference(); !conference.isEmpty()) {
        emit sig_confPrerecord(conference, true);
    }
}

void WqConfCtrl::reqStopCloudRecording()
{
    if (const QString conference = currentConference(); !conference.isEmpty()) {
        emit sig_confPrerecord(conference, false);
    }
}

void WqConfCtrl::reqKick(const QString& deviceId, bool)
{
    requestFor(deviceId, &WqConfCtrl::sig_confDisconnectparticipant);
}

int WqConfCtrl::reqStartLocalRecording()
{
    // The member m_media is read once, when it is passed, so tell tests and calls the same engine.
    // The function's name serves as the label in the log.
    return tell(m_media, __func__, &AVSDK::startLocalRecording, std::string());
}

int WqConfCtrl::reqStopLocalRecording()
{
    return tell(m_media, __func__, &AVSDK::stopLocalRecording);
}

int WqConfCtrl::startCloudRecording()
{
    return tell(m_media, __func__, &AVSDK::startCloudRecording);
}

int WqConfCtrl::stopCloudRecording()
{
    return tell(m_media, __func__, &AVSDK::stopCloudRecording);
}

int WqConfCtrl::login(const QString& userName, const QString& password)
{
    return tell(m_media, __func__, &AVSDK::login, userName.toStdString(), password.toStdString());
}

// A 0 says only that the engine was asked, and -1 that there is none.
int WqConfCtrl::choseEncoder(int encoder)
{
    // A local copy, so that the test and the call agree even if m_media changes in between.
    AVSDK* const media = m_media;
    if (!media) {
        return -1;
    }
    media->choseEncoder(encoder);
    return 0;
}

bool WqConfCtrl::isSupportPhoneFeature() const
{
    AVSDK* const media = m_media;
    // Without an engine the answer is false, the same as for an engine that lacks the feature.
    return media && media->isSupportPhoneFeature();
}

QString WqConfCtrl::getErrorCodeDescribe(int code)
{
    // The 26 texts stand for codes 0 to 25: code 3 gives "Wrong parameter", while 26, or the -1
    // from tell, gets the text with the number. A new text belongs at the end, since one put in
    // the middle would shift the codes after it.
    const bool isKnown = code >= 0 && code < int(std::size(RESULT_TEXTS));
    // The table only marks its texts for translation, so they are translated here, at each lookup.
    return isKnown ? tr(RESULT_TEXTS[code]) : tr("Unknow error, code = %1").arg(code);
}
