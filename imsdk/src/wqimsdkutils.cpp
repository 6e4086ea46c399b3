#include "wqimsdkutils.h"

#include "imsdk.h"
#include "qorjson.h"

#include <map>

using namespace QORCLOUD::IM;

WqIMSDKUtils::Builder WqIMSDKUtils::builderOf(const std::string& command)
{
    static const auto& builders = *new std::map<std::string, Builder>{
        {USER::USERLIST, user_addressBookList},
        {USER::USERSEARCHLIST, user_searchList},
        {USER::SETLIST, user_addressClassfication_list},
        {USER::BRIEFINFO, user_breifinfo},
        {USER::DETAILINFO, user_detailinfo},
        {USER::ROLEINFO, user_roleinfo},
        {USER::ADDFRIENDS, user_addFriends},
        {USER::DELFRIENDS, user_delFriends},
        {USER::DELREQUEST, user_delRequest},
        {USER::ANSWERADDME, user_answerAddMe},
        {USER::GETADDMELIST, user_getAddMeList},
        {USER::SETFRIENDSNOTE, user_setFriendsNote},
        {USER::SEt_ADD, user_addressClassfication_add},
        {USER::SET_DEL, user_addressClassfication_del},
        {USER::SET_MOVE, user_addressClassfication_move},
        {USER::SET_ORDER, user_addressClassfication_order},
        {USER::SET_RENAME, user_addressClassfication_updateName},
        {USER::DELETEEnterpriseContact, user_DeleteEnterpriseContact},
        {USER::ADDEnterpriseContact, user_AddEnterpriseContact},
        {USER::DEPARTMENT, user_getDpartment},
        {USER::DEPARTMENTBULK, user_getDepartmentBulk},
        {USER::COMMPNYINFO, user_getCommpanyInfo},
        {USER::COMMPNYUSERINFO, user_enterpriseUserinfo},
        {USER::GETOPERATIONDATA, user_getOperationdata},
        {USER::GETENCRYPTOAUTHCODE, user_getEncryptAuthCode},
        {USER::GETUPDATEINFO, getAppVersion},
        {USER::GETPROVISION, getProvision},
        {USER::GETPRIVACYURL, getPrivacyurl},
        {USER::GETADVOPTION, getAdvancedOpts},

        {GROUP::LEAVE, group_Leave},
        {GROUP::GROUPDELETE, group_delete},
        {GROUP::SETADD, group_setadd},
        {GROUP::SETDEL, group_setdel},
        {GROUP::SETLIST, group_setlist},
        {GROUP::SETMOVE, group_setMove},
        {GROUP::GETOWNER, group_GetOwner},
        {GROUP::SETRENAME, group_setreName},
        {GROUP::CHANGENAME, group_changeChannelName},
        {GROUP::GETDETAILS, group_Getdetails},
        {GROUP::CHANGEOWNER, group_ChangeOwner},
        {GROUP::CONTACTLIST, group_contactlist},
        {GROUP::INVITEOTHER, group_inviteOther},
        {GROUP::KICKPERSONS, group_kickPersons},
        {GROUP::CREATEPRIVATE, group_CreatePrivate},
        {GROUP::GETUSEROFROOM, group_getuserOfroom},
        {GROUP::SETCHANGEORDER, group_setchangeOrder},
        {GROUP::UPDTATEANNONCE, group_updtateAnnonce},
        {GROUP::QUIVVELSETENROLLMENTTYPE, group_QuivvelSetEnrollmentType},
        {GROUP::CREATEPUBLICCHANNEL, group_createChannel},
        {GROUP::GROUPENCRYPTED, group_setCrypted},
        {GROUP::GETROOMBYIDS, group_getRoomByIDS},

        {CHAT::GETROOMINFO, chat_getRoomInfo},
        {CHAT::GETROOMLIST, chat_getRoomList},
        {CHAT::SENDMESSAGE, chat_sendMessage},
        {CHAT::CONFIRMMESSAGE, chat_confirmMessage},
        {CHAT::SETROOMPROFILE, chat_setRoomProfile},
        {CHAT::WITHDRAWMESSAGE, chat_withdrawMessage},
        {CHAT::GETOFFLINEMESSAGE, chat_getOfflineMessage},
        {CHAT::GETOFFLINENOTICE, chat_getOfflineNotice},
        {CHAT::LOADMISSEDMESSAGE, chat_loadMissedMessage},
        {CHAT::CREATEDIRECTROOM, chat_createDirectRoom},
    };
    if (isWhiteboard(command)) {
        return whiteboardMessage;
    }
    const auto found = builders.find(command);
    return found == builders.end() ? nullptr : found->second;
}

bool WqIMSDKUtils::isWhiteboard(const std::string& command)
{
    return command.rfind("quivvelWhiteboard", 0) == 0 || command.rfind("whiteboardRecord-", 0) == 0;
}

std::string WqIMSDKUtils::whiteboardMessage(const std::string& id, const std::string& data)
{
    const auto message = Qor::Json::parse(data);
    const bool good = Qor::Json::text(message, "msg") == "method" && Qor::Json::text(message, "id") == id;
    return good ? data : std::string();
}

std::string WqIMSDKUtils::quivvlCommonWrapper(const std::string& id, const std::string& url, const std::string& type,
                                              const std::string& payload)
{
    const auto call = nlohmann::json::array({{{"payload", payload}, {"type", type}, {"url", url}}});
    return Qor::Json::dump({{"id", id}, {"method", "quivvel"}, {"msg", "method"}, {"params", call}});
}
