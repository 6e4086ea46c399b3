/*
 * Feeds notices and replies to the facade as JSON text and compares the signals that come out with
 * tables of expected text. An Ear is put on the emitting object before the report is sent, and
 * what it heard is read and emptied after each row, so rows don't mix. Rows of a table share one
 * facade and one context and run in order, so state left by a row is still there for later rows
 * and for the checks after the loop. Notices are judged right after the call, whereas replies are
 * judged after the event loop has run.
 */
#include "common/wqconnectmanager.h"
#include "facadetest.h"
#include "filemanager/wqfilemanager.h"

#include <QGuiApplication>
#include <QMetaMethod>
#include <QRegularExpression>
#include <QScreen>
#include <QSignalSpy>

namespace {

/// Every signal of an object, as "name argument argument".
class Ear
{
public:
    explicit Ear(const QObject* object)
    {
        const QMetaObject* type = object->metaObject();
        // Counting from QObject's own methods leaves out its signals, such as destroyed. Signals
        // inherited from classes between QObject and the object's own class are still included,
        // because methodCount() counts inherited methods too.
        for (int i = QObject::staticMetaObject.methodCount(); i < type->methodCount(); ++i) {
            if (type->method(i).methodType() == QMetaMethod::Signal) {
                // A spy can't be copied or moved, so the vector holds pointers and can grow
                // freely. A spy records from its creation on, so an Ear must exist before the
                // report it is to hear.
                m_spies.push_back(std::make_unique<QSignalSpy>(object, type->method(i)));
            }
        }
    }

    // Reading takes the records out of the spies. A second call therefore returns just what was
    // emitted since the first, which lets one Ear serve a whole table.
    QStringList heard()
    {
        QStringList all;
        for (const auto& spy : m_spies) {
            while (!spy->isEmpty()) {
                // The spy gives the full signature, as in "name(type)". Cutting at the first
                // parenthesis leaves the name.
                QString text = QString(spy->signal()).section('(', 0, 0);
                for (const QVariant& argument : spy->takeFirst()) {
                    // A bool becomes "true" or "false". An argument that QVariant can't turn into
                    // text adds nothing but the blank, and trimming removes such blanks at the
                    // end.
                    text += ' ' + argument.toString();
                }
                all.append(text.trimmed());
            }
        }
        // The spies are read one after another, so the order in which different signals were
        // emitted is lost. Sorting gives a fixed order, and a row must list its signals in that
        // order: "sig_hideLoadingIndicator" before "sig_onCallEnd".
        all.sort();
        return all;
    }

private:
    std::vector<std::unique_ptr<QSignalSpy>> m_spies;
};

struct Report
{
    const char* type;
    const char* data;
    // The underscore is needed because Qt defines "signals" as a macro.
    QStringList signals_;
};

/// The facade stays on this thread, so that everything is told at once.
class Reports : public Client
{
protected:
    // No events are processed between the notice and the reading, so a signal that came through a
    // queued call would be missed here and show up in a later row.
    void expect(const char* module, const Report& report, std::initializer_list<Ear*> ears)
    {
        facade->onNotify(module, report.type, report.data);
        QStringList heard;
        // Each ear's list is sorted by itself and then appended in the order of the ears. With two
        // ears a row lists the first one's signals and then the second one's, which is why
        // "sig_onCallEnd" can stand before "sig_hideLoadingIndicator" there.
        for (Ear* ear : ears) {
            heard += ear->heard();
        }
        EXPECT_EQ(heard, report.signals_) << report.type << ' ' << report.data;
    }
};

TEST_F(Reports, ofTheConferenceLibraryReachTheClient)
{
    // This conference supplies the "c1" in the expected signals of the host requests, whose JSON
    // names a device but no conference.
    WqConference conference;
    conference.setId("c1");
    context.setCurConf(conference);
    context.hasOwnMeetingWindow = true;
    // An empty list demands silence. A missing "result" is shown as 0, as in "(0)". The text "%2
    // of %1" must come through unchanged, which would fail if further values were put in with
    // QString::arg() after it, because the markers in the message would be replaced. A missing
    // passcode gives false and an invalid one true, so that the client can tell a first question
    // from a repeated one.
    const Report table[] = {
        {"REGINFO", R"({"deviceid":"d1"})", {}},
        {"REGINFO", "{}", {}},
        {"confsdknotify_canceled", "", {"sig_onSdkNotifyCallCanceled"}},
        {"confsdknotify_canceled", R"({"conferenceId":"c2"})", {"sig_onSdkNotifyCallCanceled c2"}},
        {"conf_exception_03", R"({"type":"X","errMsg":"Y","result":3})", {"sig_onCommonResult X Y (3)"}},
        {"confsdknotify_internal_exception_in_meeting", "{}", {}},
        {"confsdknotify_exception_in_meeting",
         R"({"type":"CONFERENCE_JOIN_FAIL_MISSING_PASSCODE"})",
         {"sig_hideLoadingIndicator", "sig_onConfNeedPwd false"}},
        {"confsdknotify_exception_in_meeting",
         R"({"type":"CONFERENCE_JOIN_FAIL_INVALID_PASSCODE"})",
         {"sig_hideLoadingIndicator", "sig_onConfNeedPwd true"}},
        {"confsdknotify_exception_in_meeting",
         R"({"type":"CONFERENCE_ADHOC_CONFLICT","errMsg":"abc","result":7})",
         {"sig_hideLoadingIndicator", "sig_onConfCreateConflict abc (7)"}},
        {"confsdknotify_exception_in_meeting",
         R"({"type":"OTHER","errMsg":"%2 of %1"})",
         {"sig_hideLoadingIndicator", "sig_onCallEnd", "sig_onCommonResultMsgbox EXCEPTION_IN_MEETING %2 of %1 (0)"}},
        {"confsdknotify_event_reason",
         R"({"errMsg":"why"})",
         {"sig_onCommonResultMsgbox confsdknotify_event_reason why"}},
        {"confsdknotify_event_reason", "{}", {}},
        {"confsdknotify_host_request",
         R"({"action":"muteAttendeeAudio","deviceId":"d2","mute":true})",
         {"sig_confControlmuteaudio c1 d2 true"}},
        {"confsdknotify_host_request",
         R"({"action":"muteAttendeeAudioAll","mute":true,"allowUnmuteBySelf":false})",
         {"sig_confControlmuteAll c1 true false"}},
        {"confsdknotify_host_request",
         R"({"action":"makeCohost","deviceId":"d2","isCoHost":true})",
         {"sig_confControlMakeCohost c1 d2 true"}},
        {"confsdknotify_host_request",
         R"({"action":"blockAttendeeVideo","deviceId":"d2","isBlock":true})",
         {"sig_confControlmutevideo c1 d2 true"}},
        {"confsdknotify_host_request",
         R"({"action":"cameraDeviceChanged","camera":true})",
         {"sig_onConfSyncdata camera true"}},
        {"confsdknotify_host_request", R"({"action":"unknown"})", {}},
        {"callout_h323_device",
         R"({"deviceName":"Room","deviceIp":"::1","deviceType":"SIP","cmdId":"7"})",
         {"sig_confCallH323Device Room ::1 SIP 7"}},
        {"trans_server_autonomy",
         R"({"action":"BE_LOGOUT"})",
         {"sig_onLogout false The account is forced to logout the device."}},
        {"trans_server_autonomy", R"({"action":"sso_login","token":""})", {"sig_onLoginStatus 10003"}},
        {"onMeetingUnready", "", {}},
        {"x/confmanager_event", "[1]", {"sig_dealNotify x/confmanager_event [1]"}},
    };
    Ear ear(facade.get());
    for (const Report& report : table) {
        expect("CONF", report, {&ear});
    }
    // The second REGINFO row has no device id and must not wipe out the one from the first.
    EXPECT_EQ(WqConfCtrl::Instance()->getDeviceId(), "d1");

    // For a guest the same conflict has another outcome. Above, CONFERENCE_ADHOC_CONFLICT gave
    // "sig_onConfCreateConflict"; now it ends the call and shows a message box.
    SignIn::begin(LoginMode::GUEST, SignIn::Asker::JoinDialog);
    SignIn::succeed();
    expect("CONF",
           {"confsdknotify_exception_in_meeting",
            R"({"type":"CONFERENCE_ADHOC_CONFLICT","errMsg":"abc"})",
            {"sig_hideLoadingIndicator", "sig_onCallEnd", "sig_onCommonResultMsgbox EXCEPTION_IN_MEETING abc (0)"}},
           {&ear});
    // SignIn is used through static calls and not through an object of this test, so what was
    // begun above has to be ended by hand.
    SignIn::end();
}

TEST_F(Reports, ofTheMeetingEngineReachTheWindows)
{
    const int height = QGuiApplication::primaryScreen()->geometry().height();
    // Set before the table runs so that the checks below can show which form of "onCallEnd" clears
    // it.
    context.setJoinConfByGuest(true);
    // A "userlist" counts by its shape: an array of three gives 3, a single string gives 1, and a
    // missing one gives 0. The type is compared with its case, so "OnMicSpkVolumnChanged" is heard
    // and the same word with a small "o" is not. A volume that is left out is told as 0.
    const Report table[] = {
        {"onSdkReady", R"({"result":4})", {"sig_onSdkReady 4"}},
        {"onSdkReady", "{}", {}},
        {"onSdkInitFailed", R"({"result":9})", {"sig_sdk_init_failed 9"}},
        {"onLogin", R"({"result":0})", {"sig_onSdkLogin"}},
        {"onLogin", R"({"result":1,"errMsg":"refused"})", {"sig_onLogout false refused"}},
        {"onUserJoin", R"({"userlist":["a","b","c"]})", {"sig_addNewMember 3"}},
        {"onUserLeft", R"({"userlist":"a"})", {"sig_addNewMember 1"}},
        {"onUserJoin", "{}", {"sig_addNewMember 0"}},
        {"OnMicSpkVolumnChanged", R"({"micVolume":40})", {"sig_onMicSpkVolumeChange 40 0"}},
        {"onMicSpkVolumnChanged", R"({"micVolume":40})", {}},
        {"onSharingStatus",
         R"({"status":"Sharing_View_Other_Sharing","deviceid":"d1"})",
         {"sig_onConfContentChange true d1"}},
        {"onSharingStatus", R"({"status":"Sharing_Other_Share_Begin"})", {}},
        {"onH323CalloutStatusNotify", "{}", {}},
        {"onParingH323Result", R"({"result":"good","meetingnum":"12"})", {"sig_H323Result good 12"}},
        {"onCallFailed", "{}", {"sig_onCallEnd", "sig_hideLoadingIndicator"}},
        {"InWaitingRoom",
         "{}",
         {"sig_hideWaitHostJoinWindow", "sig_showWaitingRoomWindow", "sig_hideLoadingIndicator"}},
        {"onCallEnd", "no JSON", {}},
    };
    Ear controller(WqConfCtrl::Instance());
    Ear hub(WqConnectManager::Instance());
    for (const Report& report : table) {
        expect("AV", report, {&controller, &hub});
    }
    EXPECT_EQ(context.getSdkInitRet(), 9);
    // The last row sent "onCallEnd" with text that is no JSON. It raised no signal and must leave
    // the guest flag alone too; the same type with an empty object, sent next, ends the call and
    // clears the flag.
    EXPECT_TRUE(context.getJoinConfByGuest());
    expect("AV", {"onCallEnd", "{}", {"sig_onCallEnd", "sig_hideLoadingIndicator"}}, {&controller, &hub});
    EXPECT_FALSE(context.getJoinConfByGuest());

    QPoint place;
    // A QPoint has no text form in a QVariant, so an Ear would show this signal without its
    // position. A connection of its own catches the point.
    QObject::connect(WqConfCtrl::Instance(), &WqConfCtrl::sig_showOngoingConfInfo, &this->ears,
                     [&](QPoint at) { place = at; });
    facade->onNotify("AV", "onMeetinginfoButtonClick", R"({"x":100,"y":200})");
    // The report counts y from the bottom of the screen and Qt from the top. On a screen 1080
    // high, 200 becomes 880.
    EXPECT_EQ(place, QPoint(100, height - 200));
    // The position is also accepted under the names "xpos" and "ypos".
    facade->onNotify("AV", "onMeetinginfoButtonClick", R"({"xpos":30,"ypos":40})");
    EXPECT_EQ(place, QPoint(30, height - 40));
}

TEST_F(Reports, onFilesReachTheFileManager)
{
    context.setServer("https://host");
    // Status 0 means finished, 1 progress and 2 an error. A total of 5000000000 doesn't fit into
    // 32 bits, so it would come out wrong if the sizes were narrowed on the way. A missing status
    // isn't taken for 0, a finished download needs its "localpath", and a message id must be a
    // string. An error without "errorType" is told as UNKNOWN, and progress of a thumbnail isn't
    // told.
    const Report table[] = {
        {"chat_uploadfile",
         R"({"status":0,"msgID":"m","fileID":"f","filekey":"k"})",
         {"sig_uploadFinished m https://host/f k"}},
        {"chat_uploadfile",
         R"({"status":1,"msgID":"m","now":1,"total":5000000000})",
         {"sig_uploadProgress m 1 5000000000"}},
        {"chat_uploadfile",
         R"({"status":2,"msgID":"m","errorType":"FULL","msg":"why"})",
         {"sig_uploadError m FULL why"}},
        {"chat_uploadfile", R"({"msgID":"m","fileID":"f"})", {}},
        {"chat_downloadfile", R"({"status":0,"msgID":"m","localpath":"/a"})", {"sig_downloadFinished m /a"}},
        {"chat_downloadfile", R"({"status":1,"msgID":"m","now":1,"total":2})", {"sig_downloadProgress m 1 2"}},
        {"chat_downloadfile", R"({"status":2,"msgID":"m","msg":"why"})", {"sig_downloadError m UNKNOWN why"}},
        {"chat_downloadfile", R"({"status":0,"msgID":"m"})", {}},
        {"chat_downloadfile", R"({"status":2,"msgID":7})", {}},
        {"chat_downloadfile", R"({"status":7,"msgID":"m"})", {}},
        {"chat_downloadThumbnailPic",
         R"({"status":0,"msgID":"m","localpath":"/a"})",
         {"sig_downloadThumbnailPicFinished m /a"}},
        {"chat_downloadThumbnailPic", R"({"status":1,"msgID":"m","now":1,"total":2})", {}},
        {"chat_downloadThumbnailPic",
         R"({"status":2,"msgID":"m","msg":"why"})",
         {"sig_downloadThumbNailPicError m UNKNOWN why"}},
    };
    Ear ear(WqFileManager::Instance());
    for (const Report& report : table) {
        facade->onReply("IM", report.type, report.data);
        // Gives queued calls their turn, so that signals which a reply raises through them are
        // counted with this row and not with the next.
        QCoreApplication::processEvents();
        EXPECT_EQ(ear.heard(), report.signals_) << report.type << ' ' << report.data;
    }
}

TEST_F(Reports, thatAnswerARequestGoOnUnlessTheyAreUsedUp)
{
    // "sig_dealCommon" shows that a reply was passed on; rows with an empty list were used up. The
    // provisioning must be a JSON array, and the same array inside a string is dropped. The
    // advanced options are the opposite case: they come as a string, which must not be empty.
    // Names are matched with their case, so "Update_getprovision" is passed on like a reply of an
    // unknown kind.
    const Report table[] = {
        {"update_getprovision", R"({"result":[]})", {"sig_dealCommon", "sig_onProvisioninfoOK"}},
        {"update_getprovision", R"({"result":"[]"})", {}},
        {"Update_getprovision", "", {"sig_dealCommon"}},
        {"conf_getAdvancedOptions", R"({"result":"{}"})", {"sig_dealCommon", "sig_onAdvanceOptionsOk"}},
        {"conf_getAdvancedOptions", R"({"result":""})", {}},
        {"update_getprivacyurl", R"({"result":{"type":"SUCCESS"}})", {}},
        {"chat_downloadfile", "{}", {}},
        {"quivvelWhiteboardRecord_1", "{}", {"sig_dealCommon", "sig_onWhiteBoardOperation"}},
        {"QuivvelWhiteboard-1", "{}", {"sig_dealCommon"}},
    };
    Ear ear(facade.get());
    for (const Report& report : table) {
        facade->onReply("IM", report.type, report.data);
        QCoreApplication::processEvents();
        // What follows the first blank is cut off, because just the names of the signals matter
        // here and not the data they carry.
        EXPECT_EQ(ear.heard().replaceInStrings(QRegularExpression(" .*"), {}), report.signals_)
            << report.type << ' ' << report.data;
    }

    // A look-up that the facade reads itself is offered to the processes all the same.
    const LogLines log;
    facade->slot_onCommond("confDeviceSearch", "{}");
    // The filter looks for the text anywhere in an entry, so a "sig_onCommonResultMsgbox" would be
    // counted as well and make the number wrong.
    EXPECT_EQ(ear.heard().filter("sig_onCommonResult").size(), 1);
    // This log line is the evidence that the reply was offered: it is written when a handler was
    // looked for and none was found.
    EXPECT_EQ(log.count("no handler for the reply"), 1);
}

TEST_F(Reports, thatMakeNoSenseDoNoHarm)
{
    // Types that the facade knows, each with its own way of reading the data, and an empty one.
    const char* types[] = {"loginstatus_ok",
                           "loginStatus_failed",
                           "serverstatus_disconnectd",
                           "REGINFO",
                           "confsdknotify_exception_in_meeting",
                           "confsdknotify_host_request",
                           "trans_server_autonomy",
                           "onMeetinginfoButtonClick",
                           "update_getprovision",
                           "conf_getAdvancedOptions",
                           "update_getprivacyurl",
                           "userinfo_detail",
                           "group_getRoomByIds",
                           "chat_uploadfile",
                           "chat_downloadfile",
                           ""};
    // Covers no data, a JSON null, JSON that breaks off, an array in place of an object, bytes
    // that aren't UTF-8, fields of the wrong type, and a number far beyond the range of an
    // integer.
    const char* rubbish[] = {"",
                             "null",
                             "[",
                             "[{}]",
                             "\xff\xfe",
                             R"({"result":[[]],"type":{},"action":7,"errMsg":null})",
                             R"({"result":{"type":"SUCCESS","data":[1,null]},"reqdata":5})",
                             R"({"result":1e300})"};
    facade->slot_mySelfDetailInfo();
    for (const char* type : types) {
        for (const char* data : rubbish) {
            // 16 types, 8 texts and 5 modules make 640 combinations, and each goes in both as a
            // reply and as a notice. A type thus also arrives from modules that it doesn't belong
            // to.
            for (const char* module : {"TRANSFER", "IM", "CONF", "AV", "OTHER"}) {
                facade->onReply(module, type, data);
                facade->onNotify(module, type, data);
            }
        }
    }
    // Work that the rubbish has queued must run before the checks, or a crash or a false message
    // would go unnoticed.
    QCoreApplication::processEvents();
    // Apart from getting through the loops, the client must not have taken rubbish for a
    // provisioning or for a successful sign-in.
    EXPECT_FALSE(said.contains("provisioning"));
    EXPECT_FALSE(said.contains("login 10004")) << "without a user";
}

TEST_F(Client, hasTheEnginesDevicesAndOptions)
{
    auto* controller = WqConfCtrl::Instance();
    // The value -1 stands for "nothing heard yet", so that it can't be mixed up with 0, the result
    // awaited below.
    int ready = -1;
    QObject::connect(controller, &WqConfCtrl::sig_onSdkReady, &ears, [&](int result) { ready = result; });
    start();
    ASSERT_TRUE(waitFor([&] { return ready == 0; }));
    bool muted = !false;
    controller->setMuteVideoOnEntry(muted);
    // The setter returns before the engine has the value, so the value is read again until it
    // shows.
    EXPECT_TRUE(waitFor([&] {
        bool now = false;
        controller->getMuteVideoOnEntry(now);
        return now;
    })) << "the engine takes it on the main thread";
    // Written so that it holds on computers with and without a microphone: one is selected exactly
    // when the list isn't empty.
    EXPECT_EQ(controller->getSelectedMicphone().selected, !controller->getMicphoneList().isEmpty());
    // The result depends on the hardware too: -1 without a camera and 0 with one.
    EXPECT_EQ(controller->setEnableHDVideo(true), controller->getCameraList().isEmpty() ? -1 : 0);
    EXPECT_FALSE(controller->getSdkIsRunning());
}

} // namespace
