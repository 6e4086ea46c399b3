/*
 * Freezes a screen as a picture in a window of the same size and lets the user cut a region out of
 * it. The canvas tells the stage: while it is hidden, a drag selects the region; once it is
 * visible, the region can be moved, drawn on and finished. Each change of the region goes through
 * select, which keeps the canvas, the action bar, the label and the painting in step.
 * finishPicture joins capture and drawings for the clipboard, the target's file or a file the user
 * picks. Every end goes through close, whose handler drops the capture and the target.
 */
#include "ui/ScreenShotUI/screenshot.h"

#include "bringforward.h"
#include "logic/wqconfctrl.h"
#include "tools/savefile.h"
#include "ui/CustomUI/wqfiledialog.h"
#include "ui/CustomUI/wqmsgtip.h"
#include "ui/ScreenShotUI/drawlabel.h"
#include "ui/ScreenShotUI/shotactionbar.h"

#include <QClipboard>
#include <QDateTime>
#include <QGuiApplication>
#include <QKeyEvent>
#include <QLabel>
#include <QPainter>
#include <QScreen>

namespace {

constexpr int SMALLEST_SIDE = 2;
constexpr int GAP = 6;

} // namespace

QString screenShotName()
{
    // The name changes once a second, so two calls within the same second give the same one.
    return QDateTime::currentDateTime().toString("yyyyMMddhhmmss") + ".png";
}

ScreenShot* ScreenShot::instance()
{
    static QPointer<ScreenShot> tool;
    if (!tool) {
        tool = new ScreenShot;
        // A widget must not outlive the application object, so it goes when that does; the
        // QPointer is null from then on.
        qAddPostRoutine([] { delete tool; });
    }
    return tool;
}

bool ScreenShot::canGrab()
{
    // A client in a Wayland session can run on xcb as well, through XWayland, but cannot read the
    // whole screen there, so the session type counts, too.
    return QGuiApplication::platformName() == "xcb" && qgetenv("XDG_SESSION_TYPE") != "wayland";
}

ScreenShot::ScreenShot()
    : QWidget(nullptr, Qt::FramelessWindowHint | Qt::WindowStaysOnTopHint)
    , m_canvas(new DrawLabel(this))
    , m_info(new QLabel(this))
    , m_actions(new ShotActionBar(m_canvas, this))
{
    setObjectName("ScreenShot");
    setWindowTitle(tr("ScreenShotLabel"));
    // Closing the tool as the last visible window must not quit the application.
    setAttribute(Qt::WA_QuitOnClose, false);
    setCursor(Qt::CrossCursor);
    m_info->setObjectName("lbl_info");
    connect(WqConfCtrl::Instance(), &WqConfCtrl::sig_confBeginJoin, this,
            &QWidget::close); // It would cover the meeting.
    connect(m_actions, &ShotActionBar::sig_save, this, &ScreenShot::saveShotPixmap);
    connect(m_actions, &ShotActionBar::sig_exit, this, &QWidget::close);
    connect(m_actions, &ShotActionBar::sig_ok, this, &ScreenShot::addShotPixmapToWindow);
}

void ScreenShot::setShotPixmap(QWidget* target, const QString& path)
{
    // closeEvent() forgets both, so they are set anew for each shot that is to go to a window.
    // Without them the picture goes to the clipboard alone.
    m_target = target;
    m_path = path;
}

void ScreenShot::beginShotPixmap()
{
    QScreen* const pointedAt = QGuiApplication::screenAt(QCursor::pos());
    QScreen* const screen = pointedAt ? pointedAt : QGuiApplication::primaryScreen();
    // While a shot is open, a further call does nothing; it would otherwise capture this very
    // window.
    if (isHidden()) {
        beginWith(screen->grabWindow(0), screen->geometry());
        setWindowState(Qt::WindowFullScreen); // Over the desktop's panels, too.
    }
}

void ScreenShot::beginWith(const QPixmap& capture, const QRect& area)
{
    m_capture = capture;
    // The window may still be in full screen from the last shot, and has to leave that state
    // before it can be placed on another screen.
    setWindowState(Qt::WindowNoState);
    setGeometry(area);
    reInit();
    bringForward(this);
}

void ScreenShot::reInit()
{
    m_drag = NoDrag;
    // The canvas is hidden before select(), because showInfo() shows the hint only while it is.
    m_canvas->hideLastScreen();
    m_actions->reset();
    m_actions->hide();
    select({});
}

void ScreenShot::calPoint(QPoint& first, QPoint& second) const
{
    // Sorts the corners, with first equal to m_grip on entry. A grip at (100, 100) and a pointer
    // at (60, 130) give first (60, 100) and second (100, 130).
    if (second.x() < m_grip.x()) {
        first.setX(std::exchange(second.rx(), m_grip.x()));
    }
    if (second.y() < first.y()) {
        first.setY(std::exchange(second.ry(), m_grip.y()));
    }
}

void ScreenShot::closeEvent(QCloseEvent*)
{
    m_canvas->clearPaint();
    m_capture = {};
    setShotPixmap(nullptr, {});
    hide();
    // Sent on every close, so it also follows sigShotPixmapToWindow after a picture that was
    // delivered.
    emit sigCancelScreenShot();
}

void ScreenShot::select(const QRect& region)
{
    m_selection = region;
    m_canvas->setGeometry(region);
    m_actions->placeBeside(region);
    showInfo(region.isEmpty() ? tr("Hold down the left mouse button and drag to complete the screenshot quickly")
                              : tr("Region Size:") + QString(" %1*%2").arg(region.width()).arg(region.height()));
    update();
}

void ScreenShot::showInfo(const QString& text)
{
    m_info->setText(text);
    m_info->adjustSize();
    const QPoint aboveRegion = m_selection.topLeft() - QPoint(0, m_info->height() + GAP);
    m_info->move(m_selection.isEmpty() ? QPoint((width() - m_info->width()) / 2, 50) : aboveRegion);
    // Shown only during the selection, and only where it fits entirely: above a region at y 10, a
    // label 20 high would start at -16 and stays hidden.
    m_info->setVisible(m_canvas->isHidden() && rect().contains(m_info->geometry()));
}

void ScreenShot::mousePressEvent(QMouseEvent* event)
{
    if (event->button() != Qt::LeftButton) {
        return;
    }
    if (m_canvas->isHidden()) {
        m_drag = Selecting;
        m_grip = event->pos();
    } else if (childAt(event->pos()) == m_canvas) {
        m_drag = Moving;
        m_grip = event->pos() - m_selection.topLeft();
    }
}

void ScreenShot::mouseMoveEvent(QMouseEvent* event)
{
    if (m_drag == Selecting) {
        QPoint first = m_grip;
        QPoint second = event->pos();
        calPoint(first, second);
        // QRect counts its bottom right corner as inside, hence the 1: from (60, 100) to (100,
        // 130) the region is 40 by 30, and without any movement it is empty.
        select(QRect(first, second - QPoint(1, 1)) & rect());
    } else if (m_drag == Moving) {
        const QPoint corner = event->pos() - m_grip;
        const QSize room = size() - m_selection.size();
        // Keeps the region inside the window: 400 wide in a window of 1920, its left edge stops at
        // 1520. The drawings move along, as they are kept in the canvas's coordinates.
        select({{qBound(0, corner.x(), room.width()), qBound(0, corner.y(), room.height())}, m_selection.size()});
    }
}

void ScreenShot::mouseReleaseEvent(QMouseEvent* event)
{
    if (event->button() == Qt::RightButton) {
        close();
        return;
    }
    // The region ends where the button is released, even if no move was reported there.
    mouseMoveEvent(event);
    if (std::exchange(m_drag, NoDrag) == Selecting) {
        const bool isRegion = qMin(m_selection.width(), m_selection.height()) >= SMALLEST_SIDE;
        // Visibility is set before select(), so that its call of showInfo() hides the size label.
        // A region under two pixels on either side counts as a slip, and the selection starts
        // over.
        m_canvas->setVisible(isRegion);
        m_actions->setVisible(isRegion);
        select(isRegion ? m_selection : QRect());
    }
}

void ScreenShot::mouseDoubleClickEvent(QMouseEvent* event)
{
    if (childAt(event->pos()) == m_canvas) {
        addShotPixmapToWindow();
    } else {
        // The second of two quick presses arrives as a double click and must still be able to
        // start a selection.
        mousePressEvent(event);
    }
}

void ScreenShot::keyPressEvent(QKeyEvent* event)
{
    if (event->key() == Qt::Key_Escape) {
        close();
    } else if ((event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter) && m_canvas->isVisible()) {
        addShotPixmapToWindow();
    }
}

void ScreenShot::paintEvent(QPaintEvent*)
{
    QPainter painter(this);
    painter.drawPixmap(rect(), m_capture);
    // The clip spares the region, so it stays bright, and of the blue rectangle only a frame two
    // pixels wide is seen.
    painter.setClipRegion(QRegion(rect()) - m_selection);
    painter.fillRect(rect(), QColor(0, 0, 0, 100));
    if (!m_selection.isEmpty()) {
        painter.fillRect(m_selection.adjusted(-2, -2, 2, 2), QColor(34, 145, 255));
    }
}

QImage ScreenShot::finishPicture()
{
    // Ends the typing first, so that neither cursor nor dotted border gets into the picture.
    m_canvas->finishText();
    // Device pixels of the capture per window pixel. With 3840 over 1920 it is 2, and a region of
    // 300 by 200 at (100, 50) is copied as 600 by 400 from (200, 100). A region is needed, since
    // copy() takes the whole capture for an empty rectangle.
    const qreal ratio = qreal(m_capture.width()) / width();
    QImage picture = m_capture.copy({m_selection.topLeft() * ratio, m_selection.size() * ratio}).toImage();
    // With the ratio set, the canvas is rendered in window units and covers the whole copy;
    // afterwards it returns to 1, so the picture reports its true pixels.
    picture.setDevicePixelRatio(ratio);
    m_canvas->render(&picture, {}, {}, DrawChildren);
    picture.setDevicePixelRatio(1);
    m_result = picture;
    return picture;
}

void ScreenShot::setCutLabelPixmap()
{
    m_actions->hide();
    finishPicture();
}

bool ScreenShot::write(const QImage& picture, const QString& path)
{
    const bool isWritten = savePicture(picture, path);
    if (!isWritten) {
        WqMsgTip::instance()->addMsgTip(tr("The picture could not be saved."));
    }
    return isWritten;
}

void ScreenShot::addShotPixmapToWindow()
{
    const QImage picture = finishPicture();
    QGuiApplication::clipboard()->setImage(picture);
    if (m_target && !m_path.isEmpty()) {
        if (!write(picture, m_path)) {
            // The shot stays open with its drawings for another try; the clipboard has the picture
            // already.
            return;
        }
        emit sigShotPixmapToWindow(m_target, m_path);
    }
    // Comes last, as closing clears m_target and m_path.
    close();
}

void ScreenShot::saveShotPixmap()
{
    const QImage picture = finishPicture();
    const QString path = WqFileDialog::getSaveFileName(this, tr("Save Image"), screenShotName(), {});
    // A cancelled dialog gives an empty path, and the shot stays open, as it does after a failed
    // write.
    if (!path.isEmpty() && write(picture, path)) {
        close();
    }
}
