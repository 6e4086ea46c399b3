#include "roomdevicecalls.h"

namespace QORCLOUD {

void RoomDeviceCalls::begin()
{
    const std::lock_guard lock(m_mutex);
    m_isCancelled.push_back(false);
}

void RoomDeviceCalls::drop()
{
    const std::lock_guard lock(m_mutex);
    if (!m_isCancelled.empty())
        m_isCancelled.pop_back();
}

bool RoomDeviceCalls::cancel()
{
    const std::lock_guard lock(m_mutex);
    if (m_isCancelled.empty() || m_isCancelled.back())
        return false;
    m_isCancelled.back() = true;
    return true;
}

void RoomDeviceCalls::clear()
{
    const std::lock_guard lock(m_mutex);
    m_isCancelled.clear();
    m_unwantedDevices = 0;
}

MeetingSdkH323CalloutStatus RoomDeviceCalls::report(MeetingSdkH323CalloutStatus status)
{
    const std::lock_guard lock(m_mutex);
    if (status == MeetingSdkH323CalloutStatus_Ring || m_isCancelled.empty())
        return status;
    const bool isCancelled = m_isCancelled.front();
    m_isCancelled.pop_front();
    if (!isCancelled || status != MeetingSdkH323CalloutStatus_Success)
        return status;
    ++m_unwantedDevices;
    return MeetingSdkH323CalloutStatus_Failed;
}

bool RoomDeviceCalls::takeUnwantedDevice()
{
    const std::lock_guard lock(m_mutex);
    if (m_unwantedDevices == 0)
        return false;
    --m_unwantedDevices;
    return true;
}

} // namespace QORCLOUD
