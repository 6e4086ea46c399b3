/*
 * Drives the settings window through its real widgets and compares what a widget shows, what
 * SettingWorkflow has stored and what the media double, standing in for the engine, was told. The
 * fixture begins signed in, and `open` replaces the window each time, so opening a page twice
 * shows whether a choice outlives its window. Hot keys come back another way: the client announces
 * them on the AppSignals hub, and the fixture keeps the last value under each name. The menu list
 * is also tested alone, without session or engine.
 */
#include "client/doubles/media.h"
#include "common/appsignals.h"
#include "common/signin.h"
#include "common/wqconfigmgr.h"
#include "logic/settingworkflow.h"
#include "support/session.h"
#include "ui/CustomUI/wqmsgtip.h"
#include "ui/CustomUI/wqpublicbtn.h"
#include "ui/SettingUI/settingmenulistview.h"
#include "ui/SettingUI/settingwgt.h"

#include <QAbstractButton>
#include <QApplication>
#include <QComboBox>
#include <QHelpEvent>
#include <QKeySequenceEdit>
#include <QLabel>
#include <QLineEdit>
#include <QScrollArea>
#include <QScrollBar>
#include <QSlider>
#include <QStackedWidget>
#include <QTest>
#include <QToolTip>
#include <QWindow>

namespace {

class Settings : public InSession
{
protected:
    Settings()
    {
        // The session is complete before a test opens a window. Tests of the signed-out window
        // take back only the sign-in, with SignIn::end().
        context.setToken("token");
        SignIn::succeed();
        context.setSdkInitRet(0);
        context.isCustomerization = true;
        QObject::connect(hub, &AppSignals::sig_updateHotKey, &ears,
                         [this](const QString& key, const QString& value) { hotKeys[key] = value; });
    }

    // Carries out the deletions that deleteLater has queued. A destructor's body runs before the
    // members go, so the objects deleted here still find the media double and the hub connection
    // in place.
    ~Settings() override { QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete); }

    /// Opens the window at a page. It closes as the user closes it.
    SettingWgt& open(int page)
    {
        // The new window is constructed before the assignment destroys the old one. References and
        // `part` pointers taken from the old window are dead afterwards.
        window = std::make_unique<SettingWgt>();
        window->jumpPage(page);
        window->show();
        QCoreApplication::processEvents();
        return *window;
    }

    /// A click on the field for showing and hiding the main frame.
    QKeySequenceEdit* record()
    {
        open(4);
        // Qt gives a widget the keyboard focus at once only if its window is active, so activation
        // has to come before setFocus().
        waitFor([this] { return window->isActiveWindow(); });
        auto* field = part<QKeySequenceEdit>("scShowHideKeyEdit");
        field->setFocus();
        return field;
    }

    // Gives null if the current window has no child of that name and type. `window` itself is null
    // until the first `open`.
    template<class Widget = QWidget>
    Widget* part(const char* name)
    {
        return window->findChild<Widget*>(name);
    }

    /// The kit gives its buttons a name of its own.
    static QAbstractButton* answer(const QWidget& window, WqBtnStyle style)
    {
        // The style tells the buttons apart instead: the first with the wanted one is taken, and
        // null means that the box has none.
        for (auto* button : window.findChildren<WqPublicBtn*>()) {
            if (button->btnStyle() == style) {
                return button;
            }
        }
        return nullptr;
    }

    // Qt reports a changed index only if it differs from the current one, so choosing the entry
    // already shown would test nothing.
    void choose(const char* box, int index) { part<QComboBox>(box)->setCurrentIndex(index); }

    // Reads the item ids in row order, so the tests check the order as well and don't depend on
    // the displayed names.
    QStringList menu()
    {
        const auto* model = part<SettingMenuListView>("menuBarListView")->model();
        QStringList items;
        for (int row = 0; row < model->rowCount(); ++row) {
            items.append(model->index(row, 0).data(SettingMenuListModel::Role_ItemId).toString());
        }
        return items;
    }

    Media media;
    AppSignals* hub = AppSignals::Instance();
    QMap<QString, QString> hotKeys; ///< By name, those that the client has taken.
    // Its place matters, as members are destroyed in reverse order: first the window, then this
    // receiver with its connections, and last the map that the connected lambda writes to.
    QObject ears;
    std::unique_ptr<SettingWgt> window;
};

TEST_F(Settings, offersWhatTheUserMayChange)
{
    open(2);
    EXPECT_EQ(menu(), QStringList({"equipment", "shortcuts", "help"}));
    EXPECT_TRUE(part("micWgt")->isVisible());

    SignIn::end();
    open(4); // Not in this menu.
    EXPECT_EQ(menu(), QStringList({"equipment", "service", "help", "about"}));
    // The shortcuts item has gone with the sign-in, so the request for page 4 has to end on the
    // equipment page. That page then lacks its microphone part but keeps the option for muting.
    EXPECT_EQ(part<QStackedWidget>("menuStackWgt")->currentWidget()->objectName(), "equipmentPage");
    EXPECT_FALSE(part("micWgt")->isVisible());
    EXPECT_TRUE(part("confMuteMicCheckBox")->isVisible());
}

TEST_F(Settings, typingInTheMenuNeitherTurnsPagesNorPressesTheirButtons)
{
    open(2);
    window->setAnswersKeys(true);
    // Item views in Qt jump to an entry that begins with a typed letter. The menu has a help
    // entry, so an H that got through could turn the page.
    QTest::keyClick(part("menuBarListView"), Qt::Key_H);
    EXPECT_TRUE(part("equipmentPage")->isVisible());
    window->jumpPage(7);
    QTest::keyClick(part("menuBarListView"), Qt::Key_Return);
    // A press would show as a disabled button, so one that is still enabled means that Return went
    // no further than the menu.
    EXPECT_TRUE(part("uploadBtn")->isEnabled());
}

TEST_F(Settings, keepsAChosenDevice)
{
    open(2);
    choose("microphoneCbb", 1);
    // Any answer but 0 is a refusal by the engine double. It is back at 0 before the second window
    // opens, because that window's own calls have to succeed.
    media.answer = 5;
    choose("cameraCbb", 1); // Refused.
    media.answer = 0;
    // Puts the engine back on its first microphone and leaves the stored choice alone. The second
    // window can know the headset only from the store, and has to select it in the engine again.
    // The refused camera must not have been stored, so its box shows the first one.
    for (auto& device : media.microphones) {
        device.selected = device.id == "mic-1"; // As after a restart.
    }

    open(2);
    EXPECT_EQ(part<QComboBox>("microphoneCbb")->currentText(), "Headset Müller");
    EXPECT_TRUE(media.microphones[1].selected);
    EXPECT_EQ(part<QComboBox>("cameraCbb")->currentText(), "Integrated Camera");
}

TEST_F(Settings, followsTheEngineWhenTheStoredDeviceIsGone)
{
    SettingWorkflow().setSettingValue("Equipment", "MicphoneDevice", "unplugged");
    // This getter also writes: as no device has the stored id, it answers with the engine's
    // current microphone and replaces "unplugged" by "mic-1" in the store.
    EXPECT_EQ(SettingWorkflow().getSelectedMicphone(), "Built-in Microphone");
    EXPECT_EQ(SettingWorkflow().getSettingValue("Equipment", "MicphoneDevice", {}), "mic-1");
}

TEST_F(Settings, testsEndWhenThePageIsLeft)
{
    open(2);
    for (const char* test : {"microphoneTestBtn", "speakerTestBtn"}) {
        part<QAbstractButton>(test)->click();
    }
    // The clicks were for the microphone and the speaker; the camera preview has no click of its
    // own here.
    EXPECT_TRUE(media.log.contains("film cam-1"));
    EXPECT_TRUE(media.log.contains("listen to mic-1"));
    EXPECT_TRUE(media.log.contains("sound on out-1"));

    // Emptied so that the entries found below can come only from leaving the page.
    media.log.clear();
    window->jumpPage(4);
    for (const char* end : {"film nothing", "listen to nothing", "sound on nothing"}) {
        EXPECT_TRUE(media.log.contains(end)) << end;
    }

    // Closing the window is the second way to leave. The speaker test isn't started this time, so
    // its end isn't expected either.
    window->jumpPage(2);
    part<QAbstractButton>("microphoneTestBtn")->click();
    media.log.clear();
    window->close();
    EXPECT_TRUE(media.log.contains("film nothing"));
    EXPECT_TRUE(media.log.contains("listen to nothing"));
}

TEST_F(Settings, thePreviewScrollsWithThePage)
{
    open(2);
    auto* bar = part<QScrollArea>("equipmentScrollArea")->verticalScrollBar();
    bar->setValue(bar->maximum());
    const QWidget* preview = part("cameraPreviewWgt");
    QPoint drawnAt;
    // A native child window has a position of its own, relative to its native parent, and could
    // stay behind when the page scrolls. The sum of these positions, without the top-level
    // window's, must equal the place that the widget layout gives. A preview at (0, -120) in a
    // parent at (20, 50), for example, would be drawn at (20, -70).
    for (const QWindow* native = preview->windowHandle(); native && native->parent(); native = native->parent()) {
        drawnAt += native->position();
    }
    EXPECT_EQ(drawnAt, preview->mapTo(window.get(), QPoint()));
}

TEST_F(Settings, aTestThatFailsLetsItsButtonGo)
{
    open(2);
    // Set after opening, so that it is the test of the microphone that fails and not the opening
    // of the page.
    media.answer = 3;
    part<QAbstractButton>("microphoneTestBtn")->click();
    EXPECT_FALSE(part<QAbstractButton>("microphoneTestBtn")->isChecked());
}

TEST_F(Settings, volumesLiveInTheEngine)
{
    open(2);
    // The test has stored no volume, so the slider's first value has to come from elsewhere than
    // the settings. The new values must arrive in the double without any saving step.
    EXPECT_EQ(part<QSlider>("microphoneSlider")->value(), 70);
    part<QSlider>("microphoneSlider")->setValue(30);
    part<QSlider>("speakerSlider")->setValue(100);
    EXPECT_EQ(media.micVolume, 30);
    EXPECT_EQ(media.speakerVolume, 100);
}

TEST_F(Settings, saysSoWhereThereAreNoDevices)
{
    // The lists are emptied before the window exists, as the page fills its boxes on opening.
    media.microphones.clear();
    media.cameras.clear();
    open(2);
    EXPECT_EQ(part<QComboBox>("microphoneCbb")->currentText(), "No microphone found");
    EXPECT_FALSE(part("microphoneTestBtn")->isEnabled());
    EXPECT_FALSE(part("cameraPreviewWgt")->isVisible());
    // Not even "film nothing" may be logged: without a camera the preview leaves the engine alone.
    EXPECT_FALSE(media.log.join(' ').contains("film"));
}

TEST_F(Settings, optionsAreShownAgain)
{
    for (const char* name :
         {"enableAutoAdjustMicCbx", "enableHDVideoCbx", "confMuteMicCheckBox", "confMuteCameraCheckBox"}) {
        // The first window reads and flips the option, the second shows what was kept. Comparing
        // with `before` saves the test from assuming any default.
        open(2);
        const bool before = part<QAbstractButton>(name)->isChecked();
        part<QAbstractButton>(name)->click();
        open(2);
        EXPECT_EQ(part<QAbstractButton>(name)->isChecked(), !before) << name;
    }
    context.isCustomerization = false;
    SettingWorkflow().setConfMuteMic(false);
    EXPECT_FALSE(media.mutesAudio) << "the engine's own interface has its own options";
}

TEST_F(Settings, choicesReachTheEngineOfTheNextStart)
{
    context.isCustomerization = false;
    open(2);
    EXPECT_TRUE(media.filmsHd) << "as the box shows";
    choose("cameraCbb", 1);
    for (const char* name : {"enableAutoAdjustMicCbx", "confMuteMicCheckBox", "confMuteCameraCheckBox"}) {
        part<QAbstractButton>(name)->click();
    }
    // With the window gone, what the later steps restore can come only from the store.
    window.reset();

    // The chosen camera can't be selected in this round. The round must not overwrite the stored
    // choice with "cam-1" either, or the next start would miss the second camera.
    media.cameras = {{"cam-1", "Integrated Camera", true}}; // One start without the chosen camera.
    SettingWorkflow().restoreEquipment();

    // A fresh double has its own starting values and has seen none of the clicks, so what it holds
    // afterwards was brought by restoreEquipment().
    Media next;
    SettingWorkflow().restoreEquipment();
    EXPECT_TRUE(next.cameras[1].selected);
    EXPECT_TRUE(next.filmsHd);
    EXPECT_TRUE(next.adjustsMic);
    EXPECT_FALSE(next.mutesAudio);
    EXPECT_TRUE(next.mutesVideo);
}

TEST_F(Settings, takesOnlyHotKeysThatOthersCanSpare)
{
    // The steps build on each other, so a refused entry repeats the value before it. F9 is taken
    // without a modifier, while K and Shift+K, which people need for typing, leave F9 in place.
    // Esc changes nothing, and Backspace empties the field and the stored value.
    const struct
    {
        const char* typed;
        const char* kept;
    } CASES[] = {
        {"Ctrl+Alt+K", "Ctrl+Alt+K"}, {"F9", "F9"}, {"K", "F9"}, {"Shift+K", "F9"}, {"Esc", "F9"}, {"Backspace", ""},
    };
    for (const auto& step : CASES) {
        auto* const edit = record();
        QTest::keySequence(edit, QKeySequence(step.typed));
        EXPECT_EQ(SettingWorkflow().getScShowHide(), step.kept) << step.typed;
        EXPECT_EQ(edit->keySequence().toString(), step.kept) << step.typed;
        // The announced key is checked only after closing, since the client gives up its hot keys
        // while the field is recording.
        window->close();
        EXPECT_EQ(hotKeys["ScShowHide"], step.kept) << step.typed;
    }
}

TEST_F(Settings, letsTheHotKeysRestWhileOneIsRecordedAndLosesNone)
{
    auto* const field = record();
    EXPECT_EQ(hotKeys["ScShowHide"] + hotKeys["ScScreenShot"], "");
    QTest::keyRelease(field, Qt::Key_Tab); // It has brought the user here.
    EXPECT_TRUE(field->hasFocus());
    // Control is never released, so the window closes in the middle of a combination. Ctrl+Esc
    // must not count as a new key, and both hot keys have to return with their former values.
    QTest::keyPress(field, Qt::Key_Control, Qt::ControlModifier);
    QTest::keyClick(field, Qt::Key_Escape, Qt::ControlModifier);
    window->close();
    EXPECT_EQ(hotKeys["ScShowHide"], "Ctrl+Alt+I");
    EXPECT_EQ(hotKeys["ScScreenShot"], "Ctrl+Alt+O");
}

TEST_F(Settings, anotherServiceAsksForARestart)
{
    SignIn::end();
    // Mode and address are stored before the page opens, because it shows what it finds then.
    WqConfigMgr().setDeployMode("enterprise");
    WqConfigMgr().setEnterpriseServer("https://own.test");
    open(5);
    EXPECT_TRUE(part("addrWgt")->isVisible());
    EXPECT_EQ(context.server(), "https://own.test");
    part<QAbstractButton>("qorCheckBox")->click();
    EXPECT_FALSE(part("addrWgt")->isVisible());

    int restarts = 0;
    QObject::connect(hub, &AppSignals::sig_restart, &ears, [&] { ++restarts; });
    // The first round declines, the second accepts. The check at the head of the loop runs in
    // both, so neither the changed check box nor the declined question may touch the stored mode.
    // One restart in total means that only the accepted round asked for it.
    for (const auto choice : {BtnStyle_Hollow, BtnStyle_Solid}) {
        EXPECT_EQ(WqConfigMgr().getDeployMode(), "enterprise");
        part<QAbstractButton>("serverOkBtn")->click();
        for (QWidget* box : QApplication::topLevelWidgets()) {
            if (box->isVisible() && box->inherits("WqMsgBox")) {
                answer(*box, choice)->click();
            }
        }
        QCoreApplication::processEvents();
    }
    EXPECT_EQ(restarts, 1);
    EXPECT_EQ(WqConfigMgr().getDeployMode(), "qorcloud");
}

TEST_F(Settings, anAddressWithoutAServiceIsNotTaken)
{
    SignIn::end();
    open(5);
    part<QAbstractButton>("enterpriseCheckBox")->click();
    auto* const ok = part<QAbstractButton>("serverOkBtn");
    ok->click(); // Without an address.
    EXPECT_TRUE(ok->isEnabled());
    part<QLineEdit>("lineEdit")->setText(" 127.0.0.1:1/ ");
    ok->click();
    EXPECT_FALSE(ok->isEnabled());
    EXPECT_EQ(part<QLineEdit>("lineEdit")->text(), "https://127.0.0.1:1");
    EXPECT_TRUE(waitFor([&] { return ok->isEnabled(); }));
    EXPECT_NE(WqConfigMgr().getDeployMode(), "enterprise");
    const auto* tip = WqMsgTip::instance()->findChild<QLabel*>();
    EXPECT_TRUE(waitFor([&] { return tip->text() == "The server is not accessible!"; }));
}

TEST(SettingsMenu, keepsOrderAndCurrentItem)
{
    SettingMenuListView menu;
    int changes = 0;
    QObject::connect(&menu, &SettingMenuListView::sig_changeCurItem, &menu, [&] { ++changes; });
    // The last number decides the row, not the order of adding: equipment with 2 stands before
    // about with 8.
    menu.addData({"about", {}, "About", 8});
    menu.addData({"equipment", {}, "Equipment", 2});
    EXPECT_EQ(menu.getCurItemId(), QString());
    menu.setCurIndex("about");
    menu.addData({"shortcuts", {}, "Shortcuts", 4});
    // With its new number 9 equipment moves behind about, from row 0 to row 2. The current item
    // keeps its place in the user's eyes although rows move around it, so no second change is
    // reported.
    menu.updateData({"equipment", {}, "Devices", 9});
    EXPECT_EQ(menu.getCurItemId(), "about");
    EXPECT_EQ(changes, 1);
    EXPECT_EQ(menu.model()->index(2, 0).data(SettingMenuListModel::Role_ItemName), "Devices");
    QHelpEvent rest(QEvent::ToolTip, menu.visualRect(menu.currentIndex()).center(), {});
    QCoreApplication::sendEvent(menu.viewport(), &rest);
    EXPECT_EQ(QToolTip::text(), QString()) << "the key isn't for the user's eyes";
    menu.delData("about");
    EXPECT_EQ(menu.getCurItemId(), QString());
    // The item's name is "Devices" by now, so the match can't come from the name, and the case of
    // the letters doesn't count.
    menu.seachTextChanged("EQUIP");
    EXPECT_EQ(menu.model()->rowCount(), 1);
}

} // namespace
