#pragma once

#include "dataDef/chatmsgdata.h"
#include "dataDef/chatmsgmodeldata.h"
#include "dataDef/chatmsgquery.h"

#include <QWidget>

class ChatMsgListModel;
class QMenu;
class QMimeData;
class WqPerson;
class WqQuickWgt;

/// What every list of messages is made of: a QML view over a model of its own ("mymodel"), which follows the store's
/// changes to the conversation on show. A subclass names the QML, sends the requests for pages, and fills the menu.
class MessageView : public QWidget
{
    Q_OBJECT

public:
    ~MessageView() override;

    ChatMsgListModel* model() const { return m_model; }
    WqQuickWgt* quickWidget() const { return m_quickWgt; }
    QString sessionId() const { return m_sessionId; }

    void updatePersonInfo(const WqPerson& person);
    /// An empty record for an id that isn't in the list.
    QList<ChatMsgData> getChatMsgData(const QStringList& msgIds) const;
    /// Empties the list, not the store.
    void clearChatMsgData();
    /// Of a message's text.
    bool hasSelection() const;

public slots:
    void slot_multiselect(bool bFlag = true);
    void slot_clearSelectMsg() { slot_multiselect(false); }
    void slot_delete(const QString& msgId);
    /// The checked messages.
    void slot_deleteMsgMerge();
    /// The service keeps no collection: this only ends the checking.
    void slot_collectMsgMerge() { endChecking(); }
    void slot_onUpdateGroupMemberNick(const QString& groupId, const QString& account, const QString& nickname);

    // Not used by the client itself.
    /// With the reason 200 the voice message was played to its end.
    void slot_onFinishedPlaying(const QString& msgId, int reason);

signals:
    /// 1 while messages are being checked, else 0.
    void sig_bottmStackedWidgetSelect(int index);
    /// After each page, with the number of its messages.
    void sig_dataListCountChange(int count);
    // A call's record was clicked.
    void sig_voiceClicked();
    void sig_videoClicked();

protected:
    /// The code with which the store reports a change that it has made.
    static constexpr int STORE_SUCCESS = 1;

    explicit MessageView(QWidget* parent);

    void loadQml(const QString& url);
    void setViewProperty(const char* name, const QVariant& value);
    /// Empties the list and, unless the query names no conversation, asks for its first page.
    void openQuery(const ChatMsgQuery& query, int unreadCount = 0);
    /// Shows these messages, oldest first, and no others.
    void showFixedList(const QList<ChatMsgData>& messages);
    void slot_fetchMoreData(const ChatMsgQuery& query);
    /// For the signal that answers requestPage(). It takes only the answer to the latest request.
    void takePage(const QList<ChatMsgData>& page, const ChatMsgQuery& query, const QString& taskId);
    /// Unless nothing is checked.
    void endChecking();
    static QList<ChatMsgModelData> rowsOf(const QList<ChatMsgData>& messages);

    // Entries for fillMenu(). Copy and save are added only where the message allows them.
    void addCopyAndSave(QMenu& menu, const ChatMsgModelData& row, const QString& selection);
    void addForward(QMenu& menu, const ChatMsgModelData& row);

    virtual void requestPage(const ChatMsgQuery& query, const QString& taskId) = 0;
    /// A menu that stays empty isn't shown.
    virtual void fillMenu(QMenu& menu, const ChatMsgModelData& row, const QString& selection) = 0;
    virtual void openMessage(const ChatMsgModelData& row);

    bool event(QEvent* event) override;
    void showEvent(QShowEvent* event) override;
    void hideEvent(QHideEvent* event) override;

private:
    void followStore();
    void fetchPortraits(int firstRow, int lastRow);
    void slot_showContextMenu(const ChatMsgModelData& row, const QString& selection);
    void dragFile(const ChatMsgModelData& row);
    void dragText(const QString& text);
    /// Takes the data over.
    void dragOut(QMimeData* data);

    ChatMsgListModel* m_model;
    WqQuickWgt* m_quickWgt;
    QString m_sessionId;
    QString m_taskId; ///< Of the latest request for a page.
};
