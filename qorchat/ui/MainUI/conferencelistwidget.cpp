#include "ui/MainUI/conferencelistwidget.h"

ConferenceListWidget::ConferenceListWidget(QWidget* parent)
    : EmptyState(parent)
{
    setPicture(":/Icon/QrcFile/Icon/empty_conferences.svg", 48);
    setTitle(tr("Conferences"));
    setHint(tr("Your scheduled conferences will appear here."));
}
