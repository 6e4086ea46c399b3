/*
 * Runs a guest's stay at another server's conference in a process of its own. start() packs the
 * settings for it in the calling process, and takeSettings() writes them in the new one before
 * anything reads them. A Visit then waits for the engine, opens the join dialog for the stored
 * link, and replaces the usual sign-in and log-out steps with an end of the process. Whatever ends
 * it goes through end(), and m_reason carries the explanation to runVisit().
 */
#include "qorchat/visit.h"

#include "common/settingsfile.h"
#include "filemanager/wqavatarmanager.h"
#include "logic/wqconfctrl.h"
#include "maccontrol.h"
#include "qorchat/joinlink.h"
#include "ui/ConferenceUI/otherconference.h"
#include "ui/CustomUI/wqmsgtip.h"

#include <QJsonDocument>
#include <QJsonObject>

namespace {

const char GLOBAL[] = "global.ini";
const char DEVICES[] = "Setting.ini";

SettingsFile settingsFile(const QString& name)
{
    return SettingsFile(SettingsFile::pathOf(name), name == DEVICES ? "UTF-8" : nullptr);
}

QJsonObject valuesOf(const QString& name, const QStringList& keys)
{
    QJsonObject values;
    for (const QString& key : keys) {
        // A key without a value is left out, so the new process uses its own default for it.
        if (const QVariant value = settingsFile(name).value(key); value.isValid()) {
            values[key] = QJsonValue::fromVariant(value);
        }
    }
    return values;
}

} // namespace

bool Visit::start(const JoinLink& link)
{
    QJsonObject global = valuesOf(GLOBAL, {"/app/lang", "/app/loglevel", "/app/guestName"});
    global["/app/deployMode"] = "enterprise";
    global["/app/enterpriseServer"] = link.server();
    // With a first run, takeOverDeployment() in main could put the edition's server in place of
    // the link's.
    global["/app/firsttimerun"] = false;
    const QJsonObject devices =
        valuesOf(DEVICES, {"Equipment/MicphoneDevice", "Equipment/SpeakerDevice", "Equipment/CameraDevice",
                           "Equipment/EnableAutoAdjustMic", "Equipment/EnableHDVideo", "Equipment/EnableHardwareEncode",
                           "Equipment/ConfMuteMic", "Equipment/ConfMuteCamera"});
    return MacControl::startVisit(link.joinAddress(),
                                  QJsonDocument(QJsonObject{{GLOBAL, global}, {DEVICES, devices}}).toJson());
}

void Visit::takeSettings(const QByteArray& settings)
{
    // Unreadable bytes give an empty object, and then both files are written with no values.
    const QJsonObject files = QJsonDocument::fromJson(settings).object();
    for (const char* name : {GLOBAL, DEVICES}) {
        settingsFile(name).write(files[name].toObject().toVariantMap());
    }
}

Visit::Visit()
{
    silenceLogin();
    SignIn::begin(LoginMode::GUEST, SignIn::Asker::JoinDialog); // Up to the join dialog, it can fail as that can.
    limitGuest();
    const auto* hub = AppSignals::Instance();
    // Queued, since an answer during start() could otherwise reach onStarted() before runClient()
    // has passed the link, and the dialog would open without one.
    connect(hub, &AppSignals::sig_sdkInitRet, this, &Visit::onStarted, Qt::QueuedConnection);
    connect(hub, &AppSignals::sig_loginByGuest, this, [this] {
        limitGuest();
        emit AppSignals::Instance()->sig_showLoadingIndicator();
    });
    // The service would make somebody else of him.
    connect(hub, &AppSignals::sig_toLoginBySaml, this, [this] { slot_onLogout(false, {}); });
    connect(WqConfCtrl::Instance(), &WqConfCtrl::sig_onCallConnected, this, [this] {
        m_isInMeeting = true;
        // What went wrong before the call no longer explains how the visit ends.
        m_reason.clear();
    });
}

void Visit::startLater()
{
    loadServerJsonErrorCode();
    WqAvatarManager::Instance();
    emit AppSignals::Instance()->sig_showLoadingIndicator();
}

void Visit::onStarted(int result)
{
    disconnect(AppSignals::Instance(), &AppSignals::sig_sdkInitRet, this, nullptr); // The engine may start once more.
    emit AppSignals::Instance()->sig_hideLoadingIndicator();
    if (result != 0) {
        end(tr("The conference's server can't be reached, or doesn't let this client in."));
        return;
    }
    SignIn::settle();
    // Closing the dialog without signing in ends the visit. The empty reason keeps one stored
    // earlier; if there is none, runVisit() shows no message.
    connect(openJoinDialog(JoinLink(m_link)), &QObject::destroyed, this, [this] {
        if (SignIn::phase() == SignIn::Phase::Out) { // He may be signed in before the dialog is gone.
            end({});
        }
    });
}

void Visit::slot_onJoinConfFromWeb(const QString& url)
{
    // The first link is the one this process was started for. Any later one is a conflict, even
    // before the meeting.
    if (m_link.isEmpty()) {
        m_link = url;
    } else {
        OtherConference::tellConflict();
    }
}

void Visit::showWindow(bool show)
{
    if (WqConfCtrl::Instance()->getSdkIsRunning()) {
        WorkMananger::showWindow(show);
    }
}

// Where the client would return to its login window, a visit is over.
void Visit::showLogin()
{
    // What has kept him from the meeting may stand in a toast, which ends with the process.
    end(m_isInMeeting ? QString() : WqMsgTip::instance()->text());
}

void Visit::onGuestRefused(const QString&, const QString& text)
{
    end(text);
}

// The Saml connection in the constructor calls this too; the arguments play no part.
void Visit::slot_onLogout(bool, const QString&)
{
    end(tr("The conference's server has signed you out."));
}

/// Before the meeting, it is why there will be none. That is reported by itself.
void Visit::slot_onCommonResult(const QString& status, const QString& msg)
{
    if (m_isInMeeting) {
        WorkMananger::slot_onCommonResult(status, msg);
    } else {
        m_reason = msg;
    }
}

/// Why the call is over, which is reported by itself as well, maybe before.
void Visit::slot_onCommonResultMsgbox(const QString&, const QString& msg)
{
    // Unlike end(), this replaces a reason that is already there.
    m_reason = msg;
}

// The first reason wins: if slot_onCommonResult() has stored a message and a log-out follows, the
// user reads the message. Several signals may report the same end, so the flag lets only the first
// call quit, but a later one can still fill in a missing reason.
void Visit::end(const QString& reason)
{
    if (m_reason.isEmpty()) {
        m_reason = reason;
    }
    if (!std::exchange(m_isOver, true)) {
        emit AppSignals::Instance()->sig_quit();
    }
}
