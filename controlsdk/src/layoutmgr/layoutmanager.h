#pragma once

#include "conflayout.h"

#include <map>
#include <mutex>
#include <tuple>

/// Where the videos of a conference go: the cells of the layout models, and the order in which people are shown.
class LayoutManager
{
public:
    LayoutManager() { initLayoutConfig(); }

    /// The galleries that fit a number of videos, the preferred first.
    static std::vector<QORCLOUD::CONF::LayoutModel> getSelectModels(int count);

    void getAspectRatio(int model, int count, int& width, int& height) const;
    static QORCLOUD::QorRECT CalulateAspectRatioRect(const QORCLOUD::QorRECT& rect, int width, int height);
    QORCLOUD::QorRECT CalulateElementRect(const QORCLOUD::QorRECT& rect, int model, int count, int index) const;
    static QORCLOUD::QorRECT CalulateCustomRect(const QORCLOUD::CONF::CustomLayoutInfo& info);

    void saveSortIndexConfig(const std::string& key, std::vector<std::string> ids);
    std::vector<std::string> getSortIndexConfig(const std::string& key);
    std::vector<std::string> sortIndexByConfig(const std::string& key, const std::vector<std::string>& ids);

private:
    using Cell = QORCLOUD::CONF::CustomLayoutInfo;
    struct Gallery
    {
        int rows;
        int columns;
    };

    void initLayoutConfig();
    void addSpeakerView(int count, int thumbnails);
    /// Each video gets rowUnits x columnUnits of the grid; a last row that isn't full is centred.
    void addGallery(int model, int count, Gallery gallery, int videos, int rowUnits, int columnUnits);
    const Cell* getLayoutConfig(int model, int count, int index) const;

    /// By model, number of videos and index. The number 0 serves all that have no cells of their own.
    std::map<std::tuple<int, int, int>, Cell> layoutConfigMap;

    std::mutex m_mutex; // guards sortIndexConfigMap
    std::map<std::string, std::vector<std::string>> sortIndexConfigMap;
};
