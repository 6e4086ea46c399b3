/*
 * Keeps a text in two places: m_msg is what gets serialized, while the document shows it and,
 * during an edit, holds what the user types. beginEdit() opens the document; editTextFinish()
 * closes it, shows m_msg again and hands a changed text to write(), which joins it with what has
 * arrived meanwhile. The signal comes last, so that its receiver finds the joined text in
 * getMsg().
 */
#include "whiteboardclient/entity/wqtextitem.h"

#include <QAbstractTextDocumentLayout>
#include <QGraphicsSceneMouseEvent>
#include <QGuiApplication>
#include <QInputMethod>
#include <QKeyEvent>
#include <QTextCursor>
#include <QTextDocument>

namespace {

constexpr int LARGEST_FONT = 200;
constexpr int LONGEST_TEXT = 2000;

/// What a new text says. Nobody wrote that.
QString invitation()
{
    return WqTextItem::tr("Edit by double click");
}

QString wordsOf(const QString& text)
{
    return text.startsWith(invitation()) ? text.mid(invitation().size()) : text;
}

/// What two people wrote into one text at the same time.
QString joined(const QString& others, const QString& own)
{
    QString text = wordsOf(others);
    const QStringList known = text.split('\n');
    for (const QString& line : wordsOf(own).split('\n')) {
        // Lines are compared whole: "a, b" and "b, c", one letter to a line, become "a, b, c".
        if (!line.isEmpty() && !known.contains(line)) {
            text += text.isEmpty() ? line : '\n' + line;
        }
    }
    return text;
}

} // namespace

WqTextItem::WqTextItem()
{
    figureType = FigureType::Text;
    setData(TYPE_KEY, figureType);
    setAcceptHoverEvents(true);
    setMsg(invitation());
}

void WqTextItem::serialize(QJsonObject& record) const
{
    record.insert("type", figureType);
    record.insert("color", numberOf(getColor()));
    record.insert("fontsize", m_fontSize);
    record.insert("posx", x());
    record.insert("posy", y());
    record.insert("msg", m_msg);
}

void WqTextItem::restore(const JsonReader& record)
{
    setMsg(record.text("msg"));
    setFontsize(record.integer("fontsize", m_fontSize));
    setColor(colorIn(record, "color"));
    setPos(positionIn(record));
    setStartPos(pos());
    setFirstChanged(true);
}

void WqTextItem::setMsg(const QString& text)
{
    m_msg = text.left(LONGEST_TEXT);
    if (!isEditing()) {
        setPlainText(m_msg);
    }
}

bool WqTextItem::isNewerThan(const JsonReader& record) const
{
    // Cut like m_msg itself, or a record with a longer text would seem to differ forever.
    return m_msg != record.text("msg").left(LONGEST_TEXT);
}

void WqTextItem::write(const QString& own)
{
    const QString present = m_msg;
    // If the present text has no line that the new one lacks, the new one simply replaces it. It
    // also does if the user knew the present text, since a missing line was then deleted on
    // purpose. Otherwise both are joined: an unknown "a, b" and an own "a, c", one letter to a
    // line, give "a, b, c".
    const bool hasAll = joined(own, present) == wordsOf(own); // Another order alone isn't worth a message to everybody.
    setMsg(hasAll || m_known.contains(present) ? own : joined(present, own));
    if (!isEditing()) { // The open text lacks what others have written.
        m_known << present << m_msg;
    }
}

void WqTextItem::setFontsize(int pixels)
{
    // QFont::setPixelSize() needs a size above 0.
    m_fontSize = qBound(1, pixels, LARGEST_FONT);
    QFont font;
    font.setPixelSize(m_fontSize);
    setFont(font);
}

void WqTextItem::beginEdit(bool replacing)
{
    // A second call during an edit must not replace the text with which the edit began.
    if (!isEditing()) {
        m_beforeEdit = toPlainText();
        m_known << m_msg;
        setTextInteractionFlags(Qt::TextEditorInteraction);
    }
    setCursor(Qt::IBeamCursor);
    setFocus(Qt::MouseFocusReason);
    QTextCursor cursor(document());
    // The new cursor stands at the start, so keeping its anchor there selects the whole text, and
    // the first key replaces it.
    cursor.movePosition(QTextCursor::End, replacing ? QTextCursor::KeepAnchor : QTextCursor::MoveAnchor);
    setTextCursor(cursor);
}

void WqTextItem::editTextFinish()
{
    if (!isEditing()) {
        return;
    }
    QGuiApplication::inputMethod()->commit(); // A word may still be composed.
    clearFocus();                             // If the text had the focus, that has ended the edit.
    if (!isEditing()) {
        return;
    }
    const QString text = toPlainText();
    const bool isChanged = text != m_beforeEdit;
    setTextInteractionFlags(Qt::NoTextInteraction);
    setCursor(Qt::OpenHandCursor);
    setSelected(false);
    // Also takes away the format of what was pasted, which others don't get.
    setTextCursor(QTextCursor(document()));
    // Works only now that the edit is closed, as setMsg() leaves an open document alone. It
    // overwrites what was typed, so that had to be read before.
    setMsg(m_msg);
    if (isChanged) {
        write(text);
        setFirstChanged(true);
        emit sig_textChanged();
    }
}

void WqTextItem::paint(QPainter* painter, const QStyleOptionGraphicsItem* option, QWidget* view)
{
    if (view) {
        QGraphicsTextItem::paint(painter, option, view);
        return;
    }
    QAbstractTextDocumentLayout::PaintContext context;
    context.palette.setColor(QPalette::Text, getColor());
    document()->documentLayout()->draw(painter, context);
}

void WqTextItem::mousePressEvent(QGraphicsSceneMouseEvent* event)
{
    QGraphicsTextItem::mousePressEvent(event);
    // A press that the base class ignored would go on to the items beneath.
    event->accept();
}

void WqTextItem::mouseDoubleClickEvent(QGraphicsSceneMouseEvent*)
{
    QTextBlockFormat format;
    format.setAlignment(Qt::AlignRight);
    QTextCursor whole(document());
    whole.select(QTextCursor::Document);
    whole.mergeBlockFormat(format);
    beginEdit(false);
}

void WqTextItem::keyPressEvent(QKeyEvent* event)
{
    if (event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter) {
        editTextFinish();
    } else {
        QGraphicsTextItem::keyPressEvent(event);
    }
}

void WqTextItem::focusOutEvent(QFocusEvent* event)
{
    QGraphicsTextItem::focusOutEvent(event);
    // While a popup such as a menu has the focus, the edit stays open.
    if (event->reason() != Qt::PopupFocusReason) {
        editTextFinish();
    }
}

void WqTextItem::hoverEnterEvent(QGraphicsSceneHoverEvent*)
{
    setCursor(cursorOrEraser(isEditing() ? Qt::IBeamCursor : Qt::OpenHandCursor));
}
