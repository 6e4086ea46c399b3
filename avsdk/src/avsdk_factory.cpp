#include "avsdk_common_logic.h"
#include "qorlogger.h"

namespace QORCLOUD {

AVSDK* AVSDK_Factory::_sdk = nullptr;
std::mutex AVSDK_Factory::_mutex;

void AVSDK_Factory::setQorLogger(std::shared_ptr<spdlog::logger> logger)
{
    setQorLoggerInstance(std::move(logger));
}

AVSDK* AVSDK_Factory::createInstance(const std::string& sdkName, const std::string&)
{
    QOR_DEBUG("AVSDK_Factory::createInstance() enter; sdk_name={}", sdkName);
    const std::lock_guard lock(_mutex);
    if (_sdk) {
        QOR_DEBUG("  _sdk instance already exist, return");
    } else {
        _sdk = new AVSDK_Common_Logic("QV");
    }
    return _sdk;
}

AVSDK* AVSDK_Factory::getInstance()
{
    QOR_DEBUG("AVSDK_Factory::getInstance() enter;\n");
    const std::lock_guard lock(_mutex);
    return _sdk;
}

int AVSDK_Factory::releaseInstance()
{
    QOR_DEBUG("AVSDK_Factory::releaseInstance() enter;");
    std::unique_lock lock(_mutex);
    const std::unique_ptr<AVSDK> sdk(std::exchange(_sdk, nullptr));
    lock.unlock(); // a notification that is under way may ask for the instance
    if (sdk) {
        sdk->cleanup();
    }
    return 0;
}

} // namespace QORCLOUD
