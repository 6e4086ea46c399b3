#include "transsettings.h"

#include "networkfact.h"

#include <algorithm>
#include <arpa/inet.h>
#include <ctime>
#include <ifaddrs.h>
#include <memory>
#include <net/if.h>
#include <netdb.h>

namespace Transport {

namespace {

std::string numeric(const sockaddr* address)
{
    char text[INET_ADDRSTRLEN] = "";
    inet_ntop(AF_INET, &reinterpret_cast<const sockaddr_in*>(address)->sin_addr, text, sizeof(text));
    return text;
}

std::vector<std::string> systemLookUp(const std::string& host)
{
    addrinfo wanted{};
    wanted.ai_family = AF_INET;
    wanted.ai_socktype = SOCK_STREAM;
    addrinfo* found = nullptr;
    std::vector<std::string> addresses;
    if (getaddrinfo(host.c_str(), nullptr, &wanted, &found) != 0) {
        return addresses;
    }
    for (const auto* entry = found; entry; entry = entry->ai_next) {
        addresses.push_back(numeric(entry->ai_addr));
    }
    freeaddrinfo(found);
    return addresses;
}

TransSettings::Milliseconds now(clockid_t clock)
{
    timespec time{};
    clock_gettime(clock, &time);
    return std::chrono::duration_cast<TransSettings::Milliseconds>(std::chrono::seconds(time.tv_sec) +
                                                                   std::chrono::nanoseconds(time.tv_nsec));
}

TransSettings::Milliseconds systemTimeAsleep()
{
    return now(CLOCK_BOOTTIME) - now(CLOCK_MONOTONIC); // the monotonic clock stands still while the computer sleeps
}

std::string systemNetworkAddresses()
{
    ifaddrs* first = nullptr;
    if (getifaddrs(&first) != 0) {
        return {};
    }
    const std::unique_ptr<ifaddrs, void (*)(ifaddrs*)> keeper(first, freeifaddrs);
    std::vector<std::string> addresses;
    for (const auto* entry = first; entry; entry = entry->ifa_next) {
        const bool isUp = (entry->ifa_flags & IFF_RUNNING) && !(entry->ifa_flags & IFF_LOOPBACK);
        if (isUp && entry->ifa_addr && entry->ifa_addr->sa_family == AF_INET) {
            addresses.push_back(numeric(entry->ifa_addr));
        }
    }
    std::sort(addresses.begin(), addresses.end());
    std::string all;
    for (const auto& address : addresses) {
        all += address + " ";
    }
    return all;
}

} // namespace

TransSettings& transSettings()
{
    // Never destroyed: a look-up may still run while the process ends.
    static auto& settings = *[] {
        auto* made = new TransSettings;
        made->lookUp = systemLookUp;
        made->timeAsleep = systemTimeAsleep;
        made->networkAddresses = [addresses = std::make_shared<NetworkFact<std::string>>(systemNetworkAddresses)] {
            return addresses->get();
        };
        return made;
    }();
    return settings;
}

} // namespace Transport
