/*
 * Drives the pages of the contacts in a whole client against a test service: a group's page, a
 * person's page and card, friend requests and the notice of a group. The tests act through widgets
 * or through signals of the hub, then wait for the widgets to change or look at what the service
 * received. Refusals and delays are ordered from the service before the step that they shall hit.
 * Other people, or the user's second computer, act through a PlainClient.
 */
#include "contactstest.h"
#include "filemanager/wqavatarmanager.h"
#include "logic/wqconfctrl.h"
#include "logic/wqmsgctrl.h"
#include "support/plainclient.h"
#include "ui/AddressBookUI/addressbooksearchlistview.h"
#include "ui/AddressBookUI/groupactions.h"
#include "ui/AddressBookUI/newfriendreqlistview.h"
#include "ui/AddressBookUI/treeviewitemdelegate.h"
#include "ui/PopupUI/groupannouncementwgt.h"
#include "ui/PopupUI/personinfoview.h"
#include "ui/ScheduleUI/createconferencewgt.h"
#include "ui/SelectPersonUI/selectedpersonlistview.h"
#include "ui/SelectPersonUI/selectpersonwgt.h"

#include <QComboBox>
#include <QPlainTextEdit>
#include <QSignalSpy>

namespace {

// Luis owns g-regatta, which has three members at the start. Ines is signed in beside him as a
// plain client, so that a test can let her act on the same group.
class GroupPage : public InContacts
{
protected:
    void SetUp() override
    {
        ASSERT_TRUE(openAsLuis());
        ASSERT_TRUE(clickRow("g-regatta"));
        // The members and the button for handing over the group may come later than the click, so
        // a test must not begin before both are there.
        ASSERT_TRUE(waitFor([] { return members().size() == 3 && shown("transferGroupBtn"); }));
        ines.login("ines@lagoon.test", "t-lagoon");
    }

    // Reads the list of the visible page, so it needs a group's page in front.
    static QStringList members() { return shown<SelectedPersonListView>("groupMemberListView")->getPersonList(); }

    static bool counts(int number)
    {
        return waitFor([number] {
            return members().size() == number &&
                   shown<QLabel>("groupMemberCountLbl")->text().contains(QString::number(number));
        });
    }

    // Hands the ids to the picker's own signal instead of ticking rows, so it tests what follows a
    // choice and not the choosing. A failed ASSERT leaves only this helper, and the calling test
    // goes on.
    static void pick(const QString& button, const QStringList& ids)
    {
        ASSERT_TRUE(clickButton(button));
        auto* const picker = shown<SelectPersonWgt>();
        ASSERT_TRUE(picker);
        emit picker->sig_Accept(ids);
        picker->close();
    }

    PlainClient ines{service};
};

using PersonPage = InContacts;
using FriendRequests = InContacts;
using GroupMembers = InContacts;
using GroupNotice = InSession;

} // namespace

TEST_F(GroupPage, membersComeAndGoWhileTheOwnerTypes)
{
    EXPECT_EQ(members().first(), "u-luis");
    pick("addGroupMemberBtn", {"u-kofi"}); // No friend: the context doesn't know him.
    // Three and Kofi make four, without Anna it is three, and without Ines, who leaves below, two.
    ASSERT_TRUE(counts(4));
    EXPECT_EQ(appContext()->getGroupByID("g-regatta")->getByUserID("u-kofi")->getName(), "Kofi Mensah");
    pick("delGroupMemberBtn", {"u-anna"});
    ASSERT_TRUE(counts(3));

    // A filter and a half-typed name are open when Ines leaves; renewing the members must clear
    // neither.
    shown<QLineEdit>("groupMemberSearchLet")->setText("ko");
    ASSERT_TRUE(clickButton("groupNameBtn"));
    QTest::keyClicks(shown<QLineEdit>("groupNameLet"), "<b>Autumn");
    ines.call("leaveRoom", {"g-regatta"});
    ASSERT_TRUE(counts(2));
    EXPECT_EQ(shown<QLineEdit>("groupMemberSearchLet")->text(), "ko");
    ASSERT_TRUE(shown("groupNameLet"));
    press(shown("groupNameLet"), Qt::Key_Return);
    EXPECT_TRUE(says("groupNameTextLbl", "<b>Autumn"));
    EXPECT_EQ(row("g-regatta").data(TreeModel::Role_DisplayName), "<b>Autumn");
    // Exactly one request: neither the typing nor the change of members may save the name.
    EXPECT_EQ(service.received("saveRoomSettings").size(), 1U);
}

TEST_F(GroupPage, aRefusedChoiceGoesBack)
{
    ASSERT_TRUE(clickButton("groupOptionsBtn"));
    auto* const way = shown<QComboBox>("groupInviteWayCbb");
    const int before = way->currentIndex();
    service.refuseNext("quivvelSetEnrollmentType");
    // 1 - before switches between the entries 0 and 1. The setback after the refusal must not be
    // sent as a new choice, or the service would have received three requests instead of two.
    way->setCurrentIndex(1 - before);
    ASSERT_TRUE(waitFor([&] { return way->currentIndex() == before; }));
    way->setCurrentIndex(1 - before);
    // Waiting for the answers first makes sure that the choice would have gone back by now if it
    // were to.
    ASSERT_TRUE(catchUp());
    EXPECT_EQ(way->currentIndex(), 1 - before);
    EXPECT_EQ(service.received("quivvelSetEnrollmentType").size(), 2U);
}

TEST_F(GroupPage, whatIsTypedOrPickedStaysUntilItHasArrived)
{
    ASSERT_TRUE(clickButton("groupNameBtn"));
    QTest::keyClicks(shown<QLineEdit>("groupNameLet"), "Autumn");
    service.refuseNext("saveRoomSettings");
    press(shown("groupNameLet"), Qt::Key_Return);
    // The refusal must have arrived here, or the open editor would prove nothing; the second
    // Return then sends the same text again.
    ASSERT_TRUE(catchUp());
    ASSERT_TRUE(shown("groupNameLet"));
    press(shown("groupNameLet"), Qt::Key_Return);
    EXPECT_TRUE(says("groupNameTextLbl", "Autumn"));

    ASSERT_TRUE(clickButton("groupNoticeBtn"));
    shown<QPlainTextEdit>("announcementTextEdit")->setPlainText("We start at nine");
    service.refuseNext("saveRoomSettings");
    ASSERT_TRUE(clickButton("okBtn"));
    // The button is off while the request runs. The next clickButton() waits until the refusal
    // switches it on again, so it can't click too early.
    EXPECT_FALSE(shown("okBtn")->isEnabled());
    ASSERT_TRUE(clickButton("okBtn"));
    EXPECT_TRUE(waitFor([] { return !shown<GroupAnnouncementWgt>(); }));
    EXPECT_TRUE(says("groupNoticeTextLbl", "We start at nine"));

    // The dialog belongs to the group for which it was opened: its text must reach g-regatta
    // although the object has no group any more.
    GroupActions beside;
    beside.setGroup(appContext()->getGroupByID("g-regatta"));
    beside.editNotice();
    beside.setGroup({}); // Another conversation is shown by then.
    shown<QPlainTextEdit>("announcementTextEdit")->setPlainText("No, at ten");
    ASSERT_TRUE(clickButton("okBtn"));
    EXPECT_TRUE(says("groupNoticeTextLbl", "No, at ten"));

    ASSERT_TRUE(clickButton("delGroupMemberBtn"));
    auto* const picker = shown<SelectPersonWgt>();
    picker->checkPersons({appContext()->getPersonByID("u-anna")});
    service.refuseNext("removeUsersFromRoom");
    press(picker, Qt::Key_Return);
    ASSERT_TRUE(catchUp());
    // A success that belongs to another request must not close the picker, which still holds the
    // refused choice.
    emit hub->sig_onGroupChangeOwner("g-regatta", "u-luis"); // That answers somebody else.
    ASSERT_TRUE(shown<SelectPersonWgt>());
    press(picker, Qt::Key_Return);
    EXPECT_TRUE(counts(2));
    EXPECT_TRUE(waitFor([] { return !shown<SelectPersonWgt>(); }));
}

TEST_F(GroupPage, aQuestionCountsOnlyForTheGroupThatItNamed)
{
    // The question names g-regatta, but by the time of the Return key the new group is in front.
    // Neither group may be erased then.
    ASSERT_TRUE(clickButton("dismissGroupBtn"));
    emit hub->sig_groupCreate("Another", {"u-ines"}, {}, "all", false);
    ASSERT_TRUE(says("groupNameTextLbl", "Another"));
    press(shown<WqMsgBox>(), Qt::Key_Return);
    ASSERT_TRUE(catchUp());
    EXPECT_TRUE(service.received("eraseRoom").empty());

    // Asked afresh, the question fits the shown group and erases it, so that g-regatta alone is
    // left below MYGROUPITEM.
    ASSERT_TRUE(clickButton("dismissGroupBtn"));
    press(shown<WqMsgBox>(), Qt::Key_Return);
    EXPECT_TRUE(waitFor([] { return shown("pageEmptyTip"); }));
    EXPECT_EQ(rowsBelow(*tree->model(), row("MYGROUPITEM")), "g-regatta");
}

TEST_F(GroupPage, beingRemovedLeavesTheUserWhereHeIs)
{
    pick("transferGroupBtn", {"u-ines"});
    // As a plain member Luis sees the button to quit, and no longer those to dismiss or rename.
    ASSERT_TRUE(waitFor([] { return shown("quitGroupBtn") && !shown("dismissGroupBtn") && !shown("groupNameBtn"); }));
    emit hub->sig_ctrlJumpPage(30, 31, 39);
    shown<QLineEdit>("searchLineEdit")->setText("weekly");
    // Ines owns the group now and may erase it, while Luis is on another page with a search typed;
    // neither may change.
    ines.call("eraseRoom", {"g-regatta"});
    ASSERT_TRUE(waitFor([&] { return !row("g-regatta").isValid(); }));
    EXPECT_TRUE(shown("page_child_conference"));
    EXPECT_EQ(shown<QLineEdit>("searchLineEdit")->text(), "weekly");
    emit hub->sig_ctrlJumpPage(10, 11, 19);
    EXPECT_TRUE(shown("pageEmptyTip"));
}

TEST_F(GroupMembers, areAskedForAgainAfterARefusal)
{
    ASSERT_TRUE(openAsLuis());
    service.refuseNext("getUsersOfRoom");
    ASSERT_TRUE(clickRow("g-regatta"));
    ASSERT_TRUE(waitFor([&] { return service.received("getUsersOfRoom").size() == 1; }));
    // The label first stands without a number. The number comes although the test clicks nothing
    // more, so the client itself has to ask again.
    EXPECT_TRUE(says("groupMemberCountLbl", "Group Member"));
    EXPECT_TRUE(says("groupMemberCountLbl", "Group Member (3 peoples)"));
}

TEST_F(PersonPage, followsTheUsersOtherComputer)
{
    ASSERT_TRUE(openAsLuis());
    ASSERT_TRUE(clickRow("u-ines"));
    ASSERT_TRUE(waitFor([] { return shown("sendMsgBtn"); }));
    // A second client of the same user changes the contacts through the service's REST interface;
    // the window must follow without a step of its own user.
    PlainClient desk(service);
    desk.login("luis@lagoon.test", "t-lagoon");
    const std::string book = "/api/quivvel/addressbook/1.0";
    const std::string ines = book + "/user/u-luis/contact/u-ines";
    desk.rest("put", ines, {{"name", "First mate"}, {"type", "HUMANS"}});
    EXPECT_TRUE(waitFor([&] { return row("u-ines").data(Qt::AccessibleTextRole) == "First mate"; }));
    desk.rest("put", book + "/contactrequest", {{"applyUserId", "u-fangyu"}, {"status", "agree"}});
    EXPECT_TRUE(hasRow("u-fangyu"));
    desk.rest("delete", ines, {{"type", "HUMANS"}});
    EXPECT_TRUE(waitFor([&] { return !row("u-ines").isValid() && !shown("sendMsgBtn"); }));
}

TEST_F(PersonPage, aRemarkSurvivesDetailsAndARefusal)
{
    ASSERT_TRUE(openAsLuis());
    ASSERT_TRUE(clickRow("u-ines"));
    service.refuseNext("/contact/u-ines");
    ASSERT_TRUE(clickButton("editBtn"));
    QTest::keyClicks(shown<QLineEdit>("remarkTextLet"), "Captain");
    // The person's details are asked for in the middle of the typing, and their answer must leave
    // the editor open.
    emit hub->sig_userDetailIinfoByUid("u-ines");
    ASSERT_TRUE(catchUp());
    ASSERT_TRUE(shown("remarkTextLet"));
    press(shown("remarkTextLet"), Qt::Key_Return);
    ASSERT_TRUE(catchUp());
    ASSERT_TRUE(shown("remarkTextLet"));
    press(shown("remarkTextLet"), Qt::Key_Return);
    EXPECT_TRUE(says("remarkLabel", "Captain"));
    EXPECT_EQ(service.received("/contact/u-ines").size(), 2U);
    EXPECT_EQ(row("u-ines").data(TreeModel::Role_DisplayName), "Captain");
}

TEST_F(PersonPage, aCardCallsItsOwnPersonAndAFailedTryCallsNobodyLater)
{
    ASSERT_TRUE(openAsAnna());
    // Without an own room the button would open the form instead of calling, as the test with Nora
    // shows.
    ASSERT_TRUE(waitFor([] { return !appContext()->getMyConfRoom().getRoomId().isEmpty(); }));
    QList<WqConference> calls;
    QObject ears;
    QObject::connect(WqConfCtrl::Instance(), &WqConfCtrl::sig_confCreate, &ears,
                     [&](const WqConference& call) { calls << call; });
    ASSERT_TRUE(clickRow("u-ben"));
    ASSERT_TRUE(says("departmentLabel", "Client"));
    // The call needs the person's details first. That request fails here, and details of somebody
    // else that come later must not start the call after all.
    service.refuseNext("quivvelGetUserById");
    ASSERT_TRUE(clickButton("videoBtn"));
    emit hub->sig_userDetailIinfoByUid("u-anna");
    ASSERT_TRUE(catchUp());
    EXPECT_TRUE(calls.isEmpty());

    service.ignoreNext("/conference");
    const auto grace = WqUserPointer::create();
    grace->setId("u-grace");
    emit hub->sig_showPersonInfoView(PersonInfoView::Other, grace);
    ASSERT_TRUE(clickButton("videoInviteToolBtn"));
    // Failures that concern others must not end the wait for Grace's details; the call still
    // comes, once.
    emit hub->sig_onCommonResult("WqQorUserListProcess", "About somebody else");
    emit hub->sig_onUserInfoRefused("u-gone");
    ASSERT_TRUE(waitFor([&] { return calls.size() == 1; }));
    EXPECT_EQ(calls.first().getParticipants().last().getId(), "u-grace");
    EXPECT_EQ(calls.first().getRoomId(), appContext()->getMyConfRoom().getRoomId());
    EXPECT_FALSE(shown<PersonInfoView>());
}

TEST_F(PersonPage, itsButtonsAndAGroupsLeadToChatAndToTheForm)
{
    ASSERT_TRUE(openAsAnna());
    ASSERT_TRUE(waitFor([] { return !appContext()->getMyavalibleConfRoom().isEmpty(); }));
    ASSERT_TRUE(clickRow("u-ben") && clickButton("shareCardBtn"));
    emit shown<SelectPersonWgt>()->sig_Accept({"g-dinner", "u-sofia"});
    shown<SelectPersonWgt>()->close();
    ASSERT_TRUE(waitFor([this] { return service.received("sendMessage").size() == 2; }));
    EXPECT_NE(service.received("sendMessage").front().content.find("g-dinner"), std::string::npos);

    ASSERT_TRUE(clickButton("sendMsgBtn"));
    EXPECT_TRUE(shown("page_main_chatsession"));
    // The session's id joins the two user ids, u-anna and u-ben, with nothing between them.
    EXPECT_EQ(WqMsgCtrl::Instance()->curSessionId(), "u-annau-ben");

    emit hub->sig_ctrlJumpPage(10, 11, 19);
    ASSERT_TRUE(clickRow("g-dinner") && clickButton("groupVideoBtn"));
    ASSERT_TRUE(waitFor([] { return shown<CreateConferenceWgt>(); }));
    EXPECT_EQ(shown<CreateConferenceWgt>()->getAssociateGroupId(), "g-dinner");
    shown<CreateConferenceWgt>()->close();
}

TEST_F(PersonPage, newWithoutAnOwnRoomOpensTheFormAndWithoutAnySaysSo)
{
    ASSERT_TRUE(open("nora@harbour.test", "t-harbour", {"ENTERPRISE"}));
    ASSERT_TRUE(waitFor([] { return !appContext()->getMyavalibleConfRoom().isEmpty(); }));
    emit hub->sig_setCurrentItem("u-ben");
    ASSERT_TRUE(waitFor([&] { return current() == "u-ben"; }));
    ASSERT_TRUE(clickButton("videoBtn"));
    ASSERT_TRUE(waitFor([] { return shown<CreateConferenceWgt>(); }));
    const auto lists = shown<CreateConferenceWgt>()->findChildren<SelectedPersonListView*>();
    EXPECT_TRUE(std::any_of(lists.begin(), lists.end(), [](const auto* list) { return list->contains("u-ben"); }));
    shown<CreateConferenceWgt>()->close();

    // At the last moment, since the form's own question fills the list again.
    QObject listener;
    QObject::connect(hub, &WqConnectManager::sig_onSearchUserInfoByID, &listener,
                     [] { appContext()->setMyavalibleConfRoom({}); });
    ASSERT_TRUE(clickButton("videoBtn"));
    EXPECT_TRUE(waitFor([] { return shown<WqMsgBox>(); }));
}

TEST_F(PersonPage, aFriendsRowGetsHisPortraitAtTheLatestWithTheNextConnection)
{
    const char* const PORTRAIT = "/users.getAvatar?username=anna";
    service.refuseNext(PORTRAIT);
    ASSERT_TRUE(openAsLuis());
    const WqUserPointer anna = appContext()->getPersonByID("u-anna");
    ASSERT_TRUE(anna && !anna->getHeadUrl().isEmpty());
    // The picture with the initial may stand in the file where the portrait is expected, so their
    // sizes tell them apart.
    const QSize ofInitial = WqAvatarManager::nameToImage("Anna").size();
    const auto hasPortrait = [&] {
        const QImage stored = QImage::fromData(readFile(anna->getLocalPath()));
        return !stored.isNull() && stored.size() != ofInitial;
    };
    EXPECT_TRUE(waitFor([&] { return !service.received(PORTRAIT).empty(); }));
    EXPECT_FALSE(hasPortrait());
    service.dropConnections();
    // The client connects again by itself and must then ask for the portrait once more.
    EXPECT_TRUE(waitFor(hasPortrait));
}

TEST_F(PersonPage, aSearchThatFailedIsMadeAgainWhenTheLineIsBack)
{
    ASSERT_TRUE(openAsAnna());
    // Two separate searches fail: the one in the contacts goes to /user/search, the one for new
    // friends to quivvelSearchUser. Both must be repeated after the break without a new click.
    service.refuseNext("/user/search");
    service.refuseNext("quivvelSearchUser");
    shown<QLineEdit>("searchLineEdit")->setText("okafor");
    const auto* const hits = shown<AddressBookSearchListView>();
    EXPECT_TRUE(waitFor([&] { return hits->emptyText() == "The search failed"; }));
    emit hub->sig_showSearchFriendWgt({});
    shown<QLineEdit>("searchUserLet")->setText("ben@harbour.test");
    ASSERT_TRUE(clickButton("searchUserBtn"));
    EXPECT_TRUE(says("searchResultTipLbl", "The search failed"));
    service.dropConnections();
    EXPECT_TRUE(waitFor([&] { return hits->model()->rowCount() == 1 && shown("personInfoToolBtn"); }));
}

TEST_F(PersonPage, aLateAnswerDoesNotStandUnderTheNextSearch)
{
    ASSERT_TRUE(openAsLuis());
    emit hub->sig_showSearchFriendWgt({});
    QSignalSpy answers(hub, &WqConnectManager::sig_onSearchUserInfo);
    // The first search is answered half a second late, so the answer about Kofi can come after the
    // one about nobody. Both are awaited before the check, or the late one could still spoil the
    // result unseen.
    service.delayNext("quivvelSearchUser", std::chrono::milliseconds(500));
    for (const char* text : {"kofi@lagoon.test", "nobody@lagoon.test"}) {
        shown<QLineEdit>("searchUserLet")->setText(text);
        ASSERT_TRUE(clickButton("searchUserBtn"));
    }
    ASSERT_TRUE(waitFor([&] { return answers.count() == 2; }));
    EXPECT_TRUE(says("searchResultTipLbl", "No qualified users were found"));

    shown<QLineEdit>("searchUserLet")->setText("kofi@lagoon.test");
    ASSERT_TRUE(clickButton("searchUserBtn"));
    ASSERT_TRUE(waitFor([] { return shown("personInfoToolBtn"); }));
    // Changing the text takes the found person away at once, since he no longer belongs to it.
    press(shown("searchUserLet"), Qt::Key_Backspace);
    EXPECT_FALSE(shown("personInfoToolBtn"));
}

TEST_F(PersonPage, returnDoesNothingOnTheOwnCard)
{
    ASSERT_TRUE(openAsLuis());
    emit hub->sig_showPersonInfoView(PersonInfoView::Other, appContext()->getMySelfInfo());
    // Keys go to the focus widget, which exists only once a window is active. Return there must
    // not press btnLogout.
    ASSERT_TRUE(waitFor([] { return shown("btnLogout") && shown<PersonInfoView>()->isActiveWindow(); }));
    press(QApplication::focusWidget(), Qt::Key_Return);
    ASSERT_TRUE(shown<PersonInfoView>());
    press(QApplication::focusWidget(), Qt::Key_Escape);
    EXPECT_FALSE(shown<PersonInfoView>());
}

TEST_F(PersonPage, theDepartmentRevealsThePersonBesideHisFavouriteRow)
{
    ASSERT_TRUE(openAsAnna());
    ASSERT_TRUE(clickRow("u-ben"));
    ASSERT_TRUE(says("departmentLabel", "Client"));
    QTest::mouseClick(shown("departmentLabel"), Qt::LeftButton);
    // Ben has two rows with the same id, so the parent is compared: it has to be the row below
    // d-client.
    EXPECT_TRUE(waitFor([&] { return row("d-client").isValid() && tree->currentIndex().parent() == row("d-client"); }));
    EXPECT_EQ(current(), "u-ben");
}

TEST_F(FriendRequests, aRefusedRequestIsSentAgainIntoItsClassification)
{
    ASSERT_TRUE(openAsLuis());
    // The classification is chosen before the request form opens and goes with the request as
    // setId; afterwards it is empty again.
    appContext()->setClassification("s-sailing");
    WqReqFriend kofi;
    kofi.setId("u-kofi");
    emit hub->sig_showAddFriendReqWgt(kofi);
    service.forgetReceived();
    // With 201 characters nothing is sent, with 200 it is: the service counts two requests, the
    // refused one and its repetition.
    shown<QPlainTextEdit>()->setPlainText(QString(201, 'x'));
    ASSERT_TRUE(clickButton("okBtn"));
    shown<QPlainTextEdit>()->setPlainText(QString(200, 'x'));
    service.refuseNext("/contactrequest");
    ASSERT_TRUE(clickButton("okBtn"));
    EXPECT_FALSE(shown("okBtn")->isEnabled());
    ASSERT_TRUE(clickButton("okBtn"));
    ASSERT_TRUE(waitFor([] { return !shown("AddFriendReqWgt"); }));
    ASSERT_EQ(service.received("/contactrequest").size(), 2U);
    EXPECT_EQ(service.received("/contactrequest").back().body["setId"], "s-sailing");
    EXPECT_EQ(appContext()->getClassification(), "");
}

TEST_F(FriendRequests, oneThatWasAnsweredElsewhereIsOpenNoMore)
{
    ASSERT_TRUE(openAsLuis());
    PlainClient desk(service);
    desk.login("luis@lagoon.test", "t-lagoon");
    desk.rest("put", "/api/quivvel/addressbook/1.0/contactrequest", {{"applyUserId", "u-fangyu"}, {"status", "agree"}});
    // This refusal comes after the agreement from the other computer, which stands: u-fangyu
    // becomes a friend and the status stays "agree".
    emit hub->sig_answerAddMe("u-fangyu", "refuse");
    EXPECT_TRUE(hasRow("u-fangyu"));
    EXPECT_TRUE(waitFor([] { return appContext()->getAddMelist().value(0).getStatus() == "agree"; }));
}

TEST_F(FriendRequests, aFriendAndAGroupThatComeWhileTheContactsAreLoadedStay)
{
    ASSERT_TRUE(openAsLuis());
    emit hub->sig_addFriends("u-kofi", {}, {});
    ASSERT_TRUE(catchUp());
    PlainClient kofi(service);
    kofi.login("kofi@lagoon.test", "t-lagoon");
    QSignalSpy invited(hub, &WqConnectManager::sig_onGroupInvited);
    QSignalSpy created(hub, &WqConnectManager::sig_onGroupCreate);
    const std::function<void()> byOthers = [&] {
        kofi.rest("put", "/api/quivvel/addressbook/1.0/contactrequest",
                  {{"applyUserId", "u-luis"}, {"status", "agree"}});
        kofi.call("createPrivateGroup", {"Sailing", {"u-luis"}});
    };
    const std::function<void()> byLuis = [&] {
        emit hub->sig_answerAddMe("u-fangyu", "agree");
        emit hub->sig_groupCreate("Rowing", {"u-ines"}, {}, "all", false);
    };
    for (const auto& change : {byOthers, byLuis}) {
        // Counting begins anew in each round; otherwise the loads of the first would satisfy the
        // wait for two requests.
        service.forgetReceived();
        // Both loads are held back for half a second, so the change comes while they are under
        // way. Their answers may lack the newcomers and must not remove them.
        for (int load = 0; load < 2; ++load) {
            service.delayNext("get /contact/", std::chrono::milliseconds(500));
        }
        QSignalSpy people(hub, &WqConnectManager::sig_onAddressAllUser);
        QSignalSpy groups(hub, &WqConnectManager::sig_onAddressAllGroup);
        emit hub->sig_addressClassfication();
        emit hub->sig_groupClassfication();
        ASSERT_TRUE(waitFor([&] { return service.received("get /contact/").size() >= 2; }));
        change();
        ASSERT_TRUE(waitFor([&] { return !people.empty() && !groups.empty(); }));
        ASSERT_TRUE(catchUp());
    }
    EXPECT_TRUE(hasRow("u-kofi"));
    EXPECT_TRUE(hasRow("u-fangyu"));
    ASSERT_TRUE(waitFor([&] { return !invited.empty() && !created.empty(); }));
    // The ids of new groups aren't known beforehand, so they are taken from the recorded signals:
    // the second argument of the invitation, the first of the creation.
    EXPECT_TRUE(hasRow(invited[0][1].value<WqGroupPtr>()->getId()));
    EXPECT_TRUE(hasRow(created[0][0].value<WqGroupPtr>()->getId()));
}

TEST_F(FriendRequests, areAnsweredByKeyboard)
{
    ASSERT_TRUE(openAsLuis());
    ASSERT_TRUE(clickRow("NEWFRIENDITEM"));
    auto* const list = shown<NewFriendReqListView>();
    ASSERT_TRUE(waitFor([&] { return list->model()->rowCount() == 1 && list->isActiveWindow(); }));
    list->setFocus(Qt::TabFocusReason);
    // Two steps forward and one back end where Space accepts the request. Once it is answered, the
    // list has nothing more to step to, so the next Tab leaves it.
    for (const Qt::Key key : {Qt::Key_Tab, Qt::Key_Tab, Qt::Key_Backtab, Qt::Key_Space}) {
        QTest::keyClick(list, key);
    }
    EXPECT_TRUE(hasRow("u-fangyu"));
    QTest::keyClick(list, Qt::Key_Tab);
    EXPECT_FALSE(list->hasFocus());
}

TEST_F(FriendRequests, clearDeletesThemAllAndTheRedDotGoes)
{
    ASSERT_TRUE(openAsLuis());
    const auto* const rows = qobject_cast<TreeViewItemDelegate*>(tree->itemDelegate());
    ASSERT_TRUE(waitFor([&] { return rows->getIsDrawUnRead(); }));
    ASSERT_TRUE(clickRow("NEWFRIENDITEM"));
    ASSERT_TRUE(clickButton("clearBtn"));
    EXPECT_TRUE(waitFor([] { return shown<NewFriendReqListView>()->model()->rowCount() == 0; }));
    EXPECT_FALSE(shown("clearBtn")->isEnabled());
    EXPECT_FALSE(rows->getIsDrawUnRead());
}

TEST_F(GroupNotice, keepsItsLimitAndIsNeverAcceptedWhenOnlyRead)
{
    GroupAnnouncementWgt dialog;
    auto* const editor = dialog.findChild<QPlainTextEdit*>();
    dialog.setAnnouncement(QString(1020, '.'), false);
    editor->moveCursor(QTextCursor::Start);
    editor->insertPlainText("0123456789");
    // The limit is 1024: beside 1020 characters there is room for 4, so the insertion is cut to
    // 0123, the old text stays whole and the cursor stands after the inserted part.
    EXPECT_EQ(editor->toPlainText(), "0123" + QString(1020, '.'));
    EXPECT_EQ(editor->textCursor().position(), 4);

    QObject::connect(&dialog, &GroupAnnouncementWgt::sig_Accept, [] { ADD_FAILURE(); });
    // 1501 characters are cut to 1024. The text is for reading only, so Return closes the dialog
    // without sig_Accept, whose handler would fail the test.
    dialog.setAnnouncement("a" + QString(1500, '.'), true);
    EXPECT_EQ(editor->toPlainText(), "a" + QString(1023, '.'));
    dialog.show();
    press(&dialog, Qt::Key_Return);
    EXPECT_FALSE(dialog.isVisible());
}
