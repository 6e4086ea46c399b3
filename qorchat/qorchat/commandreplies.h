#pragma once

#include "dataDef/wqconference.h"

/// What the replies of WqDbusSendThread are made of.
namespace CommandReply {

constexpr char OK[] = "OK";
constexpr char FAILED[] = "Failed";
constexpr char NOT_FOUND[] = "Not Found";
constexpr char RETURN[] = "Return";
constexpr char UPDATE_FAILED[] = "Update Failed";
constexpr char TIME_OVERLAP[] = "Time Overlap";
constexpr char NOT_STARTED[] = "Conference Not Start";
constexpr char IN_OTHER_CONFERENCE[] = "In Other Conference";

QJsonObject ret(const char* outcome, QJsonObject more = {});
/// With these conferences as its "list".
QJsonObject listing(const char* outcome, const WqConferenceList& conferences, bool withStatus = false);
QJsonObject overLimit(qint64 room, const QJsonArray& users);

QJsonObject participantEntry(const WqPerson& participant);
/// For a person who was found.
QJsonObject userEntry(const QString& id, const QString& name, const QString& remarkName);
QJsonArray unknownEntries(const QStringList& names);

} // namespace CommandReply

/// The directory's persons by name and remark name, as they are at this moment.
class PersonsByName
{
public:
    PersonsByName();

    /// In the order of their ids. No name is nobody's name.
    QList<WqUserPointer> called(const QString& name) const { return m_persons.value(name); }

private:
    QHash<QString, QList<WqUserPointer>> m_persons;
};

/// The "members" of a command, each named by "userId" or else by "name".
struct NamedMembers
{
    explicit NamedMembers(const QJsonArray& members);

    enum Detail { NamesOnly, WithIds };
    /// What became of each: the ambiguous ones, then the unknown, then those who were found.
    QJsonArray users(Detail detail) const;

    int count;
    WqUserList found;
    QStringList unknown;
    QMap<QString, QList<WqUserPointer>> ambiguous;
};
