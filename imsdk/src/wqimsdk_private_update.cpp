#include "md5.h"
#include "qorlogger.h"
#include "wqimfile/filedownloader.h"
#include "wqimfile/wqfileutils.h"
#include "wqimsdk_private.h"

#include <algorithm>
#include <array>
#include <filesystem>
#include <fstream>

using namespace QORCLOUD;
using nlohmann::json;
using Qor::Json::text;

namespace {

/// The last piece of the package's address: its MD5 digest, "-" and a name.
std::string packageName(const std::string& address)
{
    return IM::WqFileUtilsLinuxImpl(address.substr(0, address.find_first_of("?#"))).name();
}

std::string packageDigest(const std::string& address)
{
    const auto name = packageName(address);
    return name.substr(0, name.find('-'));
}

bool isPackage(const std::string& path, const std::string& address)
{
    const auto digest = packageDigest(address);
    return !digest.empty() && md5file(path.c_str()) == digest;
}

/// The package is opened by its extension, so the path takes it over from the address; but only a package's.
std::string withExtensionOf(const std::string& path, const std::string& address)
{
    static constexpr std::array extensions{"dmg", "pkg", "deb", "rpm", "AppImage", "exe", "msi", "zip"};
    const auto extension = IM::WqFileUtilsLinuxImpl(packageName(address)).fileSubfix();
    const bool known = std::find(extensions.begin(), extensions.end(), extension) != extensions.end();
    return known && !path.empty() ? IM::cleansubfix(path) + "." + extension : path;
}

} // namespace

void WqIMSDK_private::getUpdateInfo(const std::string& type, const std::string& data)
{
    noteUpdate(Qor::Json::parse(data));
    request(type, data);
}

/// The caller has asked the service by itself and hands in the whole answer.
void WqIMSDK_private::getUpdateInfoBeforeLogin(const std::string& type, const std::string& data)
{
    const auto input = Qor::Json::parse(data);
    noteUpdate(input);
    const auto answer = Qor::Json::parse(text(input, "result"));
    const bool success = Qor::Json::number(answer, "status") == 200 && text(answer, "type") == "SUCCESS";
    notifyCommand(type, {{"result", success ? updateInfo(answer) : ""}});
}

void WqIMSDK_private::getUpdateResources(const std::string& type, const std::string& data)
{
    const auto input = Qor::Json::parse(data);
    if (!input.is_object()) {
        return;
    }
    bool needDownload = false;
    const auto answer = updateResources(needDownload);
    tell(&IMSDK::Listener::onIMCommand, type, answer);
    if (!needDownload) {
        return;
    }
    std::string path, address;
    {
        const std::lock_guard lock(m_lock);
        path = m_update.path;
        address = m_update.address;
    }
    IM::createDir(std::filesystem::path(path).parent_path());
    std::error_code ignored;
    std::filesystem::remove(path, ignored);                                   // it isn't the right one
    std::filesystem::remove(IM::FileDownloader::cancelMarker(path), ignored); // it came too late for the former one
    m_files.downloadPackage(address, packageDigest(address), path, text(input, "updateMsgID"));
}

/// The download looks for this file in its folder.
void WqIMSDK_private::cancelUpdate(const std::string&, const std::string&)
{
    std::string path;
    {
        const std::lock_guard lock(m_lock);
        path = m_update.path;
    }
    if (!path.empty()) {
        std::ofstream(IM::FileDownloader::cancelMarker(path));
    }
    QOR_INFO("SETUPDATECANCEL");
}

void WqIMSDK_private::noteUpdate(const json& input)
{
    const std::lock_guard lock(m_lock);
    m_update.path = text(input, "updateDirPath", m_update.path);
    m_update.platform = text(input, "model", m_update.platform);
}

std::string WqIMSDK_private::updateInfo(const json& frame)
{
    const auto& verdict = Qor::Json::member(frame, "data");
    const auto necessity = updateNecessity(verdict);
    const std::lock_guard lock(m_lock);
    return Qor::Json::dump({{"responseData", verdict},
                            {"updateNecessityJ", necessity},
                            {"packagePath", m_update.path},
                            {"packageDigest", packageDigest(m_update.address)}});
}

std::string WqIMSDK_private::updateNecessity(const json& verdict)
{
    static const auto& necessities = *new std::map<std::string, std::string>{
        {"match", "0"}, {"Logout", "-1"}, {"force", "2"}, {"strong", "1"}, {"weak", "3"}, {"no", "4"}};
    const auto found = necessities.find(text(verdict, "type"));
    const auto necessity = found == necessities.end() ? "0" : found->second;
    if (found == necessities.end()) {
        QOR_WARN("the answer about updates has no known \"type\"");
    }
    Update update;
    {
        const std::lock_guard lock(m_lock);
        if (verdict.is_object()) {
            m_update.address = text(verdict, "downloadAddress");
            m_update.path = withExtensionOf(m_update.path, m_update.address);
        }
        update = m_update;
    }
    json answer{{"necessity", necessity}};
    if (necessity != "0" && IM::fileExist(update.path)) {
        answer["pkgExist"] = isPackage(update.path, update.address);
    }
    return Qor::Json::dump(answer);
}

std::string WqIMSDK_private::updateResources(bool& needDownload)
{
    enum Mode { Unknown = -1, NoPackage, Install, Download };
    Update update;
    {
        const std::lock_guard lock(m_lock);
        update = m_update;
    }
    needDownload = false;
    if (update.platform.empty() || update.address.empty()) {
        return Qor::Json::dump({{"status", 1}, {"mode", std::to_string(Unknown)}});
    }
    Mode mode = Download;
    std::string url = update.address;
    if (update.platform == "UOS" || update.platform == "IOS") {
        mode = NoPackage;
        url.clear();
    } else if (isPackage(update.path, update.address)) {
        mode = Install;
        url = update.path;
    }
    needDownload = mode == Download;
    return Qor::Json::dump({{"status", 0}, {"mode", std::to_string(mode)}, {"data", {{"url", url}}}});
}
