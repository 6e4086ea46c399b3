/*
 * Tests parts of the whiteboard without a service: the panel for pen settings, the page control,
 * the path from received text to figures in a scene, and the geometry of a line and a circle. The
 * pen settings live in a shared context, so the panel's test has to put them back.
 */
#include "support/widgets.h"
#include "whiteboardclient/customwidget/wqpagecontrol.h"
#include "whiteboardclient/entity/painterscene.h"
#include "whiteboardclient/entity/wqarrow.h"
#include "whiteboardclient/entity/wqwbconnection.h"

#include <QAbstractButton>
#include <QComboBox>
#include <QGraphicsItem>
#include <QLineEdit>

TEST(FormatToolPanel, storesEachChoiceAndStartsFromIt)
{
    // Each choice is made in a panel of its own, so the last panel can know it only from the
    // shared context.
    const auto choose = [](const char* name) {
        (new FormatToolPanel(shown()))->findChild<QAbstractButton*>(name)->click();
    };
    QWidget window;
    window.show();
    choose("skinTbtn");
    choose("weight_3_TBtn");
    FormatToolPanel panel;
    EXPECT_TRUE(panel.findChild<QAbstractButton*>("skinTbtn")->isChecked());
    EXPECT_FALSE(panel.findChild<QAbstractButton*>("weight_1_TBtn")->isChecked());
    press(panel.findChild<QComboBox*>(), Qt::Key_Down);

    const WB_CURRENT_PEN_SETTINGS pen = WqWhiteBoardContext::Instance()->curPenSettings();
    EXPECT_EQ(pen.color.color, QColor("#FDC199"));
    EXPECT_EQ(pen.weight, 5);
    EXPECT_EQ(pen.fontSize, 16);
    WqWhiteBoardContext::Instance()->setCurPenSettings(WB_CURRENT_PEN_SETTINGS());
}

TEST(WqPageControl, countsApartFromWhatItShows)
{
    WqPageControl control;
    QList<int> asked;
    QObject::connect(&control, &WqPageControl::sig_changePage, [&asked](int page) { asked << page; });
    auto* field = control.findChild<QLineEdit*>();
    // Changes the shown number but not the control's own count, which is still 0. So the back
    // button asks for -1, Return takes over the 5 from the field, and the next button asks for 6,
    // while the field goes on showing 5.
    control.updatePageNum(5);
    control.findChild<QAbstractButton*>("pushButton_pre")->click();
    press(field, Qt::Key_Return);
    control.findChild<QAbstractButton*>("pushButton_next")->click();
    EXPECT_EQ(asked, QList<int>({-1, 5, 6}));
    EXPECT_EQ(field->text(), "5");
}

TEST(WqWBConnection, bringsSingleLinesToAScene)
{
    WqWBConnection connection;
    PainterScene scene;
    scene.setConn(&connection);
    const auto push = [](const QString& change) { return R"({"result":{"data":{"data":)" + change + "}}}"; };
    const QString add = push(R"({"type":"add","globalId":7,"figure":{"type":"T_Line"}})");
    // A message counts only if exactly one line break ends it. Without one, or with two, the scene
    // stays empty.
    connection.readyRead(add);
    connection.readyRead(add + "\n\n");
    EXPECT_TRUE(scene.items().isEmpty());
    connection.readyRead(add + '\n');
    connection.readyRead(push(R"({"type":"move","globalId":7,"figure":{"posx":3,"posy":4}})") + '\n');
    ASSERT_EQ(scene.items().size(), 1);
    EXPECT_EQ(scene.items().constFirst()->pos(), QPointF(3, 4));
    connection.readyRead(push(R"({"type":"delete","globalId":7})") + '\n');
    EXPECT_TRUE(scene.items().isEmpty());
}

TEST(Geometry, findsWhereALineMeetsACircle)
{
    // The line is y = 1x + 2, and the circle (x - 1)² + (y - 2)² = 25 takes its centre with the
    // signs turned. For (4, 6) that is 9 + 16 = 25. The line y = 6 passes a circle of radius 5
    // around the origin without meeting it, which gives NaN.
    EXPECT_EQ(getEllipseAndLineNodes(1, 2, -1, -2, 5), QLineF(-3, -1, 4, 6));
    EXPECT_TRUE(qIsNaN(getEllipseAndLineNodes(0, 6, 0, 0, 5).x1()));
}
