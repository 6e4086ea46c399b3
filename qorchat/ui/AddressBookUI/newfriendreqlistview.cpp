/*
 * Keeps the friend requests in a model that follows the hub's signals: a new request adds a row, a
 * deletion removes one, and an answer sets the status. Clicks, keys and the menu only emit signals
 * to the hub and leave the rows as they are. Each of these changes to the model is followed by
 * announce(), which brings the red dot and the clear button up to date.
 */
#include "ui/AddressBookUI/newfriendreqlistview.h"

#include "common/wqappcontext.h"
#include "common/wqconnectmanager.h"
#include "common/wqdatatmanager.h"
#include "ui/AddressBookUI/treemodel.h"
#include "ui/AddressBookUI/treeviewitemdelegate.h"
#include "ui/CustomUI/wqpopupmenu.h"
#include "ui/PopupUI/personinfoview.h"

#include <QKeyEvent>

using Hub = WqConnectManager;

NewFriendReqListView::NewFriendReqListView(QWidget* parent)
    : AddressBookView(parent)
    , m_delegate(new TreeViewItemDelegate(this))
{
    m_delegate->setView(this);
    setItemDelegate(m_delegate);
    setEmptyText(tr("No friend requests"));

    const Hub* const hub = Hub::Instance();
    connect(m_delegate, &TreeViewItemDelegate::sig_itemApplyAddFriend, hub, &Hub::sig_answerAddMe);
    connect(m_delegate, &TreeViewItemDelegate::sig_itemLeftBtnClicked, this, &NewFriendReqListView::activate);
    connect(m_delegate, &TreeViewItemDelegate::sig_itemRightBtnClicked, this,
            &NewFriendReqListView::slot_itemRightBtnClicked);
    connect(hub, &Hub::sig_onOtherReq, this, [this](const WqReqFriendPtr& request) {
        m_model->addData(request);
        announce();
    });
    connect(hub, &Hub::sig_onDelRequest, this, [this](const QString& applicationId) {
        m_model->removeNewFriendData(applicationId);
        announce();
    });
    // The answer may be the user's own or the other side's; both signals bring a person whose
    // status is copied to his row. A null person changes nothing.
    for (const auto answered : {&Hub::sig_onOtherAgree, &Hub::sig_onAnswerAddMe}) {
        connect(hub, answered, this, [this](const WqUserPointer& person) {
            if (person) {
                m_model->setFriendReqStatus(person->getId(), person->getReqStatus());
                announce();
            }
        });
    }
}

void NewFriendReqListView::setData(const WqAddressBookOutMap& requests)
{
    m_model->setupNewFriendModelData(requests);
    announce();
}

// The two differ: the red dot needs a request that is still unprocessed, the clear button any
// request at all.
void NewFriendReqListView::announce()
{
    emit Hub::Instance()->sig_updateNewFriendRedPoint(m_model->hasUnProcessNewFriendReq());
    emit sig_updateClearBtn(m_model->getNewFriendDataCount() > 0);
}

void NewFriendReqListView::clearAll()
{
    // No row is removed here. Each one goes when sig_onDelRequest comes back with its application
    // id.
    for (const WqAddressBookPtr& request : m_model->getAllNewFriendReqData()) {
        emit Hub::Instance()->sig_delRequest(TreeItem(request).getApplicationId());
    }
}

void NewFriendReqListView::activate(const QModelIndex& index)
{
    const TreeItem* const request = m_model->getItem(index);
    WqUserPointer person = appContext()->getPersonByID(request->getId());
    // Someone the app context doesn't know gets a temporary record with the id, name and picture
    // of the row, so that the card has something to show.
    if (!person) {
        person = WqUserPointer::create();
        person->setId(request->getId());
        person->setName(request->getName());
        person->setLocalPath(request->getHeadUrl());
    }
    emit Hub::Instance()->sig_showPersonInfoView(PersonInfoView::Found, person);
}

void NewFriendReqListView::slot_itemRightBtnClicked(const QModelIndex& index)
{
    WqPopUpMenu* const menu = WqPopUpMenu::forOnce(this);
    // The id is copied before the menu opens, so the deletion still names this request if the rows
    // move meanwhile.
    menu->addAction(tr("Delete"),
                    [id = m_model->getItem(index)->getApplicationId()] { emit Hub::Instance()->sig_delRequest(id); });
    popUp(menu, index);
}

bool NewFriendReqListView::isCurrentWaiting() const
{
    return m_model->getItem(currentIndex())->getStatus() == RequestStatus::Waiting;
}

bool NewFriendReqListView::focusNextPrevChild(bool next)
{
    // The empty answer stands for the row itself. From there Tab gives 0 + 1 = 1, Agreed; from
    // Refused it gives 2 + 1 = 3, the size of the list, and the focus leaves the view. Backwards
    // from the row gives -1, which leaves it too.
    const QStringList stops{{}, RequestStatus::Agreed, RequestStatus::Refused};
    const int stop = stops.indexOf(m_delegate->getFocusedAnswer()) + (next ? 1 : -1);
    if (!hasFocus() || !isCurrentWaiting() || stop < 0 || stop == stops.size()) {
        return AddressBookView::focusNextPrevChild(next);
    }
    m_delegate->setFocusedAnswer(stops.at(stop));
    viewport()->update();
    return true;
}

void NewFriendReqListView::keyPressEvent(QKeyEvent* event)
{
    const QString answer = m_delegate->getFocusedAnswer();
    const bool presses = QList<int>{Qt::Key_Return, Qt::Key_Enter, Qt::Key_Space}.contains(event->key());
    // A held key answers once: its repeats are swallowed, and don't reach the base class either.
    if (!presses || answer.isEmpty() || !isCurrentWaiting()) {
        AddressBookView::keyPressEvent(event);
    } else if (!event->isAutoRepeat()) {
        emit Hub::Instance()->sig_answerAddMe(m_model->getItem(currentIndex())->getId(), answer);
    }
}

void NewFriendReqListView::focusOutEvent(QFocusEvent* event)
{
    m_delegate->setFocusedAnswer({});
    AddressBookView::focusOutEvent(event);
}

void NewFriendReqListView::currentChanged(const QModelIndex& current, const QModelIndex& previous)
{
    // The chosen button belongs to the row that was current. If it stayed, Return could give the
    // same answer to another person.
    m_delegate->setFocusedAnswer({});
    AddressBookView::currentChanged(current, previous);
}
