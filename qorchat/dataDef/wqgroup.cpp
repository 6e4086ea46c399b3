/*
 * Keeps a group's members and derives its shown name from the full one. Lookups go through firstOf
 * and give a null pointer when nobody matches. Removal by id or user name first looks up the
 * object and then hands it to removeMember, which compares pointers. Changes to the member list
 * there and in addMember are made under hold().
 */
#include "dataDef/wqgroup.h"

#include <algorithm>
#include <QDebug>

namespace {

template<class Match>
QSharedPointer<WqPerson> firstOf(const QList<QSharedPointer<WqPerson>>& members, Match matches)
{
    const auto found = std::find_if(members.begin(), members.end(), matches);
    return found == members.end() ? nullptr : *found;
}

// The predicate keeps a reference to the id, so the string must outlive it. It also dereferences
// each member, which is why the list may hold no null pointer.
auto hasId(const QString& id)
{
    return [&id](const QSharedPointer<WqPerson>& member) { return member->getId() == id; };
}

} // namespace

WqGroup::WqGroup()
{
    entry().type = "group";
}

void WqGroup::addMember(const QSharedPointer<WqPerson>& person)
{
    if (!person) {
        return;
    }
    const QString id = person->getId();
    const auto hold = this->hold();
    // If the id is new, firstOf gives null, which the list never holds, so nothing is removed. A
    // replaced member moves to the end.
    m_fields.members.removeOne(firstOf(m_fields.members, hasId(id)));
    m_fields.members.append(person);
}

bool WqGroup::haveMember(const QString& id) const
{
    return !getByUserID(id).isNull();
}

QSharedPointer<WqPerson> WqGroup::getByUserID(const QString& id) const
{
    return firstOf(getMembers(), hasId(id));
}

QSharedPointer<WqPerson> WqGroup::getByUserName(const QString& userName) const
{
    return firstOf(getMembers(), [&](const auto& member) { return member->getUserName() == userName; });
}

QString WqGroup::userNameToID(const QString& userName) const
{
    const auto member = getByUserName(userName);
    return member ? member->getId() : QString();
}

void WqGroup::removeMember(const QSharedPointer<WqPerson>& person)
{
    const auto hold = this->hold();
    m_fields.members.removeOne(person);
}

void WqGroup::removeMemberByID(const QString& id)
{
    removeMember(getByUserID(id));
}

void WqGroup::removeMemberByName(const QString& userName)
{
    removeMember(getByUserName(userName));
}

void WqGroup::clearMemeber()
{
    setMemberList({});
}

void WqGroup::setRealName(const QString& value)
{
    const QString name = asName(value);
    QString shown = name;
    if (const int last = name.lastIndexOf('_'); last >= 0) {
        // "x_1_1" shows as "x", but "Team_2024_2" keeps its year.
        const QString tail = name.mid(last);
        // The tail holds at least the underscore, so each round shortens the text and the loop
        // ends. "x_1_1" has the tail "_1" and loses it twice; "Team_2024_2" loses "_2" once, and
        // "Team_2024" no longer ends with it.
        while (shown.endsWith(tail)) {
            shown.chop(tail.size());
        }
        qDebug() << "realName:" << name << ",showName:" << shown;
    }
    // One hold for both names, so that a reader can't meet the new shown name with the old full
    // one.
    const auto hold = this->hold();
    entry().name = shown;
    m_fields.realName = name;
}
