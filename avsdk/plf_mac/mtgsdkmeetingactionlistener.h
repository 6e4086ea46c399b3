#pragma once

#include "mtgsdkdelegate.h"

namespace QORCLOUD {

/// The participants: who comes and goes, who is host, whose microphone and camera are on.
class MtgSdkMeetingActionListener final : public MtgSdkDelegate<MeetingSdkMeetingActionControllerDelegate>
{
public:
    using MtgSdkDelegate::MtgSdkDelegate;

    void onUserJoin(const std::vector<std::uint32_t>& users) override;
    void onUserLeft(const std::vector<std::uint32_t>& users) override;
    void onUserAudioStatusChange(const std::vector<MeetingSdkUserAudioStatus>& changes) override;
    void onVideoStatusChange(MeetingSdkVideoStatus status, std::uint32_t userID) override;
    void onHostChange(std::uint32_t userID) override;
    void onCoHostChange(std::uint32_t userID) override;
    void onActiveVideoUserChanged(std::uint32_t userID) override;
    void onActiveSpeakerVideoUserChanged(std::uint32_t userID) override;
    void onHostAskUnmute() override;
    void onHostAskStartVideo() override;
    void onMeetingLockStatus(bool locked) override;
};

} // namespace QORCLOUD
