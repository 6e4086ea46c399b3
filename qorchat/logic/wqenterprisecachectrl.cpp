/*
 * Decides for persons, groups and departments whether the cache or the service supplies the data,
 * and hands the result to the context, the cache and the views. A directory begins with its stored
 * time: without one it is loaded whole, otherwise the service's log since then is replayed and the
 * cache is read. Requests leave as signals of the cache or the hub and return through connected
 * signals, with m_progress holding the state in between. Departments wait in m_awaitingTime for
 * their time, then in m_departmentTimes for their listing. setPWqQorUIInterface() has to come
 * first, as directories go nowhere without the facade.
 */
#include "logic/wqenterprisecachectrl.h"

#include "business/wqqoruiinterface.h"
#include "common/wqappcontext.h"
#include "common/wqconnectmanager.h"
#include "common/wqdatatmanager.h"
#include "filemanager/wqavatarmanager.h"
#include "logic/wqenterprisecachedb.h"
#include "tools/jsonreader.h"

#include <QDateTime>
#include <utility>

namespace {

/// The log brings members whose pictures were never made.
void providePictures(const WqAddressBookOutMap& sets)
{
    for (const WqAddressBookPtr& set : sets) {
        const WqAddressBookOutMap members = set->getChildMap();
        for (const WqAddressBookPtr& member : members) {
            WqAvatarManager::Instance()->getAvatar(member->getId(), {}, member->getName(), member->getLocalPath(),
                                                   false);
        }
    }
}

} // namespace

WqEnterpriseCacheCtrl* WqEnterpriseCacheCtrl::instance()
{
    static auto* const instance = new WqEnterpriseCacheCtrl;
    return instance;
}

WqEnterpriseCacheCtrl::WqEnterpriseCacheCtrl()
    : m_cacheDB(new WqEnterpriseCacheDB)
{
    initConnections();
    mirrorPersons();
    mirrorGroups();
}

void WqEnterpriseCacheCtrl::initConnections()
{
    using DB = WqEnterpriseCacheDB;
    const auto* hub = WqConnectManager::Instance();
    connect(this, &WqEnterpriseCacheCtrl::sig_getDepartment, this, &WqEnterpriseCacheCtrl::slot_getDepartment);
    connect(hub, &WqConnectManager::sig_onGetDepartmentUpdateTime, this, &WqEnterpriseCacheCtrl::slot_onGetUpdateTime);
    connect(m_cacheDB, &DB::sig_onDepartmentOutdated, this, &WqEnterpriseCacheCtrl::fetchDepartment);
    // Announced twice: once as a listing from the cache, and once as the end of the request.
    connect(m_cacheDB, &DB::sig_onGetDepartmentData, this, [this](const QString& id, const WqAddressBookOutMap& map) {
        emit sig_onGetDepartmentData(map);
        emit sig_onDepartmentListed(id, true, map);
    });

    connect(m_cacheDB, &DB::sig_onGetPersonUpdateTime, this, [this](qint64 time) { takeTime(Persons, time); });
    connect(m_cacheDB, &DB::sig_onGetGroupUpdateTime, this, [this](qint64 time) { takeTime(Groups, time); });
    connect(hub, &WqConnectManager::sig_onGetOperationData, this, &WqEnterpriseCacheCtrl::slot_onGetOperationData);
    connect(hub, &WqConnectManager::sig_onAddressAllUser, this,
            [this](const WqAddressBookOutMap& sets) { takeDownload(Persons, sets); });
    connect(hub, &WqConnectManager::sig_onAddressAllGroup, this,
            [this](const WqAddressBookOutMap& sets) { takeDownload(Groups, sets); });
    connect(m_cacheDB, &DB::sig_onGetAllPersonData, this,
            [this](const WqAddressBookOutMap& sets, const QString& id) { takeStored(Persons, sets, id); });
    connect(m_cacheDB, &DB::sig_onGetAllGroupData, this,
            [this](const WqAddressBookOutMap& sets, const QString& id) { takeStored(Groups, sets, id); });
    // Only the log tells a favourite's new name.
    connect(hub, &WqConnectManager::sig_onDepartmentChanged, this, [this] {
        // Until persons have been looked after once since the sign-in, there is nothing to
        // refresh, and the first load will bring the change anyway.
        if (m_progress[Persons].startedAt != 0) {
            getPersonData();
        }
    });
}

void WqEnterpriseCacheCtrl::setPWqQorUIInterface(WqQorUIInterface* facade)
{
    m_facade = facade;
    // Queued, so the slots run later from this object's event loop, whichever thread emits. Call
    // this once for each facade: connected twice, one answer would take two times from
    // m_departmentTimes.
    connect(facade, &WqQorUIInterface::sig_onDepartmentAnswered, this, &WqEnterpriseCacheCtrl::slot_onGetDepartment,
            Qt::QueuedConnection);
    connect(facade, &WqQorUIInterface::sig_onDirectoryFailed, this, &WqEnterpriseCacheCtrl::slot_onDirectoryFailed,
            Qt::QueuedConnection);
}

void WqEnterpriseCacheCtrl::createEnterpriseCacheDB(const QString& path)
{
    // A new sign-in starts from nothing: hasPersons() and hasGroups() are false again, and no
    // department of the former session is still waited for.
    m_progress[Persons] = m_progress[Groups] = {};
    m_awaitingTime.clear();
    m_departmentTimes.clear();
    emit m_cacheDB->sig_createDB(path);
}

void WqEnterpriseCacheCtrl::closeEnterpriseCacheDB()
{
    emit m_cacheDB->sig_closeDB();
}

void WqEnterpriseCacheCtrl::getPersonData()
{
    emit m_cacheDB->sig_getPersonUpdateTime();
}

void WqEnterpriseCacheCtrl::getGroupData()
{
    emit m_cacheDB->sig_getGroupUpdateTime();
}

void WqEnterpriseCacheCtrl::takeTime(Directory directory, qint64 time)
{
    if (!m_facade) {
        return;
    }
    // Taken before anything is requested, so that a change made during a whole load is later than
    // the time stored with it and comes with the next log.
    m_progress[directory].startedAt = QDateTime::currentMSecsSinceEpoch();
    m_progress[directory].hasFailed = false;
    // Without a stored time there is no point from which a log could start.
    if (time == 0) {
        download(directory);
        return;
    }
    m_progress[directory].awaitsLog = true;
    const DirectoryKind& kind = directory == Persons ? PERSON_DIRECTORY : GROUP_DIRECTORY;
    emit WqConnectManager::Instance()->sig_getOperationdata(kind.type, appContext()->currentUserID(), time);
}

void WqEnterpriseCacheCtrl::slot_onGetOperationData(bool isSuccess, const QString& type, const QJsonObject& data)
{
    // A failure doesn't say whose it is. What is stored is better than nothing.
    if (!isSuccess) {
        // Only a directory that waits for its log and has nothing on show is read. If its cache
        // turns out empty, takeStored() goes on to a whole load.
        for (const Directory directory : {Persons, Groups}) {
            if (m_progress[directory].awaitsLog && !m_progress[directory].isShown) {
                read(directory);
            }
        }
        return;
    }
    if (!m_facade || (type != PERSON_DIRECTORY.type && type != GROUP_DIRECTORY.type)) {
        return;
    }
    const Directory directory = type == PERSON_DIRECTORY.type ? Persons : Groups;
    m_progress[directory].awaitsLog = false;
    const JsonReader log(data);
    // With this flag the operations aren't replayed; the whole directory is loaded instead.
    if (log.flag("full")) {
        download(directory);
        return;
    }
    for (const QJsonValue& operation : log.array("result")) {
        replay(operation.toObject());
    }
    // Requested after the replay, so that the reading can include what the operations changed.
    read(directory);
}

void WqEnterpriseCacheCtrl::download(Directory directory)
{
    auto* hub = WqConnectManager::Instance();
    emit directory == Persons ? hub->sig_addressClassfication() : hub->sig_groupClassfication();
}

/// The context has it already.
void WqEnterpriseCacheCtrl::takeDownload(Directory directory, const WqAddressBookOutMap& dataMap)
{
    // An empty answer is ignored, so it can't wipe what is stored.
    if (!m_facade || dataMap.isEmpty()) {
        return;
    }
    // Counts as a change, so that a reading requested earlier doesn't put older rows over this
    // load: takeStored() sees the difference and reads again.
    ++m_progress[directory].changes;
    // If the load started at 100,000,000 ms, the default allowance of 24 hours, or 86,400,000 ms,
    // gives a stored time of 13,600,000. The next log then reaches back a day further, which makes
    // up for a local clock that runs ahead.
    const qint64 time = m_progress[directory].startedAt - m_clockAllowance.count();
    if (directory == Persons) {
        emit m_cacheDB->sig_updatePersonData(dataMap, appContext()->getAddressDefaultClassfication(), time);
    } else {
        emit m_cacheDB->sig_updateGroupData(dataMap, appContext()->getGroupDefaulClassfication(), time);
    }
    show(directory);
}

void WqEnterpriseCacheCtrl::slot_onDirectoryFailed(const QString& type)
{
    const Directory directory = type == PERSON_DIRECTORY.type ? Persons : Groups;
    // Keeps takeStored() from requesting another whole load if the cache is empty too; otherwise
    // the two would call for each other as long as the service fails. takeTime() clears it for the
    // next attempt.
    m_progress[directory].hasFailed = true;
    if (!m_progress[directory].isShown) {
        read(directory);
    }
}

void WqEnterpriseCacheCtrl::read(Directory directory)
{
    m_progress[directory].changesAtRead = m_progress[directory].changes;
    ++m_progress[directory].reads;
    emit directory == Persons ? m_cacheDB->sig_getAllPersonData() : m_cacheDB->sig_getAllGroupData();
}

// If changes is 4 and was 3 at the last reading, the rows read may lack a change, so another
// reading is requested. True tells takeStored() to discard the rows it has.
bool WqEnterpriseCacheCtrl::readAgainIfChanged(Directory directory)
{
    const bool hasChanged = m_progress[directory].changes != m_progress[directory].changesAtRead;
    if (hasChanged) {
        read(directory);
    }
    return hasChanged;
}

void WqEnterpriseCacheCtrl::takeStored(Directory directory, const WqAddressBookOutMap& dataMap,
                                       const QString& defaultSetId)
{
    // Only the newest reading counts.
    if (--m_progress[directory].reads > 0 || !m_facade || readAgainIfChanged(directory)) {
        return;
    }
    // An empty cache never reaches the context. It leads to a whole load, unless the last one has
    // failed; then the directory stays as it is.
    if (dataMap.isEmpty()) {
        if (!m_progress[directory].hasFailed) {
            download(directory);
        }
        return;
    }
    if (directory == Persons) {
        appContext()->setPersonDirectory(dataMap, defaultSetId);
    } else {
        appContext()->setGroupDirectory(dataMap, defaultSetId);
    }
    providePictures(dataMap);
    // Gathered here because the lambda below runs in the facade's thread. The plain pointer is
    // copied for the same reason, and Qt drops the call if the facade is destroyed first.
    const QStringList groupIds = directory == Groups ? appContext()->getAllGroup().keys() : QStringList();
    // The business thread may just have made a change that this has undone. Its news is here before this comes back.
    QMetaObject::invokeMethod(m_facade, [this, directory, groupIds, facade = m_facade.data()] {
        if (!groupIds.isEmpty()) {
            facade->slot_getroomByids(groupIds);
        }
        // What the facade's thread has posted to this one before is delivered first, so its
        // changes are counted by now. If there were any, a newer reading replaces what was just
        // put into the context.
        QMetaObject::invokeMethod(this, [this, directory] { readAgainIfChanged(directory); });
    });
    show(directory);
}

void WqEnterpriseCacheCtrl::show(Directory directory)
{
    const bool wasShown = std::exchange(m_progress[directory].isShown, true);
    if (directory == Persons) {
        emit sig_onGetAllPersonData(inTheirOrder(appContext()->getCacheClassification()));
        return;
    }
    emit sig_onGetAllGroupData(inTheirOrder(appContext()->getGroupCacheClassification()));
    // A first list is new as a whole. A later one may alter groups that are already on display, so
    // each is marked and announced singly.
    if (wasShown) {
        for (const WqGroupPtr& group : appContext()->getAllGroup()) {
            group->setChanged(true);
            emit WqConnectManager::Instance()->sig_onGroupChanged(group->getId());
        }
    }
}

void WqEnterpriseCacheCtrl::slot_getDepartment(const QString& id)
{
    // A department is listed once for each request, so it may be here several times; each answer
    // takes out one.
    m_awaitingTime.append(id);
    emit WqConnectManager::Instance()->sig_getDepartmentBulk({id});
}

/// A failure has no id: then all that wait are asked of the service.
void WqEnterpriseCacheCtrl::slot_onGetUpdateTime(const QString& id, qint64 time)
{
    if (id.isEmpty()) {
        // The list is emptied before the loop, so a request that joins meanwhile waits for its own
        // answer. The times are unknown here, hence 0.
        for (const QString& waiting : std::exchange(m_awaitingTime, {})) {
            fetchDepartment(waiting, 0);
        }
    } else if (m_awaitingTime.removeOne(id)) {
        if (time == 0) {
            fetchDepartment(id, 0);
        } else {
            // The cache answers with the listing, or reports it as outdated, which leads to
            // fetchDepartment().
            emit m_cacheDB->sig_getDepartmentData(id, time);
        }
    }
}

void WqEnterpriseCacheCtrl::fetchDepartment(const QString& id, qint64 time)
{
    // Answers are matched to times by their order: after two requests for one department with the
    // times 0 and 500, the first answer is stored with 0 and the second with 500.
    m_departmentTimes[id].append(time);
    emit WqConnectManager::Instance()->sig_getDepartment(id);
}

void WqEnterpriseCacheCtrl::slot_onGetDepartment(const QString& id, bool ok, const WqAddressBookOutMap& dataMap)
{
    QList<qint64>& times = m_departmentTimes[id];
    // Taken after a failure too, or the next answer would get this one's time. An answer that
    // wasn't requested here finds no time and counts as 0.
    const qint64 time = times.isEmpty() ? 0 : times.takeFirst();
    if (ok) {
        emit m_cacheDB->sig_updateDepartmentData(dataMap, id, time);
    }
    emit sig_onDepartmentListed(id, ok, dataMap);
}
