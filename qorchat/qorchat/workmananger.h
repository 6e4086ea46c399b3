#pragma once

#include "common/wqconfigmgr.h"
#include "common/wqconnectmanager.h"
#include "dataDef/wqconference.h"

#include <memory>
#include <QObject>
#include <QPointer>
#include <QStringList>
#include <QThread>

class JoinLink;
class LoginMainWgt;
class LoginMainWgt_dtk;
class MainPanelWgt;
class MainPanelWgt_dtk;
class MeetingFrontEnd;
class SettingWgt;
class WqAppContext;
class WqQorUIInterface;
class WqSystemTrayIcon;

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
    /// On the screen under the mouse.
    void showLogin();

    /// Makes the signed-in user's folders where they are missing.
    void createPath();
    /// A join link that waits for the sign-in under way; empty when there is none.
    QString getWebCommand() const { return webCommand; }

    // Tips outlive a restart: the next start shows them.
    static QStringList getAllTipInfo();
    static void appendTipInfo(const QString& type, const QString& title, const QString& text);
    void dealWithTipInfo();
    void loadServerJsonErrorCode();

public slots:
    // What became of requests.
    void slot_onCommonResult(const QString& status, const QString& msg);
    void slot_onCommonResultMsgbox(const QString& status, const QString& msg);

    // Signing in and out.
    void slot_onLogin(const QString& status, const QString& desc, const QString& type);
    void slot_onLogout(bool bPossitive, const QString& reason);
    void slot_onProvisioninfoOK();

    // The meeting engine.
    void slot_onSdkReady(int ret);
    void slot_onSdkInitFailed(int ret);
    void slot_restoreUICustomization();
    void slot_onCallEnd();

    // Windows.
    void slot_showSetting(int nPage);
    void slot_showLoadingIndicator();

    /// A link from a web page, which may come from anybody: it signs in, or joins a meeting.
    void slot_onJoinConfFromWeb(const QString& url);

    // The end. The first two ask the user while a meeting runs.
    void slot_aboutToQuit();
    void slot_checkConfRunning(g_checkConfRunnningType type);
    void slot_onCheckConfRunning(g_checkConfRunnningType type);

    void slot_checkUpdate(bool tipAfterCheck, bool manualTrigger);
    void slot_generateNewLog();

private:
    void connSlot();
    void connectRequests();
    void connectResults();
    void connectOwnSlots();
    void connectMeetings();

    std::unique_ptr<WqAppContext> pContext;
    std::unique_ptr<WqQorUIInterface> pQorUIInterface;
    QThread* pBusinessThread;
    std::unique_ptr<LoginMainWgt_dtk> pLoginFrame;
    LoginMainWgt* pLoginWgt = nullptr; ///< In the login frame.
    std::unique_ptr<MainPanelWgt_dtk> pMainFrame; ///< Since the first sign-in.
    MainPanelWgt* pMainPanel = nullptr; ///< In the main frame.
    QPointer<SettingWgt> pSettingWgt; ///< While it is open.
    std::unique_ptr<WqSystemTrayIcon> pTrayIcon;
    std::unique_ptr<MeetingFrontEnd> m_meetings;
    WqConfigMgr configMgr;
    QString webCommand;
};
