#pragma once

#include "avsdk.h"

#include <cstdint>

namespace QORCLOUD {

/// A layout that the server wants everybody to show: a screen with windows, filled by the rules of their groups.
struct WqConfLayout
{
    struct ScreenInfo
    {
        std::string screenId;
        std::string conferenceId;
        std::string layout;
        int width = 0; ///< in the units of the windows
        int height = 0;
    };

    struct DisplayInfo
    {
        std::string type; ///< "USER", "ENDPOINT" or "DISPNAME"
        std::string id;
        std::string name;
        std::string deviceName;
    };

    struct WindowGroupInfo
    {
        std::string type;              ///< "AUTO", "ACTIVE_SPEAKER", "FIX" or "LOOP"
        std::int64_t loopInterval = 0; ///< milliseconds
        std::int64_t loopStartTime = 0;
        std::vector<DisplayInfo> displayList;
    };

    struct WindowInfo
    {
        std::string windowGroupId;
        std::string windowId;
        int grid = 0; ///< the screen's
        int top = 0;
        int bottom = 0;
        int left = 0;
        int right = 0;
    };

    /// Of the arguments of "confmgr_conference_change_layout". What is absent or null is empty or 0; anything of
    /// another type throws.
    static WqConfLayout parse(const std::string& data);

    bool isInForce() const { return !screen.conferenceId.empty() && !windowMap.empty(); }

    std::string confId;
    ScreenInfo screen;
    std::map<std::string, WindowGroupInfo> windowGroupMap;
    std::map<int, WindowInfo> windowMap; ///< by their order, from 1
};

} // namespace QORCLOUD
