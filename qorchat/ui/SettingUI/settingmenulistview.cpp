/*
 * Shows a menu of keyed entries, sorted by number, and announces the current one by its key. The
 * model keeps the full list and a filtered copy; the sort proxy orders that copy and the delegate
 * paints its rows. A change resets the model, which makes the view forget its current row, so the
 * view's add, update and delete methods note the current key first and set it again afterwards. A
 * new current row travels from currentChanged through the delegate's signal back to the view,
 * which emits its own.
 */
#include "ui/SettingUI/settingmenulistview.h"

#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "ui/CustomUI/wqcustomstyle.h"
#include "ui/CustomUI/wqreddot.h"

#include <algorithm>
#include <QDebug>
#include <QIcon>
#include <QKeyEvent>
#include <QMouseEvent>
#include <QPainter>

namespace {

using Model = SettingMenuListModel;

const int ROW_HEIGHT = 36;
const int ROW_SPACING = 5;
const int ICON_SIZE = 18;
const int RADIUS = 8;
const int DOT_SIZE = 8;

// The key is captured by value, so the predicate stays valid after the argument is gone.
auto withId(const QString& id)
{
    return [id](const SettingMenuModelData& item) { return item.itemId == id; };
}

// Items is deduced as const in const methods, so the iterator that comes back can be compared with
// end() of the same list. An unknown key gives end().
template<class Items>
auto find(Items& items, const QString& id)
{
    return std::find_if(items.begin(), items.end(), withId(id));
}

} // namespace

int SettingMenuListModel::rowCount(const QModelIndex& parent) const
{
    return parent.isValid() ? 0 : m_shown.size();
}

// Roles without a case of their own, Qt::DisplayRole and Role_ItemCount among them, get the key. A
// row past the end gives an empty value.
QVariant SettingMenuListModel::data(const QModelIndex& index, int role) const
{
    if (!index.isValid() || index.row() >= m_shown.size()) {
        return {};
    }
    const SettingMenuModelData& item = m_shown[index.row()];
    switch (role) {
    case Role_ItemIcon:
        return item.itemIcon;
    case Role_ItemName:
    case Qt::AccessibleTextRole:
        return item.itemName;
    case Role_ItemIndex:
        return item.itemIndex;
    default:
        return item.itemId;
    }
}

QHash<int, QByteArray> SettingMenuListModel::roleNames() const
{
    return {{Role_ItemId, "Role_ItemId"},
            {Role_ItemIcon, "Role_ItemIcon"},
            {Role_ItemName, "Role_ItemName"},
            {Role_ItemIndex, "Role_ItemIndex"},
            {Role_ItemCount, "Role_ItemCount"}};
}

void SettingMenuListModel::addData(const SettingMenuModelData& item)
{
    // A known key turns the call into an update, which keeps the keys unique in m_all.
    if (find(m_all, item.itemId) != m_all.end()) {
        updateData(item);
        return;
    }
    m_all.append(item);
    dataFilter(m_filter);
}

void SettingMenuListModel::updateData(const SettingMenuModelData& item)
{
    // Swaps the whole record where it stands in m_all. With an unknown key no record changes, but
    // the model is still reset.
    std::replace_if(m_all.begin(), m_all.end(), withId(item.itemId), item);
    dataFilter(m_filter);
}

void SettingMenuListModel::delData(const QString& id)
{
    m_all.erase(std::remove_if(m_all.begin(), m_all.end(), withId(id)), m_all.end());
    dataFilter(m_filter);
}

void SettingMenuListModel::clearData()
{
    m_all.clear();
    dataFilter(m_filter);
}

SettingMenuModelData SettingMenuListModel::getData(const QString& id) const
{
    const auto item = find(m_all, id);
    return item == m_all.end() ? SettingMenuModelData() : *item;
}

// The row counts within m_shown and the index belongs to this model, so the view has to map it
// through the proxy. An entry that the filter hides gives an invalid index, just as an unknown key
// does.
QModelIndex SettingMenuListModel::getModelIndex(const QString& id) const
{
    const auto item = find(m_shown, id);
    return item == m_shown.end() ? QModelIndex() : index(int(item - m_shown.begin()), 0);
}

// Rebuilds m_shown from m_all. The methods that change m_all end here with the stored filter, so a
// new entry shows up only if it passes. The rebuild must lie between the begin and end calls, or
// the proxy would go on using rows that are gone.
void SettingMenuListModel::dataFilter(const QString& text)
{
    beginResetModel();
    m_filter = text;
    m_shown.clear();
    std::copy_if(m_all.begin(), m_all.end(), std::back_inserter(m_shown), [&](const SettingMenuModelData& item) {
        return text.isEmpty() || item.itemId.contains(text, Qt::CaseInsensitive) ||
               WqCustomStyle::getChinese2Pinyin(item.itemId).contains(text, Qt::CaseInsensitive);
    });
    endResetModel();
}

// An entry left at the default -1 comes before one at 0.
bool SettingMenuSortFilter::lessThan(const QModelIndex& left, const QModelIndex& right) const
{
    return left.data(Model::Role_ItemIndex).toInt() < right.data(Model::Role_ItemIndex).toInt();
}

// For a row 200 wide and 36 high at 0,0 the icon lies at 12,9 and the text runs from 40 over 148
// pixels, which leaves 10 between the two and 12 at the right.
QRect SettingMenuListDelegate::calculateRect(const QStyleOptionViewItem& option, RectType type)
{
    const QRect row = option.rect;
    switch (type) {
    case Rect_Background:
        return row.adjusted(1, 1, -1, -1);
    case Rect_Icon:
        return {row.x() + 12, row.y() + (row.height() - ICON_SIZE) / 2, ICON_SIZE, ICON_SIZE};
    case Rect_Text:
        return row.adjusted(40, 0, -12, 0);
    }
    return {};
}

void SettingMenuListDelegate::paint(QPainter* painter, const QStyleOptionViewItem& option,
                                    const QModelIndex& index) const
{
    const WqCustomStyle* look = WqCustomStyle::instance();
    const bool selected = option.state & QStyle::State_Selected;
    const bool hovered = option.state & QStyle::State_MouseOver;

    // The painter is shared by the rows, so its pen, brush and font are put back at the end.
    painter->save();
    painter->setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    if (selected || hovered) {
        painter->setPen(Qt::NoPen);
        painter->setBrush(selected ? look->getAccentSoft() : skinColor(&ColorStyle::palette_Window));
        painter->drawRoundedRect(calculateRect(option, Rect_Background), RADIUS, RADIUS);
    }
    QIcon(index.data(Model::Role_ItemIcon).toString()).paint(painter, calculateRect(option, Rect_Icon));

    QFont font = WqCustomStyle::getFont(FontSize14);
    font.setWeight(selected ? QFont::DemiBold : QFont::Normal);
    painter->setFont(font);
    painter->setPen(skinColor(&ColorStyle::palette_Text));
    const QRect place = calculateRect(option, Rect_Text);
    const QString name = index.data(Model::Role_ItemName).toString();
    // Measured with the font just set, since the heavier weight of a selected row takes more room.
    painter->drawText(place, Qt::AlignLeft | Qt::AlignVCenter,
                      QFontMetrics(font).elidedText(name, Qt::ElideRight, place.width()));

    const WqAppContext* context = appContext();
    if (context && context->getShowRedDot() && index.data(Model::Role_ItemId) == "about") {
        painter->setPen(Qt::NoPen);
        painter->setBrush(QColor(WqRedDot::COLOR));
        // In a row of 200 by 36 at 0,0 the dot's box starts at 179,14.
        painter->drawEllipse(place.right() - DOT_SIZE, place.y() + (place.height() - DOT_SIZE) / 2, DOT_SIZE, DOT_SIZE);
    }
    painter->restore();
}

QSize SettingMenuListDelegate::sizeHint(const QStyleOptionViewItem& option, const QModelIndex&) const
{
    return {option.rect.width(), ROW_HEIGHT};
}

bool SettingMenuListDelegate::editorEvent(QEvent* event, QAbstractItemModel* model, const QStyleOptionViewItem& option,
                                          const QModelIndex& index)
{
    if (event->type() == QEvent::MouseButtonPress && static_cast<QMouseEvent*>(event)->button() == Qt::RightButton) {
        emit sig_showItemMenu(index.data(Model::Role_ItemId).toString());
        return true;
    }
    return QStyledItemDelegate::editorEvent(event, model, option, index);
}

bool SettingMenuListDelegate::helpEvent(QHelpEvent* event, QAbstractItemView* view, const QStyleOptionViewItem& option,
                                        const QModelIndex& index)
{
    if (event->type() != QEvent::ToolTip) {
        return QStyledItemDelegate::helpEvent(event, view, option, index);
    }
    qDebug() << "helpEvent" << index.data(Model::Role_ItemName).toString();
    return true;
}

void SettingMenuListDelegate::changeCurItem(const QModelIndex& index)
{
    emit sig_changeCurItem(index.data(Model::Role_ItemId).toString());
}

SettingMenuListView::SettingMenuListView(QWidget* parent)
    : QListView(parent)
    , m_delegate(new SettingMenuListDelegate(this))
    , m_model(new SettingMenuListModel(this))
    , m_sorted(new SettingMenuSortFilter(this))
{
    connect(m_delegate, &SettingMenuListDelegate::sig_changeCurItem, this, &SettingMenuListView::slot_changeCurItem);
    connect(m_delegate, &SettingMenuListDelegate::sig_showItemMenu, this, &SettingMenuListView::slot_showItemMenu);
    // The proxy is not to sort on its own, so addData and updateData call sort(0) after the
    // change.
    m_sorted->setDynamicSortFilter(false);
    m_sorted->setSourceModel(m_model);
    setItemDelegate(m_delegate);
    setModel(m_sorted);
    setFrameShape(QFrame::NoFrame);
    setSpacing(ROW_SPACING / 2);
    setMouseTracking(true);
    setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
}

void SettingMenuListView::addData(const SettingMenuModelData& item)
{
    const QString current = getCurItemId();
    m_model->addData(item);
    m_sorted->sort(0);
    setCurIndex(current);
}

void SettingMenuListView::updateData(const SettingMenuModelData& item)
{
    const QString current = getCurItemId();
    m_model->updateData(item);
    m_sorted->sort(0);
    setCurIndex(current);
}

void SettingMenuListView::delData(const QString& id)
{
    const QString current = getCurItemId();
    // Forgets the announced key, so that an entry added later under the same key is announced
    // again once it becomes current.
    if (current == id) {
        m_currentId.clear();
    }
    m_model->delData(id);
    setCurIndex(current);
}

QString SettingMenuListView::getCurItemId() const
{
    return currentIndex().data(Model::Role_ItemId).toString();
}

void SettingMenuListView::setCurIndex(const QString& id)
{
    setCurrentIndex(m_sorted->mapFromSource(m_model->getModelIndex(id)));
}

// Adding an entry while "help" is current sets "help" anew; its key equals m_currentId, so it is
// not announced twice. An invalid index leaves m_currentId alone for the same reason.
void SettingMenuListView::currentChanged(const QModelIndex& current, const QModelIndex& previous)
{
    QListView::currentChanged(current, previous);
    const QString id = current.data(Model::Role_ItemId).toString();
    if (current.isValid() && id != m_currentId) {
        m_currentId = id;
        m_delegate->changeCurItem(current);
    }
}

void SettingMenuListView::keyPressEvent(QKeyEvent* event)
{
    // The base class comes first, because it may mark Return as ignored, and the accept below must
    // have the last word.
    QListView::keyPressEvent(event);
    if (event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter) {
        event->accept(); // Else the window presses the page's button.
    }
}
