/*
 * Turns a layout record and the list of devices into placed and named tiles. tiles() chooses one
 * of two ways: builtInTiles() takes a numbered model of the conference library, and serverTiles()
 * takes the windows that the record describes one by one. Shared content leads to the built-in way
 * even when the server sets the layout. Both ways compute a tile's rectangle first and then let
 * show() put somebody into it.
 */
#include "ui/MeetingUI/tilelayout.h"

#include "logic/wqconfctrl.h"
#include "ui/MeetingUI/meetingparts.h"

#include <algorithm>

using namespace QORCLOUD;
using namespace QORCLOUD::CONF;

namespace {

const QString NOBODY = "-1";
// The speaker comes on top of this cap, so a speaker layout can ask for 33 places.
constexpr int MOST_TILES = 32;
/// Three rows of two, beside shared content.
constexpr int NARROW_GALLERY = 32;

// The name known for the device wins, and otherName fills in where that is empty. The rectangle
// isn't touched, so a tile that is already placed can be filled a second time.
void show(SdkUserLayout& tile, const QString& deviceId, TileType type, const QString& otherName = {})
{
    const QString name = WqConfCtrl::Instance()->getDisplayNameByDeviceId(deviceId);
    tile.deviceId = deviceId.toStdString();
    tile.displayname = (name.isEmpty() ? otherName : name).toStdString();
    tile.type = type;
    tile.isShow = true;
}

/// An entry of a display list is "USER|ID|NAME" or "ENDPOINT|ID|NAME". Another one changes nothing.
void showEntry(SdkUserLayout& tile, const QString& entry, TileType type)
{
    const QStringList parts = entry.split('|');
    if (parts.size() >= 3 && parts[0] == "USER") {
        show(tile, WqConfCtrl::Instance()->getDeviceIdByUserId(parts[1]), type, parts[2]);
    } else if (parts.size() >= 3 && parts[0] == "ENDPOINT") {
        show(tile, parts[1], type, parts[2]);
    }
}

/// The conference library's number for a mode, and how many places it has apart from the speaker's.
struct Grid
{
    int model;
    int fewest;
    int most;
};

// Shared content overrides the mode. A fixed gallery gets its model from rows and columns: mode 25
// is 2x3, hence model 23 with exactly 6 places. The automatic modes ask for userCount places at
// least.
Grid gridOf(const WqConfLayout& layout)
{
    if (layout.contentSharing) {
        return {NARROW_GALLERY, 0, MOST_TILES};
    }
    const bool hasSpeaker = LayoutMode::showsSpeaker(layout.layoutMode);
    for (const LayoutMode::Choice& choice : LayoutMode::CHOICES) {
        if (const int places = choice.rows * choice.columns; choice.mode == layout.layoutMode) {
            return {hasSpeaker ? Layout_Speaker_Auto : 10 * choice.rows + choice.columns, places, places};
        }
    }
    return {hasSpeaker ? Layout_Speaker_Auto : Layout_Gallery_Auto, layout.userCount, MOST_TILES};
}

} // namespace

TileLayout::Tiles TileLayout::tiles() const
{
    return MeetingParts::isSetByServer(layout) && !layout.contentSharing ? serverTiles() : builtInTiles();
}

TileLayout::Tiles TileLayout::builtInTiles() const
{
    const Grid grid = gridOf(layout);
    const bool hasSpeaker = grid.model == Layout_Speaker_Auto;
    QStringList shown = devices.mid(0, grid.most);
    // A place without a device gets its own index as id, so that no two of them are alike: a 2x2
    // gallery with two devices adds "2" and "3".
    while (shown.size() < grid.fewest) {
        shown << QString::number(shown.size());
    }
    // Put in front only after cutting and padding, so that the speaker takes none of the other
    // places. Index 0 must be his, as the loop below goes by it.
    if (hasSpeaker) {
        shown.prepend(speaker.isEmpty() ? NOBODY : speaker);
    }

    const auto* geometry = WqConfCtrl::Instance();
    int width = 0;
    int height = 0;
    geometry->getAspectRatio(area, grid.model, shown.size(), width, height);
    const QorRECT whole = geometry->CalulateAspectRatioRect(area, width, height);
    Tiles tiles;
    for (int i = 0; i < shown.size(); ++i) {
        SdkUserLayout tile;
        tile.rc = geometry->CalulateElementRect(whole, grid.model, shown.size(), i);
        // A rectangle that ends at 0,0 means no place in this model; such an entry is dropped.
        if (tile.rc.right != 0 || tile.rc.bottom != 0) {
            show(tile, shown[i], hasSpeaker && i == 0 ? Tile_ActiveSpeaker : Tile_Fixed);
            tiles.push_back(tile);
        }
    }
    return tiles;
}

TileLayout::Tiles TileLayout::serverTiles() const
{
    QStringList free = devices;
    Tiles tiles;
    Tiles automatic;
    // The keys are numbers kept as text. Counting up keeps 2 before 10, which the order of text
    // would not; a missing number is skipped.
    for (int order = 1; order <= layout.windowMap.size(); ++order) {
        const auto window = layout.windowMap.find(QString::number(order));
        if (window == layout.windowMap.end()) {
            continue;
        }
        const auto group = layout.windowGroupMap.value(window->windowGroupId);
        SdkUserLayout tile;
        tile.rc = placeOf(*window);
        // What stays if fill() changes nothing, such as for a loop without entries: the device at
        // the window's own position in the list.
        show(tile, devices.value(order - 1, NOBODY), Tile_Automatic);
        if (group.type == "AUTO") {
            // Automatic windows wait until the others have taken their people. With devices A, B
            // and C, a first window that is automatic and a second one fixed on A, the first gets
            // B. They therefore stand last in the result.
            automatic.push_back(tile);
        } else if (group.type != "FIX" || !group.displayKeys.isEmpty()) {
            fill(tile, group, free);
            tiles.push_back(tile);
        }
    }
    for (SdkUserLayout& tile : automatic) {
        show(tile, free.isEmpty() ? NOBODY : free.takeFirst(), Tile_Automatic);
        tiles.push_back(tile);
    }
    return tiles;
}

QorRECT TileLayout::placeOf(const WqConfLayout::WindowInfo& window) const
{
    CustomLayoutInfo cell;
    // The layout's width and height serve twice: as the proportions of the whole, and below as its
    // numbers of columns and rows.
    cell.rect = WqConfCtrl::Instance()->CalulateAspectRatioRect(area, layout.width, layout.height);
    cell.rows = layout.height;
    cell.columns = layout.width;
    cell.topIndex = window.top;
    cell.bottomIndex = window.bottom;
    cell.leftIndex = window.left;
    cell.rightIndex = window.right;
    return WqConfCtrl::Instance()->CalulateCustomRect(cell);
}

void TileLayout::fill(SdkUserLayout& tile, const WqConfLayout::WindowGroupInfo& group, QStringList& free) const
{
    const QStringList& entries = group.displayKeys;
    // The speaker isn't taken out of the free ones, so he can appear in an automatic window as
    // well.
    if (group.type == "ACTIVE_SPEAKER") {
        show(tile, speaker.isEmpty() ? devices.value(0) : speaker, Tile_ActiveSpeaker);
    } else if (group.type == "FIX") {
        // first() needs an entry; serverTiles() has already left out a fixed window without any.
        showEntry(tile, entries.first(), Tile_Fixed);
        free.removeOne(QString::fromStdString(tile.deviceId));
    } else if (group.type == "LOOP" && !entries.isEmpty() && group.loopInterval > 0) {
        // The larger minus the smaller, as an unsigned difference would wrap if this clock were
        // behind the start. With three entries, an interval of 10000 and 45000 passed, 4 % 3 picks
        // the second entry.
        const quint64 passed =
            std::max<quint64>(now, group.loopStartTime) - std::min<quint64>(now, group.loopStartTime);
        showEntry(tile, entries[int(passed / group.loopInterval % entries.size())], Tile_Loop);
        for (const QString& entry : entries) {
            if (const QStringList parts = entry.split('|'); parts.size() >= 3) {
                free.removeOne(WqConfCtrl::Instance()->getDeviceIdByUserId(parts[1]));
            }
        }
    }
}
