#pragma once

#include <QDate>
#include <QList>

/// The public holidays of France.
class Holiday
{
public:
    static QList<QDate> yearsHolidays(int year);
    static QDate easter(int year);
    static bool isHoliday(const QDate& date);
    /// The first holiday after the date.
    static QDate next(const QDate& date);
};
