#include "qorconfsdkprivate.h"

using namespace QORCLOUD;

namespace {

/// The engine's id for a device that is to interpret; empty when it isn't in the conference.
std::string interpreter(QorConfSDKPrivate& core, const std::string& deviceId, const char* operation)
{
    auto user = core.getAvUseridFromDeviceID(deviceId);
    if (user.empty()) {
        QOR_ERROR("{} user_id is empty", operation);
    }
    return user;
}

} // namespace

// The services reach the engine at once, on the caller's thread.

int QorConfSDKPrivate::setLayout(const std::vector<CONF::UserLayout>& layouts, QorRECT* rect, int index)
{
    const Gate::Event event(gate);
    layout.setOwnLayout(layouts, rect, index);
    return 0;
}

bool QorConfSDKPrivate::giveLayoutToEngine(const std::vector<CONF::UserLayout>& layouts, QorRECT* rect, int index)
{
    const auto engine = _avsdk.load();
    if (!engine) {
        return false;
    }
    std::vector<QorUserLayout> tiles;
    for (const auto& given : layouts) {
        QorUserLayout tile;
        tile.type = given.type;
        tile.rect = given.rc;
        tile.visible = given.isShow;
        if (_sdkName == "QV") { // the engine knows people by their user ids alone, and the active speaker as -2
            tile.userid = given.type == CONF::Tile_ActiveSpeaker ? "-2" : given.userid;
            if (tile.userid.empty()) {
                continue;
            }
        } else if (_sdkName == "JC" || _sdkName == "QC") {
            tile.userid = given.userid;
            tile.deviceid = given.deviceId;
            tile.displayName = given.displayname;
        }
        QOR_DEBUG("QorConfSDKPrivate::setLayout userid={} deviceId={}, displayname={}, type={}, rc=[{},{},{},{}], "
                  "isShow={}, index={}",
                  tile.userid, tile.deviceid, tile.displayName, tile.type, tile.rect.left, tile.rect.top,
                  tile.rect.right, tile.rect.bottom, tile.visible, index);
        tiles.push_back(tile);
    }
    return engine->setLayout(tiles, rect, index) == 0;
}

// Containers

void QorConfSDKPrivate::setVideoContainerHandle(void* hwnd, int index, CONF::RenderType renderType, int maxCount)
{
    QOR_DEBUG("QorConfSDKPrivate::setVideoContainerHandle hwnd={}, index={}, render_type={}", hwnd, index,
              int(renderType));
    const Gate::Event event(gate);
    layout.setVideoContainerHandle(hwnd, index, renderType, maxCount);
}

void QorConfSDKPrivate::noticeVideoWindowSizeChanged(QorRECT windowRect, float scale, int index)
{
    const Gate::Event event(gate);
    layout.ResizeVideoWindowSize(windowRect, scale, index);
}

void QorConfSDKPrivate::noticeVideoWindowVisible(bool visible, int index)
{
    QOR_DEBUG("QorConfSDKPrivate::noticeVideoWindowVisible visible={} index={}", visible, index);
    const Gate::Event event(gate);
    layout.noticeVideoWindowVisible(visible, index);
}

void QorConfSDKPrivate::setLayoutByJsonString(const std::string& json)
{
    const Gate::Event event(gate);
    layout.do_server_layout_logic(json);
}

void QorConfSDKPrivate::setLayoutModel(CONF::LayoutModel model, int index)
{
    QOR_DEBUG("QorConfSDKPrivate::setLayoutModel layoutmodel={}, index={}", layout.getModelStr(model), index);
    const Gate::Event event(gate);
    layout.setLayoutModel(model);
}

// Pages

int QorConfSDKPrivate::getCurrentPageNo(int index)
{
    const Gate::Event event(gate);
    const auto container = layout.container(index);
    return container ? container->m_iGalleryCurrentPage : -1;
}

int QorConfSDKPrivate::getCurrentPageSize(int index)
{
    const Gate::Event event(gate);
    const auto container = layout.container(index);
    return container ? int(container->m_renderList.size()) : -1;
}

int QorConfSDKPrivate::getTotalCount(int index)
{
    const Gate::Event event(gate);
    return layout.container(index) ? int(layout.people()) : -1;
}

int QorConfSDKPrivate::getTotalPage(int index)
{
    const Gate::Event event(gate);
    const auto container = layout.container(index);
    return container ? container->m_iGalleryPage : -1;
}

bool QorConfSDKPrivate::hasNextPage(int index)
{
    const Gate::Event event(gate);
    return getCurrentPageNo(index) < getTotalPage(index);
}

bool QorConfSDKPrivate::hasPreviousPage(int index)
{
    return getCurrentPageNo(index) > 1;
}

int QorConfSDKPrivate::gotoNextPage(int index)
{
    const Gate::Event event(gate);
    layout.turnPage(index, Page_Next);
    return 0;
}

int QorConfSDKPrivate::gotoPreviousPage(int index)
{
    const Gate::Event event(gate);
    layout.turnPage(index, Page_Previous);
    return 0;
}

// Interpretation and the engine's window

MeetingInterpretationInterface* QorConfSDKPrivate::interpretation()
{
    const auto engine = _avsdk.load();
    return engine ? engine->getMeetingInterpretationInterface() : nullptr;
}

MeetingUiControlInterface* QorConfSDKPrivate::uiControl()
{
    const auto engine = _avsdk.load();
    return engine ? engine->getMeetingUiControlInterface() : nullptr;
}

ConfSDK::ConfInterpretationService* QorConfSDKPrivate::getConfInterpretationService()
{
    return interpretation() ? this : nullptr;
}

ConfSDK::ConfUiControlService* QorConfSDKPrivate::getConfUiControlService()
{
    return uiControl() ? this : nullptr;
}

std::vector<std::string> QorConfSDKPrivate::getInterpreterList()
{
    const auto service = interpretation();
    return service ? service->getInterpreterList() : std::vector<std::string>();
}

int QorConfSDKPrivate::addInterpreter(const std::string& deviceId, int language1, int language2)
{
    const auto user = interpreter(*this, deviceId, __func__);
    const auto service = user.empty() ? nullptr : interpretation();
    return service ? service->addInterpreter(user, language1, language2) : -1;
}

int QorConfSDKPrivate::removeInterpreter(const std::string& deviceId)
{
    const auto user = interpreter(*this, deviceId, __func__);
    const auto service = user.empty() ? nullptr : interpretation();
    return service ? service->removeInterpreter(user) : -1;
}

int QorConfSDKPrivate::modifyInterpreter(const std::string& deviceId, int language1, int language2)
{
    const auto user = interpreter(*this, deviceId, __func__);
    const auto service = user.empty() ? nullptr : interpretation();
    return service ? service->modifyInterpreter(user, language1, language2) : -1;
}

int QorConfSDKPrivate::startInterpretation()
{
    const auto service = interpretation();
    return service ? service->startInterpretation() : -1;
}

int QorConfSDKPrivate::stopInterpretation()
{
    const auto service = interpretation();
    return service ? service->stopInterpretation() : -1;
}

int QorConfSDKPrivate::backToConference()
{
    const auto service = uiControl();
    return service ? service->backToConference() : -1;
}
