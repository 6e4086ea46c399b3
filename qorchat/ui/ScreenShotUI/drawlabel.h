#pragma once

#include <optional>
#include <QPen>
#include <QPixmap>
#include <QWidget>

class DrawTextEdit;

/// The clear sheet over a screenshot's region, on which the user draws and writes. Without a tool it leaves the mouse
/// to its parent.
class DrawLabel : public QWidget
{
    Q_OBJECT

public:
    enum DrawType { NoTool = -1, Rectangle, Ellipse, Arrow, Brush, Text };

    explicit DrawLabel(QWidget* parent = nullptr);
    ~DrawLabel() override;

    // For what is drawn from now on.
    void setDrawType(DrawType type);
    void setPenColor(const QColor& colour);
    void setPenWidth(int width) { m_pen.setWidth(width); }
    void setFontSize(const QFont& font) { m_font = font; }

    /// Ends the typing in the open text, if there is one.
    void finishText();
    /// Takes back the newest item.
    void revokePaint();
    /// Drops all items, and the tool.
    void clearPaint();
    /// Clears, and leaves the screen until the next region.
    void hideLastScreen();

    // Not used by the client itself.
    /// A picture beneath the items.
    void setCutPixmap(const QPixmap& picture);

signals:
    void sig_drawInfoCountChange(int nCount);

protected:
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    void paintEvent(QPaintEvent* event) override;

private:
    struct DrawInfo
    {
        DrawType type;
        QPen pen;
        QPolygon points;             ///< Where the pointer has been.
        DrawTextEdit* box = nullptr; ///< Of a text, which draws itself.
    };

    static void paintItem(QPainter& painter, const DrawInfo& item);
    void beginText(const QPoint& at);
    void slot_onEditFinished(DrawTextEdit* box);
    void dropBox(DrawTextEdit* box);
    void changed();

    DrawType m_type = NoTool;
    QPen m_pen{Qt::red, 1, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin};
    QFont m_font;
    QPixmap m_ground;
    QList<DrawInfo> m_items; ///< Oldest first.
    std::optional<DrawInfo> m_underWay;
};
