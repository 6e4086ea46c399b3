/*
 * Paints a picture in a child of one of the program's own windows, found by its native id. show()
 * keeps the picture and asks for a repaint, which fits it in and leaves the rest dark.
 */
#include "cameraview.h"

#include <QGuiApplication>
#include <QPainter>

CameraView::CameraView(QWindow& parent, const QRect& frame)
    : QRasterWindow(&parent)
{
    setFlag(Qt::WindowTransparentForInput); // the wheel scrolls the page that it lies on
    const auto fill = [this, &parent] { setGeometry(QRect(QPoint(), parent.size())); };
    if (frame.isEmpty()) {
        fill();
        connect(&parent, &QWindow::widthChanged, this, fill);
        connect(&parent, &QWindow::heightChanged, this, fill);
    } else {
        setGeometry(frame);
    }
}

CameraView* CameraView::open(WId window, const QRect& frame)
{
    for (QWindow* own : QGuiApplication::allWindows()) {
        // handle() is tested first, because winId() would create a native window for one that has
        // none yet.
        if (!own->handle() || own->winId() != window) {
            continue;
        }
        auto* view = new CameraView(*own, frame);
        view->setVisible(true);
        return view;
    }
    return nullptr;
}

void CameraView::show(const QImage& picture)
{
    m_picture = picture;
    update();
}

void CameraView::paintEvent(QPaintEvent*)
{
    QPainter painter(this);
    painter.setRenderHint(QPainter::SmoothPixmapTransform);
    const QRect whole(QPoint(), size());
    painter.fillRect(whole, QColor(0x22, 0x22, 0x22));
    // A picture of 1280x720 in a window of 640x480 becomes 640x360, with 60 dark rows above and
    // below.
    QRect place(QPoint(), m_picture.size().scaled(whole.size(), Qt::KeepAspectRatio));
    place.moveCenter(whole.center());
    painter.drawImage(place, m_picture);
}
