#pragma once

#include <QString>

// The values that the service gives and takes in the records of conferences and of their rooms.

/// WqConference::getStatus
namespace ConfStatus {
constexpr char FUTURE[] = "0";
constexpr char RUNNING[] = "1";
constexpr char FINISHED[] = "2";
constexpr char CHECK_IN[] = "4"; ///< To come, and open for signing in.
} // namespace ConfStatus

/// WqConference::getCallType
namespace CallType {
constexpr char ADHOC[] = "ADHOC"; ///< Started at once.
constexpr char P2P[] = "P2P";     ///< A call between two people.
constexpr char SCHEDULE[] = "SCHEDULE";

inline bool isInstant(const QString& callType)
{
    return callType == ADHOC || callType == P2P;
}
} // namespace CallType

/// WqConferenceRoom::getMode
namespace RoomMode {
constexpr char PERSONAL[] = "1";
constexpr char SHARED[] = "2";
} // namespace RoomMode

/// getInviteMode of both. The number is also the position in the lists that offer the modes.
namespace InviteMode {
constexpr char OPEN_TO_GUESTS[] = "0"; ///< They may dial in.
constexpr char OWNER_INVITES[] = "1";
constexpr char PARTICIPANTS_INVITE[] = "2";

/// A watermark needs a conference without guests.
inline bool allowsWatermark(const QString& inviteMode)
{
    return inviteMode != OPEN_TO_GUESTS;
}
} // namespace InviteMode
