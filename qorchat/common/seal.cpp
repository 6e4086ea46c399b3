#include "common/seal.h"

#include "common/settingsfile.h"
#include "tools/savefile.h"

#include <QCryptographicHash>
#include <QDebug>
#include <QDir>
#include <QFileInfo>
#include <QSaveFile>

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
    QSaveFile file(m_path);
    // Other accounts could try passwords on it.
    if (!secret.isEmpty() && file.open(QIODevice::WriteOnly) &&
        file.setPermissions(QFile::ReadOwner | QFile::WriteOwner) && file.write(content) == content.size() &&
        commitWhole(file)) {
        return;
    }
    QFile former(m_path);
    if (!former.open(QIODevice::WriteOnly | QIODevice::Truncate)) {
        qCritical() << "can't empty" << m_path << former.errorString();
    }
}

QByteArray Seal::digest(const QString& secret)
{
    return QCryptographicHash::hash(secret.toUtf8(), QCryptographicHash::Sha256).toHex();
}
