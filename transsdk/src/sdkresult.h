#pragma once

namespace Transport {

/// The SDK result numbers that the transport returns.
enum SdkResult {
    SDK_OK = 0,
    SDK_PARAMETER_ERROR = 1,
    SDK_SERVICE_NOT_REACHABLE = 2,
    SDK_AUTH_FAILED = 4,
    SDK_INTERNAL_ERROR = 5,
    SDK_JSON_FORMAT_ERROR = 6,
    SDK_ERROR_FROM_SERVER = 7,
    SDK_UNINITIALIZED = 10,
};

} // namespace Transport
