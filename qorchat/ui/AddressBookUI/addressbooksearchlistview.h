#pragma once

#include "ui/AddressBookUI/addressbookview.h"

class DirectorySearch;
class SelectPersonDelegate;

/// Takes the tree's place while the search box holds a text: contacts, devices and groups that match. An enterprise's
/// people are searched by the service, after a pause in the typing.
class AddressBookSearchListView : public AddressBookView
{
    Q_OBJECT

public:
    explicit AddressBookSearchListView(QWidget* parent = nullptr);

    void seachTextChanged(const QString& text);
    /// Once the search has ended. Does nothing if there are several, or none.
    void openOnlyHit();

public slots:
    // Not used by the client itself.
    /// Takes the person's tick away.
    void slot_unCheckedPerson(const WqAddressBookPtr& personInfo);

signals:
    void sig_checkedPerson(WqAddressBookPtr personInfo);
    void sig_unCheckedPerson(WqAddressBookPtr personInfo);

protected:
    void activate(const QModelIndex& index) override;
    void slot_itemRightBtnClicked(const QModelIndex& index) override;

private:
    void addColleagues(const WqAddressBookOutMap& found);
    void slot_itemLeftBtnClicked(const QModelIndex& index);
    void slot_checkedPerson(bool isChecked, const WqAddressBookPtr& personInfo);
    void openHeadings();

    SelectPersonDelegate* const m_delegate;
    DirectorySearch* const m_colleagues;
    const QWidget* m_searchBox = nullptr; ///< Who has left it by the time of the answer does something else.
};
