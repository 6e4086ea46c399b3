#pragma once

#include "dataDef/chatmsgdata.h"

/// The kinds of chat messages, as the service numbers them.
namespace MsgKind {
enum : int {
    Text = 1,
    Voice = 2,
    Video = 3,
    Picture = 4,
    Location = 5,
    File = 6,
    OtherFile = 7,
    Link = 8,
    Mention = 11,
    Withdrawn = 25,
    Whiteboard = 26,
    VoiceCall = 101,
    VideoCall = 102,
    Card = 241,
    OtherCard = 242,
    OtherWhiteboard = 243,
    Merged = 245,
    Notice = 246,
    Encrypted = 444
};
} // namespace MsgKind

/// A message's success flag.
namespace SendState {
enum : int { Sending = 0, Sent = 1, Failed = 2 };
} // namespace SendState

namespace SessionType {
enum : int { Person = 0, Group = 1 };
} // namespace SessionType

/// In front of a picture's name, for its thumbnail beside it.
constexpr char THUMBNAIL_PREFIX[] = "thum_";
/// Anywhere in the user data: the message is deleted soon after it was read.
constexpr char BURN_MARK[] = "BURN_ON";

inline bool burnsAfterReading(const ChatMsgData& msg)
{
    return msg.getUserData().contains(QLatin1String(BURN_MARK));
}

/// The conversation of two people: both ids, the smaller one first.
inline QString directSessionId(const QString& one, const QString& other)
{
    return one < other ? one + other : other + one;
}

/// With whom the user talks in a conversation of two; empty for any other conversation.
inline QString partnerIn(const QString& sessionId, const QString& userId)
{
    for (const QString& other : {sessionId.mid(userId.size()), sessionId.left(sessionId.size() - userId.size())}) {
        if (!userId.isEmpty() && directSessionId(userId, other) == sessionId) {
            return other;
        }
    }
    return {};
}
