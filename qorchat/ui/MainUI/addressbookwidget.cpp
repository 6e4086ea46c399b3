#include "ui/MainUI/addressbookwidget.h"

AddressBookWidget::AddressBookWidget(QWidget* parent)
    : EmptyList(":/Icon/QrcFile/Icon/empty_contacts.svg", tr("Contacts"),
                tr("Your colleagues and friends will appear here."), parent)
{
}
