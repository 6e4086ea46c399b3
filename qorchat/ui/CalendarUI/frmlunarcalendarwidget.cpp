/*
 * Puts a calendar above a row of option boxes and links the two. The constructor's order matters:
 * the options are made and laid out first, then connected by name, and only then given their
 * starting value, which reaches the calendar through the connected slot. A range of days chosen in
 * the calendar becomes a pair of timestamps and goes out through WqConfCtrl's search signal.
 */
#include "ui/CalendarUI/frmlunarcalendarwidget.h"

#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "logic/wqconfctrl.h"
#include "tools/wqdateconvertor.h"
#include "ui/CalendarUI/lunarcalendarwidget.h"
#include "ui/CommonUI/form.h"

#include <QCheckBox>
#include <QComboBox>
#include <QLabel>

namespace {

// Slots are connected by object name, so a name given here has to match the middle part of its
// on_..._currentIndexChanged slot.
QComboBox* option(const char* name, const QStringList& entries)
{
    auto* box = Form::named<QComboBox>(name);
    box->setMinimumWidth(90);
    box->addItems(entries);
    return box;
}

} // namespace

frmLunarCalendarWidget::frmLunarCalendarWidget(QWidget* parent)
    : QWidget(parent)
    , lunarCalendarWidget(new LunarCalendarWidget)
{
    setWindowTitle("Form");
    resize(600, 500);
    widgetBottom = makeOptions();
    auto* layout = new QVBoxLayout(this);
    layout->addWidget(lunarCalendarWidget, 0, Qt::AlignTop);
    layout->addWidget(widgetBottom);
    // Searches only the children that exist at this moment, so it has to follow the layout, which
    // makes the calendar and the bar children of this widget.
    QMetaObject::connectSlotsByName(this);
    initForm();
    initConn();
}

QWidget* frmLunarCalendarWidget::makeOptions()
{
    // The slot casts the index of an entry to WeekNameFormat, so the entries must keep the order
    // of that enumeration.
    cboxWeekNameFormat = option("cboxWeekNameFormat", {tr("Short"), tr("Normal"), tr("Long"), tr("English")});
    auto* showLunar = Form::text<QCheckBox>("ckShowLunar", tr("Show the lunar calendar"));
    showLunar->setChecked(true);
    QWidget* bar =
        Form::row({Form::text<QLabel>("labCalendarStyle", tr("Style")), option("cboxCalendarStyle", {tr("Red")}),
                   Form::text<QLabel>("labSelectType", tr("Selection")),
                   option("cboxSelectType", {tr("Rectangle"), tr("Circle"), tr("Corner"), tr("Picture")}),
                   Form::text<QLabel>("labWeekNameFormat", tr("Weekdays")), cboxWeekNameFormat, showLunar, nullptr});
    bar->setObjectName("widgetBottom");
    return bar;
}

void frmLunarCalendarWidget::initForm()
{
    widgetBottom->hide();
    cboxWeekNameFormat->setCurrentIndex(LunarCalendarWidget::WeekNameFormat_Long);
}

void frmLunarCalendarWidget::initConn()
{
    connect(lunarCalendarWidget, &LunarCalendarWidget::sig_intervalSelected, this,
            &frmLunarCalendarWidget::slot_intervalSelected);
    connect(lunarCalendarWidget, &LunarCalendarWidget::selectionChanged, this,
            &frmLunarCalendarWidget::sig_selectionChanged);
}

void frmLunarCalendarWidget::on_cboxWeekNameFormat_currentIndexChanged(int index)
{
    lunarCalendarWidget->setWeekNameFormat(LunarCalendarWidget::WeekNameFormat(index));
}

void frmLunarCalendarWidget::slot_intervalSelected(const QDate& startDate, const QDate& endDate)
{
    // Without an application context there is no user to search for, and the choice has no effect.
    if (const WqAppContext* context = appContext()) {
        const auto period =
            WqDateConvertor::Instance()->period2timeStamp(startDate, endDate, WqDateConvertor::WholeDays);
        emit WqConfCtrl::Instance()->sig_onConfSearchInMainPanel(period.first, period.second, context->currentUserID());
    }
}
