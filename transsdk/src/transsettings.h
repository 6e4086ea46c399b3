#pragma once

#include <chrono>
#include <cstddef>
#include <functional>
#include <string>
#include <vector>

namespace Transport {

/// The transport's times and limits, and what it asks the system for. One record for the process: tests shorten the
/// times and play the system's part before they create a transport.
struct TransSettings
{
    using Milliseconds = std::chrono::milliseconds;

    Milliseconds signInLimit{9800}; ///< the outcome is promised within 10 s, and is to be told by then
    Milliseconds signOutLimit{500}; ///< how long the server may take to forget a token
    Milliseconds requestLimit{10000};
    Milliseconds socketTestLimit{5000};

    Milliseconds keepAlive{49000};
    Milliseconds pongLimit{10000};    ///< after a ping of the keep-alive
    Milliseconds probeLimit{1500};    ///< after a ping because the computer woke up or its network changed
    Milliseconds watchInterval{2500}; ///< with the probe, well under 5 s

    Milliseconds firstPause{1000}; ///< before coming back; doubled after each failure
    Milliseconds longestPause{30000};

    std::size_t largestMessage = 64 * 1024 * 1024; ///< after inflating
    std::size_t largestBacklog = 16 * 1024 * 1024; ///< waiting to be sent; beyond it the connection is given up

    /// IPv4 addresses of a host name; may block for long.
    std::function<std::vector<std::string>(const std::string& host)> lookUp;
    /// How long the computer has slept since it was started.
    std::function<Milliseconds()> timeAsleep;
    /// The addresses of the computer's own network interfaces, as one text to compare.
    std::function<std::string()> networkAddresses;
};

TransSettings& transSettings();

} // namespace Transport
