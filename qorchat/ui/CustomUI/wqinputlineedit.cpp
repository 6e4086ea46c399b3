/*
 * Keeps the text to a single line by rewriting it whenever it changes, and reports when the focus
 * leaves for something else in the same window.
 */
#include "ui/CustomUI/wqinputlineedit.h"

#include <QFocusEvent>
#include <QRegularExpression>
#include <QTimer>

WqInputLineEdit::WqInputLineEdit(QWidget* parent)
    : QLineEdit(parent)
{
    connect(this, &QLineEdit::textChanged, this, &WqInputLineEdit::slot_textChange);
}

void WqInputLineEdit::focusOutEvent(QFocusEvent* event)
{
    QLineEdit::focusOutEvent(event);
    if (event->reason() != Qt::ActiveWindowFocusReason && event->reason() != Qt::PopupFocusReason) {
        emit sig_left();
    }
}

void WqInputLineEdit::slot_textChange(const QString& text)
{
    static const QRegularExpression lastBreak("[\r\n\t]+$"); // As of a cell that was copied.
    static const QRegularExpression otherBreaks("\r\n|[\r\n\t]");
    QString line = text;
    // The end is cut first, or it would become a blank: "a\tb\r\n" gives "a b".
    line.remove(lastBreak).replace(otherBreaks, " ");
    if (line != text) {
        const bool isTyped = isModified();
        // Calls this slot again, which then finds nothing to change. It also clears the modified
        // flag, hence the copy.
        setText(line);
        setModified(isTyped);
        // Others still hear of the text as it was.
        QTimer::singleShot(0, this, [this] { emit textChanged(this->text()); });
    }
}
