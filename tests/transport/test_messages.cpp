/*
 * Sends frames both ways over a signed-in connection and checks what reaches the processes. Good
 * frames must come out of the messages queue in order, and damaged ones must leave no trace there
 * and not end the connection. The later tests register processes of their own that send, throw,
 * remove themselves or block, to pin down what removeQorProcess() promises. The last one lets
 * unsent data pile up until the transport gives the connection up.
 */
#include "compressed.h"
#include "fixture.h"

namespace Json = Qor::Json;

TEST_F(TransportTest, handsOnResultsAndPushes)
{
    signInWell();
    const json call{{"type", "get"}, {"url", "/api/quivvel/nowhere"}, {"payload", ""}};
    const json method{{"msg", "method"}, {"id", "ask@1"}, {"method", "quivvel"}, {"params", {call}}};
    service.refuseNext("/nowhere", "CONFERENCE_NOT_FOUND");
    EXPECT_EQ(trans.sendTextMessage(""), 1); // writes nothing
    EXPECT_EQ(trans.sendTextMessage(method.dump()), 1);
    // The answer carries the id of the request, and the service's error type at the top level
    // together with its text.
    const auto result = messages.next();
    EXPECT_EQ(result["id"], "ask@1");
    EXPECT_EQ(result["type"], "CONFERENCE_NOT_FOUND");
    EXPECT_EQ(result["errMsg"], getErrMsgFromId("CONFERENCE_NOT_FOUND"));

    service.push("u-anna", "chatmanager_event", {{{"text", "你好"}}});
    const auto push = messages.next();
    EXPECT_EQ(push["msg"], "changed");
    EXPECT_EQ(push["fields"]["args"][0]["text"], "你好");

    // The transport answers a ping by itself, with the same id.
    service.pushRaw("u-anna", R"({"msg":"ping","id":"7"})", false);
    EXPECT_EQ(service.waitFor("pong")->body["id"], "7");
}

TEST_F(TransportTest, aDamagedFrameIsDroppedAndTheConnectionLivesOn)
{
    // The sizes below lie on both sides of this limit: 400,000 raw bytes and 10,000,000 unpacked
    // ones are too many, while 90,000 and the 240,000 brackets still pass.
    transSettings().largestMessage = 300'000;
    signInWell();
    const std::string good = compressed(R"({"msg":"changed","fields":{}})");
    const std::string bad[]{
        "",
        "no zlib",
        good.substr(0, good.size() / 2),
        compressed("no JSON"),
        compressed("[1]"),
        compressed(R"({"msg":7})"),
        compressed(std::string(10'000'000, ' ')), // 10 KB that would fill 10 MB
        std::string(400'000, 'x'),
    };
    for (const int pieceSize : {0, 1000}) {
        service.setPieceSize(pieceSize);
        for (const auto& frame : bad) {
            service.pushRaw("u-anna", frame);
        }
        service.push("u-anna", "after", {std::string(90'000, 'y')});
        // The first message to arrive is the good one, so none of the bad frames before it was
        // handed on.
        EXPECT_EQ(messages.next()["fields"]["eventName"], "u-anna/after");
    }

    // These are odd, but no reason to lose a message, and no reason to fall over.
    service.pushRaw("u-anna", compressed("{\"msg\":\"changed\",\"text\":\"a\xff\"}"));
    // The byte FF can't occur in UTF-8; it is replaced and the rest of the text kept.
    EXPECT_EQ(messages.next()["text"], "a\uFFFD");
    // Nested 120,000 levels deep, which would exhaust the stack of code that calls itself once for
    // each level.
    const std::string deep = std::string(120'000, '[') + std::string(120'000, ']');
    service.pushRaw("u-anna", compressed(R"({"msg":"result","id":"deep","type":"SUCCESS","data":)" + deep + "}"));
    EXPECT_EQ(messages.next()["id"], "deep");

    EXPECT_TRUE(statuses.isEmpty());
    EXPECT_THAT(log->text(), testing::HasSubstr("it grows beyond the limit"));
}

namespace {

/// Answers a push from inside the call, then leaves.
struct Guest : TransSDK::Process
{
    explicit Guest(TransSDK& trans)
        : trans(trans)
    {
    }

    void onProcess(const std::string&, const std::string&) override
    {
        trans.sendTextMessage(R"({"msg":"greeting"})");
        // From inside its own call the removal can't wait for that call to end, or it would wait
        // for itself.
        trans.removeQorProcess(this);
        ++calls;
        // The exception must not keep later messages from the other processes.
        throw std::runtime_error("a fault of the application's");
    }

    TransSDK& trans;
    int calls = 0;
};

} // namespace

TEST_F(TransportTest, aCallMaySendAndRemoveItself)
{
    signInWell();
    Guest guest(trans);
    trans.addQorProcess(&guest);
    service.push("u-anna", "first", json::array());
    EXPECT_TRUE(service.waitFor("greeting"));
    service.push("u-anna", "second", json::array());
    // The ears get both pushes. Once the second is here, a wrong second call of the guest might
    // still be under way, so the removal below comes before the count is read.
    messages.next();
    messages.next();
    trans.removeQorProcess(&guest); // waits for a call that still runs
    EXPECT_EQ(guest.calls, 1);
}

namespace {

/// Stays in the call until it is let go.
struct Lingerer : TransSDK::Process
{
    void onProcess(const std::string&, const std::string&) override
    {
        entered.set_value();
        leave.get_future().wait();
        // Set last, so a removal that returns too early would read false.
        hasLeft = true;
    }

    std::promise<void> entered;
    std::promise<void> leave;
    std::atomic<bool> hasLeft = false;
};

} // namespace

TEST_F(TransportTest, aProcessThatWasRemovedIsNotInACallAnyMore)
{
    Lingerer lingerer;
    signInWell();
    trans.addQorProcess(&lingerer);
    service.push("u-anna", "first", json::array());
    lingerer.entered.get_future().wait();
    auto removal = std::async(std::launch::async, [&] {
        trans.removeQorProcess(&lingerer);
        return lingerer.hasLeft.load();
    });
    // The removal has to be blocked now. A slow machine only delays it further, so this can't fail
    // by chance.
    EXPECT_EQ(removal.wait_for(20ms), std::future_status::timeout);
    lingerer.leave.set_value();
    EXPECT_TRUE(removal.get());
    service.push("u-anna", "second", json::array());
    messages.next();
    EXPECT_EQ(messages.next()["fields"]["eventName"], "u-anna/second"); // a second call would have thrown
}

TEST_F(TransportTest, givesUpAServerThatDoesNotRead)
{
    // Each frame below is longer than this by itself, and 500 of them make about 50 MB, more than
    // the socket's buffers are expected to take.
    transSettings().largestBacklog = 100'000;
    signInWell();
    const std::string frame = json{{"msg", "pong"}, {"id", std::string(100'000, 'x')}}.dump();
    service.run([&](State&) { // Meanwhile the service does nothing else.
        for (int sent = 0; sent < 500; ++sent) {
            trans.sendTextMessage(frame);
        }
        // Awaited inside run(), so the connection must be given up while the service is still not
        // reading.
        expectStatus(TRANS::SERVERSTATUS_DISCONNECTD);
    });
}
