// An own message's way: handed over, stored, its file uploaded, sent, accepted or failed, perhaps withdrawn.

#include "business/wqqoruiinterface.h"
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "dataDef/session.h"
#include "filemanager/wqfilemanager.h"
#include "logic/msgpaths.h"
#include "logic/wqmsgctrl_p.h"

#include <QCoreApplication>
#include <QDebug>

namespace {

/// So long the messages after a file wait for its upload.
constexpr int PATIENCE_MS = 3000;

/// What the service says when it will never take the file; empty for any other error.
QString refusalText(const QString& errorType, const QString& text)
{
    const QString limit = WqMsgCtrl::getFileSize(text.toULongLong());
    const QMap<QString, QString> texts{
        {"INVALID_FILE_TYPE", QObject::tr("Invalid file type")},
        {"FILE_TOO_LARGE", QObject::tr("File can not be larger than %1").arg(limit)},
        {"IMAGE_TOO_LARGE", QObject::tr("Image can not be larger than %1").arg(limit)},
        {"USER_NOT_IN_ROOM", QObject::tr("User is not in this room")},
    };
    return texts.value(errorType);
}

/// Why a file hasn't left that the service may take another time.
QString failureText(const QString& errorType, const QString& text)
{
    if (errorType == "OVER_MAX_UPLOADS") {
        return QObject::tr("More than the number of simultaneous uploads");
    }
    // It isn't the file that has expired, but the service that has forgotten the upload's beginning.
    const bool misleads = errorType == "UNKNOWN" || errorType == "FILE_EXPIRED";
    return misleads || text.isEmpty() ? QObject::tr("Upload failed") : text;
}

bool hasFile(const ChatMsgData& msg)
{
    const int kind = msg.getMsgType();
    return kind == MsgKind::Picture || kind == MsgKind::File || kind == MsgKind::Merged;
}

/// A forwarded file is at the service already. Of kinds that this client doesn't make, it knows no address.
bool needsUpload(const ChatMsgData& msg)
{
    return hasFile(msg) && msg.getFileDownloadUrl().isEmpty();
}

} // namespace

void WqMsgCtrl::Private::slot_preSendMessage(const ChatMsgData& msg)
{
    const bool isGroup = msg.getSessionType() == SessionType::Group;
    if (mayWriteTo(msg.getSessionType(), isGroup ? msg.getSessionId() : msg.getReceiverId())) {
        handOvers.append({msg, true});
        storeHandOvers();
    }
}

void WqMsgCtrl::Private::handOverAfter(const ChatMsgData& msg, const std::function<QString()>& work)
{
    handOvers.append({msg, false});
    copies.start([this, msgId = msg.getMsgId(), work] {
        QMetaObject::invokeMethod(this, [this, msgId, path = work()] {
            for (HandOver& waiting : handOvers) {
                if (waiting.msg.getMsgId() == msgId) {
                    waiting.msg.setFileLocalPath(path);
                    waiting.isReady = true;
                }
            }
            storeHandOvers();
        });
    });
}

/// A copy holds up only its own conversation.
void WqMsgCtrl::Private::storeHandOvers()
{
    QSet<QString> heldUp;
    for (const HandOver& waiting : std::exchange(handOvers, {})) {
        ChatMsgData msg = waiting.msg;
        if (!waiting.isReady || heldUp.contains(msg.getSessionId())) {
            heldUp.insert(msg.getSessionId());
            handOvers.append(waiting);
            continue;
        }
        enqueue(msg);
        emit q->sig_addDataList(msg.getSessionId(), {msg}, msg.getMsgId());
    }
}

/// A file that isn't copied in a moment is sent from where it lies, by whoever sends its failed message again.
void WqMsgCtrl::Private::endCopies()
{
    constexpr int moment = 500;
    if (!copies.waitForDone(moment)) {
        breaksOffCopies = true;
        copies.waitForDone();
        breaksOffCopies = false;
    }
    QCoreApplication::sendPostedEvents(this, QEvent::MetaCall); // by which the copies end
}

void WqMsgCtrl::Private::enqueue(ChatMsgData& msg)
{
    generateUserData(msg);
    msg.setIsSuccess(SendState::Sending);
    msg.setMsgStatus(MsgState_PreSend);
    q->addTaskInfo(msg);
    outbox.append(msg.getMsgId());
}

bool WqMsgCtrl::reSendMessage(const ChatMsgData& msg)
{
    const bool isUnderWay = d->taskInfoList.contains(msg.getMsgId()) &&
                            d->taskInfoList.value(msg.getMsgId()).getIsSuccess() != SendState::Failed;
    if (msg.getIsSuccess() != SendState::Failed || isUnderWay ||
        !d->mayWriteTo(msg.getSessionType(), msg.getReceiverId())) {
        return false;
    }
    ChatMsgData again = msg;
    const auto me = appContext()->getMySelfInfo();
    again.setSenderName(me->getName());
    again.setSenderHeadUrl(me->getHeadUrl()); // A view's record names a local picture.
    d->enqueue(again);
    emit sig_updateData(again.getSessionId(), again);
    d->depart(again.getMsgId());
    return true;
}

void WqMsgCtrl::Private::depart(const QString& msgId, int earlierLooks)
{
    const ChatMsgData msg = taskInfoList.value(msgId);
    if (storePath.isEmpty() || !outbox.contains(msgId)) {
        return;
    }
    if (!mayWriteTo(msg.getSessionType(), msg.getReceiverId())) {
        slot_onSendMessageFaild(msgId);
    } else if (!isEncryptionKnown(msg.getSessionType(), msg.getReceiverId())) {
        waitForGroup(msg, earlierLooks);
    } else if (needsUpload(msg)) {
        WqFileManager::Instance()->uploadFile(msg.getFileLocalPath(), msg.getSessionId(), msgId, msg.getIsEncryped(),
                                              isText(msg));
        if (!isText(msg)) {
            QTimer::singleShot(PATIENCE_MS, this, [this, msgId] { letTextsPass(msgId); });
        }
    } else {
        readyToLeave.insert(msgId);
        sendWhatIsReady();
    }
}

/// Its details may still be on their way, or have been refused once.
void WqMsgCtrl::Private::waitForGroup(const ChatMsgData& msg, int earlierLooks)
{
    constexpr int mostLooks = 40;
    constexpr int pauseMs = 250;
    if (earlierLooks == 0) {
        askForGroup(msg.getReceiverId());
    }
    if (earlierLooks < mostLooks) {
        QTimer::singleShot(pauseMs, this, [=, msgId = msg.getMsgId()] { depart(msgId, earlierLooks + 1); });
    } else {
        slot_onSendMessageFaild(msg.getMsgId());
    }
}

bool WqMsgCtrl::Private::isText(const ChatMsgData& msg)
{
    return !hasFile(msg) || msg.getFileName() == longTextName();
}

void WqMsgCtrl::Private::letTextsPass(const QString& msgId)
{
    if (outbox.contains(msgId)) {
        longUploads.insert(msgId);
        sendWhatIsReady();
    }
}

/// An upload holds up only its own conversation, and texts only for a moment: one that was sent with a picture comes
/// after it, but none waits for a film.
void WqMsgCtrl::Private::sendWhatIsReady()
{
    QSet<QString> heldUp;
    QSet<QString> filesHeldUp;
    for (const QString& msgId : QStringList(outbox)) {
        const ChatMsgData msg = taskInfoList.value(msgId);
        const QString sessionId = msg.getSessionId();
        if (!readyToLeave.contains(msgId)) {
            (longUploads.contains(msgId) ? filesHeldUp : heldUp).insert(sessionId);
            continue;
        }
        if (heldUp.contains(sessionId) || (!isText(msg) && filesHeldUp.contains(sessionId))) {
            continue;
        }
        readyToLeave.remove(msgId);
        longUploads.remove(msgId);
        outbox.removeOne(msgId);
        if (mayWriteTo(msg.getSessionType(), msg.getReceiverId())) {
            emit q->sig_sendMessage(msg);
        } else {
            slot_onSendMessageFaild(msgId);
        }
    }
}

void WqMsgCtrl::Private::dequeue(const QString& msgId)
{
    readyToLeave.remove(msgId);
    longUploads.remove(msgId);
    if (outbox.removeOne(msgId)) {
        WqFileManager::Instance()->stopUpload(msgId);
        sendWhatIsReady();
    }
}

void WqMsgCtrl::addTaskInfo(const ChatMsgData& msg)
{
    d->taskInfoList.insert(msg.getMsgId(), msg);
}

ChatMsgData WqMsgCtrl::getTaskInfo(const QString& msgId) const
{
    return d->taskInfoList.value(msgId);
}

void WqMsgCtrl::updateTaskInfo(const ChatMsgData& msg)
{
    if (d->taskInfoList.contains(msg.getMsgId())) {
        addTaskInfo(msg);
    }
}

void WqMsgCtrl::deleteTaskInfo(const QString& msgId)
{
    d->taskInfoList.remove(msgId);
    d->dequeue(msgId);
}

void WqMsgCtrl::Private::forgetSession(const QString& sessionId)
{
    const auto isItsOwn = [&](const HandOver& waiting) { return waiting.msg.getSessionId() == sessionId; };
    handOvers.erase(std::remove_if(handOvers.begin(), handOvers.end(), isItsOwn), handOvers.end());
    // From the back: what goes must not let those behind it leave.
    for (int position = outbox.size() - 1; position >= 0; --position) {
        if (const QString msgId = outbox.value(position); taskInfoList.value(msgId).getSessionId() == sessionId) {
            q->deleteTaskInfo(msgId);
        }
    }
}

void WqMsgCtrl::Private::slot_uploadProgress(const QString& msgId, qlonglong bytesSend, qlonglong bytesTotal)
{
    if (outbox.contains(msgId)) {
        tellProgress(taskInfoList.value(msgId), bytesSend, bytesTotal);
    }
}

void WqMsgCtrl::Private::slot_uploadFinished(const QString& msgId, const QString& url, const QString& filekey)
{
    if (!outbox.contains(msgId)) {
        return;
    }
    qDebug().noquote() << QStringLiteral("Upload_Finish MsgId = %1 Url = %2").arg(msgId, url);
    ChatMsgData msg = q->getTaskInfo(msgId);
    msg.setFileUuid(url.section('/', -1));
    msg.setFileDownloadUrl(url);
    msg.setFileEncryptKey(filekey);
    msg.setMsgStatus(MsgState_UploadDone);
    generateUserData(msg);
    q->updateTaskInfo(msg);
    emit q->sig_updateData(msg.getSessionId(), msg, FILE_TASK);
    readyToLeave.insert(msgId);
    sendWhatIsReady();
}

/// A broken upload keeps its message, to be sent again.
void WqMsgCtrl::Private::slot_uploadError(const QString& msgId, const QString& errorType, const QString& text)
{
    if (!outbox.contains(msgId)) {
        return;
    }
    qDebug().noquote() << QStringLiteral("Upload_Error MsgId = %1").arg(msgId) << errorType;
    const ChatMsgData msg = taskInfoList.value(msgId);
    const QString refusal = refusalText(errorType, text);
    if (refusal.isEmpty() || msg.getFileName() == longTextName()) { // What was typed is nowhere else.
        slot_onSendMessageFaild(msgId);
    } else {
        if (errorType.endsWith("_TOO_LARGE")) {
            sizeLimits.insert(msg.getMsgType(), {text.toULongLong(), refusal});
        }
        emit q->sig_delDataByMsgId(msg.getSessionId(), msgId);
        deleteUntouchedFiles(msg); // The copy that was made for it.
    }
    tell(refusal.isEmpty() ? failureText(errorType, text) : refusal);
}

void WqMsgCtrl::Private::slot_onSendMessage(const ChatMsgData& accepted)
{
    const auto pending = taskInfoList.constFind(accepted.getMsgId());
    if (pending == taskInfoList.cend() || pending->getMsgStatus() == MsgState_Withdrawn) {
        return;
    }
    ChatMsgData msg = *pending;
    q->deleteTaskInfo(msg.getMsgId());
    msg.setMsgTime(accepted.getMsgTime());
    msg.setMsgSeq(accepted.getMsgSeq());
    deliver(MsgDelivery::Sent, {msg});
}

void WqMsgCtrl::Private::slot_onSendMessageFaild(const QString& msgId)
{
    const auto msg = taskInfoList.find(msgId);
    if (msg == taskInfoList.end() || msg->getMsgStatus() == MsgState_Withdrawn) {
        return;
    }
    msg->setMsgStatus(MsgState_SendDone);
    msg->setIsSuccess(SendState::Failed);
    emit q->sig_updateData(msg->getSessionId(), *msg, FAILURE_TASK);
    dequeue(msgId);
}

void WqMsgCtrl::Private::slot_withdrawMessage(const ChatMsgData& msg)
{
    if (!taskInfoList.contains(msg.getMsgId())) {
        taskInfoList.insert(msg.getMsgId(), msg)->setMsgStatus(MsgState_Withdrawn);
    }
    pWqQorUIInterface->slot_withdrawMessage(msg.getMsgId(), msg.getSessionId());
}

void WqMsgCtrl::Private::slot_onWithdrawMessage(const QString& msgId, const QString& sessionId)
{
    // There is no task for one that was withdrawn while its sending was still to be confirmed.
    ChatMsgData msg = taskInfoList.value(msgId);
    msg.setMsgId(msgId);
    msg.setSessionId(sessionId);
    q->deleteTaskInfo(msgId);
    // An own text is kept, to be edited again.
    const bool isOwnText =
        msg.getMsgType() == MsgKind::Text && msg.getSenderId() == Session::currentUserID() && !burnsAfterReading(msg);
    const QString text = isOwnText ? msg.getMsgContent() : QString();
    turnIntoWithdrawal(msg, Session::currentUserID());
    msg.setUserData(text);
    emit q->sig_updateWithdrawData(msg.getSessionId(), msg);
}
