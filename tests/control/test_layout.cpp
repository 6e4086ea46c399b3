/*
 * Checks the geometry of the video layouts: fitting a rectangle to a ratio, dividing an area into
 * cells by model and number of people, and keeping a chosen order of people. Rectangles are
 * compared as "left top right bottom", and "0 0 0 0" stands for a cell that does not exist.
 */
#include "doubles.h"
#include "layoutmanager.h"

#include <fmt/format.h>

using namespace QORCLOUD;
using namespace QORCLOUD::CONF;
using testing::ElementsAre;

namespace {

std::string text(const QorRECT& rect)
{
    return fmt::format("{} {} {} {}", rect.left, rect.top, rect.right, rect.bottom);
}

TEST(Layout, fitsRectanglesToARatio)
{
    // At full height the width is 1080 * 960 / 630 = 1645, and half of the remaining 275 gives the
    // left edge 137. A ratio containing zero returns the rectangle unchanged.
    EXPECT_EQ(text(LayoutManager::CalulateAspectRatioRect({0, 0, 1920, 1080}, 960, 630)), "137 0 1782 1080");
    EXPECT_EQ(text(LayoutManager::CalulateAspectRatioRect({0, 0, 1280, 1024}, 16, 9)), "0 152 1280 872");
    EXPECT_EQ(text(LayoutManager::CalulateAspectRatioRect({3, 4, 5, 6}, 0, 9)), "3 4 5 6");
}

TEST(Layout, placesCellsInAGrid)
{
    CustomLayoutInfo cell;
    cell.rect = {0, 0, 1000, 500};
    EXPECT_EQ(text(LayoutManager::CalulateCustomRect(cell)), "0 0 0 0");
    cell.margin = 10;
    cell.spacing = 20;
    cell.rows = cell.columns = 2;
    cell.topIndex = cell.leftIndex = 1;
    cell.bottomIndex = cell.rightIndex = 2;
    // Two margins and one gap leave 960 by 460, so a cell is 480 by 230. The second column begins
    // at 10 + 480 + 20 = 510, the second row at 260. End indexes are exclusive, so 3 lies outside
    // two rows.
    EXPECT_EQ(text(LayoutManager::CalulateCustomRect(cell)), "510 260 990 490");
    cell.bottomIndex = 3;
    EXPECT_EQ(text(LayoutManager::CalulateCustomRect(cell)), "0 0 0 0");
}

TEST(Layout, knowsTheCellsOfEachModel)
{
    const LayoutManager layout;
    const QorRECT area{0, 0, 9600, 6300};
    const struct
    {
        int model;
        int count;
        int index;
        const char* cell;
    } cases[] = {
        {2, 7, 0, "0 0 9600 6300"},          // one video
        {2, 7, 1, "0 0 0 0"},                //
        {10, 4, 0, "0 0 9600 5400"},         // speaker
        {10, 4, 1, "2400 5400 4000 6300"},   // first of three thumbnails
        {10, 9, 6, "8000 5400 9600 6300"},   // more people than thumbnails
        {10, 9, 7, "0 0 0 0"},               //
        {20, 3, 2, "2400 3150 7200 6300"},   // a centred last row
        {20, 17, 16, "4800 4725 6720 6300"}, //
        {20, 30, 24, "7680 5040 9600 6300"}, // more people than cells
        {20, 30, 25, "0 0 0 0"},             //
        {22, 3, 2, "2400 3150 7200 6300"},   //
        {22, 3, 3, "4800 3150 9600 6300"},   // a cell of the full grid
        {99, 3, 2, "2400 3150 7200 6300"},   // an unknown model is the automatic gallery
    };
    for (const auto& [model, count, index, cell] : cases) {
        EXPECT_EQ(text(layout.CalulateElementRect(area, model, count, index)), cell)
            << model << " " << count << " " << index;
    }
}

TEST(Layout, knowsTheRatioOfEachModel)
{
    const LayoutManager layout;
    const auto ratio = [&layout](int model, int count) {
        int width = 0;
        int height = 0;
        layout.getAspectRatio(model, count, width, height);
        return fmt::format("{}:{}", width, height);
    };
    EXPECT_EQ(ratio(10, 3), "960:630");
    // A gallery multiplies 16:9 by its columns and rows: two people side by side give 32:9, and 30
    // people get the largest grid, 5 by 5, hence 80:45.
    EXPECT_EQ(ratio(20, 2), "32:9");
    EXPECT_EQ(ratio(20, 30), "80:45");
    EXPECT_EQ(ratio(22, 3), "32:18");
    EXPECT_EQ(ratio(33, 9), "48:27");
}

TEST(Layout, namesOnlyTheModelsThatHaveCells)
{
    const LayoutManager layout;
    EXPECT_EQ(layout.getModelStr(10), "Layout_Speaker_Auto");
    EXPECT_EQ(layout.getModelStr(34), "Layout_Gallery_3x4");
    for (const int model : {0, 1, 20, 39}) {
        EXPECT_EQ(layout.getModelStr(model), "Layout_Gallery_Auto") << model;
    }
}

TEST(Layout, offersGalleriesThatHoldEverybody)
{
    EXPECT_THAT(LayoutManager::getSelectModels(0), ElementsAre(Layout_Gallery_Auto));
    EXPECT_THAT(LayoutManager::getSelectModels(26), ElementsAre(Layout_Gallery_Auto));
    const LayoutManager layout;
    for (int count = 1; count <= 25; ++count) {
        for (const int model : LayoutManager::getSelectModels(count)) {
            // If the last person has a cell, the offered model is large enough.
            EXPECT_NE(text(layout.CalulateElementRect({0, 0, 900, 900}, model, count, count - 1)), "0 0 0 0") << model;
        }
    }
}

TEST(Layout, keepsTheOrderOfPeople)
{
    LayoutManager layout;
    EXPECT_THAT(layout.sortIndexByConfig("k", {"b", "a"}), ElementsAre("b", "a"));
    layout.saveSortIndexConfig("k", {"a", "b", "c"});
    EXPECT_THAT(layout.getSortIndexConfig("k"), ElementsAre("a", "b", "c"));
    // Saved names come first in their saved order, unknown ones follow, and the second "c" is
    // dropped. "b" is saved but not present, so it is not added.
    EXPECT_THAT(layout.sortIndexByConfig("k", {"c", "x", "a", "c"}), ElementsAre("a", "c", "x"));
}

} // namespace
