/*
 * Carries out what the user does with the group on display: renaming, notice, members, owner,
 * settings, leaving and scheduling. The methods check isReady() before they open a dialog or send
 * something. Dialogs can outlast the display of their group, so they keep its id and fetch the
 * group again when the user accepts. pick() is the common path of the member pickers; there an
 * OwnRequest ties the service's answer to the dialog, and endWith() closes the dialog or gives it
 * back.
 */
#include "ui/AddressBookUI/groupactions.h"

#include "common/ownrequest.h"
#include "common/requesttags.h"
#include "common/wqappcontext.h"
#include "common/wqconfigmgr.h"
#include "common/wqconnectmanager.h"
#include "common/wqdatatmanager.h"
#include "logic/wqconfctrl.h"
#include "tools/plaintext.h"
#include "ui/AddressBookUI/contactactions.h"
#include "ui/CommonUI/wqdialogmanager.h"
#include "ui/PopupUI/groupannouncementwgt.h"
#include "ui/ScheduleUI/createconferencewgt.h"
#include "ui/SelectPersonUI/personpicker.h"
#include "ui/SelectPersonUI/selectpersonwgt.h"

#include <QCoreApplication>
#include <QLineEdit>

using Hub = WqConnectManager;

namespace {

struct Texts
{
    Q_DECLARE_TR_FUNCTIONS(PageGroupInfo)
};

constexpr int MAX_MEMBERS = 500;
// These two words are sent to the service and compared with the group's invitation type, so they
// must stay exactly as they are.
const QString BY_OWNER = "owner";
const QString BY_ALL = "all";

bool isOwned(const WqGroup& group)
{
    return group.getOwner() == appContext()->currentUserID();
}

/// The dialog stays open until the service has taken what it sent.
template<class Dialog>
void endWith(const OwnRequest* request, Dialog* dialog)
{
    QObject::connect(request, &OwnRequest::sig_done, dialog, &QWidget::close);
    QObject::connect(request, &OwnRequest::sig_refused, dialog, &Dialog::giveBack);
    QObject::connect(request, &OwnRequest::sig_lost, dialog, &Dialog::giveBack);
}

} // namespace

GroupActions::GroupActions(QObject* parent)
    : QObject(parent)
    , m_renaming(new OwnRequest(this))
{
    // Refused or lost, the rename is reported in the same way. Success has no signal here;
    // isRenamed() recognises it by the group's name.
    connect(m_renaming, &OwnRequest::sig_refused, this, &GroupActions::sig_notRenamed);
    connect(m_renaming, &OwnRequest::sig_lost, this, &GroupActions::sig_notRenamed);
    // Queued, so the slot runs from the event loop and not inside the code that emits the signal.
    connect(WqConfCtrl::Instance(), &WqConfCtrl::sig_onConfRoomAvaliableForGroupCreate, this,
            &GroupActions::slot_onConfRoomAvaliableForGroupCreate, Qt::QueuedConnection);
}

bool GroupActions::isOwner() const
{
    return m_group && isOwned(*m_group);
}

bool GroupActions::isInviteByOwner() const
{
    return m_group && m_group->getInvitationType() == BY_OWNER;
}

bool GroupActions::isReady() const
{
    // The group is checked first, so without one no toast about the connection appears. The other
    // methods rely on this call before they dereference m_group.
    return m_group && ContactActions::isConnected();
}

bool GroupActions::rename(QLineEdit* editor)
{
    const QString name = editor->text();
    const bool isTyped = editor->isModified(); // The editor itself cuts a longer name off.
    // isOwner() comes first because it is false without a group, which keeps the null pointer from
    // getName(). A name made of blanks only is refused as well.
    if (!isOwner() || !isTyped || name == m_group->getName() || name.simplified().isEmpty()) {
        return false;
    }
    // Read-only doubles as the mark of a rename under way, so a second call sends nothing. The
    // result is true all the same, as it is without a connection: it tells that there is a new
    // name, not that it was sent.
    if (!editor->isReadOnly() && isReady()) {
        editor->setReadOnly(true);
        emit Hub::Instance()->sig_groupChangeName(m_group->getId(), name, m_renaming->begin());
    }
    return true;
}

bool GroupActions::isRenamed(const QLineEdit* editor) const
{
    // The typed text passes through asName() before it is compared, whereas rename() sends it just
    // as typed.
    return editor->isReadOnly() && m_group && asName(editor->text()) == m_group->getName();
}

void GroupActions::editNotice()
{
    if (!isReady()) {
        return;
    }
    auto* const editor = new GroupAnnouncementWgt;
    editor->setAnnouncement(m_group->getannouncement(), !isOwner());
    // As a child of the editor, the request goes away together with it.
    auto* const own = new OwnRequest(editor);
    connect(editor, &GroupAnnouncementWgt::sig_Accept, this, [editor, own, id = m_group->getId()](const QString& text) {
        const WqGroupPtr group = appContext()->getGroupByID(id); // Another one may be shown by now.
        // The editor closes at once if the group is gone, the user no longer owns it, or the text
        // is unchanged. Otherwise it stays open until endWith() hears of the outcome.
        if (group && isOwned(*group) && text != group->getannouncement()) {
            emit Hub::Instance()->sig_groupPublicNotify(id, text, own->begin());
        } else {
            editor->close();
        }
    });
    endWith(own, editor);
    WqDialogManager::Instance()->createDialog(
        editor, isOwner() ? Texts::tr("Edit Group Notice") : Texts::tr("Look Group Notice"), true);
}

bool GroupActions::setInviteWay(bool byOwner)
{
    const QString way = byOwner ? BY_OWNER : BY_ALL;
    // False also when the group already has this setting, in which case nothing is sent.
    const bool sends = isReady() && m_group->getInvitationType() != way;
    if (sends) {
        emit Hub::Instance()->sig_groupInviteWay(m_group->getId(), way);
    }
    return sends;
}

bool GroupActions::setEncrypted(bool encrypted)
{
    // Unlike setInviteWay(), this sends the value without comparing it with the present one.
    const bool sends = isReady();
    if (sends) {
        emit Hub::Instance()->sig_groupChangeEncrypted(m_group->getId(), encrypted);
    }
    return sends;
}

void GroupActions::pick(SelectPersonWgt* picker, const QString& title, const Request& request)
{
    // The caller must have checked isReady(), since m_group is dereferenced below without a test.
    auto* const own = new OwnRequest(picker);
    picker->setStaysOpen(true);
    connect(picker, &SelectPersonWgt::sig_Accept, this,
            [picker, own, id = m_group->getId(), request](const QStringList& ids) {
                const WqGroupPtr group = appContext()->getGroupByID(id); // Another one may be shown by now.
                // The order matters: the request gets a group that exists and at least one id. It
                // returns whether it has sent something; if not, no answer will come to close the
                // picker, so that is done here.
                if (!group || ids.isEmpty() || !request(*group, ids, own->begin())) {
                    picker->close();
                }
            });
    endWith(own, picker);
    WqDialogManager::Instance()->createDialog(picker, title, true);
}

void GroupActions::addMembers()
{
    if (!isReady()) {
        return;
    }
    QStringList members;
    for (const WqUserPointer& member : m_group->getMembers()) {
        members.append(member->getId());
    }
    auto* const picker = new SelectPersonWgt;
    picker->setCheckLimit(MAX_MEMBERS);
    picker->setPersonData({}, false);
    // The present members go in as already checked.
    picker->setCheckedPerson(members, false);
    pick(picker, Texts::tr("Check the contacts to be added"),
         [](const WqGroup& group, const QStringList& users, unsigned int tag) {
             // Decided on the group as it is when the user accepts, because its owner or
             // invitation type may have changed while the picker was open.
             const bool mayInvite = isOwned(group) || group.getInvitationType() != BY_OWNER;
             if (mayInvite) {
                 emit Hub::Instance()->sig_groupInviteUser(group.getId(), users, tag);
             }
             return mayInvite;
         });
}

void GroupActions::pickAmongMembers(bool single, const QString& title, const Request& request)
{
    if (!isReady()) {
        return;
    }
    QList<WqAddressBookPtr> others;
    for (const WqUserPointer& member : m_group->getMembers()) {
        // The user himself is left out: he can neither remove himself here nor hand the group to
        // himself.
        if (member->getId() != appContext()->currentUserID()) {
            // A copy, because setting the type on the member itself would change the entry that
            // the group holds.
            const auto copy = WqUserPointer::create(*member);
            copy->setType("USER"); // A colleague would sort by his place in a department.
            others.append(copy);
        }
    }
    // If the user is the only member, no picker opens.
    if (!others.isEmpty()) {
        auto* const picker = new SelectPersonWgt;
        picker->setIsSingleSelected(single);
        picker->setPersonData(PersonPicker::folderOf(Texts::tr("Group Member"), others), false);
        pick(picker, title, [request](const WqGroup& group, const QStringList& users, unsigned int tag) {
            return isOwned(group) && request(group, users, tag); // Still.
        });
    }
}

void GroupActions::removeMembers()
{
    pickAmongMembers(false, Texts::tr("Check the group members to be deleted"),
                     [](const WqGroup& group, const QStringList& users, unsigned int tag) {
                         emit Hub::Instance()->sig_groupKickUser(group.getId(), users, tag);
                         return true;
                     });
}

void GroupActions::transfer()
{
    pickAmongMembers(true, Texts::tr("Give the group to group member"),
                     [](const WqGroup& group, const QStringList& users, unsigned int tag) {
                         // first() needs at least one id, and pick() never passes on an empty
                         // choice. The present owner is read from the group just fetched.
                         emit Hub::Instance()->sig_groupChangeOwner(group.getId(), group.getOwner(), users.first(),
                                                                    tag);
                         return true;
                     });
}

void GroupActions::confirm(const QString& title, const QString& text,
                           const std::function<void(const QString&)>& request)
{
    if (isReady()) {
        WqDialogManager::Instance()->ask(this, title, text, [this, id = m_group->getId(), request](int answer) {
            // The question can stay open while the display moves on, so a Yes counts only if
            // isShown() still holds for the id asked about.
            if (answer == BoxAnswer::Yes && isShown(id)) {
                request(id);
            }
        });
    }
}

void GroupActions::dismiss()
{
    confirm(Texts::tr("Make sure dissmiss this group?"),
            WqConfigMgr().haveChat() ? Texts::tr("After dissmiss the group will destory and clears the message record.")
                                     : Texts::tr("After dissmiss the group will destory."),
            [this](const QString& id) {
                // Ownership is checked only after the answer, since it may change while the
                // question is open. quit() has no such condition.
                if (isOwner()) {
                    emit Hub::Instance()->sig_groupDel(id);
                }
            });
}

void GroupActions::quit()
{
    confirm(Texts::tr("Make sure quit this group?"),
            Texts::tr("After quit will not notify other group member,and delete in your group list."),
            [](const QString& id) { emit Hub::Instance()->sig_groupLeave(id); });
}

void GroupActions::scheduleConference()
{
    if (isReady()) {
        // The rooms arrive later through a signal, so the group they are meant for is noted before
        // asking.
        schedulingFor = m_group->getId();
        CreateConferenceWgt::askForRooms(RequestTag::ROOMS_FOR_GROUP);
    }
}

void GroupActions::slot_onConfRoomAvaliableForGroupCreate(const WqConferenceRoomList& list)
{
    // A list that comes when the noted group is not the one shown opens nothing.
    if (isShown(schedulingFor)) {
        // Cleared before scheduling, so that one request leads to one window even if another list
        // follows.
        schedulingFor.clear();
        CreateConferenceWgt::schedule(CreateConferenceWgt::GroupCreate, m_group->getId(), list);
    }
}
