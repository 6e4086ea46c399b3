/*
 * Leads an invitation from the request to the sending. setPInviteDlg() must come first, since
 * later steps use the dialog without a check. slot_shartInvite() then asks for the conference's
 * details; when they arrive, slot_invitePeople() fills the dialog, connects its answer to invite()
 * and shows it. m_waitsForDetails is true only in between: it lets one set of details through and
 * is cleared when the dialog closes. If the request ends without details, onRequestEnded() closes
 * the dialog.
 */
#include "ui/ConferenceUI/confmemberinvitectrl.h"

#include "bringforward.h"
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "confsdk_names.h"
#include "logic/wqconfctrl.h"
#include "ui/CommonUI/wqdialogmanager.h"
#include "ui/ConferenceUI/confmemberinvite.h"
#include "ui/CustomUI/wqmsgtip.h"
#include "ui/SelectPersonUI/personpicker.h"

#include <QCoreApplication>
#include <utility>

namespace {

/// The others in the conference's chat group, as copies; nothing when there are none.
WqAddressBookOutMap groupFolder(const QString& groupId)
{
    const WqGroupPtr group = appContext()->getGroupByID(groupId);
    if (!group) {
        return {};
    }
    QList<WqAddressBookPtr> others;
    for (const WqUserPointer& member : group->getMembers()) {
        if (member->getId() != appContext()->currentUserID()) {
            // The sort key is set on a copy, so the group's own member stays as it is.
            const auto copy = WqUserPointer::create(*member);
            // The id separates people of the same name: "Ann17" comes before "Ann23".
            copy->setOrder(copy->getName() + copy->getId());
            others.append(copy);
        }
    }
    // An empty map, not an empty folder, makes setPersonData() offer all contacts instead.
    return others.isEmpty() ? WqAddressBookOutMap()
                            : PersonPicker::folderOf(ConfMemberInviteCtrl::tr("Group Member"), others);
}

void invite(const QString& conferenceId, const WqUserList& persons, WqConference::NotifyType notify)
{
    if (persons.isEmpty()) {
        WqMsgTip::instance()->addMsgTip(
            QCoreApplication::translate("ConferenceMainWgt", "The number of invitees cannot be 0"));
    } else {
        emit WqConfCtrl::Instance()->sig_confControlAddParticipant(conferenceId, persons, notify);
    }
}

} // namespace

ConfMemberInviteCtrl::ConfMemberInviteCtrl(QObject* parent)
    : QObject(parent)
{
    const auto* meetings = WqConfCtrl::Instance();
    connect(meetings, &WqConfCtrl::sig_invitePeople, this, &ConfMemberInviteCtrl::slot_invitePeople);
    connect(meetings, &WqConfCtrl::sig_onConfRequestEnded, this, &ConfMemberInviteCtrl::onRequestEnded);
}

ConfMemberInviteCtrl::~ConfMemberInviteCtrl()
{
    // The dialog deletes itself on closing; the QPointer is null by then, and deleting null does
    // nothing.
    delete m_pInviteDlg;
}

void ConfMemberInviteCtrl::setPInviteDlg(ConfMemberInvite* dialog)
{
    m_pInviteDlg = dialog;
    connect(WqConfCtrl::Instance(), &WqConfCtrl::sig_onCallEnd, dialog, &QWidget::close, Qt::QueuedConnection);
    // Details that arrive after the dialog was closed are then ignored, and the null pointer isn't
    // used.
    connect(dialog, &ConfMemberInvite::sig_close, this, [this] { m_waitsForDetails = false; });
}

void ConfMemberInviteCtrl::goOn()
{
    if (m_pInviteDlg && m_pInviteDlg->isVisible()) {
        bringForward(m_pInviteDlg);
    }
}

void ConfMemberInviteCtrl::slot_shartInvite()
{
    // Both marks are set before the request goes out, so that even an immediate answer finds them.
    m_waitsForDetails = true;
    appContext()->setInviteAfterConfInfo(true);
    emit WqConfCtrl::Instance()->sig_confInfo(appContext()->getCurConf().getId(), {});
}

/// Without the details there is no dialog, and the next click tries again.
void ConfMemberInviteCtrl::onRequestEnded(const QString& command)
{
    // Once slot_invitePeople() has taken the details, the first mark is false and the dialog
    // stays. While the mark in the context is still set, the dialog goes on waiting.
    if (m_waitsForDetails && command == QORCLOUD::CONF::INFO && !appContext()->getInviteAfterConfInfo()) {
        m_pInviteDlg->close();
    }
}

void ConfMemberInviteCtrl::slot_startMtgSdkInvite()
{
    if (m_pInviteDlg) {
        WqDialogManager::Instance()->createDialog(
            m_pInviteDlg, QCoreApplication::translate("ConferenceMainWgt", "Invite selected contacts"), false, true);
    }
}

void ConfMemberInviteCtrl::slot_invitePeople(const WqConference& info)
{
    // Reads and clears the mark in one step. Details that weren't asked for here are dropped, and
    // a repeated answer can't add the members twice or connect sig_Accept again.
    if (!std::exchange(m_waitsForDetails, false)) {
        return;
    }
    const WqUserList members = mergeParticipants(info.getParticipants(), info.getEndpoints());
    // In a webinar only the participants count. With 40 of them and 5 other connected endpoints,
    // the count is 40 there and 45 elsewhere.
    const int count = info.getEnableWebinar() ? info.getParticipants().size() : members.size();
    if (!ConfMemberInvite::hasRoom(count, appContext()->getCurConf())) {
        m_pInviteDlg->close();
        ConfMemberInvite::showErrorTip(tr("The number of invitations reached the maximum"));
        return;
    }
    m_pInviteDlg->setParticipants(info.getParticipants());
    m_pInviteDlg->setPersonData(groupFolder(info.getAssociateGroupId()));
    m_pInviteDlg->initSelectedPersons(members);
    connect(m_pInviteDlg, &ConfMemberInvite::sig_Accept, this,
            [id = info.getId()](const WqUserList& persons, WqConference::NotifyType notify) {
                invite(id, persons, notify);
            });
    slot_startMtgSdkInvite();
}

WqUserList ConfMemberInviteCtrl::mergeParticipants(const WqUserList& participants, const WqUserList& endpoints)
{
    // The map keeps one entry for each id, and the result is ordered by id. A connected endpoint
    // replaces the participant with the same id. Participants 3 and 1 with endpoints 3 (connected)
    // and 4 (not) give 1 and 3, the latter as the endpoint has it.
    QMap<QString, WqPerson> members;
    for (const WqPerson& person : participants) {
        members.insert(person.getId(), person);
    }
    for (const WqPerson& person : endpoints) {
        if (person.getConnection()) {
            members.insert(person.getId(), person);
        }
    }
    for (WqPerson& member : members) {
        const auto known = appContext()->getPersonByID(member.getId());
        // Without a name given by the user, the member keeps what the conference sent.
        if (known && !known->getRemarkName().isEmpty()) {
            member.setRemarkName(known->getRemarkName());
        }
    }
    return members.values();
}

void ConfMemberInviteCtrl::slot_onConferenceInvitationPolicyChange(const WqConference& info)
{
    WqUserList participants;
    for (const WqPerson& person : info.getParticipants()) {
        const auto known = appContext()->getPersonByID(person.getId());
        // Somebody the directory doesn't know is kept as the conference describes him, so nobody
        // drops out of the list.
        participants.append(known ? *known : person);
    }
    appContext()->changeCurConf([&](WqConference& current) { current.setParticipants(participants); });
}
