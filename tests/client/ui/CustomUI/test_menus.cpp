/*
 * Drives the tray menu and the user menu as a person would, by opening them and triggering entries
 * found by their text. What an entry does is seen in the signals of the shared WqConnectManager,
 * in the stored settings or in the menu's own texts when it is read again. The fixture holds one
 * tray icon for all its tests, and a plain QObject that ties the tests' connections to the life of
 * the fixture.
 */
#include "common/wqconfigmgr.h"
#include "common/wqconnectmanager.h"
#include "logic/settingworkflow.h"
#include "support/widgets.h"
#include "ui/CustomUI/wqmenu.h"
#include "ui/CustomUI/wqreddot.h"
#include "ui/CustomUI/wqsystemtrayicon.h"

#include <QTimer>
#include <QWidgetAction>

namespace {

// Lists the entries in order, without separators and embedded widgets. A ticked one gets a star,
// so "Auto Run" reads "Auto Run*" and one comparison covers both text and state.
QStringList texts(const QMenu* menu)
{
    QStringList all;
    for (const QAction* action : menu->actions()) {
        if (!action->isSeparator() && !qobject_cast<const QWidgetAction*>(action)) {
            all << action->text() + (action->isChecked() ? "*" : "");
        }
    }
    return all;
}

// Looks for the bare text, without the star that texts() adds, and gives null if there is no such
// entry.
QAction* entry(const QMenu* menu, const QString& text)
{
    for (QAction* action : menu->actions()) {
        if (action->text() == text) {
            return action;
        }
    }
    return nullptr;
}

class Menus : public InSession
{
protected:
    // This runs before the members are destroyed, so objects waiting for deleteLater go while the
    // tray still exists.
    ~Menus() override { QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete); }

    /// As the desktop does it.
    QMenu* openTrayMenu()
    {
        // popup() returns at once, unlike exec(), and announces the menu first, which gives it the
        // chance to bring its ticks up to date.
        tray.contextMenu()->popup({});
        return tray.contextMenu();
    }

    WqConnectManager* hub = WqConnectManager::Instance();
    WqSystemTrayIcon tray;
    // The hub outlives each test. Connections made with this object as context end with it, so
    // none is left for the next test.
    QObject windows;
};

TEST_F(Menus, offerTheirEntries)
{
    int page = 0;
    QObject::connect(hub, &WqConnectManager::sig_showSetting, &windows, [&](int shown) { page = shown; });
    const QMenu* menu = openTrayMenu();
    EXPECT_EQ(texts(menu), (QStringList{"Setting", "Multi Language", "Auto Run", "About", "Quit"}));
    entry(menu, "Setting")->trigger();
    EXPECT_EQ(page, 2);
    EXPECT_EQ(texts(std::make_unique<WqMenu>().get()),
              (QStringList{"Personal Center", "Setting", "Help And Feedback", "About", "Log Out"}));
}

TEST_F(Menus, trayChangesLanguageAndStart)
{
    WqConfigMgr().setAppLang("0");
    // The fixture's tray was built before the language was set, so this test makes an icon of its
    // own.
    const WqSystemTrayIcon icon;
    int ended = 0;
    QObject::connect(hub, &WqConnectManager::sig_checkConfRunning, &windows, [&] { ++ended; });
    QMenu* menu = icon.contextMenu();
    menu->popup({});
    QMenu* languages = entry(menu, "Multi Language")->menu();
    languages->popup({});
    EXPECT_EQ(texts(languages), (QStringList{"English*", "简体中文"}));
    entry(languages, "English")->trigger();
    EXPECT_EQ(ended, 0) << "the same language ends no session";
    for (const int asked : {1, 2}) { // The user may have stayed in his meeting the first time.
        entry(languages, "简体中文")->trigger();
        EXPECT_EQ(ended, asked);
    }
    languages->popup({});
    // The tick follows the choice although the running program still speaks English. That is why
    // going back to English below asks nothing and the count stays at 2.
    EXPECT_EQ(texts(languages), (QStringList{"English", "简体中文*"}));
    entry(languages, "English")->trigger();
    EXPECT_EQ(ended, 2) << "it is spoken still";

    entry(menu, "Auto Run")->trigger();
    EXPECT_TRUE(SettingWorkflow().getAutoRun());
    EXPECT_EQ(texts(menu).value(2), "Auto Run*");
    SettingWorkflow().setAutoRun(false);
    // This is the fixture's tray, whose menu has to read the setting when it opens. value(2) gives
    // an empty text if the list is too short.
    EXPECT_EQ(texts(openTrayMenu()).value(2), "Auto Run") << "it was changed in the settings";
}

TEST_F(Menus, trayFlickersWhileSomethingIsUnread)
{
    const QIcon normal = tray.icon();
    // Icons can't be compared directly, but copies of the same one share their cache key.
    const auto isNormal = [&] { return tray.icon().cacheKey() == normal.cacheKey(); };
    QTimer* timer = tray.findChild<QTimer*>();
    context.setEnableIM(true);
    emit hub->sig_setTrayIconFlicker(true);
    EXPECT_TRUE(timer->isActive());
    // The slot is called by hand instead of waiting for the timer. Each call swaps the icon, so
    // the first leaves the other one and the second brings the normal one back.
    tray.slot_onFlickerTimerOut();
    EXPECT_FALSE(isNormal());
    EXPECT_EQ(timer->isActive(), QSystemTrayIcon::isSystemTrayAvailable()) << "nobody sees it without a tray";
    tray.slot_onFlickerTimerOut();
    EXPECT_TRUE(isNormal());

    // A third call leaves the other icon showing, so the stop below has something to restore.
    tray.slot_onFlickerTimerOut();
    context.setEnableIM(false);
    emit hub->sig_setTrayIconFlicker(false);
    EXPECT_TRUE(isNormal()) << "also in a session without chat";
    emit hub->sig_setTrayIconFlicker(true);
    EXPECT_FALSE(timer->isActive());
}

TEST_F(Menus, userMenuKnowsTheUser)
{
    const auto self = person("u-anna", "s", "<b>Anna</b> " + QString("Lindqvist ").repeated(9));
    context.setMyself(self);
    const struct
    {
        // Only the exact role "user" counts as ordinary, however often it is listed. "User" with a
        // capital already brings the platform entry.
        QStringList roles;
        bool manages;
    } cases[] = {{{}, false}, {{"user", "user"}, false}, {{"user", "admin"}, true}, {{"User"}, true}};
    for (const auto& [roles, manages] : cases) {
        self->setRoles(roles);
        EXPECT_EQ(texts(std::make_unique<WqMenu>().get()).contains("Management Platform"), manages)
            << roles.join(' ').toStdString();
    }

    QString asked;
    QObject::connect(hub, &WqConnectManager::sig_showPersonInfoView, &windows,
                     [&](int, const WqUserPointer& shown) { asked = shown->getId(); });
    context.setShowRedDot(true);
    WqMenu menu;
    menu.popup({});
    auto* name = menu.findChild<QLabel*>("namelbl");
    EXPECT_TRUE(name->text().startsWith("<b>Anna") && name->text().endsWith(QChar(0x2026)));
    EXPECT_EQ(name->textFormat(), Qt::PlainText);
    // Only direct children are searched, so the name label, which sits deeper, isn't taken for the
    // dot.
    auto* dot = menu.findChild<QLabel*>({}, Qt::FindDirectChildrenOnly);
    ASSERT_TRUE(dynamic_cast<WqRedDot*>(dot));
    EXPECT_TRUE(dot->isVisible() && menu.actionGeometry(entry(&menu, "About")).contains(dot->geometry()));
    menu.actions().first()->trigger();
    EXPECT_EQ(asked, "u-anna");
}

} // namespace
