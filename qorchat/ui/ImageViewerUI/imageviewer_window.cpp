// The window, and what the user does with the picture in it.

#include "logic/wqmsgctrl.h"
#include "tools/background.h"
#include "tools/savefile.h"
#include "ui/ChatUI/chatpictures.h"
#include "ui/CustomUI/wqcustomstyle.h"
#include "ui/CustomUI/wqfiledialog.h"
#include "ui/CustomUI/wqmsgtip.h"
#include "ui/CustomUI/wqpopupmenu.h"
#include "ui/ImageViewerUI/imagelabel.h"
#include "ui/ImageViewerUI/imagetool.h"
#include "ui/ImageViewerUI/imageviewer.h"

#include <QClipboard>
#include <QFileInfo>
#include <QGridLayout>
#include <QGuiApplication>
#include <QKeyEvent>
#include <QLabel>
#include <QPainter>
#include <QProgressBar>
#include <QPushButton>
#include <QScreen>

namespace {

constexpr QSize SMALLEST(1000, 700);
constexpr int RADIUS = 18;
constexpr int LEAST_PERCENT = 5;
constexpr int MOST_PERCENT = 1600;
/// Three steps of the scale make 15 %.
constexpr int STEP_OFFSETS[] = {3, 5, 7};

// Asks for the file at its own size, so nothing is scaled down to what the screen needs. copy()
// reckons with a null result, as the file may have gone.
QImage wholePicture(const QString& path)
{
    return ChatPictures::read(path, ChatPictures::sizeOf(path));
}

/// The file as it came, unless the target's name asks for another format.
bool saveAs(const QString& source, const QString& target)
{
    // From "a.png" to "b.jpg" the picture is decoded and written anew. From "a.png" to "b.png" the
    // file is copied, so it loses nothing by being encoded twice. A name that tells no format gets
    // the plain copy, too.
    const QString format = pictureFormatOf(target);
    if (format.isEmpty() || format == pictureFormatOf(source)) {
        return copyWhole(source, target);
    }
    return savePicture(wholePicture(source), target);
}

} // namespace

void ImageViewer::initWidgets()
{
    setObjectName("ImageViewer");
    setWindowTitle(tr("ImageViewer"));
    // The corners outside the rounded rectangle of paintEvent(), and its half-transparent colour,
    // need a window that isn't filled beforehand.
    setAttribute(Qt::WA_TranslucentBackground);
    setAttribute(Qt::WA_QuitOnClose, false);
    setFocusPolicy(Qt::ClickFocus);
    setMinimumSize(SMALLEST.boundedTo(screen()->availableSize()));
    resize(minimumSize());

    m_progress->setObjectName("progressBar");
    m_progress->setTextVisible(false);
    m_progress->setFixedSize(200, 6);
    m_status->setObjectName("statusLbl");
    auto* const middle = new QGridLayout(m_loading);
    // Both share one cell, so a text appears just where the bar was.
    middle->addWidget(m_progress, 0, 0, Qt::AlignCenter);
    middle->addWidget(m_status, 0, 0, Qt::AlignCenter);

    m_close->setObjectName("imageviewer_close");
    m_close->setToolTip(tr("close"));
    m_close->setAccessibleName(tr("close"));
    m_close->setIcon(WqCustomStyle::getColouredIcon(":/Icon/QrcFile/Icon/icon_chat_cancel.svg", Qt::white, 16));
    m_close->setFixedSize(36, 36);
    m_close->setFocusPolicy(Qt::TabFocus);
}

void ImageViewer::initConnect()
{
    connect(m_close, &QPushButton::clicked, this, &QWidget::close);
    connect(m_tools, &ImageTool::sig_left, this, [this] { page(-1); });
    connect(m_tools, &ImageTool::sig_right, this, [this] { page(1); });
    connect(m_tools, &ImageTool::sig_onImgRestore, this, [this] { setScaleStep(0); });
    connect(m_tools, &ImageTool::sig_onImgScale, this, [this] { zoom(-1); });
    connect(m_tools, &ImageTool::sig_onImgExpand, this, [this] { zoom(1); });
    connect(m_tools, &ImageTool::sig_onImgScreeenFull, this, &ImageViewer::slot_doImageToolScreenfull);
    connect(m_tools, &ImageTool::sig_onImgRotate, this,
            [this] { m_surface->SetImageRotate(m_surface->getImageRotate() + 1); });
    connect(m_tools, &ImageTool::sig_onImgSave, this, &ImageViewer::slot_doImageToolSave);
}

int ImageViewer::getCurrentTransferNumber() const
{
    const int fitted = m_surface->getCurrentK();
    if (m_scaleStep == 0) {
        return fitted;
    }
    // With a fitted size of 60 %, steps 1, 2, 3 and 4 give 65, 67, 78 and 80 %, and step -3 gives
    // 42 %. The limits hold only for these steps: the fitted size above is returned as it is, even
    // below 5 %.
    const int distance = 15 * (qAbs(m_scaleStep) / 3) + STEP_OFFSETS[qAbs(m_scaleStep) % 3];
    return qBound(LEAST_PERCENT, m_scaleStep > 0 ? fitted + distance : fitted - distance, MOST_PERCENT);
}

void ImageViewer::setScaleStep(int step)
{
    // Comes first, because getCurrentTransferNumber() reckons with it. The surface gets 0 for the
    // fitted size, not a percentage.
    m_scaleStep = step;
    m_surface->setCurrentTransferRect(step == 0 ? 0 : getCurrentTransferNumber());
    m_tools->setImgScale(getCurrentTransferNumber());
    m_tools->setImgIsRotate(step == 0);
    sharpen(getCurrentTransferNumber());
}

void ImageViewer::zoom(int step)
{
    const int percent = getCurrentTransferNumber();
    // At a limit the step must not count on, or the user would have to undo steps that showed no
    // change. Zooming out is also allowed from any step above 0: a huge picture fitted at 0 %
    // shows 5 % at step 1, and has to find its way back.
    if (step > 0 ? percent < MOST_PERCENT : percent > LEAST_PERCENT || m_scaleStep > 0) {
        setScaleStep(m_scaleStep + step);
    }
}

void ImageViewer::resizeWnd(const QSize& picture)
{
    if (m_isFullScreen) {
        return;
    }
    const QRect area = screen()->availableGeometry();
    const QSize most = area.size() - QSize(10, 10);
    // Only the width scales a picture down; one that is too high is merely cut to the height. On a
    // free area of 1920 x 1040, a picture of 4000 x 1000 gets a window of 1910 x 700, and one of
    // 1200 x 3000 gets 1200 x 1030.
    const QSize wanted = picture.width() > most.width() ? picture.scaled(most, Qt::KeepAspectRatio) : picture;
    // A picture within the minimum size leaves the window as large as it is, so paging past small
    // pictures doesn't make it jump.
    const bool fitsAnyway = picture.boundedTo(minimumSize()) == picture;
    QRect frame({}, (fitsAnyway ? size() : wanted.boundedTo(most)).expandedTo(minimumSize()));
    frame.moveCenter(area.center());
    if (isHidden() || frame.size() != size()) { // Otherwise it stays where the user has put it.
        setGeometry(frame);
    }
}

void ImageViewer::slot_doImageToolScreenfull(bool isCheck)
{
    // Set before the geometry changes, because resizeEvent() and paintEvent() choose the corners
    // by it. The old geometry is likewise noted before it is overwritten, for the way back.
    m_isFullScreen = isCheck;
    setScaleStep(0);
    if (isCheck) {
        m_normalGeometry = geometry();
    }
    setGeometry(isCheck ? screen()->availableGeometry() : m_normalGeometry);
}

void ImageViewer::slot_doImageToolSave()
{
    const QFileInfo file(m_path);
    const QString filter = file.suffix().isEmpty() ? ";;" : "image (*." + file.suffix().toLower() + ")";
    const QString target = WqFileDialog::getSaveFileName(this, tr("Save Image"), file.fileName(), filter);
    if (target.isEmpty()) {
        return;
    }
    // Both functions hold copies or nothing, never the viewer, so the user may page on or close it
    // while the file is written.
    inBackground(
        WqMsgTip::instance(), [source = file.filePath(), target] { return saveAs(source, target); },
        [](bool isSaved) {
            if (!isSaved) {
                WqMsgTip::instance()->addMsgTip(tr("The picture could not be saved."));
            }
        });
}

void ImageViewer::copy()
{
    // The fallback is taken now, not when the reading ends, so it belongs to the same picture as
    // the path even if the user has paged on.
    inBackground(
        qApp, [path = m_path] { return wholePicture(path); },
        [shown = m_surface->picture()](const QImage& picture) { // The file may be gone.
            QGuiApplication::clipboard()->setImage(picture.isNull() ? shown : picture);
        });
}

void ImageViewer::contextMenuEvent(QContextMenuEvent* event)
{
    // While a picture loads or has failed there is nothing to copy or save. Where burns() holds,
    // the menu with all its ways to keep the picture stays away.
    if (m_surface->isHidden() || burns()) {
        return;
    }
    auto* const menu = WqPopUpMenu::forOnce(this);
    menu->addAction(tr("Copy"), this, &ImageViewer::copy);
    menu->addAction(tr("Save as"), this, &ImageViewer::slot_doImageToolSave);
    if (indexOf(m_msgId) >= 0) {
        // The id is captured by value: the menu may outlast the picture it was opened on.
        menu->addAction(tr("Forward"), this,
                        [id = m_msgId] { emit WqMsgCtrl::Instance()->sig_forwardByImageViewer(id); });
    }
    menu->popup(event->globalPos());
}

void ImageViewer::keyPressEvent(QKeyEvent* event)
{
    if (event->key() == Qt::Key_Escape) {
        close();
    } else {
        QWidget::keyPressEvent(event);
    }
}

void ImageViewer::mousePressEvent(QMouseEvent* event)
{
    if (event->button() == Qt::LeftButton) {
        m_grip = event->globalPos();
        setCursor(Qt::ClosedHandCursor);
    }
}

void ImageViewer::mouseMoveEvent(QMouseEvent* event)
{
    if (!m_grip) {
        return;
    }
    // Each event counts from the one before: a grip at (500, 300) and a pointer at (510, 295) give
    // (10, -5), and the grip moves along. Positions are the screen's, since the window's own would
    // shift as it is dragged.
    const QPoint distance = event->globalPos() - *std::exchange(m_grip, event->globalPos());
    if (!m_surface->fits()) {
        m_surface->moveImage(distance);
    } else if (!m_isFullScreen) {
        move(pos() + distance);
    }
}

void ImageViewer::mouseReleaseEvent(QMouseEvent*)
{
    m_grip.reset();
    unsetCursor();
}

void ImageViewer::wheelEvent(QWheelEvent* event)
{
    const QPoint turn = event->angleDelta();
    // One event is one step, however far the wheel was turned. Sideways and exactly diagonal turns
    // do nothing.
    if (m_surface->isVisible() && qAbs(turn.y()) > qAbs(turn.x())) {
        zoom(turn.y() > 0 ? 1 : -1);
    }
}

void ImageViewer::resizeEvent(QResizeEvent*)
{
    // No layout does this: picture and progress fill the window, and the tools and the close
    // button lie over them at its edges.
    m_surface->setGeometry(rect());
    m_loading->setGeometry(rect());
    m_tools->move((width() - m_tools->width()) / 2, height() - m_tools->height() - 16);
    m_close->move(width() - m_close->width() - 12, 12);
    WqCustomStyle::cutCorners(this, m_isFullScreen ? 0 : RADIUS);
}

void ImageViewer::paintEvent(QPaintEvent*)
{
    // The same radius as in resizeEvent(), or the drawn corners and the cut ones would differ.
    const int radius = m_isFullScreen ? 0 : RADIUS;
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(Qt::NoPen);
    painter.setBrush(QColor(80, 80, 80, 200));
    painter.drawRoundedRect(rect(), radius, radius);
}
