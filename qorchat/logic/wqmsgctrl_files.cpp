// The files of messages that have come.

#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "filemanager/openfile.h"
#include "filemanager/picturefile.h"
#include "filemanager/wqfilemanager.h"
#include "logic/msgpaths.h"
#include "logic/wqmsgctrl_p.h"
#include "logic/wqsqlmgr.h"
#include "tools/limits.h"

#include <QDebug>
#include <QDir>

namespace {

// Fetches the files and thumbnails of messages, and opens them for the user. Each request is kept
// under its message's id until a finished or failed report takes it out, and reports for other ids
// have no effect. A file that has come is passed to the store as the message's new local path.
// Downloads on arrival carry a size limit that a user's request lifts, and a picture beyond it
// falls back to its thumbnail.
bool namesFile(const ChatMsgData& msg)
{
    return !msg.getFileUuid().isEmpty() && !msg.getFileName().isEmpty();
}

} // namespace

/// The place that the message has in the user's folders, beside its thumbnail; else a folder of its own.
QString WqMsgCtrl::Private::localPathOf(const ChatMsgData& msg)
{
    const QString sent = appContext()->mySendFilePath();
    const QString received = appContext()->myRecvFilePath();
    // Cleaning comes before the comparison, so "/recv/../x" becomes "/x" and doesn't count as
    // lying in "/recv". The slash added below keeps "/recv2/a" from matching as well.
    const QString known = QDir::cleanPath(msg.getFileLocalPath());
    if (known.startsWith(sent + '/') || known.startsWith(received + '/')) {
        return known;
    }
    const bool isOwn = msg.getSenderId() == appContext()->currentUserID();
    return (isOwn ? sent : received) + '/' + msgFolderName(msg.getMsgId()) + '/' + msgFileName(msg.getFileName());
}

void WqMsgCtrl::downloadMessage(const ChatMsgData& msg)
{
    d->download({msg, true, false});
}

void WqMsgCtrl::Private::download(const Download& wanted)
{
    if (!appContext()) {
        return;
    }
    ChatMsgData msg = wanted.msg;
    praseUserData(msg);
    // A first request creates an empty entry here. The flags can only turn on: if the user asks
    // for a file whose download on arrival still runs, the entry becomes an asked one, and a later
    // automatic request doesn't take that back.
    Download& running = downloads[msg.getMsgId()];
    running = {msg, running.isAsked || wanted.isAsked, running.showsRecord || wanted.showsRecord};
    WqFileManager::Instance()->downloadFile(msg.getFileUuid(), localPathOf(msg), msg.getMsgId(), msg.getSessionId(),
                                            msg.getFileEncryptKey(),
                                            running.isAsked ? std::nullopt : std::optional(Limits::UNASKED_BYTES));
}

void WqMsgCtrl::downloadThumbnail(const ChatMsgData& msg)
{
    ChatMsgData picture = msg;
    praseUserData(picture);
    // praseUserData has to run before this test, since it can fill in file fields that the record
    // lacks. A picture with an encryption key gets no thumbnail.
    if (appContext() && namesFile(picture) && picture.getFileEncryptKey().isEmpty()) {
        d->thumbnails.insert(msg.getMsgId(), picture);
        WqFileManager::Instance()->downloadThumbnailPic(picture.getFileUuid(),
                                                        thumbnailPath(Private::localPathOf(picture)), msg.getMsgId());
    }
}

/// A file waits until the user asks for it, and so does what is large.
void WqMsgCtrl::Private::downloadOnArrival(const ChatMsgData& msg)
{
    const int kind = msg.getMsgType();
    if (getMsgSendWay(kind) == SendWay::WithFile && kind != MsgKind::File && kind != MsgKind::OtherFile &&
        namesFile(msg) && (kind != MsgKind::Picture || isPictureName(msg.getFileName()))) {
        // A still picture gets just its thumbnail. A GIF is fetched whole, like the other kinds
        // that reach this point, such as voice.
        if (kind == MsgKind::Picture && !msg.getFileName().endsWith("gif", Qt::CaseInsensitive)) {
            q->downloadThumbnail(msg);
        } else {
            download({msg});
        }
    }
}

void WqMsgCtrl::Private::tellProgress(const ChatMsgData& msg, qlonglong bytes, qlonglong total)
{
    // 512 of 2048 bytes give 25. A total that is zero or negative shows 100, and a count beyond
    // the total is held at 100.
    const auto percentage = static_cast<int>(total > 0 ? qBound(0LL, bytes * 100 / total, 100LL) : 100);
    emit q->sig_onUpdateFileProgress(msg.getSessionId(), msg.getMsgId(), percentage, {}, STORED);
}

void WqMsgCtrl::Private::slot_downloadProgress(const QString& msgId, qlonglong bytesSend, qlonglong bytesTotal)
{
    if (downloads.contains(msgId)) {
        tellProgress(downloads.value(msgId).msg, bytesSend, bytesTotal);
    }
}

void WqMsgCtrl::Private::slot_downloadFinished(const QString& msgId, const QString& localPath)
{
    if (!downloads.contains(msgId)) {
        return;
    }
    qDebug().noquote() << QStringLiteral("Download_Finish MsgId = %1").arg(msgId);
    Download done = downloads.take(msgId);
    // A burning message must not leave anything behind at its usual place when the file was saved
    // elsewhere. The path points there only for the deletion, and the next assignment sets the
    // real one.
    if (appContext() && burnsAfterReading(done.msg) && localPathOf(done.msg) != localPath) {
        done.msg.setFileLocalPath(localPathOf(done.msg));
        deleteUntouchedFiles(done.msg); // The message no longer names that place, where its thumbnail is.
    }
    done.msg.setFileLocalPath(localPath);
    emit WqSqlMgr::Instance()->sig_updateLocalPath(done.msg.getSessionId(), done.msg, FILE_TASK);
    if (done.showsRecord) {
        emit q->sig_onShowMergeMsgWgt(done.msg);
    }
}

void WqMsgCtrl::Private::slot_downloadError(const QString& msgId, const QString& errorType)
{
    if (!downloads.contains(msgId)) {
        return;
    }
    qDebug().noquote() << QStringLiteral("Download_Error MsgId = %1").arg(msgId) << errorType;
    const Download failed = downloads.take(msgId);
    // The user hears only of downloads that were asked for. One on arrival fails silently, though
    // a picture that is too large still gets its thumbnail.
    if (failed.isAsked) {
        tell(errorType == WqFileManager::ENCRYPTED ? WqMsgCtrl::tr("This client can't open encrypted files.")
                                                   : WqMsgCtrl::tr("The file could not be downloaded."));
        emit WqSqlMgr::Instance()->sig_updateLocalPath(failed.msg.getSessionId(), failed.msg);
    } else if (errorType == WqFileManager::TOO_LARGE && failed.msg.getMsgType() == MsgKind::Picture) {
        q->downloadThumbnail(failed.msg);
    }
}

/// The message names the place of the whole picture, which may not be there.
void WqMsgCtrl::Private::slot_downloadThumbnailPicFinished(const QString& msgId, const QString& localPath)
{
    if (thumbnails.contains(msgId)) {
        ChatMsgData msg = thumbnails.take(msgId);
        msg.setFileLocalPath(picturePath(localPath));
        emit WqSqlMgr::Instance()->sig_updateLocalPath(msg.getSessionId(), msg, FILE_TASK);
    }
}

void WqMsgCtrl::Private::slot_downloadThumbNailPicError(const QString& msgId)
{
    thumbnails.remove(msgId);
}

void WqMsgCtrl::openFileMessage(const ChatMsgData& msg)
{
    // Tests the file and not just the path, so a file deleted since its download is fetched again.
    if (QFileInfo(msg.getFileLocalPath()).isFile()) {
        const auto tellFailure = [] { Private::tell(tr("No program on this computer opens this file.")); };
        if (!openWithDesktop(msg.getFileLocalPath(), this, tellFailure)) {
            Private::tell(tr("Opening this file could run a program. It is in the folder that opens now."));
        }
    } else {
        Private::tell(QObject::tr("File downloading ..."));
        downloadMessage(msg);
    }
}

void WqMsgCtrl::showImageViewer(const QString& sessionId, const QString& msgId, const QString& picPath)
{
    ChatMsgQuery query;
    query.sessionId = sessionId;
    query.msgId = msgId;
    query.queryType = MsgKind::Picture;
    query.clearList = true;
    query.extraData.insert("PicPath", picPath);
    // Nothing is shown here: the signal only starts the query for the session's pictures.
    emit sig_getPictureDataList(query);
}
