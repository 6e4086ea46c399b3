/*
 * Paints a wheel of fading spokes and turns it with a timer. The wish to turn (m_animated) and the
 * visibility are kept apart, and updateTimer joins them whenever one of them changes. A second
 * timer and a signal of AppSignals both end in close(), which also deletes the widget, so whoever
 * keeps a pointer to it must expect it to go.
 */
#include "ui/CustomUI/wqprogressindicator.h"

#include "common/appsignals.h"
#include "ui/CustomUI/wqcustomstyle.h"

#include <QPainter>
#include <QTimer>
#include <QTimerEvent>

namespace {

const int SIZE = 80;
const int RADIUS = 12;
const int SPOKES = 12;
// A tick turns the wheel by one spoke, 30 degrees; at the default delay of 100 ms a full turn
// takes 1.2 seconds. SPOKES has to divide 360, or the spokes would be unevenly spaced.
const int STEP = 360 / SPOKES;
const int AUTO_HIDE_MS = 15'000;

} // namespace

WqProgressIndicator::WqProgressIndicator(QWidget* parent)
    : QWidget(parent)
    , m_autoHideTimer(new QTimer(this))
{
    setSizePolicy(QSizePolicy::Fixed, QSizePolicy::Fixed);
    setFocusPolicy(Qt::NoFocus);
    setFixedSize(SIZE, SIZE);
    setAttribute(Qt::WA_DeleteOnClose);
    setAttribute(Qt::WA_TranslucentBackground);
    setWindowFlags(Qt::FramelessWindowHint | Qt::WindowStaysOnTopHint | Qt::WindowDoesNotAcceptFocus);
    WqCustomStyle::cutCorners(this, RADIUS);
    m_autoHideTimer->setSingleShot(true);
    connect(m_autoHideTimer, &QTimer::timeout, this, &WqProgressIndicator::slot_autoHideTimeOut);
    connect(AppSignals::Instance(), &AppSignals::sig_hideLoadingIndicator, this,
            &WqProgressIndicator::slot_hideLoadingIndicator);
    // The widget isn't visible yet, so this only sets the flag; showEvent starts the timer.
    startAnimation();
    qDebug("WqProgressIndicator");
}

WqProgressIndicator::~WqProgressIndicator()
{
    qDebug("~WqProgressIndicator");
}

void WqProgressIndicator::startAnimation()
{
    m_angle = 0;
    m_animated = true;
    updateTimer();
}

void WqProgressIndicator::stopAnimation()
{
    m_animated = false;
    updateTimer();
    update();
}

// May be called at any time and repeatedly: it acts only if the timer's state differs from the
// wanted one. An id of -1 means that no timer runs.
void WqProgressIndicator::updateTimer()
{
    const bool runs = m_animated && isVisible();
    if (runs && m_timerId == -1) {
        m_timerId = startTimer(m_delay);
    } else if (!runs && m_timerId != -1) {
        killTimer(m_timerId);
        m_timerId = -1;
    }
}

void WqProgressIndicator::setAnimationDelay(int delay)
{
    m_delay = delay;
    // A running timer can't change its interval, so it is replaced. Otherwise the new delay counts
    // from the next start.
    if (m_timerId != -1) {
        killTimer(m_timerId);
        m_timerId = startTimer(delay);
    }
}

void WqProgressIndicator::setColor(const QColor& color)
{
    m_color = color;
    update();
}

void WqProgressIndicator::setDisplayWhenStop(bool display)
{
    m_displayWhenStopped = display;
    update();
}

void WqProgressIndicator::slot_autoHideTimeOut()
{
    qDebug("slot_autoHideTimeOut");
    close();
}

void WqProgressIndicator::slot_hideLoadingIndicator()
{
    qDebug("slot_hideLoadingIndicator");
    close();
}

void WqProgressIndicator::timerEvent(QTimerEvent* event)
{
    if (event->timerId() == m_timerId) {
        m_angle = (m_angle + STEP) % 360;
        update();
    }
    QWidget::timerEvent(event);
}

void WqProgressIndicator::showEvent(QShowEvent* event)
{
    // Each showing begins the countdown anew. Hiding doesn't stop it, so a hidden sign is closed
    // too.
    m_autoHideTimer->start(AUTO_HIDE_MS);
    updateTimer();
    QWidget::showEvent(event);
}

void WqProgressIndicator::hideEvent(QHideEvent* event)
{
    updateTimer();
    QWidget::hideEvent(event);
}

void WqProgressIndicator::paintEvent(QPaintEvent*)
{
    if (!m_displayWhenStopped && !m_animated) {
        return;
    }
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(Qt::NoPen);
    painter.setBrush(skinColor(&ColorStyle::palette_Light));
    painter.drawRoundedRect(rect(), RADIUS, RADIUS);

    painter.translate((width() - 1) / 2, (height() - 1) / 2);
    painter.rotate(m_angle);
    for (int spoke = 0; spoke < SPOKES; ++spoke) {
        QColor color = m_color;
        // From 1 for the first spoke down to 1/12 for the last.
        color.setAlphaF(1 - static_cast<qreal>(spoke) / SPOKES);
        painter.setBrush(color);
        painter.drawRoundedRect(-1, -14, 3, 9, 1, 1);
        // Backwards, so that the fainter spokes trail behind the clockwise turn.
        painter.rotate(-STEP);
    }
}
