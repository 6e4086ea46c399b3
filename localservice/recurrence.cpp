#include "recurrence.h"

#include <array>
#include <ctime>
#include <sstream>

namespace {

constexpr int MOST_DAYS = 366;
constexpr std::int64_t DAY = 24 * 60 * 60 * 1000;

std::tm calendarOf(std::int64_t time)
{
    const std::time_t seconds = time / 1000;
    std::tm day = {};
    localtime_r(&seconds, &day);
    return day;
}

/// The moment at which the clock shows this time, so many days later.
std::int64_t momentOf(std::tm day, int daysLater, std::int64_t timeOfDay)
{
    const auto seconds = static_cast<int>(timeOfDay % DAY / 1000);
    day.tm_mday += daysLater;
    day.tm_hour = seconds / 3600;
    day.tm_min = seconds / 60 % 60;
    day.tm_sec = seconds % 60;
    day.tm_isdst = -1;
    return std::mktime(&day) * std::int64_t(1000);
}

bool isWeekday(const std::string& weekdays, const std::tm& day)
{
    const std::string number = std::to_string(day.tm_wday + 1);
    const bool isLast = calendarOf(momentOf(day, 7, DAY / 2)).tm_mon != day.tm_mon;
    std::istringstream list(weekdays);
    for (std::string entry; std::getline(list, entry, ',');) {
        if (entry == number || entry == number + "#" + std::to_string((day.tm_mday + 6) / 7) ||
            (isLast && entry == number + "L")) {
            return true;
        }
    }
    return false;
}

} // namespace

std::vector<Span> occurrenceTimes(const Recurrence& recurrence)
{
    std::array<std::string, 6> fields;
    std::istringstream pattern(recurrence.cron);
    for (std::string& field : fields) {
        pattern >> field;
    }
    const std::string& dayOfMonth = fields[3];
    const std::tm first = calendarOf(recurrence.firstDay);
    std::vector<Span> times;
    for (int days = 0; days < MOST_DAYS && momentOf(first, days, 0) <= recurrence.lastDay; ++days) {
        const std::tm day = calendarOf(momentOf(first, days, DAY / 2));
        if (dayOfMonth == "*" || dayOfMonth == std::to_string(day.tm_mday) || isWeekday(fields[5], day)) {
            const std::int64_t start = momentOf(day, 0, recurrence.timeOfDay);
            times.push_back({start, start + recurrence.duration});
        }
    }
    return times;
}

std::int64_t localMidnight(std::int64_t time)
{
    return momentOf(calendarOf(time), 0, 0);
}

std::string localDay(std::int64_t time)
{
    const std::tm day = calendarOf(time);
    return std::to_string((day.tm_year + std::int64_t(1900)) * 10000 + (day.tm_mon + 1) * 100 + day.tm_mday);
}
