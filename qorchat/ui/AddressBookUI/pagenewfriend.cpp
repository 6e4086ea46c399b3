/*
 * Puts a Clear button and the list of friend requests on one page and lets them work together
 * through signals: the hub's requests go straight to the list's setData, a click calls its
 * clearAll, and the list itself decides when the button can be used.
 */
#include "ui/AddressBookUI/pagenewfriend.h"

#include "common/wqconnectmanager.h"
#include "ui/AddressBookUI/newfriendreqlistview.h"
#include "ui/AddressBookUI/pageparts.h"
#include "ui/CommonUI/form.h"

#include <QVBoxLayout>

PageNewFriend::PageNewFriend(QWidget* parent)
    : QWidget(parent)
{
    WqPublicBtn* const clear = Form::button("clearBtn", tr("Clear"), BtnStyle_Hollow);
    clear->setMinimumWidth(72);
    // Stays disabled until the list's sig_updateClearBtn enables it.
    clear->setEnabled(false);
    auto* const list = new NewFriendReqListView;
    list->setObjectName("listViewWgt");

    auto* const column = new QVBoxLayout(this);
    PageParts::addTitleBar(column, tr("New Friends"), {clear});
    column->addSpacing(8);
    column->addWidget(list);
    column->addSpacing(16);

    connect(WqConnectManager::Instance(), &WqConnectManager::sig_onAddressAllNewFriendReq, list,
            &NewFriendReqListView::setData);
    connect(clear, &QPushButton::clicked, list, &NewFriendReqListView::clearAll);
    connect(list, &NewFriendReqListView::sig_updateClearBtn, clear, &QWidget::setEnabled);
}
