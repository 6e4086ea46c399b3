#pragma once

#include "dataDef/chatmsgdata.h"

#include <QObject>

// QML knows the kinds and states by the same names: MsgKind.Text.

/// The kinds of chat messages, as the service numbers them.
namespace MsgKind {
Q_NAMESPACE
enum Kind : int {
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
Q_ENUM_NS(Kind)
} // namespace MsgKind

/// A message's success flag.
namespace SendState {
Q_NAMESPACE
enum State : int { Sending = 0, Sent = 1, Failed = 2 };
Q_ENUM_NS(State)
} // namespace SendState

namespace BurnState {
Q_NAMESPACE
enum State : int { Stays = 0, Burns = 1 };
Q_ENUM_NS(State)
} // namespace BurnState

namespace ReadState {
Q_NAMESPACE
enum State : int { Unread = 0, Read = 1 };
Q_ENUM_NS(State)
} // namespace ReadState

/// Of a voice message.
namespace PlayState {
enum State : int { Playing = 0, Stopped = 1, Paused = 2 };
} // namespace PlayState

namespace SessionType {
Q_NAMESPACE
enum Type : int { NoSession = -1, Person = 0, Group = 1 };
Q_ENUM_NS(Type)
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
