// The panel follows what is reported of the current conference.

#include "logic/wqconfctrl.h"
#include "ui/MeetingUI/confcontrollistview.h"
#include "ui/MeetingUI/confcontrolsidewgt.h"
#include "ui/MeetingUI/meetingparts.h"

using namespace MeetingParts;

namespace {

using Model = ConfControlListModel;

/// The operations that set one flag of a row, and where the new value stands.
struct FlagChange
{
    // Several names can share one entry because the new value is read from the person and not from
    // the name: mute and unmute lead to the same getter.
    QStringList operations;
    Model::Role role;
    bool (*value)(const WqPerson&);
};

// Turns a getter known at compile time into a plain function, whose address fits
// FlagChange::value. The getter must be const, since the person is.
template<auto Get>
bool read(const WqPerson& person)
{
    return (person.*Get)();
}

// FLAG_CHANGES copies these lists while it is initialised, so they must stay above it in this
// file.
const QStringList LOCAL_MUTE{"confmgr_endpoint_local_mute", "confmgr_endpoint_local_unmute"};
const QStringList ADMIN_MUTE{"confmgr_endpoint_admin_mute", "confmgr_endpoint_admin_unmute"};

// An operation may stand in more than one entry. "confmgr_endpoint_local_mute" is in the first
// two, so it updates both the local and the admin flag, while "confmgr_endpoint_admin_mute" is in
// the second alone.
const FlagChange FLAG_CHANGES[] = {
    {LOCAL_MUTE, Model::Role_LocalMuteAudio, read<&WqPerson::getLocalMuteAudio>},
    {LOCAL_MUTE + ADMIN_MUTE, Model::Role_AdminMuteAudio, read<&WqPerson::getAdminMuteAudio>},
    {{"confmgr_endpoint_audio_mute", "confmgr_endpoint_audio_unmute"},
     Model::Role_AudioMute,
     read<&WqPerson::getAudioMute>},
    {{"confmgr_endpoint_video_mute", "confmgr_endpoint_video_unmute"},
     Model::Role_VideoMute,
     read<&WqPerson::getVideoMute>},
    {{"confmgr_endpoint_change_microphone"}, Model::Role_HaveMicphone, read<&WqPerson::getHaveMicphone>},
    {{"confmgr_endpoint_change_camera"}, Model::Role_HaveCamera, read<&WqPerson::getHaveCamera>},
    {{"confmgr_endpoint_handup", "confmgr_endpoint_handup_cancel"}, Model::Role_HandUp, read<&WqPerson::getIsHandUp>},
    {{"confmgr_participant_update_host"}, Model::Role_Host, read<&WqPerson::getIsHost>},
    {{"confmgr_participant_update_cohost"}, Model::Role_Cohost, read<&WqPerson::getIsCohost>},
};

bool isCurrent(const QString& conferenceId)
{
    // Asked anew for each report, so that one which arrives late from an earlier conference is
    // dropped.
    return conferenceId == currentConference().getId();
}

/// For the host, or to be let in: his id in the meeting service is negative until then.
bool waits(const WqPerson& person)
{
    // "-17" waits; "17" does not, and neither does an empty id.
    return person.getExternalGuid().startsWith('-');
}

} // namespace

// Call it once for a panel: a second call would double the connections, and each report would be
// handled twice.
void ConfControlSideWgt::connectConference()
{
    using Panel = ConfControlSideWgt;
    const auto* meetings = WqConfCtrl::Instance();
    connect(meetings, &WqConfCtrl::sig_onEndpoints, this, &Panel::slot_onEndpoints);
    connect(meetings, &WqConfCtrl::sig_onConfmgrEndpointChange, this, &Panel::slot_onConfmgrEndpointChange);
    // This signal and the next skip slot_onConfmgrEndpointChange, so takeFlags has to check the
    // conference itself.
    connect(meetings, &WqConfCtrl::sig_onConfmgrEndpointsRequst, this, &Panel::takeFlags);
    connect(meetings, &WqConfCtrl::sig_onConfmgrParticipantChange, this, &Panel::takeFlags);
    connect(meetings, &WqConfCtrl::sig_onConfmgrConferenceChange, this, &Panel::slot_onconfmgrConferenceChange);
    connect(meetings, &WqConfCtrl::sig_onConfmgrLayoutChange, this, &Panel::slot_onConfmgrLayoutChange);
    connect(meetings, &WqConfCtrl::sig_onActiveUserChange, this, &Panel::sortBySpeaker);
    connect(meetings, &WqConfCtrl::sig_onUserNameChange, m_list, &ConfControlListView::updateData);
    connect(meetings, &WqConfCtrl::sig_onConfControlcontentshare, this,
            [this](const QString&, int result) { emit sig_onReqContentShare(result); });
}

void ConfControlSideWgt::reqConfEndPoints(const QString& confId)
{
    // Cleared with the request and not with the answer: what is reported in between may be newer
    // than the list, so slot_onEndpoints lays it over the new rows.
    m_reported.clear();
    WqConfCtrl::Instance()->reqEndpoints(confId, WqConfCtrl::ENDPOINTS_FOR_LIST);
}

void ConfControlSideWgt::slot_onEndpoints(const WqConfChange& confchange, const WqUserList& endpoints)
{
    if (!isCurrent(confchange.getConfId())) {
        return;
    }
    changeConference([&confchange](WqConference& conference) {
        conference.setAllowUnmute(confchange.getAllowUnmute());
        conference.setMuteAll(confchange.getMuteAll());
    });
    slot_updateMuteAllBtnState();
    WqUserList present;
    // Those who still wait get no row; takeJoinOrLeave keeps to the same rule.
    std::remove_copy_if(endpoints.begin(), endpoints.end(), std::back_inserter(present), waits);
    m_list->clearPerson();
    m_list->addPersons(present);
    // If somebody was muted after the request but the list still has him unmuted, his row is put
    // right here. This must follow addPersons, which brings the older values. The entries are
    // kept, so a further list gets them too.
    for (auto device = m_reported.cbegin(); device != m_reported.cend(); ++device) {
        for (auto flag = device->cbegin(); flag != device->cend(); ++flag) {
            m_list->updatePersonFlag(device.key(), flag.key(), flag.value());
        }
    }
    emit sig_onConfMemberInCountChange();
}

void ConfControlSideWgt::slot_onConfmgrEndpointChange(const WqConfChange& changeinfo)
{
    if (!isCurrent(changeinfo.getConfId())) {
        return;
    }
    const QString operation = changeinfo.getOperation();
    // A leave enters this branch as well, with joins being false.
    if (const bool joins = operation == "confmgr_participant_join"; joins || operation == "confmgr_participant_leave") {
        takeJoinOrLeave(changeinfo.getPerson(), joins);
    } else if (operation == "confmgr_endpoint_mute_all" || operation == "confmgr_endpoint_unmute_all") {
        changeConference([&changeinfo](WqConference& conference) { conference.setMuteAll(changeinfo.getMuteAll()); });
        slot_updateMuteAllBtnState();
        m_list->updatePersonMuteAllFlag(changeinfo.getMuteAll());
    } else {
        // Whatever is not handled above is looked up in FLAG_CHANGES; an operation that is not
        // there changes nothing.
        takeFlags(changeinfo);
    }
}

void ConfControlSideWgt::takeJoinOrLeave(const WqPerson& person, bool joins)
{
    // Flags from an earlier stay of this device must not be laid over the next list.
    m_reported.remove(person.getExternalDeviceid());
    // A join with a waiting id takes the other branch, so somebody who is sent back to wait loses
    // his row.
    if (joins && !waits(person)) {
        m_list->addPerson(WqUserPointer::create(person));
    } else {
        m_list->delPerson(WqUserPointer::create(person));
    }
    emit sig_onConfMemberInCountChange();
    if (joins && person.getExternalDeviceid() == WqConfCtrl::Instance()->getDeviceId()) {
        emit sig_onMyselfJoinConfSuccess();
    }
}

void ConfControlSideWgt::takeFlags(const WqConfChange& changeinfo)
{
    if (!isCurrent(changeinfo.getConfId())) {
        return;
    }
    const WqPerson person = changeinfo.getPerson();
    // There is no break after a match, because a local mute has to reach two entries.
    for (const FlagChange& change : FLAG_CHANGES) {
        if (change.operations.contains(changeinfo.getOperation())) {
            // Remembered as well as shown: a list that is still on its way will replace the rows,
            // and the flag is then set again from here. A later report for the same device and
            // role overwrites the earlier one.
            m_reported[person.getExternalDeviceid()][change.role] = change.value(person);
            m_list->updatePersonFlag(person.getExternalDeviceid(), change.role, change.value(person));
        }
    }
}

void ConfControlSideWgt::slot_onconfmgrConferenceChange(const WqConfChange& changeinfo)
{
    if (!isCurrent(changeinfo.getConfId())) {
        return;
    }
    const QString operation = changeinfo.getOperation();
    // Both the test for the operation and the new value: the two operations differ only in their
    // names, and the "not_allow" one leaves false here.
    const bool allows = operation == "confmgr_conference_change_allow_unmute";
    if (allows || operation == "confmgr_conference_change_not_allow_unmute") {
        changeConference([allows](WqConference& conference) { conference.setAllowUnmute(allows); });
        emit sig_onUpdateMicphoneBtnState();
    } else if (operation == "confmgr_conference_change_recordstatus") {
        changeConference([&](WqConference& conference) { conference.setIsRecord(changeinfo.getRecordStatus()); });
        emit sig_onUpdateRecordStatus(changeinfo.getRecordStatus());
    } else if (operation == "confmgr_conference_change_lock") {
        changeConference([&](WqConference& conference) { conference.setIsLockd(changeinfo.getLockStatus()); });
    }
}

void ConfControlSideWgt::slot_onConfmgrLayoutChange(const QString& confId, const WqConfLayout& layoutInfo)
{
    if (isCurrent(confId)) {
        // An order that is not saved yet is dropped, since the new layout may be one set by the
        // server, for which beginSorting refuses to sort.
        endSorting();
        emit sig_onUpdateConfLayout(layoutInfo);
    }
}
