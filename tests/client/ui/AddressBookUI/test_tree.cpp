/*
 * Drives the contacts page through simulated clicks, keys, menus and hub signals, then reads the
 * tree, the search list and the page's labels back. A test first opens the page as Anna or as
 * Luis, whose contacts differ. Rows are addressed by id, so a test doesn't depend on where a row
 * stands. Many outcomes arrive through the event loop, so checks that depend on an answer wait for
 * it, while checks right after an emit look at the state before the loop runs again.
 */
#include "contactstest.h"
#include "logic/wqenterprisecachectrl.h"
#include "ui/AddressBookUI/addressbooksearchlistview.h"

namespace {

class ContactsTree : public InContacts
{
protected:
    /// The entries of the open menu, and behind each those of its submenu.
    static QString entries(const QMenu* menu = shown<QMenu>())
    {
        // A submenu is written behind its entry by recursion, as in "Add Favorite > Favorite
        // Contacts, Project team". Without an open menu the result is empty, just as for a menu
        // without entries.
        QStringList texts;
        for (const QAction* action : menu ? menu->actions() : QList<QAction*>()) {
            if (!action->isSeparator()) {
                texts << action->text() + (action->menu() ? " > " + entries(action->menu()) : QString());
            }
        }
        return texts.join(", ");
    }

    // The search for the action is recursive, so an entry of a submenu can be named directly, as
    // "Project team" is. A failed ASSERT leaves only this helper; the calling test runs on.
    static void chooseEntry(const QString& text)
    {
        QMenu* const menu = shown<QMenu>();
        ASSERT_TRUE(menu);
        const QList<QAction*> actions = menu->findChildren<QAction*>();
        const auto entry =
            std::find_if(actions.begin(), actions.end(), [&](QAction* one) { return one->text() == text; });
        ASSERT_NE(entry, actions.end());
        // trigger() doesn't close a menu, so it is closed by hand before the action runs.
        menu->close();
        (*entry)->trigger();
    }

    // The menu is closed again after reading, so that the next call can't read this one's entries.
    QString menuOf(const QString& id)
    {
        clickRow(id, Qt::RightButton);
        const QString offered = entries();
        if (QMenu* menu = shown<QMenu>()) {
            menu->close();
        }
        return offered;
    }

    AddressBookSearchListView* search(const QString& text)
    {
        shown<QLineEdit>("searchLineEdit")->setText(text);
        return shown<AddressBookSearchListView>();
    }
};

} // namespace

TEST_F(ContactsTree, aChangeOfTheDirectoryKeepsWhatIsOpenAndChosen)
{
    ASSERT_TRUE(openAsAnna());
    // Fatal mode aborts the test as soon as the model breaks the rules of QAbstractItemModel, for
    // example while rows come and go below.
    const QAbstractItemModelTester tester(tree->model(), QAbstractItemModelTester::FailureReportingMode::Fatal);
    // The order goes from the outside in, as a row can be clicked only once its parent is open.
    // The last click leaves u-noah current.
    for (const char* id : {"ENTERPRISE", "d-design", "d-motion", "u-noah"}) {
        ASSERT_TRUE(clickRow(id));
    }
    edit([](DirectoryEditor editor) {
        editor.addPerson("zoe", "Zoe", "d-motion");
        editor.deletePerson("u-huangting");
    });
    EXPECT_TRUE(waitFor([&] { return row("u-zoe").isValid() && !row("u-huangting").isValid(); }));
    EXPECT_TRUE(tree->isExpanded(row("d-motion")));
    EXPECT_EQ(current(), "u-noah");

    edit([](DirectoryEditor editor) {
        editor.deletePerson("u-noah");
        editor.deletePerson("u-zoe");
    });
    // A department that is still loading can be without children too, so the wait also asks that
    // loading is over.
    EXPECT_TRUE(
        waitFor([&] { return !tree->model()->hasChildren(row("d-motion")) && !tree->isLoading(row("d-motion")); }));
    // With the current person gone, no neighbour may be chosen instead.
    EXPECT_EQ(current(), "");
}

TEST_F(ContactsTree, aDepartmentThatFailsToLoadClosesAndLoadsByKey)
{
    ASSERT_TRUE(openAsAnna());
    // The refusal has to be set up before the click, which sends the request. It covers one
    // request, so the second attempt by key succeeds.
    service.refuseNext("/department/search");
    ASSERT_TRUE(clickRow("ENTERPRISE"));
    ASSERT_TRUE(waitFor([&] { return !tree->isExpanded(row("ENTERPRISE")); }));
    press(tree, Qt::Key_Right);
    EXPECT_TRUE(hasRow("d-sales"));
}

TEST_F(ContactsTree, theSearchTakesOnlyItsOwnAnswerAndSaysWhenItFindsNothing)
{
    ASSERT_TRUE(openAsAnna());
    AddressBookSearchListView* const hits = search("grace");
    ASSERT_TRUE(hits);
    // This answer belongs to "gra" while "grace" is in the field, so its u-old must not appear.
    // The real answer needs the event loop, which is why the list is still empty here.
    emit hub->sig_onSearchDepartment("gra", {{"u-old", WqUserPointer::create()}});
    EXPECT_EQ(rowsBelow(*hits->model()), "");
    ASSERT_TRUE(waitFor([&] { return rowsBelow(*hits->model()) == "0(u-grace)"; }));
    click(hits, hits->treeModel()->findIndex("u-grace"), Qt::RightButton);
    chooseEntry("Project team");
    ASSERT_TRUE(hasRow("u-grace"));
    EXPECT_EQ(row("u-grace").parent(), row("s-project"));
    EXPECT_TRUE(tree->isVisible());

    search("no such name");
    EXPECT_TRUE(waitFor([&] { return hits->emptyText() == "Nothing found"; }));
}

TEST_F(ContactsTree, aHitOpensItsPageAlsoWhenItsRowIsCurrent)
{
    ASSERT_TRUE(openAsLuis());
    ASSERT_TRUE(clickRow("u-ines"));
    // The page changes but u-ines stays the current row. Clicking the hit then changes no current
    // index, so the page must not depend on such a change to open.
    emit hub->sig_ctrlJumpPage(10, 11, 11);
    AddressBookSearchListView* const hits = search("skipper");
    click(hits, hits->treeModel()->findIndex("u-ines"));
    EXPECT_TRUE(says("nameLabel", "Inês Duarte"));
}

TEST_F(ContactsTree, aDoubleClickOnAHitOpensNothingElse)
{
    ASSERT_TRUE(openAsLuis());
    ASSERT_TRUE(hasRow("u-anna") && clickRow(Section::NewFriends.id));
    AddressBookSearchListView* const hits = search("skipper");
    click(hits, hits->treeModel()->findIndex("u-ines"));
    // Once a hit is clicked, the tree lies under the pointer, and the rest of a double click lands
    // there. Only the second press and its release are sent, since the first click went to the
    // hit.
    for (const QString& beneath : {QString("u-anna"), QString(Section::NewFriends.id)}) {
        const QPoint place = tree->visualRect(row(beneath)).center();
        mouse(tree->viewport(), QEvent::MouseButtonDblClick, place);
        mouse(tree->viewport(), QEvent::MouseButtonRelease, place);
        EXPECT_EQ(current(), "u-ines");
        EXPECT_TRUE(says("nameLabel", "Inês Duarte"));
    }
    // An ordinary click afterwards must count again.
    ASSERT_TRUE(clickRow("u-anna"));
    EXPECT_EQ(current(), "u-anna");
}

TEST_F(ContactsTree, eachRowHasItsMenu)
{
    ASSERT_TRUE(openAsAnna());
    ASSERT_TRUE(clickRow("ENTERPRISE"));
    EXPECT_EQ(menuOf("u-clara"), "Add Favorite > Favorite Contacts, Project team");
    // Ben already is a favorite, so he can be deleted or moved, and Project team is missing from
    // his targets. Clara above is offered both classifications.
    EXPECT_EQ(menuOf("u-ben"), "Delete Favorite, Move Favorite To > Favorite Contacts");
    EXPECT_EQ(menuOf("s-project"), "Rename Classification, Delete Classification");
    EXPECT_EQ(menuOf("FAVORITE"), "Add Favorite Classification");
    EXPECT_EQ(menuOf("MYGROUPITEM"), "Create New Group");
    EXPECT_EQ(menuOf("g-dinner"), "");

    ASSERT_TRUE(openAsLuis());
    EXPECT_EQ(menuOf("u-anna"), "Delete Friend, Move Friend To > Sailing club");
    EXPECT_EQ(menuOf(appContext()->getAddressDefaultClassfication()), "Add Friend");
    EXPECT_FALSE(tree->getMenuPopUpIndex().isValid());
}

TEST_F(ContactsTree, aMenuAndAnEditorOutliveTheirRows)
{
    ASSERT_TRUE(openAsAnna());
    ASSERT_TRUE(clickRow("u-ben", Qt::RightButton));
    // Ben disappears while his menu is open. The entry chosen afterwards must not act on the row
    // that has taken his place, so u-sofia has to remain.
    emit hub->sig_delFavorite("u-ben");
    ASSERT_TRUE(waitFor([&] { return !row("u-ben").isValid(); }));
    chooseEntry("Delete Favorite");
    ASSERT_TRUE(catchUp());
    EXPECT_TRUE(row("u-sofia").isValid());

    ASSERT_TRUE(clickRow("s-project", Qt::RightButton));
    chooseEntry("Rename Classification");
    ASSERT_TRUE(tree->getIsEditMode());
    QTest::keyClicks(shown<QLineEdit>("classificationNameLet"), "Half typed");
    // Another window takes the focus from the editor, and the list of classifications then arrives
    // anew. Neither may end the editing or lose the typed text.
    QWidget call;
    call.show();
    call.activateWindow();
    ASSERT_TRUE(waitFor([&call] { return call.isActiveWindow(); }));
    emit WqEnterpriseCacheCtrl::instance()->sig_onGetAllPersonData(appContext()->getCacheClassification());
    ASSERT_TRUE(shown<QLineEdit>("classificationNameLet"));
    EXPECT_EQ(shown<QLineEdit>("classificationNameLet")->text(), "Half typed");
    // Only when the edited classification itself goes do the editor and the edit mode end.
    emit hub->sig_addressClassfication_del("s-project");
    ASSERT_TRUE(waitFor([&] { return !row("s-project").isValid(); }));
    EXPECT_FALSE(tree->getIsEditMode());
    EXPECT_FALSE(shown<QLineEdit>("classificationNameLet"));
}
