#include "wqimsdk_private.h"

using namespace QORCLOUD::IM;
using nlohmann::json;
using Qor::Json::text;

namespace {

enum Status { Finished, Progress, Failed };

/// Whether the input has all these texts.
bool hasTexts(const json& input, std::initializer_list<const char*> names)
{
    return std::all_of(names.begin(), names.end(),
                       [&](const char* name) { return Qor::Json::member(input, name).is_string(); });
}

json progress(const std::string& msgId, std::int64_t now, std::int64_t total)
{
    return {{"status", Progress}, {"msgID", msgId}, {"now", now}, {"total", total}};
}

} // namespace

void WqIMSDK_private::uploadFile(const std::string&, const std::string& data)
{
    const auto input = Qor::Json::parse(data);
    if (hasTexts(input, {"filePath", "msgID", "roomID"}) && Qor::Json::member(input, "encryped").is_boolean()) {
        m_files.uploadFile(text(input, "filePath"), text(input, "roomID"), text(input, "msgID"),
                           Qor::Json::flag(input, "encryped"));
    }
}

void WqIMSDK_private::downloadFile(const std::string&, const std::string& data)
{
    const auto input = Qor::Json::parse(data);
    if (hasTexts(input, {"filePath", "msgID", "fileID", "filekey", "roomID"})) {
        m_files.downloadFile(text(input, "fileID"), text(input, "filePath"), text(input, "msgID"),
                             text(input, "roomID"), text(input, "filekey"));
    }
}

void WqIMSDK_private::downloadThumbnail(const std::string&, const std::string& data)
{
    const auto input = Qor::Json::parse(data);
    if (hasTexts(input, {"filePath", "msgID", "fileID"})) {
        m_files.downloadThumbnailPic(text(input, "fileID"), text(input, "filePath"), text(input, "msgID"));
    }
}

void WqIMSDK_private::downloadFinished(const std::string& msgId, const std::string& localPath)
{
    notifyCommand(CHAT::DOWNLOADFILE, {{"status", Finished}, {"msgID", msgId}, {"localpath", localPath}});
}

void WqIMSDK_private::downloadProgress(const std::string& msgId, std::int64_t now, std::int64_t total)
{
    notifyCommand(CHAT::DOWNLOADFILE, progress(msgId, now, total));
}

void WqIMSDK_private::downloadError(const std::string& msgId, const std::string&, const std::string& msg)
{
    notifyCommand(CHAT::DOWNLOADFILE, {{"status", Failed}, {"msgID", msgId}, {"msg", msg}});
}

void WqIMSDK_private::downloadThumbnailPicFinished(const std::string& msgId, const std::string& localPath)
{
    notifyCommand(CHAT::DOWNLOADThumbnailPIC, {{"status", Finished}, {"msgID", msgId}, {"localpath", localPath}});
}

void WqIMSDK_private::downloadThumbNailPicError(const std::string& msgId, const std::string&, const std::string& msg)
{
    notifyCommand(CHAT::DOWNLOADThumbnailPIC, {{"status", Failed}, {"msgID", msgId}, {"msg", msg}});
}

void WqIMSDK_private::uploadFinished(const std::string& msgId, const std::string& fileId, const std::string& fileKey)
{
    notifyCommand(CHAT::UPLOADFILE, {{"status", Finished}, {"msgID", msgId}, {"fileID", fileId}, {"filekey", fileKey}});
}

void WqIMSDK_private::uploadProgress(const std::string& msgId, std::int64_t now, std::int64_t total)
{
    notifyCommand(CHAT::UPLOADFILE, progress(msgId, now, total));
}

void WqIMSDK_private::uploadError(const std::string& msgId, const std::string& type, const std::string& msg)
{
    notifyCommand(CHAT::UPLOADFILE, {{"status", Failed}, {"msgID", msgId}, {"errorType", type}, {"msg", msg}});
}
