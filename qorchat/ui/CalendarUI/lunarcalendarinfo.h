#pragma once

#include <QObject>

/// The Chinese calendar, and the texts that it has for a Gregorian day. Months count from 1, weekdays from Sunday as 0.
/// Where there is nothing to tell, or the tables don't reach, a text is empty.
class LunarCalendarInfo : public QObject
{
    Q_OBJECT

public:
    static constexpr int FIRST_YEAR = 1901;
    static constexpr int LAST_YEAR = 2099;

    static LunarCalendarInfo* Instance();
    /// Whether the text only names a day of the lunar month, and no festival or the like.
    static bool isDayName(const QString& text);

    bool isLoopYear(int year) const;
    /// 30 for a month that there isn't.
    int getMonthDays(int year, int month) const;
    /// The days of the year before this month.
    int getTotalMonthDays(int year, int month) const;
    int getFirstDayOfWeek(int year, int month) const;

    QString getHoliday(int month, int day) const;
    /// From 1970 on.
    QString getSolarTerms(int year, int month, int day) const;
    /// By lunar month and day.
    QString getLunarFestival(int month, int day) const;
    /// Stem, branch and animal, from 1925 on.
    QString getLunarYear(int year) const;

    /// For a date out of range the texts stay as they are.
    void getLunarCalendarInfo(int year, int month, int day, QString& holiday, QString& solarTerm,
                              QString& lunarFestival, QString& lunarYear, QString& lunarMonth, QString& lunarDay) const;
    /// A festival, else a solar term, else a holiday stands in the place of the day.
    QString getLunarInfo(int year, int month, int day, bool withYear, bool withMonth, bool withDay) const;
    QString getLunarYearMonthDay(int year, int month, int day) const;
    QString getLunarMonthDay(int year, int month, int day) const;
    QString getLunarDay(int year, int month, int day) const;
};
