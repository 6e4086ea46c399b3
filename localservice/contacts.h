#pragma once

#include "state.h"

/// The personal address books: every user has one of people and one of chat groups in each tenant, sorted into sets.
/// Each change is logged, so that a client can catch up without loading everything.
class Contacts
{
public:
    enum Kind { People, Groups };

    struct Set
    {
        std::string id;
        std::string name;
        int order = 0; ///< counts from 1, which is the default set's
        bool isDefault = false;
    };

    struct Contact
    {
        std::string id; ///< of the person or the group
        std::string setId;
        std::string remark;
        std::int64_t since = 0;
    };

    struct Book
    {
        std::vector<Set> sets; ///< one of them is the default
        std::vector<Contact> contacts;
        nlohmann::json log = nlohmann::json::array();
        std::int64_t remarkTime = 0; ///< of the last remark, for which the log has no form

        Set* set(const std::string& id);
        const Set& defaultSet() const;
        Contact* contact(const std::string& id);
    };

    /// A user asks another one to be friends.
    struct FriendRequest
    {
        std::string id;
        std::string tenantId;
        std::string from;
        std::string to;
        std::string setId; ///< where the one who asks will keep the other
        std::string text;
        std::string status = "apply"; ///< later "agree" or "refuse"
    };

    Book& book(Kind kind, const std::string& tenantId, const std::string& userId);

    /// Files the contact; a set that the book doesn't know means the default one.
    void add(State& state, Kind kind, const std::string& tenantId, const std::string& userId,
             const std::string& contactId, const std::string& setId = {});
    void remove(State& state, Kind kind, const std::string& tenantId, const std::string& userId,
                const std::string& contactId);

    /// The users who have the person among their contacts.
    std::vector<std::string> keepersOf(const std::string& tenantId, const std::string& personId);

    std::vector<FriendRequest> requests;

private:
    std::map<std::string, Book> m_books; ///< by kind, tenant and user
};

/// Notes a change of a book: what happened ("Add", "Move"), to what ("", "Set"), and the values.
void logContactChange(State& state, Contacts::Book& book, Contacts::Kind kind, const std::string& what,
                      const std::string& toWhat, nlohmann::json values);

/// The name of a person or a group, for those who belong to the tenant.
std::string contactName(State& state, Contacts::Kind kind, const std::string& tenantId, const std::string& id);
