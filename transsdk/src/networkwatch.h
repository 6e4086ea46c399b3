#pragma once

#include "transsettings.h"

namespace Transport {

/// Notices that the computer has slept or that its network has changed: connections may be dead then without a sign,
/// and it is worth while to try again what has failed before.
class NetworkWatch
{
public:
    /// Forgets what happened until now.
    void reset();

    /// What happened since the last look, for a log line; null for nothing. To be asked every few seconds.
    const char* look();

private:
    TransSettings::Milliseconds m_timeAsleep{0};
    std::string m_addresses;
};

} // namespace Transport
