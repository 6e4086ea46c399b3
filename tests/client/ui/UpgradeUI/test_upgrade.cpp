/*
 * Checks how a new version is offered, downloaded and kept, at two levels. `Offers` has just the
 * controller and its dialog, and emits on the AppSignals hub what a service would have answered,
 * so every kind of necessity can be tried directly. `Upgrade` runs the whole client against a
 * local service that can refuse, cut or garble its replies, and follows a package to the disk. The
 * helpers look for the shown dialog afresh at each call, so they also work after it has been
 * replaced.
 */
#include "filemanager/wqfilemanager.h"
#include "logic/upgradectrl.h"
#include "settings.h"
#include "support/signedinclient.h"
#include "ui/CustomUI/wqmsgbox.h"
#include "ui/SettingUI/aboutparts.h"
#include "ui/UpgradeUI/upgradedlg.h"

#include <QProgressBar>
#include <QSignalSpy>

namespace {

// Null stands for a missing dialog as well as for a missing or hidden button, so comparing with
// null tells whether a choice is offered.
QPushButton* button(const char* name)
{
    const auto* dialog = shown<UpgradeDlg>();
    auto* found = dialog ? dialog->findChild<QPushButton*>(name) : nullptr;
    return found && found->isVisible() ? found : nullptr;
}

bool says(const QString& text)
{
    return waitFor([&] { return shown<UpgradeDlg>() && shown<UpgradeDlg>()->getMsgTitle().contains(text); });
}

/// The controller and its dialog; the test speaks for the facade.
class Offers : public InSession
{
protected:
    void answer(const QString& necessity, bool isManual)
    {
        // A new controller for each answer: the assignment destroys the former one, which
        // therefore can't react to the same signal. The check has to be under way before the
        // answer is emitted.
        controller = std::make_unique<UpgradeCtrl>();
        check(isManual);
        emit hub->sig_onGetUpdateInfo(necessity, false, "9.0");
    }

    void check(bool isManual = false)
    {
        controller->setUpgradeDlg(new UpgradeDlg({}));
        controller->checkForUpdates(false, isManual);
    }

    AppSignals* const hub = AppSignals::Instance();
    std::unique_ptr<UpgradeCtrl> controller;
};

TEST_F(Offers, followTheNecessity)
{
    // A manual check changes two cases: 4 is offered only then, and 3 loses its skip button. With
    // 2 and -1 there is nothing but okBtn, so the user can't go on without the new version.
    const struct
    {
        const char* necessity;
        bool isManual;
        QStringList buttons; ///< Without any, the login goes on.
    } cases[] = {
        {"0", false, {}},
        {"10", false, {}},
        {"4", false, {}},
        {"4", true, {"cancelBtn", "okBtn"}},
        {"3", false, {"cancelBtn", "skipBtn", "okBtn"}},
        {"3", true, {"cancelBtn", "okBtn"}},
        {"1", false, {"cancelBtn", "okBtn"}},
        {"2", false, {"okBtn"}},
        {"-1", false, {"okBtn"}},
    };
    for (const auto& [necessity, isManual, buttons] : cases) {
        SCOPED_TRACE(necessity);
        // Made anew in each round, so its count starts at 0.
        const QSignalSpy goesOn(hub, &AppSignals::sig_noUpdateOrSkipUpdate);
        answer(necessity, isManual);
        for (const char* name : {"cancelBtn", "skipBtn", "okBtn"}) {
            EXPECT_EQ(button(name) != nullptr, buttons.contains(name)) << name;
        }
        EXPECT_EQ(goesOn.count(), int(buttons.isEmpty()));
        if (auto* dialog = shown<UpgradeDlg>()) {
            press(dialog, Qt::Key_Escape);
            // Escape acts as cancelBtn does. In the case of 1 the count goes from 0 to 1 and the
            // dialog hides; with 2 there is no such button, so the count stays 0 and the dialog
            // stays open.
            EXPECT_EQ(goesOn.count(), int(buttons.contains("cancelBtn")));
            EXPECT_EQ(dialog->isHidden(), buttons.contains("cancelBtn"));
        }
    }
}

TEST_F(Offers, comeLateWithoutGettingInTheWayUnlessTheVersionIsRefused)
{
    for (const auto& [necessity, blocks] : {std::pair("1", false), {"2", true}}) {
        // This answer ends the check without an offer. The one emitted next finds the user already
        // past it, and only necessity 2 may then block the other windows.
        answer("0", false);
        emit hub->sig_onGetUpdateInfo(necessity, false, "9.0");
        ASSERT_TRUE(shown<UpgradeDlg>());
        EXPECT_EQ(shown<UpgradeDlg>()->isModal(), blocks);
    }
}

TEST_F(Offers, aDownloadOutlastsANewCheckAndClosingAsksFirst)
{
    const QSignalSpy requests(hub, &AppSignals::sig_getUpdateMode);
    answer("1", false);
    const QPointer<UpgradeDlg> dialog = shown<UpgradeDlg>();
    button("okBtn")->click();
    // The second click comes while the first request is still open and must not cause another.
    button("okBtn")->click();
    ASSERT_EQ(requests.count(), 1);
    emit hub->sig_onGetUpdateMode({WqUpdateInfo::Downloading, {}, {}, {}});

    // Hands the controller another dialog while the download runs. The QPointer would turn null if
    // the old one were deleted for it.
    check();
    ASSERT_TRUE(dialog);
    auto* files = WqFileManager::Instance();
    // The first argument of the request names the download. 49 of 100 gives 49 percent; a total of
    // 0 has no percentage and must leave the bar alone, as must the progress and the error of a
    // different file.
    emit files->sig_downloadProgress(requests[0][0].toString(), 49, 100);
    emit files->sig_downloadProgress(requests[0][0].toString(), 1, 0);
    emit files->sig_downloadProgress("a chat's file", 100, 100);
    emit files->sig_downloadError("a chat's file", {}, {});
    ASSERT_TRUE(shown<QProgressBar>());
    EXPECT_EQ(shown<QProgressBar>()->value(), 49);

    const QSignalSpy quits(controller.get(), &UpgradeCtrl::sig_quit);
    dialog->close();
    EXPECT_EQ(quits.count(), 0);
    shown<WqMsgBox>()->findChild<QPushButton*>("okBtn")->click();
    EXPECT_EQ(quits.count(), 1);
    EXPECT_TRUE(QFile::exists(configPath("Update/cancelupdate")));
    settle();
}

class Upgrade : public SignedInClient
{
protected:
    void offer(bool isDamaged = false)
    {
        service.run([&](State& state) {
            state.part<Settings>().update = {"9.0", "no", "client.deb", std::string(200'000, 'x'), isDamaged};
        });
    }

    /// Until the check that follows a sign-in has ended.
    bool signInAndCheck()
    {
        client = std::make_unique<WholeClient>(QString::fromStdString(service.address()));
        // The spy has to exist before the sign-in, or an answer that arrives during it would be
        // missed and the wait would run out.
        const QSignalSpy answers(hub, &AppSignals::sig_onGetUpdateInfo);
        return client->signIn("anna@harbour.test") && waitFor([&] { return answers.count() > 0; });
    }

    const QString package = configPath("Update/qorcloudinstaller.deb");
};

TEST_F(Upgrade, theStartGoesOnOnceWhateverTheServiceAnswers)
{
    const std::string path = "/software/validation";
    // Four bad replies for four checks: the client's own start makes the first, and the loop asks
    // for the other three. A count of exactly 4 after settling means that each check let the start
    // go on once.
    service.ignoreNext(path);
    service.refuseNext(path);
    service.answerNext(path, {{"status", 500}, {"type", "SUCCESS"}, {"data", "200"}});
    service.answerRubbishNext(path, LocalService::Rubbish::NoJson);
    int ends = 0;
    QObject ears;
    QObject::connect(hub, &AppSignals::sig_noUpdateOrSkipUpdate, &ears, [&] { ++ends; });
    client = std::make_unique<WholeClient>(QString::fromStdString(service.address()));
    for (int checks = 2; checks <= 4; ++checks) {
        emit hub->sig_checkUpdate(false, false);
        ASSERT_TRUE(waitFor([&] { return ends >= checks; }));
    }
    settle();
    EXPECT_EQ(ends, 4);
    EXPECT_FALSE(shown<UpgradeDlg>());
}

TEST_F(Upgrade, whoeverAsksHearsOfARefusal)
{
    ASSERT_TRUE(signInAndCheck());
    emit hub->sig_showAbout();
    service.refuseNext("/software/validation");
    for (const char* tip : {"The check for a new version failed", "This version is the latest"}) {
        // Older messages are cleared away, so the text read below belongs to this check. Only the
        // first check is refused; the second gets a proper answer.
        while (!toast().isEmpty()) {
            endToast();
        }
        shown<CheckUpdateBtn>()->click();
        ASSERT_TRUE(waitFor([] { return shown<CheckUpdateBtn>()->isEnabled(); }));
        EXPECT_TRUE(toast().startsWith(tip)) << toast().toStdString();
    }
    shown<CheckUpdateBtn>()->window()->close();
}

TEST_F(Upgrade, onlyAWholePackageIsKeptAndTheOfferComesBackWithTheReason)
{
    ASSERT_TRUE(signInAndCheck());
    offer(true);
    emit hub->sig_checkUpdate(true, true);
    ASSERT_TRUE(says("New version found"));
    button("okBtn")->click();
    ASSERT_TRUE(says("damaged"));

    offer();
    // This time the package is whole but its transfer breaks off. The dialog stays usable after
    // each failure, so the same button starts the next attempt.
    service.cutNext("/updates/");
    button("okBtn")->click();
    ASSERT_TRUE(says("The download failed"));
    EXPECT_FALSE(QFile::exists(package));

    button("okBtn")->click();
    ASSERT_TRUE(waitFor([] { return button("okBtn") && button("okBtn")->text() == "install now"; }));
    // The file changes between download and installation. It has to be checked again at the click,
    // and a package that fails is deleted.
    writeFile(package, "exchanged");
    button("okBtn")->click();
    ASSERT_TRUE(says("damaged"));
    EXPECT_FALSE(QFile::exists(package));
}

} // namespace
