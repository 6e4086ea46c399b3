#include "instance.h"

#include <cerrno>
#include <fcntl.h>
#include <QCoreApplication>
#include <QCryptographicHash>
#include <QDir>
#include <QFile>
#include <QFileInfo>
#include <QStandardPaths>
#include <unistd.h>

namespace {

int lockfile(int descriptor)
{
    struct flock whole = {};
    whole.l_type = F_WRLCK;
    whole.l_whence = SEEK_SET;
    // The lock of this very descriptor: a plain one would end when anything in the process opens and closes the file.
    return fcntl(descriptor, F_OFD_SETLK, &whole);
}

} // namespace

void setApplicationIdentity()
{
    QCoreApplication::setApplicationName("Qorcloud");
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
    return {settings + "/instance.lock", QStandardPaths::writableLocation(QStandardPaths::RuntimeLocation) + '/' +
                                             GetBundleIdentifier() + '-' + digest};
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

void InstanceLock::release()
{
    if (m_descriptor >= 0) {
        close(m_descriptor);
        m_descriptor = -1;
    }
}
