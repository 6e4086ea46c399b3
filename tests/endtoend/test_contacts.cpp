/*
 * Works through the address book with two clients on one service: favourites, groups, friend
 * requests and the sorting of friends. What one desk changes is awaited at the other, and two of
 * the tests kill a client and sign in again, to see what outlives its window. The helpers hand
 * back a BuiltClient::Result instead of asserting, so the test's own assertion reports which step
 * failed. Things are found by selector, except for painted buttons, whose place answer() works out
 * from their row.
 */
#include "contacts.h"
#include "support/builtclient.h"

namespace {

/// Two people, each at his computer.
class TwoDesks : public testing::Test
{
protected:
    // A failed sign-in is returned as it is and the page isn't clicked, so the message tells which
    // of the two went wrong.
    static BuiltClient::Result openContacts(BuiltClient& client, const QString& account)
    {
        const BuiltClient::Result signedIn = client.signIn(account);
        return signedIn ? client.click("reddotBtn_AdBk") : signedIn;
    }

    /// Clicks one thing after the other.
    static BuiltClient::Result click(BuiltClient& client, const QStringList& things)
    {
        // Stops at the first thing that can't be clicked, since the later ones may appear only
        // through it. An empty list succeeds.
        for (const QString& thing : things) {
            if (const BuiltClient::Result clicked = client.click(thing); !clicked) {
                return clicked;
            }
        }
        return testing::AssertionSuccess();
    }

    /// The buttons of a request are painted at the end of its row; "Refuse" is the last.
    static BuiltClient::Result answer(BuiltClient& client, const QString& name, bool agrees)
    {
        const BuiltClient::Result seen = client.sees("row=" + name);
        if (seen) {
            // Dereferenced only after sees() has found the row, as find() can come back empty.
            const Thing row = *client.find("row=" + name);
            // The centre is in pixels of the screen, the width in the client's own units, hence
            // the scale. For a row 400 wide around x = 500 at scale 1, the right edge is at 700:
            // agreeing clicks 500 + (200 - 140) = 560, refusing 500 + (200 - 60) = 640. At scale 2
            // agreeing clicks 500 + 60 * 2 = 620.
            const int x = row.centre.x() + int((row.size.width() / 2 - (agrees ? 140 : 60)) * row.scale);
            client.desktop.xdotool({"mousemove", QString::number(x), QString::number(row.centre.y()), "click", "1"});
        }
        return seen;
    }

    // Both clients are built on the service, so it stands before them and outlives them.
    LocalService service;
    BuiltClient first{service};
    BuiltClient second{service};
};

} // namespace

TEST_F(TwoDesks, aColleagueIsFoundAndBecomesAFavourite)
{
    BuiltClient& anna = first;
    ASSERT_TRUE(openContacts(anna, "anna@harbour.test"));
    ASSERT_TRUE(anna.fill("searchLineEdit", "grace"));
    ASSERT_TRUE(anna.sees("row=Grace Mbeki"));
    anna.desktop.takePicture("contacts_search");
    ASSERT_TRUE(anna.click("row=Grace Mbeki"));
    ASSERT_TRUE(anna.sees("departmentLabel=Platform"));
    ASSERT_TRUE(anna.sees("row=Ivan Petrov"));
    anna.desktop.takePicture("contacts_person");
    ASSERT_TRUE(anna.fill("searchLineEdit", "clara"));
    anna.press({"Return"});
    ASSERT_TRUE(anna.sees("nameLabel=Clara Whitfield"));
    ASSERT_TRUE(anna.rightClick("row=Grace Mbeki"));
    ASSERT_TRUE(click(anna, {"entry=Add Favorite", "entry=Project team"}));
    // Asks the service and not the window, because the client is killed next and the favourite
    // must have arrived by then.
    ASSERT_TRUE(waitFor([this] {
        bool isKept = false;
        service.run([&](State& state) {
            isKept = state.part<Contacts>().book(Contacts::People, "t-harbour", "u-anna").contact("u-grace") != nullptr;
        });
        return isKept;
    }));

    // A killed program can't save anything on its way out. result() waits until it is gone before
    // the next one starts.
    anna.program.kill();
    anna.program.result();
    ASSERT_TRUE(openContacts(anna, "anna@harbour.test"));
    ASSERT_TRUE(click(anna, {"row=Conference Equipment", "row=Pier 4 camera"}));
    ASSERT_TRUE(anna.sees("captionLabel=Call Number:"));
    // Opens the folder that was chosen in the menu before the restart.
    ASSERT_TRUE(click(anna, {"row=Favorite Contacts", "row=Project team"}));
    EXPECT_TRUE(anna.sees("row=Grace Mbeki"));
    anna.desktop.takePicture("contacts_device");
}

TEST_F(TwoDesks, aGroupIsMadeChangedAndHandedOver)
{
    BuiltClient& anna = first;
    BuiltClient& ben = second;
    // Started ahead of his sign-in, which comes only after Anna's.
    ben.start();
    ASSERT_TRUE(openContacts(anna, "anna@harbour.test"));
    ASSERT_TRUE(openContacts(ben, "ben@harbour.test"));
    ASSERT_TRUE(click(anna, {"addBtn", "entry=Create New Group"}));
    ASSERT_TRUE(anna.fill("groupNameLet", "Lighthouse"));
    ASSERT_TRUE(click(anna, {"row=Favorite Contacts", "row=Project team", "row=Ben Okafor"}));
    anna.desktop.takePicture("contacts_creation");
    ASSERT_TRUE(anna.click("WqPublicBtn=OK"));
    // Ben keeps the group open from here on, so the new name and the notice have to reach a page
    // that is already shown.
    ASSERT_TRUE(click(ben, {"row=Groups", "row=Lighthouse"}));

    ASSERT_TRUE(anna.click("groupNameBtn"));
    anna.type("Beacon");
    anna.press({"Return"});
    ASSERT_TRUE(anna.click("groupNoticeBtn"));
    ASSERT_TRUE(anna.fill("announcementTextEdit", "We meet at nine."));
    ASSERT_TRUE(anna.click("okBtn"));
    ASSERT_TRUE(ben.sees("row=Beacon"));
    ASSERT_TRUE(ben.sees("groupNoticeTextLbl=We meet at nine."));
    // The two buttons tell the roles apart: a member can quit the group, its owner can dismiss it.
    // After the handover below they have changed sides.
    ASSERT_TRUE(ben.sees("quitGroupBtn"));
    anna.desktop.takePicture("contacts_owner");
    ben.desktop.takePicture("contacts_member");

    ASSERT_TRUE(anna.click("transferGroupBtn"));
    ASSERT_TRUE(anna.sees("SelectPersonWgt"));
    ASSERT_TRUE(click(anna, {"row=Ben Okafor", "WqPublicBtn=OK"}));
    ASSERT_TRUE(ben.sees("dismissGroupBtn"));
    ASSERT_TRUE(anna.sees("quitGroupBtn"));

    // The open page could still be showing what was pushed to it, so a new run has to find the
    // name, the notice and the ownership again.
    ben.program.kill();
    ben.program.result();
    ASSERT_TRUE(openContacts(ben, "ben@harbour.test"));
    ASSERT_TRUE(click(ben, {"row=Groups", "row=Beacon"}));
    EXPECT_TRUE(ben.sees("groupNoticeTextLbl=We meet at nine."));
    EXPECT_TRUE(ben.sees("dismissGroupBtn"));
}

TEST_F(TwoDesks, friendsAskAgreeSortRefuseAndPart)
{
    BuiltClient& luis = first;
    BuiltClient& kofi = second;
    kofi.start();
    ASSERT_TRUE(openContacts(luis, "luis@lagoon.test"));
    ASSERT_TRUE(openContacts(kofi, "kofi@lagoon.test"));
    ASSERT_TRUE(luis.click("row=New Friends"));
    // Refuses a request that was waiting before the test. That he didn't become a friend is
    // checked further down.
    ASSERT_TRUE(answer(luis, "方宇", false));

    ASSERT_TRUE(click(kofi, {"addBtn", "entry=Add Friend"}));
    ASSERT_TRUE(kofi.fill("searchUserLet", "luis@lagoon.test"));
    kofi.press({"Return"});
    ASSERT_TRUE(kofi.click("personAddFriendBtn"));
    ASSERT_TRUE(kofi.fill("addFriendTextEdit", "Hello from Kofi"));
    kofi.desktop.takePicture("contacts_asking");
    ASSERT_TRUE(kofi.click("okBtn"));
    ASSERT_TRUE(luis.sees("~Kofi Mensah is asking to be your friend"));
    luis.desktop.takePicture("contacts_requests");
    ASSERT_TRUE(answer(luis, "Kofi Mensah", true));
    ASSERT_TRUE(kofi.sees("row=Luis Carvalho"));

    ASSERT_TRUE(luis.click("row=Anna Berg"));
    ASSERT_TRUE(luis.sees("nameLabel=Anna Berg"));
    ASSERT_TRUE(luis.click("row=Kofi Mensah"));
    // Editing concerns the person who is shown, so Kofi has to have replaced Anna before the
    // button is clicked.
    ASSERT_TRUE(luis.sees("nameLabel=Kofi Mensah"));
    ASSERT_TRUE(luis.click("editBtn"));
    luis.type("Bosun");
    luis.press({"Return"});
    // The new name is Luis's own: his row for Kofi is called "Bosun" from now on.
    ASSERT_TRUE(luis.sees("row=Bosun"));
    ASSERT_TRUE(luis.seesNo("row=方宇"));
    ASSERT_TRUE(luis.rightClick("row=Friends"));
    ASSERT_TRUE(luis.click("entry=Add Friends Classification"));
    ASSERT_TRUE(luis.sees("classificationNameLet"));
    luis.type("Crew");
    luis.press({"Return"});
    ASSERT_TRUE(luis.sees("row=Crew"));
    ASSERT_TRUE(luis.hover("row=Bosun"));
    // Holds the button down and moves 24 pixels, more than Qt's usual distance for the start of a
    // drag. The button stays down until the drop.
    luis.desktop.xdotool({"mousedown", "1", "mousemove_relative", "24", "0"});
    // Quick moves reach the client as one. The drag closes the classifications, and so moves their rows.
    int step = 2;
    ASSERT_TRUE(waitFor([&] {
        // The step changes its sign each time, -2, 2, -2, so the pointer trembles in place while
        // the client takes notice of the drag. The "--" keeps xdotool from reading "-2" as an
        // option.
        luis.desktop.xdotool({"mousemove_relative", "--", QString::number(step = -step), "0"});
        // Anna's row is gone once the classifications have closed; only then does "Crew" stand
        // where it will be during the drop.
        return !luis.find("row=Anna Berg") && luis.find("row=Crew");
    }));
    ASSERT_TRUE(luis.hover("row=Crew"));
    ASSERT_TRUE(luis.sees("row=Crew"));
    // One more small move over the target comes before the release, so that the drop belongs to
    // the row now under the pointer.
    luis.desktop.xdotool({"mousemove_relative", "2", "0", "mouseup", "1"});
    ASSERT_TRUE(luis.sees("row=Anna Berg"));
    // He is in "Crew", which is still closed, and shows up when it is opened.
    ASSERT_TRUE(luis.seesNo("row=Bosun"));
    ASSERT_TRUE(luis.click("row=Crew"));
    ASSERT_TRUE(luis.sees("row=Bosun"));
    luis.desktop.takePicture("contacts_friends");

    ASSERT_TRUE(luis.rightClick("row=Bosun"));
    ASSERT_TRUE(luis.click("entry=Delete Friend"));
    ASSERT_TRUE(luis.sees("WqMsgBox"));
    luis.press({"Return"});
    EXPECT_TRUE(luis.seesNo("row=Bosun"));
    // Parting works on both sides, though only Luis asked for it.
    EXPECT_TRUE(kofi.seesNo("row=Luis Carvalho"));
}
