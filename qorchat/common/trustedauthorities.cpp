#include "common/trustedauthorities.h"

#include <QSslConfiguration>

void trustAuthorityFile()
{
    const QString file = qEnvironmentVariable("SSL_CERT_FILE");
    if (file.isEmpty()) {
        return;
    }
    QSslConfiguration configuration = QSslConfiguration::defaultConfiguration();
    configuration.setCaCertificates(QSslConfiguration::systemCaCertificates() + QSslCertificate::fromPath(file));
    QSslConfiguration::setDefaultConfiguration(configuration);
}
