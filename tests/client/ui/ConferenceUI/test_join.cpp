/*
 * Follows a user from the join dialog to the point where a conference or a guest sign-in begins.
 * The fixture starts the login window and opens the dialog through its button's slot; the tests
 * fill in number and name, press Return and watch the signals and the shared context and config.
 * For a guest, the service is first asked which tenant a number belongs to, and the sign-in
 * follows its answer. A signed-in user skips that step and joins directly through WqConfCtrl.
 */
#include "client/ui/LoginUI/logintest.h"
#include "instance.h"
#include "logic/settingworkflow.h"
#include "logic/wqconfctrl.h"
#include "logic/wqconfrecordctrl.h"
#include "ui/CommonUI/wqdialogmanager.h"
#include "ui/ConferenceUI/joinconferencewgt.h"
#include "ui/CustomUI/wqmsgbox.h"

#include <QCheckBox>
#include <QTest>

namespace {

class Join : public LoginTest
{
protected:
    // The slot is called by name, which works even where it isn't public. If no join dialog comes
    // up, the cast leaves a null pointer; a constructor can't end a test with ASSERT, so tests
    // that use this dialog check it first.
    Join()
    {
        start();
        QMetaObject::invokeMethod(window, "on_gotoJoinConfBtn_clicked");
        dialog = qobject_cast<JoinConferenceWgt*>(QApplication::activeModalWidget());
    }
    ~Join() override
    {
        if (dialog) {
            dialog->close();
        }
    }

    void fillIn(const QString& number, const QString& name) const
    {
        dialog->findChild<QComboBox*>("confNumCbx")->setEditText(number);
        dialog->findChild<QLineEdit*>("nameLet")->setText(name);
    }

    static WqConference knownConference()
    {
        WqConference known;
        known.setTitle("Harbour");
        known.setConferenceDialNumber("88001");
        return known;
    }

    // Becomes null by itself when the dialog is deleted. The destructor relies on that, and a test
    // can wait for it to learn that the dialog has gone.
    QPointer<JoinConferenceWgt> dialog;
};

TEST_F(Join, whoWasRefusedFindsHisNumberAgain)
{
    ASSERT_TRUE(dialog);
    context.setGuestDial("88001");
    // The record is written before the dialog is closed and opened again, so the new dialog can
    // find the number that the guest tried last.
    ASSERT_TRUE(WqConfRecordCtrl().appendConf(knownConference()));
    dialog->close();
    QMetaObject::invokeMethod(window, "on_gotoJoinConfBtn_clicked");
    dialog = shown<JoinConferenceWgt>();
    ASSERT_TRUE(dialog);
    const auto* number = dialog->findChild<QComboBox*>("confNumCbx");
    ASSERT_TRUE(waitFor([&] { return number->count() > 0; }));
    // The number comes back selected, so the guest can go on with it or type over it.
    EXPECT_EQ(number->lineEdit()->selectedText(), "88001");
}

TEST_F(Join, takesDigitsAlone)
{
    ASSERT_TRUE(dialog);
    // Separators are dropped and the digits joined, up to 11 of them. From a pasted invitation the
    // conference number is picked out, without the time or the password. Full-width digits turn
    // into plain ones, while an Arabic-Indic digit is left out.
    const std::pair<const char*, const char*> CASES[] = {
        {"12-34 56", "123456"},
        {"123456789012", "12345678901"},
        {"room", ""},
        {"٣1", "1"},
        {"Tomorrow at 10:30, number 603000001, password 4321", "603000001"},
        {"会议号：６０３０００００１ 密码：４３２１", "603000001"}};
    for (const auto& [typed, number] : CASES) {
        fillIn(typed, {});
        EXPECT_EQ(dialog->findChild<QComboBox*>("confNumCbx")->currentText(), number);
    }

    // A slip of the finger doesn't move the cursor.
    QLineEdit* field = dialog->findChild<QComboBox*>("confNumCbx")->lineEdit();
    // From 1|4 the 2 gives 12|4, the x changes nothing, and the 3 gives 123|4. If the refused x
    // sent the cursor to the end, the result would be 1243.
    field->setText("14");
    field->setCursorPosition(1);
    for (const char* typed : {"2", "x", "3"}) {
        field->insert(typed);
    }
    EXPECT_EQ(field->text(), "1234");
}

TEST_F(Join, theClientsOwnInterfaceStartsFromTheSettings)
{
    context.isCustomerization = true;
    // The two settings are opposites in both rounds, so a box that read the other one's setting
    // would be noticed. They are stored before the dialog is made, because it takes them over as
    // it is built.
    for (const bool isCameraOff : {true, false}) {
        SettingWorkflow settings;
        settings.setConfMuteCamera(isCameraOff);
        settings.setConfMuteMic(!isCameraOff);
        const JoinConferenceWgt own(false);
        EXPECT_EQ(own.findChild<QCheckBox*>("cameraCheckBox")->isChecked(), isCameraOff);
        EXPECT_EQ(own.findChild<QCheckBox*>("microphoneCheckBox")->isChecked(), !isCameraOff);
    }
}

TEST_F(Join, aGuestIsSignedInWhereTheConferenceBelongs)
{
    ASSERT_TRUE(dialog);
    // The service will answer with the harbour tenant while the config still names another one and
    // the context holds that one's token. Both have to be replaced before the guest signs in.
    Service::instance().tenants.text = HARBOUR;
    config.setTenantId("t-lagoon");
    context.setToken("of the other tenant");
    QSignalSpy signIns(hub, &AppSignals::sig_loginByGuest);

    // Return with no number, and then with a blank name, must not start a sign-in.
    fillIn({}, "Ben");
    press(dialog, Qt::Key_Return);
    fillIn("88001", " ");
    press(dialog, Qt::Key_Return);
    EXPECT_FALSE(SignIn::isUnderWay());

    fillIn("88001", "Ben");
    press(dialog, Qt::Key_Return);
    press(dialog, Qt::Key_Return); // Once is enough.
    // The answer arrives later, and the dialog deletes itself after it, which turns the QPointer
    // null.
    ASSERT_TRUE(waitFor([&] { return !dialog; }));
    EXPECT_EQ(Service::instance().askedFor, "DIALNUMBER 88001");
    ASSERT_EQ(signIns.count(), 1);
    EXPECT_EQ(signIns[0], (QVariantList{"Ben", "88001", ""}));
    EXPECT_EQ(config.getTenantId(), "t-harbour");
    EXPECT_EQ(config.getGuestName(), "Ben");
    // The token belonged to the tenant that was left and must not go along to the new one.
    EXPECT_EQ(context.token(), "");
    EXPECT_EQ(page(), "loginLoadingPage");

    window->resetJoinBtn(); // Refused.
    EXPECT_EQ(page(), "modePage");
}

TEST_F(Join, aNumberThatNobodyKnowsCanBeMended)
{
    ASSERT_TRUE(dialog);
    // A code other than 0 means refusal, with a message for the user. The dialog stays open and no
    // sign-in is left under way, which is what lets the second Return below try again with the
    // same entries.
    Service::instance().tenants = {7, "", "No such conference"};
    fillIn("1", "Ben");
    press(dialog, Qt::Key_Return);
    ASSERT_TRUE(waitFor([] { return toast() == "No such conference"; }));
    EXPECT_TRUE(dialog->isVisible());
    EXPECT_FALSE(SignIn::isUnderWay());

    Service::instance().tenants = {0, HARBOUR, ""};
    QSignalSpy signIns(hub, &AppSignals::sig_loginByGuest);
    press(dialog, Qt::Key_Return);
    EXPECT_TRUE(waitFor([&] { return signIns.count() == 1; }));
}

TEST_F(Join, whatALinkLeftIsForgottenWhenNobodyJoins)
{
    ASSERT_TRUE(dialog);
    QSignalSpy cancels(dialog, &JoinConferenceWgt::sig_cancelJoinConf);
    // Both values would otherwise wait in the context for the next attempt: a later join takes the
    // guest password as its pass code.
    context.setZak("access");
    context.setGuestPassword("1234");
    press(dialog, Qt::Key_Escape);
    EXPECT_EQ(cancels.count(), 1);
    EXPECT_EQ(context.getZak(), "");
    EXPECT_EQ(context.getGuestPassword(), "");
}

TEST_F(Join, theListOfNumbersEndsWhereOneIsComplete)
{
    // The fixture's dialog was made for a guest. It is replaced by one that is built after the
    // user and the record are in place.
    delete dialog;
    ASSERT_TRUE(WqConfRecordCtrl().appendConf(knownConference()));
    QSignalSpy joined(WqConfCtrl::Instance(), &WqConfCtrl::sig_confBeginJoin);
    context.setMyself(QSharedPointer<WqPerson>::create());
    dialog = new JoinConferenceWgt(false);
    WqDialogManager::Instance()->createDialog(dialog, "Join", true);
    auto* number = dialog->findChild<QComboBox*>("confNumCbx");
    ASSERT_TRUE(waitFor([&] { return number->currentText() == "88001"; }));
    const auto type = [&](const char* keys) {
        // While the list of suggestions is open it receives the keys, so typing has to go there
        // and otherwise to the box.
        QWidget* list = QApplication::activePopupWidget(); // It has the keyboard.
        QTest::keyClicks(list ? list : number, keys);
    };
    // "8800" is the beginning of 88001, so the list stays open. The last digit completes the
    // number and must close it, or the list would swallow the Return that is meant to join.
    type("8800");
    EXPECT_TRUE(QApplication::activePopupWidget());
    type("1");
    ASSERT_FALSE(QApplication::activePopupWidget());
    press(number, Qt::Key_Return);
    EXPECT_EQ(joined.count(), 1);
}

TEST_F(Join, aSignedInUserJoinsAtOnceUnlessHeVisitsAnotherService)
{
    auto myself = QSharedPointer<WqPerson>::create();
    context.setMyself(myself);
    context.setGuestPassword("1234");
    WqConference joined;
    QObject::connect(WqConfCtrl::Instance(), &WqConfCtrl::sig_confBeginJoin, frame.get(),
                     [&](const WqConference& conference) { joined = conference; });

    JoinConferenceWgt own(false);
    // The dialog was built while the name was still empty. The signal tells it to read the name
    // again, and the field is locked because the account provides it.
    myself->setName("Anna"); // His details come later.
    emit hub->sig_onMyinfoOK();
    EXPECT_FALSE(own.findChild<QLineEdit*>("nameLet")->isEnabled());
    own.setConfNumberAndCannotEdit("88001");
    EXPECT_EQ(own.focusWidget(), &own) << "Typing on would change the boxes.";
    InstanceLock visit(instanceNames().visitLock);
    // Holding this lock makes it look as if the user were visiting another service. The first
    // attempt then brings a message and no conference; after release() the same click joins.
    ASSERT_EQ(visit.take(), InstanceLock::Taken);
    own.on_okBtn_clicked();
    EXPECT_EQ(joined.getConferenceDialNumber(), "");
    ASSERT_TRUE(shown<WqMsgBox>());
    shown<WqMsgBox>()->closeWidget();
    visit.release();
    own.on_okBtn_clicked();
    EXPECT_EQ(joined.getConferenceDialNumber(), "88001");
    // The password from the context goes along as the pass code and is then cleared, so it can't
    // be used for another conference.
    EXPECT_EQ(joined.getPassCode(), "1234");
    EXPECT_EQ(context.getGuestPassword(), "");
    EXPECT_EQ(context.getVideoDisplayName(), "Anna");
}

} // namespace
