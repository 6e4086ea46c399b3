#include "qorchat/mycocoaeventfilter.h"

#include "common/appsignals.h"

#include <QMouseEvent>

MyCocoaEventFilter::MyCocoaEventFilter(QObject* parent)
    : QObject(parent)
{
}

bool MyCocoaEventFilter::eventFilter(QObject* watched, QEvent* event)
{
    // The window gets it first; the widgets below it get it again.
    if (event->type() == QEvent::MouseButtonRelease && watched->isWindowType() &&
        static_cast<QMouseEvent*>(event)->button() == Qt::LeftButton) {
        emit AppSignals::Instance()->sig_NSLeftMouseDown();
    }
    return false;
}
