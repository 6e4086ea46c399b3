#pragma once

#include <QDate>
#include <QObject>
#include <QPair>

/// Dates as the windows need them: words, ranges in milliseconds since the epoch, and full hours.
class WqDateConvertor : public QObject
{
    Q_OBJECT

public:
    enum PeriodConversionMode {
        FromNow = 0,  ///< from now for as many days as lie between the dates
        WholeDays = 1 ///< from the first date's midnight to the one that ends the last date
    };

    explicit WqDateConvertor(QObject* parent = nullptr);
    static WqDateConvertor* Instance();

    /// 0 is Sunday. Empty for other numbers than 0 to 6.
    QString number2DayOfWeek(const int& number) const;
    /// "1" is Sunday, as in the texts of recurring meetings.
    QString number2DayOfWeek(const QString& number) const;
    /// "first" to "fifth".
    QString number2Order(int number) const;

    /// (-1, -1) for any other mode.
    QPair<qint64, qint64> period2timeStamp(const QDate& first, const QDate& last, int mode) const;
    /// When the day begins here; where clocks change at midnight, that is later.
    qint64 getTimeStampStartOfday(const QDate& date) const;

    // Not used by the client itself.
    /// The next full hour; midnight from 23:00 on.
    QTime nextOClock(const QTime& time) const;
    void getThisWeek(QDate& monday, QDate& sunday) const;
};
