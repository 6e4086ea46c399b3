// What the user typed or picked becomes a message.

#include "business/wqqoruiinterface.h"
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "dataDef/session.h"
#include "filemanager/picturefile.h"
#include "logic/msgpaths.h"
#include "logic/wqmsgctrl_p.h"
#include "logic/wqsqlmgr.h"
#include "tools/savefile.h"

#include <climits>
#include <QDateTime>
#include <QDir>
#include <QUuid>

namespace {

// Builds messages out of text, files and cards, and hands them on for sending. Each send method
// passes mayWriteTo before it calls newMessage, which uses the context without testing it again. A
// text over the length limit is written to a file and travels as one. A picked file is copied in
// the background, and its hand-over waits for the path of the copy. A result of true means that
// the message was composed, not that it has arrived.
constexpr int LONGEST_TEXT = 1000;
constexpr int LONGEST_FILE_NAME = 100; ///< in bytes
constexpr int LARGEST_ANIMATION = 1024;

/// Why the file isn't sent; empty when nothing speaks against it.
QString objectionTo(const QString& name, qint64 size)
{
    // Counts UTF-8 bytes and not characters: a name of 40 Chinese characters takes 120 bytes and
    // is refused.
    if (name.toUtf8().size() > LONGEST_FILE_NAME) {
        return QObject::tr("File name too long. The send failed!");
    }
    if (size == 0) {
        return name + QObject::tr(" is an empty file, Unable to send!");
    }
    return name.contains('\'') ? QObject::tr("File names contain special characters. The send failed!") : QString();
}

bool travelsAsPicture(const QString& path)
{
    // The comparison is exact, so a mixed spelling such as "Jpg" isn't found and the file travels
    // as an ordinary one.
    static const QStringList suffixes{"png", "bmp", "jpg", "jpeg", "gif", "svg",
                                      "PNG", "BMP", "JPG", "JPEG", "GIF", "SVG"};
    const QString suffix = QFileInfo(path).suffix();
    if (!suffixes.contains(suffix)) {
        return false;
    }
    const QSize size = PictureReader(pictureBeginning(path)).size();
    // The limit on the sides holds for GIFs alone: one of 1200 x 800 goes as a file, a PNG of that
    // size as a picture. An image whose size can't be read goes as a file too, unless it is an
    // SVG.
    const int most = suffix.toLower() == "gif" ? LARGEST_ANIMATION : INT_MAX;
    const bool isShown = size.isValid() && size.width() <= most && size.height() <= most;
    return isShown || suffix.toLower() == "svg"; // Other clients show drawings.
}

/// From a file that is open, so that it may have lost its name meanwhile.
bool copyContent(QFile& source, const QString& targetPath, const std::atomic<bool>& breaksOff)
{
    constexpr qint64 piece = 1 << 20;
    QFile target(targetPath);
    bool isWhole = target.open(QIODevice::WriteOnly);
    while (isWhole && !source.atEnd()) {
        // The flag is looked at before each piece of 1 MiB, so an abandoned copy ends soon. Since
        // atEnd() was false, an empty array means either that flag or a failed read, and both
        // count as failure.
        const QByteArray bytes = breaksOff ? QByteArray() : source.read(piece);
        isWhole = !bytes.isEmpty() && target.write(bytes) == bytes.size();
    }
    if (!isWhole || !target.flush()) {
        // Leaves no partial file behind. rmdir removes the folder only when it is empty, so other
        // files in it stay.
        target.remove();
        QDir().rmdir(QFileInfo(targetPath).path());
        return false;
    }
    // Only a whole copy gets the mark, and only after the flush. copyUntouched asks for it when
    // the file is to be copied again.
    markUntouched(targetPath);
    return true;
}

} // namespace

/// Nothing here can encrypt, and of an unknown group nobody knows whether it must.
bool WqMsgCtrl::Private::mayWriteTo(int sessionType, const QString& receiverId) const
{
    // No notice is given here, nor for a session type that is neither group nor person. The two
    // group cases below tell the user the reason.
    if (!appContext() || receiverId.isEmpty() || storePath.isEmpty()) {
        return false;
    }
    if (sessionType != SessionType::Group) {
        return sessionType == SessionType::Person;
    }
    const auto group = appContext()->getGroupByID(receiverId);
    if (!group) {
        tell(QObject::tr("User is not in this room"));
    } else if (group->getIsEncrypted()) {
        tell(WqMsgCtrl::tr("This client can't write in an encrypted group."));
    }
    return group && !group->getIsEncrypted();
}

bool WqMsgCtrl::Private::isEncryptionKnown(int sessionType, const QString& receiverId)
{
    const auto group = appContext()->getGroupByID(receiverId);
    // Needs a context, so mayWriteTo has to come first, as in mayForward. A group that isn't found
    // counts as unknown, and any session that isn't a group as known.
    return sessionType != SessionType::Group || (group && group->isEncryptionKnown());
}

void WqMsgCtrl::Private::askForGroup(const QString& groupId) const
{
    if (WqQorUIInterface* const facade = pWqQorUIInterface) {
        // Queued, so the slot runs from the facade's event loop and not inside the caller. Qt
        // drops the call if the facade is destroyed before that.
        QMetaObject::invokeMethod(facade, [=] { facade->slot_groupDetail(groupId); }, Qt::QueuedConnection);
    }
}

/// A clock that is slow doesn't place it above what has been read.
ChatMsgData WqMsgCtrl::Private::newMessage(int sessionType, const QString& receiverId, int kind,
                                           const QString& content) const
{
    const auto me = appContext()->getMySelfInfo();
    QString sessionId;
    getSessionId(receiverId, sessionType, sessionId);
    ChatMsgData msg;
    msg.setMsgId(QUuid::createUuid().toString());
    msg.setSessionId(sessionId);
    msg.setSessionType(sessionType);
    msg.setSenderId(appContext()->currentUserID());
    msg.setSenderName(me->getName());
    msg.setSenderHeadUrl(me->getHeadUrl());
    msg.setReceiverId(receiverId);
    // With the clock at 1000 and the newest message at 1500, the new one gets 1500. A session
    // without an entry yields 0, so the clock decides.
    msg.setMsgTime(QString::number(std::max(QDateTime::currentMSecsSinceEpoch(), newestTimes.value(sessionId))));
    msg.setMsgType(kind);
    msg.setMsgContent(content);
    return msg;
}

void WqMsgCtrl::Private::attach(ChatMsgData& msg, const QString& path, qint64 size)
{
    msg.setFileUuid(msg.getMsgId());
    msg.setFileName(QFileInfo(path).fileName());
    msg.setFileSize(static_cast<quint64>(size));
    msg.setFileLocalPath(path);
}

bool WqMsgCtrl::sendText(int sessionType, const QString& receiverId, const QString& content, const QString& userData)
{
    // QString counts UTF-16 units: 1000 of them still go as text, 1001 go as a file, and then
    // userData isn't passed on.
    if (content.size() > LONGEST_TEXT) {
        return sendLongText(sessionType, receiverId, content);
    }
    if (!d->mayWriteTo(sessionType, receiverId)) {
        return false;
    }
    // In a group, userData turns the text into a mention. With a single person the kind stays
    // Text, though userData is still stored in the message.
    const bool mentions = sessionType == SessionType::Group && !userData.isEmpty();
    ChatMsgData msg = d->newMessage(sessionType, receiverId, mentions ? MsgKind::Mention : MsgKind::Text, content);
    msg.setUserData(userData);
    emit sig_preSendMessage(msg);
    return true;
}

bool WqMsgCtrl::sendLongText(int sessionType, const QString& receiverId, const QString& text)
{
    if (!d->mayWriteTo(sessionType, receiverId)) {
        return false;
    }
    ChatMsgData msg = d->newMessage(sessionType, receiverId, MsgKind::File, QObject::tr("[File]"));
    QFile file(createFilePath(msg.getMsgId(), appContext()->mySendFilePath() + '/' + Private::longTextName()));
    const QByteArray bytes = text.toUtf8();
    // The flush matters because the file is still open when the signal goes out. Bytes left in its
    // buffer would be missing for anyone who reads the file then.
    if (!file.open(QIODevice::WriteOnly) || file.write(bytes) != bytes.size() || !file.flush()) {
        Private::tell(tr("The message could not be written to the disk."));
        return false;
    }
    markUntouched(file.fileName());
    Private::attach(msg, file.fileName(), bytes.size());
    emit sig_preSendMessage(msg);
    return true;
}

QString WqMsgCtrl::Private::longTextName()
{
    return QObject::tr("LongText") + ".txt";
}

bool WqMsgCtrl::sendFile(int sessionType, const QString& receiverId, const QString& filePath)
{
    if (!d->mayWriteTo(sessionType, receiverId)) {
        return false;
    }
    const QString name = QFileInfo(filePath).fileName();
    const auto source = std::make_shared<QFile>(filePath);
    const bool isReadable = QFileInfo(filePath).isFile() && source->open(QIODevice::ReadOnly);
    const int kind = travelsAsPicture(filePath) ? MsgKind::Picture : MsgKind::File;
    QString objection = isReadable ? objectionTo(name, source->size()) : tr("%1 can't be read.").arg(name);
    const Private::SizeLimit limit = d->sizeLimits.value(kind);
    // A missing entry yields 0 bytes, which means that no limit is known for this kind. A known
    // limit that is exceeded replaces any earlier objection with its own words.
    if (limit.bytes > 0 && quint64(source->size()) > limit.bytes) {
        objection = limit.refusal;
    }
    if (!objection.isEmpty()) {
        Private::tell(objection);
        return false;
    }
    ChatMsgData msg = d->newMessage(sessionType, receiverId, kind,
                                    kind == MsgKind::Picture ? QObject::tr("[Picture]") : QObject::tr("[File]"));
    Private::attach(msg, filePath, source->size());
    const QString copy = createFilePath(msg.getMsgId(), appContext()->mySendFilePath() + '/' + name);
    source->moveToThread(nullptr); // The worker ends it.
    // The work shares ownership of the open file but only borrows the flag, so the controller's
    // state must outlive the copies. If copying fails, the message falls back to the file that the
    // user picked.
    d->handOverAfter(msg, [source, copy, filePath, &breaksOff = d->breaksOffCopies] {
        return copyContent(*source, copy, breaksOff) ? copy : filePath;
    });
    return true;
}

void WqMsgCtrl::Private::copyUntouched(const QString& path, ChatMsgData msg)
{
    if (!isUntouched(path)) {
        return;
    }
    // The target path is settled here, before the work starts, so the worker needs no access to
    // the context.
    msg.setFileLocalPath(
        createFilePath(msg.getMsgId(), appContext()->mySendFilePath() + '/' + msgFileName(msg.getFileName())));
    copies.start([path, msg, &breaksOff = breaksOffCopies] {
        QFile source(path);
        const QString copy = msg.getFileLocalPath();
        if (!source.open(QIODevice::ReadOnly) || !copyContent(source, copy, breaksOff)) {
            return;
        }
        // The second look covers the time of the copying itself. Without it, a file changed
        // halfway would give the message a mixture of old and new content.
        if (isUntouched(path)) {
            emit WqSqlMgr::Instance()->sig_updateLocalPath(msg.getSessionId(), msg, FILE_TASK);
        } else {
            QFile::remove(copy); // Somebody has changed the file meanwhile.
        }
    });
}

bool WqMsgCtrl::sendPersonCard(int sessionType, const QString& receiverId, const QSharedPointer<WqPerson>& person)
{
    if (!person || !d->mayWriteTo(sessionType, receiverId)) {
        return false;
    }
    ChatMsgData msg = d->newMessage(sessionType, receiverId, MsgKind::Card, QObject::tr("[Share Card]"));
    // A card travels in the file fields: the id as the file's id, the phone number as its size.
    // toULongLong gives 0 for text that isn't a number.
    msg.setFileUuid(person->getId());
    msg.setFileName(person->getName());
    msg.setFileSize(person->getPhoneNum().toULongLong());
    msg.setFileDownloadUrl(person->getHeadUrl());
    emit sig_preSendMessage(msg);
    return true;
}

bool WqMsgCtrl::sendWhiteboardCard(int sessionType, const QString& receiverId, const QString& whiteboardId)
{
    if (!d->mayWriteTo(sessionType, receiverId)) {
        return false;
    }
    ChatMsgData msg = d->newMessage(sessionType, receiverId, MsgKind::Card, "[whiteboard]");
    msg.setFileUuid(whiteboardId);
    msg.setFileName("whiteboard_test");
    msg.setFileSize(1);
    emit sig_preSendMessage(msg);
    return true;
}

void WqMsgCtrl::getSessionId(const QString& receiverId, int sessionType, QString& sessionId)
{
    // A group's id is the session's id; with a person it is derived from both users. Any other
    // type leaves sessionId as the caller passed it in.
    if (sessionType == SessionType::Group) {
        sessionId = receiverId;
    } else if (sessionType == SessionType::Person) {
        sessionId = directSessionId(Session::currentUserID(), receiverId);
    }
}

int WqMsgCtrl::getMsgSendWay(int msgType)
{
    using namespace MsgKind;
    // The numbers are kinds of which this client knows nothing else.
    static const QSet<int> plain{Text,      Location, Mention,   Withdrawn, Whiteboard, VoiceCall,
                                 VideoCall, Card,     OtherCard, 21,        24,         50};
    // Adding a kind here has effects elsewhere: downloadOnArrival starts to fetch its files, and
    // praseMergeMsgsFile gives its records a local path.
    static const QSet<int> withFile{Voice, Video, Picture, File, OtherFile, Link, Merged, 15};
    if (plain.contains(msgType)) {
        return SendWay::Plain;
    }
    return withFile.contains(msgType) ? SendWay::WithFile : SendWay::Unknown;
}

QString WqMsgCtrl::createFilePath(const QString& folderName, const QString& filePath)
{
    const QFileInfo file(filePath);
    // Puts a folder for the message between the file and its former folder: "/sent/a.txt" with
    // "M1" becomes "/sent/M1/a.txt" if msgFolderName keeps the name. Files of equal name from
    // different messages so stay apart.
    const QString folder = file.absolutePath() + '/' + msgFolderName(folderName);
    QDir().mkpath(folder);
    return folder + '/' + file.fileName();
}

bool WqMsgCtrl::copyFileToPath(const QString& source, QString target, bool overwrite)
{
    target.replace('\\', '/');
    if (source == target) {
        return true;
    }
    // Has to come before the removal below, or a missing source would cost the old target.
    if (!QFile::exists(source)) {
        return false;
    }
    // QFile::copy doesn't replace an existing file, so the target must go first. Without
    // overwrite, an existing target makes the result false.
    if (overwrite) {
        QFile::remove(target);
    }
    return QFile::copy(source, target);
}

QString WqMsgCtrl::checkFilePath(const QString& path)
{
    return freePath(path);
}
