#pragma once

#include <QObject>

/// Measures and logs how long something takes. Each reading starts the next measurement. Nothing in the client uses it.
class WqTimeIntervalCount : public QObject
{
    Q_OBJECT

public:
    explicit WqTimeIntervalCount(QObject* parent = nullptr);

    int msCount(const QString& tag);
    int secCount();

private:
    qint64 m_mark;
};
