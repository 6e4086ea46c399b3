#pragma once

#include "dataDef/wqperson.h"
#include "ui/ChatUI/chatpeer.h"

#include <QPointer>
#include <QWidget>

#include <functional>
#include <map>
#include <memory>

class AtPersonListWgt;
class ChatMsgData;
class ChatSideInfoWgt;
class EmojiSelectWgt;
class GroupActions;
class MoveWidget;
class QTextDocument;
class QVariantAnimation;

namespace Ui {
class PageChatMsg;
}

/// The open conversation: its title, its messages, and the tools and the editor to write in it.
///
/// What was typed belongs to its conversation. The page keeps the drafts of the others, and tells the list of chats
/// about them by WqMsgCtrl::sig_saveDraftDoc.
class PageChatMsg : public QWidget
{
    Q_OBJECT

public:
    explicit PageChatMsg(QWidget* parent = nullptr);
    ~PageChatMsg() override;

    /// Empty while no conversation is open.
    QString sessionId() const { return m_sessionId; }

    bool eventFilter(QObject* object, QEvent* event) override;

public slots:
    /// A null entry closes the conversation.
    void slot_setCurChatInfo(const WqAddressBookPtr& info, int nType);

protected:
    bool event(QEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
    void resizeEvent(QResizeEvent* event) override;

private slots:
    void on_sendMsgBtn_clicked();
    void on_emojiBtn_clicked();
    void on_cutBtn_clicked();
    void on_cutSetBtn_clicked();
    void on_selectMoreMsgBtn_clicked();
    void on_openFileBtn_clicked();
    void on_openWhiteBoard_clicked();
    void slot_prepareSendWhiteboardCard(const QString& wbid, const QString& rid);
    void on_shareCardBtn_clicked();
    void on_videoBtn_clicked();

private:
    void initWidgets();
    void initHiddenTools();
    void initMenuButton();
    void initMsgConnect();
    void slot_updateHotKey(const QString& key, const QString& value);

    // The open conversation.
    void followDirectory();
    void askForGroup();
    void keepDraft();
    void restoreDraft();
    void discardUnused();
    void showTitle();
    void showBottomArea();
    void slot_bottmStackedWidgetSelect(int index);
    bool isEncrypted() const;

    // Writing.
    /// Sends the editor's content in its order. What isn't taken stays there, with all that follows it.
    void ProcessMsg();
    void slot_textChanged();
    /// Where the "@" of the mention being typed stands; -1 if there is none.
    int mentionStart() const;
    wqUserPtrList mentionCandidates() const;
    void slot_atItemClicked(const QString& name, const QString& account);
    void slot_doSendSomeone(const QString& sAccount, const QString& name);
    void insertAndFocus(const QString& text);

    // What opens beside and over the page.
    void initWindows();
    void slideSideWgt(bool in);
    void placeSideWgt();
    /// The window of this key comes forward; it is made unless it is open.
    void showWindow(const QString& key, const std::function<MoveWidget*()>& make);
    void slot_onShowImageViewer(const QList<ChatMsgData>& pics, const QString& curMsgId, const QString& curPic);
    void slot_beginScreenShot();

    std::unique_ptr<Ui::PageChatMsg> ui;
    ChatPeer m_peer;
    QString m_sessionId;
    QString m_givenName; ///< For somebody whom the directory doesn't know.
    std::map<QString, std::unique_ptr<QTextDocument>> m_drafts;
    AtPersonListWgt* m_atPersonList;
    GroupActions* m_groupActions;
    EmojiSelectWgt* m_emojiPicker = nullptr;
    ChatSideInfoWgt* m_sideInfo = nullptr;
    QVariantAnimation* m_sideSlide = nullptr; ///< How much of the panel is in sight.
    QMap<QString, QPointer<MoveWidget>> m_windows;
    bool m_shotHidesWindow = false;
    bool m_ctrlEnterSends = false;
    bool m_isMultiSelecting = false;
};
