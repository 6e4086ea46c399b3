#pragma once

#include "whiteboardclient/entity/shapes.h"

#include <memory>

/// A free-hand stroke. A long one can take seconds to draw, so another thread does that, once, and the stroke keeps the
/// picture.
class WqGraffiti : public Shapes
{
public:
    WqGraffiti();

    void setStartPoit(const QPointF& point) override;
    /// Extends the stroke.
    void setEndPoint(const QPointF& point) override;
    /// Becomes this stroke, which is made of straight pieces.
    void setPath(const QPainterPath& path);
    bool isValid() const override { return m_points.size() > 1; }
    void finish() override { keepPicture(true); }
    bool isWaiting() const override;
    void restore(const JsonReader& record) override;

    bool contains(const QPointF& point) const override;
    /// Whether the middle of the path lies on the stroke.
    bool collidesWithPath(const QPainterPath& path, Qt::ItemSelectionMode mode) const override;

protected:
    void draw(QPainter* painter, bool onScreen) const override;
    QPointF origin() const override { return m_points.boundingRect().topLeft(); }
    QPainterPath outline() const override;
    QPen pen() const override;
    QPolygonF points() const override { return m_points; }
    void setPoints(const QJsonArray& numbers) override;

private:
    struct Picture;

    void extend(const QPointF& point);
    /// Of a stroke that is seen already, nothing is missing meanwhile.
    void keepPicture(bool isSeen);
    bool hasPicture() const;

    std::shared_ptr<Picture> m_picture; ///< None for a short stroke, and while it is being drawn.
    QPolygonF m_points;
    qreal m_length = 0;
};
