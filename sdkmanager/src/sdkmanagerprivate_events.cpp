/*
 * Carries replies and events to the application and works out whether meetings can start. Changes
 * of the flags pass through changeReadiness(), which queues a report when the outcome differs from
 * the last one; one thread then delivers the queue with mutex_ released. The device name is kept
 * in step in three places: the member, the transport and the stored settings.
 */
#include "productdefinition.h"
#include "qorlogger.h"
#include "sdkconfigmanager.h"
#include "sdkmanagerprivate.h"

namespace QORCLOUD {

void SDKManagerPrivate::reply(const std::string& module, const std::string& type, const std::string& data)
{
    sdk_listener_.call([&](SDKManager::Listener& listener) { listener.onReply(module, type, data); });
}

void SDKManagerPrivate::notify(const std::string& module, const std::string& type, const std::string& data)
{
    sdk_listener_.call([&](SDKManager::Listener& listener) { listener.onNotify(module, type, data); });
}

void SDKManagerPrivate::setSDKListener(SDKManager::Listener* listener)
{
    QOR_DEBUG("======= call setSDKListener=======");
    sdk_listener_.set(listener);
    {
        const std::lock_guard lock(mutex_);
        reported_ready_.reset(); // the new one has been told nothing
        // A new listener is told at once only if meetings can start; otherwise it hears of the
        // next change.
        if (!ready_flags_.ready()) {
            return;
        }
    }
    changeReadiness([](ReadyFlags&) {});
}

void SDKManagerPrivate::changeReadiness(const std::function<void(ReadyFlags&)>& change)
{
    {
        const std::lock_guard lock(mutex_);
        // Runs with mutex_ held, so the function passed in must not call anything that locks it.
        change(ready_flags_);
        const auto& flags = ready_flags_;
        QOR_DEBUG("is_guest_login={}, av_init_ok={}, login_ok={}, av_login_ok={}, callsignal_reg_ok={}",
                  flags.is_guest_login, flags.av_init_ok, flags.login_ok, flags.av_login_ok, flags.callsignal_reg_ok);
        // An empty reported_ready_ equals neither true nor false, so the first call after a reset
        // reports even "not ready".
        if (reported_ready_ == flags.ready()) {
            return;
        }
        reported_ready_ = flags.ready();
        reports_.push_back(flags.ready());
    }
    notifyMeetingReadyStatus();
}

/// One thread at a time delivers, and takes along what others queue meanwhile: no report overtakes another.
void SDKManagerPrivate::notifyMeetingReadyStatus()
{
    std::unique_lock lock(mutex_);
    // Also covers a listener that changes the readiness from within its callback: the nested call
    // returns here, and the outer loop delivers its report.
    if (reporting_) {
        return;
    }
    reporting_ = true;
    while (!reports_.empty()) {
        const char* type = reports_.front() ? "onMeetingReady" : "onMeetingUnready";
        reports_.pop_front();
        lock.unlock();
        QOR_DEBUG("send {}", type);
        notify("CONF", type, "");
        lock.lock();
    }
    // Set under the same lock that found the queue empty, so no report can slip in between and be
    // left lying.
    reporting_ = false;
}

void SDKManagerPrivate::signedIn()
{
    changeReadiness([](ReadyFlags& flags) { flags.login_ok = true; });
    auto* messaging = sdk_im_.load();
    // provision_pending_ stays true here, so a later sign-in still sends the request. Once sent,
    // it isn't repeated until forgetSession() sets the flag again.
    if (!messaging) {
        return;
    }
    {
        const std::lock_guard lock(mutex_);
        if (!provision_pending_) {
            return;
        }
        provision_pending_ = false;
    }
    messaging->sendCommand(IM::USER::GETPROVISION, "");
}

void SDKManagerPrivate::signedOut()
{
    // The engine's flags stay, as its authentication doesn't depend on the user's sign-in.
    changeReadiness([](ReadyFlags& flags) { flags.login_ok = flags.callsignal_reg_ok = false; });
}

void SDKManagerPrivate::storeDeviceName(const std::string& name)
{
    {
        const std::lock_guard lock(mutex_);
        device_name_ = name;
    }
    if (auto* transport = sdk_transfer_.load()) {
        transport->setDeviceName(name);
    }
    if (const auto settings = configManager()) {
        settings->setValue("DeviceName", name);
    }
}

void SDKManagerPrivate::forgetDeviceName()
{
    {
        const std::lock_guard lock(mutex_);
        if (isRoomDevice(device_type_)) {
            return;
        }
        device_name_.clear();
    }
    if (auto* transport = sdk_transfer_.load()) {
        transport->setDeviceName({});
    }
    if (const auto settings = configManager()) {
        settings->removeValue("DeviceName");
    }
}

} // namespace QORCLOUD
