#pragma once

#include <QDate>
#include <QObject>

/// Tells when another day has become today, and when the computer stands in another time zone. It looks every minute: a
/// timer until midnight would be late after a night's sleep.
class ClockWatch : public QObject
{
    Q_OBJECT

public:
    explicit ClockWatch(QObject* parent = nullptr);

    void look();

signals:
    void sig_looked();
    void sig_changed();

private:
    QDate m_today;
    QByteArray m_zone;
};
