#pragma once

#include "wqnetfile.h"

#include <qorcurl.h>

namespace QORCLOUD::IM {

/// One request of a transfer to the file server: signed in as its user, broken off when the transfer is cancelled or
/// stands still.
class FileRequest
{
public:
    FileRequest(const WqNETFile& file, const std::string& url);
    FileRequest(const FileRequest&) = delete;
    FileRequest& operator=(const FileRequest&) = delete;

    void addHeader(const std::string& line);
    void post(const std::string& body);
    curl_mime* postForm(); ///< to be filled before perform()

    /// Gives up when fewer bytes a second than this come or go for two minutes.
    void setSlowest(long bytesPerSecond);

    /// Takes the answer's bytes, which else gather in `reply`; false breaks the request off.
    std::function<bool(const char* data, std::size_t length)> write;

    /// The bytes so far and in all: of the form that is sent, else of the answer.
    std::function<void(std::int64_t now, std::int64_t total)> progress;

    /// Blocks; true when the whole answer came, whatever its status.
    bool perform();
    bool isGood() const; ///< status 2xx

    std::string reply;

private:
    static std::size_t onWrite(const char* data, std::size_t size, std::size_t count, void* self);
    static int onProgress(void* self, curl_off_t downloadTotal, curl_off_t downloadNow, curl_off_t uploadTotal,
                          curl_off_t uploadNow);
    CURLcode run();

    template<typename Value>
    void set(CURLoption option, Value value)
    {
        curl_easy_setopt(m_handle.get(), option, value);
    }

    const std::function<bool()> m_cancelled;
    Qor::Curl::Handle m_handle;
    Qor::Curl::Headers m_headers;
    std::unique_ptr<curl_mime, decltype(&curl_mime_free)> m_form{nullptr, curl_mime_free};
};

} // namespace QORCLOUD::IM
