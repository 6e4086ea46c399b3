#include "qorconfsdkprivate.h"

using namespace QORCLOUD;

// The services reach the engine at once, on the caller's thread.

int QorConfSDKPrivate::setLayout(const std::vector<CONF::UserLayout>& layouts, QorRECT* rect, int index)
{
    const auto engine = _avsdk.load();
    if (!engine) {
        return 0;
    }
    std::string platform;
    {
        const Gate::Event event(gate);
        platform = _sdkName;
    }
    std::vector<QorUserLayout> tiles;
    for (const auto& layout : layouts) {
        QorUserLayout tile;
        tile.type = layout.type;
        tile.rect = layout.rc;
        tile.visible = layout.isShow;
        if (platform == "QV") { // the engine knows people by their user ids alone, and the active speaker as -2
            tile.userid = layout.type == 1 ? "-2" : layout.userid;
            if (tile.userid.empty()) {
                continue;
            }
        } else if (platform == "JC" || platform == "QC") {
            tile.userid = layout.userid;
            tile.deviceid = layout.deviceId;
            tile.displayName = layout.displayname;
        }
        QOR_DEBUG("QorConfSDKPrivate::setLayout userid={} deviceId={}, displayname={}, type={}, rc=[{},{},{},{}], "
                  "isShow={}, index={}",
                  tile.userid, tile.deviceid, tile.displayName, tile.type, tile.rect.left, tile.rect.top,
                  tile.rect.right, tile.rect.bottom, tile.visible, index);
        tiles.push_back(tile);
    }
    engine->setLayout(tiles, rect, index);
    return 0;
}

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
    const auto user = getAvUseridFromDeviceID(deviceId);
    const auto service = user.empty() ? nullptr : interpretation();
    return service ? service->addInterpreter(user, language1, language2) : -1;
}

int QorConfSDKPrivate::removeInterpreter(const std::string& deviceId)
{
    const auto user = getAvUseridFromDeviceID(deviceId);
    const auto service = user.empty() ? nullptr : interpretation();
    return service ? service->removeInterpreter(user) : -1;
}

int QorConfSDKPrivate::modifyInterpreter(const std::string& deviceId, int language1, int language2)
{
    const auto user = getAvUseridFromDeviceID(deviceId);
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
