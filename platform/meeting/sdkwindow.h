/*
 * Holds one set of window options behind a mutex and shares it between the two sides. The program
 * reaches it through the methods of two SDK interfaces, and a reader takes a snapshot with
 * options(). The container getters go through such a snapshot as well, so they hand out a plain
 * pointer and no reference into the guarded state.
 */
#pragma once

#include "mainqueue.h"

/// The window's options and its buttons, between the program and the Qt part.
class SdkWindow final : public MeetingSdkMeetingConfiguration, public MeetingSdkMeetingUIController
{
public:
    explicit SdkWindow(MainQueue& queue);

    /// Everything of the state that the program decides on.
    MeetingSdkWindowState options() const;
    void clicked(MeetingSdkWindowClick button, std::uint32_t self);

    // MeetingSdkMeetingConfiguration. The window never had a live stream menu, a registration form or a telephone.
    void setHideMeetingInfoButtonOnVideo(bool hide) override;
    void setDisableToolbarLeaveButtonClickOriginAction(bool disable) override;
    void setDisableToolbarInviteButtonClickOriginAction(bool disable) override;
    void setDisableCustomLiveStreamAction(bool) override {}
    void setHideRegisterWebinarInfoWindow(bool) override {}
    void setHideTelephoneInAudiowWindow(bool) override {}
    void hideSDKButtons(bool hide, MeetingSdkButtonType button) override;

    // MeetingSdkMeetingUIController
    void setDelegate(std::shared_ptr<MeetingSdkMeetingUIControllerDelegate> delegate) override;
    MeetingSdkError showMeetingComponent(MeetingSdkMeetingComponent component,
                                         std::shared_ptr<MeetingSdkWindow>* window, bool show, bool inPanel,
                                         const MeetingSdkRect& frame) override;
    void setVideoContainer(int index, void* window) override;
    // options() returns by value, so the brackets work on a temporary copy: an index without a
    // container adds an entry there and leaves m_options as it was.
    void* getVideoContainer(int index) const override { return options().videoContainers[index].window; }
    void setVideoContainerVisible(int index, bool visible) override;
    MeetingSdkError setVideoTiles(int index, const std::vector<MeetingSdkTile>& tiles) override;
    void setShareContainer(int index, void* window) override;
    void* getShareContainer(int index) const override { return options().shareContainers[index].window; }

private:
    using Containers = std::map<int, MeetingSdkContainer>;

    void setContainer(Containers& containers, int index, void* window);
    MeetingSdkError changeContainer(int index, const std::function<void(MeetingSdkContainer&)>& change);
    void showChange();
    // Value is deduced from both arguments, so they must agree exactly: a bool option takes a
    // bool, and an int passed for it doesn't compile.
    template<class Value>
    void change(Value MeetingSdkWindowState::* option, const Value& value);

    MainQueue& m_queue;
    DelegateSlot<MeetingSdkMeetingUIControllerDelegate> m_delegate;
    // Mutable, so that a const method can lock it as well.
    mutable std::mutex m_mutex; ///< guards the options
    MeetingSdkWindowState m_options;
};
