#include "ui/MainUI/conferencelistwidget.h"

ConferenceListWidget::ConferenceListWidget(QWidget* parent)
    : EmptyList(":/Icon/QrcFile/Icon/empty_conferences.svg", tr("Conferences"),
                tr("Your scheduled conferences will appear here."), parent)
{
}
