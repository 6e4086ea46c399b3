/*
 * Builds the JSON that answers commands, and resolves the people whom a command names. The
 * functions of CommandReply shape single entries and whole replies, with ret() adding the outcome
 * last. NamedMembers looks each member up by id or through a PersonsByName index, sorts it into
 * found, unknown or ambiguous, and users() later turns these three groups into entries. The
 * lookups go to the shared application context, so the results depend on what its directory holds
 * at that time.
 */
#include "qorchat/commandreplies.h"

#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "tools/jsonreader.h"

namespace {

QJsonObject conferenceEntry(const WqConference& conference)
{
    QJsonArray participants;
    for (const WqPerson& participant : conference.getParticipants()) {
        participants.append(CommandReply::participantEntry(participant));
    }
    return {{"confId", conference.getId()},
            {"title", conference.getTitle()},
            {"conferenceDialNumber", conference.getConferenceDialNumber()},
            {"startTime", conference.getStartTime()},
            {"duration", conference.getDuration()},
            {"participantLimit", conference.getParticipantLimit()},
            {"participants", participants}};
}

} // namespace

QJsonObject CommandReply::ret(const char* outcome, QJsonObject more)
{
    // The outcome replaces a "ret" that the caller may have put in. The object was passed by
    // value, so the caller's own stays unchanged.
    more.insert("ret", outcome);
    return more;
}

QJsonObject CommandReply::listing(const char* outcome, const WqConferenceList& conferences, bool withStatus)
{
    QJsonArray list;
    for (const WqConference& conference : conferences) {
        QJsonObject entry = conferenceEntry(conference);
        if (withStatus) {
            entry.insert("status", conference.getStatus());
        }
        list.append(entry);
    }
    return ret(outcome, {{"list", list}});
}

QJsonObject CommandReply::overLimit(qint64 room, const QJsonArray& users)
{
    return ret("Exceed Members Limit", {{"can_invite_num", room}, {"not_join_list", users}});
}

QJsonObject CommandReply::participantEntry(const WqPerson& participant)
{
    // Only a participant without a display name is looked up in the directory. If that doesn't
    // know him either, his empty name goes out as it is. The id is the participant's own in both
    // cases.
    const bool isNameless = participant.getDisplayName().isEmpty();
    const WqUserPointer known = isNameless ? appContext()->getPersonByID(participant.getId()) : WqUserPointer();
    const WqPerson& named = known ? *known : participant;
    return {{"name", named.getDisplayName()}, {"remarkName", named.getRemarkName()}, {"userId", participant.getId()}};
}

QJsonObject CommandReply::userEntry(const QString& id, const QString& name, const QString& remarkName)
{
    return {{"userId", id}, {"name", name}, {"remarkName", remarkName}, {"status", OK}};
}

QJsonArray CommandReply::unknownEntries(const QStringList& names)
{
    QJsonArray entries;
    for (const QString& name : names) {
        entries.append(QJsonObject{{"name", name}, {"status", NOT_FOUND}});
    }
    return entries;
}

PersonsByName::PersonsByName()
{
    for (const WqUserPointer& person : appContext()->allUserMap()) {
        // The set matters when both names are equal: listed twice under one name, a single person
        // would look ambiguous to NamedMembers.
        for (const QString& name : QSet<QString>{person->getName(), person->getRemarkName()}) {
            if (!name.isEmpty()) {
                m_persons[name].append(person);
            }
        }
    }
}

NamedMembers::NamedMembers(const QJsonArray& members)
    : count(members.size())
{
    // Built once for all members, since it walks the whole directory.
    const PersonsByName directory;
    for (const QJsonValue& element : members) {
        const JsonReader member(element.toObject());
        const QString id = member.text("userId");
        const QString name = member.text("name");
        QList<WqUserPointer> persons;
        // An id decides alone: if nobody has it, the member is unknown, even if its name would
        // have matched somebody. Without id and name, called() finds nobody, and an empty name
        // joins the unknown.
        if (id.isEmpty()) {
            persons = directory.called(name);
        } else if (const WqUserPointer person = appContext()->getPersonByID(id)) {
            persons = {person};
        }
        if (persons.isEmpty()) {
            unknown.append(name);
        } else if (persons.size() == 1) {
            found.append(*persons.first());
        } else {
            // Only a name can lead here, as an id gives one person at most. The map keeps one
            // entry for a name given twice, so users() may return fewer entries than count.
            ambiguous.insert(name, persons);
        }
    }
}

QJsonArray NamedMembers::users(Detail detail) const
{
    QJsonArray entries;
    for (auto name = ambiguous.begin(); name != ambiguous.end(); ++name) {
        // The bearers go out with their ids, so that a new command can name the one who is meant
        // by "userId".
        QJsonArray bearers;
        for (const WqUserPointer& person : name.value()) {
            bearers.append(QJsonObject{{"name", person->getName()}, {"userId", person->getId()}});
        }
        entries.append(QJsonObject{{"name", name.key()}, {"status", "Duplicate"}, {"duplicate_list", bearers}});
    }
    for (const QJsonValue entry : CommandReply::unknownEntries(unknown)) {
        entries.append(entry);
    }
    for (const WqPerson& person : found) {
        // The two forms differ in more than the id: WithIds gives the name and the remark name
        // apart, NamesOnly just the display name.
        entries.append(detail == WithIds
                           ? CommandReply::userEntry(person.getId(), person.getName(), person.getRemarkName())
                           : QJsonObject{{"name", person.getDisplayName()}, {"status", CommandReply::OK}});
    }
    return entries;
}
