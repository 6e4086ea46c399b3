#pragma once

#include "common/wqconfigmgr.h"
#include "ui/CustomUI/movewidget.h"

#include <functional>
#include <memory>
#include <QDeadlineTimer>
#include <QJsonArray>
#include <QTimer>

class WqTitleBar;
struct TenantAnswer;

namespace Ui {
class LoginMainWgt;
}

/// The login window's content: the launch page, the choice between joining and signing in, the sign-in pages, and a
/// page that waits. It starts every kind of sign-in; what became of one is told to it through the operations below. No
/// page waits for ever: whoever doesn't answer in time has failed.
class LoginMainWgt : public QWidget
{
    Q_OBJECT

public:
    /// SelectPage leaves a waiting page for the one that was there before it.
    enum Page : int { LaunchPage = 1, LoadingPage = 2, ModePage = 3, SelectPage = 4, PasswordPage = 5 };

    explicit LoginMainWgt(QWidget* parent = nullptr);
    ~LoginMainWgt() override;

    /// Takes a Page; any other number shows nothing new.
    void slot_jumpPage(int page);
    /// Reads the stored service and account, and signs in with the stored token if the user wants that.
    void processConfig();
    /// The client couldn't start, so nothing works but a new start. Does nothing unless that is so.
    void offerRestart();

    /// A guest's sign-in or conference came to nothing.
    void resetJoinBtn();
    /// A user's sign-in was refused.
    void clearPassword();

    /// The name that the last sign-in was made with.
    QString getAccount() const;
    QString getPassword() const;

    /// Whether this window has sent the user to sign in with the browser, and nobody has asked since.
    bool takeSignOnBegun();

signals:
    /// A guest's sign-in has begun: the join dialog closes.
    void sig_closeDialog();

public slots:
    void slot_showRedDot();

protected:
    void keyPressEvent(QKeyEvent* event) override;
    void hideEvent(QHideEvent* event) override;
    bool eventFilter(QObject* watched, QEvent* event) override;

private slots:
    void slot_changeSkin();
    void slot_onSdkInitRet(int ret);

    // Named after the form's controls.
    void on_settingBtn_clicked();
    void on_gotoJoinConfBtn_clicked();
    void on_gotoLoginBtn_clicked();
    void on_SSOBtn_clicked();
    void on_backBtn_2_clicked();
    void on_nextBtn_clicked();
    void on_loginBtn_clicked();
    void on_accountLineEdit_textChanged(const QString& text);
    void on_remberPwdCheckBox_clicked(bool checked);
    void on_autoLoginCheckBox_toggled(bool checked);
    void on_forgetPasswordBtn_clicked();
    void on_registerBtn_clicked();

private:
    struct SignOnAnswer;
    enum LoginType { ByPassword = 0, BySignOn = 1 };

    void initWidget();
    void initConnections();
    void hideUnoffered();

    // Pages.
    void showCenterPage(QWidget* page);
    void processAvator(const QString& account);
    void focusFirstField();

    // Starting.
    void slot_checkUpdate();
    void afterUpdateCheck();
    bool isSdkReady();

    // Signing in.
    /// Asks where the account belongs, and signs in there or lets the user choose.
    void getTenantLoginServer(const QString& account);
    QString rememberedPassword() const;
    void followAccount(const QString& account);
    void onTenants(const TenantAnswer& answer);
    void showSelectEnterprise();
    void hideSelectEnterprise();
    void showChoice(bool chooses);
    void signInAt(const QJsonObject& tenant);
    void signInWithToken(const QString& token);
    void on_openUrl(const SignOnAnswer& answer);
    /// The user does something else: no answer to a look-up counts any more, and no sign-in from the browser.
    void leaveSignOn();
    void signInBySaml(const QString& token);

    /// Ends with the next page, or with this.
    void waitAtMost(int seconds, const std::function<void()>& onTimeout);
    /// Back to where the user was, with the reason.
    void giveUp(const QString& reason);
    /// The answer is that of WqDialogManager::sig_onMsgBoxResult.
    void ask(const QString& text, const QString& no, const QString& yes,
             const std::function<void(int answer)>& onAnswer);

    std::unique_ptr<Ui::LoginMainWgt> ui;
    QString m_clientServer;  ///< Where the single sign-on under way belongs.
    QJsonArray m_tenantList; ///< What the user chooses from: empty unless there are several.
    LoginType m_loginType = ByPassword;
    bool m_updateChecked = false;
    WqConfigMgr m_configMgr;
    int m_sdkInitRet = -1;   ///< 0 once the SDK has started.
    QDeadlineTimer m_signOn; ///< Runs while the browser may come back with the sign-in that the user began there.
    int m_lookUp = 0;        ///< The current one; answers to others come too late.
    QTimer m_limit;
    std::function<void()> m_onTimeout;
};

/// The login window. Closing it ends the program.
class LoginMainWgt_dtk : public MoveWidget
{
    Q_OBJECT

public:
    explicit LoginMainWgt_dtk(QWidget* parent = nullptr);

    LoginMainWgt* getCenterWgt() const { return m_centerWgt; }

protected:
    void closeEvent(QCloseEvent* event) override;

private:
    void addContent(QWidget* content);

    LoginMainWgt* m_centerWgt;
    WqTitleBar* m_titleBar;
};
