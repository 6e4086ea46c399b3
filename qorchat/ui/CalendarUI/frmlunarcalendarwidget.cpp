#include "ui/CalendarUI/frmlunarcalendarwidget.h"

#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "logic/wqconfctrl.h"
#include "tools/wqdateconvertor.h"
#include "ui/CalendarUI/lunarcalendarwidget.h"
#include "ui/SelectPersonUI/formfields.h"

#include <QCheckBox>
#include <QComboBox>
#include <QLabel>

namespace {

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
    setWindowTitle(tr("Form"));
    resize(600, 500);
    widgetBottom = makeOptions();
    auto* layout = new QVBoxLayout(this);
    layout->addWidget(lunarCalendarWidget, 0, Qt::AlignTop);
    layout->addWidget(widgetBottom);
    QMetaObject::connectSlotsByName(this);
    initForm();
    initConn();
}

QWidget* frmLunarCalendarWidget::makeOptions()
{
    cboxWeekNameFormat = option("cboxWeekNameFormat", {tr("短名称"), tr("普通名称"), tr("长名称"), tr("英文名称")});
    auto* showLunar = Form::text<QCheckBox>("ckShowLunar", tr("显示农历"));
    showLunar->setChecked(true);
    QWidget* bar =
        Form::row({Form::text<QLabel>("labCalendarStyle", tr("整体样式")),
                   option("cboxCalendarStyle", {tr("红色风格")}), Form::text<QLabel>("labSelectType", tr("选中样式")),
                   option("cboxSelectType", {tr("矩形背景"), tr("圆形背景"), tr("角标背景"), tr("图片背景")}),
                   Form::text<QLabel>("labWeekNameFormat", tr("星期格式")), cboxWeekNameFormat, showLunar, nullptr});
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
    if (const WqAppContext* context = appContext()) {
        const auto period =
            WqDateConvertor::Instance()->period2timeStamp(startDate, endDate, WqDateConvertor::WholeDays);
        emit WqConfCtrl::Instance()->sig_onConfSearchInMainPanel(period.first, period.second, context->currentUserID());
    }
}
