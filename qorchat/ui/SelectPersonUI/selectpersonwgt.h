#pragma once

#include "dataDef/wqaddressbook.h"
#include "ui/SelectPersonUI/pickerdialog.h"

/// The dialog in which the user picks contacts, groups or the entries of a prepared list. Set it up, then show it
/// through WqDialogManager::createDialog.
class SelectPersonWgt : public PickerDialog
{
    Q_OBJECT

public:
    explicit SelectPersonWgt(QWidget* parent = nullptr);

    /// An empty map stands for the user's own contacts. PersonPicker::folderOf makes the map of a prepared list.
    void setPersonData(const WqAddressBookOutMap& folders, bool withGroups = false);
    /// The ids show as checked, but are no part of the result.
    void setCheckedPerson(const QStringList& ids, bool editable);
    /// As if the user had checked them.
    void checkPersons(const QList<WqAddressBookPtr>& entries);
    void setIsSingleSelected(bool single);
    /// Below 1 there is none.
    void setCheckLimit(int limit);
    void setIsSearchGroup(bool search);
    /// The picker has no place for a tip, and shows none.
    void setRightTipLbl(const QString&) {}
    void setAcceptWhenSelectedNothing(bool accept) { m_acceptsNothing = accept; }
    /// The opener closes it once the service has taken the choice, or gives it back after a refusal.
    void setStaysOpen(bool stays) { m_staysOpen = stays; }
    void giveBack();

signals:
    /// The ids in the order in which they were chosen.
    void sig_Accept(QStringList ids);
    void sig_Reject(QStringList ids);

protected:
    void closeEvent(QCloseEvent* event) override;

private:
    bool admits() const;
    void accept();

    int m_checkLimit = 0;
    bool m_isSingleSelected = false;
    bool m_acceptsNothing = false;
    bool m_staysOpen = false;
    bool m_isAnswered = false;
};
