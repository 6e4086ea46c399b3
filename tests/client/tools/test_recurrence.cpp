/*
 * Checks the two ways in which WqQCron reads a pattern. As a cron expression it has the fields
 * minute, hour, day, month, weekday and year, and next() searches for the following moment. As a
 * recurrence, made by the buildPattern functions and read back by cronToStruct(), the text starts
 * with three zeros before the day. A text of the second kind may be invalid as the first and still
 * be described.
 */
#include "support/session.h"
#include "support/timezone.h"
#include "tools/wqcron/holiday.h"
#include "tools/wqcron/wqqcron.h"

#include <ctime>
#include <gmock/gmock.h>

namespace {

// An empty text gives an invalid QDateTime, which stands for "no such moment" in the table below.
QDateTime moment(const char* text)
{
    return QDateTime::fromString(text, "yyyy-MM-dd HH:mm:ss");
}

TEST(Cron, findsTheNextMoment)
{
    // The result is strictly later than the start: 1,3-5,7 from 10:05 gives 10:07. A step keeps
    // the values that it divides, so 1-10/2 from 10:02 gives 10:04, not 10:03. Day and weekday
    // must both fit: after March 2024, a 29 February on a Monday first comes in 2044.
    const struct
    {
        const char* pattern;
        const char* from;
        const char* next; ///< empty when there is none
    } examples[] = {
        {"30 9 * * * *", "2024-05-10 10:00:00", "2024-05-11 09:30:00"},
        {"0-30 12 * * * *", "2024-05-10 10:05:00", "2024-05-10 12:01:00"},
        {"*/15 * * * * *", "2024-05-10 10:07:20", "2024-05-10 10:15:20"},
        {"0 0 5 * * *", "2024-04-20 10:00:00", "2024-05-05 00:00:00"},
        {"0 0 5 * * *", "2024-01-20 10:00:00", "2024-02-05 00:00:00"},
        {"0 0 29 2 * *", "2024-03-01 10:00:00", "2028-02-29 00:00:00"},
        {"0 0 29 2 1 *", "2024-03-01 10:00:00", "2044-02-29 00:00:00"},
        {"0 0 * * 1 *", "2024-05-10 10:00:00", "2024-05-13 00:00:00"},
        {"0 8 1 1 * 2020", "2024-05-10 10:00:00", ""},
        {"0 8 1 1 * 2030", "2024-05-10 10:00:00", "2030-01-01 08:00:00"},
        {"40,5 * * * * *", "2024-05-10 10:01:00", "2024-05-10 10:40:00"},
        {"5,20,40 * * * * *", "2024-05-10 10:21:00", "2024-05-10 10:40:00"},
        {"1,3-5,7 * * * * *", "2024-05-10 10:05:00", "2024-05-10 10:07:00"},
        {"1-10/2 * * * * *", "2024-05-10 10:02:00", "2024-05-10 10:04:00"},
        {"0 8 F * * *", "2024-04-02 10:00:00", "2024-05-01 08:00:00"},
        {"0 8 f * * *", "2024-04-30 10:00:00", "2024-05-02 08:00:00"},
        {" 0\t8  1 1 * * ", "2024-04-30 10:00:00", "2025-01-01 08:00:00"},
    };
    for (const auto& example : examples) {
        const WqQCron cron(example.pattern);
        EXPECT_EQ(cron.error(), "") << example.pattern;
        EXPECT_EQ(cron.next(moment(example.from)), moment(example.next)) << example.pattern;
    }
    EXPECT_EQ(Holiday::easter(1954), QDate(1954, 4, 18));
    EXPECT_EQ(Holiday::easter(1981), QDate(1981, 4, 19));
    EXPECT_EQ(Holiday::easter(2000), QDate(2000, 4, 23));
    EXPECT_EQ(Holiday::next({2025, 4, 25}), QDate(2025, 5, 1));
    EXPECT_EQ(Holiday::next({2024, 12, 25}), QDate(2025, 1, 1));
}

TEST(Cron, tellsWhatIsWrong)
{
    // The third field is the day here, so 0 0 0 * * ? fails with its day 0, although
    // buildPatternPerDay makes just this text. A number too large for an int is held at 2147483647
    // and then fails the range check.
    const struct
    {
        QString pattern;
        const char* error;
    } examples[] = {
        {"0 0 0 * * ?", "Value 0 out of range [1;31]"},
        {"0 0 1 * * ?", "Unexpected character ?"},
        {"1 2 3", "Wrong number of fields: expected 6, got 3"},
        {"5-3 * * * * *", "Invalid range: end is before start at "},
        {"* * *\n* * *", "'\n' is an invalid field separator."},
        {"99999999999999999999 * * * * *", "Value 2147483647 out of range [0;59]"},
        {"x * * * * *", "Unexpected character x"},
        {"- * * * * *", "Syntax error at -: range has no beginning"},
        {"*-5 * * * * *", "Syntax error: expected an interger at -5"},
        {"5- * * * * *", " contains an invalid integer"},
        {"*/0 * * * * *", "A step can't be 0"},
        {"/5 * * * * *", "Unexpected character /"},
        {"1,,2 * * * * *", "Unexpected character ,"},
        {"1,/2 * * * * *", "Unexpected character /"},
        {"* * * * * *" + QString(100'000, ' ') + QString(100'000, '/'), "The expression is too long"},
    };
    for (const auto& example : examples) {
        const WqQCron cron(example.pattern);
        EXPECT_FALSE(cron.isValid()) << example.pattern.left(40).toStdString();
        EXPECT_EQ(cron.error(), example.error);
        // Callers may go on using a pattern that failed to parse: it has no next moment and
        // doesn't match the present one.
        EXPECT_FALSE(cron.next().isValid());
        EXPECT_FALSE(cron.match(QDateTime::currentDateTime()));
    }
}

/// A text from the server may ask for what never comes.
TEST(Cron, givesUpOnWhatNeverComes)
{
    const QString patterns[] = {
        "0 0 31 4 * *",      "0 0 30 2 * *",         "5/10 * * * * *",
        "* * */31/30 * * *", "1/59/58/57 * * * * *", "0 0 F 2 * *",
        "* * * * * 1",       "* * F/31/30/29 * * *", "*" + QString("/59").repeated(160) + " 5/7 * * * *"};
    for (const QString& pattern : patterns) {
        // The limit is one second by std::clock() and covers the parsing as well as the search.
        const std::clock_t begin = std::clock();
        const WqQCron cron(pattern);
        EXPECT_EQ(cron.error(), "") << pattern.toStdString();
        EXPECT_FALSE(cron.next().isValid()) << pattern.toStdString();
        EXPECT_LT(std::clock() - begin, CLOCKS_PER_SEC) << pattern.toStdString();
    }
}

TEST(Cron, goesWithTheClock)
{
    const TimeZone here("Europe/Berlin");
    // 02:30 doesn't exist on the 31st.
    EXPECT_EQ(WqQCron("30 2 * * * *").next(moment("2024-03-30 12:00:00")), moment("2024-04-01 02:30:00"));
    // The night between loses an hour, so the result is 22 hours away, not 23; adding a fixed
    // length of time would miss it.
    EXPECT_EQ(WqQCron("0 12 * * * *").next(moment("2024-03-30 13:00:00")), moment("2024-03-31 12:00:00"));
    // 02:30 comes twice on the 27th; this is between the two, in the second hour.
    const QDateTime second = QDateTime::fromSecsSinceEpoch(moment("2024-10-27 03:00:00").toSecsSinceEpoch() - 3540);
    // The start is 3540 seconds before 03:00, the later 02:01, and the expected moment 1800
    // before, the later 02:30. Seconds since the epoch are compared because the local time 02:30
    // names both.
    EXPECT_EQ(WqQCron("30 2 * * * *").next(second).toSecsSinceEpoch(),
              moment("2024-10-27 03:00:00").toSecsSinceEpoch() - 1800);
}

TEST(Recurrence, isBuiltAndReadBack)
{
    const struct
    {
        QString pattern;
        const char* kind; ///< null when it isn't recognised
        // The day of the month, or the number of the week in the month, where 5 means the last; -1
        // when there is neither.
        int number;
        // Counted from 0 for Sunday, while the pattern counts from 1: "2,4" is Monday and
        // Wednesday, read back as 1 and 3. A weekday that can't be used becomes -1, which no day
        // meets.
        QVector<int> weekdays;
        int firstInMay; ///< 2024; 0 for no day
        const char* description;
    } examples[] = {
        {WqQCron::buildPatternPerDay(1, 2), "by day", -1, {}, 1, " everyday"},
        {WqQCron::buildPatternPerWeek(1, 2, 1, {"2", "4"}), "by week", -1, {1, 3}, 1, " every weekMON,WED"},
        {WqQCron::buildPatternPerWeek(1, 2, 1, {"1"}), "by week", -1, {0}, 5, " every weekSUN"},
        {WqQCron::buildPatternPerMonth(1, 2, 15), "by month", 15, {}, 15, " every month 15 day_r"},
        {WqQCron::buildPatternPerMonth(1, 2, 2, 3), "by month", 2, {2}, 14, " every month secondweekweekTUE"},
        {WqQCron::buildPatternPerMonth(1, 2, 5, 6), "by month", 5, {5}, 31, " every month the last oneweekweekFRI"},
        {"0 0 0 L * ?", nullptr, -1, {}, 1, " every month L day_r"},
        {"0 0 0 * * 2", nullptr, -1, {}, 1, " every weekMON"},
        {"0 0 0 ? * ?", "by week", -1, {-1}, 0, " every month ? day_r"},
        {"0 0 0 ? * -2147483648#9", "by month", 9, {-1}, 0, " every month weekweek"},
        {"0 0  0 * * ?", nullptr, -1, {}, 1, nullptr},
        {"0 0 0 * *", nullptr, -1, {}, 1, nullptr},
        {"", nullptr, -1, {}, 1, nullptr},
    };
    const qint64 start = moment("2024-05-01 00:00:00").toMSecsSinceEpoch();
    const qint64 end = moment("2024-12-31 00:00:00").toMSecsSinceEpoch();
    for (const auto& example : examples) {
        const WqQCron cron(example.pattern);
        const WqQCron::CronDescribe found = cron.cronToStruct();
        EXPECT_EQ(found.recognised, example.kind != nullptr) << example.pattern.toStdString();
        EXPECT_EQ(found.kind, example.kind);
        EXPECT_EQ(found.number, example.number);
        EXPECT_EQ(found.weekdays, example.weekdays);
        QDate day(2024, 5, 1);
        // Tries the days of May in turn; leaving the month means that none fits. 3#2, the second
        // Tuesday, stops at the 14th. A pattern that isn't recognised stops at once on the 1st.
        while (day.month() == 5 && !found.meetsOn(day)) {
            day = day.addDays(1);
        }
        EXPECT_EQ(day.month() == 5 ? day.day() : 0, example.firstInMay) << example.pattern.toStdString();
        EXPECT_EQ(cron.cronToHumanReadableDate(start, end, 0, 0),
                  example.description ? QString("from2024/05/01to2024/12/31") + example.description : QString());
    }
    EXPECT_EQ(examples[0].pattern, "0 0 0 * * ?");
    EXPECT_EQ(examples[1].pattern, "0 0 0 ? * 2,4");
    EXPECT_EQ(examples[3].pattern, "0 0 0 15 * ?");
    EXPECT_EQ(examples[4].pattern, "0 0 0 ? * 3#2");
    EXPECT_EQ(examples[5].pattern, "0 0 0 ? * 6L");
}

TEST(Recurrence, tellsTheTime)
{
    const TimeZone here("Asia/Shanghai");
    const qint64 start = moment("2024-05-10 23:30:00").toMSecsSinceEpoch();
    const qint64 far = std::numeric_limits<qint64>::max();
    // The end is the start plus 3'600'000 ms, one hour, and passes midnight without a date.
    EXPECT_EQ(WqQCron("").cronToHumanReadableTime(0, 0, start, 3'600'000), "23:30-00:30");
    // far is the largest qint64, so adding a duration to it would overflow. No result is compared;
    // the call has just to return.
    WqQCron("0 0 0 * * ?").cronToHumanReadable(-far, far, far, far); // Whatever the server sends.
}

} // namespace
