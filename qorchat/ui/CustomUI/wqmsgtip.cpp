/*
 * Shows short texts in turn in one small window. The head of m_waiting is the text on screen:
 * addMsgTip appends and shows the head, and the timer drops it and goes on to the next, or closes
 * the window when none is left. A direct showTip bypasses the list.
 */
#include "ui/CustomUI/wqmsgtip.h"

#include "common/wqsysteminfo.h"
#include "ui/CustomUI/wqcustomstyle.h"

#include <QDebug>
#include <QGuiApplication>
#include <QLabel>
#include <QScreen>
#include <QTimer>

namespace {

const int SHOWN_MS = 2000;
const int MAX_WAITING = 5;
const int MARGIN = 40;
const int CORNER = 6;

} // namespace

WqMsgTip* WqMsgTip::instance()
{
    static auto* tip = new WqMsgTip;
    return tip;
}

WqMsgTip::WqMsgTip(QWidget* parent)
    : QWidget(parent)
    , m_label(new QLabel(this))
    , m_timer(new QTimer(this))
{
    initWidgets();
    initWidgetsStyle();
    initConnect();
}

void WqMsgTip::initWidgets()
{
    setWindowFlags(Qt::ToolTip | Qt::FramelessWindowHint | Qt::WindowStaysOnTopHint | Qt::WindowTransparentForInput);
    setAttribute(Qt::WA_TranslucentBackground);
    setAttribute(Qt::WA_ShowWithoutActivating);
    setAttribute(Qt::WA_MacAlwaysShowToolWindow);
    setFocusPolicy(Qt::NoFocus);
    m_label->setAlignment(Qt::AlignCenter);
    m_label->setWordWrap(true);
    m_label->setMargin(MARGIN / 5);
    m_label->setTextFormat(Qt::PlainText);
    m_label->setObjectName("MsgTipLbl");
    m_timer->setInterval(SHOWN_MS);
}

void WqMsgTip::initWidgetsStyle()
{
    setStyleSheet("border:none;border-radius: 6px;color:#FFFFFF;background-color:#5F5F5F;");
}

void WqMsgTip::initConnect()
{
    connect(m_timer, SIGNAL(timeout()), this, SLOT(slot_onTimeOut()));
}

void WqMsgTip::addMsgTip(const QString& text, int)
{
    if (text.isEmpty()) {
        return;
    }
    m_waiting << text;
    // The text on screen counts as well: with A to E in the list, F pushes out A, and B is shown
    // at once.
    if (m_waiting.size() > MAX_WAITING) {
        m_waiting.removeFirst();
    }
    // This also starts the two seconds again: if B comes 1.5 seconds after A, A stays for 3.5 in
    // all.
    showTip(m_waiting.first());
}

void WqMsgTip::showTip(const QString& text)
{
    m_label->setText(text);
    m_label->adjustSize();
    const QFontMetrics metrics = m_label->fontMetrics();
    // The first line fits into MARGIN, and a line break adds one line: at a height of 16, "a" gets
    // 40 and "a\nb" 56.
    QSize size(metrics.horizontalAdvance(text) + MARGIN, metrics.height() * text.count('\n') + MARGIN);
    // What is wider than half the screen is wrapped.
    const int widest = QGuiApplication::primaryScreen()->availableSize().width() / 2;
    if (size.width() > widest) {
        const QRect wrapped = metrics.boundingRect(0, 0, widest - MARGIN, 0, Qt::TextWordWrap | Qt::AlignCenter, text);
        // Of these 20 pixels the label's own margin takes 8 above and 8 below.
        size = QSize(widest, wrapped.height() + MARGIN / 2);
    }
    m_label->setFixedSize(size);
    setFixedSize(size);
    WqCustomStyle::cutCorners(this, CORNER);
    move(WqSystemInfo::Instance()->getGlobalTipPos(size));
    show();
    m_timer->start();
    qDebug() << "Show_Tip =" << text;
}

bool WqMsgTip::getTimerIsActive() const
{
    return m_timer->isActive();
}

void WqMsgTip::slot_onTimeOut()
{
    // Unlike removeFirst, mid may be called on an empty list.
    m_waiting = m_waiting.mid(1); // Empty already after a text that was shown out of turn.
    if (!m_waiting.isEmpty()) {
        showTip(m_waiting.first());
    } else {
        m_timer->stop();
        close();
    }
}
