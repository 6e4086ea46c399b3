#pragma once

#include <QImage>
#include <QRasterWindow>

/// A picture in a native window of the program, also where the widget behind that window paints nothing any more. It
/// belongs to that window, and ends with it.
class CameraView : public QRasterWindow
{
    Q_OBJECT
public:
    /// An empty frame fills the window, whatever size it takes. Null when the program has no such window.
    static CameraView* open(WId window, const QRect& frame);

    void show(const QImage& picture);

protected:
    void paintEvent(QPaintEvent*) override;

private:
    CameraView(QWindow& parent, const QRect& frame);

    QImage m_picture;
};
