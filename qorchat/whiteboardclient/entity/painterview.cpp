/*
 * Passes the view's full size on to the scene, and loads a dropped picture in the background
 * before it becomes the scene's background brush.
 */
#include "whiteboardclient/entity/painterview.h"

#include "tools/background.h"
#include "whiteboardclient/entity/painterscene.h"

#include <QDropEvent>
#include <QMimeData>

PainterView::PainterView(PainterScene* scene, QWidget* parent)
    : QGraphicsView(scene, parent)
    , m_scene(scene)
{
    setObjectName("painterView");
    setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    setAlignment(Qt::AlignLeft | Qt::AlignTop);
    setFrameShape(QFrame::NoFrame);
    setTransformationAnchor(NoAnchor);
}

void PainterView::resizeEvent(QResizeEvent* event)
{
    QGraphicsView::resizeEvent(event);
    // Not what the scroll bars leave: they would come and go without end.
    m_scene->setViewSize(maximumViewportSize());
}

void PainterView::dragEnterEvent(QDragEnterEvent* event)
{
    event->acceptProposedAction();
}

void PainterView::dragMoveEvent(QDragMoveEvent* event)
{
    event->acceptProposedAction();
}

void PainterView::dropEvent(QDropEvent* event)
{
    // Drags are accepted whatever they carry, so the check is here: without a URL, or with one
    // that is no local file, the path is empty.
    const QString path = event->mimeData()->urls().value(0).toLocalFile();
    if (path.isEmpty()) {
        return;
    }
    // QImage, unlike QPixmap, may be loaded outside the GUI thread. A file that is no picture
    // gives a null image.
    inBackground(
        this, [path] { return QImage(path); },
        [this](const QImage& image) {
            if (!image.isNull()) {
                m_scene->setBackgroundBrush(image);
                emit m_scene->sig_renderCurThumbnail();
            }
        });
}
