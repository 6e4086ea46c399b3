/*
 * Reads the server's JSON message into a WqConfLayout. parse() takes the first element of the
 * outer array and its screen, then passes each window group to readGroup(), which fills both maps
 * of the layout. The values go through get_value_safety(), so null becomes an empty value and a
 * wrong type throws.
 */
#include "wqconflayout.h"

#include "qorjson.h"

#include <algorithm>
#include <stdexcept>

using namespace Qor;
using nlohmann::json;

namespace QORCLOUD {

namespace {

template<typename Value>
Value get_value_safety(const json& object, const char* name)
{
    const auto& value = Json::member(object, name);
    return value.is_null() ? Value() : value.get<Value>();
}

std::string text(const json& object, const char* name)
{
    return get_value_safety<std::string>(object, name);
}

/// Without its fraction, and within the limit either way.
std::int64_t number(const json& object, const char* name, double limit = 1e6)
{
    // Clamped while still a double, because converting one that is out of the integer's range is
    // undefined. 3.9 becomes 3, and 5e9 becomes 1000000, which also fits an int.
    return std::int64_t(std::clamp(get_value_safety<double>(object, name), -limit, limit));
}

void readGroup(const json& given, int grid, WqConfLayout& layout)
{
    // The default limit would cut off times in milliseconds.
    constexpr double LATEST_TIME = 1e15;
    const auto id = text(given, "windowGroupId");
    WqConfLayout::WindowGroupInfo group;
    group.type = text(given, "type");
    group.loopInterval = number(given, "loopInterval", LATEST_TIME);
    group.loopStartTime = number(given, "loopStartTime", LATEST_TIME);
    for (const auto& entry : get_value_safety<json::array_t>(given, "displayList")) {
        group.displayList.push_back(
            {text(entry, "type"), text(entry, "id"), text(entry, "name"), text(entry, "deviceName")});
    }
    for (const auto& window : get_value_safety<json::array_t>(given, "windows")) {
        const auto place = [&window](const char* name) { return int(number(Json::member(window, "location"), name)); };
        // Of two windows with the same order the later one wins. A window without an order lands
        // at 0, which placeServerLayout() skips.
        layout.windowMap[place("order")] = {
            id, text(window, "windowId"), grid, place("top"), place("bottom"), place("left"), place("right")};
    }
    layout.windowGroupMap[id] = std::move(group);
}

} // namespace

WqConfLayout WqConfLayout::parse(const std::string& data)
{
    const auto arguments = Json::parse(data);
    if (!arguments.is_array()) {
        throw std::invalid_argument("a layout comes in an array");
    }
    // An empty array isn't refused but read as a null event.
    const json event = arguments.empty() ? json() : arguments[0];
    const auto& given = Json::member(event, "screen");
    WqConfLayout layout;
    layout.confId = text(event, "confId");
    layout.screen = {text(given, "screenId"), text(given, "conferenceId"), text(given, "layout"),
                     int(number(given, "width")), int(number(given, "height"))};
    for (const auto& group : get_value_safety<json::array_t>(given, "windowGroups")) {
        readGroup(group, int(number(given, "grid")), layout);
    }
    return layout;
}

} // namespace QORCLOUD
