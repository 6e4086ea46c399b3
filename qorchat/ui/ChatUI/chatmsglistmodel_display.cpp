// The messages as QML draws them.

#include "logic/wqmsgctrl.h"
#include "tools/limits.h"
#include "tools/plaintext.h"
#include "ui/ChatUI/chatheads.h"
#include "ui/ChatUI/chatmsglistmodel.h"
#include "ui/ChatUI/chatpeer.h"
#include "ui/ChatUI/chatpictures.h"
#include "ui/ChatUI/chattext.h"
#include "ui/ChatUI/messageactions.h"
#include "ui/CustomUI/wqcustomstyle.h"

#include <QClipboard>
#include <QFileInfo>
#include <QGuiApplication>
#include <QJsonArray>
#include <QJsonDocument>
#include <QQuickTextDocument>

namespace {

using Row = ChatMsgModelData;

/// After a longer silence the time stands above a message.
constexpr qint64 PAUSE_MS = 180'000;

/// The words before and after the people whom a group notice names, by its "GroupNoticeType".
const QMap<int, std::pair<const char*, const char*>> GROUP_NOTICES{
    {1,
     {QT_TRANSLATE_NOOP("ChatMsgListModel", "invite"), QT_TRANSLATE_NOOP("ChatMsgListModel", "you join group chat")}},
    {2, {QT_TRANSLATE_NOOP("ChatMsgListModel", "remove"), QT_TRANSLATE_NOOP("ChatMsgListModel", "from group chat")}},
    {3, {"", QT_TRANSLATE_NOOP("ChatMsgListModel", "quit group talking")}},
    {5, {"", QT_TRANSLATE_NOOP("ChatMsgListModel", "modified the group name")}},
    {6, {"", QT_TRANSLATE_NOOP("ChatMsgListModel", "issued a group announcement")}},
    {7, {QT_TRANSLATE_NOOP("ChatMsgListModel", "set"), QT_TRANSLATE_NOOP("ChatMsgListModel", "as Group owner")}},
    {8, {"set", QT_TRANSLATE_NOOP("ChatMsgListModel", "as Administrators")}},
    {9, {"set", QT_TRANSLATE_NOOP("ChatMsgListModel", "as normal member")}},
    {10, {"", QT_TRANSLATE_NOOP("ChatMsgListModel", "join group")}},
};

// fileIconUrl() compares a lower-case suffix with whole words of the second string, so the entries
// must be lower case and parted by single spaces. The first string becomes part of the icon's file
// name in the resources.
const std::pair<const char*, const char*> FILE_ICONS[] = {
    {"img", "jpg png jpeg bmp gif ico"},
    {"music", "mp3 wav wma mpa"},
    {"pdf", "pdf"},
    {"ppt", "ppt pptx pps"},
    {"txt", "txt"},
    {"video", "mp4 mkv avi rm mov"},
    {"word", "doc docx"},
    {"xls", "xls xlsx"},
    {"zip", "zip rar 7zip 7zp"},
};

// For a picture b.png it looks in the same folder for a file named THUMBNAIL_PREFIX followed by
// b.png, and falls back to the path it was given, whether or not that file exists.
QString thumbnailOr(const QString& path)
{
    const QFileInfo file(path);
    const QString thumbnail = file.absolutePath() + '/' + THUMBNAIL_PREFIX + file.fileName();
    // An empty path comes back empty. Without that test the prefix alone would be looked up as a
    // file name.
    return !path.isEmpty() && QFileInfo::exists(thumbnail) ? thumbnail : path;
}

// Prefers the full file and takes the thumbnail only while that is missing, the reverse of
// Role_ThumPicLocalPath. A path ending in .gif is kept even if the file is missing, so no
// thumbnail stands in for it.
QString localPathOf(const Row& row)
{
    const QString& path = row.fileLocalPath;
    return path.endsWith(".gif") || QFileInfo::exists(path) ? path : thumbnailOr(path);
}

// The result is put into HTML unchanged, so account and name are escaped here, after asName() has
// seen them as plain text. A person with account u1 and name Ann becomes a link to person:u1 that
// reads Ann, the form qml_linkClicked() takes. Without an account only the name is left.
QString linkTo(const QJsonValue& person)
{
    const QString account = asName(person["account"].toString()).toHtmlEscaped();
    const QString name = isolated(asName(person["name"].toString()).toHtmlEscaped());
    return account.isEmpty() ? name : "<a href=\"person:" + account + "\">" + name + "</a>";
}

} // namespace

// A negative burnSecondsLeft() counts as not opened yet; from 0 up the message is uncovered. The
// user's own messages are never covered. Both the plain text in data() and the HTML in contentOf()
// depend on this answer.
bool ChatMsgListModel::isCovered(const Row& row) const
{
    return row.msgBurnState == BurnState::Burns && row.sender != m_account && burnSecondsLeft(row.msgId) < 0;
}

QHash<int, QByteArray> ChatMsgListModel::roleNames() const
{
    QHash<int, QByteArray> names = Row::roleNames();
    names.insert(Qt::DisplayRole, "display");
    return names;
}

QVariant ChatMsgListModel::data(const QModelIndex& index, int role) const
{
    if (!index.isValid() || index.row() >= m_rows.size()) {
        return {};
    }
    const Row& row = m_rows[index.row()];
    // Row 0 is the newest, so the last row has no older neighbour. Role_MsgTimeShow needs this
    // test before it reads the row after this one.
    const bool isOldest = index.row() == m_rows.size() - 1;
    const bool isBoard = MessageActions::isWhiteboardCard(row);
    // clang-format off
    switch (role) {
    case Qt::DisplayRole:
    // Plain text, also for screen readers. It hides a covered message just as contentOf() does, so
    // the two have to stay in step.
    case Qt::AccessibleTextRole:     return isCovered(row) ? tr("Click to View") : row.msgContent;
    case Row::Role_MsgId:            return row.msgId;
    // The kind that the view should draw, which may differ from the stored msgType.
    case Row::Role_MsgType:          return MessageActions::shownKind(row);
    case Row::Role_MsgContent:       return contentOf(row);
    case Row::Role_MsgTimeInt:       return row.msgTimeInt;
    case Row::Role_MsgTimeStr:       return WqMsgCtrl::getFullMsgTime(row.msgTimeInt);
    // The row below is the older one. With PAUSE_MS at 180000, a message exactly three minutes
    // after its predecessor shows its time, one after 179 seconds doesn't. As the value depends on
    // the neighbour, inserting or removing a row can change it for the next newer row too.
    case Row::Role_MsgTimeShow:      return isOldest || row.msgTimeInt - m_rows[index.row() + 1].msgTimeInt >= PAUSE_MS;
    case Row::Role_MsgBtnShow:       return row.msgBtnShow;
    case Row::Role_Sender:           return row.sender;
    case Row::Role_SenderNickName:   return row.senderNickName;
    case Row::Role_SendeHeadUrl:     return row.senderHeadUrl;
    case Row::Role_MsgState:         return row.msgState;
    case Row::Role_MsgBurnState:     return row.msgBurnState;
    case Row::Role_MsgBurnTime:      return burnSecondsLeft(row.msgId);
    case Row::Role_MsgReadState:     return row.msgReadState;
    case Row::Role_MsgUnReadCount:   return row.msgUnReadCount;
    case Row::Role_MsgPlayDuration:  return row.msgPlayDuration;
    case Row::Role_MsgPlayState:     return row.msgPlayState;
    case Row::Role_FileName:         return row.fileName;
    // The size is kept as text; one that isn't a number is converted to 0 before it is formatted.
    case Row::Role_FileSize:         return WqMsgCtrl::getFileSize(row.fileSize.toULongLong());
    case Row::Role_FileProgress:     return row.fileProgress;
    // The explicit QString keeps this a plain string even where + yields a string builder, which
    // QVariant couldn't hold. An empty fileUrl gives just the suffix, so the role is not empty
    // then.
    case Row::Role_FileUrl:          return QString(row.fileUrl + "_thum");
    case Row::Role_FileLocalPath:    return localPathOf(row);
    case Row::Role_ThumPicLocalPath: return thumbnailOr(row.fileLocalPath);
    case Row::Role_CardTitle:        return isBoard ? tr("Whiteboard") : row.cardTitle;
    case Row::Role_CardDesc:         return ChatText::toStyledText(row.cardDesc);
    case Row::Role_CardImg:          return row.cardImg;
    case Row::Role_CardTip:          return isBoard ? tr("Click to open") : row.cardTip;
    case Row::Role_SessionId:        return row.sessionId;
    case Row::Role_SessionType:      return row.sessionType;
    case Row::Role_UserData:         return row.userData;
    default:                         return {};
    }
    // clang-format on
}

// Returns HTML, so each branch must escape the text of others or pass it through ChatText. A new
// kind without a case of its own is drawn as a bubble text.
QString ChatMsgListModel::contentOf(const Row& row) const
{
    // Comes before the switch so that no kind of message can show its content while it is covered.
    if (isCovered(row)) {
        return tr("Click to View");
    }
    switch (row.msgType) {
    case MsgKind::Picture:
        return "";
    case MsgKind::Withdrawn: // Its user data is the withdrawn text, whatever that looks like.
        return withdrawalNotice(row.sender, row.senderNickName).toHtmlEscaped();
    case MsgKind::Notice: {
        // User data that isn't a JSON object parses to an empty one. The type then reads as -1, as
        // it does when it is missing or not a number, and the notice falls back to the shortened
        // message text.
        const QJsonObject notice = QJsonDocument::fromJson(row.userData.toUtf8()).object();
        return notice["GroupNoticeType"].toInt(-1) == -1
                   ? beginningOf(row.msgContent, Limits::SUMMARY_SHOWN).toHtmlEscaped()
                   : groupNoticeOf(notice);
    }
    case MsgKind::VoiceCall:
    case MsgKind::VideoCall:
    case MsgKind::Whiteboard:
    case MsgKind::OtherWhiteboard:
        return ChatText::toStyledText(row.msgContent);
    default:
        return ChatText::toBubbleHtml(row.msgContent);
    }
}

// Builds a sentence from actor, action, people and state. Type 1, sent by the user and naming Ann
// and Bob, gives "You invite Ann, Bob you join group chat" before translation, with the names as
// links. Type 3 has no action: "Ann quit group talking".
QString ChatMsgListModel::groupNoticeOf(const QJsonObject& notice) const
{
    // A number that isn't in the table, such as 4, yields two empty phrases, so only the actor and
    // the people remain.
    const auto [action, state] = GROUP_NOTICES.value(notice["GroupNoticeType"].toInt(), {"", ""});
    QStringList people;
    // The cast to a const array makes the loop use const iterators, which don't detach the array.
    for (const QJsonValue& person : static_cast<const QJsonArray>(notice["accouts"].toArray())) {
        // The ellipsis is added only when there is a person beyond the limit; exactly PEOPLE_NAMED
        // people are listed without it.
        if (people.size() == Limits::PEOPLE_NAMED) {
            people << QChar(0x2026);
            break;
        }
        people << linkTo(person);
    }
    const QJsonValue actor = notice["sender"];
    QStringList words{actor["account"] == m_account ? tr("You") : linkTo(actor), tr(action), people.join(", "),
                      tr(state)};
    // Empty parts are dropped before joining, otherwise they would leave double spaces.
    words.removeAll("");
    return words.join(' ');
}

// Only senders of loaded rows are suggested, matched by any part of the name in either case. For
// "an", two messages of Ann and one of Dan give three entries: the words, Ann and Dan. Empty
// content matches every sender.
QString ChatMsgListModel::queryHistoryJson(const QString& content) const
{
    QJsonArray suggestions{QJsonObject{{"type", SearchWords}, {"content", content}}};
    for (const Row& row : m_rows) {
        const QJsonObject sender{{"type", SearchSender}, {"account", row.sender}, {"content", row.senderNickName}};
        // The whole object is compared, so an account whose rows carry two different matching
        // names appears once for each.
        if (row.senderNickName.contains(content, Qt::CaseInsensitive) && !suggestions.contains(sender)) {
            suggestions << sender;
        }
    }
    return QJsonDocument(suggestions).toJson(QJsonDocument::Compact);
}

QFont ChatMsgListModel::getFont(int size) const
{
    // QML passes the size as a number. It has to be a value of FontSizeType, as the cast doesn't
    // check it.
    QFont font = WqCustomStyle::getFont(static_cast<FontSizeType>(size));
    font.setHintingPreference(QFont::PreferVerticalHinting); // Even spacing at any scale of the screen.
    return font;
}

// Read from the style at each call. QML bindings ask again only when paletteChanged is emitted.
QColor ChatMsgListModel::accent() const
{
    return WqCustomStyle::instance()->getAccentColor();
}

QColor ChatMsgListModel::quietText()
{
    return WqCustomStyle::QUIET_TEXT;
}

QString ChatMsgListModel::headUrl(const QString& path, const QString& name, int side) const
{
    return ChatHeads::urlOf(path, name, side);
}

QString ChatMsgListModel::pictureUrl(const QString& path, int radius, bool fills) const
{
    return ChatPictures::urlOf(path, radius, fills);
}

QString ChatMsgListModel::animationUrl(const QString& path) const
{
    return ChatPictures::animationUrlOf(path);
}

QString ChatMsgListModel::fileIconUrl(const QString& fileName) const
{
    // The dot must not be the first character: ".txt" has no suffix and gets the unknown icon,
    // while "report.v2.PDF" gives pdf.
    const QString suffix = fileName.lastIndexOf('.') > 0 ? fileName.section('.', -1).toLower() : QString();
    // An empty suffix matches nothing, because splitting the lists at their single spaces leaves
    // no empty word.
    const auto found = std::find_if(std::begin(FILE_ICONS), std::end(FILE_ICONS),
                                    [&](const auto& icon) { return QString(icon.second).split(' ').contains(suffix); });
    return QString("qrc:/PicQML/QrcFile/PicQML/chatting_item_file_%1.png")
        .arg(found == std::end(FILE_ICONS) ? "unknown" : found->first);
}

int ChatMsgListModel::burnSecondsLeft(const QString& msgId) const
{
    return WqMsgCtrl::Instance()->burnSecondsLeft(msgId);
}

// The document must not be null, as it is dereferenced at once.
QString ChatMsgListModel::textIn(QQuickTextDocument* document, int from, int to) const
{
    return ChatText::textOf(*document->textDocument(), from, to);
}

void ChatMsgListModel::copyText(const QString& text) const
{
    QGuiApplication::clipboard()->setText(text);
}
