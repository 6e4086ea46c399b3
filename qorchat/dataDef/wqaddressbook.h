#pragma once

#include "dataDef/record.h"

#include <QList>
#include <QMap>
#include <QMetaType>
#include <QSharedPointer>
#include <QString>

struct WqAddressBookFields
{
    QString id;             ///< The entry's id on the server; maps hold the entry under it.
    QString name;           ///< Display name.
    QString setId;          ///< The classification that the entry belongs to.
    QString type;           ///< "USER", "ENDPOINT", "group", "classification", "newFriend", "conf", "conftemplate" ...
    QString order;          ///< Display order, compared as text.
    QString headUrl;        ///< Avatar on the server.
    QString localPath;      ///< Avatar file, or the resource path of a built-in icon.
    QString pinyin;         ///< Search and sort key: the name's pinyin in lower case.
    QString departmentId;   ///< Department in the enterprise directory.
    QString departmentName; ///< Its name.
    QString departmentPath; ///< Its path; "/" is the company itself.
    QString requestDetail;  ///< What somebody wrote who asks to become a friend.
};

/// The base of everything that the directory, contact, group and conference views list.
class WqAddressBook : public Record<RecordLock, WqAddressBookFields>
{
public:
    using OutMap = QMap<QString, QSharedPointer<WqAddressBook>>;

    WqAddressBook() = default;
    WqAddressBook(const WqAddressBook&) = default;
    WqAddressBook& operator=(const WqAddressBook&) = default;
    /// A plain entry with what the other answers to the getters, for whoever keeps any entry in one form. The
    /// department's name and path stay empty.
    explicit WqAddressBook(const QSharedPointer<WqAddressBook>& entry);
    virtual ~WqAddressBook() = default;

    virtual QString getId() const { return read(&Fields::id); }
    virtual void setId(const QString& value) { write(&Fields::id, value); }
    virtual QString getName() const { return read(&Fields::name); }
    /// As somebody may have chosen it: what can't be shown in a line is left out.
    virtual void setName(const QString& value);
    virtual QString getSetId() const { return read(&Fields::setId); }
    virtual void setSetId(const QString& value) { write(&Fields::setId, value); }
    virtual QString getType() const { return read(&Fields::type); }
    virtual void setType(const QString& value) { write(&Fields::type, value); }
    virtual QString getOrder() const { return read(&Fields::order); }
    virtual void setOrder(const QString& value) { write(&Fields::order, value); }
    virtual QString getHeadUrl() const { return read(&Fields::headUrl); }
    virtual void setHeadUrl(const QString& value) { write(&Fields::headUrl, value); }
    virtual QString getLocalPath() const { return read(&Fields::localPath); }
    virtual void setLocalPath(const QString& value) { write(&Fields::localPath, value); }
    /// Empty for everything but a classification.
    virtual OutMap getChildMap() const { return {}; }
    virtual QString getPinyin() const { return read(&Fields::pinyin); }
    /// An empty text leaves the pinyin as it is.
    virtual void setPinyin(const QString& value);
    virtual void setDepartmentId(const QString& value) { write(&Fields::departmentId, value); }
    virtual QString getDepartmentId() const { return read(&Fields::departmentId); }
    virtual void setDepartmentPath(const QString& value) { write(&Fields::departmentPath, value); }
    virtual QString getDepartmentPath() const { return read(&Fields::departmentPath); }
    virtual void setDepartmentName(const QString& value) { write(&Fields::departmentName, value); }
    virtual QString getDepartmentName() const { return read(&Fields::departmentName); }

    RECORD_TEXT(requestDetail, getRequestDetail, setRequestDetail, asLongText)

protected:
    using Record::Record;

    /// The entry's own fields for the classes above it. Touched only under hold().
    Fields& entry() { return m_fields; }
    const Fields& entry() const { return m_fields; }
};

using WqAddressBookPtr = QSharedPointer<WqAddressBook>;
using WqAddressBookOutMap = WqAddressBook::OutMap;
/// Classification id to its new order text.
using WqUserClassificationChange = QMap<QString, QString>;

Q_DECLARE_METATYPE(WqAddressBook)
Q_DECLARE_METATYPE(WqAddressBookPtr)
