/*
 * Checks the manager's sign-in calls and its update query against doubles of the libraries. Most
 * tests go through a table: each row sets the reply for libraries.get or libraries.post, calls the
 * manager and compares the code and the output. An output that still reads "old" shows that the
 * call left it alone. The address, body or library call that the manager produced is compared as
 * exact text, which also covers the escaping.
 */
#include "doubles.h"

using testing::Contains;

TEST_F(ManagerTest, refusesToSignInBeforeTheStart)
{
    EXPECT_EQ(manager.loginByPassword("", "", "", "", ""), 10);
    EXPECT_EQ(manager.logout(), 10);
    EXPECT_FALSE(manager.proxyTest("", 0, "", ""));
}

TEST_F(ManagerTest, findsTheAddressOfSingleSignOn)
{
    ASSERT_EQ(start(), 0);
    // With both kinds present, saml goes before oauth. The value may be a text, or an object or
    // array whose first element is taken; JSON objects are sorted by key, so {"b":"Y","a":"X"}
    // gives X. A readable reply without an address gives 6, while a refusal or an empty reply
    // gives 1.
    struct
    {
        const char* reply;
        int code;
        const char* url;
    } const cases[] = {
        {R"({"type":"SUCCESS","data":[{"oauth":"A","saml":{"url":"B"}}]})", 0, "B"},
        {R"({"type":"SUCCESS","data":[{"oauth":{"b":"Y","a":"X"}}]})", 0, "X"},
        {R"({"type":"SUCCESS","data":[{"saml":["L"]}]})", 0, "L"},
        {R"({"type":"SUCCESS","data":[{"saml":{}}]})", 6, "old"},
        {R"({"type":"SUCCESS","data":[]})", 6, "old"},
        {R"({"data":[]})", 6, "old"},
        {R"({"type":"FAILED"})", 1, "old"},
        {"", 1, "old"},
        {"[1]", 6, "old"},
    };
    for (const auto& [reply, code, expected] : cases) {
        SCOPED_TRACE(reply);
        libraries.get = [text = std::string(reply)](const std::string&) { return text; };
        std::string url = "old";
        EXPECT_EQ(manager.getSSOLoginUrl("anna@harbour.test", "a&b", url), code);
        EXPECT_EQ(url, expected);
    }
    // Values are escaped for the address: the space in the tenant becomes %20, and the & becomes
    // %26, as it would otherwise begin another parameter.
    EXPECT_EQ(libraries.lastGet,
              "https://tenant.test/api/quivvelpub/usermanager/2.0/account/config?tenantId=t%201&schema=a%26b");
    std::string url;
    // The account's form decides how the tenant is looked up: with an @ or as digits alone it is
    // an ACCOUNT, otherwise a DOMAINNAME.
    manager.getSSOLoginUrl("12345", "", url);
    manager.getSSOLoginUrl("harbour.test", "", url);
    EXPECT_THAT(libraries.calls, Contains("tenant https://server.test ACCOUNT anna@harbour.test"));
    EXPECT_THAT(libraries.calls, Contains("tenant https://server.test ACCOUNT 12345"));
    EXPECT_THAT(libraries.calls, Contains("tenant https://server.test DOMAINNAME harbour.test"));
}

TEST_F(ManagerTest, signsInWithWhatAnIdentityProviderHandsBack)
{
    ASSERT_EQ(start(), 0);
    // The credentials may stand at the top level or under data, in any order. The secret a:b} has
    // to arrive whole, which cutting the text at colons and braces would spoil. Without both
    // values there is no sign-in.
    const std::pair<const char*, const char*> cases[] = {
        {R"({"credentialToken":"T","credentialSecret":"S"})", "T S"},
        {R"({"type":"SUCCESS","data":{"credentialSecret":"a:b}","more":1,"credentialToken":"T"}})", "T a:b}"},
        {R"({"credentialToken":"T"})", nullptr},
        {"", nullptr},
    };
    for (const auto& [reply, credentials] : cases) {
        SCOPED_TRACE(reply);
        // Each row counts its own calls: the tenant lookup and the sign-in make two, the lookup
        // alone makes one.
        libraries.calls.clear();
        libraries.get = [text = std::string(reply)](const std::string&) { return text; };
        manager.loginThirdByOAuth("https://other.test", "DOMAINNAME", "harbour.test", "git", "c/1", "s");
        EXPECT_EQ(libraries.calls.size(), credentials ? 2u : 1u); // the tenant is looked up first
        if (credentials) {
            EXPECT_EQ(libraries.calls.back(), std::string("loginByOAuth https://tenant.test ") + credentials);
        }
    }
    // The slash in the code c/1 is escaped to %2F, and the tenant in the path is escaped as well.
    EXPECT_EQ(libraries.lastGet, "https://tenant.test/api/quivvelpub/usermanager/2.0/account/oauth/git/tenant/t%201/"
                                 "callback?code=c%2F1&state=s");
}

TEST_F(ManagerTest, asksForANewerApplicationTheWayThatTheSignInAllows)
{
    ASSERT_EQ(start(), 0);
    // This text stands for no update and is compared with its spaces. Empty data gives it, and so
    // does a reply without type and data.
    const std::string none = " { \"type\": \"NONE\" } ";
    struct
    {
        const char* reply;
        int code;
        std::string info;
    } const cases[] = {
        {R"({"type":"SUCCESS","data":{"version":"2"}})", 0, R"({"version":"2"})"},
        {R"({"type":"SUCCESS","data":{}})", 0, none},
        {"{}", 0, none},
        {R"({"type":"FAILED"})", 1, "old"},
        {"", 2, "old"},
        {"no JSON", 3, "old"},
        {R"({"type":5})", 3, "old"},
    };
    // A refusal gives 1, an empty reply 2, and one that is no JSON or has a type that is no string
    // 3. In these cases info keeps its old text.
    for (const auto& [reply, code, expected] : cases) {
        SCOPED_TRACE(reply);
        libraries.post = reply;
        std::string info = "old";
        EXPECT_EQ(manager.getAppUpdateInfo("1", "\"app\"", info), code);
        EXPECT_EQ(info, expected);
    }
    // The keys come in alphabetical order, as nlohmann's JSON objects keep them, and the quotes in
    // the package name are escaped.
    EXPECT_EQ(libraries.lastPost, "https://server.test/api/quivvel/directory/1.0/beforelogin/software/validation "
                                  R"({"deviceType":"QCD","model":"MAC","packageName":"\"app\"","version":"1"})");

    // Once signed in, the question goes to the conference library instead. The call returns 0
    // without an answer, so info stays as it was.
    libraries.transport->onTransNotify("loginstatus_ok", "{}");
    std::string info = "old";
    EXPECT_EQ(manager.getAppUpdateInfo("1", "app", info), 0);
    EXPECT_EQ(info, "old");
    EXPECT_EQ(libraries.calls.back(),
              R"(CONF getappinfo {"deviceType":"QCD","model":"MAC","packageName":"app","version":"1"})");
}
