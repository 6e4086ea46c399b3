#pragma once

#include "blockingcall.h"

#include <string>

namespace Transport {

struct HttpReply
{
    long status = 0; ///< 0 when no answer came
    std::string body;

    bool isGood() const { return status / 100 == 2; }
};

// HTTPS requests on the caller's thread, over IPv4, with the certificate verified. Failures are logged.
HttpReply httpGet(const std::string& url, const BlockingCall& call);
HttpReply httpPost(const std::string& url, const std::string& body, const BlockingCall& call);

} // namespace Transport
