/*
 * Builds a directory out of two answers, and applies later changes to classifications already
 * held. A load goes through takeSets(), takeAnswer() and, if that gives true, addMember() for the
 * members and takeTree(). The count of member answers still due decides which of several
 * overlapping loads gives the result.
 */
#include "business/directoryload.h"

#include "tools/jsonreader.h"

#include <utility>

void DirectoryLoad::takeSets(const JsonReader& data)
{
    ++m_waiting;
    m_sets.clear();
    for (const QJsonValue& element : data.array("list")) {
        const JsonReader json(element.toObject());
        const WqClassificationPtr set = classificationOf(json);
        if (json.flag("default")) {
            set->setName(m_kind.shownDefaultSetName());
            m_defaultSetId = set->getId();
        }
        m_sets.insert(set->getId(), set);
    }
}

bool DirectoryLoad::takeAnswer()
{
    // With two loads under way, the first answer lowers the count from 2 to 1 and gives false, the
    // second gives true. At 0, as after abandon(), a late answer changes nothing.
    return m_waiting > 0 && --m_waiting == 0;
}

void DirectoryLoad::addMember(const WqAddressBookPtr& member) const
{
    fileMember(m_sets, member, m_defaultSetId);
}

WqAddressBookOutMap DirectoryLoad::takeTree()
{
    return inTheirOrder(std::exchange(m_sets, {}));
}

WqClassificationPtr classificationOf(const JsonReader& json)
{
    return makeClassification(json.text("_id"), json.text("name"), QString::number(json.integer("order")));
}

void renameClassification(const WqAddressBookOutMap& sets, const JsonReader& data)
{
    if (const WqAddressBookPtr set = sets.value(data.text("_id"))) {
        set->setName(data.text("name"));
    }
}

WqUserClassificationChange reorderClassifications(const WqAddressBookOutMap& sets, const JsonReader& data)
{
    WqUserClassificationChange orders;
    for (const QJsonValue& element : data.array("list")) {
        const JsonReader json(element.toObject());
        const QString order = QString::number(json.integer("order"));
        // Told even for a classification that isn't held here.
        orders.insert(json.text("_id"), order);
        if (const WqAddressBookPtr set = sets.value(json.text("_id"))) {
            set->setOrder(order);
        }
    }
    return orders;
}
