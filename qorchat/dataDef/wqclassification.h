#pragma once

#include "dataDef/wqaddressbook.h"

struct WqClassificationFields
{
    bool isChecked = false;
    QString order;
    WqAddressBookOutMap childMap; ///< By id or by order text, in text order.
};

/// A folder of the directory trees and conference lists.
class WqClassification : public Record<WqAddressBook, WqClassificationFields>
{
public:
    WqClassification();

    QString getOrder() const override { return read(&Fields::order); }
    /// A number of up to five characters is stored plus 100000, so that text order is the order of the numbers.
    void setOrder(const QString& value) override;

    WqAddressBookOutMap getChildMap() const override { return read(&Fields::childMap); }
    /// Under the child's id, in the place of a child with that id.
    void addChild(const QSharedPointer<WqAddressBook>& child);
    /// Under the child's order text, in the place of a child with that order.
    void addChildByOrder(const QSharedPointer<WqAddressBook>& child);
    /// Removes the one child stored under this key.
    void removeChildByKey(const QString& key);
    void clearAll();

    RECORD_FIELD(isChecked, getIsChecked, setIsChecked)

    // Not used by the client itself.
    /// Removes this very object, whatever it is stored under.
    void removeChild(const QSharedPointer<WqAddressBook>& child);
    /// Removes every child whose key contains the id: conferences are stored under "START_ID".
    void removeChildByid(const QString& id);
};

using WqClassificationPtr = QSharedPointer<WqClassification>;

Q_DECLARE_METATYPE(WqClassificationPtr)
