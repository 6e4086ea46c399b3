#include "imsdk.h"

#include "qorlogger.h"
#include "wqimsdk_private.h"

namespace QORCLOUD {

IMSDK::IMSDK()
    : IMSDK(INFO())
{
}

IMSDK::IMSDK(INFO info)
{
    QOR_DEBUG("IMSDK::IMSDK, info.APPVersion={}, info.OSVersion={}, info.MobileIMEI={}, info.Language={}",
              info.APPVersion, info.OSVersion, info.MobileIMEI, info.Language);
    d = std::make_unique<WqIMSDK_private>(std::move(info));
}

IMSDK::~IMSDK() = default;

void IMSDK::setQorLogger(std::shared_ptr<spdlog::logger> logger)
{
    setQorLoggerInstance(std::move(logger));
}

void IMSDK::setQorTrans(TransSDK* trans)
{
    d->setTrans(trans);
}

void IMSDK::setListener(Listener* listener)
{
    d->setListener(listener);
}

void IMSDK::sendCommand(const std::string& type, const std::string& json)
{
    d->sendCommand(type, json);
}

void IMSDK::stop()
{
    d->stop();
}

} // namespace QORCLOUD
