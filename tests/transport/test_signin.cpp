/*
 * Checks how a sign-in starts, what it tells the service and how it ends. The login functions
 * return at once, with 0 if the attempt has begun, and its outcome follows as a status. Tables
 * drive the broad tests: one lists the ways to sign in with the members each must send, the other
 * lists faults of the service with the status and type each must lead to. As statuses are taken
 * strictly in order, a second outcome or one from a replaced attempt would upset the next
 * expectation.
 */
#include "fixture.h"

namespace Json = Qor::Json;

namespace {

// One way to sign in, with the login function to call and what the service and isGuestLogined()
// should show for it.
struct Way
{
    const char* loginType;
    std::function<int(TransSDK&, const std::string& server)> start;
    json members; ///< what the service is told beside the common members
    bool isGuest;
};

// Built once, on the first call, and shared after that.
const std::vector<Way>& ways()
{
    // The digest is that of "harbour".
    static const std::vector<Way> all{
        {"PASSWORD",
         [](auto& trans, auto& server) { return trans.loginByPassword(server, "t-1", "anna", "harbour", "mobile"); },
         {{"tenantId", "t-1"},
          {"mobileId", "mobile"},
          {"user", "anna"},
          {"password",
           {{"digest", "aa74f6fd03bf68be7e0f4bd06cae61a72ab8025b50d00888f3e1068f22067463"}, {"algorithm", "sha-256"}}}},
         false},
        {"TOKEN",
         [](auto& trans, auto& server) { return trans.loginBytoken(server, "t-1", "old", true, ""); },
         {{"tenantId", "t-1"}, {"token", "old"}, {"isGuest", true}},
         true},
        {"BINDCODE",
         [](auto& trans, auto& server) { return trans.loginByBindcode(server, "t-1", "code", "10.0.0.1"); },
         {{"tenantId", "t-1"}, {"bindingCode", "code"}, {"ipAddress", "10.0.0.1"}},
         false},
        {"GUEST",
         [](auto& trans, auto& server) { return trans.loginByGuest(server, "t-1", "Eve", "4711", "12"); },
         {{"tenantId", "t-1"}, {"visitor", "Eve"}, {"dial", "4711"}, {"extension", "12"}},
         true},
        {"OAUTH",
         [](auto& trans, auto& server) { return trans.loginByOAuth(server, "ct", "cs"); },
         {{"credentialToken", "ct"}, {"credentialSecret", "cs"}},
         false},
        {"SMAL",
         [](auto& trans, auto& server) { return trans.loginBySAML(server, "ct"); },
         {{"credentialToken", "ct"}},
         false},
    };
    return all;
}

} // namespace

TEST_F(TransportTest, signsInInSixWays)
{
    setenv("TZ", "Asia/Kolkata", 1);
    trans.setDeviceName("Anna's desk");
    // The values that info() gave to init(), with the device name and time zone set above.
    const json device{{"serialNumber", "SN1"},      {"deviceType", "QCD"},    {"model", "MAC"},
                      {"OSVersion", "MacOS12.1.0"}, {"softVersion", "3.2.1"}, {"deviceName", "Anna's desk"},
                      {"timeZone", "Asia/Kolkata"}};
    const json answer{{"type", "SUCCESS"}, {"data", {{"userId", "u-1"}, {"token", "new"}, {"tenantId", "t-1"}}}};
    for (const auto& way : ways()) {
        SCOPED_TRACE(way.loginType);
        // Makes the login of this round the first one received.
        service.forgetReceived();
        service.answerNext("login", answer);
        ASSERT_EQ(way.start(trans, service.address()), 0);

        // The service's userId is handed on as userid, and the fileserver is empty since the
        // answer names none. The type and server are those of the call.
        const json expected{{"msg", "internal_info"},
                            {"userid", "u-1"},
                            {"token", "new"},
                            {"fileserver", ""},
                            {"loginServer", service.address()},
                            {"loginType", way.loginType},
                            {"tenantId", "t-1"}};
        EXPECT_EQ(expectSignedIn(), expected);
        EXPECT_EQ(trans.isGuestLogined(), way.isGuest);
        EXPECT_TRUE(trans.canSend());

        auto members = way.members;
        members["loginType"] = way.loginType;
        members["extend"] = device;
        // The bodies are compared as a whole, so a member too many fails as well: the last two
        // ways must send no tenantId, and a password goes out as its digest alone.
        EXPECT_EQ(service.received("login")[0].body, json::array({members}));
        trans.logout();
        // Left in the queue, this status would be met first by the next way's expectSignedIn().
        expectStatus(TRANS::SERVERSTATUS_DISCONNECTD);
        EXPECT_FALSE(trans.canSend());
    }
}

namespace {

// Something the service does wrong, and the one status and error type that must come of it.
struct Fault
{
    const char* name;
    std::function<void(LocalService&)> prepare;
    const char* status;
    const char* type;
};

} // namespace

TEST_F(TransportTest, givesOneOutcomeWhateverTheServiceDoes)
{
    using Rubbish = LocalService::Rubbish;
    // Those that wait for the limit come late: on a busy machine it may pass before the service has met its fault.
    const std::vector<Fault> faults{
        {"refuses", [](auto& s) { s.refuseNext("login", "PHONE_NEED_VERIFY"); }, TRANS::LOGINSTATUS_FAILED,
         "PHONE_NEED_VERIFY"},
        {"knows the token no more", [](auto& s) { s.refuseNext("login", "LOGIN_EXPIRED"); },
         TRANS::LOGINSTATUS_FAILED_TOKEN_NO_LONGER_VALID, "LOGIN_EXPIRED"},
        {"signed the device out", [](auto& s) { s.refuseNext("login", "BE_LOGOUT"); },
         TRANS::LOGINSTATUS_FAILED_TOKEN_NO_LONGER_VALID, "BE_LOGOUT"},
        {"names nobody", [](auto& s) { s.answerNext("login", {{"type", "SUCCESS"}, {"data", {{"userId", 7}}}}); },
         TRANS::LOGINSTATUS_FAILED, "SDK_JSON_FORMAT_ERROR"},
        {"doesn't greet", [](auto& s) { s.ignoreNext("connect"); }, TRANS::LOGINSTATUS_FAILED, "LOGIN_TIMEOUT"},
        {"answers too late", [](auto& s) { s.delayNext("login", 600ms); }, TRANS::LOGINSTATUS_FAILED, "LOGIN_TIMEOUT"},
        {"sends a damaged frame", [](auto& s) { s.answerRubbishNext("login", Rubbish::Damaged); },
         TRANS::LOGINSTATUS_FAILED, "LOGIN_TIMEOUT"},
        {"is silent", [](auto& s) { s.setSilent(true); }, TRANS::LOGINSTATUS_FAILED, "LOGIN_TIMEOUT"},
        {"isn't there", [](auto& s) { s.stop(); }, TRANS::LOGINSTATUS_FAILED, "CONNECT_SERVER_FAILED"},
    };
    for (const auto& fault : faults) {
        SCOPED_TRACE(fault.name);
        // Compared as a std::string, since two char pointers would compare by address. Faults that
        // run into the limit get 500 ms, which the answer delayed by 600 ms misses; the others
        // keep the usual limit, so that a slow machine doesn't turn them into timeouts.
        transSettings().signInLimit = fault.type == std::string("LOGIN_TIMEOUT") ? 500ms : usualSettings.signInLimit;
        fault.prepare(service);
        ASSERT_EQ(signIn(), 0);
        const auto data = expectStatus(fault.status);
        EXPECT_EQ(Json::text(data, "type"), fault.type);
        EXPECT_EQ(Json::text(data, "errMsg"), getErrMsgFromId(std::string(fault.type)));
        // A sign-in that failed is not tried again, unlike a connection lost after a good one.
        EXPECT_TRUE(trans.isRetryConnStopped());
        // Takes back silence and stop, which would otherwise last into the next round.
        service.setSilent(false);
        service.start();
    }
    // What comes next is the next sign-in, so none of them had a second outcome.
    LocalService sound;
    ASSERT_EQ(trans.loginByPassword(sound.address(), "", "anna@harbour.test", "harbour", ""), 0);
    EXPECT_EQ(expectSignedIn()["userid"], "u-anna");
    // The second service ends with this function, before the fixture's transport does. Without the
    // stop, the transport would see a lost connection and try to return.
    trans.stop();
}

TEST_F(TransportTest, aConnectionThatBreaksDuringTheSignInFailsIt)
{
    service.ignoreNext("login");
    ASSERT_EQ(signIn(), 0);
    ASSERT_TRUE(service.waitFor("login"));
    service.dropConnections();
    // Nobody was signed in yet, so the break is told as a failed sign-in and not as a lost
    // connection.
    EXPECT_EQ(expectStatus(TRANS::LOGINSTATUS_FAILED)["type"], "CONNECT_SERVER_FAILED");
}

TEST_F(TransportTest, aNewSignInTakesThePlaceOfOneUnderWay)
{
    service.ignoreNext("login");
    // Never answered, so this attempt is still open when the next begins. It must give no status,
    // as signInWell() expects its own two first.
    ASSERT_EQ(signIn("wrong"), 0);
    ASSERT_TRUE(service.waitFor("login"));
    signInWell();
}

TEST_F(TransportTest, startsNoSignInWithoutAUsableServer)
{
    // No address at all, two schemes other than https, and https without a host. The result 1 is
    // the whole outcome, and no status follows.
    for (const char* server : {"", "http://localhost", "ws://localhost/websocket", "https://"}) {
        EXPECT_EQ(trans.loginBySAML(server, "t"), 1) << server;
    }
    // Without init() even a good address gives 10.
    TransSDK unused;
    EXPECT_EQ(unused.loginBySAML(service.address(), "t"), 10);
    EXPECT_EQ(unused.logout(), 10);
    EXPECT_TRUE(statuses.isEmpty());
}

TEST_F(TransportTest, refusesACertificateThatDoesNotProveTheHost)
{
    using Certificate = LocalService::Certificate;
    const std::pair<Certificate, const char*> cases[]{
        {Certificate::WrongHost, "hostname mismatch"},
        {Certificate::UnknownAuthority, "unable to get local issuer certificate"},
        {Certificate::Expired, "certificate has expired"},
    };
    for (const auto& [certificate, reason] : cases) {
        SCOPED_TRACE(reason);
        service.setCertificate(certificate);
        ASSERT_EQ(signIn(), 0);
        EXPECT_EQ(expectStatus(TRANS::LOGINSTATUS_FAILED)["type"], "CONNECT_SERVER_FAILED");
        // The log grows from case to case, but the reasons differ, so an earlier entry can't
        // satisfy a later check.
        EXPECT_THAT(log->text(), testing::HasSubstr("is refused: " + std::string(reason)));
        // The static requests have to refuse the certificate too, not just the sign-in.
        EXPECT_EQ(TransSDK::HttpGet(service.address() + "/api/quivvel/directory/1.0/ops/privacy/url"), "");
    }
    // Covers the three cases together: the connection was refused before any request, and with it
    // the password digest, went out.
    EXPECT_TRUE(service.received().empty());
    service.setCertificate(Certificate::Good);
    signInWell();
}
