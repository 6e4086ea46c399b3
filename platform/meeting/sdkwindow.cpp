#include "sdkwindow.h"

SdkWindow::SdkWindow(MainQueue& queue)
    : m_queue(queue)
{
}

template<class Value>
void SdkWindow::change(Value MeetingSdkWindowState::* option, const Value& value)
{
    {
        const std::lock_guard lock(m_mutex);
        if (m_options.*option == value) {
            return;
        }
        m_options.*option = value;
    }
    showChange();
}

void SdkWindow::showChange()
{
    m_queue.post([] {}); // the window reads its state after each report
    m_queue.wake();
}

MeetingSdkWindowState SdkWindow::options() const
{
    const std::lock_guard lock(m_mutex);
    return m_options;
}

void SdkWindow::setHideMeetingInfoButtonOnVideo(bool hide)
{
    change(&MeetingSdkWindowState::infoButtonHidden, hide);
}

void SdkWindow::setDisableToolbarLeaveButtonClickOriginAction(bool disable)
{
    change(&MeetingSdkWindowState::leaveButtonReportsOnly, disable);
}

void SdkWindow::setDisableToolbarInviteButtonClickOriginAction(bool disable)
{
    change(&MeetingSdkWindowState::inviteButtonReportsOnly, disable);
}

void SdkWindow::hideSDKButtons(bool hide, MeetingSdkButtonType button)
{
    if (button == MeetingSdkButtonType_Invite) {
        change(&MeetingSdkWindowState::inviteButtonHidden, hide);
    } else if (button == MeetingSdkButtonType_Share) {
        change(&MeetingSdkWindowState::shareButtonHidden, hide);
    }
    // The chat of a meeting is the program's, so the window has no button for it.
}

void SdkWindow::setDelegate(std::shared_ptr<MeetingSdkMeetingUIControllerDelegate> delegate)
{
    m_delegate.set(std::move(delegate));
}

void SdkWindow::clicked(MeetingSdkWindowClick button, std::uint32_t self)
{
    using Delegate = MeetingSdkMeetingUIControllerDelegate;
    m_queue.post(button == MeetingSdkWindowClick_Invite  ? report(m_delegate, &Delegate::onToolbarInviteButtonClick)
                 : button == MeetingSdkWindowClick_Share ? report(m_delegate, &Delegate::onToolbarShareButtonClick)
                                                         : report(m_delegate, &Delegate::onClickLeaveMeeting, self));
    m_queue.wake();
}

MeetingSdkError SdkWindow::showMeetingComponent(MeetingSdkMeetingComponent component,
                                                std::shared_ptr<MeetingSdkWindow>* window, bool show, bool inPanel,
                                                const MeetingSdkRect& frame)
{
    auto* given = m_queue.isMainThread() ? window : nullptr;
    return m_queue.withFrontEnd(
        [=](MeetingSdkFrontEnd& frontEnd) { return frontEnd.showComponent(component, given, show, inPanel, frame); });
}

// ---- The program's containers ----

void SdkWindow::setContainer(Containers& containers, int index, void* window)
{
    {
        const std::lock_guard lock(m_mutex);
        if (window) {
            containers[index].window = window;
        } else {
            containers.erase(index);
        }
    }
    showChange();
}

MeetingSdkError SdkWindow::changeContainer(int index, const std::function<void(MeetingSdkContainer&)>& change)
{
    {
        const std::lock_guard lock(m_mutex);
        const auto found = m_options.videoContainers.find(index);
        if (found == m_options.videoContainers.end()) {
            return MeetingSdkError_NoWindow;
        }
        change(found->second);
    }
    showChange();
    return MeetingSdkError_Success;
}

void SdkWindow::setVideoContainer(int index, void* window)
{
    setContainer(m_options.videoContainers, index, window);
}

void SdkWindow::setShareContainer(int index, void* window)
{
    setContainer(m_options.shareContainers, index, window);
}

void SdkWindow::setVideoContainerVisible(int index, bool visible)
{
    changeContainer(index, [visible](MeetingSdkContainer& container) { container.isVisible = visible; });
}

MeetingSdkError SdkWindow::setVideoTiles(int index, const std::vector<MeetingSdkTile>& tiles)
{
    return changeContainer(index, [&tiles](MeetingSdkContainer& container) { container.tiles = tiles; });
}
