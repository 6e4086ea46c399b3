#pragma once

#include "dataDef/wqperson.h"
#include "ui/AddressBookUI/addressbookview.h"

class TreeViewItemDelegate;

/// The friend requests that others have sent. A row changes only when the service has answered.
class NewFriendReqListView : public AddressBookView
{
    Q_OBJECT

public:
    explicit NewFriendReqListView(QWidget* parent = nullptr);

    /// All requests that there are.
    void setData(const WqAddressBookOutMap& requests);
    /// Asks the service to delete each of them.
    void clearAll();

signals:
    void sig_updateClearBtn(bool isEnable);

protected:
    /// Opens the card of the person who asks.
    void activate(const QModelIndex& index) override;
    void slot_itemRightBtnClicked(const QModelIndex& index) override;
    /// Tab goes through the buttons of the current request, and Return or Space presses one.
    bool focusNextPrevChild(bool next) override;
    void keyPressEvent(QKeyEvent* event) override;
    void focusOutEvent(QFocusEvent* event) override;
    void currentChanged(const QModelIndex& current, const QModelIndex& previous) override;

private:
    bool isCurrentWaiting() const;
    /// Tells the button and the tree's red dot what the list holds now.
    void announce();

    TreeViewItemDelegate* const m_delegate;
};
