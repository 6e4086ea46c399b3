/*
 * Percent-encodes values for use in an address, and cuts links in running text down to scheme and
 * host.
 */
#include "qorurl.h"

#include <cstring>

namespace Qor::Url {

std::string encode(const std::string& value)
{
    // Dots count as plain below, so these two would pass unchanged and act as steps in a path.
    if (value == "." || value == "..") {
        return value.size() == 1 ? "%2E" : "%2E%2E";
    }
    static constexpr char hex[] = "0123456789ABCDEF";
    std::string encoded;
    for (const unsigned char c : value) {
        // strchr also finds the terminating zero, hence the test for 0.
        const bool plain = (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') ||
                           (c != 0 && std::strchr("-._~", c));
        if (plain) {
            encoded += char(c);
        } else {
            encoded += '%';
            // The upper four bits come first: a slash, 0x2F, becomes %2F.
            encoded += hex[c >> 4];
            encoded += hex[c & 15];
        }
    }
    return encoded;
}

std::string withoutLinks(std::string_view text)
{
    constexpr char SCHEME_END[] = "://";
    constexpr char BEHIND_LINK[] = " \t\r\n\"'\\<>";
    std::string kept;
    for (auto at = text.find(SCHEME_END); at != text.npos; at = text.find(SCHEME_END)) {
        const auto host = at + std::strlen(SCHEME_END);
        const auto link = text.substr(0, text.find_first_of(BEHIND_LINK, host));
        const auto address = link.substr(0, link.find_first_of("/?#", host));
        const bool hasUser = address.find('@', host) != address.npos;
        kept += hasUser ? link.substr(0, host) : address;
        if (hasUser || address.size() < link.size()) {
            kept += "/***";
        }
        text.remove_prefix(link.size());
    }
    return kept.append(text);
}

} // namespace Qor::Url
