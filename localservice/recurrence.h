#pragma once

#include <cstdint>
#include <string>
#include <vector>

/// Milliseconds since 1970.
struct Span
{
    std::int64_t start = 0;
    std::int64_t end = 0;

    bool overlaps(const Span& other) const { return start < other.end && other.start < end; }
};

// A time zone is named as in "Europe/Berlin"; without a name, or under an unknown one, it is this computer's.

/// When a series meets.
struct Recurrence
{
    std::string cron; ///< "0 0 0 DAY * WEEKDAYS": "*", "15" or "?"; "2,4", "3#2", "6L" or "?", with Sunday as 1
    std::int64_t firstDay = 0;
    std::int64_t lastDay = 0;
    std::int64_t timeOfDay = 0; ///< as the clock shows it, also on a day when the clocks change
    std::int64_t duration = 0;
    std::string timeZone = {};
};

/// In their order, for a year at most. None for a pattern that can't be read.
std::vector<Span> occurrenceTimes(const Recurrence& recurrence);

std::int64_t localMidnight(std::int64_t time, const std::string& timeZone = {});

/// "20240304"
std::string localDay(std::int64_t time, const std::string& timeZone = {});

/// "2024-03-04 10:00 (GMT+01:00)"
std::string localTime(std::int64_t time, const std::string& timeZone = {});
