/*
 * Tests a date or time field that accepts loosely typed text and puts it into its own format when
 * left with Tab. Each text is typed after entering by Tab, click and double click, and must
 * replace what stood there; a refused text stays as typed. A second test steps parts of a date
 * with the Up key.
 */
#include "common/constants.h"
#include "support/widgets.h"
#include "ui/CustomUI/typededit.h"

#include <QTest>

namespace {

/// The ways in which one comes to type over what stands there.
void enter(QAbstractSpinBox& field, int way)
{
    auto* text = field.findChild<QLineEdit*>();
    const QPoint inside(20, text->height() / 2);
    field.clearFocus();
    if (way == 0) {
        field.setFocus(Qt::TabFocusReason);
        return;
    }
    QTest::mouseClick(text, Qt::LeftButton, {}, inside);
    if (way == 2) {
        QTest::mouseDClick(text, Qt::LeftButton, {}, inside);
    }
}

void type(QWidget& field, const QString& text)
{
    // Only the text is set, with no key code, so characters such as 年 or full-width digits arrive
    // too.
    for (const QChar typed : text) {
        QKeyEvent press(QEvent::KeyPress, 0, {}, typed);
        QApplication::sendEvent(&field, &press);
    }
}

template<class Field>
void expectTyped(Field& field, const char* typed, const QString& taken)
{
    // The field is not reset between the ways, so each must also replace what the last one left,
    // even refused text. An empty taken means refusal.
    for (int way = 0; way < 3; ++way) {
        enter(field, way);
        type(field, typed);
        EXPECT_EQ(field.hasAcceptableInput(), !taken.isEmpty()) << typed;
        QTest::keyClick(&field, Qt::Key_Tab);
        EXPECT_EQ(field.text(), taken.isEmpty() ? typed : taken) << "way " << way;
    }
}

} // namespace

TEST(TypedEdit, takesAWholeDateOrTimeAsItIsTyped)
{
    QWidget window;
    auto* date = new TypedEdit<QDateEdit>;
    auto* time = new TypedEdit<QTimeEdit>;
    date->setParent(&window);
    time->setParent(&window);
    date->setDisplayFormat(DATE_FORMAT);
    time->setDisplayFormat("hh:mm");
    time->move(0, 50);
    // This makes 2026-02-28 a real date that is still refused.
    date->setMinimumDate({2026, 3, 1});
    window.show();
    QApplication::setActiveWindow(&window);

    const std::pair<const char*, const char*> dates[] = {
        {"2027-02-04", "2027-02-04"}, {"20281231", "2028-12-31"},
        {"2027/2/4", "2027-02-04"},   {"2028年2月29日", "2028-02-29"},
        {"2027-02-30", ""},           {"2026-02-28", ""},
        {"02/04/2027", ""},
    };
    for (const auto& [typed, taken] : dates) {
        date->setDate({2026, 12, 31});
        expectTyped(*date, typed, taken);
    }
    // Without a colon the last two of three or four digits are minutes, so 905 gives 09:05, while
    // a lone 8 is an hour.
    const std::pair<const char*, const char*> times[] = {
        {"16:45", "16:45"},      {"1530", "15:30"},  {"905", "09:05"}, {"8", "08:00"},
        {"１６：４５", "16:45"}, {"۱۶:۴۵", "16:45"}, {"24:00", ""},    {"4:45 pm", ""},
    };
    for (const auto& [typed, taken] : times) {
        time->setTime({10, 0});
        expectTyped(*time, typed, taken);
    }
}

TEST(TypedEdit, stepsThePartUnderTheCursor)
{
    TypedEdit<QDateEdit> date;
    date.setDisplayFormat(DATE_FORMAT);
    date.setDate({2028, 2, 29});
    date.show();
    QApplication::setActiveWindow(&date);
    press(&date, Qt::Key_Home);
    press(&date, Qt::Key_Up);
    // 29 February does not exist in 2029, so the year step falls back to the 28th.
    EXPECT_EQ(date.date(), QDate(2029, 2, 28));
    press(&date, Qt::Key_End);
    // With the cursor at the end, in the day, Up carries from 28 February into March rather than
    // wrapping.
    press(&date, Qt::Key_Up);
    EXPECT_EQ(date.date(), QDate(2029, 3, 1));
    enter(date, 0);
    press(&date, Qt::Key_Up);
    EXPECT_EQ(date.date(), QDate(2029, 3, 2));
}
