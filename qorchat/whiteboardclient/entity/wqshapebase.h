#pragma once

#include "tools/jsonreader.h"

#include <QColor>
#include <QCursor>

class WqWhiteBoardContext;

/// The names of the tools, and of the figures that they make.
namespace FigureType {
inline constexpr char Line[] = "T_Line";
inline constexpr char Rectangle[] = "T_Rectangle";
inline constexpr char Oval[] = "T_Oval";
inline constexpr char Triangle[] = "T_Triangle";
inline constexpr char Graffiti[] = "T_Graffiti";
inline constexpr char ArrowSoild[] = "T_ArrowSoild";
inline constexpr char Arrow[] = "T_Arrow";
inline constexpr char Text[] = "T_Text";
inline constexpr char Erase[] = "T_Erase";
} // namespace FigureType

/// What shapes and texts have in common: who they are, and their record.
class WqShapeBase
{
public:
    /// Under this key a figure's item data holds its type.
    static constexpr int TYPE_KEY = 1;

    virtual ~WqShapeBase() = default;

    /// Adds the figure's keys to the object.
    virtual void serialize(QJsonObject& record) const = 0;
    /// Becomes what the record says. Anybody may have written it, so sizes and places are kept within limits.
    virtual void restore(const JsonReader& record) = 0;

    /// Empty until the service has stored the figure.
    QString getRecordID() const { return m_recordId; }
    void setRecordID(const QString& id) { m_recordId = id; }

    /// The nearest point at which a record may put something.
    static QPointF withinCanvas(const QPointF& point);
    /// "posx" and "posy".
    static QPointF positionIn(const JsonReader& record);

    const WqWhiteBoardContext* context = nullptr; ///< The scene's.
    int globalId = -1;                            ///< The service's number, by which figures are stacked.
    qint64 localId = -1;                          ///< The scene's number.
    QString figureType = FigureType::Line;

    // Not used by the client itself.
    QString detailId() const { return m_detailId; }
    void setDetailId(const QString& id) { m_detailId = id; }

protected:
    static QColor colorIn(const JsonReader& record, const char* name);
    static qint64 numberOf(const QColor& color) { return color.rgba(); }
    /// The cursor over a figure, unless the eraser is chosen.
    QCursor cursorOrEraser(Qt::CursorShape shape) const;

private:
    QString m_recordId;
    QString m_detailId;
};
