#pragma once

#include <QQuickWidget>

/// Shows a QML view as Qt's widget should with the software renderer: whole, and in its own size.
class WqQuickWgt : public QQuickWidget
{
    Q_OBJECT

public:
    explicit WqQuickWgt(QWidget* parent = nullptr);

    void setSourceUrl(const QUrl& url);

signals:
    /// The mouse, after the view has done what a click asks for.
    void sig_released();

protected:
    void mouseReleaseEvent(QMouseEvent* event) override;
    void timerEvent(QTimerEvent* event) override;
    void paintEvent(QPaintEvent* event) override;

private:
    QQuickItem* const m_veil;
    qreal m_scale;
};
