#pragma once

#include <functional>
#include <QObject>
#include <QTimer>
#include <utility>

/// Work that many events in a row ask for. It is done at once, and from then on a few times a second, the last time
/// after the last event. For the thread that makes it.
class Paced : public QObject
{
public:
    Paced(QObject* parent, std::function<void()> work, int pauseMs = 100)
        : QObject(parent)
        , m_work(std::move(work))
    {
        m_pause.setSingleShot(true);
        m_pause.setInterval(pauseMs);
        connect(&m_pause, &QTimer::timeout, this, [this] {
            if (std::exchange(m_isDue, false)) {
                request();
            }
        });
    }

    void request()
    {
        m_isDue = m_pause.isActive();
        if (!m_isDue) {
            m_work();
            m_pause.start(); // The time that the work takes doesn't count.
        }
    }

private:
    std::function<void()> m_work;
    QTimer m_pause;
    bool m_isDue = false;
};
