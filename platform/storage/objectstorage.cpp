/*
 * Uploads a file to an object storage with one signed HTTPS PUT. putObject() opens the file,
 * builds the address and the headers, and runs a blocking libcurl transfer that reads the body
 * from the file and asks the caller whether to stop. Date, content type, bucket and key are part
 * of the signed text, so the request must carry the same ones. judge() then makes the result out
 * of the transfer code, the HTTP status and the XML answer.
 */
#include "objectstorage.h"

#include "qorcurl.h"
#include "qorurl.h"

#include <cstdio>
#include <ctime>
#include <fmt/chrono.h>
#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <sys/stat.h>

namespace QORCLOUD {

namespace {

constexpr char CONTENT_TYPE[] = "application/octet-stream";

using File = std::unique_ptr<std::FILE, int (*)(std::FILE*)>;

// Encodes what lies between the slashes, so that the slashes themselves stay. For "logs/a.txt" the
// rounds take 0 to 4 and 5 to 10, then start is 11 and the loop ends. Because start may equal the
// size, an empty key still gives "/", and a slash at the end is kept.
std::string encodedPath(const std::string& key)
{
    std::string path;
    for (std::size_t start = 0; start <= key.size();) {
        const auto end = std::min(key.find('/', start), key.size());
        path += '/' + Qor::Url::encode(key.substr(start, end - start));
        start = end + 1;
    }
    return path;
}

/// A named endpoint has a host for each bucket; a host of its own, as a test or a private storage has one, gets the
/// bucket in the path.
std::string objectUrl(const OSS_Info& info, const std::string& key)
{
    // With bucket b and key k, the endpoint "store:9000" has a colon and gives the path /b/k. A
    // bare name gives the path /k, and b goes in front of the host.
    const bool isHost = info.endpoint.find_first_of(".:") != std::string::npos;
    const auto host = isHost ? info.endpoint + '/' + Qor::Url::encode(info.bucket)
                             : info.bucket + '.' + info.endpoint + QOR_STORAGE_DOMAIN;
    return "https://" + host + encodedPath(key);
}

/// HMAC-SHA1 over the verb, the content's digest (none) and type, the date and the object, in Base64.
std::string signature(const OSS_Info& info, const std::string& date, const std::string& key)
{
    // The key is signed as it is, not encoded as in the URL.
    const auto text = fmt::format("PUT\n\n{}\n{}\n/{}/{}", CONTENT_TYPE, date, info.bucket, key);
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned size = 0;
    HMAC(EVP_sha1(), info.accessSecret.data(), int(info.accessSecret.size()),
         reinterpret_cast<const unsigned char*>(text.data()), text.size(), digest, &size);
    // Base64 makes 4 characters of 3 bytes, so the 20 bytes of SHA-1 become 28. The closing zero
    // that EVP_EncodeBlock adds isn't counted in length.
    unsigned char encoded[EVP_MAX_MD_SIZE * 2];
    const int length = EVP_EncodeBlock(encoded, digest, int(size));
    return {reinterpret_cast<char*>(encoded), std::size_t(length)};
}

/// The text of one element of the storage's XML answer.
std::string element(const std::string& xml, const std::string& name)
{
    const auto start = xml.find('<' + name + '>');
    const auto end = xml.find("</" + name + '>');
    if (start == std::string::npos || end == std::string::npos || end < start) {
        return {};
    }
    // The 2 stands for the angle brackets: in "<Code>X</Code>" the text begins at 0 + 4 + 2 = 6
    // and ends at 7.
    const auto from = start + name.size() + 2;
    return xml.substr(from, end - from);
}

std::size_t keepAnswer(const char* data, std::size_t size, std::size_t count, void* answer)
{
    constexpr std::size_t enough = 64 * 1024; // an error report; more of it isn't kept
    auto& text = *static_cast<std::string*>(answer);
    // The inner min keeps the subtraction from wrapping below zero. With 65000 bytes kept, 536 of
    // the next 1000 are added.
    text.append(data, std::min(size * count, enough - std::min(enough, text.size())));
    // The full size is reported even if part was left out, since libcurl takes a smaller number
    // for a write error and ends the transfer.
    return size * count;
}

int askWhetherCancelled(void* cancelled, curl_off_t, curl_off_t, curl_off_t, curl_off_t)
{
    // A result other than 0 makes libcurl abort, which judge() reports as "Transfer". libcurl asks
    // only while CURLOPT_NOPROGRESS is 0.
    return (*static_cast<const std::function<bool()>*>(cancelled))() ? 1 : 0;
}

PutResult judge(CURL* request, CURLcode transfer, const std::string& answer)
{
    if (transfer != CURLE_OK) {
        return {false, "Transfer", curl_easy_strerror(transfer), {}};
    }
    const long status = Qor::Curl::status(request);
    if (status >= 200 && status < 300) {
        return {true, {}, {}, {}};
    }
    const auto code = element(answer, "Code");
    return {false, code.empty() ? fmt::format("HTTP {}", status) : code, element(answer, "Message"),
            element(answer, "RequestId")};
}

} // namespace

PutResult putObject(const OSS_Info& info, const std::string& file, const std::string& key,
                    const std::function<bool()>& cancelled)
{
    const File body(std::fopen(file.c_str(), "rb"), std::fclose);
    // The size is asked of the open file, not of its name, so it belongs to the very file that is
    // sent.
    struct stat status = {};
    if (!body || fstat(fileno(body.get()), &status) != 0) {
        return {false, "Transfer", "the file can't be read", {}};
    }
    const auto request = Qor::Curl::request(objectUrl(info, key));
    if (!request) {
        return {false, "Transfer", "out of memory", {}};
    }

    // Made once, because the header and the signature must hold the same text.
    const auto date = fmt::format("{:%a, %d %b %Y %H:%M:%S GMT}", fmt::gmtime(std::time(nullptr)));
    Qor::Curl::Headers headers;
    // The empty "Expect:" stops libcurl from sending "Expect: 100-continue" and waiting for the
    // storage's consent before the body.
    for (const auto& header : {"Date: " + date, std::string("Content-Type: ") + CONTENT_TYPE, std::string("Expect:"),
                               "Authorization: OSS " + info.accessId + ':' + signature(info, date, key)}) {
        // Appending gives back the head of the same list, so it is released first; otherwise
        // reset() would free the list it is to hold.
        headers.reset(curl_slist_append(headers.release(), header.c_str()));
    }

    std::string answer;
    // curl_easy_setopt is variadic and converts nothing, so numbers must have the type the option
    // wants, such as 1L. CURLOPT_PATH_AS_IS keeps libcurl from folding "/../" in a key, which
    // would then differ from the signed one.
    const auto set = [&](CURLoption option, auto value) { curl_easy_setopt(request.get(), option, value); };
    set(CURLOPT_UPLOAD, 1L);
    set(CURLOPT_READDATA, body.get());
    set(CURLOPT_INFILESIZE_LARGE, curl_off_t(status.st_size));
    set(CURLOPT_HTTPHEADER, headers.get());
    set(CURLOPT_PATH_AS_IS, 1L);
    set(CURLOPT_WRITEFUNCTION, keepAnswer);
    set(CURLOPT_WRITEDATA, &answer);
    set(CURLOPT_CONNECTTIMEOUT_MS, 10000L);
    set(CURLOPT_LOW_SPEED_LIMIT, 1L); // a storage that takes nothing more is given up after half a minute
    set(CURLOPT_LOW_SPEED_TIME, 30L);
    set(CURLOPT_NOPROGRESS, 0L);
    set(CURLOPT_XFERINFOFUNCTION, askWhetherCancelled);
    set(CURLOPT_XFERINFODATA, &cancelled);
    const auto transfer = curl_easy_perform(request.get());
    return judge(request.get(), transfer, answer);
}

} // namespace QORCLOUD
