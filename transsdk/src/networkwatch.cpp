#include "networkwatch.h"

using namespace std::chrono_literals;

namespace Transport {

void NetworkWatch::reset()
{
    m_timeAsleep = transSettings().timeAsleep();
    m_addresses = transSettings().networkAddresses();
}

const char* NetworkWatch::look()
{
    const auto before = *this;
    reset();
    if (m_timeAsleep - before.m_timeAsleep > 500ms) { // the two clocks are read one after the other
        return "the computer slept";
    }
    return m_addresses != before.m_addresses ? "the network changed" : nullptr;
}

} // namespace Transport
