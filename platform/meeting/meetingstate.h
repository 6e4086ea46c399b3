#pragma once

#include "meetingsdktypes.h"

#include <nlohmann/json.hpp>
#include <set>
#include <vector>

/// A meeting as the service describes it.
struct MeetingState
{
    std::uint64_t version = 0;
    MeetingSdkMeetingStatus status = MeetingSdkMeetingStatus_Idle;
    std::uint32_t self = 0;
    std::uint32_t sharing = 0; ///< user ids, 0 for nobody
    std::uint32_t speaker = 0;
    bool recording = false;
    bool locked = false;
    bool inBreakout = false;
    std::vector<MeetingSdkUserInfo> people;
    std::vector<MeetingSdkUserInfo> waiting;

    /// Without the room devices that these calls brought.
    static MeetingState parse(const nlohmann::json& state, const std::set<std::string>& cancelledCalls);

    const MeetingSdkUserInfo* find(std::uint32_t userID) const { return find(people, userID); }
    static const MeetingSdkUserInfo* find(const std::vector<MeetingSdkUserInfo>& people, std::uint32_t userID);
    std::uint32_t host() const;
};
