/*
 * Shows a month as a page of 42 day cells, either whole or through a window one row high, and lets
 * the user pick a day or a range. initDate refills the page from m_date, and changes of month end
 * there. Clicks on cells go to single or range selection, and a range in progress is redrawn from
 * the hover signal that cells emit while painting. Each refill asks WqConfCtrl for the conferences
 * of the dates on the page, and its answer sets the dots. The cells must exist before anything
 * that styles, dates or selects them.
 */
#include "ui/CalendarUI/lunarcalendarwidget.h"

#include "common/wqappcontext.h"
#include "common/wqconfigmgr.h"
#include "common/wqdatatmanager.h"
#include "logic/wqconfctrl.h"
#include "tools/wqdateconvertor.h"
#include "ui/CalendarUI/lunarcalendarinfo.h"
#include "ui/CommonUI/form.h"
#include "ui/CustomUI/wqcustomstyle.h"
#include "ui/CustomUI/wqpublicbtn.h"

#include <algorithm>
#include <QEvent>
#include <QGridLayout>
#include <QLabel>
#include <QSvgWidget>
#include <QToolButton>

namespace {

using Item = LunarCalendarItem;

// Six rows are enough for a month of 31 days after a full week of the month before: 7 + 31 = 38 of
// 42 cells.
constexpr int ROWS = 6;
constexpr int COLUMNS = 7;
constexpr int BAR_HEIGHT = 34;
// Counts both the first and the last day.
constexpr int MAX_RANGE_DAYS = 30;
// A day up to this one exists in every month.
constexpr int SHORTEST_MONTH = 28;

/// By format. Only the first are translated: the others are the Chinese calendar's own names, and the English ones.
constexpr const char* WEEK_NAMES[][COLUMNS] = {
    {QT_TRANSLATE_NOOP("QObject", "SUN"), QT_TRANSLATE_NOOP("QObject", "MON"), QT_TRANSLATE_NOOP("QObject", "TUE"),
     QT_TRANSLATE_NOOP("QObject", "WED"), QT_TRANSLATE_NOOP("QObject", "THU"), QT_TRANSLATE_NOOP("QObject", "FRI"),
     QT_TRANSLATE_NOOP("QObject", "SAT")},
    {"周日", "周一", "周二", "周三", "周四", "周五", "周六"},
    {"星期天", "星期一", "星期二", "星期三", "星期四", "星期五", "星期六"},
    {"Sun", "Mon", "Tue", "Wed", "Thu", "Fri", "Sat"},
};

QString pictureNamed(const char* name)
{
    return QString(":/Basic/QrcFile/Basic/") + name;
}

QToolButton* arrowButton(const char* name, const char* picture, const QString& meaning)
{
    auto* button = Form::named<QToolButton>(name);
    button->setFixedWidth(35);
    button->setIcon(QIcon(pictureNamed(picture)));
    button->setAccessibleName(meaning);
    return button;
}

// Year and month come from the locale separately, to put the translated word for the year between
// them. Languages other than the two Chinese ones get a form such as Mar 2024.
QString headingOf(const QDate& date)
{
    const QString language = WqConfigMgr().getAppLang();
    if (language != "1" && language != "2") {
        return QLocale(QLocale::English, QLocale::UnitedStates).toString(date, "MMM yyyy");
    }
    const QLocale chinese(QLocale::Chinese, language == "1" ? QLocale::China : QLocale::Taiwan);
    return chinese.toString(date, "yyyy") + QObject::tr("year") + chinese.toString(date, "MMM");
}

// Also false for an invalid date, whose year Qt gives as 0; callers rely on this to drop
// impossible dates.
bool isInCalendar(const QDate& date)
{
    return date.year() >= LunarCalendarInfo::FIRST_YEAR && date.year() <= LunarCalendarInfo::LAST_YEAR;
}

Item::DayType typeOf(const QDate& day, const QDate& firstOfMonth)
{
    // Comparing months without the year is enough, as a page spans just 42 days.
    if (day.month() != firstOfMonth.month()) {
        return day < firstOfMonth ? Item::DayType_MonthPre : Item::DayType_MonthNext;
    }
    // Qt counts weekdays from Monday as 1, so this takes in Saturday, 6, and Sunday, 7.
    return day.dayOfWeek() >= Qt::Saturday ? Item::DayType_WeekEnd : Item::DayType_MonthCurrent;
}

// A range of a single day has no band, only its selected cell.
Item::SelectPos placeIn(const QDate& first, const QDate& last, const QDate& day)
{
    if (first == last || day < first || day > last) {
        return Item::SelectPos_none;
    }
    return day == first ? Item::SelectPos_start : day == last ? Item::SelectPos_end : Item::SelectPos_middle;
}

qint64 midnightOf(const QDate& date)
{
    return WqDateConvertor::Instance()->getTimeStampStartOfday(date);
}

} // namespace

// The look is set while there are no cells yet, so onLookChanged skips it and initStyle hands it
// on once. The connections come before initDate, so that an answer to its request for dots can
// arrive, and switchView comes last because it looks up rows by the dates of the cells.
LunarCalendarWidget::LunarCalendarWidget(QWidget* parent)
    : LunarCalendarLook(parent)
{
    m_weekTextColor = skinColor(&ColorStyle::palette_MidLight);
    m_weekBgColor = skinColor(&ColorStyle::palette_Base);
    setShowLunar(false);
    setSelectType(SelectType_Circle);
    setWeekColor(Qt::red);
    initWidget();
    initConn();
    initStyle();
    initDate();
    switchView(true);
}

void LunarCalendarWidget::initWidget()
{
    setObjectName("lunarCalendarWidget");
    auto* line = Form::named<QFrame>("line");
    line->setFrameStyle(QFrame::HLine | QFrame::Sunken);
    line->setFixedHeight(1);
    Form::fill(this, {makeTop(), line, makeWeek(), makeBody()}, 0);
    // With a fixed vertical policy the height follows the size hint, so the calendar shrinks and
    // grows with its body.
    setSizePolicy(QSizePolicy::Preferred, QSizePolicy::Fixed);
}

QWidget* LunarCalendarWidget::makeTop()
{
    dateLbl = Form::named<QLabel>("dateLbl");
    QToolButton* previous = arrowButton("btnPrevMonth", "icon_btn_prev.png", QObject::tr("Previous month"));
    QToolButton* next = arrowButton("btnNextMonth", "icon_btn_next.png", QObject::tr("Next month"));
    auto* btnToday = new WqPublicBtn;
    btnToday->setBtnStyle(BtnStyle_Flat);
    btnToday->setText(tr("today"));
    btnSwitchView = Form::named<QSvgWidget>("btnSwitchView");
    btnSwitchView->setCursor(Qt::PointingHandCursor);
    // QSvgWidget has no clicked signal, so eventFilter watches for the mouse release.
    btnSwitchView->installEventFilter(this);
    connect(previous, &QToolButton::clicked, this, &LunarCalendarWidget::showPreviousMonth);
    connect(next, &QToolButton::clicked, this, &LunarCalendarWidget::showNextMonth);
    connect(btnToday, &WqPublicBtn::clicked, this, &LunarCalendarWidget::showToday);

    QWidget* top = Form::row({dateLbl, nullptr, previous, btnToday, next, btnSwitchView});
    top->setObjectName("widgetTop");
    top->setFixedHeight(BAR_HEIGHT);
    top->layout()->setContentsMargins(0, 0, 0, 9);
    return top;
}

QWidget* LunarCalendarWidget::makeWeek()
{
    QWidget* week = Form::row({}, 0);
    week->setObjectName("widgetWeek");
    week->setFixedHeight(BAR_HEIGHT);
    for (int column = 0; column < COLUMNS; ++column) {
        auto* label = new QLabel;
        label->setAlignment(Qt::AlignCenter);
        label->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Preferred); // As wide as its days.
        week->layout()->addWidget(label);
        labWeeks.append(label);
    }
    // Needs the seven labels to be in labWeeks already.
    showWeekNames();
    return week;
}

// The grid lies in a child that no layout manages, and the panel around it works as a window:
// showRow slides the child up and down, and the panel clips what lies outside. Index 9 goes to row
// 1, column 2.
QWidget* LunarCalendarWidget::makeBody()
{
    _widgetBodyPanel = Form::named<QWidget>("_widgetBodyPanel");
    widgetBody = new QWidget(_widgetBodyPanel);
    widgetBody->setObjectName("widgetBody");
    auto* grid = new QGridLayout(widgetBody);
    grid->setContentsMargins({});
    grid->setSpacing(0);
    for (int index = 0; index < ROWS * COLUMNS; ++index) {
        dayItems.append(new Item);
        grid->addWidget(dayItems.last(), index / COLUMNS, index % COLUMNS);
    }
    widgetBody->setFixedHeight(ROWS * rowHeight());
    _widgetBodyPanel->setMinimumWidth(grid->minimumSize().width());
    _widgetBodyPanel->installEventFilter(this);
    return _widgetBodyPanel;
}

void LunarCalendarWidget::initConn()
{
    using Self = LunarCalendarWidget;
    for (const Item* item : qAsConst(dayItems)) {
        connect(item, &Item::clicked, this, &Self::calendarItemclicked);
        connect(item, &Item::sig_iAmHovering, this, &Self::slt_iAmHovering);
    }
    const auto* conferences = WqConfCtrl::Instance();
    connect(conferences, &WqConfCtrl::sig_onConfCalendarPreview, this, &Self::slot_onConfCalendarPreview);
    connect(conferences, &WqConfCtrl::sig_setDateMarked, this, &Self::slot_setDateMarked);
    connect(conferences, &WqConfCtrl::sig_updateCalendarPreview, this, &Self::slot_updateCalendarPreview);
}

// Replaces the whole style sheet. The rules are appended after arg has run, so a percent sign in a
// property value isn't taken for a placeholder.
void LunarCalendarWidget::initStyle()
{
    setStyleSheet(QString("QToolButton{padding:0px;background:none;border:none;border-radius:5px;}"
                          "QToolButton:hover{background:%1;color:#FFFFFF;}")
                      .arg(WqCustomStyle::instance()->getColorStyle().palette_Button) +
                  rulesFor(Item::staticMetaObject.className()));
}

// Setters also run before makeBody, when there are no cells to hand anything to.
void LunarCalendarWidget::onLookChanged()
{
    if (!dayItems.isEmpty()) {
        initStyle();
    }
}

bool LunarCalendarWidget::eventFilter(QObject* watched, QEvent* event)
{
    if (watched == btnSwitchView && event->type() == QEvent::MouseButtonRelease) {
        switchView(!m_isCompact);
        return true;
    }
    // No layout sets the width of the body, so it has to follow the panel here.
    if (watched == _widgetBodyPanel && event->type() == QEvent::Resize) {
        widgetBody->setFixedWidth(_widgetBodyPanel->width());
        return true;
    }
    return QWidget::eventFilter(watched, event);
}

void LunarCalendarWidget::setWeekNameFormat(WeekNameFormat format)
{
    m_weekNameFormat = format;
    if (format >= WeekNameFormat_Short && format <= WeekNameFormat_En) {
        showWeekNames();
    }
}

void LunarCalendarWidget::showWeekNames()
{
    for (int column = 0; column < COLUMNS; ++column) {
        const char* name = WEEK_NAMES[m_weekNameFormat][column];
        labWeeks[column]->setText(m_weekNameFormat == WeekNameFormat_Short ? QObject::tr(name) : name);
    }
}

// The page.

void LunarCalendarWidget::initDate()
{
    const LunarCalendarInfo* info = LunarCalendarInfo::Instance();
    const QDate first(m_date.year(), m_date.month(), 1);
    const int weekday = info->getFirstDayOfWeek(first.year(), first.month());
    QDate day = first.addDays(weekday == 0 ? -COLUMNS : -weekday);
    for (Item* item : qAsConst(dayItems)) {
        item->setDate(day, info->getLunarDay(day.year(), day.month(), day.day()), typeOf(day, first));
        day = day.addDays(1);
    }
    dateLbl->setText(headingOf(m_date));
    // Also emits clicked and selectionChanged, so listeners hear of a new page as they do of a
    // click.
    dayChanged(m_date);
    // While a range is being picked, m_date must not look like one of its ends.
    if (m_isPicking) {
        clearSelection();
    }
    // Dots belong to cells and not to dates, so a new page has to ask for them again.
    slot_updateCalendarPreview();
}

void LunarCalendarWidget::setDate(const QDate& date)
{
    if (date != m_date && isInCalendar(date)) {
        m_date = date;
        initDate();
    }
}

// A day after the 28th becomes the 1st, so 31 January leads to 1 February and not to a date that
// doesn't exist. An impossible month or year is ignored.
void LunarCalendarWidget::dateChanged(int year, int month, int day)
{
    if (const QDate date(year, month, day <= SHORTEST_MONTH ? day : 1); isInCalendar(date)) {
        m_date = date;
        initDate();
    }
}

// Expects a number followed by one character, which is cut off: 2024年 gives 2024. Text without a
// number gives 0, which dateChanged ignores.
void LunarCalendarWidget::yearChanged(const QString& text)
{
    dateChanged(text.left(text.size() - 1).toInt(), m_date.month(), m_date.day());
}

void LunarCalendarWidget::monthChanged(const QString& text)
{
    dateChanged(m_date.year(), text.left(text.size() - 1).toInt(), m_date.day());
}

// The range and the picking state are dropped before initDate, which would otherwise clear the
// selection of today. switchView then slides the compact view to today's row.
void LunarCalendarWidget::showToday()
{
    m_rangeStart = m_rangeEnd = {};
    m_isPicking = false;
    clearSelection();
    m_date = QDate::currentDate();
    initDate();
    switchView(m_isCompact);
}

// Moves by a month in the full view and by a row in the compact one, which turns the month when
// the next row has no day of it. The position of the body tells the current row: at row 2 its y is
// minus two row heights.
void LunarCalendarWidget::step(int direction)
{
    if (!m_isCompact) {
        turnMonth(direction);
        return;
    }
    const int neighbour = -widgetBody->y() / rowHeight() + direction;
    if (isCurRowVaild(neighbour)) {
        showRow(neighbour);
    } else if (turnMonth(direction)) {
        const int edge = direction > 0 ? 0 : ROWS - 1;
        // The outermost row may lie wholly in another month: the top one when the month starts on
        // a Sunday, the bottom one when it ends early. The row next to it always has days of the
        // month, so one step inwards is enough.
        showRow(isCurRowVaild(edge) ? edge : edge + direction);
    }
}

// False at the ends of the calendar, where nothing changes. addMonths serves only to find year and
// month; the old day goes to dateChanged, so 31 March leads to 1 April and not to 30 April.
bool LunarCalendarWidget::turnMonth(int direction)
{
    const QDate month = m_date.addMonths(direction);
    if (!isInCalendar(month)) {
        return false;
    }
    dateChanged(month.year(), month.month(), m_date.day());
    // initDate has selected m_date. A finished range takes its place, or else today, if it is on
    // the page.
    clearSelection();
    if (m_rangeEnd.isValid()) {
        slt_renderDateRange(m_rangeStart, m_rangeEnd);
    } else {
        selectOnly(QDate::currentDate());
    }
    return true;
}

// The compact view.

void LunarCalendarWidget::switchView(bool compact)
{
    m_isCompact = compact;
    btnSwitchView->load(pictureNamed(compact ? "treeopen.svg" : "treeclose_up.svg"));
    btnSwitchView->setFixedSize(12, 12);
    _widgetBodyPanel->setFixedHeight(compact ? rowHeight() : widgetBody->height());
    const int rangeRow = rowOf(m_rangeStart);
    // The compact view prefers the row where the range starts, if that is below the top one, then
    // today's row, then the top.
    showRow(!compact ? 0 : rangeRow > 0 ? rangeRow : qMax(0, rowOf(QDate::currentDate())));
}

bool LunarCalendarWidget::isCurRowVaild(int row) const
{
    if (row < 0 || row >= ROWS) {
        return false;
    }
    const auto first = dayItems.begin() + row * COLUMNS;
    return std::any_of(first, first + COLUMNS, [](const Item* item) { return item->isOfShownMonth(); });
}

// Gives -1 for a date off the page. If the page starts on 25 February 2024, 13 March is 17 days on
// and so in row 2. The check for validity matters: daysTo gives 0 for an invalid date, which would
// pass for the top row.
int LunarCalendarWidget::rowOf(const QDate& date) const
{
    const qint64 index = dayItems.first()->getDate().daysTo(date);
    return date.isValid() && index >= 0 && index < dayItems.size() ? int(index / COLUMNS) : -1;
}

void LunarCalendarWidget::showRow(int row)
{
    widgetBody->move(0, -row * rowHeight());
}

// Selecting.

void LunarCalendarWidget::clearSelection()
{
    for (Item* item : qAsConst(dayItems)) {
        item->setSelectPos(Item::SelectPos_none);
        item->setSelect(false);
    }
}

// Leaves the range band alone; clearSelection is what removes it.
void LunarCalendarWidget::selectOnly(const QDate& date)
{
    for (Item* item : qAsConst(dayItems)) {
        item->setSelect(item->getDate() == date);
    }
}

void LunarCalendarWidget::dayChanged(const QDate& date)
{
    selectOnly(date);
    emit clicked(date);
    emit selectionChanged(date);
}

void LunarCalendarWidget::calendarItemclicked(const QDate& date, Item::DayType dayType)
{
    if (m_selectionMode == SingleSelection) {
        singleSelectDate(date, dayType);
    } else if (m_selectionMode == MultipleSelection) {
        multipleSelectDate(date, dayType);
    }
}

// A day of a neighbouring month only moves the view and isn't selected. The result is true even at
// the end of the calendar, where the view stays.
bool LunarCalendarWidget::turnTo(Item::DayType dayType)
{
    if (dayType != Item::DayType_MonthPre && dayType != Item::DayType_MonthNext) {
        return false;
    }
    step(dayType == Item::DayType_MonthPre ? -1 : 1);
    return true;
}

void LunarCalendarWidget::singleSelectDate(const QDate& date, Item::DayType dayType)
{
    if (!turnTo(dayType)) {
        // The day is in the shown month, so the page needs no refill.
        m_date = date;
        dayChanged(date);
    }
}

/// A range that would be too long runs forwards from its first click.
QDate LunarCalendarWidget::cappedEnd(const QDate& end) const
{
    // From 1 March, 30 March is 29 days on and stays, while 31 March becomes 30 March. Hovering
    // uses the same cap, so the preview matches what a click would give.
    return qAbs(m_rangeStart.daysTo(end)) < MAX_RANGE_DAYS ? end : m_rangeStart.addDays(MAX_RANGE_DAYS - 1);
}

// The first click starts a range and the second ends it. The first draws nothing by itself: the
// press has asked for a repaint, during which the cell under the pointer reports itself and
// slt_iAmHovering draws the range.
void LunarCalendarWidget::multipleSelectDate(const QDate& date, Item::DayType dayType)
{
    if (turnTo(dayType)) {
        return;
    }
    m_isPicking = !m_isPicking;
    if (m_isPicking) {
        m_rangeStart = date;
        m_rangeEnd = {};
        return;
    }
    m_rangeEnd = cappedEnd(date);
    // The second click may lie before the first; from here on the start is the earlier day.
    if (m_rangeEnd < m_rangeStart) {
        std::swap(m_rangeStart, m_rangeEnd);
    }
    slt_renderDateRange(m_rangeStart, m_rangeEnd);
    emit sig_intervalSelected(m_rangeStart, m_rangeEnd);
    if (WqAppContext* context = appContext()) {
        // The end is the midnight after the last day, so 3 to 5 March runs from midnight of the
        // 3rd to midnight of the 6th.
        context->setConfSearchRange({midnightOf(m_rangeStart), midnightOf(m_rangeEnd.addDays(1))});
    }
}

void LunarCalendarWidget::slt_iAmHovering(const Item* item)
{
    if (item && m_selectionMode == MultipleSelection && m_isPicking) {
        slt_renderDateRange(m_rangeStart, cappedEnd(item->getDate()));
    }
}

/// Sets each day once: clearing them first would have the day under the pointer paint, and call this, without end.
void LunarCalendarWidget::slt_renderDateRange(const QDate& startDate, const QDate& endDate)
{
    if (!startDate.isValid() || !endDate.isValid()) {
        return;
    }
    // Hovering may pass an end before the start. Ordering copies here leaves m_rangeStart at the
    // first click until the range is finished.
    const auto [first, last] = std::minmax(startDate, endDate);
    for (Item* item : qAsConst(dayItems)) {
        item->setSelect(item->getDate() == first || item->getDate() == last);
        item->setSelectPos(placeIn(first, last, item->getDate()));
    }
}

// The dots.

void LunarCalendarWidget::slot_updateCalendarPreview()
{
    if (const WqAppContext* context = appContext()) {
        // The span covers the whole page with its days of neighbouring months, and ends one unit
        // before the midnight after the last cell. The answer comes back to
        // slot_onConfCalendarPreview.
        emit WqConfCtrl::Instance()->sig_confCalendarPreview(midnightOf(dayItems.first()->getDate()),
                                                             midnightOf(dayItems.last()->getDate().addDays(1)) - 1,
                                                             context->currentUserID());
    }
}

// The keys are the midnights of days as decimal text. A day without a key loses its dot, so the
// answer replaces the dots of the whole page.
void LunarCalendarWidget::slot_onConfCalendarPreview(const QMap<QString, WqConferenceList>& previewData)
{
    for (Item* item : qAsConst(dayItems)) {
        item->setIsMarked(previewData.contains(QString::number(midnightOf(item->getDate()))));
    }
}

// Changes one day without a new request; a date that isn't on the page is ignored.
void LunarCalendarWidget::slot_setDateMarked(const QDate& date, bool mark)
{
    for (Item* item : qAsConst(dayItems)) {
        if (item->getDate() == date) {
            item->setIsMarked(mark);
        }
    }
}
