#include "instance.h"

#include <atomic>
#include <cerrno>
#include <fcntl.h>
#include <filesystem>
#include <poll.h>
#include <QCoreApplication>
#include <QCryptographicHash>
#include <QDir>
#include <QFile>
#include <QFileInfo>
#include <QStandardPaths>
#include <sys/syscall.h>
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

/// A descriptor of the process that was started last as a visit: its id may be another's one day.
std::atomic<int> visitProcess{-1};

/// Also false when it has ended while nobody has asked for its result.
bool isVisitProcessAlive()
{
    pollfd end{visitProcess, POLLIN, 0};
    return end.fd >= 0 && poll(&end, 1, 0) == 0;
}

InstanceNames namesIn(const QString& settings)
{
    // The server can't stand there as well: the path of a socket has little room.
    const QByteArray digest = QCryptographicHash::hash(settings.toUtf8(), QCryptographicHash::Sha256).toHex().left(16);
    return {settings + '/' + LOCK, QStandardPaths::writableLocation(QStandardPaths::RuntimeLocation) + '/' +
                                       GetBundleIdentifier() + '-' + digest};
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

bool beginVisit(const std::function<qint64()>& start)
{
    // An ordinary file, until the visit has its server there.
    QFile place(namesIn(visitFolder(QStandardPaths::GenericConfigLocation)).server);
    place.remove();
    place.open(QIODevice::WriteOnly);
    const qint64 process = start();
    const int last = visitProcess.exchange(int(syscall(SYS_pidfd_open, process, 0)));
    if (last >= 0) {
        close(last);
    }
    return process != 0;
}

bool isVisitUnderWay()
{
    const InstanceNames visit = namesIn(visitFolder(QStandardPaths::GenericConfigLocation));
    const QFileInfo server(visit.server);
    if (server.isFile()) {
        return isVisitProcessAlive(); // The one before may still have the lock.
    }
    // After its meeting it takes no links any more, and still has to end: the next one waits for that.
    return server.exists() && InstanceLock(visit.lockFile).isHeld();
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
    return namesIn(QStandardPaths::writableLocation(QStandardPaths::AppConfigLocation));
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
