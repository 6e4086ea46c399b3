// Opens the main frame or the settings window, and saves pictures of them with -s FOLDER.
#include "common/wqappcontext.h"
#include "common/wqconnectmanager.h"
#include "common/wqdatatmanager.h"
#include "ui/CustomUI/wqcustomstyle.h"
#include "ui/MainUI/mainpanelwgt.h"

#include <QApplication>
#include <QCommandLineParser>
#include <QDir>
#include <QTemporaryDir>
#include <QTranslator>

int main(int argc, char** argv)
{
    const QTemporaryDir home;
    qputenv("XDG_CONFIG_HOME", home.filePath("config").toLocal8Bit());
    qputenv("XDG_CACHE_HOME", home.filePath("cache").toLocal8Bit());
    QApplication::setAttribute(Qt::AA_EnableHighDpiScaling);
    QApplication::setAttribute(Qt::AA_UseHighDpiPixmaps);
    QApplication application(argc, argv);
    QCommandLineParser options;
    options.addOptions({{"l", "Language", "language"}, {"s", "Save pictures", "folder"}});
    options.process(application);

    QTranslator texts;
    texts.load("qorchat_" + options.value("l"), QCoreApplication::applicationDirPath() + "/Translations");
    QCoreApplication::installTranslator(&texts);
    WqCustomStyle::instance()->setAppDisplayName("Qorcloud");
    WqCustomStyle::instance()->initGlobalStyle();
    WqCustomStyle::setFont(nullptr, FontSize14);

    WqAppContext context;
    WqDatatManager::Instance()->setContext(&context);
    context.setCurrentUserID("u-anna");
    context.setServerConnectedStatus(true);
    WqConnectManager* const hub = WqConnectManager::Instance();
    QObject::connect(hub, &WqConnectManager::sig_aboutToQuit, &application, &QApplication::quit);
    QObject::connect(hub, &WqConnectManager::sig_showSetting, hub, [] {});

    MainPanelWgt_dtk frame;
    frame.show();
    emit hub->sig_ctrlJumpPage(30, 31, 39);
    if (!options.isSet("s")) {
        return QApplication::exec();
    }

    const QDir folder(options.value("s"));
    const auto save = [&](QWidget* widget, const QString& name) {
        QApplication::processEvents();
        widget->grab().save(folder.filePath(name + ".png"));
    };
    save(&frame, "frame");
    frame.getCenterWgt()->slot_onUpdateUnreadCount(3);
    context.setServerConnectedStatus(false);
    emit hub->sig_serverConnectedStatusChanged(false);
    emit hub->sig_ctrlJumpPage(20, 21, 29);
    save(&frame, "frame-offline");
    return 0;
}
