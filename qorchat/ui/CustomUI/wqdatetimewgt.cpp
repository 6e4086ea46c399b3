/*
 * Lets the user pick a day and a time in one window and hands the result on as seconds since the
 * epoch. The constructor builds the widgets, lets Qt connect the buttons by name and centres the
 * window. setCurDateTime fills both fields from a moment, and OK reads both back, stores the
 * result and emits it. A part that the mode disables still counts in that result, with the value
 * it shows.
 */
#include "ui/CustomUI/wqdatetimewgt.h"

#include "common/wqsysteminfo.h"
#include "ui/CommonUI/form.h"
#include "ui/CustomUI/monthcalendar.h"
#include "ui/CustomUI/typededit.h"

#include <QCalendarWidget>
#include <QFrame>
#include <QPushButton>

WqDateTimeWgt::WqDateTimeWgt(WND_MODE mode, QWidget* parent)
    : MoveWidget(parent)
    , calendarWidget(Form::named<QCalendarWidget>("calendarWidget"))
    , timeEdit(Form::field<TypedEdit<QTimeEdit>>("timeEdit"))
{
    setObjectName("WqDateTimeWgt");
    setWindowTitle("Dialog");
    resize(440, 500);
    initWidget(mode);
    // Matches slots such as on_okBtn_clicked to children by object name, so the buttons must exist
    // by now, which initWidget sees to.
    QMetaObject::connectSlotsByName(this);
    // Qt::Window makes it a window of its own even with a parent, so the move below is in screen
    // coordinates.
    setWindowFlags(Qt::Window | Qt::FramelessWindowHint | Qt::CustomizeWindowHint | Qt::WindowStaysOnTopHint);
    setAttribute(Qt::WA_DeleteOnClose);
    // Without this, a plain subclass of QWidget does not paint the background from its style
    // sheet.
    setAttribute(Qt::WA_StyledBackground);
    setWindowModality(Qt::ApplicationModal);
    move(WqSystemInfo::Instance()->getMiddlePos(size()));
}

void WqDateTimeWgt::initWidget(WND_MODE mode)
{
    shapeCalendar(calendarWidget);
    calendarWidget->setGridVisible(true);
    calendarWidget->setHorizontalHeaderFormat(QCalendarWidget::LongDayNames);
    timeEdit->setDisplayFormat("hh:mm");
    timeEdit->setAccessibleName(tr("Time"));
    // Each mode locks at most one part: DateOnly leaves the calendar and locks the time,
    // DateAndTime locks neither.
    calendarWidget->setEnabled(mode != TimeOnly);
    timeEdit->setEnabled(mode != DateOnly);
    Form::fill(this, {calendarWidget, timeEdit, makeButtons()}, 10);
    // Has to follow Form::fill, since layout() is null until a layout is set.
    layout()->setContentsMargins(8, 8, 8, 8);
}

QWidget* WqDateTimeWgt::makeButtons()
{
    auto* cancelBtn = Form::text<QPushButton>("cancelBtn", tr("Cancel"));
    auto* okBtn = Form::text<QPushButton>("okBtn", tr("OK"));
    cancelBtn->setFixedSize(170, 36);
    okBtn->setFixedSize(170, 36);
    setAnswerButtons(okBtn, cancelBtn);
    // The signal also comes with a double click on a day, which therefore confirms at once.
    connect(calendarWidget, &QCalendarWidget::activated, okBtn, &QPushButton::click); // It keeps Return to itself.
    auto* line = Form::named<QFrame>("line");
    line->setFrameStyle(QFrame::VLine | QFrame::Sunken);
    line->setFixedHeight(24);
    QWidget* bar = Form::row({nullptr, cancelBtn, line, okBtn, nullptr}, 10);
    bar->setObjectName("bottomWgt");
    bar->setFixedHeight(50);
    return bar;
}

void WqDateTimeWgt::setCurDateTime(qlonglong seconds)
{
    const QDateTime moment = QDateTime::fromSecsSinceEpoch(quint32(seconds));
    calendarWidget->setSelectedDate(moment.date());
    timeEdit->setTime(moment.time());
}

void WqDateTimeWgt::on_okBtn_clicked()
{
    // A time that is typed incompletely keeps the window open: nothing is stored or emitted, and
    // the text is selected for typing anew.
    if (!timeEdit->hasAcceptableInput()) {
        timeEdit->selectAll();
        return;
    }
    m_datetime = QDateTime(calendarWidget->selectedDate(), timeEdit->time()).toSecsSinceEpoch();
    // The stored value comes first, so a receiver may call getDatetime. Closing is asked for last,
    // because it can delete the window.
    emit sig_selectDateTime(m_datetime);
    emit sig_closeDialog();
}
