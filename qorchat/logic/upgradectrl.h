#pragma once

#include "common/appsignals.h"

#include <QPointer>

class UpgradeDlg;

/// Asks whether there is a newer version of the client, offers it, has its package fetched, and hands that to the
/// desktop. For the GUI thread.
class UpgradeCtrl : public QObject
{
    Q_OBJECT

public:
    explicit UpgradeCtrl(QObject* parent = nullptr);
    ~UpgradeCtrl() override;

    /// Takes the dialog for the next check. One that is at work or can't be declined stays, and no check follows.
    void setUpgradeDlg(UpgradeDlg* dialog);
    /// With tipAfterCheck the user also hears that there is nothing new, or no answer.
    void checkForUpdates(bool tipAfterCheck, bool manualTrigger);
    /// Whether the user has asked not to hear of this version.
    bool skipVersion(const QString& version) const;
    /// The service wants this version used no longer.
    bool isVersionRefused() const;

signals:
    void sig_quit();

public slots:
    void slot_onGetUpdateInfo(const QString& updateNecessity, bool pkgExist, const QString& latestVersion);
    void slot_onGetUpdateMode(const WqUpdateInfo& wqUpdateInfo);
    void slot_showInstallDlg();
    void slot_downloadProgress(const QString& msgId, qint64 bytesSend, qint64 bytesTotal);
    void slot_skipUpgrade();
    void slot_cancelUpdate();

private slots:
    void slot_upgrade();
    void slot_install(g_checkConfRunnningType type);
    void slot_dlgClose();

private:
    enum class Stage { Offer, Fetching, Ready, Installing };

    bool isHeld() const;
    void letLoginGoOn();
    void onCheckFailed();
    void offer(bool pkgExist);
    void showIncompatible();
    void showDialog(const QString& title);
    /// The dialog's first state, under this title.
    void backToOffer(const QString& title);
    void onSubmit();
    void showDownloadDlg();
    void onDownloadError(const QString& msgId, const QString& type, const QString& reason);
    void becomeReady();
    void openExternalProgram(const QString& path);
    void openJumpAppStore(const QString& address);
    void askToExit();

    QPointer<UpgradeDlg> m_dialog;
    Stage m_stage = Stage::Offer;
    QString m_requestId; ///< While a package is awaited.
    QString m_necessity;
    QString m_latestVersion;
    bool m_tipAfterCheck = false;
    bool m_manualTrigger = false;
    bool m_loginWaits = false; ///< Until it hears sig_noUpdateOrSkipUpdate().
};
