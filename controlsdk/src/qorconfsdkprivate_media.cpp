/*
 * Brings up the media engine, takes in its reports and logs it in. initMediaService() creates the
 * engine once; later calls reuse it and start it again only if it isn't ready or its settings have
 * changed. Reports enter through onNotify(), where the filter decides what reaches the
 * application. Readiness, set in setEngineReady(), is what the login waits for. The engine
 * pointers are atomic, so that methods such as getMediaService() and reinit() can use them without
 * holding an event.
 */
#include "av_msg_filter.h"
#include "avsdkwrapper_qv.h"
#include "base64.h"
#include "ccmanager_internal.h"
#include "conf_state.h"
#include "qorconfsdkprivate.h"
#include "qorjson.h"

#include <fmt/format.h>

using namespace Qor;
using namespace QORCLOUD;

int QorConfSDKPrivate::initMediaService(const std::string& platform, const std::string& initPara)
{
    QOR_DEBUG("{}() enter", __func__);
    resume();
    const Gate::Event event(gate);
    QOR_DEBUG("platform={}, avsdk={}, ready={}", platform, fmt::ptr(_avsdk.load()), _is_avsdk_ready);
    if (_avsdk) {
        QOR_DEBUG("confsdk initMediaService: -------AVSDK Object instance has existed, reinit it-------------");
    } else if (!createEngine(platform, initPara)) {
        return -1;
    }
    _sdkName = platform;
    // Stores the new settings and compares the former ones in a single step. Called twice with the
    // same text, the second call leaves the flag alone, and a ready engine isn't initialised
    // again.
    if (std::exchange(m_engineSettings, initPara) != initPara) {
        _is_avsdk_ready = false; // what it is authenticated for is another server, or an older token
    }
    if (!_is_avsdk_ready) {
        return _avsdk.load()->init(initPara);
    }
    // Whoever starts again after stop() waits for this once more.
    if (!m_readyReported.exchange(true)) {
        // Goes through a timer so that the report is made in an event of its own and not within
        // this call. The exchange above lets only the first of several quick calls set one.
        timers.timeout([this] { reportReady(); }, {});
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
        // The answer to this notice is DoInternalTaskMustCalledByUIThread(), which runs the
        // wrapper's waiting task on the thread it is called from.
        m_wrapper = new AVSDKWrapper_QV(
            engine, [this] { post_lsn_onNotify("CONF", CONFNOTIFY::DO_INTERNAL_TASK_MUST_IN_UI_THREAD, {}); });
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
    // Done before the event is taken: the 200 ms between logout and cleanup would otherwise hold
    // up everything else that enters the library.
    if (const auto engine = _avsdk.load()) {
        engine->logout();
        std::this_thread::sleep_for(std::chrono::milliseconds(200));
        engine->cleanup();
    }
    const Gate::Event event(gate);
    if (machine->get_state() > AVSTATE_IDLE) { // with it go its timers
        machine->leave_conf(true);
    }
    return 0;
}

void QorConfSDKPrivate::DoInternalTaskMustCalledByUIThread()
{
    // Needs no event: the pointer is atomic and the wrapper is never deleted, so what was loaded
    // stays valid.
    if (const auto wrapper = m_wrapper.load()) {
        wrapper->runTask();
    }
}

bool QorConfSDKPrivate::checkIsHost()
{
    const auto engine = _avsdk.load();
    return engine && engine->checkIsHost();
}

void QorConfSDKPrivate::onNotify(std::string group, std::string type, std::string data)
{
    QOR_DEBUG("--------{} : group {}, cmd {}, data {}-------", __func__, group, type, Json::masked(data));
    const Gate::Event event(gate);
    if (m_filter->av_notification_filter(group, type, data)) {
        post_lsn_onNotify("AV", type, data);
    }
}

void QorConfSDKPrivate::setEngineReady(bool isReady)
{
    _is_avsdk_ready = isReady;
    if (!isReady) {
        return;
    }
    needs.want(CallNeed::EngineLogin);
    // The agent is set up only between calls, so an engine that becomes ready during a running
    // call doesn't initialise it anew.
    if (_cc_manager && !machine->isRunning()) {
        _cc_manager->init({});
    }
    reportReady();
}

void QorConfSDKPrivate::reportReady()
{
    // The flag takes the result of tell(), after the gate. While that is false, the next
    // initMediaService() with a ready engine reports once more.
    gate.afterwards([this] { m_readyReported = tell("AV", "onSdkReady", R"({"result":0})"); });
}

// The engine becomes ready and the server registers the device in any order: whoever comes last logs in.
void QorConfSDKPrivate::_av_login()
{
    const auto engine = _avsdk.load();
    QOR_INFO("{}: av_user={}", __func__, _myInfo.av_user);
    // A try that comes too early is answered with false, so the need isn't taken as met before the
    // engine is there and ready.
    if (!engine || !_is_avsdk_ready) {
        return needs.onAnswer(CallNeed::EngineLogin, false);
    }
    // The password stays in the record as base64, the way the server sent it, and is decoded only
    // for this call.
    engine->login(_myInfo.av_user, b64_decode(_myInfo.av_pwd));
    if (_myInfo.av_user.empty()) { // a guest isn't logged in, and so there is no outcome
        needs.onAnswer(CallNeed::EngineLogin, true);
    }
}
