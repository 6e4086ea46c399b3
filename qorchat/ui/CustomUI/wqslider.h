#pragma once

#include <QSlider>

/// A slider that jumps to where it is clicked.
class WqSlider : public QSlider
{
    Q_OBJECT

public:
    explicit WqSlider(QWidget* parent = nullptr);

protected:
    void mousePressEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;

private:
    void setValueFrom(const QMouseEvent* event);
};
