/*
 * Draws the rows of a tree of TreeItems, as a heading with an arrow or an entry with a picture,
 * and adds a check mark where hasCheckMark allows one. Mouse releases reach editorEvent, which
 * calls toggle for the mark and activate for the rest of the row. A change of an entry's mark goes
 * through toggleEntry, which applies the limit and emits sig_itemCheckedChanged. The marks are
 * kept in the TreeItems, not here. setView has to come before activate, toggle and entries, which
 * use the view.
 */
#include "ui/SelectPersonUI/selectpersondelegate.h"

#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "tools/plaintext.h"
#include "ui/AddressBookUI/treeitem.h"
#include "ui/CommonUI/rowpictures.h"
#include "ui/CustomUI/wqcustomstyle.h"
#include "ui/CustomUI/wqmsgtip.h"

#include <QHelpEvent>
#include <QPainter>
#include <QToolTip>
#include <QTreeView>

namespace {

constexpr int ROW_HEIGHT = 47;
constexpr int PICTURE_SIDE = 24;
constexpr int MARK_SIDE = 16;

// Holds only for indexes of the tree model itself, whose internal pointer is the TreeItem. An
// index of a proxy model would carry something else.
TreeItem* itemOf(const QModelIndex& index)
{
    return static_cast<TreeItem*>(index.internalPointer());
}

bool isPerson(const TreeItem* item)
{
    const QString type = item->getType();
    return type == ItemType::User || type == ItemType::Colleague || type == ItemType::Device;
}

/// The context's record knows more than a row's.
WqAddressBookPtr entryOf(const TreeItem* item)
{
    const WqAddressBookPtr known = item->getType() == ItemType::Group
                                       ? WqAddressBookPtr(appContext()->getGroupByID(item->getId()))
                                       : WqAddressBookPtr(appContext()->getPersonByID(item->getId()));
    return known ? known : item->getItemData();
}

QRect markOf(const QRect& row)
{
    return {row.right() - 38, row.top() + 15, MARK_SIDE, MARK_SIDE};
}

/// Drawn here, since it has the brand's colour.
void paintMark(QPainter* painter, const QRectF& mark, const TreeItem* item)
{
    if (!item->getIsChecked()) {
        painter->setPen(QColor("#a9b0bd"));
        painter->setBrush(skinColor(&ColorStyle::palette_Base));
        painter->drawEllipse(mark.adjusted(0.5, 0.5, -0.5, -0.5));
        return;
    }
    painter->setPen(Qt::NoPen);
    painter->setBrush(item->getCanEdit() ? WqCustomStyle::instance()->getAccentColor() : QColor("#c5cad4"));
    painter->drawEllipse(mark);
    painter->setPen(QPen(Qt::white, 1.6, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
    painter->drawPolyline(QPolygonF({{4.5, 8.2}, {7, 10.7}, {11.5, 5.6}}).translated(mark.topLeft()));
}

void paintName(QPainter* painter, const QRect& place, const QString& name, QFont::Weight weight)
{
    QFont font = WqCustomStyle::getFont(FontSize14);
    font.setWeight(weight);
    painter->setFont(font);
    painter->setPen(skinColor(&ColorStyle::palette_Text));
    painter->drawText(place, Qt::AlignLeft | Qt::AlignVCenter | Qt::TextSingleLine,
                      QFontMetrics(font).elidedText(name, Qt::ElideRight, place.width()));
}

} // namespace

SelectPersonDelegate::SelectPersonDelegate(QObject* parent)
    : QStyledItemDelegate(parent)
{
}

QSize SelectPersonDelegate::sizeHint(const QStyleOptionViewItem& option, const QModelIndex&) const
{
    return {option.rect.width(), ROW_HEIGHT};
}

// Entries have a mark throughout selection mode. A heading needs its own flag too, and has none
// while a single entry is to be chosen, since its mark could check several.
bool SelectPersonDelegate::hasCheckMark(const TreeItem* item) const
{
    return m_isSelectionMode && (!isHeading(item->getType()) || (item->getIsShowCheckBtn() && !m_isSingleSelected));
}

void SelectPersonDelegate::paint(QPainter* painter, const QStyleOptionViewItem& option, const QModelIndex& index) const
{
    const TreeItem* item = itemOf(index);
    painter->save();
    painter->setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    // In selection mode the choice shows in the marks, so the highlighted row is the one with the
    // keyboard focus. Otherwise it is the selected one.
    const bool isCurrent = option.state & (m_isSelectionMode ? QStyle::State_HasFocus : QStyle::State_Selected);
    if (isCurrent || option.state & QStyle::State_MouseOver) {
        painter->setPen(Qt::NoPen);
        painter->setBrush(
            skinColor(isCurrent ? &ColorStyle::delegateColor_selected : &ColorStyle::delegateColor_hover));
        painter->drawRoundedRect(option.rect.adjusted(8, 5, -10, -5), 8, 8);
    }

    // Keeps the name clear of the mark: in a row 300 wide at 0 the content ends at x 253, and the
    // mark covers 261 to 276.
    QRect content = option.rect.adjusted(16, 0, hasCheckMark(item) ? -46 : -16, 0);
    if (isHeading(item->getType())) {
        const bool isOpen = m_view && m_view->isExpanded(index);
        const QPolygonF arrow = isOpen ? QPolygonF({{0, -2}, {4, 2}, {8, -2}}) : QPolygonF({{2, -4}, {6, 0}, {2, 4}});
        painter->setPen(QPen(skinColor(&ColorStyle::palette_Text), 1.3, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
        painter->drawPolyline(arrow.translated(content.left(), content.center().y() + 1));
        const QFont::Weight weight = m_isSearching ? QFont::Medium : QFont::Normal;
        paintName(painter, content.adjusted(18, 0, 0, 0), item->getRemarkName(),
                  item->getType() == ItemType::Root ? QFont::DemiBold : weight);
    } else {
        content.adjust(m_isSearching ? 10 : 0, 0, 0, 0);
        painter->drawPixmap(QRect(content.left(), content.top() + 11, PICTURE_SIDE, PICTURE_SIDE),
                            RowPictures::round(*item->getItemData(), PICTURE_SIDE));
        paintName(painter, content.adjusted(PICTURE_SIDE + 8, 0, 0, 0), item->getRemarkName(), QFont::Normal);
    }
    if (hasCheckMark(item)) {
        paintMark(painter, markOf(option.rect), item);
    }
    painter->restore();
}

bool SelectPersonDelegate::editorEvent(QEvent* event, QAbstractItemModel* model, const QStyleOptionViewItem& option,
                                       const QModelIndex& index)
{
    if (event->type() != QEvent::MouseButtonRelease) {
        return QStyledItemDelegate::editorEvent(event, model, option, index);
    }
    const auto* mouse = static_cast<QMouseEvent*>(event);
    if (mouse->button() == Qt::RightButton) {
        emit sig_itemRightBtnClicked(index);
        return true;
    }
    if (mouse->button() == Qt::LeftButton) {
        // With 6 pixels around it, the mark takes clicks on 28 by 28. For an entry with a mark
        // both branches end in toggleEntry, so the place matters only on a heading.
        if (hasCheckMark(itemOf(index)) && markOf(option.rect).adjusted(-6, -6, 6, 6).contains(mouse->pos())) {
            toggle(index);
        } else {
            activate(index);
        }
    }
    return false;
}

void SelectPersonDelegate::activate(const QModelIndex& index)
{
    TreeItem* item = itemOf(index);
    if (isHeading(item->getType())) {
        // The row opens or closes before the signal goes out, so a listener that asks isExpanded
        // gets the new state.
        m_view->setExpanded(index, !m_view->isExpanded(index));
        if (item->getType() == ItemType::Department || item->getId() == Section::Enterprise.id) {
            emit sig_departmenClicked(index);
        }
    } else if (m_isSelectionMode) {
        toggleEntry(item);
    } else {
        emit sig_itemLeftBtnClicked(index);
    }
    m_view->viewport()->update();
}

void SelectPersonDelegate::toggle(const QModelIndex& index)
{
    TreeItem* item = itemOf(index);
    if (isHeading(item->getType()) && hasCheckMark(item)) {
        toggleMembers(item);
        m_view->viewport()->update();
    } else {
        activate(index);
    }
}

QModelIndexList SelectPersonDelegate::entries() const
{
    QModelIndexList rows;
    // indexBelow follows the rows as they are laid out, so children of a closed heading are left
    // out. An empty model gives an invalid first index and thus an empty list.
    for (QModelIndex row = m_view->model()->index(0, 0); row.isValid(); row = m_view->indexBelow(row)) {
        if (!isHeading(itemOf(row)->getType())) {
            rows.append(row);
        }
    }
    return rows;
}

QModelIndex SelectPersonDelegate::onlyEntry() const
{
    const QModelIndexList rows = entries();
    return rows.size() == 1 ? rows.first() : QModelIndex();
}

void SelectPersonDelegate::check(const WqAddressBookPtr& entry)
{
    // A temporary row: the mark that toggleEntry sets on it is lost, and the choice takes effect
    // only through sig_itemCheckedChanged. The limit applies as for a click.
    TreeItem row(entry);
    toggleEntry(&row);
}

// The limit keeps users, colleagues and devices from being checked, but not groups, and it never
// stops an unchecking. An entry that may not be edited can be checked but not unchecked. The mark
// is set before the signal, so listeners find the item in its new state.
void SelectPersonDelegate::toggleEntry(TreeItem* item)
{
    const bool checks = !item->getIsChecked();
    if (checks && isPerson(item) && m_isFull()) {
        WqMsgTip::instance()->addMsgTip(tr("Exceed the number limit!"));
    } else if (checks || item->getCanEdit()) {
        item->setIsChecked(checks);
        emit sig_itemCheckedChanged(checks, entryOf(item));
    }
}

void SelectPersonDelegate::toggleMembers(TreeItem* heading)
{
    const bool checks = !heading->getIsChecked();
    for (TreeItem* item : heading->children()) {
        // Only direct children change. One that has the wanted mark already must be skipped, or
        // toggleEntry would turn it the other way.
        if (isHeading(item->getType()) || item->getIsChecked() == checks) {
            continue;
        }
        // Asked before the toggle: once the limit is reached, the next person gets the tip from
        // toggleEntry and the loop ends, so ten more persons don't bring ten tips.
        const bool isLast = checks && m_isFull();
        toggleEntry(item);
        if (isLast) {
            break;
        }
    }
    heading->setIsChecked(checks);
}

bool SelectPersonDelegate::helpEvent(QHelpEvent* event, QAbstractItemView* view, const QStyleOptionViewItem& option,
                                     const QModelIndex& index)
{
    if (event->type() != QEvent::ToolTip || !index.isValid()) {
        return QAbstractItemDelegate::helpEvent(event, view, option, index);
    }
    // QToolTip shows text that looks like HTML as rich text, hence asPlainText. The tip goes when
    // the mouse leaves option.rect, which is in the coordinates of the viewport.
    QToolTip::showText(event->globalPos(), asPlainText(itemOf(index)->getRemarkName()), view->viewport(), option.rect);
    return true;
}
