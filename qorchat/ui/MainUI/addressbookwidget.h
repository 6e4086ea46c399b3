#pragma once

#include <QStackedWidget>

class AddressBookSearchListView;

/// The side list of the contacts: the tree, or the hits while the search box holds a text.
class AddressBookWidget : public QStackedWidget
{
    Q_OBJECT

public:
    explicit AddressBookWidget(QWidget* parent = nullptr);

    void searchTextChanged(const QString& text);
    /// Return was pressed in the search box.
    void openOnlyHit();

private:
    AddressBookSearchListView* const m_hits;
    QWidget* const m_tree;
};
