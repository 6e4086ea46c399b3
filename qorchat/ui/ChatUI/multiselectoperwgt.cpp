/*
 * Builds the bar's buttons from one table and passes each click on as a signal, without touching
 * any message itself. What an operation does is up to whoever connects the signals, so a new one
 * needs a signal and an entry in the table.
 */
#include "ui/ChatUI/multiselectoperwgt.h"

#include <QHBoxLayout>
#include <QToolButton>

MultiSelectOperWgt::MultiSelectOperWgt(QWidget* parent)
    : QWidget(parent)
{
    struct Operation
    {
        const char* name;
        const char* icon;
        QString text;
        void (MultiSelectOperWgt::*signal)();
    };
    // The line break at the end of the short labels gives them two lines like the others, which
    // keeps the icons level.
    const Operation operations[] = {
        {"forwardOboBtn", "icon_chat_one by one forwarding.svg", tr("Forward\nOneByOne"),
         &MultiSelectOperWgt::sig_forwardMsgOneByOne},
        {"forwardMergeBtn", "icon_chat_merge forwarding.svg", tr("Forward\nTogether"),
         &MultiSelectOperWgt::sig_forwardMsgMerge},
        {"collectMergeBtn", "icon_chat_collect.svg", tr("Collect\n"), &MultiSelectOperWgt::sig_collectMsgMerge},
        {"deleteMergeBtn", "icon_chat_deletesvg.svg", tr("Delete\n"), &MultiSelectOperWgt::sig_deleteMsgMerge},
        {"closeMergeBtn", "icon_chat_cancel.svg", tr("Cancel\n"), &MultiSelectOperWgt::sig_clearSelectMsg},
    };

    auto* row = new QHBoxLayout(this);
    row->setSpacing(8);
    row->addStretch();
    for (const Operation& operation : operations) {
        auto* button = new QToolButton;
        button->setObjectName(operation.name);
        button->setIcon(QIcon(QString(":/Icon/QrcFile/Icon/") + operation.icon));
        button->setIconSize({24, 24});
        button->setText(operation.text);
        button->setToolButtonStyle(Qt::ToolButtonTextUnderIcon);
        button->setSizePolicy(QSizePolicy::MinimumExpanding, QSizePolicy::Fixed); // In a small window, as its text.
        button->setMaximumWidth(112);
        row->addWidget(button, 1);
        // The receiver is itself a signal: the click is sent on under that name, without its
        // checked argument.
        connect(button, &QToolButton::clicked, this, operation.signal);
    }
    // Has to follow the loop: only addWidget() makes the button a child of the bar, where
    // findChild() looks.
    findChild<QToolButton*>("collectMergeBtn")->hide(); // The service keeps no collection.
    row->addStretch();
}
