/*
 * Drives the screenshot tool with synthetic mouse, key and input method events and checks the
 * region, the drawing on it and the picture handed over. A first drag on the tool marks a region,
 * which makes a DrawLabel appear; later drags on that label draw or place text. Points for the
 * tool count from its own corner and points for the label from the region's, while the written
 * picture has two pixels for each of these units.
 */
#include "support/waiting.h"
#include "support/widgets.h"
#include "ui/ScreenShotUI/drawlabel.h"
#include "ui/ScreenShotUI/drawtextedit.h"
#include "ui/ScreenShotUI/screenshot.h"

#include <QAbstractButton>
#include <QSignalSpy>
#include <QTextBlock>

namespace {

/// A green screen with twice the pixels, which doesn't lie at the desktop's corner.
class Capture : public InSession
{
protected:
    void SetUp() override
    {
        InSession::SetUp();
        QPixmap screen(1200, 800);
        screen.fill(Qt::green);
        tool->beginWith(screen, {150, 100, 600, 400});
        ASSERT_TRUE(waitFor([this] { return tool->isActiveWindow(); }));
    }

    static void drag(QWidget* widget, const QPoint& from, const QPoint& to)
    {
        mouse(widget, QEvent::MouseButtonPress, from);
        mouse(widget, QEvent::MouseMove, to);
        mouse(widget, QEvent::MouseButtonRelease, to);
    }
    static QAbstractButton* button(const char* name) { return shown<QAbstractButton>(name); }

    ScreenShot* const tool = ScreenShot::instance();
};

} // namespace

TEST_F(Capture, choosesAndMovesARegionWithinTheScreen)
{
    drag(tool, {50, 50}, {50, 50});
    EXPECT_FALSE(shown<DrawLabel>());
    drag(tool, {110, 60}, {10, 10});
    ASSERT_TRUE(shown<DrawLabel>());
    EXPECT_EQ(shown<DrawLabel>()->geometry(), QRect(10, 10, 100, 50));
    // The press lies inside the region, so the drag moves it. It stops at the screen's edge: 600 -
    // 100 = 500 and 400 - 50 = 350.
    drag(tool, {20, 20}, {900, 900});
    EXPECT_EQ(shown<DrawLabel>()->geometry(), QRect(500, 350, 100, 50));
    const QRect bar = shown("wdg_action")->geometry();
    EXPECT_TRUE(tool->rect().contains(bar));
    // The region now touches the lower edge, so the bar has to go above its top at 350.
    EXPECT_LT(bar.bottom(), 350);
}

TEST_F(Capture, handsOverWhatWasDrawnOnceItIsWritten)
{
    const QTemporaryDir folder;
    QWidget receiver;
    QSignalSpy handed(tool, &ScreenShot::sigShotPixmapToWindow);
    drag(tool, {100, 100}, {300, 200});
    button("pBtn_rectange")->click();
    button("radioBtn_3")->click();
    drag(shown<DrawLabel>(), {10, 10}, {50, 50});
    drag(shown<DrawLabel>(), {100, 10}, {150, 50});
    button("pBtn_revocation")->click();

    // The folder nowhere doesn't exist, so writing fails. The tool must then stay open and emit
    // nothing, or the drawing would be lost.
    tool->setShotPixmap(&receiver, folder.filePath("nowhere/shot.png"));
    button("pBtn_ok")->click();
    EXPECT_EQ(toast(), "The picture could not be saved.");
    ASSERT_TRUE(tool->isVisible() && handed.isEmpty());

    tool->setShotPixmap(&receiver, folder.filePath("shot"));
    press(tool, Qt::Key_Return);
    EXPECT_TRUE(tool->isHidden());
    EXPECT_EQ(handed.size(), 1);
    const QImage picture(folder.filePath("shot"));
    ASSERT_EQ(picture.size(), QSize(400, 200));
    // Pixel 20, 60 is unit 10, 30, on the left side of the first rectangle. 60, 60 lies inside it
    // and stays unfilled. 200, 60 is unit 100, 30, on the side of the second one, which was
    // undone.
    EXPECT_EQ(picture.pixelColor(20, 60), Qt::red);
    EXPECT_EQ(picture.pixelColor(60, 60), Qt::green);
    EXPECT_EQ(picture.pixelColor(200, 60), Qt::green);
}

TEST_F(Capture, aTextHasTheColourThatWasChosenBeforeItsFirstLetter)
{
    const auto colour = [] { return shown<DrawTextEdit>()->palette().color(QPalette::Text); };
    drag(tool, {100, 100}, {400, 250});
    button("pBtn_font")->click();
    drag(shown<DrawLabel>(), {10, 10}, {10, 10});
    // Letters in composition aren't part of the document yet, so the colour can still change, and
    // changing it must not drop them.
    QInputMethodEvent composing("bl", {});
    QCoreApplication::sendEvent(tool->focusWidget(), &composing);
    button("swatch_0000ff")->click();
    EXPECT_EQ(colour(), Qt::blue);
    EXPECT_EQ(shown<DrawTextEdit>()->textCursor().block().layout()->preeditAreaText(), "bl");
    QInputMethodEvent composed;
    composed.setCommitString("blue");
    QCoreApplication::sendEvent(tool->focusWidget(), &composed);
    button("swatch_00ff00")->click();
    EXPECT_EQ(shown<DrawTextEdit>()->toPlainText(), "blue");
    EXPECT_EQ(colour(), Qt::blue);
}

TEST_F(Capture, aTextIsOneItemAndTakesNoMoreThanFits)
{
    drag(tool, {100, 100}, {400, 250});
    DrawLabel* const canvas = shown<DrawLabel>();
    button("pBtn_font")->click();
    drag(canvas, {10, 10}, {10, 10});
    DrawTextEdit* const box = shown<DrawTextEdit>();
    box->insertPlainText(QString(20'000, 'w'));
    EXPECT_TRUE(canvas->rect().contains(box->geometry()));
    EXPECT_GT(box->toPlainText().size(), 10);

    press(box, Qt::Key_Escape); // Only ends the typing, as a click does.
    EXPECT_TRUE(box->isReadOnly());
    mouse(box->viewport(), QEvent::MouseButtonDblClick, {5, 5});
    drag(canvas, {1, 1}, {1, 1});
    mouse(box->viewport(), QEvent::MouseButtonDblClick, {5, 5});
    EXPECT_FALSE(box->isReadOnly());
    // One step back removes the whole box and leaves nothing to undo, so typing again after the
    // double click has added no second item.
    button("pBtn_revocation")->click();
    EXPECT_FALSE(shown<DrawTextEdit>());
    EXPECT_FALSE(button("pBtn_revocation")->isEnabled());
}
