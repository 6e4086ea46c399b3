/*
 * Feeds the client's main object with sign-in results, request results and web links, and checks
 * which window, box or toast the user sees. The fixtures build on each other: Tips only creates
 * the client, Guest wires it and begins a guest's sign-in, and Link wires it for an enterprise
 * server and lets it accept links. Links carry their parameters either openly or as Base64 in "p".
 * The state of the sign-in is shared through SignIn, so the order of its calls matters.
 */
#include "client/ui/LoginUI/logintest.h"
#include "common/signin.h"
#include "common/wqdatatmanager.h"
#include "logic/wqconfctrl.h"
#include "qorchat/workmananger.h"
#include "ui/ConferenceUI/joinconferencewgt.h"

#include <algorithm>

namespace {

/// The client, with nothing started.
class Tips : public NewUser
{
protected:
    Tips()
    {
        // Language and error table are written before the client is created, so that it finds them
        // from the start. The entry "8" is deliberately of the wrong type, beside a valid one.
        writeFile(configPath("plugins/quivvel_error_code.json"), R"({"local": {"7": {"full":
            {"en": "It is full.", "cn": "已满。"}}, "8": "rubbish"}})");
        config.setAppLang("0");
        client = std::make_unique<WorkMananger>();
    }

    // Gives the texts of the visible boxes and closes them, so the next call reports only new
    // ones.
    static QStringList boxes()
    {
        QStringList texts;
        for (QWidget* window : QApplication::topLevelWidgets()) {
            if (auto* box = qobject_cast<WqMsgBox*>(window); box && box->isVisible()) {
                texts << box->getMessageText();
                box->close();
            }
        }
        // Deferred deletions aren't carried out without a running event loop, so they are sent by
        // hand.
        QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
        return texts;
    }

    WqConfigMgr config;
    std::unique_ptr<WorkMananger> client;
};

TEST_F(Tips, areShownOnceByTheNextStart)
{
    // The text contains the separator of the stored form, "Tip|Tips|Again", and a tag. It must
    // come out whole, with the tag escaped.
    client->appendTipInfo("Tip", "Tips", "Signed out | elsewhere <b>");
    client->appendTipInfo("Notice", "Tips", "Nobody reads this");
    client->dealWithTipInfo();
    EXPECT_EQ(boxes(), QStringList("<p>Signed out | elsewhere &lt;b&gt;</p>"));
    client->dealWithTipInfo();
    EXPECT_EQ(boxes(), QStringList());

    // An unreadable file must not prevent a new tip from being stored.
    writeFile(configPath("TipInfo.json"), "rubbish");
    client->appendTipInfo("Tip", "Tips", "Again");
    EXPECT_EQ(client->getAllTipInfo(), QStringList("Tip|Tips|Again"));
}

TEST_F(Tips, whatBecameOfARequestIsTold)
{
    struct Case
    {
        const char* status;
        const char* text;
        bool isBox;
    };
    const Case CASES[] = {
        {"CONCURRENT_CALL_LICENSE_USED_UP", "Too many in \"Harbour\"", true},
        {"INTERNAL_SERVER_ERROR_2", "Sorry", false},
        {"local_7_full", "It is full.", false},
        {"local_9_unknown", "local_9_unknown", false},
        {"", "Sorry", false},
    };
    client->loadServerJsonErrorCode();
    for (const Case& result : CASES) {
        // The text goes in and must come out unchanged, either in a box or in a toast, never in
        // both.
        client->slot_onCommonResult(result.status, result.text);
        EXPECT_EQ(boxes(), result.isBox ? QStringList(result.text) : QStringList()) << result.status;
        if (!result.isBox) {
            EXPECT_EQ(toast(), result.text);
            // Otherwise the next case could read the toast of this one.
            endToast();
        }
    }
}

/// The client, wired but with no service.
class Guest : public Tips
{
protected:
    Guest()
    {
        client->init();
        SignIn::begin(LoginMode::GUEST, SignIn::Asker::JoinDialog);
    }
    ~Guest() override
    {
        // One toast may follow another, so this goes on until none is left for the next test.
        while (!toast().isEmpty()) {
            endToast();
        }
    }
};

TEST_F(Guest, canTryAgainAfterALostConnection)
{
    client->slot_onLogin("10005", "Lost", "CONNECT_SERVER_FAILED");
    EXPECT_FALSE(SignIn::isUnderWay());
    EXPECT_EQ(toast(), "Lost");
}

TEST_F(Guest, isToldWhenNoMeetingGetsReady)
{
    SignIn::succeed();
    client->slot_onLogin("10014", {}, {});
    auto* limit = client->findChild<QTimer*>("guestLimit");
    ASSERT_TRUE(limit->isActive());
    // Restarted with no delay, the limit runs out at once and the test needn't wait for it.
    limit->start(0);
    EXPECT_TRUE(waitFor([] { return !SignIn::isUnderWay(); }));
    EXPECT_TRUE(toast().contains("answer"));
}

TEST_F(Guest, getsHisWindowBack)
{
    emit AppSignals::Instance()->sig_showMainWgt(true);
    EXPECT_TRUE(shown<LoginMainWgt_dtk>());
}

TEST_F(Guest, getsHisWindowBackAfterAMeetingThatHasOutlastedHisSignIn)
{
    SignIn::succeed();
    emit WqConfCtrl::Instance()->sig_confBeginJoin({});
    client->slot_onLogin("10003", "Ended", "BE_LOGOUT");
    // While the meeting goes on, the lost sign-in must not bring up the login window. That comes
    // only with the end of the call.
    ASSERT_FALSE(shown<LoginMainWgt_dtk>());
    client->slot_onCallEnd();
    EXPECT_TRUE(shown<LoginMainWgt_dtk>());
}

/// The next start takes the link over.
TEST_F(Tips, aLinkWaitsWhereTheServiceDidNotLetTheClientStart)
{
    client->init();
    emit AppSignals::Instance()->sig_sdkInitRet(2);
    ASSERT_TRUE(waitFor([] { return shown<WqMsgBox>(); }));
    press(shown<WqMsgBox>(), Qt::Key_Return);
    settle();
    // The first box has been answered by now, so only the restart that the link leads to is
    // counted.
    QSignalSpy restarts(AppSignals::Instance(), &AppSignals::sig_restart);
    client->slot_onJoinConfFromWeb("qorcloud://join");
    ASSERT_TRUE(shown<WqMsgBox>());
    press(shown<WqMsgBox>(), Qt::Key_Return);
    EXPECT_EQ(restarts.size(), 1);
    EXPECT_EQ(client->getWebCommand(), "qorcloud://join");
}

/// The client as it runs when a web page's link arrives.
class Link : public Tips
{
protected:
    Link()
    {
        // The servers have to be stored before init(). "own.test" is the user's own server in all
        // the tests below.
        config.setDeployMode("enterprise");
        config.setEnterpriseServer("https://own.test");
        client->init();
        context = appContext();
        emit hub->sig_noUpdateOrSkipUpdate();
        QCoreApplication::processEvents();
    }

    /// And the user agrees.
    void follow(const QString& link)
    {
        client->slot_onJoinConfFromWeb(link);
        QWidget* question = QApplication::activeModalWidget();
        // A failed ASSERT leaves only this helper, and the calling test goes on.
        ASSERT_TRUE(question);
        press(question, Qt::Key_Return);
    }

    AppSignals* hub = AppSignals::Instance();
    WqAppContext* context;
};

/// Letters that look like others, or a name too long for the question, would lead somewhere else than it seems.
TEST_F(Link, toAnotherServerShowsTheWholeAddressAsItIs)
{
    // The repetition alone makes 20 times 9, so 180 characters. The address also contains
    // "own.test" without leading there.
    const QString address = "https://xn--hrbour-6nf." + QString("own.test.").repeated(20) + "com";
    client->slot_onJoinConfFromWeb("qorcloud://join/?p=" + ("d=601234567&g=" + address).toUtf8().toBase64());
    ASSERT_TRUE(shown<WqMsgBox>());
    const auto* question = shown<WqMsgBox>()->findChild<QLabel*>("tipTextLabel");
    // Zero-width spaces let the long address wrap without showing. They are removed for the
    // comparison.
    EXPECT_TRUE(question->text().remove(QChar(0x200b)).contains(address));
    // If the label needed more width than it has, part of the address would be cut off.
    EXPECT_LE(question->minimumSizeHint().width(), question->width());
}

TEST_F(Link, theLaterOfTwoCounts)
{
    const auto count = [](const char* kind) {
        const auto windows = QApplication::topLevelWidgets();
        return std::count_if(windows.begin(), windows.end(),
                             [kind](const QWidget* window) { return window->inherits(kind) && window->isVisible(); });
    };
    // The second link replaces the question of the first, so there is still one. The third closes
    // it and opens the join window, which the fourth replaces with a question again.
    for (const char* server : {"elsewhere.test", "elsewhere.test", "own.test", "elsewhere.test"}) {
        client->slot_onJoinConfFromWeb("qorcloud://join/?p=" +
                                       ("d=601234567&g=https://" + QByteArray(server)).toBase64());
        const bool isOwn = QByteArray(server) == "own.test";
        EXPECT_EQ(count("WqMsgBox"), isOwn ? 0 : 1);
        EXPECT_EQ(count("JoinConferenceWgt"), isOwn ? 1 : 0);
    }
}

/// Also for somebody who is signed in: his token belongs to his own servers.
TEST_F(Link, asksBeforeItLeadsAwayFromTheUsersOwnServers)
{
    config.setClientServer("https://tenant.test/");
    SignIn::begin(LoginMode::PASSWORD, SignIn::Asker::LoginWindow);
    SignIn::succeed();
    // Both the enterprise server and the one stored for this client count as own. Capitals and the
    // default port 443 make no difference.
    for (const auto& [server, isOwn] :
         {std::pair("own.test", true), {"Tenant.test:443", true}, {"other.test", false}}) {
        client->slot_onJoinConfFromWeb("qorcloud://join/?p=" + ("d=601234567&g=" + QByteArray(server)).toBase64());
        EXPECT_EQ(shown<JoinConferenceWgt>() != nullptr, isOwn) << server;
        EXPECT_EQ(shown<WqMsgBox>() != nullptr, !isOwn) << server;
        // Closes the join window, so that the next round doesn't find it open.
        emit hub->sig_closeJoinConfDlgs();
        settle();
    }
}

TEST_F(Link, toTheOwnServerAsksNothingHoweverThatIsWritten)
{
    for (const char* stored : {"own.test", "https://Own.test", "https://own.test:443/"}) {
        context->setServer(stored);
        client->slot_onJoinConfFromWeb("qorcloud://join/?p=" + QByteArray("d=601234567&g=own.test").toBase64());
        EXPECT_TRUE(shown<JoinConferenceWgt>()) << stored;
        emit hub->sig_closeJoinConfDlgs();
        settle();
    }
}

TEST_F(Link, withAnOldTokenLeadsToItsMeetingAllTheSame)
{
    follow("qorcloud://sso/loginandjoin?p=" + QByteArray("d=601234567&t=old&tid=t-harbour").toBase64());
    // The token is refused, but the number in the same link still opens the join window.
    client->slot_onLogin("10003", "Expired", "LOGIN_EXPIRED");
    EXPECT_TRUE(shown<JoinConferenceWgt>());
}

TEST_F(Link, thatIsRefusedMakesNoUserOfAGuest)
{
    SignIn::begin(LoginMode::GUEST, SignIn::Asker::LoginWindow);
    SignIn::succeed();
    follow("qorcloud://sso/login?t=token&tid=t-harbour");
    client->slot_onLogin("11000", {}, {});
    // The attempt must leave no trace, neither in the running state nor in the stored login mode.
    EXPECT_FALSE(SignIn::isUser());
    EXPECT_EQ(config.getLoginMode(), "guest");
}

TEST_F(Link, aRememberedPasswordGoesOnlyWhenTheServiceRefusesIt)
{
    config.setRememberPwd(true);
    // The code is the same in each round, so only the type decides. Just "UNAUTHORIZED" empties
    // the password; a timeout or a lost connection says nothing about it.
    for (const auto& [type, left] : {std::pair("LOGIN_TIMEOUT", "stored"),
                                     {"CONNECT_SERVER_FAILED", "stored"},
                                     {"", "stored"},
                                     {"UNAUTHORIZED", ""}}) {
        config.setPassword("stored");
        client->slot_onLogin("10002", "No", type);
        EXPECT_EQ(config.getPassword(), left) << type;
    }
}

TEST_F(Link, thatSignsInLeavesTheStoredPasswordAlone)
{
    config.setRememberPwd(true);
    config.setPassword("stored");
    // Text left in a login field has nothing to do with a sign-in by link, and must not be stored
    // as its password.
    for (QWidget* window : QApplication::topLevelWidgets()) {
        if (auto* field = window->findChild<QLineEdit*>("passwordEdit")) {
            field->setText("typed by somebody else");
        }
    }
    follow("qorcloud://sso/login?t=token&tid=t-harbour");
    client->slot_onLogin("10004", {}, {});
    EXPECT_EQ(config.getPassword(), "stored");
}

} // namespace
