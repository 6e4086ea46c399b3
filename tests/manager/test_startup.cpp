#include "doubles.h"

#include <future>

using namespace QORCLOUD;
using testing::Contains;
using testing::ElementsAre;
using testing::Not;

TEST_F(ManagerTest, startsTheLibrariesForTheProductAndTheServer)
{
    appinfo.dev_model = "WINDOWS_CP";
    ASSERT_EQ(start(), 0);
    EXPECT_THAT(libraries.calls, ElementsAre("transport init", "transport sdkAuth key", "conference for QV",
                                             "user interface CUSTOMIZE", "engine QV"));
    EXPECT_EQ(manager.getAVEngine(), "QV");
    EXPECT_EQ(manager.getUIType(), "CUSTOMIZE");
    const auto settings = nlohmann::json::parse(libraries.mediaSettings);
    EXPECT_EQ(settings["domain"], "qv.test");
    EXPECT_EQ(settings["jwtoken"], "token-qv");
    EXPECT_EQ(settings["is_customui"], true);
    EXPECT_EQ(settings["applang"], 0);
}

TEST_F(ManagerTest, fillsInWhatTheApplicationDoesNotSay)
{
    appinfo = {};
    sdkinfo.server.clear();
    sdkinfo.lang.clear();
    ASSERT_EQ(start(), 0);
    EXPECT_EQ(libraries.info.deviceType + libraries.info.deviceModel, "QDKSMAC");
    EXPECT_EQ(libraries.info.language, "zh_cn");
    EXPECT_EQ(libraries.info.osVersion.rfind("MacOS", 0), 0u);
    EXPECT_EQ(libraries.info.serverUrl.rfind("https://", 0), 0u);
    EXPECT_FALSE(libraries.info.serialNumber.empty());
}

TEST_F(ManagerTest, tellsWhyItCannotStartAndStartsLater)
{
    const auto answer = [](std::string text) { return [=](const std::string&) { return text; }; };
    const nlohmann::json engineJC{{"avaddr", "jc.test"}};
    struct
    {
        const char* what;
        std::function<std::string(const std::string&)> get;
        const char* deviceType;
        int code;
    } const cases[] = {
        {"the server doesn't answer", answer(""), "QCD", 2},
        {"something else answers", answer("<html>"), "QCD", 9},
        {"the server refuses", answer(R"({"type":"NOT_FOUND"})"), "QCD", 9},
        {"the product is unknown", answer(encrypted(privacy)), "ABC", 1},
        {"the server has no engine", answer(encrypted(nlohmann::json::object())), "QCD", 9},
        {"the server has another engine", answer(encrypted(engineJC)), "QCD", 9},
    };
    const auto goodServer = libraries.get;
    for (const auto& [what, get, deviceType, code] : cases) {
        SCOPED_TRACE(what);
        libraries.get = get;
        appinfo.dev_type = deviceType;
        EXPECT_EQ(start(), code);
        EXPECT_NE(UTILS::getErrMsgFromId(code), "");
        EXPECT_EQ(manager.getAVEngine(), "");

        libraries.get = goodServer;
        appinfo.dev_type = "QCD";
        EXPECT_EQ(start(), 0);
        EXPECT_EQ(manager.getAVEngine(), "QV");
        manager.deinit();
    }
    EXPECT_THAT(application.heard(), Not(Contains("notify AV onSdkReady")));
}

TEST_F(ManagerTest, tellsTheApplicationThatThereWillBeNoEngine)
{
    libraries.authentication = 4;
    EXPECT_EQ(start(), 0);
    EXPECT_EQ(application.dataOf("notify AV onSdkReady"), R"({"result":4})");
    EXPECT_EQ(libraries.count("engine QV"), 0u);

    libraries.authentication = 0;
    libraries.mediaService = -1;
    sdkinfo.key = "better key";
    EXPECT_EQ(start(), 0);
    EXPECT_EQ(libraries.count("transport sdkAuth better key"), 1u);
    EXPECT_EQ(application.dataOf("notify AV onSdkReady"), R"({"result":5})");

    privacy.erase("jwt");
    EXPECT_EQ(start(), 0);
    EXPECT_EQ(application.dataOf("notify AV onSdkReady"), R"({"result":3})");

    privacy["jwt"] = "token";
    libraries.mediaService = 0;
    application.forget();
    EXPECT_EQ(start(), 0);
    EXPECT_EQ(start(), 0); // a running engine is left alone
    EXPECT_EQ(libraries.count("engine QV"), 2u);
    EXPECT_THAT(application.heard(), ElementsAre());
}

TEST_F(ManagerTest, startsTheEngineAgainWhenItIsRefusedOrItsTokenExpires)
{
    ASSERT_EQ(start(), 0);
    libraries.media->onNotify("AuthServiceEvent", "onSdkReady", R"({"result":1})");
    ASSERT_EQ(start(), 0);
    EXPECT_EQ(libraries.count("engine QV"), 2u);

    privacy["jwt"] = "newer token";
    libraries.media->onNotify("AuthServiceEvent", "onAuthIdentityExpired", R"({"result":0})");
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(10);
    while (libraries.count("engine QV") < 3 && std::chrono::steady_clock::now() < end) {
        std::this_thread::yield();
    }
    ASSERT_EQ(libraries.count("engine QV"), 3u);
    EXPECT_EQ(nlohmann::json::parse(libraries.mediaSettings)["jwtoken"], "newer token");
}

TEST_F(ManagerTest, stopsTheLibrariesFromTheTopDownAndStartsThemAnew)
{
    ASSERT_EQ(start(), 0);
    becomeReady();
    libraries.calls.clear();
    EXPECT_EQ(manager.deinit(), 0);
    EXPECT_THAT(libraries.calls, ElementsAre("conference stop", "messaging stop", "transport stop"));
    EXPECT_EQ(application.heard().back(), "notify CONF onMeetingUnready");
    EXPECT_EQ(manager.logout(), 10);
    EXPECT_EQ(manager.sendCommand("IM", "chat_sendMessage", "{}"), 5);
    EXPECT_EQ(manager.getConfService(), nullptr);

    sdkinfo.server = "https://other.test";
    ASSERT_EQ(manager.SDKInit(sdkinfo), 0);
    EXPECT_EQ(libraries.info.serverUrl, "https://other.test");
    EXPECT_EQ(libraries.count("engine QV"), 1u);
    EXPECT_NE(manager.getConfService(), nullptr);
}

TEST_F(ManagerTest, canBeStoppedWhileItWaitsForTheServer)
{
    std::promise<void> asked;
    libraries.get = [&](const std::string&) {
        asked.set_value();
        while (libraries.count("transport stop") == 0) { // the transport ends its requests when it is stopped
            std::this_thread::yield();
        }
        return std::string();
    };
    auto started = std::async(std::launch::async, [this] { return start(); });
    asked.get_future().wait();
    EXPECT_EQ(manager.deinit(), 0);
    EXPECT_NE(started.get(), 0);
}
