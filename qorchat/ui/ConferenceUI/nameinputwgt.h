#pragma once

#include "ui/CustomUI/movewidget.h"

class QLineEdit;

/// Asks for the name under which a guest is seen in a conference, and keeps it for the next time. Nothing in the client
/// opens it.
class NameInputWgt : public MoveWidget
{
    Q_OBJECT

public:
    explicit NameInputWgt(QWidget* parent = nullptr);

signals:
    /// Once: 1 and the name, or 0 when the prompt was cancelled or closed.
    void sig_input_finished(int nBtnIndex, QString sText);

protected:
    void closeEvent(QCloseEvent* event) override;

private:
    void accept();

    QLineEdit* const m_name;
    bool m_isAnswered = false;
};
