// The user's databases, and the controllers that keep them.

#include "business/wqqoruiinterface.h"
#include "common/wqappcontext.h"
#include "logic/wqadbkctrl.h"
#include "logic/wqenterprisecachectrl.h"
#include "logic/wqgroupcachectrl.h"
#include "logic/wqmsgctrl.h"
#include "qorchat/workmananger.h"

#include <QDir>

// Gives the caches their way to the facade: what they lack, an unknown user or a group's outdated
// members, is asked for by queued signals, so that the lookup runs in the facade's thread. The
// files behind them are opened only by openStores, once a user is known.
void WorkMananger::connectDirectory()
{
    auto* facade = pQorUIInterface.get();
    WqEnterpriseCacheCtrl::instance()->setPWqQorUIInterface(facade);
    WqAdbkCtrl::Instance()->followContext();
    connect(WqAdbkCtrl::Instance(), &WqAdbkCtrl::sig_unknownUser, facade, &WqQorUIInterface::slot_lookUpUser,
            Qt::QueuedConnection);
    connect(WqGroupCacheCtrl::instance(), &WqGroupCacheCtrl::sig_membersOutdated, facade,
            &WqQorUIInterface::slot_groupGetUserofRoomsfromSearver, Qt::QueuedConnection);
}

/// A client that comes back after a broken connection has them open.
void WorkMananger::openStores()
{
    // Holds the folder whose stores were opened last. The same tenant path returns here, while
    // another one opens its own files.
    if (m_storeFolder == pContext->myTenantPath()) {
        return;
    }
    m_storeFolder = pContext->myTenantPath();
    const QDir folder(m_storeFolder);
    WqEnterpriseCacheCtrl::instance()->createEnterpriseCacheDB(folder.filePath("EnterpriseCache.db"));
    WqGroupCacheCtrl::instance()->createGroupCacheDB(folder.filePath("GroupUserCache.db"));
    emit WqAdbkCtrl::Instance()->sig_createAndOpenTable(folder.filePath("TestAdbk2.db"));
    emit WqMsgCtrl::Instance()->sig_createAndOpenTable(folder.filePath("TestMsg1.db"));
}

void WorkMananger::closeStores()
{
    WqEnterpriseCacheCtrl::instance()->closeEnterpriseCacheDB();
    WqGroupCacheCtrl::instance()->closeGroupCacheDB();
    emit WqAdbkCtrl::Instance()->sig_closeDb();
    emit WqMsgCtrl::Instance()->sig_closeDb();
    // Comes last, when all four stores have been told to close.
    SqlStore::waitForAll();
}
