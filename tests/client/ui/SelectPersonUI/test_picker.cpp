/*
 * Tests choosing people in SelectPersonWgt and CreateGroupWgt against a local service whose state
 * and failures the tests control. A test signs in, opens a dialog with the options it needs,
 * clicks rows or searches, and then compares the chosen ids, the toasts or the groups that the
 * service holds. Answers arrive through the event loop, so a step that depends on one has to wait
 * for it with waitFor. The later tests delay, lose or ignore the request that creates a group, to
 * see that trying again makes neither too few nor too many.
 */
#include "chat.h"
#include "directory.h"
#include "logic/wqenterprisecachectrl.h"
#include "support/picking.h"
#include "support/plainclient.h"
#include "support/signedinclient.h"
#include "ui/CommonUI/wqdialogmanager.h"
#include "ui/SelectPersonUI/creategroupwgt.h"
#include "ui/SelectPersonUI/personpicker.h"
#include "ui/SelectPersonUI/selectedpersonlistview.h"
#include "ui/SelectPersonUI/selectpersonwgt.h"

#include <QApplication>
#include <QLineEdit>
#include <QSignalSpy>
#include <QTest>

namespace {

class Picker : public SignedInClient
{
protected:
    // The QPointer is null once the dialog has gone by itself, and deleting null does nothing.
    // Otherwise the dialog has to go here, before result, to which its connection writes.
    ~Picker() override { delete dialog; }

    void open(const std::function<void()>& setUp)
    {
        dialog = new SelectPersonWgt;
        QObject::connect(dialog, &SelectPersonWgt::sig_Accept, [this](const QStringList& ids) { result = ids; });
        setUp();
        WqDialogManager::Instance()->createDialog(dialog, "Pick", true);
    }

    CreateGroupWgt* openGroupForm(const QString& name)
    {
        emit hub->sig_showCreateGroupWgt({});
        auto* const form = shown<CreateGroupWgt>();
        form->findChild<QLineEdit*>("groupNameLet")->setText(name);
        return form;
    }

    /// Until the form has closed.
    template<class Form = CreateGroupWgt>
    static bool insist()
    {
        // The form is looked up again at each poll, because a click may have closed it. OK is
        // clicked repeatedly, since a click on a disabled button does nothing.
        return waitFor([] {
            if (shown<Form>()) {
                okButton(shown<Form>())->click();
            }
            return !shown<Form>();
        });
    }

    std::size_t groupsOfAnna(const std::string& name)
    {
        std::size_t count = 0;
        service.run([&](State& state) {
            for (const auto& [id, room] : state.part<Chat>().rooms) {
                // Rooms of this name that somebody else owns don't count; the last test relies on
                // that for Ben's group.
                count += room.name == name && room.ownerId == "u-anna" ? 1 : 0;
            }
        });
        return count;
    }

    QLineEdit* searchField() const { return dialog->findChild<QLineEdit*>("searchLineEdit"); }
    void search(const QString& text) const { searchField()->setText(text); }
    QStringList chosen() const { return dialog->findChild<SelectedPersonListView*>()->getPersonList(); }

    QPointer<SelectPersonWgt> dialog;
    QStringList result;
};

} // namespace

TEST_F(Picker, aDepartmentIsCheckedUpToTheLimitAndKeepsItsMarksWhenTheDirectoryChanges)
{
    ASSERT_TRUE(signIn());
    open([&] {
        dialog->setPersonData({});
        dialog->setCheckLimit(3);
        // Ben takes one of the three places although chosen() doesn't list him, so the department
        // gets only 3 - 1 = 2.
        dialog->setCheckedPerson({"u-ben"}, false);
    });
    clickRow(dialog, "ENTERPRISE");
    clickRow(dialog, "d-engineering");
    clickRow(dialog, "d-client");
    ASSERT_TRUE(waitFor([&] { return pickerRow(dialog, "u-yuki"); }));
    // The third argument ticks the department instead of opening it.
    clickRow(dialog, "d-client", true);
    const QStringList two = chosen();
    ASSERT_EQ(two.size(), 2);
    EXPECT_FALSE(two.contains("u-ben"));
    EXPECT_TRUE(takeToast("Exceed the number limit!"));

    service.run([](State& state) { DirectoryEditor(state, "t-harbour").addPerson("zoe", "Zoe", "d-client"); });
    ASSERT_TRUE(waitFor([&] { return pickerRow(dialog, "u-zoe"); }));
    // The directory has changed under the open dialog, and the rows must have kept their marks.
    EXPECT_TRUE(pickerRow(dialog, two[0])->getIsChecked());

    // Unchecking one makes room for Grace: Ben, two[1] and she are three again.
    clickRow(dialog, two[0]);
    for (int i = 0; i < 2; ++i) { // The second time she stays checked.
        search("grace");
        press(searchField(), Qt::Key_Return); // Nobody is found yet.
        // The field is emptied once the answer has been used, so this marks the end of the search.
        ASSERT_TRUE(waitFor([&] { return searchField()->text().isEmpty(); }));
        EXPECT_EQ(chosen().count("u-grace"), 1);
    }
    search("grace");
    ASSERT_TRUE(waitFor([&] { return pickerRow(dialog, "u-grace"); }));
    EXPECT_TRUE(waitFor([&] { return QFile::exists(pickerRow(dialog, "u-grace")->getHeadUrl()); })); // her photo
    // Escape only empties the field here. The dialog stays open, and the Return after it accepts
    // the choice.
    press(searchField(), Qt::Key_Escape);
    EXPECT_EQ(searchField()->text(), "");
    press(dialog, Qt::Key_Return);
    EXPECT_EQ(result, QStringList({two[1], "u-grace"}));
}

TEST_F(Picker, whoTypesANameAmongTheRowsSearchesAndTheBlankChecksOnlyAfterTheArrows)
{
    ASSERT_TRUE(signIn());
    open([&] { dialog->setPersonData({}); });
    clickRow(dialog, "ENTERPRISE");
    ASSERT_TRUE(waitFor([&] { return pickerRow(dialog, "u-clara"); }));
    for (const char* name : {"ben okafor", "grace"}) {
        pickerRows(dialog)->setFocus();
        for (const char* letter = name; *letter; ++letter) {
            // The focus is asked for at each letter, since typing may move it from the rows to the
            // search field. The blank in the first name must end up in the text and not check a
            // row.
            QTest::keyClick(dialog->focusWidget(), *letter);
        }
        EXPECT_EQ(searchField()->text(), name);
    }
    EXPECT_EQ(chosen(), QStringList());
    okButton(dialog)->click();
    EXPECT_TRUE(dialog->isVisible()) << "whom she has found isn't chosen yet";

    service.delayNext("/user/search", std::chrono::milliseconds(300)); // She types faster.
    press(searchField(), Qt::Key_Return);
    QTest::keyClicks(searchField(), "clara");
    press(searchField(), Qt::Key_Return);
    // The delayed answer for Grace may come after Clara has been asked for, and both must still be
    // chosen.
    EXPECT_TRUE(waitFor([&] { return chosen().contains("u-grace") && chosen().contains("u-clara"); }));

    QTest::keyClick(pickerRows(dialog), Qt::Key_End);
    // After End has moved to a row, the blank checks it. Grace, Clara and this one make three, and
    // the Return that follows must not uncheck it.
    QTest::keyClick(pickerRows(dialog), Qt::Key_Space);
    QTest::keyClick(pickerRows(dialog), Qt::Key_Return);
    EXPECT_EQ(chosen().size(), 3);
}

TEST_F(Picker, okClosesItAfterASearchThatFoundNobodyToChoose)
{
    ASSERT_TRUE(signIn());
    // Three ways to find nobody: no match, a match only with Ben, who is checked already, and a
    // refused request. The first click on OK must wait for the search; a later one closes the
    // dialog.
    for (const QString name : {"nobody", "okafor", "refused"}) {
        open([&] {
            dialog->setPersonData({});
            dialog->setCheckedPerson({"u-ben"}, false);
        });
        if (name == "refused") {
            service.refuseNext("/user/search");
        }
        search(name);
        okButton(dialog)->click();
        ASSERT_TRUE(dialog->isVisible()) << "somebody may still be found";
        ASSERT_TRUE(insist<SelectPersonWgt>()) << name.toStdString();
    }
}

TEST_F(Picker, aPreparedListIsAllThatIsFoundAndOneCheckReplacesTheOther)
{
    ASSERT_TRUE(signIn());
    QList<WqAddressBookPtr> namesakes;
    // Both get the same name, so only their ids tell them apart.
    for (const char* id : {"u-one", "u-two"}) {
        namesakes.append(WqUserPointer::create());
        namesakes.last()->setId(id);
        namesakes.last()->setType("USER");
        namesakes.last()->setName("Ben");
    }
    open([&] {
        dialog->setPersonData(PersonPicker::folderOf("Group Member", namesakes));
        dialog->setIsSingleSelected(true);
    });
    clickRow(dialog, "u-one");
    search("ben");
    // Only the two of the prepared list are found, not the Ben of the directory.
    EXPECT_EQ(pickerRows(dialog)->model()->rowCount(), 2);
    clickRow(dialog, "u-two");
    // Without a search text the whole list is back, where the first row must have lost its mark.
    search({});
    EXPECT_FALSE(pickerRow(dialog, "u-one")->getIsChecked());
    EXPECT_EQ(chosen(), QStringList{"u-two"});
}

TEST_F(Picker, friendsAndGroupsAreOfferedWithoutChangingTheirOrder)
{
    ASSERT_TRUE(signIn("luis@lagoon.test", "t-lagoon"));
    ASSERT_TRUE(waitFor([] { return appContext()->haveGroup("g-regatta") && appContext()->getPersonByID("u-ines"); }));
    const WqAddressBookPtr groups = appContext()->getGroupCacheClassification().first();
    // The order is noted before the dialog gets to work on the cached groups, so that a picker
    // which sorted them in place would be noticed below.
    const QString order = groups->getOrder();
    open([&] {
        dialog->setPersonData({}, true);
        // The limit of 1 covers people and groups together: Ines uses it up, so the group is
        // refused.
        dialog->setCheckLimit(1);
    });
    clickRow(dialog, "u-ines");
    clickRow(dialog, "g-regatta");
    EXPECT_TRUE(takeToast("Select up to 1 contacts and groups"));
    EXPECT_FALSE(pickerRow(dialog, "g-regatta")->getIsChecked());
    EXPECT_EQ(chosen(), QStringList{"u-ines"});
    EXPECT_EQ(groups->getOrder(), order);
}

TEST_F(Picker, aGroupNeedsANameAndIsCreatedWithItsMembers)
{
    ASSERT_TRUE(signIn());
    emit hub->sig_showCreateGroupWgt({});
    auto* form = shown<CreateGroupWgt>();
    ASSERT_TRUE(form);
    QTest::keyClicks(QApplication::focusWidget(), "okafor"); // A name that is typed at once is a member's.
    clickRow(form, "u-ben");
    auto* name = form->findChild<QLineEdit*>("groupNameLet");
    name->setText("  ");
    okButton(form)->click();
    EXPECT_TRUE(takeToast("Group name can't be empty"));
    // The blanks around the name must be cut off, as the group is looked for as Rowing below.
    name->setText(" Rowing ");
    service.refuseNext("createPrivateGroup");
    // The first attempt is refused, and the form has to stay with OK usable again. The second
    // creates the group, whose two members are Anna and Ben.
    for (int attempt = 0; attempt < 2; ++attempt) {
        ASSERT_TRUE(waitFor([&] { return okButton(form)->isEnabled(); }));
        okButton(form)->click();
    }
    EXPECT_TRUE(waitFor([] { return !shown<CreateGroupWgt>(); }));
    EXPECT_TRUE(waitFor([] {
        const auto groups = appContext()->getAllGroup();
        return std::any_of(groups.begin(), groups.end(), [](const WqGroupPtr& group) {
            return group->getName() == "Rowing" && group->getMembers().size() == 2;
        });
    }));
}

TEST_F(Picker, aLateAnswerLeavesTheNextGroupsFormAlone)
{
    ASSERT_TRUE(signIn());
    QSignalSpy created(hub, &WqConnectManager::sig_onGroupCreate);
    service.delayNext("createPrivateGroup", std::chrono::milliseconds(500));
    okButton(openGroupForm("First"))->click();
    shown<CreateGroupWgt>()->close();
    openGroupForm("Second");
    ASSERT_TRUE(waitFor([&] { return created.count() == 1; }));
    // Gives a wrong closing the chance to happen, for the answer to the first form must not close
    // the second.
    settle();
    ASSERT_TRUE(shown<CreateGroupWgt>());
    shown<CreateGroupWgt>()->close();
}

TEST_F(Picker, aGroupOutOfAConversationHasTheOtherAlsoWithoutHisRecord)
{
    ASSERT_TRUE(signIn());
    ASSERT_FALSE(appContext()->getPersonByID("u-nora"));
    CreateGroupWgt* const form = openGroupForm("Two");
    form->setCheckedPerson({"u-nora"});
    // Her id alone has to do, as the cache has no record of her.
    EXPECT_TRUE(form->findChild<SelectedPersonListView*>()->contains("u-nora"));
}

TEST_F(Picker, aGroupThatTheServiceMakesLateIsRecognised)
{
    ASSERT_TRUE(signIn());
    service.forgetReceived();
    service.ignoreNext("createPrivateGroup");
    okButton(openGroupForm("Rowing"))->click();
    ASSERT_TRUE(waitFor([&] { return !service.received("createPrivateGroup").empty(); }));
    QSignalSpy looked(WqEnterpriseCacheCtrl::instance(), &WqEnterpriseCacheCtrl::sig_onGetAllGroupData);
    service.dropConnections();
    // OK becomes usable only after the groups have been fetched again. The spy exists before the
    // connection breaks, so it can't miss that.
    ASSERT_TRUE(waitFor([&] { return looked.count() > 0 && okButton(shown<CreateGroupWgt>())->isEnabled(); }));
    PlainClient desk(service);
    desk.login("anna@harbour.test", "t-harbour");
    // A second client of Anna's makes the group that the first has asked for, which plays the part
    // of a request served late. The next OK must recognise it and not create another.
    desk.call("createPrivateGroup", {"Rowing", {"u-ben"}});
    EXPECT_TRUE(insist());
    EXPECT_EQ(groupsOfAnna("Rowing"), 1U);
    EXPECT_TRUE(takeToast("This has been created. Later changes are not included."));
}

TEST_F(Picker, aGroupIsMadeOnceHoweverOftenOneTriesWhenTheConnectionBreaks)
{
    ASSERT_TRUE(signIn());
    for (const std::size_t wanted : {1, 2}) { // The second of this name is wanted, too.
        // The service creates the group, but the answer gets lost. Trying again must leave the
        // count at wanted, while the second form, with one Rowing there already, must still bring
        // a second.
        service.loseAnswerNext("createPrivateGroup");
        okButton(openGroupForm("Rowing"))->click();
        ASSERT_TRUE(waitFor([&] { return groupsOfAnna("Rowing") == wanted; }));
        service.dropConnections();
        ASSERT_TRUE(insist());
        EXPECT_EQ(groupsOfAnna("Rowing"), wanted);
    }

    service.forgetReceived();
    service.ignoreNext("createPrivateGroup");
    okButton(openGroupForm("Sailing"))->click();
    ASSERT_TRUE(waitFor([&] { return !service.received("createPrivateGroup").empty(); }));
    service.dropConnections();
    PlainClient ben(service);
    ben.login("ben@harbour.test", "t-harbour");
    // Ben's group has the same name and Anna in it, but he owns it. It must not be taken for hers,
    // which still has to be created.
    ben.call("createPrivateGroup", {"Sailing", {"u-anna"}});
    ASSERT_TRUE(insist());
    EXPECT_EQ(groupsOfAnna("Sailing"), 1U);
}
