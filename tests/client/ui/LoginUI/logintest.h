/*
 * Gives the login tests a window wired to a fresh configuration, a context and a test service. The
 * constructor leaves it on the launch page, start() plays the signals that lead to the first
 * usable page, and signIn() fills in the password page and presses Return. Tests then watch the
 * signals of the hub and the page in sight.
 */
#pragma once

#include "client/doubles/service.h"
#include "common/signin.h"
#include "common/wqconnectmanager.h"
#include "support/widgets.h"
#include "ui/CustomUI/wqmsgbox.h"
#include "ui/LoginUI/loginmainwgt.h"

#include <QComboBox>
#include <QLabel>
#include <QLineEdit>
#include <QPushButton>
#include <QSignalSpy>
#include <QStackedWidget>
#include <QTimer>

/// A client with its login window open.
class LoginTest : public NewUser
{
protected:
    LoginTest()
    {
        // The service is shared by the whole process, so answers set by an earlier test are wiped
        // before the window can ask.
        Service::instance() = {};
        WqDatatManager::Instance()->setContext(&context);
        frame = std::make_unique<LoginMainWgt_dtk>();
        window = frame->getCenterWgt();
        window->slot_jumpPage(LoginMainWgt::LaunchPage);
        frame->show();
    }
    ~LoginTest() override
    {
        // The window goes while the context is still set. Toasts left over are ended so that the
        // next test does not read them.
        frame.reset();
        WqDatatManager::Instance()->setContext(nullptr);
        while (!toast().isEmpty()) {
            endToast();
        }
    }

    /// What the program does until the first page that can be used.
    void start()
    {
        window->processConfig();
        emit hub->sig_sdkInitRet(0);
        QCoreApplication::processEvents();
        emit hub->sig_noUpdateOrSkipUpdate();
    }

    void signIn(const QString& account = "anna@harbour.example", const QString& password = "harbour")
    {
        window->slot_jumpPage(LoginMainWgt::PasswordPage);
        field("accountLineEdit")->setText(account);
        field("passwordEdit")->setText(password);
        press(field("passwordEdit"), Qt::Key_Return);
    }

    QLineEdit* field(const char* name) const { return window->findChild<QLineEdit*>(name); }

    /// The page in sight.
    QString page() const
    {
        const QWidget* outer = window->findChild<QStackedWidget*>("stackedWgt")->currentWidget();
        return outer->objectName() == "selectPage"
                   ? window->findChild<QStackedWidget*>("centerWgt")->currentWidget()->objectName()
                   : outer->objectName();
    }

    static WqMsgBox* question() { return qobject_cast<WqMsgBox*>(QApplication::activeModalWidget()); }

    /// As if the time that the window waits for had passed.
    void letTimePass() const
    {
        auto* limit = window->findChild<QTimer*>("limit");
        ASSERT_TRUE(limit->isActive());
        // A timer of 0 fires in the next turn of the event loop, so the caller still has to run
        // events.
        limit->start(0);
    }

    WqConfigMgr config;
    WqAppContext context;
    WqConnectManager* hub = WqConnectManager::Instance();
    std::unique_ptr<LoginMainWgt_dtk> frame;
    // Belongs to the frame: whoever replaces the frame has to fetch this pointer again.
    LoginMainWgt* window = nullptr;
};
