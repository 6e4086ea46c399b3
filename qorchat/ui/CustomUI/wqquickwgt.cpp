#include "ui/CustomUI/wqquickwgt.h"

#include <QApplication>
#include <QEvent>
#include <QPainter>
#include <QQuickItem>
#include <QQuickWindow>
#include <QSGRectangleNode>

namespace {

/// Lies over everything, too clear for any screen. The renderer repaints only what it takes for changed, and at most
/// scales it leaves scraps of what has moved or gone. Beneath this, which changes with each frame, it paints
/// everything.
class Veil : public QQuickItem
{
public:
    explicit Veil(QQuickItem* parent)
        : QQuickItem(parent)
    {
        setFlag(ItemHasContents);
        setZ(1);
    }

protected:
    QSGNode* updatePaintNode(QSGNode* old, UpdatePaintNodeData*) override
    {
        auto* node = old ? static_cast<QSGRectangleNode*>(old) : window()->createRectangleNode();
        node->setRect(boundingRect());
        node->setColor(QColor::fromRgba64(0, 0, 0, node->color().rgba64().alpha() == 1 ? 2 : 1));
        return node;
    }
};

} // namespace

WqQuickWgt::WqQuickWgt(QWidget* parent)
    : QQuickWidget(parent)
    , m_veil(new Veil(quickWindow()->contentItem()))
    , m_scale(devicePixelRatioF())
{
    setResizeMode(SizeRootObjectToView);
}

void WqQuickWgt::setSourceUrl(const QUrl& url)
{
    setSource(url);
}

void WqQuickWgt::mouseReleaseEvent(QMouseEvent* event)
{
    QQuickWidget::mouseReleaseEvent(event);
    emit sig_released();
}

/// Qt's widget waits for its timer before each frame. A change that is made now belongs to that frame, and asks for no
/// other.
void WqQuickWgt::timerEvent(QTimerEvent* event)
{
    m_veil->setSize(size());
    m_veil->update();
    QQuickWidget::timerEvent(event);
}

void WqQuickWgt::paintEvent(QPaintEvent* event)
{
    if (m_scale != devicePixelRatioF()) { // Until it comes to another screen, Qt's widget draws in the former scale.
        m_scale = devicePixelRatioF();
        QEvent change(QEvent::ScreenChangeInternal);
        QCoreApplication::sendEvent(this, &change);
    }
    QQuickWidget::paintEvent(event);

    // At an uneven scale the renderer may end before the last pixels, which then show what stood in the memory.
    const QSize pixels = size() * m_scale;
    const QRect drawn(0, 0, int(pixels.width() / m_scale), int(pixels.height() / m_scale));
    QPainter painter(this);
    for (const QRect& rest : QRegion(rect()) - drawn) {
        painter.fillRect(rest, quickWindow()->color());
    }
}
