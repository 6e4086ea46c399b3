/*
 * Runs one HTTP request on a libcurl handle. The constructor signs it in and installs the
 * callbacks; headers and a body or form are added next, then perform() hands the headers over and
 * drives the transfer until it ends or is cancelled. The answer goes to write or into reply, and
 * isGood() judges its status afterwards.
 */
#include "filerequest.h"

#include "qorlogger.h"

#include <csignal>
#include <stdexcept>

namespace QORCLOUD::IM {

namespace {

// OpenSSL writes to a connection even when the peer has closed it, which would end the process.
void blockBrokenPipeSignal()
{
    sigset_t signals;
    sigemptyset(&signals);
    sigaddset(&signals, SIGPIPE);
    // Applies to the calling thread only, so perform() does it each time; a write to a closed
    // connection then fails with EPIPE instead.
    pthread_sigmask(SIG_BLOCK, &signals, nullptr);
}

} // namespace

FileRequest::FileRequest(const WqNETFile& file, const std::string& url)
    : m_cancelled(file.cancelled)
    , m_handle(Qor::Curl::request(url))
{
    if (!m_handle) {
        throw std::runtime_error("curl_easy_init error");
    }
    addHeader("X-User-Id:" + file.userId);
    addHeader("X-Auth-Token:" + file.token);
    set(CURLOPT_CONNECTTIMEOUT_MS, long(file.timeoutMs));
    set(CURLOPT_WRITEFUNCTION, onWrite);
    set(CURLOPT_WRITEDATA, this);
    set(CURLOPT_XFERINFOFUNCTION, onProgress);
    set(CURLOPT_XFERINFODATA, this);
    set(CURLOPT_NOPROGRESS, 0L);
    setSlowest(1);
}

void FileRequest::addHeader(const std::string& line)
{
    // When appending fails, the old list stays and only this line is missing.
    if (auto* list = curl_slist_append(m_headers.get(), line.c_str())) {
        static_cast<void>(m_headers.release()); // The new list begins with it.
        m_headers.reset(list);
    }
}

// The size is set first, because CURLOPT_COPYPOSTFIELDS copies that many bytes at once; body may
// go away afterwards.
void FileRequest::post(const std::string& body)
{
    set(CURLOPT_POSTFIELDSIZE, long(body.size()));
    set(CURLOPT_COPYPOSTFIELDS, body.c_str());
}

curl_mime* FileRequest::postForm()
{
    addHeader("Expect:"); // not every server tells to go on, and each upload would wait a second for it
    m_form.reset(curl_mime_init(m_handle.get()));
    set(CURLOPT_MIMEPOST, m_form.get());
    return m_form.get();
}

void FileRequest::setSlowest(long bytesPerSecond)
{
    set(CURLOPT_LOW_SPEED_LIMIT, bytesPerSecond);
    set(CURLOPT_LOW_SPEED_TIME, 120L);
}

bool FileRequest::perform()
{
    blockBrokenPipeSignal();
    set(CURLOPT_HTTPHEADER, m_headers.get());
    const CURLcode result = run();
    if (result != CURLE_OK) {
        QOR_WARN("file transfer: {}", curl_easy_strerror(result));
    }
    return result == CURLE_OK;
}

bool FileRequest::isGood() const
{
    // 204 / 100 is 2, but 404 / 100 is 4; perform() can be true for both.
    return Qor::Curl::status(m_handle.get()) / 100 == 2;
}

CURLcode FileRequest::run()
{
    // The multi interface lets the loop ask for cancellation about every 100 ms, even when no
    // bytes move.
    const std::unique_ptr<CURLM, decltype(&curl_multi_cleanup)> multi(curl_multi_init(), curl_multi_cleanup);
    curl_multi_add_handle(multi.get(), m_handle.get());
    int running = 1;
    while (running && !(m_cancelled && m_cancelled())) {
        if (curl_multi_perform(multi.get(), &running) != CURLM_OK) {
            break;
        }
        if (running) {
            curl_multi_poll(multi.get(), nullptr, 0, 100, nullptr);
        }
    }
    int left = 0;
    // Read before the handle is removed, which discards the message. Without a message the
    // transfer didn't reach its end, and counts as aborted.
    const CURLMsg* end = curl_multi_info_read(multi.get(), &left);
    const CURLcode result = end ? end->data.result : CURLE_ABORTED_BY_CALLBACK;
    curl_multi_remove_handle(multi.get(), m_handle.get());
    return result;
}

std::size_t FileRequest::onWrite(const char* data, std::size_t size, std::size_t count, void* self)
{
    auto& request = *static_cast<FileRequest*>(self);
    const std::size_t length = size * count;
    if (request.write) {
        return request.write(data, length) ? length : CURL_WRITEFUNC_ERROR;
    }
    request.reply.append(data, length);
    return length;
}

int FileRequest::onProgress(void* self, curl_off_t downloadTotal, curl_off_t downloadNow, curl_off_t uploadTotal,
                            curl_off_t uploadNow)
{
    if (const auto& progress = static_cast<FileRequest*>(self)->progress) {
        // With a form of 1000 bytes half sent this reports 500 of 1000, and it stays with the
        // upload's figures while the answer arrives.
        uploadTotal ? progress(uploadNow, uploadTotal) : progress(downloadNow, downloadTotal);
    }
    // 0 lets the transfer go on; cancelling is left to run().
    return 0;
}

} // namespace QORCLOUD::IM
