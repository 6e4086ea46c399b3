/*
 * Runs the tray icon: a click asks for the main window through AppSignals, a menu offers settings
 * and commands, and a timer swaps two pictures to make the icon flicker. The constructor sets the
 * normal icon, connects the signals and then builds the menu once. The check marks in the menu
 * hold no state of their own but are read from the stored settings. The flicker slots and the
 * change of branding share m_normalIcon and m_alternateShown.
 */
#include "ui/CustomUI/wqsystemtrayicon.h"

#include "common/appsignals.h"
#include "common/navigation.h"
#include "common/wqconfigmgr.h"
#include "logic/settingworkflow.h"
#include "ui/CustomUI/wqcustomstyle.h"
#include "ui/CustomUI/wqpopupmenu.h"

#include <QTimer>

namespace {

const int FLICKER_MS = 750;

/// Settings change elsewhere, too, so the mark is renewed whenever the menu opens.
template<class IsChosen>
void markWhile(QAction* entry, QMenu* menu, IsChosen isChosen)
{
    // The entry is also the context of both connections below, so they end with it and the
    // captured pointer is not used afterwards.
    const auto renew = [entry, isChosen] { entry->setChecked(isChosen()); };
    entry->setCheckable(true);
    renew();
    QObject::connect(menu, &QMenu::aboutToShow, entry, renew);
    // Slots run in the order they were connected. The entry's own action has to be connected
    // before this, so that renew reads what that action has just stored.
    QObject::connect(entry, &QAction::triggered, entry, renew); // A click has turned it over.
}

} // namespace

WqSystemTrayIcon::WqSystemTrayIcon(QObject* parent)
    : QSystemTrayIcon(parent)
    , m_flickerTimer(new QTimer(this))
    , m_menu(std::make_unique<WqPopUpMenu>())
{
    initWidget();
    initConnects();
    fillMenu();
}

// Defined here because the header only declares WqPopUpMenu, and the unique_ptr needs the whole
// type to delete it.
WqSystemTrayIcon::~WqSystemTrayIcon() = default;

void WqSystemTrayIcon::initWidget()
{
    m_flickerTimer->setInterval(FLICKER_MS);
    slot_onOEMInfoChange();
}

void WqSystemTrayIcon::initConnects()
{
    connect(WqCustomStyle::instance(), &WqCustomStyle::sig_onOEMInfoChange, this,
            &WqSystemTrayIcon::slot_onOEMInfoChange);
    connect(this, &QSystemTrayIcon::activated, this, &WqSystemTrayIcon::activeTray);
    connect(m_flickerTimer, &QTimer::timeout, this, &WqSystemTrayIcon::slot_onFlickerTimerOut);
    connect(AppSignals::Instance(), &AppSignals::sig_setTrayIconFlicker, this,
            &WqSystemTrayIcon::slot_setTrayIconFlicker);
}

void WqSystemTrayIcon::activeTray(QSystemTrayIcon::ActivationReason reason)
{
    // Other reasons, such as a middle click or the request for the menu, are ignored here.
    if (reason == QSystemTrayIcon::Trigger || reason == QSystemTrayIcon::DoubleClick) {
        emit AppSignals::Instance()->sig_showMainWgt(true);
    }
}

/// The desktop opens the menu, many a one in a look of its own.
void WqSystemTrayIcon::fillMenu()
{
    AppSignals* const hub = AppSignals::Instance();
    m_menu->setMenuType(NoArrow);
    m_menu->addAction(QObject::tr("Setting"), [hub] { emit hub->sig_showSetting(Navigation::EquipmentSettings); });
    addLanguages();
    QAction* autoRun = m_menu->addAction(QObject::tr("Auto Run"), [](bool on) { SettingWorkflow().setAutoRun(on); });
    markWhile(autoRun, m_menu.get(), [] { return SettingWorkflow().getAutoRun(); });
    m_menu->addAction(QObject::tr("About"), hub, &AppSignals::sig_showAbout);
    m_menu->addAction(QObject::tr("Quit"), hub, &AppSignals::sig_aboutToQuit);
    // The tray icon does not take ownership of its context menu, so m_menu has to keep it alive.
    setContextMenu(m_menu.get());
}

void WqSystemTrayIcon::addLanguages()
{
    auto* languages = new WqPopUpMenu(m_menu.get());
    languages->setMenuType(NoArrow);
    languages->setTitle(tr("Multi Language"));
    const QString spoken = SettingWorkflow().getMultiLanguage(); // Until the next start.
    for (const auto& [number, name] : {std::pair("0", "English"), std::pair("1", "简体中文")}) {
        // A copy for the lambdas, which outlive this loop and can't portably capture a structured
        // binding.
        const QString language = number;
        const auto isCurrent = [language] { return SettingWorkflow().getMultiLanguage() == language; };
        QAction* entry = languages->addAction(name, [language, spoken] {
            // If the client started with "0", picking "1" takes the first branch. Picking "0"
            // again, while the session still runs in it, only stores the choice.
            if (language != spoken) {
                SettingWorkflow().setMultiLanguage(language); // Ends the session.
            } else {
                WqConfigMgr().setAppLang(language);
            }
        });
        // The mark is renewed when the submenu opens, not when the outer menu does.
        markWhile(entry, languages, isCurrent);
    }
    m_menu->addMenu(languages);
}

void WqSystemTrayIcon::slot_setTrayIconFlicker(bool state)
{
    if (!state) {
        m_flickerTimer->stop();
        m_alternateShown = false;
        setIcon(m_normalIcon);
    } else if (!m_flickerTimer->isActive() && WqConfigMgr().haveChat()) {
        m_flickerTimer->start();
    }
}

void WqSystemTrayIcon::slot_onFlickerTimerOut()
{
    static const QIcon alternate(":/icons/deepin/builtin/texts/chat_pressed_60px.svg");
    // The first swap comes 750 ms after the start, so a full cycle takes 1.5 seconds.
    m_alternateShown = !m_alternateShown;
    setIcon(m_alternateShown ? alternate : m_normalIcon);
    if (m_alternateShown && !isSystemTrayAvailable()) {
        m_flickerTimer->stop(); // A tray that comes later finds the chat's picture.
    }
}

// Also sets the first icon, by way of initWidget. During a flicker the timer runs on, and its next
// tick shows the chat's picture, because m_alternateShown is false again.
void WqSystemTrayIcon::slot_onOEMInfoChange()
{
    m_normalIcon = WqCustomStyle::instance()->getAppThemeIcon();
    m_alternateShown = false;
    setIcon(m_normalIcon);
}
