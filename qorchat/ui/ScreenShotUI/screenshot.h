#pragma once

#include <QPointer>
#include <QWidget>

class DrawLabel;
class QLabel;
class ShotActionBar;

/// Freezes the screen under the pointer, and lets the user choose a region of it and draw on that. The picture goes to
/// the clipboard and to whoever asked for it, or into a file of the user's choice.
class ScreenShot : public QWidget
{
    Q_OBJECT

public:
    /// Made at the first call; it ends with the application object.
    static ScreenShot* instance();
    /// Whether the desktop lets a program read its screen.
    static bool canGrab();

    /// For the next capture: who gets its picture, and in which file.
    void setShotPixmap(QWidget* target, const QString& path);
    /// Nothing happens while a capture runs.
    void beginShotPixmap();
    /// A capture of this picture, which is shown in this area of the desktop.
    void beginWith(const QPixmap& capture, const QRect& area);
    /// Back to where no region is chosen.
    void reInit();

    /// Turns the beginning and the end of a drag into its upper left and lower right corners.
    void calPoint(QPoint& first, QPoint& second) const;

    // Not used by the client itself.
    /// The last finished picture.
    QPixmap getScreenCutPixmap() const { return QPixmap::fromImage(m_result); }
    /// Finishes the picture as it is now, and puts the buttons away.
    void setCutLabelPixmap();

signals:
    /// The file is written.
    void sigShotPixmapToWindow(QWidget* widget, QString fullFileNamePath);
    /// At the end of every capture, also of one that gave a picture.
    void sigCancelScreenShot();

protected:
    void closeEvent(QCloseEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    void mouseDoubleClickEvent(QMouseEvent* event) override;
    void paintEvent(QPaintEvent* event) override;

private:
    enum Drag { NoDrag, Selecting, Moving };

    ScreenShot();
    void select(const QRect& region);
    void showInfo(const QString& text);
    /// The region with what was drawn on it, in the screen's own pixels.
    QImage finishPicture();
    /// A failure is told, and the capture goes on.
    bool write(const QImage& picture, const QString& path);
    void addShotPixmapToWindow();
    void saveShotPixmap();

    DrawLabel* const m_canvas;
    QLabel* const m_info;
    ShotActionBar* const m_actions;
    QPointer<QWidget> m_target;
    QString m_path;
    QPixmap m_capture;
    QImage m_result;
    QRect m_selection;
    Drag m_drag = NoDrag;
    QPoint m_grip; ///< Where the selecting began, or where in the region it is held.
};

/// "20240305140709.png", for this moment.
QString screenShotName();
