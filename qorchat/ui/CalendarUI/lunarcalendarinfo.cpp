/*
 * Turns a Gregorian date into the texts of the Chinese calendar by looking them up in packed
 * tables: one code a year for the New Year and the lengths of the lunar months, one code a month
 * for the two solar terms. getLunarCalendarInfo gathers all parts of a date, getLunarInfo joins
 * the wanted ones into one string, and the three shortcuts at the end only choose the parts. Dates
 * outside the tables are turned away before a lookup.
 */
#include "ui/CalendarUI/lunarcalendarinfo.h"

#include "ui/CalendarUI/lunartables.h"

#include <algorithm>
#include <optional>
#include <QDate>

namespace {

constexpr int FIRST_TERM_YEAR = 1970;
/// The cycle of sixty years began anew.
constexpr int CYCLE_START = 1924;

// The Chinese calendar's own names, which are the same in every language.
constexpr const char* DAY_NAMES[] = {"*",    "初一", "初二", "初三", "初四", "初五", "初六", "初七",
                                     "初八", "初九", "初十", "十一", "十二", "十三", "十四", "十五",
                                     "十六", "十七", "十八", "十九", "二十", "廿一", "廿二", "廿三",
                                     "廿四", "廿五", "廿六", "廿七", "廿八", "廿九", "三十"};
// The star fills index 0 here and in the days' names, so that numbers counted from 1 serve as
// indexes.
constexpr const char* MONTH_NAMES[] = {"*",    "正月", "二月", "三月", "四月", "五月", "六月",
                                       "七月", "八月", "九月", "十月", "冬月", "腊月"};
// Two terms for each month, beginning with January.
constexpr const char* TERM_NAMES[] = {"小寒", "大寒", "立春", "雨水", "惊蛰", "春分", "清明", "谷雨",
                                      "立夏", "小满", "芒种", "夏至", "小暑", "大暑", "立秋", "处暑",
                                      "白露", "秋分", "寒露", "霜降", "立冬", "小雪", "大雪", "冬至"};
constexpr const char* STEM_NAMES[] = {"甲", "乙", "丙", "丁", "戊", "己", "庚", "辛", "壬", "癸"};
constexpr const char* BRANCH_NAMES[] = {"子", "丑", "寅", "卯", "辰", "巳", "午", "未", "申", "酉", "戌", "亥"};
constexpr const char* ZODIAC_NAMES[] = {"鼠", "牛", "虎", "兔", "龙", "蛇", "马", "羊", "猴", "鸡", "狗", "猪"};

struct NamedDay
{
    int month;
    int day;
    const char* name;
};

constexpr NamedDay HOLIDAYS[] = {
    {1, 1, "元旦"},        {2, 14, "情人节"},      {3, 3, "爱耳日"},     {3, 5, "志愿者服务日"},
    {3, 8, "妇女节"},      {3, 9, "保护母亲河"},   {3, 12, "植树节"},    {3, 15, "消费者权益日"},
    {4, 1, "愚人节"},      {5, 1, "劳动节"},       {5, 4, "青年节"},     {6, 1, "儿童节"},
    {6, 6, "全国爱眼日"},  {7, 1, "建党节"},       {7, 7, "抗战纪念日"}, {8, 1, "建军节"},
    {9, 10, "教师节"},     {9, 16, "脑健康日"},    {9, 20, "爱牙日"},    {10, 1, "国庆节"},
    {10, 10, "高血压日"},  {10, 28, "男性健康日"}, {11, 8, "记者节"},    {11, 9, "消防宣传日"},
    {12, 4, "法制宣传日"}, {12, 24, "平安夜"},     {12, 25, "圣诞节"},
};

constexpr NamedDay FESTIVALS[] = {
    {1, 1, "春节"},    {1, 15, "元宵节"}, {2, 2, "龙抬头"},  {5, 5, "端午节"}, {7, 7, "七夕节"},
    {8, 15, "中秋节"}, {9, 9, "重阳节"},  {12, 8, "腊八节"}, {12, 30, "除夕"},
};

template<std::size_t Size>
QString nameIn(const NamedDay (&days)[Size], int month, int day)
{
    const auto* found =
        std::find_if(days, days + Size, [&](const NamedDay& one) { return one.month == month && one.day == day; });
    // A day without an entry gives an empty string.
    return found == days + Size ? QString() : found->name;
}

bool isMonth(int month)
{
    return month >= 1 && month <= 12;
}

struct LunarDate
{
    int year;
    int month;
    bool isLeapMonth;
    int day;
};

// The year isn't checked: it must lie in the table, from FIRST_YEAR on.
int codeOf(int year)
{
    return YEAR_CODES[year - LunarCalendarInfo::FIRST_YEAR];
}

QDate newYearOf(int year)
{
    // Bits 5 and 6 hold the month, the lowest five the day: 0x45 at the end of a code gives month
    // 2 and day 5, the 5th of February.
    return {year, codeOf(year) >> 5 & 3, codeOf(year) & 0x1f};
}

/// Nothing before the first New Year of the table.
std::optional<LunarDate> lunarDateOf(const QDate& date)
{
    // Days before the New Year still belong to the lunar year before. In the table's first year
    // that one has no code, hence the test below.
    const int year = date < newYearOf(date.year()) ? date.year() - 1 : date.year();
    if (year < LunarCalendarInfo::FIRST_YEAR) {
        return std::nullopt;
    }
    // Bit 19 stands for the year's first month and bit 7 for a thirteenth; a set bit means 30
    // days, a clear one 29.
    const auto lengthAt = [&](int position) { return 29 + (codeOf(year) >> (19 - position) & 1); };
    int days = int(newYearOf(year).daysTo(date));
    int position = 0;
    // Takes off whole months until the rest lies within one. With 45 days since the New Year and a
    // first month of 30, 15 remain at position 1, which is the 16th day of the second month.
    while (days >= lengthAt(position)) {
        days -= lengthAt(position++);
    }
    // The bits from 20 up name the month that is repeated, with 0 for none. If that is 4,
    // positions 0 to 3 are months 1 to 4, position 4 is the leap fourth month, and from position 5
    // on the number equals the position.
    const int leapMonth = codeOf(year) >> 20;
    const bool isFromLeap = leapMonth != 0 && position >= leapMonth;
    return LunarDate{year, isFromLeap ? position : position + 1, isFromLeap && position == leapMonth, days + 1};
}

} // namespace

LunarCalendarInfo* LunarCalendarInfo::Instance()
{
    static LunarCalendarInfo self;
    return &self;
}

bool LunarCalendarInfo::isDayName(const QString& text)
{
    return std::find(std::begin(DAY_NAMES), std::end(DAY_NAMES), text) != std::end(DAY_NAMES);
}

bool LunarCalendarInfo::isLoopYear(int year) const
{
    return (year % 4 == 0 && year % 100 != 0) || year % 400 == 0;
}

int LunarCalendarInfo::getMonthDays(int year, int month) const
{
    constexpr int DAYS[] = {31, 28, 31, 30, 31, 30, 31, 31, 30, 31, 30, 31};
    // A month outside 1 to 12 counts as 30 days.
    return isMonth(month) ? DAYS[month - 1] + int(month == 2 && isLoopYear(year)) : 30;
}

int LunarCalendarInfo::getTotalMonthDays(int year, int month) const
{
    constexpr int DAYS_BEFORE[] = {0, 31, 59, 90, 120, 151, 181, 212, 243, 273, 304, 334};
    // The days of the year before the month begins. The leap day counts only from March on.
    return isMonth(month) ? DAYS_BEFORE[month - 1] + int(month > 2 && isLoopYear(year)) : 0;
}

int LunarCalendarInfo::getFirstDayOfWeek(int year, int month) const
{
    // The weekday of the month's first day, with 0 for Sunday. For January 2024: 2024 + 505 - 20 +
    // 5 + 0 = 2514, which leaves 1, a Monday.
    return (year + (year - 1) / 4 - (year - 1) / 100 + (year - 1) / 400 + getTotalMonthDays(year, month)) % 7;
}

QString LunarCalendarInfo::getHoliday(int month, int day) const
{
    return nameIn(HOLIDAYS, month, day);
}

QString LunarCalendarInfo::getSolarTerms(int year, int month, int day) const
{
    if (year < FIRST_TERM_YEAR || year > LAST_YEAR || !isMonth(month)) {
        return {};
    }
    // Twelve codes a year from January 1970 on: March 1971 is at 12 + 3 - 1 = 14.
    const int code = TERM_CODES[(year - FIRST_TERM_YEAR) * 12 + month - 1];
    // The upper four bits count back from the 15th to the month's first term, the lower four count
    // on from it to the second. A code of 0x96 puts them on the 6th and the 21st.
    if (day == 15 - (code >> 4)) {
        return TERM_NAMES[2 * month - 2];
    }
    return day == 15 + (code & 0xf) ? TERM_NAMES[2 * month - 1] : QString();
}

QString LunarCalendarInfo::getLunarFestival(int month, int day) const
{
    return nameIn(FESTIVALS, month, day);
}

QString LunarCalendarInfo::getLunarYear(int year) const
{
    if (year <= CYCLE_START) {
        return {};
    }
    const int count = year - CYCLE_START;
    // Stem and branch move on together, so a pair returns after 60 years. 2024 is 100 years on:
    // stem 0 and branch 4 give 甲辰, with 龙 as the animal.
    return QString(STEM_NAMES[count % 10]) + BRANCH_NAMES[count % 12] + ZODIAC_NAMES[count % 12];
}

void LunarCalendarInfo::getLunarCalendarInfo(int year, int month, int day, QString& holiday, QString& solarTerm,
                                             QString& lunarFestival, QString& lunarYear, QString& lunarMonth,
                                             QString& lunarDay) const
{
    // Leaves the caller's strings as they were, so they should be empty beforehand.
    if (year < FIRST_YEAR || year > LAST_YEAR || !isMonth(month) || day < 1 || day > 31) {
        return;
    }
    holiday = getHoliday(month, day);
    solarTerm = getSolarTerms(year, month, day);
    // A day past the month's end counts on into the next.
    const std::optional<LunarDate> lunar = lunarDateOf(QDate(year, month, 1).addDays(day - 1));
    // Before the first New Year of the table only the lunar parts are emptied; the holiday and the
    // solar term stay.
    if (!lunar) {
        lunarFestival = lunarYear = lunarMonth = lunarDay = QString();
        return;
    }
    lunarFestival = getLunarFestival(lunar->month, lunar->day);
    lunarYear = getLunarYear(lunar->year);
    lunarMonth = QString(lunar->isLeapMonth ? "闰" : "") + MONTH_NAMES[lunar->month];
    lunarDay = DAY_NAMES[lunar->day];
}

QString LunarCalendarInfo::getLunarInfo(int year, int month, int day, bool withYear, bool withMonth, bool withDay) const
{
    QString holiday, solarTerm, festival, lunarYear, lunarMonth, dayText;
    getLunarCalendarInfo(year, month, day, holiday, solarTerm, festival, lunarYear, lunarMonth, dayText);
    // The last name found wins, so a festival goes before a solar term, that before a holiday, and
    // each before the plain day. The 1st of October 2020 was also the 15th of the eighth month and
    // therefore reads 中秋节, not 国庆节.
    for (const QString& name : {holiday, solarTerm, festival}) {
        dayText = name.isEmpty() ? dayText : name;
    }
    return (withYear ? lunarYear + "年" : QString()) + (withMonth ? lunarMonth : QString()) +
           (withDay ? dayText : QString());
}

QString LunarCalendarInfo::getLunarYearMonthDay(int year, int month, int day) const
{
    return getLunarInfo(year, month, day, true, true, true);
}

QString LunarCalendarInfo::getLunarMonthDay(int year, int month, int day) const
{
    return getLunarInfo(year, month, day, false, true, true);
}

// On a special day this gives its name instead of the lunar day, as do the two methods above.
QString LunarCalendarInfo::getLunarDay(int year, int month, int day) const
{
    return getLunarInfo(year, month, day, false, false, true);
}
