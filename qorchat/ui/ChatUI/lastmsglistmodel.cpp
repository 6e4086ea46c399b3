#include "ui/ChatUI/lastmsglistmodel.h"

#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "logic/wqmsgctrl.h"
#include "tools/pinyin.h"
#include "ui/ChatUI/chatpeer.h"
#include "ui/EmojiUI/emojitranscode.h"

namespace {

using Row = LastMsgModelData;

int indexOf(const QList<Row>& rows, const QString& sessionId)
{
    Row wanted;
    wanted.sessionId = sessionId;
    return rows.indexOf(wanted);
}

QString getName(const Row& row)
{
    return ChatPeer::of(row.sessionId).entry()->getName();
}

QSharedPointer<WqRoom> roomOf(const Row& row)
{
    return appContext()->getRoomPtrByID(row.sessionId);
}

QString getContent(const Row& row)
{
    const QString text = row.msgType == MsgKind::Withdrawn ? withdrawalNotice(row.senderId, row.senderName)
                                                           : summaryOf(row.msgType, row.msgContent);
    return EmojiTransCode::instance()->ChangeCharterToQrc(text, true);
}

} // namespace

LastMsgListModel::LastMsgListModel(QObject* parent)
    : QAbstractListModel(parent)
    , m_renewal([this] { dataFilter(m_filterText); })
{
}

void LastMsgListModel::addData(const Row& row)
{
    if (!m_allRows.contains(row)) {
        m_allRows << row;
    }
    updateData(row);
}

void LastMsgListModel::updateData(const Row& row)
{
    std::replace(m_allRows.begin(), m_allRows.end(), row, row);
    m_renewal.request();
}

void LastMsgListModel::updateData(const QString& sessionId)
{
    Row row = getData(sessionId);
    if (!row.sessionId.isEmpty()) {
        row.sortKey = (roomOf(row)->getTop() ? "zz" : "") + QString::number(row.msgTime);
        updateData(row);
    }
}

void LastMsgListModel::addDataList(const QList<Row>& rows)
{
    m_allRows = rows;
    dataFilter(m_filterText);
}

void LastMsgListModel::delData(const QString& sessionId)
{
    m_allRows.removeAll(getData(sessionId));
    dataFilter(m_filterText);
}

void LastMsgListModel::dataFilter(const QString& text)
{
    const auto matches = [&](const Row& row) {
        const QString name = getName(row);
        return name.contains(text, Qt::CaseInsensitive) || getSearchPinyin(name).contains(text, Qt::CaseInsensitive);
    };
    beginResetModel();
    m_filterText = text;
    m_shownRows.clear();
    for (const Row& row : qAsConst(m_allRows)) {
        if (text.isEmpty() || matches(row)) {
            m_shownRows << row;
        }
    }
    endResetModel();
}

void LastMsgListModel::setDraft(const QString& sessionId, const QString& text)
{
    m_drafts.insert(sessionId, text);
    const QModelIndex row = getModelIndex(sessionId);
    if (row.isValid()) {
        emit dataChanged(row, row);
    }
}

Row LastMsgListModel::getData(const QString& sessionId) const
{
    return m_allRows.value(indexOf(m_allRows, sessionId));
}

QModelIndex LastMsgListModel::getModelIndex(const QString& sessionId) const
{
    return index(indexOf(m_shownRows, sessionId));
}

int LastMsgListModel::rowCount(const QModelIndex&) const
{
    return m_shownRows.size();
}

QVariant LastMsgListModel::data(const QModelIndex& index, int role) const
{
    if (!index.isValid() || index.row() >= m_shownRows.size()) {
        return {};
    }
    const Row& row = m_shownRows[index.row()];
    // clang-format off
    switch (role) {
    case Qt::AccessibleTextRole:
    case Row::Role_SessionName:    return getName(row);
    case Row::Role_SessionId:      return row.sessionId;
    case Row::Role_SessionType:    return ChatPeer::of(row.sessionId).type;
    case Row::Role_SessionHead:    return ChatPeer::of(row.sessionId).entry()->getLocalPath();
    case Row::Role_UnReadCount:    return roomOf(row)->getUnReadCount();
    case Row::Role_IsTop:          return roomOf(row)->getTop();
    case Row::Role_IsMute:         return roomOf(row)->getMute();
    case Row::Role_SenderId:       return row.senderId;
    case Row::Role_SenderName:     return row.senderName;
    case Row::Role_MsgId:          return row.msgId;
    case Row::Role_MsgTime:        return row.msgTime;
    case Row::Role_DisplayTime:    return WqMsgCtrl::getMsgTime(row.msgTime);
    case Row::Role_MsgType:        return row.msgType;
    case Row::Role_MsgContent:     return row.msgContent;
    case Row::Role_DisplayContent: return getContent(row);
    case Row::Role_IsAtMsg:        return row.isAtMsg;
    case Row::Role_IsSpMsg:        return row.isSpMsg;
    case Row::Role_DraftStr:       return m_drafts.value(row.sessionId);
    case Row::Role_SortKey:        return row.sortKey;
    default:                       return {};
    }
    // clang-format on
}
