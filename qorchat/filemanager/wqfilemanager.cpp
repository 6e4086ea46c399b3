#include "filemanager/wqfilemanager.h"

WqFileManager* WqFileManager::Instance()
{
    // Never destroyed: transfers report until the process ends.
    static auto* const instance = new WqFileManager;
    return instance;
}

WqFileManager::WqFileManager(QObject* parent)
    : QObject(parent)
{
}
