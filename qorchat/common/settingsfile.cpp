#include "common/settingsfile.h"

#include <QDeadlineTimer>
#include <QDir>
#include <QFileInfo>
#include <QSettings>
#include <QStandardPaths>
#include <QThread>

namespace {

class Ini : public QSettings
{
public:
    Ini(const QString& path, const char* codec)
        : QSettings(path, QSettings::IniFormat)
    {
        if (codec) {
            setIniCodec(codec);
        }
    }
};

/// Who is killed while taking the lock leaves it empty, and QSettings would wait half a minute for a process that isn't
/// there. One that lives fills it at once.
void removeDeadLock(const QString& path)
{
    const QString lock = path + ".lock";
    const QDeadlineTimer patience(200);
    while (QFile::exists(lock) && QFileInfo(lock).size() == 0) {
        if (patience.hasExpired()) {
            QFile::remove(lock);
            return;
        }
        QThread::msleep(2);
    }
}

} // namespace

QString SettingsFile::pathOf(const QString& name)
{
    return QStandardPaths::writableLocation(QStandardPaths::AppConfigLocation) + QDir::separator() + name;
}

bool SettingsFile::exists() const
{
    return QFile::exists(m_path);
}

QVariant SettingsFile::value(const QString& key, const QVariant& fallback) const
{
    return Ini(m_path, m_codec).value(key, fallback);
}

void SettingsFile::write(const QVariantMap& values, Present present) const
{
    const auto restrict = [this] {
        if (QFile::permissions(m_path) &
            (QFile::ReadGroup | QFile::WriteGroup | QFile::ReadOther | QFile::WriteOther)) {
            QFile::setPermissions(m_path, QFile::ReadOwner | QFile::WriteOwner);
        }
    };
    // A file that is replaced hands its permissions on; a new one must be given them.
    const bool isNew = !exists();
    if (!isNew) {
        restrict();
    }
    removeDeadLock(m_path);
    {
        Ini file(m_path, m_codec);
        for (auto value = values.begin(); value != values.end(); ++value) {
            const bool there = file.contains(value.key());
            // What doesn't change isn't written again.
            if (!there || (present == Present::Replace && file.value(value.key()) != *value)) {
                file.setValue(value.key(), *value);
            }
        }
    }
    if (isNew) {
        restrict();
    }
}
