/*
 * Checks the texts for error codes: that the two tables are complete and separate, that they cover
 * the refusals found in the service's sources, and that lookups follow the chosen language. The
 * tables are read directly, while getErrMsgFromId takes a code or a result number and uses a
 * language shared by the whole process. A test that changes this language therefore needs the
 * ErrorTexts fixture, which sets it back to cn.
 */
#include "qorerrcode.h"
#include "transsdk.h"

#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>
#include <iterator>
#include <regex>
#include <set>
#include <thread>

using namespace QORCLOUD;

namespace {

class ErrorTexts : public testing::Test
{
protected:
    void TearDown() override { QorErrcodeHelper::set_language("cn"); }
};

TEST(ErrorTables, eachCodeHasATextInEveryLanguageAndStandsInOneTable)
{
    for (const auto* table : {&g_sdk_errcode_fallback, &g_server_errcode_fallback}) {
        for (const auto& [code, texts] : table->items()) {
            EXPECT_EQ(texts.size(), 3u) << code;
            for (const char* language : {"en", "cn", "tw"}) {
                EXPECT_NE(texts.value(language, ""), "") << code << " " << language;
            }
            EXPECT_NE(texts["en"], texts["cn"]) << code;
        }
    }
    for (const auto& [code, texts] : g_sdk_errcode_fallback.items()) {
        EXPECT_FALSE(g_server_errcode_fallback.contains(code)) << code;
    }
}

TEST(ErrorTables, haveATextForEachRefusalOfTheService)
{
    // Finds the first quoted name in capitals inside a refusing call, as NONCE_USED in
    // refuse(state, "NONCE_USED"). A bracket or another string before it prevents the match. The
    // delimiter re is needed because the pattern itself contains a bracket followed by a quote,
    // which would end a plain raw string.
    const std::regex refusal(R"re(\b(?:failure|refuse|refused|refusal)\([^"()]*"([A-Z_]+)")re");
    std::set<std::string> codes;
    for (const auto& file : std::filesystem::directory_iterator(SERVICE_SOURCES)) {
        const std::string name = file.path().filename();
        if (name == "meetings.cpp" || name == "meetingaccess.cpp") { // They refuse the meeting's engine, not the user.
            continue;
        }
        std::ifstream source(file.path());
        const std::string text(std::istreambuf_iterator<char>(source), {});
        for (std::sregex_iterator found(text.begin(), text.end(), refusal), end; found != end; ++found) {
            codes.insert((*found)[1]);
        }
    }
    // Without this, an unexpected folder or a pattern that no longer matches would let the test
    // pass with nothing checked.
    EXPECT_GT(codes.size(), 20u);
    for (const std::string& code : codes) {
        EXPECT_TRUE(g_server_errcode_fallback.contains(code)) << code;
    }
}

TEST_F(ErrorTexts, startInSimplifiedChineseAndFollowTheLanguage)
{
    EXPECT_EQ(getErrMsgFromId("HOST_DISCONNECT"), "主持人已将您移出会议。");
    EXPECT_EQ(setErrMsgLanguage("en_us"), 0);
    EXPECT_EQ(getErrMsgFromId("HOST_DISCONNECT"), "The host move you out of conference.");
    EXPECT_EQ(getErrMsgFromId("CONFSDK_NO_ACCEPTED"), "Server communication timeout");
    EXPECT_EQ(setErrMsgLanguage("zh_tw"), 0);
    EXPECT_EQ(getErrMsgFromId("HOST_DISCONNECT"), "主持人已將您移出會議。");

    // The names here are en_us, zh_cn and zh_tw; cn belongs to set_language. A refused name leaves
    // the language as it was.
    EXPECT_EQ(setErrMsgLanguage("cn"), -1);
    EXPECT_EQ(getErrMsgFromId("HOST_DISCONNECT"), "主持人已將您移出會議。");
    EXPECT_EQ(setErrMsgLanguage("zh_cn"), 0);
    EXPECT_EQ(getErrMsgFromId("HOST_DISCONNECT"), "主持人已将您移出会议。");
}

TEST_F(ErrorTexts, fallBackToTheCode)
{
    EXPECT_EQ(getErrMsgFromId("SUCCESS"), "");
    EXPECT_EQ(getErrMsgFromId("EndMeetingReason_Unkonwn"), "EndMeetingReason_Unkonwn");
    // The tables have no texts in fr, so codes come back as they are, and the number 4 as the code
    // it stands for.
    QorErrcodeHelper::set_language("fr");
    EXPECT_EQ(getErrMsgFromId("BAD_REQUEST"), "BAD_REQUEST");
    EXPECT_EQ(getErrMsgFromId(4), "SDK_AUTH_FAILED");
}

TEST_F(ErrorTexts, knowTheResultNumbers)
{
    for (const int number : {0, 14, -1, std::numeric_limits<int>::min()}) {
        EXPECT_EQ(getErrMsgFromId(number), "") << number;
    }
    EXPECT_EQ(getErrMsgFromId(1), getErrMsgFromId("SDK_PARAMETER_ERROR"));
    EXPECT_EQ(getErrMsgFromId(13), getErrMsgFromId("SDK_USER_NOT_FOUND"));
    // A number whose code had no text would give the code itself, which begins with SDK_.
    for (int number = 1; number <= 13; ++number) {
        EXPECT_THAT(getErrMsgFromId(number), testing::Not(testing::HasSubstr("SDK_"))) << number;
    }
}

TEST_F(ErrorTexts, areSafeWhileTheLanguageChanges)
{
    std::thread reader([] {
        for (int i = 0; i < 200; ++i) {
            // Either language may be set at this moment, but a mixed or half-changed text would
            // fail.
            EXPECT_THAT(getErrMsgFromId("FILE_EXPIRED"), testing::AnyOf("The file has expired.", "文件已过期。"));
        }
    });
    for (int i = 0; i < 200; ++i) {
        QorErrcodeHelper::set_language(i % 2 ? "cn" : "en");
    }
    reader.join();
}

} // namespace
