#pragma once

#include <QWidget>

class QPushButton;

struct WaterMarkInfo
{
    enum Type { FrameMark = 0, LabelMark, PictureMark, TextMark };

    QRect rect;
    int type = FrameMark;
    QString text; ///< A name, a picture's path or a large text.

    bool operator==(const WaterMarkInfo& other) const
    {
        return rect == other.rect && type == other.type && text == other.text;
    }
};

/// Lies over a render area's tiles: marks, the sign of a recording, and two buttons while the pointer is there. It is a
/// child of the area and no window, so that it is see-through on every desktop and the engine's notices lie above it.
class WaterMarkWgt : public QWidget
{
    Q_OBJECT

public:
    explicit WaterMarkWgt(QWidget* parent = nullptr);

    void setWaterMarkInfo(const QList<WaterMarkInfo>& marks);
    QList<WaterMarkInfo> getWaterMarkInfo() const { return m_marks; }
    void showRecordStatus(bool isRecording);
    void setIsFullScreen(bool isFullScreen);

    // Not used by the client itself.
    /// Of frames.
    void setPenColor(const QColor& color);
    void setBrushColor(const QColor& color);

signals:
    void sig_mousePressLeft();
    void sig_mousePressRight();
    /// Also for the button that switches full screen.
    void sig_mouseDoubleClick();
    void sig_mouseMove();

protected:
    bool event(QEvent* event) override;
    void paintEvent(QPaintEvent*) override;

private:
    void paintMark(QPainter& painter, const WaterMarkInfo& mark) const;
    void paintRecordBadge(QPainter& painter) const;

    QPushButton* const m_information;
    QPushButton* const m_fullScreen;
    QList<WaterMarkInfo> m_marks;
    QColor m_penColor;
    QColor m_brushColor = Qt::transparent;
    bool m_isRecording = false;
};
