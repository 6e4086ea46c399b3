#pragma once

#include <QPushButton>

/// An icon above the button's tool tip, which is its caption.
class WqIconTextBtn : public QPushButton
{
    Q_OBJECT

public:
    explicit WqIconTextBtn(QWidget* parent = nullptr);

    QSize sizeHint() const override;
    /// Where room is short, the captions are still whole.
    QSize minimumSizeHint() const override;

protected:
    void paintEvent(QPaintEvent* event) override;
};
