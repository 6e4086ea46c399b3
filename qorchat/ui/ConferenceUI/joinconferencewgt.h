#pragma once

#include "common/wqconfigmgr.h"
#include "ui/CustomUI/movewidget.h"

#include <memory>

namespace Ui {
class JoinConferenceWgt;
}

/// Asks for a conference's number and joins it. A guest also gives his name, and is signed in at the conference's
/// tenant. Show it through WqDialogManager::createDialog.
class JoinConferenceWgt : public MoveWidget
{
    Q_OBJECT

public:
    explicit JoinConferenceWgt(bool guest, QWidget* parent = nullptr);
    ~JoinConferenceWgt() override;

    void setConfNumber(const QString& number);
    void setConfNumberAndCannotEdit(const QString& number);

signals:
    /// Closed before anybody joined.
    void sig_cancelJoinConf();

public slots:
    void on_okBtn_clicked();

protected:
    void closeEvent(QCloseEvent* event) override;

private slots:
    void on_cancelBtn_clicked();
    void on_cameraCheckBox_clicked(bool checked);
    void on_microphoneCheckBox_clicked(bool checked);
    void slot_textChanged(const QString& text);

private:
    struct TenantAnswer;

    void initVariables();
    void initWidget();
    void initWidgetsStyle();
    void initConnections();

    void joinAsUser(const QString& number);
    void joinAsGuest(const QString& number);
    void onTenant(const TenantAnswer& answer);
    void joinAtTenant(const TenantAnswer& answer);
    void finish();
    void setBusy(bool busy);

    std::unique_ptr<Ui::JoinConferenceWgt> ui;
    const bool m_isGuest;
    WqConfigMgr m_configMgr;
    bool m_isClickOk = false;
};
