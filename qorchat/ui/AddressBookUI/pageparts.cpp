/*
 * Builds small pieces of pages and dialogs from the Form helpers and adjusts their names, margins
 * and stretch.
 */
#include "ui/AddressBookUI/pageparts.h"

#include "ui/CommonUI/form.h"
#include "ui/CustomUI/elidedlabel.h"

#include <QComboBox>

QComboBox* PageParts::choice(const char* name, const QStringList& entries)
{
    QComboBox* const box = Form::choice(name, entries);
    box->setFocusPolicy(Qt::TabFocus); // After a click, the next word that is typed would choose.
    return box;
}

void PageParts::showChoice(QComboBox* box, ElidedLabel* text, int index, bool isOwner)
{
    // Without the blocker, setting the index would emit the box's change signals, and a handler
    // that saves the user's choice would take a loaded value for a new one.
    const QSignalBlocker silent(box);
    box->setCurrentIndex(index);
    box->setVisible(isOwner);
    // Read back from the box once the index is set, so that owner and reader see the same entry.
    text->setFullText(box->currentText());
    text->setVisible(!isOwner);
}

void PageParts::addTitleBar(QBoxLayout* column, const QString& title, const QList<QWidget*>& buttons)
{
    QLabel* const label = Form::label("titleLbl", title, "pageTitle");
    QWidget* const bar = Form::row(QList<QWidget*>{label} + buttons);
    bar->setObjectName("titleWgt");
    bar->setFixedHeight(56);
    bar->layout()->setContentsMargins(Form::MARGIN, 0, Form::MARGIN, 0);
    // The title takes all spare width, which pushes the buttons to the right edge.
    static_cast<QBoxLayout*>(bar->layout())->setStretchFactor(label, 1);
    auto* const rule = new QFrame;
    rule->setProperty("role", "rule");
    rule->setFixedHeight(1);
    column->setContentsMargins(0, 0, 0, 0);
    column->setSpacing(0);
    column->addWidget(bar);
    column->addWidget(rule);
}

QWidget* PageParts::buttonBar(QWidget* cancel, QWidget* ok)
{
    QWidget* const bar = Form::row({cancel, ok}, 16);
    bar->setObjectName("widget_bottom");
    bar->layout()->setContentsMargins(0, 8, 0, 0);
    return bar;
}
