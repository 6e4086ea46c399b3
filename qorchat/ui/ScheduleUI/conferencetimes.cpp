/*
 * Turns the form's date, time, length, zone and repetition fields into the milliseconds a
 * conference carries, and back. The fields show minutes at the finest, so the given start and
 * length are kept beside them and returned as long as the fields still show them. complaint()
 * takes over typed text before it checks anything, so it belongs before write(), which reads the
 * fields as they are. A change of zone, the now box and the repeat box move the shown date and
 * time, and they also decide which of the other fields are enabled.
 */
#include "ui/ScheduleUI/conferencetimes.h"

#include "common/constants.h"
#include "common/wqsysteminfo.h"
#include "logic/wqconfctrl.h"
#include "tools/background.h"
#include "tools/jsonreader.h"
#include "tools/wqcron/wqqcron.h"
#include "ui/CommonUI/form.h"
#include "ui/CustomUI/monthcalendar.h"
#include "ui/CustomUI/typededit.h"
#include "ui/CustomUI/wqtimeedit.h"
#include "ui/ScheduleUI/recurrencerule.h"

#include <QAbstractItemView>
#include <QCalendarWidget>
#include <QCheckBox>
#include <QComboBox>
#include <QTextCharFormat>
#include <QWheelEvent>

namespace {

constexpr qint64 MINUTE_MS = 60 * 1000;
constexpr qint64 HOUR_MS = 60 * MINUTE_MS;
constexpr int MOST_HOURS = 24;
constexpr int MOST_MONTHS = 6;
// February has 28 days, so a monthly day up to the 28th is never skipped, and notice() warns from
// the 29th on.
constexpr int DAYS_OF_EVERY_MONTH = 28;

// Emitted for the user's choice only, so filling a list or setting its index doesn't count as a
// change.
constexpr auto activated = QOverload<int>::of(&QComboBox::activated);

/// The wheel scrolls the form, and changes no date.
class DateField : public TypedEdit<QDateEdit>
{
public:
    DateField()
    {
        setCalendarPopup(true);
        setDisplayFormat(DATE_FORMAT);
        setFocusPolicy(Qt::StrongFocus);
    }

protected:
    /// The calendar is made when it is first needed.
    void mousePressEvent(QMouseEvent* event) override
    {
        QCalendarWidget* calendar = calendarWidget();
        shapeCalendar(calendar);
        calendar->setMinimumSize(350, 260);
        QTextCharFormat past;
        past.setForeground(QColor("#b4bac6"));
        // A null date clears the formats of all dates, which matters because the minimum may have
        // moved since the last opening.
        calendar->setDateTextFormat({}, {});
        // Greys the days of the minimum's month that lie before it: for the 15th, the 14th back to
        // the 1st.
        for (int days = 1; days < minimumDate().day(); ++days) {
            calendar->setDateTextFormat(minimumDate().addDays(-days), past);
        }
        for (const Qt::DayOfWeek day : {Qt::Saturday, Qt::Sunday}) {
            calendar->setWeekdayTextFormat(day, calendar->weekdayTextFormat(Qt::Monday));
        }
        if (hasAcceptableInput()) {
            interpretText();
        }
        m_dateBefore = date();
        calendar->installEventFilter(this);
        TypedEdit::mousePressEvent(event);
    }

    /// The calendar's arrow keys change the date at once.
    bool eventFilter(QObject* object, QEvent* event) override
    {
        if (!qobject_cast<QCalendarWidget*>(object)) {
            return TypedEdit::eventFilter(object, event);
        }
        if (event->type() == QEvent::KeyPress && static_cast<QKeyEvent*>(event)->key() == Qt::Key_Escape) {
            setDate(m_dateBefore);
        } else if (event->type() == QEvent::Hide) {
            selectAll(); // What is typed next takes the place of what was chosen.
        }
        return false;
    }

    void wheelEvent(QWheelEvent* event) override { event->ignore(); }

private:
    QDate m_dateBefore; ///< The calendar was opened.
};

/// Ids with their labels.
using Zones = QVector<QPair<QString, QString>>;

/// Empty until the first form has read them, which takes a while.
Zones& knownZones()
{
    static Zones zones;
    return zones;
}

QTime toTheMinute(const QTime& time)
{
    return {time.hour(), time.minute()};
}

/// A date that was given is shown, even if it is earlier than the user may choose.
void showDate(QDateEdit* field, const QDate& date, const QDate& earliest)
{
    // The minimum goes first, since setDate would otherwise pull an earlier date up to the old
    // minimum.
    field->setMinimumDate(qMin(date, earliest));
    field->setDate(date);
}

} // namespace

// From 14:20 it adds 40 minutes and gives 15:00; at exactly 15:00 it adds a whole hour and gives
// 16:00.
QDateTime ConferenceTimes::nextFullHour(const QDateTime& now)
{
    return now.addMSecs(HOUR_MS - now.time().msecsSinceStartOfDay() % HOUR_MS);
}

ConferenceTimes::ConferenceTimes(Subject subject, QWidget* parent)
    : QWidget(parent)
    , m_subject(subject)
    , m_now(Form::text<QCheckBox>("nowCbx", tr("Conference now")))
    , m_date(Form::field<DateField>("startDateEdit"))
    , m_time(Form::field<WqTimeEdit>("startTimeEdit"))
    , m_hours(Form::choice("durationHourCB"))
    , m_minutes(Form::choice("durationMinuteCB"))
    , m_zone(Form::choice("timeZoneCbb"))
    , m_repeats(Form::text<QCheckBox>("recurrenceRepeatCbx", tr("Recurrence repeat")))
    , m_endDate(Form::field<DateField>("endDateEdit"))
    , m_rule(new RecurrenceRule(Form::titled(tr("End time"), m_endDate)))
    , startTime(nextFullHour(QDateTime::currentDateTime()))
{
    QWidget* start =
        Form::column({Form::row({Form::title(tr("Start time")), nullptr, m_now}), Form::halves(m_date, m_time)});
    for (QWidget* field : QList<QWidget*>{m_date, m_time->focusProxy()}) {
        field->setAccessibleName(tr("Start time"));
    }
    for (QComboBox* list : {m_hours, m_minutes}) {
        list->setAccessibleName(tr("Duration"));
    }
    QWidget* length = Form::column({Form::title(tr("Duration")), Form::halves(m_hours, m_minutes)});
    QWidget* zone = Form::titled(tr("Time Zone"), m_zone);
    QWidget* repeats = Form::row({m_repeats, nullptr}); // After a click on the box, Tab goes on from this row.
    Form::fill(this, {start, length, zone, repeats, m_rule}, 16);
    // Nothing is connected to the box yet, so this runs no slot and the rule's visibility is set
    // by hand.
    m_repeats->setChecked(subject == WholeSeries);
    repeats->setVisible(subject == NewConference);
    m_rule->setVisible(subject == WholeSeries);

    // Has to come before showStart, which needs the zone that is selected in here.
    fillLists();
    showStart(startTime);
    const QDate tomorrow = QDate::currentDate().addDays(1);
    showDate(m_endDate, tomorrow, tomorrow);
    initConnections();
    showDuration(HOUR_MS);
    updateEnabled();
}

void ConferenceTimes::fillLists()
{
    // Row and hour are the same number, which showDuration and slot_durationHourChanged rely on.
    for (int hours = 0; hours <= MOST_HOURS; ++hours) {
        m_hours->addItem(QString::number(hours) + tr("hour"), hours);
    }
    // Zero is missing because the hours start at 0; it comes and goes as the first row with the
    // hours. The rows stay in ascending order.
    for (const int minutes : {5, 10, 15, 30, 45}) {
        m_minutes->addItem(QString::number(minutes) + tr("minute"), minutes);
    }
    m_zone->view()->setMinimumWidth(340);
    // Some names are too long for the field.
    connect(m_zone, &QComboBox::currentTextChanged, m_zone, &QWidget::setToolTip);
    listZones();
    if (!knownZones().isEmpty()) {
        return;
    }
    const auto read = [system = WqSystemInfo::Instance()] {
        Zones zones;
        system->getSupportedTimeZonesListMAC(zones);
        return zones;
    };
    // Until the zones arrive the list holds just the computer's own zone, so listing them again
    // loses no choice of the user.
    inBackground(this, read, [this](const Zones& zones) {
        knownZones() = zones;
        listZones();
    });
}

void ConferenceTimes::listZones()
{
    m_zone->clear();
    for (const auto& [id, label] : knownZones()) {
        m_zone->addItem(label, id);
    }
    selectOwnZone();
}

void ConferenceTimes::initConnections()
{
    // currentIndexChanged and not activated, as the minutes have to follow when showDuration sets
    // the hours too.
    connect(m_hours, QOverload<int>::of(&QComboBox::currentIndexChanged), this,
            &ConferenceTimes::slot_durationHourChanged);
    connect(m_now, &QCheckBox::toggled, this, &ConferenceTimes::slot_startConfNow);
    connect(m_repeats, &QCheckBox::toggled, this, &ConferenceTimes::slot_repeatToggled);
    connect(m_zone, activated, this, &ConferenceTimes::slot_timeZoneSelected);
    for (const auto signal : {&WqConfCtrl::sig_joinConfSuccess, &WqConfCtrl::sig_onCallEnd}) {
        connect(WqConfCtrl::Instance(), signal, this, &ConferenceTimes::updateEnabled, Qt::QueuedConnection);
    }

    for (const QComboBox* list : {m_hours, m_minutes, m_zone}) {
        connect(list, activated, this, &ConferenceTimes::sig_changed);
    }
    for (const QCheckBox* box : {m_now, m_repeats}) {
        connect(box, &QCheckBox::toggled, this, &ConferenceTimes::sig_changed);
    }
    m_rule->setUsualDay(m_date->date());
    connect(m_date, &QDateEdit::dateChanged, m_rule, &RecurrenceRule::setUsualDay); // Before anybody asks for the rule.
    for (const QDateEdit* date : {m_date, m_endDate}) {
        connect(date, &QDateEdit::dateChanged, this, &ConferenceTimes::sig_changed);
    }
    connect(m_rule, &RecurrenceRule::sig_changed, this, &ConferenceTimes::sig_changed);
    connect(m_time, &WqTimeEdit::sig_activated, this, &ConferenceTimes::sig_changed);
    connect(m_time, &WqTimeEdit::sig_edittingFinished, this, [this] {
        if (!m_time->popupIsShow()) {
            emit sig_changed();
        }
    });
}

void ConferenceTimes::fill(const WqConference& conference)
{
    startTime = momentOf(conference.getStartTime());
    showStart(startTime);
    showDuration(JsonReader::whole(conference.getDuration()));
    if (m_subject == WholeSeries) {
        const QDate today = QDate::currentDate();
        m_givenFirstDay = momentOf(conference.getRecurrenceStartTimeTime()).date();
        showDate(m_date, qMax(today, m_givenFirstDay), today);
        showDate(m_endDate, momentOf(conference.getRecurrenceEndTime()).date(), today.addDays(1));
        m_rule->setCron(conference.getCron());
    }
}

void ConferenceTimes::startNow()
{
    if (m_now->isEnabled()) {
        m_now->setChecked(true);
    }
}

void ConferenceTimes::write(WqConference& conference) const
{
    conference.setImmediate(m_now->isChecked());
    conference.setDuration(duration());
    if (!isSeries()) {
        conference.setStartTime(m_now->isChecked() ? 0 : start());
        return;
    }
    // A series carries the time of day in milliseconds since midnight, 52200000 for 14:30, and its
    // days separately.
    conference.setStartTime(toTheMinute(m_time->time()).msecsSinceStartOfDay());
    conference.setConfType(WqConference::CONF_TYPE::RECURRING);
    conference.setCron(m_rule->cron());
    // An unchanged first day keeps the stamp it came with, including its time of day.
    if (m_date->date() != m_givenFirstDay) {
        conference.setRecurrenceStartTimeTime(m_date->date().startOfDay().toMSecsSinceEpoch());
    }
    if (m_endDate->date() != momentOf(conference.getRecurrenceEndTime()).date()) {
        // The last second of the chosen day, counted back from the next midnight: for 31 May,
        // 23:59:59 on 31 May.
        conference.setRecurrenceEndTime(m_endDate->date().addDays(1).startOfDay().addSecs(-1).toMSecsSinceEpoch());
    }
}

/// The OK button leaves the focus, and so the typing, where it is.
bool ConferenceTimes::takeTyped()
{
    for (QAbstractSpinBox* field : findChildren<QAbstractSpinBox*>()) {
        // Only a field the user can see and edit stops here; a hidden end date with unfinished
        // text is simply interpreted. isVisibleTo asks about the form's own parts, whether or not
        // the form itself is on screen.
        if (!field->hasAcceptableInput() && field->isVisibleTo(this) && field->isEnabled()) {
            field->setFocus();
            field->selectAll();
            return false;
        }
        field->interpretText();
    }
    return true;
}

/// What the user has left as it was given may have begun.
bool ConferenceTimes::hasPassed() const
{
    const bool isGiven = m_subject != NewConference && start() == startTime.toMSecsSinceEpoch();
    // A start in the running minute is still accepted, since the fields show no seconds: 14:30 is
    // fine until 14:30:59 and has passed at 14:31.
    return !isGiven && start() + MINUTE_MS <= QDateTime::currentMSecsSinceEpoch();
}

bool ConferenceTimes::hasDay() const
{
    const WqQCron::CronDescribe rule = WqQCron(m_rule->cron()).cronToStruct();
    // An occurrence that is under way still counts: one from 14:00 to 15:00 does so until 15:00.
    // complaint() has limited the period to six months by then, which bounds the loop.
    for (QDate day = m_date->date(); day <= m_endDate->date(); day = day.addDays(1)) {
        const QDateTime end = QDateTime(day, m_time->time()).addMSecs(duration());
        if (rule.meetsOn(day) && end > QDateTime::currentDateTime()) {
            return true;
        }
    }
    return false;
}

QString ConferenceTimes::complaint()
{
    if (!takeTyped()) {
        return tr("Invalid date or time");
    }
    if (!isSeries()) {
        return hasPassed() ? tr("The start time has already passed") : QString();
    }
    const QDate first = m_date->date();
    const QDate last = m_endDate->date();
    if (last > first.addMonths(MOST_MONTHS)) {
        return tr("The maximum period of periodic conference shall not exceed 6 months");
    }
    if (last < first) {
        return tr("The End time cannot be earlier than start time");
    }
    // A new series may begin and end on one day; a whole series that is edited may not.
    if (last == first && m_subject == WholeSeries) {
        return tr("The end time cannot be equal to the start time");
    }
    if (m_rule->lacksDays()) {
        return tr("Invalid Repetition period");
    }
    return hasDay() ? QString() : tr("No day in this period matches the repetition");
}

QString ConferenceTimes::notice() const
{
    if (!isSeries() || m_rule->dayOfMonth() <= DAYS_OF_EVERY_MONTH) {
        return {};
    }
    return tr("Some months have fewer than ") + QString::number(m_rule->dayOfMonth()) + ' ' + tr("day") + '\n' +
           tr("For these months, it will be skipped.");
}

bool ConferenceTimes::isSeries() const
{
    return m_repeats->isChecked();
}

qint64 ConferenceTimes::start() const
{
    return m_now->isChecked() ? QDateTime::currentMSecsSinceEpoch() : startIn(zone());
}

qint64 ConferenceTimes::startIn(const QTimeZone& zone) const
{
    // The fields show no seconds, and can't tell the two hours apart that a change of the clocks repeats.
    const QTime time = toTheMinute(m_time->time());
    // Returns the exact given moment while the fields show it: 14:30:20 is shown as 14:30 but
    // comes back with its 20 seconds.
    const QDateTime given = startTime.toTimeZone(zone);
    if (given.date() == m_date->date() && toTheMinute(given.time()) == time) {
        return given.toMSecsSinceEpoch();
    }
    const QDateTime typed(m_date->date(), time, zone);
    // The time is compared as well, since a skipped time may come back shifted instead of invalid.
    if (typed.isValid() && typed.time() == time) {
        return typed.toMSecsSinceEpoch();
    }
    // The clocks skip that time: it counts as they went the day before.
    const int offset = zone.offsetFromUtc(QDateTime(m_date->date().addDays(-1), time, Qt::UTC));
    // If the clocks go from 2:00 at UTC+1 to 3:00 at UTC+2, a typed 2:30 becomes 1:30 UTC, which
    // is 3:30 there.
    return QDateTime(m_date->date(), time, Qt::OffsetFromUTC, offset).toMSecsSinceEpoch();
}

qint64 ConferenceTimes::duration() const
{
    // A length the fields can't show exactly survives until the user picks another: 30 hours are
    // shown as 24 but returned as 30.
    return shownDuration() == m_givenDurationAsShown ? m_givenDuration : shownDuration();
}

qint64 ConferenceTimes::shownDuration() const
{
    return m_hours->currentData().toInt() * HOUR_MS + m_minutes->currentData().toInt() * MINUTE_MS;
}

void ConferenceTimes::showDuration(qint64 length)
{
    const qint64 shown = qBound(MINUTE_MS, length > 0 ? length : HOUR_MS, MOST_HOURS * HOUR_MS);
    const int minutes = int(shown % HOUR_MS / MINUTE_MS);
    // The hours go first: their slot may add the zero row and select it, which would undo minutes
    // set earlier.
    m_hours->setCurrentIndex(int(shown / HOUR_MS));
    if (m_minutes->findData(minutes) < 0) {
        // Inserted in order: 100 minutes are 1 hour and 40 minutes, and 40 goes between 30 and 45.
        int row = 0;
        while (row < m_minutes->count() && m_minutes->itemData(row).toInt() < minutes) {
            ++row;
        }
        m_minutes->insertItem(row, QString::number(minutes) + tr("minute"), minutes);
    }
    m_minutes->setCurrentIndex(m_minutes->findData(minutes));
    m_givenDuration = length > 0 ? length : shown;
    m_givenDurationAsShown = shownDuration();
}

/// A conference lasts more than nothing, and a day at most.
void ConferenceTimes::slot_durationHourChanged()
{
    const int hours = m_hours->currentIndex();
    const bool offersZero = m_minutes->findData(0) >= 0;
    if (hours == 0 && offersZero) {
        m_minutes->removeItem(0);
    } else if (hours > 0 && !offersZero) {
        m_minutes->insertItem(0, '0' + tr("minute"), 0);
    }
    // offersZero is still the state before the change, so leaving 0 hours selects 0 minutes, while
    // going from 2 to 3 hours keeps the minutes. At 24 hours the minutes are fixed at 0.
    if (hours == MOST_HOURS || (hours > 0 && !offersZero)) {
        m_minutes->setCurrentIndex(0);
    }
    m_minutes->setEnabled(hours < MOST_HOURS);
}

void ConferenceTimes::showStart(const QDateTime& moment)
{
    const QDateTime there = moment.toTimeZone(zone());
    m_time->setTime(toTheMinute(there.time()));
    showDate(m_date, there.date(), QDateTime::currentDateTime().toTimeZone(zone()).date());
}

void ConferenceTimes::slot_timeZoneSelected()
{
    // The fields still hold the time of the previous zone, so they are read with that one: 14:00
    // at UTC+1 becomes 16:00 at UTC+3. The selected zone is remembered even if the typing is
    // invalid, and then the fields stay as they are.
    const QTimeZone before = std::exchange(m_zoneBefore, zone());
    if (takeTyped()) {
        showStart(QDateTime::fromMSecsSinceEpoch(startIn(before)));
    }
}

void ConferenceTimes::slot_startConfNow(bool now)
{
    if (now) {
        // start() would give the current time here, because the box is already checked.
        m_startBeforeNow = QDateTime::fromMSecsSinceEpoch(startIn(zone()));
    }
    showStart(now ? QDateTime::currentDateTime() : m_startBeforeNow);
    updateEnabled();
}

/// A series is planned in the computer's own zone.
void ConferenceTimes::slot_repeatToggled(bool repeats)
{
    if (repeats) {
        const bool isTyped = takeTyped();
        // Has to be read before selectOwnZone changes the zone that the fields are read in.
        const QDateTime moment = QDateTime::fromMSecsSinceEpoch(start());
        selectOwnZone();
        if (isTyped) {
            showStart(moment);
        }
    }
    m_rule->setVisible(repeats);
    updateEnabled();
}

QTimeZone ConferenceTimes::zone() const
{
    return QTimeZone(m_zone->currentData().toByteArray());
}

void ConferenceTimes::selectOwnZone()
{
    const QTimeZone system = QTimeZone::systemTimeZone();
    const QString own =
        QString::fromLatin1((system.isValid() ? system : QTimeZone(QDateTime::currentDateTime().offsetFromUtc())).id());
    // Added under its bare id when the list lacks it, so that there is a zone to select.
    if (m_zone->findData(own) < 0) {
        m_zone->addItem(own, own);
    }
    m_zone->setCurrentIndex(m_zone->findData(own));
    m_zoneBefore = zone();
}

void ConferenceTimes::updateEnabled()
{
    const bool isNow = m_now->isChecked();
    // A checked box stays enabled, so that it can be unchecked even when the SDK has started
    // running meanwhile.
    m_now->setEnabled(isNow || (!isSeries() && !WqConfCtrl::Instance()->getSdkIsRunning()));
    m_date->setEnabled(!isNow);
    m_zone->setEnabled(!isNow && !isSeries());
    slot_nowCbxClicked(isNow);
}

void ConferenceTimes::slot_nowCbxClicked(bool now)
{
    m_time->QWidget::setEnabled(!now);
    // Together with updateEnabled, which disables the now box for a series, this keeps the user
    // from checking both.
    m_repeats->setEnabled(!now);
}
