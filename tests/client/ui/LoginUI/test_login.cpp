/*
 * Follows the login window from launch to the signal that asks for a sign-in: by password, by
 * stored token or through the browser. A look-up first finds the tenants of an account, and its
 * answer decides whether the window signs in, offers a choice or shows a toast. Answers arrive
 * from worker threads, so tests wait for a page or a signal, or hold an answer back to make it
 * late. One timer limits the waiting, and letTimePass() lets it run out.
 */
#include "client/ui/LoginUI/logintest.h"
#include "common/wqwhitelabelconfig.h"
#include "tools/aes/aestool.h"

#include <future>
#include <QCheckBox>
#include <QDesktopServices>
#include <QMetaObject>
#include <QRegularExpression>
#include <QThreadPool>

namespace {

using Login = LoginTest;

TEST_F(Login, thePageInFrontIsLeftAloneByLaterUpdateChecks)
{
    QSignalSpy checks(hub, &AppSignals::sig_checkUpdate);
    EXPECT_EQ(page(), "launchPage");
    start();
    EXPECT_EQ(page(), "modePage");
    // A waiting cursor set during the launch must be gone once a page can be used.
    EXPECT_EQ(QApplication::overrideCursor(), nullptr);

    window->slot_jumpPage(LoginMainWgt::PasswordPage);
    // Both signals come again while the user is on the password page. They must neither turn the
    // page nor ask for a second update check, hence the count of 1.
    emit hub->sig_noUpdateOrSkipUpdate();
    emit hub->sig_sdkInitRet(0);
    QCoreApplication::processEvents();
    EXPECT_EQ(page(), "loginPage");
    EXPECT_EQ(checks.count(), 1);
}

TEST_F(Login, anUpdateCheckWithoutAnAnswerHoldsNobodyUp)
{
    // The start succeeds, but no update answer follows, so the timer has to lead on to the first
    // usable page.
    emit hub->sig_sdkInitRet(0);
    QCoreApplication::processEvents();
    letTimePass();
    EXPECT_TRUE(waitFor([&] { return page() == "modePage"; }));
}

TEST_F(Login, aServiceThatDoesNotStartIsTold)
{
    struct Case
    {
        int result; ///< None at all if 0.
        const char* word;
    };
    // Result 4 is told as a matter of authentication and 2 as one of connection. With 0 no signal
    // is sent at all, and the timer running out is told like 2.
    for (const auto& [result, word] : {Case{4, "authentication"}, Case{2, "connection"}, Case{0, "connection"}}) {
        window->slot_jumpPage(LoginMainWgt::LaunchPage);
        if (result != 0) {
            emit hub->sig_sdkInitRet(result);
        } else {
            letTimePass();
        }
        ASSERT_TRUE(waitFor([&] { return question(); }));
        EXPECT_TRUE(question()->getMessageText().contains(word)) << question()->getMessageText().toStdString();
        press(question(), Qt::Key_Return);
        EXPECT_TRUE(waitFor([&] { return !question(); }));
        EXPECT_EQ(page(), "modePage");
    }

    // Nothing works without it but a new start.
    QSignalSpy restarts(hub, &AppSignals::sig_restart);
    for (const char* button : {"on_gotoLoginBtn_clicked", "on_SSOBtn_clicked", "on_gotoJoinConfBtn_clicked"}) {
        // The question must be up when the call returns, so the slot may not wait for the answer
        // itself. Return accepts it, and three accepted questions make three restarts.
        QMetaObject::invokeMethod(window, button);
        ASSERT_TRUE(question()) << button;
        EXPECT_EQ(page(), "modePage");
        press(question(), Qt::Key_Return);
        EXPECT_TRUE(waitFor([&] { return !question(); }));
    }
    EXPECT_EQ(restarts.count(), 3);
}

TEST_F(Login, whoeverCannotReachTheServiceIsLedToItsSettings)
{
    QSignalSpy settings(hub, &AppSignals::sig_showSetting);
    emit hub->sig_sdkInitRet(2);
    ASSERT_TRUE(waitFor([&] { return question(); }));
    auto* text = question()->findChild<QLabel*>("tipTextLabel");
    // Follows the link that the text really contains: the capture takes what stands between the
    // quotes of href. The settings must then open at page 5.
    emit text->linkActivated(QRegularExpression("href='(.*?)'").match(text->text()).captured(1));
    ASSERT_EQ(settings.count(), 1);
    EXPECT_EQ(settings[0][0], 5);
    EXPECT_EQ(page(), "modePage");
}

TEST_F(Login, eachDeploymentHasItsServer)
{
    // The server is worked out in processConfig(), so a change of mode has no effect on the
    // context until that has run.
    const auto serverOf = [&](const char* mode) {
        config.setDeployMode(mode);
        window->processConfig();
        return context.server();
    };
    config.setEnterpriseServer("https://own.example/");
    // The slash at the end is dropped.
    EXPECT_EQ(serverOf("enterprise"), "https://own.example");
    const QString specialised = serverOf("qorcloudjc");
    EXPECT_NE(specialised, "https://own.example");
    // An empty mode counts as "qorcloud", as the comparison two lines down shows.
    const QString everybodys = serverOf("");
    EXPECT_NE(everybodys, specialised);
    EXPECT_EQ(serverOf("qorcloud"), everybodys);

    // A server set in the configuration takes the place of the one that belongs to this mode.
    config.setServer("https://near.example");
    EXPECT_EQ(serverOf("qorcloudjc"), "https://near.example");
}

TEST_F(Login, signsInWhereTheAccountBelongs)
{
    // With a single tenant there is nothing to choose, so the look-up leads straight to the
    // sign-in.
    Service::instance().tenants.text = HARBOUR;
    QSignalSpy signIns(hub, &AppSignals::sig_login);
    start();
    // The blanks around the account must be gone both from the question to the service and from
    // the signal.
    signIn(" anna@harbour.example ");
    EXPECT_EQ(page(), "loginLoadingPage");
    ASSERT_TRUE(waitFor([&] { return signIns.count() == 1; }));
    EXPECT_EQ(Service::instance().askedFor, "ACCOUNT anna@harbour.example");
    // Account, password, server and tenant, the last two from the answer of the look-up. They are
    // in the configuration too by the time the signal has been seen.
    EXPECT_EQ(signIns[0], (QVariantList{"anna@harbour.example", "harbour", "https://harbour", "t-harbour"}));
    EXPECT_EQ(config.getClientServer(), "https://harbour");
    EXPECT_EQ(config.getTenantId(), "t-harbour");

    // A refusal leads back to the password page with an empty, focused field, so that the user can
    // type at once.
    window->clearPassword(); // Refused.
    EXPECT_EQ(page(), "loginPage");
    EXPECT_EQ(field("passwordEdit")->text(), "");
    EXPECT_EQ(frame->focusWidget(), field("passwordEdit"));

    // Nobody answers.
    signIn();
    ASSERT_TRUE(waitFor([&] { return signIns.count() == 2; }));
    // Here the look-up has been answered but the sign-in has not. The timer must cover this
    // stretch too and end the sign-in, or isUnderWay() would stay true.
    letTimePass();
    EXPECT_TRUE(waitFor([&] { return page() == "loginPage"; }));
    EXPECT_FALSE(SignIn::isUnderWay());
    EXPECT_TRUE(toast().contains("answer"));

    // The main window takes over.
    signIn();
    ASSERT_TRUE(waitFor([&] { return signIns.count() == 3; }));
    frame->hide();
    // A timer still running behind a hidden window would later report a failure although the
    // sign-in went through.
    EXPECT_FALSE(window->findChild<QTimer*>("limit")->isActive());
}

TEST_F(Login, letsTheUserChooseTheEnterprise)
{
    Service::instance().tenants.text = HARBOUR_AND_LAGOON;
    QSignalSpy signIns(hub, &AppSignals::sig_login);
    start();
    signIn();
    // The loading page comes first, so being back on the login page means that the look-up has
    // been answered. The choice then takes the place of the account field.
    ASSERT_TRUE(waitFor([&] { return page() == "loginPage"; }));
    auto* choice = window->findChild<QComboBox*>("selectEnterpriseCCB");
    EXPECT_TRUE(choice->isVisible());
    EXPECT_FALSE(field("accountLineEdit")->isVisible());
    ASSERT_EQ(choice->count(), 2);
    EXPECT_EQ(choice->itemText(1), "Lagoon");
    choice->setCurrentIndex(1);
    press(choice, Qt::Key_Return);
    // No waiting here: the tenants are known already, so Return signs in without another look-up.
    ASSERT_EQ(signIns.count(), 1);
    EXPECT_EQ(signIns[0], (QVariantList{"anna@harbour.example", "harbour", "https://lagoon", "t-lagoon"}));

    // The password may be good for the other one.
    window->clearPassword();
    EXPECT_TRUE(choice->isVisible());
    EXPECT_EQ(window->getPassword(), "harbour");

    // Escape goes back one step at a time, from the choice to the account and from there to the
    // mode page.
    press(choice, Qt::Key_Escape);
    EXPECT_FALSE(choice->isVisible());
    EXPECT_TRUE(field("accountLineEdit")->isVisible());
    press(field("accountLineEdit"), Qt::Key_Escape);
    EXPECT_EQ(page(), "modePage");
}

TEST_F(Login, tellsWhyALookUpFailed)
{
    // A result of 2 gets the text about the network, and 7 passes on the message of the service.
    // With 0 the call itself worked, but an empty list and unreadable text both count as a wrong
    // account.
    const std::pair<Service::Answer, const char*> CASES[] = {
        {{2, "", ""}, "Network Disconnected.Check and try again."},
        {{7, "", "No such account"}, "No such account"},
        {{0, "[]", ""}, "User account error, please re-enter!"},
        {{0, "rubbish", ""}, "User account error, please re-enter!"},
    };
    QSignalSpy signIns(hub, &AppSignals::sig_login);
    start();
    for (const auto& [answer, text] : CASES) {
        Service::instance().tenants = answer;
        signIn();
        EXPECT_TRUE(waitFor([&] { return page() == "loginPage"; }));
        EXPECT_EQ(toast(), text);
        // Ends the toast so that the next case cannot pass on the text of this one.
        endToast();
    }
    EXPECT_EQ(signIns.count(), 0);
}

TEST_F(Login, anAnswerThatComesTooLateChangesNothing)
{
    std::promise<void> answered;
    Service::instance().tenants.text = HARBOUR;
    // Holds the answering thread until the promise is kept. get_future() may be called once per
    // promise, which is enough for the single look-up of this test.
    Service::instance().beforeAnswer = [&] { answered.get_future().wait(); };
    QSignalSpy signIns(hub, &AppSignals::sig_login);
    start();
    signIn();
    letTimePass();
    EXPECT_TRUE(waitFor([&] { return page() == "loginPage"; }));
    // The order matters: the answer is released, the worker finishes, and then its result is
    // delivered to the window. Without the last two steps the count of 0 would prove nothing.
    answered.set_value();
    QThreadPool::globalInstance()->waitForDone();
    QCoreApplication::processEvents();
    EXPECT_EQ(signIns.count(), 0);
    EXPECT_EQ(page(), "loginPage");
}

TEST_F(Login, signsInWithTheStoredToken)
{
    // Sets up a complete stored sign-in except for the part named: "wish" switches automatic login
    // off, and "nothing" leaves it complete.
    const auto forget = [&](const char* what) {
        const QString name = what;
        config.setLastUserAccount(name == "account" ? "" : "anna@harbour.example");
        config.setClientServer(name == "server" ? "" : "https://harbour");
        config.setToken(name == "token" ? "" : "secret");
        config.setAutoLogin(name != "wish");
        config.setTenantId("t-harbour");
    };
    QSignalSpy signIns(hub, &AppSignals::sig_loginByToken);
    for (const char* missing : {"account", "server", "token", "wish"}) {
        forget(missing);
        start();
        EXPECT_EQ(signIns.count(), 0) << missing;
    }

    forget("nothing");
    frame = std::make_unique<LoginMainWgt_dtk>();
    // The assignment above has destroyed the old frame and its window with it, so the pointer is
    // fetched again before start() uses it.
    window = frame->getCenterWgt();
    start();
    ASSERT_EQ(signIns.count(), 1);
    // The token and the tenant are enough here; the account is needed but not sent.
    EXPECT_EQ(signIns[0], (QVariantList{"secret", "t-harbour"}));
    EXPECT_EQ(page(), "loginLoadingPage");
    EXPECT_TRUE(SignIn::isUnderWay());
}

/// Stands in for the user's browser.
class Browser : public QObject
{
    Q_OBJECT

public:
    Browser()
    {
        for (const char* scheme : {"http", "https", "file"}) {
            // The handler is called by name, which is why open() has to be invokable. "file" is
            // caught as well, so that an attempt to open a local file is recorded instead of
            // carried out.
            QDesktopServices::setUrlHandler(scheme, this, "open");
        }
    }
    ~Browser() override
    {
        for (const char* scheme : {"http", "https", "file"}) {
            // Handlers are registered for the whole process and must not outlive this object.
            QDesktopServices::unsetUrlHandler(scheme);
        }
    }

    Q_INVOKABLE void open(const QUrl& address) { opened << address.toString(); }

    QStringList opened;
};

TEST_F(Login, sendsTheUserToSignOnWithTheBrowser)
{
    Browser browser;
    QSignalSpy signIns(hub, &AppSignals::sig_loginBySALM);
    start();
    config.setClientServer("https://before");
    QMetaObject::invokeMethod(window, "on_SSOBtn_clicked");
    EXPECT_EQ(page(), "accountPage");
    auto* email = field("emailLineEdit");
    EXPECT_EQ(frame->focusWidget(), email);
    email->setText("anna@harbour.example");

    // The address is the service's: it may be anything.
    Service::instance().tenants.text = HARBOUR_AND_LAGOON;
    // An address of this kind must end in a toast, with nothing opened and no sign-on begun.
    Service::instance().signOnPage.text = "file:///etc/passwd";
    press(email, Qt::Key_Return);
    ASSERT_TRUE(waitFor([] { return !toast().isEmpty(); }));
    EXPECT_EQ(browser.opened, QStringList());
    EXPECT_FALSE(window->takeSignOnBegun());

    Service::instance().signOnPage.text = "https://harbour/sso?x=1";
    press(email, Qt::Key_Return);
    // The second Return comes while the first look-up is under way, and exactly one page may open.
    press(email, Qt::Key_Return); // One is enough.
    ASSERT_TRUE(waitFor([&] { return !browser.opened.isEmpty(); }));
    EXPECT_EQ(browser.opened, QStringList("https://harbour/sso?x=1"));
    EXPECT_TRUE(window->takeSignOnBegun());
    // Asking uses up the answer: true once after a sign-on has begun, then false until the next
    // one.
    EXPECT_FALSE(window->takeSignOnBegun());

    // Whoever goes back has given it up.
    press(email, Qt::Key_Return);
    ASSERT_TRUE(waitFor([&] { return browser.opened.size() == 2; }));
    press(email, Qt::Key_Escape);
    EXPECT_FALSE(window->takeSignOnBegun());

    emit hub->sig_toLoginBySaml("credential");
    ASSERT_EQ(signIns.count(), 1);
    // The credential goes to the server found by the look-up, the first of the two tenants, and no
    // longer to the one configured before. The account is taken from the mail field.
    EXPECT_EQ(signIns[0], (QVariantList{"https://harbour", "credential"}));
    EXPECT_EQ(window->getAccount(), "anna@harbour.example");
    EXPECT_EQ(page(), "loginLoadingPage");
}

TEST_F(Login, theServicesPagesOpenInTheBrowser)
{
    Browser browser;
    start();
    window->slot_jumpPage(LoginMainWgt::PasswordPage);
    for (const char* link : {"forgetPasswordBtn", "registerBtn"}) {
        shown<QAbstractButton>(link)->click();
    }
    // One address for each click, in the order of the clicks. Just the path and the start of the
    // query are compared, as the rest depends on the configuration.
    ASSERT_EQ(browser.opened.size(), 2);
    EXPECT_TRUE(browser.opened[0].contains("/forget?packageName=")) << browser.opened[0].toStdString();
    EXPECT_TRUE(browser.opened[1].contains("/register?packageName="));
}

TEST_F(Login, aSignOnThatIsLeftCanBeginAgain)
{
    Browser browser;
    std::promise<void> answered;
    Service::instance().tenants.text = HARBOUR;
    Service::instance().signOnPage.text = "https://harbour/sso";
    // Two look-ups wait for the same promise in this test, so the future is shared; a plain one
    // could be fetched just once.
    Service::instance().beforeAnswer = [&, answer = answered.get_future().share()] { answer.wait(); };
    start();
    auto* next = window->findChild<QWidget*>("accountPage")->findChild<QPushButton*>();
    const auto begin = [&] {
        QMetaObject::invokeMethod(window, "on_SSOBtn_clicked");
        field("emailLineEdit")->setText("anna@harbour.example");
        press(field("emailLineEdit"), Qt::Key_Return);
        // The button stays disabled while a look-up is under way, so its state tells whether the
        // sign-on was really given up.
        EXPECT_FALSE(next->isEnabled());
    };
    begin();
    // Leaving must free the button and stop the timer, or the time limit would strike a sign-on
    // that nobody waits for.
    press(field("emailLineEdit"), Qt::Key_Escape);
    EXPECT_TRUE(next->isEnabled());
    EXPECT_FALSE(window->findChild<QTimer*>("limit")->isActive());
    begin();
    window->slot_jumpPage(LoginMainWgt::SelectPage); // As after a lost connection.
    EXPECT_TRUE(next->isEnabled());

    // Now the held look-ups are answered, after both were given up. Neither may open the browser.
    answered.set_value();
    QThreadPool::globalInstance()->waitForDone();
    QCoreApplication::processEvents();
    EXPECT_EQ(browser.opened, QStringList());
}

TEST_F(Login, remembersWhatTheUserWants)
{
    start();
    auto* remember = window->findChild<QCheckBox*>("remberPwdCheckBox");
    auto* automatic = window->findChild<QCheckBox*>("autoLoginCheckBox");
    remember->click();
    EXPECT_TRUE(config.getRememberPwd());
    config.setPassword("encrypted");
    remember->click();
    EXPECT_FALSE(config.getRememberPwd());
    // Taking the tick away also erases the stored password, not just the wish to keep it.
    EXPECT_EQ(config.getPassword(), "");

    automatic->click();
    EXPECT_TRUE(config.autoLogin());
    // Automatic login needs the password, so it ticks the other box and locks it. Switching it off
    // unlocks that box but leaves the tick.
    EXPECT_TRUE(remember->isChecked() && !remember->isEnabled());
    automatic->click();
    EXPECT_FALSE(config.autoLogin());
    EXPECT_TRUE(remember->isChecked() && remember->isEnabled());
}

TEST_F(Login, aRememberedPasswordGoesWithItsAccount)
{
    config.setLastUserAccount("anna@harbour.example");
    config.setRememberPwd(true);
    // Stored as the window expects to find it: encrypted with the same key that it uses for
    // reading.
    config.setPassword(AESTool::AesEncrypt(QString("harbour"), WqWhiteLabelConfig().passwordKey()));
    start();
    // Anna comes twice to show that her password returns after the field was emptied for Ben.
    for (const auto& [account, password] : {std::pair("anna@harbour.example", "harbour"),
                                            {"ben@harbour.example", ""},
                                            {"anna@harbour.example", "harbour"}}) {
        field("accountLineEdit")->setText(account);
        EXPECT_EQ(field("passwordEdit")->text(), password) << account;
    }
    window->findChild<QCheckBox*>("remberPwdCheckBox")->click(); // Forgotten, but still in the field.
    // The password was filled in for Anna, so it must go when the account changes, even though the
    // stored one is erased already.
    field("accountLineEdit")->setText("ben@harbour.example");
    EXPECT_EQ(field("passwordEdit")->text(), "");
    field("passwordEdit")->insert("harbour"); // As typed.
    field("accountLineEdit")->setText("bea@harbour.example");
    // A password that the user entered is not tied to an account and survives the change of name.
    EXPECT_EQ(field("passwordEdit")->text(), "harbour");
}

} // namespace

#include "test_login.moc"
