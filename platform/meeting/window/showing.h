#pragma once

#include "look.h"
#include "meetingsdkwindow.h"

#include <QLabel>

/// What the meeting's window and the program's containers both need.
namespace Showing {

/// In the order of joining.
std::vector<MeetingSdkUserInfo> everybody(MeetingSdk& sdk);
QString name(const MeetingSdkUserInfo& person);
bool isHeard(const std::optional<MeetingSdkUserInfo>& person);
bool isInside(MeetingSdkMeetingStatus status);
/// Empty when nobody shares.
QString sharingText(const Look::Style& style, const MeetingSdkWindowState& state,
                    const std::vector<MeetingSdkUserInfo>& people);
/// Names come from other people, so no label takes them for anything but text.
QLabel* plainLabel(const char* look = "");

} // namespace Showing
