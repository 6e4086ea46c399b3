/*
 * Lists a year's holidays from fixed dates and from distances to Easter Sunday; the other lookups
 * search that list.
 */
#include "tools/wqcron/holiday.h"

#include <algorithm>

QList<QDate> Holiday::yearsHolidays(int year)
{
    const QDate sunday = easter(year);
    // In 2024 Easter is 31 March, so the movable days are 1 April, 9 May and 20 May.
    return {QDate(year, 1, 1),  sunday.addDays(1),   sunday.addDays(39), sunday.addDays(50),
            QDate(year, 5, 1),  QDate(year, 5, 8),   QDate(year, 7, 14), QDate(year, 8, 15),
            QDate(year, 11, 1), QDate(year, 11, 11), QDate(year, 12, 25)};
}

/// Knuth, The Art of Computer Programming, volume 1, section 1.3.2, exercise 14.
QDate Holiday::easter(int year)
{
    const int goldenNumber = year % 19 + 1;
    const int century = year / 100 + 1;
    const int leapYearsLeftOut = 3 * century / 4 - 12;
    const int moonCorrection = (8 * century + 5) / 25 - 5;
    const int sunday = 5 * year / 4 - leapYearsLeftOut - 10;
    int epact = (11 * goldenNumber + 20 + moonCorrection - leapYearsLeftOut) % 30;
    // The remainder of a negative number is negative in C++.
    if (epact < 0) {
        epact += 30;
    }
    if ((epact == 25 && goldenNumber > 11) || epact == 24) {
        ++epact;
    }
    int day = 44 - epact;
    if (day < 21) {
        day += 30;
    }
    // Goes to the Sunday after the full moon, 1 to 7 days on. For 2024 the epact is 19, the moon's
    // day 25 and the Sunday 31; a day of 32 would be 1 April.
    day += 7 - (sunday + day) % 7;
    return QDate(year, 3, 1).addDays(day - 1);
}

bool Holiday::isHoliday(const QDate& date)
{
    return yearsHolidays(date.year()).contains(date);
}

QDate Holiday::next(const QDate& date)
{
    // The next New Year's Day makes sure that a date after Christmas finds something, so the
    // iterator below can be dereferenced.
    QList<QDate> days = yearsHolidays(date.year()) << QDate(date.year() + 1, 1, 1);
    std::sort(days.begin(), days.end());
    return *std::upper_bound(days.begin(), days.end(), date);
}
