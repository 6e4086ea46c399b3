/*
 * Checks the conversion of dates to timestamps and the list of time zones. The tests move the
 * process to other zones by a TimeZone object in the loop and then ask the shared convertor or the
 * system information, whose answers depend on the local zone.
 */
#include "common/wqconfigmgr.h"
#include "common/wqsysteminfo.h"
#include "support/session.h"
#include "support/timezone.h"
#include "tools/wqdateconvertor.h"

#include <gmock/gmock.h>

namespace {

constexpr qint64 HOUR_MS = 3'600'000;

TEST(Dates, daysBeginWhereClocksChange)
{
    const struct
    {
        const char* zone;
        QDate date;
        int begins; ///< the hour that the clock shows then
        int hours;
    } days[] = {{"Europe/Berlin", {2024, 5, 10}, 0, 24},
                {"Europe/Berlin", {2024, 3, 31}, 0, 23},
                {"Europe/Berlin", {2024, 10, 27}, 0, 25},
                {"America/Sao_Paulo", {2018, 11, 4}, 1, 23}}; // There was no midnight.
    const WqDateConvertor* dates = WqDateConvertor::Instance();
    for (const auto& day : days) {
        const TimeZone here(day.zone);
        // The first and the last day are the same, so the period must run from the start of this
        // day to the start of the next.
        const auto [start, end] = dates->period2timeStamp(day.date, day.date, WqDateConvertor::WholeDays);
        EXPECT_EQ(end - start, day.hours * HOUR_MS) << day.zone << day.date.toString().toStdString();
        EXPECT_EQ(QDateTime::fromMSecsSinceEpoch(start), QDateTime(day.date, QTime(day.begins, 0)));
        EXPECT_EQ(start, dates->getTimeStampStartOfday(day.date));
    }
    EXPECT_EQ(dates->period2timeStamp({2024, 5, 10}, {2024, 5, 10}, 2), qMakePair(qint64(-1), qint64(-1)));
}

TEST(Dates, offersFullHours)
{
    const WqDateConvertor* dates = WqDateConvertor::Instance();
    EXPECT_EQ(dates->nextOClock(QTime(9, 30)), QTime(10, 0));
    EXPECT_EQ(dates->nextOClock(QTime(22, 59)), QTime(23, 0));
    // The hour wraps around without a sign that it belongs to the next day. An invalid time gives
    // midnight as well, so the result doesn't tell the two apart.
    EXPECT_EQ(dates->nextOClock(QTime(23, 15)), QTime(0, 0));
    EXPECT_EQ(dates->nextOClock(QTime()), QTime(0, 0));
}

/// The dialogs look the computer's own zone up by its identifier.
TEST(TimeZones, holdTheComputersOwn)
{
    WqConfigMgr().setAppLang("0");
    // Some of these are aliases, such as Asia/Chongqing, which a list of zones may easily leave
    // out or hold under another name.
    for (const char* zone : {"Europe/Berlin", "Asia/Kolkata", "Asia/Chongqing", "Etc/UTC", "UTC"}) {
        const TimeZone here(zone);
        QVector<QPair<QString, QString>> zones;
        WqSystemInfo::Instance()->getSupportedTimeZonesListMAC(zones);
        const QString own = QDateTime::currentDateTime().timeZone().id();
        const auto isOwn = [&](const QPair<QString, QString>& entry) { return entry.first == own; };
        // Exactly one: with none, a dialog couldn't select the computer's zone, and with two the
        // choice would be ambiguous.
        EXPECT_EQ(std::count_if(zones.begin(), zones.end(), isOwn), 1) << zone << own.toStdString();
        // Tokyo has no summer time, so this label holds on whatever day the test runs.
        EXPECT_THAT(zones, testing::Contains(testing::Pair(QString("Asia/Tokyo"), QString("(UTC+09:00) Asia/Tokyo"))));
    }
    const QList<QTimeZone> sorted = WqSystemInfo::Instance()->getSupportedTimeZonesList();
    EXPECT_TRUE(std::is_sorted(sorted.begin(), sorted.end(), WqSystemInfo::compareBarData));
    EXPECT_THAT(sorted, testing::Contains(QTimeZone::utc()));
}

TEST(TimeZones, areNamedInTheClientsLanguage)
{
    WqConfigMgr().setAppLang("1");
    // The language is set by the line above and not taken from the system, so the test passes on a
    // computer in another language.
    EXPECT_TRUE(WqSystemInfo::labelOf(QTimeZone("Asia/Tokyo"), QDateTime::currentDateTime()).contains("日本"));
}

} // namespace
