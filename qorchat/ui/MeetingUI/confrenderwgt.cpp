/*
 * Keeps the tiles and the marking overlay in step with the size, visibility and speaker of one
 * drawing area. Resize and show events lead through fitContents to reqDoLayout, and a change of
 * speaker leads there directly. TileLayout then plans the tiles, WqConfCtrl receives them, and the
 * overlay gets marks computed from the same tiles. Double clicks and mouse moves on the overlay
 * leave through WqConfCtrl's signals.
 */
#include "ui/MeetingUI/confrenderwgt.h"

#include "logic/wqconfctrl.h"
#include "ui/MeetingUI/meetingparts.h"

#include <algorithm>
#include <QDateTime>
#include <QEvent>

using namespace QORCLOUD;
using namespace QORCLOUD::CONF;

namespace {

constexpr int GAP = 4; ///< Around each tile, and once more around all of them.

QRect rectOf(const SdkUserLayout& tile)
{
    return QRect(tile.rc.left, tile.rc.top, tile.rc.right - tile.rc.left, tile.rc.bottom - tile.rc.top);
}

bool hasType(const TileLayout::Tiles& tiles, int type)
{
    return std::any_of(tiles.begin(), tiles.end(), [type](const SdkUserLayout& tile) { return tile.type == type; });
}

} // namespace

ConfRenderWgt::ConfRenderWgt(QWidget* parent)
    : QWidget(parent)
    , m_overlay(new WaterMarkWgt(this))
    , m_turns(new QTimer(this))
{
    setAttribute(Qt::WA_StyledBackground);
    setAttribute(Qt::WA_DontCreateNativeAncestors);
    m_turns->setSingleShot(true);
    m_turns->setInterval(std::chrono::seconds(1));

    auto* meetings = WqConfCtrl::Instance();
    connect(m_turns, &QTimer::timeout, this, &ConfRenderWgt::reqDoLayout);
    connect(meetings, &WqConfCtrl::sig_onActiveUserChange, this, &ConfRenderWgt::slot_onActiveUserChange);
    connect(m_overlay, &WaterMarkWgt::sig_mouseDoubleClick, this, &ConfRenderWgt::doubleClickWaterMark);
    connect(m_overlay, &WaterMarkWgt::sig_mouseMove, this, &ConfRenderWgt::mouseMoveWaterMark);
    connect(m_overlay, &WaterMarkWgt::sig_mousePressLeft, this, &ConfRenderWgt::pressWaterMark);
    connect(meetings, &WqConfCtrl::sig_onConfWgtPosChange, this, &ConfRenderWgt::moveWaterMark);
}

void ConfRenderWgt::moveWaterMark()
{
    moveWaterMarkByPt(m_overlay, {});
}

// Works for a child, placed in its parent's coordinates, and for a window, placed in the screen's.
// A null pointer is ignored.
void ConfRenderWgt::moveWaterMarkByPt(QWidget* pWgt, QPoint pt)
{
    if (!pWgt) {
        return;
    }
    if (!pWgt->isWindow()) { // Not raised: the engine's notices lie above the overlay.
        pWgt->move(pWgt->parentWidget()->mapFromGlobal(mapToGlobal(pt)));
        return;
    }
    const bool fits = width() >= pWgt->width() && height() >= pWgt->height();
    pWgt->setWindowOpacity(fits ? 1 : 0);
    if (fits) {
        pWgt->move(mapToGlobal(pt));
        pWgt->raise();
    }
}

void ConfRenderWgt::resizeWaterMark()
{
    m_overlay->resize(size());
    moveWaterMark();
}

void ConfRenderWgt::pressWaterMark()
{
    activateWindow();
    showWaterMark();
}

void ConfRenderWgt::doubleClickWaterMark()
{
    emit WqConfCtrl::Instance()->sig_onConfRenderDoubleClick();
}

void ConfRenderWgt::mouseMoveWaterMark()
{
    emit WqConfCtrl::Instance()->sig_onConfRenderMouseMove();
}

/// The engine knows the widget, and so needs its native window no longer. Qt would put that one back into the frame
/// while the desktop still lets go of it, which may leave it alone on the screen, or with its former picture.
void ConfRenderWgt::setDisplayType(DisplayType type)
{
    setAttribute(Qt::WA_NativeWindow, false);
    setWindowFlags(type == FloatingDisplay ? Qt::Tool | Qt::CustomizeWindowHint | Qt::WindowTitleHint
                                           : Qt::WindowFlags(Qt::Widget));
}

bool ConfRenderWgt::event(QEvent* event)
{
    // Ignoring the event keeps a floating area open when its window is told to close.
    if (event->type() == QEvent::Close) {
        event->ignore();
        return true;
    }
    if (event->type() == QEvent::Resize || event->type() == QEvent::Show) {
        fitContents();
    }
    return QWidget::event(event);
}

void ConfRenderWgt::fitContents()
{
    resizeWaterMark();
    // Shared content has no tiles to plan: its container's size is passed on, and reqDoLayout
    // returns at once.
    if (m_renderType == ShareRender) {
        WqConfCtrl::Instance()->setShareContainerSize(rect(), devicePixelRatioF());
    }
    reqDoLayout();
}

void ConfRenderWgt::reqDoLayout()
{
    // Nothing is planned out of sight. The timer isn't restarted either, and showing the area
    // begins anew.
    if (m_renderType != VideoRender || !isVisible() || window()->isMinimized()) {
        return;
    }
    auto* meetings = WqConfCtrl::Instance();
    TileLayout plan{MeetingParts::currentLayout(), QorRECT(GAP, GAP, width() - GAP, height() - GAP),
                    meetings->getDeviceIdListSort(), m_speaker, QDateTime::currentMSecsSinceEpoch()};
    m_tiles = plan.tiles();
    for (SdkUserLayout& tile : m_tiles) {
        // The plan's area already leaves GAP at its edges, and each tile gives up GAP on each
        // side. With a width of 808, tiles planned as 4 to 404 and 404 to 804 become 8 to 400 and
        // 408 to 800, so 8 pixels lie between tiles and at the edges.
        tile.rc = QorRECT(tile.rc.left + GAP, tile.rc.top + GAP, tile.rc.right - GAP, tile.rc.bottom - GAP);
    }
    meetings->setLayout(m_tiles, &plan.area, devicePixelRatioF());
    // This comes after the shrinking, since the marks take their rectangles from m_tiles.
    setWaterMarkInfo(marksFor(plan));
    // The timer fires once, so a looping tile is planned again after a second, and the chain ends
    // by itself when a plan has no such tile.
    if (hasType(m_tiles, Tile_Loop)) {
        m_turns->start();
    }
}

QList<WaterMarkInfo> ConfRenderWgt::marksFor(const TileLayout& plan) const
{
    // The frame comes first even if nobody is marked; its rectangle is then null.
    QList<WaterMarkInfo> marks{{highlightIn(plan.layout), WaterMarkInfo::FrameMark, {}}};
    for (const SdkUserLayout& tile : m_tiles) {
        if (tile.type != Tile_ActiveSpeaker && !plan.devices.contains(QString::fromStdString(tile.deviceId))) {
            marks.append({rectOf(tile), WaterMarkInfo::LabelMark, QString::fromStdString(tile.displayname)});
        }
    }
    return marks;
}

/// The speaker's own tile. A server's layout that names people has a window for the speaker, or marks nobody.
QRect ConfRenderWgt::highlightIn(const WqConfLayout& layout) const
{
    const bool isNamedByServer = layout.layoutMode == LayoutMode::Server && !layout.contentSharing &&
                                 std::any_of(m_tiles.begin(), m_tiles.end(),
                                             [](const SdkUserLayout& tile) { return tile.type != Tile_Automatic; });
    for (const SdkUserLayout& tile : m_tiles) {
        const bool isForSpeaker = tile.type == Tile_ActiveSpeaker;
        // In a server's layout that names people only a window of type Tile_ActiveSpeaker counts.
        // Otherwise that type is passed over, and the tile with the speaker's device is taken.
        if (isNamedByServer ? isForSpeaker : !isForSpeaker && tile.deviceId == m_speaker.toStdString()) {
            return rectOf(tile);
        }
    }
    return {};
}

void ConfRenderWgt::slot_onActiveUserChange(const QString& deviceId)
{
    const bool isOwn = deviceId == WqConfCtrl::Instance()->getDeviceId();
    // When the own device becomes the active one in a mode that shows the speaker, m_speaker keeps
    // the one before, and nothing is laid out anew.
    if (!isOwn || !LayoutMode::showsSpeaker(MeetingParts::currentLayout().layoutMode)) {
        m_speaker = deviceId;
        reqDoLayout();
    }
}
