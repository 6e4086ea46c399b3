#pragma once

#include "ui/CustomUI/movewidget.h"

#include <memory>

namespace Ui {
class PasswordInputWgt;
}

/// Asks for a conference's passcode.
class PasswordInputWgt : public MoveWidget
{
    Q_OBJECT

public:
    explicit PasswordInputWgt(QWidget* parent = nullptr);
    ~PasswordInputWgt() override;

signals:
    /// Once: 1 and the passcode, or 0 when the prompt was cancelled or closed.
    void sig_input_finished(int nBtnIndex, QString sText);

protected:
    void closeEvent(QCloseEvent* event) override;

private slots:
    void slot_itemBtn_clicked();

private:
    std::unique_ptr<Ui::PasswordInputWgt> ui;
    bool m_isAnswered = false;
};
