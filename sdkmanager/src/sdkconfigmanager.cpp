/*
 * Keeps the SDK's named settings in one JSON object in memory and mirrors each change to a file. A
 * manager loads that file once when constructed; after that, reads come from memory, and a change
 * rewrites the whole file through a temporary one. One shared manager serves the process: the
 * first caller creates it, later callers get the same object, and it can be dropped so the next
 * call builds another. The two device name helpers at the end work through that shared manager and
 * can run before anything else has created it.
 */
#include "sdkconfigmanager.h"

#include "productdefinition.h"
#include "qorjson.h"
#include "qorlogger.h"
#include "sdkmanager.h"
#include "sdkresult.h"

#include <cerrno>
#include <cstring>
#include <fcntl.h>
#include <fstream>
#include <sstream>
#include <sys/stat.h>
#include <unistd.h>

namespace QORCLOUD {

namespace {

constexpr char DEVICE_NAME[] = "DeviceName";

bool writeAll(int file, const std::string& content)
{
    // write() may take only part of the data: if 20 of 30 bytes go out, the next round starts at
    // offset 20 with 10 left. An interrupted call returns -1, which counts as 0 bytes, so the same
    // range is tried again.
    for (std::size_t done = 0; done < content.size();) {
        const auto written = write(file, content.data() + done, content.size() - done);
        if (written < 0 && errno != EINTR) {
            return false;
        }
        done += std::size_t(std::max<ssize_t>(written, 0));
    }
    return true;
}

/// Written beside the file, brought to the disk, then renamed over it: a crash leaves the old file or the new one.
bool replaceFile(const std::string& path, const std::string& content)
{
    // The temporary file must be in the target's folder, because rename() can't cross file
    // systems. mkstemp() overwrites the X's in place, so the string can't be const.
    std::string temporary = path + ".XXXXXX";
    const int file = mkstemp(temporary.data());
    if (file < 0) {
        return false;
    }
    const bool written = writeAll(file, content) && fsync(file) == 0;
    const bool closed = close(file) == 0;
    if (written && closed && std::rename(temporary.c_str(), path.c_str()) == 0) {
        return true;
    }
    // unlink() may change errno, and the callers log the errno of the step that failed.
    const int reason = errno;
    unlink(temporary.c_str());
    errno = reason;
    return false;
}

struct SharedManager
{
    // Guards only the pointer below; the manager's settings have a mutex of their own.
    std::mutex mutex;
    std::shared_ptr<SDKConfigManager> manager;
};

// Library threads may still store a name while the process ends, so it's never destroyed.
SharedManager& g_config_mgr = *new SharedManager;

} // namespace

SDKConfigManager::SDKConfigManager(const std::string& folder, const std::string& defaultDeviceName)
    : config_dir_(folder)
    , config_file_path_(folder + '/' + config_file_name_)
    , config_json_(nlohmann::json::object({{DEVICE_NAME, defaultDeviceName}}))
{
    std::ifstream file(config_file_path_, std::ios::binary);
    if (!file) {
        QOR_WARN("SDKConfigManager Ctor: the config file does not exist ({}), will create it.", config_file_path_);
        if (!replaceFile(config_file_path_, R"({"DeviceName": )" + Qor::Json::dump(defaultDeviceName) + '}')) {
            QOR_ERROR("SDKConfigManager: can't write {}: {}", config_file_path_, std::strerror(errno));
        }
        return;
    }
    std::ostringstream text;
    text << file.rdbuf(); // Unlike an iterator, it throws nothing when the disk fails, or a folder stands there.
    const std::string content = text.str();
    auto stored = Qor::Json::parse(content);
    // Only an object may replace the default, since setValue() indexes by key. It replaces it
    // whole, so a default name isn't merged into a file that lacks one.
    if (stored.is_object()) {
        config_json_ = std::move(stored);
    } else if (content.empty()) {
        QOR_DEBUG("----User default device name----");
    } else {
        QOR_ERROR("---Parse device config error, it will use default device name---");
    }
}

std::string SDKConfigManager::getValue(const std::string& key) const
{
    const std::lock_guard lock(mutex_);
    return Qor::Json::text(config_json_, key.c_str());
}

void SDKConfigManager::setValue(const std::string& key, const std::string& value)
{
    QOR_DEBUG("{}, value={}", key, value);
    if (key == DEVICE_NAME && value.empty()) {
        QOR_ERROR("---Eorror : key {}, value {} ---", key, value);
        return;
    }
    if (key.empty()) {
        return;
    }
    // Held through write(), so that files are replaced in the order in which the values changed.
    const std::lock_guard lock(mutex_);
    config_json_[key] = value;
    write();
}

void SDKConfigManager::removeValue(const std::string& key)
{
    const std::lock_guard lock(mutex_);
    if (config_json_.erase(key) > 0) {
        write();
    }
}

// The caller must hold mutex_, which isn't recursive. A failed write is only logged: memory keeps
// the new value, and the next successful write includes it.
void SDKConfigManager::write()
{
    if (!replaceFile(config_file_path_, Qor::Json::dump(config_json_))) {
        QOR_ERROR("SDKConfigManager: can't write {}: {}", config_file_path_, std::strerror(errno));
    }
}

std::shared_ptr<SDKConfigManager> configManager()
{
    const std::lock_guard lock(g_config_mgr.mutex);
    return g_config_mgr.manager;
}

std::shared_ptr<SDKConfigManager> configManager(const std::string& folder, const std::string& defaultDeviceName)
{
    const std::lock_guard lock(g_config_mgr.mutex);
    // Both arguments count only when there is no manager yet; otherwise they are ignored.
    if (!g_config_mgr.manager) {
        g_config_mgr.manager = std::make_shared<SDKConfigManager>(folder, defaultDeviceName);
    }
    return g_config_mgr.manager;
}

void forgetConfigManager()
{
    const std::lock_guard lock(g_config_mgr.mutex);
    // Drops only this reference: whoever still holds the pointer goes on with the old manager.
    g_config_mgr.manager.reset();
}

std::string UTILS::preGetDeviceName(const std::string& device_type, const std::string& device_model,
                                    const std::string& app_writable_data_path)
{
    const auto product = getProductJson(device_type, device_model);
    if (product.is_null()) {
        return {};
    }
    const auto name = isRoomDevice(device_type) ? Qor::Json::text(product, "DefaultDeviceName") : std::string();
    return configManager(app_writable_data_path + "/sdk", name)->getValue(DEVICE_NAME);
}

int UTILS::preSetDeviceName(const std::string& app_writable_data_path, const std::string& device_name)
{
    const auto folder = app_writable_data_path + "/sdk";
    // Creates just the last level, so the data path itself must exist. A folder that is already
    // there is fine.
    if (mkdir(folder.c_str(), 0700) != 0 && errno != EEXIST) {
        QOR_ERROR("{}: create path [{}] failed, errcode={}", __func__, folder, errno);
        return SDK_PARAMETER_ERROR;
    }
    // The explicit setValue() is needed because an existing manager or file ignores the default
    // name.
    configManager(folder, device_name)->setValue(DEVICE_NAME, device_name);
    return SDK_OK;
}

} // namespace QORCLOUD
