#pragma once

#include "ui/MeetingUI/tilelayout.h"
#include "ui/MeetingUI/watermarkwgt.h"

#include <QTimer>

/// Where the engine draws the meeting's videos, or what somebody shares. For videos it tells the engine who goes where,
/// and marks the speaker and the places of those who are absent.
class ConfRenderWgt : public QWidget
{
    Q_OBJECT

public:
    enum RenderType { VideoRender = 0, ShareRender = 1 };
    enum DisplayType { EmbeddedDisplay = 0, FloatingDisplay = 1 };

    explicit ConfRenderWgt(QWidget* parent = nullptr);

    void setRenderType(RenderType type) { m_renderType = type; }
    RenderType getRenderType() const { return m_renderType; }
    /// A floating area is a window of its own, above its parent's. Either change hides it.
    void setDisplayType(DisplayType type);
    DisplayType getDisplayType() const { return isWindow() ? FloatingDisplay : EmbeddedDisplay; }
    void showRecordStatus(bool isRecording) { m_overlay->showRecordStatus(isRecording); }
    void setIsFullScreen(bool isFullScreen) { m_overlay->setIsFullScreen(isFullScreen); }

    /// An area out of sight leaves that until it is shown.
    void reqDoLayout();

    void showWaterMark() { m_overlay->show(); }

    // Not used by the client itself.
    const TileLayout::Tiles& tiles() const { return m_tiles; }
    void hideWaterMark() { m_overlay->hide(); }

public slots:
    void slot_reqDoLayout() { reqDoLayout(); }
    /// Lays the overlay over the area, and keeps a modal dialog above both.
    void moveWaterMark();
    /// The point is one of the area. A window that doesn't fit into the area turns invisible instead.
    void moveWaterMarkByPt(QWidget* pWgt, QPoint pt);
    void resizeWaterMark();
    void pressWaterMark();
    void doubleClickWaterMark();
    void mouseMoveWaterMark();
    void setWaterMarkInfo(const QList<WaterMarkInfo>& infoList) { m_overlay->setWaterMarkInfo(infoList); }

protected:
    bool event(QEvent* event) override;

private:
    void slot_onActiveUserChange(const QString& deviceId);
    void fitContents();
    QList<WaterMarkInfo> marksFor(const TileLayout& plan) const;
    QRect highlightIn(const WqConfLayout& layout) const;

    WaterMarkWgt* const m_overlay;
    QTimer* const m_turns; ///< Runs while a window of the server's layout shows several people in turn.
    RenderType m_renderType = VideoRender;
    TileLayout::Tiles m_tiles;
    QString m_speaker;
};
