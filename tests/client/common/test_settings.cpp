/*
 * Checks that settings survive restarts, damaged files, killed processes and a full disk, and that
 * missing ones get their defaults. The test program can start itself again with an errand: one
 * writes until it is killed, the other prints what a new process finds, which separates what was
 * saved from what this process remembers. WqConfigMgr and WqQorConfig share the stored token, and
 * the branding file beside the program affects whether it can be read. SettingWorkflow keeps its
 * own file but follows the language of WqConfigMgr.
 */
#include "support/session.h"

#include "business/wqqorconfig.h"
#include "common/appsignals.h"
#include "common/settingsfile.h"
#include "common/wqconfigmgr.h"
#include "common/wqwhitelabelconfig.h"
#include "logic/settingworkflow.h"
#include "support/errand.h"
#include "support/fulldisk.h"

#include <QElapsedTimer>
#include <QLocale>
#include <QProcess>
#include <QSettings>
#include <QThread>

namespace {

/// Writes settings until it is killed: what a test does to the program in the middle of its work.
const Errand writer("write-settings", [](const QStringList&) -> int {
    // Flushed before the endless loop, so the parent knows when the writing begins.
    std::cout << "writing" << std::endl;
    for (int round = 0;; ++round) {
        // One letter repeated, so a value mixed from two rounds can be recognised.
        WqConfigMgr().setMyName(QString(20'000, QChar('a' + round % 26)));
    }
});

/// What the next process finds.
const Errand reader("read-settings", [](const QStringList&) {
    const WqConfigMgr config;
    // Single spaces separate the three values, so a name followed by two spaces means that token
    // and password are empty.
    std::cout << (config.getMyName() + ' ' + config.getToken() + ' ' + config.getPassword()).toStdString();
    return 0;
});

// On Unix, Qt reports the owner's rights twice when the owner is the current user, so an exact
// comparison needs both pairs.
constexpr QFile::Permissions OWNER_ONLY = QFile::ReadOwner | QFile::WriteOwner | QFile::ReadUser | QFile::WriteUser;

TEST_F(NewUser, startsWithDefaults)
{
    const int language = QLocale::system().language() == QLocale::Chinese ? 1 : 0;
    EXPECT_EQ(WqConfigMgr::systemLang(), language);
    // Whoever writes first, the language is there.
    WqQorConfig().setDeviceType("mac");
    EXPECT_EQ(WqConfigMgr::systemLang(), language);

    WqConfigMgr config;
    EXPECT_EQ(config.getAppLang(), QString::number(language));
    EXPECT_TRUE(config.firstTimeRun());
    EXPECT_FALSE(config.autoLogin());
    EXPECT_EQ(config.getToken(), "");
    EXPECT_FALSE(config.notifyMute());
    EXPECT_TRUE(QFile::exists(configPath("wq-qorchat.conf")));
    EXPECT_FALSE(config.haveChat()); // There is no session.
}

TEST_F(NewUser, keepsSettingsOverARestart)
{
    {
        WqConfigMgr config;
        config.setToken("secret token");
        // Comma, quotes and semicolon have a meaning of their own in an INI file and must come
        // back unchanged.
        config.setMyName("陈晨, \"Harbour\"; Studio");
        config.setEnterpriseServer("https://meet.example/");
        config.setFirstTimeRun(false);
        config.setLastLoingUid("u-chen");
        // An empty id does not wipe the last one: u-chen is expected below.
        config.setLastLoingUid("");
        WqConfigMgr().setAppLang("2");
        EXPECT_EQ(config.getAppLang(), "2"); // Another one wrote it.
    }
    const QString path = configPath("global.ini");
    EXPECT_FALSE(readFile(path).contains("secret token"));
    EXPECT_EQ(QFile::permissions(path), OWNER_ONLY);

    const WqConfigMgr config;
    EXPECT_EQ(config.getToken(), "secret token");
    EXPECT_EQ(WqQorConfig().loginToken(), "secret token");
    EXPECT_EQ(config.getMyName(), "陈晨, \"Harbour\"; Studio");
    EXPECT_EQ(config.getEnterpriseServer(), "https://meet.example");
    EXPECT_FALSE(config.firstTimeRun());
    EXPECT_EQ(config.lastLoginUid(), "u-chen");
    EXPECT_EQ(WqConfigMgr::systemLang(), 2);

    WqQorConfig().clearToken();
    EXPECT_EQ(config.getToken(), "");
    EXPECT_EQ(config.getMyName(), "陈晨, \"Harbour\"; Studio");
}

TEST_F(NewUser, getsAlongWithBrokenSettings)
{
    const QString path = configPath("global.ini");
    for (const char* broken : {"", "[app\nlang", "\x01\xff\xfe[login]\ntoken=%%%%", "[login]\ntoken=no ciphertext\n"}) {
        writeFile(path, broken);
        // Opened to everybody, so the check below shows that saving narrows the rights again.
        QFile::setPermissions(path, OWNER_ONLY | QFile::ReadGroup | QFile::ReadOther);
        WqConfigMgr config;
        EXPECT_EQ(config.getToken(), "") << broken;
        config.setToken("t");
        EXPECT_EQ(WqConfigMgr().getToken(), "t") << broken;
        EXPECT_EQ(QFile::permissions(path), OWNER_ONLY);
        QFile::remove(path);
    }
    QDir().mkpath(path); // Nothing can be read or written there.
    WqConfigMgr().setFirstTimeRun(false);
    EXPECT_EQ(WqConfigMgr().getToken(), "");
}

TEST_F(NewUser, losesNoSettingsWhenKilledWhileWriting)
{
    // The writer changes only the name, so the token has to survive each kill.
    WqConfigMgr().setToken("kept");
    // The delays differ so that the kill can hit different stages of a write.
    for (const int microseconds : {0, 500, 1'500, 3'000, 7'000}) {
        QProcess program;
        program.start(QCoreApplication::applicationFilePath(), {"write-settings"});
        ASSERT_TRUE(program.waitForReadyRead()) << program.errorString().toStdString();
        QThread::usleep(microseconds);
        program.kill();
        program.waitForFinished();
        if (microseconds == 0) {
            writeFile(configPath("global.ini.lock"), ""); // What it leaves when killed at the worst moment.
        }

        QElapsedTimer time;
        time.start();
        EXPECT_EQ(WqConfigMgr().getToken(), "kept");
        const QString name = WqConfigMgr().getMyName();
        EXPECT_EQ(name, QString(name.size(), name.isEmpty() ? QChar() : name.at(0)));
        WqConfigMgr().setMyName("");
        EXPECT_LT(time.elapsed(), 25'000); // A dead program's lock holds nobody up.
    }
}

TEST_F(NewUser, takesSecretsBackWhateverTheDiskDoes)
{
    // A new process knows only what was really saved, not what this one keeps in memory.
    const auto nextProcess = [] {
        QProcess program;
        program.start(QCoreApplication::applicationFilePath(), {"read-settings"});
        program.waitForFinished();
        return program.readAllStandardOutput().toStdString();
    };
    const QString path = configPath("global.ini");
    WqConfigMgr config;
    config.setPassword("former=");
    config.setMyName("Anna");
    config.setToken("first");
    EXPECT_EQ(nextProcess(), "Anna first former=");
    QStringList told;
    const auto listening = QObject::connect(SettingsTrouble::instance(), &SettingsTrouble::sig_notSaved,
                                            [&](const QString& text) { told << text; });
    {
        const FullDisk disk(0, rlim_t(QFileInfo(path).size())); // What is there can be written over.
        config.setToken("first");                               // As after each automatic sign-in.
        config.setPassword("former=");
        EXPECT_EQ(nextProcess(), "Anna first former=");
        // Removing secrets must reach the disk even now, though the new name does not: the next
        // process still finds "Anna", but neither token nor password.
        config.setToken("");
        config.setPassword("");
        config.setMyName("Ben");
        EXPECT_TRUE(config.trouble().contains("global.ini"));
        EXPECT_EQ(config.getToken(), "");
        EXPECT_EQ(nextProcess(), "Anna  ");
        config.setToken("lost");
    }
    EXPECT_EQ(nextProcess(), "Anna  ");
    // A write that breaks off at one of these sizes must leave the former settings readable. This
    // process goes on with the new values meanwhile.
    for (const rlim_t room : {60, 100, 200}) { // Enough for a part of the file.
        const FullDisk disk(0, room);
        config.setMyName("Cho");
        config.setToken("lost");
        EXPECT_EQ(config.getMyName(), "Cho");
        EXPECT_EQ(nextProcess(), "Anna  ");
    }
    // What could not be saved is kept and written once there is room, so name and token both
    // arrive late.
    EXPECT_TRUE(waitFor([&] {
        const WqConfigMgr another;
        return nextProcess() == "Cho lost ";
    })) << "there is room again";
    config.setMyName("Ben");
    // Several writes failed, yet the trouble is told just once, and it is over after a successful
    // save.
    EXPECT_EQ(told.size(), 1);
    EXPECT_EQ(config.trouble(), "");
    QObject::disconnect(listening);

    config.setToken("second");
    // The file with the second token is put back after the token was cleared, so disk and memory
    // disagree. After tellNextProcess the next process must still find no token, and a token set
    // later has to count again.
    const QByteArray kept = readFile(path);
    config.setToken("");
    writeFile(path, kept); // As on a read-only disk.
    EXPECT_EQ(config.getToken(), "");
    WqConfigMgr::tellNextProcess();
    EXPECT_EQ(nextProcess(), "Ben  ");
    config.setToken("third");
    EXPECT_EQ(nextProcess(), "Ben third ");
}

TEST_F(NewUser, takesTheVolumeOfTheServerUntilTheUserChooses)
{
    WqQorConfig config;
    config.init();
    EXPECT_EQ(config.micVolume(), "");
    // Written after init, so the server's value has to be looked up when asked for. The user's 60
    // then goes before its 40.
    writeFile(configPath("plugins/EPconfig_server.ini"), "[videoconf]\nmicVolume=40\n");
    EXPECT_EQ(config.micVolume(), "40");
    config.setMicVolume("60");
    EXPECT_EQ(config.micVolume(), "60");
}

/// The branding file beside the program, for one test.
class WhiteLabel : public NewUser
{
protected:
    // The file lies beside the program, so left behind it would change what later tests read.
    ~WhiteLabel() override { QFile::remove(path); }
    const QString path = QCoreApplication::applicationDirPath() + "/wqwl.ini";
};

TEST_F(WhiteLabel, isThePublicEditionWithoutAFile)
{
    // The first pass finds no file at all; each later one reads what the pass before wrote at its
    // end.
    for (const char* broken : {"", "[app\nserviceMode", "\x01\xff\xfe\n[other]\nserviceMode=ENTERPRISE"}) {
        const WqWhiteLabelConfig config;
        EXPECT_EQ(config.serviceMode(), "PUBLIC");
        EXPECT_EQ(config.serviceList(), "PUBLIC;ENTERPRISE");
        EXPECT_EQ(config.loginModeList(), "ACCOUNT;SSO");
        EXPECT_EQ(config.serverAddr(), "");
        EXPECT_EQ(config.privacyUrl(), "PROVISION");
        EXPECT_TRUE(config.guestJoinMeeting());
        EXPECT_EQ(config.themeColor(), "#8A2DCF");
        EXPECT_EQ(config.passwordKey(), "Lbfollr61084594");
        writeFile(path, broken);
    }
}

TEST_F(WhiteLabel, readsAnEdition)
{
    // The list with the semicolon stands in quotes, the comma in helpUrl does not; both values
    // must come back in one piece.
    writeFile(path, "[app]\nserviceMode=ENTERPRISE\nserverAddr=https://meet.example\nserviceList=\"PUBLIC;PUBLICJC\"\n"
                    "guestJoinMeeting=false\nhelpUrl=https://help.example/a,b\npasswordKey=another key\n");
    const WqWhiteLabelConfig config;
    EXPECT_EQ(config.serviceMode(), "ENTERPRISE");
    EXPECT_EQ(config.serverAddr(), "https://meet.example");
    EXPECT_EQ(config.serviceList(), "PUBLIC;PUBLICJC");
    EXPECT_FALSE(config.guestJoinMeeting());
    EXPECT_EQ(config.helpUrl(), "https://help.example/a,b");

    WqConfigMgr().setToken("secret");
    EXPECT_EQ(WqConfigMgr().getToken(), "secret");
    // The token was stored under the passwordKey of this edition. Without the file that key no
    // longer applies, so the stored text must not read as "secret".
    QFile::remove(path);
    EXPECT_NE(WqConfigMgr().getToken(), "secret");
}

class UserSettings : public InSession
{
protected:
    UserSettings()
    {
        QObject::connect(AppSignals::Instance(), &AppSignals::sig_updateHotKey, &context,
                         [this](const QString& key, const QString& value) { said.append(key + ' ' + value); });
        QObject::connect(AppSignals::Instance(), &AppSignals::sig_checkConfRunning, &context,
                         [this](g_checkConfRunnningType type) { said.append(QString("ask %1").arg(type)); });
    }

    QString stored(const QString& key) const
    {
        // Reads the file itself, past SettingWorkflow, so a key that was not written shows as
        // "missing" and not as a default.
        return QSettings(path, QSettings::IniFormat).value(key, "missing").toString();
    }

    const QString path = configPath("Setting.ini");
    SettingWorkflow settings;
    QStringList said;
};

TEST_F(UserSettings, areMadeByTheFirstRead)
{
    // Asking for one key is enough: the file is made with values for other keys too, and the
    // session counts as a first run.
    EXPECT_EQ(settings.getScScreenShot(), "Ctrl+Alt+O");
    EXPECT_TRUE(context.getIsFirstRun());
    EXPECT_EQ(stored("Equipment/EnableHDVideo"), "true");
    EXPECT_EQ(stored("General/MultiLanguage"), QString::number(WqConfigMgr::systemLang()));
    EXPECT_EQ(QFile::permissions(path), OWNER_ONLY);
}

TEST_F(UserSettings, fillInWhatIsMissing)
{
    // A write before any read leaves the other keys out. A later read fills in the default and
    // stores it, as ScSendMsg shows, and the session does not count as a first run.
    settings.setNewMsgMute(true);
    EXPECT_EQ(stored("Equipment/EnableHDVideo"), "missing");
    EXPECT_TRUE(SettingWorkflow().getNewMsgMute());
    settings.setAutoRun(true);
    EXPECT_TRUE(settings.getAutoRun());
    EXPECT_EQ(QDir(home.filePath("config/autostart")).count(), 3U); // With "." and "..".
    EXPECT_EQ(settings.getScSendMsg(), "Enter");
    EXPECT_EQ(stored("Shortcuts/ScSendMsg"), "Enter");
    EXPECT_FALSE(context.getIsFirstRun());
}

TEST_F(UserSettings, announceKeysAndFollowTheLanguage)
{
    settings.setScShowHide("Ctrl+Alt+I");
    settings.setScShowHide("Ctrl+Alt+I");
    settings.setMultiLanguage("2");
    EXPECT_EQ(said, QStringList({"ScShowHide Ctrl+Alt+I", "ScShowHide Ctrl+Alt+I", "ask 1"}));
    EXPECT_EQ(WqConfigMgr::systemLang(), 2);

    // The language follows in both directions: setMultiLanguage changed WqConfigMgr, and now a
    // change there is picked up by the next read and stored in Setting.ini.
    WqConfigMgr().setAppLang("1");
    EXPECT_EQ(settings.getMultiLanguage(), "1");
    EXPECT_EQ(stored("General/MultiLanguage"), "1");
}

} // namespace
