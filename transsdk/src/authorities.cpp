#include "authorities.h"

#include "qorlogger.h"

#include <cstdlib>
#include <mutex>
#include <openssl/err.h>
#include <openssl/x509v3.h>

namespace Transport {

namespace {

// Threads may be in the middle of a connection when the process ends, and OpenSSL would take its tables away from them.
[[maybe_unused]] const int keepOpenSslToTheEnd = OPENSSL_init_crypto(OPENSSL_INIT_NO_ATEXIT, nullptr);

/// The system's authorities take long to read, so all connections share them.
struct Authorities
{
    std::mutex mutex;
    std::string extraFile;
    X509_STORE* store = nullptr;
};

/// OpenSSL would decode them at a certificate's first use, in whichever connection comes first, and hand them to the
/// other threads by a flag that the thread sanitizer doesn't see.
void decodeExtensions(X509_STORE* store)
{
    const auto* objects = X509_STORE_get0_objects(store);
    for (int index = 0; index < sk_X509_OBJECT_num(objects); ++index) {
        if (X509* certificate = X509_OBJECT_get0_X509(sk_X509_OBJECT_value(objects, index))) {
            X509_check_purpose(certificate, -1, 0);
        }
    }
}

X509_STORE* load(const std::string& extraFile)
{
    ERR_set_mark();
    auto* store = X509_STORE_new();
    // Not X509_STORE_set_default_paths(): there SSL_CERT_FILE takes the place of the system's file.
    X509_STORE_load_file(store, X509_get_default_cert_file());
    X509_STORE_load_path(store, X509_get_default_cert_dir());
    if (!extraFile.empty() && !X509_STORE_load_file(store, extraFile.c_str())) {
        QOR_WARN("{} names {}, which holds no certificate", X509_get_default_cert_file_env(), extraFile);
    }
    decodeExtensions(store);
    ERR_pop_to_mark();
    return store;
}

} // namespace

void trustAuthorities(SSL_CTX* context)
{
    static auto& authorities = *new Authorities;
    const char* setting = std::getenv(X509_get_default_cert_file_env());
    const std::string extraFile = setting ? setting : "";
    const std::lock_guard lock(authorities.mutex);
    if (!authorities.store || authorities.extraFile != extraFile) {
        X509_STORE_free(authorities.store);
        authorities.store = load(extraFile);
        authorities.extraFile = extraFile;
    }
    SSL_CTX_set1_cert_store(context, authorities.store);
}

} // namespace Transport
