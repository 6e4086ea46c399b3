// Shows the login window's pages and the join dialog, to be looked at:
//     show_login PAGE [-l zh_CN] [-s PICTURE]
// With -s the picture is saved and the program ends. Look-ups answer what the page needs; nothing is sent anywhere.
#include "common/wqappcontext.h"
#include "common/wqconnectmanager.h"
#include "common/wqdatatmanager.h"
#include "service.h"
#include "ui/CommonUI/wqdialogmanager.h"
#include "ui/ConferenceUI/joinconferencewgt.h"
#include "ui/CustomUI/wqcustomstyle.h"
#include "ui/LoginUI/loginmainwgt.h"

#include <functional>
#include <iostream>
#include <QApplication>
#include <QCommandLineParser>
#include <QLineEdit>
#include <QPushButton>
#include <QStandardPaths>
#include <QTemporaryDir>
#include <QTimer>
#include <QTranslator>

namespace {

WqConnectManager* hub()
{
    return WqConnectManager::Instance();
}

// Searches all descendants by object name. The result is null if the name or the type doesn't
// match, so fillIn() depends on the names that the window gives its fields.
template<class Widget>
Widget* part(const LoginMainWgt* window, const char* name)
{
    return window->findChild<Widget*>(name);
}

// Plays the start of the program up to the first usable page: the SDK reports 0, where the
// "failed" page reports 2, and then no update is due. Events are handled in between, so that
// queued work from the first signal is done before the second.
void start()
{
    emit hub()->sig_sdkInitRet(0);
    QApplication::processEvents();
    emit hub()->sig_noUpdateOrSkipUpdate();
}

// The jump comes after start(), which leads to a page of its own, as "mode" shows, and would
// otherwise replace the password page.
void fillIn(LoginMainWgt* window)
{
    start();
    window->slot_jumpPage(LoginMainWgt::PasswordPage);
    part<QLineEdit>(window, "accountLineEdit")->setText("anna@harbour.example");
    part<QLineEdit>(window, "passwordEdit")->setText("harbour");
}

/// The window that the picture is of.
using Open = std::function<QWidget*(LoginMainWgt*)>;

// A free function has no tr() of its own, so the title names the context "WqToolBtn" and shares
// the translation found there.
QWidget* join(bool guest)
{
    return WqDialogManager::Instance()->createDialog(new JoinConferenceWgt(guest),
                                                     QCoreApplication::translate("WqToolBtn", "Join"), true);
}

// Maps the PAGE argument to a function that brings the window into a state and returns the widget
// to be pictured. Most return window->window(), the top-level window, so that the frame around the
// page is included. The keys also make up the help text in main(), so a new entry is listed there
// by itself.
const QMap<QString, Open>& pages()
{
    static const QMap<QString, Open> ALL{
        {"launch", [](LoginMainWgt* window) { return window->window(); }},
        {"mode",
         [](LoginMainWgt* window) {
             start();
             return window->window();
         }},
        {"password",
         [](LoginMainWgt* window) {
             start();
             window->slot_jumpPage(LoginMainWgt::PasswordPage);
             return window->window();
         }},
        {"filled",
         [](LoginMainWgt* window) {
             fillIn(window);
             return window->window();
         }},
        {"known",
         [](LoginMainWgt* window) {
             // The account is stored before start(), so that the pages it opens can find a user
             // who has signed in earlier. It goes into the temporary configuration folder that
             // main() sets.
             WqConfigMgr config;
             config.setLastUserAccount("anna@harbour.example");
             config.setMyName("Anna Lindqvist");
             config.setClientServer("https://harbour");
             start();
             return window->window();
         }},
        {"enterprise",
         [](LoginMainWgt* window) {
             fillIn(window);
             // Calls the slot by name, which works even if it isn't public. The compiler doesn't
             // check the name: after a renaming, Qt would only print a warning and the page would
             // stay as it is.
             QMetaObject::invokeMethod(window, "on_loginBtn_clicked");
             return window->window();
         }},
        {"signon",
         [](LoginMainWgt* window) {
             start();
             QMetaObject::invokeMethod(window, "on_SSOBtn_clicked");
             return window->window();
         }},
        {"loading",
         [](LoginMainWgt* window) {
             window->slot_jumpPage(LoginMainWgt::LoadingPage);
             return window->window();
         }},
        {"failed",
         [](LoginMainWgt*) {
             // The failure is shown in a modal window of its own, which is asked from the
             // application because no pointer to it is at hand here.
             emit hub()->sig_sdkInitRet(2);
             QApplication::processEvents();
             return QApplication::activeModalWidget();
         }},
        {"join", [](LoginMainWgt*) { return join(true); }},
        {"join-user", [](LoginMainWgt*) { return join(false); }},
    };
    return ALL;
}

} // namespace

int main(int argc, char** argv)
{
    QApplication::setAttribute(Qt::AA_EnableHighDpiScaling);
    QApplication::setAttribute(Qt::AA_UseHighDpiPixmaps);
    // Must be in place before the application and the first use of the settings, so that the
    // user's own stay untouched.
    const QTemporaryDir home;
    qputenv("XDG_CONFIG_HOME", home.path().toLocal8Bit());
    QApplication application(argc, argv);
    QApplication::setApplicationName("Qorcloud");
    QCommandLineParser options;
    options.addOptions({{"l", "Language", "language"}, {"s", "Save the picture", "file"}});
    options.addPositionalArgument("page", QStringList(pages().keys()).join(", "));
    options.process(application);
    // A missing argument gives an empty name, and an unknown name an empty function, so both end
    // in the help text with exit code 1.
    const Open open = pages().value(options.positionalArguments().value(0));
    if (!open) {
        options.showHelp(1);
    }

    QTranslator texts;
    texts.load("qorchat_" + options.value("l"), QCoreApplication::applicationDirPath() + "/Translations");
    QCoreApplication::installTranslator(&texts);
    WqCustomStyle::instance()->initGlobalStyle();
    WqCustomStyle::setFont(nullptr, FontSize14);
    // The answer is prepared before the window exists, so that it is there for the first look-up.
    Service::instance().tenants.text = HARBOUR_AND_LAGOON;
    WqAppContext context;
    WqDatatManager::Instance()->setContext(&context);

    LoginMainWgt_dtk frame;
    LoginMainWgt* window = frame.getCenterWgt();
    window->slot_jumpPage(LoginMainWgt::LaunchPage);
    window->processConfig();
    frame.show();
    QWidget* shown = open(window);
    if (options.isSet("s")) {
        // Half a second of running events lets the page finish loading and painting. With `shown`
        // as the context, the lambda isn't called once that widget is gone; its references stay
        // valid because exec() runs inside main().
        QTimer::singleShot(500, shown, [&] {
            shown->grab().save(options.value("s"));
            QApplication::exit(0);
        });
    }
    return QApplication::exec();
}
