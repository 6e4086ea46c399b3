// Opens the main frame or the settings window, and saves pictures of them with -s FOLDER.
#include "media.h"

#include "common/wqappcontext.h"
#include "common/wqconfigmgr.h"
#include "common/wqconnectmanager.h"
#include "common/wqdatatmanager.h"
#include "ui/CommonUI/wqdialogmanager.h"
#include "ui/CustomUI/wqcustomstyle.h"
#include "ui/MainUI/mainpanelwgt.h"
#include "ui/SettingUI/settingwgt.h"

#include <QApplication>
#include <QCommandLineParser>
#include <QDir>
#include <QTemporaryDir>
#include <QTranslator>

int main(int argc, char** argv)
{
    // The settings and cache folders are moved into a temporary directory before the application
    // exists, so the user's own settings are neither read nor changed. The directory is removed
    // when main returns.
    const QTemporaryDir home;
    qputenv("XDG_CONFIG_HOME", home.filePath("config").toLocal8Bit());
    qputenv("XDG_CACHE_HOME", home.filePath("cache").toLocal8Bit());
    // Qt honours high-DPI scaling only if it is set before the application object is constructed.
    QApplication::setAttribute(Qt::AA_EnableHighDpiScaling);
    QApplication::setAttribute(Qt::AA_UseHighDpiPixmaps);
    QApplication application(argc, argv);
    QCommandLineParser options;
    options.addOptions({{"l", "Language", "language"}, {"s", "Save pictures", "folder"}});
    options.process(application);

    QTranslator texts;
    // If no file loads for the language, the translator stays empty and the texts appear as
    // written in the source.
    texts.load("qorchat_" + options.value("l"), QCoreApplication::applicationDirPath() + "/Translations");
    QCoreApplication::installTranslator(&texts);
    WqCustomStyle::instance()->setAppDisplayName("Qorcloud");
    WqCustomStyle::instance()->initGlobalStyle();
    WqCustomStyle::setFont(nullptr, FontSize14);

    // Stands in for a sign-in: everything is set before the frame is built, so that its
    // constructor already finds a connected user. Being declared earlier, the context also
    // outlives the frame.
    WqAppContext context;
    WqDatatManager::Instance()->setContext(&context);
    context.setCurrentUserID("u-anna");
    context.setToken("token");
    context.setSdkInitRet(0);
    context.setEnableIM(true);
    context.setEnableAV(true);
    context.setServerConnectedStatus(true);
    context.isCustomerization = true;
    Media media;
    WqConnectManager* const hub = WqConnectManager::Instance();
    // Returns the dialog around the settings, not the settings themselves, so that a picture shows
    // both. It captures nothing and therefore also serves as the slot of sig_showSetting, whose
    // argument becomes the page.
    const auto openSettings = [](int page) {
        auto* settings = new SettingWgt;
        settings->jumpPage(page);
        return WqDialogManager::Instance()->createDialog(settings, QObject::tr("Setting"), true);
    };
    QObject::connect(hub, &WqConnectManager::sig_aboutToQuit, &application, &QApplication::quit);
    QObject::connect(hub, &WqConnectManager::sig_showSetting, hub, openSettings);

    MainPanelWgt_dtk frame;
    QObject::connect(hub, &WqConnectManager::sig_showMainWgt, &frame, &QWidget::setVisible);
    frame.show();
    emit hub->sig_ctrlJumpPage(30, 31, 39);
    if (!options.isSet("s")) {
        return QApplication::exec();
    }

    const QDir folder(options.value("s"));
    // Pending events are handled first, so that layout and queued signals take effect before the
    // picture is taken. The name "frame" ends up as frame.png in the folder.
    const auto save = [&](QWidget* widget, const QString& name) {
        QApplication::processEvents();
        widget->grab().save(folder.filePath(name + ".png"));
    };
    save(&frame, "frame");
    frame.getCenterWgt()->slot_onUpdateUnreadCount(3);
    // The state changes before the signal goes out, so a slot that reads the context finds the
    // value it was told.
    context.setServerConnectedStatus(false);
    emit hub->sig_serverConnectedStatusChanged(false);
    emit hub->sig_ctrlJumpPage(20, 21, 29);
    save(&frame, "frame-offline");

    // Each page gets a dialog of its own, closed before the next opens: changes to the context or
    // the devices show from the next call on. The pair {2, "devices"} gives settings-devices.png.
    const auto saveSettings = [&](const std::initializer_list<std::pair<int, const char*>> pages) {
        for (const auto& [page, name] : pages) {
            QWidget* settings = openSettings(page);
            save(settings, QString("settings-") + name);
            settings->close();
        }
    };
    saveSettings({{2, "devices"}, {4, "shortcuts"}});
    media.microphones.clear();
    media.speakers.clear();
    media.cameras.clear();
    saveSettings({{2, "no-devices"}});
    context.setToken({});
    saveSettings({{2, "guest"}});
    WqConfigMgr().setDeployMode("enterprise");
    WqConfigMgr().setEnterpriseServer("https://meet.example.com");
    saveSettings({{5, "service"}});
    return 0;
}
