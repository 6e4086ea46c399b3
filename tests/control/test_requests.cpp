/*
 * Plays the server to the SDK and checks both directions: the frame that a command becomes, and
 * the reply that the application gets for an answer. The wire, the application and the engine
 * record what reaches them, while receive() and push() bring in the server's messages. An answer
 * names the command's type and no single request, so requests of one type are matched in the order
 * they were sent. A request that cannot leave, loses its connection or waits too long ends with an
 * error reply.
 */
#include "controltest.h"

using namespace QORCLOUD;
using namespace QORCLOUD::CONF;
using namespace std::chrono_literals;
using nlohmann::json;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The client is already registered when a test begins. Its own ids, u-anna and d1, turn up in some
// calls in place of the given values: ROOMSEARCH sends u-anna although VALUES has "u" as userid.
class Requests : public Control
{
protected:
    Requests() { becomeReady(); }

    /// "VERB URL BODY", the URL after "/api/quivvel/".
    std::string requestFor(const char* type, const std::string& data)
    {
        sdk->sendToServer(type, data);
        const auto frames = wire.take();
        // Also covers commands that are turned down before anything is sent, so the tables can
        // expect "no frame" like a call.
        if (frames.size() != 1) {
            return "no frame";
        }
        const auto frame = json::parse(frames[0]);
        EXPECT_EQ(frame["id"], type);
        const auto& call = frame["params"][0];
        const std::string prefix = "/api/quivvel/";
        EXPECT_THAT(call.value("url", ""), testing::StartsWith(prefix));
        // A missing payload shows as "?" and so differs from the empty one that PING sends.
        return call.value("type", "") + " " + call.value("url", "").substr(prefix.size()) + " " +
               call.value("payload", "?");
    }

    // The id is the command's type, and type is the outcome, such as SUCCESS.
    static void answer(const char* id, const char* type, const json& data = json::object())
    {
        receive({{"msg", "result"}, {"id", id}, {"type", type}, {"data", data}});
    }

    /// "REQUEST TYPE" of each answer so far.
    std::vector<std::string> answers()
    {
        // Replies may still be under way, so they have to arrive before the lines are taken.
        settle();
        std::vector<std::string> all;
        for (const auto& line : application.take()) {
            const auto reply = json::parse(line.substr(line.find('{')));
            // The reply carries the text of its request, which tells apart requests of the same
            // type: {"confid":"a"} REFUSED means that the first of three was refused.
            all.push_back(reply.value("reqdata", "") + " " + reply["result"].value("type", ""));
        }
        return all;
    }
};

/// Every request picks what it needs from these.
const json VALUES{{"confid", "c"},        {"conferenceid", "C"},
                  {"guid", "g"},          {"externaldeviceid", "e"},
                  {"deviceId", "D"},      {"externalDeviceId", "E"},
                  {"deviceid", "d"},      {"participantid", "p"},
                  {"participantID", "P"}, {"userid", "u"},
                  {"roomid", "r"},        {"localRoomId", "L"},
                  {"templateid", "t"},    {"dialnum", "1"},
                  {"dialnumber", "2"},    {"passcode", "3"},
                  {"lang", "en"},         {"payload", "BODY"},
                  {"starttime", 4},       {"startTime", 5000000000},
                  {"endTime", 6},         {"minutes", 7},
                  {"refMentionId", "m"},  {"invitemode", 1},
                  {"mute", true},         {"allow", false},
                  {"authority", true},    {"ishandup", true},
                  {"isOpen", false},      {"record", false},
                  {"status", "s"},        {"type", "T"},
                  {"devicename", "Desk"}, {"name", "客人"},
                  {"extension", "x"},     {"signConfig", {1}},
                  {"signResult", {2}},    {"rollConfig", {3}},
                  {"rollResult", {4}},    {"participants", {5}},
                  {"isLock", true},       {"enableNotification", true},
                  {"recordStatus", true}, {"synctype", "conference"}};

// Several keys in VALUES differ only in case and have values of their own, so a URL shows which
// spelling a command reads: PING gives conference/C/endpoint/e and therefore reads conferenceid
// and externaldeviceid. In the same way INFO takes starttime, 4, but SEARCH takes startTime,
// 5000000000, which would not survive in 32 bits. VALUES has no version, so the paths show the
// default of each command. The payloads differ on purpose too: nothing, null and {} are not
// interchangeable here.
TEST_F(Requests, eachCommandHasItsCall)
{
    // clang-format off
    const std::pair<const char*, const char*> cases[] = {
        {PING, "get confmgr/1.0/conference/C/endpoint/e/ping "},
        {SEARCH, "get confmgr/2.0/conference/search?&starttime=5000000000&endtime=6&participantid=u-anna {}"},
        {INFO, "get confmgr/1.0/conference/c?starttime=4 null"},
        {SHORTINFO, "get confmgr/2.0/conference/c/short null"},
        {CONFINFO_BY_DIALNUM, "get confmgr/2.0/conference/dialnumber/1 null"},
        {CREATE, "post confmgr/2.0/conference BODY"},
        {UPDATE, "put confmgr/1.0/conference/c BODY"},
        {CONFDELETE, "delete confmgr/1.0/conference/c null"},
        {CONFEXTEND,
         R"(put confmgr/2.0/conference/c/control/extend?minutes=7&refMentionId=m {"deletedConferences":null})"},
        {SHAREDLINK, "get confmgr/2.0/conference/C/sharedlink?l=en null"},
        {CALENDARPREVIEW, "get confmgr/2.0/conference/calendar?&starttime=5000000000&endtime=6&participantid=P null"},
        {JOIN, "get confmgr/1.0/conference/invitation?dialnumber=2&passcode=3 null"},
        {ROOMSEARCH, "get confmgr/2.0/meetingroom/search?userid=u-anna {}"},
        {ROOMAVAILABLE, "get confmgr/2.0/meetingroom/available null"},
        {ROOMSHAREDLINK, "get confmgr/2.0/meetingroom/sharedlink?l=en&roomid=r null"},
        {ROOMOWNER, "get confmgr/1.0/meetingroom/?ownerid=u null"},
        {ROOMINFO, "get confmgr/1.0/meetingroom/r null"},
        {ROOMUPDATE, "put confmgr/1.0/meetingroom/r BODY"},
        {ROOMDELETE, "delete confmgr/1.0/meetingroom/r null"},
        {LOCALROOMDETAIL, "get devicemgr/1.0/localroom/L null"},
        {LOCALROOMSEARCH, "get devicemgr/1.0/localroom/search null"},
        {TEMPLATEDETAIL, "get confmgr/2.0/conference/template/c null"},
        {TEMPLATEUPDATE, "put confmgr/2.0/conference/template/t BODY"},
        {TEMPLATECREATE, "post confmgr/2.0/conference/template BODY"},
        {TEMPLATEDELETE, "delete confmgr/2.0/conference/template/t null"},
        {TEMPLATESEARCH, "get confmgr/2.0/conference/template/search?userid=u null"},
        {TERMINATE, "put confmgr/2.0/conference/c/control/terminate null"},
        {ADDPARTICIPANT, R"(post confmgr/2.0/conference/c/participant {"enableNotification":true,"participants":[5]})"},
        {ADMINALLOWUNMUTE, "put confmgr/1.0/conference/c/control/allowunmute?allow=0 null"},
        {MUTEALL, "put confmgr/2.0/conference/c/control/muteall?mute=1 null"},
        {SIGNCONTROL, R"(put confmgr/2.0/conference/c/control/sign {"signConfig":[1]})"},
        {SIGNING, "put confmgr/2.0/conference/c/control/sign/4/result [2]"},
        {ROLLCONTROL, R"(put confmgr/2.0/conference/c/control/roll {"rollConfig":[3]})"},
        {ROLLING, "put confmgr/2.0/conference/c/control/roll/4/result [4]"},
        {PRERECORD, "put confmgr/2.0/conference/c/control/record?record=false null"},
        {CHANGEINVITEMODE, "put confmgr/2.0/conference/C/control/invitemode?invitemode=1 null"},
        {ENDPOINTS, "get confmgr/2.0/conference/c/controlpanel/ null"},
        {SYNCDATA, R"(put confmgr/2.0/conference/C/syncdata {"locked":true})"},
        {AUTHORITY, "put confmgr/1.0/conference/c/participant/p/control/authority?authority=1 null"},
        {REFUSE, "put confmgr/1.0/conference/c/participant/p/deny null"},
        {MUTEAUDIO, "put confmgr/2.0/conference/c/endpoint/g/control/mute?mute=1 null"},
        {MUTEAUDIOLOCAL, "put confmgr/2.0/conference/c/endpoint/e/status/mute/?mute=1 null"},
        {HANDUP, "put confmgr/2.0/conference/c/endpoint/g/handup?handup=1 null"},
        {RECLAIMHOST, "put confmgr/2.0/conference/c/endpoint/E/control/authority?authority=true&host=true null"},
        {DISCONNECTPARTICIPANT, "put confmgr/2.0/conference/c/endpoint/E/control/disconnect null"},
        {CONTENTSHARE, "put confmgr/2.0/conference/c/endpoint/E/contentshare?contentshare=0 null"},
        {CONNECTIONSTATUS, "put confmgr/1.0/conference/c/endpoint/e/connection?status=s null"},
        {TURNASCONTROLLER, "put confmgr/2.0/conference/C/endpoint/e/turnascontroller null"},
        {LEGACYS, "get devicemgr/1.0/device/legacy/type?devicetype=T null"},
        {DeviceMetadata, "get devicemgr/1.0/device/metadata null"},
        {DeviceDetails, "get devicemgr/1.0/device/D null"},
        {DeviceSearch, "get devicemgr/1.0/device/search null"},
        {UPDATEDEVICENAME, R"(put devicemgr/1.0/device/d/name {"deviceName":"Desk"})"},
        {UPDATEGUESTNAME, R"(put devicemgr/1.0/device/d/guestname {"deviceName":"客人"})"},
        {DEVICEMGR_EXTENSION, R"(put devicemgr/1.0/device/d1/extension {"extension":"x"})"},
    };
    // clang-format on
    for (const auto& [type, call] : cases) {
        // Taking the frames empties the wire for the next row, and EXPECT lets the remaining rows
        // run after a wrong one.
        EXPECT_EQ(requestFor(type, VALUES.dump()), call) << type;
    }
}

// A value from outside must stay one part of the URL: the id "../a?b" becomes "..%2Fa%3Fb", and
// "..", which has nothing else to escape, becomes "%2E%2E". Escapes that cron already has are
// kept, so "0%20%2A&x" only has its "&" turned into "%26". Some members change on the way:
// isCohost leaves as isOperator, and history "1" from a qr500 leaves as history=10&future=10.
TEST_F(Requests, optionsAndOutsideValuesFindTheirPlace)
{
    // clang-format off
    const std::tuple<const char*, const char*, const char*> cases[] = {
        {GET_APP_INFO, "{ }", "post provision/1.0/software/validation { }"},
        {GET_APP_INFO, "", "no frame"},
        {GET_ZAK, "", "post devicemgr/1.0/device/d1/zak "},
        {DeviceList, R"(["a"])", R"(post devicemgr/1.0/device ["a"])"},
        {SYNCCONTROLPANEL, "[1]", "put confmgr/2.0/conference/control/synccontrolpanel [1]"},
        {CREATE, R"({"version":"3.0"})", R"(post confmgr/3.0/conference {"version":"3.0"})"},
        {UPDATE, R"({"payload":"B"})", "put confmgr/1.0/conference/ B"},
        {SEARCH, "no JSON", "get confmgr/2.0/conference/search?&participantid=u-anna {}"},
        {SEARCH, R"({"platform":"qr500","history":"1","count":20,"offset":0})",
         "get confmgr/2.0/conference/search?&history=10&future=10&count=20&offset=0&participantid=u-anna {}"},
        {SEARCH, R"({"history":"7","future":7})",
         "get confmgr/2.0/conference/search?&history=7&participantid=u-anna {}"},
        {ROOMAVAILABLE, R"({"starttime":1,"endtime":2,"distinguish":true,"excludeconferenceid":"c",)"
                        R"("cron":"0%20%2A&x","recurrencestarttime":3,"recurrenceendtime":4})",
         "get confmgr/2.0/meetingroom/available?starttime=1&endtime=2&distinguish=1&excludeconferenceid=c"
         "&cron=0%20%2A%26x&recurrencestarttime=3&recurrenceendtime=4 null"},
        {CONFDELETE, R"({"confid":"../a?b"})", "delete confmgr/1.0/conference/..%2Fa%3Fb null"},
        {CONFDELETE, R"({"confid":"..","version":"/"})", "delete confmgr/%2F/conference/%2E%2E null"},
        {JOIN, R"({"dialnumber":"1","passcode":"&a=#"})",
         "get confmgr/1.0/conference/invitation?dialnumber=1&passcode=%26a%3D%23 null"},
        {SYNCDATA, R"({"synctype":"conference","conferenceid":"c","recordStatus":false})",
         R"(put confmgr/2.0/conference/c/syncdata {"recordStatus":false})"},
        {SYNCDATA, R"({"synctype":"device","conferenceid":"c","externaldeviceid":"d","camera":false,"isCohost":true})",
         R"(put confmgr/2.0/conference/c/endpoint/d/syncdata {"isOperator":true})"},
        {LAYOUT, R"({"confid":"c","layout":"l"})", "no frame"},
        {INFO, R"({"confid":5})", "no frame"},
        {INFO, R"({"confid":"c","starttime":"5"})", "no frame"},
        {PING, R"({"conferenceid":"c"})", "no frame"},
    };
    // clang-format on
    for (const auto& [type, data, call] : cases) {
        // Members of the wrong type count as well: INFO sends nothing for a numeric confid or a
        // starttime given as text, and PING sends nothing without its endpoint. SEARCH needs no
        // input, so text that is not JSON still gives a call with the user's id alone.
        EXPECT_EQ(requestFor(type, data), call) << type << ' ' << data;
    }
    push("d1/devicemgr_event", with(REGISTRATION, "isMeetingRoomDevice", true));
    // requestFor accepts exactly one frame, so whatever the push may have caused must not be
    // counted.
    wire.clear();
    // A meeting room device searches by its own id, where the table above has userid=u-anna.
    EXPECT_EQ(requestFor(ROOMSEARCH, ""), "get confmgr/2.0/meetingroom/search?deviceid=d1 {}");
}

TEST_F(Requests, theFrameIsExact)
{
    // sendCommand puts the client's own device, d1, in place of "another", whereas sendToServer,
    // which the tables use, keeps the given deviceid. The payload is JSON as text inside the JSON
    // frame, hence the escaped quotes, and the name goes out as plain UTF-8.
    sdk->sendCommand(UPDATEDEVICENAME, R"({"devicename":"会","deviceid":"another"})");
    EXPECT_THAT(wire.lines(),
                ElementsAre(R"({"id":"confUpdatedevicename","method":"quivvel","msg":"method","params":[{"payload":)"
                            R"("{\"deviceName\":\"会\"}","type":"put",)"
                            R"("url":"/api/quivvel/devicemgr/1.0/device/d1/name"}]})"));
    answer(UPDATEDEVICENAME, "SUCCESS", {{"deviceName", "Hall"}});
    EXPECT_EQ(replyTo(UPDATEDEVICENAME)["result"]["data"]["deviceName"], "Hall");
    // The client takes its new name from the answer, "Hall", not from the request, "会".
    EXPECT_EQ(sdk->myInfo().device_name, "Hall");
}

TEST_F(Requests, anAnswerTakesTheOldestRequestThatHasLeft)
{
    // This request never leaves. It gets its error reply and must not stay in the queue, where it
    // would take the answer meant for a later one.
    wire.isConnected = false;
    sdk->sendCommand(INFO, R"({"confid":"unsent"})");
    wire.isConnected = true;
    EXPECT_EQ(replyTo(INFO)["result"]["type"], "SDK_SERVICE_NOT_REACHABLE");
    application.clear();
    // Without a confid there is no call to make, so the error comes without the server.
    sdk->sendCommand(INFO, "{}");
    EXPECT_EQ(replyTo(INFO)["result"]["type"], "SDK_PARAMETER_ERROR");
    application.clear();

    for (const char* data : {R"({"confid":"a"})", R"({"confid":"b"})", R"({"confid":"c"})"}) {
        sdk->sendCommand(INFO, data);
    }
    // The answer to SEARCH matches none of the three waiting requests. REFUSED then goes to a and
    // SUCCESS to b, the closed connection ends c with an error, and the last SUCCESS finds nobody
    // waiting.
    answer(SEARCH, "SUCCESS");
    receive({{"msg", "result"}, {"id", INFO}, {"type", "REFUSED"}});
    answer(INFO, "SUCCESS");
    receive({{"msg", "connect_closed"}});
    answer(INFO, "SUCCESS");
    EXPECT_THAT(answers(), ElementsAre(R"({"confid":"a"} REFUSED)", R"({"confid":"b"} SUCCESS)",
                                       R"({"confid":"c"} SDK_SERVICE_NOT_REACHABLE)"));
    // Requests take their timeouts with them however they end, be it by an answer or by a closed
    // connection.
    EXPECT_TRUE(sdk->timers.empty());
}

TEST_F(Requests, largeMessagesOfItsOwnAreNotPassedOver)
{
    const std::string bulk(100'000, 'x');
    sdk->sendCommand(SEARCH, "{}");
    // As large as the next one, but its id belongs to no request of the SDK, so it must give no
    // reply.
    answer("getUsers@1", "SUCCESS", bulk);
    answer(SEARCH, "SUCCESS", bulk);
    EXPECT_THAT(answers(), ElementsAre("{} SUCCESS"));
    push("u/confmanager_event", {{"event", "confmgr_launched"}, {"title", bulk}});
    settle();
    // answers() has already taken the earlier reply, so the one line left is the event, which is
    // passed on despite its size.
    EXPECT_EQ(application.lines().size(), 1U);
}

TEST(Texts, areSplit)
{
    // Empty parts are kept, also the one after a separator at the end: four parts come from three
    // separators.
    EXPECT_THAT(ControlSDKTools::split("a//b/", '/'), ElementsAre("a", "", "b", ""));
}

TEST_F(Requests, silenceEndsWithAnError)
{
    // Set before the command is sent, so that this request already waits for the short time.
    sdk->channel.answerTimeout = 1ms;
    sdk->sendCommand(SEARCH, "{}");
    EXPECT_EQ(replyTo(SEARCH)["result"]["type"], "SDK_NETWORK_TIMEOUT");
    application.clear();
    // The request has ended with its timeout, so a late answer must not give the application a
    // second reply.
    answer(SEARCH, "SUCCESS");
    EXPECT_THAT(application.lines(), IsEmpty());
}

TEST_F(Requests, recordingStartsOnlyWhenTheServerAllowsIt)
{
    for (const char* type : {"OPERATION_NOT_PERMIT", "SUCCESS"}) {
        sdk->sendCommand(PRERECORD, R"({"confid":"c","record":true})");
        answer(PRERECORD, type);
        // The answer does not start the engine itself. It queues the work and asks the application
        // with RUN_ONE_CALL to run this function, in which the engine is started.
        sdk->DoInternalTaskMustCalledByUIThread();
    }
    // One start after two answers shows that the refused request left nothing queued.
    EXPECT_THAT(engine.lines(), ElementsAre("startCloudRecording"));
    EXPECT_THAT(application.lines(), ElementsAre(RUN_ONE_CALL));
}

} // namespace
