#include "whiteboardclient/entity/wqarrowsoild.h"

#include <cmath>

namespace {

constexpr int HEAD_LENGTH = 20;
constexpr qreal HEAD_ANGLE = 0.3; ///< To either side, in radians.

} // namespace

WqArrowSoild::WqArrowSoild()
    : Shapes(FigureType::ArrowSoild)
{
}

bool WqArrowSoild::isValid() const
{
    return static_cast<int>(qMax(frame().width(), frame().height())) > HEAD_LENGTH;
}

QPainterPath WqArrowSoild::outline() const
{
    const QPointF tip = m_end - m_start;
    QPainterPath path;
    path.lineTo(tip);
    if (isValid()) {
        const auto corner = [&tip](qreal turn) {
            const qreal angle = std::atan2(tip.y(), tip.x()) + turn;
            return tip - HEAD_LENGTH * QPointF(std::cos(angle), std::sin(angle));
        };
        path.addPolygon(QVector<QPointF>{tip, corner(-HEAD_ANGLE), corner(HEAD_ANGLE), tip});
    }
    return path;
}

QPen WqArrowSoild::pen() const
{
    return {m_strokeColor, m_strokeWidth, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin};
}
