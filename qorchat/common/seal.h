#pragma once

#include <QString>

/// Says which secret among the settings still counts, in a file of its own. On a full disk the settings stay as they
/// were, with a token that has ended; but this file can be emptied there, and nothing else is lost with it.
class Seal
{
public:
    /// In the user's configuration folder.
    explicit Seal(const QString& name);

    /// Anything does before the first put().
    bool fits(const QString& secret) const;
    /// From now on nothing else fits; where this can't be written, nothing at all.
    void put(const QString& secret) const;

    static QByteArray digest(const QString& secret);

private:
    QString m_path;
};
