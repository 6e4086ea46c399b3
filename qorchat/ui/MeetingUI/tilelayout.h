#pragma once

#include "conflayout.h"
#include "dataDef/wqconflayout.h"

#include <vector>

using SdkUserLayout = QORCLOUD::CONF::UserLayout;

/// The ways to arrange the videos, as the conference's layout record keeps them.
namespace LayoutMode {

enum : int { Server = 1, SpeakerAuto = 10, GalleryAuto = 20 };

/// One that the user can pick: a speaker above so many others, or a gallery.
struct Choice
{
    int mode;
    const char* name;
    int rows;
    int columns;
};

inline constexpr Choice CHOICES[] = {{11, "1+1", 1, 1}, {12, "1+2", 1, 2}, {13, "1+3", 1, 3}, {14, "1+4", 1, 4},
                                     {21, "1x1", 1, 1}, {22, "1x2", 1, 2}, {23, "2x1", 2, 1}, {24, "2x2", 2, 2},
                                     {25, "2x3", 2, 3}, {26, "3x2", 3, 2}, {27, "3x3", 3, 3}, {28, "4x4", 4, 4}};

constexpr bool showsSpeaker(int mode)
{
    return mode >= SpeakerAuto && mode < GalleryAuto;
}

} // namespace LayoutMode

/// Works out who is shown where. A tile for nobody has the id "-1" or a bare number.
struct TileLayout
{
    using Tiles = std::vector<SdkUserLayout>;

    Tiles tiles() const;

    WqConfLayout layout;
    QORCLOUD::QorRECT area;
    QStringList devices; ///< Who is there, in the list's order.
    QString speaker;
    qint64 now = 0; ///< Milliseconds since the epoch, for windows that take turns.

private:
    Tiles builtInTiles() const;
    Tiles serverTiles() const;
    QORCLOUD::QorRECT placeOf(const WqConfLayout::WindowInfo& window) const;
    /// Takes those whom the window's group names out of the free ones.
    void fill(SdkUserLayout& tile, const WqConfLayout::WindowGroupInfo& group, QStringList& free) const;
};
