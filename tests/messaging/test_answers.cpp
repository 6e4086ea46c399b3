/*
 * Checks how the library pairs each command with exactly one answer, whether it comes from the
 * service or is made locally. The recording transport keeps what the library sends; a test takes
 * the id from that frame, delivers a result and looks at what the listener was told. Besides the
 * plain case, the tests cover a missing listener, a lost connection, timeouts, commands that share
 * an id, and answers that the library keeps to itself.
 */
#include "messaging.h"
#include "wqimsdk_private.h"

using namespace QORCLOUD;
using namespace std::chrono_literals;
using nlohmann::json;

namespace {

const std::string message = R"({"msgobj": {"_id": "m1", "rid": "r", "msg": "confidential words"}})";

json success(const json& frame)
{
    // Takes over the frame's id, by which the library finds the request that is answered.
    return {{"msg", "result"}, {"id", frame["id"]}, {"type", "SUCCESS"}, {"data", {{"_id", "m1"}}}};
}

} // namespace

class Answers : public Messaging
{
};

TEST_F(Answers, bringTheRequestAndTheWholeFrame)
{
    im.sendCommand(IM::CHAT::SENDMESSAGE, message);
    const auto frame = success(Wire::lastFrame());
    Wire::deliver(frame);
    Wire::deliver(frame);                                         // a second answer
    Wire::deliver(json{{"msg", "result"}, {"id", "conference"}}); // another library's
    // Only the first frame counts: it closes the request, so the second finds nothing open, and
    // the id "conference" never belonged to one.
    ASSERT_EQ(listener.commands().size(), 1U);
    EXPECT_EQ(listener.commands()[0].name, "chat_sendMessage");
    EXPECT_EQ(listener.commands()[0].content, (json{{"reqdata", message}, {"result", frame}}));
}

TEST_F(Answers, waitForTheListener)
{
    im.setListener(nullptr);
    im.sendCommand(IM::GROUP::LEAVE, R"({"groupid": "g"})");
    const auto frame = success(Wire::lastFrame());
    // With no listener set, this answer must not use up the request. The same frame is reported
    // when it comes again after the listener is back.
    Wire::deliver(frame);
    im.setListener(&listener);
    Wire::deliver(frame);
    EXPECT_EQ(listener.commands().size(), 1U);
}

TEST_F(Answers, areMadeHereWhenTheServiceCannotBeAsked)
{
    const auto errorOf = [this](const char* command, const std::string& data) {
        // The listener keeps earlier answers, so the new one is awaited as one more than before
        // and read from the end.
        const auto before = listener.commands().size();
        im.sendCommand(command, data);
        return listener.waitForCommands(before + 1).back().content["result"]["type"];
    };
    // The transport now returns 0 from sendTextMessage, which the library turns into an answer of
    // its own.
    Wire::connected = false;
    EXPECT_EQ(errorOf(IM::CHAT::SENDMESSAGE, message), "SDK_SERVICE_NOT_REACHABLE");
    Wire::connected = true;
    EXPECT_EQ(errorOf(IM::USER::CHANGEMYPASSWORD, R"({"old": "confidential"})"), "SDK_UNIMPLEMENT");
    // There is no encryption, so what asks for it doesn't leave.
    EXPECT_EQ(errorOf(IM::CHAT::SENDMESSAGE, R"({"msgobj": {"msg": "confidential"}, "encrypto": true})"),
              "SDK_UNIMPLEMENT");
    // The first attempt isn't recorded because the transport was disconnected; the other two must
    // not have reached it at all.
    EXPECT_TRUE(Wire::frames().empty());
}

/// Every message gets one answer, from the service or from here, also when both are made at the same time.
TEST(Deadlines, giveEachRequestOneAnswer)
{
    Log log;
    Wire::reset();
    TransSDK transport;
    Recorder listener;
    WqIMSDK_private core({});
    // So short that timeouts race with the answers from the thread below.
    core.messageTimeout = 1ms;
    core.setListener(&listener);
    core.setTrans(&transport);

    constexpr std::size_t count = 300;
    std::thread service([] { // silent to every third
        // i goes on across the passes, so each frame is looked at once while new ones are still
        // coming in.
        for (std::size_t i = 0; i < count;) {
            const auto frames = Wire::frames();
            for (; i < frames.size(); ++i) {
                if (i % 3) {
                    Wire::deliver(success(json::parse(frames[i])));
                }
            }
        }
    });
    for (std::size_t i = 0; i < count; ++i) {
        // The number makes each request's text different, so the set below can tell them apart.
        core.sendCommand(IM::CHAT::SENDMESSAGE, json{{"msgobj", i}}.dump());
    }
    // After this no more answers come from the service, and what is still open can only time out.
    service.join();
    std::set<std::string> answered;
    std::size_t timedOut = 0;
    for (const auto& report : listener.waitForCommands(count)) {
        answered.insert(report.content["reqdata"]);
        timedOut += report.content["result"]["type"] == "SDK_NETWORK_TIMEOUT";
    }
    core.stop();
    EXPECT_EQ(answered.size(), count);
    // 300 different requests in 300 reports: none was left out and none was answered twice.
    EXPECT_EQ(listener.commands().size(), count);
    // Frames 0, 3, 6 and so on get no answer, which makes at least 100 timeouts. There may be
    // more, since an answer can come later than the deadline.
    EXPECT_GE(timedOut, count / 3);
}

TEST_F(Answers, ofTheWhiteboardPassThroughUnderTheirOwnName)
{
    const std::string name = "quivvelWhiteboard-history_w@1";
    // Indented, so that the comparison below would show if the text were parsed and written anew
    // instead of being passed on as it is.
    const std::string first = json{{"id", name}, {"msg", "method"}, {"method", "quivvel"}, {"params", {1}}}.dump(1);
    const std::string second = json{{"id", name}, {"msg", "method"}, {"method", "quivvel"}, {"params", {2}}}.dump(1);
    im.sendCommand(name, first);
    im.sendCommand(name, second);
    EXPECT_EQ(Wire::frames(), (std::vector<std::string>{first, second}));

    // A result that is a text is the whole answer; else the frame is.
    Wire::deliver(json{{"msg", "result"}, {"id", name}, {"type", "SUCCESS"}, {"result", R"({"status":200})"}});
    const json frame = {{"msg", "result"}, {"id", name}, {"type", "SUCCESS"}, {"data", {{"_id", "w"}}}};
    Wire::deliver(frame);
    // Both requests have the same id and are answered in the order they were sent. This third
    // result finds none left.
    Wire::deliver(frame);
    ASSERT_EQ(listener.commands().size(), 2U);
    EXPECT_EQ(listener.commands()[0].name, name);
    EXPECT_EQ(listener.commands()[0].content, (json{{"reqdata", first}, {"result", R"({"status":200})"}}));
    EXPECT_EQ(listener.commands()[1].content, (json{{"reqdata", second}, {"result", frame}}));

    // The id inside the text differs from the command's name, so nothing is sent and the count
    // stays at 2.
    im.sendCommand("whiteboardRecord-Write_w", R"({"id": "user_logout", "msg": "method"})"); // not under a false name
    EXPECT_EQ(Wire::frames().size(), 2U);
}

TEST_F(Answers, thatAreLostWithTheConnectionAreNotTakenFromTheNextOne)
{
    const std::string name = "quivvelWhiteboard-history_w";
    const auto asking = [&name](int turn) { return json{{"id", name}, {"msg", "method"}, {"params", {turn}}}.dump(); };
    im.sendCommand(name, asking(1));
    im.sendCommand(IM::CHAT::SENDMESSAGE, message);
    // Ends both open requests with an error, in the order they were sent.
    Wire::deliver(json{{"msg", "connect_closed"}, {"type", "SDK_SERVICE_NOT_REACHABLE"}});
    im.sendCommand(name, asking(2));
    // Turn 1 and turn 2 have the same id. Had turn 1 stayed open, this result would have gone to
    // it.
    Wire::deliver(success(Wire::lastFrame()));

    std::vector<json> ends;
    for (const auto& report : listener.commands()) {
        ends.push_back(json::array({report.content["reqdata"], report.content["result"]["type"]}));
    }
    EXPECT_EQ(ends,
              (std::vector{json::array({asking(1), "SDK_SERVICE_NOT_REACHABLE"}),
                           json::array({message, "SDK_SERVICE_NOT_REACHABLE"}), json::array({asking(2), "SUCCESS"})}));
}

TEST_F(Answers, ofTheEncryptionServiceStayInside)
{
    im.sendCommand(IM::USER::GETENCRYPTOAUTHCODE, R"({"client_id": "c1", "userid": "u"})");
    Wire::deliver(success(Wire::lastFrame()));
    Wire::deliver(json{{"msg", "internal_info"}, {"userid", "u-anna"}, {"token", "confidential"}, {"fileserver", ""}});
    // With the token known, the library asks for the code by itself, using the client_id from the
    // earlier command.
    im.sendCommand(IM::USER::CREATEENCRYPTESDK, "");
    EXPECT_EQ(Wire::lastFrame()["params"][0]["url"],
              "/api/quivvel/idpservice/1.0/oauth2/authorize/?client_id=c1&response_type=code");
    Wire::deliver(success(Wire::lastFrame()));
    EXPECT_TRUE(listener.commands().empty());
}

TEST_F(Answers, endWithStop)
{
    im.sendCommand(IM::CHAT::SENDMESSAGE, message);
    // Taken before the stop, so that the late answer is a valid one and only the stop can keep it
    // back.
    const auto frame = success(Wire::lastFrame());
    im.stop();
    Wire::deliver(frame);
    im.sendCommand(IM::CHAT::SENDMESSAGE, message);
    EXPECT_EQ(Wire::frames().size(), 1U);
    EXPECT_TRUE(listener.commands().empty());
}
