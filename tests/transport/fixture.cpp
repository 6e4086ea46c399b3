/*
 * Builds a transport that talks to a local service, and gives the tests their common steps. The
 * transport's calls arrive through Ears, which parses them and queues them; the expect helpers
 * then take them from the queues in the order of arrival. Statuses and messages wait in separate
 * queues, so an entry that a test leaves behind is what its next expectation meets.
 */
#include "fixture.h"

#include "digest.h"

#include <spdlog/logger.h>

void Ears::onTransCommand(const std::string&, const std::string&)
{
    ADD_FAILURE() << "the transport sends no commands";
}

void Ears::onTransNotify(const std::string& type, const std::string& text)
{
    statuses.put({type, Qor::Json::parse(text)});
}

void Ears::onProcess(const std::string& type, const std::string& text)
{
    EXPECT_EQ(type, TRANS::TEXTMESSAGE_PROCESS);
    auto message = Qor::Json::parse(text);
    // Either mark alone is enough to drop a message, so the next entry in the queue is not one of
    // these extras.
    if (Qor::Json::text(message, "collection") != "stream-quivvel-notify-device" &&
        Qor::Json::text(message, "msg") != "connect_closed") {
        messages.put(std::move(message));
    }
}

TransportTest::TransportTest()
{
    // A reference to settings that outlive the test, hence the copy in usualSettings that the
    // destructor puts back.
    auto& settings = transSettings();
    settings.firstPause = 1ms;
    settings.longestPause = 20ms;
    settings.watchInterval = 5ms;

    auto logger = std::make_shared<spdlog::logger>("transport", log);
    logger->set_level(spdlog::level::trace);
    trans.setQorLogger(logger);
    trans.setAppListener(&ears);
    trans.addQorProcess(&ears);
    trans.init(info());
}

TransportTest::~TransportTest()
{
    trans.stop();
    transSettings() = usualSettings;
    std::vector<std::string> secrets{Digest::sha256("harbour"), "demo-secret"};
    for (const auto& login : service.received("login")) {
        // A login without a token adds the hash again. An empty text would not do, as find() meets
        // it in every log.
        secrets.push_back(Qor::Json::text(login.body[0], "token", secrets[0]));
    }
    for (const auto& secret : secrets) {
        EXPECT_EQ(log->text().find(secret), std::string::npos) << "logged: " << secret;
    }
}

TRANSINFO TransportTest::info() const
{
    return {service.address(), "MacOS12.1.0", "3.2.1", "SN1", "QCD", "MAC", "en_us", "demo-key", "demo-secret"};
}

int TransportTest::signIn(const std::string& password)
{
    return trans.loginByPassword(service.address(), "", "anna@harbour.test", password, "");
}

json TransportTest::expectStatus(const std::string& type)
{
    const auto status = statuses.next();
    EXPECT_EQ(status.type, type) << status.data;
    return status.data;
}

json TransportTest::expectSignedIn()
{
    expectStatus(TRANS::SERVERSTATUS_CONNECTED);
    const auto data = expectStatus(TRANS::LOGINSTATUS_OK);
    EXPECT_EQ(messages.next(), data);
    return data;
}

void TransportTest::signInWell()
{
    // A failed ASSERT leaves this helper only; the calling test goes on.
    ASSERT_EQ(signIn(), 0);
    EXPECT_EQ(expectSignedIn()["userid"], "u-anna");
}
