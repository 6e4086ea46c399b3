#pragma once

#include <optional>
#include <string>

namespace Transport {

/// The parts of an https or wss address.
struct WebAddress
{
    std::string host;
    unsigned short port = 443;
    std::string path; ///< with the query; begins with "/"

    /// "cloud.example:8443" counts as https. Plain http and ws are refused, since passwords and tokens travel here;
    /// what is refused is logged.
    static std::optional<WebAddress> parse(const std::string& text);

    /// As the "Host" header has it.
    std::string hostAndPort() const;
};

} // namespace Transport
