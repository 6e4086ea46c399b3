#pragma once

#include "state.h"

/// What the service says about itself and its software.
struct Settings
{
    struct Update
    {
        std::string version;
        std::string necessity; ///< "no", "weak", "strong", "force" or "Logout"
        std::string fileName;
        std::string content;
        bool isDamaged = false; ///< what is served doesn't match the digest in its address
    };

    struct Probe
    {
        std::string name;
        std::string chineseName;
        std::string address; ///< one that begins with a slash is the service's own
    };

    Update update; ///< offered to every older version; none while it has no version
    /// What a client's diagnosis tries after the service itself.
    std::vector<Probe> diagnosis = {{"Directory", "目录服务", "/api/quivvel/directory/1.0/ops/privacy/url"},
                                    {"Help pages", "帮助页面", "/pages/help"}};
    std::string logBucket = "client-logs"; ///< object storage for uploaded logs
    std::string logAccessId = "local-logs";
    std::string logAccessSecret = "local-logs-secret";
};
