/*
 * Keeps the address book in memory, so that look-ups never wait for the database. Requests go out
 * as signals to WqSqlMgr, and its answers fill the table or remove from it. Announced changes are
 * gathered for a moment and then sent off as one list, whose answer brings them into the table
 * too. Opening another file empties the table and asks for everything stored there.
 */
#include "logic/wqadbkctrl.h"

#include "common/appsignals.h"
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "dataDef/wqgroup.h"
#include "logic/wqsqlmgr.h"

#include <chrono>
#include <utility>

namespace {

constexpr char PLACEHOLDER_TYPE[] = "0";
constexpr std::chrono::minutes PAUSE_BETWEEN_QUESTIONS(1);
constexpr std::chrono::milliseconds GATHERING_TIME(20);

} // namespace

WqAdbkCtrl* WqAdbkCtrl::Instance()
{
    static auto* const instance = new WqAdbkCtrl;
    return instance;
}

WqAdbkCtrl::WqAdbkCtrl()
{
    m_storeTimer.setSingleShot(true);
    m_storeTimer.setInterval(GATHERING_TIME);
    connect(&m_storeTimer, &QTimer::timeout, this, &WqAdbkCtrl::storeAnnounced);
    connect(this, &WqAdbkCtrl::sig_createAndOpenTable, this, &WqAdbkCtrl::slot_createAndOpenTable);
    connect(this, &WqAdbkCtrl::sig_closeDb, this, &WqAdbkCtrl::slot_closeDb);

    // FORWARD ties a request to the store manager's signal of the same name, and the result to a
    // member here. For example, sig_addAdbkInfo is answered by sig_onAddAdbkInfo, which runs
    // takeEntry(). The takers ignore the task id, so answers to requests from elsewhere update the
    // table as well.
    const auto* stores = WqSqlMgr::Instance();
#define FORWARD(request, result, take)                                                                                 \
    connect(this, &WqAdbkCtrl::sig_##request, stores, &WqSqlMgr::sig_##request);                                       \
    connect(stores, &WqSqlMgr::sig_##result, this, &WqAdbkCtrl::take)
    FORWARD(addAdbkInfo, onAddAdbkInfo, takeEntry);
    FORWARD(delAdbkInfo, onDelAdbkInfo, slot_onDelAdbkInfo);
    FORWARD(updateAdbkInfo, onUpdateAdbkInfo, takeEntry);
    FORWARD(getAdbkInfo, onGetAdbkInfo, takeEntry);
    FORWARD(setAdbkList, onSetAdbkList, takeEntries);
    FORWARD(getAdbkList, onGetAdbkList, takeEntries);
#undef FORWARD
}

void WqAdbkCtrl::followContext()
{
    connect(appContext(), &WqAppContext::sig_onAddressBookChange, this, &WqAdbkCtrl::slot_onAddressBookChange,
            Qt::QueuedConnection);
    // Nobody tells what was renamed meanwhile.
    connect(AppSignals::Instance(), &AppSignals::sig_serverConnectedStatusChanged, this, [this](bool isConnected) {
        // Ids marked Forever become due again too, but each is asked for only at its next look-up.
        if (isConnected) {
            m_asked.clear();
        }
    });
}

WqAddressBookPtr WqAdbkCtrl::getAddressBookByID(const QString& id)
{
    const auto entry = WqAddressBookPtr::create();
    entry->setId(id);
    const auto known = m_entries.constFind(id);
    const bool isKnown = known != m_entries.constEnd();
    // An id missing from m_asked gives a default timer, which counts as expired, so the first
    // look-up asks. An unknown id looked up after 0, 30 and 61 seconds is asked for at the first
    // and the third.
    if (!id.isEmpty() && m_asked.value(id).hasExpired()) {
        // What is known may be from an earlier session, and is asked for once.
        m_asked.insert(id, isKnown ? QDeadlineTimer(QDeadlineTimer::Forever) : QDeadlineTimer(PAUSE_BETWEEN_QUESTIONS));
        // Entries of the group type are marked as asked, but no user details are requested for
        // them.
        if (!isKnown || known->getType() != WqGroup().getType()) {
            emit sig_unknownUser(id);
        }
    }
    if (!isKnown) {
        // The placeholder isn't put into m_entries, so the id stays unknown until an answer brings
        // it.
        entry->setType(PLACEHOLDER_TYPE);
        return entry;
    }
    entry->setType(known->getType());
    entry->setName(known->getName());
    entry->setPinyin(known->getPinyin());
    entry->setHeadUrl(known->getHeadUrl());
    entry->setLocalPath(known->getLocalPath());
    return entry;
}

void WqAdbkCtrl::slot_createAndOpenTable(const QString& filepath)
{
    m_entries.clear();
    m_asked.clear();
    emit WqSqlMgr::Instance()->sig_createAndOpenTable(WqSqlMgr::AddressBookStore, filepath);
    // An empty list asks for all entries. It must follow the request to open, as it reads from
    // that table.
    emit sig_getAdbkList({});
}

void WqAdbkCtrl::slot_closeDb()
{
    // Whatever still waits for the timer has to go out before the store is closed.
    storeAnnounced();
    emit WqSqlMgr::Instance()->sig_closeDb(WqSqlMgr::AddressBookStore);
}

void WqAdbkCtrl::slot_onAddressBookChange(const WqAddressBook& info)
{
    // The announcement itself brings the details, so there is no need to ask on this connection.
    m_asked.insert(info.getId(), QDeadlineTimer(QDeadlineTimer::Forever));
    m_announced.append(info);
    // A running timer isn't restarted, or a steady stream would put off storing for ever.
    // Announcements after 0, 5 and 15 ms go out together at about 20 ms.
    if (!m_storeTimer.isActive()) {
        m_storeTimer.start();
    }
}

void WqAdbkCtrl::storeAnnounced()
{
    m_storeTimer.stop();
    if (!m_announced.isEmpty()) {
        emit sig_setAdbkList(std::exchange(m_announced, {}));
    }
}

void WqAdbkCtrl::slot_onDelAdbkInfo(const QString& id, const QString&, int retCode)
{
    // A code of 0 means failure, and then the entry stays.
    if (retCode != 0 && m_entries.remove(id) > 0) {
        emit sig_entriesChanged();
    }
}

void WqAdbkCtrl::takeEntry(const WqAddressBook& data, const QString& taskId, int retCode)
{
    takeEntries({data}, taskId, retCode);
}

void WqAdbkCtrl::takeEntries(const QList<WqAddressBook>& dataList, const QString&, int retCode)
{
    if (retCode == 0) {
        return;
    }
    for (const WqAddressBook& entry : dataList) {
        // A look-up of an id that isn't stored succeeds with an empty record, which must not get
        // into the table.
        if (const QString id = entry.getId(); !id.isEmpty()) {
            m_entries.insert(id, entry);
        }
    }
    emit sig_entriesChanged();
}
