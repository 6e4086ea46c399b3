#pragma once

#include "avsdk.h"

#include <string>

namespace QORCLOUD::CONF {

/// How the videos of a window are arranged. A gallery of r rows and c columns has the value 10 * r + c.
enum LayoutModel : int {
    Layout_Server = 1, ///< the server decides
    Layout_Speaker_1x1 = 2,
    Layout_Speaker_Auto = 10,
    Layout_Gallery_1x1 = 11,
    Layout_Gallery_Auto = 20
};

/// What a native video container shows.
enum RenderType : int { Render_Participants = 0, Render_ActiveSpeaker = 1, Render_LocalVideo = 2, Render_Share = 3 };

/// Why somebody is shown in a tile.
enum TileType : int { Tile_Automatic = 0, Tile_ActiveSpeaker = 1, Tile_Fixed = 2, Tile_Loop = 3, Tile_Local = 11 };

/// One video tile.
struct UserLayout
{
    std::string userid; ///< the engine's id of the participant; when it is empty, that of the device counts
    std::string deviceId;
    std::string displayname;
    int type = 0; ///< a TileType
    QorRECT rc;
    bool isShow = false;
};

/// One cell of a grid that divides a rectangle. The cell lies between grid lines: 0 is the first, rows or columns the
/// last.
struct CustomLayoutInfo
{
    QorRECT rect;
    int spacing = 0;
    int margin = 0;
    int rows = 0;
    int columns = 0;
    int width = 0; ///< width : height is the aspect ratio of the whole layout
    int height = 0;
    int topIndex = 0;
    int bottomIndex = 0;
    int leftIndex = 0;
    int rightIndex = 0;
};

} // namespace QORCLOUD::CONF
