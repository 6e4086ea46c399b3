/*
 * Adapts a combo box to entries that can't all be chosen, with ConfRoomRow deciding which can.
 * Before the popup, the wheel or a key can move the selection, disableRows brings the model's
 * flags up to date. In the open list, a click's data arrives through slot_sendClickedItemData, and
 * hidePopup uses it to decide whether the list may close. Lookups reduce a room's map to its id,
 * so code in here that needs the whole map calls the base class.
 */
#include "ui/CustomUI/ccomboboxignorescroll.h"

#include "ui/CustomUI/confroomrow.h"
#include "ui/CustomUI/wqcustomstyle.h"

#include <QAbstractItemView>
#include <QScreen>
#include <QStandardItemModel>
#include <QStylePainter>
#include <QWheelEvent>
#include <utility>

CComboBoxIgnoreScroll::CComboBoxIgnoreScroll(QWidget* parent)
    : QComboBox(parent)
{
    // Leaves out focus by wheel, so that scrolling over the box can't give it the focus that
    // wheelEvent asks for.
    setFocusPolicy(Qt::StrongFocus);
}

void CComboBoxIgnoreScroll::setPaintNumber(bool paint)
{
    m_paintNumber = paint;
    update();
}

int CComboBoxIgnoreScroll::findData(const QVariant& data, int, Qt::MatchFlags) const
{
    for (int index = 0; index < count(); ++index) {
        const QVariant own = QComboBox::itemData(index);
        // The id is compared as text: a map whose "roomId" is 42 is found by "42". The first match
        // wins, and without one the result is -1.
        const QVariant key = own.canConvert<QVariantMap>() ? QVariant(own.toMap().value("roomId").toString()) : own;
        if (key == data) {
            return index;
        }
    }
    return -1;
}

QVariant CComboBoxIgnoreScroll::itemData(int index, int role) const
{
    // The map is looked for under the default role, whatever role was asked for. A room thus
    // answers with its id even for Qt::DisplayRole, while other entries follow the role.
    const QVariant own = QComboBox::itemData(index);
    return own.canConvert<QVariantMap>() ? own.toMap().value("roomId") : QComboBox::itemData(index, role);
}

QVariant CComboBoxIgnoreScroll::currentData(int role) const
{
    const QVariant own = QComboBox::currentData(role);
    return own.canConvert<QVariantMap>() ? own.toMap().value("roomId") : own;
}

QVariantMap CComboBoxIgnoreScroll::mapData(int index) const
{
    return QComboBox::itemData(index).toMap();
}

/// Keeps the keys and the wheel from resting on a header or on a room that is taken.
void CComboBoxIgnoreScroll::disableRows()
{
    if (auto* items = qobject_cast<QStandardItemModel*>(model())) {
        for (int index = 0; index < count(); ++index) {
            const bool enabled = ConfRoomRow(QComboBox::itemData(index)).canBeChosen();
            if (items->item(index)->isEnabled() != enabled) {
                items->item(index)->setEnabled(enabled);
            }
        }
    }
}

void CComboBoxIgnoreScroll::showPopup()
{
    disableRows();
    // Forgets the click from an earlier opening, which could otherwise keep this list from
    // closing.
    m_clickedItemData.clear();
    QComboBox::showPopup();
    // In front of the list's own filter.
    view()->viewport()->removeEventFilter(this);
    view()->viewport()->installEventFilter(this);
    if (m_popupUpwards) {
        QWidget* const list = view()->window();
        // Puts the list's lower edge at the box's top. With the box at 500 and a list 300 high, it
        // goes to 200; with the box at 100 it would go to -200, above a screen that starts at 0,
        // and so stays where Qt put it.
        const int y = mapToGlobal(QPoint()).y() - list->height();
        if (y >= screen()->availableGeometry().top()) {
            list->move(list->x(), y);
        }
    }
}

void CComboBoxIgnoreScroll::hidePopup()
{
    // Once only: the next Escape or click outside closes the list.
    const ConfRoomRow clicked(std::exchange(m_clickedItemData, {}));
    if (clicked.kind == ConfRoomRow::Link || clicked.canBeChosen()) {
        QComboBox::hidePopup();
    }
}

bool CComboBoxIgnoreScroll::eventFilter(QObject* object, QEvent* event)
{
    // The list would take a click on a disabled row for one on the row selected before.
    if (event->type() == QEvent::MouseButtonRelease && object == view()->viewport()) {
        const QModelIndex row = view()->indexAt(static_cast<QMouseEvent*>(event)->pos());
        if (row.isValid() && !(row.flags() & Qt::ItemIsEnabled)) {
            return true;
        }
    }
    return QComboBox::eventFilter(object, event);
}

void CComboBoxIgnoreScroll::wheelEvent(QWheelEvent* event)
{
    if (hasFocus() && !m_ignoreWheel) {
        disableRows();
        QComboBox::wheelEvent(event);
    } else {
        // Ignored, the event goes on to the parent, so a scrolling area around the box still
        // moves.
        event->ignore();
    }
}

void CComboBoxIgnoreScroll::keyPressEvent(QKeyEvent* event)
{
    const QString typed = event->text();
    // Arrow keys carry no text and Enter's isn't printable, so both still reach the box after a
    // click.
    if (m_isClicked && !typed.isEmpty() && typed.at(0).isPrint()) {
        return; // Who has chosen by the mouse means a field, such as the name.
    }
    disableRows();
    QComboBox::keyPressEvent(event);
}

void CComboBoxIgnoreScroll::focusInEvent(QFocusEvent* event)
{
    const Qt::FocusReason reason = event->reason();
    // Other reasons, such as a closing popup or a window becoming active, keep the earlier answer.
    if (reason == Qt::MouseFocusReason || reason == Qt::TabFocusReason || reason == Qt::BacktabFocusReason) {
        m_isClicked = reason == Qt::MouseFocusReason;
    }
    QComboBox::focusInEvent(event);
}

void CComboBoxIgnoreScroll::paintEvent(QPaintEvent*)
{
    QStylePainter painter(this);
    QStyleOptionComboBox option;
    initStyleOption(&option);
    painter.drawComplexControl(QStyle::CC_ComboBox, option);

    QRect line = style()->subControlRect(QStyle::CC_ComboBox, &option, QStyle::SC_ComboBoxEditField, this);
    const ConfRoomRow room(QComboBox::currentData());
    if (room.kind != ConfRoomRow::Room) {
        option.currentText = fontMetrics().elidedText(option.currentText, Qt::ElideRight, line.width() - 2);
        painter.drawControl(QStyle::CE_ComboBoxLabel, option);
        return;
    }
    // The heights are fixed: the name takes 10 to 30 and the number 30 to 45, so a lower box would
    // cut them off.
    line.setTop(10);
    line.setHeight(20);
    QColor color = palette().color(isEnabled() ? QPalette::Active : QPalette::Disabled, QPalette::Text);
    painter.setPen(color);
    room.paintName(painter, line);

    color.setAlpha(127);
    painter.setPen(color);
    painter.setFont(WqCustomStyle::getFont(FontSize12));
    line.setTop(30);
    line.setHeight(15);
    painter.drawText(line, Qt::AlignLeft | Qt::AlignVCenter, room.numberLine(m_paintNumber));
}
