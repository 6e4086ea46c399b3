// Passing messages on: one by one, or merged into a record whose file holds them all.

#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "dataDef/wqjsonconvert.h"
#include "filemanager/wqfilemanager.h"
#include "logic/msgpaths.h"
#include "logic/wqmsgctrl_p.h"
#include "tools/limits.h"
#include "tools/plaintext.h"
#include "tools/savefile.h"

#include <algorithm>
#include <QDateTime>
#include <QFileInfo>
#include <QJsonDocument>
#include <QSaveFile>

namespace {

// Sends existing messages on as new ones from the user, singly or as one file of records, and
// reads such files back. Both ways pass mayForward before anything is composed, so a single
// burning message stops the whole list. For a merged record the file is written first, then
// described and attached. praseMergeMsgsFile gives each record an id and a path derived from its
// position and the file's folder, and downloadMergeMsgsFile stores the files at just those paths.
constexpr char MERGED[] = "MergeMsgs";

/// No path of this computer leaves it.
bool writeRecords(const QString& path, const QList<ChatMsgData>& msgs)
{
    QJsonArray records;
    for (ChatMsgData msg : msgs) {
        msg.setFileLocalPath("");
        // A picture address that doesn't begin with "http" is taken for a local path and blanked.
        if (!msg.getSenderHeadUrl().startsWith("http")) {
            msg.setSenderHeadUrl("");
        }
        records.append(msg.toJson());
    }
    const QByteArray text = QJsonDocument(QJsonObject{{MERGED, records}}).toJson(QJsonDocument::Compact);
    // QSaveFile leaves an existing file as it is until the commit. This matters when
    // updateMergeMsgsFile rewrites a record: a failed write keeps the old content.
    QSaveFile file(path);
    return file.open(QIODevice::WriteOnly) && file.write(text) == text.size() && commitWhole(file);
}

/// The file's id, address and key are filled in after its upload.
QString describe(const QList<ChatMsgData>& msgs)
{
    QString title;
    QString preview;
    const auto line = [&](int at) { return msgs[at].getSenderName() + ':' + msgs[at].getMsgContent(); };
    if (!msgs.isEmpty()) {
        const bool isGroup = msgs.first().getSessionType() == SessionType::Group;
        title = QObject::tr("%1's chat record").arg(isGroup ? QObject::tr("group") : QObject::tr("single"));
        // Shows at most the first two messages, one on each line, as in "A:Hi" and "B:Yes". A
        // single message is followed by an empty line.
        preview = line(0) + '\n' + (msgs.size() > 1 ? line(1) : QString());
    }
    const QJsonObject record{{"Title", title},
                             {"Describe", preview},
                             {"FileId", "Merge_File_File_Id"},
                             {"DownloadUrl", "Merge_File_Download_Url"},
                             {"FileEncryptKey", "Merge_File_Encrypt_Key"}};
    return WqJsonConvert::QJsonToString(QJsonObject{{MERGED, record}});
}

bool anyBurns(const QList<ChatMsgData>& msgs)
{
    return std::any_of(msgs.begin(), msgs.end(), burnsAfterReading);
}

} // namespace

bool WqMsgCtrl::forwardMsg(int sessionType, const QString& receiverId, const ChatMsgData& msg)
{
    return forwardMsgsOneByOne(sessionType, receiverId, {msg});
}

bool WqMsgCtrl::forwardMsgsOneByOne(int sessionType, const QString& receiverId, const QList<ChatMsgData>& msgs)
{
    if (!d->mayForward(sessionType, receiverId, anyBurns(msgs))) {
        return false;
    }
    for (const ChatMsgData& source : msgs) {
        // A mention goes on as plain text without its userData, so nobody is mentioned in the new
        // conversation.
        const bool isText = source.getMsgType() == MsgKind::Text || source.getMsgType() == MsgKind::Mention;
        ChatMsgData msg = d->newMessage(sessionType, receiverId, isText ? MsgKind::Text : source.getMsgType(),
                                        source.getMsgContent());
        msg.setUserData(isText ? QString() : source.getUserData());
        msg.setFileUuid(source.getFileUuid());
        msg.setFileName(source.getFileName());
        msg.setFileSize(source.getFileSize());
        msg.setFileDownloadUrl(source.getFileDownloadUrl());
        msg.setFilePreviewUrl(source.getFilePreviewUrl());
        msg.setFileLocalPath(source.getFileLocalPath());
        msg.setFileEncryptKey(source.getFileEncryptKey());
        praseUserData(msg); // A view's record doesn't hold all of the file's fields.
        const bool isAtService = msg.getMsgType() == MsgKind::File && !msg.getFileDownloadUrl().isEmpty();
        if (isAtService) {
            msg.setFileLocalPath({}); // The user may change that file, or has done so.
        }
        emit sig_preSendMessage(msg);
        if (isAtService) {
            // Comes after the hand-over, because the path of the copy reaches the message as a
            // later update. It starts from the source's path, as the new message's own has just
            // been emptied.
            d->copyUntouched(source.getFileLocalPath(), msg);
        }
    }
    return true;
}

bool WqMsgCtrl::forwardMsgsMerge(int sessionType, const QString& receiverId, const QList<ChatMsgData>& msgs)
{
    if (!d->mayForward(sessionType, receiverId, anyBurns(msgs))) {
        return false;
    }
    ChatMsgData msg = d->newMessage(sessionType, receiverId, MsgKind::Merged, QObject::tr("[chat record]"));
    // The message has to exist before its file, since both the folder and the ids of the records
    // are made from its id.
    const QString path = generateMergeMsgsFile(msg.getMsgId(), msgs);
    if (path.isEmpty()) {
        Private::tell(tr("The message could not be written to the disk."));
        return false;
    }
    msg.setUserData(describe(msgs));
    Private::attach(msg, path, QFileInfo(path).size());
    emit sig_preSendMessage(msg);
    return true;
}

bool WqMsgCtrl::Private::mayForward(int sessionType, const QString& receiverId, bool burns) const
{
    if (burns) {
        tell(WqMsgCtrl::tr("A burn-after-reading message can't be forwarded."));
    }
    // Testing burns first spares the user a second notice from mayWriteTo.
    if (burns || !mayWriteTo(sessionType, receiverId)) {
        return false;
    }
    // mayWriteTo lets a group pass that isn't marked as encrypted, even if its state isn't known
    // yet. Such a group is refused here and its details are asked for, so that another try can
    // succeed.
    if (!isEncryptionKnown(sessionType, receiverId)) {
        askForGroup(receiverId);
        tell(WqMsgCtrl::tr("It isn't known yet whether this group is encrypted. Please try again in a moment."));
        return false;
    }
    return true;
}

QString WqMsgCtrl::generateMergeMsgsFile(const QString& msgId, const QList<ChatMsgData>& msgs)
{
    if (!appContext()) {
        return {};
    }
    QList<ChatMsgData> records = msgs;
    for (int position = 0; position < records.size(); ++position) {
        // Message "M1" gives its records the ids "M1|0", "M1|1" and so on. praseMergeMsgsFile
        // looks for this ending.
        records[position].setMsgId(msgId + '|' + QString::number(position));
    }
    const QString name = QString::number(QDateTime::currentMSecsSinceEpoch()) + ".json";
    const QString path = createFilePath(msgId, appContext()->mySendFilePath() + '/' + name);
    if (!writeRecords(path, records)) {
        return {};
    }
    markUntouched(path);
    return path;
}

void WqMsgCtrl::updateMergeMsgsFile(const QString& path, const QList<ChatMsgData>& msgs)
{
    // An unreadable file parses to an empty list, so writing such a list back would wipe the
    // record.
    if (!msgs.isEmpty()) {
        writeRecords(path, msgs);
    }
}

/// The file is its sender's word. Paths are ours to give, and no record passes for a message of its own.
QList<ChatMsgData> WqMsgCtrl::praseMergeMsgsFile(const QString& path)
{
    QFile file(path);
    if (!file.open(QIODevice::ReadOnly)) {
        return {};
    }
    QList<ChatMsgData> records;
    // A file longer than RECORD_BYTES is cut off, and JSON cut in the middle doesn't parse. The
    // result is then an empty list, as for any malformed file.
    const QJsonArray elements =
        QJsonDocument::fromJson(file.read(Limits::RECORD_BYTES)).object().value(MERGED).toArray();
    for (const QJsonValue& element : elements) {
        if (records.size() == Limits::RECORD_MESSAGES) {
            break;
        }
        const QString position = QString::number(records.size());
        ChatMsgData record;
        record.setData(element.toObject());
        // At position 0, "M1|0" stays, "M1" becomes "M1|0" and "M1|5" becomes "M1|5|0". Every id
        // so ends in its own position, and no two records of a file share one.
        if (!record.getMsgId().endsWith('|' + position)) {
            record.setMsgId(record.getMsgId() + '|' + position);
        }
        record.setSenderName(asName(record.getSenderName()));
        record.setIsSuccess(SendState::Sent);
        // Replaces whatever path the file contained. The record at position 2 of "/recv/M1/r.json"
        // gets a place in "/recv/M1/2/", so equal file names don't collide. An empty path marks a
        // kind without a file.
        record.setFileLocalPath(getMsgSendWay(record.getMsgType()) == SendWay::WithFile
                                    ? QFileInfo(path).path() + '/' + position + '/' + msgFileName(record.getFileName())
                                    : QString());
        records.append(record);
    }
    return records;
}

void WqMsgCtrl::downloadMergeMsgsFile(const QString& path)
{
    WqFileManager* const files = WqFileManager::Instance();
    for (const ChatMsgData& record : praseMergeMsgsFile(path)) {
        const QString target = record.getFileLocalPath();
        if (target.isEmpty() || record.getFileUuid().isEmpty()) {
            continue;
        }
        // What is already there isn't fetched again, so the method can be repeated. It makes no
        // entry in downloads.
        if (!QFile::exists(target)) {
            files->downloadFile(record.getFileUuid(), target, record.getMsgId(), record.getSessionId(),
                                record.getFileEncryptKey(), Limits::UNASKED_BYTES);
        }
        // Tested apart from the picture itself, so a picture over the size limit can still show
        // its thumbnail.
        if (record.getMsgType() == MsgKind::Picture && !QFile::exists(thumbnailPath(target))) {
            files->downloadThumbnailPic(record.getFileUuid(), thumbnailPath(target), record.getMsgId());
        }
    }
}

void WqMsgCtrl::showMergeMsgWgt(const ChatMsgData& msg)
{
    if (QFileInfo(msg.getFileLocalPath()).isFile()) {
        emit sig_onShowMergeMsgWgt(msg);
    } else {
        // Asked for by the user, so a failure is reported and no size limit applies.
        // slot_downloadFinished emits the signal above once the file has come.
        d->download({msg, true, true});
    }
}
