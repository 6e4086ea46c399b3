/*
 * Adds the certificates from the file that SSL_CERT_FILE names to Qt's default SSL configuration,
 * once per process. Without that variable the configuration stays as it is.
 */
#include "common/trustedauthorities.h"

#include <mutex>
#include <QSslConfiguration>

namespace {

void readAuthorities()
{
    const QString file = qEnvironmentVariable("SSL_CERT_FILE");
    if (file.isEmpty()) {
        return;
    }
    QSslConfiguration configuration = QSslConfiguration::defaultConfiguration();
    // The system's authorities are listed again because setCaCertificates() replaces the whole
    // list.
    configuration.setCaCertificates(QSslConfiguration::systemCaCertificates() + QSslCertificate::fromPath(file));
    QSslConfiguration::setDefaultConfiguration(configuration);
}

} // namespace

void trustAuthorityFile()
{
    static std::once_flag once;
    std::call_once(once, readAuthorities);
}
