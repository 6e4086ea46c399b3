#include "ui/MeetingUI/confcontrollistview.h"

#include "logic/wqconfctrl.h"
#include "ui/CommonUI/rowpictures.h"
#include "ui/MeetingUI/confcontroldelegate.h"

#include <QDrag>
#include <QDragMoveEvent>
#include <QGuiApplication>
#include <QPainter>
#include <QScrollBar>

namespace {

using Model = ConfControlListModel;

constexpr int SCROLL_BAND = 30;

} // namespace

ConfControlListView::ConfControlListView(QWidget* parent)
    : QListView(parent)
    , m_model(new Model(this))
    , m_delegate(new ConfControlDelegate(this))
    , m_proxy(new QSortFilterProxyModel(this))
{
    m_proxy->setDynamicSortFilter(false);
    m_proxy->setSourceModel(m_model);
    m_proxy->setFilterRole(Model::Role_SearchKey);
    m_proxy->setFilterCaseSensitivity(Qt::CaseInsensitive);
    setModel(m_proxy);
    setItemDelegate(m_delegate);
    setFrameShape(NoFrame);
    setSpacing(3);
    setUniformItemSizes(true);
    setVerticalScrollMode(ScrollPerPixel);
    setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    setMouseTracking(true);
    setFocusPolicy(Qt::TabFocus);
    RowPictures::keepCurrent(this);

    using Delegate = ConfControlDelegate;
    using View = ConfControlListView;
    connect(m_delegate, &Delegate::sig_reqHandUp, this, &View::sig_reqHandUp);
    connect(m_delegate, &Delegate::sig_reqOperator, this, &View::sig_reqOperator);
    connect(m_delegate, &Delegate::sig_reqSetHost, this, &View::sig_reqSetHost);
    connect(m_delegate, &Delegate::sig_reqSetCoHost, this, &View::sig_reqSetCoHost);
    connect(m_delegate, &Delegate::sig_reqAudioMute, this, &View::sig_reqAudioMute);
    connect(m_delegate, &Delegate::sig_reqVideoMute, this, &View::sig_reqVideoMute);
    connect(m_delegate, &Delegate::sig_reqKick, this, &View::sig_reqKick);
    connect(m_delegate, &Delegate::sig_reqSetTop, this, &View::slot_reqSetTop);
    connect(m_model, &Model::sig_updateMyState, this, &View::sig_updateMyState);
    connect(m_model, &Model::sig_onAddPerson, this, [](const WqUserPointer& person) {
        WqConfCtrl::Instance()->setPersonAvatar(person->getExternalDeviceid(), person->getLocalPath());
    });
}

ConfControlListView::~ConfControlListView()
{
    if (m_isDragging) {
        QDrag::cancel();
    }
    if (auto* meetings = WqConfCtrl::Instance(); meetings->getConfCtrlModel() == m_model) {
        meetings->setConfCtrlModel(nullptr);
    }
}

void ConfControlListView::setDragDropEnable(bool enable)
{
    m_model->setDragDropEnable(enable);
    m_delegate->setDragDropEnable(enable);
    setDragDropMode(enable ? InternalMove : NoDragDrop);
    viewport()->update();
    if (!enable) {
        WqConfCtrl::Instance()->setConfCtrlModel(m_model);
    }
}

void ConfControlListView::addPersons(const QList<WqUserPointer>& personList)
{
    for (const WqUserPointer& person : personList) {
        m_model->addPerson(person);
        updatePersonRoleInfo(person);
    }
    m_model->sortPerson();
    emit sig_countChanged(m_model->rowCount());
}

void ConfControlListView::updatePerson(const WqUserPointer& personInfo)
{
    m_model->updatePerson(personInfo);
    updatePersonRoleInfo(personInfo);
}

void ConfControlListView::updatePersonRoleInfo(const WqUserPointer& personInfo)
{
    setPersonRoleInfo(personInfo->getExternalDeviceid(), MeetingRole::infoOf(*personInfo));
}

void ConfControlListView::delPerson(const WqUserPointer& personInfo)
{
    m_model->delPerson(personInfo->getExternalDeviceid());
    emit sig_countChanged(m_model->rowCount());
}

void ConfControlListView::clearPerson()
{
    m_model->clearPerson();
    m_model->setPersonRoleInfo("Clear", 0);
    emit sig_countChanged(0);
}

void ConfControlListView::keyPressEvent(QKeyEvent* event)
{
    const QModelIndex row = currentIndex();
    if (!row.isValid() || (event->key() != Qt::Key_Return && event->key() != Qt::Key_Enter)) {
        QListView::keyPressEvent(event);
    } else if (dragEnabled()) {
        slot_reqSetTop(row.data(Model::Role_ExternalDeviceid).toString());
    } else {
        m_delegate->showMenu(row, this, viewport()->mapToGlobal(visualRect(row).center()));
    }
}

void ConfControlListView::paintEvent(QPaintEvent* event)
{
    QListView::paintEvent(event);
    if (m_proxy->rowCount() == 0 && m_model->rowCount() > 0) {
        QPainter(viewport()).drawText(viewport()->rect(), Qt::AlignCenter, tr("No search results"));
    }
}

/// A drag has an event loop of its own, in which the call may end: it runs where nothing of the view is beneath it.
void ConfControlListView::startDrag(Qt::DropActions)
{
    const QPersistentModelIndex row = currentIndex();
    QMetaObject::invokeMethod(this, [this, row] { drag(row); }, Qt::QueuedConnection);
}

void ConfControlListView::drag(const QPersistentModelIndex& row)
{
    if (m_isDragging || !row.isValid() || !QGuiApplication::mouseButtons().testFlag(Qt::LeftButton)) {
        return;
    }
    auto* drag = new QDrag(this);
    drag->setMimeData(m_proxy->mimeData({row}));
    drag->setPixmap(viewport()->grab(visualRect(row)));
    drag->setHotSpot(viewport()->mapFromGlobal(QCursor::pos()) - visualRect(row).topLeft());
    const QPointer<ConfControlListView> self(this);
    m_isDragging = true;
    drag->exec(Qt::MoveAction);
    if (self) {
        m_isDragging = false;
    }
}

void ConfControlListView::dragMoveEvent(QDragMoveEvent* event)
{
    QListView::dragMoveEvent(event);
    event->setAccepted(event->source() == this);
    const int y = event->pos().y();
    const int step = y > height() - SCROLL_BAND ? SCROLL_BAND : y < SCROLL_BAND ? -SCROLL_BAND : 0;
    verticalScrollBar()->setValue(verticalScrollBar()->value() + step);
}

/// The dragged row takes the place of the one under the pointer.
void ConfControlListView::dropEvent(QDropEvent* event)
{
    const QPersistentModelIndex dragged = m_proxy->mapToSource(currentIndex());
    const QModelIndex target =
        indexAt(event->pos()).isValid() ? indexAt(event->pos()) : indexAt(event->pos() + QPoint(0, 2 * spacing()));
    const int over = m_proxy->mapToSource(target).row();
    const int row = over > dragged.row() ? over + 1 : over;
    if (event->source() == this && dragged.isValid() &&
        m_model->dropMimeData(event->mimeData(), Qt::MoveAction, row, 0, {})) {
        m_model->removeRow(dragged.row());
        event->accept();
    }
    stopAutoScroll();
    setState(NoState);
    viewport()->update();
}

bool ConfControlSortFilter::lessThan(const QModelIndex& left, const QModelIndex& right) const
{
    const auto key = [](const QModelIndex& index) {
        return std::pair(-index.data(Model::Role_RoleInfo).toInt(), index.data(Model::Role_Name).toString());
    };
    return left.isValid() && right.isValid() && key(left) < key(right);
}
