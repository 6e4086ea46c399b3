/*
 * Two clients open one whiteboard from a card in their group chat; what one draws, moves, erases
 * or adds must show up at the other. The strokes are made with the mouse through xdotool, and the
 * figures are read back from the list of things that a client shows, so the two lists can be
 * compared. In the end one client closes the board and must find the same figures by way of the
 * chat history.
 */
#include "support/builtclient.h"
#include "support/waiting.h"

namespace {

// From (500, 300) by (200, 50) it becomes "mousemove 500 300 mousedown 1 mousemove_relative 200 50
// mouseup 1", split at the spaces into ten arguments. Keep both parts of "by" positive, since
// xdotool takes a leading minus for an option.
void stroke(BuiltClient& client, const QPoint& from, const QPoint& by)
{
    const QString steps = "mousemove %1 %2 mousedown 1 mousemove_relative %3 %4 mouseup 1";
    client.desktop.xdotool(steps.arg(from.x()).arg(from.y()).arg(by.x()).arg(by.y()).split(' '));
}

// A missing thing gives the centre of an empty Thing and no failure, so wait for the thing first.
QPoint centreOf(BuiltClient& client, const QString& what)
{
    return client.find(what).value_or(Thing()).centre;
}

/// Where the figures stand, the newest first.
QStringList places(BuiltClient& client)
{
    QStringList places;
    for (const Thing& thing : client.things()) {
        if (thing.kind == "figure") {
            places << thing.text;
        }
    }
    return places;
}

/// The history is in front, and both it and the conversation have the card.
bool showsCardInHistory(BuiltClient& client)
{
    QStringList order;
    for (const Thing& thing : client.things()) {
        if (thing.kind == "HistoryMsgQMLWgt" || thing.kind == "ChatMsgQMLWgt") {
            order << thing.kind;
        } else if (thing.text == "Click to open") {
            order << "card";
        }
    }
    // The whole list has to match: a card too few or too many, or the other order, gives false,
    // and the caller looks again.
    return order == QStringList{"HistoryMsgQMLWgt", "card", "ChatMsgQMLWgt", "card"};
}

bool opensCard(BuiltClient& client)
{
    return client.click("Click to open") && client.sees("painterView") &&
           waitFor([&client] { return client.desktop.shows("Whiteboard - "); });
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
    ASSERT_TRUE(opensCard(anna));
    ASSERT_TRUE(opensCard(ben));

    ASSERT_TRUE(anna.click("drawBtn"));
    ASSERT_TRUE(anna.click("drawArrowTbtn"));
    // The panel must be gone before the strokes, so that they land on the canvas.
    ASSERT_TRUE(anna.seesNo("DrawToolPanel"));
    const QPoint middle = centreOf(anna, "painterView");
    stroke(anna, middle - QPoint(300, 200), {200, 50});
    stroke(anna, middle - QPoint(300, 100), {200, 50});
    ASSERT_TRUE(waitFor([&] { return places(ben).size() == 2; }));
    // The newest is first, so drawn[0] is the lower stroke and drawn[1] the upper.
    const QStringList drawn = places(ben);
    EXPECT_EQ(places(anna), drawn);

    ASSERT_TRUE(ben.click("selectBtn"));
    // Drags the figure by its centre. Its text tells its place, so the old text vanishes at Anna
    // once the move has reached her.
    stroke(ben, centreOf(ben, "figure=" + drawn[0]), {40, 150});
    ASSERT_TRUE(anna.seesNo("figure=" + drawn[0]));
    ASSERT_TRUE(ben.click("eraserBtn"));
    ASSERT_TRUE(ben.click("figure=" + drawn[1]));
    ASSERT_TRUE(anna.seesNo("figure=" + drawn[1]));
    ASSERT_TRUE(ben.click("drawBtn")); // With the shape that it shows, and no longer with the eraser.
    ben.press({"Escape"});
    stroke(ben, centreOf(ben, "painterView"), {200, 50});
    // Two figures less the erased one leave one, so a count of two means that the new stroke has
    // arrived.
    ASSERT_TRUE(waitFor([&] { return places(anna).size() == 2; }));
    const QStringList left = places(anna);
    EXPECT_EQ(places(ben), left);

    ASSERT_TRUE(anna.click("row=Add a canvas"));
    ASSERT_TRUE(ben.sees("row=Canvas 2"));
    EXPECT_TRUE(places(ben).isEmpty());

    // Closed, and opened again from the history.
    ben.press({"alt+F4"});
    ASSERT_TRUE(ben.seesNo("painterView"));
    ASSERT_TRUE(ben.click("selectMoreMsgBtn"));
    ASSERT_TRUE(waitFor([&] { return showsCardInHistory(ben); }));
    ben.desktop.takePicture("whiteboard_history");
    ASSERT_TRUE(opensCard(ben));
    ASSERT_TRUE(ben.sees("row=Canvas 2"));
    ASSERT_TRUE(ben.click("row=Canvas 1"));
    // The figures are on the first canvas, while the board also has the empty second one.
    EXPECT_TRUE(waitFor([&] { return places(ben) == left; }));
}
