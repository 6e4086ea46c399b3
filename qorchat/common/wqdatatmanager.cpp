#include "common/wqdatatmanager.h"

WqDatatManager::WqDatatManager(QObject* parent)
    : QObject(parent)
{
}

WqDatatManager* WqDatatManager::Instance()
{
    // Never destroyed: the business and library threads may still ask while the process ends.
    static auto* const instance = new WqDatatManager;
    return instance;
}

WqAppContext* WqDatatManager::getContext() const
{
    return m_context;
}

void WqDatatManager::setContext(WqAppContext* context)
{
    m_context = context;
}
