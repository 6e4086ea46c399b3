#pragma once

#include <string>

/// The machine's own facts, for what the application didn't say of itself.
class MacOsInfo
{
public:
    std::string getOsVersion() const;    ///< "MacOS", major, minor and patch version: "MacOS6.1.0"
    std::string getSerialNumber() const; ///< stable identity of this installation, or empty
};

namespace QORCLOUD {

/// The name under which the table of products knows a desktop of this kind.
std::string get_os_name();
std::string get_unique_id_from_os();
/// Digits and capital letters.
std::string generate_random_string(int length);

} // namespace QORCLOUD
