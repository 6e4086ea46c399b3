#include "ui/AddressBookUI/newfriendreqlistview.h"

#include "common/wqappcontext.h"
#include "common/wqconnectmanager.h"
#include "common/wqdatatmanager.h"
#include "ui/AddressBookUI/treemodel.h"
#include "ui/AddressBookUI/treeviewitemdelegate.h"
#include "ui/CustomUI/wqpopupmenu.h"
#include "ui/PopupUI/personinfoview.h"

using Hub = WqConnectManager;

NewFriendReqListView::NewFriendReqListView(QWidget* parent)
    : AddressBookView(parent)
{
    auto* const delegate = new TreeViewItemDelegate(this);
    delegate->setView(this);
    setItemDelegate(delegate);
    setEmptyText(tr("No friend requests"));

    const Hub* const hub = Hub::Instance();
    connect(delegate, &TreeViewItemDelegate::sig_itemApplyAddFriend, hub, &Hub::sig_answerAddMe);
    connect(delegate, &TreeViewItemDelegate::sig_itemLeftBtnClicked, this, &NewFriendReqListView::activate);
    connect(delegate, &TreeViewItemDelegate::sig_itemRightBtnClicked, this,
            &NewFriendReqListView::slot_itemRightBtnClicked);
    connect(hub, &Hub::sig_onOtherReq, this, [this](const WqReqFriendPtr& request) {
        m_model->addData(request);
        announce();
    });
    connect(hub, &Hub::sig_onDelRequest, this, [this](const QString& applicationId) {
        m_model->removeNewFriendData(applicationId);
        announce();
    });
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

void NewFriendReqListView::announce()
{
    emit Hub::Instance()->sig_updateNewFriendRedPoint(m_model->hasUnProcessNewFriendReq());
    emit sig_updateClearBtn(m_model->getNewFriendDataCount() > 0);
}

void NewFriendReqListView::clearAll()
{
    for (const WqAddressBookPtr& request : m_model->getAllNewFriendReqData()) {
        emit Hub::Instance()->sig_delRequest(TreeItem(request).getApplicationId());
    }
}

void NewFriendReqListView::activate(const QModelIndex& index)
{
    const TreeItem* const request = m_model->getItem(index);
    WqUserPointer person = appContext()->getPersonByID(request->getId());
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
    WqPopUpMenu* const menu = newMenu();
    menu->addAction(tr("Delete"),
                    [id = m_model->getItem(index)->getApplicationId()] { emit Hub::Instance()->sig_delRequest(id); });
    popUp(menu, index);
}
