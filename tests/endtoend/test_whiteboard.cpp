#include "support/builtclient.h"

namespace {

/// A point of the canvas, counted from its top left corner, as a place on the screen.
QStringList onCanvas(BuiltClient& client, const QPoint& point)
{
    const Thing view = client.find("painterView").value_or(Thing());
    const QPoint place = view.centre - QRect(QPoint(), view.size).center() + point;
    return {QString::number(place.x()), QString::number(place.y())};
}

void stroke(BuiltClient& client, const QPoint& from, const QPoint& to)
{
    client.desktop.xdotool(QStringList{"mousemove"} + onCanvas(client, from) + QStringList{"mousedown", "1", "mousemove"} +
                           onCanvas(client, to) + QStringList{"mouseup", "1"});
}

void openCard(BuiltClient& client)
{
    ASSERT_TRUE(client.click("Click to open"));
    ASSERT_TRUE(client.sees("painterView"));
}

} // namespace

TEST(Whiteboard, twoPeopleDrawTogetherAndFindItAgain)
{
    LocalService service;
    BuiltClient anna(service);
    BuiltClient ben(service);
    ben.start();
    ASSERT_TRUE(anna.signIn("anna@harbour.test"));
    ASSERT_TRUE(ben.signIn("ben@harbour.test"));
    for (BuiltClient* client : {&anna, &ben}) {
        ASSERT_TRUE(client->click("reddotBtn_Msg"));
        ASSERT_TRUE(client->click("row=~Harbour redesign"));
    }
    ASSERT_TRUE(anna.click("openWhiteBoard"));
    ASSERT_NO_FATAL_FAILURE(openCard(anna));
    ASSERT_NO_FATAL_FAILURE(openCard(ben));

    ASSERT_TRUE(anna.click("drawBtn"));
    ASSERT_TRUE(anna.click("drawArrowTbtn"));
    ASSERT_TRUE(anna.seesNo("DrawToolPanel"));
    stroke(anna, {100, 100}, {300, 100});
    stroke(anna, {100, 200}, {300, 200});
    ASSERT_TRUE(ben.sees("figure=100,200"));

    ASSERT_TRUE(ben.click("selectBtn"));
    stroke(ben, {150, 100}, {150, 300});
    ASSERT_TRUE(ben.click("eraserBtn"));
    stroke(ben, {150, 200}, {150, 200});
    EXPECT_TRUE(anna.sees("figure=100,300"));
    EXPECT_TRUE(anna.seesNo("figure=100,200"));

    ASSERT_TRUE(anna.click("row=Add a canvas"));
    ASSERT_TRUE(ben.sees("row=Canvas 2"));
    EXPECT_TRUE(ben.seesNo("figure"));

    ben.press({"alt+F4"});
    ASSERT_TRUE(ben.seesNo("painterView"));
    ASSERT_NO_FATAL_FAILURE(openCard(ben));
    ASSERT_TRUE(ben.sees("row=Canvas 2"));
    ASSERT_TRUE(ben.click("row=Canvas 1"));
    EXPECT_TRUE(ben.sees("figure=100,300"));
    EXPECT_TRUE(ben.seesNo("figure=100,200"));
    ben.desktop.takePicture("whiteboard");
}
