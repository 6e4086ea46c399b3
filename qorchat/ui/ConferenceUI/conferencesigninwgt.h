#pragma once

#include "ui/CustomUI/movewidget.h"

#include <memory>

namespace Ui {
class ConferenceSignInWgt;
}

/// Lets the user check in to the running conference. Whoever opens it closes it after the check-in.
class ConferenceSignInWgt : public MoveWidget
{
    Q_OBJECT

public:
    explicit ConferenceSignInWgt(QWidget* parent = nullptr);
    ~ConferenceSignInWgt() override;

    /// When the check-in began, and for how many seconds it is open. The service tells when it is over.
    void setSignInfo(qint64 t, int duration);

signals:
    void sig_checkIn(qint64 t);

private slots:
    void on_pushButton_clicked();

private:
    std::unique_ptr<Ui::ConferenceSignInWgt> ui;
    qint64 m_signTime = 0;
};
