// The small windows around a meeting, without one.

#include "common/wqconfigmgr.h"
#include "support/widgets.h"
#include "ui/CommonUI/wqdialogmanager.h"
#include "ui/ConferenceUI/confmemberinvite.h"
#include "ui/ConferenceUI/confmemberinvitectrl.h"
#include "ui/ConferenceUI/confquitconfirmwgt.h"
#include "ui/ConferenceUI/confselectsharewgt.h"
#include "ui/ConferenceUI/incomingcalls.h"
#include "ui/ConferenceUI/nameinputwgt.h"
#include "ui/ConferenceUI/phoneinvitepage.h"
#include "ui/ConferenceUI/roominvitepage.h"
#include "ui/ConferenceUI/waithostjoinwindow.h"
#include "ui/CustomUI/wqnotifywgt.h"

#include <QComboBox>
#include <QLineEdit>
#include <QListWidget>
#include <QMenu>
#include <QPushButton>
#include <QSignalSpy>

namespace {

// Settles in its destructor, which runs before that of InSession, so events the dialogs left
// behind are handled while the session still stands.
class MeetingDialogs : public InSession
{
protected:
    ~MeetingDialogs() override { settle(); }

    // Shows the dialog through the dialog manager, as the program does, and returns it with its
    // own type, so a test can create it and go on using it in one line.
    template<class Dialog>
    static Dialog* framed(Dialog* dialog)
    {
        WqDialogManager::Instance()->createDialog(dialog, {}, true);
        return dialog;
    }
};

TEST_F(MeetingDialogs, onlyAHostCanEndAndNoKeyAnswers)
{
    // Mode 1 offers the answer 1 as well, mode 2 does not. The list must match exactly, so an
    // answer given by a key would show up as an extra entry.
    for (const auto& [mode, answers] : {std::pair(1, QVariantList{-1, 0, 1}), std::pair(2, QVariantList{-1, 0})}) {
        ConfQuitConfirmWgt question(mode);
        question.setAnswersKeys(true);
        QVariantList heard;
        QObject::connect(&question, &ConfQuitConfirmWgt::sig_Result, [&](const QVariant& result) { heard << result; });
        question.show();
        press(&question, Qt::Key_Return);
        press(&question, Qt::Key_Escape);
        // Space clicks whichever button has the focus, so it is sent to the focus widget and not
        // to the dialog.
        press(question.focusWidget(), Qt::Key_Space);
        for (QPushButton* button : question.findChildren<QPushButton*>()) {
            button->click();
        }
        EXPECT_EQ(heard, answers) << mode;
    }
}

TEST_F(MeetingDialogs, aNameIsNeededAndKeptForTheNextTime)
{
    auto* prompt = framed(new NameInputWgt);
    QSignalSpy answers(prompt, &NameInputWgt::sig_input_finished);
    // Blanks don't count as a name. The comparison below expects a single signal, which also
    // proves that this first Return sent none.
    prompt->findChild<QLineEdit*>()->setText("  ");
    press(prompt, Qt::Key_Return);
    EXPECT_EQ(toast(), "The display name cannot be empty!");
    prompt->findChild<QLineEdit*>()->setText("Zoe");
    press(prompt, Qt::Key_Return);
    EXPECT_EQ(answers, (QList<QVariantList>{{1, "Zoe"}}));

    // A second dialog, made from scratch, has to find the name that the first one stored. Escape
    // then reports 0 and no name, although the field is filled.
    auto* next = framed(new NameInputWgt);
    QSignalSpy cancelled(next, &NameInputWgt::sig_input_finished);
    EXPECT_EQ(next->findChild<QLineEdit*>()->text(), "Zoe");
    press(next, Qt::Key_Escape);
    EXPECT_EQ(cancelled, (QList<QVariantList>{{0, QString()}}));
}

TEST_F(MeetingDialogs, theLeftButtonChoosesWhatIsShared)
{
    auto* dialog = framed(new ConfSelectShareWgt);
    dialog->AddToAppList("Second", QPixmap(40, 30), 7);
    dialog->AddToAppList("Third", QPixmap(40, 30), 8);
    const auto* tiles = dialog->findChild<QListWidget*>();
    EXPECT_EQ(tiles->item(0)->text(), "Desktop_1");
    qintptr chosen = -1;
    QObject::connect(dialog, &ConfSelectShareWgt::sig_onSelectAppWinId, [&](void* id) { chosen = qintptr(id); });
    // Counts from the end because the desktops come first and their number depends on the machine:
    // 1 is "Third", 2 is "Second".
    const auto centre = [tiles](int fromEnd) {
        return tiles->visualItemRect(tiles->item(tiles->count() - fromEnd)).center();
    };
    mouse(tiles->viewport(), QEvent::MouseButtonPress, centre(2));
    // A right click on another tile must not change the choice, so Return still reports window 7
    // and not 8.
    mouse(tiles->viewport(), QEvent::MouseButtonPress, centre(1), Qt::RightButton);
    press(dialog, Qt::Key_Return);
    EXPECT_EQ(chosen, 7);
}

TEST_F(MeetingDialogs, theWaitForTheHostCannotBeClosed)
{
    WaitHostJoinWindow window;
    window.show();
    // QWidget::close() returns false when the window refuses its close event.
    EXPECT_FALSE(window.close());
}

TEST_F(MeetingDialogs, aTelephoneNeedsNameAndNumberAndGetsItsCountrysCode)
{
    PhoneInvitePage page;
    const auto* call = page.findChild<QPushButton*>();
    page.findChild<QLineEdit*>("nameLet")->setText("Zoe");
    // A name alone is not enough; the button wakes up once the number is there too.
    EXPECT_FALSE(call->isEnabled());
    page.findChild<QLineEdit*>("phoneLet")->setText("5550100");
    EXPECT_TRUE(call->isEnabled());

    auto* code = page.findChild<QComboBox*>();
    const int portugal = code->findText("Portugal  +351");
    code->setCurrentIndex(portugal);
    // Qt emits activated() when a user picks an entry but not for setCurrentIndex(), so the test
    // sends it. The box then shortens "Portugal  +351" to the code alone.
    emit code->activated(portugal);
    EXPECT_EQ(code->currentText(), "+351");
}

TEST_F(MeetingDialogs, diallingInIsOfferedOnlyWithAnAddress)
{
    // Without an address the box has a single entry. Two addresses add the second way in and a
    // menu, whose last action has to put the second address on the page.
    EXPECT_EQ(RoomInvitePage({}, {}).findChild<QComboBox*>()->count(), 1);
    const RoomInvitePage page({"10.0.0.1", "10.0.0.2"}, "601");
    EXPECT_EQ(page.findChild<QComboBox*>()->count(), 2);
    page.findChild<QMenu*>()->actions().last()->trigger();
    EXPECT_EQ(page.findChild<QLabel*>("dialNumberValueLbl")->text(), "10.0.0.2");
}

TEST_F(MeetingDialogs, aFloodOfCallsEndsSoon)
{
    IncomingCalls calls;
    // Each conference gets an id of its own, so the calls can't be taken for repeats of one
    // another.
    for (int number = 0; number < 300; ++number) {
        WqConference conference;
        conference.setId(QString::number(number));
        calls.ring(conference);
    }
    int answered = 0;
    // Closing one notice may bring up the next, so this counts how many a user would have to
    // dismiss. At least one must appear, but fewer than ten of the 300.
    for (; WqNotifyWgt::instance()->isVisible(); ++answered) {
        WqNotifyWgt::instance()->closeBottomTip();
    }
    EXPECT_TRUE(answered > 0 && answered < 10) << answered;
}

TEST_F(MeetingDialogs, whoIsInvitedAndConnectedCountsOnce)
{
    const auto endpoint = [](const char* id, bool connected) {
        WqPerson made = *person(id, {}, "At the screen");
        made.setConnection(connected);
        return made;
    };
    QStringList merged;
    // b is both invited and connected and appears once, under the name of its connection. c was
    // not invited but is connected, so it counts; d is neither and is dropped. The result runs a,
    // b, c although b was passed first.
    for (const WqPerson& member : ConfMemberInviteCtrl::mergeParticipants(
             {*person("b", {}), *person("a", {})}, {endpoint("b", true), endpoint("c", true), endpoint("d", false)})) {
        merged << member.getId() + ' ' + member.getName();
    }
    EXPECT_EQ(merged, (QStringList{"a Ben", "b At the screen", "c At the screen"}));
    // A conference with no details set must not turn 500 people away.
    EXPECT_TRUE(ConfMemberInvite::hasRoom(500, WqConference()));
}

} // namespace
