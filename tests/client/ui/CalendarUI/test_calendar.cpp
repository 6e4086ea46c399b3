/*
 * Checks the lunar calendar from its year table up to the widget that shows it. The first tests
 * ask for the names of dates and recompute the table's year lengths. The widget tests then page,
 * walk and click through a grid of day items, which are kept while their dates change. The last
 * one signs a client in and waits for its conferences to appear as dots.
 */
#include "logic/wqconfctrl.h"
#include "support/planned.h"
#include "support/signedinclient.h"
#include "ui/CalendarUI/frmlunarcalendarwidget.h"
#include "ui/CalendarUI/lunarcalendarinfo.h"
#include "ui/CalendarUI/lunarcalendarwidget.h"
#include "ui/CalendarUI/lunartables.h"

#include <bitset>
#include <QSignalSpy>

namespace {

using Item = LunarCalendarItem;

TEST(LunarCalendarInfo, namesTheDays)
{
    // The text is year, month and day, where a festival or solar term replaces the day's number.
    // The lunar year changes at the spring festival, so 1 January 2024 still belongs to 癸卯. A leap
    // month repeats the number before it, as 闰二月 in 2023. Outside the covered range only the bare
    // 年 is left.
    const std::pair<QDate, const char*> days[] = {
        {{2024, 2, 10}, "甲辰龙年正月春节"},
        {{2024, 1, 1}, "癸卯兔年冬月元旦"},
        {{2024, 1, 2}, "癸卯兔年冬月廿一"},
        {{2024, 2, 9}, "癸卯兔年腊月除夕"},
        {{2025, 1, 28}, "甲辰龙年腊月廿九"},
        {{2024, 6, 10}, "甲辰龙年五月端午节"},
        {{2023, 2, 21}, "癸卯兔年二月龙抬头"},
        {{2023, 3, 23}, "癸卯兔年闰二月龙抬头"},
        {{2023, 3, 21}, "癸卯兔年二月春分"},
        {{2023, 4, 20}, "癸卯兔年三月谷雨"},
        {{2033, 12, 22}, "癸丑牛年闰冬月初一"},
        {{2034, 1, 21}, "癸丑牛年腊月初二"},
        {{1901, 2, 18}, "年"},
        {{1901, 2, 19}, "年正月春节"},
        {{2100, 1, 1}, "年"},
    };
    const LunarCalendarInfo* info = LunarCalendarInfo::Instance();
    for (const auto& [date, text] : days) {
        EXPECT_EQ(info->getLunarYearMonthDay(date.year(), date.month(), date.day()), text);
    }
    // A date that doesn't exist is counted on from the start of the lunar month: 20 February 2023
    // is its first day, so the "30th" is its eleventh.
    EXPECT_EQ(info->getLunarDay(2023, 2, 30), "十一");
    EXPECT_EQ(info->getSolarTerms(1969, 12, 22), "");
    // 1900 is divisible by 100 but not by 400, so it is no leap year.
    EXPECT_EQ(info->getMonthDays(1900, 2), 28);
}

TEST(LunarCalendarInfo, beginsEachYearWhereTheLastEnds)
{
    QDate newYear(1901, 2, 19);
    for (const int code : YEAR_CODES) {
        // The lowest five bits hold the day and the next two the month of the lunar new year. The
        // thirteen bits above mark the months of 30 days, and anything from bit 20 on means a
        // thirteenth month. A year of twelve months with six long ones has 29 * 12 + 6 = 354 days,
        // which must lead exactly to the next entry's date.
        ASSERT_EQ(QDate(newYear.year(), code >> 5 & 3, code & 31), newYear);
        newYear = newYear.addDays(29 * (code >> 20 ? 13 : 12) + qint64(std::bitset<13>(code >> 7).count()));
    }
    EXPECT_EQ(newYear, QDate(2100, 2, 9));
}

// Where a new moon or a major term falls within minutes of midnight, a rougher astronomy is off by a day or a month.
TEST(LunarCalendarInfo, keepsThePublishedDatesThatAreCloseCalls)
{
    const std::pair<QDate, const char*> days[] = {
        {{1917, 3, 23}, "闰二月初一"}, {{1922, 6, 25}, "闰五月初一"}, {{1987, 7, 26}, "闰六月初一"},
        {{1954, 2, 3}, "正月春节"},    {{2027, 2, 6}, "正月春节"},    {{2030, 2, 3}, "正月春节"},
    };
    for (const auto& [date, text] : days) {
        EXPECT_EQ(LunarCalendarInfo::Instance()->getLunarMonthDay(date.year(), date.month(), date.day()), text);
    }
}

class Calendar : public InSession
{
protected:
    Calendar() { form.show(); }

    // The items follow each other day by day, so the distance from the first gives the position.
    // The date has to be on the current page, or the index is out of range.
    Item* dayOf(const QDate& date) const { return days.at(int(days.first()->getDate().daysTo(date))); }
    void click(const QDate& date) const { mouse(dayOf(date), QEvent::MouseButtonPress, {1, 1}); }
    // In compact mode the grid is shifted up behind its parent by rows of 25 pixels. At y = -50
    // two rows are hidden, so the first day in sight is item 14.
    QDate firstInSight() const { return days.at(-days.first()->parentWidget()->y() / 25 * 7)->getDate(); }

    frmLunarCalendarWidget form;
    LunarCalendarWidget* const calendar = form.findChild<LunarCalendarWidget*>();
    const QList<Item*> days = form.findChildren<Item*>();
};

TEST_F(Calendar, pagesThroughAllItsYearsAndNoFurther)
{
    calendar->switchView(false);
    // The 31st is chosen on purpose, as the next month has no such day.
    calendar->setDate({1901, 1, 31});
    calendar->showPreviousMonth();
    calendar->showPreviousYear();
    for (QDate first(1901, 1, 1); first.year() < 2100; first = first.addMonths(1)) {
        // Weeks begin on Sunday, but Qt counts it as 7. A month that starts on a Tuesday has its
        // first at index 2, one that starts on a Sunday at 7, so at least one day of the month
        // before is always in front.
        ASSERT_EQ(days[first.dayOfWeek()]->getDate(), first) << "a Sunday opens the second row";
        ASSERT_EQ(days[first.dayOfWeek() - 1]->getDayType(), Item::DayType_MonthPre);
        calendar->showNextMonth();
    }
    calendar->showNextYear();
    EXPECT_EQ(calendar->getDate(), QDate(2099, 12, 1));
}

TEST_F(Calendar, walksRowByRowWhileCompact)
{
    EXPECT_EQ(calendar->height(), 94);
    calendar->setDate({1990, 3, 10});
    calendar->switchView(true);
    calendar->showPreviousMonth();
    // 10 March lies in the second row of its page; the first row begins in February. The next step
    // back has to turn to the page of February.
    EXPECT_EQ(firstInSight(), QDate(1990, 2, 25));
    calendar->showPreviousMonth();
    EXPECT_EQ(firstInSight(), QDate(1990, 2, 18));
    for (int i = 0; i < 7; ++i) {
        calendar->showNextMonth();
    }
    EXPECT_EQ(firstInSight(), QDate(1990, 4, 1));
    calendar->showToday();
    // The row starts on Sunday, so today's distance from it is 0 on a Sunday and 6 on a Saturday.
    EXPECT_EQ(firstInSight().daysTo(calendar->getDate()), calendar->getDate().dayOfWeek() % 7);
    EXPECT_TRUE(dayOf(calendar->getDate())->getSelect());
}

TEST_F(Calendar, searchesARangeOfThirtyDaysAtMost)
{
    QSignalSpy searches(WqConfCtrl::Instance(), &WqConfCtrl::sig_onConfSearchInMainPanel);
    const auto midnight = [](int month, int day) { return QDate(2024, month, day).startOfDay().toMSecsSinceEpoch(); };
    calendar->switchView(false);
    calendar->setSelectionMode(LunarCalendarWidget::MultipleSelection);
    calendar->setDate({2024, 3, 1});
    click({2024, 3, 10});
    // The hover signal is sent by hand; it previews the range before the second click.
    emit dayOf({2024, 3, 12})->sig_iAmHovering(dayOf({2024, 3, 12}));
    EXPECT_EQ(dayOf({2024, 3, 11})->getSelectPos(), Item::SelectPos_middle);
    // The second click lies before the first, so the ends change places. The search reaches to the
    // midnight after the last day, which makes the 10th count in full.
    click({2024, 3, 5});
    EXPECT_EQ(dayOf({2024, 3, 10})->getSelectPos(), Item::SelectPos_end);
    EXPECT_EQ(searches.value(0), (QVariantList{midnight(3, 5), midnight(3, 11), "u-anna"}));

    click({2024, 3, 1});
    click({2024, 4, 2}); // A grey day only turns the page.
    // This day is reachable only because the click before turned the page. The range from 1 March
    // would be 46 days long and is cut to thirty, ending at midnight on the 31st.
    click({2024, 4, 15});
    EXPECT_EQ(searches.size(), 2);
    EXPECT_EQ(context.getConfSearchRange().end, midnight(3, 31));
}

TEST_F(Calendar, handsItsLookToTheDays)
{
    EXPECT_EQ(days.last()->getSelectType(), Item::SelectType_Circle);
    calendar->setSelectType(Item::SelectType_Image);
    calendar->setWeekColor(Qt::blue);
    EXPECT_EQ(days.last()->getSelectType(), Item::SelectType_Image);
    EXPECT_EQ(days.last()->getWeekColor(), QColor(Qt::blue));
    EXPECT_FALSE(days.last()->getShowLunar());
    EXPECT_FALSE(QImage(days.last()->getBgImage()).isNull());
}

TEST_F(SignedInClient, seesHisConferencesAsDotsInTheCalendar)
{
    const QList<QDate> booked{{2090, 3, 8}, {2090, 4, 8}}; // The second is the page's last day.
    for (const QDate& day : booked) {
        // At 15:00 on the last day, a search that stopped at that day's midnight would miss the
        // conference.
        planNow(service, day.toString().toStdString(), "u-anna",
                {{"startTime", QDateTime(day, {15, 0}).toMSecsSinceEpoch()}});
    }
    ASSERT_TRUE(signIn());
    LunarCalendarWidget calendar;
    calendar.setDate({2090, 3, 1});
    EXPECT_TRUE(waitFor([&] {
        QList<QDate> dotted;
        for (const Item* day : calendar.findChildren<Item*>()) {
            dotted += day->getIsMarked() ? QList<QDate>{day->getDate()} : QList<QDate>();
        }
        // The items come in order of date, so equality also shows that no other day has a dot.
        return dotted == booked;
    }));
}

} // namespace
