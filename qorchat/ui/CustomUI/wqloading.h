#pragma once

#include "ui/CustomUI/movewidget.h"

namespace Ui {
class WqLoading;
}

/// The progress of a download or another long task, with a banner and a tip. Nothing in the client opens it.
class WqLoading : public MoveWidget
{
    Q_OBJECT

public:
    explicit WqLoading(QWidget* parent = nullptr);
    ~WqLoading() override;

    void setBanner(const QPixmap& banner);
    void setTipText(const QString& text);
    void hideProgress();

public slots:
    void slot_setProgress(qlonglong bytesRead, qlonglong totalBytes);

private:
    std::unique_ptr<Ui::WqLoading> ui;
};
