// The one place that ties the conference controller to the business facade.

#include "business/wqqoruiinterface.h"
#include "common/wqappcontext.h"
#include "common/wqconnectmanager.h"
#include "common/wqdatatmanager.h"
#include "confsdk_names.h"
#include "logic/wqconfctrl.h"

namespace {

using Facade = WqQorUIInterface;
using Controller = WqConfCtrl;

} // namespace

// The facade must exist already, since the connections are made to it here. Nothing undoes them,
// so a second call with the same facade would carry each request and answer twice. connectResults
// comes before connectOwnAnswers because Qt serves receivers in the order of connecting: a
// signal's relay to the windows is queued ahead of the controller's own slot.
void WqConfCtrl::setPWqQorUIInterface(WqQorUIInterface* facade)
{
    m_facade = facade;
    connectRequests();
    connectResults();
    connectRoomAnswers();
    connectServerRequests();
    connectOwnAnswers();
    // On the thread that reports.
    connect(
        facade, &Facade::sig_onNotify, facade,
        [this](const std::string& group, const std::string& type, const std::string& data) {
            // The direct connection runs this on the emitting thread, possibly beside the
            // controller's own work, and onNotify has to bear that. The connection ends with the
            // facade, but the lambda uses the controller, which must therefore live as long as the
            // facade reports.
            m_notifier.onNotify(group, type, data);
        },
        Qt::DirectConnection);
}

void WqConfCtrl::connectRequests()
{
    // The business thread carries these out.
    const auto later = [this](auto signal, auto slot) { connect(this, signal, m_facade, slot, Qt::QueuedConnection); };
    // Queued: emit returns at once, and the slot runs later on the facade's thread, in the order
    // of the emits. The arguments are copied into the event, so their types must be known to Qt's
    // meta-type system, or the call can't be queued.
    later(&Controller::sig_confRoomSearch, &Facade::slot_confRoomSearch);
    later(&Controller::sig_confRoominfo, &Facade::slot_confRoominfo);
    later(&Controller::sig_confRoomdel, &Facade::slot_confRoomdel);
    later(&Controller::sig_confRoomChangePassWord, &Facade::slot_confRoomChangePassWord);
    later(&Controller::sig_confRoomupdate, &Facade::slot_confRoomupdate);
    later(&Controller::sig_confRoomAvaliable, &Facade::slot_confRoomAvaliable);
    later(&Controller::sig_confRoomAvaliableRecurr, &Facade::slot_confRoomAvaliableRecurr);
    // Also carries the panel's link request for a conference in a room: slot_prepareMeetingPanel
    // emits it with LINK_FOR_PANEL.
    later(&Controller::sig_sharingConfRoomInfo, &Facade::slot_sharingConfRoomInfo);
    later(&Controller::sig_localConfRoomDetail, &Facade::slot_localConfRoomDetail);
    later(&Controller::sig_localConfRoomSearch, &Facade::slot_localConfRoomSearch);
    later(&Controller::sig_confSearch, &Facade::slot_confSearch);
    later(&Controller::sig_confSearchWithLimit, &Facade::slot_confSearchWithLimit);
    later(&Controller::sig_confInfo, &Facade::slot_confInfo);
    later(&Controller::sig_shortConfInfo, &Facade::slot_shortConfInfo);
    later(&Controller::sig_confCreate, &Facade::slot_confCreate);
    later(&Controller::sig_confUpdate, &Facade::slot_confUpdate);
    later(&Controller::sig_confDel, &Facade::slot_confDel);
    later(&Controller::sig_confTemplateDetail, &Facade::slot_confTemplateDetail);
    later(&Controller::sig_confTemplateCreate, &Facade::slot_confTemplateCreate);
    later(&Controller::sig_confTemplateUpdate, &Facade::slot_confTemplateUpdate);
    later(&Controller::sig_confTemplateDelete, &Facade::slot_confTemplateDelete);
    later(&Controller::sig_confTemplateSearch, &Facade::slot_confTemplateSearch);
    // One signal both starts and stops cloud recording; its flag tells which.
    later(&Controller::sig_confPrerecord, &Facade::slot_confPrerecord);
    later(&Controller::sig_confSyncdata, &Facade::slot_confSyncdata);
    later(&Controller::sig_confSigning, &Facade::slot_confSigning);
    later(&Controller::sig_confRolling, &Facade::slot_confRolling);
    later(&Controller::sig_confDisconnectparticipant, &Facade::slot_confDisconnectparticipant);
    later(&Controller::sig_confExtend, &Facade::slot_confExtend);
    // The signal is overloaded, and a generic lambda can't deduce which version is meant, so the
    // signature is spelled out.
    later(qOverload<qlonglong, qlonglong, QString>(&Controller::sig_confCalendarPreview),
          &Facade::slot_confCalendarPreview);
    later(&Controller::sig_confControlJoin, &Facade::slot_ConfControljoin);
    later(&Controller::sig_confControlterminate, &Facade::slot_ConfControlterminate);
    later(&Controller::sig_confControlTurnAsController, &Facade::slot_ConfControlTurnAsController);
    later(&Controller::sig_confControlAddParticipant, &Facade::slot_ConfControlAddParticipant);
    // Emitted by reqEndpoints; the answer comes back through connectOwnAnswers to
    // slot_onEndpoints.
    later(&Controller::sig_endpoints, &Facade::slot_endpoints);
    later(&Controller::sig_ConfControlRefuse, &Facade::slot_refuseJoin);
    later(&Controller::sig_confControlhandup, &Facade::slot_ConfControlhandup);
    later(&Controller::sig_confControlcontentshare, &Facade::slot_ConfControlcontentshare);

    // These only hand a command on, and must not wait behind others.
    const auto atOnce = [this](auto signal, auto slot) { connect(this, signal, m_facade, slot, Qt::DirectConnection); };
    // Direct: the slot runs on the emitting thread before emit returns, so it can overtake
    // requests queued above. After a raised hand and then a mute, the mute has been handed on
    // while the hand may still wait. Requests that must keep their order belong in the same group.
    atOnce(&Controller::sig_confControlMuteaudio_local, &Facade::slot_ConfControlMuteaudio_local);
    atOnce(&Controller::sig_confControlmuteaudio, &Facade::slot_ConfControlmuteaudio);
    atOnce(&Controller::sig_confControlmuteAll, &Facade::slot_ConfControlmuteAll);
    atOnce(&Controller::sig_confControlAdminAllowUnmute, &Facade::slot_confControlAdminAllowUnmute);
    atOnce(&Controller::sig_confControlmutevideo, &Facade::slot_ConfControlmutevideo);
    atOnce(&Controller::sig_confControlauthority, &Facade::slot_ConfControlauthority);
    atOnce(&Controller::sig_confControlMakeHost, &Facade::slot_confControlMakeHost);
    // For one device reqSetHost emits either this or sig_confControlMakeHost, so moving just one
    // of them to the queued group could reverse a quick change.
    atOnce(&Controller::sig_confControlReclaimhost, &Facade::slot_confControlReclaimhost);
    atOnce(&Controller::sig_confControlMakeCohost, &Facade::slot_confControlMakeCohost);
    atOnce(&Controller::sig_confControllockmeeting, &Facade::slot_confControllockmeeting);
    atOnce(&Controller::sig_confControlendmeeting, &Facade::slot_confControlendmeeting);
    atOnce(&Controller::sig_confControlleavemeeting, &Facade::slot_confControlleavemeeting);
    atOnce(&Controller::sig_changeInviteMode, &Facade::slot_changeInviteMode);
}

// What both call alike.
#define RELAY(name) connect(m_facade, &Facade::name, this, &Controller::name, Qt::QueuedConnection)

void WqConfCtrl::connectResults()
{
    // Signal is tied to signal: what the facade emits is queued to the controller's thread and
    // sent on under the same name, so windows need to know only the controller. A name must be a
    // signal of both classes, with fitting parameters and no overloads, or the line doesn't
    // compile.
    RELAY(sig_onConfRequestEnded);
    RELAY(sig_onConfRoomSearch);
    RELAY(sig_onConfRoomdel);
    RELAY(sig_onConfRoomAvaliable);
    RELAY(sig_onConfRoomAvaliableForCreate);
    RELAY(sig_onConfRoomAvaliableForGroupCreate);
    RELAY(sig_onConfRoomAvaliableForTemplateCreate);
    RELAY(sig_onConfRoomAvaliableForPlaceCreate);
    RELAY(sig_onmeetingroomAuthChange);
    RELAY(sig_onMeetingRoomChange);
    RELAY(sig_onlocalConfRoomDetail);
    RELAY(sig_onlocalConfRoomSearch);
    RELAY(sig_onConfPlaceCreateNotify);
    RELAY(sig_onConfPlaceUpdateNotify);
    RELAY(sig_onConfPlaceDelNotify);
    RELAY(sig_onConfSearch);
    RELAY(sig_onConfSearchMore);
    RELAY(sig_onConfSearchFailed);
    RELAY(sig_onConfSearchNoMore);
    RELAY(sig_onReqConfHistList);
    RELAY(sig_onConfCalendarPreview);
    RELAY(sig_onConfInfo);
    RELAY(sig_onHistConfInfo);
    RELAY(sig_onConfInfoToEdit);
    RELAY(sig_onConfInfoToRecurEdit);
    RELAY(sig_onConfInfoToRecurBatEdit);
    RELAY(sig_onShortConfInfo);
    RELAY(sig_onConfInfoToDel);
    RELAY(sig_onConfInfoToRecurDel);
    RELAY(sig_onConfInfoToRecurBatDel);
    RELAY(sig_onConfInfoForConflict);
    // Besides the windows, the controller itself listens to this relayed signal and to
    // sig_onConfSchedule, to match a booking with its announcement; see connectToItself.
    RELAY(sig_onConfCreate);
    RELAY(sig_onConfCreateFailed);
    RELAY(sig_onConfCreateConflict);
    RELAY(sig_onConfUpdate);
    RELAY(sig_onConfDel);
    RELAY(sig_onConfTemplateDetail);
    RELAY(sig_onConfTemplateSearch);
    RELAY(sig_onConfControljoin);
    RELAY(sig_onConfNeedPwd);
    RELAY(sig_onConfControlterminate);
    // Feeds the meeting panel too: connectToItself ties the relayed signal to
    // slot_onSharingConfInfoForDisp, which adds the link.
    RELAY(sig_onSharingConfInfoForDisp);
    RELAY(sig_onConfControlTurnAsController);
    RELAY(sig_onConfControlAddParticipant);
    RELAY(sig_onRefuseJoin);
    RELAY(sig_onConfControlMuteaudio_local);
    RELAY(sig_onConfControlmuteaudio);
    RELAY(sig_onConfControlmuteAll);
    RELAY(sig_onConfControlAdminAllowUnmute);
    RELAY(sig_onConfControlmutevideo);
    RELAY(sig_onConfControlauthority);
    RELAY(sig_onConfSyncdata);
    RELAY(sig_onConfControlhandup);
    RELAY(sig_onConfControlcontentshare);
    RELAY(sig_onconferenceSign);
    RELAY(sig_onconferenceSignclose);
    RELAY(sig_onconfSigning);
    RELAY(sig_onconfRolling);
    RELAY(sig_onconfDisconnectparticipant);
    RELAY(sig_onconfExtend);
    RELAY(sig_onConfExtendNotify);
    RELAY(sig_onSdkNotifyCallCanceled);
    RELAY(sig_onConfmgrLayoutChange);
    // Windows get this signal from two sources, the facade by this line and the controller's own
    // announceEndpointChange. slot_DialingSucceeded listens to the facade's signal, so the
    // controller's own notices don't reach it.
    RELAY(sig_onConfmgrEndpointChange);
    RELAY(sig_onConfmgrEndpointsRequst);
    RELAY(sig_onConfmgrParticipantRequest);
    RELAY(sig_onConfmgrParticipantChange);
    RELAY(sig_onConfmgrConferenceChange);
    RELAY(sig_activateConf);
    RELAY(sig_deActivateConf);
    RELAY(sig_onConfChange);
    RELAY(sig_onConfLaunchFailed);
    RELAY(sig_onConfLaunched);
    RELAY(sig_onConfStart);
    RELAY(sig_onConfSchedule);
    RELAY(sig_onConfTerminate);
    RELAY(sig_onConfDelNotify);
    RELAY(sig_onConfAboutToEnd);
    RELAY(sig_onConferenceInvitationPolicyChange);
    RELAY(sig_onAdvanceOptionsOk);
    RELAY(sig_startAdHOCConf);
    RELAY(sig_onSharingConfroom);
    // The names differ on the two sides, so RELAY can't write these three. A notice about a
    // template reaches the windows as the plain create, update or delete signal.
    connect(m_facade, &Facade::sig_onConfTempCreateNotify, this, &Controller::sig_onConfTemplateCreate,
            Qt::QueuedConnection);
    connect(m_facade, &Facade::sig_onConfTempUpdateNotify, this, &Controller::sig_onConfTemplateUpdate,
            Qt::QueuedConnection);
    connect(m_facade, &Facade::sig_onConfTempDelNotify, this, &Controller::sig_onConfTemplateDelete,
            Qt::QueuedConnection);
}

/// What a host, the service or the conference library asks of this device. Some of it goes on to the facade from here,
/// as if a window had asked.
void WqConfCtrl::connectServerRequests()
{
    RELAY(sig_confControlRecord);
    RELAY(sig_hostRequestStartAudio);
    RELAY(sig_hostRequestStartVideo);
    // From here to sig_confControlleavemeeting, connectRequests ties the controller's signal
    // directly to a facade slot, so the request returns to the facade on the controller's thread.
    // A facade slot that emitted the same signal in turn would start an endless round.
    RELAY(sig_confControlmuteaudio);
    RELAY(sig_confControlmuteAll);
    RELAY(sig_confControlmutevideo);
    RELAY(sig_confControlMakeHost);
    RELAY(sig_confControlMakeCohost);
    RELAY(sig_confControllockmeeting);
    RELAY(sig_confControlendmeeting);
    RELAY(sig_confControlleavemeeting);
    // This and the two after it are carried out by the controller's own slots, tied in
    // connectToItself.
    RELAY(sig_confCallH323Device);
    RELAY(sig_confHangupH323Device);
    RELAY(sig_doSdkInternalTaskInUiThread);
}

#undef RELAY

/// Pages queue an id for these, which leaves the queue with the answer also when its page has closed.
void WqConfCtrl::connectRoomAnswers()
{
    // The command is kept as a bare pointer, so it must be a constant that outlives the
    // connection. The inner lambda refers to the room of the running call, so announceAnswer has
    // to use it before it returns and mustn't store it.
    const auto announce = [this](const char* command, auto answer, auto signal) {
        connect(
            m_facade, answer, this,
            [this, command, signal](const WqConferenceRoom& room) {
                appContext()->announceAnswer(command, [&] { emit(this->*signal)(room); });
            },
            Qt::QueuedConnection);
    };
    // A refusal brings no room, hence a second helper whose signals have no argument.
    const auto announceRefusal = [this](const char* command, auto refusal, auto signal) {
        connect(
            m_facade, refusal, this,
            [this, command, signal] { appContext()->announceAnswer(command, [&] { emit(this->*signal)(); }); },
            Qt::QueuedConnection);
    };
    // Answer and refusal name the same command because either one ends the request. Without the
    // refusal's line, the id of a refused request would stay in the queue and be matched with a
    // later answer.
    announce(QORCLOUD::CONF::ROOMINFO, &Facade::sig_onConfRoominfo, &Controller::sig_onConfRoominfo);
    announceRefusal(QORCLOUD::CONF::ROOMINFO, &Facade::sig_onConfRoominfoError, &Controller::sig_onConfRoominfoError);
    announce(QORCLOUD::CONF::ROOMUPDATE, &Facade::sig_onConfRoomupdate, &Controller::sig_onConfRoomupdate);
    announceRefusal(QORCLOUD::CONF::ROOMUPDATE, &Facade::sig_onConfRoomupdateFailed,
                    &Controller::sig_onConfRoomupdateFailed);
}

/// What the controller acts on itself, after the windows have heard of it.
void WqConfCtrl::connectOwnAnswers()
{
    // Listens to the facade's signals, not to the relayed ones, and queues them so that the slots
    // run on the controller's thread.
    const auto take = [this](auto signal, auto slot) { connect(m_facade, signal, this, slot, Qt::QueuedConnection); };
    take(&Facade::sig_onEndpoints, &Controller::slot_onEndpoints);
    take(&Facade::sig_onSdkNotifyEnpointChange, &Controller::slot_onSdkNotifyEnpointChange);
    take(&Facade::sig_onConfmgrEndpointChange, &Controller::slot_DialingSucceeded);
    // Starts the chain of three steps that fills the panel; the answers for the later two arrive
    // through connectToItself.
    take(&Facade::sig_prepareMeetingPanel, &Controller::slot_prepareMeetingPanel);
    take(&Facade::sig_onSharingConfInfo, &Controller::slot_onSharingConfInfo);
    take(&Facade::sig_onSharingConfroomInfo, &Controller::slot_onSharingConfroomInfo);
    take(&Facade::sig_onSharingConfroomLink, &Controller::slot_onSharingConfroomLink);
}

/// What needs no facade, and so is connected once whichever facade comes.
void WqConfCtrl::connectToItself()
{
    // With Qt's default connection a signal emitted on the controller's own thread runs its slot
    // before emit returns, while one from another thread is queued.
    const auto own = [this](auto signal, auto slot) { connect(this, signal, this, slot); };
    own(&Controller::sig_onSharingConfInfoForDisp, &Controller::slot_onSharingConfInfoForDisp);
    own(&Controller::sig_confCallH323Device, &Controller::slot_confCallH323Device);
    own(&Controller::sig_confHangupH323Device, &Controller::slot_confHangupH323Device);
    own(&Controller::sig_doSdkInternalTaskInUiThread, &Controller::slot_doSdkInternalTaskInUiThread);
    own(&Controller::sig_activeConfWindow, &Controller::slot_activeMtgSdkConfWindow);
    // Queued even within one thread, so the emitting window goes on before the slot calls the
    // facade directly.
    connect(this, &Controller::sig_sharingConfInfo, this, &Controller::slot_sharingConfInfo, Qt::QueuedConnection);
    connect(this, &Controller::sig_onConfCreate, this, [this](const WqConference& booked) {
        // The booking's answer gives the id and its announcement gives the conference. Either may
        // come first, so each handler keeps its part and then calls showBooked.
        m_bookedId = booked.getId();
        showBooked();
    });
    connect(this, &Controller::sig_onConfSchedule, this, [this](const WqConference& announced) {
        m_announced = announced;
        showBooked();
    });

    const auto* hub = WqConnectManager::Instance();
    // Brings the answer to the request that slot_onSharingConfInfoForDisp sends through the hub,
    // for the panel's last step.
    connect(hub, &WqConnectManager::sig_onGetPrivacyurlForReport2, this, &Controller::slot_onGetPrivacyurl);
    // A break may swallow a booking's announcement, and a later one isn't to change the page.
    connect(hub, &WqConnectManager::sig_serverConnectedStatusChanged, this, [this] { m_bookedId.clear(); });
    connect(hub, &WqConnectManager::sig_onSetFriendsNote, this, &Controller::slot_onUserNameChange);
    // The loop works because both signals have the same type. The end of a friendship can change
    // the name a user is shown by, so the slot looks it up again, as after a changed note.
    for (const auto unfriended : {&WqConnectManager::sig_onDelFriends, &WqConnectManager::sig_onOtherDel}) {
        connect(hub, unfriended, this, [this](const QString& userId) { slot_onUserNameChange(userId); });
    }
}
