/*
 * Draws each row from the model's roles with fixed geometry, the selected one in highlight
 * colours.
 */
#include "ui/ChatUI/atpersonlistdelegate.h"

#include "ui/ChatUI/atperonlistmodel.h"
#include "ui/CustomUI/wqcustomstyle.h"

#include <QPainter>

namespace {

constexpr int AVATAR_EDGE = AtPeronListModel::AVATAR_EDGE;

} // namespace

void AtPersonListDelegate::paint(QPainter* painter, const QStyleOptionViewItem& option, const QModelIndex& index) const
{
    const bool isLit = option.state & QStyle::State_Selected;
    painter->save();
    painter->setRenderHint(QPainter::Antialiasing);
    if (isLit) {
        painter->setPen(Qt::NoPen);
        painter->setBrush(skinColor(&ColorStyle::palette_Highlight));
        painter->drawRoundedRect(option.rect, 5, 5);
    }
    // With rows 36 high and a picture of 30, 3 pixels are left above and below.
    const QRect avatar(option.rect.topLeft() + QPoint(6, (ROW_HEIGHT - AVATAR_EDGE) / 2),
                       QSize(AVATAR_EDGE, AVATAR_EDGE));
    const QString name = index.data(AtPeronListModel::DisplayTextRole).toString();
    painter->drawPixmap(avatar, index.data(AtPeronListModel::PictureRole).value<QPixmap>());

    // The picture ends at 6 + 30 = 36 and the text begins at 30 + 14 = 44, so 8 pixels lie between
    // them.
    const QRect place = option.rect.adjusted(AVATAR_EDGE + 14, 0, -6, 0);
    painter->setPen(skinColor(isLit ? &ColorStyle::palette_HighlightedText : &ColorStyle::palette_Text));
    painter->drawText(place, Qt::AlignVCenter | Qt::TextSingleLine,
                      option.fontMetrics.elidedText(name, Qt::ElideRight, place.width()));
    painter->restore();
}

QSize AtPersonListDelegate::sizeHint(const QStyleOptionViewItem&, const QModelIndex&) const
{
    // The width can be 0, as a list view stretches its rows to the viewport.
    return {0, ROW_HEIGHT};
}
