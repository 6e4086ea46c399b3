/*
 * Both functions run the main thread's events from within a test: one polls a condition, the other
 * drains the queue.
 */
#include "support/waiting.h"

#include <QCoreApplication>
#include <QDeadlineTimer>
#include <QThread>

bool waitFor(const std::function<bool()>& holds)
{
    for (const QDeadlineTimer end(30'000); !end.hasExpired();) {
        QCoreApplication::processEvents();
        if (holds()) {
            return true;
        }
        QThread::msleep(2);
    }
    return false;
}

void settle()
{
    for (int hop = 0; hop < 5; ++hop) {
        QCoreApplication::sendPostedEvents();
        // Deferred deletions must be asked for by type outside an event loop; what destructors
        // post goes out in the next round.
        QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    }
}
