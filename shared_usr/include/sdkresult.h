#pragma once

/// What the libraries' integer results mean; QORCLOUD::getErrMsgFromId() has a text for each.
enum SdkResult {
    SDK_OK = 0,
    SDK_PARAMETER_ERROR = 1,
    SDK_SERVICE_NOT_REACHABLE = 2,
    SDK_SERVICE_RESPONSE_ERROR = 3,
    SDK_AUTH_FAILED = 4,
    SDK_INTERNAL_ERROR = 5,
    SDK_JSON_FORMAT_ERROR = 6,
    SDK_ERROR_FROM_SERVER = 7,
    SDK_UNSUITABLE_SERVER = 9,
    SDK_UNINITIALIZED = 10,
};
