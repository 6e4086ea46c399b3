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
    qDebug() << tag << "took" << passed << "  ms";
    return passed;
}

int WqTimeIntervalCount::secCount()
{
    const int seconds = msCount("") / 1000;
    qDebug() << "took" << seconds << "  s";
    return seconds;
}
