/*
 * Checks small helpers against fixed results: reading and masking of JSON, links and paths, a
 * delayed queue, repeated asking for things that depend on each other, a timer, log file names and
 * Base64. The timer is static, so its case starts it again after stopping it. Asking runs on a
 * clock that the test sets forward, while the queue and the timer need real time.
 */
#include "base64.h"
#include "delayedqueue.h"
#include "needs.h"
#include "qorjson.h"
#include "qorlogger.h"
#include "qorurl.h"
#include "xtimer.h"

#include <future>
#include <gtest/gtest.h>

using namespace std::chrono_literals;

TEST(Masking, hidesSecretsAlsoInsideTextMembers)
{
    const std::string inner = R"({"joinPassword":"letmein","dial":"4711"})";
    const nlohmann::json request{
        {"payload", inner}, {"list", {{{"zak", "z1"}, {"streamKey", "s1"}}}}, {"loginToken", "t1"}, {"name", "Anna"}};
    // The password sits in a text that is itself JSON, so it is found only if that text is read as
    // well.
    const auto line = Qor::Json::masked(request);
    for (const char* secret : {"letmein", "z1", "s1", "t1"}) {
        EXPECT_EQ(line.find(secret), std::string::npos) << line;
    }
    EXPECT_NE(line.find("4711"), std::string::npos);
    EXPECT_NE(line.find("Anna"), std::string::npos);
    // A bare text has no member names to judge by and is logged as its length: 5 + 1 + 3 bytes.
    EXPECT_EQ(Qor::Json::masked(std::string("token=abc")), "9 bytes");
}

TEST(Json, readsWrongTypesAsFallback)
{
    const auto value = Qor::Json::parse(R"({"n": 1e300, "u": 18446744073709551615, "t": 5, "l": {}, "f": 3.7})");
    // 1e300 and 2^64 - 1 lie beyond a signed 64-bit number, so the fallback comes back; 3.7 fits
    // and loses its fraction.
    EXPECT_EQ(Qor::Json::number(value, "n", -1), -1);
    EXPECT_EQ(Qor::Json::number(value, "u", -1), -1);
    EXPECT_EQ(Qor::Json::number(value, "f"), 3);
    EXPECT_EQ(Qor::Json::text(value, "t", "none"), "none");
    EXPECT_TRUE(Qor::Json::array(value, "l").is_array());
    EXPECT_EQ(Qor::Json::text(Qor::Json::parse("{broken"), "t"), "");
}

TEST(Json, oneBadPartDoesNotHideTheRest)
{
    // The byte FF occurs in no valid UTF-8, and 200,000 nested lists could exhaust the stack of a
    // recursive reader.
    const auto value = Qor::Json::parse("{\"bad\": \"\xff\", \"good\": \"x\", \"deep\": " + std::string(200'000, '[') +
                                        std::string(200'000, ']') + "}");
    EXPECT_EQ(Qor::Json::text(value, "good"), "x");
    EXPECT_LT(Qor::Json::dump(value).size(), 500u);
}

TEST(Json, halfAnEmojiAndAHugeNumberSpoilOnlyThemselves)
{
    // Only a high half (d83d) followed by a low half (de00) makes a character. In "rest" the first
    // two halves each become U+FFFD, and the last two join. In "path" the backslash is itself
    // escaped, so no half character is meant.
    const auto value = Qor::Json::parse(
        R"({"cut": "a\ud83d", "rest": "\ude00\ud83d\ud83d\ude00", "path": "\\ud83d \" 1e999", "huge": [-1e999, 2.5e3]})");
    EXPECT_EQ(
        value,
        (nlohmann::json{
            {"cut", "a\uFFFD"}, {"rest", "\uFFFD\uFFFD😀"}, {"path", R"(\ud83d " 1e999)"}, {"huge", {nullptr, 2500}}}));
    EXPECT_TRUE(Qor::Json::parse(R"({"cut": "\ud83)").is_null());
}

TEST(Json, readsALongListOfObjectsInOneGo)
{
    std::string list = "[{}";
    for (int i = 1; i < 500'000; ++i) { // A reader that looks back over the list for each would need an hour.
        list += ",{}";
    }
    EXPECT_EQ(Qor::Json::parse(list + ']').size(), 500'000u);
}

TEST(Url, leavesOnlyTheHostOfALinkForTheLog)
{
    // The path goes, up to the quote or line end that closes the link. A user and password take
    // the host with them, and a link with nothing behind its host stays as it is.
    const std::pair<const char*, const char*> examples[] = {
        {R"({"url":"qorcloud://join/?p=cHc9MQ==","n":1})", R"({"url":"qorcloud://join/***","n":1})"},
        {"https://anna:pw@host:1/a and http://host:2 or http://host?k=1\nnext",
         "https:///*** and http://host:2 or http://host/***\nnext"},
        {"no link: //x", "no link: //x"},
        {"cut https://", "cut https://"},
    };
    for (const auto& [text, logged] : examples) {
        EXPECT_EQ(Qor::Url::withoutLinks(text), logged);
    }
}

TEST(Url, encodesWhatWouldChangeThePath)
{
    EXPECT_EQ(Qor::Url::encode("a/b?c=1&d#e"), "a%2Fb%3Fc%3D1%26d%23e");
    EXPECT_EQ(Qor::Url::encode("user-1_2.3~x"), "user-1_2.3~x");
    // Single dots are kept, but a segment of two would lead to the parent folder.
    EXPECT_EQ(Qor::Url::encode(".."), "%2E%2E");
    EXPECT_EQ(Qor::Url::encode("陈"), "%E9%99%88");
}

TEST(DelayedQueue, givesTasksByDueTimeAndEndsWaitingThreads)
{
    Qor::Utils::DelayedQueue<int> queue;
    const auto now = Qor::Utils::DQClock::now();
    queue.put(2, now + 2ms);
    queue.put(1, now + 1ms);
    // Due before the others, so the first take would give 9 if the cancelling failed.
    const auto cancelled = queue.put(9, now);
    queue.cancel_task(cancelled);
    int task = 0;
    ASSERT_TRUE(queue.take(task));
    EXPECT_EQ(task, 1);
    ASSERT_TRUE(queue.take(task));
    EXPECT_EQ(task, 2);
    auto waiting = std::async(std::launch::async, [&] { return queue.take(task); });
    queue.stop();
    EXPECT_FALSE(waiting.get());
    EXPECT_EQ(queue.put(3, now), 0u);
}

TEST(Needs, askAgainUntilEverythingIsThere)
{
    enum { COMPANY, DEPARTMENTS, ROOMS };
    Qor::Needs<int>::Clock::time_point now{};
    Qor::Needs<int>::Clock::duration pause{};
    std::vector<int> asked;
    Qor::Needs<int> needs([&](auto time) { pause = time; }, [&] { return now; });
    for (const int thing : {COMPANY, DEPARTMENTS, ROOMS}) {
        needs.add(
            thing, [&asked, thing] { asked.push_back(thing); },
            thing == DEPARTMENTS ? std::vector<int>{COMPANY} : std::vector<int>());
    }
    const auto askedNow = [&] {
        needs.askDue();
        return std::exchange(asked, {});
    };
    needs.begin();
    EXPECT_EQ(askedNow(), (std::vector<int>{COMPANY, ROOMS}));
    needs.onAnswer(ROOMS, true);
    // The pause doubles with each failure and is capped: 32 is followed by 60, not 64. DEPARTMENTS
    // isn't asked for here, but its state follows that of COMPANY, which it needs.
    for (const auto expected : {2s, 4s, 8s, 16s, 32s, 60s, 60s}) {
        needs.onAnswer(COMPANY, false);
        EXPECT_EQ(needs.state(DEPARTMENTS), Qor::NeedState::Missing);
        EXPECT_EQ(pause, expected);
        EXPECT_TRUE(askedNow().empty());
        now += pause;
        EXPECT_EQ(askedNow(), std::vector<int>{COMPANY});
        EXPECT_EQ(needs.state(DEPARTMENTS), Qor::NeedState::Asked);
    }
    now += pause; // No answer at all.
    EXPECT_EQ(askedNow(), std::vector<int>{COMPANY});
    needs.onAnswer(COMPANY, false);
    // Wanting DEPARTMENTS asks for COMPANY at once, without waiting for the pause to pass.
    needs.want(DEPARTMENTS);
    EXPECT_EQ(askedNow(), std::vector<int>{COMPANY});
    needs.onAnswer(COMPANY, true);
    EXPECT_EQ(askedNow(), std::vector<int>{DEPARTMENTS});

    needs.pause(); // The answer is lost with the connection, and what is there may have changed.
    now += 1h;
    EXPECT_TRUE(askedNow().empty());
    EXPECT_EQ(needs.state(ROOMS), Qor::NeedState::Had);
    needs.begin();
    EXPECT_EQ(askedNow(), (std::vector<int>{COMPANY, DEPARTMENTS, ROOMS}));

    needs.onAnswer(ROOMS, true);
    needs.keep(ROOMS);
    needs.begin();
    EXPECT_EQ(askedNow(), (std::vector<int>{COMPANY, DEPARTMENTS}));
    // After 40 seconds DEPARTMENTS is asked for again, while the part that came at 20 seconds
    // renews COMPANY's time.
    now += 20s;
    needs.onPart(COMPANY);
    now += 20s;
    EXPECT_EQ(askedNow(), std::vector<int>{DEPARTMENTS}) << "The rest of the company is on its way";
}

TEST(XTimer, runsTasksInOrderAndStopsWithoutRunningTheRest)
{
    using Qor::Utils::XTimer;
    std::string order;
    std::promise<void> done;
    XTimer::add_timer_task(
        1000,
        [&](const std::string& text) {
            order += text;
            done.set_value();
        },
        "b");
    // Added second but due first. Its exception must not end the timer, or "b" would not run.
    XTimer::add_timer_task(
        1,
        [&](const std::string& text) {
            order += text;
            throw std::runtime_error("x");
        },
        "a");
    XTimer::add_timer_task(3600'000, [&](const std::string&) { order += "never"; });
    ASSERT_EQ(done.get_future().wait_for(10s), std::future_status::ready);
    XTimer::stop();
    EXPECT_EQ(order, "ab");
    EXPECT_EQ(XTimer::add_timer_task(0, [](const std::string&) {}), 0u);
    XTimer::start();
}

TEST(Logger, namesDailyFiles)
{
    // tm counts years from 1900 and months from 0, so this is 5 March 2024.
    tm date{};
    date.tm_year = 124;
    date.tm_mon = 2;
    date.tm_mday = 5;
    EXPECT_EQ(qor_daily_filename_calculator::calc_filename("/var.d/sdklog.log", date), "/var.d/sdklog_20240305_1.log");
    EXPECT_EQ(qor_daily_filename_calculator::calc_filename("/var.d/sdklog", date), "/var.d/sdklog_20240305_1");
}

TEST(Base64, knowsBothAlphabets)
{
    EXPECT_EQ(base64_encode("\xFB"), "+w==");
    EXPECT_EQ(base64_encode("\xFB", true), "-w..");
    for (const char* text : {"-w..", "+w==", "-w==", "+w..", "-w."}) {
        EXPECT_EQ(base64_decode(text), "\xFB") << text;
    }
    // Two padded texts in a row, A and BC, are read as one.
    EXPECT_EQ(base64_decode("QQ==QkM="), "ABC");
    for (const char* text : {"A", "QUJD=", "QUJDR", "QU JD", "=w==", "QUJDRA", "QUJDREV"}) {
        EXPECT_THROW(base64_decode(text), std::runtime_error) << text;
    }
}

TEST(Base64, breaksLines)
{
    // 48 bytes make exactly 64 characters, one full line; the 49th starts another.
    EXPECT_EQ(base64_encode_pem(std::string(48, 'a')).find('\n'), std::string::npos);
    EXPECT_EQ(base64_encode_pem(std::string(49, 'a')).find('\n'), 64U);
    std::string bytes;
    // 7 and 256 have no common factor, so the 1000 steps yield every byte value.
    for (int i = 0; i < 1000; ++i) {
        bytes += char(i * 7);
    }
    EXPECT_EQ(base64_decode(base64_encode_mime(bytes), true), bytes);
    EXPECT_THROW(base64_decode(base64_encode_mime(bytes)), std::runtime_error);
}

TEST(Base64, isReadUpToWhatIsNone)
{
    for (const auto& [bytes, text] :
         {std::pair("", ""), {"a", "YQ=="}, {"ab", "YWI="}, {"abc", "YWJj"}, {"\xff\xfe\xfd\xfc", "//79/A=="}}) {
        EXPECT_EQ(b64_encode(bytes), text);
        EXPECT_EQ(b64_decode(text), bytes);
    }
    // Reading ends at the first character outside the alphabet. Three characters hold 18 bits, so
    // 2 bytes come out and the 2 spare bits are dropped.
    for (const char* text : {"YWI", "YWI=YWJj", "YWJ", "YWI\nYWJj"}) {
        EXPECT_EQ(b64_decode(text), "ab") << text;
    }
    EXPECT_EQ(b64_decode("Y"), "");
}
