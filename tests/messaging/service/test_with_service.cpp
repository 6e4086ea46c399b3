/*
 * Runs the library over the real transport against a local service, from sign-in to chat, settings
 * and file transfer. Each Client owns a transport, a core and a listener; its constructor returns
 * once the sign-in is reported, so a test can send commands at once. Commands go in through the
 * core, and the tests wait on the listener for the results and events that come back. The
 * fixture's service is started afresh for each test and outlives the clients made in it.
 */
#include "localservice.h"
#include "recorder.h"
#include "requesttables.h"
#include "transsdk.h"
#include "wqimsdk_private.h"

#include <filesystem>
#include <fstream>
#include <future>

using QORCLOUD::TransSDK;

namespace {

/// A person at a client of his own: the library over the real transport.
class Client : public TransSDK::Process
{
public:
    Client(LocalService& service, const std::string& name, const char* language = "en_us")
        : core({"Debian 12", "1.0", "serial", language})
    {
        transport.setQorLogger(getQorLoggerInstance());
        transport.init({service.address(), "12", "1.0", name, "QCD", "MAC", "en_us", "demo-key", "demo-secret"});
        core.setListener(&listener);
        core.setTrans(&transport);
        transport.addQorProcess(this); // after the library, so that it has seen what this waits for
        transport.loginByPassword(service.address(), "", name + "@harbour.test", "harbour", "");
        // Blocks until onProcess, called by the transport, has fulfilled the promise.
        m_signedIn.get_future().wait();
    }

    ~Client()
    {
        // Both stop while all members still exist. Destruction then takes m_signedIn and core
        // before transport, which calls this object back.
        core.stop();
        transport.stop();
    }

    void onProcess(const std::string&, const std::string& text) override
    {
        const auto frame = json::parse(text);
        // A promise can be set only once, and a second set_value would throw. The flag is tested
        // last, so that other frames don't use it up.
        if (frame["msg"] == "internal_info" && !std::exchange(m_known, true)) {
            m_signedIn.set_value(frame);
        }
    }

    json ask(const std::string& command, const json& input)
    {
        // This text comes back as "reqdata", which is how the wait finds the answer to this very
        // input. A null input is sent as an empty text, not as "null".
        const auto data = input.is_null() ? std::string() : input.dump();
        core.sendCommand(command, data);
        return listener.waitFor(command, {{"reqdata", data}})["result"];
    }

    // Declared first and so destroyed last, because the core keeps a pointer to it.
    Recorder listener;
    TransSDK transport;
    WqIMSDK_private core;

private:
    std::promise<json> m_signedIn;
    bool m_known = false;
};

class WithService : public testing::Test
{
protected:
    Log log;
    LocalService service;
};

// The room of two people is named by their user ids, one after the other.
constexpr char annaAndBen[] = "u-annau-ben";

} // namespace

TEST_F(WithService, everyRequestIsServed)
{
    Client anna(service, "anna");
    const auto expectServed = [&](const char* command, const json& input) {
        // The answer to this command stays inside the library, so waiting for it at the listener
        // would be in vain.
        if (command == std::string(USER::GETENCRYPTOAUTHCODE)) {
            return;
        }
        const auto answer = anna.ask(command, input).dump();
        EXPECT_NE(answer, "null") << command;
        // The quotation marks are part of the search, so this doesn't match "METHOD_NOT_FOUND",
        // which needs its own check.
        EXPECT_EQ(answer.find("\"NOT_FOUND\""), std::string::npos) << answer;
        EXPECT_EQ(answer.find("\"METHOD_NOT_FOUND\""), std::string::npos) << answer;
    };
    for (const auto& call : restCalls()) {
        expectServed(call.command, call.input);
    }
    for (const auto& call : methodCalls()) {
        expectServed(call.command, call.input);
    }
    for (const auto& call : chatCalls) {
        expectServed(call.first, {{"msgobj", {{"rid", annaAndBen}, {"_id", "x"}}}});
    }
}

TEST_F(WithService, peopleChat)
{
    Client anna(service, "anna");
    Client ben(service, "ben");
    const json message = {{"_id", "m1"}, {"rid", annaAndBen}, {"msg", "confidential 你好"}, {"msgType", 1}};
    EXPECT_EQ(anna.ask(CHAT::SENDMESSAGE, {{"msgobj", message}, {"encrypto", false}})["type"], "SUCCESS");
    const auto confirmed = anna.listener.waitForEvent("send-message");
    EXPECT_EQ(confirmed["data"]["_id"], "m1");
    const auto received = ben.listener.waitForEvent("receive-message");
    EXPECT_EQ(received["msg"], message["msg"]);
    // The message was sent without a "u"; the sender is added on the way.
    EXPECT_EQ(received["u"]["_id"], "u-anna");
}

TEST_F(WithService, theTenantsSettingsComeInTheUsersLanguage)
{
    const std::vector<std::pair<const char*, const char*>> languages = {
        {"en_us", "Company Name"}, {"zh_cn", "公司名称"}, {"zh_tw", "公司名称"}};
    for (const auto& [language, label] : languages) {
        // The language is fixed when a client is made, so each one needs a new client.
        Client anna(service, "anna", language);
        const auto schemas = anna.ask(USER::GETPROVISION, nullptr);
        ASSERT_EQ(schemas.size(), 2U);
        // Each element is itself a JSON text and has to be parsed again: first the system's
        // settings, then the tenant's.
        const auto system = json::parse(schemas[0].get<std::string>())["schema"];
        const auto tenant = json::parse(schemas[1].get<std::string>())["schema"];
        EXPECT_EQ(tenant["general"]["tenantName"]["label"], label);
        EXPECT_EQ(tenant["general"]["tenantName"]["value"], "Harbour Studio");
        EXPECT_EQ(tenant["IM"]["enableIM"]["value"], true);
        EXPECT_EQ(system["conference"]["qvHostAddress"]["value"], service.address());
    }
}

TEST_F(WithService, aFileArrivesWithTheSameBytes)
{
    std::string folder = std::filesystem::temp_directory_path().string() + "/messaging-XXXXXX";
    // Replaces the X's in the string itself, so the folder's name is known only after this call.
    ASSERT_NE(mkdtemp(folder.data()), nullptr);
    std::string bytes;
    for (unsigned i = 0; i < 3'000'000; ++i) {
        // Unsigned multiplication wraps around, so large i are well defined. The pattern starts
        // slowly: 0 up to i = 11, then 144 >> 7 = 1 at i = 12.
        bytes += char(i * i >> 7);
    }
    // The temporary stream closes at the end of the statement, so the file is complete before it
    // is uploaded.
    std::ofstream(folder + "/图 1.png", std::ios::binary) << bytes;

    Client anna(service, "anna");
    anna.core.sendCommand(
        CHAT::UPLOADFILE,
        json{{"filePath", folder + "/图 1.png"}, {"msgID", "m"}, {"roomID", annaAndBen}, {"encryped", false}}.dump());
    const auto sent = anna.listener.waitFor(CHAT::UPLOADFILE, {{"msgID", "m"}, {"status", 0}});
    // The download below needs the fileID from this report.
    ASSERT_TRUE(sent.is_object());

    Client ben(service, "ben");
    const json wanted = {{"filePath", folder + "/copy"},
                         {"msgID", "m"},
                         {"fileID", sent["fileID"]},
                         {"filekey", ""},
                         {"roomID", annaAndBen}};
    ben.core.sendCommand(CHAT::DOWNLOADFILE, wanted.dump());
    EXPECT_EQ(ben.listener.waitFor(CHAT::DOWNLOADFILE, {{"status", 0}})["localpath"], folder + "/copy");
    std::ifstream copy(folder + "/copy", std::ios::binary);
    EXPECT_TRUE(std::equal(bytes.begin(), bytes.end(), std::istreambuf_iterator<char>(copy)));

    // Dora isn't in that room.
    Client dora(service, "dora");
    // The same request that succeeded for Ben, so only the person differs.
    dora.core.sendCommand(CHAT::DOWNLOADFILE, wanted.dump());
    EXPECT_EQ(dora.listener.waitFor(CHAT::DOWNLOADFILE, {{"status", 2}})["msg"], "download_failed");
    std::filesystem::remove_all(folder);
}
