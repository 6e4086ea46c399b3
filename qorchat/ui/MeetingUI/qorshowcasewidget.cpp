/*
 * Arranges the own picture and a fixed set of remote tiles, created once and used again, in a grid
 * or in one large tile with a strip below. Layouts arrive at onLayoutIndication, which only stores
 * them until onCallConnected's delay has passed. After that fillShowcase takes the tiles out of
 * both places and puts back the ones to show. Names and the speaker arrive separately and find
 * their tile by window handle or user id.
 */
#include "ui/MeetingUI/qorshowcasewidget.h"

#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "ui/MeetingUI/confpreviewwgt.h"

#include <cmath>
#include <QDebug>
#include <QGridLayout>
#include <QSet>
#include <QTimer>

namespace {

constexpr int STRIP_TILE_WIDTH = 200;
constexpr int MOST_SHOWN = 4;
constexpr int GALLERY_PLACES = 16;

// Deletes the layout items only; the tiles live on, hidden, to be placed again. Each item must
// hold a widget.
void empty(QLayout* layout)
{
    while (QLayoutItem* item = layout->takeAt(0)) {
        item->widget()->hide();
        delete item;
    }
}

QSet<void*> windowsOf(const EVLayoutIndication& layout)
{
    QSet<void*> windows;
    for (unsigned i = 0; i < std::min(layout.sites_size, EVLayoutIndication::MOST_SITES); ++i) {
        windows << layout.sites[i].window;
    }
    return windows;
}

void giveName(ConfPreviewWgt* tile, const QString& text)
{
    tile->setCurUserName(text);
    tile->setTitle(text);
}

} // namespace

// Fills a square that grows by one ring at a time: 0 goes to (0, 0), then 1 to 3 go to (0, 1), (1,
// 0) and (1, 1), and 4 starts the next ring at (0, 2). Outside 0 to 15, x and y stay as the caller
// set them.
void calcGalleryPos(int pos, int& x, int& y)
{
    if (pos < 0 || pos >= GALLERY_PLACES) {
        qDebug() << "Error, calcGalleryPos size=" << pos;
        return;
    }
    const int ring = int(std::sqrt(pos));
    const int rest = pos - ring * ring;
    x = std::min(rest, ring);
    y = rest < ring ? ring : rest - ring;
}

QorFloatScrollBox::QorFloatScrollBox(QWidget* parent)
    : QScrollArea(parent)
    , m_row(new QHBoxLayout(new QWidget(this)))
{
    setObjectName("floatScrollBox");
    setFixedHeight(150);
    setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    setVerticalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    setWidgetResizable(true);
    m_row->setContentsMargins({});
    m_row->setSpacing(0);
    setWidget(m_row->parentWidget());
}

ConfPreviewWgt* QorFloatScrollBox::pushBackBox(ConfPreviewWgt* tile)
{
    tile->setFixedWidth(STRIP_TILE_WIDTH);
    m_row->addWidget(tile);
    updateMainWidgetWidth();
    tile->show();
    return tile;
}

void QorFloatScrollBox::updateMainWidgetWidth()
{
    widget()->setFixedWidth(STRIP_TILE_WIDTH * m_row->count());
}

void QorFloatScrollBox::resetBox()
{
    empty(m_row);
}

QorShowcaseWidget::QorShowcaseWidget(QWidget* parent)
    : QWidget(parent)
    , m_grid(new QGridLayout)
    , m_strip(new QorFloatScrollBox)
    , m_local(new ConfPreviewWgt(this))
{
    setObjectName("QorShowcaseWidget");
    resize(600, 400);
    auto* column = new QVBoxLayout(this);
    column->setContentsMargins({});
    column->setSpacing(0);
    column->addLayout(m_grid, 1);
    column->addWidget(m_strip);
    m_local->hide();
    // A handle and its tile share one index, on which tileOf relies.
    for (void*& handle : m_remoteHandles) {
        m_remotes << new ConfPreviewWgt(this);
        m_remotes.last()->hide();
        handle = m_remotes.last()->winId();
    }
    setEnabled(false);
}

void* QorShowcaseWidget::getLocalWinId() const
{
    return m_local->winId();
}

void QorShowcaseWidget::onCallConnected()
{
    auto* delay = new QTimer(this);
    connect(delay, &QTimer::timeout, this, [this, delay] {
        delay->deleteLater();
        m_isShowing = true;
        onLayoutIndication(m_layout);
    });
    delay->setSingleShot(true);
    delay->start(std::chrono::seconds(3));
}

void QorShowcaseWidget::onLayoutIndication(const EVLayoutIndication& layout)
{
    // Once showing, a layout without sites is ignored, and in strip mode so is one with the same
    // windows. While m_streams is 0 nothing counts as the same, which lets the stored layout
    // through when it is replayed and would be compared with itself.
    if (!m_isShowing) {
        m_layout = layout;
    } else if (layout.sites_size != 0 && !(m_streams != 0 && m_mode == STRIP_MODE && checkLayoutSame(layout))) {
        m_layout = layout;
        m_streams = int(std::min(layout.sites_size, EVLayoutIndication::MOST_SITES));
        fillShowcase();
    }
}

bool QorShowcaseWidget::checkLayoutSame(const EVLayoutIndication& layout) const
{
    // Comparing sets leaves the order of the sites out of account.
    return layout.sites_size == m_layout.sites_size && windowsOf(layout) == windowsOf(m_layout);
}

bool QorShowcaseWidget::setLayoutMode(int mode)
{
    m_mode = mode;
    // In other cases the tiles stay where they are until the next layout is indicated.
    if (mode == STRIP_MODE || m_streams == 1) {
        fillShowcase();
    }
    if (mode == STRIP_MODE) {
        speakerClearAll();
    }
    return true;
}

void QorShowcaseWidget::fillShowcase()
{
    reset_all_box();
    m_strip->setVisible(m_mode == STRIP_MODE);
    m_mode == STRIP_MODE ? fillScrollBox() : fillGrid();
}

/// The first three sites, and then the own picture.
void QorShowcaseWidget::fillGrid()
{
    for (const ev::engine::EVSite& site : m_layout.sites) {
        ConfPreviewWgt* tile = site.window ? tileOf(site.window) : nullptr;
        // A tile already in the grid isn't added twice, and the limit of three leaves the fourth
        // place to the own picture.
        if (tile && tile != m_local && m_grid->indexOf(tile) < 0 && m_grid->count() < MOST_SHOWN - 1) {
            gridPushbackBox(tile);
        }
    }
    gridPushbackBox(m_local);
}

void QorShowcaseWidget::fillScrollBox()
{
    // With five streams the first remote tile goes large into the grid, and the own picture and
    // the next three remote tiles go into the strip.
    m_strip->pushBackBox(m_local);
    if (m_streams > 0) {
        gridPushbackBox(m_remotes.first());
    }
    for (int i = 1; i < std::min(m_streams, MOST_SHOWN); ++i) {
        m_strip->pushBackBox(m_remotes[i]);
    }
}

void QorShowcaseWidget::gridPushbackBox(QWidget* widget)
{
    // These values stand if calcGalleryPos refuses the position: the first column of a new row.
    int row = m_grid->rowCount();
    int column = 0;
    calcGalleryPos(m_grid->count(), row, column);
    // Lifts the fixed width that pushBackBox may have set.
    widget->setMinimumSize(0, 0);
    widget->setMaximumSize(QWIDGETSIZE_MAX, QWIDGETSIZE_MAX);
    m_grid->addWidget(widget, row, column);
    widget->show();
}

void QorShowcaseWidget::reset_all_box()
{
    m_strip->resetBox();
    empty(m_grid);
}

ConfPreviewWgt* QorShowcaseWidget::tileOf(void* winId) const
{
    const auto found = std::find(m_remoteHandles.begin(), m_remoteHandles.end(), winId);
    if (found != m_remoteHandles.end()) {
        return m_remotes[int(found - m_remoteHandles.begin())];
    }
    if (winId == getLocalWinId()) {
        return m_local;
    }
    qWarning() << "Invalid winId, return";
    return nullptr;
}

void QorShowcaseWidget::initMySelfVideo(const QString& name)
{
    m_myName = name.section(',', 0, 0);
    if (m_myName == appContext()->getMyUserName()) {
        m_myName = appContext()->getMySelfInfo()->getDisplayName();
    }
    giveName(m_local, m_myName);
    giveName(m_remotes.first(), m_myName);
}

void QorShowcaseWidget::updateWinIdName(void* winId, const QString& name)
{
    ConfPreviewWgt* tile = tileOf(winId);
    const QStringList parts = name.split(',');
    // From "a,Ann,b,userId=7" the id is 7, and the tile shows that person's display name, or Ann
    // if nobody is found. Three parts skip the lookup, and other counts change nothing. An empty
    // name puts the own name back on the local and the first remote tile.
    if (tile && name.isEmpty()) {
        initMySelfVideo(m_myName);
    } else if (tile && (parts.size() == 3 || parts.size() == 4)) {
        const QString userId = QString(parts.last()).remove("userId=");
        const WqUserPointer known = parts.size() == 4 ? appContext()->getPersonByID(userId) : nullptr;
        giveName(tile, known ? known->getDisplayName() : parts[1]);
        tile->setCurUserId(userId);
    }
}

void QorShowcaseWidget::updateVideoNameByUserId(const QString& userId, const QString& name)
{
    // The search reaches the tiles inside the strip too. An empty name makes setTitle fall back on
    // the stored one.
    for (ConfPreviewWgt* tile : findChildren<ConfPreviewWgt*>()) {
        if (tile->curUserId() == userId) {
            tile->setTitle(name);
        }
    }
}

void QorShowcaseWidget::speakerClearAll()
{
    for (ConfPreviewWgt* tile : findChildren<ConfPreviewWgt*>()) {
        tile->showFrame(false);
    }
}

void QorShowcaseWidget::updateSpeaker(void* winId)
{
    speakerClearAll();
    // In strip mode nobody is marked; elsewhere the clearing before leaves one frame at most.
    if (ConfPreviewWgt* tile = m_mode == STRIP_MODE ? nullptr : tileOf(winId)) {
        tile->showFrame(true);
    }
}
