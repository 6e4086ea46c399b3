#include "webaddress.h"

#include "qorlogger.h"

#include <cstdlib>
#include <curl/curl.h>
#include <memory>

namespace Transport {

namespace {

std::string part(CURLU* url, CURLUPart which)
{
    char* text = nullptr;
    if (curl_url_get(url, which, &text, 0) != CURLUE_OK) {
        return {};
    }
    std::string copy = text;
    curl_free(text);
    return copy;
}

} // namespace

std::optional<WebAddress> WebAddress::parse(const std::string& text)
{
    const std::unique_ptr<CURLU, void (*)(CURLU*)> url(curl_url(), curl_url_cleanup);
    const auto flags = CURLU_DEFAULT_SCHEME | CURLU_NON_SUPPORT_SCHEME;
    if (text.empty() || !url || curl_url_set(url.get(), CURLUPART_URL, text.c_str(), flags) != CURLUE_OK) {
        QOR_ERROR("this is no server address: \"{}\"", text.substr(0, text.find('?')));
        return std::nullopt;
    }
    WebAddress address;
    address.host = part(url.get(), CURLUPART_HOST);
    const auto scheme = part(url.get(), CURLUPART_SCHEME);
    if (scheme != "https" && scheme != "wss") {
        QOR_ERROR("refusing to speak {} to {}: only encrypted connections are made", scheme, address.host);
        return std::nullopt;
    }
    if (const auto port = part(url.get(), CURLUPART_PORT); !port.empty()) {
        address.port = static_cast<unsigned short>(std::atoi(port.c_str()));
    }
    address.path = part(url.get(), CURLUPART_PATH);
    if (const auto query = part(url.get(), CURLUPART_QUERY); !query.empty()) {
        address.path += "?" + query;
    }
    return address;
}

std::string WebAddress::hostAndPort() const
{
    return port == 443 ? host : host + ":" + std::to_string(port);
}

} // namespace Transport
