// The user's databases, and the controllers that keep them.

#include "business/wqqoruiinterface.h"
#include "common/wqappcontext.h"
#include "logic/wqadbkctrl.h"
#include "logic/wqgroupcachectrl.h"
#include "qorchat/workmananger.h"

#include <QDir>

void WorkMananger::connectDirectory()
{
    auto* facade = pQorUIInterface.get();
    WqAdbkCtrl::Instance()->followContext();
    connect(WqAdbkCtrl::Instance(), &WqAdbkCtrl::sig_unknownUser, facade, &WqQorUIInterface::slot_lookUpUser,
            Qt::QueuedConnection);
    connect(WqGroupCacheCtrl::instance(), &WqGroupCacheCtrl::sig_membersOutdated, facade,
            &WqQorUIInterface::slot_groupGetUserofRoomsfromSearver, Qt::QueuedConnection);
}

/// A client that comes back after a broken connection has them open.
void WorkMananger::openStores()
{
    if (m_storeFolder == pContext->myTenantPath()) {
        return;
    }
    m_storeFolder = pContext->myTenantPath();
    const QDir folder(m_storeFolder);
    WqGroupCacheCtrl::instance()->createGroupCacheDB(folder.filePath("GroupUserCache.db"));
    emit WqAdbkCtrl::Instance()->sig_createAndOpenTable(folder.filePath("TestAdbk2.db"));
}

/// Nothing that was to be stored is lost, and no store uses the context afterwards.
void WorkMananger::closeStores()
{
    WqGroupCacheCtrl::instance()->closeGroupCacheDB();
    emit WqAdbkCtrl::Instance()->sig_closeDb();
    SqlStore::waitForAll();
}
