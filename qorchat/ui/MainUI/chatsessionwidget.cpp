#include "ui/MainUI/chatsessionwidget.h"

#include "common/wqconnectmanager.h"
#include "logic/wqadbkctrl.h"
#include "logic/wqmsgctrl.h"
#include "ui/ChatUI/chatpeer.h"
#include "ui/ChatUI/lastmsglistmodel.h"
#include "ui/ChatUI/lastmsglistview.h"
#include "ui/MainUI/emptystate.h"

#include <QTextDocument>

namespace {

LastMsgModelData rowOf(const ChatMsgData& message)
{
    LastMsgModelData row;
    WqMsgCtrl::transferLastMsgData(message, row);
    return row;
}

} // namespace

ChatSessionWidget::ChatSessionWidget(QWidget* parent)
    : QStackedWidget(parent)
    , m_list(new LastMsgListView)
    , m_hint(new EmptyState)
{
    m_list->setObjectName("chatSessionListView");
    m_hint->setPicture(":/Icon/QrcFile/Icon/empty_chats.svg", 48);
    m_hint->setTitle(tr("Messages"));
    addWidget(m_hint);
    addWidget(m_list);
    auto* const found = new LastMsgListView; // Never turned to: a search narrows the list in place.
    found->setObjectName("chatSessionSearchView");
    addWidget(found);
    showListOrHint();
    initConnections();
}

void ChatSessionWidget::initConnections()
{
    const WqMsgCtrl* messages = WqMsgCtrl::Instance();
    connect(m_list->sessions(), &QAbstractItemModel::modelReset, this, &ChatSessionWidget::showListOrHint);
    connect(messages, &WqMsgCtrl::sig_setCurChatInfo, this, &ChatSessionWidget::slot_setCurChatInfo);
    connect(messages, &WqMsgCtrl::sig_onAddLastMsg, this, &ChatSessionWidget::slot_onAddLastMsg);
    connect(messages, &WqMsgCtrl::sig_onGetLastMsg, this, &ChatSessionWidget::slot_onAddLastMsg);
    connect(messages, &WqMsgCtrl::sig_onUpdateLastMsg, this, &ChatSessionWidget::slot_onUpdateLastMsg);
    connect(messages, &WqMsgCtrl::sig_onDelLastMsg, this, &ChatSessionWidget::slot_onDelLastMsg);
    connect(messages, &WqMsgCtrl::sig_onGetLastMsgList, this, &ChatSessionWidget::slot_onGetLastMsgList);
    connect(messages, &WqMsgCtrl::sig_saveDraftDoc, m_list, &LastMsgListView::slot_saveDraftDoc);
    connect(messages, &WqMsgCtrl::sig_onRoomProfileChange, m_list->sessions(),
            qOverload<const QString&>(&LastMsgListModel::updateData));

    // The rows look their names up as they are painted.
    const WqConnectManager* hub = WqConnectManager::Instance();
    const auto repaintAt = [this](auto* sender, auto... changes) {
        (connect(sender, changes, m_list->viewport(), qOverload<>(&QWidget::update)), ...);
    };
    repaintAt(hub, &WqConnectManager::sig_onSearchUserInfoByID, &WqConnectManager::sig_onSetFriendsNote,
              &WqConnectManager::sig_onDelFriends, &WqConnectManager::sig_onOtherDel,
              &WqConnectManager::sig_onGroupDetail, &WqConnectManager::sig_onGroupChangeName,
              &WqConnectManager::sig_onGroupNameChanged);
    repaintAt(WqAdbkCtrl::Instance(), &WqAdbkCtrl::sig_entriesChanged);
}

void ChatSessionWidget::searchTextChanged(const QString& text)
{
    m_searchText = text;
    m_list->sessions()->dataFilter(text);
}

void ChatSessionWidget::openOnlyHit()
{
    if (isVisible() && !m_searchText.isEmpty()) {
        m_list->openOnlyRow();
    }
}

void ChatSessionWidget::showListOrHint()
{
    m_hint->setHint(m_searchText.isEmpty() ? tr("Your chats will appear here.") : tr("No chat has this name."));
    setCurrentIndex(m_list->sessions()->rowCount() > 0 ? indexOf(m_list) : indexOf(m_hint));
}

void ChatSessionWidget::slot_setCurChatInfo(const WqAddressBookPtr& info, int nType)
{
    m_list->setCurIndex(info ? ChatPeer{info->getId(), nType}.sessionId() : QString());
    addOpenConversation();
}

void ChatSessionWidget::addOpenConversation()
{
    const QString sessionId = m_list->getCurSessionId();
    if (m_list->sessions()->getData(sessionId).sessionId != sessionId) {
        emit WqMsgCtrl::Instance()->sig_addLastMsg({sessionId, 0});
    }
}

void ChatSessionWidget::slot_onAddLastMsg(const ChatMsgData& data, const QString&, int retCode)
{
    if (retCode != 0) {
        m_list->sessions()->addData(rowOf(data));
    }
}

void ChatSessionWidget::slot_onUpdateLastMsg(const ChatMsgData& data, const QString&, int retCode)
{
    if (retCode != 0) {
        m_list->sessions()->updateData(rowOf(data));
    }
}

void ChatSessionWidget::slot_onDelLastMsg(const QString& sessionId, const QString&, int retCode)
{
    if (retCode != 0) {
        m_list->sessions()->delData(sessionId);
    }
}

void ChatSessionWidget::slot_onGetLastMsgList(const QList<ChatMsgData>& dataList)
{
    QList<LastMsgModelData> rows;
    for (const ChatMsgData& message : dataList) {
        rows << rowOf(message);
    }
    m_list->sessions()->addDataList(rows);
    addOpenConversation();
}
