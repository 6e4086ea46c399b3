#pragma once

#include "meetingsdktypes.h"

#include <deque>
#include <mutex>

namespace QORCLOUD {

/// The calls to room devices that are under way.
///
/// The service can't take a call back, and its reports don't say which call they are about, but the calls end in their
/// order. So a cancelled one runs out, and a device that takes it all the same is to be sent away.
class RoomDeviceCalls
{
public:
    void begin();
    /// The service didn't take the call that began last.
    void drop();
    /// Cancels the call that began last; false when none is under way.
    bool cancel();
    void clear();

    /// What to tell of a report. Each call has one end, and a cancelled one fails.
    MeetingSdkH323CalloutStatus report(MeetingSdkH323CalloutStatus status);
    /// Whether the device that joins now took a cancelled call.
    bool takeUnwantedDevice();

private:
    std::mutex m_mutex;
    std::deque<bool> m_isCancelled; ///< for each call
    int m_unwantedDevices = 0;      ///< that are still to join
};

} // namespace QORCLOUD
