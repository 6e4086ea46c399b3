#pragma once

#include "tools/wqcron/qcronfield.h"

#include <array>
#include <QDateTime>
#include <QObject>
#include <QVector>

/// A cron expression of six fields: minute, hour, day of the month, month, day of the week (1 is Monday), year. It
/// tells when the clock enters and leaves it.
///
/// The recurrence of a meeting is written in another layout, with the seconds first and Sunday as day 1. Such a text is
/// no valid expression; the operations below build and read it all the same.
class WqQCron : public QObject
{
    Q_OBJECT

public:
    /// A recurrence as it is read back.
    struct CronDescribe
    {
        bool recognised = false;
        /// The translated "by day", "by week" or "by month".
        QString kind;
        /// By month: the day, or which of the weekdays (5 is the last); else -1.
        int number = -1;
        /// 0 is Sunday. The text comes from outside: a weekday may be any number.
        QVector<int> weekdays;

        /// What isn't recognised may meet on any day.
        bool meetsOn(const QDate& day) const;
    };

    WqQCron();
    explicit WqQCron(const QString& pattern);

    QString error() const { return m_error; }

    /// Whether a moment lies in the expression.
    bool match(const QDateTime& moment) const;
    /// The first matching moment a minute or more later; invalid when there is none before the year 2100.
    QDateTime next(const QDateTime& from) const;
    QDateTime next() const { return next(QDateTime::currentDateTime()); }

    // Recurring meetings. Times are in milliseconds since the epoch; the builders don't need them.
    static QString buildPatternPerDay(qint64 start, qint64 end);
    /// The weekdays are numbers from "1" for Sunday.
    static QString buildPatternPerWeek(qint64 start, qint64 end, int interval, const QStringList& weekdays);
    static QString buildPatternPerMonth(qint64 start, qint64 end, int day);
    /// The first to fourth weekday of that kind in the month, or from 5 on the last.
    static QString buildPatternPerMonth(qint64 start, qint64 end, int week, int weekday);

    /// Whether the text has six parts.
    bool checkValid() const;
    CronDescribe cronToStruct() const;
    /// The first and last day, and on which days between.
    QString cronToHumanReadableDate(qint64 recurrenceStart, qint64 recurrenceEnd, qint64 start, qint64 duration) const;

    // Not used by the client itself.
    bool isValid() const { return m_valid; }
    /// "09:30-11:00"
    QString cronToHumanReadableTime(qint64 recurrenceStart, qint64 recurrenceEnd, qint64 start, qint64 duration) const;
    QString cronToHumanReadable(qint64 recurrenceStart, qint64 recurrenceEnd, qint64 start, qint64 duration) const;

signals:
    void activated();
    void deactivated();

private slots:
    void _checkState();

private:
    void _parsePattern(const QString& pattern);
    void _setError(const QString& error);

    bool m_valid = true;
    bool m_active = false;
    QString m_error;
    QString m_pattern;
    std::array<QCronField, 6> m_fields;
};
