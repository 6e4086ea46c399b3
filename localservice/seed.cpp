#include "accounts.h"
#include "chat.h"
#include "conferences.h"
#include "contacts.h"
#include "devices.h"
#include "directory.h"
#include "pictures.h"
#include "settings.h"
#include "state.h"

#include <algorithm>

namespace {

constexpr char HARBOUR[] = "t-harbour";
constexpr char LAGOON[] = "t-lagoon";
constexpr char WITHOUT_A_ROOM[] = "u-nora";

struct DepartmentSeed
{
    const char* id;
    const char* parentId;
    const char* name;
};

constexpr DepartmentSeed DEPARTMENTS[] = {
    {"d-design", "", "Design"},
    {"d-brand", "d-design", "Brand"},
    {"d-motion", "d-design", "Motion"},
    {"d-engineering", "", "Engineering"},
    {"d-client", "d-engineering", "Client"},
    {"d-platform", "d-engineering", "Platform"},
    {"d-quality", "d-engineering", "Quality"},
    {"d-sales", "", "Sales"},
    {"d-operations", "", "运营部"},
    {"d-support", "d-operations", "客户支持"},
    {"d-finance", "d-operations", "财务"},
    {"d-people", "", "People and Culture"},
};

struct PersonSeed
{
    const char* key; ///< "anna" gives "u-anna" and "anna@harbour.test"
    const char* name;
    const char* pinyin; ///< empty for names in Latin letters
    const char* departmentId;
    bool hasPicture = false;
};

constexpr PersonSeed PEOPLE[] = {
    {"anna", "Anna Berg", "", "d-design", true},
    {"ben", "Ben Okafor", "", "d-client", true},
    {"chen", "陈晨", "chenchen", "d-platform", true},
    {"dora", "Dora Lindqvist", "", "d-people", true},
    {"clara", "Clara Whitfield", "", ""},
    {"wangjian", "王建", "wangjian", ""},
    {"elif", "Elif Demir", "", "d-design"},
    {"liuyang", "刘洋", "liuyang", "d-design", true},
    {"marco", "Marco Bellini", "", "d-brand"},
    {"sofia", "Sofia Marin", "", "d-brand", true},
    {"zhoumin", "周敏", "zhoumin", "d-brand"},
    {"noah", "Noah Fischer", "", "d-motion"},
    {"huangting", "黄婷", "huangting", "d-motion"},
    {"priya", "Priya Raman", "", "d-engineering", true},
    {"zhanglei", "张磊", "zhanglei", "d-engineering"},
    {"oscar", "Oscar Nyström", "", "d-client"},
    {"lina", "李娜", "lina", "d-client"},
    {"tomas", "Tomás Rivera", "", "d-client"},
    {"yuki", "Yuki Tanabe", "", "d-client"},
    {"xuwei", "徐伟", "xuwei", "d-platform"},
    {"grace", "Grace Mbeki", "", "d-platform", true},
    {"ivan", "Ivan Petrov", "", "d-platform"},
    {"sunli", "孙丽", "sunli", "d-platform"},
    {"hannah", "Hannah Cole", "", "d-quality"},
    {"maqiang", "马强", "maqiang", "d-quality"},
    {"leo", "Leo Martens", "", "d-quality"},
    {"amara", "Amara Diallo", "", "d-sales", true},
    {"zhaoyun", "赵云", "zhaoyun", "d-sales"},
    {"peter", "Peter Hollis", "", "d-sales"},
    {"wufang", "吴芳", "wufang", "d-sales"},
    {"julia", "Julia Novak", "", "d-sales"},
    {"daniel", "Daniel Reyes", "", "d-sales"},
    {"guoxin", "郭欣", "guoxin", "d-operations"},
    {"mia", "Mia Sorensen", "", "d-operations"},
    {"helin", "何琳", "helin", "d-support"},
    {"samir", "Samir Haddad", "", "d-support"},
    {"linxiao", "林晓", "linxiao", "d-support", true},
    {"emma", "Emma Vance", "", "d-support"},
    {"gaofei", "高飞", "gaofei", "d-finance"},
    {"ruth", "Ruth Adler", "", "d-finance"},
    {"tangyu", "唐宇", "tangyu", "d-finance"},
    {"felix", "Felix Braun", "", "d-people"},
    {"songjia", "宋佳", "songjia", "d-people"},
    {"nora", "Nora Whelan", "", "d-people"},
};

constexpr std::pair<const char*, const char*> LAGOON_PEOPLE[] = {
    {"luis", "Luis Carvalho"}, {"ines", "Inês Duarte"}, {"fangyu", "方宇"}, {"kofi", "Kofi Mensah"}};

nlohmann::json tenantSettings(const char* name, const char* prefix, const char* meetingWindow)
{
    return {{"general.tenantName", name},
            {"general.dialPrefix", prefix},
            {"general.enableEntBook", true},
            {"general.enableFriendAuth", true},
            {"IM.enableIM", true},
            {"IM.enableIMEncrypt", false},
            {"conference.mediaPlatform", "QV"},
            {"conference.enableConference", true},
            {"conference.confUIMode", meetingWindow},
            {"conference.enableCloudRecord", true},
            {"terminalPermission.meetingPanelVisible", true},
            {"terminalPermission.inviteButtonVisible", true},
            {"terminalPermission.shareButtonVisible", true},
            {"terminalPermission.recordButtonVisible", true},
            {"terminalPermission.chatButtonVisible", true}};
}

void addTenant(State& state, const char* id, const char* name, const char* domain, const char* prefix)
{
    const char* meetingWindow = std::string_view(id) == HARBOUR ? "Customerization" : "Standard";
    state.tenants[id] = {id, name, domain, prefix, tenantSettings(name, prefix, meetingWindow), state.startTime};
}

void addPeople(State& state)
{
    int order = 0;
    for (const auto& seed : DEPARTMENTS) {
        state.departments[seed.id] = {seed.id, HARBOUR, seed.name, seed.parentId, ++order};
    }
    for (const auto& seed : PEOPLE) {
        const std::string key = seed.key;
        Person& person = addPerson(state, key, seed.name, seed.pinyin, key + "@harbour.test");
        person.departments[HARBOUR] = seed.departmentId;
        if (seed.hasPicture) {
            person.picture = portrait(key);
        }
    }
    for (const auto& [key, name] : LAGOON_PEOPLE) {
        addPerson(state, key, name, key == std::string("fangyu") ? key : "", std::string(key) + "@lagoon.test")
            .departments[LAGOON] = "";
    }
    Person& anna = state.people.at("u-anna");
    anna.departments[LAGOON] = "";
    anna.roles.push_back("admin");
}

/// The same ids and times at every start, so that clients which keep their history don't get it twice.
void addGroup(State& state, const char* id, const char* name, const std::vector<std::string>& members,
              std::initializer_list<std::pair<const char*, const char*>> history)
{
    constexpr std::int64_t BEGINNING = 1709542800000; // a Monday morning in March 2024
    constexpr std::int64_t MINUTE = 60 * 1000;
    Chat::Room& room = state.part<Chat>().createGroup(state, id, HARBOUR, name, members);
    room.createdAt = BEGINNING;
    for (const std::string& member : members) {
        state.part<Contacts>().add(state, Contacts::Groups, HARBOUR, member, room.id);
    }
    for (const auto& [sender, text] : history) {
        Chat::Message message;
        message.id = std::string(id) + "-" + std::to_string(room.messages.size() + 1);
        message.senderId = sender;
        message.text = text;
        state.part<Chat>().post(state, room, std::move(message));
        room.members.at(sender).confirmed = room.messages.back().number;
        room.messages.back().time = BEGINNING + room.messages.back().number * MINUTE;
    }
}

void addFriends(State& state, const char* one, const char* other)
{
    state.part<Contacts>().add(state, Contacts::People, HARBOUR, one, other);
    state.part<Contacts>().add(state, Contacts::People, HARBOUR, other, one);
}

void addTalk(State& state)
{
    for (const char* other : {"u-ben", "u-chen", "u-dora", "u-sofia"}) {
        addFriends(state, "u-anna", other);
    }
    addFriends(state, "u-ben", "u-chen");
    addGroup(state, "g-redesign", "Harbour redesign", {"u-anna", "u-ben", "u-chen", "u-sofia", "u-liuyang"},
             {{"u-anna", "Morning! The new colours are in the shared folder."},
              {"u-liuyang", "看到了，标题的颜色再深一点会更好。"},
              {"u-ben", "Agreed. I'll try both in the client today."},
              {"u-sofia", "Let's look at it together at ten."}});
    addGroup(state, "g-dinner", "周五聚餐", {"u-chen", "u-anna", "u-lina", "u-ben"},
             {{"u-chen", "这周五晚上一起吃饭吗？"}, {"u-lina", "好呀，六点半？"}, {"u-anna", "Count me in!"}});
    seedChats(state, HARBOUR, "g-dinner");
}

void addEquipment(State& state, const char* id, const char* name, const char* description)
{
    auto& devices = state.part<Devices>();
    Device device;
    device.id = id;
    device.tenantId = HARBOUR;
    device.name = name;
    device.description = description;
    device.serialNumber = "HB" + sha256Hex(id).substr(0, 8);
    device.dialNumber = devices.freeNumber(state, HARBOUR, id);
    device.type = "H323";
    device.isRoomDevice = true;
    devices.all[id] = device;
}

nlohmann::json roomSettings(const std::string& title)
{
    return {{"title", title},  {"passcode", ""},         {"participantLimit", 100}, {"inviteMode", "0"},
            {"usePmi", false}, {"editableUsePmi", true}, {"joinBeforeHost", true},  {"waitingRoom", false},
            {"chat", true},    {"fileTransfer", true},   {"allowStream", true},     {"allowInterpretation", true}};
}

void addRooms(State& state)
{
    auto& conferences = state.part<Conferences>();
    const auto add = [&](const std::string& id, const std::string& tenantId, const std::string& title,
                         const std::string& number, const std::string& ownerId) -> nlohmann::json& {
        conferences.rooms[id] = {id, tenantId, number, ownerId, roomSettings(title)};
        return conferences.rooms[id].settings;
    };
    for (const auto& seed : PEOPLE) {
        const Person& person = state.people.at(std::string("u-") + seed.key);
        if (person.id != WITHOUT_A_ROOM) {
            add(std::string("r-") + seed.key, HARBOUR, person.name, std::to_string(person.meetingNumber), person.id);
        }
    }
    for (const auto& [key, name] : LAGOON_PEOPLE) {
        const Person& person = state.people.at(std::string("u-") + key);
        add(std::string("r-") + key, LAGOON, name, std::to_string(person.meetingNumber), person.id);
    }
    conferences.rooms.at("r-dora").settings["usePmi"] = true;
    add("r-lighthouse", HARBOUR, "Lighthouse", "603000001", "");
    add("r-pier", HARBOUR, "Pier 4", "603000002", "");
    add("r-harbour-hall", HARBOUR, "海港厅", "603000003", "")
        .update({{"participantLimit", 300}, {"vip", true}, {"allowWebinar", true}, {"webinarLimit", 200}});
    add("r-jetty", LAGOON, "Jetty", "613000001", "");

    addEquipment(state, "e-lighthouse", "Lighthouse screen", "Third floor");
    addEquipment(state, "e-pier", "Pier 4 camera", "Ground floor");
    addEquipment(state, "e-hall", "海港厅主屏", "二楼");
    conferences.places = {
        {"p-lighthouse",
         {"p-lighthouse", HARBOUR, "Lighthouse", "12 seats, third floor", "d-design", {"e-lighthouse"}}},
        {"p-pier", {"p-pier", HARBOUR, "Pier 4", "6 seats, ground floor", "d-sales", {"e-pier"}}},
        {"p-hall", {"p-hall", HARBOUR, "海港厅", "40 个座位，二楼", "d-operations", {"e-hall"}}}};
}

/// The first of the people owns it.
nlohmann::json planOf(const char* title, const char* roomId, std::int64_t start, std::int64_t minutes,
                      std::initializer_list<const char*> people)
{
    nlohmann::json participants = nlohmann::json::array();
    for (const char* person : people) {
        participants.push_back({{"type", "USER"}, {"userId", person}, {"isOperator", participants.empty()}});
    }
    return {{"title", title},
            {"roomId", roomId},
            {"usePmi", false},
            {"startTime", start},
            {"duration", minutes * 60 * 1000},
            {"passcode", ""},
            {"participantLimit", 100},
            {"inviteMode", "0"},
            {"joinBeforeHost", true},
            {"enableNotification", {0, 0}},
            {"participants", participants}};
}

void addConferences(State& state)
{
    constexpr std::int64_t HOUR = 60 * 60 * 1000;
    constexpr std::int64_t DAY = 24 * HOUR;
    // Nothing begins while somebody has only just signed in.
    const std::int64_t nextHour = ((state.startTime + HOUR / 4) / HOUR + 1) * HOUR;
    const auto add = [&](const char* id, const nlohmann::json& plan) {
        planConference(state, HARBOUR, plan["participants"][0]["userId"], plan, id);
    };
    nlohmann::json planning =
        planOf("Release planning", "r-ben", nextHour + 2 * HOUR, 60, {"u-ben", "u-anna", "u-chen", "u-priya"});
    planning["passcode"] = "2468";
    add("c-planning", planning);
    add("c-review", planOf("Design review", "r-pier", nextHour, 45, {"u-anna", "u-ben", "u-sofia", "u-liuyang"}));
    add("c-weekly", planOf("平台组周会", "r-chen", nextHour + DAY, 30, {"u-chen", "u-anna", "u-xuwei", "u-grace"}));
    add("c-breakfast",
        planOf("Breakfast talk", "r-dora", nextHour + 3 * DAY, 90, {"u-dora", "u-anna", "u-ben", "u-chen"}));
    add("c-kickoff", planOf("Kick-off", "r-anna", nextHour - 2 * DAY, 60, {"u-anna", "u-ben", "u-dora"}));

    // Four Thursdays at ten.
    nlohmann::json critique =
        planOf("Design critique", "r-harbour-hall", 10 * HOUR, 60, {"u-anna", "u-sofia", "u-elif"});
    const std::int64_t firstDay = localMidnight(state.startTime + 5 * DAY);
    critique.update({{"type", "1"},
                     {"cron", "0 0 0 ? * 5"},
                     {"participantLimit", 300},
                     {"recurrenceStartTime", firstDay},
                     {"recurrenceEndTime", localMidnight(firstDay + 28 * DAY + 12 * HOUR) - 1000}});
    planSeries(state, HARBOUR, "u-anna", critique, "s-critique");

    Conference& model = state.part<Conferences>().templates["m-handover"];
    model.id = "m-handover";
    model.tenantId = HARBOUR;
    model.ownerId = "u-anna";
    model.plan = planOf("Design handover", "r-anna", 0, 60, {"u-anna", "u-ben", "u-chen"});
    model.plan["templateName"] = "Handover";
}

} // namespace

void seed(State& state)
{
    state.sdkKeys["demo-key"] = "demo-secret";
    addTenant(state, HARBOUR, "Harbour Studio", "harbour.test", "60");
    addTenant(state, LAGOON, "Lagoon Works", "lagoon.test", "61");
    addPeople(state);
    state.part<Accounts>().bindingCodes["24681357"] = {"u-clara", HARBOUR};
    addTalk(state);
    seedContacts(state);
    addRooms(state);
    addConferences(state);
}
