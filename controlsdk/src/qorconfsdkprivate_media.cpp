#include "avsdkwrapper_qv.h"
#include "qorconfsdkprivate.h"
#include "xtimer.h"

#include <fmt/format.h>

using namespace Qor;
using namespace QORCLOUD;

int QorConfSDKPrivate::initMediaService(const std::string& platform, const std::string& initPara)
{
    QOR_DEBUG("{}() enter", __func__);
    QOR_DEBUG("platform={}, avsdk={}, ready={}", platform, fmt::ptr(_avsdk.load()), _is_avsdk_ready.load());
    resume();
    if (_avsdk) {
        QOR_DEBUG("confsdk initMediaService: -------AVSDK Object instance has existed, reinit it-------------");
    } else if (!createEngine(platform, initPara)) {
        return -1;
    }
    {
        const std::lock_guard lock(m_mutex);
        _sdkName = platform;
        if (std::exchange(m_engineSettings, initPara) != initPara) {
            _is_avsdk_ready = false; // what it is authenticated for is another server, or an older token
        }
    }
    if (!_is_avsdk_ready) {
        return _avsdk.load()->init(initPara);
    }
    // Whoever starts again after stop() waits for this once more.
    if (!m_readyReported.exchange(true)) {
        Utils::XTimer::add_timer_task(
            0, [this](const std::string& data) { reportReady(data); }, R"({"result":0})");
    }
    return 0;
}

bool QorConfSDKPrivate::createEngine(const std::string& platform, const std::string& initPara)
{
    AVSDK_Factory::setQorLogger(getQorLoggerInstance());
    auto* engine = AVSDK_Factory::createInstance(platform, initPara);
    if (!engine) {
        QOR_ERROR("initMediaService: AVSDK_Factory::createInstance failed!");
        return false;
    }
    if (platform == "QV") {
        auto wrapper = std::make_unique<AVSDKWrapper_QV>(
            engine, [this] { post_lsn_onNotify("CONF", CONFNOTIFY::DO_INTERNAL_TASK_MUST_IN_UI_THREAD, {}); });
        AVSDKWrapper_QV* none = nullptr;
        if (m_wrapper.compare_exchange_strong(none, wrapper.get())) {
            wrapper.release();
        }
        engine = m_wrapper;
    }
    engine->setNotifier(this);
    _avsdk = engine; // only now: nobody may get hold of the bare engine
    return true;
}

AVSDK* QorConfSDKPrivate::getMediaService()
{
    const auto engine = _avsdk.load();
    if (!engine) {
        QOR_ERROR("ERROR! getMediaService return null, please call initMediaService first.\n");
    }
    return engine;
}

void QorConfSDKPrivate::setCustomUIOption(CustomUIType type, bool visible, const char* name)
{
    if (const auto engine = _avsdk.load()) {
        QOR_DEBUG("--- {} : visible {} --", name, visible);
        engine->setCustomUIOption(type, visible);
    }
}

int QorConfSDKPrivate::reinit()
{
    if (const auto engine = _avsdk.load()) {
        engine->logout();
        std::this_thread::sleep_for(std::chrono::milliseconds(200));
        engine->cleanup();
    }
    Utils::XTimer::clear_task_by_type(Utils::TIMER_TASK_DEFAULT);
    return 0;
}

void QorConfSDKPrivate::DoInternalTaskMustCalledByUIThread()
{
    if (const auto wrapper = m_wrapper.load()) {
        wrapper->runTask();
    }
}

// The services reach the engine at once, on the caller's thread.

int QorConfSDKPrivate::setLayout(const std::vector<CONF::UserLayout>& layouts, QorRECT* rect, int index)
{
    const auto engine = _avsdk.load();
    if (!engine) {
        return 0;
    }
    std::string platform;
    {
        const std::lock_guard lock(m_mutex);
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
    const auto user = getAvUseridFromDeviceID(deviceId, __func__);
    const auto service = user.empty() ? nullptr : interpretation();
    return service ? service->addInterpreter(user, language1, language2) : -1;
}

int QorConfSDKPrivate::removeInterpreter(const std::string& deviceId)
{
    const auto user = getAvUseridFromDeviceID(deviceId, __func__);
    const auto service = user.empty() ? nullptr : interpretation();
    return service ? service->removeInterpreter(user) : -1;
}

int QorConfSDKPrivate::modifyInterpreter(const std::string& deviceId, int language1, int language2)
{
    const auto user = getAvUseridFromDeviceID(deviceId, __func__);
    const auto service = user.empty() ? nullptr : interpretation();
    return service ? service->modifyInterpreter(user, language1, language2) : -1;
}

// Nobody's engine id is known without a conference agent.
std::string QorConfSDKPrivate::getAvUseridFromDeviceID(const std::string&, const char* operation)
{
    QOR_ERROR("{} user_id is empty", operation);
    return {};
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
