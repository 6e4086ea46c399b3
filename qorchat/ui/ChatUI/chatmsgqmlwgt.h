#pragma once

#include "ui/ChatUI/messageactions.h"
#include "ui/ChatUI/messageview.h"

enum MsgShowType : int {
    ChatMsgShow = 0,   ///< The live conversation.
    HistoryMsgShow = 1 ///< The messages of a merged record.
};

/// The messages of the open conversation, and what can be done with one or several of them.
class ChatMsgQMLWgt : public MessageView
{
    Q_OBJECT

public:
    explicit ChatMsgQMLWgt(QWidget* parent = nullptr);

    /// Once, before anything else.
    void setMsgShowType(MsgShowType type);
    /// Opens the conversation; an empty id closes it.
    void setCurInfo(const QString& rid, int unreadCount = 0);
    /// Shows the background of an encrypted group.
    void setEncrypted(bool isEncrypted) { setViewProperty("encrypted", isEncrypted); }
    /// Oldest first.
    void setMergerChatMsgData(const QList<ChatMsgData>& list) { showFixedList(list); }

public slots:
    void slot_forwardMsgOneByOne() { forwardChecked(MessageActions::OneByOne); }
    void slot_forwardMsgMerge() { forwardChecked(MessageActions::Merged); }

signals:
    void sig_quoteMsg(QString msgContent);
    void sig_reEdit(QString msgContent);
    /// The right button on a sender's picture.
    void sig_sendSomeone(QString account, QString name);

protected:
    void requestPage(const ChatMsgQuery& query, const QString& taskId) override;
    void fillMenu(QMenu& menu, const ChatMsgModelData& row, const QString& selection) override;

private:
    void slot_onAddDataList(const QString& rid, const QList<ChatMsgData>& chatmsgList, const QString& taskId,
                            int retCode);
    void forwardChecked(MessageActions::Forwarding how);
    /// Empty if it can be forwarded.
    static QString whyNotForwarded(const ChatMsgModelData& row);

    MsgShowType m_showType = ChatMsgShow;
};
