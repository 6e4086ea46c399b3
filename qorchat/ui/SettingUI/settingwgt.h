#pragma once

#include "common/wqconfigmgr.h"
#include "ui/CustomUI/movewidget.h"

#include <functional>
#include <memory>
#include <QFutureWatcher>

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

    /// 1 general, 2 equipment, 4 shortcuts, 5 service. Instead of one that the menu lacks, the first page is shown.
    void jumpPage(int page);

signals:
    void sig_aboutToClose();

protected:
    bool eventFilter(QObject* object, QEvent* event) override;
    void showEvent(QShowEvent* event) override;
    void closeEvent(QCloseEvent* event) override;

private slots:
    void slot_changeCurItem(const QString& id);
    void slot_jugeKeySequence();
    void on_serverOkBtn_clicked();
    void on_checkUrl();

private:
    void initMenu();
    void initGeneral();
    void initMicrophone();
    void initSpeaker();
    void initCamera();
    void initOptions();
    void initShortcuts();
    void initService();
    void processServiceConfig();
    void chooseLanguage(int index);
    /// Shows the chosen camera's picture while the page with it is in sight.
    void startPreview();
    void stopPreview();
    void stopTests();
    void ask(const QString& title, const QString& text, const std::function<void(bool yes)>& onAnswer);
    void offerRestart(const std::function<void()>& store);

    std::unique_ptr<Ui::SettingWgt> ui;
    SettingWorkflow* m_settingWorkflow;
    WqConfigMgr m_configMgr;
    bool m_hasDevices; ///< Whether the user at hand may choose them here.
    bool m_previewRuns = false;
    QFutureWatcher<int> m_serverOkWatcher;
    QString m_checkedServer;
};
