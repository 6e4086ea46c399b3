/*
 * Checks where keyboard focus goes when the focused widget is hidden or its page in a stack
 * changes, and what the second half of a double click does when the first click has changed the
 * window under the pointer. The focus test takes one stack through a chain of steps, each building
 * on the focus that the step before left, so its steps can't be reordered. The double-click tests
 * send the later events straight to the widget beneath, without the press that would normally come
 * first.
 */
#include "support/waiting.h"
#include "support/widgets.h"
#include "ui/CustomUI/wqslider.h"
#include "ui/MeetingUI/watermarkwgt.h"

#include <array>
#include <gtest/gtest.h>
#include <QLineEdit>
#include <QPushButton>
#include <QSignalSpy>
#include <QStackedWidget>
#include <QTest>
#include <QVBoxLayout>

namespace {

/// A field above a button.
struct Page : QWidget
{
    Page()
    {
        // The member initialisers have run by now, so both widgets exist. Adding them to the
        // layout makes the page their parent, and it deletes them.
        auto* const column = new QVBoxLayout(this);
        column->addWidget(field);
        column->addWidget(button);
    }

    QLineEdit* const field = new QLineEdit;
    QPushButton* const button = new QPushButton;
};

TEST(Focus, ofWhatIsHiddenPassesToNoButton)
{
    QStackedWidget pages;
    std::array<Page*, 3> page;
    for (Page*& each : page) {
        pages.addWidget(each = new Page);
    }
    pages.show();
    const auto focused = [&] { return pages.focusWidget(); };

    page[0]->field->setFocus();
    pages.hide();
    pages.show();
    EXPECT_EQ(focused(), page[0]->field); // Which only went with its window.
    pages.activateWindow();
    // Activation comes asynchronously from the window system, so the steps on real focus have to
    // wait for it.
    ASSERT_TRUE(waitFor([&] { return pages.isActiveWindow(); }));
    page[0]->field->hide();
    EXPECT_EQ(focused(), page[0]);
    QTest::keyClick(&pages, Qt::Key_Tab);
    EXPECT_EQ(focused(), page[0]->button);

    page[1]->field->hide();
    pages.setCurrentIndex(1);
    EXPECT_EQ(focused(), page[1]);
    pages.setCurrentIndex(0); // Where the button had it.
    EXPECT_EQ(focused(), page[0]);
    pages.setCurrentIndex(2);
    EXPECT_EQ(focused(), page[2]->field);

    // This policy lacks Qt::ClickFocus. Such a field doesn't get the focus back when its page
    // returns, although it had it before.
    page[2]->field->setFocusPolicy(Qt::TabFocus); // As a link has it.
    pages.setCurrentIndex(0);
    pages.setCurrentIndex(2);
    EXPECT_EQ(focused(), page[2]);

    QWidget dialog;
    dialog.show();
    dialog.activateWindow();
    ASSERT_TRUE(waitFor([&] { return dialog.isActiveWindow(); }));
    // The stack is now in an inactive window, and the field of this page is still hidden from
    // above, so the page itself must get the focus.
    pages.setCurrentIndex(1); // What the dialog was for.
    EXPECT_EQ(focused(), page[1]);
}

TEST(DoubleClick, onAWindowThatClosesPressesNothingBeneath)
{
    WqSlider beneath; // It follows each event of a click.
    beneath.show();
    const auto clickAgain = [&] {
        for (const auto type : {QEvent::MouseButtonDblClick, QEvent::MouseMove, QEvent::MouseButtonRelease}) {
            mouse(&beneath, type, {9, 9});
        }
    };
    for (const Qt::WindowType type : {Qt::Window, Qt::Popup}) { // A notice, and a menu.
        {
            // The inner scope destroys this window before the rest of the double click reaches the
            // slider.
            QPushButton above;
            above.setWindowFlags(type);
            above.show();
            QTest::mouseClick(&above, Qt::LeftButton);
        }
        clickAgain();
        EXPECT_EQ(beneath.value(), beneath.minimum());
    }
    // The counter-check: once the slider itself has had the first click, the same events must move
    // it.
    QTest::mouseClick(&beneath, Qt::LeftButton);
    beneath.setValue(beneath.minimum());
    clickAgain();
    EXPECT_GT(beneath.value(), beneath.minimum());
}

TEST(DoubleClick, onAButtonThatOpensAFieldLeavesAllOfItSelected)
{
    QWidget page;
    QPushButton rename(&page);
    QLineEdit name("Harbour redesign", &page);
    name.hide();
    QObject::connect(&rename, &QPushButton::clicked, [&] {
        name.show();
        name.selectAll();
    });
    page.show();
    QTest::mouseClick(&rename, Qt::LeftButton);
    mouse(&name, QEvent::MouseButtonDblClick, {9, 9});
    EXPECT_EQ(name.selectedText(), name.text());
    // Here the field gets the first click itself, so the double click selects a word as usual.
    QTest::mouseClick(&name, Qt::LeftButton);
    mouse(&name, QEvent::MouseButtonDblClick, {9, 9});
    EXPECT_EQ(name.selectedText(), "Harbour");
}

TEST(DoubleClick, onANoticeAboveTheVideoLeavesThatAsItIs)
{
    QWidget meeting;
    WaterMarkWgt video(&meeting);
    QPushButton letIn(&meeting);
    meeting.show();
    const QSignalSpy switches(&video, &WaterMarkWgt::sig_mouseDoubleClick);
    // The first and third rounds count, the second doesn't, which makes 2. The third also shows
    // that a click on the button has no lasting effect.
    for (QWidget* const first : std::initializer_list<QWidget*>{&video, &letIn, &video}) {
        QTest::mouseClick(first, Qt::LeftButton);
        mouse(&video, QEvent::MouseButtonDblClick, {9, 9});
    }
    EXPECT_EQ(switches.size(), 2);
}

} // namespace
