#pragma once

#include "meetingsdk.h"

namespace QORCLOUD {

/// The small button in the corner of the meeting window, shown while the mouse is over the window. Main thread only;
/// releasing it takes it out.
class MeetingInfoButton : public std::enable_shared_from_this<MeetingInfoButton>
{
public:
    /// Nothing without a meeting window.
    static std::shared_ptr<MeetingInfoButton> add(const std::function<void()>& onClick);

private:
    void followMouse();

    std::shared_ptr<MeetingSdkWindow> m_window;
    std::shared_ptr<MeetingSdkWindowButton> m_button;
};

} // namespace QORCLOUD
