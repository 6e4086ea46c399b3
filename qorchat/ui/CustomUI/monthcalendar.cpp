/*
 * Adapts a QCalendarWidget to the user's language and, for Chinese, turns its heading round so
 * that the year stands before the month. It reaches the buttons by the object names that Qt gives
 * them inside the widget, so those must match the toolkit.
 */
#include "ui/CustomUI/monthcalendar.h"

#include "common/userslocale.h"

#include <QBoxLayout>
#include <QCalendarWidget>
#include <QSpinBox>
#include <QToolButton>

namespace {

/// "2026年12月", where Qt has "十二月 2026".
void headInChinese(QCalendarWidget* calendar)
{
    auto* month = calendar->findChild<QToolButton*>("qt_calendar_monthbutton");
    auto* year = calendar->findChild<QToolButton*>("qt_calendar_yearbutton");
    auto* yearEdit = calendar->findChild<QSpinBox*>("qt_calendar_yearedit");
    const auto head = [=] {
        year->setText(QString("%1年").arg(calendar->yearShown()));
        month->setText(QString("%1月").arg(calendar->monthShown()));
    };
    auto* row = static_cast<QBoxLayout*>(month->parentWidget()->layout());
    if (row->indexOf(month) < row->indexOf(year)) { // the first time
        row->removeWidget(month);
        // Looked up after the removal, which moves the year: with the month at 2 and the year at
        // 3, the year is now at 2 and the month goes in at 3.
        row->insertWidget(row->indexOf(year) + 1, month);
        // Qt writes its own text when the page turns or a year is typed, so the heading is set
        // again after both.
        QObject::connect(calendar, &QCalendarWidget::currentPageChanged, year, head);
        QObject::connect(yearEdit, &QSpinBox::editingFinished, year, head);
    }
    head();
}

} // namespace

void shapeCalendar(QCalendarWidget* calendar)
{
    calendar->setLocale(usersLocale());
    calendar->setFirstDayOfWeek(QLocale::system().firstDayOfWeek());
    calendar->setVerticalHeaderFormat(QCalendarWidget::NoVerticalHeader);
    calendar->setDateEditEnabled(false); // It makes another date of a typed one.
    calendar->findChild<QToolButton*>("qt_calendar_prevmonth")->setAccessibleName(QObject::tr("Previous month"));
    calendar->findChild<QToolButton*>("qt_calendar_nextmonth")->setAccessibleName(QObject::tr("Next month"));
    if (calendar->locale().language() == QLocale::Chinese) {
        headInChinese(calendar);
    }
}
