#include "tools/wqdateconvertor.h"

#include <QCoreApplication>
#include <QDateTime>

namespace {

constexpr qint64 DAY_MS = 24 * 60 * 60 * 1000;

template<std::size_t Size>
QString word(const char* const (&words)[Size], int index)
{
    const bool isThere = index >= 0 && index < static_cast<int>(Size);
    return isThere ? QCoreApplication::translate("QObject", words[index]) : QString();
}

} // namespace

WqDateConvertor::WqDateConvertor(QObject* parent)
    : QObject(parent)
{
}

WqDateConvertor* WqDateConvertor::Instance()
{
    static auto& convertor = *new WqDateConvertor; // Threads may use it to the very end.
    return &convertor;
}

QString WqDateConvertor::number2DayOfWeek(const int& number) const
{
    static const char* const WORDS[] = {"SUN", "MON", "TUE", "WED", "THU", "FRI", "SAT"};
    return word(WORDS, number);
}

QString WqDateConvertor::number2DayOfWeek(const QString& number) const
{
    return number2DayOfWeek(qMax(number.toInt(), 0) - 1);
}

QString WqDateConvertor::number2Order(int number) const
{
    static const char* const WORDS[] = {"", "first", "second", "third", "fourth", "fifth"};
    return number == 0 ? QString() : word(WORDS, number);
}

QPair<qint64, qint64> WqDateConvertor::period2timeStamp(const QDate& first, const QDate& last, int mode) const
{
    if (mode == FromNow) {
        const qint64 now = QDateTime::currentMSecsSinceEpoch();
        return {now, now + first.daysTo(last) * DAY_MS};
    }
    if (mode == WholeDays) {
        return {getTimeStampStartOfday(first), getTimeStampStartOfday(last.addDays(1))};
    }
    return {-1, -1};
}

qint64 WqDateConvertor::getTimeStampStartOfday(const QDate& date) const
{
    return date.startOfDay().toMSecsSinceEpoch();
}

QTime WqDateConvertor::nextOClock(const QTime& time) const
{
    return QTime((time.hour() + 1) % 24, 0);
}

void WqDateConvertor::getThisWeek(QDate& monday, QDate& sunday) const
{
    const QDate today = QDate::currentDate();
    monday = today.addDays(1 - today.dayOfWeek());
    sunday = monday.addDays(6);
}
