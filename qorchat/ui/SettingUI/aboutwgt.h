#pragma once

#include "ui/CustomUI/movewidget.h"

#include <memory>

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
    std::unique_ptr<Ui::AboutWgt> ui;
};
