/*
 * Stops, destroys or exits while the transport is busy, and checks that this neither hangs nor
 * loses a logout. Each test first brings the transport to a known point, mostly by waiting for a
 * request to reach the service or for a look-up to hang, and then ends it. Upper limits of 8 or 10
 * seconds turn a hang into a failure.
 */
#include "fixture.h"

#include <thread>

namespace {

/// A name look-up that hangs until the test has ended.
class HangingLookUp
{
public:
    HangingLookUp()
    {
        // The future is shared because several look-ups may wait for the one promise, and because
        // a std::function needs a callable that can be copied.
        transSettings().lookUp = [this, end = m_end.get_future().share()](const std::string&) {
            started.put(true);
            end.wait();
            return std::vector<std::string>();
        };
    }
    ~HangingLookUp() { m_end.set_value(); }

    Arrivals<bool> started;

private:
    std::promise<void> m_end;
};

} // namespace

TEST_F(TransportTest, signsOutAtTheServerAlsoWhenItStopsAtOnce)
{
    signInWell();
    trans.logout();
    trans.stop();
    EXPECT_FALSE(service.received("logout").empty());
    EXPECT_TRUE(trans.isRetryConnStopped());
    // The same 10 that a TransSDK gives before its first init().
    EXPECT_EQ(trans.logout(), 10);
    // Statuses left here would be taken for those of the second sign-in.
    while (!statuses.isEmpty()) { // what was told before the stop
        statuses.next();
    }
    trans.init(info());
    signInWell();
}

TEST_F(TransportTest, endsInTheMiddleOfAnything)
{
    const std::pair<const char*, std::function<void()>> middles[]{
        {"at once", [] {}},
        {"greeting", [this] { service.waitFor("connect"); }},
        {"sign-in", [this] { service.waitFor("login"); }},
        {"signed in", [this] { service.waitForUser("u-anna"); }},
        {"coming back",
         [this] {
             service.waitForUser("u-anna");
             service.stop();
         }},
    };
    for (const auto& [name, wait] : middles) {
        // Five middles, each with and without a logout, make ten rounds.
        for (const bool signsOut : {true, false}) {
            SCOPED_TRACE(name);
            const auto begin = std::chrono::steady_clock::now();
            // The last middle stops the service, so each round starts it anew. Old requests are
            // forgotten, or waitFor() could be content with one of an earlier round.
            service.start();
            service.forgetReceived();
            auto other = std::make_unique<TransSDK>();
            other->init(info());
            other->loginByPassword(service.address(), "", "anna@harbour.test", "harbour", "");
            wait();
            if (signsOut) {
                other->logout();
            }
            other.reset();
            EXPECT_LT(std::chrono::steady_clock::now() - begin, 8s);
        }
    }
}

TEST_F(TransportTest, stopEndsBlockingCalls)
{
    HangingLookUp hanging;
    ASSERT_EQ(signIn(), 0);
    // One entry belongs to the sign-in, the next to HttpGet, so both hang before the test goes on.
    hanging.started.next();
    auto lookingUp = std::async(std::launch::async, [&] { return TransSDK::HttpGet(service.address()); });
    hanging.started.next();

    // Later look-ups work again, which lets the second request get as far as the service and wait
    // there for an answer.
    transSettings().lookUp = usualSettings.lookUp;
    service.ignoreNext("/x");
    auto waiting = std::async(std::launch::async, [&] { return TransSDK::HttpGet(service.address() + "/x"); });
    ASSERT_TRUE(service.waitFor("/x"));

    const auto begin = std::chrono::steady_clock::now();
    // The first look-up is still hanging now, as hanging lives to the end of the test; the calls
    // have to return without it.
    trans.stop();
    EXPECT_EQ(lookingUp.get(), "");
    EXPECT_EQ(waiting.get(), "");
    EXPECT_LT(std::chrono::steady_clock::now() - begin, 8s);
    EXPECT_TRUE(statuses.isEmpty());
}

TEST_F(TransportTest, mayBeStoppedAndDestroyedFromInsideACall)
{
    struct Ender : TransSDK::Listener
    {
        void onTransCommand(const std::string&, const std::string&) override {}
        void onTransNotify(const std::string&, const std::string&) override
        {
            // Destroys the transport whose call is running. The promise is set afterwards, so the
            // test passes only if the destructor returns inside the call.
            trans.reset();
            ended.set_value();
        }
        std::unique_ptr<TransSDK> trans = std::make_unique<TransSDK>();
        std::promise<void> ended;
    } ender;
    ender.trans->setAppListener(&ender);
    ender.trans->init(info());
    ender.trans->loginByPassword(service.address(), "", "anna@harbour.test", "harbour", "");
    EXPECT_EQ(ender.ended.get_future().wait_for(10s), std::future_status::ready);
}

TEST_F(TransportTest, theProcessMayExitInTheMiddleOfIt)
{
    // In this style the child process runs the test from its beginning instead of going on from a
    // fork, which would lack the threads that already run here.
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    const auto exitBusy = [this] {
        signIn();
        service.ignoreNext("/x");
        std::thread([this] { TransSDK::HttpGet(service.address() + "/x"); }).detach();
        service.waitFor("/x");
        // Ends the process without destroying the fixture, while the sign-in and the detached
        // request may still be running; the exit code must stay 0.
        std::exit(0);
    };
    EXPECT_EXIT(exitBusy(), testing::ExitedWithCode(0), "");
}
