#include "common/seal.h"

#include "common/settingsfile.h"

#include <QCryptographicHash>
#include <QDebug>
#include <QDir>
#include <QFileInfo>
#include <unistd.h>

Seal::Seal(const QString& name)
    : m_path(SettingsFile::pathOf(name))
{
}

bool Seal::fits(const QString& secret) const
{
    QFile file(m_path);
    return !file.exists() || (file.open(QIODevice::ReadOnly) && file.readAll() == digest(secret));
}

void Seal::put(const QString& secret) const
{
    QDir().mkpath(QFileInfo(m_path).path());
    const QByteArray content = digest(secret);
    // In its place, and never empty: a full disk still has the room that it takes. A damaged one may be longer.
    QFile file(m_path);
    // Other accounts could try passwords on it.
    if (file.open(QIODevice::ReadWrite | QIODevice::Unbuffered) &&
        file.setPermissions(QFile::ReadOwner | QFile::WriteOwner) && file.write(content) == content.size() &&
        file.resize(content.size())) {
        fsync(file.handle()); // The settings are on the disk at once, too.
    } else if (!file.resize(0)) {
        qCritical() << "can't empty" << m_path << file.errorString();
    }
}

QByteArray Seal::digest(const QString& secret)
{
    return QCryptographicHash::hash(secret.toUtf8(), QCryptographicHash::Sha256).toHex();
}
