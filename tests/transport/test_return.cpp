/*
 * Breaks a signed-in connection in various ways and checks how the transport comes back. It is
 * expected to report the loss once, to try again with growing pauses and without further statuses,
 * and to sign in with the token it got before. Attempts are counted through the look-up of the
 * host, and sleep and network changes are played by replacing functions in the settings. A token
 * that the service rejects as invalid ends the attempts.
 */
#include "fixture.h"

#include <atomic>

namespace Json = Qor::Json;

namespace {

class ReturnTest : public TransportTest
{
protected:
    /// Counts the attempts to connect, each of which looks the host up.
    void countAttempts()
    {
        // Takes the look-up from the saved copy, as the one in the settings is now this function
        // and would call itself without end.
        transSettings().lookUp = [this, lookUp = usualSettings.lookUp](const std::string& host) {
            attempts.put(true);
            return lookUp(host);
        };
    }

    /// The service is gone, and the first attempt to come back has failed.
    void loseService()
    {
        // Counting starts before the sign-in, whose own attempt is taken out two lines below. The
        // next entry is then the first attempt to return.
        countAttempts();
        signInWell();
        attempts.next();
        service.stop();
        expectStatus(TRANS::SERVERSTATUS_DISCONNECTD);
        attempts.next();
    }

    Arrivals<bool> attempts;
    // Atomic, because the test changes them while the transport may read them through the
    // settings.
    std::atomic<int> secondsAsleep = 0;
    std::atomic<bool> hasNetwork = true;
};

} // namespace

TEST_F(ReturnTest, comesBackWithTheToken)
{
    ASSERT_EQ(trans.loginByPassword(service.address(), "t-lagoon", "anna@harbour.test", "harbour", "mobile"), 0);
    const auto before = expectSignedIn();
    service.dropConnections();
    const auto lost = expectStatus(TRANS::SERVERSTATUS_DISCONNECTD);
    EXPECT_EQ(lost["errMsg"], getErrMsgFromId("CONNECT_SERVER_FAILED"));
    // The whole data is the same as after the first sign-in, the token included.
    EXPECT_EQ(expectSignedIn(), before);
    const auto login = service.received("login").back().body[0];
    EXPECT_EQ(login["loginType"], "TOKEN");
    EXPECT_EQ(login["token"], before["token"]);
    EXPECT_EQ(login["tenantId"], "t-lagoon");
    EXPECT_EQ(login["mobileId"], "mobile");
}

TEST_F(ReturnTest, theServiceKnowsTheTimeZoneOfATraveller)
{
    const auto toldZone = [this] { return service.received("login").back().body[0]["extend"]["timeZone"]; };
    setenv("TZ", "Europe/Berlin", 1);
    signInWell();
    EXPECT_EQ(toldZone(), "Europe/Berlin");

    setenv("TZ", "Asia/Tokyo", 1);
    // The changed zone causes one more login for the two requests together, which makes two with
    // the first. Both requests are still answered, and in order.
    for (const char* id : {"1", "2"}) {
        trans.sendTextMessage(json{{"msg", "method"}, {"id", id}, {"method", "getRoomByIds"}}.dump());
        EXPECT_EQ(messages.next()["id"], id);
    }
    EXPECT_EQ(service.received("login").size(), 2U);
    EXPECT_EQ(toldZone(), "Asia/Tokyo");
    EXPECT_TRUE(statuses.isEmpty());

    setenv("TZ", "Asia/Kolkata", 1);
    service.dropConnections();
    expectStatus(TRANS::SERVERSTATUS_DISCONNECTD);
    expectSignedIn();
    EXPECT_EQ(toldZone(), "Asia/Kolkata");
}

TEST_F(ReturnTest, failedAttemptsAreSilentAndTriedAgain)
{
    loseService();
    for (int i = 0; i < 5; ++i) {
        // An attempt that doesn't come within ten seconds gives an empty item, here false.
        EXPECT_TRUE(attempts.next());
    }
    EXPECT_FALSE(trans.isRetryConnStopped());
    EXPECT_EQ(trans.sendTextMessage("{}"), 0);
    // Refuses the first login after the return. This type says nothing against the token, so the
    // transport has to try once more.
    service.refuseNext("login", "INTERNAL_SERVER_ERROR");
    service.start();
    expectSignedIn(); // and no other status before it
}

TEST_F(ReturnTest, onlyAnInvalidTokenEndsIt)
{
    for (const char* type : {"LOGIN_EXPIRED", "BE_LOGOUT"}) {
        // The second round also shows that a new sign-in works after the transport has given up.
        signInWell();
        service.refuseNext("login", type);
        service.dropConnections();
        expectStatus(TRANS::SERVERSTATUS_DISCONNECTD);
        EXPECT_EQ(expectStatus(TRANS::LOGINSTATUS_FAILED_TOKEN_NO_LONGER_VALID)["type"], type);
        EXPECT_TRUE(trans.isRetryConnStopped());
    }
}

TEST_F(ReturnTest, pausesGrowToTheLongest)
{
    transSettings().firstPause = 10ms;
    transSettings().longestPause = 40ms;
    loseService();
    // The first failed attempt and these five have five pauses between them.
    for (int i = 0; i < 5; ++i) {
        attempts.next();
    }
    std::vector<int> pauses;
    std::istringstream lines(log->text());
    for (std::string line; std::getline(lines, line);) {
        int time = 0;
        // Lines that begin otherwise don't match and are passed over.
        if (std::sscanf(line.c_str(), "trying again in %d ms", &time) == 1) {
            pauses.push_back(time);
        }
    }
    ASSERT_GE(pauses.size(), 5u);
    // The pause doubles from 10 to 20 and 40 and then stays at the longest. Each may be up to a
    // fifth shorter, so the first lies between 8 and 10, the second between 16 and 20, and the
    // others between 32 and 40.
    const int full[]{10, 20, 40, 40, 40};
    for (int i = 0; i < 5; ++i) {
        EXPECT_LE(pauses[i], full[i]);
        EXPECT_GE(pauses[i], full[i] * 4 / 5);
    }
}

TEST_F(ReturnTest, aSilentServerIsNoticed)
{
    transSettings().keepAlive = 20ms;
    transSettings().pongLimit = 500ms;
    signInWell();
    // With a ping every 20 ms, three of them show that the connection outlives its first answers.
    ASSERT_TRUE(service.waitFor("ping", 3)); // answered pings keep the connection
    EXPECT_TRUE(statuses.isEmpty());
    EXPECT_TRUE(trans.hasPongMsg());
    service.setSilent(true);
    expectStatus(TRANS::SERVERSTATUS_DISCONNECTD);
    service.setSilent(false);
    expectSignedIn();
}

TEST_F(ReturnTest, doesNotWaitWhenThereIsNewHope)
{
    transSettings().timeAsleep = [this] { return std::chrono::seconds(secondsAsleep); };
    transSettings().networkAddresses = [this] { return hasNetwork ? "10.0.0.1" : ""; };
    // Far longer than the ten seconds that a status is awaited, so a return in time can only come
    // from the new hope.
    transSettings().firstPause = transSettings().longestPause = 1h;
    const std::pair<const char*, std::function<void()>> hopes[]{
        {"woke up", [this] { secondsAsleep += 60; }},
        {"network came back", [this] { hasNetwork = !hasNetwork; }},
        {"the system says so", [this] { trans.setOSNetworkStatus(true); }},
    };
    for (const auto& [name, hope] : hopes) {
        SCOPED_TRACE(name);
        signInWell();
        service.stop();
        expectStatus(TRANS::SERVERSTATUS_DISCONNECTD);
        // The service is back before the hope is given. An attempt that failed now would be
        // followed by another pause of an hour.
        service.start();
        hope();
        expectSignedIn();
        trans.logout();
        // Taken out of the queue, as the next round expects its sign-in first.
        expectStatus(TRANS::SERVERSTATUS_DISCONNECTD);
    }
}

TEST_F(ReturnTest, aConnectionThatDiedInTheSleepIsNoticedAtOnce)
{
    transSettings().timeAsleep = [this] { return std::chrono::seconds(secondsAsleep); };
    // After the sleep the silent connection gets just this long to show that it lives.
    transSettings().probeLimit = 50ms;
    signInWell();
    service.setSilent(true);
    secondsAsleep = 60;
    expectStatus(TRANS::SERVERSTATUS_DISCONNECTD);
    service.setSilent(false);
    expectSignedIn();
}

TEST_F(ReturnTest, staysAwayWhileTheNetworkIsReportedLost)
{
    countAttempts();
    signInWell();
    attempts.next();
    trans.setOSNetworkStatus(false);
    expectStatus(TRANS::SERVERSTATUS_DISCONNECTD);
    // With pauses of at most 20 ms, attempts would have shown within this time.
    EXPECT_FALSE(attempts.next(50ms));
    trans.setOSNetworkStatus(true);
    expectSignedIn();
}
