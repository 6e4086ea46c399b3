#pragma once

#include <QMetaMethod>
#include <QObject>

/// Whether anybody is connected to the signal. An entry or a key that asks for a window is there only if so.
template<class Sender, class... Args>
bool isAnswered(const Sender* sender, void (Sender::*signal)(Args...))
{
    struct Access : QObject
    {
        static auto member() { return &Access::isSignalConnected; }
    };
    return (sender->*Access::member())(QMetaMethod::fromSignal(signal));
}
