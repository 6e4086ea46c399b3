#pragma once

#include <string>

namespace Transport {

/// Proves the SDK key to the service; blocks. 0 is good, otherwise an SDK result number. All that the transport knows
/// of this exchange stands here, so that another one can take its place.
int proveSdkKey(const std::string& server, const std::string& key, const std::string& secret);

} // namespace Transport
