#pragma once

#include <QStackedWidget>

class AddressBookSearchListView;
class QAbstractScrollArea;

/// The side list of the contacts: the tree, or the hits while the search box holds a text.
class AddressBookWidget : public QStackedWidget
{
    Q_OBJECT

public:
    explicit AddressBookWidget(QWidget* parent = nullptr);

    void searchTextChanged(const QString& text);
    /// Return was pressed in the search box.
    void openOnlyHit();

protected:
    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    AddressBookSearchListView* const m_hits;
    QAbstractScrollArea* const m_tree;
    const QObject* m_pressed = nullptr; ///< Of the two, the one that took the last single click.
};
