#include "confsdk.h"
#include "files.h"
#include "localservice.h"
#include "meetings.h"
#include "meetingsdk.h"
#include "program.h"
#include "sdkmanager.h"
#include "settings.h"
#include "state.h"

#include <archive.h>
#include <archive_entry.h>
#include <condition_variable>
#include <filesystem>
#include <future>
#include <gmock/gmock.h>
#include <mutex>

using namespace QORCLOUD;
using namespace std::chrono_literals;

namespace {

struct Application : SDKManager::Listener
{
    void onReply(const std::string& module, const std::string& type, const std::string& data) override
    {
        hear(module + ' ' + type, data);
    }

    void onNotify(const std::string& module, const std::string& type, const std::string& data) override
    {
        hear(module + ' ' + type, data);
    }

    void hear(const std::string& call, const std::string& data)
    {
        const std::lock_guard lock(mutex);
        calls[call] = data;
    }

    bool heard(const std::string& call)
    {
        const std::lock_guard lock(mutex);
        return calls.count(call) > 0;
    }

    std::mutex mutex;
    std::map<std::string, std::string> calls;
};

/// The names and contents of an archive's files.
std::map<std::string, std::string> unpacked(const std::string& packed)
{
    std::map<std::string, std::string> files;
    auto* reader = archive_read_new();
    archive_read_support_filter_zstd(reader);
    archive_read_support_format_tar(reader);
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

/// The SDK manager over the real libraries, with one service and one log for all tests: an engine keeps its server, and
/// a process its log.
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

    ServiceTest()
    {
        service.forgetReceived();
        appinfo.dev_type = "QCD";
        appinfo.dev_model = "MAC";
        appinfo.app_ver = "1.0";
        appinfo.mobile_imei = "device-1";
        sdkinfo.server = service.address();
        sdkinfo.lang = "en_us";
        sdkinfo.writable_data_path = folder;
        sdkinfo.key = "demo-key";
        sdkinfo.secret = "demo-secret";
        manager.setSDKListener(&application);
    }

    ~ServiceTest() override
    {
        manager.deinit();
        manager.setSDKListener(nullptr);
    }

    /// Does the main thread's work until the application has heard this.
    bool waitFor(const std::string& call)
    {
        for (const auto end = std::chrono::steady_clock::now() + 20s; std::chrono::steady_clock::now() < end;) {
            if (application.heard(call))
                return true;
            MeetingSdk::sharedSDK()->deliverReports(5);
            if (auto* conference = manager.getConfService())
                conference->DoInternalTaskMustCalledByUIThread();
        }
        return false;
    }

    void signIn()
    {
        ASSERT_EQ(manager.APPInit(appinfo, sdkinfo), 0);
        ASSERT_EQ(manager.loginByPassword(service.address(), "", "anna@harbour.test", "harbour", ""), 0);
        ASSERT_TRUE(waitFor("CONF onMeetingReady"));
    }

    static inline std::unique_ptr<LocalService> server;
    static inline std::string folder;

    LocalService& service = *server;
    SDKManager& manager = *SDKManager::getInstance();
    Application application;
    APPINFO appinfo;
    SDKINFO sdkinfo;
};

TEST_F(ServiceTest, becomesReadyAgainAfterAStop)
{
    signIn();
    manager.deinit();
    EXPECT_TRUE(application.heard("CONF onMeetingUnready"));
    application.calls.clear();
    signIn();
    EXPECT_TRUE(application.heard("AV onSdkReady"));
    manager.sendCommand("IM", "no such command", "{}"); // what the service doesn't answer is answered here
    EXPECT_TRUE(waitFor("IM no such command"));
}

TEST_F(ServiceTest, startsWithTheRightKeyAfterAWrongOne)
{
    sdkinfo.secret = "wrong";
    EXPECT_EQ(manager.APPInit(appinfo, sdkinfo), 0);
    EXPECT_EQ(application.calls["AV onSdkReady"], R"({"result":4})");
    sdkinfo.secret = "demo-secret";
    application.calls.clear();
    signIn();
    EXPECT_EQ(application.calls["AV onSdkReady"], R"({"result":0})");
}

TEST_F(ServiceTest, stopsAtOnceWhileTheServiceIsSilent)
{
    service.ignoreNext("/privacy/url");
    auto start = std::async(std::launch::async, [this] { return manager.APPInit(appinfo, sdkinfo); });
    ASSERT_TRUE(service.waitFor("/privacy/url"));
    const auto before = std::chrono::steady_clock::now();
    manager.deinit();
    EXPECT_NE(start.get(), 0);
    EXPECT_LT(std::chrono::steady_clock::now() - before, 2s);
}

TEST_F(ServiceTest, uploadsWhatWasLoggedWithoutSecrets)
{
    signIn();
    manager.joinMeeting("123456", "Anna", "secret-passcode", true, "secret-zak");
    manager.setMeetingPanel(R"({"title":"Tea","passcode":"secret-passcode"})");
    std::string privacy;
    ASSERT_EQ(manager.getPrivacyInfo(privacy), 0);
    ASSERT_EQ(manager.UploadLogfile("NEW"), 0);

    std::string name, archive, logSecret, token, admission;
    service.run([&](State& state) {
        const auto& logs = state.part<Files>().logs;
        ASSERT_EQ(logs.size(), 1u);
        std::tie(name, archive) = *logs.begin();
        logSecret = state.part<Settings>().logAccessSecret;
        admission = meetingToken(state);
        for (const auto& [peer, session] : state.sessions)
            token += session.token;
    });
    EXPECT_THAT(name, testing::ContainsRegex("^[0-9]{8}/QCD/MAC/1.0/device-1-[0-9]{6}$"));
    std::string log;
    for (const auto& [file, content] : unpacked(archive))
        log += content;
    EXPECT_THAT(log, testing::HasSubstr("onMeetingReady"));
    for (const auto& secret : {std::string("harbour\""), std::string("demo-secret"), std::string("secret-passcode"),
                               std::string("secret-zak"), logSecret, token, admission}) {
        ASSERT_FALSE(secret.empty());
        EXPECT_EQ(log.find(secret), std::string::npos) << secret;
    }
    EXPECT_FALSE(std::filesystem::exists(folder + "/compress_tmp_file"));
}

TEST_F(ServiceTest, saysWhenAnUploadFails)
{
    ASSERT_EQ(manager.APPInit(appinfo, sdkinfo), 0);
    const auto upload = [this](const std::string& workDir) {
        return UTILS::UploadLogfile({folder + "/sdk"}, {}, "ALL", workDir, service.address(), "QCD", "MAC", "1", "s");
    };
    std::string bucket;
    service.run([&](State& state) { bucket = state.part<Settings>().logBucket; });
    service.refuseNext("/" + bucket + "/", "AccessDenied", 403);
    EXPECT_EQ(upload(folder), 5);
    service.refuseNext("/privacy/url");
    EXPECT_NE(upload(folder), 0);
    EXPECT_EQ(upload(folder + "/missing"), 1);
    EXPECT_EQ(UTILS::UploadLogfile({folder}, {}, "ALL", folder, service.address(), "", "", "", ""), 1);
    EXPECT_EQ(upload(folder), 0);
}

TEST_F(ServiceTest, twoPeopleChatAndOneIsAwayForAWhile)
{
    const auto chat = [this](const std::string& who, const std::string& other) {
        return std::vector<std::string>{"example", service.address(), who + "@harbour.test", "harbour", other};
    };
    Program anna(chat("anna", "u-ben"));
    {
        Program ben(chat("ben", "u-anna"));
        ASSERT_TRUE(service.waitForUser("u-ben"));
        anna.type("Are you there?");
        EXPECT_TRUE(ben.shows("Anna Berg: Are you there?")) << ben.shown();
        ben.type("陈晨 and I are");
        EXPECT_TRUE(anna.shows("Ben Okafor: 陈晨 and I are")) << anna.shown();
        EXPECT_EQ(ben.finish(), 0);
    }
    anna.type("Still there?");
    ASSERT_TRUE(service.waitFor("sendMessage", 3));
    Program ben(chat("ben", "u-anna"));
    EXPECT_TRUE(ben.shows("Anna Berg: Still there?")) << ben.shown();

    service.dropConnections();
    ASSERT_TRUE(service.waitFor("login", 5)); // both come back by themselves
    ben.type("Now I am");
    EXPECT_TRUE(anna.shows("Ben Okafor: Now I am")) << anna.shown();
    EXPECT_EQ(anna.finish(), 0);
    EXPECT_EQ(ben.finish(), 0);
}

TEST_F(ServiceTest, aProcessThatForgetsToStopEndsAllTheSame)
{
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    const auto leave = [this] {
        signIn();
        std::exit(0);
    };
    EXPECT_EXIT(leave(), testing::ExitedWithCode(0), "");
}
