/*
 * Checks the calls that ask the service by HTTP and return their result directly, with no status
 * or message. Most are static and take the server's address, while sdkAuth() uses what init() was
 * given. The tests queue answers at the service or stop it, then compare the result codes, in
 * which 0 is success and 2 is a service that can't be reached.
 */
#include "fixture.h"

TEST_F(TransportTest, looksTenantsUp)
{
    struct Case
    {
        const char* type;
        const char* value;
        int result;
    };
    for (const auto& [type, value, result] :
         {Case{"ACCOUNT", "ben@harbour.test", 0}, Case{"DOMAINNAME", "harbour.test", 0}, Case{"TENANTPREFIX", "60", 0},
          Case{"TENANTID", "t-harbour", 0}, Case{"ACCOUNT", "nobody", 7}, Case{"SHOESIZE", "42", 1}}) {
        SCOPED_TRACE(type);
        // The error starts as "old" to show that a success empties it.
        std::string tenant, address, error = "old", detail;
        EXPECT_EQ(TransSDK::getTenantInfo(service.address(), type, value, tenant, address, error), result);
        EXPECT_EQ(tenant, result ? "" : "t-harbour");
        EXPECT_EQ(address, result ? "" : service.address());
        EXPECT_EQ(error.empty(), result == 0);
        // The slash at the end of the address must make no difference.
        EXPECT_EQ(TransSDK::getTenantDetailInfo(service.address() + "/", type, value, detail, error), result);
        EXPECT_EQ(Qor::Json::parse(detail).size(), result ? 0 : 1);
    }

    std::string tenant, address, error;
    const auto ask = [&](const std::string& server) {
        return TransSDK::getTenantInfo(server, "ACCOUNT", "ben@harbour.test", tenant, address, error);
    };
    EXPECT_EQ(ask(""), 1);
    // These answers claim success but hold no usable tenant: a number, an empty list, and an entry
    // with nothing but an id.
    for (const json& data : {json(7), json::array(), json{{{"tenantId", "t"}}}}) {
        service.answerNext("/tenantlogin", {{"type", "SUCCESS"}, {"data", data}});
        EXPECT_EQ(ask(service.address()), 6);
    }
    service.stop();
    EXPECT_EQ(ask(service.address()), 2);
    EXPECT_EQ(error, getErrMsgFromId(2));
}

TEST_F(TransportTest, onlyASuccessfulAnswerCounts)
{
    const std::string url = service.address() + "/api/quivvel/x";
    for (const int status : {200, 201, 302, 404, 500}) {
        service.answerNext("/x", {{"is", "here"}}, status);
        // One answer is for the GET and one for the POST, as each is used up by a single request.
        service.answerNext("/x", {{"is", "here"}}, status);
        // Of the five, 200 and 201 give the body; 302, 404 and 500 give an empty text, though the
        // status is still told.
        const std::string expected = status < 300 ? R"({"is":"here"})" : "";
        long told = 0;
        EXPECT_EQ(TransSDK::HttpGet(url, &told), expected) << status;
        EXPECT_EQ(told, status);
        EXPECT_EQ(TransSDK::HttpPost(url, R"({"a":"b"})"), expected) << status;
    }
    const auto post = service.received("/x").back();
    EXPECT_EQ(post.verb, "post");
    EXPECT_EQ(post.content, R"({"a":"b"})");
    EXPECT_EQ(post.headers.at("content-type"), "application/json;charset=UTF-8");
}

TEST_F(TransportTest, provesTheSdkKey)
{
    EXPECT_EQ(trans.sdkAuth(), 0);
    auto wrong = info();
    wrong.sdkSecret = "guessed";
    // A second init() replaces the key and secret without a stop in between.
    trans.init(wrong);
    EXPECT_EQ(trans.sdkAuth(), 4);
    service.stop();
    EXPECT_EQ(trans.sdkAuth(), 2);
}

TEST_F(TransportTest, testsWhetherAWebsocketOpens)
{
    EXPECT_TRUE(TransSDK::websocketTest(service.address()));
    // Keeps the attempts that must fail short.
    transSettings().socketTestLimit = 200ms;
    // The service itself still answers here, but names another address for the websocket, so it is
    // that address which must open.
    service.answerNext("/ops/privacy/url", {{"data", {{"websocket", "wss://localhost:1/websocket"}}}});
    EXPECT_FALSE(TransSDK::websocketTest(service.address()));
    service.setSilent(true);
    EXPECT_FALSE(TransSDK::websocketTest(service.address()));
    service.stop();
    EXPECT_FALSE(TransSDK::websocketTest(service.address()));
}
