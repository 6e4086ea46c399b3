#include "bringforward.h"
#include "common/clientlog.h"
#include "common/constants.h"
#include "common/settingsfile.h"
#include "common/wqconfigmgr.h"
#include "common/wqlogmanager.h"
#include "common/wqwhitelabelconfig.h"
#include "instance.h"
#include "logic/wqconfctrl.h"
#include "maccontrol.h"
#include "meetingfrontend.h"
#include "meetingsdk.h"
#include "qorchat/mycocoaeventfilter.h"
#include "qorchat/visit.h"
#include "qorchat/workmananger.h"
#include "qorchat/wqsingleapplication.h"
#include "tools/plaintext.h"
#include "ui/CommonUI/wqdialogmanager.h"
#include "ui/CustomUI/desktopscale.h"
#include "ui/CustomUI/wqcustomstyle.h"
#include "ui/CustomUI/wqmsgbox.h"

#include <cstdlib>
#include <QDebug>
#include <QFile>
#include <QLibraryInfo>
#include <QQuickWindow>
#include <QTextCodec>
#include <QTranslator>

namespace {

QStringList catalogues(int language)
{
    switch (language) {
    case 1:
        return {"widgets", "qt_zh_CN", "qorchat_zh_CN"};
    case 2:
        return {"qt_zh_TW", "qorchat_zh_TW"};
    default:
        return {"qt_en", "qorchat_en"};
    }
}

/// The texts lie beside the program, those of Qt with Qt.
void installTranslators(QObject* owner)
{
    const QString own = QCoreApplication::applicationDirPath() + "/Translations/";
    for (const QString& name : catalogues(WqConfigMgr::systemLang())) {
        auto* translator = new QTranslator(owner);
        const bool found = translator->load(name, own) ||
                           translator->load(name, QLibraryInfo::location(QLibraryInfo::TranslationsPath));
        qDebug() << "Translator Ret =" << found << "FilePath =" << own + name;
        QCoreApplication::installTranslator(translator);
    }
}

void installStyle()
{
    QIcon::setThemeSearchPaths({":/icons"}); // The client brings its own: no search through the desktop's.
    auto* style = WqCustomStyle::instance();
    style->setAppDisplayName(QObject::tr("QorCloud"));
    style->initGlobalStyle();
    WqCustomStyle::setFont(nullptr, FontSize14);
    const auto showIcon = [style] { QApplication::setWindowIcon(style->getAppThemeIcon()); };
    QObject::connect(style, &WqCustomStyle::sig_onOEMInfoChange, qApp, showIcon);
    showIcon();
}

/// An edition for one deployment says where its service is.
void takeOverDeployment()
{
    WqConfigMgr configuration;
    if (!configuration.firstTimeRun()) {
        return;
    }
    const WqWhiteLabelConfig edition;
    if (edition.serviceMode() == "ENTERPRISE") {
        configuration.setDeployMode("enterprise");
        configuration.setEnterpriseServer(edition.serverAddr());
    } else if (edition.serviceMode() == "PUBLICJC") {
        configuration.setDeployMode("qorcloudjc");
    }
    configuration.setFirstTimeRun(false);
}

/// The drivers of OpenGL take more time and memory than all the rest of the client, which doesn't need them. To be set
/// until the first window is there; not for the browser, or what else the client starts.
constexpr char GRAPHICS[] = "QT_XCB_GL_INTEGRATION";

/// Under Wayland no window can choose its place, and a notice takes the keys from whoever is typing. Its desktops show
/// X11's windows, too.
constexpr char PLATFORM[] = "QT_QPA_PLATFORM";

MeetingSkin meetingSkin()
{
    const ColorStyle colours = WqCustomStyle::instance()->getColorStyle();
    const auto colour = WqCustomStyle::rgbaToColor;
    return {colour(colours.palette_Highlight), colour(colours.palette_Text), colour(colours.palette_Window),
            colour(colours.palette_Base),      colour(colours.palette_Mid),  colour(colours.delegateColor_normal)};
}

/// When the display goes away, Qt calls exit() from inside the event loop. That would destroy what the running threads
/// still use, and the process would crash or hang. So it ends here, with what was to be stored written: exit() destroys
/// the objects of its own thread before all others.
struct SuddenEnd
{
    WorkMananger* client = nullptr;

    ~SuddenEnd()
    {
        if (client) {
            client->closeStores();
            if (isVisit()) {
                clearVisit();
            }
            std::_Exit(EXIT_FAILURE);
        }
    }
};

int runEventLoop(WorkMananger& client)
{
    thread_local SuddenEnd end;
    end.client = &client;
    const int result = QCoreApplication::exec();
    end.client = nullptr;
    return result;
}

/// From the first window to the end. Gives the exit code.
int runClient(WorkMananger& client, const QString& link)
{
    client.init();
    QObject::connect(WqLogManager::Instance(), &WqLogManager::sig_generateNewLog, &client,
                     &WorkMananger::slot_generateNewLog);
    const QStringList levels{"DEBUG", "INFO", "WARNING", "CRITICAL", "FATAL", "TRUE"};
    WqConfCtrl::Instance()->setEnableLog(levels.contains(global_loglevel));
    if (!isVisit() && !client.deepinCloudAuth()) {
        client.showLogin();
    }
    QWidget().winId(); // A visit shows its first window later, and would load the drivers then.
    qunsetenv(GRAPHICS);
    const MeetingFrontEnd meetings(*MeetingSdk::sharedSDK(), meetingSkin);
    client.start();
    if (!link.isEmpty()) {
        client.slot_onJoinConfFromWeb(link);
    }
    return runEventLoop(client);
}

int runAtHome(const QString& link)
{
    clearVisit();
    for (const char* digest : {"password.seal", "token.seal"}) { // Of a former version.
        QFile::remove(SettingsFile::pathOf(digest));
    }
    WorkMananger client;
    const int result = runClient(client, link);
    WqConfigMgr().writeDefault(); // With what a full disk has refused, if there is room again.
    if (result == EXIT_RESTART) {
        WqConfigMgr::tellNextProcess();
        MacControl::restartAfterEnd(client.getWebCommand());
        return 0;
    }
    return result;
}

/// Returns when the user has read it.
int tell(const QString& text)
{
    QApplication::setQuitOnLastWindowClosed(true);
    if (auto* box = WqDialogManager::Instance()->createMsgBox(QObject::tr("QorCloud"), text, {}, true)) {
        bringForward(box);
    }
    return QCoreApplication::exec();
}

int runVisit(const QString& link)
{
    QString reason;
    {
        Visit visit;
        runClient(visit, link);
        reason = visit.reason();
    }
    qInstallMessageHandler(nullptr);
    clearVisit();
    MacControl::letNextRun(); // However long the user takes to read.
    return reason.isEmpty() ? 0 : tell(asPlainText(reason));
}

/// One that still writes what it has to, for example.
int tellThatAnotherBlocks()
{
    installTranslators(qApp);
    installStyle();
    return tell(QObject::tr("QorCloud is still ending, or doesn't respond. Please try again later."));
}

} // namespace

int main(int argc, char* argv[])
{
    const QString link = MacControl::takeLink(argc, argv);
    QApplication::setAttribute(Qt::AA_EnableHighDpiScaling);
    QApplication::setAttribute(Qt::AA_UseHighDpiPixmaps);
    QApplication::setAttribute(Qt::AA_DontCreateNativeWidgetSiblings);
    QApplication::setHighDpiScaleFactorRoundingPolicy(Qt::HighDpiScaleFactorRoundingPolicy::PassThrough);
    const QByteArray visit = MacControl::takeVisit();
    setApplicationIdentity(!visit.isEmpty());
    qputenv(GRAPHICS, "none");
    const bool isPlatformChosen = qEnvironmentVariableIsSet(PLATFORM);
    if (!isPlatformChosen) {
        qputenv(PLATFORM, "xcb;wayland");
    }
    qunsetenv("QT_NO_GLIB"); // Its event loop brings the sound server's answers.
    QQuickWindow::setSceneGraphBackend(QSGRendererInterface::Software);
    WqSingleApplication application(argc, argv, instanceNames().server);
    if (!isPlatformChosen) {
        qunsetenv(PLATFORM); // Not for what the client starts.
    }
    QTextCodec::setCodecForLocale(QTextCodec::codecForName("UTF-8"));
    const auto start = application.handOver(link);
    if (start != WqSingleApplication::Start::Alone) {
        return start == WqSingleApplication::Start::Blocked ? tellThatAnotherBlocks() : 0;
    }

    if (isVisit()) {
        clearVisit(false);
        Visit::takeSettings(visit);
    }
    QApplication::setQuitOnLastWindowClosed(false);
    // Else Qt closes each window at the desktop's log-out, and one that asks first calls the log-out off.
    QApplication::setFallbackSessionManagementEnabled(false);
    startLogFile(true);
    global_loglevel = WqConfigMgr().loglevel();
    qInstallMessageHandler(myMessageOutput);
    installTranslators(&application);
    installStyle();
    followDesktopScale();
    application.installEventFilter(new MyCocoaEventFilter(&application));
    takeOverDeployment();

    const int result = isVisit() ? runVisit(link) : runAtHome(link);
    qInstallMessageHandler(nullptr);
    return result;
}
