/*
 * Turns the service's JSON screen object into window groups with their displays and windows.
 * Parsing goes down from the screen to readGroup, and from there to readDisplay and readWindow,
 * which get the group id and the grid handed in. The result is kept three times: as a list, by
 * group id and by window order. Each parse rebuilds both maps but only appends to the list, so
 * after two parses the list can hold groups that the maps lack; init empties all three.
 */
#include "dataDef/wqconflayout.h"

#include "tools/jsonreader.h"

#include <algorithm>
#include <QDebug>

namespace {

/// A coordinate: a number, cut toward zero.
int coordinate(const JsonReader& location, const char* name)
{
    // The value must survive the round trip through int, otherwise it counts as 0: 1080 stays
    // 1080, while 3000000000 doesn't fit and gives 0.
    const qint64 number = location.integer64(name);
    return number == static_cast<int>(number) ? static_cast<int>(number) : 0;
}

WqConfLayout::DisplayInfo readDisplay(const JsonReader& json)
{
    // Filled by position, so the order must match DisplayInfo. All four are strings, and a swap
    // would still compile.
    return {json.text("type"), json.text("id"), asName(json.text("name")), asName(json.text("deviceName"))};
}

WqConfLayout::WindowInfo readWindow(const JsonReader& json, const QString& groupId, int grid)
{
    const JsonReader location = json.object("location");
    WqConfLayout::WindowInfo window;
    window.windowGroupId = groupId;
    window.windowId = json.text("windowId");
    window.order = coordinate(location, "order");
    window.grid = grid;
    window.top = coordinate(location, "top");
    window.bottom = coordinate(location, "bottom");
    window.left = coordinate(location, "left");
    window.right = coordinate(location, "right");
    qDebug().noquote() << QStringLiteral("Grid = %1, Index = %2, Rect{%3, %4, %5, %6}")
                              .arg(grid)
                              .arg(window.order)
                              .arg(window.top)
                              .arg(window.bottom)
                              .arg(window.left)
                              .arg(window.right);
    return window;
}

WqConfLayout::WindowGroupInfo readGroup(const JsonReader& json, int grid)
{
    WqConfLayout::WindowGroupInfo group;
    group.windowGroupId = json.text("windowGroupId");
    group.type = json.text("type");
    group.loopInterval = json.looseInteger64("loopInterval");
    // The field is unsigned: without the lower bound, -1 would turn into 18446744073709551615.
    group.loopStartTime = std::max<qint64>(0, json.looseInteger64("loopStartTime"));
    group.displays = json.list("displayList", readDisplay);
    for (const auto& display : qAsConst(group.displays)) {
        // An empty part keeps its bar: type "USER", no id and name "Ann" give "USER||Ann".
        group.displayKeys += QStringList{display.type, display.id, display.name}.join('|');
    }
    // The group id must be read before this, since each window copies it.
    group.windows =
        json.list("windows", [&](const JsonReader& window) { return readWindow(window, group.windowGroupId, grid); });
    return group;
}

} // namespace

void WqConfLayout::init()
{
    screenId = conferenceId = layout = QString();
    windowGroups.clear();
    windowGroupMap.clear();
    windowMap.clear();
}

void WqConfLayout::parse(const QJsonObject& screen)
{
    const JsonReader json(screen);
    windowGroupMap.clear();
    windowMap.clear();
    screenId = json.text("screenId");
    conferenceId = json.text("conferenceId");
    layout = json.text("layout");
    // A screen object without a size keeps the one from an earlier parse.
    if (json.has("width")) {
        width = json.integer("width");
    }
    if (json.has("height")) {
        height = json.integer("height");
    }
    const int grid = json.integer("grid");
    const auto groups = json.list("windowGroups", [grid](const JsonReader& group) { return readGroup(group, grid); });
    for (const WindowGroupInfo& group : groups) {
        windowGroupMap.insert(group.windowGroupId, group);
        for (const WindowInfo& window : group.windows) {
            // The keys sort as text, so "10" comes before "2". Orders are shared by the whole
            // screen: if two groups have a window of the same order, the later one stays.
            windowMap.insert(QString::number(window.order), window);
        }
    }
    windowGroups += groups;
}
