#include "platforminfo.h"

#include <cstdio>
#include <fstream>
#include <random>
#include <sys/utsname.h>

std::string MacOsInfo::getOsVersion() const
{
    utsname system = {};
    long major = 0, minor = 0, patch = 0;
    if (uname(&system) == 0) {
        std::sscanf(system.release, "%ld.%ld.%ld", &major, &minor, &patch);
    }
    char text[80];
    std::snprintf(text, sizeof text, "MacOS%ld.%ld.%ld", major, minor, patch);
    return text;
}

std::string MacOsInfo::getSerialNumber() const
{
    std::string id;
    std::ifstream("/etc/machine-id") >> id;
    return id;
}

namespace QORCLOUD {

std::string get_os_name()
{
    return "MAC";
}

std::string get_unique_id_from_os()
{
    return MacOsInfo().getSerialNumber();
}

std::string generate_random_string(int length)
{
    static constexpr char letters[] = "0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZ";
    std::minstd_rand generator(std::random_device{}());
    std::string text;
    for (int i = 0; i < length; ++i) {
        text += letters[generator() % 36];
    }
    return text;
}

} // namespace QORCLOUD
