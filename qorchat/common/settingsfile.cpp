#include "common/settingsfile.h"

#include <fcntl.h>
#include <mutex>
#include <QCoreApplication>
#include <QDeadlineTimer>
#include <QDebug>
#include <QDir>
#include <QFileInfo>
#include <QSettings>
#include <QStandardPaths>
#include <QTemporaryFile>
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

/// QSettings takes a part of the file for the whole when the disk becomes full while it writes, and everything else is
/// lost. So it writes only where there is room enough.
bool canBeReplaced(const QString& path)
{
    constexpr off_t MARGIN = 256 * 1024;
    QFile file(path);
    if (file.exists() && !file.open(QIODevice::ReadOnly)) {
        return false;
    }
    QDir().mkpath(QFileInfo(path).path());
    QTemporaryFile trial(path + ".XXXXXX");
    return trial.open() && posix_fallocate(trial.handle(), 0, file.size() + MARGIN) == 0;
}

/// What isn't written yet, by file. Where it can't be, it counts for this process alone.
class Unsaved
{
public:
    QVariantMap of(const QString& path)
    {
        const std::lock_guard lock(m_mutex);
        return m_values.value(path);
    }
    void keep(const QString& path, const QVariantMap& values)
    {
        const std::lock_guard lock(m_mutex);
        for (auto value = values.begin(); value != values.end(); ++value) {
            m_values[path].insert(value.key(), *value);
        }
    }
    void forget(const QString& path, const QVariantMap& written)
    {
        const std::lock_guard lock(m_mutex);
        for (auto value = written.begin(); value != written.end(); ++value) {
            if (m_values[path].value(value.key()) == *value) {
                m_values[path].remove(value.key());
            }
        }
    }

private:
    std::mutex m_mutex;
    QMap<QString, QVariantMap> m_values;
};

Unsaved& unsaved()
{
    static auto& values = *new Unsaved;
    return values;
}

/// As QSettings takes it.
QString plain(const QString& key)
{
    return key.startsWith('/') ? key.mid(1) : key;
}

void closeToOthers(const QString& path)
{
    if (QFile::permissions(path) & (QFile::ReadGroup | QFile::WriteGroup | QFile::ReadOther | QFile::WriteOther)) {
        QFile::setPermissions(path, QFile::ReadOwner | QFile::WriteOwner);
    }
}

QString troubleWith(const QString& path)
{
    return QCoreApplication::translate("SettingsFile", "The settings can't be read or saved. Please check the disk and "
                                                       "the file %1.")
        .arg(path);
}

} // namespace

SettingsTrouble* SettingsTrouble::instance()
{
    static auto* trouble = new SettingsTrouble;
    return trouble;
}

QString SettingsFile::pathOf(const QString& name)
{
    return QStandardPaths::writableLocation(QStandardPaths::AppConfigLocation) + QDir::separator() + name;
}

bool SettingsFile::exists() const
{
    return QFile::exists(m_path);
}

QString SettingsFile::trouble() const
{
    return canBeReplaced(m_path) ? QString() : troubleWith(m_path);
}

QVariant SettingsFile::value(const QString& key, const QVariant& fallback) const
{
    const QVariant value = unsaved().of(m_path).value(plain(key));
    return value.isValid() ? value : Ini(m_path, m_codec).value(key, fallback);
}

bool SettingsFile::write(const QVariantMap& values, Present present) const
{
    // Else a thread could put back what another has just replaced.
    static std::mutex turns;
    static QDeadlineTimer pause; // After a failure, since the defaults are written again and again.
    std::unique_lock turn(turns);
    closeToOthers(m_path); // A file that is replaced hands its permissions on.
    const bool isKnown = !unsaved().of(m_path).isEmpty();
    QVariantMap changes;
    for (auto value = values.begin(); value != values.end(); ++value) {
        const QVariant there = this->value(value.key());
        // What doesn't change isn't written again.
        if (!there.isValid() || (present == Present::Replace && there != *value)) {
            changes.insert(plain(value.key()), *value);
        }
    }
    if (changes.isEmpty() && (!isKnown || !pause.hasExpired())) {
        return !isKnown;
    }
    unsaved().keep(m_path, changes);
    changes = unsaved().of(m_path); // With what couldn't be written before.
    const bool isWritten = canBeReplaced(m_path) && store(changes);
    if (isWritten) {
        unsaved().forget(m_path, changes);
    } else {
        pause.setRemainingTime(1000);
    }
    turn.unlock();
    if (!isWritten && !isKnown) {
        qCritical() << "can't write" << m_path;
        emit SettingsTrouble::instance()->sig_notSaved(troubleWith(m_path));
    }
    return isWritten;
}

bool SettingsFile::store(const QVariantMap& values) const
{
    removeDeadLock(m_path);
    Ini file(m_path, m_codec);
    for (auto value = values.begin(); value != values.end(); ++value) {
        file.setValue(value.key(), *value);
    }
    file.sync();
    closeToOthers(m_path); // It may be new.
    return file.status() != QSettings::AccessError;
}
