#pragma once

#include <array>
#include <QWidget>

class QLabel;
class QPushButton;

/// A tile for an engine that draws each video into a native window of its own. It lends that window, frames it with
/// bars that keep the video's shape, and names the participant below it. Nothing in the client uses it.
class ConfPreviewWgt : public QWidget
{
    Q_OBJECT

public:
    explicit ConfPreviewWgt(QWidget* parent = nullptr);
    /// For a tile whose ancestors stay without native windows. The further arguments mean nothing.
    ConfPreviewWgt(QWidget* parent, bool, int, int);

    /// Of the video's area, not of the tile.
    void* winId() const;
    void Update();
    /// The video's width divided by its height; 0 for no bars.
    void setVideoScale(float ratio);
    /// Ten characters at most are shown; an empty title stands for the user's name.
    void setTitle(const QString& title);
    /// Marks the speaker.
    void showFrame(bool isMarked);
    /// Without the plain background a picture stands in for the video.
    void paintBackground(bool isPlain);
    void RestoreDefaults();
    // The bars.
    void hideWidget();
    void showWidget();

    QString curUserId() const { return m_userId; }
    void setCurUserId(const QString& id) { m_userId = id; }
    QString curUserName() const { return m_userName; }
    void setCurUserName(const QString& name) { m_userName = name; }

public slots:
    void changeWinSize();
    void slot_onBtnClose();
    // These two concern only the tile whose handle they name.
    void slot_onPlayVideo(void* view, const QString& account, int deviceType, const QString& titleName);
    void slot_onStopVideo(void* view, const QString& account, int deviceType);
    void slot_stopCurVideo() { slot_onBtnClose(); }

protected:
    void paintEvent(QPaintEvent*) override;

private:
    enum Bar { Top, Bottom, Left, Right };

    void setBars(int height, int width);

    QWidget* const m_region;
    QWidget* const m_videoArea;
    QWidget* const m_titleBar;
    QLabel* const m_title;
    QPushButton* const m_close;
    const std::array<QWidget*, 4> m_bars;
    float m_ratio = 0;
    bool m_isPlain = true;
    QString m_userId;
    QString m_userName;
};

/// The same tile, which logs what the mouse and the layout do to it.
class ConfDisplayWgt : public ConfPreviewWgt
{
    Q_OBJECT

public:
    explicit ConfDisplayWgt(QWidget* parent = nullptr);
    ConfDisplayWgt(QWidget* parent, bool, int, int);

protected:
    bool event(QEvent* event) override;
};
