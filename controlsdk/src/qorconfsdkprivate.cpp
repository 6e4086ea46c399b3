#include "qorconfsdkprivate.h"

#include "avsdkwrapper_qv.h"
#include "qorjson.h"
#include "xtimer.h"

#include <filesystem>

using namespace Qor;
using namespace QORCLOUD;

QorConfSDKPrivate::QorConfSDKPrivate(const std::string& engine)
    : m_channel(*this)
    , _sdkName(engine)
{
    QOR_DEBUG("{}() enter", __func__);
}

void QorConfSDKPrivate::setConfListener(ConfSDK::Listener* listener)
{
    _listener.set(listener);
    // Engine calls that were queued before anybody could hear of them would wait for ever.
    if (const auto wrapper = m_wrapper.load(); wrapper && listener) {
        wrapper->announceAgain();
    }
}

void QorConfSDKPrivate::setQorTrans(TransSDK* trans)
{
    resume();
    m_channel.setQorTrans(trans);
}

void QorConfSDKPrivate::setInternal(const std::string& json)
{
    const auto path = Json::text(Json::parse(json), "AppWritableDataPath");
    if (path.empty()) {
        return;
    }
    std::error_code error;
    std::filesystem::create_directories(path + "/avatar/", error);
    if (error) {
        QOR_ERROR("create avater dir faild. error={}", error.message());
    }
}

// First nobody is told any more, then nothing new comes in, and then what runs is ended.
void QorConfSDKPrivate::stop()
{
    QOR_DEBUG("{}() enter", __func__);
    m_stopped = true;
    _listener.pause();
    _avlistener.pause();
    _lsn_for_guisdk.pause();
    m_channel.setQorTrans(nullptr);
    Utils::XTimer::stop();
    if (const auto wrapper = m_wrapper.load()) {
        wrapper->clear();
    }
    if (const auto engine = _avsdk.load()) {
        engine->cleanup();
    }
    m_readyReported = false;
    const std::lock_guard lock(m_mutex);
    m_myInfo = {};
}

void QorConfSDKPrivate::resume()
{
    Utils::XTimer::start();
    if (!m_stopped.exchange(false)) {
        return;
    }
    _listener.resume();
    _avlistener.resume();
    _lsn_for_guisdk.resume();
    if (const auto wrapper = m_wrapper.load()) {
        wrapper->announceAgain();
    }
}

QorConfSDKPrivate::_st_MyUserInfo QorConfSDKPrivate::myInfo()
{
    const std::lock_guard lock(m_mutex);
    return m_myInfo;
}

std::string QorConfSDKPrivate::getUserID()
{
    const auto info = myInfo();
    return info.is_meeting_room_device ? info.device_id : info.user_id;
}

std::string QorConfSDKPrivate::getDispName()
{
    const auto info = myInfo();
    return info.is_meeting_room_device ? info.device_name : info.register_user_name;
}

bool QorConfSDKPrivate::post_lsn_onReply(const std::string&, const std::string& type, const std::string& data)
{
    if (!_listener.call([&](auto& listener) { listener.onCtrlCommand(type, data); })) {
        QOR_ERROR("QorConfSDKPrivate::post_lsn_onReply _listener is null");
        return false;
    }
    _lsn_for_guisdk.call([&](auto& listener) { listener.onReply("CONF", type, data); });
    return true;
}

bool QorConfSDKPrivate::post_lsn_onNotify(const std::string& module, const std::string& type, const std::string& data)
{
    const bool av = module == "AV";
    const bool told = av ? _avlistener.call([&](auto& listener) { listener.onNotify(module, type, data); })
                         : _listener.call([&](auto& listener) { listener.onCtrlNotify(type, data); });
    if (!told) {
        QOR_ERROR("QorConfSDKPrivate::post_lsn_onNotify {} is null", av ? "_avlistener" : "_listener");
        return false;
    }
    _lsn_for_guisdk.call([&](auto& listener) { listener.onNotify(av ? "AV" : "CONF", type, data); });
    return true;
}
