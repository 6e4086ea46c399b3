#pragma once

#include <functional>

/// Lets this program work until the condition holds. False when it doesn't in half a minute.
bool waitFor(const std::function<bool()>& holds);

/// Delivers what is queued for the main thread, and what that queues; deletes what is to be deleted later.
void settle();
