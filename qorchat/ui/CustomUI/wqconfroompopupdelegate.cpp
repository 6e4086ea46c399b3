/*
 * Draws the rows of a room list, sets their heights and filters presses on them. All three methods
 * start by making a ConfRoomRow from the item's user-role data, and its kind selects what happens;
 * headers, links and separators are drawn here, while a room's name and number line come from the
 * row itself. A press on anything but an available room is answered with signals and left
 * unaccepted, so that it isn't taken for a choice.
 */
#include "ui/CustomUI/wqconfroompopupdelegate.h"

#include "ui/CustomUI/confroomrow.h"
#include "ui/CustomUI/wqcustomstyle.h"

#include <QIcon>
#include <QMouseEvent>

namespace {

const int SEPARATOR_HEIGHT = 20;
const int ROOM_HEIGHT = 55;
const int TEXT_HEIGHT = 38;
const int MARGIN = 15;
const QSize ARROW_SIZE(10, 12);

void paintLink(QPainter& painter, const QRect& area, const QString& text)
{
    static const QIcon arrow(":/Basic/QrcFile/Basic/icon_arrow_right.svg");
    // The font has to be set before fontMetrics() is asked below, or the arrow would be placed by
    // the width of the text in another font.
    painter.setFont(WqCustomStyle::getFont(FontSize12));
    painter.setPen(skinColor(&ColorStyle::palette_Link));
    painter.drawText(area, Qt::AlignLeft | Qt::AlignVCenter, text);
    // The arrow starts 10 pixels after the text and is centred in the height: in a row of 38
    // pixels it begins (38 - 12) / 2 = 13 below the top.
    const QPoint place(area.left() + painter.fontMetrics().horizontalAdvance(text) + 10,
                       area.top() + (area.height() - ARROW_SIZE.height()) / 2);
    arrow.paint(&painter, QRect(place, ARROW_SIZE));
}

void paintRoom(QPainter& painter, const QRect& area, const ConfRoomRow& room, bool withNumber)
{
    QColor faint = skinColor(&ColorStyle::palette_Text);
    // About half opaque. The number line is always faint, the name only if the room isn't
    // available.
    faint.setAlpha(127);
    painter.setPen(room.available ? skinColor(&ColorStyle::palette_Text) : faint);
    // The name takes 20 pixels from 10 down and the number 15 from 32 down, so both end at 47,
    // within ROOM_HEIGHT. A change to one of these figures has to fit the others.
    room.paintName(painter, {area.left(), area.top() + 10, area.width(), 20});
    painter.setPen(faint);
    painter.setFont(WqCustomStyle::getFont(FontSize12));
    painter.drawText(QRect(area.left(), area.top() + 32, area.width(), 15), Qt::AlignLeft | Qt::AlignVCenter,
                     room.numberLine(withNumber));
}

} // namespace

WqConfRoomPopupDelegate::WqConfRoomPopupDelegate() = default;

void WqConfRoomPopupDelegate::paint(QPainter* painter, const QStyleOptionViewItem& option,
                                    const QModelIndex& index) const
{
    const ConfRoomRow row(index.data(Qt::UserRole));
    const QString text = index.data().toString();
    const QRect area = option.rect.adjusted(MARGIN, 0, -MARGIN, 0);
    // The view uses one painter for many rows, so the pens, fonts and hints set here must not
    // reach the next one.
    painter->save();
    painter->setRenderHints(QPainter::Antialiasing | QPainter::TextAntialiasing);
    painter->fillRect(option.rect, skinColor(&ColorStyle::palette_Base));
    switch (row.kind) {
    case ConfRoomRow::Header:
        painter->setFont(WqCustomStyle::getFont(FontSize13));
        painter->setPen(Qt::gray);
        painter->drawText(area, Qt::AlignLeft | Qt::AlignVCenter, text);
        break;
    case ConfRoomRow::Link:
        paintLink(*painter, area, text);
        break;
    case ConfRoomRow::Separator: {
        // Five pixels above the middle: in a row of 20 the line runs 5 below the top.
        const int y = area.top() + area.height() / 2 - 5;
        painter->setPen(Qt::lightGray);
        painter->drawLine(area.left(), y, area.right(), y);
        break;
    }
    case ConfRoomRow::Room:
    case ConfRoomRow::Other:
        // A room that isn't available gets no highlight, so it doesn't look as if it could be
        // chosen.
        if (row.available && option.state & (QStyle::State_Selected | QStyle::State_MouseOver)) {
            painter->fillRect(option.rect.adjusted(0, 1, 0, -1), skinColor(&ColorStyle::palette_Window));
        }
        painter->setFont(option.font);
        paintRoom(*painter, area, row, m_paintNumber);
        break;
    }
    painter->restore();
}

QSize WqConfRoomPopupDelegate::sizeHint(const QStyleOptionViewItem& option, const QModelIndex& index) const
{
    // These heights must suit what paint() draws, which places its parts by fixed offsets.
    const ConfRoomRow::Kind kind = ConfRoomRow(index.data(Qt::UserRole)).kind;
    const int height = kind == ConfRoomRow::Separator ? SEPARATOR_HEIGHT
                       : kind == ConfRoomRow::Room    ? ROOM_HEIGHT
                                                      : TEXT_HEIGHT;
    return {option.rect.width(), height};
}

bool WqConfRoomPopupDelegate::editorEvent(QEvent* event, QAbstractItemModel* model, const QStyleOptionViewItem& option,
                                          const QModelIndex& index)
{
    const QVariant data = index.data(Qt::UserRole);
    const ConfRoomRow row(data);
    // Separators and headers land here as well as links and rooms that are taken. The listener
    // gets the row's data first; a link then also asks for the full list of rooms.
    if (event->type() == QEvent::MouseButtonPress && !(row.kind == ConfRoomRow::Room && row.available)) {
        // The list's frame gets the press, and asks the box to close.
        event->ignore();
        emit sig_sendClickedItemData(data);
        if (row.kind == ConfRoomRow::Link) {
            emit sig_showAllPublicConfRoom();
        }
    }
    return QStyledItemDelegate::editorEvent(event, model, option, index);
}
