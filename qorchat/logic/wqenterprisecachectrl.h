#pragma once

#include "dataDef/wqgroup.h"
#include "logic/directorytree.h"

#include <chrono>
#include <QObject>
#include <QPointer>

class WqEnterpriseCacheDB;
class WqQorUIInterface;

/// Brings the user's persons and groups, and the enterprise's departments, from the cache where the service says that
/// it is recent enough, and keeps the cache in step with every change. For the GUI thread.
///
/// A directory's stored time moves only with the service's log and with whole loads. What is mirrored meanwhile comes
/// once more with the next log, and changes nothing then.
class WqEnterpriseCacheCtrl : public QObject
{
    Q_OBJECT

public:
    /// It lives until the process ends.
    static WqEnterpriseCacheCtrl* instance();

    void setPWqQorUIInterface(WqQorUIInterface* facade);
    void createEnterpriseCacheDB(const QString& path);
    void closeEnterpriseCacheDB();
    /// How far this computer's clock may be ahead of the service's: a whole load counts as that much older.
    void setClockAllowance(std::chrono::milliseconds allowance) { m_clockAllowance = allowance; }

    /// Each brings its directory up to date, in the cache and in the context, and announces it.
    void getPersonData();
    void getGroupData();

    /// Whether the context has had its list since the sign-in.
    bool hasPersons() const { return m_progress[Persons].isShown; }
    bool hasGroups() const { return m_progress[Groups].isShown; }

signals:
    /// A view asks for a department's listing; "/" is the company itself.
    void sig_getDepartment(QString Id);
    /// Every such request ends here once, whether the cache or the service has answered it.
    void sig_onDepartmentListed(QString Id, bool ok, WqAddressBookOutMap dataMap);
    /// A listing from the cache. One from the service is the hub's sig_onGetDepartment.
    void sig_onGetDepartmentData(WqAddressBookOutMap dataMap);

    /// The context's classifications with their members, each under its order text followed by its id.
    void sig_onGetAllPersonData(WqAddressBookOutMap dataMap);
    void sig_onGetAllGroupData(WqAddressBookOutMap dataMap);

private:
    /// How far one directory has come since the sign-in.
    struct Progress
    {
        qint64 startedAt = 0; ///< When it was last looked after. A whole load has all that came before.
        bool awaitsLog = false;
        bool isShown = false;
        bool hasFailed = false; ///< The last whole load has; the cache is the last resort.
        int changes = 0;        ///< Counts what was mirrored.
        int changesAtRead = 0;
        int reads = 0; ///< Under way.
    };
    enum Directory { Persons, Groups };

    WqEnterpriseCacheCtrl();

    void initConnections();
    void mirrorPersons();
    void mirrorGroups();
    template<class Signal, class Store>
    void mirror(Directory directory, Signal signal, Store store);

    void takeTime(Directory directory, qint64 time);
    void slot_onGetOperationData(bool isSuccess, const QString& type, const QJsonObject& data);
    void replay(const QJsonObject& operation);
    void download(Directory directory);
    void takeDownload(Directory directory, const WqAddressBookOutMap& dataMap);
    void slot_onDirectoryFailed(const QString& type);
    void read(Directory directory);
    void takeStored(Directory directory, const WqAddressBookOutMap& dataMap, const QString& defaultSetId);
    bool readAgainIfChanged(Directory directory);
    void show(Directory directory);

    void slot_getDepartment(const QString& id);
    void slot_onGetUpdateTime(const QString& id, qint64 time);
    void fetchDepartment(const QString& id, qint64 time);
    void slot_onGetDepartment(const QString& id, bool ok, const WqAddressBookOutMap& dataMap);

    WqEnterpriseCacheDB* const m_cacheDB;
    QPointer<WqQorUIInterface> m_facade;
    std::chrono::milliseconds m_clockAllowance = std::chrono::hours(24);
    Progress m_progress[2];
    QStringList m_awaitingTime;                     ///< Departments whose time is asked for.
    QMap<QString, QList<qint64>> m_departmentTimes; ///< Of the listings that are asked for, the oldest first.
};
