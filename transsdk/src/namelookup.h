#pragma once

#include <functional>
#include <string>
#include <vector>

namespace Transport {

/// Looks a host name up on a thread of its own, which nobody waits for: the system's look-up can't be ended and may
/// take minutes. `done` runs on that thread, perhaps when everybody else is gone, and gets no address when there is
/// none.
void lookUpName(const std::string& host, std::function<void(std::vector<std::string> addresses)> done);

} // namespace Transport
