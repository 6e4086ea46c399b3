/*
 * Routes commands to the messaging and conference services, and carries out the work that differs
 * before and after sign-in, such as device names and update checks. The login_ok flag decides the
 * path: signed in, a request goes out as a conference command and its answer comes separately;
 * otherwise it is handled locally or by a direct request to the server. Stored state is copied out
 * first, so that the mutex isn't held across network or disk work. The same pattern serves the
 * privacy details, the connection test and the log upload.
 */
#include "logfiles.h"
#include "logupload.h"
#include "qorjson.h"
#include "qorlogger.h"
#include "sdkmanagerprivate.h"
#include "sdkresult.h"
#include "serverprivacy.h"
#include "softwarevalidation.h"

#include <filesystem>

namespace QORCLOUD {

using Qor::Json::json;

// Returns null after logging when there is no transport, so callers need only test the result and
// leave.
TransSDK* SDKManagerPrivate::transport() const
{
    auto* transport = sdk_transfer_.load();
    if (!transport) {
        QOR_ERROR("Please initialize the SDK first. Do nothing");
    }
    return transport;
}

// The caller's name is used only for the log, which would otherwise not show which call came too
// early.
ConfSDK* SDKManagerPrivate::conference(const char* caller) const
{
    auto* conference = sdk_conf_.load();
    if (!conference) {
        QOR_ERROR("SDKManager::{}, sdk_conf_ is nullptr!", caller);
    }
    return conference;
}

// A known module without its service gives SDK_INTERNAL_ERROR. SDK_OK means only that the command
// was handed over, not that it has been carried out.
int SDKManagerPrivate::sendCommand(const std::string& module, const std::string& command, const std::string& json)
{
    if (module == "IM") {
        auto* messaging = sdk_im_.load();
        if (!messaging) {
            QOR_ERROR("SDKManager::sendCommand, sdk_im_ is nullptr!");
            return SDK_INTERNAL_ERROR;
        }
        messaging->sendCommand(command, json);
    } else if (module == "CONF") {
        auto* control = conference(__func__);
        if (!control) {
            return SDK_INTERNAL_ERROR;
        }
        control->sendCommand(command, json);
    }
    return SDK_OK;
}

void SDKManagerPrivate::leaveMeeting()
{
    QOR_DEBUG("{}() enter", __func__);
    sendCommand("CONF", CONF::LEAVECONF, "");
}

void SDKManagerPrivate::endMeeting()
{
    QOR_DEBUG("{}() enter", __func__);
    sendCommand("CONF", CONF::ENDCONF, "");
}

void SDKManager::setDeviceName(const std::string& device_name)
{
    QOR_DEBUG("{}() enter, device_name={}", __func__, device_name);
    // Both services are required, even though the path before sign-in sends nothing through either
    // of them here.
    if (!d_ptr_->sdk_transfer_ || !d_ptr_->sdk_conf_) {
        QOR_ERROR("{}, sdk_transfer_ or sdk_conf_ is nullptr", __func__);
        return;
    }
    // Once signed in, the name goes out as a command and isn't stored here.
    if (d_ptr_->copy(d_ptr_->ready_flags_).login_ok) {
        sendCommand("CONF", CONF::UPDATEDEVICENAME, Qor::Json::dump({{"devicename", device_name}}));
        return;
    }
    // Before sign-in no server will confirm the name, so it is stored first and a confirmation is
    // made up below. The order matters: a listener that reacts by calling getDeviceName() must
    // find the new name.
    d_ptr_->storeDeviceName(device_name);
    // As the server confirms a name. Callers look at "type" and take the name from getDeviceName().
    const json confirmation{{"result",
                             {{"data", {{"deviceName", "AAAAAAAAAAAA"}}},
                              {"errMsg", ""},
                              {"id", CONF::UPDATEDEVICENAME},
                              {"msg", "result"},
                              {"reason", json::array()},
                              {"type", "SUCCESS"}}}};
    d_ptr_->reply("CONF", CONF::UPDATEDEVICENAME, Qor::Json::dump(confirmation));
}

std::string SDKManager::getDeviceName()
{
    return d_ptr_->copy(d_ptr_->device_name_);
}

int SDKManager::getPrivacyInfo(std::string& privacy_info)
{
    QOR_DEBUG("{}() enter", __func__);
    auto privacy = d_ptr_->copy(d_ptr_->server_privacy_);
    // The "websocket" member marks details that were fetched earlier. No lock is held during the
    // fetch, so two early callers may both fetch, and the later result stays.
    if (!privacy.contains("websocket")) {
        const int ret =
            _get_server_privacy_info(d_ptr_->copy(d_ptr_->server_url_), d_ptr_->copy(d_ptr_->profile_), privacy);
        if (ret != SDK_OK) {
            // On failure neither the cache nor the caller's text is touched, so the next call
            // tries again.
            return ret;
        }
        const std::lock_guard lock(d_ptr_->mutex_);
        d_ptr_->server_privacy_ = privacy;
    }
    privacy_info = Qor::Json::dump(privacy);
    return SDK_OK;
}

int SDKManager::getAppUpdateInfo(const std::string& version, const std::string& packageName, std::string& update_info)
{
    QOR_DEBUG("{}() enter, app version {}, package name {}", __func__, version, packageName);
    const auto type = d_ptr_->copy(d_ptr_->device_type_);
    const auto model = d_ptr_->copy(d_ptr_->device_model_);
    const auto flags = d_ptr_->copy(d_ptr_->ready_flags_);
    // Guests take the direct request too, even with login_ok set. It gets update_info to fill,
    // whereas the command path below leaves update_info as it was.
    if (flags.is_guest_login || !flags.login_ok) {
        return postApiValidation(d_ptr_->copy(d_ptr_->server_url_), type, model, version, packageName, update_info);
    }
    const auto request = validationRequest(type, model, version, packageName);
    sendCommand("CONF", CONF::GET_APP_INFO, Qor::Json::dump(request));
    return SDK_OK;
}

int SDKManager::proxyEnable(const std::string&, int, const std::string&, const std::string&)
{
    QOR_DEBUG("{}() enter", __func__);
    return SDK_OK;
}

int SDKManager::proxyDisable()
{
    return SDK_OK;
}

bool SDKManager::proxyTest(const std::string& proxy_addr, int proxy_port, const std::string& proxy_user,
                           const std::string& proxy_passwd)
{
    QOR_DEBUG("{}() enter", __func__);
    if (!d_ptr_->transport()) {
        return false;
    }
    const auto server = d_ptr_->copy(d_ptr_->server_url_);
    proxyEnable(proxy_addr, proxy_port, proxy_user, proxy_passwd);
    // An empty reply counts as failure. The websocket is tried only after plain HTTP has worked,
    // and both must succeed for a true result.
    if (TransSDK::HttpGet(server + GET_PRIVACY_URL).empty()) {
        QOR_DEBUG("  HttpGet failed!");
        proxyDisable();
        return false;
    }
    const bool opened = TransSDK::websocketTest(server);
    if (!opened) {
        QOR_DEBUG("  websocketTest failed!");
    }
    return opened;
}

int SDKManager::setFilePath(const std::string& dir, const std::string& kind)
{
    {
        const std::lock_guard lock(d_ptr_->mutex_);
        d_ptr_->file_paths_.emplace(kind, dir);
    }
    // Runs after the lock has been released, since it works on the disk. "LOG" selects ".log"
    // files; every other kind selects ".dmp".
    delete_file_sevenday_ex(dir, KEPT_DAYS, kind == "LOG" ? ".log" : ".dmp");
    return SDK_OK;
}

int SDKManager::UploadLogfile(const std::string& mode)
{
    const auto workDir = d_ptr_->copy(d_ptr_->writable_data_path_);
    static const std::map<std::string, std::string> extensions{{"LOG", ".log"}, {"DMP", ".dmp"}};
    // The SDK's own log folder comes first, whether or not the application has named any folders.
    std::vector<LogFolder> folders{{workDir + "/sdk", ".log"}};
    for (const auto& [kind, folder] : d_ptr_->copy(d_ptr_->file_paths_)) {
        const auto known = extensions.find(kind);
        // A kind that isn't in the table is passed on with an empty extension. "DMP" with folder
        // "/data/dumps" becomes {"/data/dumps", ".dmp"}.
        folders.push_back({folder, known == extensions.end() ? "" : known->second});
    }
    return uploadLogs(folders, mode, workDir, d_ptr_->copy(d_ptr_->server_url_),
                      {d_ptr_->copy(d_ptr_->device_type_), d_ptr_->copy(d_ptr_->device_model_),
                       d_ptr_->copy(d_ptr_->app_version_), d_ptr_->copy(d_ptr_->mobile_imei_)});
}

const std::string& SDKManager::getReportUrl()
{
    // The method returns a reference, so the text must outlive every caller; it's never destroyed,
    // which keeps the reference valid even while the process ends.
    static const auto& none = *new std::string; // the service names no such address
    return none;
}

} // namespace QORCLOUD
