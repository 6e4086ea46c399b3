/*
 * Sets up a modal dialog that frees itself, so it has to be created with new. Emitting
 * sig_closeDialog runs slot_closeDialog, and close() then triggers the deletion.
 */
#include "ui/CustomUI/wqdialog.h"

#include <QVBoxLayout>

WqDialog::WqDialog(QWidget* parent)
    : QDialog(parent)
{
    setAttribute(Qt::WA_DeleteOnClose);
    setWindowModality(Qt::ApplicationModal);
    connect(this, &WqDialog::sig_closeDialog, this, &WqDialog::slot_closeDialog);
}

WqDialog::~WqDialog()
{
    qDebug("~WqDialog");
}

void WqDialog::setTitle(QString title)
{
    setWindowTitle(title);
}

void WqDialog::addContent(QWidget* content)
{
    // Installs itself as the dialog's layout, of which a widget can have just one.
    auto* column = new QVBoxLayout(this);
    column->setSpacing(0);
    column->setContentsMargins(0, 0, 0, 0);
    column->addWidget(content, 1);
}

void WqDialog::slot_closeDialog()
{
    close();
}
