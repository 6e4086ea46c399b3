// What the conference library reports.

#include "business/wqqoruiinterface.h"
#include "common/appsignals.h"
#include "common/signin.h"
#include "common/wqappcontext.h"
#include "confsdk_names.h"
#include "logic/wqconfctrl.h"
#include "tools/jsonreader.h"

#include <QDebug>

namespace CONFNOTIFY = QORCLOUD::CONFNOTIFY;

namespace {

/// The text for the user, with the code for the support.
QString messageOf(const JsonReader& error)
{
    // An errMsg of "Busy" with a result of 5 gives "Busy (5)".
    return error.text("errMsg") + " (" + QString::number(error.integer("result")) + ')';
}

} // namespace

// Sorts the library's reports three ways. A changed endpoint is queued with its raw text, a type
// found in the table is parsed and handled at once on the calling thread, and the rest leaves as
// raw text through sig_dealNotify. Parsing happens in the second case alone, so receivers of the
// other two signals get unparsed text.
void WqQorUIInterface::onCtrlNotify(const std::string& type, const std::string& data)
{
    using F = WqQorUIInterface;
    // Built once, on the first call, and shared from then on. The lambdas must stay free of
    // captures to convert to plain function pointers, which is why the interface comes in as f.
    static const std::map<std::string, void (*)(F&, const JsonReader&)> handlers{
        {CONFNOTIFY::REGINFO,
         [](F& f, const JsonReader& json) {
             // The id already known is the fallback, so a report without a deviceid doesn't erase
             // it.
             f.m_context->myDeviceId = json.text("deviceid", f.m_context->myDeviceId);
         }},
        {CONFNOTIFY::CANCELED,
         [](F& f, const JsonReader& json) { emit f.sig_onSdkNotifyCallCanceled(json.text("conferenceId")); }},
        {CONFNOTIFY::INTERNAL_EXCEPTION_IN_MEETING, [](F& f, const JsonReader& json) { f.onConferenceError(json); }},
        {CONFNOTIFY::EXCPT_REASON_RECV_ERROR_FROM_SERVER,
         [](F& f, const JsonReader& json) { f.onConferenceError(json); }},
        {CONFNOTIFY::EXCEPTION_IN_MEETING, [](F& f, const JsonReader& json) { f.onMeetingError(json); }},
        {CONFNOTIFY::HOSTREQUEST, [](F& f, const JsonReader& json) { f.onHostRequest(json); }},
        {CONFNOTIFY::CONF_EVENT_REASON,
         [](F& f, const JsonReader& json) {
             // A report without a text has nothing to show the user and is dropped.
             if (const QString reason = json.text("errMsg"); !reason.isEmpty()) {
                 emit f.sig_onCommonResultMsgbox(CONFNOTIFY::CONF_EVENT_REASON, reason);
             }
         }},
        {CONFNOTIFY::DO_INTERNAL_TASK_MUST_IN_UI_THREAD,
         [](F& f, const JsonReader&) { emit f.sig_doSdkInternalTaskInUiThread(); }},
        {"trans_server_autonomy", [](F& f, const JsonReader& json) { f.onSessionEvent(json); }},
        {"callout_h323_device",
         [](F& f, const JsonReader& json) {
             emit f.sig_confCallH323Device(json.text("deviceName"), json.text("deviceIp"), json.text("deviceType"),
                                           json.text("cmdId"));
         }},
        {"hangup_h323_device",
         [](F& f, const JsonReader& json) {
             emit f.sig_confHangupH323Device(json.text("userId"), json.text("cmdId"));
         }},
        {"onMeetingReady", [](F&, const JsonReader&) { WqConfCtrl::Instance()->setMeetingReady(true); }},
        {"onMeetingUnready", [](F&, const JsonReader&) { WqConfCtrl::Instance()->setMeetingReady(false); }},
    };
    // Tested before the table, whose handlers run directly, because this type has to be queued.
    // The lambda copies data, since the reference may no longer be valid when it runs.
    if (type == CONFNOTIFY::ENPOINTCHANGED) {
        // By way of the business thread, like the joins, which it must not overtake.
        QMetaObject::invokeMethod(
            this, [this, data] { emit sig_onSdkNotifyEnpointChange(data); }, Qt::QueuedConnection);
    } else if (const auto handler = handlers.find(type); handler != handlers.end()) {
        handler->second(*this, JsonReader::fromText(QString::fromStdString(data)));
    } else {
        emit sig_dealNotify(QString::fromStdString(type), QString::fromStdString(data));
    }
}

void WqQorUIInterface::onConferenceError(const JsonReader& error)
{
    // An empty reader holds neither type nor text, so it is logged and no signal goes out.
    if (error.isEmpty()) {
        qDebug() << "Json error in CONFNOTIFY::INTERNAL_EXCEPTION_IN_MEETING";
        return;
    }
    qDebug() << "  INTERNAL_EXCEPTION_IN_MEETING, type: " << error.text("type") << ", errmsg=" << messageOf(error);
    emit sig_onCommonResult(error.text("type"), messageOf(error));
}

void WqQorUIInterface::onMeetingError(const JsonReader& error)
{
    // Comes before the check for an empty report, so the loading indicator goes away even when the
    // report can't be read.
    emit sig_hideLoadingIndicator();
    if (error.isEmpty()) {
        qDebug() << "Json error in CONFNOTIFY::EXCEPTION_IN_MEETING";
        return;
    }
    const QString type = error.text("type");
    qDebug() << "  EXCEPTION_IN_MEETING, type: " << type << ", errmsg=" << messageOf(error);
    // Both passcode cases lead to the same signal, and its flag tells them apart: false when no
    // passcode was given, true when the one given was wrong.
    if (type == "CONFERENCE_JOIN_FAIL_MISSING_PASSCODE") {
        emit sig_onConfNeedPwd(false);
    } else if (type == "CONFERENCE_JOIN_FAIL_INVALID_PASSCODE") {
        emit sig_onConfNeedPwd(true);
    } else if (type == "CONFERENCE_ADHOC_CONFLICT" && !SignIn::isGuest()) { // He can end nobody's.
        emit sig_onConfCreateConflict(messageOf(error));
    } else {
        // Other types end the call after the message, and so does a conflict met by a guest. The
        // branches above don't emit sig_onCallEnd, so a new action there must not rely on it.
        emit sig_onCommonResultMsgbox("EXCEPTION_IN_MEETING", messageOf(error));
        emit sig_onCallEnd();
    }
}

void WqQorUIInterface::onHostRequest(const JsonReader& request)
{
    using F = WqQorUIInterface;
    // The handlers turn the host's wish into a signal and don't call the matching slots of this
    // class themselves. The two device changes are the exception: they go through announceDevice,
    // which may send a request directly.
    static const QMap<QString, void (*)(F&, const QString&, const JsonReader&)> actions{
        {"requestStartAudio", [](F& f, const QString&, const JsonReader&) { emit f.sig_hostRequestStartAudio(); }},
        {"requestStartVideo", [](F& f, const QString&, const JsonReader&) { emit f.sig_hostRequestStartVideo(); }},
        {"muteAttendeeAudio",
         [](F& f, const QString& conference, const JsonReader& json) {
             emit f.sig_confControlmuteaudio(conference, json.text("deviceId"), json.flag("mute"));
         }},
        {"muteAttendeeAudioAll",
         [](F& f, const QString& conference, const JsonReader& json) {
             emit f.sig_confControlmuteAll(conference, json.flag("mute"), json.flag("allowUnmuteBySelf"));
         }},
        {"blockAttendeeVideo",
         [](F& f, const QString& conference, const JsonReader& json) {
             emit f.sig_confControlmutevideo(conference, json.text("deviceId"), json.flag("isBlock"));
         }},
        {"lockMeeting",
         [](F& f, const QString& conference, const JsonReader& json) {
             emit f.sig_confControllockmeeting(conference, json.flag("lock"));
         }},
        {"endMeeting", [](F& f, const QString&, const JsonReader&) { emit f.sig_confControlendmeeting(); }},
        {"leaveMeeting", [](F& f, const QString&, const JsonReader&) { emit f.sig_confControlleavemeeting(); }},
        {"makeCohost",
         [](F& f, const QString& conference, const JsonReader& json) {
             emit f.sig_confControlMakeCohost(conference, json.text("deviceId"), json.flag("isCoHost"));
         }},
        {"makeHost", [](F& f, const QString& conference,
                        const JsonReader& json) { emit f.sig_confControlMakeHost(conference, json.text("deviceId")); }},
        {"cameraDeviceChanged",
         [](F& f, const QString&, const JsonReader& json) { f.announceDevice("camera", json.flag("camera")); }},
        {"micDeviceChanged",
         [](F& f, const QString&, const JsonReader& json) { f.announceDevice("microphone", json.flag("microphone")); }},
        {"confRecord",
         [](F& f, const QString&, const JsonReader& json) { emit f.sig_confControlRecord(json.flag("record")); }},
    };
    // QMap::value gives a null pointer for an action that isn't listed, so such a request is
    // ignored without a log entry.
    if (const auto action = actions.value(request.text("action"))) {
        // The conference id comes from the context and not from the request, so the action applies
        // to the current conference whatever the request says.
        action(*this, m_context->getCurConf().getId(), request);
    }
}

/// The service ends the session, or hands over a new one.
void WqQorUIInterface::onSessionEvent(const JsonReader& event)
{
    const QString action = event.text("action");
    if (action == "BE_LOGOUT") {
        // Switched off before the logout is announced, so whatever reacts to the signal already
        // finds automatic login disabled.
        m_config.setAutoLogin(false);
        emit sig_onLogout(false, tr("The account is forced to logout the device."));
    } else if (action == "sso_login") {
        const QString token = event.text("token");
        if (token.isEmpty()) {
            callback_oauthLogin({}, {}); // refused
        } else {
            // begin comes before the signal, so the sign-in has its mode and asker by the time a
            // listener acts on the token.
            SignIn::begin(LoginMode::SAML, SignIn::Asker::LoginWindow);
            emit AppSignals::Instance()->sig_toLoginBySaml(token);
        }
    }
}

void WqQorUIInterface::announceDevice(const char* kind, bool exists)
{
    // With its own meeting window the client just announces the state by signal; otherwise this
    // object passes it straight to slot_confSyncdata, which sends it to the service.
    if (m_context->hasOwnMeetingWindow) {
        emit sig_onConfSyncdata(kind, exists);
    } else {
        slot_confSyncdata(kind, exists);
    }
}

void WqQorUIInterface::slot_confSyncdata(const QString& deviceType, bool bExist)
{
    const QString conference = m_context->getCurConf().getId();
    // Devices can change outside a conference too; then there is nothing to keep in step, and the
    // change is dropped.
    if (conference.isEmpty()) {
        return;
    }
    // The device type becomes a key of the JSON below, so just these two exact names pass. A
    // deviceType of "camera" with bExist true adds "camera": true to the request.
    if (deviceType != "microphone" && deviceType != "camera") {
        return;
    }
    send("CONF", QORCLOUD::CONF::SYNCDATA,
         {{"conferenceid", conference},
          {"externaldeviceid", m_context->myDeviceId.get()},
          {"synctype", "device"},
          {deviceType, bExist}});
}
