/*
 * Takes every part of a row from one table of rectangles, which painting, measuring, the editor's
 * place and the hit test share. The sign of the kind picks the side: sideOf() gives -1 for own
 * messages, and multiplied by a part it asks for the mirrored rectangle. The numbers in the table,
 * in sizeHint() and in TEXT_INSET depend on each other and have to change together.
 */
#include "ui/ChatUI/chatmsglistdelegate.h"

#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "dataDef/chatmsgmodeldata.h"
#include "ui/CustomUI/wqcustomstyle.h"

#include <QDebug>
#include <QMouseEvent>
#include <QPainter>
#include <QTextEdit>

namespace {

constexpr QMargins TEXT_INSET(5, 5, 5, 5);

/// -1 for an own message, else 1.
int sideOf(const QModelIndex& index)
{
    return index.data(ChatMsgModelData::Role_Sender) == appContext()->currentUserID() ? -1 : 1;
}

QString textOf(const QModelIndex& index)
{
    return index.data(Qt::DisplayRole).toString();
}

} // namespace

QRect ChatMsgListDelegate::calculateRect(const QStyleOptionViewItem& option, int kind)
{
    const QRect row = option.rect;
    const int width = 3 * (row.width() - 90) / 4;
    // Indexed by Part, relative to the row's corner. A row 490 wide gives 3 * 400 / 4 = 300 for
    // name and bubble. The bubble starts 25 down and leaves 5 below it.
    const QRect parts[] = {
        {{}, row.size()}, {5, 5, 30, 30}, {36, 35, 10, 10}, {45, 5, width, 20}, {45, 25, width, row.height() - 30}};
    if (qAbs(kind) > Bubble) {
        return {};
    }
    QRect part = parts[qAbs(kind)];
    if (kind < 0) { // Mirrored; the tail keeps its distance from the head.
        // In a row 490 wide the own head starts at 455 and the own bubble ends at the edge 445.
        // The extra pixel puts the tail's right() at 454 and its left() at 445, so its tip stays 1
        // from the head and its base meets the bubble.
        part.moveRight(row.width() - 1 - part.left() + (kind == -Tail ? 1 : 0));
    }
    return part.translated(row.topLeft());
}

void ChatMsgListDelegate::paint(QPainter* painter, const QStyleOptionViewItem& option, const QModelIndex& index) const
{
    const int side = sideOf(index);
    const bool isOwn = side < 0;
    const int alignment = Qt::AlignTop | (isOwn ? Qt::AlignRight : Qt::AlignLeft);
    const QRect bubble = calculateRect(option, side * Bubble);
    const QRect tail = calculateRect(option, side * Tail);
    const int base = isOwn ? tail.left() : tail.right();
    painter->save();
    painter->setRenderHint(QPainter::Antialiasing);
    painter->setFont(WqCustomStyle::getFont(FontSize12));
    QIcon(":/Common/QrcFile/Common/icon_person.svg").paint(painter, calculateRect(option, side * Head));
    painter->drawText(calculateRect(option, side * Name), alignment,
                      index.data(ChatMsgModelData::Role_SenderNickName).toString());

    painter->setPen(Qt::NoPen);
    painter->setBrush(QColor(isOwn ? "#D0EAE4" : "#EDEDED"));
    painter->drawRoundedRect(bubble, 5, 5);
    painter->drawPolygon(
        QPolygon({{isOwn ? tail.right() : tail.left(), tail.top() + 5}, {base, tail.top()}, {base, tail.bottom()}}));
    // The text needs a pen again, since NoPen would draw none.
    painter->setPen(Qt::black);
    painter->drawText(bubble - TEXT_INSET, alignment | Qt::TextWordWrap, textOf(index));
    painter->restore();
}

QSize ChatMsgListDelegate::sizeHint(const QStyleOptionViewItem& option, const QModelIndex& index) const
{
    const QFontMetrics metrics(WqCustomStyle::getFont(FontSize12));
    // Measures in the width in which paint() wraps, so option.rect must already have its final
    // width. Both sides are equally wide, so the sign doesn't matter.
    const QRect text =
        metrics.boundingRect(calculateRect(option, Bubble) - TEXT_INSET, Qt::TextWordWrap, textOf(index));
    // 25 above the bubble, 5 below it and twice the inset of 5 make 40: a text 17 high gives a row
    // of 57, whose bubble has 57 - 30 - 10 = 17 for it.
    return {option.rect.width(), text.height() + 40};
}

QWidget* ChatMsgListDelegate::createEditor(QWidget* parent, const QStyleOptionViewItem&, const QModelIndex&) const
{
    return new QTextEdit(parent);
}

void ChatMsgListDelegate::setEditorData(QWidget* editor, const QModelIndex& index) const
{
    // The cast relies on createEditor() making a QTextEdit.
    static_cast<QTextEdit*>(editor)->setPlainText(textOf(index));
}

void ChatMsgListDelegate::setModelData(QWidget* editor, QAbstractItemModel* model, const QModelIndex& index) const
{
    model->setData(index, static_cast<QTextEdit*>(editor)->toPlainText(), ChatMsgModelData::Role_MsgContent);
}

void ChatMsgListDelegate::updateEditorGeometry(QWidget* editor, const QStyleOptionViewItem& option,
                                               const QModelIndex& index) const
{
    editor->setGeometry(calculateRect(option, sideOf(index) * Bubble));
}

bool ChatMsgListDelegate::editorEvent(QEvent* event, QAbstractItemModel* model, const QStyleOptionViewItem& option,
                                      const QModelIndex& index)
{
    const auto* press = event->type() == QEvent::MouseButtonPress ? static_cast<QMouseEvent*>(event) : nullptr;
    if (press && press->button() == Qt::LeftButton) {
        for (const auto& [part, name] :
             {std::pair(Head, "Head"), std::pair(Name, "Name"), std::pair(Bubble, "Bubble")}) {
            // The parts tested don't overlap, so a press names at most one. It is only logged and
            // goes on to the base class.
            if (calculateRect(option, sideOf(index) * part).contains(press->pos())) {
                qDebug().nospace() << "Left_button_click_" << name;
            }
        }
    }
    return QStyledItemDelegate::editorEvent(event, model, option, index);
}
