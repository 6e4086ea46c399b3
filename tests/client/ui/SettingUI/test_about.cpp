/*
 * Checks what AboutWgt opens, shows and asks for, without starting the user's browser. Addresses
 * that it opens go to the anchorClicked signal of a text browser, where a spy records them, and a
 * bare TCP server gives handwritten HTTP answers. A test clicks a button, calls answer() if the
 * window asks the service, and reads opened(). The last test runs with a WorkMananger, which
 * reacts to the application's signals itself.
 */
#include "common/appsignals.h"
#include "qorchat/workmananger.h"
#include "support/session.h"
#include "ui/CustomUI/wqpublicbtn.h"
#include "ui/SettingUI/aboutwgt.h"

#include <QApplication>
#include <QDesktopServices>
#include <QNetworkAccessManager>
#include <QSignalSpy>
#include <QTcpServer>
#include <QTcpSocket>
#include <QTextBrowser>

namespace {

class About : public InSession
{
protected:
    About()
    {
        // The handlers are global to the process and point at a member, so the destructor has to
        // take them away before the browser goes. With file among them, an attempt to open a local
        // file would be seen, too.
        for (const char* scheme : SCHEMES) {
            QDesktopServices::setUrlHandler(scheme, &browser, "anchorClicked");
        }
    }
    ~About() override
    {
        for (const char* scheme : SCHEMES) {
            QDesktopServices::unsetUrlHandler(scheme);
        }
        // Lying beside the program, these settings would otherwise also reach the following tests.
        QFile::remove(edition);
    }

    void open()
    {
        window = std::make_unique<AboutWgt>();
        window->show();
    }

    template<class Widget = QPushButton>
    Widget* part(const char* name)
    {
        return window->findChild<Widget*>(name);
    }

    /// Answers the window's next question to the service.
    void answer(const QByteArray& status, const QByteArray& body)
    {
        ASSERT_TRUE(waitFor([&] { return service.hasPendingConnections(); }));
        const std::unique_ptr<QTcpSocket> client(service.nextPendingConnection());
        QByteArray request;
        // A request may come in pieces, so it is collected until the empty line that ends its
        // headers. A body isn't expected.
        ASSERT_TRUE(waitFor([&] { return (request += client->readAll()).endsWith("\r\n\r\n"); }));
        client->write("HTTP/1.1 " + status + "\r\nConnection: close\r\nContent-Length: " +
                      QByteArray::number(body.size()) + "\r\n\r\n" + body);
        // It goes when the window has dealt with the answer.
        ASSERT_TRUE(waitFor([&] { return !window->findChild<QNetworkAccessManager*>(); }));
    }

    QStringList opened()
    {
        QStringList addresses;
        for (const auto& call : pages) {
            addresses << call[0].toUrl().toString();
        }
        // Emptied so that the next case sees only its own addresses.
        pages.clear();
        return addresses;
    }

    static constexpr const char* SCHEMES[] = {"http", "https", "file"};

    const QString edition = QCoreApplication::applicationDirPath() + "/wqwl.ini";
    QTextBrowser browser; ///< Stands in for the user's.
    QSignalSpy pages{&browser, &QTextBrowser::anchorClicked};
    QTcpServer service;
    std::unique_ptr<AboutWgt> window;
};

TEST_F(About, opensThePagesThatTheServiceNames)
{
    ASSERT_TRUE(service.listen(QHostAddress::LocalHost));
    context.setServer(QString("http://127.0.0.1:%1").arg(service.serverPort()));
    open();
    // Each row is one click and one answer. An empty address opens nothing, blanks around an
    // address are cut off, the type must be SUCCESS in capitals, a file address is refused, and
    // status 500 counts as a failure even with a good body.
    const struct
    {
        const char* button;
        const char* status;
        const char* body;
        QStringList opens;
    } cases[] = {
        {"slaBtn", "200 OK", R"({"type":"SUCCESS","data":{"privacyUrl":"","slaUrl":"https://s/1"}})", {"https://s/1"}},
        {"privacyBtn", "200 OK", R"({"type":"SUCCESS","data":{"privacyUrl":"","slaUrl":"https://s/1"}})", {}},
        {"privacyBtn", "200 OK", R"({"type":"SUCCESS","data":{"privacyUrl":" https://p/1 "}})", {"https://p/1"}},
        {"privacyBtn", "200 OK", R"({"type":"success","data":{"privacyUrl":"https://p/2"}})", {}},
        {"privacyBtn", "200 OK", R"({"type":"SUCCESS","data":{"privacyUrl":"file:///etc/passwd"}})", {}},
        {"privacyBtn", "500 Oops", R"({"type":"SUCCESS","data":{"privacyUrl":"https://p/3"}})", {}},
    };
    for (const auto& [button, status, body, opens] : cases) {
        part(button)->click();
        answer(status, body);
        EXPECT_EQ(opened(), opens) << button << body;
    }
}

TEST_F(About, anEditionHasPagesOfItsOwnOrNone)
{
    // NA takes away the button and the separator, while the other address is opened without a
    // question to the service, which isn't even listening here.
    writeFile(edition, "[app]\nslaUrl=https://terms\nprivacyUrl=NA\n");
    open();
    EXPECT_TRUE(part("privacyBtn")->isHidden());
    EXPECT_TRUE(part<QWidget>("btnSplitLbl2")->isHidden());
    part("slaBtn")->click();
    EXPECT_EQ(opened(), QStringList("https://terms"));
}

TEST_F(About, looksForOneUpdateAtATime)
{
    auto* hub = AppSignals::Instance();
    QSignalSpy checks(hub, &AppSignals::sig_checkUpdate);
    open();
    auto* button = window->findChild<WqPublicBtn*>();
    button->click();
    // No answer has come yet, so the first check is still running and this click adds none. The
    // update information emitted below ends it, and the third click counts again.
    button->click();
    EXPECT_EQ(checks.count(), 1);
    emit hub->sig_onGetUpdateInfo("0", false, "1");
    button->click();
    EXPECT_EQ(checks.count(), 2);
}

TEST_F(About, showsTheLicenses)
{
    writeFile(QCoreApplication::applicationDirPath() + "/License notice.txt", "Qt – LGPL 3");
    open();
    part("licenseBtn")->click();
    QWidget* notice = nullptr;
    // The notice is a top-level window, so it is looked for among those by its title, passing over
    // hidden ones.
    for (QWidget* other : QApplication::topLevelWidgets()) {
        if (other->isVisible() && other->windowTitle() == "License notice") {
            notice = other;
        }
    }
    ASSERT_TRUE(notice);
    EXPECT_EQ(notice->findChild<QTextBrowser*>()->toPlainText(), "Qt – LGPL 3");
    notice->close();
}

TEST_F(NewUser, asksOnceInTheOneWindowAndTheCheckEndsWithoutAnSdk)
{
    WorkMananger client;
    client.init();
    auto* hub = AppSignals::Instance();
    emit hub->sig_showAbout();
    emit hub->sig_showAbout();
    QList<AboutWgt*> windows;
    for (QWidget* other : QApplication::topLevelWidgets()) {
        if (auto* about = qobject_cast<AboutWgt*>(other)) {
            windows << about;
        }
    }
    ASSERT_EQ(windows.size(), 1);

    QSignalSpy answers(hub, &AppSignals::sig_noUpdateOrSkipUpdate);
    auto* button = windows[0]->findChild<WqPublicBtn*>();
    button->click();
    // The button is usable again once the check has ended, which must also happen when there is no
    // SDK to ask.
    EXPECT_TRUE(waitFor([&] { return button->isEnabled(); }));
    EXPECT_EQ(answers.count(), 1);
    windows[0]->close();
}

} // namespace
