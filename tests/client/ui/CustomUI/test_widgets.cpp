/*
 * Sends mouse and key events to a slider, a menu and a frameless window, calls buttons, a line
 * edit and a title bar directly, and checks the value, text or geometry that results, straight
 * after and without waiting. FramelessWindow pairs a window with its MoveAndResizeImp and puts the
 * window back after each drag, so that drags can be compared with one starting rectangle.
 */
#include "support/widgets.h"
#include "ui/CustomUI/moveandresizeimp.h"
#include "ui/CustomUI/moveandresizewidget.h"
#include "ui/CustomUI/wqiconbtn.h"
#include "ui/CustomUI/wqinputlineedit.h"
#include "ui/CustomUI/wqpopupmenu.h"
#include "ui/CustomUI/wqslider.h"
#include "ui/CustomUI/wqtitlebar.h"

#include <QPushButton>

namespace {

TEST(Buttons, anUnknownKindKeepsThePicture)
{
    WqIconBtn button;
    button.setBtnType(IconBtn_Dial_Num9);
    EXPECT_EQ(button.property("Type"), "Dial_Num9");
    for (const int unknown : {-1, 14, 99, 113, 501, 600}) {
        button.setBtnType(static_cast<WqIconBtnType>(unknown));
        EXPECT_EQ(button.property("Type"), "Dial_Num9") << unknown;
    }
}

TEST(LineEdit, keepsOneLine)
{
    WqInputLineEdit edit;
    // The pair \r\n becomes one space, not two, and the break at the end vanishes.
    edit.setText("a\r\nb\tc\n");
    EXPECT_EQ(edit.text(), "a b c");
    edit.setCursorPosition(1);
    edit.insert("x");
    EXPECT_EQ(edit.text(), "ax b c");
    // An insertion must not throw the cursor to the end: from 1, one letter takes it to 2.
    EXPECT_EQ(edit.cursorPosition(), 2);
}

TEST(Slider, jumpsToTheMouse)
{
    WqSlider slider;
    slider.setOrientation(Qt::Horizontal);
    slider.setRange(0, 100);
    slider.resize(200, 20);
    mouse(&slider, QEvent::MouseButtonPress, {50, 10}, Qt::RightButton);
    EXPECT_EQ(slider.value(), 0);
    mouse(&slider, QEvent::MouseButtonPress, {50, 10});
    // Position 50 of 200 pixels on a range of 0 to 100 is 50 / 200 * 100 = 25; the release at 100
    // then gives 50.
    EXPECT_EQ(slider.value(), 25);
    mouse(&slider, QEvent::MouseButtonRelease, {100, 10});
    mouse(&slider, QEvent::MouseMove, {10, 10}, Qt::NoButton); // On its way to something else.
    EXPECT_EQ(slider.value(), 50);
    slider.setEnabled(false);
    mouse(&slider, QEvent::MouseButtonPress, {10, 10});
    EXPECT_EQ(slider.value(), 50);

    WqSlider upright;
    upright.setRange(0, 10);
    upright.resize(20, 100);
    // Upright, the top is the highest value, so y = 0 gives 10.
    mouse(&upright, QEvent::MouseButtonPress, {10, 0});
    EXPECT_EQ(upright.value(), 10);
}

TEST(Menu, staysOpenWhenAsked)
{
    for (const bool autoClose : {true, false}) {
        WqPopUpMenu menu;
        menu.setMenuType(NoArrow);
        menu.setMenuType(static_cast<WqMenuType>(4));
        EXPECT_EQ(menu.property("Type"), "NoArrow");
        menu.setAutoClose(autoClose);
        int chosen = 0;
        QAction* entry = menu.addAction("Mute", [&] { ++chosen; });
        QAction* checkable = menu.addAction("Top");
        checkable->setCheckable(true);
        menu.popup({});
        EXPECT_FALSE(entry->icon().isNull());
        EXPECT_TRUE(checkable->icon().isNull());

        const QPoint at = menu.actionGeometry(entry).center();
        // QMenu triggers an entry on release after a press on it, so the whole sequence is sent.
        mouse(&menu, QEvent::MouseMove, at);
        mouse(&menu, QEvent::MouseButtonPress, at);
        mouse(&menu, QEvent::MouseButtonRelease, at);
        EXPECT_EQ(chosen, 1);
        EXPECT_EQ(menu.isVisible(), !autoClose);
    }
}

TEST(TitleBar, showsItsButtonsAndTellsOfThem)
{
    const auto shown = [](WqTitleBar& bar) {
        QStringList names;
        for (QPushButton* button : bar.findChildren<QPushButton*>()) {
            // The bar itself is never shown, which would make isVisible() false for its buttons.
            if (!button->isHidden()) {
                names << button->objectName();
            }
        }
        return names;
    };
    WqTitleBar bar;
    EXPECT_EQ(shown(bar), QStringList());
    EXPECT_EQ(bar.maximumHeight(), 0);
    bar.setShowType(WqTitleBar::TitleButton_MinMaxClose);
    EXPECT_EQ(bar.maximumHeight(), 0);
    bar.setHeight(40);

    QStringList told;
    QObject::connect(&bar, &WqTitleBar::sig_maxBtn_clicked, [&] { told << "max"; });
    QObject::connect(&bar, &WqTitleBar::sig_norBtn_clicked, [&] { told << "nor"; });
    // The slots here only take notes, so it is the bar itself that swaps maxMacBtn for norMacBtn
    // and hides minMacBtn meanwhile.
    bar.findChild<QPushButton*>("maxMacBtn")->click();
    EXPECT_EQ(shown(bar), (QStringList{"closeMacBtn", "norMacBtn"}));
    bar.findChild<QPushButton*>("norMacBtn")->click();
    EXPECT_EQ(shown(bar), (QStringList{"closeMacBtn", "minMacBtn", "maxMacBtn"}));
    EXPECT_EQ(told, (QStringList{"max", "nor"}));
    EXPECT_EQ(bar.maximumHeight(), 40) << "a bar in use keeps its height";
}

class FramelessWindow : public testing::Test
{
protected:
    FramelessWindow()
    {
        window.setMinimumSize(100, 80);
        window.setGeometry(100, 100, 200, 150);
        mover->activateOn(&window);
        window.show();
    }
    QRect drag(const QPoint& from, const QPoint& by)
    {
        // The target is kept in screen coordinates, because the window may move or grow at the
        // mouse move: the same local point would then lie elsewhere, so it is mapped again for the
        // release.
        const QPoint start = window.mapToGlobal(from);
        mouse(&window, QEvent::MouseButtonPress, from);
        mouse(&window, QEvent::MouseMove, window.mapFromGlobal(start + by));
        mouse(&window, QEvent::MouseButtonRelease, window.mapFromGlobal(start + by));
        const QRect result = window.geometry();
        window.setGeometry(100, 100, 200, 150);
        return result;
    }

    QWidget window{nullptr, Qt::FramelessWindowHint};
    MoveAndResizeImp* mover = new MoveAndResizeImp(&window);
};

TEST_F(FramelessWindow, followsTheMouse)
{
    const QRect before = window.geometry();
    // y = 15 lies within the title height of 30, y = 75 does not. At x = 0 only the left edge
    // follows, so the 9 pixels down are ignored.
    EXPECT_EQ(drag({100, 15}, {30, 40}), before.translated(30, 40)) << "by its title";
    EXPECT_EQ(drag({100, 75}, {30, 40}), before) << "by its middle";
    EXPECT_EQ(drag({0, 75}, {-20, 9}), before.adjusted(-20, 0, 0, 0));
    EXPECT_EQ(drag({0, 0}, {-20, -10}), before.adjusted(-20, -10, 0, 0));
    EXPECT_EQ(drag({199, 149}, {20, 10}), before.adjusted(0, 0, 20, 10));
    // 200 - 150 = 50 is under the minimum width of 100. The step is refused whole instead of
    // stopping at 100, which would show as a change.
    EXPECT_EQ(drag({0, 75}, {150, 0}), before) << "not below its smallest size";
    EXPECT_EQ(drag({0, 75}, {300, 0}), before) << "not past its other side";
    mover->setRubberBandOnMove(true);
    EXPECT_NEAR(drag({100, 15}, {30, 40}).x(), before.x() + 30, 3) << "where the band was, frame or not";
    mover->setWidgetMovable(false);
    EXPECT_EQ(drag({100, 15}, {30, 40}), before);
}

TEST_F(FramelessWindow, tellsOfItsHidingKey)
{
    int told = 0;
    QObject::connect(mover, &MoveAndResizeImp::sig_hideWindow, [&] { ++told; });
    mover->setKeySequence("Ctrl+I");
    // The match is exact: an extra Shift or a missing Ctrl does not count.
    press(&window, Qt::Key_I, Qt::ControlModifier | Qt::ShiftModifier);
    press(&window, Qt::Key_I);
    EXPECT_EQ(told, 0);
    press(&window, Qt::Key_I, Qt::ControlModifier);
    EXPECT_EQ(told, 1);
}

TEST_F(FramelessWindow, mayBeDestroyedBeforeItsMover)
{
    // The mover has no parent here and outlives the window, so calls after the window's end must
    // not reach for it.
    MoveAndResizeImp other;
    {
        QWidget gone;
        other.activateOn(&gone);
    }
    other.setRubberBandOnMove(true);
    EXPECT_EQ(other.titleHeight(), 30u);
}

} // namespace
