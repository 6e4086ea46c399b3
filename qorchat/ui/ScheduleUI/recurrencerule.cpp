#include "ui/ScheduleUI/recurrencerule.h"

#include "tools/wqcron/wqqcron.h"
#include "ui/CommonUI/form.h"
#include "ui/CustomUI/wqinputlineedit.h"

#include <QButtonGroup>
#include <QComboBox>
#include <QDate>
#include <QLabel>
#include <QPushButton>
#include <QRegularExpressionValidator>

namespace {

struct Weekday
{
    const char* button;
    const char* shortName;
    const char* name;
};

constexpr Weekday WEEKDAYS[] = {
    {"sundayBtn", QT_TRANSLATE_NOOP("RecurrenceRule", "sun"), QT_TRANSLATE_NOOP("RecurrenceRule", "sunday")},
    {"mondayBtn", QT_TRANSLATE_NOOP("RecurrenceRule", "mon"), QT_TRANSLATE_NOOP("RecurrenceRule", "monday")},
    {"tuesdayBtn", QT_TRANSLATE_NOOP("RecurrenceRule", "tue"), QT_TRANSLATE_NOOP("RecurrenceRule", "tuesday")},
    {"wednesdayBtn", QT_TRANSLATE_NOOP("RecurrenceRule", "wed"), QT_TRANSLATE_NOOP("RecurrenceRule", "wednesday")},
    {"thursdayBtn", QT_TRANSLATE_NOOP("RecurrenceRule", "thur"), QT_TRANSLATE_NOOP("RecurrenceRule", "thursday")},
    {"fridayBtn", QT_TRANSLATE_NOOP("RecurrenceRule", "fri"), QT_TRANSLATE_NOOP("RecurrenceRule", "friday")},
    {"saturdayBtn", QT_TRANSLATE_NOOP("RecurrenceRule", "sat"), QT_TRANSLATE_NOOP("RecurrenceRule", "saturday")},
};

constexpr auto indexChanged = QOverload<int>::of(&QComboBox::currentIndexChanged);

} // namespace

RecurrenceRule::RecurrenceRule(QWidget* end, QWidget* parent)
    : QWidget(parent)
    , m_mode(
          Form::choice("RecurrenceModeCbb", {QObject::tr("by day"), QObject::tr("by week"), QObject::tr("by month")}))
    , weekBtnGroup(new QButtonGroup(this))
    , m_week(Form::choice("dayMeasureCbb", {tr("every month"), tr("first"), tr("second"), tr("third"), tr("fourth"),
                                            tr("the last one")}))
    , m_weekday(Form::choice("dayMeasureValueCbb"))
    , m_day(Form::field<WqInputLineEdit>("RecurrenceValueLet"))
{
    setObjectName("RecurrenceConferenceWgt");
    QWidget* weekdays = makeWeekdays();
    QWidget* monthDay = makeMonthDay();
    Form::fill(this, {Form::halves(Form::titled(tr("Periodic repetition"), m_mode), end), weekdays, monthDay});
    const auto showMode = [weekdays, monthDay](int mode) {
        weekdays->setVisible(mode == ByWeek);
        monthDay->setVisible(mode == ByMonth);
    };
    showMode(ByDay);
    connect(m_mode, indexChanged, this, showMode);

    for (const QComboBox* list : {m_mode, m_week, m_weekday}) {
        connect(list, indexChanged, this, &RecurrenceRule::sig_changed);
    }
    connect(weekBtnGroup, &QButtonGroup::idClicked, this, &RecurrenceRule::sig_changed);
    connect(m_day, &QLineEdit::textEdited, this, &RecurrenceRule::sig_changed);
}

QWidget* RecurrenceRule::makeWeekdays()
{
    weekBtnGroup->setExclusive(false);
    QList<QWidget*> buttons;
    for (const Weekday& day : WEEKDAYS) {
        auto* button = Form::field<QPushButton>(day.button);
        button->setText(tr(day.shortName));
        button->setCheckable(true);
        button->setFocusPolicy(Qt::TabFocus);
        button->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Fixed);
        weekBtnGroup->addButton(button, buttons.size());
        buttons.append(button);
        m_weekday->addItem(tr(day.name));
    }
    return Form::row(buttons);
}

QWidget* RecurrenceRule::makeMonthDay()
{
    m_day->setValidator(new QRegularExpressionValidator(QRegularExpression("^([12][0-9]|30|31|[1-9])$"), this));
    m_day->setPlaceholderText("1");
    m_day->setFixedWidth(69);
    QWidget* day = Form::row({new QLabel(tr("the")), m_day, new QLabel(tr("day")), nullptr});
    QWidget* row = Form::halves(m_week, Form::row({day, m_weekday}));
    m_weekday->hide();
    for (QWidget* field : QList<QWidget*>{m_week, m_weekday, m_day}) {
        field->setAccessibleName(tr("Periodic repetition"));
    }
    connect(m_week, indexChanged, this, [this, day](int week) {
        day->setVisible(week == 0);
        m_weekday->setVisible(week != 0);
    });
    return row;
}

void RecurrenceRule::setCron(const QString& cron)
{
    const WqQCron::CronDescribe rule = WqQCron(cron).cronToStruct();
    m_mode->setCurrentText(rule.kind);
    if (m_mode->currentIndex() == ByWeek) {
        for (QAbstractButton* button : weekBtnGroup->buttons()) {
            button->setChecked(rule.weekdays.contains(weekBtnGroup->id(button)));
        }
    } else if (m_mode->currentIndex() == ByMonth && rule.weekdays.isEmpty()) {
        m_day->setText(QString::number(rule.number));
    } else if (m_mode->currentIndex() == ByMonth) {
        m_week->setCurrentIndex(qBound(1, rule.number, m_week->count() - 1));
        m_weekday->setCurrentIndex(qBound(0, rule.weekdays.first(), m_weekday->count() - 1));
    }
    m_givenCron = cron;
    m_givenAsShown = shownCron();
}

QString RecurrenceRule::cron() const
{
    const QString shown = shownCron();
    return shown == m_givenAsShown ? m_givenCron : shown;
}

QString RecurrenceRule::shownCron() const
{
    if (m_mode->currentIndex() == ByDay) {
        return WqQCron::buildPatternPerDay(0, 0);
    }
    if (m_mode->currentIndex() == ByMonth) {
        return dayOfMonth() > 0
                   ? WqQCron::buildPatternPerMonth(0, 0, dayOfMonth())
                   : WqQCron::buildPatternPerMonth(0, 0, m_week->currentIndex(), m_weekday->currentIndex() + 1);
    }
    QStringList days;
    for (QAbstractButton* button : weekBtnGroup->buttons()) {
        if (button->isChecked()) {
            days.append(QString::number(weekBtnGroup->id(button) + 1));
        }
    }
    return WqQCron::buildPatternPerWeek(0, 0, 1, days);
}

bool RecurrenceRule::lacksDays() const
{
    return shownCron() == WqQCron::buildPatternPerWeek(0, 0, 1, {});
}

int RecurrenceRule::dayOfMonth() const
{
    const QString day = m_day->text().isEmpty() ? m_day->placeholderText() : m_day->text();
    return m_mode->currentIndex() == ByMonth && m_week->currentIndex() == 0 ? qMax(day.toInt(), 1) : 0;
}

void RecurrenceRule::setUsualDay(const QDate& first)
{
    m_day->setPlaceholderText(QString::number(first.day()));
}
