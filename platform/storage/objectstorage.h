#pragma once

#include <functional>
#include <string>

namespace QORCLOUD {

/// A bucket of the object storage and the right to write to it.
struct OSS_Info
{
    std::string bucket;
    std::string accessSecret;
    std::string endpoint; ///< an endpoint's name, or a whole host with its port
    std::string accessId;
};

struct PutResult
{
    bool ok = false;
    std::string code; ///< the storage's own error code, or "HTTP 403", or "Transfer" when it was never asked
    std::string message;
    std::string requestId;
};

/// Uploads one file under the key; blocks until the storage has taken or refused it. A true from cancelled() ends the
/// upload within a second.
PutResult putObject(const OSS_Info& info, const std::string& file, const std::string& key,
                    const std::function<bool()>& cancelled);

} // namespace QORCLOUD
