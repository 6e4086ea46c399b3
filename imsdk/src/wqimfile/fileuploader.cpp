/*
 * Uploads a file in three requests: announcing it yields the service's id, a form then carries the
 * content as a single part, and a last call completes it. The order matters, since the later steps
 * use the fileId and fileSize that checkReady_() stores in file.
 */
#include "fileuploader.h"

#include "filerequest.h"
#include "qorjson.h"
#include "qorurl.h"
#include "wqfileutils.h"

namespace QORCLOUD::IM {

namespace {

// Judges the JSON body, not the HTTP status.
bool isSuccess(const nlohmann::json& answer)
{
    return Qor::Json::number(answer, "status") == 200 && Qor::Json::text(answer, "type") == "SUCCESS";
}

void addPart(curl_mime* form, const char* name, const std::string& text)
{
    // curl_mime_data() copies the text, so a temporary will do.
    curl_mimepart* part = curl_mime_addpart(form);
    curl_mime_name(part, name);
    curl_mime_data(part, text.data(), text.size());
}

} // namespace

std::string FileUploader::address(const std::string& path) const
{
    return file.serverUrl + "/api/quivvel/storemgr/1.0/file/" + path;
}

bool FileUploader::checkReady_()
{
    WqFileUtilsLinuxImpl local(file.uploadPath);
    file.fileName = local.name();
    file.fileSize = local.filesize();
    // -1 means that stat() failed; an empty file, with size 0, goes on.
    if (file.fileSize < 0) {
        return false;
    }
    FileRequest request(file, address("room/" + Qor::Url::encode(file.roomId) + "/upload/ready"));
    request.addHeader("Content-Type:application/json;charset=utf-8");
    request.post(Qor::Json::dump(
        {{"name", file.fileName}, {"partTotal", 1}, {"size", file.fileSize}, {"type", local.fileSubfix()}}));
    if (!request.perform()) {
        return false;
    }
    // perform() is true for a refusal too, so the reason can be read from the reply.
    const auto answer = Qor::Json::parse(request.reply);
    if (isSuccess(answer)) {
        file.fileId = Qor::Json::text(Qor::Json::member(answer, "data"), "id");
        return !file.fileId.empty();
    }
    file.errorType = Qor::Json::text(answer, "type");
    if (file.errorType == "FILE_TOO_LARGE" || file.errorType == "IMAGE_TOO_LARGE") {
        file.errorMsg = Qor::Json::text(Qor::Json::member(answer, "msg"), "message");
    }
    return false;
}

bool FileUploader::upload()
{
    FileRequest request(file, address("upload/" + Qor::Url::encode(file.fileId)));
    curl_mime* form = request.postForm();
    addPart(form, "partIndex", "1");
    // From 2 GiB on the number wraps: 3221225472 goes out as -1073741824.
    addPart(form, "partSize", std::to_string(std::int32_t(file.fileSize))); // 32 bits, as the service reads it
    curl_mimepart* content = curl_mime_addpart(form);
    curl_mime_name(content, "partFile");
    // libcurl reads the content only during perform(), so the file must stay in place until then.
    if (curl_mime_filedata(content, file.uploadPath.c_str()) != CURLE_OK) {
        return false;
    }
    request.progress = [this](std::int64_t now, std::int64_t total) { file.report(now, total); };
    return request.perform() && Qor::Json::number(Qor::Json::parse(request.reply), "status") == 200;
}

bool FileUploader::finished()
{
    FileRequest request(file, address("finish/" + Qor::Url::encode(file.fileId)));
    request.post("{}");
    return request.perform() && isSuccess(Qor::Json::parse(request.reply));
}

} // namespace QORCLOUD::IM
