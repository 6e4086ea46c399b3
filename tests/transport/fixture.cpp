#include "fixture.h"

#include "digest.h"

#include <spdlog/logger.h>

TransportTest::TransportTest()
{
    auto& settings = transSettings();
    settings.firstPause = 1ms;
    settings.longestPause = 20ms;
    settings.watchInterval = 5ms;

    auto logger = std::make_shared<spdlog::logger>("transport", log);
    logger->set_level(spdlog::level::trace);
    trans.setQorLogger(logger);
    trans.setAppListener(this);
    trans.addQorProcess(this);
    trans.init(info());
}

TransportTest::~TransportTest()
{
    trans.stop();
    transSettings() = usualSettings;
    std::vector<std::string> secrets{Digest::sha256("harbour"), "demo-secret"};
    for (const auto& login : service.received("login"))
        secrets.push_back(Qor::Json::text(login.body[0], "token", secrets[0]));
    for (const auto& secret : secrets)
        EXPECT_EQ(log->text().find(secret), std::string::npos) << "logged: " << secret;
}

void TransportTest::onTransNotify(const std::string& type, const std::string& text)
{
    statuses.put({type, Qor::Json::parse(text)});
}

void TransportTest::onProcess(const std::string& type, const std::string& text)
{
    EXPECT_EQ(type, TRANS::TEXTMESSAGE_PROCESS);
    messages.put(Qor::Json::parse(text));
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
    ASSERT_EQ(signIn(), 0);
    EXPECT_EQ(expectSignedIn()["userid"], "u-anna");
}
