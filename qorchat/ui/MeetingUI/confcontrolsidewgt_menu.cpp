// The panel's menu, and the order of the participants.

#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "dataDef/conferencevalues.h"
#include "logic/wqconfctrl.h"
#include "ui/CustomUI/wqmsgtip.h"
#include "ui/CustomUI/wqpopupmenu.h"
#include "ui/MeetingUI/confcontrollistview.h"
#include "ui/MeetingUI/confcontrolsidewgt.h"
#include "ui/MeetingUI/meetingparts.h"

#include <QStackedWidget>

using namespace MeetingParts;

void ConfControlSideWgt::showMenu()
{
    WqPopUpMenu* menu = WqPopUpMenu::forOnce(this);
    // Without a row of the user's own, his role is unknown and the host's entries are left out.
    if (const WqUserPointer me = m_list->getMyConfInfo(); me && !appContext()->disableFeaturesAdapterMtgSdk()) {
        addHostEntries(menu, *me);
    }
    // A layout set by the server offers no automatic order. The entry for sorting by hand stays,
    // and beginSorting then tells why it can't be done.
    if (const WqConfLayout layout = currentLayout(); !isSetByServer(layout)) {
        const bool isOn = layout.autoSortByActive;
        // The entry names the change, not the state. The click sets the opposite of what held when
        // the menu was built, so it does what its text says even if the layout has changed since.
        menu->addAction(isOn ? tr("not auto sort by active") : tr("auto sort by active"), this,
                        [isOn] { changeLayout([isOn](WqConfLayout& changed) { changed.autoSortByActive = !isOn; }); });
    }
    menu->addAction(tr("sort"), this, &ConfControlSideWgt::beginSorting);
    const QPoint corner = m_menuButton->mapToGlobal(m_menuButton->rect().bottomRight());
    // Aligns the menu's right edge with the button's: with the corner at (900, 100) and a menu 200
    // wide, it opens at (700, 104). The size hint is used because the menu has not been shown yet.
    menu->popup(corner + QPoint(-menu->sizeHint().width(), 4));
}

void ConfControlSideWgt::addHostEntries(QMenu* menu, const WqPerson& me)
{
    auto* meetings = WqConfCtrl::Instance();
    const WqConference conference = currentConference();
    // An owner who is neither host nor cohost gets this entry alone, because of the return below.
    if (me.getId() == conference.getOwnerId() && !me.getIsHost()) {
        menu->addAction(tr("set host by myself"), this,
                        [meetings] { meetings->reqSetHost(meetings->getDeviceId(), false); });
    }
    if (!me.getIsHost() && !me.getIsCohost()) {
        return;
    }
    const bool isLocked = conference.getIsLocked();
    menu->addAction(isLocked ? tr("unlock conference") : tr("lock conference"), this,
                    [meetings, isLocked] { meetings->reqLockConference(!isLocked); });

    auto* modes = new WqPopUpMenu(menu);
    modes->setMenuType(NoArrow);
    modes->setTitle(tr("modify invitation mode"));
    menu->addMenu(modes);
    for (const QString mode :
         {InviteMode::OPEN_TO_GUESTS, InviteMode::OWNER_INVITES, InviteMode::PARTICIPANTS_INVITE}) {
        // A copy that only supplies the text for this mode; the conference itself stays as it is.
        WqConference changed = conference;
        changed.setInviteMode(mode);
        QAction* entry = modes->addAction(changed.getInviteModeStr(), this, [meetings, id = conference.getId(), mode] {
            emit meetings->sig_changeInviteMode(id, mode);
        });
        entry->setCheckable(true);
        entry->setChecked(mode == conference.getInviteMode());
    }
}

void ConfControlSideWgt::beginSorting()
{
    if (isSetByServer(currentLayout())) {
        tip(tr("The server has already set the layout, can not sort now"));
        return;
    }
    m_sortList->clearPerson();
    // The sort page works on its own list, so the main one keeps its order until saveOrder.
    m_sortList->addPersons(m_list->getPersonList());
    m_pages->setCurrentIndex(1);
}

void ConfControlSideWgt::endSorting()
{
    m_pages->setCurrentIndex(0);
    m_sortList->clearPerson();
}

void ConfControlSideWgt::saveOrder(const QStringList& deviceIds)
{
    // Stored before the list is sorted, as sortPerson is not handed the order.
    WqConfCtrl::Instance()->saveSortIndexConfig(deviceIds);
    m_list->sortPerson();
    emit sig_onConfMemberSortChange();
}

/// Who speaks without being seen comes first.
void ConfControlSideWgt::sortBySpeaker(const QString& deviceId)
{
    if (!currentLayout().autoSortByActive || WqConfCtrl::Instance()->checkDeviceInLayout(deviceId)) {
        return;
    }
    // With rows A, B, C and C speaking, the order becomes C, A, B. A device without a row is not
    // found by removeOne, and nothing is saved.
    if (QStringList order = deviceIdsOf(m_list->getPersonList()); order.removeOne(deviceId)) {
        saveOrder(QStringList(deviceId) + order);
    }
}
