/*
 * Drives message boxes, framed dialogs and toasts through key presses, clicks and timers, and
 * checks what they report. The box tests share one dialog manager, whose result signal is
 * collected in a list of id and answer, so that a missing answer shows as well as one too many. A
 * handler can be run from within that signal, which is how the tests try closing, waiting or
 * asking again in the middle of an answer. The toast tests step through the queue by calling its
 * timeout slot and don't wait for the time to pass.
 */
#include "common/appsignals.h"
#include "support/widgets.h"
#include "ui/CommonUI/wqdialogmanager.h"
#include "ui/CustomUI/wqmessagebox.h"
#include "ui/CustomUI/wqmsgbox.h"
#include "ui/CustomUI/wqmsgtip.h"
#include "ui/CustomUI/wqpublicbtn.h"

#include <functional>
#include <QEventLoop>
#include <QLabel>
#include <QLineEdit>
#include <QScreen>
#include <QTest>
#include <QTimer>
#include <QVBoxLayout>

namespace {

using Answers = std::vector<std::pair<QString, int>>;

class Boxes : public testing::Test
{
protected:
    Boxes()
    {
        QObject::connect(boxes, &WqDialogManager::sig_onMsgBoxResult, &scope, [this](const QString& id, int answer) {
            answers.emplace_back(id, answer);
            // The handler is emptied before it runs. It may cause further answers itself, and
            // these would otherwise call it again without end.
            if (handler) {
                std::exchange(handler, nullptr)();
            }
        });
    }

    // The manager outlives the test, so boxes that wait for their deletion are deleted here, while
    // the members that the connected lambda uses still exist.
    ~Boxes() override { QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete); }

    // The id is part of the text because the manager gives no second box for a text that is
    // already being asked. Boxes with different ids can therefore stand side by side.
    WqMsgBox* ask(const QString& id, int autoCloseMs = -1)
    {
        return boxes->createMsgBox("Question", "Text of " + id, id, false, autoCloseMs);
    }
    static void click(QWidget* box, const QString& text)
    {
        for (WqPublicBtn* button : box->findChildren<WqPublicBtn*>()) {
            if (button->text() == text) {
                // Returns at once, as the click may delete the box and its buttons.
                return button->click();
            }
        }
        FAIL() << "no button " << text.toStdString();
    }
    template<class Widget>
    static bool isDeleted(const QPointer<Widget>& widget)
    {
        return waitFor([&] {
            // Objects given to deleteLater() go only when control gets back to the right event
            // loop, which doesn't happen within a test body. The deletion is therefore carried out
            // by hand on each try.
            QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
            return widget.isNull();
        });
    }
    // Runs an event loop of its own, as a handler does that opens something modal. The timer of a
    // box goes on meanwhile and can run out.
    static void work(int ms)
    {
        QEventLoop loop;
        QTimer::singleShot(ms, &loop, &QEventLoop::quit);
        loop.exec();
    }

    WqDialogManager* boxes = WqDialogManager::Instance();
    QObject scope;
    Answers answers;
    std::function<void()> handler;
    // The box under test, for handlers that are written before it exists.
    WqMsgBox* asked = nullptr;
};

// 1 stands for agreeing, 0 for Cancel and for the time running out, -1 for closing without a
// choice. The whole list is compared, so an end that reports twice fails too.
TEST_F(Boxes, everyEndIsOneAnswer)
{
    const struct
    {
        const char* end;
        int answer;
        std::function<void(WqMsgBox*)> happens;
    } cases[] = {
        {"OK", 1, [](WqMsgBox* box) { click(box, "OK"); }},
        {"Cancel", 0, [](WqMsgBox* box) { click(box, "Cancel"); }},
        {"Return", 1, [](WqMsgBox* box) { press(box, Qt::Key_Return); }},
        {"Return with the buttons hidden", 1,
         [](WqMsgBox* box) {
             // Return has to agree even when there is no button on show that it could press.
             box->setStandardButtons(WqMsgBox::StandardButton_None);
             press(box, Qt::Key_Enter);
         }},
        {"Escape", -1, [](WqMsgBox* box) { press(box, Qt::Key_Escape); }},
        {"the frame's button", -1, [](WqMsgBox* box) { box->close(); }},
        {"the caller", -1, [this](WqMsgBox*) { boxes->closeMsgBox("id"); }},
        {"no time left", 0, [](WqMsgBox* box) { box->startCloseWidgetTimeOut(1); }},
    };
    for (const auto& [end, answer, happens] : cases) {
        SCOPED_TRACE(end);
        answers.clear();
        const QPointer<WqMsgBox> box = ask("id");
        ASSERT_TRUE(box);
        happens(box);
        EXPECT_TRUE(isDeleted(box));
        EXPECT_EQ(answers, (Answers{{"id", answer}}));
    }
}

// Each handler tries to end the box a second time while its first answer is being reported. Four
// handlers with two keys make eight rounds, and the key alone decides the answer: 1 for Return, -1
// for Escape.
TEST_F(Boxes, noHandlerMakesASecondAnswer)
{
    const std::function<void()> handlers[] = {
        [this] { boxes->closeMsgBox("id"); },
        [] { work(30); }, // longer than the box may stay
        [this] {
            work(5);
            boxes->closeMsgBox("id");
            work(5);
        },
        [this] { press(asked, Qt::Key_Return); },
    };
    for (const int key : {Qt::Key_Return, Qt::Key_Escape}) {
        for (const auto& handle : handlers) {
            answers.clear();
            // The box closes itself after 10 ms. The handler that works for 30 ms lets that time
            // pass, yet no 0 may follow.
            const QPointer<WqMsgBox> box = asked = ask("id", 10);
            handler = handle;
            press(box, key);
            EXPECT_TRUE(isDeleted(box));
            EXPECT_EQ(answers, (Answers{{"id", key == Qt::Key_Return ? 1 : -1}}));
        }
    }
}

TEST_F(Boxes, aHandlerCanAskTheSameAgain)
{
    QPointer<WqMsgBox> again;
    handler = [&] { again = ask("second"); };
    // Has the text that ask("second") would make, under another id. While this box is open, the
    // same text gives a null pointer. Within its answer the text is free again, so the handler
    // gets its box.
    WqMsgBox* first = boxes->createMsgBox("Question", "Text of second", "first");
    EXPECT_FALSE(ask("second")) << "the same text twice at once";
    press(first, Qt::Key_Return);
    ASSERT_TRUE(again);
    press(again, Qt::Key_Escape);
    EXPECT_EQ(answers, (Answers{{"first", 1}, {"second", -1}}));
}

TEST_F(Boxes, boxesDoNotAnswerForEachOther)
{
    WqMsgBox* first = boxes->createMsgBox("Question", "One", "id");
    // Two boxes under one id are possible because their texts differ. An answer to the first must
    // neither close the second nor take its id away.
    const QPointer<WqMsgBox> second = boxes->createMsgBox("Question", "Two", "id");
    ask("other");
    press(first, Qt::Key_Return);
    EXPECT_EQ(answers, (Answers{{"id", 1}}));
    boxes->closeMsgBox("id");
    EXPECT_EQ(answers, (Answers{{"id", 1}, {"id", -1}})) << "the second box still has its id";
    boxes->closeMsgBox("other");
    // Closing an id that is gone, or an empty one, reports nothing. The list ends at three: 1 and
    // -1 for "id" and one for "other".
    boxes->closeMsgBox("other");
    boxes->closeMsgBox("");
    EXPECT_EQ(answers.size(), 3u);
}

TEST_F(Boxes, aKeyHeldDownFromBeforeAnswersNothing)
{
    WqMsgBox* box = ask("id");
    // The last argument marks the key as repeating, as it does when it is held down since before
    // the box came up. Only a fresh Return counts.
    press(box, Qt::Key_Return, Qt::NoModifier, true);
    EXPECT_TRUE(answers.empty());
    press(box, Qt::Key_Return);
    EXPECT_EQ(answers, (Answers{{"id", 1}}));
}

TEST_F(Boxes, aWordThatIsTypedOverAQuestionTakesItsReturnWithIt)
{
    WqMsgBox* box = ask("id");
    // Somebody who was typing a message didn't mean the box. After typed characters, the Return
    // that sends them isn't taken as agreement, while Escape still closes.
    QTest::keyClicks(box, ":)");
    press(box, Qt::Key_Return);
    EXPECT_TRUE(answers.empty());
    press(box, Qt::Key_Escape);
    EXPECT_EQ(answers, (Answers{{"id", -1}}));
}

TEST_F(Boxes, aLongTextFits)
{
    WqMsgBox* box = boxes->createMsgBox("Question", QString("Are you sure want to exit the app? ").repeated(30), "id");
    auto* label = box->findChild<QLabel*>("tipTextLabel");
    // The layout has to be done before the sizes are read. The width is fixed at 380, so about a
    // thousand characters must make the box higher; heightForWidth() tells how much the wrapped
    // text needs.
    QApplication::processEvents();
    EXPECT_EQ(box->width(), 380);
    EXPECT_GE(label->height(), label->heightForWidth(label->width()));
    box->close();
}

TEST_F(Boxes, theDiagnoseLinkOpensTheSettings)
{
    int page = 0;
    QObject::connect(AppSignals::Instance(), &AppSignals::sig_showSetting, &scope, [&](int shown) { page = shown; });
    emit ask("id")->findChild<QLabel*>("tipTextLabel")->linkActivated("https://example.org/diagnose");
    EXPECT_EQ(page, 5);
    // Following the link closes the box as well, with the answer for no choice.
    EXPECT_EQ(answers, (Answers{{"id", -1}}));
}

TEST_F(Boxes, aDialogIsFramedAndAnswersTheKeys)
{
    const auto open = [this](const std::function<void(MoveWidget*, WqPublicBtn*)>& setUp) {
        auto* dialog = new MoveWidget;
        auto* column = new QVBoxLayout(dialog);
        column->addWidget(new QLineEdit);
        auto* save = new WqPublicBtn;
        save->setBtnStyle(BtnStyle_Solid);
        column->addWidget(save);
        // The connections are made before the dialog is shown, so no signal of it can be missed.
        setUp(dialog, save);
        return boxes->createDialog(dialog, "Title", true);
    };
    int saved = 0, closed = 0;
    MoveWidget* dialog = open([&](MoveWidget* made, WqPublicBtn* save) {
        QObject::connect(save, &QPushButton::clicked, &scope, [&] { ++saved; });
        QObject::connect(made, &MoveWidget::sig_closeDialog, &scope, [&] { ++closed; });
    });
    EXPECT_EQ(dialog->windowTitle(), "Title");
    EXPECT_EQ(dialog->windowModality(), Qt::WindowModal);
    // The window keeps the frame of the system and doesn't stay above others. Equal minimum and
    // maximum sizes below mean that it can't be resized.
    EXPECT_FALSE(dialog->windowFlags() & (Qt::WindowStaysOnTopHint | Qt::FramelessWindowHint));
    EXPECT_EQ(dialog->minimumSize(), dialog->maximumSize());
    press(dialog->findChild<QLineEdit*>(), Qt::Key_Return);
    EXPECT_EQ(saved, 1) << "Return in a field";
    const QPointer<MoveWidget> alive = dialog;
    const QPointer<WqMsgBox> notice = boxes->interrupt(&scope, "", "Extend?", [](int) {});
    // Escape is pressed in the dialog's field while a notice stands over it. The first one closes
    // the notice, and only the second one closes the dialog, which reports it once.
    press(dialog->findChild<QLineEdit*>(), Qt::Key_Escape);
    EXPECT_TRUE(dialog->isVisible() && isDeleted(notice)) << "the notice was meant";
    press(dialog->findChild<QLineEdit*>(), Qt::Key_Escape);
    EXPECT_TRUE(isDeleted(alive));
    EXPECT_EQ(closed, 1);
}

TEST_F(Boxes, aQuestionBlocksOnlyTheWindowThatTheUserIsIn)
{
    QPushButton frame("Frame"), meeting("Meeting");
    int frameClicks = 0, meetingClicks = 0;
    QObject::connect(&frame, &QPushButton::clicked, &scope, [&] { ++frameClicks; });
    QObject::connect(&meeting, &QPushButton::clicked, &scope, [&] { ++meetingClicks; });
    const auto clickBoth = [&] {
        for (const QWidget* window : {&frame, &meeting}) {
            // The click goes to the native window and not to the widget, so that a modal box can
            // hold it back as it would a real one.
            QTest::mouseClick(window->windowHandle(), Qt::LeftButton, {}, window->rect().center());
        }
        // Hands out the counts and sets them back to zero, so each call tells of its own two
        // clicks.
        return std::pair(std::exchange(frameClicks, 0), std::exchange(meetingClicks, 0));
    };
    meeting.show();
    frame.show();
    QApplication::setActiveWindow(&frame);

    WqMsgBox* box = boxes->ask(&scope, "", "Sure?", [](int) {});
    // The box belongs to the window that was active when it was asked: the frame gets 0 clicks,
    // the meeting still gets its 1.
    EXPECT_EQ(clickBoth(), std::pair(0, 1));
    QApplication::setActiveWindow(&frame); // By a link, which raises it.
    WqMsgBox* second = boxes->ask(&scope, "", "Really?", [](int) {});
    // A second question hangs on the first box even though the frame has been activated again in
    // between.
    EXPECT_EQ(second->windowHandle()->transientParent(), box->windowHandle()) << "they would fight for the keys";
    second->close();
    box->close();
    EXPECT_EQ(clickBoth(), std::pair(1, 1));
    // Unlike ask(), interrupt() blocks neither window, so both clicks arrive.
    box = boxes->interrupt(&scope, "", "Extend?", [](int) {});
    EXPECT_EQ(clickBoth(), std::pair(1, 1));
    box->close();
}

TEST_F(Boxes, aDialogLargerThanTheScreenScrollsToItsLastField)
{
    auto* dialog = new MoveWidget;
    auto* column = new QVBoxLayout(dialog);
    auto* tall = new QLineEdit;
    // Higher than the screen, which pushes the last field out of sight when the dialog is held to
    // the available height.
    tall->setFixedHeight(5000);
    auto* last = new QLineEdit;
    column->addWidget(tall);
    column->addWidget(last);
    tall->setFocus();
    boxes->createDialog(dialog, "Title", true);
    EXPECT_LT(dialog->height(), QApplication::primaryScreen()->availableSize().height());
    // Maps the middle of the field into the dialog, wherever scrolling has put it, and checks that
    // it lies within the dialog's area.
    const auto isInSight = [&] { return dialog->rect().contains(last->mapTo(dialog, last->rect().center())); };
    EXPECT_FALSE(isInSight());
    press(tall, Qt::Key_Tab);
    EXPECT_TRUE(isInSight());
    dialog->close();
}

TEST_F(Boxes, aChoiceShowsItsTextAsItStands)
{
    std::vector<int> chosen;
    // Without names there is a single "ok", which both Return and a click choose as 1. With three
    // names Return does nothing and "Two" gives its place in the list, 2. Escape gives 0 in both
    // rounds, which makes 1, 1, 0 and 2, 0.
    for (const QStringList& names : {QStringList{}, QStringList{"Back", "One", "Two"}}) {
        auto* box = new WqMessageBox(names);
        QObject::connect(box, &WqMessageBox::sig_accept, &scope, [&](int id) { chosen.push_back(id); });
        QObject::connect(box, &WqMessageBox::sig_reject, &scope, [&] { chosen.push_back(0); });
        box->setMessage("<b>Ben</b>");
        const QPointer<MoveWidget> dialog = boxes->createDialog(box, "", true);
        EXPECT_EQ(box->findChild<QLabel*>()->textFormat(), Qt::PlainText);
        press(box, Qt::Key_Return);
        click(box, names.isEmpty() ? "ok" : "Two");
        // A choice only sends the signal and leaves the box open; here Escape is what closes it.
        EXPECT_TRUE(box->isVisible());
        press(box, Qt::Key_Escape);
        EXPECT_TRUE(isDeleted(dialog));
    }
    EXPECT_EQ(chosen, (std::vector<int>{1, 1, 0, 2, 0})) << "among several, Return takes none";
}

class Toast : public testing::Test
{
protected:
    // Calls the slot of the timer directly, so a test moves to the next text without waiting.
    void next() { QMetaObject::invokeMethod(tip, "slot_onTimeOut"); }
    ~Toast() override
    {
        // The toast is one object for all tests. Texts that are still waiting are run through, or
        // the next test would begin with them.
        while (tip->isVisible()) {
            next();
        }
    }

    WqMsgTip* tip = WqMsgTip::instance();
    QLabel* label = tip->findChild<QLabel*>("MsgTipLbl");
};

TEST_F(Toast, textsTakeTurnsAndOnlyTheLastFiveWait)
{
    tip->addMsgTip("");
    EXPECT_FALSE(tip->isVisible());
    for (int number = 1; number <= 7; ++number) {
        tip->addMsgTip(QString::number(number));
    }
    QStringList shown;
    for (; tip->isVisible(); next()) {
        shown << label->text();
        EXPECT_TRUE(tip->getTimerIsActive());
    }
    // Of seven texts 1 and 2 are dropped, and the one on show counts among the five. The empty
    // text before them never made the toast appear.
    EXPECT_EQ(shown, (QStringList{"3", "4", "5", "6", "7"}));
    EXPECT_FALSE(tip->getTimerIsActive());
}

TEST_F(Toast, goesAlsoAfterATextOutOfTurn)
{
    // Shown past the queue. With nothing waiting, the next timeout has to hide it all the same.
    tip->showTip("At once");
    next();
    EXPECT_FALSE(tip->isVisible());
    tip->hide();
}

TEST_F(Toast, showsAnyTextWholeAndAsText)
{
    tip->addMsgTip("<b>Ben</b> & co");
    EXPECT_EQ(label->textFormat(), Qt::PlainText);
    EXPECT_EQ(label->height(), 40);
    // A toast mustn't become the active window, or it would take the keys from what the user is
    // typing in.
    EXPECT_NE(QApplication::activeWindow(), tip);
    next();
    for (const QString& text :
         {QString("The service answers with many words. ").repeated(12), QString("One\nTwo\nThree")}) {
        tip->addMsgTip(text);
        EXPECT_LE(tip->width(), 400) << "half of this screen";
        EXPECT_GE(label->height(), label->heightForWidth(label->width()));
        next();
    }
}

} // namespace
