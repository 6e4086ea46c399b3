#include "ui/ChatUI/historymsgqmlwgt.h"

#include "logic/wqmsgctrl.h"
#include "ui/ChatUI/chatmsglistmodel.h"
#include "ui/ChatUI/messageactions.h"
#include "ui/CustomUI/wqquickwgt.h"

#include <QMenu>
#include <QQuickItem>

HistoryMsgQMLWgt::HistoryMsgQMLWgt(QWidget* parent)
    : HistoryMsgQMLWgt("HistoryMsgListView.qml", parent)
{
    connect(quickWidget()->rootObject(), SIGNAL(newerWanted()), this, SLOT(slot_fetchNewerData()));
}

HistoryMsgQMLWgt::HistoryMsgQMLWgt(const QString& qmlFile, QWidget* parent)
    : MessageView(parent)
{
    loadQml("qrc:/ChatMsgQML/" + qmlFile);
    connect(WqMsgCtrl::Instance(), &WqMsgCtrl::sig_onGetHistoryDataList, this,
            &HistoryMsgQMLWgt::slot_onGetHistoryDataList);
    connect(model(), &ChatMsgListModel::sig_jumpToMessage, this, &HistoryMsgQMLWgt::sig_jumpToMessage);
}

void HistoryMsgQMLWgt::jumpToSelectData(const QString& msgId)
{
    model()->qml_jumpToMessage(msgId);
}

void HistoryMsgQMLWgt::requestPage(const ChatMsgQuery& query, const QString& taskId)
{
    m_awaitedTask = taskId;
    emit WqMsgCtrl::Instance()->sig_getHistoryDataList(query, taskId);
}

void HistoryMsgQMLWgt::slot_fetchNewerData()
{
    ChatMsgQuery query = model()->getChatMsgQuery();
    query.msgId = model()->getAll().value(0).msgId;
    query.clearList = false;
    slot_fetchMoreData(query);
}

void HistoryMsgQMLWgt::slot_onGetHistoryDataList(const QList<ChatMsgData>& page, ChatMsgQuery query,
                                                 const QString& taskId)
{
    if (taskId != m_awaitedTask) {
        return;
    }
    const bool isWholeDay = query.dayStart != -1 && query.count < 0;
    query.count = isWholeDay ? PAGE : query.count; // The list takes a long day in pieces, too.
    takePage(page, query, taskId);
    if (query.direction > 0) {
        setViewProperty("hasNewerMsg", page.size() > query.count);
        setViewProperty(query.clearList ? "soughtId" : "keptId", query.msgId);
    } else if (isWholeDay && query.searchText.isEmpty() && !page.isEmpty()) {
        emit sig_jumpToMessage(query, page.last().getMsgId());
    }
}

void HistoryMsgQMLWgt::fillMenu(QMenu& menu, const ChatMsgModelData& row, const QString& selection)
{
    if (MessageActions::isTrace(row)) {
        return;
    }
    addCopyAndSave(menu, row, selection);
    if (MessageActions::canForward(row) || row.msgType == MsgKind::Location) {
        addForward(menu, row);
    }
    const ChatMsgQuery query = model()->getChatMsgQuery();
    if (query.queryType != AllMessages || !query.searchText.isEmpty() || !query.senderId.isEmpty()) {
        menu.addAction(tr("ViewContext"), this, [this, query, id = row.msgId] { emit sig_jumpToMessage(query, id); });
    }
}
