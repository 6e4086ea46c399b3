#include "ui/CustomUI/wqsystemtrayicon.h"

#include "common/navigation.h"
#include "common/wqconfigmgr.h"
#include "common/wqconnectmanager.h"
#include "logic/settingworkflow.h"
#include "ui/CustomUI/wqcustomstyle.h"
#include "ui/CustomUI/wqpopupmenu.h"

#include <QTimer>

namespace {

const int FLICKER_MS = 750;

} // namespace

WqSystemTrayIcon::WqSystemTrayIcon(QObject* parent)
    : QSystemTrayIcon(parent)
    , m_flickerTimer(new QTimer(this))
{
    initWidget();
    initConnects();
}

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
    connect(WqConnectManager::Instance(), &WqConnectManager::sig_setTrayIconFlicker, this,
            &WqSystemTrayIcon::slot_setTrayIconFlicker);
}

void WqSystemTrayIcon::activeTray(QSystemTrayIcon::ActivationReason reason)
{
    if (reason == QSystemTrayIcon::Context) {
        showMenu();
    } else if (reason == QSystemTrayIcon::Trigger || reason == QSystemTrayIcon::DoubleClick) {
        emit WqConnectManager::Instance()->sig_showMainWgt(true);
    }
}

void WqSystemTrayIcon::showMenu()
{
    WqConnectManager* const hub = WqConnectManager::Instance();
    auto* menu = new WqPopUpMenu;
    menu->setMenuType(NoArrow);
    menu->addAction(QObject::tr("Setting"), [hub] { emit hub->sig_showSetting(Navigation::EquipmentSettings); });
    addLanguages(menu);

    const bool autoRun = SettingWorkflow().getAutoRun();
    QAction* run = menu->addAction(QObject::tr("Auto Run"), [autoRun] { SettingWorkflow().setAutoRun(!autoRun); });
    run->setCheckable(true);
    run->setChecked(autoRun);

    menu->addAction(QObject::tr("About"), hub, &WqConnectManager::sig_showAbout);
    menu->addAction(QObject::tr("Quit"), hub, &WqConnectManager::sig_aboutToQuit);
    menu->exec(QCursor::pos());
    menu->deleteLater();
}

void WqSystemTrayIcon::addLanguages(WqPopUpMenu* menu)
{
    auto* languages = new WqPopUpMenu(menu);
    languages->setMenuType(NoArrow);
    languages->setTitle(tr("Multi Language"));
    const QString current = SettingWorkflow().getMultiLanguage();
    for (const auto& [number, name] : {std::pair("0", "English"), std::pair("1", "简体中文")}) {
        const QString language = number;
        const bool isCurrent = language == current;
        QAction* entry = languages->addAction(name, [language, isCurrent] {
            // Another language ends the session.
            if (!isCurrent) {
                SettingWorkflow().setMultiLanguage(language);
            }
        });
        entry->setCheckable(true);
        entry->setChecked(isCurrent);
    }
    menu->addMenu(languages);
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
    m_alternateShown = !m_alternateShown;
    setIcon(m_alternateShown ? alternate : m_normalIcon);
    if (m_alternateShown && !isSystemTrayAvailable()) {
        m_flickerTimer->stop(); // A tray that comes later finds the chat's picture.
    }
}

void WqSystemTrayIcon::slot_onOEMInfoChange()
{
    m_normalIcon = WqCustomStyle::instance()->getAppThemeIcon();
    m_alternateShown = false;
    setIcon(m_normalIcon);
}
