#pragma once

#include <memory>
#include <mutex>
#include <nlohmann/json.hpp>
#include <string>

namespace QORCLOUD {

/// The SDK's settings file, "sdk_config.json": one JSON object, of which the SDK itself keeps "DeviceName". Members
/// that it doesn't know stay. Any thread may use it.
class SDKConfigManager
{
public:
    /// Reads the file, or writes one with the default name where there is none. A damaged file stays as it is until the
    /// next setValue().
    SDKConfigManager(const std::string& folder, const std::string& defaultDeviceName);

    std::string getValue(const std::string& key) const;
    /// The file is replaced whole, or keeps what it had. An empty device name is refused.
    void setValue(const std::string& key, const std::string& value);
    void removeValue(const std::string& key);

private:
    void write();

    const std::string config_dir_;
    const std::string config_file_name_ = "sdk_config.json";
    const std::string config_file_path_;
    mutable std::mutex mutex_;
    nlohmann::json config_json_;
};

/// The one of the process: null until somebody made it.
std::shared_ptr<SDKConfigManager> configManager();
/// Whoever comes first names the folder.
std::shared_ptr<SDKConfigManager> configManager(const std::string& folder, const std::string& defaultDeviceName);
/// The next start-up may name another folder.
void forgetConfigManager();

} // namespace QORCLOUD
