#pragma once

#include <nlohmann/json.hpp>
#include <string>

namespace QORCLOUD {

/// Which application asks whether there is a newer one.
nlohmann::json validationRequest(const std::string& dev_type, const std::string& dev_model, const std::string& app_ver,
                                 const std::string& app_package);

/// Asks the server without a sign-in; blocks. On 0 `update_info` holds what the server knows of a newer application, or
/// an object of the type "NONE".
int postApiValidation(const std::string& server, const std::string& dev_type, const std::string& dev_model,
                      const std::string& app_ver, const std::string& app_package, std::string& update_info);

} // namespace QORCLOUD
