/*
 * Tables that pair each library command with a sample input and the request expected from it, so
 * that one loop can check them all. REST calls are listed with verb, URL and body, server methods
 * with name and parameters, and chat commands as bare name pairs because their input passes
 * through unchanged. The rows are fixed data, built once and shared read-only. A test walks a
 * table, sends the input under the command and compares or judges the outcome.
 */
#pragma once

#include "imsdk.h"

#include <nlohmann/json.hpp>
#include <vector>

// What the library's commands ask of the service.

using nlohmann::json;
using namespace QORCLOUD::IM;

/// A command, what the caller gives, and the REST call that it makes. The body is as it travels, a text.
struct Rest
{
    // No key: ADDFRIENDS and GETADVOPTION each have two rows with different inputs. The text
    // members of a row are plain pointers that own nothing, so a new row needs literals or
    // constants that live as long as the program.
    const char* command;
    // Null stands for a command without input, which differs from an empty object: the service
    // test sends the first as an empty text and the second, as DEPARTMENT has it, as "{}".
    json input;
    // In lower case. It can be all that tells two calls apart: SET_RENAME and SET_DEL go to the
    // same URL and differ in "put" and "delete".
    const char* verb;
    // Path and query with the input's values already filled in and escaped. The userid "u" gives
    // /user/u/contact/, and the "a b" of COMMPNYUSERINFO gives a%20b. A number is written as it
    // is, so the timestamp -5 becomes ts=-5.
    const char* url;
    // Compact JSON with its keys in alphabetical order, because nlohmann::json sorts them and
    // dump() adds no spaces: the input b, a of USERSEARCHLIST is listed as {"a":"x","b":1}. A new
    // row has to be written the same way to match as text. "null" is the text of a null value and
    // "" is no text at all, so the two aren't interchangeable. A get or a delete can have a body
    // too, as DEPARTMENT and DELFRIENDS show.
    const char* body;
};

// The table is built at the first call, and the reference stays valid until the program ends.
// Being inline, the function has one table for all files that include this header.
inline const std::vector<Rest>& restCalls()
{
    // Some rows are there for what does not travel. The second ADDFRIENDS row gives a "tag" that
    // is missing from the body, while the first shows that the number 5 stays a number.
    // GETUPDATEINFO passes on model and version but neither platformVersion nor updateDirPath.
    // GETADVOPTION has a query only in the row with a tid; without one the URL ends at
    // meetingattr, and uiMode is in the body alone. Contacts and groups share their URLs, and the
    // type HUMANS or GROUP in query or body keeps them apart.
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
        {USER::ADDFRIENDS,
         {{"receiveUserId", "r"}, {"applyUserId", "a"}, {"tag", 1001}},
         "post",
         "/api/quivvel/addressbook/1.0/contactrequest",
         R"({"applyUserId":"a","receiveUserId":"r"})"},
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
    // The fields by name, as a caller gives them; the params below have them by position.
    json input;
    // Several commands can share a method: CHANGENAME, UPDTATEANNONCE and GROUPENCRYPTED all call
    // saveRoomSettings, and the second parameter says which setting is meant.
    const char* method;
    // An array in the order that the method takes its arguments, so swapping two elements changes
    // the call. Values that the caller left out appear here with their defaults.
    json params;
};

// Built once at the first call and shared afterwards, like the REST table.
inline const std::vector<Method>& methodCalls()
{
    // Two plain strings in braces make an array. It has to stand before the table, whose rows copy
    // it while they are being built.
    static const json members = {"u1", "u2"};
    // The first CREATEPRIVATE row gives neither encrypted nor invitationType and so expects false
    // and "all"; the second gives true and "owner" and finds those in the last parameter.
    // GETUSEROFROOM gains a limit and a skip of 0. Take care with braces in a new row:
    // nlohmann::json turns a list made up of pairs that start with a string into an object, so
    // {{"r1","r2"}} would be {"r1":"r2"}. json::parse keeps the nested array of GETROOMBYIDS an
    // array.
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
inline const std::vector<std::pair<const char*, const char*>> chatCalls = {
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
