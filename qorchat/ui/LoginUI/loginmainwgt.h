#pragma once

#include "common/wqconfigmgr.h"
#include "ui/CustomUI/movewidget.h"

#include <functional>
#include <memory>
#include <QJsonArray>
#include <QTimer>

class WqTitleBar;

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
    enum Page : int { LaunchPage = 1, LoadingPage = 2, ModePage = 3, SelectPage = 4, PasswordPage = 5 };

    explicit LoginMainWgt(QWidget* parent = nullptr);
    ~LoginMainWgt() override;

    /// Takes a Page; any other number changes nothing. SelectPage leaves the waiting page for the one before it.
    void slot_jumpPage(int page);
    /// Reads the stored service and account, and signs in with the stored token if the user wants that.
    void processConfig();

    /// A guest's sign-in or conference came to nothing.
    void resetJoinBtn();
    /// A user's sign-in was refused.
    void clearPassword();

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
    bool eventFilter(QObject* watched, QEvent* event) override;
    void hideEvent(QHideEvent* event) override;

private slots:
    void slot_changeSkin();
    void slot_onSdkInitRet(int ret);
    void slot_checkUpdate();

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

private:
    struct TenantAnswer;
    struct SignOnAnswer;

    void initWidget();
    void initWidgetsStyle();
    void initConnections();
    void hideUnoffered();

    void showCenterPage(QWidget* page);
    void processAvator(const QString& account);
    void focusFirstField();

    void afterUpdateCheck();
    void openWaitingLink();
    void onSdkFailed(int ret);
    bool isSdkReady();

    /// Asks which tenants an account belongs to, and signs in or lets the user choose.
    void getTenantLoginServer(const QString& account);
    void onTenants(const TenantAnswer& answer);
    void showSelectEnterprise();
    void hideSelectEnterprise();
    void signInAt(const QJsonObject& tenant);
    void signInBySaml(const QString& token);
    void on_openUrl(const SignOnAnswer& answer);
    void openServicePage(const QString& name);

    /// Calls back unless the answer comes within the time, or the wait ends otherwise.
    void waitFor(int milliseconds, const std::function<void()>& onTimeout);
    void giveUpWaiting(const QString& reason);

    std::unique_ptr<Ui::LoginMainWgt> ui;
    QString m_clientServer;  ///< Where the single sign-on under way belongs.
    QJsonArray m_tenantList; ///< What the user chooses from; empty unless there are several.
    bool m_updateChecked = false;
    bool m_signOnBegun = false;
    WqConfigMgr m_configMgr;
    int m_sdkInitRet = -1; ///< 0 once the SDK has started.
    int m_lookUp = 0;      ///< Counts the look-ups: an answer to an older one is dropped.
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
    void slot_onOEMInfoChange();

    LoginMainWgt* m_centerWgt = nullptr;
    WqTitleBar* m_titleBar = nullptr;
};
