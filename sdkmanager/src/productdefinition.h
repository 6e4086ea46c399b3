#pragma once

#include <nlohmann/json.hpp>
#include <string>

namespace QORCLOUD {

/// The product's entry in the table of all products, or null. "AVEngine" lists the engines that it can run, "UIType"
/// is "STANDARD" or "CUSTOMIZE", and room devices have a "DefaultDeviceName".
nlohmann::json getProductJson(const std::string& device_type, const std::string& device_model);

/// Room devices start with a name of their own; all others with none.
bool isRoomDevice(const std::string& device_type);

} // namespace QORCLOUD
