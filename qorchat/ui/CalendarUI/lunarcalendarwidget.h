#pragma once

#include "dataDef/wqconference.h"
#include "ui/CalendarUI/lunarcalendaritem.h"

class QLabel;
class QSvgWidget;

/// A month in six rows of seven days, Sunday first, or one of these rows. A click selects a day, or two clicks a range.
/// Days on which the user has conferences carry a dot.
class LunarCalendarWidget : public LunarCalendarLook
{
    Q_OBJECT
    Q_PROPERTY(CalendarStyle calendarStyle READ getCalendarStyle WRITE setCalendarStyle)
    Q_PROPERTY(WeekNameFormat weekNameFormat READ getWeekNameFormat WRITE setWeekNameFormat)
    Q_PROPERTY(QDate date READ getDate WRITE setDate)
    Q_PROPERTY(QColor weekTextColor READ getWeekTextColor WRITE setWeekTextColor)
    Q_PROPERTY(QColor weekBgColor READ getWeekBgColor WRITE setWeekBgColor)
    Q_PROPERTY(SelectPos selectPos READ getSelectPos WRITE setSelectPos)
    Q_PROPERTY(SelectionMode selectionMode READ getSelectionMode WRITE setSelectionMode)

public:
    enum CalendarStyle { CalendarStyle_Red };
    Q_ENUM(CalendarStyle)
    enum WeekNameFormat : int { WeekNameFormat_Short, WeekNameFormat_Normal, WeekNameFormat_Long, WeekNameFormat_En };
    Q_ENUM(WeekNameFormat)
    enum SelectPos { SelectPos_start, SelectPos_middle, SelectPos_end };
    Q_ENUM(SelectPos)
    enum SelectionMode { NoSelection, SingleSelection, MultipleSelection };
    Q_ENUM(SelectionMode)

    /// Opens with the row of today.
    explicit LunarCalendarWidget(QWidget* parent = nullptr);

    CalendarStyle getCalendarStyle() const { return m_calendarStyle; }
    WeekNameFormat getWeekNameFormat() const { return m_weekNameFormat; }
    QDate getDate() const { return m_date; }
    QColor getWeekTextColor() const { return m_weekTextColor; }
    QColor getWeekBgColor() const { return m_weekBgColor; }
    SelectPos getSelectPos() const { return m_selectPos; }
    SelectionMode getSelectionMode() const { return m_selectionMode; }

    /// Compact shows one row.
    void switchView(bool compact);
    void clearSelection();
    /// Whether the row holds a day of the month that is shown.
    bool isCurRowVaild(int row) const;

    bool eventFilter(QObject* watched, QEvent* event) override;

public slots:
    // None of these leaves the years that the lunar calendar knows.
    void showPreviousYear() { dateChanged(m_date.year() - 1, m_date.month(), m_date.day()); }
    void showNextYear() { dateChanged(m_date.year() + 1, m_date.month(), m_date.day()); }
    /// In the compact view these two go row by row.
    void showPreviousMonth() { step(-1); }
    void showNextMonth() { step(1); }
    void showToday();

    void setCalendarStyle(CalendarStyle style) { m_calendarStyle = style; }
    void setWeekNameFormat(WeekNameFormat format);
    void setDate(const QDate& date);
    void setWeekTextColor(const QColor& color) { change(m_weekTextColor, color); }
    void setWeekBgColor(const QColor& color) { change(m_weekBgColor, color); }
    void setSelectPos(SelectPos selectPos) { m_selectPos = selectPos; }
    void setSelectionMode(SelectionMode mode) { m_selectionMode = mode; }

    /// Asks the service which days of the page have conferences.
    void slot_updateCalendarPreview();
    void slot_setDateMarked(const QDate& date, bool mark);

signals:
    void clicked(QDate date);
    void selectionChanged(QDate date);
    /// Both days belong to it.
    void sig_intervalSelected(QDate startDate, QDate endDate);

private slots:
    void initWidget();
    void initConn();
    void initStyle();
    void initDate();
    /// These two take a number with its unit, as "2024年".
    void yearChanged(const QString& text);
    void monthChanged(const QString& text);
    void dayChanged(const QDate& date);
    /// A day that not every month has becomes the first.
    void dateChanged(int year, int month, int day);
    void calendarItemclicked(const QDate& date, LunarCalendarItem::DayType dayType);
    void singleSelectDate(const QDate& date, LunarCalendarItem::DayType dayType);
    void multipleSelectDate(const QDate& date, LunarCalendarItem::DayType dayType);
    void slt_iAmHovering(const LunarCalendarItem* item);
    void slt_renderDateRange(const QDate& startDate, const QDate& endDate);
    void slot_onConfCalendarPreview(const QMap<QString, WqConferenceList>& previewData);

private:
    void onLookChanged() override;
    QWidget* makeTop();
    QWidget* makeWeek();
    QWidget* makeBody();
    void showWeekNames();

    void step(int direction);
    /// False at the end of the calendar.
    bool turnMonth(int direction);
    /// Whether the day belongs to a neighbouring month, to which the calendar has then turned.
    bool turnTo(LunarCalendarItem::DayType dayType);
    void selectOnly(const QDate& date);
    QDate cappedEnd(const QDate& end) const;
    /// -1 for a day that isn't on the page.
    int rowOf(const QDate& date) const;
    int rowHeight() const { return dayItems.first()->minimumSizeHint().height(); }
    void showRow(int row);

    CalendarStyle m_calendarStyle = CalendarStyle_Red;
    WeekNameFormat m_weekNameFormat = WeekNameFormat_Short;
    QDate m_date = QDate::currentDate();
    QColor m_weekTextColor;
    QColor m_weekBgColor;
    SelectPos m_selectPos = SelectPos_start;
    SelectionMode m_selectionMode = SingleSelection;

    bool m_isCompact = false;
    /// The first day of a range has been clicked, and the second not.
    bool m_isPicking = false;
    QDate m_rangeStart;
    QDate m_rangeEnd;

    QLabel* dateLbl = nullptr;
    QSvgWidget* btnSwitchView = nullptr;
    QList<QLabel*> labWeeks;
    QList<LunarCalendarItem*> dayItems;
    QWidget* _widgetBodyPanel = nullptr; ///< Lets all of the body be seen, or one row.
    QWidget* widgetBody = nullptr;
};
