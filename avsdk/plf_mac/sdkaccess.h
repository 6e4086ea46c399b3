#pragma once

#include "meetingsdk.h"

#include <charconv>

/// The parts of the meeting service. Each may be nothing, and ask() copes with that.
namespace QORCLOUD::Sdk {

inline MeetingSdkMeetingService* meetingService()
{
    return ask(MeetingSdk::sharedSDK(), &MeetingSdk::getMeetingService);
}

inline MeetingSdkMeetingActionController* actionController()
{
    return ask(meetingService(), &MeetingSdkMeetingService::getMeetingActionController);
}

inline MeetingSdkMeetingUIController* uiController()
{
    return ask(meetingService(), &MeetingSdkMeetingService::getMeetingUIController);
}

inline MeetingSdkAuthService* authService()
{
    return ask(MeetingSdk::sharedSDK(), &MeetingSdk::getAuthService);
}

inline MeetingSdkSettingService* settingService()
{
    return ask(MeetingSdk::sharedSDK(), &MeetingSdk::getSettingService);
}

inline MeetingSdkAudioSetting* audioSetting()
{
    return ask(settingService(), &MeetingSdkSettingService::getAudioSetting);
}

inline MeetingSdkVideoSetting* videoSetting()
{
    return ask(settingService(), &MeetingSdkSettingService::getVideoSetting);
}

/// The local participant; nothing outside a meeting.
inline std::optional<MeetingSdkUserInfo> myself()
{
    return ask(actionController(), &MeetingSdkMeetingActionController::getMyself);
}

inline std::optional<MeetingSdkUserInfo> user(std::uint32_t userId)
{
    return ask(actionController(), &MeetingSdkMeetingActionController::getUserByUserID, userId);
}

/// The numbers of the screens.
inline std::vector<int> getScreenDisplayArray()
{
    std::vector<int> numbers;
    for (const MeetingSdkScreen& screen : MeetingSdk::sharedSDK()->getScreens()) {
        numbers.push_back(screen.number);
    }
    return numbers;
}

/// Of a decimal text; nothing when it can't be anybody's.
inline std::optional<std::uint32_t> userId(const std::string& text)
{
    std::uint32_t id = 0;
    const char* end = text.data() + text.size();
    const auto read = std::from_chars(text.data(), end, id);
    return read.ec == std::errc() && read.ptr == end && id != 0 ? std::make_optional(id) : std::nullopt;
}

} // namespace QORCLOUD::Sdk
