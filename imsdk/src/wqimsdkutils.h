#pragma once

#include <string>

/// Builds the frames of the requests. Each builder takes the request's id and the command's JSON text and gives the
/// whole frame, or an empty text when a member that it needs is missing or has another type.
class WqIMSDKUtils
{
public:
    using Builder = std::string (*)(const std::string& id, const std::string& data);

    /// Whiteboard commands are whole messages, sent and answered under their own id.
    static bool isWhiteboard(const std::string& command);
    static std::string whiteboardMessage(const std::string& id, const std::string& data);

    /// The builder of a command, or null.
    static Builder builderOf(const std::string& command);

    /// A call of the service's REST interface, made through the websocket.
    static std::string quivvlCommonWrapper(const std::string& id, const std::string& url, const std::string& type,
                                           const std::string& payload);

    // People and friends
    static std::string user_addressBookList(const std::string& id, const std::string& data);
    static std::string user_searchList(const std::string& id, const std::string& data);
    static std::string user_breifinfo(const std::string& id, const std::string& data);
    static std::string user_detailinfo(const std::string& id, const std::string& data);
    static std::string user_roleinfo(const std::string& id, const std::string& data);
    static std::string user_addFriends(const std::string& id, const std::string& data);
    static std::string user_answerAddMe(const std::string& id, const std::string& data);
    static std::string user_getAddMeList(const std::string& id, const std::string& data);
    static std::string user_delFriends(const std::string& id, const std::string& data);
    static std::string user_delRequest(const std::string& id, const std::string& data);
    static std::string user_setFriendsNote(const std::string& id, const std::string& data);

    // The user's own sets of contacts
    static std::string user_addressClassfication_list(const std::string& id, const std::string& data);
    static std::string user_addressClassfication_add(const std::string& id, const std::string& data);
    static std::string user_addressClassfication_updateName(const std::string& id, const std::string& data);
    static std::string user_addressClassfication_order(const std::string& id, const std::string& data);
    static std::string user_addressClassfication_del(const std::string& id, const std::string& data);
    static std::string user_addressClassfication_move(const std::string& id, const std::string& data);

    // The enterprise's directory
    static std::string user_AddEnterpriseContact(const std::string& id, const std::string& data);
    static std::string user_DeleteEnterpriseContact(const std::string& id, const std::string& data);
    static std::string user_getDpartment(const std::string& id, const std::string& data);
    static std::string user_getDepartmentBulk(const std::string& id, const std::string& data);
    static std::string user_getCommpanyInfo(const std::string& id, const std::string& data);
    static std::string user_enterpriseUserinfo(const std::string& id, const std::string& data);
    static std::string user_getOperationdata(const std::string& id, const std::string& data);

    // Chat groups
    static std::string group_Leave(const std::string& id, const std::string& data);
    static std::string group_delete(const std::string& id, const std::string& data);
    static std::string group_Getdetails(const std::string& id, const std::string& data);
    static std::string group_GetOwner(const std::string& id, const std::string& data);
    static std::string group_getuserOfroom(const std::string& id, const std::string& data);
    static std::string group_createChannel(const std::string& id, const std::string& data);
    static std::string group_CreatePrivate(const std::string& id, const std::string& data);
    static std::string group_changeChannelName(const std::string& id, const std::string& data);
    static std::string group_updtateAnnonce(const std::string& id, const std::string& data);
    static std::string group_setCrypted(const std::string& id, const std::string& data);
    static std::string group_inviteOther(const std::string& id, const std::string& data);
    static std::string group_kickPersons(const std::string& id, const std::string& data);
    static std::string group_QuivvelSetEnrollmentType(const std::string& id, const std::string& data);
    static std::string group_ChangeOwner(const std::string& id, const std::string& data);
    static std::string group_getRoomByIDS(const std::string& id, const std::string& data);

    // The user's own sets of groups
    static std::string group_contactlist(const std::string& id, const std::string& data);
    static std::string group_setlist(const std::string& id, const std::string& data);
    static std::string group_setadd(const std::string& id, const std::string& data);
    static std::string group_setdel(const std::string& id, const std::string& data);
    static std::string group_setreName(const std::string& id, const std::string& data);
    static std::string group_setchangeOrder(const std::string& id, const std::string& data);
    static std::string group_setMove(const std::string& id, const std::string& data);

    // Chat
    static std::string chat_sendMessage(const std::string& id, const std::string& data);
    static std::string chat_withdrawMessage(const std::string& id, const std::string& data);
    static std::string chat_confirmMessage(const std::string& id, const std::string& data);
    static std::string chat_getRoomList(const std::string& id, const std::string& data);
    static std::string chat_getRoomInfo(const std::string& id, const std::string& data);
    static std::string chat_setRoomProfile(const std::string& id, const std::string& data);
    static std::string chat_getOfflineMessage(const std::string& id, const std::string& data);
    static std::string chat_getOfflineNotice(const std::string& id, const std::string& data);
    static std::string chat_loadMissedMessage(const std::string& id, const std::string& data);
    static std::string chat_createDirectRoom(const std::string& id, const std::string& data);

    // Settings and updates
    static std::string user_getEncryptAuthCode(const std::string& id, const std::string& data);
    static std::string getAppVersion(const std::string& id, const std::string& data);
    static std::string getProvision(const std::string& id, const std::string& data);
    static std::string getPrivacyurl(const std::string& id, const std::string& data);
    static std::string getAdvancedOpts(const std::string& id, const std::string& data);
};
