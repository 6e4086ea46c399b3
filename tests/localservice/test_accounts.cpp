/*
 * Tries the ways of signing in to a running LocalService: passwords, binding codes, guests, tokens
 * and two detours through the browser. Answers are compared by their type, a word such as SUCCESS
 * or UNAUTHORIZED. PlainClient acts as a signed-in device and keeps its token, request sends
 * single HTTP requests, and service.run works on the service's state directly. Each fixture test
 * has a fresh service, so used nonces and tokens do not carry over; the restart test keeps its
 * sign-in in a folder instead.
 */
#include "accounts.h"
#include "localservice.h"
#include "support/plainclient.h"

#include <filesystem>
#include <gtest/gtest.h>

using nlohmann::json;

// tryLogin opens a new client for each attempt, so no attempt can profit from an earlier one's
// connection.
class SigningIn : public testing::Test
{
protected:
    /// The type of the answer to this sign-in.
    std::string tryLogin(const json& login) { return PlainClient(service).call("login", json::array({login}))["type"]; }

    LocalService service;
};

// Anna belongs to t-lagoon as well and Ben does not, so even his right password is turned away
// there. A wrong password and an unknown user get the same answer, which does not tell whether the
// account exists.
TEST_F(SigningIn, passwordsOpenTheOwnTenantsAlone)
{
    const json good = {{"digest", sha256Hex("harbour")}, {"algorithm", "sha-256"}};
    const auto login = [&](const char* user, const char* tenant, const json& password) {
        return tryLogin({{"loginType", "PASSWORD"}, {"user", user}, {"tenantId", tenant}, {"password", password}});
    };
    EXPECT_EQ(login("anna@harbour.test", "t-lagoon", good), "SUCCESS");
    EXPECT_EQ(login("ben@harbour.test", "t-lagoon", good), "TENANT_NOT_FOUND");
    EXPECT_EQ(login("ben@harbour.test", "", {{"digest", sha256Hex("Harbour")}}), "UNAUTHORIZED");
    EXPECT_EQ(login("nobody@harbour.test", "", good), "UNAUTHORIZED");
    EXPECT_EQ(tryLogin({{"loginType", "BINDCODE"}, {"bindingCode", "24681357"}}), "SUCCESS");
    EXPECT_EQ(tryLogin({{"loginType", "GUEST"}, {"visitor", "Gina"}, {"dial", "601234567"}}), "SUCCESS");
    EXPECT_EQ(tryLogin({{"loginType", "GUEST"}, {"visitor", "Gina"}, {"dial", "99"}}), "TENANT_NOT_FOUND");
}

TEST_F(SigningIn, tokensEndWithTheLogoutAndWithForce)
{
    PlainClient first(service);
    first.login("anna@harbour.test");
    const json byToken = {{"loginType", "TOKEN"}, {"token", first.token}};
    EXPECT_EQ(tryLogin(byToken), "SUCCESS");
    first.call("logout", json::array());
    // A token that was signed out and one ended by force are told apart: LOGIN_EXPIRED here,
    // BE_LOGOUT below. REST refuses the signed-out token too, but as UNAUTHORIZED.
    EXPECT_EQ(tryLogin(byToken), "LOGIN_EXPIRED");
    EXPECT_EQ(first.rest("get", "/api/quivvel/coreadaptor/1.0/company/name")["type"], "UNAUTHORIZED");

    first.login("anna@harbour.test");
    service.run([](State& state) { forceLogout(state, "u-anna"); });
    EXPECT_EQ(first.event("trans_server_autonomy")["action"], "BE_LOGOUT");
    EXPECT_EQ(tryLogin({{"loginType", "TOKEN"}, {"token", first.token}}), "BE_LOGOUT");
}

TEST_F(SigningIn, theKeyIsProvedOnceWithTheRightTime)
{
    const auto prove = [&](std::int64_t time, const std::string& nonce, const std::string& secret) {
        // The signed text is key, time and nonce, one to a line, in just this order. The service
        // must arrive at the same text for the signatures to agree.
        const std::string text = "demo-key\n" + std::to_string(time) + "\n" + nonce;
        const json proof = {
            {"key", "demo-key"}, {"time", time}, {"nonce", nonce}, {"signature", hmacSha256Hex(secret, text)}};
        return request(service, "POST", "/api/quivvelpub/authmgr/1.0/sdk/auth", proof.dump()).json()["type"];
    };
    const std::int64_t now = std::time(nullptr);
    const std::string nonce = randomHex(16);
    // Both failures use the nonce that succeeds afterwards, so a refused proof must not use it up.
    // The accepted one does, and repeating it gives NONCE_USED. A proof 301 seconds old is already
    // too late.
    EXPECT_EQ(prove(now, nonce, "other-secret"), "UNAUTHORIZED");
    EXPECT_EQ(prove(now - 301, nonce, "demo-secret"), "TIME_OUT_OF_RANGE");
    EXPECT_EQ(prove(now, nonce, "demo-secret"), "SUCCESS");
    EXPECT_EQ(prove(now, nonce, "demo-secret"), "NONCE_USED");
}

TEST_F(SigningIn, tenantsAreFoundByOneMember)
{
    const auto find = [&](const json& lookUp) {
        // An array from the start: a plain json would be null and so differ from the array
        // expected when no tenant is found.
        json ids = json::array();
        const json answer = request(service, "POST", "/api/quivvel/directory/1.0/tenantlogin", lookUp.dump()).json();
        for (const json& tenant : answer.value("data", json::array())) {
            ids.push_back(tenant["tenantId"]);
        }
        return ids;
    };
    const json harbour = {"t-harbour"};
    EXPECT_EQ(find({{"account", "anna@harbour.test"}}), json({"t-harbour", "t-lagoon"}));
    EXPECT_EQ(find({{"domainName", "harbour.test"}}), harbour);
    EXPECT_EQ(find({{"dialNumber", "601234567"}}), harbour);
    EXPECT_EQ(find({{"tenantPrefix", "60"}}), harbour);
    EXPECT_EQ(find({{"bindNumber", "24681357"}}), harbour);
    EXPECT_EQ(find({{"tenantId", "t-nowhere"}}), json::array());
}

TEST_F(SigningIn, theBrowserHandsTheSignInBack)
{
    const auto addresses =
        request(service, "GET", "/api/quivvelpub/usermanager/2.0/account/config?tenantId=t-harbour&schema=qorcloud")
            .json()["data"][0];
    const auto signIn = [&](const std::string& address) {
        const std::string path = address.substr(address.find("/sso/"));
        EXPECT_EQ(request(service, "GET", path).status, 200);
        // A wrong password is answered with 200 as well, so the status does not show the failure.
        // The right one brings a Location header to follow.
        EXPECT_EQ(request(service, "POST", path, "account=anna%40harbour.test&password=wrong").status, 200);
        const std::string headers =
            request(service, "POST", path, "account=anna%40harbour.test&password=harbour").headers;
        // 10 is the length of the header's name with colon and space, so the value starts right
        // behind it and runs to the end of the line.
        const auto begin = headers.find("Location: ") + 10;
        return headers.substr(begin, headers.find('\r', begin) - begin);
    };
    const std::string saml = signIn(addresses["saml"]["url"]);
    ASSERT_EQ(saml.find("qorcloud://sso/loginbysaml?token="), 0U) << saml;
    const json credential = {{"loginType", "SMAL"}, {"credentialToken", saml.substr(saml.find('=') + 1)}};
    EXPECT_EQ(tryLogin(credential), "SUCCESS");
    // The first sign-in has used the credential up.
    EXPECT_EQ(tryLogin(credential), "UNAUTHORIZED");

    const std::string returned =
        signIn(std::string(addresses["oauth"]["url"]) + "&redirect_uri=https%3A%2F%2Fapp.test%2Fback&state=7");
    ASSERT_EQ(returned.find("https://app.test/back?code="), 0U) << returned;
    // The query that came back, with the code in it, is handed on unchanged to the callback, which
    // trades it for a credential.
    const std::string answer = request(service, "GET",
                                       "/api/quivvelpub/usermanager/2.0/account/oauth/any/tenant/t-harbour/callback" +
                                           returned.substr(returned.find('?')))
                                   .body;
    // Looks at the raw body, because json keeps its members sorted by name and would put
    // credentialSecret first.
    EXPECT_LT(answer.find("credentialToken"), answer.find("credentialSecret"));
    json oauth = json::parse(answer)["data"];
    oauth["loginType"] = "OAUTH";
    EXPECT_EQ(tryLogin(oauth), "SUCCESS");
}

TEST_F(SigningIn, theDeviceLearnsWhoItIs)
{
    PlainClient anna(service);
    anna.login("anna@harbour.test");
    const json device = anna.event("device_register");
    EXPECT_EQ(device["regUserId"], "u-anna");
    EXPECT_EQ(device["serialNumber"], "serial of anna@harbour.test");
    EXPECT_EQ(device["qvUserName"], "anna@harbour.test");
    EXPECT_EQ(fromBase64(device["qvPassword"]), sha256Hex("harbour"));

    PlainClient again(service);
    again.login("anna@harbour.test");
    // A second connection of the same account is given the same device, so a name set through one
    // is reported to the other.
    EXPECT_EQ(again.event("device_register")["deviceId"], device["deviceId"]);
    const std::string path = "/api/quivvel/devicemgr/1.0/device/" + device["deviceId"].get<std::string>() + "/name";
    EXPECT_EQ(anna.rest("put", path, {{"deviceName", "Desk"}})["data"]["deviceName"], "Desk");
    EXPECT_EQ(again.event("devicemgr_device_change_device_name")["deviceName"], "Desk");

    PlainClient ben(service);
    ben.login("ben@harbour.test");
    // To Ben, Anna's device looks like one that does not exist.
    EXPECT_EQ(ben.rest("put", path, {{"deviceName", "Mine"}})["type"], "DEVICE_NOT_FOUND");
}

TEST(Restart, keepsSignInsUntilTheirUserSignsOut)
{
    LocalService::Options options;
    // The process id keeps runs at the same time out of each other's folder.
    options.folder = testing::TempDir() + "sign-ins-" + std::to_string(getpid());
    std::string token;
    const auto comeBack = [&](PlainClient& client) {
        return client.call("login", nlohmann::json::array({{{"loginType", "TOKEN"}, {"token", token}}}))["type"];
    };
    {
        // The braces end this service before the next one opens the same folder, so the next can
        // know the token from there alone. The client is declared later and therefore gone first.
        LocalService service(options);
        PlainClient ben(service);
        ben.login("ben@harbour.test");
        token = ben.token;
    }
    {
        LocalService service(options);
        PlainClient ben(service);
        EXPECT_EQ(comeBack(ben), "SUCCESS");
        ben.call("logout", nlohmann::json::array());
    }
    LocalService service(options);
    PlainClient ben(service);
    // The logout has to outlast the restart too, or the token would work again here.
    EXPECT_EQ(comeBack(ben), "LOGIN_EXPIRED");
    std::filesystem::remove_all(options.folder);
}

TEST(Pages, standBehindEveryLinkOfTheClient)
{
    LocalService service;
    for (const char* path : {"/", "/forget?packageName=a", "/register", "/myconsole?key=k", "/console/impersonation"}) {
        EXPECT_EQ(request(service, "GET", path).status, 200) << path;
    }
}
