#include "qorurl.h"

#include <cstring>

namespace Qor::Url {

std::string encode(const std::string& value)
{
    if (value == "." || value == "..") {
        return value.size() == 1 ? "%2E" : "%2E%2E";
    }
    static constexpr char hex[] = "0123456789ABCDEF";
    std::string encoded;
    for (const unsigned char c : value) {
        const bool plain = (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') ||
                           (c != 0 && std::strchr("-._~", c));
        if (plain) {
            encoded += char(c);
        } else {
            encoded += '%';
            encoded += hex[c >> 4];
            encoded += hex[c & 15];
        }
    }
    return encoded;
}

} // namespace Qor::Url
