#pragma once

#include "dataDef/chatmsgmodeldata.h"
#include "dataDef/chatmsgquery.h"

#include <QAbstractListModel>
#include <QColor>
#include <QFont>
#include <QSortFilterProxyModel>

#include <functional>

class QQuickTextDocument;

/// The messages of one QML view: each once, ordered by time, the newest in row 0. It reads no store: it tells its owner
/// what the view asks for and what was clicked. For the GUI thread.
class ChatMsgListModel : public QAbstractListModel
{
    Q_OBJECT
    Q_PROPERTY(QStringList checkedIds MEMBER m_checkedIds NOTIFY sig_selectMsgId)
    Q_PROPERTY(QColor accent READ accent NOTIFY paletteChanged)
    Q_PROPERTY(QColor quietText READ quietText CONSTANT)

public:
    enum SearchType { SearchSender = 1, SearchWords = 2 };
    Q_ENUM(SearchType)

    explicit ChatMsgListModel(QObject* parent = nullptr);

    /// The account is the user's own id. The newest messages of others, up to the count, are taken for unread.
    void setCurInfo(const QString& account, const QString& sessionId, int unreadCount = 0);
    /// From which the requests for further pages are made.
    void setChatMsgQuery(const ChatMsgQuery& query) { m_query = query; }
    ChatMsgQuery getChatMsgQuery() const { return m_query; }

    /// A page of the store, or messages that have just come; either oldest first.
    void addDataList(const QList<ChatMsgModelData>& list, bool isHistory);
    /// After each page: whether there are older messages.
    void canFetchMore(bool more);
    using QAbstractListModel::canFetchMore;
    void delDataByMsgId(const QString& msgId);
    void delAllData();

    // An id that no row has changes nothing.
    void updateData(const ChatMsgModelData& data);
    void updateFileInfo(const ChatMsgModelData& data);
    void updateFileProgress(const QString& msgId, int percent);
    void updateReadStatus(const QString& msgId, int status);
    void updatePlayState(const QString& msgId, int state);
    void updateUnReadCount(const QString& msgId, int count);
    /// 1 is sent, 0 failed.
    void updateIsSuccess(const QString& msgId, int result);
    /// An empty picture or name leaves the old one.
    void updatePersonInfo(const QString& account, const QString& headUrl, const QString& nickName);
    void updatePersonHead(const QString& account, const QString& headUrl) { updatePersonInfo(account, headUrl, {}); }
    void updatePersonNick(const QString& account, const QString& nickName) { updatePersonInfo(account, {}, nickName); }

    /// An empty record for an unknown id.
    ChatMsgModelData getData(const QString& msgId) const { return m_rows.value(getIndex(msgId)); }
    QList<ChatMsgModelData> getAll() const { return m_rows; }
    /// It burns after reading, and the user hasn't opened it.
    bool isCovered(const ChatMsgModelData& row) const;

    /// Also unchecks everything.
    void canMultiSelect(bool on);
    /// Oldest first.
    QStringList checkedIds() const { return m_checkedIds; }

    int rowCount(const QModelIndex& parent = {}) const override;
    /// Role_MsgContent and Role_CardDesc are HTML. All other texts are plain.
    QVariant data(const QModelIndex& index, int role) const override;
    /// Those of ChatMsgModelData, and "display" for the content as plain text.
    QHash<int, QByteArray> roleNames() const override;

    // What the user does in the view.
    Q_INVOKABLE void qml_fetchMoreData();
    Q_INVOKABLE void qml_jumpToMessage(const QString& msgId);
    /// What came while the user was elsewhere, as when the conversation is opened.
    Q_INVOKABLE void qml_tellUnread();
    /// Fetches the unread messages that are missing first, page by page.
    Q_INVOKABLE void qml_jumpToUnread();
    Q_INVOKABLE void qml_resendMsg(const QString& msgId);
    Q_INVOKABLE void qml_readedMsg(const QString& msgId) { emit sig_readedMsg(msgId); }
    Q_INVOKABLE void qml_readStateClicked(const QString& msgId) { emit sig_showMsgReadedList(msgId); }
    Q_INVOKABLE void qml_msgChecked(const QString& msgId, bool bFlag);
    Q_INVOKABLE void qml_reeditMsg(const QString& msgId);
    Q_INVOKABLE void qml_headLeftClicked(const QString& account, const QString& name);
    Q_INVOKABLE void qml_headRightClicked(const QString& account, const QString& name);
    Q_INVOKABLE void qml_bubbleLeftClicked(const QString& msgId);
    Q_INVOKABLE void qml_bubbleRightClicked(const QString& msgId, const QString& selectedText = {});
    /// A web address, or "person:" and an account.
    Q_INVOKABLE void qml_linkClicked(const QString& link);
    Q_INVOKABLE void qml_pictureMissing(const QString& msgId);
    Q_INVOKABLE void qml_fileDragged(const QString& msgId);
    Q_INVOKABLE void clearSeachCondition();
    /// For SearchSender the text is an account.
    Q_INVOKABLE void addSearchCondition(int type, const QString& searchText);
    Q_INVOKABLE void searchHistory();
    /// What a search for these words may mean, as a JSON array: the words themselves, and the senders of such a name.
    Q_INVOKABLE QString queryHistoryJson(const QString& content) const;

    // What the view needs to draw.
    /// -1 for an unknown id.
    Q_INVOKABLE int getIndex(const QString& msgId) const;
    Q_INVOKABLE QFont getFont(int size) const;
    Q_INVOKABLE QString headUrl(const QString& path, const QString& name, int side) const;
    Q_INVOKABLE QString pictureUrl(const QString& path, int radius, bool fills) const;
    Q_INVOKABLE QString animationUrl(const QString& path) const;
    Q_INVOKABLE QString fileIconUrl(const QString& fileName) const;
    Q_INVOKABLE int burnSecondsLeft(const QString& msgId) const;
    /// With its emoji as characters.
    Q_INVOKABLE QString textIn(QQuickTextDocument* document, int from, int to) const;
    Q_INVOKABLE void copyText(const QString& text) const;
    QColor accent() const;
    static QColor quietText();

signals:
    // To the view.
    void sig_qml_setCurInfo(QString account, QString sessionId, bool isEncrypted);
    void sig_qml_canFetchMore(bool bFlag);
    void sig_qml_canMultiSelect(bool bFlag);
    void sig_qml_scrollToBottom();
    /// Somebody else's message has come.
    void sig_qml_newMsg();
    void sig_qml_addAtMsg(QString msgId, QString name);
    /// The oldest unread message that is loaded.
    void sig_qml_unreadMsg(QString msgId, qlonglong unreadCount);
    void sig_jumpToMessage(ChatMsgQuery query, QString msgId);
    void paletteChanged();

    // To the owner.
    void sig_fetchMoreData(ChatMsgQuery query);
    void sig_selectMsgId(QStringList msgIdList);
    void sig_reEdit(ChatMsgModelData data);
    /// Somebody else's message that needs no opening has come into sight.
    void sig_readedMsg(QString msgId);
    void sig_showPersonInfoCard(QString account, QString name);
    void sig_showAtPersonMenu(QString account, QString name);
    void sig_msgBubbleClicked(ChatMsgModelData data);
    void sig_fileDragged(ChatMsgModelData data);
    void sig_textDragged(QString text);
    void sig_showContextMenu(ChatMsgModelData data, QString userData);

    // Not emitted by the client itself.
    void sig_showMsgReadedList(QString msgId);

private:
    void addPage(const QList<ChatMsgModelData>& page);
    /// Whether it is one of the unread messages, which are counted from the newest on.
    bool takeUnread(const ChatMsgModelData& message);
    void addNew(const ChatMsgModelData& message);
    void insert(int row, const ChatMsgModelData& message);
    void remove(int row);
    void changed(int row);
    void change(const QString& msgId, const std::function<void(ChatMsgModelData&)>& edit);
    void announceMention(const ChatMsgModelData& message);
    ChatMsgQuery nextPage(int count) const;
    QString contentOf(const ChatMsgModelData& row) const;
    QString groupNoticeOf(const QJsonObject& notice) const;

    QList<ChatMsgModelData> m_rows;
    QStringList m_checkedIds;
    QString m_account;
    ChatMsgQuery m_query;
    QString m_searchSender;
    QStringList m_searchWords;
    bool m_hasMore = false;
    int m_unreadCount = 0;
    int m_unreadMissing = 0; ///< Older than all rows.
    QString m_oldestUnreadId;
    bool m_jumpsToUnread = false;
};

/// Orders the rows of a ChatMsgListModel by their time.
class ChatMsgSortFilter : public QSortFilterProxyModel
{
public:
    explicit ChatMsgSortFilter(QObject* parent = nullptr)
        : QSortFilterProxyModel(parent)
    {
        setSortRole(ChatMsgModelData::Role_MsgTimeInt);
    }
};
