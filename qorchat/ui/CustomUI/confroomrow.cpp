/*
 * Sorts an entry's data into a kind, and for a room takes out the texts and flags that painting
 * and choosing need. The constructor does all the reading; numberLine and paintName use only the
 * stored results.
 */
#include "ui/CustomUI/confroomrow.h"

#include <QIcon>
#include <QObject>

namespace {

const QSize VIP_SIZE(21, 20);
const int VIP_GAP = 8;

ConfRoomRow::Kind kindOf(const QVariant& data)
{
    // A map gives an empty text here, so it matches no mark and reaches the last test. The order
    // counts for texts: one with both "group_" and "btn_" is a header.
    const QString mark = data.toString();
    if (mark.contains("group_")) {
        return ConfRoomRow::Header;
    }
    if (mark.contains("btn_")) {
        return ConfRoomRow::Link;
    }
    if (mark.contains("%-%")) {
        return ConfRoomRow::Separator;
    }
    return data.canConvert<QVariantMap>() ? ConfRoomRow::Room : ConfRoomRow::Other;
}

} // namespace

ConfRoomRow::ConfRoomRow(const QVariant& data)
    : kind(kindOf(data))
{
    if (kind != Room) {
        return;
    }
    const QVariantMap room = data.toMap();
    available = room.value("available").toBool();
    name = room.value("name").toString();
    if (!available) {
        name += " (" + QObject::tr("Not available fot the selected time") + ")";
    }
    // The entry that only says that there is no room has nothing more.
    if (!room.value("roomId").toString().contains("emptyConfRoom")) {
        number = room.value("number").toString();
        limit = room.value("limit").toString();
        vip = room.value("vip").toBool();
    }
}

QString ConfRoomRow::numberLine(bool withNumber) const
{
    // With number "8001" and limit "(10)" this gives "8001 (10)", or "10" without the number.
    // Trimming drops the space when either part is empty.
    return withNumber ? (number + ' ' + limit).trimmed() : QString(limit).remove('(').remove(')');
}

void ConfRoomRow::paintName(QPainter& painter, const QRect& area) const
{
    // The mark needs 8 + 21 = 29 pixels, so an area 200 wide leaves 171 for the name.
    const int vipWidth = vip ? VIP_GAP + VIP_SIZE.width() : 0;
    const QString text = painter.fontMetrics().elidedText(name, Qt::ElideRight, area.width() - vipWidth);
    painter.drawText(area, Qt::AlignLeft | Qt::AlignVCenter, text);
    if (vip) {
        static const QIcon mark = QIcon::fromTheme("icon_VIP_light", QIcon(":/Icon/QrcFile/Icon/icon_VIP_light.svg"));
        const int x = area.left() + painter.fontMetrics().horizontalAdvance(text) + VIP_GAP;
        mark.paint(&painter, QRect(QPoint(x, area.center().y() - VIP_SIZE.height() / 2 + 1), VIP_SIZE));
    }
}
