// The controller's wiring, and what it makes of the store's results.

#include "business/wqqoruiinterface.h"
#include "common/appsignals.h"
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "dataDef/session.h"
#include "filemanager/wqfilemanager.h"
#include "imsdk.h"
#include "logic/wqmsgctrl_p.h"
#include "logic/wqsqlmgr.h"
#include "ui/CustomUI/wqmsgtip.h"

#include <QCoreApplication>
#include <QFileInfo>

WqMsgCtrl* WqMsgCtrl::Instance()
{
    // Never destroyed: results come until the process ends.
    static auto* const instance = new WqMsgCtrl;
    return instance;
}

WqMsgCtrl::WqMsgCtrl()
    : d(std::make_unique<Private>(this))
{
    // Runs when the application object is destroyed. The instance itself never is, so no
    // destructor would wait for the background work. The lambda looks up d at that moment and so
    // reaches the Private then in use, not the one made here. The flag is raised before the waits,
    // since afterwards it couldn't shorten them.
    qAddPostRoutine([] {
        Private& d = *Instance()->d;
        d.breaksOffCopies = true;
        d.copies.waitForDone();
        d.markWriter.waitForDone();
    });
}

// Defined here because the unique_ptr needs the whole Private to delete it, and the public header
// only declares it.
WqMsgCtrl::~WqMsgCtrl() = default;

WqMsgCtrl::Private::Private(WqMsgCtrl* controller)
    : q(controller)
{
    // One thread, so that the marks are written one after the other, in the order they were
    // queued.
    markWriter.setMaxThreadCount(1);
    burnTimer.setSingleShot(true);
    // Qt's default coarse timer may be off by 5 percent, which is 1.5 seconds of the 30 in
    // BURN_SECONDS.
    burnTimer.setTimerType(Qt::PreciseTimer);
    connect(&burnTimer, &QTimer::timeout, this, &Private::burnWhatIsDue);
}

WqMsgCtrl::Private::~Private()
{
    breaksOffCopies = true;
}

QString WqMsgCtrl::newTaskId()
{
    // Without the leading colons the function would call itself without end.
    return ::newTaskId();
}

void WqMsgCtrl::Private::tell(const QString& text)
{
    WqMsgTip::instance()->addMsgTip(text);
}

void WqMsgCtrl::setPWqQorUIInterface(WqQorUIInterface* facade)
{
    if (d->pWqQorUIInterface == facade) {
        return;
    }
    // The connections that have the old Private as receiver or context end with it. Those between
    // the controller itself and the store don't, which is why connectStore() makes them unique.
    d = std::make_unique<Private>(this); // Whatever was under way with another facade has ended with it.
    d->pWqQorUIInterface = facade;
    connect(this, &WqMsgCtrl::sig_setCurChatInfo, d.get(), &Private::slot_setCurChatInfo);
    connect(this, &WqMsgCtrl::sig_preSendMessage, d.get(), &Private::slot_preSendMessage);
    connect(this, &WqMsgCtrl::sig_withdrawMessage, d.get(), &Private::slot_withdrawMessage);
    connect(appContext(), &WqAppContext::sig_onRoomProfileChange, this, &WqMsgCtrl::sig_onRoomProfileChange);
    connect(appContext(), &WqAppContext::sig_onRoomProfileChanged, this, &WqMsgCtrl::sig_onRoomProfileChanged);
    d->connectFacade();
    d->connectStore();
    d->connectFiles();
}

void WqMsgCtrl::Private::connectFacade()
{
    using Facade = WqQorUIInterface;
    Facade* const facade = pWqQorUIInterface;
    connect(q, &WqMsgCtrl::sig_getRoomList, facade, &Facade::slot_getRoomList);
    connect(q, &WqMsgCtrl::sig_clickedPerson, facade, &Facade::slot_clickedPerson);
    connect(q, &WqMsgCtrl::sig_setRoomProfile, facade, &Facade::slot_setRoomProfile);
    connect(q, &WqMsgCtrl::sig_sendMessage, facade, &Facade::slot_sendMessage);

    connect(facade, &Facade::sig_onClickedPerson, q, &WqMsgCtrl::sig_onClickedPerson);
    connect(facade, &Facade::sig_onSetRoomProfile, this, &Private::slot_onSetRoomProfile);
    connect(facade, &Facade::sig_onChatRefused, this, &Private::slot_onChatRefused);
    connect(facade, &Facade::sig_onSendMessage, this, &Private::slot_onSendMessage);
    connect(facade, &Facade::sig_onSendMessageFaild, this, &Private::slot_onSendMessageFaild);
    connect(facade, &Facade::sig_onWithdrawMessage, this, &Private::slot_onWithdrawMessage);
    connect(facade, &Facade::sig_onReceiveWithdrawMessage, this, &Private::slot_onReceiveWithdrawMessage);
    connect(facade, &Facade::sig_onConfirmMessage, this, &Private::slot_onConfirmMessage);
    connect(facade, &Facade::sig_onGetRoomList, this, &Private::slot_onGetRoomList);
    connect(facade, &Facade::sig_onReceiveMessage, this, &Private::slot_onReceiveMessage);
    connect(facade, &Facade::sig_onGetOfflineMessage, this, &Private::slot_onGetOfflineMessage);
    connect(facade, &Facade::sig_onLoadMissedMessage, this, &Private::slot_onLoadMissedMessage);

    // Goes through the controller's own signal, so that forgetSession() and the store both get it
    // by the connections of connectStore(). A group's id serves as its session id as it is; a
    // person's has to be combined with the signed-in user's first.
    const auto deleteSession = [this](const QString& sessionId) { emit q->sig_delDataBySessionId(sessionId); };
    connect(facade, &Facade::sig_onGroupLeave, this, deleteSession);
    connect(facade, &Facade::sig_onGroupDel, this, deleteSession);
    connect(facade, &Facade::sig_onDelPerson, this, [deleteSession](const QString& userId) {
        deleteSession(directSessionId(Session::currentUserID(), userId));
    });

    connect(AppSignals::Instance(), &AppSignals::sig_serverConnectedStatusChanged, &catchUp, &MsgCatchUp::stop);
    // Direct, so that the lambda runs within the emit, whatever thread the facade lives in:
    // batchSince then holds exactly the time this batch was asked from, even if lastMsgTime moves
    // on before the answer. The lambda may use this although its context is the facade, since
    // catchUp is the sender and ends with this Private.
    connect(
        &catchUp, &MsgCatchUp::sig_askOfflineBatch, facade,
        [this] { slot_getOfflineMessage(batchSince = lastMsgTime); }, Qt::DirectConnection);
    connect(
        &catchUp, &MsgCatchUp::sig_askRange, facade,
        [this](const SeqRange& range) { slot_loadMissedMessage(range.roomId, range.begin, range.end); },
        Qt::DirectConnection);
}

void WqMsgCtrl::Private::connectStore()
{
    WqSqlMgr* const store = WqSqlMgr::Instance();
    connect(q, &WqMsgCtrl::sig_createAndOpenTable, this, &Private::slot_createAndOpenTable);
    connect(q, &WqMsgCtrl::sig_closeDb, this, &Private::slot_closeDb);
    connect(q, &WqMsgCtrl::sig_delDataByMsgId, this,
            [this](const QString&, const QString& msgId) { q->deleteTaskInfo(msgId); });
    connect(q, &WqMsgCtrl::sig_delDataBySessionId, this, &Private::forgetSession);
    connect(q, &WqMsgCtrl::sig_updateLastMsg, this,
            [](const LastMsgData& data) { setUnreadCount(data.sessionId, data.unReadCount); });

// Neither end is this Private, so a second facade meets connections that are already there.
// Without the unique type each request would then reach the store twice.
#define REQUEST(name) connect(q, &WqMsgCtrl::sig_##name, store, &WqSqlMgr::sig_##name, Qt::UniqueConnection)
    REQUEST(addDataList);
    REQUEST(delDataByMsgId);
    REQUEST(delDataBySessionId);
    REQUEST(delAllData);
    REQUEST(updateData);
    REQUEST(updateWithdrawData);
    REQUEST(getDataList);
    REQUEST(getHistoryDataList);
    REQUEST(getPictureDataList);
    REQUEST(addLastMsg);
    REQUEST(delLastMsg);
    REQUEST(updateLastMsg);
    REQUEST(getLastMsg);
    REQUEST(getLastMsgList);
#undef REQUEST

#define PASS_ON(name) connect(store, &WqSqlMgr::sig_##name, q, &WqMsgCtrl::sig_##name, Qt::UniqueConnection)
    PASS_ON(onDelDataBySessionId);
    PASS_ON(onDelAllData);
    PASS_ON(onGetDataList);
    PASS_ON(onGetHistoryDataList);
    PASS_ON(onAddLastMsg);
    PASS_ON(onGetLastMsg);
#undef PASS_ON

#define TAKE(name) connect(store, &WqSqlMgr::sig_##name, this, &Private::slot_##name)
    TAKE(onAddDataList);
    TAKE(onDelDataByMsgId);
    TAKE(onUpdateData);
    TAKE(onUpdateReadStatus);
    TAKE(onUpdateLastMsgD);
    TAKE(onDelLastMsg);
    TAKE(onGetLastMsgList);
    TAKE(onTakeDelivery);
    TAKE(onBurning);
    TAKE(onStoreReplaced);
#undef TAKE

    // The query comes back with its pictures, so the clicked message and its path needn't be kept
    // meanwhile. An absent PicPath becomes an empty string.
    connect(store, &WqSqlMgr::sig_onGetPictureDataList, this,
            [this](const QList<ChatMsgData>& pictures, const ChatMsgQuery& query) {
                emit q->sig_onShowImageViewer(pictures, query.msgId, query.extraData.value("PicPath").toString(),
                                              false);
            });
    connect(store, &WqSqlMgr::sig_onStoreFailed, this,
            [] { tell(WqMsgCtrl::tr("Messages can't be saved yet: the disk is full or can't be written.")); });
}

void WqMsgCtrl::Private::connectFiles()
{
    WqFileManager* const files = WqFileManager::Instance();
// Queued even on the same thread, so that a file result never arrives inside the call that asked
// for it.
#define TAKE(name) connect(files, &WqFileManager::sig_##name, this, &Private::slot_##name, Qt::QueuedConnection)
    TAKE(downloadFinished);
    TAKE(downloadProgress);
    TAKE(downloadError);
    TAKE(downloadThumbnailPicFinished);
    TAKE(downloadThumbNailPicError);
    TAKE(uploadFinished);
    TAKE(uploadProgress);
    TAKE(uploadError);
#undef TAKE
}

/// Each reconnection asks for it again, but opening marks all that is under way as failed.
void WqMsgCtrl::Private::slot_createAndOpenTable(const QString& filepath)
{
    // exchange() sets the new path and gives the old one: the path that is open already gives
    // itself, and nothing happens. After slot_closeDb() the old one is empty, so the same file is
    // opened again.
    if (std::exchange(storePath, filepath) != filepath) {
        burning.clear();
        readLastMsgTime();
        emit WqSqlMgr::Instance()->sig_createAndOpenTable(WqSqlMgr::MessageStore, filepath);
    }
}

void WqMsgCtrl::Private::slot_closeDb()
{
    endCopies();
    storePath.clear();
    catchUp.stop();
    burnTimer.stop();
    emit WqSqlMgr::Instance()->sig_closeDb(WqSqlMgr::MessageStore);
}

void WqMsgCtrl::Private::slot_onStoreReplaced(const QString& keptAs)
{
    tell(WqMsgCtrl::tr("The message file was damaged and is kept as %1. What the service still has is fetched again.")
             .arg(QFileInfo(keptAs).fileName()));
    // A catch-up that has begun may have counted on what the damaged file held, so the room list
    // is asked for again. One that hasn't begun starts with the new file anyway.
    if (catchUp.hasBegun()) {
        emit q->sig_getRoomList();
    }
}

/// An own message's id is the task id of its storing.
void WqMsgCtrl::Private::slot_onAddDataList(const QString& sessionId, const QList<ChatMsgData>& dataList,
                                            const QString& taskId, int retCode)
{
    emit q->sig_onAddDataList(sessionId, dataList, taskId, retCode);
    // depart() is called only now that the storing has ended, whatever its return code. The task
    // ids of other lists aren't in the outbox.
    if (outbox.contains(taskId)) {
        depart(taskId);
    }
}

void WqMsgCtrl::Private::slot_onDelDataByMsgId(const QString& sessionId, const QString& msgId, const QString& taskId,
                                               int retCode)
{
    // With NOT_STORED the row may still be there and has to burn yet, so it keeps its entry.
    if (retCode != NOT_STORED) {
        burning.remove(msgId);
    }
    emit q->sig_onDelDataByMsgId(sessionId, msgId, taskId, retCode);
}

void WqMsgCtrl::Private::slot_onUpdateData(const QString& sessionId, const ChatMsgData& data, const QString& taskId,
                                           int retCode)
{
    if (data.getMsgId().isEmpty()) {
        return;
    }
    emit q->sig_onUpdateData(sessionId, data, taskId, retCode);
    // The fixed task ids tell which kind of change was written. The state is checked as well,
    // since the message comes back as it is stored: if it isn't Failed there, no failure is
    // announced.
    if (taskId == FILE_TASK) {
        emit q->sig_onUpdateFileInfo(sessionId, data, taskId, retCode);
    } else if (taskId == FAILURE_TASK && data.getIsSuccess() == SendState::Failed) { // unless a batch knew better
        announceOutcome(data, taskId, retCode);
    }
}

void WqMsgCtrl::Private::announceOutcome(const ChatMsgData& msg, const QString& taskId, int retCode)
{
    emit q->sig_onUpdateIsSuccess(msg.getSessionId(), msg.getMsgId(), msg.getIsSuccess() == SendState::Sent, taskId,
                                  retCode);
}

void WqMsgCtrl::Private::slot_onUpdateReadStatus(const QString& sessionId, const QString& msgId, int nStatus,
                                                 const QString& taskId, int retCode)
{
    emit q->sig_onUpdateReadStatus(sessionId, msgId, nStatus, taskId, retCode);
    if (retCode == STORED && nStatus == ReadState::Read) {
        emit q->sig_onUpdateUnReadCount(sessionId, msgId, 0);
    }
}

void WqMsgCtrl::Private::slot_onUpdateLastMsgD(const ChatMsgData& data, const QString& taskId, int retCode)
{
    newestTimes.insert(data.getSessionId(), data.getMsgTime().toLongLong());
    // Set before the signal, as listeners take the count from the room. In the conversation being
    // seen it is 0 whatever was stored: a stored count of 3 gives 3 for another session and 0 for
    // this one.
    setUnreadCount(data.getSessionId(), data.getSessionId() == seenSession() ? 0 : data.getLastMsgUnreadCount());
    emit q->sig_onUpdateLastMsg(data, taskId, retCode);
}

void WqMsgCtrl::Private::slot_onDelLastMsg(const QString& sessionId, const QString& taskId, int retCode)
{
    emit q->sig_onDelLastMsg(sessionId, taskId, retCode);
    if (retCode != NOT_STORED) {
        setUnreadCount(sessionId, 0);
    }
}

void WqMsgCtrl::Private::slot_onGetLastMsgList(const QList<ChatMsgData>& dataList, const QString& taskId)
{
    if (!appContext()) {
        return;
    }
    int total = 0;
    for (const ChatMsgData& last : dataList) {
        newestTimes.insert(last.getSessionId(), last.getMsgTime().toLongLong());
        const auto room = appContext()->getRoomPtrByID(last.getSessionId());
        room->setUnReadCount(last.getLastMsgUnreadCount());
        // Muted rooms keep their own count but add nothing: 3, 5 muted and 2 give 5. The sum
        // starts from 0 with each list, so it replaces the former one.
        total += room->getMute() ? 0 : last.getLastMsgUnreadCount();
    }
    emit q->sig_updateUnreadCount(total);
    emit q->sig_onGetLastMsgList(dataList, taskId);
}

void WqMsgCtrl::Private::setUnreadCount(const QString& sessionId, int count)
{
    // An unchanged count is left alone, so that repeated results don't cause another profile
    // change.
    if (appContext() && appContext()->getRoomPtrByID(sessionId)->getUnReadCount() != count) {
        appContext()->setRoomProfile(sessionId, "unread", count, true);
    }
}

void WqMsgCtrl::Private::slot_onSetRoomProfile(const QString& sessionId, const QString& key, bool value)
{
    if (appContext()) {
        appContext()->getRoomPtrByID(sessionId);
        appContext()->setRoomProfile(sessionId, key, value, true);
    }
    emit q->sig_onSetRoomProfile(sessionId, key, value);
}

void WqMsgCtrl::Private::slot_onChatRefused(const QString& command, const QString& msgId, bool isFinal)
{
    using namespace QORCLOUD::IM::CHAT;
    if (command == GETOFFLINEMESSAGE || command == LOADMISSEDMESSAGE) {
        // True is passed only for a missed range that was refused for good. An offline batch
        // passes false even when its refusal is final.
        catchUp.onFailed(isFinal && command == LOADMISSEDMESSAGE);
    } else if (command == WITHDRAWMESSAGE) {
        // value() gives an empty record for an unknown id without adding one. A record in another
        // state, such as one of a message still being sent, stays.
        if (taskInfoList.value(msgId).getMsgStatus() == MsgState_Withdrawn) {
            taskInfoList.remove(msgId);
        }
        tell(WqMsgCtrl::tr("The message could not be withdrawn."));
    } else if (command == SETROOMPROFILE) {
        tell(WqMsgCtrl::tr("The conversation's setting could not be changed."));
    }
}
