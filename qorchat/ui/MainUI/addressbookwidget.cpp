#include "ui/MainUI/addressbookwidget.h"

#include "ui/AddressBookUI/addressbookpersontreeview.h"
#include "ui/AddressBookUI/addressbooksearchlistview.h"

#include <QEvent>

AddressBookWidget::AddressBookWidget(QWidget* parent)
    : QStackedWidget(parent)
    , m_hits(new AddressBookSearchListView)
    , m_tree(new AddressBookPersonTreeView)
{
    m_hits->setObjectName("SearchWgt");
    m_tree->setObjectName("AddressBookWgt");
    setContentsMargins(0, 0, 0, 12); // Clear of the panel's round corners.
    addWidget(m_hits);
    addWidget(m_tree);
    setCurrentWidget(m_tree);
    m_hits->viewport()->installEventFilter(this);
    m_tree->viewport()->installEventFilter(this);
}

void AddressBookWidget::searchTextChanged(const QString& text)
{
    setCurrentWidget(text.isEmpty() ? m_tree : m_hits);
    m_hits->seachTextChanged(text);
}

void AddressBookWidget::openOnlyHit()
{
    m_hits->openOnlyHit();
}

/// The first half of a double click on a hit opens it and ends the search. The second half isn't meant for whoever
/// stands at its place in the tree.
bool AddressBookWidget::eventFilter(QObject* watched, QEvent* event)
{
    if (event->type() == QEvent::MouseButtonPress) {
        m_pressed = watched;
    }
    const bool endsClick = event->type() == QEvent::MouseButtonDblClick || event->type() == QEvent::MouseButtonRelease;
    return endsClick && watched == m_tree->viewport() && m_pressed == m_hits->viewport();
}
