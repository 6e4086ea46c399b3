/*
 * Holds the queue handling of the wrapper and the few forwarded operations that also write a debug
 * line. A queued task takes two steps: it is put in m_queue and announced through m_notifier, and
 * later runTask() takes it out.
 */
#include "avsdkwrapper_qv.h"

#include "qorlogger.h"

namespace QORCLOUD {

AVSDKWrapper_QV::AVSDKWrapper_QV(AVSDK* engine, std::function<void()> notifier)
    : m_engine(engine)
    , m_queue(FnTaskQueue::getInstance())
    , m_notifier(std::move(notifier))
{
}

void AVSDKWrapper_QV::runTask()
{
    QOR_DEBUG("AVSDKWrapper_QV::runTask() enter");
    m_queue->runTask();
}

void AVSDKWrapper_QV::announceAgain()
{
    // The size is read once, before the first notification, so the number of announcements is
    // fixed even if tasks are run or added meanwhile.
    for (auto waiting = m_queue->size(); waiting > 0; --waiting) {
        m_notifier();
    }
}

void AVSDKWrapper_QV::clear()
{
    // Notifications already sent are not taken back, so runTask() may still be called afterwards
    // and find nothing to run.
    m_queue->clear();
}

void AVSDKWrapper_QV::runOnUiThread(std::function<void()> task)
{
    // The task must be in the queue before the notifier is called. Otherwise a quick runTask()
    // could find the queue empty and the task would be left without a notification.
    m_queue->append(std::move(task));
    m_notifier();
}

int AVSDKWrapper_QV::init(const std::string& initPara)
{
    QOR_DEBUG("AVSDKWrapper_QV::init() enter");
    return asyncForward(&AVSDK::init, initPara);
}

int AVSDKWrapper_QV::changeUserName(const std::string& userid, const std::string& newName, bool saveUserName)
{
    QOR_DEBUG("AVSDKWrapper_QV::changeUserName enter userid={}, newName={}, bSaveUserName={}", userid, newName,
              saveUserName);
    return syncForward(&AVSDK::changeUserName, userid, newName, saveUserName);
}

int AVSDKWrapper_QV::callH323device(const std::string& deviceName, const std::string& deviceIp,
                                    const std::string& deviceType, const std::string& cmdId)
{
    QOR_DEBUG("AVSDKWrapper_QV::callH323device deviceName={}, deviceIp={}, deviceType={}, cmdId={} enter", deviceName,
              deviceIp, deviceType, cmdId);
    return asyncForward(&AVSDK::callH323device, deviceName, deviceIp, deviceType, cmdId);
}

int AVSDKWrapper_QV::cancelCallH323device()
{
    QOR_DEBUG("AVSDKWrapper_QV::cancelCallH323device enter");
    return asyncForward(&AVSDK::cancelCallH323device);
}

int AVSDKWrapper_QV::hangupH323device(const std::string& userid, const std::string& cmdId)
{
    QOR_DEBUG("AVSDKWrapper_QV::hangupH323device userId={}, cmdId={} enter", userid, cmdId);
    return asyncForward(&AVSDK::hangupH323device, userid, cmdId);
}

void AVSDKWrapper_QV::setCustomUIOption(CustomUIType type, bool flag)
{
    QOR_DEBUG("--- AVSDKWrapper_QV : uiType {}, visible {} ---", int(type), flag);
    syncForward(&AVSDK::setCustomUIOption, type, flag);
}

} // namespace QORCLOUD
