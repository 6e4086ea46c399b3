// The menus of the tree's rows. Their entries act on ids: a row may go while its menu is open.

#include "common/wqappcontext.h"
#include "common/wqconnectmanager.h"
#include "common/wqdatatmanager.h"
#include "ui/AddressBookUI/addressbookpersontreeview.h"
#include "ui/AddressBookUI/contactmenus.h"
#include "ui/AddressBookUI/treemodel.h"
#include "ui/CommonUI/wqdialogmanager.h"
#include "ui/CustomUI/wqpopupmenu.h"

namespace {

/// An entry that opens a dialog, which files what it adds in the classification.
void addDialogEntry(QMenu* menu, const QString& text, void (WqConnectManager::*show)(QString),
                    const QString& classification)
{
    menu->addAction(text, [show, classification] {
        // Stored before the signal goes out, so the classification is in place when the dialog
        // opens. The entry holds only the signal and the id, and needs neither the row nor the
        // view.
        appContext()->setClassification(classification);
        (WqConnectManager::Instance()->*show)(classification);
    });
}

} // namespace

void AddressBookPersonTreeView::slot_itemRightBtnClicked(const QModelIndex& index)
{
    const TreeItem* const item = m_model->getItem(index);
    const QString type = item->getType();
    WqPopUpMenu* const menu = WqPopUpMenu::forOnce(this);
    // A User row gets the friend's menu outside an enterprise and the colleague's menu inside one.
    // Groups, devices and departments add no entries.
    if (type == ItemType::Root) {
        addSectionEntries(menu, item->getId());
    } else if (type == ItemType::Classification) {
        addClassificationEntries(menu, index);
    } else if (type == ItemType::User && !m_isEnterprise) {
        ContactMenus::addForFriend(menu, item->getId(), this);
    } else if (type == ItemType::User || type == ItemType::Colleague) {
        ContactMenus::addForColleague(menu, item->getId());
    }
    // Connected before the menu opens, so its closing always finds the mark to clear. The repaint
    // is needed because the mark is no data of the model.
    connect(menu, &QMenu::aboutToHide, this, [this] {
        m_menuPopUpIndex = QModelIndex();
        viewport()->update();
    });
    if (popUp(menu, index)) {
        // Set only when popUp reports success. The member is a persistent index, so it turns
        // invalid by itself if the row goes while the menu is open.
        m_menuPopUpIndex = index;
    }
}

void AddressBookPersonTreeView::addSectionEntries(QMenu* menu, const QString& id)
{
    // The section's own id goes to the dialog in place of a classification's. Sections not named
    // here add nothing.
    if (id == Section::Groups.id) {
        addDialogEntry(menu, tr("Create New Group"), &WqConnectManager::sig_showCreateGroupWgt, id);
    } else if (id == Section::Friends.id || id == Section::Favorites.id) {
        menu->addAction(m_isEnterprise ? tr("Add Favorite Classification") : tr("Add Friends Classification"),
                        [id] { slot_addClassification(id); });
    }
}

void AddressBookPersonTreeView::addClassificationEntries(QMenu* menu, const QModelIndex& index)
{
    const TreeItem* const item = m_model->getItem(index);
    const QString id = item->getId();
    const QString section = item->parent()->getId();
    // Worked out now and captured by value: when Delete is chosen the row may be gone, but the
    // request still depends on the kind.
    const bool ofGroups = section == Section::Groups.id;
    if (section == Section::Friends.id) {
        addDialogEntry(menu, tr("Add Friend"), &WqConnectManager::sig_showSearchFriendWgt, id);
    } else if (ofGroups) {
        addDialogEntry(menu, tr("Create New Group"), &WqConnectManager::sig_showCreateGroupWgt, id);
    }
    // The default classification can be neither renamed nor deleted; the members of a deleted one
    // move there.
    if (!isDefaultClassification(item->getItemData())) {
        menu->addSeparator();
        // The row is looked up by its id only when the entry is chosen, as an index from now could
        // be stale by then.
        menu->addAction(tr("Rename Classification"), this, [this, id] { startNaming(m_model->findIndex(id)); });
        menu->addAction(tr("Delete Classification"), this,
                        [this, id, ofGroups] { slot_deleteClassification(id, ofGroups); });
    }
}

void AddressBookPersonTreeView::slot_addClassification(const QString& sectionId)
{
    // Both requests carry a provisional name. The row comes with the answer, and startNaming then
    // lets the user replace it.
    if (sectionId == Section::Groups.id) {
        emit WqConnectManager::Instance()->sig_groupsetAdd(tr("Unnamed"));
    } else {
        emit WqConnectManager::Instance()->sig_addressClassfication_add(tr("Unnamed"));
    }
}

void AddressBookPersonTreeView::slot_moveGroupTo(const QString& groupId, const QString& classificationId)
{
    // The group's row stays where it is until sig_onGroupMove answers.
    emit WqConnectManager::Instance()->sig_groupSetMove(groupId, classificationId);
}

void AddressBookPersonTreeView::slot_deleteClassification(const QString& id, bool ofGroups)
{
    // Both signals have the same signature, so one pointer can hold either. The callback captures
    // it with the id and nothing of the view or the row, since the answer comes later.
    const auto request =
        ofGroups ? &WqConnectManager::sig_groupsetDel : &WqConnectManager::sig_addressClassfication_del;
    WqDialogManager::Instance()->ask(
        this, tr("Make sure delete classification?"),
        tr("selected classification will be deleted, members will move to default, you make sure?"),
        [id, request](int answer) {
            // Any other answer sends nothing. After a Yes the row still stays until the matching
            // answer removes it.
            if (answer == BoxAnswer::Yes) {
                (WqConnectManager::Instance()->*request)(id);
            }
        });
}
