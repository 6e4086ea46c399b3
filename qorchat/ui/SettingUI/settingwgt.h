#pragma once

#include "common/wqconfigmgr.h"
#include "common/wqwhitelabelconfig.h"
#include "ui/CustomUI/movewidget.h"

#include <QFutureWatcher>
#include <QKeySequence>

#include <functional>
#include <memory>

class SettingWorkflow;

namespace Ui {
class SettingWgt;
}

/// The settings window. Its menu offers what the user at hand may change; each choice takes effect at once, except
/// those that ask for a restart.
class SettingWgt : public MoveWidget
{
    Q_OBJECT

public:
    explicit SettingWgt(QWidget* parent = nullptr);
    ~SettingWgt() override;

    /// 1 general, 2 equipment, 4 shortcuts, 5 service. One that the menu lacks changes nothing.
    void jumpPage(int page);

signals:
    void sig_aboutToClose();

protected:
    void resizeEvent(QResizeEvent* event) override;
    void closeEvent(QCloseEvent* event) override;

private:
    std::unique_ptr<Ui::SettingWgt> ui;
    SettingWorkflow* m_settingWorkflow = nullptr;
    WqConfigMgr m_configMgr;
    WqWhiteLabelConfig m_whiteLabelConfig;
};
