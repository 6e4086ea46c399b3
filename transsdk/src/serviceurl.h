#pragma once

#include <string>

namespace Transport {

/// The address of one of the service's REST calls; `path` begins without a slash.
inline std::string serviceUrl(const std::string& server, const char* path)
{
    return server + (!server.empty() && server.back() == '/' ? "" : "/") + path;
}

} // namespace Transport
