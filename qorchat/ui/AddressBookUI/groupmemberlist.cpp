/*
 * Turns a group's members into person tiles with the owner in front. The new content is compared
 * with what was listed last, and only a difference rebuilds the tiles, marks the owner and puts
 * the scroll position back.
 */
#include "ui/AddressBookUI/groupmemberlist.h"

#include "common/wqappcontext.h"
#include "common/wqconnectmanager.h"
#include "common/wqdatatmanager.h"
#include "ui/PopupUI/personinfoview.h"

#include <QScrollBar>

namespace {

constexpr int OWNER_ROLE = 0;
constexpr int MEMBER_ROLE = -1;

} // namespace

GroupMemberList::GroupMemberList(QWidget* parent)
    : SelectedPersonListView(parent)
{
    setObjectName("groupMemberListView");
    setIsShowDeleteBtn(false);
    connect(this, &SelectedPersonListView::sig_unCheckedPerson, this, [](const WqUserPointer& member) {
        emit WqConnectManager::Instance()->sig_showPersonInfoView(PersonInfoView::Other, member);
    });
}

void GroupMemberList::showMembers(const WqGroup& group)
{
    const QString owner = group.getOwner();
    QList<WqAddressBookPtr> tiles;
    QStringList listed{owner};
    for (const WqUserPointer& member : group.getMembers()) {
        // The app context's record is preferred to the group's own, so that the tile shows the
        // name known there.
        const WqUserPointer known = appContext()->getPersonByID(member->getId());
        const WqUserPointer person = known ? known : member;
        tiles.insert(person->getId() == owner ? 0 : tiles.size(), person);
        listed << person->getId() << person->getDisplayName();
    }
    if (std::exchange(m_listed, listed) == listed) {
        return;
    }
    const int scrolled = verticalScrollBar()->value();
    clearPerson();
    addPersons(tiles);
    // The former owner loses the mark first: if he still is the owner, the next call sets it
    // again.
    setPersonRoleInfo(std::exchange(m_markedOwner, owner), MEMBER_ROLE);
    setPersonRoleInfo(owner, OWNER_ROLE);
    // Laid out at once, because the scroll bar would cut the old value down to a range that
    // doesn't count the new tiles yet.
    doItemsLayout();
    verticalScrollBar()->setValue(scrolled);
}
