// Who hears whom. A request for a window that isn't there is left unwired: its entries and buttons aren't shown then.

#include "business/wqqoruiinterface.h"
#include "common/wqconnectmanager.h"
#include "logic/upgradectrl.h"
#include "logic/wqconfctrl.h"
#include "qorchat/workmananger.h"
#include "qorchat/wqdbussendthread.h"
#include "ui/CustomUI/wqmsgtip.h"
#include "whiteboardclient/wqwhiteboardqor.h"

#include <QCoreApplication>
#include <QThread>

// Joins the hub, the facade on the business thread, the conference controller and this class.
// Requests go from the hub to the facade, and its results come back through the hub to whoever
// listens; what concerns the session, the meetings and their reminders is also taken up by slots
// of this class. The crossings between hub and facade are queued, so each side works in its own
// thread. The facade, whiteboards, business thread and upgrade controller must exist before the
// call. It may run only once, since a second run would double the connections and with them the
// calls.
void WorkMananger::connSlot()
{
    connectRequests();
    connectSession();
    connectResults();
    connectMeetings();
    connectReminders();
    connectDirectory();
}

/// From the hub to the business thread.
void WorkMananger::connectRequests()
{
    const auto* hub = WqConnectManager::Instance();
    const auto* facade = pQorUIInterface.get();
    // The signal is emitted once, by the new thread itself, so this must be connected before the
    // thread is started, or slot_startThread isn't called.
    connect(pBusinessThread, &QThread::started, facade, &WqQorUIInterface::slot_startThread);

// Builds both names from one: REQUEST(login) joins sig_login to slot_login. It serves only pairs
// of the same name; a missing member or parameters that don't fit stop the build, not the running
// program.
#define REQUEST(name)                                                                                                  \
    connect(hub, &WqConnectManager::sig_##name, facade, &WqQorUIInterface::slot_##name, Qt::QueuedConnection)
    // Signing in and out, and the program's life.
    REQUEST(login);
    REQUEST(loginByToken);
    REQUEST(loginBySALM);
    REQUEST(switchModel);
    // Software update.
    REQUEST(getUpdateInfo);
    REQUEST(getUpdateInfoBeforelogin);
    REQUEST(getUpdateMode);
    // Provisioning, privacy links and common results.
    REQUEST(getConfAdvanceOptions);
    // Contacts, classifications, directory and devices.
    REQUEST(addressClassfication);
    REQUEST(groupClassfication);
    REQUEST(groupsetAdd);
    REQUEST(groupsetDel);
    REQUEST(groupsetRename);
    REQUEST(groupSetMove);
    REQUEST(groupsetChangeOrder);
    REQUEST(addressClassfication_add);
    REQUEST(addressClassfication_del);
    REQUEST(addressClassfication_updateName);
    REQUEST(addressClassfication_move);
    REQUEST(addressClassfication_order);
    REQUEST(userSearchByPhone);
    REQUEST(userDetailIinfoByUid);
    REQUEST(addFriends);
    REQUEST(answerAddMe);
    REQUEST(delFriends);
    REQUEST(delRequest);
    REQUEST(setFriendsNote);
    REQUEST(addFavorite);
    REQUEST(delFavorite);
    REQUEST(getDepartment);
    REQUEST(getDepartmentBulk);
    REQUEST(searchDepartment);
    REQUEST(getOperationdata);
    REQUEST(getDeviceDetails);
    REQUEST(getDeviceBatch);
    // Chat groups.
    REQUEST(groupCreate);
    REQUEST(groupLeave);
    REQUEST(groupDel);
    REQUEST(groupJoin);
    REQUEST(groupInviteUser);
    REQUEST(groupKickUser);
    REQUEST(groupChangeOwner);
    REQUEST(groupChangeName);
    REQUEST(groupPublicNotify);
    REQUEST(groupChangeEncrypted);
    REQUEST(groupDetail);
    REQUEST(groupGetUserofRooms);
#undef REQUEST

    // Takes both members in full, for pairs whose names differ, as sig_loginByGuest and
    // slot_loginGuest do. It is queued like the macro's.
    const auto request = [&](auto signal, auto slot) { connect(hub, signal, facade, slot, Qt::QueuedConnection); };
    request(&WqConnectManager::sig_loginByGuest, &WqQorUIInterface::slot_loginGuest);
    request(&WqConnectManager::sig_groupInviteWay, &WqQorUIInterface::slot_groupQuivvelSetEnrollmentType);
    // These end the connection, which the whiteboards need for their last changes.
    const auto ending = [&](auto signal, auto slot) {
        // The whiteboard object is the context here, so the connection goes when it is deleted,
        // and the lambda can't run on a whiteboard that is gone.
        connect(hub, signal, pWhiteBoard.get(), [this, slot] {
            // Set before the closing begins, so that an update check ending meanwhile can't bring
            // the stage to Running: that step starts only from Starting.
            m_stage = Stage::Ending;
            // The facade's slot goes along as the callback instead of being called next, so it
            // waits for the whiteboards' closing. It is then posted to the facade's thread, as the
            // queued connections do it.
            pWhiteBoard->closeAll(
                [this, slot] { QMetaObject::invokeMethod(pQorUIInterface.get(), slot, Qt::QueuedConnection); });
        });
    };
    ending(&WqConnectManager::sig_restart, &WqQorUIInterface::slot_restart);
    // A switch of account takes the same way as a restart; both end in slot_restart.
    ending(&WqConnectManager::sig_switchAccount, &WqQorUIInterface::slot_restart);
    ending(&WqConnectManager::sig_logout, &WqQorUIInterface::slot_logout);
    ending(&WqConnectManager::sig_quit, &WqQorUIInterface::slot_quit);
    request(&WqConnectManager::sig_getPrivacyurl, &WqQorUIInterface::slot_getPrivacyurl);
}

/// From the business thread to whoever listens to the hub.
void WorkMananger::connectResults()
{
    const auto* hub = WqConnectManager::Instance();
    const auto* facade = pQorUIInterface.get();

// Joins signal to signal: the hub emits its own signal of the same name, so a window needs to know
// only the hub and not the facade. As the arguments are queued, Qt must know their types; a new
// type of our own has to be made known to its meta-type system.
#define RESULT(name)                                                                                                   \
    connect(facade, &WqQorUIInterface::sig_##name, hub, &WqConnectManager::sig_##name, Qt::QueuedConnection)
    // Signing in and out, and the program's life.
    RESULT(onMyinfoOK);
    // Windows and navigation.
    RESULT(hideLoadingIndicator);
    RESULT(cardStatus);
    // Software update.
    RESULT(onGetUpdateInfo);
    RESULT(onGetUpdateMode);
    // Provisioning, privacy links and common results.
    RESULT(onGetPrivacyurl);
    RESULT(onGetPrivacyurlForReport1);
    RESULT(onGetPrivacyurlForReport2);
    RESULT(onCommonResult);
    RESULT(onRequestEnded);
    // Avatars.
    RESULT(onAvatarOk);
    // Contacts, classifications, directory and devices.
    RESULT(onAddressAllUser);
    RESULT(onDepartmentChanged);
    RESULT(onGroupsetAdd);
    RESULT(onGroupsetDel);
    RESULT(onGroupsetRename);
    RESULT(onGroupMove);
    RESULT(onGroupsetChangeOrder);
    RESULT(onAddressClassfication_add);
    RESULT(onAddressClassfication_del);
    RESULT(onAddressClassfication_updateName);
    RESULT(onAddressClassfication_move);
    RESULT(onAddressClassfication_order);
    RESULT(onSearchUserInfo);
    RESULT(onSearchFailed);
    RESULT(onSearchUserInfoByID);
    RESULT(onAddFriends);
    RESULT(onAnswerAddMe);
    RESULT(onDelRequest);
    RESULT(onSetFriendsNote);
    RESULT(onSetFriendsNoteUpdatePY);
    RESULT(onUpdateFriendsNote);
    RESULT(onOtherReq);
    RESULT(onOtherAgree);
    RESULT(onOtherDel);
    RESULT(onAddFavorite);
    RESULT(onDelFavorite);
    RESULT(onGetDepartment);
    RESULT(onGetDepartmentUpdateTime);
    RESULT(onGetCompanyInfo);
    RESULT(onSearchDepartment);
    RESULT(onGetOperationData);
    RESULT(onGetDeviceList);
    RESULT(onGetDeviceDetails);
    RESULT(onGetDeviceBatch);
    // Chat groups.
    RESULT(onGroupCreate);
    RESULT(onGroupOKNoUsers);
    RESULT(onGroupLeave);
    RESULT(onGourpOtherQuit);
    RESULT(onGroupDel);
    RESULT(onGroupJoin);
    RESULT(onGroupInviteUser);
    RESULT(onGroupInvited);
    RESULT(onGroupKickUser);
    RESULT(onGroupKickUserSucess);
    RESULT(onGroupKickUserFailed);
    RESULT(onGroupKicked);
    RESULT(onGroupChangeOwner);
    RESULT(onGroupChangeName);
    RESULT(onGroupNameChanged);
    RESULT(onGroupPublicNotify);
    RESULT(onGroupChangeEncrypted);
    RESULT(onGroupDetail);
    RESULT(onGroupGetUserofRooms);
    RESULT(onGroupChanged);
#undef RESULT

    // Here the hub's name differs from the facade's. What the facade sends as sig_onGroupFinished
    // is heard as sig_onAddressAllGroup, so look for the hub's name when searching for listeners.
    const auto result = [&](auto from, auto to) { connect(facade, from, hub, to, Qt::QueuedConnection); };
    result(&WqQorUIInterface::sig_onGroupFinished, &WqConnectManager::sig_onAddressAllGroup);
    result(&WqQorUIInterface::sig_onReqFriends, &WqConnectManager::sig_onAddressAllNewFriendReq);
    result(&WqQorUIInterface::sig_onGroupQuivvelSetEnrollmentType, &WqConnectManager::sig_onGroupInviteWay);
    result(&WqQorUIInterface::sig_onDelPerson, &WqConnectManager::sig_onDelFriends);
    // Without a network the answer that would hide the indicator may not come, so it is hidden by
    // this signal itself.
    connect(hub, &WqConnectManager::sig_networkUnavailable, hub, &WqConnectManager::sig_hideLoadingIndicator);
}

void WorkMananger::connectSession()
{
    const auto* facade = pQorUIInterface.get();
    // Queued, as the facade's signals come from the business thread while these slots work on
    // windows, which may be touched only in the main thread.
    connect(facade, &WqQorUIInterface::sig_onLoginStatus, this, &WorkMananger::slot_onLogin, Qt::QueuedConnection);
    connect(facade, &WqQorUIInterface::sig_onLogout, this, &WorkMananger::slot_onLogout, Qt::QueuedConnection);
    connect(facade, &WqQorUIInterface::sig_onProvisioninfoOK, this, &WorkMananger::slot_onProvisioninfoOK,
            Qt::QueuedConnection);
    // No type is given, so Qt decides at each signal: it queues the call if the receiver lives in
    // another thread than the one that emits.
    connect(facade, &WqQorUIInterface::sig_onUserSearchEnded, commands(), &WqDbusSendThread::slot_onSearchUserInfo);
    connect(facade, &WqQorUIInterface::sig_onAddFriendsRefused, commands(),
            &WqDbusSendThread::slot_onAddFriendsRefused);
    // RESULT(onCommonResult) hands the same signal on to the hub, so this slot and the hub's
    // listeners both get each result.
    connect(facade, &WqQorUIInterface::sig_onCommonResult, this, &WorkMananger::slot_onCommonResult,
            Qt::QueuedConnection);
    connect(facade, &WqQorUIInterface::sig_onCommonResultMsgbox, this, &WorkMananger::slot_onCommonResultMsgbox,
            Qt::QueuedConnection);
    // Comes from Qt, when the event loop is about to be left. The hub's signal of the same name
    // below is another one and has its own slot, slot_aboutToQuit.
    connect(qApp, &QCoreApplication::aboutToQuit, this, &WorkMananger::slot_aboutToQuitTest);

    const auto* hub = WqConnectManager::Instance();
    connect(hub, &WqConnectManager::sig_checkConfRunning, this, &WorkMananger::slot_checkConfRunning);
    connect(hub, &WqConnectManager::sig_onCheckConfRunning, this, &WorkMananger::slot_onCheckConfRunning);
    connect(hub, &WqConnectManager::sig_aboutToQuit, this, &WorkMananger::slot_aboutToQuit);
    connect(hub, &WqConnectManager::sig_joinConfFromWeb, this, &WorkMananger::slot_onJoinConfFromWeb);
    connect(hub, &WqConnectManager::sig_showSetting, this, &WorkMananger::slot_showSetting);
    connect(hub, &WqConnectManager::sig_showAbout, this, &WorkMananger::slot_showAbout);
    connect(hub, &WqConnectManager::sig_showLoadingIndicator, this, &WorkMananger::slot_showLoadingIndicator);
    connect(hub, &WqConnectManager::sig_showMainWgt, this, &WorkMananger::showWindow);
    connect(hub, &WqConnectManager::sig_checkUpdate, this, &WorkMananger::slot_checkUpdate);
    connect(pUpgradeCtrl, &UpgradeCtrl::sig_quit, facade, &WqQorUIInterface::slot_quit, Qt::QueuedConnection);
    // The login window hears it as well, and signs in with the stored token if it can: look after that.
    connect(
        hub, &WqConnectManager::sig_noUpdateOrSkipUpdate, this,
        [this] {
            // Later checks for updates may bring the signal again. Only the first changes the
            // stage, and one that comes while the program is ending changes nothing.
            if (m_stage == Stage::Starting) {
                m_stage = Stage::Running;
            }
            // Stands outside the test, so that a link which has come since the start is looked at
            // as well.
            releaseWaitingLink();
        },
        Qt::QueuedConnection);
}

void WorkMananger::connectMeetings()
{
    const auto* meetings = WqConfCtrl::Instance();
    connect(meetings, &WqConfCtrl::sig_onSdkReady, this, &WorkMananger::slot_onSdkReady);
    connect(meetings, &WqConfCtrl::sig_sdk_init_failed, this, &WorkMananger::slot_onSdkInitFailed);
    // Queued, so that the call is cleared up only after the emitting code has returned, for
    // instance the answer to the passcode prompt in slot_onConfNeedPwd.
    connect(meetings, &WqConfCtrl::sig_onCallEnd, this, &WorkMananger::slot_onCallEnd, Qt::QueuedConnection);
    connect(meetings, &WqConfCtrl::sig_H323Result, this,
            [](const QString& result) { WqMsgTip::instance()->addMsgTip(result); });
    // Sends the controller's one signal on as its other. From there it reaches onJoinBegins
    // through the last connection of this method, one turn of the event loop later.
    connect(meetings, &WqConfCtrl::sig_onConfControljoin, meetings, &WqConfCtrl::sig_confBeginJoin,
            Qt::QueuedConnection);
    // An end reported by the facade is turned into the controller's own signal, so that
    // slot_onCallEnd has a single source, whichever side ended the call.
    connect(pQorUIInterface.get(), &WqQorUIInterface::sig_onCallEnd, meetings, &WqConfCtrl::sig_onCallEnd,
            Qt::QueuedConnection);
    // The session lasts without the meeting engine.
    connect(meetings, &WqConfCtrl::sig_onLogout, this,
            [](bool, const QString& reason) { WqMsgTip::instance()->addMsgTip(reason); });
    // This covers an engine that gets ready after the provisioning; for the other order
    // slot_onProvisioninfoOK calls onMeetingReady itself.
    connect(meetings, &WqConfCtrl::sig_onMeetingReady, this, &WorkMananger::onMeetingReady);
    m_guestLimit.setObjectName("guestLimit");
    // A QTimer repeats by default, and onNoMeetingReady would then be called again every 60
    // seconds.
    m_guestLimit.setSingleShot(true);
    connect(&m_guestLimit, &QTimer::timeout, this, &WorkMananger::onNoMeetingReady);
    // Hears the signal whether it was emitted directly or sent on from sig_onConfControljoin
    // above.
    connect(meetings, &WqConfCtrl::sig_confBeginJoin, this, &WorkMananger::onJoinBegins);
}

void WorkMananger::connectReminders()
{
    const auto* meetings = WqConfCtrl::Instance();
    // Queued, so that the prompt is built after the emitting code has returned and not in the
    // middle of its work.
    connect(meetings, &WqConfCtrl::sig_onConfNeedPwd, this, &WorkMananger::slot_onConfNeedPwd, Qt::QueuedConnection);
    connect(meetings, &WqConfCtrl::sig_onConfAboutToEnd, this, &WorkMananger::slot_onConfAboutToEnd);
    // Brings both outcomes: a success shows a tip, a failure opens the window with the conflicting
    // conferences unless it is already open.
    connect(meetings, &WqConfCtrl::sig_onconfExtend, this, &WorkMananger::slot_onExtendConference);
    // The slot does the sorting: it passes over each command but CONFEXTEND, and also
    // CONFERENCE_ROOM_CONFLICT, so that the extension window doesn't open again beside the one for
    // conflicts.
    connect(meetings, &WqConfCtrl::sig_onConfRequestEnded, this, &WorkMananger::onRequestRefused);
    connect(meetings, &WqConfCtrl::sig_onconferenceSign, this, &WorkMananger::slot_onconferenceSign);
    connect(meetings, &WqConfCtrl::sig_onconferenceSignclose, this, &WorkMananger::slot_onconferenceSignclose);
    // The slot compares the device id with this client's own, so a check-in from another device
    // brings no tip here.
    connect(meetings, &WqConfCtrl::sig_onconfSigning, this, &WorkMananger::slot_onCheckIn);
    // Clears the box about the coming end and the windows for extension, conflict and check-in in
    // one go. The passcode prompt isn't among them; it listens to sig_closeJoinConfDlgs by itself.
    connect(meetings, &WqConfCtrl::sig_closeConfPopUpWgt, this, &WorkMananger::slot_closeConfPopUpWgt);
}
