#include "requestinput.h"
#include "wqimsdkutils.h"

using nlohmann::json;

namespace {

/// Most group methods take the group's id alone.
std::string aboutGroup(const std::string& id, const std::string& data, const char* method)
{
    RequestInput in(id, data);
    return in.method(method, json::array({in.text("groupid")}));
}

std::string saveSetting(const std::string& id, const std::string& data, const char* setting, const char* member)
{
    RequestInput in(id, data);
    return in.method("saveRoomSettings", json::array({in.text("groupid"), setting, in.any(member)}));
}

} // namespace

std::string WqIMSDKUtils::group_Leave(const std::string& id, const std::string& data)
{
    return aboutGroup(id, data, "leaveRoom");
}

std::string WqIMSDKUtils::group_delete(const std::string& id, const std::string& data)
{
    return aboutGroup(id, data, "eraseRoom");
}

std::string WqIMSDKUtils::group_Getdetails(const std::string& id, const std::string& data)
{
    return aboutGroup(id, data, "getRoomById");
}

std::string WqIMSDKUtils::group_GetOwner(const std::string& id, const std::string& data)
{
    return aboutGroup(id, data, "getRoomRoles");
}

std::string WqIMSDKUtils::group_getuserOfroom(const std::string& id, const std::string& data)
{
    RequestInput in(id, data);
    const json all{{"limit", 0}, {"skip", 0}};
    return in.method("getUsersOfRoom", json::array({in.text("groupid"), true, all}));
}

std::string WqIMSDKUtils::group_createChannel(const std::string& id, const std::string& data)
{
    RequestInput in(id, data);
    return in.method("createChannel", json::array({in.text("name"), in.any("memebers"), false}));
}

std::string WqIMSDKUtils::group_CreatePrivate(const std::string& id, const std::string& data)
{
    RequestInput in(id, data);
    const json set{{"setId", in.any("setid")}};
    const json options{{"broadcast", false},
                       {"encrypted", in.flag("encrypted", false)},
                       {"invitationType", in.text("invitationType", "all")}};
    return in.method("createPrivateGroup", json::array({in.text("name"), in.any("memebers"), false, set, options}));
}

std::string WqIMSDKUtils::group_changeChannelName(const std::string& id, const std::string& data)
{
    return saveSetting(id, data, "roomName", "name");
}

std::string WqIMSDKUtils::group_updtateAnnonce(const std::string& id, const std::string& data)
{
    return saveSetting(id, data, "roomAnnouncement", "roomAnnouncement");
}

std::string WqIMSDKUtils::group_setCrypted(const std::string& id, const std::string& data)
{
    return saveSetting(id, data, "encrypted", "encrypted");
}

std::string WqIMSDKUtils::group_inviteOther(const std::string& id, const std::string& data)
{
    RequestInput in(id, data);
    const json invitation{{"rid", in.text("groupid")}, {"users", in.any("members")}};
    return in.method("addUsersToRoom", json::array({invitation}));
}

std::string WqIMSDKUtils::group_kickPersons(const std::string& id, const std::string& data)
{
    RequestInput in(id, data);
    const json removal{{"rid", in.text("groupid")}, {"userIds", in.any("members")}};
    return in.method("removeUsersFromRoom", json::array({removal}));
}

std::string WqIMSDKUtils::group_QuivvelSetEnrollmentType(const std::string& id, const std::string& data)
{
    RequestInput in(id, data);
    return in.method("quivvelSetEnrollmentType", json::array({in.text("groupid"), in.text("type")}));
}

std::string WqIMSDKUtils::group_ChangeOwner(const std::string& id, const std::string& data)
{
    RequestInput in(id, data);
    return in.method("quivvelRoomTransfer", json::array({in.text("groupid"), in.any("newOwner")}));
}

std::string WqIMSDKUtils::group_getRoomByIDS(const std::string& id, const std::string& data)
{
    const RequestInput in(id, data);
    return in.all().is_null() ? std::string() : in.method("getRoomByIds", in.all());
}
