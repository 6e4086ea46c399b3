#pragma once

#include <chrono>
#include <functional>
#include <QTimer>
#include <utility>

/// Work that many events in a row ask for. It is done at once, and from then on a few times a second, the last time
/// after the last event. For the thread that makes it.
class Paced
{
public:
    explicit Paced(std::function<void()> work, std::chrono::milliseconds pause = std::chrono::milliseconds(100))
        : m_work(std::move(work))
    {
        m_pause.setSingleShot(true);
        m_pause.setInterval(pause);
        QObject::connect(&m_pause, &QTimer::timeout, [this] {
            if (std::exchange(m_isDue, false)) {
                request();
            }
        });
    }

    void request()
    {
        m_isDue = m_pause.isActive();
        if (!m_isDue) {
            m_pause.start(); // For what the work itself asks for.
            m_work();
            m_pause.start(); // The time that it took doesn't count.
        }
    }

private:
    std::function<void()> m_work;
    QTimer m_pause;
    bool m_isDue = false;
};
