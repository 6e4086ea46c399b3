#include "requestinput.h"
#include "wqimsdkutils.h"

// A user files people and groups into sets of his own. Both kinds of sets have the same requests.

namespace {

constexpr char people[] = "HUMANS";
constexpr char groups[] = "GROUP";

std::string ofUser(RequestInput& in, const char* member, const char* what)
{
    return "/api/quivvel/addressbook/1.0/user/" + in.segment(member) + what;
}

std::string list(const std::string& id, const std::string& data, const char* userMember, const char* what,
                 const char* type)
{
    RequestInput in(id, data);
    return in.rest("get", ofUser(in, userMember, what) + "?type=" + type);
}

std::string add(const std::string& id, const std::string& data, const char* type)
{
    RequestInput in(id, data);
    return in.rest("post", ofUser(in, "myid", "/contactgroup"), {{"name", in.text("name")}, {"type", type}});
}

std::string move(const std::string& id, const std::string& data, const char* member, const char* type)
{
    RequestInput in(id, data);
    return in.rest("put", ofUser(in, "myid", "/contact/") + in.segment(member),
                   {{"setId", in.text("setid")}, {"type", type}});
}

std::string ofSet(RequestInput& in)
{
    return ofUser(in, "myid", "/contactgroup/") + in.segment("setid");
}

std::string remove(const std::string& id, const std::string& data)
{
    RequestInput in(id, data);
    return in.rest("delete", ofSet(in));
}

std::string rename(const std::string& id, const std::string& data)
{
    RequestInput in(id, data);
    return in.rest("put", ofSet(in), {{"name", in.text("name")}});
}

std::string reorder(const std::string& id, const std::string& data)
{
    RequestInput in(id, data);
    return in.rest("put", ofSet(in) + "/order", {{"order", in.integer("order")}});
}

} // namespace

std::string WqIMSDKUtils::user_addressBookList(const std::string& id, const std::string& data)
{
    return list(id, data, "userid", "/contact/", people);
}

std::string WqIMSDKUtils::user_addressClassfication_list(const std::string& id, const std::string& data)
{
    return list(id, data, "userid", "/contactgroup/", people);
}

std::string WqIMSDKUtils::user_addressClassfication_add(const std::string& id, const std::string& data)
{
    return add(id, data, people);
}

std::string WqIMSDKUtils::user_addressClassfication_updateName(const std::string& id, const std::string& data)
{
    return rename(id, data);
}

std::string WqIMSDKUtils::user_addressClassfication_order(const std::string& id, const std::string& data)
{
    return reorder(id, data);
}

std::string WqIMSDKUtils::user_addressClassfication_del(const std::string& id, const std::string& data)
{
    return remove(id, data);
}

std::string WqIMSDKUtils::user_addressClassfication_move(const std::string& id, const std::string& data)
{
    return move(id, data, "otherid", people);
}

std::string WqIMSDKUtils::group_contactlist(const std::string& id, const std::string& data)
{
    return list(id, data, "myid", "/contact/", groups);
}

std::string WqIMSDKUtils::group_setlist(const std::string& id, const std::string& data)
{
    return list(id, data, "myid", "/contactgroup/", groups);
}

std::string WqIMSDKUtils::group_setadd(const std::string& id, const std::string& data)
{
    return add(id, data, groups);
}

std::string WqIMSDKUtils::group_setdel(const std::string& id, const std::string& data)
{
    return remove(id, data);
}

std::string WqIMSDKUtils::group_setreName(const std::string& id, const std::string& data)
{
    return rename(id, data);
}

std::string WqIMSDKUtils::group_setchangeOrder(const std::string& id, const std::string& data)
{
    return reorder(id, data);
}

std::string WqIMSDKUtils::group_setMove(const std::string& id, const std::string& data)
{
    return move(id, data, "groupid", groups);
}
