/*
 * Edits the people and departments of one tenant and tells signed-in users, and also fills State
 * with sample contacts and a large crowd. An edit changes State first and then passes through
 * announce, which stamps the tenant's directoryTime and notifies the users. A Person is shared by
 * all tenants: belonging to one is an entry in person.departments under the tenant's id, whose
 * value is the department. The seed functions write to State directly, without an announcement,
 * and build on people and tenants that are already there.
 */
#include "directory.h"

#include "chat.h"
#include "contacts.h"

#include <algorithm>

using nlohmann::json;

namespace {

constexpr char HARBOUR[] = "t-harbour";
constexpr char LAGOON[] = "t-lagoon";

// Changes ASCII letters only. Bytes from 128 up are parts of UTF-8 characters and must stay as
// they are, so "Inês" becomes "inês".
std::string lowerCase(std::string text)
{
    std::transform(text.begin(), text.end(), text.begin(),
                   [](unsigned char letter) { return letter < 128 ? std::tolower(letter) : letter; });
    return text;
}

// A group has to be entered twice: as a room of Chat, and in the group contacts of each member.
void addGroup(State& state, const char* id, const char* tenantId, const char* name,
              const std::vector<std::string>& members)
{
    state.part<Chat>().createGroup(state, id, tenantId, name, members);
    for (const std::string& member : members) {
        state.part<Contacts>().add(state, Contacts::Groups, tenantId, member, id);
    }
}

} // namespace

Person& addPerson(State& state, const std::string& key, const std::string& name, const std::string& pinyin,
                  const std::string& account)
{
    static const std::string password = sha256Hex("harbour");
    // Counted before operator[] below adds the person, so the first one gets number 1 and the
    // meeting number 601000001.
    const auto number = static_cast<std::int64_t>(state.people.size() + 1);
    Person& person = state.people["u-" + key];
    person.id = "u-" + key;
    person.account = account;
    person.name = name;
    person.pinyin = pinyin.empty() ? lowerCase(name) : pinyin;
    person.passwordDigest = password;
    person.phone = std::to_string(2025550100 + number);
    person.meetingNumber = 601000000 + number;
    person.roles = {"user"};
    return person;
}

DirectoryEditor::DirectoryEditor(State& state, std::string tenantId)
    : m_state(state)
    , m_tenantId(std::move(tenantId))
{
}

void DirectoryEditor::announce(const char* family, const json& event)
{
    // The new time is set before anybody is notified, so a client that asks at once already finds
    // it.
    m_state.tenants.at(m_tenantId).directoryTime = m_state.tick();
    // A user may be signed in over several connections; the set makes sure that each is notified
    // once.
    std::set<std::string> users;
    for (const auto& [peer, session] : m_state.sessions) {
        users.insert(session.userId);
    }
    for (const std::string& user : users) {
        m_state.notify(user, m_tenantId, family, event);
    }
}

void DirectoryEditor::announcePerson(const char* action, const std::string& id)
{
    announce("trans_proxy_event", {{"event", "user_info_change"}, {"action", action}, {"userIds", json::array({id})}});
}

void DirectoryEditor::announceDepartment()
{
    announce("authmgr_event", {{"event", "department_change"}});
}

void DirectoryEditor::addPerson(const std::string& key, const std::string& name, const std::string& departmentId)
{
    // The :: is needed, as the plain name would find this method instead of the free function. The
    // empty pinyin makes the lower-case name stand in for it.
    Person& person = ::addPerson(m_state, key, name, {}, key + "@" + m_state.tenants.at(m_tenantId).domain);
    person.departments[m_tenantId] = departmentId;
    announcePerson("user-add", person.id);
}

void DirectoryEditor::renamePerson(const std::string& id, const std::string& name)
{
    Person& person = m_state.people.at(id);
    person.name = name;
    // The pinyin is derived from the name and has to follow it, or a search by it would still go
    // by the old one.
    person.pinyin = lowerCase(name);
    auto& contacts = m_state.part<Contacts>();
    for (const std::string& keeper : contacts.keepersOf(m_tenantId, id)) {
        // The name is logged as a change in the book of each person who keeps this one as a
        // contact.
        logContactChange(m_state, contacts.book(Contacts::People, m_tenantId, keeper), Contacts::People, "",
                         "InfoChange", json::array({{{"userId", id}, {"name", name}, {"pinyin", person.pinyin}}}));
    }
    // The rooms are not filtered by tenant, because the name belongs to the person and changes
    // everywhere. The new time marks the member list as changed.
    for (auto& [roomId, room] : m_state.part<Chat>().rooms) {
        if (room.members.count(id) != 0) {
            room.membersChangedAt = m_state.tick();
        }
    }
    announcePerson("user-update", id);
}

void DirectoryEditor::movePerson(const std::string& id, const std::string& departmentId)
{
    // With at(), a person outside the tenant causes an exception; operator[] would quietly make
    // them a member.
    m_state.people.at(id).departments.at(m_tenantId) = departmentId;
    announcePerson("user-update", id);
}

void DirectoryEditor::deletePerson(const std::string& id)
{
    leaveAllGroups(m_state, m_tenantId, id);
    auto& contacts = m_state.part<Contacts>();
    for (const std::string& keeper : contacts.keepersOf(m_tenantId, id)) {
        contacts.remove(m_state, Contacts::People, m_tenantId, keeper, id);
    }
    // Only the membership ends. The person stays in State::people, so other tenants keep them and
    // lookups by id still succeed.
    m_state.people.at(id).departments.erase(m_tenantId);
    announcePerson("user-delete", id);
}

void DirectoryEditor::addDepartment(const std::string& id, const std::string& name, const std::string& parentId)
{
    // Departments of all tenants are counted: with three present, the new one gets order 4.
    const auto order = static_cast<int>(m_state.departments.size() + 1);
    m_state.departments[id] = {id, m_tenantId, name, parentId, order};
    announceDepartment();
}

void DirectoryEditor::renameDepartment(const std::string& id, const std::string& name)
{
    m_state.departments.at(id).name = name;
    announceDepartment();
}

void DirectoryEditor::moveDepartment(const std::string& id, const std::string& parentId)
{
    m_state.departments.at(id).parentId = parentId;
    announceDepartment();
}

void DirectoryEditor::deleteDepartment(const std::string& id)
{
    // If B lies under A and holds C, deleting B puts C and B's people under A. If B has no parent,
    // the empty id moves them to the company itself.
    const std::string parentId = m_state.departments.at(id).parentId;
    for (auto& [otherId, department] : m_state.departments) {
        if (department.parentId == id) {
            department.parentId = parentId;
        }
    }
    for (auto& [personId, person] : m_state.people) {
        // The membership is checked first, since at() would throw for people of other tenants.
        if (person.belongsTo(m_tenantId) && person.departments.at(m_tenantId) == id) {
            person.departments.at(m_tenantId) = parentId;
        }
    }
    m_state.departments.erase(id);
    announceDepartment();
}

void seedContacts(State& state)
{
    auto& contacts = state.part<Contacts>();
    Contacts::Book& annas = contacts.book(Contacts::People, HARBOUR, "u-anna");
    annas.sets.push_back({"s-project", "Project team", 2, false});
    for (const char* id : {"u-ben", "u-sofia"}) {
        // The result is used without a check, so both must already be among Anna's contacts when
        // this runs.
        annas.contact(id)->setId = "s-project";
    }

    state.tenants.at(LAGOON).settings["general.enableEntBook"] = false;
    Contacts::Book& luis = contacts.book(Contacts::People, LAGOON, "u-luis");
    luis.sets.push_back({"s-sailing", "Sailing club", 2, false});
    // Friendship is stored once per side, so the three pairs make six entries. The reference luis
    // is used again afterwards and relies on its book staying in place meanwhile.
    for (const auto& [one, other] : {std::pair{"u-luis", "u-ines"}, {"u-luis", "u-anna"}, {"u-ines", "u-fangyu"}}) {
        contacts.add(state, Contacts::People, LAGOON, one, other);
        contacts.add(state, Contacts::People, LAGOON, other, one);
    }
    luis.contact("u-ines")->setId = "s-sailing";
    luis.contact("u-ines")->remark = "Skipper Inês";
    contacts.requests.push_back({"q-fangyu", LAGOON, "u-fangyu", "u-luis", "", "We met at the regatta."});
    addGroup(state, "g-regatta", LAGOON, "Spring regatta", {"u-luis", "u-ines", "u-anna"});
}

void seedCrowd(State& state)
{
    constexpr int everybody = 20000;
    constexpr int largest = 5000;
    constexpr int usual = 500;
    const char* const given[] = {"Ada", "Bruno", "Carla", "Dev", "Edith", "Farid", "Gita", "Hugo", "Iris", "Jonas"};
    const char* const family[] = {"Alder", "Birch", "Cedar", "Elm", "Hazel", "Larch", "Maple"};

    // Those already in the tenant count towards the total: with 12 there, 19,988 are added.
    const auto there = std::count_if(state.people.begin(), state.people.end(),
                                     [](const auto& entry) { return entry.second.belongsTo(HARBOUR); });
    std::vector<std::string> members{"u-anna"};
    for (int number = 0; number < everybody - there; ++number) {
        // Numbers 0 to 4999 go to branch 0, the large department. From there on, 5000 to 5499 give
        // branch 1, 5500 to 5999 branch 2, and so on.
        const int branch = number < largest ? 0 : (number - largest) / usual + 1;
        const std::string suffix = std::to_string(branch);
        const std::string departmentId = branch == 0 ? "d-crowd" : "d-branch" + suffix;
        // Written again for each person with the same values, which saves asking whether the
        // department exists.
        state.departments[departmentId] = {departmentId, HARBOUR, branch == 0 ? "Field service" : "Branch " + suffix,
                                           "", 100 + branch};
        // Adding 100000 and dropping the first digit pads to five places: 42 gives "00042", and
        // the name becomes "Carla Alder 00042". The digits keep names apart that repeat after 70
        // people.
        const std::string digits = std::to_string(100000 + number).substr(1);
        const std::string name = std::string(given[number % 10]) + " " + family[number % 7] + " " + digits;
        Person& person = addPerson(state, "p" + digits, name, {}, "p" + digits + "@harbour.test");
        person.departments[HARBOUR] = departmentId;
        // Anna is in the list from the start, so 499 of the crowd join her.
        if (members.size() < usual) {
            members.push_back(person.id);
        }
    }
    addGroup(state, "g-crowd", HARBOUR, "All hands", members);
}
