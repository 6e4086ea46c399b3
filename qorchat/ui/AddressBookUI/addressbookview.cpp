/*
 * Sets up a tree view without indentation or header around a model of its own, and gives the
 * derived lists their common behaviour. Return and the keyboard's menu key become calls of
 * activate() and slot_itemRightBtnClicked(), which the derived class supplies. While the model has
 * no rows, paintEvent() writes the text last given to setEmptyText().
 */
#include "ui/AddressBookUI/addressbookview.h"

#include "ui/AddressBookUI/treemodel.h"
#include "ui/CommonUI/rowpictures.h"
#include "ui/CustomUI/wqcustomstyle.h"
#include "ui/CustomUI/wqpopupmenu.h"

#include <QKeyEvent>
#include <QPainter>

AddressBookView::AddressBookView(QWidget* parent)
    : QTreeView(parent)
    , m_model(new TreeModel(this))
{
    m_model->setView(this);
    setModel(m_model);
    setFrameStyle(QFrame::NoFrame);
    setHeaderHidden(true);
    setIndentation(0);
    setRootIsDecorated(false);
    setEditTriggers(NoEditTriggers);
    setExpandsOnDoubleClick(false); // Its first click has opened the row.
    setVerticalScrollMode(ScrollPerPixel);
    setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    // Qt then takes the height of the first row for all of them, so a delegate must not give rows
    // different heights.
    setUniformRowHeights(true);
    setMouseTracking(true);
    RowPictures::keepCurrent(this);
}

void AddressBookView::setEmptyText(const QString& text)
{
    m_emptyText = text;
    // A scroll area paints its contents on the viewport; updating the view itself would not redraw
    // the text.
    viewport()->update();
}

bool AddressBookView::popUp(WqPopUpMenu* menu, const QModelIndex& index)
{
    if (menu->isEmpty()) {
        // The menu belongs to this method from the call on: after a false result the caller must
        // not touch it.
        delete menu;
        return false;
    }
    const QRect row = visualRect(index);
    const QPoint pointer = viewport()->mapFromGlobal(QCursor::pos());
    // When the menu was asked for by key, the pointer can be anywhere, so the middle of the row is
    // used.
    menu->popup(viewport()->mapToGlobal(row.contains(pointer) ? pointer : row.center()));
    return true;
}

void AddressBookView::keyPressEvent(QKeyEvent* event)
{
    const bool isReturn = event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter;
    if (isReturn && state() != EditingState && currentIndex().isValid()) {
        activate(currentIndex());
    } else {
        QTreeView::keyPressEvent(event);
    }
}

void AddressBookView::contextMenuEvent(QContextMenuEvent* event)
{
    // The delegates report the mouse.
    if (event->reason() == QContextMenuEvent::Keyboard && currentIndex().isValid()) {
        slot_itemRightBtnClicked(currentIndex());
    }
}

void AddressBookView::paintEvent(QPaintEvent* event)
{
    QTreeView::paintEvent(event);
    if (m_model->rowCount() == 0) {
        QPainter painter(viewport());
        painter.setPen(QColor(WqCustomStyle::QUIET_TEXT));
        // In a viewport of 300 by 600 the text is centred in 252 by 400, starting at x = 24, and
        // so sits above the middle.
        const QRect upperPart(24, 0, viewport()->width() - 48, viewport()->height() * 2 / 3);
        painter.drawText(upperPart, Qt::AlignCenter | Qt::TextWordWrap, m_emptyText);
    }
}
