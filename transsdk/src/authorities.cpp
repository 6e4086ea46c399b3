#include "authorities.h"

#include "qorlogger.h"

#include <cstdlib>
#include <openssl/err.h>
#include <openssl/x509.h>

namespace {

// Threads may be in the middle of a connection when the process ends, and OpenSSL would take its tables away from them.
[[maybe_unused]] const int keepOpenSslToTheEnd = OPENSSL_init_crypto(OPENSSL_INIT_NO_ATEXIT, nullptr);

} // namespace

void trustAuthorities(SSL_CTX* context)
{
    ERR_set_mark();
    // Not SSL_CTX_set_default_verify_paths(): there SSL_CERT_FILE takes the place of the system's file.
    SSL_CTX_load_verify_file(context, X509_get_default_cert_file());
    SSL_CTX_load_verify_dir(context, X509_get_default_cert_dir());
    const char* extra = std::getenv(X509_get_default_cert_file_env());
    if (extra && *extra && !SSL_CTX_load_verify_file(context, extra))
        QOR_WARN("{} names {}, which holds no certificate", X509_get_default_cert_file_env(), extra);
    ERR_pop_to_mark();
}
