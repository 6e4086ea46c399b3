/*
 * Works out which rectangle each video gets. The constructor fills a table of cells, in grid
 * units, by model, number of videos and index; lookups fall back to the entries for the number 0.
 * cellRect fits the model's ratio into the window and turns a cell into window coordinates, and
 * calculateModel compares the candidate galleries by the area they give. Apart from this, a saved
 * order of ids is kept per key behind its own mutex.
 */
#include "layoutmanager.h"

#include <algorithm>

using namespace QORCLOUD;
using namespace QORCLOUD::CONF;

namespace {

constexpr int MAX_VIDEOS = 25;

// Which galleries to try for 1 to 25 videos: 23 has two rows of three.
const std::vector<int> CANDIDATES[MAX_VIDEOS] = {
    {11},
    {12, 21},
    {13, 31, 22},
    {14, 41, 22},
    {15, 51, 23, 32},
    {16, 61, 23, 32},
    {17, 71, 24, 42, 33},
    {81, 18, 24, 42, 33},
    {19, 91, 25, 52, 33},
    {43, 34, 25, 52},
    {43, 34, 26, 62},
    {34, 43, 26, 62},
    {44, 27, 72, 53, 35},
    {27, 72, 35, 53, 44},
    {28, 82, 35, 53, 44},
    {28, 82, 36, 63, 44},
    {29, 92, 36, 63, 54, 45},
    {29, 92, 45, 54},
    {45, 54, 73, 37},
    {37, 73, 45, 54},
    {37, 73, 46, 64, 55},
    {46, 64, 55, 83, 38},
    {46, 64, 55, 83, 38},
    {46, 64, 55, 83, 38},
    {55},
};

} // namespace

std::vector<LayoutModel> LayoutManager::getSelectModels(int count)
{
    // The result is never empty, which calculateModel relies on when it dereferences the best
    // candidate.
    if (count < 1 || count > MAX_VIDEOS) {
        return {Layout_Gallery_Auto};
    }
    std::vector<LayoutModel> models;
    for (const int model : CANDIDATES[count - 1]) {
        models.push_back(LayoutModel(model));
    }
    return models;
}

void LayoutManager::initLayoutConfig()
{
    calLayoutConfig(Layout_Speaker_1x1, 0, {1, 1}, 1, 1, 1);

    // The entries for the number 0 serve more than seven tiles: the speaker and six thumbnails.
    // From one to seven tiles, the speaker takes one and the rest are thumbnails, so 3 tiles give
    // 2 thumbnails.
    addSpeakerView(0, 6);
    for (int count = 1; count <= 7; ++count) {
        addSpeakerView(count, count - 1);
    }

    // The automatic gallery grows with the number of videos; all its grids have 120 x 120 units.
    static constexpr Gallery SIZES[] = {{1, 1}, {1, 2}, {2, 2}, {2, 3}, {3, 3}, {3, 4}, {4, 4}, {4, 5}, {5, 5}};
    for (int count = 1; count <= MAX_VIDEOS; ++count) {
        // The first size with enough cells, and 5x5 ends the search at the latest. Five videos get
        // 2x3, where each has 60 x 40 of the 120 x 120 units.
        const auto size = std::find_if(std::begin(SIZES), std::end(SIZES), [count](const Gallery& gallery) {
            return gallery.rows * gallery.columns >= count;
        });
        calLayoutConfig(Layout_Gallery_Auto, count, *size, count, 120 / size->rows, 120 / size->columns);
    }
    // For more than 25 videos: the first 25 get cells, and a higher index finds none.
    calLayoutConfig(Layout_Gallery_Auto, 0, {5, 5}, MAX_VIDEOS, 24, 24);

    // Full grids, stored under the number 0. The model's digits are its rows and columns, so 34 is
    // 3 x 4.
    for (int rows = 1; rows <= 9; ++rows) {
        for (int columns = 1; columns <= 9 && rows * columns <= MAX_VIDEOS; ++columns) {
            calLayoutConfig(10 * rows + columns, 0, {rows, columns}, rows * columns, 1, 1);
        }
    }
    for (int count = 1; count <= MAX_VIDEOS; ++count) {
        for (const int model : CANDIDATES[count - 1]) {
            const Gallery gallery{model / 10, model % 10};
            // A full grid is already served by the number 0. Cells of 20 units let a row that
            // isn't full be shifted by half a cell, which integer units of 1 couldn't express.
            if (count < gallery.rows * gallery.columns) {
                calLayoutConfig(model, count, gallery, count, 20, 20);
            }
        }
    }
}

// The speaker over the whole width, and below a centred strip of thumbnails.
void LayoutManager::addSpeakerView(int count, int thumbnails)
{
    Cell cell;
    // In a grid of 960 x 630 units, the speaker takes 960 x 540 and each thumbnail 160 x 90, both
    // 16:9.
    cell.rows = cell.height = 630;
    cell.columns = cell.width = 960;
    cell.bottomIndex = 540;
    cell.rightIndex = 960;
    layoutConfigMap[{Layout_Speaker_Auto, count, 0}] = cell;
    cell.topIndex = 540;
    cell.bottomIndex = 630;
    for (int i = 0; i < thumbnails; ++i) {
        // Two thumbnails start at (960 - 320) / 2 = 320 and at 480; six fill the width from 0.
        cell.leftIndex = (960 - 160 * thumbnails) / 2 + 160 * i;
        cell.rightIndex = cell.leftIndex + 160;
        layoutConfigMap[{Layout_Speaker_Auto, count, i + 1}] = cell;
    }
}

void LayoutManager::calLayoutConfig(int model, int count, Gallery gallery, int videos, int rowUnits, int columnUnits)
{
    Cell cell;
    cell.rows = gallery.rows * rowUnits;
    cell.columns = gallery.columns * columnUnits;
    // A ratio and not a size: with cells of 16:9, two rows of three columns give 48:18.
    cell.width = 16 * gallery.columns;
    cell.height = 9 * gallery.rows;
    for (int i = 0; i < videos; ++i) {
        const int row = i / gallery.columns;
        const int videosInRow = std::min(gallery.columns, videos - row * gallery.columns);
        cell.topIndex = row * rowUnits;
        cell.bottomIndex = cell.topIndex + rowUnits;
        // Five videos in a 2x3 grid of 20-unit cells leave two in the last row, which start at (3
        // - 2) * 20 / 2 = 10 and at 30.
        cell.leftIndex = (gallery.columns - videosInRow) * columnUnits / 2 + i % gallery.columns * columnUnits;
        cell.rightIndex = cell.leftIndex + columnUnits;
        layoutConfigMap[{model, count, i}] = cell;
    }
}

std::string LayoutManager::getModelStr(int model) const
{
    if (model == Layout_Speaker_1x1 || model == Layout_Speaker_Auto) {
        return model == Layout_Speaker_Auto ? "Layout_Speaker_Auto" : "Layout_Speaker_1x1";
    }
    // The automatic gallery has cells in the table too, but its number can't be read as rows and
    // columns, so it is excluded first.
    const bool isGrid = model != Layout_Gallery_Auto && layoutConfigMap.count({model, 0, 0}) != 0;
    return isGrid ? fmt::format("Layout_Gallery_{}x{}", model / 10, model % 10) : "Layout_Gallery_Auto";
}

const LayoutManager::Cell* LayoutManager::getLayoutConfig(int model, int count, int index) const
{
    if (layoutConfigMap.count({model, 0, 0}) == 0) {
        model = Layout_Gallery_Auto;
    }
    // Cells made for exactly this number come before the general ones. Null means that the index
    // has no place in either.
    for (const int number : {count, 0}) {
        if (const auto found = layoutConfigMap.find({model, number, index}); found != layoutConfigMap.end()) {
            return &found->second;
        }
    }
    return nullptr;
}

void LayoutManager::getAspectRatio(int model, int count, int& width, int& height) const
{
    // Without a cell the caller's values stay as they were. cellRect starts them at 0, which makes
    // CalulateAspectRatioRect return the whole rectangle.
    if (const auto* cell = getLayoutConfig(model, count, 0)) {
        width = cell->width;
        height = cell->height;
    }
}

QorRECT LayoutManager::CalulateAspectRatioRect(const QorRECT& rect, int width, int height)
{
    if (width == 0 || height == 0) {
        return rect;
    }
    const double fullWidth = double(rect.right - rect.left);
    const double fullHeight = double(rect.bottom - rect.top);
    // For 16:9 in 1000 x 500, 62.5 is more than 55.6, so the height stays and the width shrinks to
    // about 889. Half of the difference goes to each side, leaving 55 to 944.
    const bool tooWide = fullWidth / width > fullHeight / height;
    const double newWidth = tooWide ? fullHeight * width / height : fullWidth;
    const double newHeight = tooWide ? fullHeight : fullWidth * height / width;
    const double dx = (fullWidth - newWidth) / 2;
    const double dy = (fullHeight - newHeight) / 2;
    return {long(rect.left + dx), long(rect.top + dy), long(rect.right - dx), long(rect.bottom - dy)};
}

QorRECT LayoutManager::CalulateElementRect(const QorRECT& rect, int model, int count, int index) const
{
    const auto* found = getLayoutConfig(model, count, index);
    if (!found) {
        return {};
    }
    auto cell = *found;
    cell.rect = rect;
    return CalulateCustomRect(cell);
}

QorRECT LayoutManager::CalulateCustomRect(const CustomLayoutInfo& info)
{
    if (info.columns == 0 || info.rows == 0) {
        return {};
    }
    const auto& rect = info.rect;
    // The size of one cell without margins and gaps: 1000 wide with margin 10, spacing 5 and 4
    // columns gives (1000 - 20 - 15) / 4 = 241.25.
    const auto inner = [&info](long size, int cells) {
        return double(size - 2L * info.margin - (cells - 1L) * info.spacing) / cells;
    };
    const double stepX = inner(rect.right - rect.left, info.columns) + info.spacing;
    const double stepY = inner(rect.bottom - rect.top, info.rows) + info.spacing;
    // The right and bottom indexes are where the next cell would begin, so one spacing is taken
    // off again. In the example above, the first cell runs from 10 to 251.
    const QorRECT cell{long(rect.left + info.margin + stepX * info.leftIndex),
                       long(rect.top + info.margin + stepY * info.topIndex),
                       long(rect.left + info.margin + stepX * info.rightIndex - info.spacing),
                       long(rect.top + info.margin + stepY * info.bottomIndex - info.spacing)};
    // A cell that would stick out of the rectangle is given up as a whole, not clipped;
    // galleryCells drops such empty results.
    const bool inside =
        cell.left >= rect.left && cell.top >= rect.top && cell.right <= rect.right && cell.bottom <= rect.bottom;
    return inside ? cell : QorRECT();
}

QorRECT LayoutManager::cellRect(const QorRECT& rect, int model, int count, int index) const
{
    int width = 0;
    int height = 0;
    getAspectRatio(model, count, width, height);
    return CalulateElementRect(CalulateAspectRatioRect(rect, width, height), model, count, index);
}

LayoutModel LayoutManager::calculateModel(const QorRECT& rect, int count) const
{
    const auto area = [&](LayoutModel model) {
        double sum = 0;
        for (int i = 0; i < count; ++i) {
            const auto cell = cellRect(rect, model, count, i);
            sum += double(cell.right - cell.left) * double(cell.bottom - cell.top);
        }
        return sum;
    };
    const auto models = getSelectModels(count);
    // Among equal areas the first wins, so the order of the candidates decides ties.
    return *std::max_element(models.begin(), models.end(), [&area](auto a, auto b) { return area(a) < area(b); });
}

void LayoutManager::saveSortIndexConfig(const std::string& key, std::vector<std::string> ids)
{
    const std::lock_guard lock(m_mutex);
    sortIndexConfigMap[key] = std::move(ids);
}

std::vector<std::string> LayoutManager::getSortIndexConfig(const std::string& key)
{
    const std::lock_guard lock(m_mutex);
    const auto found = sortIndexConfigMap.find(key);
    return found == sortIndexConfigMap.end() ? std::vector<std::string>() : found->second;
}

std::vector<std::string> LayoutManager::sortIndexByConfig(const std::string& key, const std::vector<std::string>& ids)
{
    // A copy taken under the mutex, so the sorting below runs without holding it.
    const auto kept = getSortIndexConfig(key);
    const auto contains = [](const std::vector<std::string>& list, const std::string& id) {
        return std::find(list.begin(), list.end(), id) != list.end();
    };
    std::vector<std::string> sorted;
    // People in the saved order come first, without those who are absent; newcomers follow in the
    // order given. Saved c, a, x and present a, b, c give c, a, b.
    std::copy_if(kept.begin(), kept.end(), std::back_inserter(sorted),
                 [&](const auto& id) { return contains(ids, id); });
    std::copy_if(ids.begin(), ids.end(), std::back_inserter(sorted),
                 [&](const auto& id) { return !contains(kept, id); });
    return sorted;
}
