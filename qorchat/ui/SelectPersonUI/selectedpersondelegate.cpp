/*
 * Draws the tiles of the chosen and reports when one is activated. What it paints comes through
 * the roles of SelectedPersonListModel. A click arrives in editorEvent(), a key comes from
 * SelectedPersonListView, and both end in activate(), which emits the person behind the tile.
 * Nothing is removed here; that is left to the receiver of the signal.
 */
#include "ui/SelectPersonUI/selectedpersondelegate.h"

#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "tools/plaintext.h"
#include "ui/CustomUI/wqcustomstyle.h"
#include "ui/SelectPersonUI/selectedpersonlistmodel.h"

#include <QAbstractItemView>
#include <QHelpEvent>
#include <QPainter>
#include <QToolTip>

namespace {

using Model = SelectedPersonListModel;

constexpr int PICTURE_SIDE = Model::PICTURE_SIDE;

QString text(const QModelIndex& index, Model::Role role)
{
    return index.data(role).toString();
}

// Looks among the known persons first, then among the devices. An id found in neither gets a new
// person filled from the roles, so the result is never null.
WqUserPointer personOf(const QModelIndex& index)
{
    const QString id = text(index, Model::Role_Id);
    if (const WqUserPointer known = appContext()->getPersonByID(id)) {
        return known;
    }
    if (const auto device = appContext()->getDeviceByID(id).dynamicCast<WqPerson>()) {
        return device;
    }
    const auto person = WqUserPointer::create();
    person->setId(id);
    person->setName(text(index, Model::Role_DisplayName));
    person->setType(text(index, Model::Role_Type));
    person->setLocalPath(text(index, Model::Role_LocalPath));
    person->setRegUserType(text(index, Model::Role_RegUserType));
    return person;
}

} // namespace

QSize SelectedPersonDelegate::sizeHint(const QStyleOptionViewItem& option, const QModelIndex&) const
{
    // A side that isn't positive is taken from the option: with a fixed size of 0 by 36 and a rect
    // 300 wide, the tile is 300 by 36.
    return {itemFixedSize.width() > 0 ? itemFixedSize.width() : option.rect.width(),
            itemFixedSize.height() > 0 ? itemFixedSize.height() : option.rect.height()};
}

void SelectedPersonDelegate::paint(QPainter* painter, const QStyleOptionViewItem& option,
                                   const QModelIndex& index) const
{
    const QRect tile = option.rect;
    painter->save();
    painter->setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    const bool isCurrent = option.state & QStyle::State_HasFocus;
    // The tile with the keyboard focus has a ground even when grounds are otherwise drawn only
    // under the mouse.
    if (!isNeedHoverState || isCurrent || option.state & QStyle::State_MouseOver) {
        painter->setPen(Qt::NoPen);
        painter->setBrush(
            skinColor(isCurrent ? &ColorStyle::delegateColor_selected : &ColorStyle::palette_AlternateBase));
        painter->drawRoundedRect(tile, 8, 8);
    }

    const QString name = text(index, Model::Role_DisplayName);
    // In a tile 36 high the picture of 24 starts 6 from the top. It starts 10 from the left, so 10
    // are left between it and the words at 44.
    const QRect picture(tile.left() + 10, tile.top() + (tile.height() - PICTURE_SIDE) / 2, PICTURE_SIDE, PICTURE_SIDE);
    painter->drawPixmap(picture, index.data(Qt::DecorationRole).value<QPixmap>());
    // The model gives -1 for an entry without a role, which keeps it from passing for the owner's
    // 0.
    if (index.data(Model::Role_RoleInfo).toInt() == 0) {
        const QRect mark(picture.right() - 8, picture.bottom() - 10, 14, 14);
        painter->setPen(Qt::NoPen);
        painter->setBrush(Qt::white);
        painter->drawEllipse(mark);
        m_ownerMark.paint(painter, mark.adjusted(2, 2, -2, -2));
    }

    const bool isRemovable = isShowDeleteBtn && !index.data(Model::Role_HideDeleteBtn).toBool();
    if (isRemovable) {
        m_deleteMark.paint(painter, QRect(tile.right() - 22, tile.center().y() - 5, 12, 12));
    }
    // The words end before the delete mark. In a tile 190 wide at x = 0 the mark covers 167 to 178
    // and the words 44 to 158; without the mark they reach 179.
    const QRect words = tile.adjusted(44, 0, isRemovable ? -31 : -10, 0);
    painter->setFont(WqCustomStyle::getFont(FontSize13));
    painter->setPen(skinColor(&ColorStyle::palette_Text));
    painter->drawText(words, Qt::AlignLeft | Qt::AlignVCenter | Qt::TextSingleLine,
                      painter->fontMetrics().elidedText(name, Qt::ElideRight, words.width()));
    painter->restore();
}

void SelectedPersonDelegate::activate(const QModelIndex& index)
{
    // A hidden delete mark blocks the tile only where such marks are in use. If they are switched
    // off for the whole list, every tile reports its activation.
    if (!isShowDeleteBtn || !index.data(Model::Role_HideDeleteBtn).toBool()) {
        emit sig_unCheckedPerson(personOf(index));
    }
}

bool SelectedPersonDelegate::editorEvent(QEvent* event, QAbstractItemModel*, const QStyleOptionViewItem&,
                                         const QModelIndex& index)
{
    // The whole tile counts, not just the delete mark.
    if (event->type() == QEvent::MouseButtonRelease && static_cast<QMouseEvent*>(event)->button() == Qt::LeftButton) {
        activate(index);
    }
    return false;
}

bool SelectedPersonDelegate::helpEvent(QHelpEvent* event, QAbstractItemView* view, const QStyleOptionViewItem& option,
                                       const QModelIndex& index)
{
    if (event->type() != QEvent::ToolTip) {
        return QAbstractItemDelegate::helpEvent(event, view, option, index);
    }
    // QToolTip would show a name that looks like HTML as rich text, hence asPlainText(). The rect
    // makes the tip vanish when the mouse leaves the tile.
    QToolTip::showText(event->globalPos(), asPlainText(text(index, Model::Role_DisplayName)), view->viewport(),
                       option.rect);
    return true;
}
