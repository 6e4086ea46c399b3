#pragma once

#include "common/wqconfigmgr.h"
#include "logic/wqconfrecordctrl.h"
#include "ui/CustomUI/movewidget.h"

#include <memory>

struct TenantAnswer;

namespace Ui {
class JoinConferenceWgt;
}

/// Asks for a conference's number and joins it. A guest also gives his name, and is signed in where the conference
/// belongs. Show it through WqDialogManager::createDialog.
class JoinConferenceWgt : public MoveWidget
{
    Q_OBJECT

public:
    explicit JoinConferenceWgt(bool guest, QWidget* parent = nullptr);
    ~JoinConferenceWgt() override;

    void setConfNumber(const QString& number);
    void setConfNumberAndCannotEdit(const QString& number);
    /// Joins, as the button does.
    void on_okBtn_clicked();
    /// Joins as the guest whom a link names. Nobody is seen or heard before he has looked around.
    void joinUnseenAs(const QString& name);

signals:
    /// Closed, and nobody has tried to join.
    void sig_cancelJoinConf();

protected:
    void closeEvent(QCloseEvent* event) override;

private slots:
    void on_cameraCheckBox_clicked(bool checked);
    void on_microphoneCheckBox_clicked(bool checked);
    void slot_textChanged(const QString& text);

private:
    void initVariables();
    void initWidget();
    void initConnections();
    void showName(const QString& name);

    // The numbers joined last.
    void initHistory();
    void showHistory(const QList<WqConfRecordCtrl::ConfDialRecord>& records);
    void clearHistory();
    void offerNumbers(const QString& typed);

    void joinAsUser(const QString& number);
    void joinAsGuest(const QString& number, const QString& name);
    void onTenant(const TenantAnswer& answer);
    void finish(const QString& number);
    void setBusy(bool busy);

    std::unique_ptr<Ui::JoinConferenceWgt> ui;
    const bool m_isGuest;
    WqConfigMgr m_configMgr;
    bool m_isClickOk = false; ///< Closing cancels nothing.
    bool m_isBusy = false;    ///< Asks where the conference belongs.
};
