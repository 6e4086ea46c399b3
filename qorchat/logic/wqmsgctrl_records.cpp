// A message's user data, and the message as the lists show it.

#include "common/constants.h"
#include "common/userslocale.h"
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "dataDef/session.h"
#include "dataDef/wqjsonconvert.h"
#include "logic/wqmsgctrl_p.h"
#include "tools/jsonreader.h"
#include "tools/plaintext.h"

#include <optional>
#include <QDateTime>
#include <QFile>

namespace {

// Converts a message between the JSON user data that the service knows, the fields of ChatMsgData,
// and the rows that the lists show. generateUserData packs the fields into JSON and praseUserData
// unpacks them, so a change to a key in one needs the same change in the other. The transfer
// methods fill a chat row or a conversation's last message, and turn a row back into a message.
// Where the context knows a person, that name and portrait go before those the message brought.
// The remaining methods word times and sizes for display.
constexpr char CARD[] = "ShareCard";
constexpr char MERGED[] = "MergeMsgs";
constexpr qint64 EDITABLE_MS = 600'000;
constexpr int DEFAULT_PLAY_SECONDS = 5;
constexpr int WEEK = 7;

/// The name under which a kind's file is described; null for a kind that has none.
const char* fileInfoName(int kind)
{
    // Kinds without a name get null, which objectIn() answers with nothing, so its callers need no
    // test of their own.
    if (kind == MsgKind::Picture) {
        return "PictureInfo";
    }
    return kind == MsgKind::File ? "FileInfo" : nullptr;
}

std::optional<JsonReader> objectIn(const QString& userData, const char* name)
{
    // A plain search spares parsing the JSON when the name doesn't occur at all.
    if (!name || !userData.contains(QLatin1String(name))) {
        return std::nullopt;
    }
    const QJsonValue value = WqJsonConvert::stringToObject(userData).value(QLatin1String(name));
    // The name may have been found inside some other value, so only a real object under that key
    // counts.
    return value.isObject() ? std::optional<JsonReader>(value.toObject()) : std::nullopt;
}

// Replaces the whole user data: afterwards it holds this one entry and nothing else.
void describeAs(ChatMsgData& msg, const char* name, const QJsonValue& value)
{
    msg.setUserData(WqJsonConvert::QJsonToString(QJsonObject{{name, value}}));
}

/// The ids that the service's form of the user data mentions.
std::optional<QStringList> mentionsIn(const QString& userData)
{
    const JsonReader json = JsonReader::fromText(userData);
    // An empty array is an answer, an empty list. No array means that the text has another form,
    // such as "17|23|", and the callers then treat it differently.
    return json.toObject().value("mentions").isArray() ? std::optional(json.texts("mentions")) : std::nullopt;
}

/// The stored portrait of somebody whom the context needn't know.
QString portraitOr(const QString& address, const QString& userId)
{
    const QString portrait = Session::avatarPath(userId);
    return QFile::exists(portrait) ? portrait : address;
}

void setSender(const ChatMsgData& msg, ChatMsgModelData& item)
{
    item.sender = msg.getSenderId();
    // Names fall back step by step: the group's, then the message's, then the id. A message
    // without a name from "u7" shows "u7" if the context doesn't know the sender.
    item.senderName = msg.getSenderName().isEmpty() ? item.sender : msg.getSenderName();
    item.senderNickName = item.senderName;
    if (const auto person = appContext() ? appContext()->getPersonInGroup(item.sender, msg.getSessionId()) : nullptr) {
        item.senderName = person->getName().isEmpty() ? item.senderName : person->getName();
        // Needs the line before it: without a display name, the name just chosen is used for both.
        item.senderNickName = person->getDisplayName().isEmpty() ? item.senderName : person->getDisplayName();
        item.senderHeadUrl = person->getLocalPath().isEmpty() ? person->getHeadUrl() : person->getLocalPath();
    } else {
        item.senderHeadUrl = portraitOr(msg.getSenderHeadUrl(), item.sender);
    }
}

void setCard(const ChatMsgData& msg, ChatMsgModelData& item)
{
    if (const auto card = objectIn(msg.getUserData(), CARD)) {
        // The entry in the user data decides, not the message's own kind, so the row becomes a
        // card whatever kind it had.
        item.msgType = MsgKind::Card;
        item.cardTitle = asName(card->text("Name"));
        item.cardDesc = card->text("Id");
        // cardDesc holds the person's id by now, and the stored portrait is looked up by it.
        item.cardImg = portraitOr(card->text("HeadUrl"), item.cardDesc);
        item.cardTip = WqMsgCtrl::tr("[Person Card]");
        if (const auto person = appContext() ? appContext()->getPersonByID(item.cardDesc) : nullptr) {
            item.cardTitle = person->getName();
            item.cardImg = person->getLocalPath();
        }
    }
    // Asks the row's kind, which the card above may have changed, so a row never gets filled as
    // both.
    if (const auto record = item.msgType == MsgKind::Merged ? objectIn(msg.getUserData(), MERGED) : std::nullopt) {
        item.cardTitle = asName(record->text("Title"));
        item.cardDesc = record->text("Describe");
        item.cardTip = WqMsgCtrl::tr("[chat record]");
    }
}

/// Read once: rows ask as they are painted, and another language takes a restart.
const QLocale& language()
{
    static const QLocale locale = usersLocale();
    return locale;
}

QString weekday(const QDateTime& time)
{
    return language().dayName(time.date().dayOfWeek());
}

} // namespace

void WqMsgCtrl::generateUserData(ChatMsgData& msg)
{
    const int kind = msg.getMsgType();
    const QString size = QString::number(msg.getFileSize());
    // Only the form with bars is converted. User data that is JSON without a bar stays as it is.
    if (kind == MsgKind::Mention && msg.getUserData().contains('|')) {
        QStringList ids = msg.getUserData().split('|');
        // What follows the last bar is no id but empty or the burn mark: "17|23|" splits into
        // "17", "23" and "", and the first two remain.
        ids.removeLast();
        describeAs(msg, "mentions", QJsonArray::fromStringList(ids));
    } else if (kind == MsgKind::Card) {
        // A card travels in the fields meant for files: the id as uuid, the portrait's address as
        // download address, the phone number as size.
        describeAs(msg, CARD,
                   QJsonObject{{"Id", msg.getFileUuid()},
                               {"Name", msg.getFileName()},
                               {"HeadUrl", msg.getFileDownloadUrl()},
                               {"PhoneNum", size}});
    } else if (const char* name = fileInfoName(kind)) {
        // Called twice for an upload: enqueue() describes the file while it has no address, and
        // slot_uploadFinished() again once address and key are known.
        describeAs(msg, name,
                   QJsonObject{{"FileUuid", msg.getFileUuid()},
                               {"FileName", msg.getFileName()},
                               {"FileSize", size},
                               {"FileDownloadUrl", msg.getFileDownloadUrl()},
                               {"FilePreviewUrl", msg.getFilePreviewUrl()},
                               {"FileEncryptKey", msg.getFileEncryptKey()}});
    } else if (kind == MsgKind::Merged && !msg.getFileDownloadUrl().isEmpty()) {
        // Before the upload there is no address, and the three names stay in the text.
        // praseUserData recognises such a record by them.
        msg.setUserData(msg.getUserData()
                            .replace("Merge_File_File_Id", msg.getFileUuid())
                            .replace("Merge_File_Download_Url", msg.getFileDownloadUrl())
                            .replace("Merge_File_Encrypt_Key", msg.getFileEncryptKey()));
    }
}

void WqMsgCtrl::praseUserData(ChatMsgData& msg)
{
    const int kind = msg.getMsgType();
    const QString userData = msg.getUserData();
    if (const auto ids = kind == MsgKind::Mention ? mentionsIn(userData) : std::nullopt) {
        // The last item is always the mark or empty, so ids 17 and 23 become "17|23|" with or
        // without the mark behind it. generateUserData relies on this when it drops the last
        // piece.
        const QString mark = burnsAfterReading(msg) ? BURN_MARK : "";
        // The text is no JSON any more, so parsing the same message again finds no array and
        // changes nothing.
        msg.setUserData((*ids + QStringList{mark}).join('|'));
    } else if (const auto card = objectIn(userData, kind == MsgKind::Card ? CARD : nullptr)) {
        msg.setFileUuid(card->text("Id"));
        msg.setFileName(card->text("Name"));
        msg.setFileDownloadUrl(card->text("HeadUrl"));
        // Text that is no number gives 0; this holds for the file size below too.
        msg.setFileSize(card->text("PhoneNum").toULongLong());
    } else if (const auto file = objectIn(userData, fileInfoName(kind))) {
        msg.setFileUuid(file->text("FileUuid"));
        msg.setFileName(file->text("FileName"));
        msg.setFileSize(file->text("FileSize").toULongLong());
        msg.setFileDownloadUrl(file->text("FileDownloadUrl"));
        msg.setFilePreviewUrl(file->text("FilePreviewUrl"));
        msg.setFileEncryptKey(file->text("FileEncryptKey"));
    } else if (const auto record = objectIn(userData, kind == MsgKind::Merged ? MERGED : nullptr);
               record && record->text("DownloadUrl") != "Merge_File_Download_Url") {
        // Reached only when the record has its real address. Otherwise the download address stays
        // untouched, by which needsUpload() can tell that the file has yet to go up.
        msg.setFileUuid(record->text("FileId"));
        msg.setFileName(record->text("FileId") + ".json");
        msg.setFileDownloadUrl(record->text("DownloadUrl"));
        msg.setFileEncryptKey(record->text("FileEncryptKey"));
    }
}

bool WqMsgCtrl::mentionsMe(const QString& userData)
{
    // Takes both forms, the service's array and the one with bars, so it doesn't matter whether
    // praseUserData has run.
    const QStringList ids = mentionsIn(userData).value_or(userData.split('|', Qt::SkipEmptyParts));
    // "0" and "all" count as a mention of whoever is logged in: "17|0|" is true for any user.
    return ids.contains(Session::currentUserID()) || ids.contains("0") || ids.contains("all", Qt::CaseInsensitive);
}

void WqMsgCtrl::transferMsgData(const ChatMsgData& msg, ChatMsgModelData& item) const
{
    const int kind = msg.getMsgType();
    item.msgId = msg.getMsgId();
    item.fileUuid = msg.getFileUuid();
    item.msgType = kind;
    item.msgContent = msg.getMsgContent();
    item.msgSeq = msg.getMsgSeq();
    item.msgTimeInt = msg.getMsgTime().toLongLong();
    item.msgTimeShow = false;
    const qint64 age = QDateTime::currentMSecsSinceEpoch() - item.msgTimeInt;
    // An own withdrawn text can be edited again for ten minutes from the message's time: at
    // 540,000 ms the button shows, at 660,000 it doesn't. The user data holds the old text, so
    // without it there is nothing to edit. A time ahead of the local clock gives no button either.
    item.msgBtnShow = kind == MsgKind::Withdrawn && msg.getSenderId() == Session::currentUserID() && age > 0 &&
                      age <= EDITABLE_MS && !msg.getUserData().isEmpty();
    setSender(msg, item);
    item.receiver = msg.getReceiverId();
    item.msgState = msg.getIsSuccess();
    item.msgBurnState = burnsAfterReading(msg) ? BurnState::Burns : BurnState::Stays;
    item.msgBurnTime = burnSecondsLeft(item.msgId);
    item.msgReadState = msg.getReadStatus();
    if (item.msgReadState == ReadState::Read) {
        // Otherwise the row keeps the count it came with.
        item.msgUnReadCount = 0;
    }
    if (kind != MsgKind::Voice) {
        // A voice message's duration isn't touched here; the row must already have it.
        item.msgPlayDuration = DEFAULT_PLAY_SECONDS;
    }
    item.msgPlayState = PlayState::Stopped;
    item.fileName = asFileName(msg.getFileName());
    item.fileSize = QString::number(msg.getFileSize());
    if (kind != MsgKind::File && kind != MsgKind::OtherFile) {
        // For files the progress stays, so that filling a row again doesn't set a running transfer
        // back to zero.
        item.fileProgress = 0;
    }
    item.fileUrl = msg.getFileDownloadUrl();
    item.fileLocalPath = msg.getFileLocalPath();
    // Must follow the setting of msgType above, which it reads and, for a card, overrides.
    setCard(msg, item);
    item.sessionId = msg.getSessionId();
    item.sessionType = msg.getSessionType();
    item.userData = msg.getUserData();
}

void WqMsgCtrl::transferMsgData(const ChatMsgModelData& item, ChatMsgData& msg)
{
    msg.setMsgType(item.msgType);
    msg.setMsgId(item.msgId);
    msg.setMsgSeq(item.msgSeq);
    msg.setMsgTime(QString::number(item.msgTimeInt));
    msg.setSenderId(item.sender);
    msg.setSenderName(item.senderName);
    // This may be a local path, since setSender() prefers one. Before sending, the address has to
    // be put back, as reSendMessage does.
    msg.setSenderHeadUrl(item.senderHeadUrl);
    msg.setReceiverId(item.receiver);
    msg.setMsgContent(item.msgContent);
    msg.setUserData(item.userData);
    msg.setIsSuccess(item.msgState);
    msg.setSessionType(item.sessionType);
    msg.setSessionId(item.sessionId);
    // The uuid is the last part of the address, as in slot_uploadFinished: "files/77" gives "77".
    // A card's address leads to a portrait, so its id is taken from the row.
    msg.setFileUuid(item.msgType == MsgKind::Card ? item.fileUuid : item.fileUrl.section('/', -1));
    msg.setFileName(item.fileName);
    msg.setFileDownloadUrl(item.fileUrl);
    msg.setFileLocalPath(item.fileLocalPath);
    // A voice message carries its seconds in the field for the size.
    msg.setFileSize(item.msgType == MsgKind::Voice ? quint64(item.msgPlayDuration) : item.fileSize.toULongLong());
    if (const auto file = objectIn(item.userData, fileInfoName(item.msgType))) {
        // The row has no field for the key, so it comes from the user data. If that has none, the
        // message keeps the key it had.
        msg.setFileEncryptKey(file->text("FileEncryptKey"));
    }
}

void WqMsgCtrl::transferLastMsgData(const ChatMsgData& msg, LastMsgModelData& item)
{
    // Everything below reads this copy, never msg, so that nothing withheld reaches the
    // conversation list.
    const ChatMsgData shown = Private::withoutSecret(msg);
    item.sessionId = shown.getSessionId();
    item.senderId = shown.getSenderId();
    item.senderName = shown.getSenderName();
    item.msgId = shown.getMsgId();
    item.msgTime = shown.getMsgTime().toLongLong();
    item.msgType = shown.getMsgType();
    item.msgContent = shown.getMsgContent();
    item.userData = shown.getUserData();
    if (appContext()) {
        // Compared as text, "zz" is greater than any digit, so "zz1700000000000" ranks above
        // "1700000000001" although it is older. Among rooms alike in this, the time decides.
        item.sortKey = (appContext()->getRoomPtrByID(item.sessionId)->getTop() ? "zz" : "") + shown.getMsgTime();
    }
    if (item.msgType == MsgKind::Mention && mentionsMe(item.userData)) {
        // Only ever set here: a later message without a mention leaves an earlier one's flag
        // standing.
        item.isAtMsg = true;
    }
    item.isSpMsg = shown.getIsSuccess() == SendState::Failed;
}

QString WqMsgCtrl::getMsgTime(qint64 msecs)
{
    if (msecs == 0) {
        return {};
    }
    const QDateTime time = QDateTime::fromMSecsSinceEpoch(msecs);
    const QDate today = QDate::currentDate();
    // Counts calendar days, not hours: a message from 23:59 is one day old at 00:01.
    const qint64 days = time.date().daysTo(today);
    // Tested before the days, so on 1 January a message from the day before shows its date with
    // the year, not "Yesterday".
    if (time.date().year() < today.year()) {
        return time.toString("yy-MM-dd");
    }
    if (days == 0) {
        return time.toString("hh:mm");
    }
    if (days == 1) {
        return QObject::tr("Yesterday ");
    }
    // Two to six days back give the weekday. At seven the name would be today's, so the date is
    // shown, as for a time in the future.
    return days > 1 && days < WEEK ? weekday(time) : time.toString("MM-dd");
}

QString WqMsgCtrl::getFullMsgTime(qint64 msecs)
{
    const QDateTime time = QDateTime::fromMSecsSinceEpoch(msecs);
    const qint64 days = time.date().daysTo(QDate::currentDate());
    const QString clock = time.toString("hh:mm");
    if (days == 0) {
        return clock;
    }
    if (days == 1) {
        return QObject::tr("Yesterday ") + clock;
    }
    // The year isn't tested here, so around New Year yesterday's message and the weekdays still
    // show as such. Older and future times get the full format.
    return days > 1 && days < WEEK ? weekday(time) + ' ' + clock : time.toString(MINUTE_FORMAT);
}

QString WqMsgCtrl::getFileSize(quint64 bytes)
{
    // Largest first, since the first unit that fits is taken: 1536 becomes "1.5KB", while 1023
    // fits none and stays "1023B".
    const std::pair<int, const char*> units[] = {{30, "GB"}, {20, "MB"}, {10, "KB"}};
    for (const auto& [bits, name] : units) {
        if (const quint64 unit = quint64(1) << bits; bytes >= unit) {
            return QString::number(static_cast<float>(double(bytes) / double(unit)), 'f', 1) + name;
        }
    }
    return QString::number(bytes) + 'B';
}
