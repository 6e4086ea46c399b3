// The recurrence of meetings: texts such as "0 0 0 ? * 2,4", which are built and read as they stand.

#include "tools/wqcron/wqqcron.h"

#include "tools/wqdateconvertor.h"

#include <QCoreApplication>
#include <QDebug>
#include <QStringList>

namespace {

constexpr int LAST_OF_MONTH = 5;

QString translated(const char* text)
{
    return QCoreApplication::translate("QObject", text);
}

/// The two parts of a text that say something.
struct Days
{
    explicit Days(const QString& pattern)
        : parts(pattern.split(' '))
        , ofMonth(parts.value(3))
        , ofWeek(parts.value(5))
    {
    }
    bool isNth() const { return ofWeek.contains('#'); }
    bool isLast() const { return !isNth() && ofWeek.contains('L'); }
    /// Before the mark of the n-th or last weekday.
    QString weekday() const { return ofWeek.section(isNth() ? '#' : 'L', 0, 0); }
    /// 0 is Sunday; -1 for what is no weekday at all.
    static int indexOf(const QString& weekday) { return qMax(weekday.toInt(), 0) - 1; }
    int week() const { return isNth() ? ofWeek.section('#', -1).toInt() : LAST_OF_MONTH; }

    QStringList parts;
    QString ofMonth;
    QString ofWeek;
};

QString weekdayNames(const QString& numbers)
{
    QStringList names;
    for (const QString& number : numbers.split(',')) {
        names += WqDateConvertor::Instance()->number2DayOfWeek(number);
    }
    return names.join(WqQCron::tr(","));
}

/// A time from outside, within what can be reckoned with.
qint64 bounded(qint64 time)
{
    constexpr qint64 FAR_AWAY = 1'000'000'000'000'000;
    return qBound(-FAR_AWAY, time, FAR_AWAY);
}

QString localText(qint64 moment, const char* format)
{
    return QDateTime::fromMSecsSinceEpoch(bounded(moment)).toString(format);
}

} // namespace

QString WqQCron::buildPatternPerDay(qint64, qint64)
{
    return "0 0 0 * * ?";
}

QString WqQCron::buildPatternPerWeek(qint64, qint64, int, const QStringList& weekdays)
{
    return "0 0 0 ? * " + weekdays.join(',');
}

QString WqQCron::buildPatternPerMonth(qint64, qint64, int day)
{
    return QString("0 0 0 %1 * ?").arg(day);
}

QString WqQCron::buildPatternPerMonth(qint64, qint64, int week, int weekday)
{
    const QString pattern = QString("0 0 0 ? * %1").arg(weekday);
    return pattern + (week < LAST_OF_MONTH ? '#' + QString::number(week) : QString('L'));
}

bool WqQCron::checkValid() const
{
    return m_pattern.count(' ') == 5;
}

WqQCron::CronDescribe WqQCron::cronToStruct() const
{
    CronDescribe found;
    if (!checkValid()) {
        return found;
    }
    const Days days(m_pattern);
    const bool isWeekly = days.ofMonth == "?";
    if (days.ofMonth == "*" && days.ofWeek == "?") {
        found.kind = translated("by day");
    } else if (isWeekly && !days.isNth() && !days.isLast()) {
        found.kind = translated("by week");
        for (const QString& number : days.ofWeek.split(',')) {
            found.weekdays += Days::indexOf(number);
        }
    } else if (days.ofMonth.toInt() != 0 && days.ofWeek == "?") {
        found.kind = translated("by month");
        found.number = days.ofMonth.toInt();
    } else if (isWeekly) {
        found.kind = translated("by month");
        found.number = days.week();
        found.weekdays += Days::indexOf(days.weekday());
    } else {
        return found;
    }
    found.recognised = true;
    return found;
}

bool WqQCron::CronDescribe::meetsOn(const QDate& day) const
{
    const bool isWeekday = weekdays.isEmpty() || weekdays.contains(day.dayOfWeek() % 7);
    if (!recognised || number < 0) {
        return !recognised || isWeekday;
    }
    if (weekdays.isEmpty()) {
        return day.day() == number;
    }
    const bool isLast = day.day() + 7 > day.daysInMonth();
    return isWeekday && (number < LAST_OF_MONTH ? (day.day() + 6) / 7 == number : isLast);
}

QString WqQCron::cronToHumanReadableTime(qint64, qint64, qint64 start, qint64 duration) const
{
    return localText(start, "hh:mm") + '-' + localText(bounded(start) + bounded(duration), "hh:mm");
}

QString WqQCron::cronToHumanReadableDate(qint64 recurrenceStart, qint64 recurrenceEnd, qint64, qint64) const
{
    const Days days(m_pattern);
    if (!checkValid() || days.parts.contains("")) {
        qDebug() << "cron:" << m_pattern;
        return {};
    }
    QString description;
    if (days.ofWeek == "?") {
        description =
            days.ofMonth == "*" ? tr(" everyday") : tr(" every month ") + days.ofMonth + ' ' + translated("day_r");
    } else if (days.isNth() || days.isLast()) {
        const WqDateConvertor* dates = WqDateConvertor::Instance();
        description = tr(" every month ") +
                      (days.isNth() ? dates->number2Order(days.week()) : translated("the last one")) +
                      translated("weekweek") + dates->number2DayOfWeek(days.weekday());
    } else {
        description = tr(" every week") + weekdayNames(days.ofWeek);
    }
    return tr("from") + localText(recurrenceStart, "yyyy/MM/dd") + tr("to") + localText(recurrenceEnd, "yyyy/MM/dd") +
           description;
}

QString WqQCron::cronToHumanReadable(qint64 recurrenceStart, qint64 recurrenceEnd, qint64 start, qint64 duration) const
{
    return cronToHumanReadableTime(recurrenceStart, recurrenceEnd, start, duration) + ' ' +
           cronToHumanReadableDate(recurrenceStart, recurrenceEnd, start, duration);
}
