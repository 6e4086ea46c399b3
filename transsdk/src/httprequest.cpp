/*
 * Makes an HTTPS request on the caller's thread, with a BlockingCall to bound both the name
 * look-up and the transfer. The look-up runs on another thread, its result goes to curl as a fixed
 * entry, and the transfer is then driven in short steps. A bad address, a failed look-up or a
 * failed transfer gives an empty reply with status 0, while an answer outside 2xx is returned with
 * its status and body.
 */
#include "httprequest.h"

#include "authorities.h"
#include "namelookup.h"
#include "qorcurl.h"
#include "qorlogger.h"
#include "transsettings.h"
#include "webaddress.h"

#include <memory>
#include <mutex>

namespace Transport {

namespace {

using Multi = std::unique_ptr<CURLM, CURLMcode (*)(CURLM*)>;

// Several threads may make their first request together: one runs the set-up while the others wait
// for it. The flag is never destroyed, so threads that are left at the end of the process can
// still use it.
void startCurl()
{
    static auto& once = *new std::once_flag;
    std::call_once(once, [] { curl_global_init(CURL_GLOBAL_DEFAULT); });
}

std::size_t keep(char* data, std::size_t size, std::size_t count, void* body)
{
    auto& text = *static_cast<std::string*>(body);
    // Taking fewer bytes than offered makes curl end the transfer with a write error, so a reply
    // beyond the limit fails as a whole instead of being cut.
    if (text.size() + size * count > transSettings().largestMessage) {
        return 0;
    }
    text.append(data, size * count);
    return size * count;
}

// curl calls this when it has set up a TLS context, before the handshake. The shared store takes
// the place of curl's own certificate files, which configure() turns off.
CURLcode addAuthorities(CURL*, void* context, void*)
{
    trustAuthorities(static_cast<SSL_CTX*>(context));
    return CURLE_OK;
}

/// curl's own look-up can't be ended, so it is told the addresses: "HOST:PORT:ADDRESS,ADDRESS". Empty without any.
std::string addressEntry(const WebAddress& address, const BlockingCall& call)
{
    // Shared with the callback, because after a timeout the look-up goes on and sets its value
    // when this function has long returned.
    auto found = std::make_shared<std::promise<std::vector<std::string>>>();
    auto addresses = found->get_future();
    lookUpName(address.host, [found](std::vector<std::string> result) { found->set_value(std::move(result)); });
    if (!call.wait(addresses)) {
        return {};
    }
    std::string all;
    for (const auto& one : addresses.get()) {
        all += (all.empty() ? "" : ",") + one;
    }
    return all.empty() ? all : address.host + ":" + std::to_string(address.port) + ":" + all;
}

void configure(CURL* easy, const std::string* body, curl_slist* headers, std::string& reply)
{
    curl_easy_setopt(easy, CURLOPT_DEFAULT_PROTOCOL, "https");
    curl_easy_setopt(easy, CURLOPT_PROTOCOLS_STR, "https");
    curl_easy_setopt(easy, CURLOPT_PROXY, ""); // the websocket knows of no proxy either
    curl_easy_setopt(easy, CURLOPT_IPRESOLVE, CURL_IPRESOLVE_V4);
    curl_easy_setopt(easy, CURLOPT_CAINFO, nullptr);
    curl_easy_setopt(easy, CURLOPT_CAPATH, nullptr);
    curl_easy_setopt(easy, CURLOPT_SSL_CTX_FUNCTION, addAuthorities);
    curl_easy_setopt(easy, CURLOPT_WRITEFUNCTION, keep);
    curl_easy_setopt(easy, CURLOPT_WRITEDATA, &reply);
    if (!body) {
        return;
    }
    curl_easy_setopt(easy, CURLOPT_HTTPHEADER, headers);
    // curl keeps the pointer to the body and doesn't copy it, so the string must live until the
    // transfer ends. Without the size, curl would measure the text only up to its first zero byte.
    curl_easy_setopt(easy, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(body->size()));
    curl_easy_setopt(easy, CURLOPT_POSTFIELDS, body->c_str());
}

/// Drives the one transfer until it is done or the call's patience ends.
CURLcode transfer(CURLM* multi, const BlockingCall& call)
{
    int running = 1;
    while (!call.isOver()) {
        if (curl_multi_perform(multi, &running) != CURLM_OK) {
            return CURLE_FAILED_INIT;
        }
        int left = 0;
        // The multi handle holds a single transfer, so the first message is the end of that one.
        if (const auto* message = curl_multi_info_read(multi, &left)) {
            return message->data.result;
        }
        // Activity on the connection ends this sleep early. Otherwise it lasts 50 ms at most, so
        // that a stop of the transport is noticed soon.
        curl_multi_poll(multi, nullptr, 0, static_cast<int>(call.slice().count()), nullptr);
    }
    return CURLE_OPERATION_TIMEDOUT;
}

HttpReply request(const std::string& url, const std::string* body, const BlockingCall& call)
{
    startCurl();
    const auto address = WebAddress::parse(url);
    if (!address) {
        return {};
    }
    // The query stays out of the log lines: "/a?b=c" becomes "/a". Without a question mark find()
    // gives npos, and substr() keeps the whole path.
    const std::string place = address->hostAndPort() + address->path.substr(0, address->path.find('?'));
    const std::string entry = addressEntry(*address, call);
    if (entry.empty()) {
        QOR_ERROR("{}: the name was not found", place);
        return {};
    }
    HttpReply reply;
    // curl keeps only pointers to these two lists, so they are declared before the handle and
    // destroyed after it.
    const Qor::Curl::Headers addresses(curl_slist_append(nullptr, entry.c_str()));
    const Qor::Curl::Headers headers(curl_slist_append(nullptr, "Content-Type:application/json;charset=UTF-8"));
    const auto easy = Qor::Curl::request(url);
    const Multi multi(curl_multi_init(), curl_multi_cleanup);
    if (!easy || !multi) {
        return {};
    }
    configure(easy.get(), body, headers.get(), reply.body);
    curl_easy_setopt(easy.get(), CURLOPT_RESOLVE, addresses.get());
    curl_multi_add_handle(multi.get(), easy.get());
    const auto result = transfer(multi.get(), call);
    reply.status = Qor::Curl::status(easy.get());
    curl_multi_remove_handle(multi.get(), easy.get());
    if (result != CURLE_OK) {
        QOR_ERROR("{}: curl_easy_strerror={}", place, curl_easy_strerror(result));
        return {};
    }
    if (!reply.isGood()) {
        QOR_WARN("{}: answered with status {}", place, reply.status);
    }
    return reply;
}

} // namespace

HttpReply httpGet(const std::string& url, const BlockingCall& call)
{
    return request(url, nullptr, call);
}

HttpReply httpPost(const std::string& url, const std::string& body, const BlockingCall& call)
{
    return request(url, &body, call);
}

} // namespace Transport
