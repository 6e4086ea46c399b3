#pragma once

#include "ui/AddressBookUI/addressbookview.h"

class QTimer;
class SelectPersonDelegate;

/// Takes the tree's place while the search box holds a text: contacts, devices and groups that match. An enterprise's
/// people are searched by the service, after a pause in the typing.
class AddressBookSearchListView : public AddressBookView
{
    Q_OBJECT

public:
    explicit AddressBookSearchListView(QWidget* parent = nullptr);

    void seachTextChanged(const QString& text);

public slots:
    /// Takes the person's tick away.
    void slot_unCheckedPerson(const WqAddressBookPtr& personInfo);

signals:
    void sig_checkedPerson(WqAddressBookPtr personInfo);
    void sig_unCheckedPerson(WqAddressBookPtr personInfo);

protected:
    void activate(const QModelIndex& index) override;
    void slot_itemRightBtnClicked(const QModelIndex& index) override;

private:
    void slot_onSearchDepartment(const QString& searchText, const WqAddressBookOutMap& found);
    void slot_itemLeftBtnClicked(const QModelIndex& index);
    void slot_checkedPerson(bool isChecked, const WqAddressBookPtr& personInfo);
    void openHeadings();

    SelectPersonDelegate* const m_delegate;
    QTimer* const m_searchTimer;
    QString m_searchText;
};
