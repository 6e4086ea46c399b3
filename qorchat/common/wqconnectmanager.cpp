#include "common/wqconnectmanager.h"

WqConnectManager::WqConnectManager(QObject* parent)
    : AppSignals(parent)
{
}

WqConnectManager* WqConnectManager::Instance()
{
    // Never destroyed: the business and library threads emit on it until the process ends.
    static auto* const instance = new WqConnectManager;
    return instance;
}
