#pragma once

#include "whiteboardclient/entity/wqshapebase.h"

#include <QGraphicsItem>
#include <QPen>
#include <QPixmap>

/// A drawn figure. Each kind turns its points into an outline; painting, hitting and the record follow from that.
/// Points are the scene's, and stay as they were drawn when the item is moved.
class Shapes : public QGraphicsItem, public WqShapeBase
{
public:
    /// Null for a type that is no shape.
    static Shapes* create(const QString& type);

    virtual void setStartPoit(const QPointF& point);
    /// Follows the pointer while the shape is drawn.
    virtual void setEndPoint(const QPointF& point);
    /// To be called when it is drawn to its end.
    virtual void finish() {}
    /// Whether it is seen only later.
    virtual bool isWaiting() const { return false; }
    /// Whether it is worth keeping.
    virtual bool isValid() const { return true; }

    qint64 getItemid() const { return m_itemId; }
    void setItemid(qint64 id) { m_itemId = id; }

    void setStrokeWidth(float width);
    void setStrokeColor(const QColor& color);
    void setFillColor(const QColor& color);

    void serialize(QJsonObject& record) const override;
    void restore(const JsonReader& record) override;

    QRectF boundingRect() const override;
    /// The outline, widened: the inside of a closed shape isn't hit.
    QPainterPath shape() const override;
    void paint(QPainter* painter, const QStyleOptionGraphicsItem* option, QWidget* widget) override;

    // Not used by the client itself.
    void setCursorBySVG(const QString& path) { setCursor(QPixmap(path)); }

protected:
    explicit Shapes(const QString& type);

    /// Where the item stands, and the outline as seen from there.
    virtual QPointF origin() const { return frame().topLeft(); }
    virtual QPainterPath outline() const = 0;
    /// On the screen it may be left out for a while.
    virtual void draw(QPainter* painter, bool onScreen) const;
    virtual QPen pen() const;
    virtual QBrush brush() const { return Qt::NoBrush; }
    /// The record's "points".
    virtual QPolygonF points() const { return QVector<QPointF>{m_start, m_end}; }
    virtual void setPoints(const QJsonArray& numbers);

    /// To be called when the points have changed.
    void reshape();
    /// The rectangle between start and end.
    QRectF frame() const { return QRectF(m_start, m_end).normalized(); }
    static QPointF pointAt(const QJsonArray& numbers, int index);

    void hoverEnterEvent(QGraphicsSceneHoverEvent* event) override;
    void hoverLeaveEvent(QGraphicsSceneHoverEvent* event) override;
    void mousePressEvent(QGraphicsSceneMouseEvent* event) override;
    void mouseReleaseEvent(QGraphicsSceneMouseEvent* event) override;

    QPointF m_start;
    QPointF m_end;
    float m_strokeWidth = 1;
    QColor m_strokeColor = Qt::black;
    QColor m_fillColor = Qt::transparent;

    static constexpr float HIT_WIDTH = 6;

private:
    qint64 m_itemId = -1;
    QPainterPath m_outline;
    QRectF m_bounds;                 ///< Of the outline.
    mutable QPainterPath m_hitShape; ///< Made when first asked for.
    bool m_isScaling = false;        ///< Pressed with Alt, far from the centre.
};
