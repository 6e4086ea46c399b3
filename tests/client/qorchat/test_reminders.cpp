/*
 * Plays the meeting service by emitting the signals of WqConfCtrl, then answers the windows that
 * open with keys and clicks. What the client asks for in return is read from two spies, one on
 * extensions and one on joins. Most tests find their window through a helper that insists on
 * exactly one, so a duplicate or missing window fails them even without an explicit check.
 */
#include "confsdk_names.h"
#include "support/inmeeting.h"
#include "ui/ConferenceUI/conferenceconflictwgt.h"
#include "ui/ConferenceUI/conferenceextendwgt.h"
#include "ui/ConferenceUI/conferencesigninwgt.h"
#include "ui/ConferenceUI/joinconferencewgt.h"
#include "ui/ConferenceUI/passwordinputwgt.h"

#include <QComboBox>
#include <QLineEdit>
#include <QSignalSpy>
#include <QTest>
#include <QTreeView>

namespace {

class Reminders : public InMeeting
{
protected:
    template<class Window>
    static QList<Window*> shown()
    {
        // Comes first, so that the windows are counted after the effects of the last signal.
        settle();
        QList<Window*> windows;
        for (QWidget* other : QApplication::topLevelWidgets()) {
            // The cast also accepts derived classes, so asking for MoveWidget collects different
            // kinds of dialogs at once. Windows that are merely hidden don't count.
            if (auto* window = qobject_cast<Window*>(other); window && window->isVisible()) {
                windows << window;
            }
        }
        return windows;
    }

    /// Throws, and so fails the test, unless there is exactly one.
    template<class Window>
    static Window* the()
    {
        const QList<Window*> windows = shown<Window>();
        return windows.size() == 1 ? windows[0] : throw std::runtime_error(std::to_string(windows.size()) + " shown");
    }

    void answerPrompt(const QString& typed)
    {
        // Looks the prompt up afresh for each answer, which also proves that it stayed open after
        // a rejected one.
        auto* prompt = the<PasswordInputWgt>();
        QTest::keyClicks(prompt->findChild<QLineEdit*>(), typed);
        press(prompt, Qt::Key_Return);
    }

    QSignalSpy extensions{meetings, &WqConfCtrl::sig_confExtend};
    QSignalSpy joins{meetings, &WqConfCtrl::sig_confBeginJoin};
};

TEST_F(Reminders, theEndIsPutOffByTheChosenMinutes)
{
    emit meetings->sig_onConfAboutToEnd("now", "About now", "mention");
    press(the<WqMsgBox>(), Qt::Key_Escape);
    EXPECT_TRUE(shown<ConferenceExtendWgt>().isEmpty());

    emit meetings->sig_onConfAboutToEnd("now", "About now", "mention");
    press(the<WqMsgBox>(), Qt::Key_Return);
    auto* dialog = the<ConferenceExtendWgt>();
    // The second entry stands for 30 minutes, as the spy shows below.
    dialog->findChild<QComboBox*>()->setCurrentIndex(1);
    press(dialog, Qt::Key_Return);
    EXPECT_FALSE(dialog->isVisible());
    EXPECT_EQ(extensions, (QList<QVariantList>{{"now", 30, QStringList()}}));

    emit meetings->sig_onconfExtend("now", 30, true, {});
    EXPECT_EQ(toast(), "Extend Conference success.");
}

TEST_F(Reminders, ownConferencesInTheWayCanBeDeleted)
{
    emit meetings->sig_onconfExtend("now", 60, false,
                                    {conferenceOf("late", "u-anna", 10'000), conferenceOf("early", "u-anna", 9'000)});
    // A second report while the first is still open must neither add a window nor replace the
    // first: the request below still carries 60 minutes and the first two conferences.
    emit meetings->sig_onconfExtend("now", 15, false, {conferenceOf("other")});
    auto* dialog = the<ConferenceConflictWgt>();
    const QAbstractItemModel* rows = dialog->findChild<QTreeView*>()->model();
    // The report named "late" first, but the rows go by time: 9'000 comes before 10'000. The
    // request to delete keeps the order of the report.
    EXPECT_EQ(rows->index(0, 0, rows->index(0, 0)).data(Qt::AccessibleTextRole).toString(), "About early");
    press(dialog, Qt::Key_Return); // Of a message that she writes meanwhile.
    EXPECT_TRUE(extensions.isEmpty());
    dialog->findChild<QAbstractButton*>("deleteBtn")->click();
    EXPECT_EQ(extensions, (QList<QVariantList>{{"now", 60, QStringList{"late", "early"}}}));
    EXPECT_TRUE(shown<ConferenceConflictWgt>().isEmpty());
}

TEST_F(Reminders, thoseOfOthersCannot)
{
    // One conference of "u-ben" is enough to hide the button, even with another beside it.
    emit meetings->sig_onconfExtend("now", 60, false, {conferenceOf("his", "u-ben"), conferenceOf("mine")});
    EXPECT_FALSE(the<ConferenceConflictWgt>()->findChild<QWidget*>("deleteBtn")->isVisible());
}

TEST_F(Reminders, anExtensionThatFailedCanBeTriedAgainAsLongAsItIsOfUse)
{
    // Reports a failed extension and gives the number of extension dialogs that are then open.
    const auto fail = [this](const char* reason) {
        emit meetings->sig_onConfRequestEnded(QORCLOUD::CONF::CONFEXTEND, reason, {});
        return shown<ConferenceExtendWgt>().size();
    };
    emit meetings->sig_onConfAboutToEnd("now", "About now", "mention");
    press(the<WqMsgBox>(), Qt::Key_Escape);
    // A lack of permission won't change by trying again, so no dialog opens. A timeout opens one,
    // and a second timeout leaves it at one.
    EXPECT_EQ(fail("OPERATION_NOT_PERMIT"), 0);
    EXPECT_EQ(fail("SDK_NETWORK_TIMEOUT"), 1);
    EXPECT_EQ(fail("SDK_NETWORK_TIMEOUT"), 1);
    // This dialog opened by itself, so Return must not confirm it. The one in the first test was
    // asked for by the user, and there Return does extend.
    press(the<ConferenceExtendWgt>(), Qt::Key_Return); // Of a message that she writes meanwhile.
    EXPECT_TRUE(extensions.isEmpty());

    // Once the call is over, the same timeout opens nothing.
    emit meetings->sig_onCallEnd();
    settle();
    EXPECT_EQ(fail("SDK_NETWORK_TIMEOUT"), 0);
}

TEST_F(Reminders, aCheckInAnswersTheFirstNoticeAndOnlyTheOwnIsConfirmed)
{
    QSignalSpy checkIns(meetings, &WqConfCtrl::sig_confSigning);
    // The second notice arrives while the first is open. Only one window may be visible, and its
    // answer must carry 1000, not 2000.
    emit meetings->sig_onconferenceSign(1000, 60);
    emit meetings->sig_onconferenceSign(2000, 60);
    press(the<ConferenceSignInWgt>(), Qt::Key_Return);
    EXPECT_EQ(checkIns, (QList<QVariantList>{{"now", "d-anna", 1000}}));
    EXPECT_TRUE(shown<ConferenceSignInWgt>().isEmpty());

    // Neither another device's success nor a failure of the own one may produce a toast.
    emit meetings->sig_onconfSigning("d-ben", true);
    emit meetings->sig_onconfSigning("d-anna", false);
    EXPECT_EQ(toast(), "");
    emit meetings->sig_onconfSigning("d-anna", true);
    EXPECT_EQ(toast(), "Check in success.");

    emit meetings->sig_onconferenceSign(3000, 60);
    emit meetings->sig_onconferenceSignclose();
    EXPECT_TRUE(shown<ConferenceSignInWgt>().isEmpty());
}

TEST_F(Reminders, noneOutlastsTheCallEvenIfItCameTwice)
{
    // Eight requests of four kinds must leave four windows, one of each kind.
    for (int time = 0; time < 2; ++time) {
        emit meetings->sig_onConfAboutToEnd("now", "About now", "mention");
        client.slot_showExtendWgt();
        emit meetings->sig_onconfExtend("now", 15, false, {});
        emit meetings->sig_onconferenceSign(1000, 60);
    }
    EXPECT_EQ(shown<MoveWidget>().size(), 4);
    EXPECT_FALSE(QApplication::activeModalWidget()) << "the microphone can be muted all the time";
    emit meetings->sig_onCallEnd();
    EXPECT_TRUE(shown<MoveWidget>().isEmpty());
    // Closing the windows with the call must not count as agreeing to an extension.
    EXPECT_TRUE(extensions.isEmpty());
}

TEST_F(Reminders, aPasscodeRepeatsTheUsersJoin)
{
    context->setQuickJoinData({"Anna", {false, false, true}, JoinWay::Number, conferenceOf("locked")});
    emit meetings->sig_onConfNeedPwd(true);
    answerPrompt("12a3");
    EXPECT_TRUE(toast().contains("passcode error"));
    EXPECT_TRUE(joins.isEmpty()); // Too short.

    // The rejected text stays in the field without its letter, as "123". Typing "4567" after it
    // would give "1234567", and the limit of six digits leaves "123456".
    answerPrompt("4567");
    ASSERT_EQ(joins.size(), 1);
    const auto conference = joins[0][0].value<WqConference>();
    EXPECT_EQ(conference.getId(), "locked");
    EXPECT_EQ(conference.getPassCode(), "123456");
    EXPECT_FALSE(context->getStartSetting().cameraOn);
    EXPECT_TRUE(shown<PasswordInputWgt>().isEmpty());
}

TEST_F(Reminders, aGuestsNumberOutlastsTheRefusedJoinAndHeGetsHisWindowBack)
{
    SignIn::begin(LoginMode::GUEST, SignIn::Asker::JoinDialog);
    SignIn::succeed();
    context->setQuickJoinData({"Zoe", {}, JoinWay::Number, conferenceByNumber("601234567", {})});
    // The call ends before the passcode is asked for, and the number must survive that to appear
    // in the repeated join.
    emit meetings->sig_onCallEnd();
    emit meetings->sig_onConfNeedPwd(false);
    answerPrompt("1234");
    ASSERT_EQ(joins.size(), 1);
    EXPECT_EQ(joins[0][0].value<WqConference>().getConferenceDialNumber(), "601234567");
    emit meetings->sig_onCallEnd();
    EXPECT_EQ(shown<LoginMainWgt_dtk>().size(), 1);
}

TEST_F(Reminders, aLinkEndsThePromptOnceAndKeepsWhatItBrought)
{
    emit hub->sig_noUpdateOrSkipUpdate();
    emit meetings->sig_onConfNeedPwd(false);
    // The result isn't needed: the call throws unless the prompt is open.
    the<PasswordInputWgt>();
    // Set up only after the prompt has opened, so it counts just the ends that the link causes.
    QSignalSpy ends(meetings, &WqConfCtrl::sig_onCallEnd);
    client.slot_onJoinConfFromWeb("qorcloud://join/?p=" + QByteArray("d=601234567&pw=4711").toBase64());
    EXPECT_TRUE(shown<PasswordInputWgt>().isEmpty());
    EXPECT_EQ(ends.size(), 1);
    // Ending the prompt must not wipe the passcode that the same link has just brought.
    EXPECT_EQ(context->getGuestPassword(), "4711");
    the<JoinConferenceWgt>()->close();
}

} // namespace
