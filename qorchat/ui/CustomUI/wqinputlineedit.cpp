#include "ui/CustomUI/wqinputlineedit.h"

WqInputLineEdit::WqInputLineEdit(QWidget* parent)
    : QLineEdit(parent)
{
    connect(this, &QLineEdit::textChanged, this, &WqInputLineEdit::slot_textChange);
}

void WqInputLineEdit::slot_textChange(const QString& text)
{
    QString line = text;
    line.replace('\n', ' ').replace('\t', ' ');
    if (line != text) {
        setText(line);
    }
}
