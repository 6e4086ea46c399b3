/*
 * Tests the one notice window that the whole program shares, through its public calls, its timer
 * slot and synthetic mouse events. Notices come in two sorts here: news (100 and 200), which may
 * be replaced by later news, and questions (such as 302), which wait in line until each is
 * answered. listen() writes every report of the window into one list, so a test can check what was
 * said, how often and in which order. As the window outlives the tests, the fixture empties it at
 * the end.
 */
#include "common/appsignals.h"
#include "logic/settingworkflow.h"
#include "logic/wqconfctrl.h"
#include "support/widgets.h"
#include "ui/CustomUI/wqnotifywgt.h"

#include <functional>
#include <QEventLoop>
#include <QLabel>
#include <QPushButton>
#include <QSignalSpy>
#include <QTextEdit>
#include <QTimer>

namespace {

// The cast lets tests pass any number as a type, such as 7. The id goes into userData as well,
// which is how the reports in told name their notice.
WqNotifyInfo notice(int type, const char* id = "")
{
    WqNotifyInfo info;
    info.notifyType = static_cast<WqNotifyType>(type);
    info.title = id;
    info.userData = id;
    return info;
}

class Notices : public InSession
{
protected:
    ~Notices() override
    {
        // Closing one notice may bring up the next in line, so this repeats until nothing is left
        // for the following test.
        while (window.isVisible()) {
            window.closeBottomTip();
        }
    }

    /// Notes all that the window says from now on, and does `then` each time.
    void listen(std::function<void()> then = [] {})
    {
        using Signal = void (WqNotifyWgt::*)(const WqNotifyInfo&);
        const std::vector<std::pair<Signal, const char*>> signalNames{
            {&WqNotifyWgt::sig_Accept, "accept "},   {&WqNotifyWgt::sig_Reject, "reject "},
            {&WqNotifyWgt::sig_Cilcked, "click "},   {&WqNotifyWgt::sig_Close, "close "},
            {&WqNotifyWgt::sig_TimeOut, "timeout "},
        };
        for (const auto& [signal, name] : signalNames) {
            // A structured binding can't be captured as it is in C++17, hence the copy called
            // name. The receiver ends the connections with the fixture at the latest.
            QObject::connect(&window, signal, &receiver, [this, then, name = name](const WqNotifyInfo& info) {
                // Noted before `then` runs, so that an answer given from inside the handler would
                // show up after this one.
                told << name + info.userData.toString();
                then();
            });
        }
    }
    QString shown() const { return window.isVisible() ? window.NotifyInfo().userData.toString() : "nothing"; }
    // Calls the slot by its name, which also reaches one that isn't public, and spares the test a
    // wait of up to 30 seconds.
    void timeOut() { QMetaObject::invokeMethod(&window, "slot_onTimeOut"); }
    /// It takes no click before it can have been read.
    bool isReady() const
    {
        return waitFor([this] { return window.findChild<QWidget*>("btnWgt")->isEnabled(); });
    }
    void click()
    {
        EXPECT_TRUE(isReady());
        // The release alone counts as the click, at a point given in the window's own coordinates.
        mouse(&window, QEvent::MouseButtonRelease, {50, 20});
    }

    WqNotifyWgt& window = *WqNotifyWgt::instance();
    QObject receiver;
    QStringList told;
};

TEST_F(Notices, eachKindHasItsManners)
{
    // With new messages muted, the news kinds must make no sound, while 301 to 303 still do.
    SettingWorkflow().setNewMsgMute(true);
    const struct
    {
        int type;
        const char* sound;
        bool plays;
        int timeoutMs;
        bool buttons;
        bool asks;
    } kinds[] = {
        {100, "Msg.wav", false, 5000, false, false}, {200, "Msg.wav", false, 5000, false, false},
        {301, "Ring.wav", true, 30'000, true, true}, {302, "Ring.wav", true, 30'000, true, true},
        {303, "Tip.wav", true, 30'000, false, true}, {7, "own.wav", false, 70, false, true},
    };
    for (const auto& kind : kinds) {
        WqNotifyInfo info = notice(kind.type);
        // The sound and the 70 ms are kept only by the unknown kind 7. The known kinds put their
        // own in their place, such as Ring.wav and 30 seconds for 301.
        info.soundPath = "own.wav";
        info.timeoutMs = 70;
        info.autoClose = true;
        window.showBottomTip(info);
        // A copy, since closing the notice sets the window's own data back to the defaults.
        const WqNotifyInfo shown = window.NotifyInfo();
        EXPECT_TRUE(shown.soundPath.endsWith(kind.sound)) << kind.type;
        EXPECT_EQ(shown.playSound, kind.plays) << kind.type;
        EXPECT_EQ(window.findChild<QTimer*>()->interval(), kind.timeoutMs) << kind.type;
        EXPECT_EQ(window.findChild<QWidget*>("btnWgt")->isVisible(), kind.buttons) << kind.type;
        EXPECT_FALSE(window.isModal()) << kind.type;
        EXPECT_EQ(window.isHidden(), !kind.asks) << kind.type;
        window.closeBottomTip();
        EXPECT_TRUE(window.isHidden()) << kind.type;
        EXPECT_EQ(window.NotifyInfo().timeoutMs, 6000) << "the defaults, once it is over";
    }
}

TEST_F(Notices, aFriendRequestLeadsToItsPageAlsoInAMinimisedFrame)
{
    QSignalSpy pages(AppSignals::Instance(), &AppSignals::sig_ctrlJumpPage);
    QSignalSpy frames(AppSignals::Instance(), &AppSignals::sig_showMainWgt);
    window.showBottomTip(notice(200));
    click();
    EXPECT_EQ(pages.size(), 1);
    // The whole list is compared, so the frame is asked for exactly once, with true.
    EXPECT_EQ(frames, QList<QVariantList>{{true}});
}

TEST_F(Notices, showOtherPeoplesWordsAsText)
{
    WqNotifyInfo info = notice(100, "<b>Ben</b> & co");
    info.text = "<img src=x> at 10\n& <i>bring tea</i>";
    window.showBottomTip(info);
    EXPECT_EQ(window.findChild<QLabel*>("titleLbl")->textFormat(), Qt::PlainText);
    EXPECT_EQ(window.findChild<QLabel*>("titleLbl")->text(), "<b>Ben</b> & co");
    // The tags survive only if the text was never read as HTML. The line break has become a space.
    EXPECT_EQ(window.findChild<QTextEdit*>()->toPlainText(), "<img src=x> at 10 & <i>bring tea</i>");

    // Without this the next notice, being news too, would have to wait for the first one.
    window.closeBottomTip();
    info.text = QString("long ").repeated(100);
    window.showBottomTip(info);
    const QString cut = window.findChild<QTextEdit*>()->toPlainText();
    // The bounds are loose on purpose: 500 characters must shrink to between 41 and 199, ellipsis
    // included.
    EXPECT_TRUE(cut.endsWith(QChar(0x2026)) && cut.size() > 40 && cut.size() < 200) << cut.toStdString();
}

TEST_F(Notices, areAnsweredOnceWhateverTheHandlerDoes)
{
    // Closing the window by its frame counts as a rejection, and the signal that answers the phone
    // as an acceptance.
    const std::vector<std::pair<std::function<void()>, const char*>> answers{
        {[&] { window.notifyAccept(); }, "accept a"},
        {[&] { window.notifyReject(); }, "reject a"},
        {[&] { timeOut(); }, "timeout a"},
        {[&] { window.closeBottomTip(); }, "close a"},
        {[&] { window.close(); }, "reject a"},
        {[] { emit WqConfCtrl::Instance()->sig_answerThePhone(); }, "accept a"},
    };
    for (const auto& [answer, expected] : answers) {
        told.clear();
        // The handler itself tries every other way to answer. Since the notice is already settled
        // by then, none of these may be reported.
        listen([&] {
            window.notifyAccept();
            window.notifyReject();
            window.closeBottomTip();
            timeOut();
            mouse(&window, QEvent::MouseButtonRelease, {50, 20});
        });
        window.showBottomTip(notice(302, "a"));
        answer();
        // The second answer finds no notice, so told must still hold a single entry.
        answer();
        EXPECT_EQ(told, QStringList(expected));
        EXPECT_EQ(shown(), "nothing");
    }
}

TEST_F(Notices, newsNeverEndsAQuestion)
{
    listen();
    window.showBottomTip(notice(100, "old"));
    window.showBottomTip(notice(302, "call"));
    window.showBottomTip(notice(100, "first"));
    window.showBottomTip(notice(200, "last"));
    // The question took the place of "old" at once and without a report. Of the two news that came
    // later, only "last" is kept for afterwards.
    EXPECT_EQ(shown(), "call");
    // News would have 5 seconds, so more than 20 left shows that the question runs on its own 30.
    EXPECT_GT(window.findChild<QTimer*>()->remainingTime(), 20'000);
    window.notifyAccept();
    EXPECT_EQ(shown(), "last");
    timeOut();
    EXPECT_EQ(told, (QStringList{"accept call", "timeout last"}));
    EXPECT_EQ(shown(), "nothing");
}

TEST_F(Notices, aFloodOfNewsIsOneNoticeThatEndsWithTheLatest)
{
    window.showBottomTip(notice(100, "first"));
    window.showBottomTip(notice(100, "next"));
    window.showBottomTip(notice(200, "last"));
    EXPECT_EQ(shown(), "first");
    EXPECT_TRUE(waitFor([&] { return shown() == "last"; }));
}

TEST_F(Notices, questionsWaitForEachOther)
{
    listen();
    // The repeated "a" and "b" are recognised by what they carry and dropped, which leaves a, b, c
    // in order of arrival.
    for (const char* id : {"a", "b", "a", "c", "b"}) {
        window.showBottomTip(notice(302, id));
        EXPECT_EQ(shown(), "a");
    }
    window.notifyReject();
    EXPECT_EQ(shown(), "b");
    window.notifyAccept();
    EXPECT_EQ(shown(), "c");
    timeOut();
    EXPECT_EQ(told, (QStringList{"reject a", "accept b", "timeout c"}));

    window.showBottomTip(notice(302, "d"));
    window.notifyAccept();
    EXPECT_EQ(told.size(), 3) << "handlers are gone with the last notice";
}

TEST_F(Notices, aDoubleClickAnswersOne)
{
    for (const int next : {302, 100}) {
        told.clear();
        listen();
        window.showBottomTip(notice(302, "a"));
        window.showBottomTip(notice(next, "b"));
        QWidget* const button = window.findChild<QPushButton*>("okBtn");
        EXPECT_TRUE(isReady());
        for (const auto type : {QEvent::MouseButtonPress, QEvent::MouseButtonRelease, QEvent::MouseButtonDblClick,
                                QEvent::MouseButtonRelease}) {
            // The target is chosen anew for each event: once "a" is accepted, news has no visible
            // button and the window itself gets the rest. The second half of the double click must
            // not settle "b".
            mouse(button->isVisible() ? button : &window, type, {9, 9});
        }
        EXPECT_EQ(told, QStringList("accept a"));
        EXPECT_EQ(shown(), "b");
        window.closeBottomTip();
    }
}

TEST_F(Notices, aClickedOneStaysForTheSecondHalfOfADoubleClick)
{
    window.showBottomTip(notice(302, "a"));
    // No real pointer rests on the window, so the attribute that says so is set by hand. With it,
    // the window stays for a moment after the click and then goes by itself.
    window.setAttribute(Qt::WA_UnderMouse);
    EXPECT_TRUE(isReady());
    window.findChild<QPushButton*>("cancelBtn")->click();
    EXPECT_TRUE(window.isVisible());
    EXPECT_TRUE(waitFor([&] { return !window.isVisible(); }));
}

TEST_F(Notices, aNoticeThatComesWhileAHandlerWaitsStays)
{
    bool first = true;
    listen([&] {
        // Only the first report waits in a loop of its own, otherwise rejecting "b" would bring up
        // yet another notice.
        if (std::exchange(first, false)) {
            // This fires inside the loop below, so "b" arrives while the window is still busy
            // ending "a". Its later clean-up must not hide the newcomer.
            QTimer::singleShot(0, [&] { window.showBottomTip(notice(302, "b")); });
            QEventLoop loop;
            QTimer::singleShot(1, &loop, &QEventLoop::quit);
            loop.exec();
        }
    });
    window.showBottomTip(notice(302, "a"));
    window.notifyAccept();
    EXPECT_EQ(shown(), "b");
    EXPECT_FALSE(window.isHidden());
    window.notifyReject();
    EXPECT_EQ(told, (QStringList{"accept a", "reject b"}));
}

TEST_F(Notices, aClickOpensNewsButAnswersNoInvitation)
{
    // Page jumps go into the same list as the window's reports, which proves the order: first the
    // page, then the click, then the close.
    QObject::connect(
        AppSignals::Instance(), &AppSignals::sig_ctrlJumpPage, &receiver,
        [&](int title, int main, int child) { told << QString("page %1 %2 %3").arg(title).arg(main).arg(child); });
    listen();
    window.showBottomTip(notice(200, "ben"));
    click();
    EXPECT_EQ(told, (QStringList{"page 10 11 11", "click ben", "close ben"}));
    EXPECT_EQ(shown(), "nothing");
    window.showBottomTip(notice(302, "call"));
    click();
    EXPECT_EQ(shown(), "call");
}

} // namespace
