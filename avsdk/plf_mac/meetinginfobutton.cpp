#include "meetinginfobutton.h"

#include "sdkaccess.h"
#include "xtimer.h"

namespace QORCLOUD {

namespace {

constexpr int LOOK_EVERY = 200; // milliseconds
constexpr MeetingSdkRect FRAME{5, 23, 23, 23};

bool contains(const MeetingSdkRect& frame, const MeetingSdkPoint& point)
{
    return point.x >= frame.x && point.x < frame.x + frame.width && point.y >= frame.y &&
           point.y < frame.y + frame.height;
}

} // namespace

std::shared_ptr<MeetingInfoButton> MeetingInfoButton::add(const std::function<void()>& onClick)
{
    std::shared_ptr<MeetingSdkWindow> window;
    ask(Sdk::uiController(), &MeetingSdkMeetingUIController::showMeetingComponent, MeetingSdkMeetingComponent_Window,
        &window, true, false, MeetingSdkRect());
    if (!window) {
        return nullptr;
    }
    const auto button = std::make_shared<MeetingInfoButton>();
    button->m_window = window;
    button->m_button = window->addImageButton(FRAME, "button_info", onClick);
    button->followMouse();
    return button;
}

void MeetingInfoButton::followMouse()
{
    if (m_button) {
        m_button->setHidden(!contains(m_window->contentFrame(), MeetingSdk::sharedSDK()->getMouseLocation()));
    }
    // The timer's thread only asks the main thread to look again.
    Qor::Utils::XTimer::add_timer_task(LOOK_EVERY, [self = weak_from_this()](const std::string&) {
        MeetingSdk::sharedSDK()->runOnMainThread([self] {
            if (const auto button = self.lock()) {
                button->followMouse();
            }
        });
    });
}

} // namespace QORCLOUD
