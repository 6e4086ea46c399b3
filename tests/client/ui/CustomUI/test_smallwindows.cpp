/*
 * Tests a download dialog, a date window, a pop-up menu and a notification list, each within a
 * session. Input arrives as signals from shared objects or as events sent straight to a widget,
 * and QSignalSpy counts what comes back. A count checked at the end covers the earlier steps too.
 */
#include "common/appsignals.h"
#include "filemanager/wqfilemanager.h"
#include "support/widgets.h"
#include "ui/CommonUI/wqdownloaddialog.h"
#include "ui/CustomUI/wqdatetimewgt.h"
#include "ui/CustomUI/wqpopmenu.h"
#include "ui/PopupUI/notificationlistdelegate.h"
#include "ui/PopupUI/notificationlistview.h"

#include <QSignalSpy>
#include <QtWidgets>

namespace {

using SmallWindows = InSession;

TEST_F(SmallWindows, theDownloadDialogFollowsItsOwnDownloadAndEndsOnce)
{
    const QPointer<WqDownloadDialog> dialog = new WqDownloadDialog;
    QSignalSpy finished(dialog, &WqDownloadDialog::sig_downloadFinished);
    const auto* bar = dialog->findChild<QProgressBar*>();
    auto* files = WqFileManager::Instance();
    dialog->setGetUpdatePkgMsgID("mine");
    dialog->show();
    emit files->sig_downloadProgress("mine", 29, 100);
    emit files->sig_downloadProgress("other", 100, 100);
    // A total of 0 gives no percentage, so the bar keeps 29, as it does for another download's ID.
    emit files->sig_downloadProgress("mine", 5, 0);
    emit files->sig_downloadError("mine", {}, "No space");
    settle();
    EXPECT_EQ(bar->value(), 29);
    EXPECT_TRUE(shown<QLabel>("tipLbl")->text().contains("No space"));

    // Three are announced and one is counted off, yet the end of the dialog's own download
    // finishes it. Full progress and the finished signal both arrive, but the end is reported
    // once, and the dialog is gone afterwards.
    dialog->setDownloadCount(3);
    dialog->downloadFinishOne();
    dialog->slot_setProgress(50, 100);
    EXPECT_EQ(bar->text(), "50%");
    emit files->sig_downloadProgress("mine", 100, 100);
    emit files->sig_downloadFinished("mine", {});
    settle();
    EXPECT_EQ(finished.size(), 1);
    EXPECT_FALSE(dialog);
}

TEST_F(SmallWindows, theDateWindowReportsItsMomentOnReturn)
{
    WqDateTimeWgt window(WqDateTimeWgt::DateOnly);
    QSignalSpy chosen(&window, &WqDateTimeWgt::sig_selectDateTime), closing(&window, &MoveWidget::sig_closeDialog);
    EXPECT_FALSE(window.findChild<QTimeEdit*>()->isEnabled());
    window.setCurDateTime(1'700'000'000);
    press(&window, Qt::Key_Escape);
    EXPECT_EQ(window.getDatetime(), 0);
    auto* days = window.findChild<QTableView*>();
    press(days, Qt::Key_Right);
    press(days, Qt::Key_Return);
    ASSERT_EQ(chosen.size(), 1);
    // One day later is 86'400 seconds more, so the time of day is kept although its field is
    // disabled. Escape chose nothing, but counts as one of the two closings below.
    EXPECT_EQ(chosen[0][0], 1'700'086'400);
    EXPECT_EQ(closing.size(), 2);
}

TEST_F(SmallWindows, thePopMenuRunsAnEntryAndHidesAtAnyPressButOnItsMargin)
{
    WqPopMenu menu;
    QSignalSpy settings(AppSignals::Instance(), &AppSignals::sig_showSetting);
    const auto pressAt = [&](const QPoint& at) {
        QMouseEvent event(QEvent::MouseButtonPress, at, menu.mapToGlobal(at), Qt::LeftButton, Qt::LeftButton, {});
        // The press goes to the native window rather than the widget, so that Qt itself finds the
        // child under the point; positions are therefore in the menu's coordinates.
        QApplication::sendEvent(menu.windowHandle(), &event);
    };
    menu.show();
    EXPECT_FALSE(shown("manageWgt"));
    pressAt({2, 2});
    ASSERT_TRUE(menu.isVisible());
    pressAt(shown("settingLbl")->mapTo(&menu, {4, 4}));
    EXPECT_EQ(settings.size(), 1);
    EXPECT_FALSE(menu.isVisible());
}

TEST_F(SmallWindows, aNotificationMovesOrGoesByItsMenu)
{
    // The lists get pointers to these entries, which are declared first and so outlive them.
    ListItemData entries[] = {{{}, "The first of them"}, {{}, "The second"}};
    NotificationListView list, archive;
    const QMap<NotificationListView*, QString> lists{{&list, "List"}, {&archive, "Archive"}};
    list.setListMap(&lists);
    list.addItem(&entries[0]);
    list.addItem(&entries[1]);
    list.show();
    const auto place = [&](int row) { return list.visualRect(list.model()->index(row, 0)); };
    const auto menuAt = [&](int row) {
        QContextMenuEvent event(QContextMenuEvent::Mouse, place(row).center());
        QApplication::sendEvent(list.viewport(), &event);
        return shown<QMenu>();
    };

    NotificationListDelegate delegate;
    QSignalSpy closed(&delegate, &NotificationListDelegate::sigItemDelete);
    list.setItemDelegate(&delegate);
    // Just one of the two points may count as closing, so a press elsewhere on the row must not.
    // The delegate only reports it; both rows are still there for the menu.
    for (const QPoint& at : {place(0).topLeft(), place(0).topRight() + QPoint(-20, 11)}) {
        mouse(list.viewport(), QEvent::MouseButtonPress, at);
        mouse(list.viewport(), QEvent::MouseButtonRelease, at);
    }
    EXPECT_EQ(closed.size(), 1);

    QMenu* menu = menuAt(1);
    // The last action opens the lists to move to, and the entry's own list is not among them,
    // which leaves Archive.
    ASSERT_EQ(menu->actions().last()->menu()->actions().size(), 1);
    menu->actions().last()->menu()->actions().first()->trigger();
    menu->close();
    EXPECT_EQ(archive.model()->index(0, 0).data(), "The second");
    menuAt(0)->actions().first()->trigger();
    EXPECT_EQ(list.model()->rowCount(), 0);
}

} // namespace
