/*
 * Paints over the video tiles and turns the mouse's doings into signals. The setters only store
 * what is to be seen and ask for a repaint; paintEvent() then draws the marks in the order of
 * their list and the recording badge on top. event() shows and hides the two buttons with the
 * pointer and reports presses, double clicks and moves, leaving their meaning to the receiver.
 */
#include "ui/MeetingUI/watermarkwgt.h"

#include "logic/wqconfctrl.h"
#include "sdkmanager.h"
#include "ui/CustomUI/wqcustomstyle.h"
#include "ui/MeetingUI/meetingparts.h"

#include <QBoxLayout>
#include <QMouseEvent>
#include <QPainter>

using namespace MeetingParts;

namespace {

constexpr int MARGIN = 10;
constexpr int CORNER = 5;

// The font has to be set before fontMetrics() is asked, or the text would be cut for another size.
// Line breaks become spaces, so that it stays on one line. Font and pen remain changed;
// paintEvent() restores them.
void drawBold(QPainter& painter, const WaterMarkInfo& mark, int pixels, const QColor& color)
{
    QFont font = painter.font();
    font.setPixelSize(pixels);
    font.setWeight(QFont::DemiBold);
    painter.setFont(font);
    painter.setPen(color);
    painter.drawText(mark.rect, Qt::AlignCenter,
                     painter.fontMetrics().elidedText(mark.text.simplified(), Qt::ElideRight, mark.rect.width()));
}

} // namespace

WaterMarkWgt::WaterMarkWgt(QWidget* parent)
    : QWidget(parent)
    , m_information(iconButton("infoBtn", "icon_meeting_info", tr("Conference information")))
    , m_fullScreen(iconButton("fullScreenBtn", "icon_meeting_maximize"))
    , m_penColor(WqCustomStyle::instance()->getAccentColor())
{
    // Without tracking, moves would arrive only while a button is held, and sig_mouseMove would
    // miss a pointer that just passes over.
    setMouseTracking(true);
    auto* layout = new QHBoxLayout(this);
    layout->setContentsMargins(MARGIN, MARGIN, MARGIN, MARGIN);
    layout->addStretch(); // A tile has its person's role in the left corner.
    for (QPushButton* button : {m_information, m_fullScreen}) {
        layout->addWidget(button, 0, Qt::AlignTop);
        button->setFocusPolicy(Qt::NoFocus); // It comes and goes with the mouse.
        button->hide();
    }
    // Also gives the button its first explanation, which its construction above leaves out.
    setIsFullScreen(false);

    connect(m_fullScreen, &QPushButton::clicked, this, &WaterMarkWgt::sig_mouseDoubleClick);
    // The point is in this widget's coordinates, so a receiver elsewhere has to map it.
    connect(m_information, &QPushButton::clicked, this,
            [this] { emit WqConfCtrl::Instance()->sig_showOngoingConfInfo(m_information->geometry().center(), {}); });
}

void WaterMarkWgt::setWaterMarkInfo(const QList<WaterMarkInfo>& marks)
{
    // The order of the marks counts in this comparison too. An equal list costs no repaint.
    if (marks != m_marks) {
        m_marks = marks;
        update();
    }
}

void WaterMarkWgt::setPenColor(const QColor& color)
{
    m_penColor = color;
    update();
}

void WaterMarkWgt::setBrushColor(const QColor& color)
{
    m_brushColor = color;
    update();
}

void WaterMarkWgt::showRecordStatus(bool isRecording)
{
    if (std::exchange(m_isRecording, isRecording) != isRecording) {
        update();
    }
}

void WaterMarkWgt::setIsFullScreen(bool isFullScreen)
{
    m_fullScreen->setIcon(meetingIcon(isFullScreen ? "icon_meeting_minimize" : "icon_meeting_maximize"));
    explain(m_fullScreen, isFullScreen ? tr("Exit full screen") : tr("Full screen"));
}

// Takes these events before QWidget hands them to its own handlers, so a mousePressEvent()
// override would not be called. Returning true ends them here, also for buttons that cause no
// signal. Before a double click Qt delivers a normal press, so sig_mousePressLeft comes ahead of
// sig_mouseDoubleClick.
bool WaterMarkWgt::event(QEvent* event)
{
    // Valid for mouse events alone; call it just in their cases.
    const auto button = [event] { return static_cast<QMouseEvent*>(event)->button(); };
    switch (event->type()) {
    case QEvent::Enter:
        // Asked anew each time the pointer enters, so a changed setting counts from the next time
        // on.
        m_information->setVisible(QORCLOUD::SDKManager::getInstance()->getUICustomization(QORCLOUD::MEETING_PANEL));
        m_fullScreen->show();
        return true;
    case QEvent::Leave:
        m_information->hide();
        m_fullScreen->hide();
        return true;
    case QEvent::MouseMove:
        emit sig_mouseMove();
        return true;
    case QEvent::MouseButtonPress:
        if (button() == Qt::LeftButton) {
            emit sig_mousePressLeft();
        } else if (button() == Qt::RightButton) {
            emit sig_mousePressRight();
        }
        return true;
    case QEvent::MouseButtonDblClick:
        if (button() == Qt::LeftButton) {
            emit sig_mouseDoubleClick();
        }
        return true;
    default:
        return QWidget::event(event);
    }
}

void WaterMarkWgt::paintEvent(QPaintEvent*)
{
    QPainter painter(this);
    painter.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    for (const WaterMarkInfo& mark : qAsConst(m_marks)) {
        // Each mark changes pen, brush or font; restoring keeps that from the next one and from
        // the badge, which measures its text with the painter's own font.
        painter.save();
        paintMark(painter, mark);
        painter.restore();
    }
    if (m_isRecording) {
        paintRecordBadge(painter);
    }
}

void WaterMarkWgt::paintMark(QPainter& painter, const WaterMarkInfo& mark) const
{
    // Half of the frame's 3 pixel pen, which is drawn centred on its path. For a rectangle 100
    // wide the path is 97 wide, and the line's outer edge meets the rectangle's.
    const QRectF inner = QRectF(mark.rect).adjusted(1.5, 1.5, -1.5, -1.5);
    if (mark.type == WaterMarkInfo::FrameMark && !mark.rect.isNull()) {
        painter.setPen(QPen(m_penColor, 3));
        painter.setBrush(m_brushColor);
        painter.drawRoundedRect(inner, CORNER, CORNER);
    } else if (mark.type == WaterMarkInfo::LabelMark) {
        painter.setPen(Qt::NoPen);
        painter.setBrush(skinColor(&ColorStyle::delegateColor_selected));
        painter.drawRoundedRect(inner, CORNER, CORNER);
        drawBold(painter, mark, 18, skinColor(&ColorStyle::palette_Text));
    } else if (mark.type == WaterMarkInfo::PictureMark) {
        // The picture is stretched to the rectangle whatever its proportions. A path that can't be
        // loaded gives a null pixmap, and nothing is drawn.
        painter.drawPixmap(mark.rect, QPixmap(mark.text));
    } else if (mark.type == WaterMarkInfo::TextMark) {
        drawBold(painter, mark, 100, QColor(0, 0, 0, 50));
    }
}

void WaterMarkWgt::paintRecordBadge(QPainter& painter) const
{
    const QString text = QObject::tr("Recording...");
    // 45 is the 34 in front of the text and 11 behind it. The icon takes 12 to 28 of those 34,
    // which leaves a gap of 6.
    const int length = painter.fontMetrics().horizontalAdvance(text) + 45;
    const QRect badge((width() - length) / 2, MARGIN, length, m_information->height());
    painter.setPen(Qt::NoPen);
    painter.setBrush(QColor(0, 0, 0, 180));
    painter.drawRoundedRect(badge, 8, 8);
    meetingIcon("icon_cloudvideo").paint(&painter, badge.left() + 12, badge.top() + 10, 16, 16);
    painter.setPen(Qt::white);
    painter.drawText(badge.adjusted(34, 0, 0, 0), Qt::AlignLeft | Qt::AlignVCenter, text);
}
