#include "common/wqappcontext_p.h"

#include <QDebug>

// Persons, groups, classifications, rooms and devices.
//
// A classification holds its members by id. These operations keep that in step with the maps of persons and groups.

namespace {

/// Shows the entry in the classification that its set id names, and in no other one that showed it before. While that
/// classification is unknown, everything stays.
void file(const WqAddressBookOutMap& sets, const QSharedPointer<WqAddressBook>& entry, const QString& alsoIn = {})
{
    const QString id = entry->getId();
    const QString setId = entry->getSetId();
    const auto target = qSharedPointerDynamicCast<WqClassification>(sets.value(setId));
    if (!target) {
        return;
    }
    for (auto set = sets.begin(); set != sets.end(); ++set) {
        const auto other = qSharedPointerDynamicCast<WqClassification>(*set);
        if (other && set.key() != setId && set.key() != alsoIn) {
            other->removeChildByKey(id);
        }
    }
    target->addChild(entry);
}

void unfile(const WqAddressBookOutMap& sets, const QSharedPointer<WqAddressBook>& entry)
{
    if (const auto set = qSharedPointerDynamicCast<WqClassification>(sets.value(entry->getSetId()))) {
        set->removeChildByKey(entry->getId());
    }
}

/// The same entry as its classification shows it; null when it doesn't.
QSharedPointer<WqAddressBook> shownChild(const WqAddressBookOutMap& sets, const QSharedPointer<WqAddressBook>& entry)
{
    const auto set = sets.value(entry->getSetId());
    return set ? set->getChildMap().value(entry->getId()) : nullptr;
}

template<class T>
QString setOf(const QMap<QString, QSharedPointer<T>>& entries, const QString& id)
{
    const auto entry = entries.value(id);
    return entry ? entry->getSetId() : QString();
}

/// Moves the entries of one classification to another.
template<class T>
void moveAll(const QMap<QString, QSharedPointer<T>>& entries, const WqAddressBookOutMap& sets, const QString& from,
             const QString& to)
{
    for (const QSharedPointer<T>& entry : entries) {
        if (entry->getSetId() == from) {
            entry->setSetId(to);
            file(sets, entry);
        }
    }
}

} // namespace

void WqAppContext::addRoomPtr(const QSharedPointer<WqRoom>& room)
{
    if (room) {
        const QString rid = room->getRid();
        const Private::Lock lock(d->mutex);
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
        before = *room;
        if (const Change change = changes.value(key)) {
            change(*room, value);
        }
        after = *room;
    }
    if (notify && key != "lastmsgseq") {
        emit sig_onRoomProfileChange(rid);
    }
    if (notify && (key == "mute" || key == "unread")) {
        emit sig_onRoomProfileChanged(before, after);
    }
    return true;
}

void WqAppContext::addPerson(const QSharedPointer<WqPerson>& person)
{
    if (!person) {
        return;
    }
    {
        const Private::Lock lock(d->mutex);
        const QString id = person->getId();
        d->persons.insert(id, person);
        file(d->personSets, person, setOf(d->favorites, id));
    }
    emit sig_onAddressBookChange(WqAddressBook(person));
}

void WqAppContext::delPerson(const QString& id)
{
    const Private::Lock lock(d->mutex);
    if (const auto person = d->persons.take(id)) {
        unfile(d->personSets, person);
    }
}

void WqAppContext::updateRemarkName(const QString& userId, const QString& remark)
{
    QSharedPointer<WqPerson> person;
    QSharedPointer<WqPerson> shown;
    {
        const Private::Lock lock(d->mutex);
        person = d->persons.value(userId);
        if (!person) {
            return;
        }
        shown = qSharedPointerDynamicCast<WqPerson>(shownChild(d->personSets, person));
    }
    person->setRemarkName(remark);
    if (shown && shown != person) {
        shown->setRemarkName(remark);
    }
}

QSharedPointer<WqPerson> WqAppContext::getPersonByID(const QString& id) const
{
    const Private::Lock lock(d->mutex);
    return id == d->userId ? d->myself : d->persons.value(id);
}

QMap<QString, QSharedPointer<WqPerson>> WqAppContext::allUserMap() const
{
    const Private::Lock lock(d->mutex);
    return d->persons;
}

bool WqAppContext::isMyFiends(const QString& id) const
{
    const Private::Lock lock(d->mutex);
    return d->persons.contains(id);
}

void WqAppContext::addFavorite(const QSharedPointer<WqPerson>& person)
{
    if (!person) {
        return;
    }
    const Private::Lock lock(d->mutex);
    const QString id = person->getId();
    d->favorites.insert(id, person);
    file(d->personSets, person, setOf(d->persons, id));
}

void WqAppContext::delFavorte(const QString& id)
{
    const Private::Lock lock(d->mutex);
    if (const auto person = d->favorites.take(id)) {
        unfile(d->personSets, person);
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
        known = d->personSets.remove(id) > 0;
    }
    userClassToDefault(id);
    return known;
}

void WqAppContext::userClassToDefault(const QString& id)
{
    const Private::Lock lock(d->mutex);
    moveAll(d->persons, d->personSets, id, d->defaultPersonSet);
    moveAll(d->favorites, d->personSets, id, d->defaultPersonSet);
}

void WqAppContext::addGroup(const QSharedPointer<WqGroup>& group)
{
    if (!group) {
        return;
    }
    {
        const Private::Lock lock(d->mutex);
        d->groups.insert(group->getId(), group);
        file(d->groupSets, group);
    }
    emit sig_onAddressBookChange(WqAddressBook(group));
}

void WqAppContext::delGroup(const QString& id)
{
    const Private::Lock lock(d->mutex);
    if (const auto group = d->groups.take(id)) {
        unfile(d->groupSets, group);
    }
}

void WqAppContext::updateGroupName(const QString& id, const QString& name)
{
    const auto group = getGroupByID(id);
    if (!group) {
        return;
    }
    group->setName(name);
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
    if (!id.isEmpty()) {
        const Private::Lock lock(d->mutex);
        d->groupSets.insert(id, classification);
    }
}

void WqAppContext::delGroupCacheClassification(const QString& id)
{
    const Private::Lock lock(d->mutex);
    d->groupSets.remove(id);
    moveAll(d->groups, d->groupSets, id, d->defaultGroupSet);
}

WqAddressBookOutMap WqAppContext::getGroupCacheClassification() const
{
    const Private::Lock lock(d->mutex);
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
