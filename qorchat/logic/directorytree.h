#pragma once

#include "dataDef/wqclassification.h"

/// One of the user's two directories: classifications that hold persons, or groups.
struct DirectoryKind
{
    const char* type;           ///< As the service's log names it.
    const char* defaultSetName; ///< As it is stored, whatever the service calls that classification.

    QString shownDefaultSetName() const;
};

inline constexpr DirectoryKind PERSON_DIRECTORY{
    "human", QT_TRANSLATE_NOOP("WqEnterpriseCacheDB", "Default Friends Classification")};
inline constexpr DirectoryKind GROUP_DIRECTORY{
    "group", QT_TRANSLATE_NOOP("WqEnterpriseCacheDB", "Default Groups Classification")};

/// The types of a department's entries.
constexpr char COLLEAGUE_TYPE[] = "enterprise_user";
constexpr char DEPARTMENT_TYPE[] = "enterprise_classification";

WqClassificationPtr makeClassification(const QString& id, const QString& name, const QString& order);
/// The classifications as the views get them: each under its order text followed by its id.
WqAddressBookOutMap inTheirOrder(const WqAddressBookOutMap& sets);
/// Adds the member to the classification that it names, else to the default one. The classifications are held by id.
void fileMember(const WqAddressBookOutMap& sets, const WqAddressBookPtr& member, const QString& defaultSetId);
/// In a department's listing the departments come first, then the persons by their pinyin.
QString listingKey(const WqAddressBook& entry);
