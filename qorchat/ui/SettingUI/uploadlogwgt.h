#pragma once

#include "ui/CustomUI/movewidget.h"

#include <memory>

namespace Ui {
class UploadLogWgt;
}

/// Sends the logs of the client and its libraries to the service: a dialog, or the help page of the settings.
class UploadLogWgt : public MoveWidget
{
    Q_OBJECT

public:
    explicit UploadLogWgt(QWidget* parent = nullptr);
    ~UploadLogWgt() override;

    /// As a page it also leads to the service's help.
    void showHelpCenter();

private slots:
    void on_uploadBtn_clicked();
    void on_helpCenterBtn_clicked();

private:
    void on_upload_finished(int result);

    std::unique_ptr<Ui::UploadLogWgt> ui;
};
