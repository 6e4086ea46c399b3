/*
 * Hands out the WqConnectManager instance as its base type, AppSignals.
 */
#include "common/appsignals.h"

#include "common/wqconnectmanager.h"

AppSignals* AppSignals::Instance()
{
    return WqConnectManager::Instance();
}
