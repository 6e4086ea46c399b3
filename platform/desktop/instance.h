#pragma once

#include <QString>

/// Called before anything else in main(): the folders, the lock and the server for links are named after it. A visit to
/// another service is a client of its own, so that it finds nothing of the user's and leaves nothing to him.
void setApplicationIdentity(bool isVisit = false);
/// Whether this process is such a visit.
bool isVisit();
/// Whether one is under way, as the client at home sees it. From any thread.
bool isVisitUnderWay();
/// Deletes what the last visit has left in its folders. For a visit that has the instance's lock: before it writes
/// anything, and when it is over. And for the client at home, which leaves the folders of a running visit alone.
void clearVisit(bool isOver = true);

/// Settings, chats, received files and logs belong to their owner, wherever the client was started from.
void closeFoldersToOthers();

/// The identity of the application, for example "com.qorcloud.client".
QString GetBundleIdentifier();

/// What one running client owns. It is named after the settings folder in use, so that clients with different folders
/// run side by side.
struct InstanceNames
{
    QString lockFile;
    /// A client's visit has this lock from its start until it leaves its meeting.
    QString visitLock;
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
    /// Whether another client has the lock. Takes it from nobody, not even for a moment.
    bool isHeld() const;
    void release();
    /// Of the file: a process that inherits it has the lock, too.
    int descriptor() const { return m_descriptor; }

private:
    QString m_file;
    int m_descriptor = -1;
};
