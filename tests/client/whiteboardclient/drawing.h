#pragma once

#include "support/widgets.h"
#include "whiteboardclient/entity/painterscene.h"
#include "whiteboardclient/entity/wqtextitem.h"
#include "whiteboardclient/wqwhiteboardtools.h"

#include <QGraphicsView>

/// The left mouse button at a point of the scene.
inline void pointAt(const QGraphicsScene* scene, QEvent::Type type, const QPointF& point)
{
    QGraphicsView* view = scene->views().constFirst();
    const QPoint at = view->mapFromScene(point);
    QMouseEvent event(type, at, view->viewport()->mapToGlobal(at),
                      type == QEvent::MouseMove ? Qt::NoButton : Qt::LeftButton,
                      type == QEvent::MouseButtonRelease ? Qt::NoButton : Qt::LeftButton, Qt::NoModifier);
    QApplication::sendEvent(view->viewport(), &event);
}

inline void stroke(const QGraphicsScene* scene, const QPointF& from, const QPointF& to)
{
    pointAt(scene, QEvent::MouseButtonPress, from);
    if (from != to) {
        pointAt(scene, QEvent::MouseMove, to);
    }
    pointAt(scene, QEvent::MouseButtonRelease, to);
}

/// Into the text that is being edited, if there is one.
inline void typeInto(QGraphicsScene* scene, const QString& text)
{
    for (QGraphicsItem* item : scene->items()) {
        if (auto* edited = dynamic_cast<WqTextItem*>(item); edited && edited->isEditing()) {
            QKeyEvent key(QEvent::KeyPress, text == "\r" ? Qt::Key_Return : Qt::Key_A, Qt::NoModifier, text);
            scene->sendEvent(item, &key);
        }
    }
}

/// All that can be seen of the figures, from the bottom to the top.
inline QStringList figuresOf(const QGraphicsScene* scene)
{
    QStringList figures;
    for (QGraphicsItem* item : scene->items(Qt::AscendingOrder)) {
        QJsonObject record{{"posx", item->x()}, {"posy", item->y()}};
        dynamic_cast<WqShapeBase*>(item)->serialize(record);
        figures << WqWhiteboardTools::jsonToString(record);
    }
    return figures;
}
