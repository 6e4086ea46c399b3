#pragma once

#include <array>
#include <QScrollArea>

class ConfPreviewWgt;
class QGridLayout;
class QHBoxLayout;

namespace ev::engine {

struct EVSite
{
    void* window = nullptr; ///< Where the engine draws it; null for an empty one.
};

/// Which videos an engine shows that draws each into a window of its own.
struct EVLayoutIndication
{
    static constexpr unsigned MOST_SITES = 25;

    unsigned sites_size = 0;
    std::array<EVSite, MOST_SITES> sites;
};

} // namespace ev::engine

using ev::engine::EVLayoutIndication;

/// The cell of a gallery that grows in square rings: x is the row, y the column. They stay for a position beyond 15.
void calcGalleryPos(int pos, int& x, int& y);

/// A strip of tiles of equal width.
class QorFloatScrollBox : public QScrollArea
{
    Q_OBJECT

public:
    explicit QorFloatScrollBox(QWidget* parent = nullptr);

    ConfPreviewWgt* pushBackBox(ConfPreviewWgt* tile);
    /// Hides its tiles.
    void resetBox();
    /// Fits the row to its tiles.
    void updateMainWidgetWidth();

private:
    QHBoxLayout* const m_row;
};

/// Arranges the tiles of such an engine: up to four in a grid, or one above a strip. The tiles are made once, so that
/// their handles hold for its whole life. Nothing in the client uses it.
class QorShowcaseWidget : public QWidget
{
    Q_OBJECT

public:
    static constexpr int STRIP_MODE = 2; ///< Every other number is the grid.

    explicit QorShowcaseWidget(QWidget* parent = nullptr);

    bool setLayoutMode(int mode);
    void** getRemoteWinIdArray() { return m_remoteHandles.data(); }
    void* getLocalWinId() const;

    void initMySelfVideo(const QString& name);
    /// The engine's name is "…,NAME,userId=ID" or "…,NAME,…,userId=ID".
    void updateWinIdName(void* winId, const QString& name);
    void updateVideoNameByUserId(const QString& userId, const QString& name);
    void updateSpeaker(void* winId);
    void speakerClearAll();
    void reset_all_box();
    void gridPushbackBox(QWidget* widget);

public slots:
    void onLayoutIndication(const ev::engine::EVLayoutIndication& layout);
    /// Layouts are shown from three seconds later on; until then only the last one is kept.
    void onCallConnected();

private:
    void fillShowcase();
    void fillGrid();
    void fillScrollBox();
    bool checkLayoutSame(const EVLayoutIndication& layout) const;
    ConfPreviewWgt* tileOf(void* winId) const;

    QGridLayout* const m_grid;
    QorFloatScrollBox* const m_strip;
    ConfPreviewWgt* const m_local;
    QList<ConfPreviewWgt*> m_remotes;
    std::array<void*, EVLayoutIndication::MOST_SITES> m_remoteHandles{};
    QString m_myName;
    EVLayoutIndication m_layout;
    int m_mode = STRIP_MODE;
    int m_streams = 0; ///< In the layout that is shown.
    bool m_isShowing = false;
};
