#pragma once

#include <cstdlib>
#include <curl/curl.h>
#include <memory>
#include <openssl/ssl.h>
#include <string>

/// What every transfer of ours over libcurl has in common. Link CURL::libcurl and OpenSSL::SSL where you include this.
namespace Qor::Curl {

struct Cleanup
{
    void operator()(CURL* handle) const { curl_easy_cleanup(handle); }
    void operator()(curl_slist* list) const { curl_slist_free_all(list); }
};
using Handle = std::unique_ptr<CURL, Cleanup>;
using Headers = std::unique_ptr<curl_slist, Cleanup>;

/// The file named by SSL_CERT_FILE, in addition to the system's authorities.
inline CURLcode trustNamedAuthority(CURL*, void* context, void*)
{
    if (const char* file = std::getenv("SSL_CERT_FILE"); file && *file) {
        SSL_CTX_load_verify_locations(static_cast<SSL_CTX*>(context), file, nullptr);
    }
    return CURLE_OK;
}

/// A handle for this address that verifies certificates and host names; null when there is no memory.
inline Handle request(const std::string& url)
{
    Handle handle(curl_easy_init());
    if (!handle) {
        return handle;
    }
    curl_easy_setopt(handle.get(), CURLOPT_URL, url.c_str());
    curl_easy_setopt(handle.get(), CURLOPT_SSL_VERIFYPEER, 1L);
    curl_easy_setopt(handle.get(), CURLOPT_SSL_VERIFYHOST, 2L);
    curl_easy_setopt(handle.get(), CURLOPT_SSL_CTX_FUNCTION, trustNamedAuthority);
    curl_easy_setopt(handle.get(), CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(handle.get(), CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(handle.get(), CURLOPT_TCP_NODELAY, 1L);
    curl_easy_setopt(handle.get(), CURLOPT_NETRC, long(CURL_NETRC_IGNORED));
    return handle;
}

inline long status(CURL* handle)
{
    long status = 0;
    curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);
    return status;
}

} // namespace Qor::Curl
