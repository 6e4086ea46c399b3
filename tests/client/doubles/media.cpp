/*
 * Gives the client the registered engine as its media service and announces onSdkReady whenever
 * another one is registered or taken away.
 */
#include "client/doubles/media.h"

#include "logic/sdk_notififer.h"
#include "logic/wqconfctrl.h"
#include "sdkmanager.h"

namespace {
QORCLOUD::AVSDK* inUse = nullptr;
} // namespace

QORCLOUD::AVSDK* QORCLOUD::SDKManager::getMediaService()
{
    return inUse;
}

void Media::use(Media* engine)
{
    inUse = engine;
    SDK_Notififer(WqConfCtrl::Instance()).onNotify("", "onSdkReady", R"({"result":0})");
}
