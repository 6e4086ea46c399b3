/*
 * Checks the controls with which other tests steer the local service: its certificate, stopping
 * and starting, planned answers, rubbish, split messages, silence and the record of what came.
 * Each test starts a service of its own, sets a control, and then sees through a plain client or
 * connection what arrives. The planned controls are set before the request they are meant for,
 * since they apply to the next one that matches.
 */
#include "localservice.h"
#include "support/plainclient.h"

#include <gtest/gtest.h>
#include <thread>

using namespace std::chrono_literals;
using nlohmann::json;
using Certificate = LocalService::Certificate;
using Rubbish = LocalService::Rubbish;

TEST(Steering, certificatesAreWhatTheySay)
{
    LocalService service;
    // Opens a new connection for each certificate, because a certificate is only shown when a
    // connection is set up.
    const auto opens = [&](Certificate certificate) {
        service.setCertificate(certificate);
        return PlainConnection(service.port(), service.authorityFile()).isOpen();
    };
    EXPECT_TRUE(opens(Certificate::Good));
    EXPECT_FALSE(opens(Certificate::WrongHost));
    EXPECT_FALSE(opens(Certificate::UnknownAuthority));
    EXPECT_FALSE(opens(Certificate::Expired));
    EXPECT_EQ(service.authorityFile(), getenv("SSL_CERT_FILE"));
}

TEST(Steering, keepsItsPortAndItsStateOverAStop)
{
    LocalService service;
    PlainClient client(service);
    client.login("anna@harbour.test");
    LocalService::Options taken;
    taken.port = service.port();
    // A second service on a port in use must fail loudly and not move to another port.
    EXPECT_ANY_THROW(LocalService{taken});
    service.stop();
    // Reads what was still under way until something other than an object comes, which marks the
    // end of the connection.
    while (client.receive().is_object()) {
    }
    EXPECT_EQ(request(service, "GET", "/pages/help").status, 0);

    service.start();
    PlainClient again(service);
    // The token is from before the stop, so this sign-in works only if the service kept its
    // sessions.
    const json login = {{"loginType", "TOKEN"}, {"token", client.token}};
    EXPECT_EQ(again.call("login", json::array({login}))["data"]["userId"], "u-anna");
}

TEST(Steering, plansHoldForOneRequestEach)
{
    LocalService service;
    PlainClient client(service);
    client.login("anna@harbour.test");
    const std::string path = "/api/quivvel/coreadaptor/1.0/company/name";

    service.refuseNext("/company/name", "OPERATION_NOT_PERMIT", 403);
    service.answerNext("/company/name", {{"type", "SUCCESS"}, {"data", "mine"}});
    service.delayNext("/company/name", 50ms);
    EXPECT_EQ(client.rest("get", path)["type"], "OPERATION_NOT_PERMIT");
    EXPECT_EQ(client.rest("get", path)["data"], "mine");
    // Taken after two requests, so a delay used up by one of them would fail the test. The third
    // shows both the wait and the real company name, since a delay doesn't replace the answer.
    const auto before = std::chrono::steady_clock::now();
    EXPECT_EQ(client.rest("get", path)["data"]["companyName"], "Harbour Studio");
    EXPECT_GE(std::chrono::steady_clock::now() - before, 50ms);

    service.ignoreNext("ping");
    client.send({{"msg", "ping"}, {"id", "lost"}});
    client.send({{"msg", "ping"}, {"id", "kept"}});
    // Replies are read in order, so getting kept first shows that lost was never answered.
    EXPECT_EQ(client.receive()["id"], "kept");
}

TEST(Steering, rubbishIsRubbishAndTheNextAnswerIsGood)
{
    LocalService service;
    PlainClient client(service);
    for (const Rubbish rubbish :
         {Rubbish::Damaged, Rubbish::Truncated, Rubbish::NoJson, Rubbish::Text, Rubbish::Empty}) {
        service.answerRubbishNext("ping", rubbish);
        client.send({{"msg", "ping"}, {"id", "bad"}});
        // Sent on the same connection, which has to survive the rubbish before it.
        client.send({{"msg", "ping"}, {"id", "good"}});
        EXPECT_FALSE(client.receive().is_object()) << static_cast<int>(rubbish);
        EXPECT_EQ(client.receive()["id"], "good") << static_cast<int>(rubbish);
    }
    service.answerRubbishNext("/ops/privacy/url", Rubbish::NoJson);
    EXPECT_TRUE(request(service, "GET", "/api/quivvel/directory/1.0/ops/privacy/url").json().is_discarded());
}

TEST(Steering, messagesComeInPiecesAndUntouched)
{
    LocalService service;
    PlainClient client(service);
    client.login("anna@harbour.test");
    // At 16 bytes a piece, the 5000 letters alone need 313 pieces, which the client must put
    // together again.
    service.setPieceSize(16);
    const json args = json::array({{{"text", std::string(5000, 'x')}}});
    service.push("u-anna", "some_event", args);
    EXPECT_EQ(client.event("some_event"), args[0]);
    service.pushRaw("u-anna", "no frame at all", false);
    EXPECT_EQ(client.receiveBytes(), "no frame at all");
}

TEST(Steering, silenceHoldsEverythingBack)
{
    LocalService service;
    PlainClient client(service);
    service.setSilent(true);
    client.send({{"msg", "ping"}, {"id", "1"}});
    // Makes sure that the ping has arrived, or the quiet that follows would prove nothing. The
    // reply comes later without a second ping, so it was held back and not dropped.
    ASSERT_TRUE(service.waitFor("ping"));
    EXPECT_TRUE(client.isSilent(50));
    service.setSilent(false);
    EXPECT_EQ(client.receive()["id"], "1");
}

TEST(Steering, recordsWhatCame)
{
    LocalService service;
    std::thread sender([&] {
        PlainClient client(service);
        client.login("ben@harbour.test");
        client.rest("post", "/api/quivvel/authmgr/1.0/department/info/bulk", {{"departmentIds", {"d-design"}}});
    });
    const auto came = service.waitFor("/department/info/bulk");
    // Joined before the assertion, because a failed one leaves the function, and destroying a
    // thread that is still joinable ends the program.
    sender.join();
    ASSERT_TRUE(came);
    EXPECT_EQ(came->verb, "post");
    EXPECT_EQ(came->userId, "u-ben");
    EXPECT_EQ(came->body["departmentIds"][0], "d-design");
    // The client was destroyed at the end of the thread, so Ben is expected to be gone.
    EXPECT_TRUE(service.waitForUser("u-ben", false));
    EXPECT_FALSE(service.waitFor("login", 2, 1ms));
    EXPECT_EQ(service.received("login").size(), 1U);
}
