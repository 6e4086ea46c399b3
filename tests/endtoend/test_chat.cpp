/*
 * Drives built clients on desktops of their own against one local service and checks chatting from
 * the outside: what one person does with mouse and keyboard has to show in her own window and in
 * the other's. A test signs in, brings up a conversation with open(), sends with write() and waits
 * for widgets by their selectors. The service is shared by the clients of a test and can be
 * stopped and started beneath them. The helpers assert fatally, which ends only the helper, so a
 * test goes on to its own next assertion.
 */
#include "support/builtclient.h"

namespace {

/// Anna at her computer.
class Chatting : public testing::Test
{
protected:
    // The click gives the field the keyboard, as typing goes wherever the focus is. The field
    // isn't emptied first, so what already stands in it is sent along.
    static void write(BuiltClient& client, const QString& text)
    {
        ASSERT_TRUE(client.click("chatTextEdit"));
        client.type(text);
        client.press({"Return"});
    }

    // Waits for the title at the end, so that a write() that follows can't land in the
    // conversation that was open before.
    static void open(BuiltClient& client, const QString& conversation)
    {
        ASSERT_TRUE(client.click("reddotBtn_Msg"));
        ASSERT_TRUE(client.click("row=~" + conversation));
        ASSERT_TRUE(client.sees("chatTitleLbl=~" + conversation));
    }

    // Declared before the client, which is built on it and so has to go first.
    LocalService service;
    BuiltClient anna{service};
};

} // namespace

TEST_F(Chatting, twoPeopleWriteToEachOther)
{
    BuiltClient ben(service);
    ben.start();
    ASSERT_TRUE(anna.signIn("anna@harbour.test"));
    ASSERT_TRUE(ben.signIn("ben@harbour.test"));

    ASSERT_TRUE(anna.click("reddotBtn_AdBk"));
    ASSERT_TRUE(anna.fill("searchLineEdit", "Ben"));
    ASSERT_TRUE(anna.click("row=~Ben"));
    ASSERT_TRUE(anna.click("sendMsgBtn"));
    write(anna, "Lunch at noon?");
    ASSERT_TRUE(ben.sees("textEdit=Lunch at noon?")); // The notice.
    ben.desktop.takePicture("notice");
    open(ben, "Anna");
    ASSERT_TRUE(ben.sees("words=Lunch at noon?"));
    // Ben clicks the message and not the field, so his answer arrives only if the keys still find
    // their way into the field.
    ASSERT_TRUE(ben.click("words=Lunch at noon?"));
    ben.type("Gladly");
    ben.press({"Return"});
    ASSERT_TRUE(anna.sees("words=Gladly"));

    ASSERT_TRUE(anna.rightClick("words=Lunch at noon?"));
    ASSERT_TRUE(anna.click("entry=Withdraw"));
    EXPECT_TRUE(ben.sees("~withdrew a message"));
    EXPECT_TRUE(ben.seesNo("words=Lunch at noon?"));

    open(ben, "Harbour redesign");
    open(anna, "Harbour redesign");
    ASSERT_TRUE(anna.sees("chatStateLbl=(5)"));
    // Picking the row puts the mention into the field. write() leaves it there, and so "look" goes
    // out together with "@Ben".
    anna.type("@be");
    ASSERT_TRUE(anna.click("row=~Ben"));
    write(anna, "look");
    EXPECT_TRUE(ben.sees("words=~@Ben"));
    anna.desktop.takePicture("anna");
    ben.desktop.takePicture("ben");
}

TEST_F(Chatting, aFailedMessageIsSentAgainByItsMarkAndOutlastsARestart)
{
    // Set before the program runs, for the second start below, which has no signIn().
    anna.set("app/autoLogin", true);
    ASSERT_TRUE(anna.signIn("anna@harbour.test"));
    open(anna, "Sofia");
    ASSERT_TRUE(anna.sees("picture"));

    service.stop();
    // The message must be written when the client already knows that it is cut off.
    ASSERT_TRUE(anna.sees("connectedStatusWgt"));
    write(anna, "Are you there?");
    ASSERT_TRUE(anna.sees("reSend"));
    anna.desktop.takePicture("failed");
    service.start();
    // Sending again too early would only fail again, so the connection has to be back first.
    ASSERT_TRUE(anna.seesNo("connectedStatusWgt"));
    ASSERT_TRUE(anna.click("reSend"));
    // The first attempt fell into the time without a service, so the call seen here is the
    // repeated one.
    ASSERT_TRUE(service.waitFor("sendMessage"));
    ASSERT_TRUE(anna.seesNo("reSend"));

    anna.press({"alt+F4"});
    ASSERT_EQ(anna.program.result(), 0);
    anna.start();
    open(anna, "Sofia");
    EXPECT_TRUE(anna.sees("words=Are you there?"));
    EXPECT_TRUE(anna.sees("picture"));
}

TEST_F(Chatting, aScreenshotIsPastedAndOpensInTheOthersViewer)
{
    BuiltClient ben(service);
    ben.start();
    ASSERT_TRUE(anna.signIn("anna@harbour.test"));
    // Takes places on the screen, not in a window. "200 150" and "700 450" become: move to 200
    // 150, press, move to 700 450, release.
    const auto dragOnScreen = [this](const char* from, const char* to) {
        anna.desktop.xdotool(QString("mousemove %1 mousedown 1 mousemove %2 mouseup 1").arg(from, to).split(' '));
    };

    anna.press({"ctrl+alt+o"}); // Before any chat was opened.
    ASSERT_TRUE(anna.sees("lbl_info"));
    dragOnScreen("200 150", "700 450");
    ASSERT_TRUE(anna.click("pBtn_boult"));
    dragOnScreen("300 400", "450 250");
    ASSERT_TRUE(anna.click("pBtn_font"));
    // The same place twice makes a plain click, here within the chosen area of 200 to 700 by 150
    // to 450.
    dragOnScreen("460 220", "460 220");
    ASSERT_TRUE(anna.sees("DrawTextEdit"));
    anna.type("Here");
    anna.desktop.takePicture("screenshot");
    ASSERT_TRUE(anna.click("pBtn_ok"));
    ASSERT_TRUE(anna.seesNo("ScreenShot"));
    open(anna, "Harbour redesign");
    ASSERT_TRUE(anna.click("chatTextEdit"));
    anna.press({"ctrl+v"});

    ASSERT_TRUE(anna.click("cutBtn"));
    ASSERT_TRUE(anna.sees("lbl_info"));
    dragOnScreen("200 150", "400 300");
    // The double click finishes this second picture without the OK button that the first one
    // needed.
    ASSERT_TRUE(anna.doubleClick("lbl_cut"));
    ASSERT_TRUE(anna.seesNo("ScreenShot"));
    ASSERT_TRUE(anna.click("sendMsgBtn"));
    // One click on the send button has to bring two calls, for the pasted picture and for the one
    // cut from the chat.
    ASSERT_TRUE(service.waitFor("sendMessage", 2));

    // Ben signs in only after both were sent, so he has to get them from what the service keeps.
    ASSERT_TRUE(ben.signIn("ben@harbour.test"));
    open(ben, "Harbour redesign");
    ASSERT_TRUE(ben.click("picture"));
    EXPECT_TRUE(ben.sees("labImage"));
    ben.desktop.takePicture("viewer");
    ben.press({"Escape"});
    EXPECT_TRUE(ben.seesNo("ImageViewer"));
}

TEST_F(Chatting, theSidePanelAndTheHistoryComeAndGo)
{
    ASSERT_TRUE(anna.signIn("anna@harbour.test"));
    open(anna, "Harbour redesign");
    ASSERT_TRUE(anna.click("chatDetailBtn"));
    ASSERT_TRUE(anna.sees("dismissGroupBtn"));
    ASSERT_TRUE(anna.click("selectMoreMsgBtn")); // Beside the panel, which leaves.
    EXPECT_TRUE(anna.seesNo("dismissGroupBtn"));
    ASSERT_TRUE(anna.sees("historyPicVidBtn"));
    ASSERT_TRUE(anna.click("words"));
    anna.desktop.takePicture("history");
    anna.press({"Escape"});
    ASSERT_TRUE(anna.seesNo("historyPicVidBtn"));

    ASSERT_TRUE(anna.click("chatDetailBtn"));
    // The panel is open again, yet a field that was clicked must keep the keys.
    ASSERT_TRUE(anna.click("searchLineEdit"));
    anna.type("not for the group");
    EXPECT_TRUE(anna.sees("searchLineEdit=not for the group"));

    ASSERT_TRUE(anna.click("emojiBtn"));
    anna.type("well"); // She has found none.
    EXPECT_TRUE(anna.sees("chatTextEdit=well"));
    // Opening the panel moves the keys from the chat to the member search: "Ben" has to land
    // there, while the field still holds "well".
    ASSERT_TRUE(anna.click("chatDetailBtn"));
    anna.type("Ben"); // Whether he is a member isn't for the group.
    EXPECT_TRUE(anna.sees("groupMemberSearchLet=Ben"));
    EXPECT_TRUE(anna.sees("chatTextEdit=well"));
}
