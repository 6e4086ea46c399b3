#pragma once

#include <QWidget>

/// A rounded panel in a colour of the skin.
class WqBackgroundWgt : public QWidget
{
    Q_OBJECT

public:
    explicit WqBackgroundWgt(QWidget* parent = nullptr);

    /// 1 is the alternate colour, anything else the base.
    void setBackgroundStyle(int style) { m_backgroundStyle = style; }
    void setRadius(int radius) { m_radius = radius; }

protected:
    void paintEvent(QPaintEvent* event) override;

private:
    int m_backgroundStyle = 0;
    int m_radius = 18;
};
