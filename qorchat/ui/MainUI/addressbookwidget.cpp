#include "ui/MainUI/addressbookwidget.h"

#include "ui/AddressBookUI/addressbookpersontreeview.h"
#include "ui/AddressBookUI/addressbooksearchlistview.h"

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
