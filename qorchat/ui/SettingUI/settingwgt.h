#pragma once

#include "common/wqconfigmgr.h"
#include "common/wqwhitelabelconfig.h"
#include "ui/CustomUI/movewidget.h"

#include <functional>
#include <memory>
#include <QFutureWatcher>
#include <QKeySequence>
#include <QPointer>

class Diagnosis;
class QKeySequenceEdit;
class QNetworkReply;
class SettingWorkflow;

namespace Ui {
class SettingWgt;
}

/// The settings window. Its menu offers what the user at hand may change. Every choice takes effect at once, but for
/// the language and the service, which ask for a restart.
class SettingWgt : public MoveWidget
{
    Q_OBJECT

public:
    explicit SettingWgt(QWidget* parent = nullptr);
    ~SettingWgt() override;

    /// 1 general, 2 equipment, 3 recording, 4 shortcuts, 5 service, 6 proxy, 7 help, 8 about. Instead of one that the
    /// menu lacks, the first page is shown.
    void jumpPage(int page);

    // Not used by the client itself.
    /// Asks this address whether the private server in the field works, and offers to restart with it.
    void checkServer(const QString& url);

signals:
    void sig_aboutToClose();

protected:
    bool eventFilter(QObject* object, QEvent* event) override;
    void showEvent(QShowEvent* event) override;
    void closeEvent(QCloseEvent* event) override;

private slots:
    void slot_changeCurItem(const QString& id);
    void slot_showItemMenu(const QString& id);

    // The form connects the slots that are named after a control and its signal.
    void on_multiLanguageCbb_currentIndexChanged(int index);
    void on_autoRunCheckBox_clicked(bool checked);
    void on_newMsgMuteCheckBox_clicked(bool checked);
    void on_newCallMuteCheckBox_clicked(bool checked);

    void on_microphoneCbb_currentTextChanged(const QString& name);
    void on_microphoneTestBtn_clicked(bool checked);
    void on_microphonePlayBtn_clicked(bool checked);
    void slot_microphoneValueChanged(int value);
    void on_speakerCbb_currentTextChanged(const QString& name);
    void on_speakerTestBtn_clicked(bool checked);
    void slot_speakerValueChanged(int value);
    void slot_onMicSpkVolumeChange(int micVolume, int spkVolume);
    void on_cameraCbb_currentIndexChanged(int index);
    /// The button is hidden: it is checked while the preview runs, and the window presses it.
    void on_cameraPreviewBtn_clicked(bool checked);
    void on_enableAutoAdjustMicCbx_clicked(bool checked);
    void on_enableHDVideoCbx_clicked(bool checked);
    void on_confMuteMicCheckBox_clicked(bool checked);
    void on_confMuteCameraCheckBox_clicked(bool checked);
    void slot_switchModelCbb(int index);

    void on_scSendMsgCbb_currentIndexChanged(int index);
    void slot_jugeKeySequence(QKeySequence keys);
    void slot_onEncoderChange(int type);

    void slot_btnGroupChecked(int id);
    void on_serverOkBtn_clicked();
    void on_cancelBtn_2_clicked();
    void on_diagnoseBtn_clicked();

    void on_ipLet_textChanged(const QString&) { enableProxyTest(); }
    void on_portLet_textChanged(const QString&) { enableProxyTest(); }
    void on_testBtn_clicked();
    void on_okBtn_clicked();
    void on_cancelBtn_clicked();

    void slot_downloadProgress(qint64 bytesReceived, qint64 bytesTotal);
    void slot_onDownLoadFinished(bool ret, const QString& sName);
    void on_updateNowBtn_clicked();

private:
    void initWidget();
    void initMenu();
    void initService();
    void initDiagnosis();
    void initProxy();
    void initAbout();
    void initModelSwitch();
    void initConnections();
    /// Fills the controls from the stored settings.
    void initSetting();
    void initMicrophone();
    void initSpeaker();
    void initCamera();
    void initShortcuts();
    /// Only the devices of one type have encoders to choose from.
    void updateEncoder();

    /// What the focus and the keys mean to a field that records a shortcut.
    void followRecording(const QKeySequenceEdit* edit, const QEvent* event);

    /// Shows the chosen camera's picture if the page with it is in sight.
    void startPreview();
    void stopTests();

    void processServiceConfig();
    void showServiceOption(bool isPrivate);
    void on_checkUrl();
    void slot_onCheckServer(QNetworkReply* reply);
    void offerCheckedServer();
    QString serverUnderTest() const;
    /// Ends the one that runs, and empties the columns.
    void resetDiagnosis();
    void enableDiagnosis(bool enable);

    void processProxyConfig();
    void on_proxy_changed(int id);
    void enableProxyTest();
    void setProxyBusy(bool busy);
    void testProxy(const std::function<void()>& onPassed);
    void storeProxy();

    void ask(const QString& title, const QString& text, const std::function<void(bool yes)>& onAnswer);
    void offerRestart(const std::function<void()>& store);

    std::unique_ptr<Ui::SettingWgt> ui;
    SettingWorkflow* m_settingWorkflow;
    bool m_settingLoaded = false; ///< Until then a control that changes stores nothing.
    WqConfigMgr m_configMgr;
    WqWhiteLabelConfig m_whiteLabelConfig;
    bool m_hasDevices; ///< Whether the user at hand may choose them here.
    QFutureWatcher<int> m_serverOkWatcher;
    QString m_checkedServer;
    QPointer<Diagnosis> m_diagnosis;
};
