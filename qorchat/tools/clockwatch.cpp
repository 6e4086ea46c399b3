/*
 * A timer that the object owns calls look() once a minute, and look() compares the present date
 * and time zone with the remembered ones.
 */
#include "tools/clockwatch.h"

#include <chrono>
#include <QTimer>
#include <QTimeZone>

ClockWatch::ClockWatch(QObject* parent)
    : QObject(parent)
    , m_today(QDate::currentDate())
    , m_zone(QTimeZone::systemTimeZoneId())
{
    auto* timer = new QTimer(this);
    timer->setTimerType(Qt::VeryCoarseTimer);
    connect(timer, &QTimer::timeout, this, &ClockWatch::look);
    timer->start(std::chrono::minutes(1));
}

void ClockWatch::look()
{
    const QDate today = QDate::currentDate();
    const QByteArray zone = QTimeZone::systemTimeZoneId();
    emit sig_looked();
    if (today != m_today || zone != m_zone) {
        // Remembered before the signal goes out, so that a slot which calls look() again finds
        // nothing new.
        m_today = today;
        m_zone = zone;
        emit sig_changed();
    }
}
