#pragma once

#include <QImage>
#include <QWidget>

/// The viewer's surface: it draws one picture at a percentage of its size, turned in quarters, and lets a picture that
/// is larger than itself be moved.
class ImageLabel : public QWidget
{
    Q_OBJECT

public:
    explicit ImageLabel(QWidget* parent = nullptr);

    /// The size at which a picture is kept on a screen of this size. A long strip keeps its own, so that it can be
    /// read.
    static QSize getAdjustPicSize(const QSize& picture, const QSize& screen);

    /// Upright and fitted. The size is the one at 100 %, whatever the pixels of the picture.
    void setCenterImage(const QImage& picture, const QSize& size);
    /// The same picture with more or fewer pixels. Nothing moves.
    void setPixels(const QImage& picture);
    QImage picture() const { return m_picture; }

    /// The percentage at which the whole picture fits; at most 100.
    int getCurrentK() const;
    /// What lies under the surface's centre stays there. 0 is the fitted size.
    void setCurrentTransferRect(int percent);
    QRectF getCurrentTransferRect() const;
    bool fits() const;
    /// Never so far that a gap opens at an edge.
    void moveImage(const QPoint& by);

    /// In quarter turns, clockwise.
    void SetImageRotate(int quarters);
    int getImageRotate() const { return m_quarters; }

protected:
    void paintEvent(QPaintEvent* event) override;

private:
    QSize turnedSize() const { return m_quarters % 2 ? m_size.transposed() : m_size; }
    qreal scale() const { return (m_percent > 0 ? m_percent : getCurrentK()) / 100.0; }

    QImage m_picture;
    QSize m_size;
    int m_quarters = 0;
    int m_percent = 0;
    QPointF m_offset; ///< Of the picture's centre from the surface's, at 100 %.
};
