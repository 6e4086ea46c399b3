#include "whiteboardclient/entity/wqgraffiti.h"

namespace {

constexpr int MOST_POINTS = 10000;
constexpr qreal LONGEST = 100000;

} // namespace

WqGraffiti::WqGraffiti()
    : Shapes(FigureType::Graffiti)
{
}

void WqGraffiti::setStartPoit(const QPointF& point)
{
    m_points = QVector<QPointF>{point};
    m_length = 0;
    reshape();
}

void WqGraffiti::setEndPoint(const QPointF& point)
{
    extend(point);
    reshape();
}

void WqGraffiti::setPath(const QPainterPath& path)
{
    m_points.clear();
    m_length = 0;
    for (int index = 0; index < path.elementCount(); ++index) {
        extend(path.elementAt(index));
    }
    reshape();
}

void WqGraffiti::setPoints(const QJsonArray& numbers)
{
    QPainterPath path(pointAt(numbers, 0));
    for (int index = 1; index < qMin(numbers.size() / 2, MOST_POINTS); ++index) {
        path.lineTo(pointAt(numbers, index));
    }
    setPath(path);
}

void WqGraffiti::extend(const QPointF& point)
{
    if (m_points.isEmpty()) {
        m_points << point;
    } else if (point != m_points.last() && m_points.size() < MOST_POINTS && m_length < LONGEST) {
        m_length += QLineF(m_points.last(), point).length();
        m_points << point;
    }
}

QPainterPath WqGraffiti::outline() const
{
    QPainterPath path;
    path.addPolygon(m_points.translated(-origin()));
    return path;
}

QPen WqGraffiti::pen() const
{
    return {m_strokeColor, m_strokeWidth, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin};
}
