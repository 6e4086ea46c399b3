/*
 * Drives a badge button, a busy indicator, a key field, a history list and the save dialog through
 * calls and sent events, then checks what they show, report or remember. The steps within a test
 * build on one another, so their order matters. The dialog test needs a signed-in user from
 * InSession, since the last folder is kept for each user.
 */
#include "common/appsignals.h"
#include "support/widgets.h"
#include "ui/CommonUI/roundheadlabel.h"
#include "ui/CommonUI/wqcompleterdeleagte.h"
#include "ui/CustomUI/QHotkey/singlekeysequenceedit.h"
#include "ui/CustomUI/wqfiledialog.h"
#include "ui/CustomUI/wqprogressindicator.h"
#include "ui/CustomUI/wqreddotbtn.h"

#include <QAbstractEventDispatcher>
#include <QFileDialog>
#include <QLabel>
#include <QListView>
#include <QPointer>
#include <QScreen>
#include <QStringListModel>
#include <QTimer>

namespace {

/// What the badge shows: its text, "dot" or "".
QString badge(const WqRedDotBtn& button)
{
    // The button is never shown, so isVisible() would be false for its labels; isHidden() tells
    // what the button itself has hidden. A label whose sheet starts with color:# does not count as
    // the badge.
    for (const QLabel* label : button.findChildren<QLabel*>()) {
        if (!label->isHidden() && !label->styleSheet().startsWith("color:#")) {
            EXPECT_TRUE(button.rect().contains(label->geometry())) << "the whole badge is in sight";
            return label->text().isEmpty() ? "dot" : label->text();
        }
    }
    return {};
}

TEST(RedDotButton, countsWhatIsUnread)
{
    WqRedDotBtn button;
    button.setFixedSize(56, 56);
    button.setText("Message");
    // Each step starts from the count the last one left: 3, 10, then 100, which shows as dots.
    // Without notification that shrinks to a dot while the 100 is kept, so minus 91 gives 9. Minus
    // 20 stops at 0 instead of going negative, so adding 1 gives 1.
    const std::vector<std::pair<std::function<void()>, QString>> steps{
        {[&] { button.addCount(3); }, "3"},           {[&] { button.setRedDotCount(10); }, "10"},
        {[&] { button.addCount(90); }, "..."},        {[&] { button.setMsgNotify(false); }, "dot"},
        {[&] { button.minusCount(91); }, "9"},        {[&] { button.setMsgNotify(true); }, "9"},
        {[&] { button.minusCount(20); }, ""},         {[&] { button.setMsgNotify(false); }, ""},
        {[&] { button.addCount(1); }, "1"},           {[&] { button.setShowRedDot(false); }, ""},
        {[&] { button.setShowRedDot(true); }, "dot"},
    };
    for (size_t step = 0; step < steps.size(); ++step) {
        steps[step].first();
        EXPECT_EQ(badge(button), steps[step].second) << "step " << step;
    }
    EXPECT_EQ(button.redDotCount(), 0);
}

TEST(ProgressIndicator, turnsOnlyInSightAndLeavesWhenTold)
{
    const QPointer<WqProgressIndicator> first = new WqProgressIndicator;
    const QPointer<WqProgressIndicator> second = new WqProgressIndicator;
    const auto timers = [&] { return QAbstractEventDispatcher::instance()->registeredTimers(first).size(); };
    EXPECT_TRUE(first->isAnimated());
    // Being animated is not enough for a timer: none may run before the widget is shown, nor after
    // it is hidden.
    EXPECT_EQ(timers(), 0);
    const QImage before = first->grab().toImage();
    first->setAnimationDelay(1);
    first->show();
    second->show();
    EXPECT_TRUE(waitFor([&] { return first->grab().toImage() != before; }));
    first->hide();
    EXPECT_EQ(timers(), 0);
    emit AppSignals::Instance()->sig_hideLoadingIndicator();
    // The deletion is only posted, so it is carried out here by asking for its event type. The
    // hidden first indicator must go as well as the visible second.
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    EXPECT_TRUE(!first && !second);
}

TEST(KeySequenceEdit, keepsTheLastCombination)
{
    SingleKeySequenceEdit edit;
    QStringList told;
    QObject::connect(&edit, &SingleKeySequenceEdit::sig_setKeySequence,
                     [&](const QKeySequence& keys) { told << keys.toString(); });
    const auto leave = [&] {
        QFocusEvent out(QEvent::FocusOut);
        QApplication::sendEvent(&edit, &out);
    };
    // Keys are only collected until focus is lost: the second combination replaces the first, and
    // a modifier by itself ends as an empty sequence.
    press(&edit, Qt::Key_S, Qt::ControlModifier | Qt::ShiftModifier);
    press(&edit, Qt::Key_X, Qt::AltModifier);
    leave();
    press(&edit, Qt::Key_Control, Qt::ControlModifier);
    leave();
    EXPECT_EQ(told, (QStringList{"Alt+X", ""}));
}

TEST(CompleterDelegate, clearsTheHistoryOnlyOnItsLastRow)
{
    QListView list;
    QStringListModel rows({"Weekly&8812", "Clear history"});
    WqCompleterDeleagte delegate;
    int cleared = 0;
    QObject::connect(&delegate, &WqCompleterDeleagte::sig_clearHistory, [&] { ++cleared; });
    list.setModel(&rows);
    list.setItemDelegate(&delegate);
    list.show();
    for (const int row : {0, 1}) {
        mouse(list.viewport(), QEvent::MouseButtonPress, list.visualRect(rows.index(row)).center());
        mouse(list.viewport(), QEvent::MouseButtonRelease, list.visualRect(rows.index(row)).center());
        // The row number doubles as the expected count: 0 after the click on row 0, 1 after the
        // click on the last row.
        EXPECT_EQ(cleared, row);
    }
}

class FileDialogs : public InSession
{
protected:
    /// Answers the dialog that opens next with this file, and tells what it suggested.
    QString answer(const QString& file)
    {
        QString suggested;
        // getSaveFileName blocks in its own event loop, so the answer is queued beforehand and
        // runs once the dialog is up. The captured locals are still alive then, as this function
        // is waiting for the call.
        QTimer::singleShot(0, [&] {
            auto* dialog = qobject_cast<QFileDialog*>(QApplication::activeModalWidget());
            ASSERT_TRUE(dialog);
            EXPECT_LE(dialog->width(), dialog->screen()->availableSize().width());
            suggested = dialog->selectedFiles().value(0);
            if (file.isEmpty()) {
                dialog->reject();
            } else {
                dialog->selectFile(file);
                // accept() is protected in QFileDialog, so it is called by name.
                QMetaObject::invokeMethod(dialog, "accept");
            }
        });
        EXPECT_EQ(WqFileDialog::getSaveFileName(nullptr, "Save", "b.png", "*.png"), file);
        return suggested;
    }
};

TEST_F(FileDialogs, beginWhereTheUserWasLast)
{
    const QString folder = home.filePath("Bilder 图片");
    QDir().mkpath(folder);
    EXPECT_EQ(WqFileDialog::getFileDirHistory(), "");
    answer(folder + "/a.png");
    EXPECT_EQ(WqFileDialog::getFileDirHistory(), folder + '/');
    EXPECT_EQ(answer(""), folder + "/b.png");
    EXPECT_EQ(WqFileDialog::getFileDirHistory(), folder + '/') << "a dialog that is cancelled changes nothing";
    context.setCurrentUserID("u-ben");
    EXPECT_EQ(WqFileDialog::getFileDirHistory(), "") << "each user has their own";
}

} // namespace
