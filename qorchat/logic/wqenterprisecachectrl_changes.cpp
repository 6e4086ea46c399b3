// Single changes reach the cache: from the service's log, and as they happen.

#include "common/wqappcontext.h"
#include "common/wqconnectmanager.h"
#include "common/wqdatatmanager.h"
#include "filemanager/wqavatarmanager.h"
#include "logic/wqenterprisecachectrl.h"
#include "logic/wqenterprisecachedb.h"
#include "tools/jsonreader.h"

namespace {

using DB = WqEnterpriseCacheDB;
using Hub = WqConnectManager;

// Builds a person or a group from one element of the log. The two differ only in the key that
// holds their id, so the caller names it: "userId" or "groupId".
template<class Member>
QSharedPointer<Member> loggedMember(const JsonReader& value, const char* idName)
{
    const auto member = QSharedPointer<Member>::create();
    member->setId(value.text(idName));
    member->setSetId(value.text("setId"));
    member->setName(value.text("name"));
    // The path is derived from the id and isn't read from the log, so the id must be set before
    // this line.
    member->setLocalPath(appContext()->remoteUserAvatar(member->getId()));
    return member;
}

// Gives the order as text, raised by 100000: a logged 7 becomes "100007".
// WqEnterpriseCacheDB::readDirectory sorts by the remainder of a division by 100000, which is 7
// again. Both sides must keep to the same number.
QString loggedOrder(const JsonReader& value)
{
    return QString::number(value.integer("order") + 100000LL);
}

// A classification that is added has its own id under "_id". The operations that change or delete
// one use "setId" for it.
WqClassificationPtr loggedSet(const JsonReader& value)
{
    return makeClassification(value.text("_id"), value.text("name"), loggedOrder(value));
}

// Serves two types of operation. Name and pinyin go into one request, so that a renamed person
// isn't left with the pinyin of the old name.
void updatePerson(DB& db, const JsonReader& value)
{
    emit db.sig_updatePersonName(value.text("userId"), value.text("name"), value.text("pinyin"));
}

// Unlike the other logged group operations, a rename also calls the avatar manager, with the
// group's new name and its path, before the row is changed.
void updateGroup(DB& db, const JsonReader& value)
{
    const QString id = value.text("groupId");
    WqAvatarManager::Instance()->getAvatar(id, {}, value.text("name"), appContext()->remoteUserAvatar(id), true);
    emit db.sig_updateGroupName(id, value.text("name"));
}

} // namespace

// Applies one operation of the service's log. Its type picks a function, which is called for each
// element of "value" and emits requests to the cache; then the time of the directory concerned
// moves on to "ts".
void WqEnterpriseCacheCtrl::replay(const QJsonObject& operation)
{
    using Apply = void (*)(DB&, const JsonReader& value);
    // Lambdas without captures convert to plain function pointers, so these static maps hold no
    // state of a controller, and the cache is passed in with each call. Membership in this map
    // also decides whose time is advanced at the end.
    static const QMap<QString, Apply> ofPersons{
        {"AddPerson",
         [](DB& db, const JsonReader& value) { emit db.sig_addPerson(loggedMember<WqPerson>(value, "userId")); }},
        {"DelPerson", [](DB& db, const JsonReader& value) { emit db.sig_delPerson(value.text("userId")); }},
        {"UpdatePerson", updatePerson},
        {"PersonInfoChange", updatePerson},
        {"MovePerson",
         [](DB& db, const JsonReader& value) { emit db.sig_updateSetId(value.text("userId"), value.text("setId")); }},
        {"AddPersonSet", [](DB& db, const JsonReader& value) { emit db.sig_addSet(loggedSet(value)); }},
        {"DelPersonSet",
         [](DB& db, const JsonReader& value) {
             // This removes the row of the classification alone. Its persons still carry the old
             // set id until the next request moves them to the default set that the log names.
             emit db.sig_delSet(value.text("setId"));
             emit db.sig_moveToDefaultSet(value.text("setId"), value.text("defaultSetId"));
         }},
        {"UpdatePersonSet",
         [](DB& db, const JsonReader& value) { emit db.sig_updateSetName(value.text("setId"), value.text("name")); }},
        {"OrderPersonSet",
         [](DB& db, const JsonReader& value) { emit db.sig_updateSetOrder(value.text("setId"), loggedOrder(value)); }},
    };
    // A type must not stand in both maps: the lookup below prefers the persons, and the time would
    // then be booked for them.
    static const QMap<QString, Apply> ofGroups{
        {"AddGroup",
         [](DB& db, const JsonReader& value) { emit db.sig_addGroup(loggedMember<WqGroup>(value, "groupId")); }},
        {"DelGroup", [](DB& db, const JsonReader& value) { emit db.sig_delGroup(value.text("groupId")); }},
        {"UpdateGroup", updateGroup},
        {"MoveGroup",
         [](DB& db, const JsonReader& value) {
             emit db.sig_updateGroupSetId(value.text("groupId"), value.text("setId"));
         }},
        {"AddGroupSet", [](DB& db, const JsonReader& value) { emit db.sig_addGroupSet(loggedSet(value)); }},
        {"DelGroupSet",
         [](DB& db, const JsonReader& value) {
             // As with persons, the groups of the deleted classification keep its id until the
             // second request moves them.
             emit db.sig_delGroupSet(value.text("setId"));
             emit db.sig_moveGroupToDefaultSet(value.text("setId"), value.text("defaultSetId"));
         }},
        {"OrderGroupSet",
         [](DB& db, const JsonReader& value) {
             emit db.sig_updateGroupSetOrder(value.text("setId"), loggedOrder(value));
         }},
        {"UpdateGroupSet",
         [](DB& db, const JsonReader& value) {
             emit db.sig_updateGroupSetName(value.text("setId"), value.text("name"));
         }},
    };
    const JsonReader json(operation);
    const QString name = json.text("type");
    // Looks among the persons first, then among the groups. A type found in neither yields a null
    // pointer.
    const Apply apply = ofPersons.value(name, ofGroups.value(name));
    // An unknown type leaves the rows and both times as they are.
    if (!apply) {
        return;
    }
    // One operation may concern several entries. With an empty list no row changes, yet the time
    // still advances.
    for (const QJsonValue& value : json.array("value")) {
        apply(*m_cacheDB, value.toObject());
    }
    // Comes after the rows on purpose: advanceTime writes nothing once a statement has failed, so
    // a change that couldn't be stored doesn't get the newer time.
    const qint64 time = json.looseInteger64("ts");
    emit ofPersons.contains(name) ? m_cacheDB->sig_updatePersonTime(time) : m_cacheDB->sig_updateGroupTime(time);
}

/// The store is a request of the cache, which gets the signal's arguments, or a function that makes such requests.
template<class Signal, class Store>
void WqEnterpriseCacheCtrl::mirror(Directory directory, Signal signal, Store store)
{
    // The counter belongs to this object and is raised in its thread. The request below is made
    // directly, in the thread that emits the hub's signal and before that emit returns.
    connect(Hub::Instance(), signal, this, [this, directory] { ++m_progress[directory].changes; });
    connect(Hub::Instance(), signal, m_cacheDB, store, Qt::DirectConnection);
}

// Turns what the hub announces into the requests that replay() makes too. A signal whose arguments
// already fit is tied to the request itself; a lambda stands where they must be filtered,
// converted or split up.
void WqEnterpriseCacheCtrl::mirrorPersons()
{
    DB* db = m_cacheDB;
    mirror(Persons, &Hub::sig_onAddFavorite, &DB::sig_addPerson);
    mirror(Persons, &Hub::sig_onOtherAgree, &DB::sig_addPerson);
    // The answer may also be a refusal, so a person is added only if the status is "agree".
    mirror(Persons, &Hub::sig_onAnswerAddMe, [db](const WqUserPointer& person) {
        if (person->getReqStatus() == "agree") {
            emit db->sig_addPerson(person);
        }
    });
    // The three signals share one type, which lets them stand in one list. To the cache each means
    // the same: the row with that id goes.
    for (const auto gone : {&Hub::sig_onDelFavorite, &Hub::sig_onDelFriends, &Hub::sig_onOtherDel}) {
        mirror(Persons, gone, &DB::sig_delPerson);
    }
    mirror(Persons, &Hub::sig_onUpdateFavorite, [db](const WqUserPointer& person) {
        emit db->sig_updatePersonName(person->getId(), person->getName(), person->getPinyin());
    });
    mirror(Persons, &Hub::sig_onUpdateFriendsNote, &DB::sig_updatePersonRemarkName);
    mirror(Persons, &Hub::sig_onAddressClassfication_move, &DB::sig_updateSetId);
    mirror(Persons, &Hub::sig_onAddressClassfication_updateName, &DB::sig_updateSetName);
    // The cast gives null for an entry that is no classification, and storeEntry passes over null.
    mirror(Persons, &Hub::sig_onAddressClassfication_add,
           [db](const WqAddressBookPtr& set) { emit db->sig_addSet(set.dynamicCast<WqClassification>()); });
    // One signal carries the new order of several classifications, by id, and each becomes a
    // request of its own. Values are passed on unchanged; for the sorting in readDirectory,
    // "100003" and "3" rank alike.
    mirror(Persons, &Hub::sig_onAddressClassfication_order, [db](const WqUserClassificationChange& orders) {
        for (auto order = orders.begin(); order != orders.end(); ++order) {
            emit db->sig_updateSetOrder(order.key(), order.value());
        }
    });
    // The signal names only the deleted classification, so the default one, which the log would
    // supply, is taken from the context.
    mirror(Persons, &Hub::sig_onAddressClassfication_del, [db](const QString& id) {
        emit db->sig_delSet(id);
        emit db->sig_moveToDefaultSet(id, appContext() ? appContext()->getAddressDefaultClassfication() : QString());
    });
}

// The counterpart of mirrorPersons for groups, counted under their own directory.
void WqEnterpriseCacheCtrl::mirrorGroups()
{
    DB* db = m_cacheDB;
    mirror(Groups, &Hub::sig_onGroupCreate, &DB::sig_addGroup);
    // The first argument isn't needed for the row and is dropped.
    mirror(Groups, &Hub::sig_onGroupInvited,
           [db](const QString&, const WqGroupPtr& group) { emit db->sig_addGroup(group); });
    mirror(Groups, &Hub::sig_onGroupDel, &DB::sig_delGroup);
    mirror(Groups, &Hub::sig_onGroupLeave, &DB::sig_delGroup);
    // Someone else's removal leaves the cache alone, since a row of this table says nothing about
    // members. Only if the current user was removed does the group leave his directory.
    mirror(Groups, &Hub::sig_onGroupKicked, [db](const QString& userId, const QString& groupId) {
        if (appContext() && userId == appContext()->currentUserID()) {
            emit db->sig_delGroup(groupId);
        }
    });
    mirror(Groups, &Hub::sig_onGroupNameChanged, &DB::sig_updateGroupName);
    mirror(Groups, &Hub::sig_onGroupChangeName, &DB::sig_updateGroupName);
    mirror(Groups, &Hub::sig_onGroupMove, &DB::sig_updateGroupSetId);
    mirror(Groups, &Hub::sig_onGroupsetRename, &DB::sig_updateGroupSetName);
    mirror(Groups, &Hub::sig_onGroupsetAdd,
           [db](const WqAddressBookPtr& set) { emit db->sig_addGroupSet(set.dynamicCast<WqClassification>()); });
    mirror(Groups, &Hub::sig_onGroupsetChangeOrder, [db](const WqUserClassificationChange& orders) {
        for (auto order = orders.begin(); order != orders.end(); ++order) {
            emit db->sig_updateGroupSetOrder(order.key(), order.value());
        }
    });
    // Deletes the row first and then moves the groups that still point to it, as replay() does for
    // "DelGroupSet".
    mirror(Groups, &Hub::sig_onGroupsetDel, [db](const QString& id) {
        emit db->sig_delGroupSet(id);
        emit db->sig_moveGroupToDefaultSet(id, appContext() ? appContext()->getGroupDefaulClassfication() : QString());
    });
}
