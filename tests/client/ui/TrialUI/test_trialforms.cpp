/*
 * Tries a form for global hot keys and a demo of styles. The form runs as an errand in a second
 * process of this same program: it arms its keys and prints "ready", and only then does the test
 * press keys on the desktop. The form answers with a line of check box states and its exit code,
 * while the demo runs inside the test itself.
 */
#include "support/desktop.h"
#include "support/errand.h"
#include "support/widgets.h"
#include "ui/CustomUI/QHotkey/singlekeysequenceedit.h"
#include "ui/CustomUI/wqcustomstyle.h"
#include "ui/CustomUI/wqreddotbtn.h"
#include "ui/TrialUI/hottestwidget.h"
#include "ui/TrialUI/wqstyledemo.h"

#include <iostream>
#include <QtWidgets>

namespace {

/// Arms the form as a user would, waits for the counts, and says which fixed hot keys have fired.
const Errand hotkeyForm("hotkey-form", [](const QStringList&) {
    HotTestWidget form;
    const auto box = [&](const QString& name) { return form.findChild<QCheckBox*>(name); };
    const auto count = [&](const char* name) { return form.findChild<QLCDNumber*>(name)->intValue(); };
    box("threadEnableCheckBox")->click();
    // Row 1 gets Ctrl+Shift+F1, and so on. The test presses the key of row 4 twice and the others
    // once, which are the counts awaited below.
    for (const QString row : {"1", "4", "5"}) {
        auto* edit = form.findChild<SingleKeySequenceEdit*>("hotkeySequenceEdit_" + row);
        box("hotkeyCheckbox_" + row)->click();
        emit edit->sig_setKeySequence(QKeySequence("Ctrl+Shift+F" + row));
    }
    form.findChild<QGroupBox*>()->setChecked(true);
    form.findChild<QSpinBox*>("nativeKeySpinBox")->setValue(0x26);
    form.findChild<QSpinBox*>("nativeModifiersSpinBox")->setValue(0x4);
    box("registeredCheckBox")->click();
    std::cout << "ready" << std::endl;

    // If the counts aren't reached in time, the states are still printed, and the exit code 1
    // tells the test.
    const bool hasCounted = waitFor([&] {
        return count("hotkeyCount_1") == 1 && count("hotkeyCount_4") == 2 && count("hotkeyCount_5") == 1 &&
               count("nativeCount") == 1;
    });
    QStringList toggled;
    for (const QCheckBox* fixed : form.findChild<QGroupBox*>()->findChildren<QCheckBox*>()) {
        toggled << (fixed->isChecked() ? "x" : "-");
    }
    std::cout << toggled.join("").toStdString() << std::endl;
    box("hotkeyCheckbox_4")->click(); // Still on its way to the thread as the form goes.
    return hasCounted ? 0 : 1;
});

TEST(HotTestWidget, countsRealKeyPressesAlsoOnItsThreads)
{
    Desktop desktop;
    Program form(desktop.environment);
    // The platform is named so that the form takes its keys from the X server.
    form.start(QCoreApplication::applicationFilePath(), {"hotkey-form", "-platform", "xcb"});
    ASSERT_EQ(form.nextLine(), "ready");
    desktop.press({"f", "ctrl+5", "shift+alt+k", "Num_Lock", "ctrl+shift+F1", "ctrl+shift+F4", "ctrl+shift+F5",
                   "ctrl+shift+F4", "ctrl+a"});
    // One character for each check box in the group, in the order in which findChildren() gives
    // them.
    EXPECT_EQ(form.nextLine(), "x---xx---xx");
    EXPECT_EQ(form.result(), 0);
}

TEST(WqStyleDemo, opensItsMenusAndChangesTheStyle)
{
    WqStyleDemo demo;
    demo.show();
    demo.findChildren<WqRedDotBtn*>().at(2)->click();
    ASSERT_TRUE(shown<QMenu>());
    EXPECT_EQ(shown<QMenu>()->actions().size(), 5);
    shown<QMenu>()->close();
    const QString sheet = qApp->styleSheet();
    // This entry selects the custom style, which must leave the application's style sheet as it
    // was.
    demo.findChild<QComboBox*>("changeStyleCombobox")->setCurrentIndex(7);
    EXPECT_EQ(WqCustomStyle::instance()->getGlobalStyle(), CustomStyle);
    EXPECT_EQ(qApp->styleSheet(), sheet);
}

} // namespace
