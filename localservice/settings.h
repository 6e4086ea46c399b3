#pragma once

#include "state.h"

/// What the service says about itself and its software.
struct Settings
{
    struct Update
    {
        std::string version;
        std::string necessity; ///< "weak", "strong" or "force"
        std::string fileName;
        std::string content;
    };

    Update update;                         ///< offered to every older version; none while it has no version
    std::string logBucket = "client-logs"; ///< object storage for uploaded logs
    std::string logAccessId = "local-logs";
    std::string logAccessSecret = "local-logs-secret";
};
