/*
 * Lends a native window to a video engine and paints what surrounds it. winId hands out the handle
 * of the inner video area, and the play and stop slots compare theirs with it, so that a tile
 * ignores what is meant for another. Playing stops Qt's updates in that area, and slot_onBtnClose
 * allows them again. setVideoScale stores the video's shape, from which changeWinSize works out
 * four bars that keep the video centred.
 */
#include "ui/MeetingUI/confpreviewwgt.h"

#include "ui/MeetingUI/meetingparts.h"

#include <QDebug>
#include <QEvent>
#include <QGridLayout>
#include <QLabel>
#include <QPainter>

using namespace MeetingParts;

namespace {

constexpr int TITLE_HEIGHT = 30;
constexpr int LONGEST_TITLE = 10;

} // namespace

ConfPreviewWgt::ConfPreviewWgt(QWidget* parent)
    : QWidget(parent)
    , m_region(named<QWidget>("widget_3"))
    , m_videoArea(named<QWidget>("widgetVideoArea"))
    , m_titleBar(named<QWidget>("widgetTitle"))
    , m_title(label("label", "videoTitle"))
    , m_close(iconButton("btnWinClose", "icon_conf_stop", tr("Close")))
    , m_bars{named<QWidget>("widget_video_1"), named<QWidget>("widget_video_2"), named<QWidget>("widget_video_3"),
             named<QWidget>("widget_video_4")}
{
    setObjectName("ConfPreviewWgt");
    setWindowTitle("VPrevWindow");
    resize(400, 300);
    auto* region = new QGridLayout(m_region);
    region->setContentsMargins({});
    region->setSpacing(0);
    // m_bars is filled in the order of the Bar enum. The top and bottom bars span all three
    // columns, the side bars flank the video area, and that area gets what the bars leave.
    region->addWidget(m_bars[Top], 0, 0, 1, 3);
    region->addWidget(m_bars[Left], 1, 0);
    region->addWidget(m_videoArea, 1, 1);
    region->addWidget(m_bars[Right], 1, 2);
    region->addWidget(m_bars[Bottom], 2, 0, 1, 3);

    m_title->setStyleSheet("color: #eaeaea;");
    m_title->setIndent(10);
    m_close->setFixedSize(TITLE_HEIGHT, TITLE_HEIGHT);
    m_titleBar->setFixedHeight(TITLE_HEIGHT);
    m_titleBar->setLayout(Form::rowLayout({m_title, m_close}, 0));
    m_close->hide();
    connect(m_close, &QPushButton::clicked, this, &ConfPreviewWgt::slot_onBtnClose);

    auto* column = new QVBoxLayout(this);
    column->setContentsMargins(3, 3, 3, 3);
    column->setSpacing(0);
    column->addWidget(m_region, 1);
    column->addWidget(m_titleBar);
    setBars(0, 0);
    showFrame(false);
    setEnabled(false);
}

ConfPreviewWgt::ConfPreviewWgt(QWidget* parent, bool, int, int)
    : ConfPreviewWgt(parent)
{
    setAttribute(Qt::WA_DontCreateNativeAncestors);
}

void* ConfPreviewWgt::winId() const
{
    // Asking for winId makes Qt create a native window for the area if it has none yet.
    return reinterpret_cast<void*>(m_videoArea->winId());
}

void ConfPreviewWgt::Update()
{
    m_videoArea->update();
}

void ConfPreviewWgt::setVideoScale(float ratio)
{
    m_ratio = ratio;
    changeWinSize();
}

void ConfPreviewWgt::changeWinSize()
{
    const float own = float(width()) / float(height());
    // A video wider in shape than the tile gets bars above and below, a narrower one at the sides.
    // In a tile of 400 by 300 a ratio of 2 gives (300 - 200) / 2 = 50 above and below, and a ratio
    // of 1 gives (400 - 300) / 2 = 50 left and right. A ratio of 0 fails both tests and gives no
    // bars.
    setBars(m_ratio > own ? (height() - int(float(width()) / m_ratio)) / 2 : 0,
            m_ratio > 0 && m_ratio < own ? (width() - int(m_ratio * float(height()))) / 2 : 0);
}

void ConfPreviewWgt::setBars(int height, int width)
{
    m_bars[Top]->setFixedHeight(height);
    m_bars[Bottom]->setFixedHeight(height);
    m_bars[Left]->setFixedWidth(width);
    m_bars[Right]->setFixedWidth(width);
}

void ConfPreviewWgt::hideWidget()
{
    for (QWidget* bar : m_bars) {
        bar->hide();
    }
    setBars(0, 0);
}

void ConfPreviewWgt::showWidget()
{
    // Only visibility returns here. After hideWidget the bars stay at size zero until
    // changeWinSize runs.
    for (QWidget* bar : m_bars) {
        bar->show();
    }
}

void ConfPreviewWgt::setTitle(const QString& title)
{
    const QString text = title.isEmpty() ? m_userName : title;
    // Ten characters stay whole; "Conference room" becomes "Conference...".
    m_title->setText(text.size() > LONGEST_TITLE ? text.left(LONGEST_TITLE) + "..." : text);
}

void ConfPreviewWgt::showFrame(bool isMarked)
{
    m_titleBar->setStyleSheet(isMarked ? "QWidget#widgetTitle{background-color:qlineargradient(spread:pad, x1:0, y1:0, "
                                         "x2:0, y2:1, stop:0 #81C704, stop:1 #429321)}"
                                       : "QWidget#widgetTitle{background:black}");
}

void ConfPreviewWgt::paintBackground(bool isPlain)
{
    m_isPlain = isPlain;
    update();
}

void ConfPreviewWgt::paintEvent(QPaintEvent*)
{
    QPainter painter(this);
    painter.fillRect(m_region->geometry(), QColor(0, 0, 0, 204));
    if (!m_isPlain) {
        QRect place({}, m_region->size() / 3);
        place.moveCenter(m_region->geometry().center());
        meetingIcon("simple_d2", "Common").paint(&painter, place);
    }
}

// slot_onBtnClose hides the title bar, and this method brings it back. The ratio is kept, so the
// bars again fit the last video.
void ConfPreviewWgt::RestoreDefaults()
{
    m_title->clear();
    Update();
    changeWinSize();
    m_titleBar->show();
    m_close->hide();
}

void ConfPreviewWgt::slot_onPlayVideo(void* view, const QString&, int, const QString& titleName)
{
    if (view == winId()) {
        setTitle(titleName);
        paintBackground(true);
        m_videoArea->setUpdatesEnabled(false); // Its pixels are the engine's.
    }
}

void ConfPreviewWgt::slot_onStopVideo(void* view, const QString&, int)
{
    if (view == winId()) {
        slot_onBtnClose();
    }
}

void ConfPreviewWgt::slot_onBtnClose()
{
    m_titleBar->hide();
    m_videoArea->setUpdatesEnabled(true);
    paintBackground(false);
}

ConfDisplayWgt::ConfDisplayWgt(QWidget* parent)
    : ConfPreviewWgt(parent)
{
    setObjectName("ConfDisplayWgt");
}

ConfDisplayWgt::ConfDisplayWgt(QWidget* parent, bool, int, int)
    : ConfDisplayWgt(parent)
{
    setAttribute(Qt::WA_DontCreateNativeAncestors);
}

// A click is logged and reported as handled, so neither QWidget nor the parent gets to act on it.
// Move and Resize concern the widget itself, not the mouse, and go on to the base class.
bool ConfDisplayWgt::event(QEvent* event)
{
    const QEvent::Type type = event->type();
    const bool isClick =
        type == QEvent::MouseButtonPress || type == QEvent::MouseButtonRelease || type == QEvent::MouseButtonDblClick;
    if (isClick || type == QEvent::Move || type == QEvent::Resize) {
        qDebug() << event;
    }
    return isClick || ConfPreviewWgt::event(event);
}
