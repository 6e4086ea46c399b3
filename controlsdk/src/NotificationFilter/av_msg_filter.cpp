#include "base64.h"
#include "qorconfsdkprivate.h"
#include "qorjson.h"

#include <optional>

using namespace Qor;
using namespace QORCLOUD;

namespace {

/// The member "result" of an engine notification; nothing, with a line in the log, when it can't be read.
std::optional<std::int64_t> readResult(const char* function, const std::string& data)
{
    const auto notification = Json::parse(data);
    if (Json::member(notification, "result").is_number_integer()) {
        return Json::number(notification, "result");
    }
    QOR_ERROR("json ERROR! confsdk:{}, json error={}, data={}", function, "no result", Json::masked(data));
    return {};
}

} // namespace

const std::map<std::string, QorConfSDKPrivate::AvHandler>& QorConfSDKPrivate::_av_dispatcher_map()
{
    static const auto& handlers = *new std::map<std::string, AvHandler>{
        {"onSdkReady", &QorConfSDKPrivate::avfilter_onSdkReady},
        {"onLogin", &QorConfSDKPrivate::avfilter_onLogin},
        {"onAuthIdentityExpired", &QorConfSDKPrivate::avfilter_onAuthIdentityExpired},
    };
    return handlers;
}

void QorConfSDKPrivate::onNotify(std::string group, std::string type, std::string data)
{
    QOR_DEBUG("--------{} : group {}, cmd {}, data {}-------", __func__, group, type, Json::masked(data));
    if (av_notification_filter(group, type, data)) {
        post_lsn_onNotify("AV", type, data);
    }
}

bool QorConfSDKPrivate::av_notification_filter(const std::string& group, const std::string& type, std::string& data)
{
    const auto handler = _av_dispatcher_map().find(type);
    if (handler != _av_dispatcher_map().end()) {
        return (this->*handler->second)(type, data);
    }
    QOR_DEBUG("av_notification_filter : ignore - group={}, cmd={}", group, type);
    return true;
}

bool QorConfSDKPrivate::avfilter_onSdkReady(const std::string&, std::string& data)
{
    const auto result = readResult(__func__, data);
    if (!result) {
        return false;
    }
    if (result != 0) {
        QOR_ERROR("avfilter_onSdkReady, ret={}", *result);
        return true;
    }
    _is_avsdk_ready = true;
    _av_login();
    reportReady(data);
    return false;
}

void QorConfSDKPrivate::reportReady(const std::string& data)
{
    m_readyReported = post_lsn_onNotify("AV", "onSdkReady", data);
}

bool QorConfSDKPrivate::avfilter_onLogin(const std::string&, std::string& data)
{
    const auto result = readResult(__func__, data);
    if (!result) {
        return false;
    }
    auto news = Json::parse(data);
    news["errMsg"] = result == 0 ? std::string() : getErrMsgFromId("AVSDK_AVSERVER_LOGIN_FAILED");
    data = Json::dump(news);
    return true;
}

bool QorConfSDKPrivate::avfilter_onAuthIdentityExpired(const std::string&, std::string&)
{
    _is_avsdk_ready = false; // so that initMediaService() authenticates it again
    return true;
}

// The engine becomes ready and the server registers the device in any order: whoever comes last logs in.
void QorConfSDKPrivate::_av_login()
{
    const auto info = myInfo();
    const auto engine = _avsdk.load();
    QOR_INFO("{}: av_user={}", __func__, info.av_user);
    if (engine && _is_avsdk_ready) {
        engine->login(info.av_user, b64_decode(info.av_pwd));
    }
}
