#include "ui/CustomUI/wqquickwgt.h"

#include <QApplication>
#include <QEvent>

WqQuickWgt::WqQuickWgt(QWidget* parent)
    : QQuickWidget(parent)
    , m_scale(devicePixelRatioF())
{
    setResizeMode(SizeRootObjectToView);
}

void WqQuickWgt::setSourceUrl(const QUrl& url)
{
    setSource(url);
}

void WqQuickWgt::paintEvent(QPaintEvent* event)
{
    if (m_scale != devicePixelRatioF()) {
        m_scale = devicePixelRatioF();
        QEvent change(QEvent::ScreenChangeInternal);
        QCoreApplication::sendEvent(this, &change);
    }
    QQuickWidget::paintEvent(event);
}
