#pragma once

#include "logic/directorytree.h"

class JsonReader;

/// The whole load of one directory, which takes two requests: its classifications, then their members. Of loads that
/// overlap only the newest gives a result.
class DirectoryLoad
{
public:
    explicit DirectoryLoad(const DirectoryKind& kind)
        : m_kind(kind)
    {
    }

    /// Takes the list of classifications; the members are to be asked for next.
    void takeSets(const JsonReader& data);
    /// Whether the classifications are there and the members aren't.
    bool isWaiting() const { return m_waiting > 0; }
    /// The answer about the members has come, good or bad. True when it is that of the newest load.
    bool takeAnswer();
    /// The connection broke: the answers still due never come, and no later load is to wait for them.
    void abandon() { m_waiting = 0; }

    void addMember(const WqAddressBookPtr& member) const;
    QString defaultSetId() const { return m_defaultSetId; }
    /// Hands the result out, and forgets it.
    WqAddressBookOutMap takeTree();

private:
    const DirectoryKind& m_kind;
    WqAddressBookOutMap m_sets; ///< By id.
    QString m_defaultSetId;
    int m_waiting = 0;
};

// The service's answers about classifications, which are the same for both directories. The sets are held by id.
WqClassificationPtr classificationOf(const JsonReader& json);
void renameClassification(const WqAddressBookOutMap& sets, const JsonReader& data);
/// Gives the classifications their new places, and tells them.
WqUserClassificationChange reorderClassifications(const WqAddressBookOutMap& sets, const JsonReader& data);
