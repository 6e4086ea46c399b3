/*
 * Makes the labels, fields, buttons and layouts of a dialog with shared heights and margins. The
 * widgets are created without a parent and get one from the layout they end up in.
 */
#include "ui/ConferenceUI/dialogparts.h"

#include "tools/plaintext.h"
#include "ui/CustomUI/wqinputlineedit.h"

#include <QBoxLayout>
#include <QLabel>

QLabel* DialogParts::label(const char* name, const QString& text)
{
    auto* made = named<QLabel>(name);
    // Set before the text, so that a name such as <b>Ann</b> appears with its signs.
    made->setTextFormat(Qt::PlainText);
    made->setText(text);
    return made;
}

QLineEdit* DialogParts::field(const char* name, const QString& placeholder)
{
    auto* made = named<WqInputLineEdit>(name);
    made->setFixedHeight(FIELD_HEIGHT);
    made->setPlaceholderText(placeholder);
    // The placeholder doubles as the name that a screen reader speaks.
    made->setAccessibleName(placeholder);
    made->setClearButtonEnabled(true);
    return made;
}

WqPublicBtn* DialogParts::button(const QString& text, WqBtnStyle style)
{
    auto* made = new WqPublicBtn;
    made->setText(text);
    made->setBtnStyle(style);
    made->setFixedHeight(FIELD_HEIGHT);
    return made;
}

QHBoxLayout* DialogParts::row(std::initializer_list<QWidget*> widgets, int spacing)
{
    auto* layout = new QHBoxLayout;
    // A row is nested in a column that has margins already; the style's own would add to them.
    layout->setContentsMargins({});
    layout->setSpacing(spacing);
    for (QWidget* widget : widgets) {
        layout->addWidget(widget);
    }
    return layout;
}

QVBoxLayout* DialogParts::column(QWidget* parent, int spacing)
{
    auto* layout = new QVBoxLayout(parent);
    layout->setContentsMargins(MARGIN, MARGIN, MARGIN, MARGIN);
    layout->setSpacing(spacing);
    return layout;
}

void DialogParts::setElidedText(QLabel* label, const QString& text, int width)
{
    // A style sheet's font arrives with polishing. Measured earlier, the text could be cut for the
    // wrong font.
    label->ensurePolished();
    label->setText(label->fontMetrics().elidedText(text, Qt::ElideRight, width));
    label->setToolTip(asPlainText(text));
}
