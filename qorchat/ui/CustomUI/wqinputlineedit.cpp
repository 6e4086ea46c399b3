#include "ui/CustomUI/wqinputlineedit.h"

#include <QFocusEvent>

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
    QString line = text;
    line.replace('\n', ' ').replace('\t', ' ');
    if (line != text) {
        setText(line);
    }
}
