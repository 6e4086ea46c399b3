#pragma once

#include "dataDef/chatmsgdata.h"
#include "dataDef/wqaddressbook.h"

#include <QStackedWidget>

class EmptyState;
class LastMsgListView;

/// The side list of the chats. It keeps the list of conversations in step with the store and the directory.
class ChatSessionWidget : public QStackedWidget
{
    Q_OBJECT

public:
    explicit ChatSessionWidget(QWidget* parent = nullptr);

    /// The empty text ends the search.
    void searchTextChanged(const QString& text);
    void openOnlyHit();

private slots:
    void slot_setCurChatInfo(const WqAddressBookPtr& info, int nType);
    void slot_onAddLastMsg(const ChatMsgData& data, const QString& taskId, int retCode);
    void slot_onUpdateLastMsg(const ChatMsgData& data, const QString& taskId, int retCode);
    void slot_onDelLastMsg(const QString& sessionId, const QString& taskId, int retCode);
    void slot_onGetLastMsgList(const QList<ChatMsgData>& dataList);

private:
    void initConnections();
    void addOpenConversation();
    void showListOrHint();

    LastMsgListView* m_list;
    EmptyState* m_hint;
    QString m_searchText;
};
