/*
 * Takes in files for chat rooms in numbered parts, hands them out to the members of those rooms
 * and stores logs that arrive with a signature. An upload goes through announce, receivePart and
 * finish in this order, and abandon can drop it before the end. isComplete divides the two halves:
 * until it is set, only the owner's upload routes find the file, afterwards only the download
 * routes do. Access follows the file's set of rooms, to which shareFiles adds one when a message
 * mentions the file.
 */
#include "files.h"

#include "chat.h"
#include "forms.h"
#include "qorjson.h"
#include "router.h"
#include "settings.h"
#include "thumbnail.h"

#include <charconv>

using nlohmann::json;
namespace Json = Qor::Json;

namespace {

// The limit itself is allowed: 104857600 bytes pass, one more is refused, and the refusal's
// message is this number.
constexpr std::int64_t LARGEST_FILE = 100 * 1024 * 1024;
constexpr std::uint64_t LARGEST_THUMBNAIL = 1024 * 1024;

// A field that is missing, isn't a number or is too large gives 0, which receivePart refuses
// because parts count from 1. Reading stops at the first other character, so "12abc" gives 12.
std::uint64_t number(const std::map<std::string, FormPart>& form, const char* name)
{
    std::uint64_t value = 0;
    const auto part = form.find(name);
    if (part != form.end()) {
        std::from_chars(part->second.content.data(), part->second.content.data() + part->second.content.size(), value);
    }
    return value;
}

/// Some clients take the reason from "type", others from "msg".
Answer refuse(const char* type, int status, const std::string& message)
{
    Answer answer = Answer::failure(type, status, message);
    answer.body["msg"] = {{"errorType", type}, {"message", message}};
    return answer;
}

// The same answer for an unknown id and for a file that the caller may not use, so it doesn't show
// whether the id exists.
Answer missing()
{
    return refuse("FILE_EXPIRED", 404, "The file has expired.");
}

// Uploading: announced, sent in numbered parts, finished

Answer announce(State& state, const Request& request)
{
    // A missing size becomes -1 and fails the check below, while 0 is a valid size. A missing
    // partTotal means a single part.
    const std::int64_t size = Json::number(request.body, "size", -1);
    const std::int64_t parts = Json::number(request.body, "partTotal", 1);
    const std::string roomId = request.parameter("room");
    if (!state.part<Chat>().room(state, roomId, request.userId, request.tenantId)) {
        return refuse("USER_NOT_IN_ROOM", 403, "User is not in this room");
    }
    if (size < 0 || parts < 1) {
        return refuse("BAD_REQUEST", 400, "size and partTotal are needed");
    }
    if (size > LARGEST_FILE) {
        return refuse("FILE_TOO_LARGE", 413, std::to_string(LARGEST_FILE));
    }
    // shareFiles searches messages for this id as plain text, so it must be one that doesn't turn
    // up there by chance.
    const std::string id = randomHex(12);
    Files::File file;
    file.name = Json::text(request.body, "name");
    file.tenantId = request.tenantId;
    file.ownerId = request.userId;
    file.rooms.insert(roomId);
    // The checks above have ruled out negative numbers, so neither conversion wraps round.
    file.size = static_cast<std::uint64_t>(size);
    file.partTotal = static_cast<std::uint64_t>(parts);
    state.part<Files>().files[id] = std::move(file);
    return Answer::success({{"id", id}, {"size", size}});
}

/// The caller's own unfinished upload.
Files::File* openUpload(State& state, const Request& request)
{
    auto& files = state.part<Files>().files;
    const auto found = files.find(request.parameter("file"));
    const bool isOwn = found != files.end() && found->second.ownerId == request.userId && !found->second.isComplete;
    return isOwn ? &found->second : nullptr;
}

Answer receivePart(State& state, const Request& request)
{
    Files::File* file = openUpload(state, request);
    if (!file) {
        return missing();
    }
    const auto type = request.headers.find("content-type");
    const auto form = readMultipart(type == request.headers.end() ? "" : type->second, request.content);
    const auto content = form.find("partFile");
    const std::uint64_t index = number(form, "partIndex");
    // With a partTotal of 3, the indexes 1 to 3 are accepted. finish relies on this range when it
    // merely counts the parts.
    if (content == form.end() || index < 1 || index > file->partTotal) {
        return refuse("BAD_REQUEST", 400, "partIndex and partFile are needed");
    }
    // A part that is sent again replaces the earlier one instead of adding to the count.
    file->parts[index] = content->second.content;
    return Answer::success({{"partIndex", index}});
}

Answer finish(State& state, const Request& request)
{
    Files::File* file = openUpload(state, request);
    if (!file) {
        return missing();
    }
    // Each index lies between 1 and partTotal and is held once, so equal counts mean that no part
    // is missing. The bytes must also add up: parts of 10, 10 and 4 need an announced size of 24.
    // After a refusal the upload stays open, and parts can be sent again.
    if (file->parts.size() != file->partTotal || file->whole().size() != file->size) {
        return refuse("BAD_REQUEST", 400, "The file isn't complete.");
    }
    file->isComplete = true;
    return Answer::success({{"id", request.parameter("file")}});
}

// Succeeds even if there is nothing to drop, so it can be repeated. A finished file isn't touched,
// since openUpload no longer finds it.
Answer abandon(State& state, const Request& request)
{
    if (openUpload(state, request)) {
        state.part<Files>().files.erase(request.parameter("file"));
    }
    return Answer::success();
}

// Downloading

bool mayLoad(State& state, const Files::File& file, const std::string& userId, const std::string& tenantId)
{
    if (!file.isComplete || file.tenantId != tenantId) {
        return false;
    }
    // One room in common is enough. The chat is asked at each download, so somebody who is no
    // longer in any of the rooms can't load the file any more.
    for (const std::string& room : file.rooms) {
        if (state.part<Chat>().room(state, room, userId, tenantId)) {
            return true;
        }
    }
    return false;
}

// Looks at the start of the first piece only, without joining the file. If it is such a record,
// shareFiles searches its text for the ids of further files.
bool isMergedRecord(const Files::File& file)
{
    return !file.parts.empty() && file.parts.begin()->second.pieces.front()->rfind(R"({"MergeMsgs")", 0) == 0;
}

// The counterpart of openUpload for finished files; null stands for an unknown id as well as for a
// refused one.
Files::File* readable(State& state, const Request& request)
{
    auto& files = state.part<Files>().files;
    const auto found = files.find(request.parameter("file"));
    return found != files.end() && mayLoad(state, found->second, request.userId, request.tenantId) ? &found->second
                                                                                                   : nullptr;
}

Answer describe(State& state, const Request& request)
{
    const Files::File* file = readable(state, request);
    if (!file) {
        return missing();
    }
    return Answer::success({{"id", request.parameter("file")}, {"name", file->name}, {"size", file->size}});
}

Answer download(State& state, const Request& request)
{
    const Files::File* file = readable(state, request);
    return file ? Answer::file(file->whole(), "application/octet-stream") : missing();
}

/// What is small or no picture is sent as it is.
Answer downloadThumbnail(State& state, const Request& request)
{
    Files::File* file = readable(state, request);
    // A missing file takes this way, too, because download looks it up again and gives the right
    // answer. A file of exactly 1048576 bytes is still sent whole.
    if (!file || file->size <= LARGEST_THUMBNAIL) {
        return download(state, request);
    }
    // Made at the first request and kept with the file. If no thumbnail comes out, the whole
    // content is kept in its place, so the attempt isn't repeated each time.
    if (!file->thumbnail) {
        const std::string made = thumbnailOf(file->content());
        file->thumbnail = made.empty() ? file->whole() : Content(made);
    }
    return Answer::file(*file->thumbnail, "application/octet-stream");
}

// The object storage for logs

Answer storageAnswer(int status, const char* code, const std::string& message)
{
    const std::string requestId = randomHex(12);
    // No code means success and an empty body. The message is escaped, but the code goes in as it
    // is and must therefore be fit for XML.
    const std::string report = code ? std::string("<?xml version=\"1.0\" encoding=\"UTF-8\"?>\n<Error><Code>") + code +
                                          "</Code><Message>" + escapeHtml(message) + "</Message><RequestId>" +
                                          requestId + "</RequestId></Error>"
                                    : "";
    Answer answer = Answer::file(report, "application/xml");
    answer.status = status;
    answer.headers["x-oss-request-id"] = requestId;
    return answer;
}

/// The signature stands for the verb, the content's digest and type, the date and the object.
Answer storeLog(State& state, const Request& request)
{
    const auto& settings = state.part<Settings>();
    // A missing header counts as empty, and its line stays in the signed text.
    const auto header = [&](const char* name) {
        const auto found = request.headers.find(name);
        return found == request.headers.end() ? std::string() : found->second;
    };
    const std::string key = request.parameter("key");
    // The client has to sign exactly the same lines in the same order. Without content-md5, for
    // instance, an empty line follows PUT.
    const std::string text = "PUT\n" + header("content-md5") + "\n" + header("content-type") + "\n" + header("date") +
                             "\n/" + settings.logBucket + "/" + key;
    const std::string expected =
        "OSS " + settings.logAccessId + ":" + toBase64(hmacSha1(settings.logAccessSecret, text));
    // The date is asked for separately, because a signature over an empty date would otherwise
    // match as well.
    if (header("date").empty() || header("authorization") != expected) {
        return storageAnswer(403, "SignatureDoesNotMatch", "The request signature we calculated does not match.");
    }
    // Another log under the same key replaces the first.
    state.part<Files>().logs[key] = request.content;
    return storageAnswer(200, nullptr, {});
}

} // namespace

// The pieces are pointers, so this joins the parts without copying their bytes.
Content Files::File::whole() const
{
    Content whole;
    for (const auto& [index, part] : parts) {
        whole.pieces.insert(whole.pieces.end(), part.pieces.begin(), part.pieces.end());
    }
    return whole;
}

// Copies the bytes into one string for those who need them in one run, such as thumbnailOf and the
// search in shareFiles. Downloads get by with whole.
std::string Files::File::content() const
{
    std::string bytes;
    for (const auto& piece : whole().pieces) {
        bytes += *piece;
    }
    return bytes;
}

// Opens a room to the files whose ids occur in a message, and to those mentioned in merged records
// among them, however deeply nested. The sender must be able to load a file himself; naming an id
// isn't enough.
void shareFiles(State& state, const std::string& senderId, const std::string& userData, const std::string& roomId)
{
    std::set<std::string> shared;
    std::vector<std::string> texts{userData};
    while (!userData.empty() && !texts.empty()) {
        const std::string text = std::move(texts.back());
        texts.pop_back();
        for (auto& [id, file] : state.part<Files>().files) {
            // insert comes last, so only a permitted file is marked as done. A file that was
            // marked before is skipped, which ends the search even if two records mention each
            // other.
            if (text.find(id) == std::string::npos || !mayLoad(state, file, senderId, file.tenantId) ||
                !shared.insert(id).second) {
                continue;
            }
            file.rooms.insert(roomId);
            if (isMergedRecord(file)) {
                texts.push_back(file.content());
            }
        }
    }
}

void addFileRoutes(Router& router, State& state)
{
    const std::string store = "/api/quivvel/storemgr/1.0/file";
    router.add("post", store + "/room/{room}/upload/ready", announce);
    router.add("post", store + "/upload/{file}", receivePart);
    router.add("post", store + "/finish/{file}", finish);
    router.add("post", store + "/shutdown/{file}", abandon);
    router.add("get", store + "/search/{file}", describe);
    router.add("get", store + "/download/stream/{file}", download);
    router.add("get", store + "/download/thumbnail/{file}", downloadThumbnail);
    // The one route here that is added as open: storeLog checks the signature itself. The path is
    // built from the bucket's name at this moment, so the settings have to be filled in before.
    router.addOpen("put", "/" + state.part<Settings>().logBucket + "/{key...}", storeLog);
}
