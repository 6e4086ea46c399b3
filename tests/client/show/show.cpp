// Opens any window by its name, to be looked at:
//     show                            lists the names
//     show [-l zh_CN] NAME            opens one
//     show [-l zh_CN] -s FOLDER NAME  saves FOLDER/NAME.png; the beginning of a name stands for all that fit

#include "client/show/show.h"

#include "common/wqconfigmgr.h"
#include "logic/metatypes.h"
#include "ui/CustomUI/wqcustomstyle.h"

#include <iostream>
#include <QApplication>
#include <QCommandLineParser>
#include <QDir>
#include <QProcess>
#include <QQuickWindow>
#include <QTemporaryDir>
#include <QTimer>
#include <QTranslator>

namespace {

void dress(const QString& language)
{
    // The setting is the place in this list, so "zh_TW" becomes "2". An unknown language gives -1,
    // which is raised to 0 for English.
    WqConfigMgr().setAppLang(QString::number(qMax(0, QStringList{"en", "zh_CN", "zh_TW"}.indexOf(language))));
    auto* texts = new QTranslator(qApp);
    texts->load("qorchat_" + language, QCoreApplication::applicationDirPath() + "/Translations");
    QCoreApplication::installTranslator(texts);
    WqCustomStyle::instance()->setAppDisplayName("Qorcloud");
    WqCustomStyle::instance()->initGlobalStyle();
    WqCustomStyle::setFont(nullptr, FontSize14);
}

void open(const QString& name, const QString& folder)
{
    // Static, because the timer reads it after this function has returned. It becomes null by
    // itself if the window is deleted.
    static QPointer<QWidget> window;
    if (!folder.isEmpty()) {
        // Started before the window is opened, so it fires even if opening runs an event loop of
        // its own. Without a window it takes the active popup, and if there is none either, it
        // ends without a picture.
        QTimer::singleShot(std::chrono::milliseconds(700), [=] {
            if (QWidget* subject = window ? window.data() : QApplication::activePopupWidget()) {
                QDir().mkpath(folder);
                subject->grab().save(folder + '/' + name + ".png");
            }
            QCoreApplication::exit();
        });
    }
    // An unknown name would give an empty function, which throws when called; main() lets only
    // known names through.
    window = Exhibits::all().value(name)();
    if (window) {
        window->show();
    }
}

} // namespace

int main(int argc, char** argv)
{
    // Keeps the user's own settings out of reach. The environment and the attributes below must be
    // set before QApplication is created.
    const QTemporaryDir home;
    qputenv("XDG_CONFIG_HOME", home.filePath("config").toLocal8Bit());
    qputenv("XDG_CACHE_HOME", home.filePath("cache").toLocal8Bit());
    if (!qEnvironmentVariableIsSet("DISPLAY")) {
        qputenv("QT_QPA_PLATFORM", "offscreen");
    }
    QApplication::setAttribute(Qt::AA_EnableHighDpiScaling);
    QApplication::setAttribute(Qt::AA_UseHighDpiPixmaps);
    QQuickWindow::setSceneGraphBackend(QSGRendererInterface::Software);
    QApplication application(argc, argv);
    QApplication::setApplicationName("Qorcloud");
    QCommandLineParser options;
    options.addOptions({{"l", "Language", "language", "en"}, {"s", "Save pictures", "folder"}});
    options.process(application);

    const QString wanted = options.positionalArguments().value(0);
    // A missing name is an empty string, with which every name begins, so all are listed.
    if (!Exhibits::all().contains(wanted)) {
        for (const QString& name : Exhibits::all().keys()) {
            if (name.startsWith(wanted)) {
                std::cout << name.toStdString() << std::endl;
                if (options.isSet("s")) {
                    // Each picture is taken in a process of its own, one after the other, since
                    // execute() waits for the end.
                    QProcess::execute(argv[0], {"-l", options.value("l"), "-s", options.value("s"), name});
                }
            }
        }
        return 0;
    }

    dress(options.value("l"));
    registerMetaTypes();
    beginSession();
    QTimer::singleShot(0, [&] { open(wanted, options.value("s")); });
    return QApplication::exec();
}
