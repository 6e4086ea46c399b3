/*
 * Tests two pickers used for meetings: a combo box of rooms, some of whose rows can't be chosen,
 * and a time field with a list of half hours. Mouse, key, wheel and focus events are sent straight
 * to the widgets, and the tests then read the current row, the time or the signals. In the room
 * box the delegate draws the line between clickable rows and the rest, and passes clicks on by
 * signal. Each room test starts with the row Own chosen, so a refused choice shows as no change.
 */
#include "support/widgets.h"
#include "ui/CustomUI/ccomboboxignorescroll.h"
#include "ui/CustomUI/timeeditcbx.h"
#include "ui/CustomUI/wqconfroompopupdelegate.h"
#include "ui/CustomUI/wqtimeedit.h"

#include <QLineEdit>
#include <QListView>
#include <QTest>
#include <QTimeEdit>

namespace {

class RoomBox : public testing::Test
{
protected:
    // The values serve as row numbers, so their order must match that of the addItem calls in the
    // constructor.
    enum Row { Personal, Own, Line, Shared, Taken, Free, All };

    RoomBox()
    {
        // The delegate is handed to the view that is current at that moment, so the view has to be
        // set first.
        box.setView(new QListView);
        box.setItemDelegate(&delegate);
        QObject::connect(&delegate, &WqConfRoomPopupDelegate::sig_sendClickedItemData, &box,
                         &CComboBoxIgnoreScroll::slot_sendClickedItemData);
        QObject::connect(&delegate, &WqConfRoomPopupDelegate::sig_showAllPublicConfRoom, [this] { ++askedForAll; });
        // Rooms carry a map as their data, the other rows a plain string that tells a heading, a
        // line or a button from them.
        box.addItem("Personal", "group_0");
        box.addItem("Own", room("r-own", true));
        box.addItem("", "%-%");
        box.addItem("Shared", "group_1");
        box.addItem("Taken", room("r-taken", false));
        box.addItem("Free", room("r-free", true));
        box.addItem("All", "btn_1");
        box.resize(300, 55);
        box.show();
        box.setCurrentIndex(Own);
    }

    static QVariantMap room(const char* id, bool available)
    {
        return {{"roomId", id}, {"name", id}, {"number", "12"}, {"limit", "(8people)"}, {"available", available}};
    }
    /// As a person clicks: the mouse comes, presses and lets go.
    void clickRow(Row row)
    {
        // Opened first, since the rows have their final places only once the list is shown.
        box.showPopup();
        QWidget* list = box.view()->viewport();
        const QPoint at = box.view()->visualRect(box.model()->index(row, 0)).center();
        // The list ignores a mouse that hasn't moved since it opened.
        mouse(list, QEvent::MouseMove, at + QPoint(20, 0));
        mouse(list, QEvent::MouseMove, at);
        mouse(list, QEvent::MouseButtonPress, at);
        mouse(list, QEvent::MouseButtonRelease, at);
    }

    // Declared before the box, so it is destroyed after it and the list never holds a dead
    // delegate.
    WqConfRoomPopupDelegate delegate;
    CComboBoxIgnoreScroll box;
    int askedForAll = 0;
};

TEST_F(RoomBox, lettersChooseOnlyWhereTabHasLed)
{
    for (const auto reason : {Qt::MouseFocusReason, Qt::TabFocusReason}) {
        // Sent by hand, because the reason for the focus is what matters: after a mouse click "F"
        // changes nothing, after Tab it leads to Free.
        QFocusEvent entered(QEvent::FocusIn, reason);
        QApplication::sendEvent(&box, &entered);
        box.setCurrentIndex(Own);
        QTest::keyClicks(&box, "F");
        EXPECT_EQ(box.currentIndex(), reason == Qt::TabFocusReason ? Free : Own);
    }
}

TEST_F(RoomBox, onlyAFreeRoomCanBeClicked)
{
    for (const Row row : {Personal, Line, Shared, Taken}) {
        clickRow(row);
        EXPECT_EQ(box.currentIndex(), Own) << row;
        EXPECT_TRUE(box.view()->isVisible()) << row;
        // The click on a refused row kept the list open. That must hold for this one click only,
        // or the list could no longer be closed.
        box.hidePopup();
        EXPECT_FALSE(box.view()->isVisible()) << "refuses once only, row " << row;
    }
    clickRow(All);
    EXPECT_EQ(askedForAll, 1);
    // The button row asks for all rooms and closes the list, but is never chosen itself.
    EXPECT_EQ(box.currentIndex(), Own);
    EXPECT_FALSE(box.view()->isVisible());
    clickRow(Free);
    EXPECT_EQ(box.currentIndex(), Free);
    EXPECT_EQ(askedForAll, 1);
}

TEST_F(RoomBox, keysAndWheelPassOverWhatCannotBeChosen)
{
    press(&box, Qt::Key_Down);
    // From row 1 the key passes over the line, the heading and the taken room to row 5. Behind
    // that is only the button, so the next press stays.
    EXPECT_EQ(box.currentIndex(), Free);
    press(&box, Qt::Key_Down);
    EXPECT_EQ(box.currentIndex(), Free);
    press(&box, Qt::Key_Home);
    EXPECT_EQ(box.currentIndex(), Own);

    const auto wheel = [&] {
        // An angle of -120 is one notch towards the user, which means the next row. An event that
        // isn't accepted goes on to the parent.
        QWheelEvent event({5, 5}, box.mapToGlobal({5, 5}), {}, {0, -120}, Qt::NoButton, Qt::NoModifier,
                          Qt::NoScrollPhase, false);
        QApplication::sendEvent(&box, &event);
        return event.isAccepted();
    };
    box.clearFocus();
    EXPECT_FALSE(wheel()) << "the page scrolls instead";
    EXPECT_EQ(box.currentIndex(), Own);
    // A widget gets real focus only in the active window, so this comes before setFocus.
    QApplication::setActiveWindow(&box);
    box.setFocus();
    EXPECT_TRUE(wheel());
    EXPECT_EQ(box.currentIndex(), Free);
    box.setIgnoreWheelEvent(true);
    EXPECT_FALSE(wheel());
}

TEST_F(RoomBox, findsRoomsByTheirId)
{
    EXPECT_EQ(box.findData("r-taken"), Taken);
    // Rooms are found by id whatever the role, and never by caption: "Free" gives -1 below.
    EXPECT_EQ(box.findData("r-free", Qt::DisplayRole), Free);
    EXPECT_EQ(box.findData("btn_1"), All);
    EXPECT_EQ(box.findData("Free"), -1);
    EXPECT_EQ(box.itemData(Free, Qt::DisplayRole), "r-free");
    EXPECT_EQ(box.itemData(All), "btn_1");
    EXPECT_EQ(box.currentData(), "r-own");
    EXPECT_EQ(box.mapData(Own)["number"], "12");
    // A row that isn't a room gives an empty map instead of its string.
    EXPECT_TRUE(box.mapData(All).isEmpty());
}

class TimeEdit : public testing::Test
{
protected:
    TimeEdit()
    {
        edit.show();
        QApplication::setActiveWindow(&edit);
        QObject::connect(&edit, &WqTimeEdit::sig_activated, [this](int index) { activated << index; });
    }
    // Chooses as the keyboard does: the row is marked in the open list and Return confirms it.
    void pick(int row)
    {
        list->showPopup();
        list->view()->setCurrentIndex(list->model()->index(row, 0));
        press(list->view(), Qt::Key_Return);
    }

    WqTimeEdit edit;
    // Both parts are looked up inside edit, so they have to be declared after it.
    TimeEditCbx* list = edit.findChild<TimeEditCbx*>();
    QTimeEdit* field = edit.findChild<QTimeEdit*>();
    QList<int> activated;
};

TEST_F(TimeEdit, takesWhatIsPickedAlsoAfterTyping)
{
    // One row for each half hour of the day, so the row is twice the hour, plus one for the half:
    // 28 is 14:00 and 47 is 23:30.
    ASSERT_EQ(list->count(), 48);
    EXPECT_EQ(list->itemText(47), "23:30");
    pick(28);
    EXPECT_EQ(edit.time(), QTime(14, 0));
    QTest::keyClicks(edit.focusWidget(), "15:10");
    press(field, Qt::Key_Return);
    EXPECT_EQ(edit.time(), QTime(15, 10)) << "typed in the place of the picked one";
    QWheelEvent wheel({}, {}, {}, {0, -120}, Qt::NoButton, Qt::NoModifier, Qt::NoScrollPhase, false);
    QApplication::sendEvent(list, &wheel);
    EXPECT_EQ(edit.time(), QTime(15, 10)) << "the page scrolls";
    // Neither the typed time nor the wheel counts as a pick.
    EXPECT_EQ(activated, QList<int>{28});
    // The same row as before must be reported again, since the typed 15:10 has replaced its time.
    pick(28);
    EXPECT_EQ(edit.time(), QTime(14, 0));
    EXPECT_EQ(activated, (QList<int>{28, 28}));
    EXPECT_FALSE(edit.popupIsShow());

    edit.setTime({10, 30});
    list->showPopup();
    EXPECT_TRUE(edit.popupIsShow());
    EXPECT_EQ(list->view()->currentIndex().row(), 21);
    list->hidePopup();
    edit.setTime({10, 15});
    list->showPopup();
    // 10:15 lies between two rows, so none is marked, and opening the list must not round the
    // time.
    EXPECT_FALSE(list->view()->currentIndex().isValid());
    EXPECT_EQ(edit.time(), QTime(10, 15));
    list->hidePopup();
}

TEST_F(TimeEdit, tellsWhenItIsLeftAndKeepsItsList)
{
    QList<QTime> left;
    QObject::connect(&edit, &WqTimeEdit::sig_edittingFinished, [&](const QTime& time) { left << time; });
    edit.setTime({8, 10}); // Not in the list.
    field->setFocus();
    field->selectAll();
    QTest::keyClicks(field, "9:07");
    // An editable combo box adds unknown text to its list on Return by default. The count below
    // shows that 9:07 wasn't added.
    press(list->lineEdit(), Qt::Key_Return);
    EXPECT_EQ(list->count(), 48);
    field->clearFocus();
    // Reported once, when the focus goes, and not already at Return or by setTime.
    EXPECT_EQ(left, QList<QTime>{QTime(9, 7)});

    // Cleared first, so a selection found after disabling could only come from the switch itself.
    field->findChild<QLineEdit*>()->deselect();
    edit.setEnabled(false);
    EXPECT_FALSE(field->isVisible());
    EXPECT_FALSE(field->findChild<QLineEdit*>()->hasSelectedText());
    EXPECT_EQ(list->currentText(), "09:07") << "the time that the disabled box shows";
    edit.setEnabled(true);
    EXPECT_TRUE(field->isVisible());
}

} // namespace
