// The login window's pages and the join dialog. Look-ups answer what the page needs; nothing is sent anywhere.

#include "client/doubles/service.h"
#include "client/show/show.h"
#include "common/appsignals.h"
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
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

AppSignals* hub()
{
    return AppSignals::Instance();
}

// Finds a child by type and object name and gives null if there is none. fillIn() uses the result
// unchecked, so these names have to match the ones set on the window's fields.
template<class Widget>
Widget* part(const LoginMainWgt* window, const char* name)
{
    return window->findChild<Widget*>(name);
}

// Reports that the SDK started, with result 0, and that no update is due. Signals reach only
// receivers that are already connected, so launch() has to come first. Handling events in between
// lets slots on queued connections deal with the first signal before the second is sent.
void start()
{
    emit hub()->sig_sdkInitRet(0);
    QApplication::processEvents();
    emit hub()->sig_noUpdateOrSkipUpdate();
}

void fillIn(LoginMainWgt* window)
{
    start();
    // Comes after start(), because the signals sent there may change the page themselves.
    window->slot_jumpPage(LoginMainWgt::PasswordPage);
    part<QLineEdit>(window, "accountLineEdit")->setText("anna@harbour.example");
    part<QLineEdit>(window, "passwordEdit")->setText("harbour");
}

// Builds the login window on its launch page and shows it. It returns the widget in the centre,
// not the frame, as that is where the pages and slots are.
LoginMainWgt* launch()
{
    // The answer to the tenant look-up is in place before the window exists, so a request made at
    // any time later finds it.
    Service::instance().tenants.text = HARBOUR_AND_LAGOON;
    auto* frame = new LoginMainWgt_dtk;
    frame->getCenterWgt()->slot_jumpPage(LoginMainWgt::LaunchPage);
    frame->getCenterWgt()->processConfig();
    frame->show();
    return frame->getCenterWgt();
}

// The flag goes straight to the dialog: "join" passes true and "join-user" false.
QWidget* join(bool guest)
{
    return framed(new JoinConferenceWgt(guest));
}

const Exhibits exhibits("login", {
                                     {"launch",
                                      [] {
                                          LoginMainWgt* const window = launch();
                                          // window() climbs from the centre widget to the
                                          // top-level window around it, so the exhibit is the
                                          // whole frame.
                                          return window->window();
                                      }},
                                     {"mode",
                                      [] {
                                          LoginMainWgt* const window = launch();
                                          start();
                                          return window->window();
                                      }},
                                     {"password",
                                      [] {
                                          LoginMainWgt* const window = launch();
                                          start();
                                          // The jump follows start() for the same reason as in
                                          // fillIn(): otherwise the signals could lead away from
                                          // this page again.
                                          window->slot_jumpPage(LoginMainWgt::PasswordPage);
                                          return window->window();
                                      }},
                                     {"filled",
                                      [] {
                                          LoginMainWgt* const window = launch();
                                          fillIn(window);
                                          return window->window();
                                      }},
                                     {"known",
                                      [] {
                                          LoginMainWgt* const window = launch();
                                          // Written after launch() has run processConfig() but
                                          // before start(), so the saved account, name and server
                                          // are there when the window handles the signals.
                                          WqConfigMgr config;
                                          config.setLastUserAccount("anna@harbour.example");
                                          config.setMyName("Anna Lindqvist");
                                          config.setClientServer("https://harbour");
                                          start();
                                          return window->window();
                                      }},
                                     {"enterprise",
                                      [] {
                                          LoginMainWgt* const window = launch();
                                          fillIn(window);
                                          // The slot is called by name, which works even if it
                                          // isn't public. The compiler doesn't check the string,
                                          // so after a rename the call would fail at run time with
                                          // only a warning. The window lives in this thread, so
                                          // the slot has finished when this returns.
                                          QMetaObject::invokeMethod(window, "on_loginBtn_clicked");
                                          return window->window();
                                      }},
                                     {"signon",
                                      [] {
                                          LoginMainWgt* const window = launch();
                                          start();
                                          QMetaObject::invokeMethod(window, "on_SSOBtn_clicked");
                                          return window->window();
                                      }},
                                     {"loading",
                                      [] {
                                          LoginMainWgt* const window = launch();
                                          // start() is left out here, so no signal moves the
                                          // window on from the loading page.
                                          window->slot_jumpPage(LoginMainWgt::LoadingPage);
                                          return window->window();
                                      }},
                                     {"failed",
                                      [] {
                                          launch();
                                          // Any result other than 0 would do to differ from
                                          // start(); here it is 2. No update signal follows.
                                          emit hub()->sig_sdkInitRet(2);
                                          QApplication::processEvents();
                                          // The dialog opened in response is the exhibit, not the
                                          // login window. This is null if no modal window is open.
                                          // The dialog must not be run with exec(), or
                                          // processEvents() above wouldn't return until it was
                                          // closed.
                                          return QApplication::activeModalWidget();
                                      }},
                                     {"join", [] { return join(true); }},
                                     {"join-user", [] { return join(false); }},
                                 });

} // namespace
