#pragma once

#include "dataDef/wqaddressbook.h"
#include "ui/SelectPersonUI/pickerdialog.h"

class OwnRequest;
class QComboBox;
class QLineEdit;

/// Names a new chat group and picks its members. It closes once the service has made it.
class CreateGroupWgt : public PickerDialog
{
    Q_OBJECT

public:
    explicit CreateGroupWgt(QWidget* parent = nullptr);

    /// An empty map stands for the user's own contacts.
    void setPersonData(const WqAddressBookOutMap& personData);
    /// Makes them members, as far as they are known.
    void setCheckedPerson(const QStringList& ids);

protected:
    void closeEvent(QCloseEvent* event) override;

private:
    /// Stays hidden: the opener chooses the classification.
    QWidget* makeClassification();
    void create();
    /// Nobody has answered. The service may have made the group all the same, or do so yet: then it is new in the list.
    void lookForCreated();

    OwnRequest* const m_creation;
    OwnRequest* const m_details;
    QString m_sentName;
    QStringList m_known;   ///< The groups that were there before.
    bool m_isLost = false; ///< Nobody knows whether the group exists, or will.
    QLineEdit* const m_name;
    QComboBox* const m_inviteWay;
    QComboBox* const m_encryption;
};
