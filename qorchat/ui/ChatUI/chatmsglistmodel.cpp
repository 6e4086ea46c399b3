/*
 * Holds a conversation's messages newest first, so row 0 is the latest and the next older page
 * starts from the last row. History comes through addPage(), which also counts off the unread
 * messages, and live messages through addNew(). The model loads nothing itself: it emits a query,
 * and the receiver has to add the page before it calls canFetchMore(), which also drives the jump
 * to the oldest unread message. setCurInfo() has to come before the first page, as the count needs
 * the user's account.
 */
#include "ui/ChatUI/chatmsglistmodel.h"

#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "logic/wqmsgctrl.h"
#include "tools/clockwatch.h"
#include "tools/plaintext.h"
#include "ui/ChatUI/messageactions.h"
#include "ui/CustomUI/weblink.h"
#include "ui/CustomUI/wqcustomstyle.h"

namespace {

using Row = ChatMsgModelData;

constexpr int OLDER_PAGE = 10;
constexpr int UNREAD_PAGE = 200;
constexpr int SEARCH_PAGE = 20;

// Equal times are decided by the number: 3 is older than 5, but 0 and 5 are undecided both ways.
bool isOlder(const Row& a, const Row& b)
{
    if (a.msgTimeInt != b.msgTimeInt) {
        return a.msgTimeInt < b.msgTimeInt;
    }
    return a.msgSeq > 0 && a.msgSeq < b.msgSeq;
}

/// Of two messages that neither time nor number tells apart, the one that comes now is the newer.
int placeOfNew(const QList<Row>& rows, const Row& message)
{
    // Skips the rows that are newer: among times 30, 20 and 10 a new 20 goes to row 1, ahead of
    // its equal.
    const auto isNotNewer = [&](const Row& row) { return !isOlder(message, row); };
    return std::find_if(rows.begin(), rows.end(), isNotNewer) - rows.begin();
}

} // namespace

ChatMsgListModel::ChatMsgListModel(QObject* parent)
    : QAbstractListModel(parent)
{
    connect(WqCustomStyle::instance(), &WqCustomStyle::sig_onThemeTypeChanged, this, &ChatMsgListModel::paletteChanged);
    connect(new ClockWatch(this), &ClockWatch::sig_changed, this, [this] {
        if (!m_rows.isEmpty()) {
            emit dataChanged(index(0), index(m_rows.size() - 1)); // Today's times are yesterday's.
        }
    });
}

void ChatMsgListModel::setCurInfo(const QString& account, const QString& sessionId, int unreadCount)
{
    m_account = account;
    // One keeps the total for the signal, the other counts down as takeUnread() finds them.
    m_unreadCount = m_unreadMissing = unreadCount;
    m_oldestUnreadId.clear();
    m_hasMore = m_jumpsToUnread = false;
    const WqGroupPtr group = appContext()->getGroupByID(sessionId);
    emit sig_qml_setCurInfo(account, sessionId, group && group->getIsEncrypted());
}

void ChatMsgListModel::addDataList(const QList<Row>& list, bool isHistory)
{
    if (isHistory) {
        addPage(list);
        return;
    }
    for (const Row& message : list) {
        addNew(message);
    }
}

// Expects the page oldest first and walks it backwards, since the unread messages are the newest
// ones. With 2 unread and a page of A, B, C, D from others, D and C are taken and C becomes the
// oldest unread.
void ChatMsgListModel::addPage(const QList<Row>& page)
{
    QList<Row> unread;
    for (auto message = page.rbegin(); message != page.rend(); ++message) {
        if (m_rows.contains(*message)) {
            continue;
        }
        int row = m_rows.size();
        // Searches from the old end, where an older page belongs. An equal message lands behind
        // those already there, unlike in placeOfNew().
        while (row > 0 && isOlder(m_rows[row - 1], *message)) {
            --row;
        }
        insert(row, *message);
        if (takeUnread(*message)) {
            unread.prepend(*message);
        }
    }
    for (const Row& message : qAsConst(unread)) {
        announceMention(message);
    }
    if (!unread.isEmpty()) {
        // An empty id means that no unread message was known yet. Later pages only move it further
        // back, without a signal.
        const bool isFirstPage = std::exchange(m_oldestUnreadId, unread.first().msgId).isEmpty();
        if (isFirstPage) {
            emit sig_qml_unreadMsg(m_oldestUnreadId, m_unreadCount);
        }
    }
}

bool ChatMsgListModel::takeUnread(const Row& message)
{
    // Own messages and notices don't use up the count.
    const bool isUnread = m_unreadMissing > 0 && message.sender != m_account && message.msgType != MsgKind::Notice;
    m_unreadMissing -= isUnread ? 1 : 0;
    return isUnread;
}

void ChatMsgListModel::addNew(const Row& message)
{
    const int row = placeOfNew(m_rows, message);
    // Such a message is older than all rows while history is still to be loaded. As the last row
    // it would become the start of the next page, and the messages between would be skipped.
    const bool belongsToOlderPage = m_hasMore && row > 0 && row == m_rows.size();
    if (belongsToOlderPage || m_rows.contains(message)) {
        return;
    }
    insert(row, message);
    if (message.sender == m_account) {
        emit sig_qml_scrollToBottom();
    } else {
        emit sig_qml_newMsg();
        announceMention(message);
    }
}

void ChatMsgListModel::announceMention(const Row& message)
{
    if (message.msgType == MsgKind::Mention && WqMsgCtrl::mentionsMe(message.userData)) {
        emit sig_qml_addAtMsg(message.msgId, isolated(message.senderNickName));
    }
}

void ChatMsgListModel::insert(int row, const Row& message)
{
    beginInsertRows({}, row, row);
    m_rows.insert(row, message);
    endInsertRows();
    changed(row - 1); // Whether the time stands above a message depends on the one before it.
}

void ChatMsgListModel::remove(int row)
{
    beginRemoveRows({}, row, row);
    m_rows.removeAt(row);
    endRemoveRows();
    changed(row - 1);
}

void ChatMsgListModel::changed(int row)
{
    // Callers pass row - 1, which is -1 for the newest message.
    if (row >= 0) {
        emit dataChanged(index(row), index(row));
    }
}

void ChatMsgListModel::delDataByMsgId(const QString& msgId)
{
    if (const int row = getIndex(msgId); row >= 0) {
        remove(row);
    }
    if (m_checkedIds.contains(msgId)) {
        // Rebuilds the checked list without the message, which is no longer among the rows.
        qml_msgChecked(msgId, false);
    }
}

// Drops only the rows; the unread count, the checked ids and the query stay.
void ChatMsgListModel::delAllData()
{
    beginResetModel();
    m_rows.clear();
    endResetModel();
}

// The data mustn't refer into m_rows, since remove() would destroy it before it is inserted again.
void ChatMsgListModel::updateData(const Row& data)
{
    const int row = getIndex(data.msgId);
    if (row < 0) {
        return;
    }
    // A message that was sent takes the service's time, and with it perhaps another place.
    const bool staysInPlace =
        (row == 0 || !isOlder(m_rows[row - 1], data)) && (row == m_rows.size() - 1 || !isOlder(data, m_rows[row + 1]));
    // If the last of the times 30, 20 and 10 becomes 25, the 20 above it is older, so the message
    // moves to row 1.
    if (staysInPlace) {
        m_rows[row] = data;
        changed(row);
        changed(row - 1);
    } else {
        remove(row);
        insert(placeOfNew(m_rows, data), data);
    }
}

// The edit mustn't touch time or number, as the row isn't sorted anew. An unknown id is ignored.
void ChatMsgListModel::change(const QString& msgId, const std::function<void(Row&)>& edit)
{
    if (const int row = getIndex(msgId); row >= 0) {
        edit(m_rows[row]);
        changed(row);
    }
}

void ChatMsgListModel::updateFileInfo(const Row& data)
{
    change(data.msgId, [&](Row& row) {
        row.fileName = data.fileName;
        row.fileLocalPath = data.fileLocalPath;
        row.fileSize = data.fileSize;
        row.fileUrl = data.fileUrl;
        row.msgPlayDuration = data.msgPlayDuration;
    });
}

void ChatMsgListModel::updateFileProgress(const QString& msgId, int percent)
{
    change(msgId, [=](Row& row) { row.fileProgress = percent / 100.0; });
}

void ChatMsgListModel::updateReadStatus(const QString& msgId, int status)
{
    change(msgId, [=](Row& row) { row.msgReadState = status; });
}

void ChatMsgListModel::updatePlayState(const QString& msgId, int state)
{
    change(msgId, [=](Row& row) { row.msgPlayState = state; });
}

void ChatMsgListModel::updateUnReadCount(const QString& msgId, int count)
{
    change(msgId, [=](Row& row) {
        row.msgUnReadCount = count;
        // Only a count of 0 marks the message read; any other leaves the state.
        row.msgReadState = count == 0 ? ReadState::Read : row.msgReadState;
    });
}

void ChatMsgListModel::updateIsSuccess(const QString& msgId, int result)
{
    if (result == 0 || result == 1) {
        change(msgId, [=](Row& row) { row.msgState = result == 1 ? SendState::Sent : SendState::Failed; });
    }
}

// An empty address or name leaves the old one in place. Cards that show the person take the new
// picture too.
void ChatMsgListModel::updatePersonInfo(const QString& account, const QString& headUrl, const QString& nickName)
{
    for (int i = 0; i < m_rows.size(); ++i) {
        Row& row = m_rows[i];
        if (row.sender == account && (!headUrl.isEmpty() || row.senderNickName != nickName)) {
            row.senderHeadUrl = headUrl.isEmpty() ? row.senderHeadUrl : headUrl;
            row.senderNickName = nickName.isEmpty() ? row.senderNickName : nickName;
            changed(i);
        }
        if (row.msgType == MsgKind::Card && row.cardDesc == account && !headUrl.isEmpty()) {
            row.cardImg = headUrl;
            changed(i);
        }
    }
}

int ChatMsgListModel::getIndex(const QString& msgId) const
{
    const auto found = std::find_if(m_rows.begin(), m_rows.end(), [&](const Row& row) { return row.msgId == msgId; });
    return found == m_rows.end() ? -1 : found - m_rows.begin();
}

int ChatMsgListModel::rowCount(const QModelIndex&) const
{
    return m_rows.size();
}

// Copies m_query, so a search's sender and words hold for its further pages. Without rows it
// starts from the query's own message.
ChatMsgQuery ChatMsgListModel::nextPage(int count) const
{
    ChatMsgQuery query = m_query;
    query.count = count;
    query.direction = -1;
    query.clearList = false;
    query.msgId = m_rows.isEmpty() ? query.msgId : m_rows.last().msgId;
    return query;
}

void ChatMsgListModel::canFetchMore(bool more)
{
    m_hasMore = more;
    emit sig_qml_canFetchMore(more);
    // Goes on with a jump that was waiting for this page.
    if (m_jumpsToUnread) {
        qml_jumpToUnread();
    }
}

void ChatMsgListModel::qml_fetchMoreData()
{
    emit sig_fetchMoreData(nextPage(OLDER_PAGE));
}

void ChatMsgListModel::qml_jumpToMessage(const QString& msgId)
{
    emit sig_jumpToMessage(nextPage(OLDER_PAGE), msgId);
}

void ChatMsgListModel::qml_tellUnread()
{
    const int unread = m_rows.isEmpty() ? 0 : appContext()->getRoomPtrByID(m_query.sessionId)->getUnReadCount();
    if (unread == 0) {
        return;
    }
    m_unreadCount = m_unreadMissing = unread;
    m_oldestUnreadId.clear();
    // Goes from the newest row to the oldest, so the last hit is the oldest unread message that is
    // loaded.
    for (const Row& row : qAsConst(m_rows)) {
        if (takeUnread(row)) {
            m_oldestUnreadId = row.msgId;
        }
    }
    emit sig_qml_unreadMsg(m_oldestUnreadId, m_unreadCount);
}

// Runs once per page until every unread message is found or the history ends. With 10 of 450
// loaded and all messages counting as unread, pages of 200 give 210, 410 and 610, three fetches.
// Then the flag falls, so that later pages don't jump again.
void ChatMsgListModel::qml_jumpToUnread()
{
    m_jumpsToUnread = m_hasMore && m_unreadMissing > 0;
    if (m_jumpsToUnread) {
        emit sig_fetchMoreData(nextPage(UNREAD_PAGE));
    } else {
        qml_jumpToMessage(m_oldestUnreadId);
    }
}

void ChatMsgListModel::clearSeachCondition()
{
    m_searchSender.clear();
    m_searchWords.clear();
}

void ChatMsgListModel::addSearchCondition(int type, const QString& searchText)
{
    // A later sender replaces the earlier one, while words add up: "red" and "car" search for "red
    // car".
    if (type == SearchSender) {
        m_searchSender = searchText;
    } else {
        m_searchWords << searchText;
    }
}

void ChatMsgListModel::searchHistory()
{
    m_query.senderId = m_searchSender;
    m_query.searchText = m_searchWords.join(' ');
    m_query.count = SEARCH_PAGE;
    m_query.direction = -1;
    m_query.clearList = true;
    emit sig_fetchMoreData(m_query);
}

// Starts with nothing checked, whether the mode goes on or off.
void ChatMsgListModel::canMultiSelect(bool on)
{
    m_checkedIds.clear();
    emit sig_selectMsgId({});
    emit sig_qml_canMultiSelect(on);
}

void ChatMsgListModel::qml_msgChecked(const QString& msgId, bool bFlag)
{
    QStringList checked;
    for (const Row& row : qAsConst(m_rows)) {
        // The flag decides for the message named, the old list for the rest. Prepending turns
        // newest first into oldest first, and ids without a row drop out.
        if (row.msgId == msgId ? bFlag : m_checkedIds.contains(row.msgId)) {
            checked.prepend(row.msgId);
        }
    }
    m_checkedIds = checked;
    emit sig_selectMsgId(checked);
}

void ChatMsgListModel::qml_resendMsg(const QString& msgId)
{
    WqMsgCtrl::Instance()->reSendMessage(MessageActions::messageOf(getData(msgId)));
}

void ChatMsgListModel::qml_pictureMissing(const QString& msgId)
{
    WqMsgCtrl::Instance()->downloadThumbnail(MessageActions::messageOf(getData(msgId)));
}

void ChatMsgListModel::qml_fileDragged(const QString& msgId)
{
    emit sig_fileDragged(getData(msgId));
}

void ChatMsgListModel::qml_reeditMsg(const QString& msgId)
{
    emit sig_reEdit(getData(msgId));
}

void ChatMsgListModel::qml_headLeftClicked(const QString& account, const QString& name)
{
    emit sig_showPersonInfoCard(account, name);
}

void ChatMsgListModel::qml_headRightClicked(const QString& account, const QString& name)
{
    emit sig_showAtPersonMenu(account, name);
}

void ChatMsgListModel::qml_bubbleLeftClicked(const QString& msgId)
{
    emit sig_msgBubbleClicked(getData(msgId));
}

void ChatMsgListModel::qml_bubbleRightClicked(const QString& msgId, const QString& selectedText)
{
    emit sig_showContextMenu(getData(msgId), selectedText);
}

void ChatMsgListModel::qml_linkClicked(const QString& link)
{
    if (link.startsWith("person:")) {
        // Takes all after the first colon, so "person:a:b" gives the id "a:b". The name is left
        // empty.
        emit sig_showPersonInfoCard(link.section(':', 1), {});
    } else {
        WebLink::openFromText(link);
    }
}
