#include "common/wqtimeintervalcount.h"

#include <QDateTime>
#include <QDebug>

WqTimeIntervalCount::WqTimeIntervalCount(QObject* parent)
    : QObject(parent)
    , m_mark(QDateTime::currentMSecsSinceEpoch())
{
}

int WqTimeIntervalCount::msCount(const QString& tag)
{
    const qint64 now = QDateTime::currentMSecsSinceEpoch();
    const int passed = static_cast<int>(now - m_mark);
    m_mark = now;
    qDebug() << tag << "耗时:" << passed << "  ms";
    return passed;
}

int WqTimeIntervalCount::secCount()
{
    const int seconds = msCount("") / 1000;
    qDebug() << "耗时:" << seconds << "  s";
    return seconds;
}
