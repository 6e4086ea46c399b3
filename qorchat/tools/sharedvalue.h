/*
 * Holds one value behind a mutex that each read and each assignment locks, so no reader meets a
 * half-written value.
 */
#pragma once

#include <mutex>

/// A value that several threads read and replace: reading copies it out.
template<class T>
class SharedValue
{
public:
    SharedValue() = default;
    SharedValue(const T& value)
        : m_value(value)
    {
    }
    SharedValue(const SharedValue&) = delete;
    SharedValue& operator=(const SharedValue&) = delete;

    SharedValue& operator=(const T& value)
    {
        const std::lock_guard<std::mutex> lock(m_mutex);
        m_value = value;
        return *this;
    }

    // The lock ends with the call: between get() and a later assignment another thread can replace
    // the value.
    T get() const
    {
        const std::lock_guard<std::mutex> lock(m_mutex);
        return m_value;
    }

    operator T() const { return get(); }

private:
    mutable std::mutex m_mutex;
    T m_value{};
};
