/*
 * Passes the engine's reports on to the client. onNotify() looks the report's type up in a table,
 * parses the data as JSON, checks the fields that the table entry demands, and calls the entry's
 * handler with a Report. The handlers mostly emit signals of the controller and the hub; some also
 * write to the context or start the live stream. A type that isn't in the table is dropped, so a
 * new kind of report needs an entry there.
 */
#include "logic/sdk_notififer.h"

#include "common/appsignals.h"
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "logic/wqconfctrl.h"
#include "sdkmanager.h"
#include "tools/jsonreader.h"

#include <QDebug>
#include <QGuiApplication>
#include <QJsonDocument>
#include <QScreen>

namespace {

/// A report, and whom to tell.
struct Report
{
    // The Report is a temporary that lasts for one handler call, so a handler must not keep a
    // pointer to it.
    WqConfCtrl& controller;
    AppSignals& hub;
    WqAppContext& context;
    JsonReader json;
};

// Three entries in an array or object give 3, a lone value such as a string gives 1, and null or
// an absent key gives 0.
int countOf(const QJsonValue& value)
{
    return value.isArray()    ? value.toArray().size()
           : value.isObject() ? value.toObject().size()
                              : int(!value.isNull() && !value.isUndefined());
}

/// The engine counts upwards from the bottom of the screen.
QPoint positionOf(const JsonReader& json)
{
    const int height = QGuiApplication::primaryScreen()->geometry().height();
    // The engine names them in either way.
    const char* const x = json.has("xpos") ? "xpos" : "x";
    const char* const y = json.has("ypos") ? "ypos" : "y";
    // On a screen 1080 high, a y of 200 becomes 880. Without any y the result is 0, the top edge,
    // rather than the full height.
    return {json.integer(x), json.has(y) ? height - json.integer(y) : 0};
}

void onInitFailed(const Report& report)
{
    const int result = report.json.integer("result");
    // Stored before the signal, so that slots called directly can already read the result from the
    // context.
    report.context.setSdkInitRet(result);
    emit report.controller.sig_sdk_init_failed(result);
}

void onCallConnected(const Report& report)
{
    // The report doesn't tell which wait came before, so the windows of all three kinds are told
    // to hide along with the loading indicator.
    emit report.controller.sig_onCallConnected();
    emit report.controller.sig_joinConfSuccess();
    emit report.controller.sig_hideBreakoutRoomTipWindow();
    emit report.controller.sig_hideWaitingRoomWindow();
    emit report.controller.sig_hideWaitHostJoinWindow();
    emit report.hub.sig_hideLoadingIndicator();
}

void onUsersChanged(const Report& report)
{
    // Serves joining and leaving alike: the signal carries the number of entries in the list, not
    // who came or went.
    emit report.controller.sig_addNewMember(countOf(report.json.toObject().value("userlist")));
}

void onLogin(const Report& report)
{
    if (report.json.integer("result") == 0) {
        emit report.controller.sig_onSdkLogin();
    } else {
        // A failed login is reported through the logout signal, with the engine's text as the
        // reason.
        emit report.controller.sig_onLogout(false, report.json.text("errMsg"));
    }
}

void onCallEnd(const Report& report)
{
    emit report.controller.sig_onCallEnd();
    // Cleared after the signal, so slots called directly still see whether the user had joined as
    // a guest.
    report.context.setJoinConfByGuest(false);
    emit report.hub.sig_hideLoadingIndicator();
}

void onCallFailed(const Report& report)
{
    emit report.controller.sig_onCallEnd();
    emit report.hub.sig_hideLoadingIndicator();
}

void onSharingStatus(const Report& report)
{
    const QString status = report.json.text("status");
    const bool begins = status == "Sharing_View_Other_Sharing";
    // Both endings, that of another's sharing and that of the own, arrive as false. Other statuses
    // have no effect.
    if (begins || status == "Sharing_Other_Share_End" || status == "Sharing_Self_Send_End") {
        emit report.controller.sig_onConfContentChange(begins, report.json.text("deviceid"));
    }
}

void onLiveStream(const Report& report)
{
    const WqConference conference = report.context.getCurConf();
    // The stream's addresses come from the current conference; the report itself is not read.
    report.controller.startLiveStream(conference.getStreamUrl(), conference.getStreamKey(), conference.getPageUrl());
}

void onBreakoutRoom(const Report& report)
{
    // The table demands this field as a boolean, so a report without it cannot be taken for
    // leaving.
    if (report.json.flag("is_join")) {
        emit report.controller.sig_joiningBreakoutRoom();
    } else {
        emit report.controller.sig_leavingBreakoutRoom();
    }
}

void onWaitingRoom(const Report& report)
{
    emit report.controller.sig_showWaitingRoomWindow();
    emit report.controller.sig_hideWaitHostJoinWindow();
    emit report.hub.sig_hideLoadingIndicator();
}

/// The meeting service's window tells of this wait by itself. But in the server's lobby, whose report names the
/// conference, there is no such window.
void onWaitingForHost(const Report& report)
{
    if (report.context.hasOwnMeetingWindow) {
        emit report.controller.sig_showWaitingRoomWindow();
    } else if (report.json.has("confid")) {
        emit report.controller.sig_showWaitHostJoinWindow();
    } else {
        emit report.controller.sig_hideWaitHostJoinWindow();
    }
    emit report.hub.sig_hideLoadingIndicator();
}

/// What a report must hold, with its type. Without that it has no effect.
struct Needed
{
    const char* name;
    QJsonValue::Type type;
};

struct Handler
{
    // A plain function pointer, to which the lambdas in the table convert only as long as they
    // capture nothing. Null marks a type without an entry.
    void (*take)(const Report& report);
    QList<Needed> needed = {};
};

const QMap<QString, Handler>& handlers()
{
    constexpr auto number = QJsonValue::Double;
    constexpr auto text = QJsonValue::String;
    constexpr auto flag = QJsonValue::Bool;
    // Built at the first call. The language makes other threads wait for that, which matters
    // because reports can come on any thread.
    static const QMap<QString, Handler> all{
        {"onSdkInitFailed", {onInitFailed, {{"result", number}}}},
        {"onSdkReady",
         {[](const Report& r) { emit r.controller.sig_onSdkReady(r.json.integer("result")); }, {{"result", number}}}},
        {"onLogin", {onLogin, {{"result", number}}}},
        {"onCallConnected", {onCallConnected, {{"is_host", flag}}}},
        {"onCallEnd", {onCallEnd}},
        {"onCallFailed", {onCallFailed}},
        {"onUserJoin", {onUsersChanged}},
        {"onUserLeft", {onUsersChanged}},
        {"onInviteBtnClicked", {[](const Report& r) { emit r.controller.sig_showInviteDlg(); }}},
        {"onMeetinginfoButtonClick", {[](const Report& r) {
             emit r.controller.sig_showOngoingConfInfo(positionOf(r.json), asName(r.json.text("hostName")));
         }}},
        {"onEndMeetingBtnClicked",
         {[](const Report& r) { emit r.controller.sig_onSdkReqQuit(r.json.text("userrole"), r.json.text("confId")); },
          {{"userrole", text}, {"confId", text}}}},
        {"OnMicSpkVolumnChanged", {[](const Report& r) {
             emit r.controller.sig_onMicSpkVolumeChange(r.json.integer("micVolume"), r.json.integer("spkVolume"));
         }}},
        {"onActiveSpeakerVideoUserChanged",
         {[](const Report& r) { emit r.controller.sig_onActiveUserChange(r.json.text("deviceId")); }}},
        {"onSharingStatus", {onSharingStatus}},
        {"onH323CalloutStatusNotify",
         {[](const Report& r) { emit r.controller.sig_H323Result(r.json.text("status"), {}); }, {{"status", text}}}},
        {"onParingH323Result",
         {[](const Report& r) { emit r.controller.sig_H323Result(r.json.text("result"), r.json.text("meetingnum")); },
          {{"result", text}, {"meetingnum", text}}}},
        {"onCustomLiveStreamMenuClicked", {onLiveStream}},
        {"onBreakoutRoomStatusChanged", {onBreakoutRoom, {{"is_join", flag}}}},
        {"WaitingForHost", {onWaitingForHost}},
        {"InWaitingRoom", {onWaitingRoom}},
        {"mainWindowShowed", {[](const Report& r) { emit r.hub.sig_hideLoadingIndicator(); }}},
    };
    return all;
}

} // namespace

void SDK_Notififer::onNotify(const std::string& module, const std::string& type, const std::string& data)
{
    // Logs the size only, which keeps the names and conference ids in the data out of the log.
    qDebug() << "avsdk::onNotify" << module.c_str() << type.c_str() << data.size() << "bytes";
    if (type == "onSdkReady" || type == "onSdkInitFailed") {
        // Fetched before the handler runs, so that whoever hears of the engine being ready finds
        // the media service set. It happens even if the data turns out to be unreadable.
        m_controller->m_media = QORCLOUD::SDKManager::getInstance()->getMediaService();
    }
    const Handler handler = handlers().value(QString::fromStdString(type));
    if (!handler.take) {
        return;
    }
    // Empty data gives a null document as well, so even a report that needs no field has to bring
    // at least {}.
    const QJsonDocument document = QJsonDocument::fromJson(QByteArray::fromStdString(data));
    if (document.isNull()) {
        qCritical() << "[ERROR]" << type.c_str() << "is no JSON";
        return;
    }
    const JsonReader json(document.object());
    for (const Needed& needed : handler.needed) {
        // An absent field has the type Undefined and so fails the same test as one of the wrong
        // type. Data that is an array yields an empty object and fails here too if the entry needs
        // anything.
        if (json.toObject().value(QLatin1String(needed.name)).type() != needed.type) {
            qCritical() << "[ERROR]" << type.c_str() << "without its" << needed.name;
            return;
        }
    }
    // The values stand in the order of Report's fields. The controller and the context are
    // dereferenced, so both must exist before the first report.
    handler.take({*m_controller, *AppSignals::Instance(), *appContext(), json});
}
