/*
 * Keeps the application's video containers and turns their state into tiles for the engine. Calls
 * from the application, a server's layout and a timer update that state and then start a layout
 * pass. For each container the pass picks the application's own tiles, a gallery, the active
 * speaker or the local video, and setLayout scales the result and sends it if it has changed. The
 * state has no lock of its own here and relies on the core's gate, which also holds back the
 * listener's messages until the event is over.
 */
#include "layoutmanager.h"

#include "ccmanager_internal.h"
#include "qorconfsdkprivate.h"
#include "qorjson.h"
#include "serverplacement.h"

#include <algorithm>

using namespace QORCLOUD;
using namespace QORCLOUD::CONF;

namespace {

constexpr auto REFRESH = std::chrono::seconds(1);
constexpr int SIX_ROWS = 60; ///< galleries from this model on are too narrow for a server's layout

bool isZero(const QorRECT& rect)
{
    return rect.left == 0 && rect.top == 0 && rect.right == 0 && rect.bottom == 0;
}

QorRECT scaled(const QorRECT& rect, float scale)
{
    // Edges are scaled one by one and cut to whole numbers, so an edge shared by two tiles stays
    // shared: 101 at 1.5 becomes 151 in both.
    const auto scaledEdge = [scale](long edge) { return long(float(edge) * scale); };
    return {scaledEdge(rect.left), scaledEdge(rect.top), scaledEdge(rect.right), scaledEdge(rect.bottom)};
}

/// The same tiles in another order are the same layout.
std::vector<std::string> signaturesOf(const std::vector<UserLayout>& cells)
{
    // The tile's name isn't part of the signature, so a new name alone doesn't cause a new layout.
    std::vector<std::string> signatures;
    for (const auto& cell : cells) {
        signatures.push_back(fmt::format("deviceid={}#userid={}#type={}#rect={}|{}|{}|{}#shown={}", cell.deviceId,
                                         cell.userid, cell.type, cell.rc.top, cell.rc.bottom, cell.rc.left,
                                         cell.rc.right, cell.isShow));
    }
    std::sort(signatures.begin(), signatures.end());
    return signatures;
}

} // namespace

// What the application says

void LayoutManager::setVideoContainerHandle(void* view, int index, RenderType type, int maxCount)
{
    giveToEngine(view, index, type);
    // An index that is already known keeps its rectangle, visibility and own tiles; the fields set
    // below are replaced.
    auto& container = containerMap[index];
    container.m_iIndex = index;
    container.m_pWindowHandle = view;
    container.m_eRenderType = type;
    container.m_iMaxElemCount = maxCount;
    container.signatures.clear(); // a new view has no tiles
    if (type == Render_LocalVideo) {
        container.m_eLayoutModel = Layout_Gallery_1x1;
    } else if (type == Render_ActiveSpeaker) {
        container.m_eLayoutModel = Layout_Speaker_1x1;
    } else if (type == Render_Participants) {
        container.m_eLayoutModel = Layout_Gallery_Auto;
        // The listener hears of the server's layout while one is in force, although the container
        // itself starts with the automatic gallery.
        setRemoteWndModel(serverLayout.isInForce() ? Layout_Server : Layout_Gallery_Auto);
        ShowGalleryViewVideo(container);
    }
    // Repeats the last wish, because a refresh that was asked for before there were containers
    // hasn't started its timer yet.
    refreshLayout(m_wantsRefresh);
}

void LayoutManager::giveToEngine(void* view, int index, RenderType type)
{
    const auto engine = confptr->engine();
    // Without an engine nothing is passed on here, though setVideoContainerHandle still records
    // the container.
    if (engine && type == Render_Share) {
        engine->setShareContainerHandle(view, index);
    } else if (engine) {
        engine->setVideoContainerHandle(view, index, ContainerType(type));
    }
}

WqVideoContainerInfo* LayoutManager::container(int index, const char* operation)
{
    const auto found = containerMap.find(index);
    if (found == containerMap.end()) {
        QOR_DEBUG("LayoutManager::{} index={} not found return", operation, index);
        return nullptr;
    }
    return &found->second;
}

void LayoutManager::ResizeVideoWindowSize(const QorRECT& rect, float scale, int index)
{
    const auto resized = container(index);
    if (!resized) {
        return;
    }
    // A shared screen gets no tiles from the layout pass; the engine is given the new rectangle
    // directly, without the scale.
    if (resized->m_eRenderType != Render_Share) {
        resized->m_rcWindow = rect;
        resized->m_fWindowScaleFactor = scale;
        // The pages are counted again before the pass, since the pass places the people of the
        // current page.
        ShowGalleryViewVideo(*resized);
        reqDoLayout();
    } else if (const auto engine = confptr->engine()) {
        engine->shareContainerResize(rect, index);
    }
}

void LayoutManager::noticeVideoWindowVisible(bool visible, int index)
{
    const auto noticed = container(index);
    if (!noticed) {
        return;
    }
    noticed->m_bVisible = visible;
    // Passes over all containers skip hidden ones, so one that appears is laid out at once, before
    // the engine is told that it is visible.
    if (visible) {
        ShowGalleryViewVideo(*noticed);
        requestDoLayout(*noticed);
    }
    if (const auto engine = confptr->engine()) {
        engine->noticeVideoContainerVisible(visible, index);
    }
}

void LayoutManager::setLayoutModel(LayoutModel model)
{
    // A particular grid isn't kept as a choice: layOutGallery works out the fitting one from the
    // window and the number of people.
    const auto chosen = model == Layout_Speaker_Auto ? model : Layout_Gallery_Auto;
    for (auto& [index, each] : containerMap) {
        if (!each.isGallery() || each.m_eLayoutModel == model) {
            continue;
        }
        each.m_eLayoutModel = chosen;
        // Under a server's layout the choice is stored but not announced; do_server_layout_logic
        // returns to the container's model when that layout ends.
        if (!serverLayout.isInForce()) {
            setRemoteWndModel(chosen);
            ShowGalleryViewVideo(each);
        }
    }
    if (serverLayout.isInForce()) {
        // Told directly, since setRemoteWndModel would stay silent when the model hasn't changed.
        // The application thus learns that the server's layout still holds.
        tellModel(Layout_Server);
    }
    reqDoLayout();
}

void LayoutManager::setOwnLayout(const std::vector<UserLayout>& cells, QorRECT* rect, int index)
{
    const auto found = containerMap.find(index);
    if (found == containerMap.end()) {
        // Tiles for an unknown container go straight to the engine and aren't kept, so later
        // passes don't repeat them.
        confptr->giveLayoutToEngine(withEngineIds(cells), rect, index);
        return;
    }
    found->second.ownLayout = {cells, rect ? *rect : QorRECT()};
    requestDoLayout(found->second);
}

std::vector<UserLayout> LayoutManager::withEngineIds(std::vector<UserLayout> cells) const
{
    for (auto& cell : cells) {
        // Looked up anew in each pass, because the stored tiles keep their empty id. Someone who
        // joins later can thus still be found by the device.
        if (cell.userid.empty()) {
            cell.userid = confptr->getAvUseridFromDeviceID(cell.deviceId);
        }
    }
    return cells;
}

void LayoutManager::setRemoteWndModel(LayoutModel model)
{
    if (std::exchange(remoteWndModel, model) != model) {
        tellModel(model);
    }
}

void LayoutManager::tellModel(LayoutModel model)
{
    // Queued, so that the listener runs with the gate open and may call back into the library.
    confptr->gate.afterwards(
        [this, model] { modelListener.call([model](auto& listener) { listener.onLayoutModelChanged(model); }); });
}

// What the server says

void LayoutManager::do_server_layout_logic(const std::string& data, const std::optional<std::string>& conferenceId)
{
    // Parsed into a local first: data that can't be read leaves the layout in force untouched.
    WqConfLayout layout;
    try {
        layout = WqConfLayout::parse(data);
    } catch (const std::exception& error) {
        QOR_ERROR("json ERROR! confsdk:{}, json error={}, data={}", __func__, error.what(), Qor::Json::masked(data));
        return;
    }
    const auto& meant = layout.confId.empty() ? layout.screen.conferenceId : layout.confId;
    // An empty conference id matches nothing, not even a layout without one. When no id is passed
    // at all, the check is skipped.
    if (conferenceId && (conferenceId->empty() || meant != *conferenceId)) {
        QOR_INFO("a layout of the conference {} is ignored", meant);
        return;
    }
    serverLayout = std::move(layout);
    if (serverLayout.isInForce()) {
        setRemoteWndModel(Layout_Server);
    }
    for (auto& [index, each] : containerMap) {
        // Once the server's layout has ended, the galleries go back to their own models and read
        // their pages again.
        if (each.isGallery() && !serverLayout.isInForce()) {
            setRemoteWndModel(each.m_eLayoutModel);
            ShowGalleryViewVideo(each);
        }
    }
    reqDoLayout();
}

// The call

void LayoutManager::refreshLayout(bool start)
{
    // Remembered even when there is no container to refresh, for setVideoContainerHandle to pick
    // up. A timer that already runs is kept, so repeated starts don't add a second one.
    m_wantsRefresh = start;
    if (!start || containerMap.empty()) {
        confptr->timers.cancel(std::exchange(refreshTimerId, timer::NONE));
    } else if (refreshTimerId == timer::NONE) {
        refreshTimerId = confptr->timers.interval([this] { reqDoLayout(); }, REFRESH);
    }
}

void LayoutManager::clear()
{
    // The map is emptied before the engine is called, and a null view detaches each container
    // there.
    for (const auto& [index, each] : std::exchange(containerMap, {})) {
        giveToEngine(nullptr, index, each.m_eRenderType);
    }
    serverLayout = {};
    refreshLayout(false);
}

// Layout passes

void LayoutManager::reqDoLayout()
{
    for (auto& [index, each] : containerMap) {
        if (each.m_bVisible) {
            requestDoLayout(each);
        }
    }
}

void LayoutManager::requestDoLayout(WqVideoContainerInfo& container)
{
    // The application's own tiles come before everything else, a server's layout included. Their
    // scale is 1, so the rectangles are used as given.
    if (container.ownLayout) {
        setLayout(container, withEngineIds(container.ownLayout->cells), container.ownLayout->rect, 1);
    } else if (container.isGallery()) {
        layOutGallery(container);
    } else if (container.m_eRenderType == Render_ActiveSpeaker) {
        activeVideoLogic(container);
    } else if (container.m_eRenderType == Render_LocalVideo) {
        localVideoLogic(container);
    }
}

void LayoutManager::activeVideoLogic(WqVideoContainerInfo& container)
{
    auto rect = container.m_rcWindow;
    ++rect.bottom;
    setLayout(container, {{NOBODY, NOBODY, NOBODY, Tile_ActiveSpeaker, rect, true}}, rect,
              container.m_fWindowScaleFactor);
}

void LayoutManager::localVideoLogic(WqVideoContainerInfo& container)
{
    // No tile is sent until the window has been given a rectangle.
    if (const auto& rect = container.m_rcWindow; !isZero(rect)) {
        const auto& own = confptr->_myInfo;
        setLayout(container, {{confptr->_conf.av_userid, own.device_id, own.device_name, Tile_Local, rect, true}}, rect,
                  container.m_fWindowScaleFactor);
    }
}

void LayoutManager::layOutGallery(WqVideoContainerInfo& container)
{
    const auto& rect = container.m_rcWindow;
    // A reference, because the model worked out below stays in the container, where galleryCells
    // reads it.
    auto& model = container.m_eLayoutModel;
    if (model != Layout_Speaker_Auto && confptr->_myInfo.device_type != "QR") { // a room device keeps its model
        model = calculateModel(rect, int(container.m_renderList.size()));
    }
    // Model 61, six rows of one, therefore uses its own cells even under a server's layout. When
    // that layout applies but people() is 0, nothing is sent and the engine keeps its tiles.
    if (!serverLayout.isInForce() || model >= SIX_ROWS) {
        setLayout(container, galleryCells(container), rect, container.m_fWindowScaleFactor);
    } else if (people() > 0) {
        setLayout(container,
                  placeServerLayout(serverLayout, rect, *confptr->getCCAgentService(), AGENT_INTERNAL::now()), rect,
                  container.m_fWindowScaleFactor);
    }
}

std::vector<UserLayout> LayoutManager::galleryCells(const WqVideoContainerInfo& container) const
{
    std::vector<UserLayout> cells;
    // The speaker must be the first tile, since index 0 is the large cell in the table.
    if (container.m_eLayoutModel == Layout_Speaker_Auto) {
        cells.push_back({NOBODY, NOBODY, {}, Tile_ActiveSpeaker, {}, true});
    }
    for (const auto& endpoint : container.m_renderList) {
        cells.push_back({endpoint.externalId, endpoint.epId, endpoint.displayName, Tile_Fixed, {}, true});
    }
    // Includes the speaker's tile, as the table expects: three people in the speaker view make 4,
    // which has three thumbnails.
    const int count = int(cells.size());
    for (int i = 0; i < count; ++i) {
        cells[i].rc = cellRect(container.m_rcWindow, container.m_eLayoutModel, count, i);
    }
    // A tile without a cell has an all-zero rectangle. Of nine tiles in the speaker view, the
    // speaker and six thumbnails remain and two are dropped.
    cells.erase(std::remove_if(cells.begin(), cells.end(), [](const UserLayout& cell) { return isZero(cell.rc); }),
                cells.end());
    return cells;
}

void LayoutManager::setLayout(WqVideoContainerInfo& container, std::vector<UserLayout> cells, QorRECT rect, float scale)
{
    for (auto& cell : cells) {
        cell.rc = scaled(cell.rc, scale);
    }
    rect = scaled(rect, scale);
    auto signatures = signaturesOf(cells);
    // Remembered only when the engine has taken the layout, so a refused one is tried again in the
    // next pass.
    if (signatures != container.signatures && confptr->giveLayoutToEngine(cells, &rect, container.m_iIndex)) {
        container.signatures = std::move(signatures);
    }
}
