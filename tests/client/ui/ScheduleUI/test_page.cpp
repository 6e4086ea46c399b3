#include "client/ui/ScheduleUI/listtest.h"
#include "ui/CustomUI/wqmsgbox.h"
#include "ui/ScheduleUI/roomview.h"
#include "ui/SelectPersonUI/selectpersonwgt.h"

#include <QCheckBox>
#include <QClipboard>
#include <QComboBox>
#include <QLineEdit>

namespace {

class ConferencePage : public AtTheConferenceList
{
protected:
    void openOwnRoom()
    {
        ASSERT_NO_FATAL_FAILURE(begin());
        click("reddotBtn_confSetting");
        ASSERT_TRUE(waitFor([] { return text("confRoomNumberTextLbl") == "601000001"; }));
        catchUp();
    }

    static void agree()
    {
        ASSERT_TRUE(waitFor([] { return shown<WqMsgBox>(); }));
        press(shown<WqMsgBox>(), Qt::Key_Return);
        settle();
    }

    nlohmann::json stored(const char* setting)
    {
        nlohmann::json value;
        service.run([&](State& state) { value = state.part<Conferences>().rooms.at("r-anna").settings[setting]; });
        return value;
    }

    static QStringList buttons()
    {
        QStringList usable;
        for (const char* name : {"btnCpyInvt", "btnEdit", "btnDelete", "btnCreate", "btnStart"}) {
            if (shown(name) && shown(name)->isEnabled()) {
                usable << name;
            }
        }
        return usable;
    }
};

} // namespace

TEST_F(ConferencePage, showsTheButtonsAndTheStreamKeyOnlyToThoseWhoMayUseThem)
{
    const nlohmann::json both{{{"type", "USER"}, {"userId", "u-ben"}}, {{"type", "USER"}, {"userId", "u-anna"}}};
    planNow(service, "c-closed", "u-ben",
            {{"startTime", QDateTime::currentMSecsSinceEpoch() + 86'400'000},
             {"roomId", "r-pier"},
             {"inviteMode", "1"},
             {"enableStream", true},
             {"streamKey", "secret"},
             {"participants", both}});
    ASSERT_NO_FATAL_FAILURE(begin());
    EXPECT_EQ(buttons(), QStringList({"btnCpyInvt", "btnEdit", "btnDelete", "btnStart"}));
    click("cpNumBtn");
    EXPECT_EQ(QGuiApplication::clipboard()->text(), text("lblToBeAtndConfNumber"));

    ASSERT_NO_FATAL_FAILURE(choose(ConfRow::CONFERENCE, "c-planning"));
    EXPECT_EQ(buttons(), QStringList({"btnCpyInvt", "btnEdit", "btnStart"}));
    EXPECT_EQ(text("pwdValueLbl"), "Has been set");

    ASSERT_NO_FATAL_FAILURE(choose(ConfRow::CONFERENCE, "c-closed"));
    EXPECT_EQ(buttons(), QStringList{"btnStart"});
    click("confOptWgt");
    EXPECT_EQ(text("enableStreamVLbl"), "Turned on");
    EXPECT_FALSE(shown("streamKeyVLbl"));
}

TEST_F(ConferencePage, deletesWhatTheQuestionNamed)
{
    planMany(1);
    ASSERT_NO_FATAL_FAILURE(begin());
    click("btnDelete");
    ASSERT_NO_FATAL_FAILURE(choose(ConfRow::CONFERENCE, "c0"));
    ASSERT_NO_FATAL_FAILURE(agree());
    ASSERT_TRUE(waitFor([] { return !ids().contains("c-review"); }));
    catchUp();
    EXPECT_EQ(text("confTitleLbl"), "About c0");
}

TEST_F(ConferencePage, offersNoJoinForAConferenceThatIsShownDuringAMeeting)
{
    ASSERT_NO_FATAL_FAILURE(begin());
    appContext()->setSdkIsRunning(true);
    ASSERT_NO_FATAL_FAILURE(choose(ConfRow::CONFERENCE, "c-planning"));
    EXPECT_FALSE(buttons().contains("btnStart"));
    appContext()->setSdkIsRunning(false);
}

TEST_F(ConferencePage, terminatesWhatTheQuestionNamed)
{
    ASSERT_NO_FATAL_FAILURE(begin());
    QString ended;
    const QObject listener;
    QObject::connect(WqConfCtrl::Instance(), &WqConfCtrl::sig_confControlterminate, &listener,
                     [&](const QString& id) { ended = id; });
    EXPECT_FALSE(shown("btnTerminate"));
    shown("btnStart")->parent()->findChild<QAbstractButton*>("btnTerminate")->click();
    ASSERT_NO_FATAL_FAILURE(choose(ConfRow::CONFERENCE, "c-planning"));
    ASSERT_NO_FATAL_FAILURE(agree());
    EXPECT_EQ(ended, "c-review");
}

TEST_F(ConferencePage, withdrawsARoomOnlyFromThoseWhoWereChosen)
{
    ASSERT_NO_FATAL_FAILURE(openOwnRoom());
    WqConferenceRoom room = static_cast<RoomView*>(shown("confRoomPage"))->room();
    WqUserList members;
    for (const char* id : {"u-anna", "u-ben", "u-chen"}) {
        members.append(WqPerson());
        members.last().setId(id);
    }
    room.setUserInfos(members);
    room.setUserIds({});
    emit WqConfCtrl::Instance()->sig_setCurConfRoom(room);

    QStringList sent;
    const QObject listener;
    QObject::connect(WqConfCtrl::Instance(), &WqConfCtrl::sig_confRoomupdate, &listener,
                     [&](const WqConferenceRoom& edited) { sent = edited.getUserIds(); });
    click("delMemberBtn_3");
    emit shown<SelectPersonWgt>()->sig_Accept({"u-ben"});
    shown<SelectPersonWgt>()->close();
    ASSERT_NO_FATAL_FAILURE(agree());
    EXPECT_EQ(sent, QStringList({"u-anna", "u-chen"}));
}

TEST_F(ConferencePage, takesBackARefusedChangeOfTheRoomAndKeepsTheOthers)
{
    ASSERT_NO_FATAL_FAILURE(openOwnRoom());
    click("confRoomOptHeadWgt");
    service.refuseNext("put /meetingroom");
    for (const char* option : {"waitingRoomCbx", "captionsCbx", "breakoutRoomCbx"}) {
        click(option);
    }
    ASSERT_TRUE(waitFor([&] { return stored("breakoutRoom") == true; }));
    catchUp();
    EXPECT_EQ(stored("closedCaption"), true);
    EXPECT_EQ(stored("waitingRoom"), false);
    EXPECT_FALSE(shown<QCheckBox>("waitingRoomCbx")->isChecked());
    EXPECT_TRUE(shown<QCheckBox>("captionsCbx")->isChecked());

    click("autoGenConfNumCbx");
    EXPECT_TRUE(waitFor([] { return appContext()->getMyConfRoom().getUsePmi(); })) << "\"New\" goes by it";
}

TEST_F(ConferencePage, dropsTheWatermarkOfARoomThatOpensToGuests)
{
    ASSERT_NO_FATAL_FAILURE(openOwnRoom());
    auto* mode = shown("confRoomPage")->findChild<QComboBox*>("invitaionComboBox");
    EXPECT_FALSE(mode->isVisible());
    click("confRoomOptHeadWgt");
    emit mode->activated(2);
    click("watermarkCbx");
    ASSERT_TRUE(waitFor([&] { return stored("watermark") == true; }));
    emit mode->activated(0);
    ASSERT_TRUE(waitFor([&] { return stored("inviteMode") == "0"; }));
    EXPECT_EQ(stored("watermark"), false);
}

TEST_F(ConferencePage, savesAPasscodeWhenTheUserLeavesItUnlessItIsTooShort)
{
    ASSERT_NO_FATAL_FAILURE(openOwnRoom());
    const auto typeAndLeave = [](const QString& passcode) {
        click("editPasscodeBtn");
        ASSERT_NO_FATAL_FAILURE(agree());
        shown<QCheckBox>("pwdSetCbx")->setChecked(true);
        shown<QLineEdit>("pwdSetLet")->setText(passcode);
        mouse(shown("confTitleLbl"), QEvent::MouseButtonPress, {1, 1});
        catchUp();
    };
    typeAndLeave("4711");
    EXPECT_EQ(stored("passcode"), "4711");
    EXPECT_EQ(text("rPasscodeStatus"), "Has been set");

    typeAndLeave("12");
    EXPECT_TRUE(takeToast("Please input 4~6 digits"));
    mouse(shown("confTitleLbl"), QEvent::MouseButtonPress, {1, 1});
    EXPECT_FALSE(takeToast("Please input 4~6 digits")) << "told once";
    EXPECT_EQ(stored("passcode"), "4711");

    click("editPasscodeBtn");
    ASSERT_NO_FATAL_FAILURE(agree());
    click("pwdSetCbx");
    EXPECT_TRUE(waitFor([&] { return stored("passcode") == ""; }));
}
