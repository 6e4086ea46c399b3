#include "machineid.h"

#include <array>
#include <fmt/format.h>
#include <iostream>
#include <openssl/sha.h>
#include <sys/utsname.h>

namespace machineid {

namespace {

/// Adds the bytes up, every second one as the high half of a word.
std::uint16_t fold(const unsigned char* bytes, std::size_t length)
{
    std::uint16_t sum = 0;
    for (std::size_t i = 0; i < length; ++i) {
        sum = std::uint16_t(sum + (bytes[i] << (i % 2 ? 8 : 0)));
    }
    return sum;
}

} // namespace

std::string getMachineName()
{
    utsname host{};
    return uname(&host) == 0 ? host.nodename : "unknown";
}

std::uint16_t hashMacAddress(const unsigned char mac[6])
{
    return fold(mac, 6);
}

void getMacHash(std::uint16_t& mac1, std::uint16_t& mac2)
{
    mac1 = mac2 = 0;
}

std::uint16_t getVolumeHash()
{
    const auto name = getMachineName();
    return fold(reinterpret_cast<const unsigned char*>(name.data()), name.size());
}

void getCpuid(std::uint32_t[4]) {}

std::uint16_t getCpuHash()
{
    std::array<std::uint32_t, 4> words{};
    getCpuid(words.data());
    std::uint16_t sum = 0;
    for (const auto word : words) {
        sum = std::uint16_t(sum + (word & 0xFFFF) + (word >> 16));
    }
    return sum;
}

std::string generateHash(const std::string& text)
{
    std::array<unsigned char, SHA256_DIGEST_LENGTH> digest{};
    SHA256(reinterpret_cast<const unsigned char*>(text.data()), text.size(), digest.data());
    return fmt::format("{:02X}", fmt::join(digest, ""));
}

std::string machineHash(const std::string& prefix)
{
    const auto name = getMachineName();
    std::cout << name << '\n' << getVolumeHash() << std::endl;
    std::string text = fmt::format("{}{}{}{}", prefix.empty() ? "QCD" : prefix, name, getCpuHash(), getVolumeHash());
    while (text.size() < 64) {
        text += text;
    }
    return generateHash(text.substr(0, 64));
}

} // namespace machineid
