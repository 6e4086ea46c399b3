#pragma once

/// From now on, the connections of Qt also trust the authorities in the file that SSL_CERT_FILE names. The application
/// object calls this; what runs without it does so itself, before the first connection.
void trustAuthorityFile();
