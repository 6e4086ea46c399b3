#include "ui/MainUI/addressbookwidget.h"

AddressBookWidget::AddressBookWidget(QWidget* parent)
    : EmptyState(parent)
{
    setPicture(":/Icon/QrcFile/Icon/empty_contacts.svg", 48);
    setTitle(tr("Contacts"));
    setHint(tr("Your colleagues and friends will appear here."));
}
