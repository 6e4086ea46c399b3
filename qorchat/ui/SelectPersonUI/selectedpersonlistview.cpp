/*
 * Shows the chosen entries as tiles that wrap into rows. The entries are in
 * SelectedPersonListModel, and a proxy in front of it hides those that don't match the filter
 * text. Adding, removing and counting go past the proxy to the model, so hidden entries count too,
 * and each change of entries ends with sig_countChanged. A click or key only leads to
 * sig_unCheckedPerson; the tile stays until the receiver calls delPerson().
 */
#include "ui/SelectPersonUI/selectedpersonlistview.h"

#include "ui/CommonUI/rowpictures.h"
#include "ui/SelectPersonUI/emptytext.h"
#include "ui/SelectPersonUI/selectedpersondelegate.h"
#include "ui/SelectPersonUI/selectedpersonlistmodel.h"

#include <QKeyEvent>
#include <QSortFilterProxyModel>

SelectedPersonListView::SelectedPersonListView(QWidget* parent)
    : QListView(parent)
    , m_model(new SelectedPersonListModel(this))
    , m_delegate(new SelectedPersonDelegate(this))
    , m_proxy(new QSortFilterProxyModel(this))
{
    m_proxy->setDynamicSortFilter(false);
    m_proxy->setFilterRole(SelectedPersonListModel::Role_FilterKey);
    m_proxy->setFilterCaseSensitivity(Qt::CaseInsensitive);
    m_proxy->setSourceModel(m_model);
    setModel(m_proxy);
    setItemDelegate(m_delegate);
    setFrameStyle(QFrame::NoFrame);
    setFlow(LeftToRight);
    setWrapping(true);
    setResizeMode(Adjust);
    setUniformItemSizes(true);
    setSpacing(5);
    // There is still a current tile for the keyboard, and keyPressEvent() acts on that one.
    setSelectionMode(NoSelection);
    setFocusPolicy(Qt::TabFocus);
    setVerticalScrollMode(ScrollPerPixel);
    setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    setMouseTracking(true);
    RowPictures::keepCurrent(this);
    connect(m_delegate, &SelectedPersonDelegate::sig_unCheckedPerson, this,
            &SelectedPersonListView::sig_unCheckedPerson);
}

void SelectedPersonListView::setIsShowDeleteBtn(bool show)
{
    m_delegate->isShowDeleteBtn = show;
}

void SelectedPersonListView::setIsNeedHoverState(bool hover)
{
    m_delegate->isNeedHoverState = hover;
}

void SelectedPersonListView::setItemFixedSize(const QSize& size)
{
    m_delegate->itemFixedSize = size;
    // Uniform sizes let the view ask for one size and use it for all. That is given up when a side
    // isn't positive, as the delegate then takes it from the option's rect.
    setUniformItemSizes(!size.isEmpty());
}

void SelectedPersonListView::setNotShowDeleteBtn(const QString& id, bool hidden)
{
    m_model->setNotShowDeleteBtn(id, hidden);
    // The model sends no dataChanged for its marks, so the repaint has to be asked for here.
    viewport()->update();
}

void SelectedPersonListView::setPersonRoleInfo(const QString& id, int role)
{
    m_model->setPersonRoleInfo(id, role);
    viewport()->update();
}

void SelectedPersonListView::setFilterText(const QString& text)
{
    // The text is taken literally, so a dot or an asterisk stands for itself.
    m_proxy->setFilterFixedString(text);
}

void SelectedPersonListView::setEmptyText(const QString& text)
{
    m_emptyText = text;
}

void SelectedPersonListView::growWithEntries(int mostRows)
{
    const auto fit = [this, mostRows](int entries) {
        // Reckons with two tiles to a row, and with at least one row; mostRows must not be below
        // 1. With tiles 36 high and a spacing of 5, five entries need 3 rows and a height of 3 *
        // 46 + 2 = 140, or 94 if mostRows is 2.
        const int rows = qBound(1, (entries + 1) / 2, mostRows);
        setFixedHeight(rows * (m_delegate->itemFixedSize.height() + 2 * spacing()) + 2);
    };
    connect(this, &SelectedPersonListView::sig_countChanged, this, fit);
    // Sets the height for the entries already there, before any change is signalled.
    fit(count());
}

int SelectedPersonListView::count() const
{
    return m_model->rowCount();
}

bool SelectedPersonListView::contains(const QString& id) const
{
    // Compares exactly, case included, and finds entries that the filter hides.
    return getPersonList().contains(id);
}

void SelectedPersonListView::addPerson(WqAddressBookPtr personInfo)
{
    addPersons({personInfo});
}

void SelectedPersonListView::addPersons(QList<WqAddressBookPtr> personInfos)
{
    m_model->insert(count(), personInfos);
    emit sig_countChanged(count());
}

void SelectedPersonListView::insertPerson(WqAddressBookPtr personInfo)
{
    m_model->insert(0, {personInfo});
    emit sig_countChanged(count());
}

void SelectedPersonListView::delPerson(WqAddressBookPtr personInfo)
{
    // Only the id matters, so the entry may be another object than the one listed, such as the
    // person that the delegate has made. It must not be null.
    m_model->delPerson(personInfo->getId());
    emit sig_countChanged(count());
}

void SelectedPersonListView::clearPerson()
{
    m_model->clearPerson();
    emit sig_countChanged(0);
}

QStringList SelectedPersonListView::getPersonList() const
{
    return m_model->getPersonList();
}

QList<WqAddressBookPtr> SelectedPersonListView::getPersonInfoList() const
{
    return m_model->getPersonInfoList();
}

void SelectedPersonListView::keyPressEvent(QKeyEvent* event)
{
    // Where tiles have delete marks, Delete works beside Space, and Return goes on to the base
    // class. Without them Return activates the tile.
    const int ownKey = m_delegate->isShowDeleteBtn ? Qt::Key_Delete : Qt::Key_Return;
    if (currentIndex().isValid() && (event->key() == Qt::Key_Space || event->key() == ownKey)) {
        m_delegate->activate(currentIndex());
    } else {
        QListView::keyPressEvent(event);
    }
}

void SelectedPersonListView::paintEvent(QPaintEvent* event)
{
    QListView::paintEvent(event);
    // At a count of 0 nobody has been chosen, and the list's own text fits. With a higher count,
    // an empty view means that the filter hides everybody.
    paintEmptyText(this, count() == 0 ? m_emptyText : tr("No results"));
}
