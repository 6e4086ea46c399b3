/*
 * Puts a thin public face on the library: the calls of ConfSDK go on to the QorConfSDKPrivate
 * object that its constructor creates and keeps in d. The factory hands out one shared ConfSDK,
 * which has to be created before getInstance returns anything but null. InternalConfSDK keeps no
 * state of its own here and reaches the core through getConfContext() instead. The print helper at
 * the top serves the two InternalListener handlers.
 */
#include "confsdk.h"

#include "qorconfsdkprivate.h"
#include "qorjson.h"

namespace {

void print(const char* operation, const std::string& module, const std::string& type, const std::string& data)
{
    // The payload goes through Qor::Json::masked first, so standard output gets that result and
    // not the raw data.
    std::printf("%s, group=%s, type=%s, data=%s\n", operation, module.c_str(), type.c_str(),
                Qor::Json::masked(data).c_str());
}

} // namespace

namespace QORCLOUD {

// Atomic because getInstance reads it without taking the mutex; the mutex is there for creation.
std::atomic<ConfSDK*> QorConfSDK_Factory::_sdk{nullptr};
std::mutex QorConfSDK_Factory::_mutex;

ConfSDK* QorConfSDK_Factory::createInstance(const std::string& engine, const std::string& lang)
{
    // Two threads that both make the first call must not create two objects. Later calls get the
    // existing one, and their engine and language are ignored.
    const std::lock_guard lock(_mutex);
    if (!_sdk) {
        _sdk = new ConfSDK(engine, lang);
    }
    return _sdk;
}

ConfSDK* QorConfSDK_Factory::getInstance()
{
    return _sdk;
}

// The language is for an engine that asks for it; nothing in this library does.
ConfSDK::ConfSDK(const std::string& engine, const std::string&)
    : d(new QorConfSDKPrivate(engine))
{
}

void ConfSDK::setListener(Listener* listener)
{
    d->setConfListener(listener);
}

void ConfSDK::setMediaServiceListener(AVSDK::Listener* listener)
{
    d->setMediaServiceListener(listener);
}

void ConfSDK::setQorLogger(std::shared_ptr<spdlog::logger> logger)
{
    setQorLoggerInstance(std::move(logger));
}

void ConfSDK::setQorTrans(TransSDK* trans)
{
    d->setQorTrans(trans);
}

void ConfSDK::stop()
{
    d->stop();
}

void ConfSDK::sendCommand(const std::string& type, const std::string& data)
{
    d->sendCommand(type, data);
}

void ConfSDK::wantCall()
{
    d->wantCall();
}

void ConfSDK::DoInternalTaskMustCalledByUIThread()
{
    d->DoInternalTaskMustCalledByUIThread();
}

int ConfSDK::initMediaService(const std::string& platform, const std::string& initPara)
{
    return d->initMediaService(platform, initPara);
}

// Cleans nothing up: a call leaves an error in the log and still returns 0.
int ConfSDK::cleanMediaService()
{
    QOR_ERROR("****** Why do you call this function? ******");
    return 0;
}

AVSDK* ConfSDK::getMediaService()
{
    return d->getMediaService();
}

ConfSDK::ConfControlService* ConfSDK::getConfControlService()
{
    // The private object is itself the control service, so the caller gets a pointer to it and not
    // a separate object.
    return d;
}

int ConfSDK::reinit()
{
    return d->reinit();
}

void ConfSDK::setMediaServiceUIType(const std::string& uiType)
{
    d->setMediaServiceUIType(uiType);
}

void ConfSDK::setInternal(const std::string& json)
{
    d->setInternal(json);
}

bool ConfSDK::isMeetingRoomDevice()
{
    return d->myInfo().is_meeting_room_device;
}

std::string ConfSDK::getUniformUserID()
{
    return d->getUserID();
}

std::string ConfSDK::getUniformUserName()
{
    return d->getDispName();
}

std::string ConfSDK::getMyInfo()
{
    // Copied once, so that the fields below come from a single reading. The JSON keys are
    // literals, so renaming a field of the struct doesn't change what the application receives.
    const auto info = d->myInfo();
    return Qor::Json::dump({{"my_dial_num", info.my_dial_num},
                            {"user_id", info.user_id},
                            {"serial_number", info.serial_number},
                            {"device_name", info.device_name},
                            {"device_type", info.device_type},
                            {"device_id", info.device_id},
                            {"is_meeting_room_device", info.is_meeting_room_device},
                            {"register_user_name", info.register_user_name},
                            {"register_user_id", info.register_user_id},
                            {"av_user", info.av_user}});
}

void ConfSDK::setMeetingPanelVisible(bool visible)
{
    // In this setter and the four below, __func__ passes the public method's own name along.
    // Moving the call into a shared helper would pass the helper's name instead.
    d->setCustomUIOption(CustomUI_MeetingPanel, visible, __func__);
}

void ConfSDK::setInviteButtonVisible(bool visible)
{
    d->setCustomUIOption(CustomUI_InviteButton, visible, __func__);
}

void ConfSDK::setShareButtonVisible(bool visible)
{
    d->setCustomUIOption(CustomUI_ShareButton, visible, __func__);
}

void ConfSDK::setRecordButtonVisible(bool visible)
{
    d->setCustomUIOption(CustomUI_RecordButton, visible, __func__);
}

void ConfSDK::setChatButtonVisible(bool visible)
{
    d->setCustomUIOption(CustomUI_ChatButton, visible, __func__);
}

} // namespace QORCLOUD

void InternalListener::onReply(const std::string& module, const std::string& type, const std::string& data)
{
    print("onReply", module, type, data);
}

void InternalListener::onNotify(const std::string& module, const std::string& type, const std::string& data)
{
    print("onNotify", module, type, data);
}

void InternalConfSDK::setListener(InternalListener* listener)
{
    getConfContext()->setListenerForInternalSDK(listener);
}

// The first argument is ignored; type and data alone reach the context.
void InternalConfSDK::sendCommand(const std::string&, const std::string& type, const std::string& data)
{
    getConfContext()->sendCommand(type, data);
}

CCManagerInternal* InternalConfSDK::getCCAgent()
{
    return getConfContext()->getCCAgentService();
}

InternalConfSDK* getInternalConfSDK()
{
    const auto context = getConfContext();
    // The object is a member of the context, so without a context there is none to return, and
    // callers get null.
    return context ? &context->internalSdk : nullptr;
}
