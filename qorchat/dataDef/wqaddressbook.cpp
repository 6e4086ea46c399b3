/*
 * Copies any kind of entry into a plain one, and holds the setters that don't store every text as
 * it comes.
 */
#include "dataDef/wqaddressbook.h"

// The getters are virtual, so a classification hands over the order that it keeps itself. The new
// entry's fields are set without its lock, since no other thread knows it yet.
WqAddressBook::WqAddressBook(const QSharedPointer<WqAddressBook>& entry)
{
    if (!entry) {
        return;
    }
    m_fields.id = entry->getId();
    m_fields.name = entry->getName();
    m_fields.setId = entry->getSetId();
    m_fields.type = entry->getType();
    m_fields.order = entry->getOrder();
    m_fields.headUrl = entry->getHeadUrl();
    m_fields.localPath = entry->getLocalPath();
    m_fields.pinyin = entry->getPinyin();
    m_fields.departmentId = entry->getDepartmentId();
    m_fields.requestDetail = entry->getRequestDetail();
}

void WqAddressBook::setName(const QString& value)
{
    write(&Fields::name, asName(value));
}

void WqAddressBook::setPinyin(const QString& value)
{
    if (!value.isEmpty()) {
        write(&Fields::pinyin, value);
    }
}
