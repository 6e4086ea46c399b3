/*
 * Takes the manager through start, sign-in, logout, log upload and chat against a LocalService.
 * Each test has a client and manager of its own, but the service and the work folder are made once
 * for the suite, so what one test leaves there is still there for the next. Tests steer the
 * service by letting it refuse, ignore or drop something and then wait for the events that follow.
 * Where an event could stem from an earlier step, the client has to forget what it heard before
 * the next step begins.
 */
#include "client.h"
#include "confsdk.h"
#include "files.h"
#include "localservice.h"
#include "meetings.h"
#include "program.h"
#include "settings.h"
#include "state.h"

#include <archive.h>
#include <archive_entry.h>
#include <filesystem>
#include <future>
#include <gmock/gmock.h>

using namespace QORCLOUD;
using namespace std::chrono_literals;

namespace {

/// The names and contents of an archive's files.
std::map<std::string, std::string> unpacked(const std::string& packed)
{
    std::map<std::string, std::string> files;
    auto* reader = archive_read_new();
    archive_read_support_filter_zstd(reader);
    archive_read_support_format_tar(reader);
    // libarchive reads straight from the caller's buffer, so it has to live until the reader is
    // freed. If the text is no archive, the first header fails and the map stays empty.
    archive_read_open_memory(reader, packed.data(), packed.size());
    for (archive_entry* entry = nullptr; archive_read_next_header(reader, &entry) == ARCHIVE_OK;) {
        std::string content(std::size_t(archive_entry_size(entry)), '\0');
        archive_read_data(reader, content.data(), content.size());
        files[archive_entry_pathname(entry)] = content;
    }
    archive_read_free(reader);
    return files;
}

} // namespace

/// The SDK manager over the real libraries, with one service and one log for all tests: a process keeps its log.
class ServiceTest : public testing::Test
{
protected:
    static void SetUpTestSuite()
    {
        server = std::make_unique<LocalService>();
        std::string name = std::filesystem::temp_directory_path() / "manager-XXXXXX";
        folder = mkdtemp(name.data());
    }

    static void TearDownTestSuite()
    {
        std::filesystem::remove_all(folder);
        server.reset();
    }

    // Lets each test count requests from zero, which waits such as the one for three sendMessage
    // calls rely on.
    ServiceTest() { service.forgetReceived(); }

    static inline std::unique_ptr<LocalService> server;
    static inline std::string folder;

    // The order matters: the client takes its address from the service, and manager refers into
    // the client. The server itself must exist by then, which SetUpTestSuite sees to.
    LocalService& service = *server;
    Client client{service.address(), folder};
    SDKManager& manager = client.manager;
};

TEST_F(ServiceTest, becomesReadyAgainAfterAStop)
{
    ASSERT_TRUE(client.becomeReady());
    manager.deinit();
    EXPECT_TRUE(client.heard("CONF onMeetingUnready"));
    // Without this, the onSdkReady of the first start would satisfy the check below.
    client.forget();
    ASSERT_TRUE(client.becomeReady());
    EXPECT_TRUE(client.heard("AV onSdkReady"));
    manager.sendCommand("IM", "no such command", "{}"); // what the service doesn't answer is answered here
    EXPECT_TRUE(client.waitFor("IM no such command"));
}

TEST_F(ServiceTest, becomesReadyAtAnotherServer)
{
    ASSERT_TRUE(client.becomeReady());
    manager.deinit();
    client.forget();
    // This service ends with the test body, before the fixture's client does, so the manager has
    // to be stopped at the end of the test while the service still runs.
    LocalService other;
    client.sdkinfo.server = other.address();
    EXPECT_TRUE(client.becomeReady());
    EXPECT_EQ(other.received("meeting.auth").size(), 1u);
    EXPECT_EQ(other.received("meeting.login").size(), 1u);
    manager.deinit();
}

TEST_F(ServiceTest, isReadyForTheNextAccountOnceTheEngineIs)
{
    ASSERT_TRUE(client.becomeReady());
    EXPECT_EQ(manager.logout(), 0);
    EXPECT_TRUE(client.waitFor("AV onLogout"));
    client.forget();
    EXPECT_EQ(manager.loginByPassword(service.address(), "", "ben@harbour.test", "harbour", ""), 0);
    EXPECT_TRUE(client.waitFor("CONF onMeetingReady"));
    EXPECT_TRUE(client.heard("AV onLogin"));
}

TEST_F(ServiceTest, becomesReadyAgainWhenTheEnginesTokenIsNotTakenAnyMore)
{
    ASSERT_TRUE(client.becomeReady());
    // The refusal is set up before the connections drop, so that it meets the engine's next
    // meeting.auth.
    service.refuseNext("meeting.auth", "UNAUTHORIZED", 401);
    service.dropConnections();
    client.forget();
    manager.getConfService()->getMediaService()->join("123456", "", "Anna"); // connects the engine again
    ASSERT_TRUE(client.waitFor("AV onAuthIdentityExpired"));
    client.forget();
    // Nothing in the test signs in again: the manager has to do so by itself after the expiry.
    EXPECT_TRUE(client.waitFor("AV onLogin"));
    EXPECT_TRUE(client.waitFor("CONF onMeetingReady"));
}

TEST_F(ServiceTest, becomesReadyThoughEachStepIsRefusedOnce)
{
    // Each refusal counts once, so the start gets through only if every one of the four steps is
    // tried again.
    for (const char* step : {"/sdk/auth", "meeting.auth", "meeting.login", "REGISTER"}) {
        service.refuseNext(step);
    }
    EXPECT_TRUE(client.becomeReady());
}

TEST_F(ServiceTest, startsWithTheRightKeyAfterAWrongOne)
{
    client.sdkinfo.secret = "wrong";
    // The start itself returns 0 even with a wrong secret; the refusal shows in the result of
    // onSdkReady, 4 instead of 0.
    EXPECT_EQ(client.start(), 0);
    EXPECT_EQ(client.dataOf("AV onSdkReady"), R"({"result":4})");
    client.sdkinfo.secret = "demo-secret";
    client.forget();
    ASSERT_TRUE(client.becomeReady());
    EXPECT_EQ(client.dataOf("AV onSdkReady"), R"({"result":0})");
}

TEST_F(ServiceTest, stopsAtOnceWhileTheServiceIsSilent)
{
    service.ignoreNext("/privacy/url");
    // The start hangs in the request that gets no answer, so it needs a thread of its own.
    auto start = std::async(std::launch::async, [this] { return client.start(); });
    // Makes sure that the start is in the middle of its request; otherwise the stop could come
    // before it.
    ASSERT_TRUE(service.waitFor("/privacy/url"));
    const auto before = std::chrono::steady_clock::now();
    manager.deinit();
    // get waits for the start to return, so the time measured below covers both the stop and the
    // start that it interrupts.
    EXPECT_NE(start.get(), 0);
    EXPECT_LT(std::chrono::steady_clock::now() - before, 8s);
}

TEST_F(ServiceTest, uploadsWhatWasLoggedWithoutSecrets)
{
    ASSERT_TRUE(client.becomeReady());
    // Passcode and token are handed in here so that they have a chance to reach the log searched
    // below.
    manager.joinMeeting("123456", "Anna", "secret-passcode", true, "secret-zak");
    manager.setMeetingPanel(R"({"title":"Tea","passcode":"secret-passcode"})");
    std::string privacy;
    ASSERT_EQ(manager.getPrivacyInfo(privacy), 0);
    ASSERT_EQ(manager.UploadLogfile("NEW"), 0);

    std::string name, archive, logSecret, token, admission;
    service.run([&](State& state) {
        const auto& logs = state.part<Files>().logs;
        // The service is shared, so a test that uploads before this one would add to the count. A
        // failed ASSERT leaves only the lambda; the name then stays empty and fails its own check.
        ASSERT_EQ(logs.size(), 1u);
        std::tie(name, archive) = *logs.begin();
        logSecret = state.part<Settings>().logAccessSecret;
        admission = meetingToken(state);
        for (const auto& [peer, session] : state.sessions) {
            token += session.token;
        }
    });
    EXPECT_THAT(name, testing::ContainsRegex("^[0-9]{8}/QCD/MAC/1.0/device-1-[0-9]{6}$"));
    std::string log;
    for (const auto& [file, content] : unpacked(archive)) {
        log += content;
    }
    // Proves that the log has content, as an empty one would pass the search for secrets.
    EXPECT_THAT(log, testing::HasSubstr("onMeetingReady"));
    // The password is searched with a closing quote, because the bare word is also part of the
    // account's address.
    for (const auto& secret : {std::string("harbour\""), std::string("demo-secret"), std::string("secret-passcode"),
                               std::string("secret-zak"), logSecret, token, admission}) {
        // An empty text is found at the start of any log, so this tells a secret that was never
        // filled in from one that leaked.
        ASSERT_FALSE(secret.empty());
        EXPECT_EQ(log.find(secret), std::string::npos) << secret;
    }
    EXPECT_FALSE(std::filesystem::exists(folder + "/compress_tmp_file"));
}

TEST_F(ServiceTest, saysWhenAnUploadFails)
{
    ASSERT_EQ(client.start(), 0);
    const auto upload = [this](const std::string& workDir) {
        return UTILS::UploadLogfile({folder + "/sdk"}, {}, "ALL", workDir, service.address(), "QCD", "MAC", "1", "s");
    };
    std::string bucket;
    service.run([&](State& state) { bucket = state.part<Settings>().logBucket; });
    // The bucket's name in the path makes the refusal hit the storing of the archive, while the
    // one below hits the privacy request that the upload also needs.
    service.refuseNext("/" + bucket + "/", "AccessDenied", 403);
    EXPECT_EQ(upload(folder), 5);
    service.refuseNext("/privacy/url");
    EXPECT_NE(upload(folder), 0);
    EXPECT_EQ(upload(folder + "/missing"), 1);
    EXPECT_EQ(UTILS::UploadLogfile({folder}, {}, "ALL", folder, service.address(), "", "", "", ""), 1);
    // The same call succeeds once the refusals are used up, so the failures above came from them
    // and not from the arguments.
    EXPECT_EQ(upload(folder), 0);
}

TEST_F(ServiceTest, twoPeopleChatAndOneIsAwayForAWhile)
{
    // The arguments as on a command line: program name, service, account, password and the other
    // person's user.
    const auto chat = [this](const std::string& who, const std::string& other) {
        return std::vector<std::string>{"example", service.address(), who + "@harbour.test", "harbour", other};
    };
    Program anna(chat("anna", "u-ben"));
    {
        Program ben(chat("ben", "u-anna"));
        // The first message has to find its reader online; the way for people who are away is
        // tested further down.
        ASSERT_TRUE(service.waitForUser("u-ben"));
        anna.type("Are you there?");
        EXPECT_TRUE(ben.shows("Anna Berg: Are you there?")) << ben.shown();
        ben.type("陈晨 and I are");
        EXPECT_TRUE(anna.shows("Ben Okafor: 陈晨 and I are")) << anna.shown();
        EXPECT_EQ(ben.finish(), 0);
    }
    anna.type("Still there?");
    // The third message after the two above. The service must have it before the second person
    // comes back, so that it arrives as an offline message.
    ASSERT_TRUE(service.waitFor("sendMessage", 3));
    Program ben(chat("ben", "u-anna"));
    EXPECT_TRUE(ben.shows("Anna Berg: Still there?")) << ben.shown();

    service.dropConnections();
    // Three program starts have asked once each, and both running programs ask again after the
    // drop: 3 + 2 = 5.
    ASSERT_TRUE(service.waitFor("getOfflineMessages", 5)); // both come back by themselves and ask
    ben.type("Now I am");
    EXPECT_TRUE(anna.shows("Ben Okafor: Now I am")) << anna.shown();
    EXPECT_EQ(anna.finish(), 0);
    EXPECT_EQ(ben.finish(), 0);
}

TEST_F(ServiceTest, aProcessThatForgetsToStopEndsAllTheSame)
{
    // Runs the child as a fresh process instead of a mere fork, which would copy only one of the
    // threads.
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    // exit doesn't unwind the stack, so neither the client's destructor nor deinit runs. The
    // process has to end by itself although the manager is still running.
    const auto leave = [this] { std::exit(client.becomeReady() ? 0 : 1); };
    EXPECT_EXIT(leave(), testing::ExitedWithCode(0), "");
}
