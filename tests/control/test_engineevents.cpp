/*
 * Feeds engine reports into an SDK that is in a meeting and checks what comes out: messages to the
 * server, notifications to the application and further calls to the engine. Much depends on the
 * role, since enter(true) joins as the host, who reports to others, while enter() joins as an
 * ordinary participant. The SDK has to link the engine's user ids with the server's device ids,
 * whichever side speaks first. The last tests follow calls to room devices, which go through a
 * queue with a timeout.
 */
#include "controltest.h"
#include "h323callout.h"

using namespace QORCLOUD;
using namespace std::chrono_literals;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// sent() shows this message by its name alone, whereas those beginning with MQ_ are compared
// together with their content.
constexpr char REPORT[] = "confControlSyncControlpanel";

// Builds the complete line for a legacy device event. The fields follow a comma and are compared
// as text, so they must not be empty and have to be in alphabetical order, as the JSON library
// writes them.
std::string legacy(const std::string& kind, const std::string& fields)
{
    return R"(MQ_CALLMASTER_DEVICE_EVENT {"event":"legacy_device_event","params":{"event":")" + kind +
           R"(","params":{"conferenceDialNumber":"100",)" + fields + "}}}";
}

// The data goes in as raw JSON: a user id is given as 8, but a status has to bring its own
// quotation marks.
std::string response(const std::string& cmdId, const std::string& code, const std::string& data)
{
    return R"(MQ_CALLMASTER_CMD_RESP {"cmdId":")" + cmdId + R"(","operator":"123","retCode":")" + code +
           R"(","retData":)" + data + "}";
}

// Adds to the call fixture a table-driven check and short forms for the reports and commands of
// room devices.
class EngineEvents : public Calls
{
protected:
    struct Case
    {
        const char* type;
        const char* data;
        Lines sent;
        Lines heard; ///< whole lines
    };

    // Compares everything that a report sets off, so an empty list demands silence. Both records
    // are emptied after each report, but the meeting is not reset: a row may rely on users that
    // earlier rows have brought in.
    void check(const std::vector<Case>& cases)
    {
        for (const auto& each : cases) {
            SCOPED_TRACE(std::string(each.type) + " " + each.data);
            engine.report(each.type, each.data);
            EXPECT_EQ(sent(), each.sent);
            EXPECT_EQ(application.take(), each.heard);
        }
    }

    /// "DEVICE ACTION VALUE" of each change that the application has heard of.
    Lines changes()
    {
        Lines all;
        const std::string start = "notify confsdknotify_endpoint_change ";
        for (const auto& line : application.take()) {
            // Other lines become a null value. Looking up "endpoints" in it yields null again,
            // over which the loop below runs zero times, so they need no branch of their own.
            auto message = line.rfind(start, 0) == 0 ? json::parse(line.substr(start.size())) : json();
            for (const json& change : message["endpoints"]) {
                const std::string action = change["action"];
                // The new value is stored under a key that has the name of the action, for example
                // "action":"isHost" beside "isHost":true.
                all.push_back(change.value("externalDeviceId", "") + " " + action + " " + change[action].dump());
            }
        }
        return all;
    }

    // Derives the command id from the name, so that a response can be traced to its device: "Hall"
    // is answered as "for-Hall".
    static void callOut(const std::string& name)
    {
        push("d1/callmaster_ctrl_cmd", {{"event", "ctrl_cmd_call_out_h323"},
                                        {"cmdId", "for-" + name},
                                        {"h323Device", {{"deviceName", name}, {"dialString", "192.0.2.1"}}}});
    }

    void calloutStatus(const std::string& status)
    {
        engine.report("onH323CalloutStatusNotifyConfSdk", json{{"status", "H323Callout_" + status}}.dump());
    }
};

// clang-format off
TEST_F(EngineEvents, becomeMessagesAndNotifications)
{
    // The rows share one meeting and their order matters. User 4000000000 is reported on the first
    // join and not on the second, and user 4 can leave because he joined before. That large id
    // exceeds a signed 32-bit integer and must still come out as a positive number. Ids of people
    // who are not in the meeting, such as 99, lead to silence, except when the user's own sharing
    // ends: then the own device d1 is named. The unreadable rows have to be dropped without an
    // exception.
    enter(true);
    check({
        {"onUserJoin", R"({"userid":"3","participantID":"Tarvex"})", {}, {}},
        {"onUserJoin", R"({"userid":"4","username":"Eve","participantID":""})",
         {legacy("JOIN", R"("deviceName":"Eve","h323User":false,"inWaitingRoom":false,"interpreter":false,)"
                         R"("joinPassword":"1234","purePhoneUser":false,"qvUser":true,"sdkUserId":4)")}, {}},
        {"onUserJoin", R"({"userid":"4000000000","isH323User":true})",
         {legacy("JOIN", R"("deviceName":"","h323User":true,"inWaitingRoom":false,"interpreter":false,)"
                         R"("joinPassword":"1234","purePhoneUser":false,"sdkUserId":4000000000)")}, {}},
        {"onUserJoin", R"({"userid":"4000000000","isH323User":true})", {}, {}},
        {"onUserLeft", R"({"userid":"4"})", {legacy("LEAVE", R"("sdkUserId":4)")}, {}},
        {"onH323DeviceJoin", R"({"userid":"8","cmdId":"k"})", {response("k", "OK", "8")}, {}},
        {"onUserNameChanged", R"({"name":"B","userid":"2"})", {},
         {R"(av onUserNameChanged {"name":"B","userid":"2"})"}},
        {"onWatingRoomUserJoin", R"({"userid":"2"})", {}, {R"(av onWatingRoomUserJoin {"userid":"2"})"}},
        {"onWatingRoomUserLeft", R"({"userid":"99"})", {}, {}},
        {"onUserAudioStatusChange", R"({"change_list":[{"userid":"2","audio_status":"Audio_Muted"}]})", {}, {}},
        {"onActiveSpeakerVideoUserChanged", R"({"userid":"2"})", {}, {}},
        {"onCoHostChangeNotification", R"({"userid":"2","is_cohost":true})", {REPORT}, {}},
        {"onHostChangeNotification", R"({"new_host_userid":"1"})", {"confControlendpoints", "turnascontroller", REPORT},
         {R"(av onHostChangeNotification {"new_host_userid":"1"})"}},
        {"onHostRequestStartAudio", "null", {}, {R"(notify confsdknotify_host_request {"action":"requestStartAudio"})"}},
        {"onHostRequestStartVideo", "null", {}, {R"(notify confsdknotify_host_request {"action":"requestStartVideo"})"}},
        {"onSharingStatus", R"({"userid":"2","status":"S"})", {},
         {R"(av onSharingStatus {"deviceid":"d2","result":0,"status":"S"})"}},
        {"onSharingStatus", R"({"userid":"99","status":"S"})", {}, {}},
        {"onSharingStatus", R"({"userid":"99","status":"Sharing_Self_Send_End"})", {}, // of the time before a long break
         {R"(av onSharingStatus {"deviceid":"d1","result":0,"status":"Sharing_Self_Send_End"})"}},
        {"onCloudRecordingStatus", R"({"is_cloud_record":true})", {"confSyncdata"},
         {R"(av onCloudRecordingStatus {"is_cloud_record":true})"}},
        {"onMeetingLocked", R"({"lock":true})", {"confSyncdata"}, {}},
        {"onRecordPriviligeChanged", "{}", {}, {"av onRecordPriviligeChanged {}"}},
        {"onComputerMicDeviceChanged", "{}", {}, {}},
        {"onCallReconnecting", "{}", {}, {"av onCallReconnecting {}"}},
        {"onCallStatusChanged", R"({"status":"MEETING_STATUS_INMEETING"})", {}, {}},
        {"onEndMeetingBtnClicked", R"({"userrole":"host","x":1})", {},
         {R"(av onEndMeetingBtnClicked {"confId":"c1","userrole":"host"})"}},
        {"onInviteBtnClicked", "{}", {}, {"av onInviteBtnClicked {}"}},
        {"onInviteBtnClicked", R"({"onInviteBtnClicked":false})", {},
         {R"(notify confsdknotify_internal_exception_in_meeting {"errMsg":"The invitation to this meeting is missing )"
          R"(or incomplete.","reason":[],"result":"","type":"CONFSDK_NO_INVITATION_INFORMATION"})"}},
        // Unreadable
        {"onCallConnected", R"({"userid":"1"})", {}, {}},
        {"onUserJoin", R"({"userid":"99999999999999999999999"})", {}, {}},
        {"onUserLeft", R"({"userid":4})", {}, {}},
        {"onUserNameChanged", "[", {}, {}},
        {"onUserAudioStatusChange", R"({"change_list":[1]})", {}, {}},
        {"onH323CalloutStatusNotifyConfSdk", R"({"status":1})", {}, {}},
    });
}
// clang-format on

TEST_F(EngineEvents, theFirstMicrophoneAndTheLastOnesGoingAreNewsDuringACall)
{
    const std::vector<DeviceInfo> one{{"m1", "Built-in", true}};
    // The report says "microphone":true whatever the list contains, so the news has to come from
    // comparing the engine's list with the state known before.
    const auto newsOf = [this](const std::vector<DeviceInfo>& microphones) {
        engine.microphones = microphones;
        engine.report("onComputerMicDeviceChanged", R"({"microphone":true})"); // as for a mere change of muting
        return application.take();
    };
    // Outside a call the new microphone is not news, but it has to be noted: after enter() the
    // same list must not be taken for a first microphone. Then one to none gives false, none to
    // none is silent, and none to one gives true.
    EXPECT_THAT(newsOf(one), IsEmpty());
    enter();
    EXPECT_THAT(newsOf(one), IsEmpty());
    const std::string start = R"(notify confsdknotify_host_request {"action":"micDeviceChanged","microphone":)";
    EXPECT_THAT(newsOf({}), ElementsAre(start + "false}"));
    EXPECT_THAT(newsOf({}), IsEmpty());
    EXPECT_THAT(newsOf(one), ElementsAre(start + "true}"));
}

TEST_F(EngineEvents, everyClientLearnsWhoJoinsButOnlyTheHostReports)
{
    enter();
    joinEvent("d3", "3");
    // Uses the same user id in another conference. It must not displace d3, which is why the
    // lookup below still finds "3".
    joinEvent("elsewhere", "3", "c0");
    engine.attendees["3"].userid = "3";
    engine.report("onUserJoin", R"({"userid":"3","isPurePhoneUser":true})");
    EXPECT_EQ(sdk->getAvUseridFromDeviceID("d3"), "3");
    EXPECT_THAT(sent(), IsEmpty());

    EXPECT_FALSE(sdk->isQorconfHostInMeeting());
    // Changed in the engine's data without any report, so the answer has to be worked out from the
    // attendees at the time of asking.
    engine.attendees["2"].participantId = "Tarvex";
    EXPECT_TRUE(sdk->isQorconfHostInMeeting());

    // The command names the device, the engine is asked about user 3. Leaving must forget this
    // link, because user ids belong to one meeting.
    sdk->sendCommand(CONF::MUTEAUDIO, R"({"guid":"d3","mute":true})");
    EXPECT_THAT(asked(), ElementsAre("muteAudio 3 false"));
    sdk->sendCommand(CONF::LEAVECONF, "");
    EXPECT_EQ(sdk->getAvUseridFromDeviceID("d3"), "");
}

TEST_F(EngineEvents, theHostKeepsTheControlPanelInStepOnceAsked)
{
    enter(true);
    // Before a control panel has asked, a lock sends just the changed flag. Once
    // syncControlPanel(true) has been called, a change sends the flags of the whole meeting
    // together with the one endpoint concerned, d2, and not both.
    engine.report("onMeetingLocked", R"({"lock":true})");
    EXPECT_THAT(wire.take(), ElementsAre(HasSubstr(R"("payload":"{\"locked\":true}")")));
    EXPECT_EQ(sdk->syncControlPanel(true)["endpoints"].size(), 2u);
    engine.report("onUserVideoStatusChange", R"({"userid":"2","muted":"Video_Mute_ByHost"})");
    ASSERT_EQ(wire.lines().size(), 1u);
    // The payload is a JSON text inside the JSON message, so it is compared as a string after the
    // outer message has been parsed.
    EXPECT_EQ(json::parse(wire.lines()[0])["params"][0]["payload"],
              R"({"allowUnmute":true,"conferenceId":"c1","endpoints":[{"action":"videoMute","adminMute":false,)"
              R"("externalDeviceId":"d2","isCohost":false,"isHost":false,"isOperator":false,"videoMute":true}],)"
              R"("locked":true,"muteAll":false})");
}

TEST_F(EngineEvents, anApplicationWithItsOwnWindowHearsOfEveryChange)
{
    // Set before the meeting begins. The same reports stay silent or go out less fully when the
    // SDK's own window is in use.
    sdk->setMediaServiceUIType("CUSTOMIZE");
    enter();
    // One report may hold several people, and each gets a change of his own. The change of host
    // likewise gives two: d1 gains the role and d2 loses it.
    engine.report("onUserAudioStatusChange", R"({"change_list":[{"userid":"1","audio_status":"Audio_MutedAll_ByHost"},)"
                                             R"({"userid":"2","audio_status":"Audio_UnMuted"}]})");
    engine.report("onUserVideoStatusChange", R"({"userid":"2","muted":"Video_Mute"})");
    engine.report("onCoHostChangeNotification", R"({"userid":"1","is_cohost":true})");
    engine.report("onHostChangeNotification", R"({"new_host_userid":"1"})");
    EXPECT_THAT(changes(), ElementsAre("d1 adminMute true", "d2 adminMute false", "d2 videoMute true",
                                       "d1 isCohost true", "d1 isHost true", "d2 isHost false"));

    // The server names the device only after the engine has spoken of it.
    engine.attendees["3"].userid = "3";
    engine.report("onUserJoin", R"({"userid":"3"})");
    engine.report("onUserAudioStatusChange", R"({"change_list":[{"userid":"3","audio_status":"Audio_Muted"}]})");
    // Throws away what was heard while the device was unknown. The mute of user 3 must be told
    // again, or for the first time, under the name d3 once the join event supplies it.
    forget();
    joinEvent("d3", "3");
    EXPECT_THAT(changes(), ElementsAre("d3 adminMute true"));

    // Whom the meeting belongs to is host as soon as he comes, and the engine says so afterwards.
    engine.attendees["4"].userid = "4";
    engine.attendees["4"].isHost = true;
    engine.report("onUserJoin", R"({"userid":"4"})");
    // The role is known from the attendee data as well as from this report, yet the change is told
    // once. User 4 has no device, so his user id stands in its place.
    engine.report("onHostChangeNotification", R"({"new_host_userid":"4"})");
    EXPECT_THAT(changes(), ElementsAre("4 isHost true", "d1 isHost false"));
    forget();

    check({{"onActiveSpeakerVideoUserChanged",
            R"({"userid":"2"})",
            {},
            {R"(av onActiveSpeakerVideoUserChanged {"deviceId":"d2","userid":"2"})"}}});
    // Neither event has an endpoint or other details, and with the standard window both would be
    // kept back. Here they are passed on as they are.
    push("u/confmanager_event", {{"event", "confmgr_endpoint_change"}, {"operation", "confmgr_participant_leave"}});
    push("u/confmanager_event", {{"event", "confmgr_conference_change_layout"}});
    EXPECT_THAT(heard(), ElementsAre("u/confmanager_event", "u/confmanager_event"));
}

TEST_F(EngineEvents, theOwnJoinOfAProMeetingWaitsForTheEnginesId)
{
    ring("");
    signal("INVITE", {{"conferenceId", "ext_qv_1"}, {"externalDialNumber", "9100"}});
    dial();
    engine.report("InWaitingRoom", "{}");
    signal("ACK", {{"conferenceId", "ext_qv_1"}});
    forget();
    // Both joins arrive with -2 before the engine is connected, and the application must hear of
    // neither yet. After connect() the own join comes first and carries the engine's id "1"
    // instead.
    joinEvent("d1", "-2", "ext_qv_1");
    joinEvent("d2", "-2", "ext_qv_1");
    EXPECT_THAT(heard(), IsEmpty());
    connect();
    EXPECT_THAT(application.lines().front(),
                testing::AllOf(HasSubstr("PF1WEMBK/confmanager_event"), HasSubstr(R"("d1","externalGuid":"1")")));
}

TEST_F(EngineEvents, roomDevicesAreCalledOneAfterAnother)
{
    enter(true);
    // The queue starts Busy at once and holds Hall back. Ringing does not end a call, so there is
    // still one engine call; the status Busy ends it, answers the server with FAILED and lets Hall
    // begin.
    callOut("Busy");
    callOut("Hall");
    calloutStatus("Ring");
    EXPECT_THAT(asked(), ElementsAre("call Busy 192.0.2.1"));
    calloutStatus("Busy");
    EXPECT_THAT(application.lines(),
                testing::Contains(R"(av onH323CalloutStatusNotify {"status":"The room device is busy."})"));
    // Success alone does not tell the user id. The OK for Hall needs the 8 from the join that
    // follows, and the same id is used to give the device its name.
    calloutStatus("Success");
    engine.report("onUserJoin", R"({"userid":"8","isH323User":true})");
    EXPECT_THAT(sent(),
                ElementsAre(response("for-Busy", "FAILED", R"("H323Callout_Busy")"), response("for-Hall", "OK", "8")));
    push("d1/callmaster_ctrl_cmd", {{"event", "ctrl_cmd_hang_up_h323"}, {"sdkUserId", "8"}, {"cmdId", "x"}});
    // The rename stands before the call to Hall although the id is learnt later, so it overtakes
    // calls that are still waiting for the UI thread.
    EXPECT_THAT(asked(), ElementsAre("rename 8 Hall", "call Hall 192.0.2.1", "hangup 8"));

    application.clear();
    calloutStatus("Unknown"); // of a device that the user has dialled
    EXPECT_THAT(application.lines(),
                ElementsAre(R"(av onH323CalloutStatusNotify {"status":"The room device could not be reached."})"));
    EXPECT_THAT(sent(), IsEmpty());
}

TEST_F(EngineEvents, aRoomDeviceThatIsGivenUpDoesNotTakeTheNextWithIt)
{
    enter(true);
    // The timeout is changed inside the gate, where timers cannot interfere. Silent starts at once
    // and takes the 0 ms; the usual value has to be back before Hall is queued, or Hall could be
    // given up as well.
    sdk->runInGate([&] {
        const auto usual = std::exchange(sdk->callout->timeout, 0ms);
        callOut("Silent");
        sdk->callout->timeout = usual;
        callOut("Hall");
    });
    ASSERT_TRUE(application.restOf("av onH323CalloutStatusNotify"));
    sdk->runInGate([&] {
        // Two engine calls mean that Hall has not been called yet. The late "Failed" belongs to
        // Silent and must only release the queue: it starts Hall, and the server hears of no
        // failure for it.
        if (asked().size() == 2) { // the next still waits for the end of the cancelled call
            calloutStatus("Failed");
            EXPECT_THAT(asked(), ElementsAre("call Hall 192.0.2.1"));
        }
    });
    EXPECT_THAT(sent(), ElementsAre(response("for-Silent", "FAILED", R"("H323Callout_Timeout")")));

    sdk->sendCommand(CONF::LEAVECONF, "");
    receive({{"msg", "connect_closed"}});
    // Leaving with Hall still under way must not leave its timeout behind.
    EXPECT_TRUE(sdk->timers.empty());
}

} // namespace
