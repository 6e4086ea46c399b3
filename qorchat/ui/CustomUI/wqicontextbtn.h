#pragma once

#include <QPushButton>

/// An icon above the button's tool tip, which is its caption.
class WqIconTextBtn : public QPushButton
{
    Q_OBJECT

public:
    explicit WqIconTextBtn(QWidget* parent = nullptr);

    QSize sizeHint() const override;
    QSize minimumSizeHint() const override { return sizeHint(); }

protected:
    void paintEvent(QPaintEvent* event) override;
};
