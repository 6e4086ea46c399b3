/*
 * Feeds prepared replies through libraries.get to the functions that fetch privacy and diagnostic
 * information and to the check of a server's suitability. The tests compare the returned code, the
 * output text and the requested address. A failure has to leave the caller's text as it was, and
 * the suitability check answers 9 to each of the faulty replies. The last test covers small string
 * helpers and needs no fixture.
 */
#include "doubles.h"
#include "texthelpers.h"

using namespace QORCLOUD;

class PrivacyTest : public ManagerTest
{
protected:
    void answer(const std::string& text)
    {
        // The text is captured by value, because the function is called after answer has returned.
        libraries.get = [text](const std::string&) { return text; };
    }
};

TEST_F(PrivacyTest, readsWhatTheServerEncryptedHoweverLong)
{
    privacy["more"] = std::string(100'000, 'x');
    std::string info = "old";
    EXPECT_EQ(UTILS::getServerPrivacyInfo("https://server.test", "a b", info), 0);
    EXPECT_EQ(info, privacy.dump());
    EXPECT_EQ(libraries.lastGet, "https://server.test/api/quivvel/directory/2.0/ops/privacy/url?type=a%20b");

    answer(encrypted(std::string(200'000, 'y')));
    EXPECT_EQ(UTILS::getDiagnosticInfo("https://server.test//", info, ""), 0);
    EXPECT_EQ(info, std::string(200'000, 'y'));
    // One slash at the end of the address is dropped before the path is added, so two of them
    // leave a double slash. The empty last argument adds nothing to the address.
    EXPECT_EQ(libraries.lastGet, "https://server.test//api/quivvel/directory/2.0/ops/diagonse");
}

TEST_F(PrivacyTest, tellsWhatIsWrongWithAnAnswer)
{
    // An empty reply gives 2. Text that is no JSON gives 1, as does a type other than SUCCESS,
    // even a numeric one. A reply without a type, or one whose data can't be turned into JSON,
    // gives 3.
    const std::pair<std::string, int> cases[] = {
        {"", 2},
        {"<html>", 1},
        {R"({"data":"x"})", 3},
        {R"({"type":"FAILED"})", 1},
        {R"({"type":7,"data":"x"})", 1},
        {R"({"type":"SUCCESS"})", 3},
        {R"({"type":"SUCCESS","data":{}})", 3},
        {R"({"type":"SUCCESS","data":"no base64!"})", 3},
        {R"({"type":"SUCCESS","data":"QUJD"})", 3},                     // not whole blocks
        {R"({"type":"SUCCESS","data":"QUJDREVGR0hJSktMTU5PUA=="})", 3}, // under another key
        {encrypted(std::string("no JSON")), 3},
    };
    for (const auto& [reply, code] : cases) {
        SCOPED_TRACE(reply);
        answer(reply);
        std::string info = "old";
        EXPECT_EQ(UTILS::getServerPrivacyInfo("", "", info), code);
        EXPECT_EQ(info, "old");
        // The mode may be null here, as nothing is reported on failure.
        EXPECT_EQ(UTILS::checkIfServerIsSuitable("", "QCD", "MAC", "", nullptr), 9);
    }
}

TEST_F(PrivacyTest, matchesProductsWithServers)
{
    // The presence of a key counts and not its value: avaddr is empty in one object and null in
    // the other, and both will do. QCD needs more than avaddr, so it gets 9 from onlyJC.
    const nlohmann::json both{{"qvaddr", ""}, {"avaddr", ""}}, onlyJC{{"avaddr", nullptr}};
    struct
    {
        const nlohmann::json& offered;
        const char* type;
        const char* model;
        int code;
    } const cases[] = {
        {both, "QCD", "MAC", 0},
        {both, "JCD", "MAC", 0},
        {both, "YCD", "MAC", 9},
        {both, "QCD", "mac", 1},
        {onlyJC, "QCD", "MAC", 9},
        {onlyJC, "QR", "710E", 0},
        {onlyJC, "JDKS", "UOS_loogarch64", 0},
    };
    for (const auto& [offered, type, model, code] : cases) {
        SCOPED_TRACE(std::string(type) + ' ' + model);
        answer(encrypted(offered));
        std::string mode;
        EXPECT_EQ(UTILS::checkIfServerIsSuitable("", type, model, "", &mode), code);
        // The mode is filled only on success and otherwise stays empty.
        EXPECT_EQ(mode, code == 0 ? "Managed" : "");
    }
}

TEST_F(PrivacyTest, asksOnceForTheServersOwnInformation)
{
    ASSERT_EQ(start(), 0);
    // From here on each request gets an empty reply, so the information below can only come from
    // what the start fetched.
    answer("");
    std::string info;
    EXPECT_EQ(manager.getPrivacyInfo(info), 0);
    EXPECT_EQ(info, privacy.dump());
}

TEST(TextHelpers, keepTheirRules)
{
    // Empty parts are kept, so even an empty text gives one part. Only one slash is removed from
    // the end, and an empty text counts as all digits. Upper case is for ASCII letters alone; the
    // ÿ stays as it is.
    EXPECT_THAT(qor_split("a::b", ':'), testing::ElementsAre("a", "", "b"));
    EXPECT_THAT(qor_split("", ':'), testing::ElementsAre(""));
    EXPECT_EQ(processSuffixSlashProperly("a//"), "a/");
    EXPECT_EQ(processSuffixSlashProperly(""), "");
    EXPECT_TRUE(is_string_all_num(""));
    EXPECT_FALSE(is_string_all_num("12a"));
    EXPECT_EQ(deleteBracesFromString(deleteAllColonFromString("{a:b}")) + str_toupper("xÿ1"), "abXÿ1");
}
