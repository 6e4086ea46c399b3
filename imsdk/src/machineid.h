#pragma once

#include <cstdint>
#include <string>

/// A hash that names this machine.
namespace machineid {

std::string getMachineName(); ///< the host's node name, else "unknown"

std::uint16_t hashMacAddress(const unsigned char mac[6]);
void getMacHash(std::uint16_t& mac1, std::uint16_t& mac2); ///< 0: network adapters aren't asked on this platform
std::uint16_t getVolumeHash();                             ///< of the machine's name
void getCpuid(std::uint32_t words[4]);                     ///< leaves the words alone on this platform
std::uint16_t getCpuHash();

std::string generateHash(const std::string& text);  ///< SHA-256 as 64 upper-case hexadecimal digits
std::string machineHash(const std::string& prefix); ///< an empty prefix stands for "QCD"

} // namespace machineid
