/*
 * Lists the canvases with a last entry for adding one, and turns clicks, Return and the context
 * menu into signals. It doesn't add, delete or switch anything on such input. The frame moves only
 * when setCurrentRow() is called.
 */
#include "whiteboardclient/customwidget/canvaslistview.h"

#include "ui/CustomUI/wqpopupmenu.h"
#include "whiteboardclient/customwidget/canvasitemdelegate.h"

#include <QKeyEvent>

namespace {

constexpr int SPACING = 10; ///< Around each entry.
// Inserting the add entry compares stamps, so it needs one above those of the canvases. Canvases
// added later go before it because of its type.
constexpr qint64 AFTER_ALL_CANVASES = 9900000000000;

} // namespace

CanvasListView::CanvasListView(QWidget* parent)
    : QListView(parent)
    , m_model(new CanvasListModel(this))
    , m_delegate(new CanvasItemDelegate(this))
{
    setObjectName("canvasListView");
    setModel(m_model);
    setItemDelegate(m_delegate);
    setSpacing(SPACING);
    setViewportMargins(SPACING, SPACING, 0, 0);
    setSelectionMode(NoSelection);
    setFocusPolicy(Qt::StrongFocus); // A click ends what is being typed on a canvas.
    setVerticalScrollMode(ScrollPerPixel);
    setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    viewport()->setAttribute(Qt::WA_Hover);
    connect(this, &QListView::clicked, this, &CanvasListView::choose);
    addCanvasAddButton();
}

void CanvasListView::clear()
{
    m_model->clear();
    // Clearing removes the add entry too, so it has to be put back.
    addCanvasAddButton();
}

void CanvasListView::addCanvasAddButton()
{
    const auto addEntry = QSharedPointer<Canvas>::create();
    addEntry->setType(Canvas::CANVAS_ADD);
    addEntry->setTimeStamp(AFTER_ALL_CANVASES);
    addEntry->setThumbnail(QIcon("://img/canvas_new.png").pixmap(Canvas::THUMBNAIL_SIZE));
    addCanvas(addEntry);
}

int CanvasListView::getRowById(const QString& id) const
{
    for (int row = 0; row < count(); ++row) {
        const auto canvas = m_model->getCanvas(row);
        // The type is checked as well, so the add entry is never found by an id.
        if (canvas->type() == Canvas::CANVAS_PAGE && canvas->id() == id) {
            return row;
        }
    }
    return -1;
}

void CanvasListView::setCurrentRow(int row)
{
    // The delegate's mark sets the frame, while the current index is where the keyboard acts. A
    // row of -1 gives an invalid index and clears both.
    m_delegate->setShown(m_model->index(row));
    setCurrentIndex(m_model->index(row));
    // Setting the mark on the delegate repaints nothing by itself, and the old and new entries
    // both change their look.
    viewport()->update();
}

void CanvasListView::choose(const QModelIndex& index)
{
    const auto canvas = m_model->getCanvas(index.row());
    if (canvas && canvas->type() == Canvas::CANVAS_ADD) {
        emit sig_createOneNewCanvas();
    } else if (canvas) {
        emit sig_canvasSwitch(canvas->id());
    }
}

void CanvasListView::keyPressEvent(QKeyEvent* event)
{
    if (event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter) {
        choose(currentIndex());
    } else {
        QListView::keyPressEvent(event);
    }
}

void CanvasListView::contextMenuEvent(QContextMenuEvent* event)
{
    // A menu opened by keyboard belongs to the current entry, wherever the pointer is.
    const bool byMouse = event->reason() == QContextMenuEvent::Mouse;
    slot_showMenu(byMouse ? indexAt(event->pos()) : currentIndex(), event->globalPos());
}

void CanvasListView::slot_showMenu(const QModelIndex& index, const QPoint& at)
{
    const auto canvas = m_model->getCanvas(index.row());
    // A click beside the entries gives row -1 and so no canvas, and the add entry has no menu.
    if (!canvas || canvas->type() != Canvas::CANVAS_PAGE) {
        return;
    }
    auto* menu = WqPopUpMenu::forOnce(this);
    menu->addAction(tr("new whiteboard"), this, &CanvasListView::sig_createOneNewCanvas);
    // The id is captured by value, so the action still names the right canvas if rows shift while
    // the menu is open.
    menu->addAction(tr("delete whiteboard"), this, [this, id = canvas->id()] { emit sig_canvasDelete(id); });
    menu->popup(at);
}
