/*
 * Paints a picture over the whole of a label and turns a mouse release on it into a signal. The
 * picture is made ready when it is set, cut round if the label is square at that moment, and each
 * paint stretches it to the label's present rectangle.
 */
#include "ui/CommonUI/roundheadlabel.h"

#include "common/wqimageconvertor.h"
#include "filemanager/picturefile.h"

#include <QEvent>
#include <QIcon>
#include <QPainter>

RoundHeadLabel::RoundHeadLabel(QWidget* parent)
    : QLabel(parent)
{
    installEventFilter(this);
}

void RoundHeadLabel::setHeadImage(QPixmap picture)
{
    if (picture.isNull()) {
        return;
    }
    // At 40 by 40 the radius is 20. A later change of size doesn't cut the picture anew.
    m_picture = width() == height() ? WqImageConvertor::PixmapToRound(picture, width() / 2) : picture;
    update();
}

QPixmap RoundHeadLabel::pictureIn(const QString& path, int size)
{
    const QImage picture = readPictureFile(path);
    return picture.isNull() ? QIcon(":/Common/QrcFile/Common/icon_person.svg").pixmap(size, size)
                            : QPixmap::fromImage(picture);
}

bool RoundHeadLabel::eventFilter(QObject* object, QEvent* event)
{
    if (object == this && event->type() == QEvent::MouseButtonRelease) {
        emit clicked();
        return true;
    }
    return QLabel::eventFilter(object, event);
}

void RoundHeadLabel::paintEvent(QPaintEvent* event)
{
    QPainter painter(this);
    painter.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    painter.drawPixmap(rect(), m_picture);
    painter.end();
    // Whatever QLabel itself draws comes on top. The painter has to end first, since a widget
    // takes one at a time.
    QLabel::paintEvent(event);
}
