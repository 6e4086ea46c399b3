/*
 * Keeps the address books of users, one for people and one for groups per user and tenant, and
 * answers the clients' requests about them. A handler finds the book through Contacts::book,
 * changes it, has the change logged with a time, and then tells the user's devices. A device that
 * was told can ask changesSince for the log entries after the time it knows, or learn there that
 * it must load the whole list. Friend requests lie in one list shared by all users, and an agreed
 * one becomes a contact in both people's books. Pointers to sets and contacts point into the
 * book's vectors, so they hold only until that vector is changed.
 */
#include "contacts.h"

#include "chat.h"
#include "qorjson.h"
#include "router.h"

#include <algorithm>
#include <ctime>

using nlohmann::json;
using Kind = Contacts::Kind;
namespace Json = Qor::Json;

namespace {

// The event for a new request. The events for an agreed request and for a deleted friend have the
// same beginning but are written out where they are sent, so a change here doesn't reach them.
constexpr char REQUEST_FAMILY[] = "addressbook_contactrequest";

// Gives a pointer into the list itself, or null when no entry has the id. Callers write through it
// and also compute an index from it, so it mustn't be turned into a copy.
template<class List>
auto findById(List& list, const std::string& id)
{
    const auto found = std::find_if(list.begin(), list.end(), [&](const auto& entry) { return entry.id == id; });
    return found == list.end() ? nullptr : &*found;
}

// The word goes into the keys of the books and into the types of log entries. As the default set's
// id is a hash of the key, another word here would also change those ids.
std::string word(Kind kind)
{
    return kind == Contacts::People ? "Person" : "Group";
}

std::string idName(Kind kind)
{
    return kind == Contacts::People ? "userId" : "groupId";
}

// Whatever isn't one of the two spellings of group counts as people, a missing or unknown type
// too, so no request fails because of its type.
Kind kindOf(const std::string& type)
{
    return type == "GROUP" || type == "group" ? Contacts::Groups : Contacts::People;
}

// UTC with three digits of milliseconds. For 5042 the seconds are 5 and the rest is 42; 1000 + 42
// gives "1042", and without its first digit "042", so the text ends in "05.042Z". Adding 1000 is
// what keeps the leading zeros.
std::string isoTime(std::int64_t milliseconds)
{
    const std::time_t seconds = milliseconds / 1000;
    std::tm parts = {};
    gmtime_r(&seconds, &parts);
    char text[40];
    const auto size = std::strftime(text, sizeof text, "%Y-%m-%dT%H:%M:%S", &parts);
    const std::string fraction = std::to_string(1000 + milliseconds % 1000).substr(1);
    return std::string(text, size) + "." + fraction + "Z";
}

/// A request for the caller's own address book.
struct BookCall
{
    // The book is created on first use, so a handler that has a BookCall needs no check for a
    // missing book. The kind is declared before the book because the book's initializer uses it.
    BookCall(State& state, const Request& request, const std::string& type)
        : kind(kindOf(type))
        , book(state.part<Contacts>().book(kind, request.tenantId, request.userId))
    {
    }

    Kind kind;
    // A reference to the stored book, so handlers change the book itself even through a const
    // BookCall.
    Contacts::Book& book;
};

/// The user's other devices load the address book anew.
void tellOwnDevices(State& state, const Request& request, Kind kind)
{
    // The last argument is the peer of the session that made the request, or 0 when the request
    // has no session. Handlers call this after their change, so that a device that loads at once
    // gets the new state.
    state.notify(request.userId, request.tenantId, "addressbook_change_me",
                 {{"type", kind == Contacts::People ? "human" : "group"}}, request.session ? request.session->peer : 0);
}

Answer notFound()
{
    return Answer::failure("SET_NOT_FOUND", 404);
}

// Sets

json setForm(const Contacts::Set& set)
{
    return {{"_id", set.id}, {"name", set.name}, {"order", set.order}, {"default", set.isDefault}};
}

Answer listSets(State& state, const Request& request)
{
    json list = json::array();
    // The BookCall is gone before the loop runs, but its book is a reference to the one in
    // Contacts, so the sets outlive it.
    for (const auto& set : BookCall(state, request, request.queryText("type")).book.sets) {
        list.push_back(setForm(set));
    }
    return Answer::success({{"list", list}});
}

Answer addSet(State& state, const Request& request)
{
    const BookCall call(state, request, Json::text(request.body, "type"));
    const std::string name = Json::text(request.body, "name");
    if (name.empty()) {
        return Answer::failure("BAD_REQUEST");
    }
    int order = 0;
    // A new set goes behind the highest order in use, not behind the number of sets, because
    // deleting leaves gaps. With orders 1, 2 and 5 left it gets 6, where counting would give 4 and
    // put it before the last.
    for (const auto& set : call.book.sets) {
        order = std::max(order, set.order + 1);
    }
    call.book.sets.push_back({randomHex(12), name, order, false});
    const json form = setForm(call.book.sets.back());
    logContactChange(state, call.book, call.kind, "Add", "Set", json::array({form}));
    tellOwnDevices(state, request, call.kind);
    return Answer::success(form);
}

/// The path names a set without its kind.
struct SetCall
{
    SetCall(State& state, const Request& request)
    {
        // Both books of the caller are searched, and created if need be. When neither has the set,
        // the pointers stay null, so handlers must test the set before they touch the book.
        for (const Kind candidate : {Contacts::People, Contacts::Groups}) {
            auto& candidateBook = state.part<Contacts>().book(candidate, request.tenantId, request.userId);
            if (Contacts::Set* found = candidateBook.set(request.parameter("set"))) {
                kind = candidate;
                book = &candidateBook;
                set = found;
            }
        }
    }

    Kind kind = Contacts::People;
    Contacts::Book* book = nullptr;
    // Points into the book's vector of sets. Sorting, inserting or erasing there makes it point to
    // another set or to nothing, so handlers that do so copy the id first.
    Contacts::Set* set = nullptr;
};

Answer renameSet(State& state, const Request& request)
{
    const SetCall call(state, request);
    if (!call.set) {
        return notFound();
    }
    // The default set can be neither renamed, moved nor deleted. Other code relies on its being
    // there, as the home of contacts without a set of their own.
    if (call.set->isDefault) {
        return Answer::failure("OPERATION_NOT_PERMIT", 403);
    }
    // A body without a name leaves the old one, and the change is logged and told all the same.
    call.set->name = Json::text(request.body, "name", call.set->name);
    logContactChange(state, *call.book, call.kind, "Update", "Set",
                     json::array({{{"setId", call.set->id}, {"name", call.set->name}}}));
    tellOwnDevices(state, request, call.kind);
    return Answer::success(setForm(*call.set));
}

/// The set takes the place, counted from 1; those behind it move on. The default set stays first.
Answer moveSet(State& state, const Request& request)
{
    const SetCall call(state, request);
    if (!call.set) {
        return notFound();
    }
    if (call.set->isDefault) {
        return Answer::failure("OPERATION_NOT_PERMIT", 403);
    }
    const std::string id = call.set->id;
    auto& sets = call.book->sets;
    std::sort(sets.begin(), sets.end(), [](const auto& a, const auto& b) { return a.order < b.order; });
    // Searched anew by id, because after the sort call.set may point to a different set.
    const auto from = std::find_if(sets.begin(), sets.end(), [&](const auto& set) { return set.id == id; });
    const Contacts::Set moved = *from;
    sets.erase(from);
    const auto last = static_cast<std::int64_t>(sets.size());
    // The place is held between 2 and one behind the last, as 1 belongs to the default set. With
    // A, B, C, D and D to go to 2, three are left after the erase, the range is 2 to 4, and D is
    // inserted at index 1: A, D, B, C. An order of 9 becomes 4, index 3, which is the end. The
    // default set is still among the rest, so the upper bound is at least 2.
    sets.insert(sets.begin() + std::clamp<std::int64_t>(Json::number(request.body, "order"), 2, last + 1) - 1, moved);
    json list = json::array();
    json changes = json::array();
    for (std::size_t i = 0; i < sets.size(); ++i) {
        // All sets are numbered from 1 again, which also closes gaps that deleted sets have left.
        // That is why the answer and the log name every set and not just the moved one.
        sets[i].order = static_cast<int>(i + 1);
        list.push_back({{"_id", sets[i].id}, {"order", sets[i].order}});
        changes.push_back({{"setId", sets[i].id}, {"order", sets[i].order}});
    }
    logContactChange(state, *call.book, call.kind, "Order", "Set", changes);
    tellOwnDevices(state, request, call.kind);
    return Answer::success({{"list", list}});
}

/// Its contacts go back to the default set.
Answer deleteSet(State& state, const Request& request)
{
    const SetCall call(state, request);
    if (!call.set) {
        return notFound();
    }
    if (call.set->isDefault) {
        return Answer::failure("OPERATION_NOT_PERMIT", 403);
    }
    const std::string id = call.set->id;
    auto& sets = call.book->sets;
    // The distance from the start of the vector is the set's index. From here on call.set no
    // longer points to the deleted set, so the steps below use the copied id.
    sets.erase(sets.begin() + (call.set - sets.data()));
    const std::string home = call.book->defaultSet().id;
    for (auto& contact : call.book->contacts) {
        if (contact.setId == id) {
            contact.setId = home;
        }
    }
    // One entry stands for the set and for its contacts: it names the default set, so a client can
    // refile them itself. The single moves aren't logged.
    logContactChange(state, *call.book, call.kind, "Del", "Set",
                     json::array({{{"setId", id}, {"defaultSetId", home}}}));
    tellOwnDevices(state, request, call.kind);
    return Answer::success({{"_id", id}});
}

// Contacts

json resourceForm(State& state, Kind kind, const std::string& tenantId, const Contacts::Contact& contact)
{
    json resource = {{"id", contact.id},
                     {"name", contactName(state, kind, tenantId, contact.id)},
                     {"headUrl", ""},
                     {"remarkName", contact.remark}};
    // Groups, and people who are no longer found in the tenant, keep the empty picture and get no
    // "username".
    if (const Person* person = kind == Contacts::People ? state.colleague(contact.id, tenantId) : nullptr) {
        resource["username"] = person->account;
        resource["headUrl"] = state.pictureUrl(*person);
    }
    return resource;
}

// Belongs to the person's own name, so it is left empty once the user has given a remark, and for
// groups and people who aren't found.
std::string pinyin(State& state, Kind kind, const std::string& tenantId, const Contacts::Contact& contact)
{
    const Person* person = kind == Contacts::People ? state.colleague(contact.id, tenantId) : nullptr;
    return person && contact.remark.empty() ? person->pinyin : std::string();
}

Answer listContacts(State& state, const Request& request)
{
    const BookCall call(state, request, request.queryText("type"));
    json list = json::array();
    for (const auto& contact : call.book.contacts) {
        list.push_back({{"setId", contact.setId},
                        {"pinyin", pinyin(state, call.kind, request.tenantId, contact)},
                        {"createdAt", isoTime(contact.since)},
                        {"resource", resourceForm(state, call.kind, request.tenantId, contact)}});
    }
    return Answer::success({{"list", list}});
}

/// Files the contact in another set, or gives it a name of the user's own; the body has one of the two.
Answer changeContact(State& state, const Request& request)
{
    const BookCall call(state, request, Json::text(request.body, "type"));
    Contacts::Contact* contact = call.book.contact(request.parameter("contact"));
    if (!contact) {
        return Answer::failure("CONTACT_NOT_FOUND", 404);
    }
    json change = {{idName(call.kind), contact->id}};
    // If the body has both, the set counts and the name is ignored.
    if (request.body.contains("setId")) {
        const std::string named = Json::text(request.body, "setId");
        // An empty id means the default set, whereas an id that the book doesn't have is refused
        // before anything is changed.
        const std::string setId = named.empty() ? call.book.defaultSet().id : named;
        if (!call.book.set(setId)) {
            return notFound();
        }
        contact->setId = setId;
        change["setId"] = setId;
        logContactChange(state, call.book, call.kind, "Move", "", json::array({change}));
    } else {
        contact->remark = Json::text(request.body, "name");
        // A remark makes no log entry. Instead its time is kept, and changesSince asks for the
        // full list from devices whose last time lies before it.
        call.book.remarkTime = state.tick();
    }
    tellOwnDevices(state, request, call.kind);
    return Answer::success({{"setId", contact->setId},
                            {"pinyin", pinyin(state, call.kind, request.tenantId, *contact)},
                            {"resource", resourceForm(state, call.kind, request.tenantId, *contact)}});
}

/// Friends part on both sides.
Answer deleteFriend(State& state, const Request& request)
{
    auto& contacts = state.part<Contacts>();
    const std::string other = request.parameter("contact");
    // Only the caller's side is checked. If the other doesn't have him as a contact, the second
    // removal below does nothing.
    if (!contacts.book(Contacts::People, request.tenantId, request.userId).contact(other)) {
        return Answer::failure("CONTACT_NOT_FOUND", 404);
    }
    contacts.remove(state, Contacts::People, request.tenantId, request.userId, other);
    contacts.remove(state, Contacts::People, request.tenantId, other, request.userId);
    // The other user gets an event of his own, since tellOwnDevices reaches just the caller's
    // devices.
    state.notify(other, request.tenantId, "addressbook_contactrequest_delete",
                 {{"delUser", {{"_id", request.userId}}}});
    tellOwnDevices(state, request, Contacts::People);
    return Answer::success({{"userId", other}});
}

// Favourites of the company's directory: contacts that need no consent

Answer addFavourite(State& state, const Request& request)
{
    const std::string other = Json::text(request.body, "userId");
    const Person* person = state.colleague(other, request.tenantId);
    if (!person || other == request.userId) {
        return Answer::failure("USER_NOT_FOUND", 404);
    }
    auto& contacts = state.part<Contacts>();
    // Goes into the caller's book alone. If the person is in it already, nothing changes, and the
    // answer gives the set where he was before, not the one in the body.
    contacts.add(state, Contacts::People, request.tenantId, request.userId, other, Json::text(request.body, "setId"));
    tellOwnDevices(state, request, Contacts::People);
    // Can't be null: the person was there already or has just been added.
    const auto* contact = contacts.book(Contacts::People, request.tenantId, request.userId).contact(other);
    return Answer::success(
        {{"userId", other}, {"name", person->name}, {"headUrl", state.pictureUrl(*person)}, {"setId", contact->setId}});
}

Answer removeFavourite(State& state, const Request& request)
{
    const std::string other = request.parameter("contact");
    // Removing somebody who isn't a contact succeeds as well. Unlike deleteFriend, this leaves the
    // other's book alone and tells him nothing.
    state.part<Contacts>().remove(state, Contacts::People, request.tenantId, request.userId, other);
    tellOwnDevices(state, request, Contacts::People);
    return Answer::success({{"userId", other}});
}

// Friend requests

Answer askForFriendship(State& state, const Request& request)
{
    const std::string other = Json::text(request.body, "receiveUserId");
    const Person* receiver = state.colleague(other, request.tenantId);
    if (!receiver || other == request.userId) {
        return Answer::failure("USER_NOT_FOUND", 404);
    }
    auto& requests = state.part<Contacts>().requests;
    // Asking again replaces the open request.
    requests.erase(std::remove_if(requests.begin(), requests.end(),
                                  [&](const auto& old) {
                                      // Requests that were answered stay in the list, and so does
                                      // one that the other has made in the opposite direction.
                                      return old.from == request.userId && old.to == other &&
                                             old.tenantId == request.tenantId && old.status == "apply";
                                  }),
                   requests.end());
    // The status isn't given, so a new request begins with the default of its type.
    requests.push_back({randomHex(12), request.tenantId, request.userId, other, Json::text(request.body, "setId"),
                        Json::text(request.body, "requestDetail")});
    state.notify(other, request.tenantId, REQUEST_FAMILY,
                 {{"applyUser", state.describe(state.people.at(request.userId))},
                  {"requestDetail", requests.back().text},
                  {"applicationId", requests.back().id}});
    json answer = state.describe(*receiver);
    answer["receiveUserId"] = other;
    answer["setId"] = requests.back().setId;
    answer["status"] = requests.back().status;
    return Answer::success(answer);
}

// The caller has set the status before, as it is copied to the opposite request. "made" is itself
// an entry of the list of requests, so nothing may be added to or removed from that list while
// this runs.
void makeFriends(State& state, const Contacts::FriendRequest& made)
{
    auto& contacts = state.part<Contacts>();
    // The set that was chosen with the request is one of the asker's, so it counts for his book
    // only; the other side is added without one.
    contacts.add(state, Contacts::People, made.tenantId, made.from, made.to, made.setId);
    contacts.add(state, Contacts::People, made.tenantId, made.to, made.from);
    for (auto& other : contacts.requests) { // If both have asked.
        if (other.from == made.to && other.to == made.from && other.tenantId == made.tenantId) {
            other.status = made.status;
        }
    }
    json receiver = state.describe(state.people.at(made.to));
    receiver["remarkName"] = "";
    // Read from the book and not from the request, because the wish may have named an unknown set,
    // or the contact may have been there already in another.
    receiver["setId"] = contacts.book(Contacts::People, made.tenantId, made.from).contact(made.to)->setId;
    state.notify(made.from, made.tenantId, "addressbook_contactrequest_agree", {{"receiveUser", receiver}});
}

Answer answerRequest(State& state, const Request& request)
{
    const std::string from = Json::text(request.body, "applyUserId");
    auto& requests = state.part<Contacts>().requests;
    // Only an open request to the caller can be answered. Once it has another status, a second
    // answer gets 404.
    const auto open = std::find_if(requests.begin(), requests.end(), [&](const auto& made) {
        return made.from == from && made.to == request.userId && made.tenantId == request.tenantId &&
               made.status == "apply";
    });
    if (open == requests.end()) {
        return Answer::failure("REQUEST_NOT_FOUND", 404);
    }
    // The client's word is kept as it is. "agree" alone makes contacts; with another word the
    // request merely stays in the list with that status, and the asker gets no event from here.
    open->status = Json::text(request.body, "status");
    if (open->status == "agree") {
        makeFriends(state, *open);
    }
    tellOwnDevices(state, request, Contacts::People);
    json answer = state.describe(state.people.at(from));
    answer["applyUserId"] = from;
    answer["status"] = open->status;
    return Answer::success(answer);
}

Answer listRequests(State& state, const Request& request)
{
    json list = json::array();
    // Those that the caller received, the answered ones among them; the status tells them apart.
    // What he sent himself isn't listed.
    for (const auto& made : state.part<Contacts>().requests) {
        if (made.to == request.userId && made.tenantId == request.tenantId) {
            list.push_back({{"_id", made.id},
                            {"status", made.status},
                            {"requestDetail", made.text},
                            {"applyHumanResourceId", state.describe(state.people.at(made.from))}});
        }
    }
    return Answer::success({{"total", list.size()}, {"list", list}});
}

Answer deleteRequest(State& state, const Request& request)
{
    auto& requests = state.part<Contacts>().requests;
    const auto found = std::find_if(requests.begin(), requests.end(), [&](const auto& made) {
        // Either side may delete it, whatever its status. Contacts that came of it remain.
        return made.id == request.parameter("request") && (made.to == request.userId || made.from == request.userId);
    });
    if (found == requests.end()) {
        return Answer::failure("REQUEST_NOT_FOUND", 404);
    }
    requests.erase(found);
    tellOwnDevices(state, request, Contacts::People);
    return Answer::success({{"_id", request.parameter("request")}});
}

/// What changed since a time. "full" asks for the whole list: nothing before the service's start is remembered,
/// and no remark.
Answer changesSince(State& state, const Request& request)
{
    const std::int64_t since = request.queryNumber("ts");
    const BookCall call(state, request, request.parameter("type"));
    // With a start at 1000 and a remark at 1500, a device that knows 1200 gets "full" and no
    // changes, as the log can't tell it of the remark. One that knows 1500 has seen it, and gets
    // just the entries later than 1500.
    const bool isFull = since < std::max(state.startTime, call.book.remarkTime);
    json changes = json::array();
    for (const json& change : call.book.log) {
        if (!isFull && Json::number(change, "ts") > since) {
            changes.push_back(change);
        }
    }
    return Answer::success({{"type", request.parameter("type")}, {"full", isFull}, {"result", changes}});
}

/// Everybody has one address book: the path names the user, who can only be the caller.
Router::Route own(Answer (*route)(State&, const Request&))
{
    // The check comes before the route, so the routes wrapped in this take the user from the
    // request's own userId and needn't look at the path.
    return [route](State& state, const Request& request) {
        return request.parameter("user") == request.userId ? route(state, request)
                                                           : Answer::failure("OPERATION_NOT_PERMIT", 403);
    };
}

} // namespace

Contacts::Set* Contacts::Book::set(const std::string& id)
{
    return findById(sets, id);
}

// Needs a book that came from Contacts::book, which puts a default set into it. The result isn't
// checked, so whoever adds another way to remove sets must keep that one.
const Contacts::Set& Contacts::Book::defaultSet() const
{
    return *std::find_if(sets.begin(), sets.end(), [](const auto& set) { return set.isDefault; });
}

Contacts::Contact* Contacts::Book::contact(const std::string& id)
{
    return findById(contacts, id);
}

Contacts::Book& Contacts::book(Kind kind, const std::string& tenantId, const std::string& userId)
{
    const std::string key = word(kind) + " " + tenantId + " " + userId;
    Book& book = m_books[key];
    // True for a new book only, since the default set can't be deleted. Its id is derived from the
    // key and not random, so the same user gets the same id whenever the book is made anew.
    if (book.sets.empty()) {
        book.sets.push_back({sha256Hex(key).substr(0, 24), kind == People ? "Friends" : "Groups", 1, true});
    }
    return book;
}

void Contacts::add(State& state, Kind kind, const std::string& tenantId, const std::string& userId,
                   const std::string& contactId, const std::string& setId)
{
    Book& own = book(kind, tenantId, userId);
    // A contact is in a book once at most. Adding it again keeps its set, remark and time, and
    // logs nothing.
    if (own.contact(contactId)) {
        return;
    }
    // A set that this book doesn't have isn't an error here; the contact goes to the default set.
    const Set* set = own.set(setId);
    const std::string home = set ? set->id : own.defaultSet().id;
    own.contacts.push_back({contactId, home, {}, state.tick()});
    logContactChange(
        state, own, kind, "Add", "",
        json::array(
            {{{idName(kind), contactId}, {"setId", home}, {"name", contactName(state, kind, tenantId, contactId)}}}));
}

void Contacts::remove(State& state, Kind kind, const std::string& tenantId, const std::string& userId,
                      const std::string& contactId)
{
    Book& own = book(kind, tenantId, userId);
    const Contact* contact = own.contact(contactId);
    if (!contact) {
        return;
    }
    // The contact's pointer gives its index, and is of no use after the erase. The log entry
    // therefore takes the id from the argument.
    own.contacts.erase(own.contacts.begin() + (contact - own.contacts.data()));
    logContactChange(state, own, kind, "Del", "", json::array({{{idName(kind), contactId}}}));
}

// The users of this tenant who have the person among their contacts. It goes through all books, so
// its cost grows with their number.
std::vector<std::string> Contacts::keepersOf(const std::string& tenantId, const std::string& personId)
{
    // The same form as the key in Contacts::book, without the user; the two must change together.
    // For tenant "t1" the prefix is "Person t1 ", and the key "Person t1 u7" yields "u7". The
    // space at the end keeps tenant "t10" out.
    const std::string prefix = word(People) + " " + tenantId + " ";
    std::vector<std::string> keepers;
    for (auto& [key, book] : m_books) {
        if (key.compare(0, prefix.size(), prefix) == 0 && book.contact(personId)) {
            keepers.push_back(key.substr(prefix.size()));
        }
    }
    return keepers;
}

// The type is put together from three words: "Add", people and "Set" give "AddPersonSet", while an
// empty last word means the contact itself, as in "DelGroup". The time is what changesSince
// compares with.
void logContactChange(State& state, Contacts::Book& book, Kind kind, const std::string& what, const std::string& toWhat,
                      json values)
{
    book.log.push_back({{"type", what + word(kind) + toWhat}, {"value", std::move(values)}, {"ts", state.tick()}});
}

std::string contactName(State& state, Kind kind, const std::string& tenantId, const std::string& id)
{
    if (kind == Contacts::Groups) {
        // Rooms are looked up without a tenant, so it is compared here; a group of another tenant
        // gives an empty name, just like one that doesn't exist.
        const Chat::Room* room = state.part<Chat>().group(id);
        return room && room->tenantId == tenantId ? room->name : std::string();
    }
    const Person* person = state.colleague(id, tenantId);
    return person ? person->name : std::string();
}

void addContactRoutes(Router& router, State&)
{
    const std::string book = "/api/quivvel/addressbook/1.0";
    const std::string user = book + "/user/{user}";
    router.add("get", user + "/contactgroup/", own(listSets));
    router.add("post", user + "/contactgroup", own(addSet));
    router.add("put", user + "/contactgroup/{set}", own(renameSet));
    router.add("put", user + "/contactgroup/{set}/order", own(moveSet));
    router.add("delete", user + "/contactgroup/{set}", own(deleteSet));
    router.add("get", user + "/contact/", own(listContacts));
    router.add("put", user + "/contact/{contact}", own(changeContact));
    router.add("delete", user + "/contact/{contact}", own(deleteFriend));
    router.add("post", user + "/enterprisecontact/", own(addFavourite));
    router.add("delete", user + "/enterprisecontact/{contact}", own(removeFavourite));

    // These paths name no user, so they go without the check of own(); their handlers pick out
    // what concerns the caller by his userId.
    router.add("post", book + "/contactrequest", askForFriendship);
    router.add("put", book + "/contactrequest", answerRequest);
    router.add("get", book + "/contactrequest/", listRequests);
    router.add("delete", book + "/contactrequest/{request}", deleteRequest);
    router.add("get", book + "/operation/{type}", changesSince);
}
