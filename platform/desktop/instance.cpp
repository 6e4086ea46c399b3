#include "instance.h"

#include <cerrno>
#include <fcntl.h>
#include <filesystem>
#include <QCoreApplication>
#include <QCryptographicHash>
#include <QDir>
#include <QFile>
#include <QFileInfo>
#include <QStandardPaths>
#include <unistd.h>

namespace {

constexpr char VISIT[] = "Qorcloud-Visit";
constexpr char LOCK[] = "instance.lock";

struct flock wholeFile()
{
    struct flock whole = {};
    whole.l_type = F_WRLCK;
    whole.l_whence = SEEK_SET;
    return whole;
}

int lockfile(int descriptor)
{
    struct flock whole = wholeFile();
    // The lock of this very descriptor: a plain one would end when anything in the process opens and closes the file.
    return fcntl(descriptor, F_OFD_SETLK, &whole);
}

/// Also when this process isn't a visit.
QString visitFolder(QStandardPaths::StandardLocation generic)
{
    return QStandardPaths::writableLocation(generic) + '/' + VISIT;
}

/// Deletes what lies in a visit's folder, but the lock. Links are deleted and not followed, and a folder that is one
/// itself is left alone: it may lead to anything.
void emptyVisitFolder(const QString& path)
{
    const QFileInfo folder(path);
    if (folder.isSymLink() || !folder.isDir()) {
        return;
    }
    const auto all = QDir::AllEntries | QDir::Hidden | QDir::System | QDir::NoDotAndDotDot;
    for (const QString& name : QDir(path).entryList(all)) {
        if (name != LOCK) {
            std::error_code error; // What can't be deleted is tried again next time.
            std::filesystem::remove_all(QFile::encodeName(path + '/' + name).toStdString(), error);
        }
    }
}

} // namespace

void setApplicationIdentity(bool isVisit)
{
    QCoreApplication::setApplicationName(isVisit ? VISIT : "Qorcloud");
}

bool isVisit()
{
    return QCoreApplication::applicationName() == VISIT;
}

bool isVisitUnderWay()
{
    return InstanceLock(instanceNames().visitLock).isHeld();
}

void clearVisit(bool isOver)
{
    const QString settings = visitFolder(QStandardPaths::GenericConfigLocation);
    const QString cache = visitFolder(QStandardPaths::GenericCacheLocation);
    InstanceLock lock(settings + '/' + LOCK);
    if (!isVisit() && (!QFile::exists(settings) || lock.take() != InstanceLock::Taken)) {
        return;
    }
    emptyVisitFolder(settings);
    // Clients with settings folders of their own share the cache, and so do their visits.
    static auto& cacheLock = *new InstanceLock(cache + '/' + LOCK);
    if (cacheLock.take() == InstanceLock::Taken) {
        emptyVisitFolder(cache);
    }
    if (isOver) {
        cacheLock.release();
    }
}

void closeFoldersToOthers()
{
    for (const auto place : {QStandardPaths::AppConfigLocation, QStandardPaths::CacheLocation}) {
        const QString folder = QStandardPaths::writableLocation(place);
        QDir().mkpath(folder);
        QFile::setPermissions(folder, QFile::ReadOwner | QFile::WriteOwner | QFile::ExeOwner);
    }
}

QString GetBundleIdentifier()
{
    return QOR_APPLICATION_ID;
}

InstanceNames instanceNames()
{
    const QString settings = QStandardPaths::writableLocation(QStandardPaths::AppConfigLocation);
    // The server can't stand there as well: the path of a socket has little room.
    const QByteArray digest = QCryptographicHash::hash(settings.toUtf8(), QCryptographicHash::Sha256).toHex().left(16);
    const QString runtime = QStandardPaths::writableLocation(QStandardPaths::RuntimeLocation);
    return {settings + '/' + LOCK, settings + "/visit.lock", runtime + '/' + GetBundleIdentifier() + '-' + digest};
}

InstanceLock::InstanceLock(const QString& file)
    : m_file(file)
{
}

InstanceLock::~InstanceLock()
{
    release();
}

InstanceLock::Result InstanceLock::take()
{
    if (m_descriptor < 0) {
        QDir().mkpath(QFileInfo(m_file).path());
        m_descriptor = open(QFile::encodeName(m_file).constData(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
        if (m_descriptor < 0) {
            return Failed;
        }
    }
    if (lockfile(m_descriptor) == 0) {
        return Taken;
    }
    return errno == EAGAIN || errno == EACCES ? Held : Failed;
}

bool InstanceLock::isHeld() const
{
    const int descriptor = open(QFile::encodeName(m_file).constData(), O_RDONLY | O_CLOEXEC);
    struct flock found = wholeFile();
    const bool isHeld = descriptor >= 0 && fcntl(descriptor, F_OFD_GETLK, &found) == 0 && found.l_type != F_UNLCK;
    if (descriptor >= 0) {
        close(descriptor);
    }
    return isHeld;
}

void InstanceLock::release()
{
    if (m_descriptor >= 0) {
        close(m_descriptor);
        m_descriptor = -1;
    }
}
