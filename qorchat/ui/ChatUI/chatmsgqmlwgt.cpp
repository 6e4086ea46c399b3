/*
 * Ties a message view to WqMsgCtrl: requests for pages go out as its signals, and its answers and
 * news come back into the list model. setMsgShowType() has to come first, since it loads the QML;
 * setCurInfo() then opens a conversation, whose pages arrive through takePage(). New and changed
 * messages take another path, through slot_onAddDataList(), which keeps those of the open session.
 * The context menu and forwarding work on copies of the model's rows, and the show type decides
 * how much the menu offers.
 */
#include "ui/ChatUI/chatmsgqmlwgt.h"

#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "logic/wqmsgctrl.h"
#include "tools/limits.h"
#include "tools/plaintext.h"
#include "ui/ChatUI/chatmsglistmodel.h"
#include "ui/CustomUI/wqmsgtip.h"

#include <QDateTime>
#include <QMenu>
#include <QPointer>

namespace {

constexpr int FIRST_PAGE = 20;
constexpr int LARGEST_FIRST_PAGE = 1000;
// The tip in forwardChecked() names this number in its text, so both must change together.
constexpr int MOST_FORWARDED = 30;
constexpr qint64 WITHDRAW_WITHIN_MS = 120'000;
constexpr char ROOM_WITHOUT_WITHDRAWAL[] = "~ytxfa";

// Only the user's own, sent messages qualify, for two minutes by the local clock: at 120000 ms it
// is still allowed, a millisecond later not.
bool canWithdraw(const ChatMsgModelData& row)
{
    return row.sender == appContext()->currentUserID() && row.msgState == SendState::Sent &&
           QDateTime::currentMSecsSinceEpoch() - row.msgTimeInt <= WITHDRAW_WITHIN_MS &&
           row.sessionId != ROOM_WITHOUT_WITHDRAWAL && !MessageActions::isTrace(row);
}

// The quoted text is shortened, and the closing line break makes the answer start below the
// dashes.
QString quoteOf(const ChatMsgModelData& row)
{
    return "「" + row.senderName + ':' + beginningOf(row.msgContent, Limits::TEXT_SHOWN) +
           "」\n- - - - - - - - - - - - - - -\n";
}

} // namespace

ChatMsgQMLWgt::ChatMsgQMLWgt(QWidget* parent)
    : MessageView(parent)
{
    const WqMsgCtrl* messages = WqMsgCtrl::Instance();
    connect(messages, &WqMsgCtrl::sig_onAddDataList, this, &ChatMsgQMLWgt::slot_onAddDataList);
    // One of an older page may have become the newest: a file that has left, or failed, after the texts behind it.
    connect(messages, &WqMsgCtrl::sig_onUpdateData, this,
            [this](const QString& session, const ChatMsgData& message, const QString& taskId, int retCode) {
                slot_onAddDataList(session, {message}, taskId, retCode);
            });
    connect(messages, &WqMsgCtrl::sig_onGetDataList, this, &ChatMsgQMLWgt::takePage);
    // Queued, so that receivers run after the QML handler that reported the click has returned,
    // and may open a menu without holding it up.
    connect(model(), &ChatMsgListModel::sig_showAtPersonMenu, this, &ChatMsgQMLWgt::sig_sendSomeone,
            Qt::QueuedConnection);
    connect(model(), &ChatMsgListModel::sig_reEdit, this, [this](const ChatMsgModelData& row) {
        // Only a withdrawn message carries its former text in the user data. If that is empty,
        // there is nothing to edit again.
        if (row.msgType == MsgKind::Withdrawn && !row.userData.isEmpty()) {
            emit sig_reEdit(row.userData);
        }
    });
}

void ChatMsgQMLWgt::setMsgShowType(MsgShowType type)
{
    // Kept because fillMenu() offers less for a merged record.
    m_showType = type;
    loadQml(type == HistoryMsgShow ? "qrc:/ChatMsgQML/MergedMsgListView.qml" : "qrc:/ChatMsgQML/ChatMsgListView.qml");
}

void ChatMsgQMLWgt::setCurInfo(const QString& rid, int unreadCount)
{
    ChatMsgQuery query;
    query.sessionId = rid;
    // The first page should hold all unread messages within limits: 0 unread asks for 20, 150 for
    // 150 and 5000 for 1000. openQuery() still gets the full count, so the model can know how many
    // are missing.
    query.count = qBound(FIRST_PAGE, unreadCount, LARGEST_FIRST_PAGE);
    query.clearList = true;
    openQuery(query, unreadCount);
    emit sig_bottmStackedWidgetSelect(0);
}

// Nothing is returned here; the answer comes later through sig_onGetDataList, which is connected
// to takePage().
void ChatMsgQMLWgt::requestPage(const ChatMsgQuery& query, const QString& taskId)
{
    emit WqMsgCtrl::Instance()->sig_getDataList(query, taskId);
}

void ChatMsgQMLWgt::slot_onAddDataList(const QString&, const QList<ChatMsgData>& chatmsgList, const QString&,
                                       int retCode)
{
    QList<ChatMsgData> own;
    // The signal reaches this view for every session, so each message is checked by its own
    // session id. The copy keeps the order, which addDataList() needs to be oldest first.
    std::copy_if(chatmsgList.begin(), chatmsgList.end(), std::back_inserter(own),
                 [this](const ChatMsgData& message) { return message.getSessionId() == sessionId(); });
    if (retCode == STORE_SUCCESS) {
        model()->addDataList(rowsOf(own), false);
    }
}

void ChatMsgQMLWgt::fillMenu(QMenu& menu, const ChatMsgModelData& row, const QString& selection)
{
    WqMsgCtrl* const messages = WqMsgCtrl::Instance();
    const bool isText = MessageActions::isText(row);
    // In a merged record a text can be copied and saved; for other kinds the menu stays empty.
    if (m_showType == HistoryMsgShow) {
        if (isText) {
            addCopyAndSave(menu, row, selection);
        }
        return;
    }
    // A message that burns, or is still on its way, can be deleted but not copied, forwarded,
    // withdrawn or quoted.
    const bool onlyDeletes = row.msgBurnState == BurnState::Burns || row.msgState == SendState::Sending;
    if (!onlyDeletes) {
        addCopyAndSave(menu, row, selection);
        if (MessageActions::canForward(row)) {
            addForward(menu, row);
        }
        if (canWithdraw(row)) {
            // The capture copies the row, as the reference may no longer hold when the action is
            // triggered.
            menu.addAction(tr("Withdraw"), this,
                           [=] { emit messages->sig_withdrawMessage(MessageActions::messageOf(row)); });
        }
    }
    menu.addAction(tr("Delete"), this, [this, id = row.msgId] { slot_delete(id); });
    // A merged record can be forwarded alone but not picked together with others.
    if (!onlyDeletes && MessageActions::canForward(row) && row.msgType != MsgKind::Merged) {
        menu.addAction(tr("Multi-select"), this, [this, id = row.msgId] {
            // The mode is switched first, because the model's canMultiSelect() unchecks everything
            // and would take this check away again.
            slot_multiselect(true);
            model()->qml_msgChecked(id, true);
        });
    }
    if (!onlyDeletes && isText) {
        menu.addAction(tr("Quote"), this, [=] { emit sig_quoteMsg(quoteOf(row)); });
    }
}

// The reasons go from special to general, and the first that applies is told. An empty id means
// that getData() found no row.
QString ChatMsgQMLWgt::whyNotForwarded(const ChatMsgModelData& row)
{
    if (row.msgId.isEmpty()) {
        return tr("Can not find source message data!");
    }
    if (row.msgState != SendState::Sent) {
        return tr("Messages that were not send successfully cannot be forwarded!");
    }
    if ((row.msgType == MsgKind::Picture || row.msgType == MsgKind::File) && !MessageActions::hasFile(row)) {
        return tr("Undownloaded picture/file messages cannot be forwarded!");
    }
    return MessageActions::canForward(row) ? QString() : tr("One of these messages cannot be forwarded.");
}

// All or nothing: one message that can't be forwarded stops the whole batch. The selection is left
// as it is then, so the user can correct it.
void ChatMsgQMLWgt::forwardChecked(MessageActions::Forwarding how)
{
    const QStringList ids = model()->checkedIds();
    if (ids.size() > MOST_FORWARDED) {
        WqMsgTip::instance()->addMsgTip(tr("Combine and Forward no more than 30 messages!"));
        return;
    }
    for (const QString& id : ids) {
        if (const QString reason = whyNotForwarded(model()->getData(id)); !reason.isEmpty()) {
            WqMsgTip::instance()->addMsgTip(reason);
            return;
        }
    }
    if (!ids.isEmpty()) {
        // The callback may run after this widget is gone, hence the guarded pointer. Multi-select
        // ends only when the callback is called.
        MessageActions::forward(getChatMsgData(ids), how, [view = QPointer(this)] {
            if (view) {
                view->slot_multiselect(false);
            }
        });
    }
}
