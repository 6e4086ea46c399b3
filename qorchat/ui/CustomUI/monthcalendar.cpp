#include "ui/CustomUI/monthcalendar.h"

#include "common/userslocale.h"

#include <QCalendarWidget>
#include <QToolButton>

void shapeCalendar(QCalendarWidget* calendar)
{
    calendar->setLocale(usersLocale());
    calendar->setFirstDayOfWeek(QLocale::system().firstDayOfWeek());
    calendar->setVerticalHeaderFormat(QCalendarWidget::NoVerticalHeader);
    calendar->setDateEditEnabled(false); // It makes another date of a typed one.
    calendar->findChild<QToolButton*>("qt_calendar_prevmonth")->setAccessibleName(QObject::tr("Previous month"));
    calendar->findChild<QToolButton*>("qt_calendar_nextmonth")->setAccessibleName(QObject::tr("Next month"));
}
