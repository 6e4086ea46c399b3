#pragma once

#include "state.h"

/// What an administrator does to one tenant's directory. Every change gives it a new time, and everybody who is signed
/// in there hears of it. For use inside LocalService::run():
///
///     service.run([](State& state) { DirectoryEditor(state, "t-harbour").renamePerson("u-ben", "Benjamin"); });
///
/// An empty department id is the company itself. An unknown id throws std::out_of_range.
class DirectoryEditor
{
public:
    DirectoryEditor(State& state, std::string tenantId);

    /// The key "zoe" gives the id "u-zoe" and an account at the tenant's domain, with everybody's password.
    void addPerson(const std::string& key, const std::string& name, const std::string& departmentId);
    void renamePerson(const std::string& id, const std::string& name);
    void movePerson(const std::string& id, const std::string& departmentId);
    /// He leaves the tenant, its groups and the others' contacts.
    void deletePerson(const std::string& id);

    void addDepartment(const std::string& id, const std::string& name, const std::string& parentId);
    void renameDepartment(const std::string& id, const std::string& name);
    void moveDepartment(const std::string& id, const std::string& parentId);
    /// What it held goes to its parent.
    void deleteDepartment(const std::string& id);

private:
    void announce(const char* family, const nlohmann::json& event);
    void announcePerson(const char* action, const std::string& id);
    void announceDepartment();

    State& m_state;
    const std::string m_tenantId;
};

/// A person with the demonstration password, who belongs to no tenant. Without a pinyin, the name stands for it.
Person& addPerson(State& state, const std::string& key, const std::string& name, const std::string& pinyin,
                  const std::string& account);

/// The classifications, friends and requests that are there from the start.
void seedContacts(State& state);

/// Fills Harbour Studio up to 20,000 people: 5,000 of them in the department "d-crowd", the others in departments of
/// 500. Anna owns "g-crowd", a group of 500.
void seedCrowd(State& state);
