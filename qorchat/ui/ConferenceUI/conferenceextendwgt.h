#pragma once

#include "ui/CustomUI/movewidget.h"

#include <memory>

namespace Ui {
class ConferenceExtendWgt;
}

/// Asks by how much the running conference is extended.
class ConferenceExtendWgt : public MoveWidget
{
    Q_OBJECT

public:
    explicit ConferenceExtendWgt(QWidget* parent = nullptr);
    ~ConferenceExtendWgt() override;

signals:
    /// In minutes.
    void sig_extendConference(int duration);

private slots:
    void on_okBtn_clicked();
    void on_cancelBtn_clicked();

private:
    std::unique_ptr<Ui::ConferenceExtendWgt> ui;
};
