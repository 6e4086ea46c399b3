#include "ui/CustomUI/wqquickwgt.h"

WqQuickWgt::WqQuickWgt(QWidget* parent)
    : QQuickWidget(parent)
{
    setResizeMode(SizeRootObjectToView);
}

void WqQuickWgt::setSourceUrl(const QUrl& url)
{
    setSource(url);
}
