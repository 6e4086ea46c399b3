#include "requestinput.h"
#include "wqimsdkutils.h"

#include <curl/curl.h>
#include <memory>
#include <qorurl.h>

namespace {

constexpr char addressBook[] = "/api/quivvel/addressbook/1.0/user/";
constexpr char contactRequest[] = "/api/quivvel/addressbook/1.0/contactrequest";

/// Callers may have escaped the text already, in part or in whole.
std::string escapedOnce(const std::string& text)
{
    int length = 0;
    const std::unique_ptr<char, decltype(&curl_free)> plain(
        curl_easy_unescape(nullptr, text.c_str(), int(text.size()), &length), curl_free);
    return Qor::Url::encode(plain ? std::string(plain.get(), std::size_t(length)) : text);
}

} // namespace

std::string WqIMSDKUtils::user_searchList(const std::string& id, const std::string& data)
{
    const RequestInput in(id, data);
    return in.all().is_null() ? std::string()
                              : in.rest("post", "/api/quivvel/usermanager/2.0/account/user/search", in.all());
}

std::string WqIMSDKUtils::user_breifinfo(const std::string& id, const std::string& data)
{
    RequestInput in(id, data);
    return in.method("quivvelSearchUser", nlohmann::json::array({in.text("keyword")}));
}

std::string WqIMSDKUtils::user_detailinfo(const std::string& id, const std::string& data)
{
    RequestInput in(id, data);
    return in.method("quivvelGetUserById", nlohmann::json::array({in.text("userid")}));
}

std::string WqIMSDKUtils::user_roleinfo(const std::string& id, const std::string& data)
{
    RequestInput in(id, data);
    return in.rest("get", "/api/quivvel/authmgr/1.0/user/" + in.segment("userid") + "/role");
}

std::string WqIMSDKUtils::user_addFriends(const std::string& id, const std::string& data)
{
    RequestInput in(id, data);
    in.any("receiveUserId");
    in.any("applyUserId");
    auto request = in.all();
    const bool hasTag = request.is_object() && request.erase("tag") > 0; // The caller knows its answer by that.
    return in.restWithText("post", contactRequest, hasTag ? Qor::Json::dump(request) : data);
}

std::string WqIMSDKUtils::user_answerAddMe(const std::string& id, const std::string& data)
{
    RequestInput in(id, data);
    in.text("receiveUserId");
    in.text("applyUserId");
    in.text("status");
    return in.restWithText("put", contactRequest, data);
}

std::string WqIMSDKUtils::user_getAddMeList(const std::string& id, const std::string& data)
{
    RequestInput in(id, data);
    return in.rest("get", contactRequest + ("/?receiveUserId=" + in.segment("userid")));
}

std::string WqIMSDKUtils::user_delFriends(const std::string& id, const std::string& data)
{
    RequestInput in(id, data);
    return in.rest("delete", addressBook + in.segment("myid") + "/contact/" + in.segment("deleteid"),
                   {{"type", "HUMANS"}});
}

std::string WqIMSDKUtils::user_delRequest(const std::string& id, const std::string& data)
{
    RequestInput in(id, data);
    return in.rest("delete", contactRequest + ("/" + in.segment("applicationId")));
}

std::string WqIMSDKUtils::user_setFriendsNote(const std::string& id, const std::string& data)
{
    RequestInput in(id, data);
    return in.rest("put", addressBook + in.segment("myid") + "/contact/" + in.segment("friendid"),
                   {{"name", in.text("name")}, {"type", "HUMANS"}});
}

std::string WqIMSDKUtils::user_AddEnterpriseContact(const std::string& id, const std::string& data)
{
    RequestInput in(id, data);
    return in.rest("post", addressBook + in.segment("myid") + "/enterprisecontact/",
                   {{"setId", in.text("setid", "")}, {"userId", in.text("otherid")}});
}

std::string WqIMSDKUtils::user_DeleteEnterpriseContact(const std::string& id, const std::string& data)
{
    RequestInput in(id, data);
    return in.rest("delete", addressBook + in.segment("myid") + "/enterprisecontact/" + in.segment("otherid"));
}

std::string WqIMSDKUtils::user_getDpartment(const std::string& id, const std::string& data)
{
    RequestInput in(id, data);
    return in.rest("get", "/api/quivvel/coreadaptor/1.0/department/search",
                   {{"departmentId", in.text("departmentid", "")}});
}

std::string WqIMSDKUtils::user_getDepartmentBulk(const std::string& id, const std::string& data)
{
    RequestInput in(id, data);
    const auto version = Qor::Url::encode(Qor::Json::text(in.all(), "version", "1.0"));
    return in.rest("post", "/api/quivvel/authmgr/" + version + "/department/info/bulk",
                   {{"departmentIds", Qor::Json::member(in.all(), "departmentIds")}});
}

std::string WqIMSDKUtils::user_getCommpanyInfo(const std::string& id, const std::string& data)
{
    return RequestInput(id, data).rest("get", "/api/quivvel/coreadaptor/1.0/company/name");
}

std::string WqIMSDKUtils::user_enterpriseUserinfo(const std::string& id, const std::string& data)
{
    RequestInput in(id, data);
    in.text("global");
    return in.rest("get",
                   "/api/quivvel/coreadaptor/1.0/user/search/" + escapedOnce(Qor::Json::text(in.all(), "global")));
}

std::string WqIMSDKUtils::user_getOperationdata(const std::string& id, const std::string& data)
{
    RequestInput in(id, data);
    return in.rest("get", "/api/quivvel/addressbook/1.0/operation/" + in.segment("type") +
                              "?ts=" + in.integer("timestamp").dump() + "&userId=" + in.segment("userid"));
}
