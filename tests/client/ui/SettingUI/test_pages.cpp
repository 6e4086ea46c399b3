/*
 * Works the settings window through its named widgets and checks what it shows, stores and asks.
 * SettingPages points the configuration at a private local service before it builds the window.
 * The tests make that service refuse, stay silent or return chosen statuses, click, and wait for a
 * toast, a message box or a button that becomes usable again. Stored values are read back through
 * WqConfigMgr or SettingWorkflow.
 */
#include "common/settingsfile.h"
#include "common/trustedauthorities.h"
#include "common/wqconfigmgr.h"
#include "logic/settingworkflow.h"
#include "settings.h"
#include "support/signedinclient.h"
#include "ui/CustomUI/wqmsgbox.h"
#include "ui/SettingUI/settingwgt.h"

#include <QComboBox>
#include <QLineEdit>
#include <QPushButton>
#include <QSignalSpy>
#include <QTextBrowser>
#include <QThreadPool>
#include <QTimer>

namespace {

/// The settings window at the service page, with a private service, and no SDK.
class SettingPages : public InSession
{
protected:
    SettingPages()
    {
        qputenv("DBUS_SESSION_BUS_ADDRESS", "unix:path=/nonexistent"); // No keyring, least of all the user's.
        trustAuthorityFile();
        WqConfigMgr().setDeployMode("enterprise");
        WqConfigMgr().setEnterpriseServer(QString::fromStdString(service.address()));
        window = std::make_unique<SettingWgt>();
        window->jumpPage(5);
        window->show();
    }
    ~SettingPages() override
    {
        // The window goes first, then the background tasks end, then the events they have left are
        // dealt with. The service and the session are still there for all three.
        window.reset();
        QThreadPool::globalInstance()->waitForDone();
        settle();
    }

    template<class Widget = QAbstractButton>
    Widget* part(const char* name)
    {
        return window->findChild<Widget*>(name);
    }

    /// The two columns, once it has ended.
    QString diagnosis()
    {
        // ASSERT_TRUE can't be used in a function with a result, so a timeout is only noted and
        // the columns are returned as they are.
        EXPECT_TRUE(waitFor([&] { return part("diagnoseBtn_2")->isEnabled(); }));
        return part<QTextBrowser>("textBrowser")->toPlainText() + '|' + part<QTextBrowser>("retText")->toPlainText();
    }

    static void answer(const char* button)
    {
        ASSERT_TRUE(waitFor([] { return shown<WqMsgBox>(); }));
        shown<WqMsgBox>()->findChild<QPushButton*>(button)->click();
        settle();
    }

    LocalService service;
    AppSignals* const hub = AppSignals::Instance();
    std::unique_ptr<SettingWgt> window;
};

TEST_F(SettingPages, aDiagnosisTriesEachAddressOnceAndShowsPlainNames)
{
    service.run([](State& state) {
        // Two entries share /pages/help, which is tried once under the later name; its line break
        // becomes a blank and its tags stay plain text. The file address fails. The server itself
        // leads the list.
        state.part<Settings>().diagnosis = {{"First", "", "/pages/help"},
                                            {"Lost", "", "/pages/lost"},
                                            {"<b>Help</b>\nagain", "", "/pages/help"},
                                            {"File", "", "file:///etc/passwd"}};
    });
    part("diagnoseBtn_2")->click();
    EXPECT_EQ(diagnosis(), "Deployment Server\nFile\n<b>Help</b> again\nLost|Pass\nFail\nPass\nFail");

    service.refuseNext("/ops/diagonse");
    part("diagnoseBtn_2")->click();
    EXPECT_EQ(diagnosis(), "Deployment Server|Pass");
}

TEST_F(SettingPages, aSilentServerFailsInTimeAndAnotherModeEndsTheDiagnosis)
{
    service.setSilent(true);
    part("diagnoseBtn_2")->click();
    ASSERT_TRUE(waitFor([&] { return part<QTimer>("probeLimit"); }));
    // Lets the time limit run out at once instead of waiting for it.
    part<QTimer>("probeLimit")->start(0);
    EXPECT_EQ(diagnosis(), "Deployment Server|Fail");
    settle();

    part("diagnoseBtn_2")->click();
    ASSERT_TRUE(waitFor([&] { return part<QTimer>("probeLimit"); }));
    // The silent server keeps the second diagnosis pending. Choosing the other mode must end it,
    // leave that mode's button usable and empty both columns, hence the lone bar.
    part("qorCheckBox")->click();
    EXPECT_TRUE(part("diagnoseBtn")->isEnabled() && part("diagnoseBtn")->isVisible());
    settle();
    EXPECT_EQ(diagnosis(), "|");
}

TEST_F(SettingPages, aProxyIsStoredOnlyAfterItsTestAndItsPasswordNeverInTheFile)
{
    SettingWorkflow settings;
    settings.setProxyType("Http");
    settings.setProxyHostName("proxy.test");
    settings.setProxyPassword("open sesame");
    EXPECT_FALSE(readFile(configPath("Setting.ini")).contains("sesame"));
    QMetaObject::invokeMethod(window.get(), "slot_changeCurItem", Q_ARG(QString, "proxy"));
    // The password may arrive later than the page, so the field is polled.
    ASSERT_TRUE(waitFor([&] { return part<QLineEdit>("pwdLet")->text() == "open sesame"; }));
    EXPECT_TRUE(part("testBtn")->isEnabled());

    const QSignalSpy restarts(hub, &AppSignals::sig_restart);
    part<QLineEdit>("ipLet")->setText("other.test");
    part("okBtn")->click();
    EXPECT_TRUE(waitFor([] { return toast() == "Proxy server test failed!"; }));
    EXPECT_EQ(settings.getProxyHostName(), "proxy.test");

    part("noProxyCheckBox")->click();
    EXPECT_FALSE(part("testBtn")->isEnabled());
    part("okBtn")->click();
    answer("okBtn");
    EXPECT_EQ(restarts.count(), 1);
    // Joined, the two give None only if the host has been emptied as well.
    EXPECT_EQ(settings.getProxyType() + settings.getProxyHostName(), "None");
    EXPECT_TRUE(waitFor([&] { return settings.getProxyPassword().isEmpty(); }));
}

TEST_F(SignedInClient, aProxyThatPassesItsTestIsStoredWithTheRestart)
{
    qputenv("DBUS_SESSION_BUS_ADDRESS", "unix:path=/nonexistent");
    ASSERT_TRUE(signIn());
    SettingWgt window;
    window.show();
    QMetaObject::invokeMethod(&window, "slot_changeCurItem", Q_ARG(QString, "proxy"));
    const auto* page = window.findChild<QWidget*>("proxyPage");
    page->findChild<QAbstractButton*>("manualCheckBox")->click();
    page->findChild<QLineEdit*>("ipLet")->setText("proxy.test");
    page->findChild<QLineEdit*>("portLet")->setText("3128");
    page->findChild<QAbstractButton*>("okBtn")->click();
    ASSERT_TRUE(waitFor([] { return shown<WqMsgBox>(); }));
    SettingWorkflow settings;
    // The test has passed, but nothing is stored until the question is answered.
    EXPECT_EQ(settings.getProxyType(), "None");

    // Takes away all receivers of the signal, so that agreeing doesn't restart the client in the
    // middle of the test.
    QObject::disconnect(hub, &AppSignals::sig_restart, nullptr, nullptr);
    shown<WqMsgBox>()->findChild<QPushButton*>("okBtn")->click();
    settle();
    EXPECT_EQ(settings.getProxyType() + ' ' + settings.getProxyHostName(), "Http proxy.test");
    EXPECT_EQ(settings.getProxyPort(), 3128);
    QThreadPool::globalInstance()->waitForDone();
}

TEST_F(SettingPages, thePlainCheckTakesOnlyAServerThatSaysSo)
{
    const QString address = QString::fromStdString(service.address());
    window->checkServer(address + "/nothing");
    EXPECT_TRUE(waitFor([] { return toast() == "Server address error!"; }));

    // What gets stored comes from this field and not from the address that is checked: other.test/
    // gets the https scheme and loses its slash.
    part<QLineEdit>("lineEdit")->setText("other.test/");
    window->checkServer(address + "/api/quivvel/directory/1.0/ops/privacy/url");
    answer("okBtn");
    EXPECT_EQ(WqConfigMgr().getEnterpriseServer(), "https://other.test");
}

TEST_F(SettingPages, aCheckedServerIsOfferedOnlyWhileItIsTheChoice)
{
    WqConfigMgr().setDeployMode("qorcloud");
    // In the first case the choice changes back while the check is under way, so its success must
    // not bring up a box. That case has to come first, as the box of the other stays open until
    // the end.
    for (const auto& [choice, isOffered] : {std::pair("qorCheckBox", false), std::pair("enterpriseCheckBox", true)}) {
        part("enterpriseCheckBox")->click();
        part("serverOkBtn")->click();
        part(choice)->click();
        ASSERT_TRUE(waitFor([&] { return part("serverOkBtn")->isEnabled(); }));
        ASSERT_EQ(shown<WqMsgBox>() != nullptr, isOffered);
    }
    answer("cancelBtn");
}

TEST_F(SettingPages, anAddressWithoutTheServiceIsToldFromAServerThatIsDown)
{
    WqConfigMgr().setDeployMode("qorcloud");
    const std::pair<int, const char*> cases[] = {
        {404, "Server address error!"},
        {302, "Server address error!"},
        {503, "The server is not accessible!"},
    };
    for (const auto& [status, told] : cases) {
        SCOPED_TRACE(status);
        // The first two cases expect the same words, so an old toast would satisfy the wait.
        endToast();
        part("enterpriseCheckBox")->click();
        // Two answers are queued, so that a second request of the same check gets this status,
        // too.
        for (int request = 0; request < 2; ++request) {
            service.answerNext("/ops/privacy/url", {}, status);
        }
        part("serverOkBtn")->click();
        EXPECT_TRUE(waitFor([told = told] { return toast() == told; })) << toast().toStdString();
    }
}

TEST_F(SettingPages, anotherClientModeAsksFirst)
{
    const QSignalSpy switches(hub, &AppSignals::sig_switchModel);
    auto* modes = part<QComboBox>("switchModelCbb");
    modes->addItem("Standard", "WINDOWS");
    modes->addItem("Room", "WINDOWS_CP");
    for (const auto& [button, index] : {std::pair("cancelBtn", 0), std::pair("okBtn", 1)}) {
        modes->setCurrentIndex(1);
        // Setting the index from code doesn't emit activated, so the test does. After cancelling,
        // the index is back at 0 with no switch; after OK both are 1, which lets index serve as
        // the expected count.
        emit modes->activated(1);
        answer(button);
        EXPECT_EQ(modes->currentIndex(), index);
        EXPECT_EQ(switches.count(), index);
    }
}

TEST_F(SettingPages, onlyOneTypeOfDeviceChoosesItsEncoder)
{
    EXPECT_FALSE(part<QComboBox>("encoderCbb"));
    SettingsFile(SettingsFile::pathOf("global.ini")).write(DEVICE_TYPE_KEY, "YCD");
    // The window already built doesn't get the new box, so another is made after the device type
    // has been written.
    window = std::make_unique<SettingWgt>();
    ASSERT_TRUE(part<QComboBox>("encoderCbb"));
    EXPECT_EQ(part<QComboBox>("encoderCbb")->itemText(3), "cam_wqEndcoer");
}

} // namespace
