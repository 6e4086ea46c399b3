#pragma once

#include "business/wqqorprocess.h"

#include <atomic>
#include <QObject>

/// Takes what the service reports by itself: chat messages, requests and changes of people, groups and conferences.
class WqQorMessageRecive : public QObject, public WqQorProcess
{
    Q_OBJECT

public:
    explicit WqQorMessageRecive(QObject* parent = nullptr);

    QString sign() override { return "WqQorMessageRecive"; }

    /// The type ends with "/" and the family of the event; the data is the list of its elements.
    void dispath_Quivvel(const QString& type, const QString& data);
    /// Until the messages of the time offline are there, live ones are held back. May be called from any thread.
    void setIsOfflineMsgFinish(bool finished);

private:
    std::atomic<bool> m_isOfflineMsgFinish{false};
};
