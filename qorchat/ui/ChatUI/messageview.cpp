/*
 * Joins a QML list of messages to the message store. Rows come in by pages and by the store's
 * change signals; clicks, drags and menu requests come out as signals of the model and are acted
 * on here. Each request for a page gets a task id and is sent by the subclass, and takePage()
 * accepts only the answer that bears the latest id. The id of the conversation on show decides
 * which of the store's changes are applied, so openQuery() has to set it before any of them can
 * reach the list.
 */
#include "ui/ChatUI/messageview.h"

#include "common/wqappcontext.h"
#include "common/wqconnectmanager.h"
#include "common/wqdatatmanager.h"
#include "logic/wqmsgctrl.h"
#include "ui/ChatUI/chatheads.h"
#include "ui/ChatUI/chatmsglistmodel.h"
#include "ui/ChatUI/chatpictures.h"
#include "ui/ChatUI/messageactions.h"
#include "ui/CustomUI/wqpopupmenu.h"
#include "ui/CustomUI/wqquickwgt.h"

#include <QDrag>
#include <QHBoxLayout>
#include <QMimeData>
#include <QPainter>
#include <QQmlContext>
#include <QQmlEngine>
#include <QQuickItem>

namespace {

constexpr int PLAYED_TO_END = 200;

/// The circles by which messages are checked: filled with the colour that the id names, else empty. They have a clear
/// margin, since a round Rectangle loses its edge at an uneven scale of the screen.
class Circles : public QQuickImageProvider
{
public:
    Circles()
        : QQuickImageProvider(Image)
    {
    }

    // The picture gets exactly the size that is asked for, so the QML has to name a source size:
    // without one there is nothing to paint on.
    QImage requestImage(const QString& id, QSize* size, const QSize& requestedSize) override
    {
        // An id such as "ff0000" becomes "#ff0000". An id that gives no valid colour leads to the
        // grey rim and the white inside.
        const QColor fill('#' + id);
        QImage circle(*size = requestedSize, QImage::Format_ARGB32_Premultiplied);
        circle.fill(Qt::transparent);
        QPainter painter(&circle);
        painter.setRenderHint(QPainter::Antialiasing);
        // Puts the origin in the centre and makes the picture 22 units wide whatever its size in
        // pixels. The circle reaches 8.5 plus half the pen's 1.3, that is 9.15 of the 11 units,
        // which leaves 1.85 clear on each side.
        painter.setWindow(-11, -11, 22, 22);
        painter.setPen(QPen(fill.isValid() ? fill : QColor("#a9b0bd"), 1.3));
        painter.setBrush(fill.isValid() ? fill : Qt::white);
        painter.drawEllipse(QPointF(), 8.5, 8.5);
        return circle;
    }
};

/// What "import Qorcloud.Chat 1.0" brings.
void registerQmlNames()
{
    // The initializer of a local static runs once, so further views don't register the names
    // again.
    [[maybe_unused]] static const bool isDone = [] {
        for (const QMetaObject* names :
             {&MsgKind::staticMetaObject, &SendState::staticMetaObject, &BurnState::staticMetaObject,
              &ReadState::staticMetaObject, &SessionType::staticMetaObject, &ChatMsgListModel::staticMetaObject}) {
            // Uncreatable: QML can read the enums under the class name but can't make an object of
            // the type.
            qmlRegisterUncreatableMetaObject(*names, "Qorcloud.Chat", 1, 0, names->className(), {});
        }
        return true;
    }();
}

} // namespace

MessageView::MessageView(QWidget* parent)
    : QWidget(parent)
    , m_model(new ChatMsgListModel(this))
    , m_quickWgt(new WqQuickWgt(this))
{
    // The queued connections below keep a copy of the row until it is delivered, which Qt can do
    // only for a type that its meta-object system knows.
    qRegisterMetaType<ChatMsgModelData>();
    registerQmlNames();
    auto* layout = new QHBoxLayout(this);
    layout->setContentsMargins({});
    layout->addWidget(m_quickWgt);
    // The engine takes the providers over, so nothing here deletes them. They and "mymodel" have
    // to be in place before a subclass calls loadQml(), since the QML looks them up as it loads.
    m_quickWgt->engine()->addImageProvider(ChatPictures::NAME, new ChatPictures);
    m_quickWgt->engine()->addImageProvider(ChatHeads::NAME, new ChatHeads);
    m_quickWgt->engine()->addImageProvider("circles", new Circles);
    m_quickWgt->rootContext()->setContextProperty("mymodel", m_model);

    connect(m_model, &ChatMsgListModel::sig_fetchMoreData, this, &MessageView::slot_fetchMoreData);
    // Queued: what they open may run an event loop, in which the row that was clicked can go.
    connect(m_model, &ChatMsgListModel::sig_showPersonInfoCard, this, &MessageActions::showPerson,
            Qt::QueuedConnection);
    connect(m_model, &ChatMsgListModel::sig_msgBubbleClicked, this, &MessageView::openMessage, Qt::QueuedConnection);
    connect(m_model, &ChatMsgListModel::sig_fileDragged, this, &MessageView::dragFile, Qt::QueuedConnection);
    connect(m_model, &ChatMsgListModel::sig_textDragged, this, &MessageView::dragText, Qt::QueuedConnection);
    connect(m_model, &ChatMsgListModel::sig_showContextMenu, this, &MessageView::slot_showContextMenu,
            Qt::QueuedConnection);
    connect(WqConnectManager::Instance(), &WqConnectManager::sig_onDownloadAvatar, this,
            [this](const QString& userId, const QString& path) { m_model->updatePersonHead(userId, path); });
    // Asks for the portraits of the added rows only, not of the whole list again.
    connect(m_model, &ChatMsgListModel::rowsInserted, this,
            [this](const QModelIndex&, int first, int last) { fetchPortraits(first, last); });
    connect(WqConnectManager::Instance(), &WqConnectManager::sig_onGroupGetUserofRooms, this,
            [this](const wqUserPtrList& members, const QString& groupId) {
                // Members of another group are dropped by the slot, which compares the group with
                // the conversation on show.
                for (const WqUserPointer& member : members) {
                    slot_onUpdateGroupMemberNick(groupId, member->getId(), member->getDisplayName());
                }
                // In an empty list the range is 0 to -1, so no sender is collected.
                fetchPortraits(0, m_model->rowCount() - 1);
            });
    followStore();
}

MessageView::~MessageView()
{
    delete m_quickWgt; // Before the model, to which its QML is bound.
}

void MessageView::followStore()
{
    using Model = ChatMsgListModel;
    const WqMsgCtrl* messages = WqMsgCtrl::Instance();
    // A change counts only if the store reports success and the conversation is the one on show
    // when the signal arrives. The lambdas below take this one by copy, because they outlive the
    // function; the copy holds only the pointer to the view, so the session id is read afresh each
    // time.
    const auto concernsMe = [this](const QString& sessionId, int retCode) {
        return retCode == STORE_SUCCESS && sessionId == m_sessionId;
    };
    // Connects a signal that carries a whole message to the model's method for it. The message is
    // turned into a row only after the check, so changes in other conversations cost no
    // conversion.
    const auto followMessage = [=](auto signal, void (Model::*update)(const ChatMsgModelData&)) {
        connect(messages, signal, this, [=](const QString& session, const ChatMsgData& msg, const QString&, int code) {
            if (concernsMe(session, code)) {
                (m_model->*update)(rowsOf({msg}).first());
            }
        });
    };
    // The same for signals that carry only a message's id and a number.
    const auto followValue = [=](auto signal, void (Model::*update)(const QString&, int)) {
        connect(messages, signal, this,
                [=](const QString& session, const QString& id, int value, const QString&, int code) {
                    if (concernsMe(session, code)) {
                        (m_model->*update)(id, value);
                    }
                });
    };
    followMessage(&WqMsgCtrl::sig_onUpdateData, &Model::updateData);
    followMessage(&WqMsgCtrl::sig_onUpdateFileInfo, &Model::updateFileInfo);
    followValue(&WqMsgCtrl::sig_onUpdateFileProgress, &Model::updateFileProgress);
    followValue(&WqMsgCtrl::sig_onUpdateReadStatus, &Model::updateReadStatus);
    followValue(&WqMsgCtrl::sig_onUpdateIsSuccess, &Model::updateIsSuccess);
    // This signal brings no result code, so success is filled in and only the conversation is
    // compared.
    connect(messages, &WqMsgCtrl::sig_onUpdateUnReadCount, this,
            [=](const QString& session, const QString& id, int count) {
                if (concernsMe(session, STORE_SUCCESS)) {
                    m_model->updateUnReadCount(id, count);
                }
            });
    connect(messages, &WqMsgCtrl::sig_onDelDataByMsgId, this,
            [=](const QString& session, const QString& id, const QString&, int code) {
                if (concernsMe(session, code)) {
                    m_model->delDataByMsgId(id);
                }
            });
    const auto emptyList = [=](const QString& session, const QString&, int code) {
        if (concernsMe(session, code)) {
            clearChatMsgData();
        }
    };
    connect(messages, &WqMsgCtrl::sig_onDelDataBySessionId, this, emptyList);
    // This signal names no conversation, since it concerns them all. The view passes its own id,
    // so that the code alone decides.
    connect(messages, &WqMsgCtrl::sig_onDelAllData, this,
            [=](const QString& taskId, int code) { emptyList(m_sessionId, taskId, code); });
}

void MessageView::loadQml(const QString& url)
{
    m_quickWgt->setSourceUrl(QUrl(url));
    // setViewProperty() drops its value while there is no root object, so whatever was shown or
    // activated before the load has to be told to the new root here.
    setViewProperty("isShown", isVisible());
    setViewProperty("isInFront", isActiveWindow());
}

bool MessageView::event(QEvent* event)
{
    if (event->type() == QEvent::WindowActivate || event->type() == QEvent::WindowDeactivate) {
        setViewProperty("isInFront", event->type() == QEvent::WindowActivate);
    }
    return QWidget::event(event);
}

void MessageView::showEvent(QShowEvent*)
{
    setViewProperty("isShown", true);
    setViewProperty("isInFront", isActiveWindow());
}

void MessageView::hideEvent(QHideEvent*)
{
    setViewProperty("isShown", false);
}

void MessageView::setViewProperty(const char* name, const QVariant& value)
{
    if (QQuickItem* root = m_quickWgt->rootObject()) {
        root->setProperty(name, value);
    }
}

QList<ChatMsgModelData> MessageView::rowsOf(const QList<ChatMsgData>& messages)
{
    QList<ChatMsgModelData> rows;
    for (const ChatMsgData& message : messages) {
        // The row is appended first and then filled in place, which keeps the rows in the order of
        // the messages.
        rows << ChatMsgModelData();
        WqMsgCtrl::Instance()->transferMsgData(message, rows.last());
    }
    return rows;
}

void MessageView::openQuery(const ChatMsgQuery& query, int unreadCount)
{
    m_sessionId = query.sessionId;
    // Until a new request is made no answer matches, so a late page of the previous conversation
    // can't get into this list. showFixedList() relies on it, as it makes no request at all.
    m_taskId.clear();
    m_model->delAllData();
    m_model->setCurInfo(appContext()->currentUserID(), m_sessionId, unreadCount);
    m_model->canMultiSelect(false);
    m_model->setChatMsgQuery(query);
    if (!m_sessionId.isEmpty()) {
        slot_fetchMoreData(query);
    }
}

void MessageView::showFixedList(const QList<ChatMsgData>& messages)
{
    // The empty query names no conversation: no page is requested, and the store's changes to real
    // conversations pass this list by.
    openQuery({});
    m_model->addDataList(rowsOf(messages), true);
    emit sig_dataListCountChange(messages.size());
}

QList<ChatMsgData> MessageView::getChatMsgData(const QStringList& msgIds) const
{
    QList<ChatMsgData> messages;
    for (const QString& id : msgIds) {
        messages << MessageActions::messageOf(m_model->getData(id));
    }
    return messages;
}

void MessageView::clearChatMsgData()
{
    m_model->delAllData();
    // An emptied list must not go on asking for pages.
    m_model->canFetchMore(false);
    emit sig_dataListCountChange(0);
}

bool MessageView::hasSelection() const
{
    // Only the item with the focus is asked. One that has no "selectedText" yields an invalid
    // value, whose string is empty, and so counts as having no selection.
    const QQuickItem* focused = m_quickWgt->quickWindow()->activeFocusItem();
    return focused && !focused->property("selectedText").toString().isEmpty();
}

void MessageView::slot_fetchMoreData(const ChatMsgQuery& query)
{
    // The new id makes any request still under way obsolete: its answer will be dropped.
    m_taskId = WqMsgCtrl::newTaskId();
    requestPage(query, m_taskId);
}

void MessageView::takePage(const QList<ChatMsgData>& page, const ChatMsgQuery& query, const QString& taskId)
{
    if (taskId != m_taskId) {
        return;
    }
    if (query.clearList) {
        m_model->delAllData();
    }
    // The store gives the newest first, and one more than was asked for where there are more.
    const bool isOverfull = query.count >= 0 && page.size() > query.count;
    const bool goesBack = query.direction < 0;
    // With a count of 20 and 21 messages received, the last and oldest only shows that there are
    // more, and is cut off. A page that goes forward is kept whole.
    QList<ChatMsgData> messages = isOverfull && goesBack ? page.mid(0, query.count) : page;
    // The list takes its rows oldest first.
    std::reverse(messages.begin(), messages.end());
    m_model->addDataList(rowsOf(messages), true);
    emit sig_dataListCountChange(messages.size());
    // A forward page says nothing about older messages, so fetching stays possible after it. Going
    // back, it ends with the first page that isn't overfull; a negative count is never overfull,
    // so such a page is also the last.
    m_model->canFetchMore(isOverfull || !goesBack);
}

void MessageView::updatePersonInfo(const WqPerson& person)
{
    m_model->updatePersonInfo(person.getId(), person.getLocalPath(), person.getDisplayName());
}

void MessageView::slot_onUpdateGroupMemberNick(const QString& groupId, const QString& account, const QString& nickname)
{
    if (groupId == m_sessionId) {
        m_model->updatePersonNick(account, nickname);
    }
}

void MessageView::fetchPortraits(int firstRow, int lastRow)
{
    // A set, so that a sender with many rows is asked for once.
    QSet<QString> senders;
    for (int row = firstRow; row <= lastRow; ++row) {
        senders << m_model->index(row).data(ChatMsgModelData::Role_Sender).toString();
    }
    ChatHeads::fetchPortraits(senders, m_sessionId);
}

void MessageView::slot_multiselect(bool bFlag)
{
    emit sig_bottmStackedWidgetSelect(bFlag ? 1 : 0);
    m_model->canMultiSelect(bFlag);
}

void MessageView::slot_delete(const QString& msgId)
{
    // Only a request to the store. The row goes when the store reports the deletion through the
    // signal that followStore() listens to.
    emit WqMsgCtrl::Instance()->sig_delDataByMsgId(m_sessionId, msgId);
}

void MessageView::slot_deleteMsgMerge()
{
    const QStringList ids = m_model->checkedIds();
    for (const QString& id : ids) {
        slot_delete(id);
    }
    if (!ids.isEmpty()) { // The rows, and their checks, may have gone already.
        slot_multiselect(false);
    }
}

void MessageView::endChecking()
{
    if (!m_model->checkedIds().isEmpty()) {
        slot_multiselect(false);
    }
}

void MessageView::slot_onFinishedPlaying(const QString& msgId, int reason)
{
    if (reason == PLAYED_TO_END) {
        m_model->updatePlayState(msgId, PlayState::Stopped);
    }
}

void MessageView::openMessage(const ChatMsgModelData& row)
{
    // The click on a covered message starts its burning and refreshes the row, but neither plays
    // nor opens it: that isn't reached in the same click.
    if (m_model->isCovered(row)) {
        WqMsgCtrl::Instance()->startBurning(row.sessionId, row.msgId);
        m_model->updateData(row);
    } else if (row.msgType == MsgKind::Voice) {
        // The row is a copy made at the click, so the play state is read from the model as it is
        // now. A paused or stopped message starts to play, a playing one pauses.
        const bool isPlaying = m_model->getData(row.msgId).msgPlayState == PlayState::Playing;
        m_model->updatePlayState(row.msgId, isPlaying ? PlayState::Paused : PlayState::Playing);
    } else if (row.msgType == MsgKind::VoiceCall) {
        emit sig_voiceClicked();
    } else if (row.msgType == MsgKind::VideoCall) {
        emit sig_videoClicked();
    } else {
        MessageActions::open(row);
    }
}

void MessageView::dragFile(const ChatMsgModelData& row)
{
    if (MessageActions::hasFile(row)) {
        auto* file = new QMimeData;
        file->setUrls({QUrl::fromLocalFile(row.fileLocalPath)});
        dragOut(file);
    }
}

void MessageView::dragText(const QString& text)
{
    auto* words = new QMimeData;
    words->setText(text);
    dragOut(words);
}

void MessageView::dragOut(QMimeData* data)
{
    // exec() below runs an event loop in which a second drag may be reported. The drag under way
    // is a child of this view and is found here; the new data then has no owner and is deleted.
    if (findChild<QDrag*>()) {
        delete data;
        return;
    }
    if (QQuickItem* pressed = m_quickWgt->quickWindow()->mouseGrabberItem()) {
        pressed->ungrabMouse(); // The release goes to the drag.
    }
    // The drag owns the data from setMimeData() on, and Qt deletes the drag when it is over.
    auto* drag = new QDrag(this);
    drag->setMimeData(data);
    drag->exec(Qt::CopyAction);
}

void MessageView::slot_showContextMenu(const ChatMsgModelData& row, const QString& selection)
{
    // popup() returns at once, so the menu has to outlive this method and can't stand on the
    // stack.
    auto* menu = WqPopUpMenu::forOnce(this);
    fillMenu(*menu, row, selection);
    if (menu->isEmpty()) {
        delete menu;
    } else {
        menu->popup(QCursor::pos());
    }
}

void MessageView::addCopyAndSave(QMenu& menu, const ChatMsgModelData& row, const QString& selection)
{
    const bool hasFile = MessageActions::hasFile(row);
    if (hasFile || MessageActions::isText(row)) {
        // The action runs after this method has returned, so the lambda holds copies of the row
        // and the selection, not the references.
        menu.addAction(tr("Copy"), this, [=] { MessageActions::copy(row, selection); });
    }
    if (hasFile) {
        menu.addAction(tr("Save as"), this, [=] { MessageActions::saveAs(this, row.fileLocalPath); });
    }
}

void MessageView::addForward(QMenu& menu, const ChatMsgModelData& row)
{
    menu.addAction(tr("Forward"), this, [=] { MessageActions::forward({MessageActions::messageOf(row)}); });
}
