#pragma once

#include "ui/CustomUI/movewidget.h"

#include <memory>

class QPushButton;

namespace Ui {
class AboutWgt;
}

/// Tells the version, looks for a newer one, and leads to the service's terms and the licences of what the client uses.
class AboutWgt : public MoveWidget
{
    Q_OBJECT

public:
    explicit AboutWgt(QWidget* parent = nullptr);
    ~AboutWgt() override;

signals:
    void sig_aboutToClose();

protected:
    void closeEvent(QCloseEvent* event) override;

private:
    void initWidget();
    void initConnections();
    void initLink(QPushButton* button, QWidget* line, const QString& address, const QString& page);
    void on_checkUpdateBtn_clicked();
    /// Opens the address of the edition, or the page of that name that the service has.
    void on_companyLinkBtn_clicked(const QString& address, const QString& page);
    void on_licenseNoticeBtn_clicked();

    std::unique_ptr<Ui::AboutWgt> ui;
};
