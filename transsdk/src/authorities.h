#pragma once

#include <openssl/ssl.h>

namespace Transport {

/// Lets the context trust the system's authorities and those in the file named by SSL_CERT_FILE.
void trustAuthorities(SSL_CTX* context);

} // namespace Transport
