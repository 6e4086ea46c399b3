#pragma once

#include <QPushButton>

/// An icon above the button's tool tip, painted for dark ground.
class WqIconTextBtn : public QPushButton
{
    Q_OBJECT

public:
    explicit WqIconTextBtn(QWidget* parent = nullptr);

protected:
    void enterEvent(QEvent* event) override;
    void leaveEvent(QEvent* event) override;
    void paintEvent(QPaintEvent* event) override;

private slots:
    void slot_changeSkin();

private:
    bool m_hovered = false;
};
