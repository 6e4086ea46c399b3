// The pages and dialogs of persons, friends and groups, and the notice of a friend request.

#include "common/navigation.h"
#include "common/wqconnectmanager.h"
#include "tools/plaintext.h"
#include "ui/AddressBookUI/treeitem.h"
#include "ui/CommonUI/wqdialogmanager.h"
#include "ui/CustomUI/wqnotifywgt.h"
#include "ui/MainUI/mainpanelwgt.h"
#include "ui/PopupUI/addfriendreqwgt.h"
#include "ui/PopupUI/personinfoedit.h"
#include "ui/PopupUI/personinfoview.h"
#include "ui/PopupUI/searchfriendwgt.h"
#include "ui_mainpanelwgt.h"

using Hub = WqConnectManager;

namespace {

void showModal(MoveWidget* dialog, const QString& title)
{
    WqDialogManager::Instance()->createDialog(dialog, title, true);
}

void slot_showPersonInfoView(int kind, const WqUserPointer& person)
{
    if (!person) {
        return;
    }
    auto* const card = new PersonInfoView(static_cast<PersonInfoView::PersonInfoType>(kind));
    card->setPersonInfo(*person);
    showModal(card, person->getType() == ItemType::Device ? MainPanelWgt::tr("Device Info")
                                                          : MainPanelWgt::tr("Person Info"));
}

void slot_showNewFriendTip(const WqReqFriendPtr& request)
{
    if (!request) {
        return;
    }
    WqNotifyInfo notice;
    notice.notifyType = NotifyType_FriendRequest;
    notice.headPath = request->getLocalPath();
    notice.title = MainPanelWgt::tr("Add friend request");
    notice.text = isolated(request->getName()) + MainPanelWgt::tr(" is asking for to be your friend");
    WqNotifyWgt::instance()->showBottomTip(notice);
}

} // namespace

void MainPanelWgt::connectContacts()
{
    using namespace Navigation;
    Hub* const hub = Hub::Instance();
    connect(hub, &Hub::sig_showGroupDetailInfo, this, [this, hub](const WqGroupPtr& group) {
        ui->page_child_addressbook->setGroupInfo(group);
        emit hub->sig_ctrlJumpPage(ContactsTab, ContactList, GroupPage);
    });
    connect(hub, &Hub::sig_showPersonDetailInfo, this, [this, hub](const WqUserPointer& person) {
        ui->page_child_addressbook->setPersonInfo(person);
        emit hub->sig_ctrlJumpPage(ContactsTab, ContactList, PersonPage);
    });
    connect(hub, &Hub::sig_showPersonInfoView, this, &slot_showPersonInfoView);
    connect(hub, &Hub::sig_showPersonInfoEdit, this, [] { showModal(new PersonInfoEdit, tr("Edit Info")); });
    connect(hub, &Hub::sig_showSearchFriendWgt, this, [] { showModal(new SearchFriendWgt, tr("Add Friend")); });
    connect(hub, &Hub::sig_showAddFriendReqWgt, this,
            [](const WqReqFriend& request) { showModal(new AddFriendReqWgt(request), tr("Add Friend Request")); });
    connect(hub, &Hub::sig_onOtherReq, this, &slot_showNewFriendTip);
}
