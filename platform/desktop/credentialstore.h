#pragma once

#include <QString>

/// The user's keyring, which holds a secret under each name. Waits up to two seconds for an answer.
class CredentialStore
{
public:
    /// False when the secret isn't kept: there is no keyring, or it is locked.
    static bool write(const QString& name, const QString& secret);
    /// Empty when there is none.
    static QString read(const QString& name);
};
