#pragma once

#include <QString>

/// Called before anything else in main(): the folders are named after it.
void setApplicationIdentity();

/// Settings, chats, received files and logs belong to their owner, wherever the client was started from.
void closeFoldersToOthers();

/// The identity of the application, for example "com.qorcloud.client".
QString GetBundleIdentifier();

/// What one running client owns. It is named after the settings folder in use, so that clients with different folders
/// run side by side.
struct InstanceNames
{
    QString lockFile;
    /// The full path of the local server on which a running client takes links.
    QString server;
};
InstanceNames instanceNames();

/// The lock that a running client holds. It ends with the process at the latest, however that ends.
class InstanceLock
{
public:
    enum Result { Taken, Held, Failed };

    explicit InstanceLock(const QString& file = instanceNames().lockFile);
    ~InstanceLock();
    InstanceLock(const InstanceLock&) = delete;
    InstanceLock& operator=(const InstanceLock&) = delete;

    /// Held: another client has the lock. Failed: the file can't be opened, which says nothing about other clients.
    Result take();
    void release();

private:
    QString m_file;
    int m_descriptor = -1;
};
