/*
 * Counts nested events on a recursive mutex and, when the outermost ends, delivers the queued
 * messages in order with the mutex released.
 */
#include "gate.h"

#include "qorlogger.h"

Gate::Event::Event(Gate& gate)
    : m_gate(gate)
{
    m_gate.m_mutex.lock();
    ++m_gate.m_depth;
}

Gate::Event::~Event()
{
    m_gate.leave();
}

void Gate::afterwards(std::function<void()> message)
{
    const Event event(*this);
    m_messages.push_back(std::move(message));
}

void Gate::clear()
{
    const Event event(*this);
    m_messages.clear();
}

void Gate::leave()
{
    // Takes over the lock from Event's constructor, so that every return releases it.
    std::unique_lock lock(m_mutex, std::adopt_lock);
    // Inner events leave delivery to the outermost, and events during a delivery leave it to the
    // loop already running.
    if (--m_depth > 0 || m_isTelling) {
        return;
    }
    m_isTelling = true;
    while (!m_messages.empty()) {
        const auto message = std::move(m_messages.front());
        m_messages.pop_front();
        lock.unlock();
        try {
            message();
        } catch (const std::exception& error) {
            QOR_ERROR("a listener failed: {}", error.what());
        }
        lock.lock();
    }
    m_isTelling = false;
}
