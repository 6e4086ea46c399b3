#pragma once

#include "ui/CustomUI/movewidget.h"

#include <memory>

namespace Ui {
class UpgradeDlg;
}

/// What the upgrade controller shows of a new version. It decides nothing, and never closes by itself.
class UpgradeDlg : public MoveWidget
{
    Q_OBJECT

public:
    enum upgrade_page { MessagePage, DownloadPage };

    explicit UpgradeDlg(const QString& content, QWidget* parent = nullptr);
    ~UpgradeDlg() override;

    void setLogo(const QPixmap& logo);
    /// The client's own logo stands in for a file that isn't there.
    void setLogo(const QString& path);
    void setMsgTitle(const QString& title);
    QString getMsgTitle() const;
    void setMsgContent(const QString& content);
    void setOkBtnText(const QString& text);
    void setCancelBtnVisible(bool visible);
    void setSkpiBtnVisible(bool visible);
    void setDownloadRate(int percent);
    void setCurrentPage(const upgrade_page& page);
    upgrade_page getCurrentPage() const;

signals:
    void sig_submit();
    void sig_loadFinish();
    /// Every attempt to close it. With "skip" it comes before sig_skipUpgrade().
    void sig_dlgClose();
    void sig_skipUpgrade();

protected:
    void showEvent(QShowEvent* event) override;
    void closeEvent(QCloseEvent* event) override;

private:
    void initUI(const QString& content);
    void initConn();

    std::unique_ptr<Ui::UpgradeDlg> ui;
};
