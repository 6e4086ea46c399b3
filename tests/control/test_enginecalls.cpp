/*
 * Checks how AVSDKWrapper_QV passes calls to the engine: some are queued and announced through a
 * callback, to be carried out later by runTask(), while others go straight through and return the
 * engine's own result. A counter records the announcements and the engine double records what
 * arrives.
 */
#include "avsdkwrapper_qv.h"
#include "doubles.h"
#include "qorconfsdkprivate.h"

using namespace QORCLOUD;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class EngineCalls : public testing::Test
{
protected:
    ~EngineCalls() override { wrapper.clear(); }

    Engine engine;
    std::atomic<int> announced{0};
    // Declared last and so destroyed first, because it holds a pointer to the engine and its
    // callback uses the counter.
    AVSDKWrapper_QV wrapper{&engine, [this] { ++announced; }};
};

TEST_F(EngineCalls, waitForTheUiThreadWithCopiesOfTheirArguments)
{
    {
        std::string user = "a user whose name needs memory of its own";
        EXPECT_EQ(wrapper.muteAudio(user, true), 0);
        EXPECT_FALSE(wrapper.setAllowUnmute(user, true));
        // Overwrites the text before it goes out of scope, so a queued call that kept only a
        // reference would show x's or read freed memory.
        user.assign(user.size(), 'x');
    }
    wrapper.leave();
    EXPECT_EQ(announced, 3);
    EXPECT_THAT(engine.lines(), IsEmpty());
    // One run more than there are calls: an empty queue must be harmless.
    for (int i = 0; i < 4; ++i) {
        wrapper.runTask();
    }
    EXPECT_THAT(engine.lines(), ElementsAre("muteAudio a user whose name needs memory of its own true",
                                            "setAllowUnmute a user whose name needs memory of its own true", "leave"));
}

TEST_F(EngineCalls, goToTheEngineAtOnceWhereTheyMust)
{
    // The login is queued and accounts for the one announcement, so the join overtakes it.
    wrapper.login("anna", "secret");
    EXPECT_EQ(wrapper.join("4711", "", ""), 7);
    EXPECT_EQ(wrapper.unmuteAudioLocal(), 5);
    EXPECT_EQ(wrapper.syncForward(&AVSDK::muteAudio, "u", false), 9);
    EXPECT_THAT(engine.lines(), ElementsAre("join 4711", "unmuteAudioLocal", "muteAudio u false"));
    EXPECT_EQ(announced, 1);
}

TEST_F(EngineCalls, canBeQueuedWhereTheWrapperItselfHasNoRoad)
{
    wrapper.admitToMeeting("u1");
    wrapper.runTask();
    EXPECT_THAT(engine.lines(), IsEmpty());
    wrapper.asyncForward(&AVSDK::admitToMeeting, "u2");
    wrapper.runTask();
    EXPECT_THAT(engine.lines(), ElementsAre("admitToMeeting u2"));
}

TEST_F(EngineCalls, comeFromSeveralThreads)
{
    std::vector<std::thread> callers;
    for (int i = 0; i < 4; ++i) {
        callers.emplace_back([this] {
            for (int call = 0; call < 50; ++call) {
                wrapper.leave();
            }
        });
    }
    for (int run = 0; run < 100; ++run) {
        wrapper.runTask();
    }
    for (auto& caller : callers) {
        caller.join();
    }
    // Even if the first loop found the queue empty throughout, 200 runs are enough for 4 times 50
    // calls.
    for (int run = 0; run < 200; ++run) {
        wrapper.runTask();
    }
    EXPECT_EQ(engine.lines().size(), 200u);
    EXPECT_EQ(announced, 200);
}

} // namespace
