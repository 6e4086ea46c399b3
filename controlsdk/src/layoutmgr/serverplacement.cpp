/*
 * Turns a server's layout into tiles with a rectangle and an occupant. placeServerLayout() goes
 * through the windows by order and lets a Placement fill each one by the rule of its group.
 * Automatic windows are set aside until the others are done, because only then is it known who has
 * been taken. The Placement lives for one call and carries that knowledge from the first pass to
 * the second.
 */
#include "serverplacement.h"

#include "ccmanager_internal.h"
#include "layoutmanager.h"

#include <unordered_set>

using namespace QORCLOUD;
using namespace QORCLOUD::CONF;
using CC_AGENT::EPStatus;
using Group = WqConfLayout::WindowGroupInfo;

namespace {

void show(UserLayout& cell, const EPStatus& endpoint)
{
    cell.deviceId = endpoint.epId;
    cell.userid = endpoint.externalId;
    cell.displayname = endpoint.displayName;
}

/// Whom an entry names; without an engine id when he isn't there, and nothing for an unknown kind of entry.
std::optional<EPStatus> named(CCManagerInternal& agent, const WqConfLayout::DisplayInfo& entry)
{
    EPStatus endpoint;
    if (entry.type == "USER") {
        const auto devices = agent.getEPStatusByUserId(entry.id);
        // A user with several devices is shown by the first one that the agent lists.
        endpoint = devices.empty() ? endpoint : devices.front();
    } else if (entry.type == "ENDPOINT") {
        endpoint = agent.getEPStatusByEpId(entry.id).value_or(endpoint);
        // The entry's id is kept even when the agent doesn't know the endpoint, so the tile still
        // names it and the id counts as taken.
        endpoint.epId = entry.id;
    } else if (entry.type == "DISPNAME") {
        endpoint = agent.getEPStatusByDispname(entry.name).value_or(endpoint);
    } else {
        return {};
    }
    if (endpoint.displayName.empty()) {
        endpoint.displayName = entry.name;
    }
    return endpoint;
}

/// Fills windows by the rules of their groups, and remembers whom these have taken.
class Placement
{
public:
    Placement(CCManagerInternal& agent, std::int64_t now)
        : m_agent(agent)
        , m_now(now)
    {
    }

    /// False when the window gets no tile.
    bool fill(UserLayout& cell, const Group& group)
    {
        if (group.type == "ACTIVE_SPEAKER") {
            cell.deviceId = cell.userid = NOBODY;
            cell.type = Tile_ActiveSpeaker;
        } else if (group.type == "FIX") {
            return fix(cell, group);
        } else if (group.type == "LOOP" && !group.displayList.empty() && group.loopInterval > 0) {
            // The conditions above keep both divisors in loop() from being 0. A LOOP window that
            // fails them keeps the occupant with which the cell came in.
            loop(cell, group);
        }
        return true;
    }

    bool isTaken(const EPStatus& endpoint) const { return m_taken.count(endpoint.epId) != 0; }
    std::size_t taken() const { return m_taken.size(); }

private:
    bool fix(UserLayout& cell, const Group& group)
    {
        if (group.displayList.empty() ||
            (group.displayList[0].type == "DISPNAME" && group.displayList[0].name.empty())) {
            return false;
        }
        if (const auto endpoint = named(m_agent, group.displayList[0])) {
            show(cell, *endpoint);
        }
        // Whatever id the cell ends with is recorded, even when the entry named nobody. An id that
        // belongs to no endpoint only makes the later request for automatic tiles longer.
        m_taken.insert(cell.deviceId);
        return true;
    }

    void loop(UserLayout& cell, const Group& group)
    {
        // With an interval of 10000 and 3 entries, 25000 ms after the start gives 2, the third
        // entry, and 35000 ms gives 3 % 3 = 0, the first again. The absolute value keeps the index
        // from going negative when the start lies ahead.
        const auto turn =
            std::size_t(std::abs(m_now - group.loopStartTime) / group.loopInterval) % group.displayList.size();
        for (const auto& entry : group.displayList) {
            const auto endpoint = entry.type == "DISPNAME" ? std::nullopt : named(m_agent, entry);
            if (!endpoint) {
                continue;
            }
            // Everybody in the loop is taken, not just the one whose turn it is; otherwise
            // somebody who waits for his turn could also appear in an automatic tile.
            m_taken.insert(endpoint->epId);
            // Compared by address, as two entries of the list may have equal contents.
            if (&entry == &group.displayList[turn]) {
                show(cell, *endpoint);
                cell.type = Tile_Loop;
            }
        }
    }

    CCManagerInternal& m_agent;
    // One moment for the whole pass, so loops with the same timing turn together.
    const std::int64_t m_now;
    std::unordered_set<std::string> m_taken; ///< endpoint ids
};

QorRECT rectOf(const WqConfLayout::WindowInfo& window, const WqConfLayout::ScreenInfo& screen, const QorRECT& rect)
{
    CustomLayoutInfo grid;
    grid.rect = LayoutManager::CalulateAspectRatioRect(rect, screen.width, screen.height);
    // One row for each unit of the screen's height and one column for each unit of its width, so
    // the window's edges serve as grid indexes without conversion.
    grid.rows = screen.height;
    grid.columns = screen.width;
    grid.topIndex = window.top;
    grid.bottomIndex = window.bottom;
    grid.leftIndex = window.left;
    grid.rightIndex = window.right;
    return LayoutManager::CalulateCustomRect(grid);
}

} // namespace

std::vector<UserLayout> placeServerLayout(const WqConfLayout& layout, const QorRECT& rect, CCManagerInternal& agent,
                                          std::int64_t now)
{
    const auto first = agent.getLayoutEPStatus(0, layout.windowMap.size());
    Placement placement(agent, now);
    std::vector<UserLayout> cells;
    std::vector<UserLayout> automatic;
    for (const auto& [order, window] : layout.windowMap) {
        // Orders come from the server unchecked. With 3 windows, one of order 5 gets no tile.
        if (order < 1 || std::size_t(order) > layout.windowMap.size()) {
            continue;
        }
        UserLayout cell{{}, NOBODY, {}, Tile_Fixed, rectOf(window, layout.screen, rect), true};
        // A provisional occupant, the person at the window's own position; the rules of the group
        // may replace him. Fewer people than windows leave the later cells with NOBODY.
        if (std::size_t(order) <= first.size()) {
            show(cell, first[order - 1]);
        }
        // Throws for an unknown group, but parse() enters a group under the same id that it gives
        // to its windows.
        const auto& group = layout.windowGroupMap.at(window.windowGroupId);
        if (group.type == "AUTO") {
            cell.type = Tile_Automatic;
            automatic.push_back(cell);
        } else if (placement.fill(cell, group)) {
            cells.push_back(cell);
        }
    }
    auto free = automatic.begin();
    // Asks for as many more as are taken, since that many may be passed over: 2 automatic windows
    // and 3 taken ids ask for 5, which leaves 2 even if all 3 are among them. An automatic window
    // that finds nobody is left out.
    for (const auto& endpoint : agent.getLayoutEPStatus(0, automatic.size() + placement.taken())) {
        if (free != automatic.end() && !placement.isTaken(endpoint)) {
            show(*free, endpoint);
            cells.push_back(*free++);
        }
    }
    return cells;
}
