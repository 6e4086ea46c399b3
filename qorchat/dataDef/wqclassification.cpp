/*
 * Keeps a folder's children in a map under their id or their order text. The key is read once,
 * when the child is added; a later change of the child doesn't move it.
 */
#include "dataDef/wqclassification.h"

WqClassification::WqClassification()
{
    // The type lies in the base's fields, which m_fields hides here; entry() reaches them.
    entry().type = "classification";
}

void WqClassification::setOrder(const QString& value)
{
    // "7" becomes "100007" and "12" becomes "100012"; a short text that is no number gives
    // "100000". These have six characters, so setting them again changes nothing.
    write(&Fields::order, value.size() > 5 ? value : QString::number(value.toInt() + 100000));
}

void WqClassification::addChild(const QSharedPointer<WqAddressBook>& child)
{
    if (child) {
        // Asked before locking: under its lock a record calls only the records that it already
        // holds.
        const QString id = child->getId();
        const auto hold = this->hold();
        m_fields.childMap.insert(id, child);
    }
}

void WqClassification::addChildByOrder(const QSharedPointer<WqAddressBook>& child)
{
    if (child) {
        const QString order = child->getOrder();
        const auto hold = this->hold();
        m_fields.childMap.insert(order, child);
    }
}

void WqClassification::removeChild(const QSharedPointer<WqAddressBook>& child)
{
    const auto hold = this->hold();
    for (auto found = m_fields.childMap.begin(); found != m_fields.childMap.end(); ++found) {
        if (*found == child) {
            m_fields.childMap.erase(found);
            return;
        }
    }
}

void WqClassification::removeChildByid(const QString& id)
{
    // Every key contains the empty text, so without this check the folder would lose all its
    // children.
    if (id.isEmpty()) {
        return;
    }
    const auto hold = this->hold();
    for (auto child = m_fields.childMap.begin(); child != m_fields.childMap.end();) {
        child = child.key().contains(id) ? m_fields.childMap.erase(child) : std::next(child);
    }
}

void WqClassification::removeChildByKey(const QString& key)
{
    const auto hold = this->hold();
    m_fields.childMap.remove(key);
}

void WqClassification::clearAll()
{
    write(&Fields::childMap, {});
}
