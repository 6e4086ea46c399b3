/*
 * Turns what the user does in a tree of people into reports, and shows as checked what the host
 * has confirmed. A change starts in the delegate, passes through slot_checkedPerson and leaves as
 * a signal. The host's answer then updates both m_checked and the model. The model's marks belong
 * to its present rows, so a subclass has to call restoreMarks after loading new ones.
 */
#include "ui/SelectPersonUI/checkabletreeview.h"

#include "ui/AddressBookUI/treemodel.h"
#include "ui/CommonUI/rowpictures.h"
#include "ui/SelectPersonUI/emptytext.h"
#include "ui/SelectPersonUI/selectpersondelegate.h"

#include <QKeyEvent>

CheckableTreeView::CheckableTreeView(QWidget* parent)
    : QTreeView(parent)
    , m_model(new TreeModel(this))
    , m_delegate(new SelectPersonDelegate(this))
{
    setFrameStyle(QFrame::NoFrame);
    setModel(m_model);
    setItemDelegate(m_delegate);
    setHeaderHidden(true);
    setRootIsDecorated(false);
    setUniformRowHeights(true);
    setExpandsOnDoubleClick(false);
    setSelectionMode(NoSelection);
    setEditTriggers(NoEditTriggers);
    setVerticalScrollMode(ScrollPerPixel);
    setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    setMouseTracking(true);
    RowPictures::keepCurrent(this);

    m_model->setView(this);
    m_delegate->setView(this);
    // Counts confirmed marks only. With a limit of 3 it turns true once the third is stored.
    m_delegate->setLimitTest([this] { return m_limit > 0 && m_checked.size() >= m_limit; });
    connect(m_delegate, &SelectPersonDelegate::sig_itemCheckedChanged, this, &CheckableTreeView::slot_checkedPerson);
}

void CheckableTreeView::setIsSingleSelected(bool single)
{
    m_delegate->setIsSingleSelected(single);
}

// Adds to the marks there are; an id left out keeps its own. Giving an id again replaces its
// canEdit.
void CheckableTreeView::setCheckedPerson(const QStringList& ids, bool canEdit)
{
    QMap<QString, bool> marks;
    for (const QString& id : ids) {
        marks.insert(id, canEdit);
        m_checked.insert(id, canEdit);
    }
    m_model->setChecked(marks);
}

void CheckableTreeView::slot_unCheckedPerson(WqAddressBookPtr personInfo)
{
    const QString id = personInfo->getId();
    m_checked.remove(id);
    // A person can stand in several rows. The group directly above each one loses its mark too, as
    // it is no longer checked as a whole.
    for (const QModelIndex& row : m_model->findIndexes(id)) {
        m_model->getItem(row)->parent()->setIsChecked(false);
    }
    m_model->setUnChecked(id);
    viewport()->update();
}

void CheckableTreeView::slot_checkedPerson(bool isChecked, WqAddressBookPtr personInfo)
{
    if (isChecked) {
        emit sig_checkedPerson(personInfo);
    } else {
        emit sig_unCheckedPerson(personInfo);
    }
}

void CheckableTreeView::restoreMarks()
{
    m_model->setChecked(m_checked);
}

void CheckableTreeView::setEmptyText(const QString& text)
{
    m_emptyText = text;
    viewport()->update();
}

void CheckableTreeView::keyboardSearch(const QString& text)
{
    // A blank alone isn't the beginning of a name.
    if (!text.trimmed().isEmpty()) {
        emit sig_typed(text);
    }
}

// The order of the cases matters. Space toggles any valid row, and Return on a person already
// checked is swallowed before it can reach activate. Return on other rows activates them, as Right
// does on a closed department or root. On an open one, Right falls through to the tree's usual
// handling.
void CheckableTreeView::keyPressEvent(QKeyEvent* event)
{
    const QModelIndex current = currentIndex();
    const QString type = current.data(TreeModel::Role_Type).toString();
    const bool isClosed = (type == ItemType::Department || type == ItemType::Root) && !isExpanded(current);
    const bool isReturn = event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter;
    if (current.isValid() && event->key() == Qt::Key_Space) {
        m_delegate->toggle(current);
    } else if (isReturn && current.isValid() && !isHeading(type) && m_model->getItem(current)->getIsChecked()) {
        event->accept(); // Who has just clicked it means to go on, not to take it back.
    } else if (current.isValid() && (isReturn || (isClosed && event->key() == Qt::Key_Right))) {
        m_delegate->activate(current);
    } else {
        QTreeView::keyPressEvent(event);
    }
}

void CheckableTreeView::paintEvent(QPaintEvent* event)
{
    QTreeView::paintEvent(event);
    paintEmptyText(this, m_emptyText);
}
