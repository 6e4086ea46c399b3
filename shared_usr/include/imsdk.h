#pragma once

#include "qorexport.h"

#include <memory>
#include <spdlog/logger.h>
#include <string>

class WqIMSDK_private;

namespace QORCLOUD {

class TransSDK;

/// The names of the commands that IMSDK::sendCommand() takes and under which their answers come.
namespace IM {

namespace USER {
constexpr char GETENCRYPTOAUTHCODE[] = "user_getEncryptAuthCode";
constexpr char GETUPDATEINFO[] = "update_getsoftwareinfo";
constexpr char GETPROVISION[] = "update_getprovision";
constexpr char GETADVOPTION[] = "conf_getAdvancedOptions";
constexpr char GETUPDATERESOURCES[] = "update_getupdateresources";
constexpr char GETUPDATEINFOBEFORELOGIN[] = "update_getsoftwareinfo_beforelogin";
// The "msg" of a package's failed download; it is empty when the package didn't arrive.
constexpr char PACKAGE_DAMAGED[] = "package_damaged";
constexpr char PACKAGE_NOT_WRITTEN[] = "package_not_written";
constexpr char CREATEENCRYPTESDK[] = "user_createEncryptoSDK";
constexpr char USERLIST[] = "user_addressBookList";
constexpr char USERSEARCHLIST[] = "user_search_list";
constexpr char SETLIST[] = "user_set_list";
constexpr char BRIEFINFO[] = "user_breifinfo";
constexpr char DETAILINFO[] = "userinfo_detail";
constexpr char ROLEINFO[] = "userinfo_role";
constexpr char ADDFRIENDS[] = "user_addFriends";
constexpr char DELFRIENDS[] = "user_delFriends";
constexpr char DELREQUEST[] = "user_delRequest";
constexpr char ANSWERADDME[] = "user_answerAddMe";
constexpr char GETADDMELIST[] = "user_getAddMeList";
constexpr char SETFRIENDSNOTE[] = "user_setFriendsNote";
constexpr char CHANGEMYPASSWORD[] = "user_changeMyPassword";
constexpr char UPDATEAVATARWEBSOCKET[] = "user_updateAvatarWebsocket";
constexpr char SEt_ADD[] = "user_addressClassfication_add";
constexpr char SET_DEL[] = "user_addressClassfication_del";
constexpr char SET_MOVE[] = "user_addressClassfication_move";
constexpr char SET_ORDER[] = "user_addressClassfication_order";
constexpr char SET_MEMBERLIST[] = "user_addressClassfication_memberList";
constexpr char SET_RENAME[] = "user_addressClassfication_updateName";
constexpr char DELETEEnterpriseContact[] = "Enteruser_DeleteUserUserEnterprisecontactContact";
constexpr char ADDEnterpriseContact[] = "Enteruser_ADDUserUserEnterprisecontactContact";
constexpr char DEPARTMENT[] = "Enteruser_departmentquery";
constexpr char DEPARTMENTBULK[] = "Enteruer_departmentquerybulk";
constexpr char COMMPNYINFO[] = "Enteruser_companyinfo";
constexpr char COMMPNYUSERINFO[] = "Enteruser_companyuserinfo";
constexpr char GETOPERATIONDATA[] = "user_getoperationdata";
constexpr char GETPRIVACYURL[] = "update_getprivacyurl";
constexpr char SETUPDATECANCEL[] = "update_setupdatecancel";
} // namespace USER

namespace GROUP {
constexpr char JOIN[] = "group_joinChannel";
constexpr char LEAVE[] = "group_Leave";
constexpr char GROUPDELETE[] = "group_Delete";
constexpr char SETADD[] = "group_setadd";
constexpr char SETDEL[] = "group_setdel";
constexpr char SETLIST[] = "group_setlist";
constexpr char SETMOVE[] = "group_setMove";
constexpr char GETOWNER[] = "group_GetOwner";
constexpr char SETRENAME[] = "group_setreName";
constexpr char CHANGENAME[] = "group_changeChannelName";
constexpr char GETDETAILS[] = "group_Getdetails";
constexpr char CHANGEOWNER[] = "group_ChangeOwner";
constexpr char CONTACTLIST[] = "group_contactlist";
constexpr char INVITEOTHER[] = "group_inviteOther";
constexpr char KICKPERSONS[] = "group_kickPersons";
constexpr char CREATEPRIVATE[] = "group_CreatePrivate";
constexpr char GETUSEROFROOM[] = "group_getuserOfroom";
constexpr char SETCHANGEORDER[] = "group_setchangeOrder";
constexpr char UPDTATEANNONCE[] = "group_UpdtateAnnonce";
constexpr char QUIVVELSETENROLLMENTTYPE[] = "group_QuivvelSetEnrollmentType";
constexpr char UPDATECHANNELINFO[] = "group_updateChannelInfo";
constexpr char CREATEPUBLICCHANNEL[] = "group_createChannel";
constexpr char GETROOMBYTYPEANDNAME[] = "group_getRoomByTypeAndName";
constexpr char GROUPENCRYPTED[] = "group_encrypted";
constexpr char GETROOMBYIDS[] = "group_getRoomByIds";
} // namespace GROUP

namespace CHAT {
constexpr char GETROOMINFO[] = "chat_getRoomInfo";
constexpr char GETROOMLIST[] = "chat_getRoomList";
constexpr char SENDMESSAGE[] = "chat_sendMessage";
constexpr char CONFIRMMESSAGE[] = "chat_confirmMessage";
constexpr char SETROOMPROFILE[] = "chat_setRoomProfile";
constexpr char WITHDRAWMESSAGE[] = "chat_withdrawMessage";
constexpr char GETOFFLINEMESSAGE[] = "chat_getOfflineMessage";
constexpr char GETOFFLINENOTICE[] = "chat_getOfflineNotice";
constexpr char LOADMISSEDMESSAGE[] = "chat_loadMissedMessage";
constexpr char CREATEDIRECTROOM[] = "chat_creatDirectRoom";
constexpr char UPLOADFILE[] = "chat_uploadfile";
constexpr char DOWNLOADFILE[] = "chat_downloadfile";
constexpr char DOWNLOADThumbnailPIC[] = "chat_downloadThumbnailPic";
} // namespace CHAT

} // namespace IM

/// Users, groups, chat and files over the transport's connection. Commands return nothing: answers and events come
/// through the listener.
class QOR_EXPORT IMSDK
{
public:
    struct INFO
    {
        std::string OSVersion;
        std::string APPVersion;
        std::string MobileIMEI;
        std::string Language; ///< "en_us", "zh_cn" or "zh_tw"; empty means "zh_cn"
    };

    /// Called on the library's own threads and the transport's, several at once, without any lock held.
    class Listener
    {
    public:
        virtual ~Listener() = default;

        /// The answer to a command. Requests to the service give {"reqdata": the command's text, "result": the whole
        /// server frame}. Each is answered once: where the service doesn't, the frame is made here, with an SDK error
        /// name as its "type".
        virtual void onIMCommand(const std::string& /*command*/, const std::string& /*json*/) {}

        /// The service's event, by its full name, with the list of its elements.
        virtual void onIMNotify(const std::string& /*event*/, const std::string& /*json*/) {}
    };

    IMSDK();
    explicit IMSDK(INFO info);
    ~IMSDK();
    IMSDK(const IMSDK&) = delete;
    IMSDK& operator=(const IMSDK&) = delete;

    void setQorLogger(std::shared_ptr<spdlog::logger> logger);

    /// Not owned; it must outlive stop().
    void setQorTrans(TransSDK* trans);

    /// Not owned; null takes it away.
    void setListener(Listener* listener);

    void sendCommand(const std::string& type, const std::string& json);

    /// Leaves the transport, breaks off transfers, drops what is pending and joins every thread. No callback comes
    /// after it, and later commands do nothing: a new start takes a new object. Not to be called from a callback.
    void stop();

private:
    std::unique_ptr<WqIMSDK_private> d;
};

} // namespace QORCLOUD
