/*
 * Keeps persons, favourites, groups, rooms and devices in maps by id, and the classifications that
 * show some of them in step with those maps. A change first updates the map and then files the
 * entry, which takes it out of its former classification and adds it to the one its set id names.
 * Outside an enterprise the classifications show persons, in an enterprise the favourites, so
 * several methods branch on that flag. Maps are guarded by d->mutex, but the records in them are
 * shared pointers that callers change directly. Signals are emitted after the lock is released,
 * since a directly connected slot may call back into the context.
 */
#include "common/wqappcontext_p.h"

#include "tools/pinyin.h"

#include <utility>

// Persons, groups, classifications, rooms and devices.
//
// A classification holds its members by id. These operations keep that in step with the maps of persons and groups.

namespace {

// Looks through all the sets instead of trusting the entry's set id, which may already name the
// new one. The map is const, but the classifications it points to are changed.
void unfile(const WqAddressBookOutMap& sets, const QString& id)
{
    for (const WqAddressBookPtr& entry : sets) {
        if (const auto set = qSharedPointerDynamicCast<WqClassification>(entry)) {
            set->removeChildByKey(id);
        }
    }
}

/// Shows the entry in the classification that its set id names, else in the default one, and in no other. While both
/// are unknown, everything stays.
void file(const WqAddressBookOutMap& sets, const WqAddressBookPtr& entry, const QString& defaultSetId)
{
    // With the default "d", an entry whose set id "x" is unknown gets "d". A set id that is known
    // is left alone, so callers who want to move an entry change its set id first.
    if (!sets.contains(entry->getSetId()) && sets.contains(defaultSetId)) {
        entry->setSetId(defaultSetId);
    }
    // Null when the set is unknown or is no WqClassification. The entry is then not taken out of
    // its old place either, or it would vanish from view.
    if (const auto target = qSharedPointerDynamicCast<WqClassification>(sets.value(entry->getSetId()))) {
        unfile(sets, entry->getId());
        target->addChild(entry);
    }
}

/// A record that takes the place of another knows nothing of what the user calls the person.
void keepRemark(const WqUserPointer& known, WqPerson& person)
{
    // Without an earlier remark, the new record keeps whatever it brought itself.
    if (known && !known->getRemarkName().isEmpty()) {
        person.setRemarkName(known->getRemarkName());
    }
}

// Makes the key the entry's own id, whatever key the caller used, because the set ids of members
// are looked up in this map. The entries must not be null. Of two with the same id, the later one
// stays.
WqAddressBookOutMap byId(const WqAddressBookOutMap& entries)
{
    WqAddressBookOutMap map;
    for (const WqAddressBookPtr& entry : entries) {
        map.insert(entry->getId(), entry);
    }
    return map;
}

/// The members of all the classifications, by id.
template<class T>
QMap<QString, QSharedPointer<T>> membersOf(const WqAddressBookOutMap& sets)
{
    QMap<QString, QSharedPointer<T>> members;
    for (const WqAddressBookPtr& set : sets) {
        // A const local, so that the loop doesn't detach a shared map.
        const WqAddressBookOutMap children = set->getChildMap();
        for (const WqAddressBookPtr& child : children) {
            // Children of another type are skipped. A member found in two classifications appears
            // once, with the record found last.
            if (const auto member = qSharedPointerDynamicCast<T>(child)) {
                members.insert(member->getId(), member);
            }
        }
    }
    return members;
}

/// The same entry as its classification shows it; null when it doesn't.
QSharedPointer<WqAddressBook> shownChild(const WqAddressBookOutMap& sets, const QSharedPointer<WqAddressBook>& entry)
{
    // An unknown set id gives null here, which the next line passes on.
    const auto set = sets.value(entry->getSetId());
    return set ? set->getChildMap().value(entry->getId()) : nullptr;
}

/// Moves the entries of one classification to another.
template<class T>
void moveAll(const QMap<QString, QSharedPointer<T>>& entries, const WqAddressBookOutMap& sets, const QString& from,
             const QString& to)
{
    for (const QSharedPointer<T>& entry : entries) {
        if (entry->getSetId() == from) {
            // Must come before filing: while the old classification still exists, file would
            // accept its id and put the entry back there.
            entry->setSetId(to);
            file(sets, entry, to);
        }
    }
}

} // namespace

void WqAppContext::addRoomPtr(const QSharedPointer<WqRoom>& room)
{
    if (room) {
        const QString rid = room->getRid();
        const Private::Lock lock(d->mutex);
        // Replaces a room with the same id. Whoever holds the former record keeps it, but no
        // longer sees changes made through the context.
        d->rooms.insert(rid, room);
    }
}

void WqAppContext::addRoom(const WqRoom& room)
{
    addRoomPtr(QSharedPointer<WqRoom>::create(room));
}

QSharedPointer<WqRoom> WqAppContext::getRoomPtrByID(const QString& rid)
{
    const Private::Lock lock(d->mutex);
    // Adds a null pointer for an unknown id and refers to that place in the map, so the assignment
    // below stores the new room. As looking and creating share one lock, two threads that ask for
    // the same new room get the same record.
    QSharedPointer<WqRoom>& room = d->rooms[rid];
    if (!room) {
        room = QSharedPointer<WqRoom>::create();
        room->setRid(rid);
    }
    return room;
}

QMap<QString, QSharedPointer<WqRoom>> WqAppContext::allRoomMap() const
{
    const Private::Lock lock(d->mutex);
    return d->rooms;
}

bool WqAppContext::setRoomProfile(const QString& rid, const QString& key, const int& value, bool notify)
{
    using Change = void (*)(WqRoom&, int);
    // Maps a key to the setter it stands for. Looking up any other key gives a null pointer, and
    // the room then stays as it is.
    static const QMap<QString, Change> changes{
        {"top", [](WqRoom& room, int value) { room.setTop(value != 0); }},
        {"mute", [](WqRoom& room, int value) { room.setMute(value != 0); }},
        {"unread", [](WqRoom& room, int value) { room.setUnReadCount(value); }},
        {"lastmsgseq", [](WqRoom& room, int value) { room.setLastMsgSeq(value); }},
    };
    WqRoom before;
    WqRoom after;
    {
        const Private::Lock lock(d->mutex);
        const auto room = d->rooms.value(rid);
        if (!room) {
            return false;
        }
        // Both copies are made under the lock that covers the change, so the signal can report the
        // state before and after it.
        before = *room;
        if (const Change change = changes.value(key)) {
            change(*room, value);
        }
        after = *room;
    }
    // From here on the lock is released. "top" sends this signal alone, "mute" and "unread" send
    // both, "lastmsgseq" none.
    if (notify && key != "lastmsgseq") {
        emit sig_onRoomProfileChange(rid);
    }
    if (notify && (key == "mute" || key == "unread")) {
        emit sig_onRoomProfileChanged(before, after);
    }
    return true;
}

void WqAppContext::setPersonDirectory(const WqAddressBookOutMap& sets, const QString& defaultSetId)
{
    const Private::Persons contacts = membersOf<WqPerson>(sets);
    {
        const Private::Lock lock(d->mutex);
        d->personSets = byId(sets);
        d->defaultPersonSet = defaultSetId;
        d->userListOk = true;
        // In an enterprise the contacts replace the favourites, and persons keeps the colleagues
        // that are already known. Otherwise the contacts are all the persons there are, so the old
        // ones are cleared first.
        if (d->enterprise) {
            d->favorites = contacts;
        } else {
            d->persons.clear();
        }
        for (const WqUserPointer& contact : contacts) {
            d->persons.insert(contact->getId(), contact);
        }
    }
    for (const WqUserPointer& contact : contacts) {
        emit sig_onAddressBookChange(WqAddressBook(contact));
    }
}

void WqAppContext::addPerson(const QSharedPointer<WqPerson>& person)
{
    if (!person) {
        return;
    }
    WqUserPointer known;
    {
        const Private::Lock lock(d->mutex);
        // Stores the new record and hands back the former one, null for a new id, whose remark is
        // still needed below.
        known = std::exchange(d->persons[person->getId()], person);
        // In an enterprise the person is kept in the map but not filed, since classifications show
        // favourites there.
        if (!d->enterprise) {
            file(d->personSets, person, d->defaultPersonSet);
        }
    }
    // Comes before the signal, so that listeners find the remark in place.
    keepRemark(known, *person);
    emit sig_onAddressBookChange(WqAddressBook(person));
}

// Unlike addPerson, never files the person in a classification. The person must not be null, as
// the id is read at once.
void WqAppContext::addColleague(const QSharedPointer<WqPerson>& person)
{
    const QString id = person->getId();
    WqUserPointer known;
    {
        const Private::Lock lock(d->mutex);
        known = std::exchange(d->persons[id], person);
    }
    keepRemark(known, *person);
    emit sig_onAddressBookChange(WqAddressBook(person));
}

void WqAppContext::movePerson(const QString& id, const QString& setId)
{
    const Private::Lock lock(d->mutex);
    // In an enterprise a person who is no favourite isn't shown in a classification, so nothing is
    // moved. A set id that is unknown ends in the default classification.
    if (const auto person = (d->enterprise ? d->favorites : d->persons).value(id)) {
        person->setSetId(setId);
        file(d->personSets, person, d->defaultPersonSet);
    }
}

void WqAppContext::delPerson(const QString& id)
{
    const Private::Lock lock(d->mutex);
    // A favourite stays in his classification even when he is removed from the persons.
    if (d->persons.remove(id) > 0 && !d->favorites.contains(id)) {
        unfile(d->personSets, id);
    }
    // Groups have records of their own for their members. There the remark is cleared and the
    // pinyin derived again from the name, whether or not the id was among the persons.
    for (const WqGroupPtr& group : qAsConst(d->groups)) {
        if (const WqUserPointer member = group->getByUserID(id)) {
            member->setRemarkName({});
            member->setPinyin(getChinese2Pinyin(member->getName()));
        }
    }
}

void WqAppContext::updateRemarkName(const QString& userId, const QString& remark)
{
    wQUserPtrList records;
    {
        const Private::Lock lock(d->mutex);
        // The two maps may hold different records of the same person, as addFavorite fills just
        // one of them. Either may be null; if both are the same record, setting the remark twice
        // does no harm.
        records = {d->persons.value(userId), d->favorites.value(userId)};
    }
    for (const WqUserPointer& person : qAsConst(records)) {
        if (person) {
            person->setRemarkName(remark);
        }
    }
}

QSharedPointer<WqPerson> WqAppContext::getPersonByID(const QString& id) const
{
    const Private::Lock lock(d->mutex);
    // The own id leads to the record given to setMyself, even if persons has another one. Before
    // setMyself this is null, whereas getMySelfInfo gives a substitute.
    return id == d->userId ? d->myself : d->persons.value(id);
}

QSharedPointer<WqPerson> WqAppContext::getPersonInGroup(const QString& id, const QString& groupId) const
{
    const auto person = getPersonByID(id);
    // The group is asked only if the person is unknown otherwise, so the shared record takes
    // precedence. If the group is unknown too, the null person is returned.
    const auto group = person ? nullptr : getGroupByID(groupId);
    return group ? group->getByUserID(id) : person;
}

QMap<QString, QSharedPointer<WqPerson>> WqAppContext::allUserMap() const
{
    const Private::Lock lock(d->mutex);
    return d->persons;
}

bool WqAppContext::isMyFiends(const QString& id) const
{
    const Private::Lock lock(d->mutex);
    // In an enterprise this map also holds the colleagues, so they count here as well; isFavorite
    // tells the two apart.
    return d->persons.contains(id);
}

void WqAppContext::addFavorite(const QSharedPointer<WqPerson>& person)
{
    if (!person) {
        return;
    }
    WqUserPointer known;
    {
        const Private::Lock lock(d->mutex);
        // The record goes into the favourites alone and leaves persons as it is. It is filed
        // whether or not this is an enterprise, and no signal is sent.
        known = std::exchange(d->favorites[person->getId()], person);
        file(d->personSets, person, d->defaultPersonSet);
    }
    keepRemark(known, *person);
}

void WqAppContext::delFavorte(const QString& id)
{
    const Private::Lock lock(d->mutex);
    if (d->favorites.remove(id) > 0) {
        unfile(d->personSets, id);
    }
}

bool WqAppContext::isFavorite(const QString& id) const
{
    const Private::Lock lock(d->mutex);
    return d->favorites.contains(id);
}

void WqAppContext::setMyself(const QSharedPointer<WqPerson>& person)
{
    if (!person) {
        return;
    }
    {
        const Private::Lock lock(d->mutex);
        d->myself = person;
    }
    d->config.setMyName(person->getName());
    d->config.setMyAvatorLocalPath(person->getLocalPath());
}

QSharedPointer<WqPerson> WqAppContext::getMySelfInfo() const
{
    const Private::Lock lock(d->mutex);
    if (d->myself) {
        return d->myself;
    }
    // This person is not stored: each call before setMyself makes a new one, and what is set on it
    // is lost with it.
    auto person = QSharedPointer<WqPerson>::create();
    person->setId(d->userId);
    return person;
}

QString WqAppContext::getMyUserName() const
{
    return getMySelfInfo()->getUserName();
}

void WqAppContext::setMyUserName(const QString& name)
{
    getMySelfInfo()->setName(name);
}

void WqAppContext::updateClassification(const QSharedPointer<WqAddressBook>& classification)
{
    if (classification) {
        const QString id = classification->getId();
        const Private::Lock lock(d->mutex);
        // Takes the place of a classification with the same id. The members shown are then those
        // that the new object brings, as nothing is carried over from the old one.
        d->personSets.insert(id, classification);
    }
}

void WqAppContext::clearCacheClassification()
{
    setCacheClassification({});
}

bool WqAppContext::delClassification(const QString& id)
{
    bool known = false;
    {
        const Private::Lock lock(d->mutex);
        // The classification goes first and the lock ends with the block, because
        // userClassToDefault takes it again. Entries that name the id are moved even if the
        // classification was unknown.
        known = d->personSets.remove(id) > 0;
    }
    userClassToDefault(id);
    return known;
}

void WqAppContext::userClassToDefault(const QString& id)
{
    const Private::Lock lock(d->mutex);
    // In an enterprise persons includes mere colleagues, and moving them would file them where
    // only favourites belong.
    if (!d->enterprise) {
        moveAll(d->persons, d->personSets, id, d->defaultPersonSet);
    }
    moveAll(d->favorites, d->personSets, id, d->defaultPersonSet);
}

void WqAppContext::setGroupDirectory(const WqAddressBookOutMap& sets, const QString& defaultSetId)
{
    Private::Groups groups = membersOf<WqGroup>(sets);
    {
        const Private::Lock lock(d->mutex);
        // Must be in place before the loop, which files the known groups in these new sets.
        d->groupSets = byId(sets);
        d->defaultGroupSet = defaultSetId;
        for (WqGroupPtr& group : groups) {
            // Pages hold the record, and it has details and members that a list doesn't bring.
            if (const WqGroupPtr known = d->groups.value(group->getId())) {
                known->setName(group->getName());
                known->setOrder(group->getOrder());
                known->setPinyin(group->getPinyin());
                known->setSetId(group->getSetId());
                // group refers to the entry in the local map, so the known record also ends up in
                // d->groups and in the signals below.
                group = known;
                // The classification came with the new record; filing puts the known one in its
                // place under the same id.
                file(d->groupSets, group, defaultSetId);
            }
        }
        // Groups that the new directory doesn't list are dropped here.
        d->groups = groups;
    }
    for (const WqGroupPtr& group : qAsConst(groups)) {
        emit sig_onAddressBookChange(WqAddressBook(group));
    }
}

void WqAppContext::addGroup(const QSharedPointer<WqGroup>& group)
{
    if (!group) {
        return;
    }
    {
        const Private::Lock lock(d->mutex);
        // Unlike setGroupDirectory, this replaces a known record, so members and details are those
        // of the new group.
        d->groups.insert(group->getId(), group);
        file(d->groupSets, group, d->defaultGroupSet);
    }
    emit sig_onAddressBookChange(WqAddressBook(group));
}

void WqAppContext::delGroup(const QString& id)
{
    const Private::Lock lock(d->mutex);
    d->groups.remove(id);
    unfile(d->groupSets, id);
}

void WqAppContext::updateGroupName(const QString& id, const QString& name)
{
    const auto group = getGroupByID(id);
    if (!group) {
        return;
    }
    group->setName(name);
    // The classification may show another record than the map of groups, so the name is set there
    // too. A group that isn't shown is renamed without a signal.
    if (const auto shown = shownChild(getGroupCacheClassification(), group)) {
        shown->setName(name);
        emit sig_onAddressBookChange(WqAddressBook(shown));
    }
}

void WqAppContext::updateGroupAannouncement(const QString& id, const QString& text)
{
    if (const auto group = getGroupByID(id)) {
        group->setAnnouncement(text);
    }
}

// Like the other changes to members, this looks the group up under the lock and changes the shared
// record after it. An unknown group is ignored.
void WqAppContext::addUserToGroup(const QString& groupId, const QSharedPointer<WqPerson>& person)
{
    if (const auto group = getGroupByID(groupId)) {
        group->addMember(person);
    }
}

void WqAppContext::delUserFromGroup(const QString& groupId, const QString& userId)
{
    if (const auto group = getGroupByID(groupId)) {
        group->removeMemberByID(userId);
    }
}

void WqAppContext::clearUserFromGroup(const QString& groupId)
{
    if (const auto group = getGroupByID(groupId)) {
        group->clearMemeber();
    }
}

bool WqAppContext::haveGroup(const QString& id) const
{
    return !getGroupByID(id).isNull();
}

QSharedPointer<WqGroup> WqAppContext::getGroupByID(const QString& id) const
{
    const Private::Lock lock(d->mutex);
    return d->groups.value(id);
}

QMap<QString, QSharedPointer<WqGroup>> WqAppContext::getAllGroup() const
{
    const Private::Lock lock(d->mutex);
    return d->groups;
}

void WqAppContext::addGroupCacheClassification(const QSharedPointer<WqAddressBook>& classification)
{
    updateGroupCacheClassification(classification);
}

void WqAppContext::updateGroupCacheClassification(const QSharedPointer<WqAddressBook>& classification)
{
    const QString id = classification ? classification->getId() : QString();
    // A missing classification and one without an id are both ignored, so that nothing is stored
    // under an empty key.
    if (!id.isEmpty()) {
        const Private::Lock lock(d->mutex);
        d->groupSets.insert(id, classification);
    }
}

void WqAppContext::delGroupCacheClassification(const QString& id)
{
    const Private::Lock lock(d->mutex);
    d->groupSets.remove(id);
    // With "a" removed and the default "d", a group with set id "a" gets "d" and is shown there.
    // If the default is unknown too, the set id changes but the group is filed nowhere.
    moveAll(d->groups, d->groupSets, id, d->defaultGroupSet);
}

WqAddressBookOutMap WqAppContext::getGroupCacheClassification() const
{
    const Private::Lock lock(d->mutex);
    // The map is a copy, but the classifications in it are the shared ones.
    return d->groupSets;
}

void WqAppContext::addDevice(const QSharedPointer<WqPerson>& device)
{
    if (device) {
        const QString id = device->getId();
        const Private::Lock lock(d->mutex);
        d->devices.insert(id, device);
    }
}

void WqAppContext::setDevices(const WqAddressBookOutMap& devices)
{
    const Private::Lock lock(d->mutex);
    // The caller's keys are taken as they are. They must be the device ids, or getDeviceByID won't
    // find the devices; addDevice uses the id itself.
    d->devices = devices;
}

WqAddressBookOutMap WqAppContext::getDevices() const
{
    const Private::Lock lock(d->mutex);
    return d->devices;
}

QSharedPointer<WqAddressBook> WqAppContext::getDeviceByID(const QString& id) const
{
    const Private::Lock lock(d->mutex);
    return d->devices.value(id);
}
