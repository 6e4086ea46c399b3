#pragma once

#include "common/appsignals.h"
#include "common/signin.h"
#include "common/wqconfigmgr.h"
#include "dataDef/wqconference.h"

#include <functional>
#include <memory>
#include <QObject>
#include <QPointer>
#include <QStringList>
#include <QTimer>

class AboutWgt;
class ConferenceConflictWgt;
class ConferenceExtendWgt;
class ConferenceSignInWgt;
class ConfUIManager;
class JoinLink;
class LoginMainWgt;
class LoginMainWgt_dtk;
class MainPanelWgt;
class MainPanelWgt_dtk;
class QThread;
class SettingWgt;
class UpgradeCtrl;
class WqAppContext;
class WqDbusSendThread;
class WqMsgBox;
class WqQorUIInterface;
class WqSystemTrayIcon;
class WqWhiteBoardQor;

/// The client's central object: it owns what lives as long as the program, wires it together, and turns what happens to
/// the session into what the user sees. For the GUI thread; main() makes the one there is:
///
///     WorkMananger client;
///     client.init();
///     client.showLogin();
///     client.start();
class WorkMananger : public QObject
{
    Q_OBJECT

public:
    explicit WorkMananger(QObject* parent = nullptr);
    ~WorkMananger() override;

    void init();
    /// Starts the business thread.
    bool start();
    /// Whether the desktop's own account signs the user in. This desktop has none.
    bool deepinCloudAuth() const { return false; }
    /// On the screen under the mouse.
    virtual void showLogin();
    /// Whoever sends commands through the hub hears their answers here.
    WqDbusSendThread* commands() const { return pCommands.get(); }

    /// Makes the signed-in user's folders where they are missing.
    void createPath();
    /// Returns when all that was to be stored is written. No store uses the context afterwards.
    void closeStores();
    /// The link that waits until the client has started or signed in, maybe anew. It may hold a token.
    QString getWebCommand() const;

    // Tips outlive a restart: the next start shows them.
    QStringList getAllTipInfo();
    void appendTipInfo(const QString& type, const QString& title, const QString& text);
    void dealWithTipInfo();
    void loadServerJsonErrorCode();

    // Not used by the client itself.
    /// The flat table of codes and texts that an edition may lay beside the program.
    void loadJsonErrorCode();
    /// Whether there is a network. Without one it tells the user, and waits until he has read it.
    bool netErrorQuit();

public slots:
    // What became of requests.
    virtual void slot_onCommonResult(const QString& status, const QString& msg);
    virtual void slot_onCommonResultMsgbox(const QString& status, const QString& msg);

    // Signing in and out.
    void slot_onLogin(const QString& status, const QString& desc, const QString& type);
    virtual void slot_onLogout(bool bPossitive, const QString& reason);
    void slot_onProvisioninfoOK();
    /// A link from a web page, which may come from anybody: it signs in, or joins a meeting.
    virtual void slot_onJoinConfFromWeb(const QString& url);

    // The meeting engine.
    void slot_onSdkReady(int ret);
    void slot_onSdkInitFailed(int ret);
    void slot_restoreUICustomization();
    void slot_onCallEnd();

    // What a conference asks the user. Of each reminder there is one at a time, and none outlasts the call.
    /// With tip, the last passcode was wrong.
    void slot_onConfNeedPwd(bool tip);
    void slot_onConfAboutToEnd(const QString& confid, const QString& conftitle, const QString& mentionId);
    void slot_showExtendWgt();
    void slot_closeExtendWgt();
    void slot_extendConference(int duration);
    void slot_onExtendConference(const QString& confid, int minutes, bool bSuccess, const WqConferenceList& conflist);
    void slot_closeConflictWgt();
    void slot_onconferenceSign(qlonglong signTime, int duration);
    void slot_onconferenceSignclose();
    void slot_CheckIn(qlonglong t);
    void slot_onCheckIn(const QString& deviceId, bool bSigned);
    void slot_closeConfPopUpWgt();

    // Windows.
    void slot_showSetting(int nPage);
    void slot_showAbout();
    void slot_showLoadingIndicator();

    // The end. The first two ask the user while a meeting runs.
    void slot_aboutToQuit();
    void slot_checkConfRunning(g_checkConfRunnningType type);
    void slot_onCheckConfRunning(g_checkConfRunnningType type);
    /// The event loop ends: the meeting engine leaves and signs out while its windows are still there.
    void slot_aboutToQuitTest();

    void slot_checkUpdate(bool tipAfterCheck, bool manualTrigger);
    void slot_generateNewLog();

    // Not used by the client itself.
    /// What the account service of a desktop answers. A refusal ends the program.
    void slot_onDeepinCloudAuthoriz(bool ret, const QString& status, const QString& secret);

protected:
    /// What the first window doesn't need.
    virtual void startLater();
    virtual void showWindow(bool show);
    /// Gives the dialog.
    const QObject* openJoinDialog(const JoinLink& link);
    /// For a guest's way into a meeting: after it he is refused.
    void limitGuest();
    virtual void onGuestRefused(const QString& status, const QString& text);
    /// It goes its own way, and never shows itself.
    void silenceLogin();

private:
    // The client's wiring.
    void connSlot();
    void connectRequests();
    void connectResults();
    void connectSession();
    void connectMeetings();
    void connectReminders();
    void connectDirectory();

    // Signing in.
    void onUserSignedIn();
    void onGuestSignedIn();
    void onUserRefused(const QString& status, const QString& text, const QString& type);
    void showMainFrame();
    void showNotice(const QString& text, bool takesKeys = false);
    void deepinQuitConfirm();

    // What is stored for the user.
    void openStores();

    // Links.
    bool hasToWait() const;
    void releaseWaitingLink();
    void openLinkForUser();
    void signInByLink(const JoinLink& link);
    void signInNow(const JoinLink& link, SignIn::Asker asker);
    void joinByLink(const JoinLink& link);
    bool isElsewhere(const JoinLink& link) const;
    void offerVisit(const JoinLink& link);
    void useJoinLink(const JoinLink& link);
    /// What the last link set for its own meeting.
    void forgetJoinLink();

    // Joining.
    void onMeetingReady();
    void onNoMeetingReady();
    void joinAsGuest(const QString& passcode);
    void onJoinBegins(const WqConference& conference);

    // Extending.
    void offerExtensionAgain();
    void onRequestRefused(const QString& command, const QString& type);

    WqMsgBox* ask(const QString& title, const QString& text, const std::function<void(int answer)>& onAnswer);

    std::unique_ptr<WqAppContext> pContext;
    QThread* pBusinessThread;
    std::unique_ptr<WqQorUIInterface> pQorUIInterface;
    std::unique_ptr<WqDbusSendThread> pCommands;
    std::unique_ptr<LoginMainWgt_dtk> pLoginFrame;
    LoginMainWgt* pLoginWgt = nullptr;            ///< In the login frame.
    std::unique_ptr<MainPanelWgt_dtk> pMainFrame; ///< Since the first sign-in.
    MainPanelWgt* pMainPanel = nullptr;           ///< In the main frame.
    QPointer<SettingWgt> pSettingWgt;             ///< While it is open.
    QPointer<AboutWgt> pAboutWgt;                 ///< While it is open.
    std::unique_ptr<WqSystemTrayIcon> pTrayIcon;
    std::unique_ptr<WqWhiteBoardQor> pWhiteBoard;
    ConfUIManager* pConfUIManager = nullptr;
    UpgradeCtrl* pUpgradeCtrl = nullptr;
    WqConfigMgr configMgr;

    // The reminders, while they are open.
    QPointer<WqMsgBox> pAboutToEndMsgBox;
    QPointer<ConferenceExtendWgt> pConfExtendWgt;
    QPointer<ConferenceConflictWgt> pConfConflictWgt;
    QPointer<ConferenceSignInWgt> pConfSignInWgt;

    /// It runs as soon as it signs in with the stored token, if it can.
    enum class Stage { Starting, Running, Ending } m_stage = Stage::Starting;
    QPointer<WqMsgBox> m_notice;           ///< The last one of what went wrong.
    QPointer<WqMsgBox> m_signInQuestion;   ///< While the user is asked whether a web page may sign him in.
    QPointer<WqMsgBox> m_visitQuestion;    ///< While the user is asked whether to go to another server.
    QTimer m_guestLimit;                   ///< Runs from a guest's sign-in until he can join.
    const QObject* m_linkDialog = nullptr; ///< The join dialog of the last link, while there is one.
    QString m_linkForUser;                 ///< Its dialog was closed, maybe to sign in first: then it opens once more.
    bool m_isMutedByLink = false;          ///< A guest was. Whoever signs in next joins as his settings say.
    QString m_storeFolder;                 ///< Where the open stores lie.
};
