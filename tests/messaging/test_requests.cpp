#include "recorder.h"
#include "wqimsdkutils.h"

using nlohmann::json;
using namespace QORCLOUD::IM;

namespace {

/// A command, what the caller gives, and the REST call that it makes. The body is as it travels, a text.
struct Rest
{
    const char* command;
    json input;
    const char* verb;
    const char* url;
    const char* body;
};

const std::vector<Rest>& restCalls()
{
    static const std::vector<Rest> calls = {
        {USER::USERLIST, {{"userid", "u"}}, "get", "/api/quivvel/addressbook/1.0/user/u/contact/?type=HUMANS", "null"},
        {USER::USERSEARCHLIST,
         {{"b", 1}, {"a", "x"}},
         "post",
         "/api/quivvel/usermanager/2.0/account/user/search",
         R"({"a":"x","b":1})"},
        {USER::SETLIST,
         {{"userid", "u"}},
         "get",
         "/api/quivvel/addressbook/1.0/user/u/contactgroup/?type=HUMANS",
         "null"},
        {USER::ROLEINFO, {{"userid", "u"}}, "get", "/api/quivvel/authmgr/1.0/user/u/role", "null"},
        {USER::ADDFRIENDS,
         {{"receiveUserId", "r"}, {"applyUserId", 5}, {"note", "hi"}},
         "post",
         "/api/quivvel/addressbook/1.0/contactrequest",
         R"({"applyUserId":5,"note":"hi","receiveUserId":"r"})"},
        {USER::ANSWERADDME,
         {{"receiveUserId", "r"}, {"applyUserId", "a"}, {"status", "agree"}},
         "put",
         "/api/quivvel/addressbook/1.0/contactrequest",
         R"({"applyUserId":"a","receiveUserId":"r","status":"agree"})"},
        {USER::GETADDMELIST,
         {{"userid", "u"}},
         "get",
         "/api/quivvel/addressbook/1.0/contactrequest/?receiveUserId=u",
         "null"},
        {USER::DELFRIENDS,
         {{"myid", "m"}, {"deleteid", "d"}},
         "delete",
         "/api/quivvel/addressbook/1.0/user/m/contact/d",
         R"({"type":"HUMANS"})"},
        {USER::DELREQUEST, {{"applicationId", "a"}}, "delete", "/api/quivvel/addressbook/1.0/contactrequest/a", "null"},
        {USER::SETFRIENDSNOTE,
         {{"myid", "m"}, {"friendid", "f"}, {"name", "陈"}},
         "put",
         "/api/quivvel/addressbook/1.0/user/m/contact/f",
         R"({"name":"陈","type":"HUMANS"})"},
        {USER::SEt_ADD,
         {{"myid", "m"}, {"name", "n"}},
         "post",
         "/api/quivvel/addressbook/1.0/user/m/contactgroup",
         R"({"name":"n","type":"HUMANS"})"},
        {USER::SET_RENAME,
         {{"myid", "m"}, {"setid", "s"}, {"name", "n"}},
         "put",
         "/api/quivvel/addressbook/1.0/user/m/contactgroup/s",
         R"({"name":"n"})"},
        {USER::SET_ORDER,
         {{"myid", "m"}, {"setid", "s"}, {"order", 3}},
         "put",
         "/api/quivvel/addressbook/1.0/user/m/contactgroup/s/order",
         R"({"order":3})"},
        {USER::SET_DEL,
         {{"myid", "m"}, {"setid", "s"}},
         "delete",
         "/api/quivvel/addressbook/1.0/user/m/contactgroup/s",
         "null"},
        {USER::SET_MOVE,
         {{"myid", "m"}, {"otherid", "o"}, {"setid", "s"}},
         "put",
         "/api/quivvel/addressbook/1.0/user/m/contact/o",
         R"({"setId":"s","type":"HUMANS"})"},
        {USER::ADDEnterpriseContact,
         {{"myid", "m"}, {"otherid", "o"}},
         "post",
         "/api/quivvel/addressbook/1.0/user/m/enterprisecontact/",
         R"({"setId":"","userId":"o"})"},
        {USER::DELETEEnterpriseContact,
         {{"myid", "m"}, {"otherid", "o"}},
         "delete",
         "/api/quivvel/addressbook/1.0/user/m/enterprisecontact/o",
         "null"},
        {USER::DEPARTMENT, json::object(), "get", "/api/quivvel/coreadaptor/1.0/department/search",
         R"({"departmentId":""})"},
        {USER::DEPARTMENTBULK,
         {{"departmentIds", {"a", "b"}}},
         "post",
         "/api/quivvel/authmgr/1.0/department/info/bulk",
         R"({"departmentIds":["a","b"]})"},
        {USER::COMMPNYINFO, nullptr, "get", "/api/quivvel/coreadaptor/1.0/company/name", "null"},
        {USER::COMMPNYUSERINFO, {{"global", "a b"}}, "get", "/api/quivvel/coreadaptor/1.0/user/search/a%20b", "null"},
        {USER::GETOPERATIONDATA,
         {{"type", "t"}, {"timestamp", -5}, {"userid", "u"}},
         "get",
         "/api/quivvel/addressbook/1.0/operation/t?ts=-5&userId=u",
         "null"},
        {USER::GETENCRYPTOAUTHCODE,
         {{"client_id", "c"}, {"userid", "u"}},
         "get",
         "/api/quivvel/idpservice/1.0/oauth2/authorize/?client_id=c&response_type=code",
         "null"},
        {USER::GETPROVISION, nullptr, "get", "/api/quivvel/provision/1.0/settings/clients", ""},
        {USER::GETPRIVACYURL, nullptr, "get", "/api/quivvel/directory/1.0/ops/privacy/url", ""},
        {USER::GETUPDATEINFO,
         {{"version", "1.0"}, {"model", "MAC"}, {"platformVersion", "12"}, {"updateDirPath", "/u"}},
         "post",
         "/api/quivvel/provision/1.0/software/validation",
         R"({"model":"MAC","version":"1.0"})"},
        {USER::GETADVOPTION,
         {{"tid", "t"}, {"uiMode", "standard"}, {"optionsFile", "{}"}},
         "get",
         "/api/quivvel/provision/1.0/settings/meetingattr?x-tenantId=t&uiMode=standard",
         R"({"tid":"t","uiMode":"standard"})"},
        {USER::GETADVOPTION,
         {{"uiMode", "standard"}},
         "get",
         "/api/quivvel/provision/1.0/settings/meetingattr",
         R"({"uiMode":"standard"})"},
        {GROUP::CONTACTLIST, {{"myid", "m"}}, "get", "/api/quivvel/addressbook/1.0/user/m/contact/?type=GROUP", "null"},
        {GROUP::SETLIST,
         {{"myid", "m"}},
         "get",
         "/api/quivvel/addressbook/1.0/user/m/contactgroup/?type=GROUP",
         "null"},
        {GROUP::SETADD,
         {{"myid", "m"}, {"name", "n"}},
         "post",
         "/api/quivvel/addressbook/1.0/user/m/contactgroup",
         R"({"name":"n","type":"GROUP"})"},
        {GROUP::SETDEL,
         {{"myid", "m"}, {"setid", "s"}},
         "delete",
         "/api/quivvel/addressbook/1.0/user/m/contactgroup/s",
         "null"},
        {GROUP::SETRENAME,
         {{"myid", "m"}, {"setid", "s"}, {"name", "n"}},
         "put",
         "/api/quivvel/addressbook/1.0/user/m/contactgroup/s",
         R"({"name":"n"})"},
        {GROUP::SETCHANGEORDER,
         {{"myid", "m"}, {"setid", "s"}, {"order", 3}},
         "put",
         "/api/quivvel/addressbook/1.0/user/m/contactgroup/s/order",
         R"({"order":3})"},
        {GROUP::SETMOVE,
         {{"myid", "m"}, {"groupid", "g"}, {"setid", "s"}},
         "put",
         "/api/quivvel/addressbook/1.0/user/m/contact/g",
         R"({"setId":"s","type":"GROUP"})"},
    };
    return calls;
}

/// A command and the server method that it calls.
struct Method
{
    const char* command;
    json input;
    const char* method;
    json params;
};

const std::vector<Method>& methodCalls()
{
    static const json members = {"u1", "u2"};
    static const std::vector<Method> calls = {
        {USER::BRIEFINFO, {{"keyword", "k"}}, "quivvelSearchUser", json::array({"k"})},
        {USER::DETAILINFO, {{"userid", "u"}}, "quivvelGetUserById", json::array({"u"})},
        {GROUP::LEAVE, {{"groupid", "g"}}, "leaveRoom", json::array({"g"})},
        {GROUP::GROUPDELETE, {{"groupid", "g"}}, "eraseRoom", json::array({"g"})},
        {GROUP::GETDETAILS, {{"groupid", "g"}}, "getRoomById", json::array({"g"})},
        {GROUP::GETOWNER, {{"groupid", "g"}}, "getRoomRoles", json::array({"g"})},
        {GROUP::GETUSEROFROOM,
         {{"groupid", "g"}, {"internal", true}},
         "getUsersOfRoom",
         json::parse(R"(["g",true,{"limit":0,"skip":0}])")},
        {GROUP::CREATEPUBLICCHANNEL,
         {{"name", "n"}, {"memebers", members}},
         "createChannel",
         json::parse(R"(["n",["u1","u2"],false])")},
        {GROUP::CREATEPRIVATE,
         {{"name", "n"}, {"memebers", members}, {"setid", "s"}},
         "createPrivateGroup",
         json::parse(
             R"(["n",["u1","u2"],false,{"setId":"s"},{"broadcast":false,"encrypted":false,"invitationType":"all"}])")},
        {GROUP::CREATEPRIVATE,
         {{"name", "n"}, {"memebers", members}, {"setid", "s"}, {"encrypted", true}, {"invitationType", "owner"}},
         "createPrivateGroup",
         json::parse(
             R"(["n",["u1","u2"],false,{"setId":"s"},{"broadcast":false,"encrypted":true,"invitationType":"owner"}])")},
        {GROUP::CHANGENAME, {{"groupid", "g"}, {"name", "n"}}, "saveRoomSettings", {"g", "roomName", "n"}},
        {GROUP::UPDTATEANNONCE,
         {{"groupid", "g"}, {"roomAnnouncement", "a"}},
         "saveRoomSettings",
         {"g", "roomAnnouncement", "a"}},
        {GROUP::GROUPENCRYPTED, {{"groupid", "g"}, {"encrypted", true}}, "saveRoomSettings", {"g", "encrypted", true}},
        {GROUP::INVITEOTHER,
         {{"groupid", "g"}, {"members", members}},
         "addUsersToRoom",
         json::parse(R"([{"rid":"g","users":["u1","u2"]}])")},
        {GROUP::KICKPERSONS,
         {{"groupid", "g"}, {"members", members}},
         "removeUsersFromRoom",
         json::parse(R"([{"rid":"g","userIds":["u1","u2"]}])")},
        {GROUP::QUIVVELSETENROLLMENTTYPE,
         {{"groupid", "g"}, {"type", "t"}},
         "quivvelSetEnrollmentType",
         json::array({"g", "t"})},
        {GROUP::CHANGEOWNER, {{"groupid", "g"}, {"newOwner", "u"}}, "quivvelRoomTransfer", json::array({"g", "u"})},
        {GROUP::GETROOMBYIDS, json::parse(R"([["r1","r2"]])"), "getRoomByIds", json::parse(R"([["r1","r2"]])")},
    };
    return calls;
}

/// Chat commands and the chat service's methods. Each hands "msgobj" on as it is.
const std::vector<std::pair<const char*, const char*>> chatCalls = {
    {CHAT::SENDMESSAGE, "sendMessage"},
    {CHAT::WITHDRAWMESSAGE, "withdrawMessage"},
    {CHAT::CONFIRMMESSAGE, "confirmMessage"},
    {CHAT::GETROOMLIST, "getRoomList"},
    {CHAT::GETROOMINFO, "getRoomInfo"},
    {CHAT::SETROOMPROFILE, "setRoomProfile"},
    {CHAT::GETOFFLINEMESSAGE, "getOfflineMessages"},
    {CHAT::GETOFFLINENOTICE, "getOfflineNotices"},
    {CHAT::LOADMISSEDMESSAGE, "loadMissedMessages"},
    {CHAT::CREATEDIRECTROOM, "createDirectRoom"},
};

class Requests : public Messaging
{
protected:
    /// The frame that a command sends; null when it sends none.
    json frameOf(const char* command, const json& input)
    {
        const auto before = Wire::frames().size();
        im.sendCommand(command, input.is_null() ? "" : input.dump());
        if (Wire::frames().size() == before)
            return nullptr;
        auto frame = Wire::lastFrame();
        EXPECT_EQ(frame["id"].get<std::string>().rfind(std::string(command) + "@", 0), 0U);
        frame.erase("id");
        return frame;
    }
};

} // namespace

TEST_F(Requests, RestCallsTravelThroughTheWebsocket)
{
    for (const auto& call : restCalls()) {
        const json params = {{{"payload", call.body}, {"type", call.verb}, {"url", call.url}}};
        const json expected = {{"method", "quivvel"}, {"msg", "method"}, {"params", params}};
        EXPECT_EQ(frameOf(call.command, call.input), expected) << call.command;
    }
}

TEST_F(Requests, ServerMethodsAreCalledDirectly)
{
    for (const auto& call : methodCalls()) {
        const json expected = {{"method", call.method}, {"msg", "method"}, {"params", call.params}};
        EXPECT_EQ(frameOf(call.command, call.input), expected) << call.command;
    }
}

TEST_F(Requests, ChatCallsCarryTheMessageObject)
{
    const json message = {{"rid", "r"}, {"_id", "m"}, {"msg", "你好"}};
    for (const auto& [command, method] : chatCalls) {
        const auto frame = frameOf(command, {{"msgobj", message}, {"rid", "r"}, {"encrypto", false}});
        EXPECT_EQ(frame["method"], "quivvel");
        EXPECT_EQ(frame["params"][0]["type"], "MQ_CHAT");
        EXPECT_EQ(json::parse(frame["params"][0]["payload"].get<std::string>()),
                  (json{{"method", method}, {"params", message}}));
    }
    im.sendCommand(CHAT::SENDMESSAGE, R"({"msgobj": {"rid": "r", "msg": "é"}})");
    EXPECT_EQ(Wire::frames().back(),
              R"({"id":"chat_sendMessage@11","method":"quivvel","msg":"method","params":[{"payload":)"
              R"("{\"method\":\"sendMessage\",\"params\":{\"msg\":\"é\",\"rid\":\"r\"}}","type":"MQ_CHAT"}]})");
}

TEST_F(Requests, NothingIsSentWithoutAllThatARequestNeeds)
{
    const std::vector<std::pair<const char*, std::string>> wrong = {
        {USER::USERLIST, "{}"},
        {USER::USERLIST, R"({"userid": 5})"},
        {USER::USERLIST, "no json"},
        {USER::USERSEARCHLIST, "no json"},
        {USER::BRIEFINFO, R"(["keyword"])"},
        {USER::ADDFRIENDS, R"({"receiveUserId": "r"})"},
        {USER::ANSWERADDME, R"({"receiveUserId": "r", "applyUserId": "a", "status": 1})"},
        {USER::SET_ORDER, R"({"myid": "m", "setid": "s", "order": "3"})"},
        {USER::GETOPERATIONDATA, R"({"type": "t", "timestamp": 1.5, "userid": "u"})"},
        {USER::GETENCRYPTOAUTHCODE, R"({"client_id": "c"})"},
        {USER::GETUPDATEINFO, "no json"},
        {USER::GETADVOPTION, R"({"tid": 1})"},
        {GROUP::CREATEPRIVATE, R"({"name": "n", "setid": "s", "members": []})"},
        {GROUP::CREATEPRIVATE, R"({"name": "n", "setid": "s", "memebers": [], "encrypted": "yes"})"},
        {GROUP::GETROOMBYIDS, "no json"},
        {CHAT::SENDMESSAGE, R"({"rid": "r"})"},
        {USER::SET_DEL, R"({"myid": "m", "setid": ""})"}, // it would read as the deletion of all sets
    };
    for (const auto& [command, input] : wrong)
        im.sendCommand(command, input);
    EXPECT_EQ(Wire::frames(), std::vector<std::string>());
    const auto reports = listener.waitForCommands(wrong.size() - 1); // the encryption's code is none of the caller's
    EXPECT_EQ(reports.size(), wrong.size() - 1);
    EXPECT_EQ(reports.front().content, json::parse(R"({"reqdata": "{}", "result": {"msg": "result",
        "id": "user_addressBookList@1", "type": "SDK_PARAMETER_ERROR", "errMsg": "text of SDK_PARAMETER_ERROR"}})"));
}

TEST_F(Requests, ValuesStayWithinTheirPlaceInThePath)
{
    const auto urlOf = [this](const char* command, const json& input) {
        return frameOf(command, input)["params"][0].value("url", "");
    };
    EXPECT_EQ(urlOf(USER::ROLEINFO, {{"userid", "../x?y#z"}}), "/api/quivvel/authmgr/1.0/user/..%2Fx%3Fy%23z/role");
    EXPECT_EQ(urlOf(USER::ROLEINFO, {{"userid", ".."}}), "/api/quivvel/authmgr/1.0/user/%2E%2E/role");
    // Search words may come escaped in part.
    EXPECT_EQ(urlOf(USER::COMMPNYUSERINFO, {{"global", "%E9%99%88%20C#/%"}}),
              "/api/quivvel/coreadaptor/1.0/user/search/%E9%99%88%20C%23%2F%25");
}
