/*
 * Keeps a text box as large as its words and takes back typing that would outgrow the parent. Each
 * change of the text runs fitText, which tests lengths with hasRoomFor and sizeFor before it
 * resizes the box. Losing the focus makes the box read-only, and that state decides whether a drag
 * selects letters or moves the box.
 */
#include "ui/ScreenShotUI/drawtextedit.h"

#include <QMouseEvent>
#include <QtMath>

namespace {

constexpr int MARGIN = 10;
constexpr int BORDER = 1;

} // namespace

DrawTextEdit::DrawTextEdit(const QPoint& at, const QFont& font, const QColor& colour, QWidget* parent)
    : QTextEdit(parent)
    , m_letterHeight(font.pixelSize())
{
    setColour(colour);
    setAcceptRichText(false);
    setContextMenuPolicy(Qt::NoContextMenu);
    setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    setVerticalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    setWordWrapMode(QTextOption::WrapAnywhere);
    document()->setDocumentMargin(0);
    // sizeFor() measures the room from the box's position, so the move comes before the first fit.
    move(at);
    fitText();
    connect(this, &QTextEdit::textChanged, this, &DrawTextEdit::fitText);
}

void DrawTextEdit::setColour(const QColor& colour)
{
    setStyleSheet(QString("DrawTextEdit { color: %1; font-size: %2px; background: transparent; padding: 0;"
                          " border: 1px dotted transparent; border-radius: 0; }"
                          "DrawTextEdit:focus { border-color: %1; }")
                      .arg(colour.name())
                      .arg(m_letterHeight));
    // Applies the style's font at once, as sizeFor() needs its metrics before the box is shown.
    ensurePolished();
}

QSize DrawTextEdit::sizeFor(const QString& text) const
{
    const int letter = fontMetrics().horizontalAdvance('X');
    // At least two letters fit, however close the edge: with a letter of 20 pixels and a box at x
    // 270 in a parent 300 wide, 20 pixels are left, but the room is 40.
    const int room = qMax(2 * letter, parentWidget()->width() - x() - MARGIN);
    const int width = qMin(room, fontMetrics().size(0, text).width() + letter);
    QTextDocument sample(text);
    sample.setDocumentMargin(0);
    sample.setDefaultFont(font());
    sample.setDefaultTextOption(document()->defaultTextOption());
    sample.setTextWidth(width);
    return QSize(width, qCeil(sample.size().height())) + 2 * QSize(BORDER, BORDER);
}

/// Two lines are always taken.
bool DrawTextEdit::hasRoomFor(const QString& text) const
{
    return sizeFor(text).height() <= qMax(parentWidget()->height() - y() - MARGIN, sizeFor("\n").height());
}

/// Takes back as much of what stands before the cursor as there is no room for.
void DrawTextEdit::fitText()
{
    const QString text = toPlainText();
    QTextCursor surplus = textCursor();
    const int cursor = surplus.position();
    int kept = hasRoomFor(text) ? cursor : 0;
    // Searches by halves for the longest beginning that fits along with the text after the cursor.
    // With the cursor at 10 and room for 6, it tries 5, 8, 6 and 7 and keeps 6. Rounding up makes
    // each try larger than kept, so the loop ends.
    for (int most = cursor; kept < most;) {
        const int tried = (kept + most + 1) / 2;
        if (hasRoomFor(text.left(tried) + text.mid(cursor))) {
            kept = tried;
        } else {
            most = tried - 1;
        }
    }
    if (kept < cursor) {
        // Without this the removal would emit textChanged and enter fitText() again.
        const QSignalBlocker silent(this);
        // One step further back if the cut would split a surrogate pair.
        surplus.setPosition(kept - (text[kept].isLowSurrogate() ? 1 : 0), QTextCursor::KeepAnchor);
        surplus.removeSelectedText();
    }
    resize(sizeFor(toPlainText()));
}

void DrawTextEdit::focusOutEvent(QFocusEvent* event)
{
    QTextEdit::focusOutEvent(event);
    moveCursor(QTextCursor::End); // No selection stays in the picture.
    setReadOnly(true);
    emit editFinished();
}

/// Escape ends the text alone, and not the screenshot around it.
void DrawTextEdit::keyPressEvent(QKeyEvent* event)
{
    if (event->key() == Qt::Key_Escape && !isReadOnly()) {
        window()->setFocus();
    } else {
        QTextEdit::keyPressEvent(event);
    }
}

void DrawTextEdit::mousePressEvent(QMouseEvent* event)
{
    m_grip = event->pos();
    QTextEdit::mousePressEvent(event);
}

void DrawTextEdit::mouseMoveEvent(QMouseEvent* event)
{
    if (isReadOnly() && event->buttons().testFlag(Qt::LeftButton)) {
        // The position is relative to the box, which moves along: gripped at x 5 with the pointer
        // now at 12, it shifts by 7.
        move(pos() + event->pos() - m_grip);
    } else {
        QTextEdit::mouseMoveEvent(event);
    }
}

void DrawTextEdit::mouseDoubleClickEvent(QMouseEvent* event)
{
    setReadOnly(false);
    setFocus();
    QTextEdit::mouseDoubleClickEvent(event);
}
