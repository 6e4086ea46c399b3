#pragma once

#include <functional>

/// Does the work on a thread of its own and waits for it, so that an event loop in the work runs nothing of the
/// caller's. The calling thread's requestInterruption() ends such a loop. Not for the GUI thread.
void waitAside(const std::function<void()>& work);
