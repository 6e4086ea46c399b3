#include "forms.h"
#include "qorjson.h"
#include "router.h"
#include "state.h"

#include <algorithm>

using nlohmann::json;
namespace Json = Qor::Json;

namespace {

constexpr char COMPANY_ID[] = "000000000000000000000000"; ///< where a department's id can't be left out

std::string firstText(const json& params)
{
    return params.empty() || !params[0].is_string() ? std::string() : params[0].get<std::string>();
}

std::string lowerCase(std::string text)
{
    for (char& letter : text) {
        letter = static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
    }
    return text;
}

/// By name, pinyin, account or phone number, whatever the case; or by the whole id.
bool fits(const Person& person, const std::string& keyword)
{
    const std::string wanted = lowerCase(keyword);
    const auto holds = [&](const std::string& text) { return lowerCase(text).find(wanted) != std::string::npos; };
    return !wanted.empty() && !person.isGuest &&
           (person.id == keyword || holds(person.name) || holds(person.pinyin) || holds(person.account) ||
            holds(person.phone));
}

std::vector<const Person*> search(const State& state, const std::string& tenantId, const std::string& keyword)
{
    std::vector<const Person*> found;
    for (const auto& [id, person] : state.people) {
        if (person.belongsTo(tenantId) && fits(person, keyword)) {
            found.push_back(&person);
        }
    }
    return found;
}

/// The ids from the company down: "/d-design/d-motion"; the company itself is "/".
std::string departmentPath(const State& state, const std::string& departmentId)
{
    std::string path;
    for (auto at = state.departments.find(departmentId); at != state.departments.end();
         at = state.departments.find(at->second.parentId)) {
        path = "/" + at->first + path;
    }
    return path.empty() ? "/" : path;
}

json inDetail(const State& state, const Person& person, const std::string& tenantId)
{
    json detail = state.describe(person);
    const std::string& departmentId = person.departments.at(tenantId);
    const auto department = state.departments.find(departmentId);
    detail["department"] = {{"department", department == state.departments.end() ? "/" : department->second.name},
                            {"departmentId", departmentId.empty() ? "/" : departmentId},
                            {"departmentDetail", {{"path", departmentPath(state, departmentId)}}}};
    detail["phone_number"] = person.phone;
    detail["email"] = person.account;
    detail["emails"] = person.account;
    detail["profile"] = person.profile;
    detail["services"] = {{"avinfo",
                           {{"externalUserName", person.account},
                            {"externalUserId", person.meetingNumber},
                            {"externalCredential", ""},
                            {"pmi", person.meetingNumber}}}};
    return detail;
}

Answer userById(State& state, const std::string& userId, const std::string& tenantId)
{
    const Person* person = state.colleague(userId, tenantId);
    return person ? Answer::success(inDetail(state, *person, tenantId)) : Answer::failure("USER_NOT_FOUND", 404);
}

Answer userByKeyword(const State& state, const Session& session, const std::string& keyword)
{
    const auto found = search(state, session.tenantId, keyword);
    return Answer::success(found.empty() ? json{{"error", "USER_NOT_FOUND"}} : state.describe(*found.front()));
}

/// The search object names the keyword, and the part of the list that is wanted.
Answer searchUsers(const State& state, const Request& request)
{
    const auto found = search(state, request.tenantId, Json::text(request.body, "keyword"));
    const auto offset = static_cast<std::size_t>(std::max<std::int64_t>(0, Json::number(request.body, "offset")));
    const auto count = static_cast<std::size_t>(std::max<std::int64_t>(0, Json::number(request.body, "count", 50)));
    json list = json::array();
    for (std::size_t i = offset; i < found.size() && list.size() < count; ++i) {
        list.push_back(state.describe(*found[i]));
    }
    return Answer::success({{"total", found.size()}, {"list", list}});
}

Answer roles(State& state, const Request& request)
{
    const Person* person = state.colleague(request.parameter("user"), request.tenantId);
    if (!person) {
        return Answer::failure("USER_NOT_FOUND", 404);
    }
    json names = json::array();
    for (const std::string& role : person->roles) {
        names.push_back({{"name", role}});
    }
    return Answer::success(names);
}

Answer saveProfile(State& state, const Request& request)
{
    if (request.parameter("user") != request.userId) {
        return Answer::failure("OPERATION_NOT_PERMIT", 403);
    }
    Person& person = state.people.at(request.userId);
    if (request.body.is_object()) {
        person.profile.update(request.body);
    }
    return Answer::success(person.profile);
}

// The directory

Answer departmentMembers(const State& state, const Request& request)
{
    std::string departmentId = Json::text(request.body, "departmentId");
    if (departmentId == "/" || departmentId == COMPANY_ID) {
        departmentId.clear();
    }
    json users = json::array();
    for (const auto& [id, person] : state.people) {
        if (person.isGuest || !person.belongsTo(request.tenantId) ||
            person.departments.at(request.tenantId) != departmentId) {
            continue;
        }
        json user = state.describe(person);
        user["phone_number"] = person.phone;
        user["email"] = person.account;
        user["namePinYin"] = person.pinyin;
        user["order"] = users.size() + 1;
        user["departmentId"] = departmentId;
        users.push_back(std::move(user));
    }
    json departments = json::array();
    for (const auto& [id, department] : state.departments) {
        if (department.tenantId == request.tenantId && department.parentId == departmentId) {
            departments.push_back(
                {{"_id", id}, {"name", department.name}, {"departmentId", departmentId}, {"order", department.order}});
        }
    }
    return Answer::success({{"users", users}, {"departments", departments}});
}

Answer departmentTimes(const State& state, const Request& request)
{
    json times = json::object();
    for (const json& asked : Json::array(request.body, "departmentIds")) {
        std::string id = asked.is_string() ? asked.get<std::string>() : "";
        if (id.empty() || id == "/") {
            id = COMPANY_ID;
        }
        const auto department = state.departments.find(id);
        if (id == COMPANY_ID ||
            (department != state.departments.end() && department->second.tenantId == request.tenantId)) {
            times[id] = {{"_id", id}, {"ts", state.tenants.at(request.tenantId).directoryTime}};
        }
    }
    return Answer::success(times);
}

Answer searchDirectory(const State& state, const Request& request)
{
    json result = json::array();
    for (const Person* person : search(state, request.tenantId, request.parameter("text"))) {
        result.push_back(state.describe(*person));
    }
    return Answer::success({{"key", request.parameter("text")}, {"result", result}});
}

// The chat server's own interface: pictures, the plain user list, the password

Answer picture(State& state, const Request& request)
{
    const Person* person = state.personByAccount(request.queryText("username"));
    return person && !person->picture.empty() ? Answer::file(person->picture, "image/png")
                                              : Answer::failure("NOT_FOUND", 404);
}

Answer plainAnswer(json body, int status = 200)
{
    Answer answer;
    answer.body = std::move(body);
    answer.status = status;
    return answer;
}

Answer userList(const State& state, const Request& request)
{
    json users = json::array();
    for (const auto& [id, person] : state.people) {
        if (person.isGuest || !person.belongsTo(request.tenantId)) {
            continue;
        }
        json user = state.describe(person);
        user["emails"] = json::array({{{"address", person.account}}});
        user["status"] = state.isOnline(id) ? "online" : "offline";
        user["active"] = true;
        users.push_back(std::move(user));
    }
    return plainAnswer({{"success", true}, {"users", users}});
}

Answer storePicture(State& state, const std::string& userId, const std::string& png)
{
    if (png.compare(0, 8, "\x89PNG\r\n\x1a\n", 8) != 0) {
        return plainAnswer({{"success", false}, {"errorType", "INVALID_FILE_TYPE"}}, 400);
    }
    state.people.at(userId).picture = png;
    return plainAnswer({{"success", true}});
}

Answer uploadPicture(State& state, const Request& request)
{
    const auto type = request.headers.find("content-type");
    if (type != request.headers.end()) {
        for (const auto& [name, part] : readMultipart(type->second, request.content)) {
            if (!part.fileName.empty()) {
                return storePicture(state, request.userId, part.content);
            }
        }
    }
    return plainAnswer({{"success", false}, {"errorType", "BAD_REQUEST"}}, 400);
}

/// The parameters are a data URI, its type and "upload".
Answer setPicture(State& state, const Session& session, const json& params)
{
    const std::string uri = firstText(params);
    const auto comma = uri.find(',');
    const bool done = comma != std::string::npos &&
                      storePicture(state, session.userId, fromBase64(uri.substr(comma + 1))).status == 200;
    return done ? Answer::success() : Answer::failure("INVALID_FILE_TYPE");
}

/// "currentPassword" comes as the digest, as at the sign-in.
Answer changePassword(State& state, const Request& request)
{
    Person& person = state.people.at(request.userId);
    const std::string digest = Json::text(request.body, "newPassword");
    if (Json::text(request.body, "currentPassword") != person.passwordDigest || digest.size() != 64) {
        return plainAnswer({{"success", false}, {"errorType", "UNAUTHORIZED"}}, 400);
    }
    person.passwordDigest = digest;
    return plainAnswer({{"success", true}});
}

} // namespace

void addPeopleRoutes(Router& router, State& state)
{
    router.addMethod("quivvelGetUserById", [&state](Session& session, const json& params) {
        return userById(state, firstText(params), session.tenantId);
    });
    router.addMethod("quivvelSearchUser", [&state](Session& session, const json& params) {
        return userByKeyword(state, session, firstText(params));
    });
    router.addMethod("setAvatarFromService",
                     [&state](Session& session, const json& params) { return setPicture(state, session, params); });

    const std::string users = "/api/quivvel/usermanager";
    router.add("post", users + "/2.0/account/user/search", searchUsers);
    router.add("put", users + "/1.0/user/{user}/profile", saveProfile);
    router.add("get", users + "/1.0/user/{name}", [](State& state, const Request& request) {
        const Person* person = state.personByAccount(request.parameter("name"));
        return userById(state, person ? person->id : request.parameter("name"), request.tenantId);
    });
    router.add("get", "/api/quivvel/authmgr/1.0/user/{user}/role", roles);

    const std::string directory = "/api/quivvel/coreadaptor/1.0";
    router.add("get", directory + "/company/name", [](State& state, const Request& request) {
        return Answer::success({{"companyName", state.tenants.at(request.tenantId).name}});
    });
    router.add("get", directory + "/department/search", departmentMembers);
    router.add("get", directory + "/user/search/{text}", searchDirectory);
    router.add("post", "/api/quivvel/authmgr/{version}/department/info/bulk", departmentTimes);

    router.addOpen("get", "/api/v1/users.getAvatar", picture);
    router.add("get", "/api/v1/users.list", userList);
    router.add("post", "/api/v1/users.setAvatar", uploadPicture);
    router.add("post", "/api/v1/users.updateOwnBasicInfo", changePassword);
}
