#pragma once

// The texts that the conference-control library, its callers and the server exchange.
namespace QORCLOUD {

/// Types of ConfSDK::sendCommand() and of the replies in ConfSDK::Listener::onCtrlCommand().
namespace CONF {
// Rooms, local rooms and conference templates
constexpr char ROOMSEARCH[] = "confRoomsearch";
constexpr char ROOMAVAILABLE[] = "confRoomavailable";
constexpr char ROOMSHAREDLINK[] = "confRoomsharedlink";
constexpr char ROOMOWNER[] = "confRoomowner";
constexpr char ROOMINFO[] = "confRoominfo";
constexpr char ROOMUPDATE[] = "confRoomupdate";
constexpr char ROOMCREATE[] = "confRoomcreate";
constexpr char ROOMDELETE[] = "confRoomdelete";
constexpr char LOCALROOMDETAIL[] = "confLocalRoomdetail";
constexpr char LOCALROOMSEARCH[] = "confLocalRoomsearch";
constexpr char TEMPLATEDETAIL[] = "confTemplatedetail";
constexpr char TEMPLATEUPDATE[] = "confTemplateupdate";
constexpr char TEMPLATECREATE[] = "confTemplatecreate";
constexpr char TEMPLATEDELETE[] = "confTemplatedelete";
constexpr char TEMPLATESEARCH[] = "confTemplatesearch";

// Conferences
constexpr char CALENDARPREVIEW[] = "confCalendarPreview";
constexpr char PING[] = "confping";
constexpr char SEARCH[] = "confsearch";
constexpr char INFO[] = "confinfo";
constexpr char SHORTINFO[] = "shortconfinfo";
constexpr char CREATE[] = "confcreate";
constexpr char UPDATE[] = "confupdate";
constexpr char CONFDELETE[] = "confdelete";
constexpr char CONFEXTEND[] = "confextend";
constexpr char CONFINFO_BY_DIALNUM[] = "confinfo_by_dialnum";
constexpr char SHAREDLINK[] = "confsharedlink";
constexpr char NOTIFY[] = "confnotify";
constexpr char GET_ZAK[] = "confgetzak";
constexpr char GET_APP_INFO[] = "getappinfo";

// The own call: these get no reply, and what happens comes as notifications
constexpr char STARTCONF[] = "startconf";
constexpr char REJECTCONF[] = "rejectconf";
constexpr char LEAVECONF[] = "leaveconf";
constexpr char ENDCONF[] = "endconf";

// In-meeting control
constexpr char JOIN[] = "confControljoin";
constexpr char TERMINATE[] = "confControlterminate";
constexpr char ADDPARTICIPANT[] = "confControlAddParticipant";
constexpr char LAYOUT[] = "confControllayout";
constexpr char MUTEAUDIO[] = "confControlmuteaudio";
constexpr char MUTEVIDEO[] = "confControlmutevideo";
constexpr char MUTEAUDIOLOCAL[] = "confControlmuteaudiolocal";
constexpr char ADMINALLOWUNMUTE[] = "confControladminallowunmute";
constexpr char MUTEALL[] = "confControlmuteAll";
constexpr char AUTHORITY[] = "confControlauthority";
constexpr char MAKEHOST[] = "confControlmakehost";
constexpr char RECLAIMHOST[] = "confControlreclaimhost";
constexpr char MAKECOHOST[] = "confControlmakecohost";
constexpr char HANDUP[] = "confControlhandup";
constexpr char LOCKMEETING[] = "confControllockmeeting";
constexpr char SIGNCONTROL[] = "confControlsigncontrol";
constexpr char SIGNING[] = "confControlsigning";
constexpr char ROLLCONTROL[] = "confControlrollcontrol";
constexpr char ROLLING[] = "confControlrolling";
constexpr char DISCONNECTPARTICIPANT[] = "confControldisconnectparticipant";
constexpr char PRERECORD[] = "confPrerecord";
constexpr char SYNCDATA[] = "confSyncdata";
constexpr char CHANGEINVITEMODE[] = "confChangeinvitemode";
constexpr char CONTENTSHARE[] = "confControlcontentshare";
constexpr char ENDPOINTS[] = "confControlendpoints";
constexpr char LEGACYS[] = "confControllegacys";
constexpr char REFUSE[] = "confControlrefuse";
constexpr char CONNECTIONSTATUS[] = "confControlconnectionstatus";
constexpr char CONTROLCOMMANDRESP[] = "controlCommandResp";
constexpr char SYNCCONTROLPANEL[] = "confControlSyncControlpanel";

// Devices and device names
constexpr char DeviceMetadata[] = "confDeviceMetadata";
constexpr char DeviceDetails[] = "confDeviceDetails";
constexpr char DeviceSearch[] = "confDeviceSearch";
constexpr char DeviceList[] = "confDeviceList";
constexpr char TURNASCONTROLLER[] = "turnascontroller";
constexpr char UPDATEDEVICENAME[] = "confUpdatedevicename";
constexpr char UPDATEGUESTNAME[] = "confUpdateGuestName";
constexpr char DEVICEMGR_EXTENSION[] = "devicemgr_extension";
} // namespace CONF

/// Types of ConfSDK::Listener::onCtrlNotify(), and the reasons that such notifications carry.
namespace CONFNOTIFY {
// Types of notifications
constexpr char REGINFO[] = "REGINFO";
constexpr char ENPOINTCHANGED[] = "confsdknotify_endpoint_change";
constexpr char HOSTREQUEST[] = "confsdknotify_host_request";
constexpr char CANCELED[] = "confsdknotify_canceled";
constexpr char RECV_INVITE[] = "confsdknotify_recv_invite";
constexpr char NEED_PASSCODE[] = "confsdknotify_need_passcode";
constexpr char DEVICE_NAME_CHANGED[] = "confsdknotify_DEVICE_NAME_CHANGED";
constexpr char EXCEPTION_IN_MEETING[] = "confsdknotify_exception_in_meeting";
constexpr char INTERNAL_EXCEPTION_IN_MEETING[] = "confsdknotify_internal_exception_in_meeting";
constexpr char CONF_EVENT_REASON[] = "confsdknotify_event_reason";
/// The call server knows this device: calls can be placed and received.
constexpr char CALLSIGNAL_OK[] = "confsdknotify_callsignal_ok";
/// One engine call waits for ConfSDK::DoInternalTaskMustCalledByUIThread().
constexpr char DO_INTERNAL_TASK_MUST_IN_UI_THREAD[] = "confsdknotify_do_internal_task_must_in_ui_thread";

// Why a call could not be set up: "type" of EXCEPTION_IN_MEETING and INTERNAL_EXCEPTION_IN_MEETING. Each but
// EXCPT_REASON_RECV_ERROR_FROM_SERVER has an error text.
constexpr char EXCPT_REASON_SRV_NO_ACCEPTED_AFTER_CLIENT_INVITE[] = "CONFSDK_NO_ACCEPTED";
constexpr char EXCPT_REASON_TIMEOUT_ON_JOIN[] = "CONFSDK_TIMEOUT_ON_JOIN";
constexpr char EXCPT_REASON_RECV_ERROR_FROM_SERVER[] = "conf_exception_03";
constexpr char EXCPT_REASON_COMMUNICATE_FAILED_WITH_AVSERVER[] = "CONFSDK_AVSERVER_TIMEOUT";
constexpr char EXCPT_REASON_CONF_LOCKED[] = "CONFERENCE_JOIN_FAIL_LOCKED_STATUS";
constexpr char EXCPT_REASON_JOIN_MEETING_FAILED[] = "CONFSDK_JOIN_MEETING_FAILED";

// Why the engine could not join: network, server, state of the meeting, rights
constexpr char EXCPT_REASON_CONF_NETWORK_ERR[] = "CONFSDK_JOIN_FAIL_NETWORK_ERR";
constexpr char EXCPT_REASON_CONF_RECONNECT_ERR[] = "CONFSDK_JOIN_FAIL_RECONNECT_ERR";
constexpr char EXCPT_REASON_CONF_MMR_ERR[] = "CONFSDK_JOIN_FAIL_MMR_ERR";
constexpr char EXCPT_REASON_CONF_NO_MMR[] = "CONFSDK_JOIN_FAIL_NO_MMR";
constexpr char EXCPT_REASON_CONF_PASSWORD_ERR[] = "CONFSDK_JOIN_FAIL_PASSWORD_ERR";
constexpr char EXCPT_REASON_CONF_SESSION_ERR[] = "CONFSDK_JOIN_FAIL_SESSION_ERR";
constexpr char EXCPT_REASON_CONF_SESSION_VIDEO_ERR[] = "CONFSDK_JOIN_FAIL_SESSION_VIDEO_ERR";
constexpr char EXCPT_REASON_CONF_SESSION_AUDIO_AUTOSTARTERR[] = "CONFSDK_JOIN_FAIL_SESSION_AUDIO_AUTOSTARTERR";
constexpr char EXCPT_REASON_CONF_MEETING_OVER[] = "CONFSDK_JOIN_FAIL_MEETING_OVER";
constexpr char EXCPT_REASON_CONF_MEETING_NOT_START[] = "CONFSDK_JOIN_FAIL_MEETING_NOT_START";
constexpr char EXCPT_REASON_CONF_MEETING_NOT_EXIST[] = "CONFSDK_JOIN_FAIL_MEETING_NOT_EXIST";
constexpr char EXCPT_REASON_CONF_FAIL_INCORRECT_MEETING_NUMBER[] = "CONFSDK_JOIN_FAIL_INCORRECT_MEETING_NUMBER";
constexpr char EXCPT_REASON_CONF_VANITY_NOT_EXIST[] = "CONFSDK_JOIN_FAIL_VANITY_NOT_EXIST";
constexpr char EXCPT_REASON_CONF_USER_FULL[] = "CONFSDK_JOIN_FAILED_USER_FULL";
constexpr char EXCPT_REASON_CONF_LOCKED_STATUS[] = "CONFSDK_JOIN_FAIL_LOCKED_STATUS";
constexpr char EXCPT_REASON_CONF_MEETING_RESTRICTED[] = "CONFSDK_JOIN_FAIL_MEETING_RESTRICTED";
constexpr char EXCPT_REASON_CONF_RESTRICTED_JBH[] = "CONFSDK_JOIN_FAIL_MEETING_RESTRICTED_JBH";
constexpr char EXCPT_REASON_CONF_FAIL_EXIT_WHEN_WAITING_HOSTSTART[] = "CONFSDK_JOIN_FAIL_EXIT_WHEN_WAITING_HOSTSTART";
constexpr char EXCPT_REASON_CONF_FAIL_REMOVED_BY_HOST[] = "CONFSDK_JOIN_FAIL_REMOVED_BY_HOST";
constexpr char EXCPT_REASON_CONF_FAIL_IN_ANOTHER_MEETING[] = "CONFSDK_JOIN_FAIL_IN_ANOTHER_MEETING";
constexpr char EXCPT_REASON_CONF_DISALLOW_HOST_MEETING[] = "CONFSDK_JOIN_FAIL_DISALLOW_HOST_MEETING";
constexpr char EXCPT_REASON_CONF_FORBID_TO_JOIN_INTERNAL_MEETING[] =
    "CONFSDK_JOIN_FAIL_FORBID_TO_JOIN_INTERNAL_MEETING";
constexpr char EXCPT_REASON_CONF_NO_INVITATION_INFORMATION[] = "CONFSDK_NO_INVITATION_INFORMATION";
constexpr char EXCPT_REASON_CONF_CLIENT_INCOMPATIBLE[] = "CONFSDK_JOIN_FAIL_CLIENT_INCOMPATIBLE";
constexpr char EXCPT_REASON_CONF_EMIT_WEBREQUEST[] = "CONFSDK_JOIN_FAIL_CANNOT_EMIT_WEBREQUEST";
constexpr char EXCPT_REASON_CONF_CANNOT_START_TOKENEXPIRE[] = "CONFSDK_JOIN_FAIL_CANNOT_START_TOKENEXPIRE";
constexpr char EXCPT_REASON_CONF_FAIL_FAIL_TIMEOUT[] = "CONFSDK_JOIN_FAIL_TIMEOUT";
constexpr char EXCPT_REASON_CONF_FAIL_FAIL_WEBSERVICE_FAILED[] = "CONFSDK_JOIN_FAIL_WEBSERVICE_FAILED";
constexpr char EXCPT_REASON_CONF_FAIL_INVALID_STATUS[] = "CONFSDK_JOIN_FAIL_INVALID_STATUS";
constexpr char EXCPT_REASON_CONF_FAIL_NEED_VERIFYCODE[] = "CONFSDK_JOIN_FAIL_NEED_VERIFYCODE";
constexpr char EXCPT_REASON_CONF_FAIL_TOO_FREQUENCE_CALL[] = "CONFSDK_JOIN_FAIL_TOO_FREQUENCE_CALL";
constexpr char EXCPT_REASON_CONF_WRITE_CONFIG_FILE[] = "CONFSDK_JOIN_FAIL_WRITE_CONFIG_FILE";

// Why the engine could not join: webinars, sign-in, wrong use, virtual background
constexpr char EXCPT_REASON_CONF_REGISTERWEBINAR_FULL[] = "CONFSDK_JOIN_FAIL_REGISTERWEBINAR_FULL";
constexpr char EXCPT_REASON_CONF_REGISTERWEBINAR_HOSTREGISTER[] = "CONFSDK_JOIN_FAIL_REGISTERWEBINAR_HOSTREGISTER";
constexpr char EXCPT_REASON_CONF_REGISTERWEBINAR_PANELISTREGISTER[] =
    "CONFSDK_JOIN_FAIL_REGISTERWEBINAR_PANELISTREGISTER";
constexpr char EXCPT_REASON_CONF_REGISTERWEBINAR_DENIED_EMAIL[] = "CONFSDK_JOIN_FAIL_REGISTERWEBINAR_DENIED_EMAIL";
constexpr char EXCPT_REASON_CONF_JOIN_WEBINAR_WITHSAMEEMAIL[] = "CONFSDK_JOIN_FAIL_JOIN_WEBINAR_WITHSAMEEMAIL";
constexpr char EXCPT_REASON_CONF_ENFORCE_LOGIN[] = "CONFSDK_JOIN_FAIL_ENFORCE_LOGIN";
constexpr char EXCPT_REASON_CONF_ZC_CERTIFICATE_CHANGED[] = "CONFSDK_JOIN_FAIL_ZC_CERTIFICATE_CHANGED";
constexpr char EXCPT_REASON_CONF_FAIL_INVALID_ARGUMENTS[] = "CONFSDK_JOIN_FAIL_INVALID_ARGUMENTS";
constexpr char EXCPT_REASON_CONF_FAIL_INVALID_USERTYPE[] = "CONFSDK_JOIN_FAIL_INVALID_USERTYPE";
constexpr char EXCPT_REASON_CONF_FAIL_WRONG_USAGE[] = "CONFSDK_JOIN_FAIL_WRONG_USAGE";
constexpr char EXCPT_REASON_CONF_FAIL_USE_API_FAILED[] = "CONFSDK_JOIN_FAIL_USE_API_FAILED";
constexpr char EXCPT_REASON_CONF_FAIL_VB_BASE[] = "CONFSDK_JOIN_FAIL_VB_BASE";
constexpr char EXCPT_REASON_CONF_FAIL_VB_SETERROR[] = "CONFSDK_JOIN_FAIL_VB_SETERROR";
constexpr char EXCPT_REASON_CONF_FAIL_VB_MAXIMUMNUM[] = "CONFSDK_JOIN_FAIL_VB_MAXIMUMNUM";
constexpr char EXCPT_REASON_CONF_FAIL_VB_SAVEIMAGE[] = "CONFSDK_JOIN_FAIL_VB_SAVEIMAGE";
constexpr char EXCPT_REASON_CONF_FAIL_VB_REMOVENONE[] = "CONFSDK_JOIN_FAIL_VB_REMOVENONE";
constexpr char EXCPT_REASON_CONF_FAIL_VB_NOSUPPORT[] = "CONFSDK_JOIN_FAIL_VB_NOSUPPORT";
constexpr char EXCPT_REASON_CONF_FAIL_VB_GREENSCREEN_NOSUPPORT[] = "CONFSDK_JOIN_FAIL_VB_GREENSCREEN_NOSUPPORT";
} // namespace CONFNOTIFY

/// The signals that are exchanged with the call server.
namespace CONFSIGNAL::METHOD {
constexpr char REGISTER[] = "REGISTER";
constexpr char UNREGISTER[] = "UNREGISTER";
constexpr char INVITE[] = "INVITE";
constexpr char CONNECTING[] = "CONNECTING";
constexpr char ACCEPTED[] = "ACCEPTED";
constexpr char ACK[] = "ACK";
constexpr char UPDATE[] = "UPDATE";
constexpr char RINGING[] = "RINGING";
constexpr char BYE[] = "BYE";
constexpr char OK[] = "OK";
constexpr char OPERROR[] = "ERROR";
} // namespace CONFSIGNAL::METHOD

namespace CONFEVENT {
// Families of pushed server events: the second component of a pushed event's type
constexpr char CONFMANAGER[] = "confmanager_event";
constexpr char CALLMASTER[] = "callmaster_event";
constexpr char DEVICEMGR[] = "devicemgr_event";
} // namespace CONFEVENT

} // namespace QORCLOUD
