/*
 * Works out when a recurring conference takes place, and shows moments by the calendar of a time
 * zone. The walk over the days and the formatting both go through a clock that wraps an ICU
 * calendar, so an occurrence keeps its local time of day when summer time begins or ends. Each
 * function makes its own clock, because asking one changes its calendar.
 */
#include "recurrence.h"

#include <array>
#include <memory>
#include <sstream>
#include <unicode/gregocal.h>
#include <unicode/smpdtfmt.h>

namespace {

// Ends the walk over the days even if the last day is far off.
constexpr int MOST_DAYS = 366;
constexpr std::int64_t DAY = 24 * 60 * 60 * 1000;

struct Date
{
    int year;
    int month; ///< from 0
    int day;
    int weekday; ///< from 1, which is Sunday
};

/// What the clocks and calendars of a time zone show.
class Clock
{
public:
    explicit Clock(const std::string& timeZone)
        : m_calendar(zoneOf(timeZone), m_error)
    {
    }

    Date dateOf(std::int64_t time)
    {
        m_calendar.setTime(double(time), m_error);
        return {get(UCAL_YEAR), get(UCAL_MONTH), get(UCAL_DATE), get(UCAL_DAY_OF_WEEK)};
    }

    /// The moment at which the clock shows this time, so many days later.
    std::int64_t momentOf(const Date& date, int daysLater, std::int64_t timeOfDay)
    {
        // Only the part within a day counts, so a full timestamp does as well: one day and
        // 34200000 milliseconds give 9:30:00.
        const auto seconds = static_cast<int>(timeOfDay % DAY / 1000);
        // Clears what an earlier call has left, milliseconds included. The calendar carries a day
        // beyond the end of the month over, so January 31 and one day more is February 1.
        m_calendar.clear();
        m_calendar.set(date.year, date.month, date.day + daysLater, seconds / 3600, seconds / 60 % 60, seconds % 60);
        return std::int64_t(m_calendar.getTime(m_error));
    }

    std::string format(std::int64_t time, const char* pattern)
    {
        icu::SimpleDateFormat format(pattern, icu::Locale::getEnglish(), m_error);
        format.setTimeZone(m_calendar.getTimeZone());
        icu::UnicodeString text;
        std::string bytes;
        return format.format(double(time), text).toUTF8String(bytes);
    }

private:
    /// The calendar owns it.
    static icu::TimeZone* zoneOf(const std::string& name)
    {
        std::unique_ptr<icu::TimeZone> zone(icu::TimeZone::createTimeZone(icu::UnicodeString::fromUTF8(name)));
        // ICU answers an unknown name with its unknown zone; the clock then follows the zone of
        // the host.
        return *zone == icu::TimeZone::getUnknown() ? icu::TimeZone::detectHostTimeZone() : zone.release();
    }

    int get(UCalendarDateFields field) { return m_calendar.get(field, m_error); }

    // Must stay before the calendar, whose constructor already writes to it.
    UErrorCode m_error = U_ZERO_ERROR;
    icu::GregorianCalendar m_calendar;
};

bool isWeekday(const std::string& weekdays, const Date& date, Clock& clock)
{
    const std::string number = std::to_string(date.weekday);
    // It is the last such weekday if a week later is another month.
    const bool isLast = clock.dateOf(clock.momentOf(date, 7, DAY / 2)).month != date.month;
    std::istringstream list(weekdays);
    for (std::string entry; std::getline(list, entry, ',');) {
        // For a Tuesday, "3" means every one, "3#2" the second of the month and "3L" the last.
        // Days 8 to 14 give 2, as (8 + 6) / 7 and (14 + 6) / 7 both do in whole numbers.
        if (entry == number || entry == number + "#" + std::to_string((date.day + 6) / 7) ||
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
    // Fields that the pattern lacks stay empty and match no day. Only the fourth and the sixth are
    // used; the time of day comes from the recurrence.
    for (std::string& field : fields) {
        pattern >> field;
    }
    const std::string& dayOfMonth = fields[3];
    Clock clock(recurrence.timeZone);
    const Date first = clock.dateOf(recurrence.firstDay);
    std::vector<Span> times;
    for (int days = 0; days < MOST_DAYS && clock.momentOf(first, days, 0) <= recurrence.lastDay; ++days) {
        // Noon is far enough from midnight that a change of the clocks can't shift the date.
        const Date date = clock.dateOf(clock.momentOf(first, days, DAY / 2));
        if (dayOfMonth == "*" || dayOfMonth == std::to_string(date.day) || isWeekday(fields[5], date, clock)) {
            const std::int64_t start = clock.momentOf(date, 0, recurrence.timeOfDay);
            times.push_back({start, start + recurrence.duration});
        }
    }
    return times;
}

std::int64_t localMidnight(std::int64_t time, const std::string& timeZone)
{
    Clock clock(timeZone);
    return clock.momentOf(clock.dateOf(time), 0, 0);
}

std::string localDay(std::int64_t time, const std::string& timeZone)
{
    return Clock(timeZone).format(time, "yyyyMMdd");
}

std::string localTime(std::int64_t time, const std::string& timeZone)
{
    return Clock(timeZone).format(time, "yyyy-MM-dd HH:mm (ZZZZ)");
}
