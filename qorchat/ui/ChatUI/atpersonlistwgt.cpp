/*
 * Steers a list that takes no focus by an event filter on the whole application, in place only
 * between show and hide. A caller hands over the persons, filters them and then has the height
 * recalculated, since neither of the first two resizes the frame. Keys and mouse share the list's
 * current row, and both end in pick().
 */
#include "ui/ChatUI/atpersonlistwgt.h"

#include "ui/ChatUI/atperonlistmodel.h"
#include "ui/ChatUI/atpersonlistdelegate.h"
#include "ui/CommonUI/rowpictures.h"

#include <QApplication>
#include <QKeyEvent>
#include <QListView>
#include <QVBoxLayout>

namespace {

constexpr int MARGIN = 10;
constexpr int MOST_ROWS = 5;

} // namespace

AtPersonListWgt::AtPersonListWgt(QWidget* parent)
    : QFrame(parent)
    , m_model(new AtPeronListModel(this))
    , m_listView(new QListView)
{
    setObjectName("AtPersonListWgt");
    setFixedWidth(200);
    m_listView->setObjectName("atListView");
    m_listView->setFocusPolicy(Qt::NoFocus);
    m_listView->setFrameShape(QFrame::NoFrame);
    m_listView->setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    m_listView->setUniformItemSizes(true);
    // Without tracking, entered() would come only while a button is held down.
    m_listView->setMouseTracking(true);
    m_listView->setModel(m_model);
    m_listView->setItemDelegate(new AtPersonListDelegate(this));
    RowPictures::keepCurrent(m_listView);
    // The hovered row becomes the current one, so Return picks it and the arrows go on from there.
    connect(m_listView, &QListView::entered, m_listView, &QListView::setCurrentIndex);
    connect(m_listView, &QListView::clicked, this, &AtPersonListWgt::pick);

    auto* column = new QVBoxLayout(this);
    column->setContentsMargins(MARGIN - 1, MARGIN - 1, MARGIN - 1, MARGIN - 1); // The border is the rest.
    column->addWidget(m_listView);
}

void AtPersonListWgt::setModel(const wqUserPtrList& persons, const QMap<QString, QString>& names)
{
    m_model->setPersons(persons, names);
}

void AtPersonListWgt::dataFilter(const QString& text)
{
    m_model->dataFilter(text);
    m_listView->setCurrentIndex(m_model->index(0));
}

void AtPersonListWgt::recalculateHeight()
{
    // Two rows give a list of 72 and a frame of 92. Once hidden, the picker has to be shown by the
    // caller.
    const int rows = qMin(m_model->rowCount(), MOST_ROWS);
    if (rows == 0) {
        hide();
        return;
    }
    m_listView->setFixedHeight(rows * AtPersonListDelegate::ROW_HEIGHT);
    setFixedHeight(m_listView->height() + 2 * MARGIN);
}

void AtPersonListWgt::showEvent(QShowEvent*)
{
    qApp->installEventFilter(this);
}

void AtPersonListWgt::hideEvent(QHideEvent*)
{
    qApp->removeEventFilter(this);
}

bool AtPersonListWgt::eventFilter(QObject* object, QEvent* event)
{
    const auto* widget = qobject_cast<QWidget*>(object);
    if (widget && event->type() == QEvent::KeyPress) {
        return takesKey(static_cast<QKeyEvent*>(event)->key());
    }
    const bool isPressOutside = widget && event->type() == QEvent::MouseButtonPress && !isAncestorOf(widget);
    // ApplicationDeactivate is sent to the application object, so it is tested without a widget.
    // Either event is passed on and still does its work.
    if (isPressOutside || event->type() == QEvent::ApplicationDeactivate) {
        hide();
    }
    return false;
}

// True keeps the key from the editor: Return then adds no line and the arrows leave its cursor
// alone.
bool AtPersonListWgt::takesKey(int key)
{
    const QModelIndex current = m_listView->currentIndex();
    switch (key) {
    case Qt::Key_Return:
    case Qt::Key_Enter:
        pick(current);
        return true;
    case Qt::Key_Up:
    case Qt::Key_Down:
        // Stops at the first and the last row instead of wrapping round.
        m_listView->setCurrentIndex(
            m_model->index(qBound(0, current.row() + (key == Qt::Key_Up ? -1 : 1), m_model->rowCount() - 1)));
        return true;
    case Qt::Key_Escape:
        hide();
        return true;
    default:
        return false;
    }
}

void AtPersonListWgt::pick(const QModelIndex& index)
{
    emit sig_itemClicked(index.data(AtPeronListModel::NameRole).toString(),
                         index.data(AtPeronListModel::IdRole).toString());
}
