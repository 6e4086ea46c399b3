#pragma once

/// From now on, the connections of Qt also trust the authorities in the file that SSL_CERT_FILE names. The application
/// object does this for the client, when it starts; a test does so itself, before the first connection. It takes
/// a while, and is done once: a second caller waits until it is.
void trustAuthorityFile();
