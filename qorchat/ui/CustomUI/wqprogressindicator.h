#pragma once

#include <QColor>
#include <QWidget>

class QTimer;

/// The busy sign. It closes and deletes itself when the hub says so, or after 15 seconds.
class WqProgressIndicator : public QWidget
{
    Q_OBJECT

public:
    explicit WqProgressIndicator(QWidget* parent = nullptr);
    ~WqProgressIndicator() override;

    /// It turns only while it is seen.
    void startAnimation();

    // Not used by the client itself.
    void stopAnimation();
    bool isAnimated() const { return m_animated; }
    int animationDelay() const { return m_delay; }
    void setAnimationDelay(int delay);
    void setColor(const QColor& color);
    QColor getColor() const { return m_color; }
    void setDisplayWhenStop(bool display);
    bool isDisplayWhenStop() const { return m_displayWhenStopped; }

public slots:
    void slot_autoHideTimeOut();
    void slot_hideLoadingIndicator();

protected:
    void timerEvent(QTimerEvent* event) override;
    void paintEvent(QPaintEvent* event) override;
    void showEvent(QShowEvent* event) override;
    void hideEvent(QHideEvent* event) override;

private:
    void updateTimer();

    int m_angle = 0;
    int m_timerId = -1;
    int m_delay = 100;
    bool m_animated = false;
    bool m_displayWhenStopped = false;
    QColor m_color = Qt::black;
    QTimer* m_autoHideTimer;
};
