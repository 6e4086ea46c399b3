/*
 * Paints the rows of a history list and tells when its clearing row is pressed. Painting and mouse
 * handling both recognise that row by its text alone, so they agree on which one it is. Other rows
 * are split at their last ampersand into a name on the left and a number on the right.
 */
#include "ui/CommonUI/wqcompleterdeleagte.h"

#include "ui/CustomUI/wqcustomstyle.h"

#include <QMouseEvent>
#include <QPainter>

namespace {

const int ROW_HEIGHT = 38;
const int RADIUS = 8;

bool clearsHistory(const QString& text)
{
    // The model's row must hold this same translation, or it is neither drawn nor answered as the
    // clearing row.
    return text == QObject::tr("Clear history");
}

} // namespace

WqCompleterDeleagte::WqCompleterDeleagte(QObject* parent)
    : QStyledItemDelegate(parent)
{
}

void WqCompleterDeleagte::paint(QPainter* painter, const QStyleOptionViewItem& option, const QModelIndex& index) const
{
    const ColorStyle colours = WqCustomStyle::instance()->getColorStyle();
    // The arrow keys select a row as the mouse does.
    const bool active = option.state & (QStyle::State_MouseOver | QStyle::State_Selected);
    const QString text = index.data().toString();
    const bool clears = clearsHistory(text);
    const QString& ground = active ? colours.palette_Highlight : colours.palette_AlternateBase;
    // The active row comes first: its ground is the highlight colour, in which the clearing row's
    // usual pen would vanish.
    const QString& pen = active   ? colours.palette_HighlightedText
                         : clears ? colours.palette_Highlight
                                  : colours.palette_Text;

    painter->save();
    painter->setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    painter->setPen(Qt::NoPen);
    painter->setBrush(WqCustomStyle::rgbaToColor(ground));
    // One pixel less above and below leaves a gap of two between neighbouring rows.
    painter->drawRoundedRect(option.rect.adjusted(0, 1, 0, -1), RADIUS, RADIUS);

    painter->setPen(WqCustomStyle::rgbaToColor(pen));
    painter->setFont(WqCustomStyle::getFont(FontSize12));
    const QRect area = option.rect.adjusted(RADIUS, 0, -RADIUS, 0);
    if (clears) {
        painter->drawText(area, Qt::AlignCenter, text);
    } else if (text.contains('&')) { // The name may hold more of them.
        // "Ann&Bob&123" gives the name "Ann&Bob" and the number "123". The name is cut at half the
        // width, which leaves the other half to the number.
        const QString name =
            painter->fontMetrics().elidedText(text.section('&', 0, -2), Qt::ElideRight, area.width() / 2);
        painter->drawText(area, Qt::AlignLeft | Qt::AlignVCenter, name);
        painter->drawText(area, Qt::AlignRight | Qt::AlignVCenter, text.section('&', -1));
    }
    // The view paints its other rows with the same painter, so pen, brush and font must not leak
    // into them.
    painter->restore();
}

QSize WqCompleterDeleagte::sizeHint(const QStyleOptionViewItem& option, const QModelIndex&) const
{
    return {option.rect.width(), ROW_HEIGHT};
}

bool WqCompleterDeleagte::editorEvent(QEvent* event, QAbstractItemModel* model, const QStyleOptionViewItem& option,
                                      const QModelIndex& index)
{
    if (event->type() == QEvent::MouseButtonPress && static_cast<QMouseEvent*>(event)->button() == Qt::LeftButton &&
        clearsHistory(index.data().toString())) {
        emit sig_clearHistory();
    }
    // The press still goes on to the base class, so the signal doesn't replace the usual handling.
    return QStyledItemDelegate::editorEvent(event, model, option, index);
}
