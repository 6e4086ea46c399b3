#pragma once

#include <QString>

/// How a sign-in ends, as the facade tells it.
namespace LoginStatus {
constexpr char FAILED[] = "10002";
constexpr char TOKEN_EXPIRED[] = "10003";
constexpr char USER[] = "10004";
constexpr char CONNECTION_LOST[] = "10005";
constexpr char SERVER_ERROR[] = "11000";
constexpr char GUEST[] = "10014";
} // namespace LoginStatus

/// How somebody signs in, as the settings keep it.
namespace LoginMode {
constexpr char PASSWORD[] = "password";
constexpr char SAML[] = "saml";
constexpr char GUEST[] = "guest";
} // namespace LoginMode

/// Whether a user or a guest is signed in, and how: who that is, and at which server, WqAppContext knows. One phase
/// says how far it has come, and everybody asks it. Whoever wants a sign-in begins it here before the request goes out.
/// An attempt changes nothing that is stored before it has succeeded, so the stored mode is always that of the stored
/// token. For any thread.
namespace SignIn {

enum class Phase {
    Out,
    SigningIn,
    /// A guest on his way into a meeting is signed in, and what the tenant offers is still to come: it chooses the
    /// meeting's window.
    GuestLearns,
    /// He waits for the meeting engine.
    GuestWaits,
    In,
    /// Signed in, but the connection is broken. It comes back by itself.
    CutOff
};

/// Who wants the sign-in. What stands in the login window's fields doesn't belong to somebody whom a web page brings.
enum class Asker { LoginWindow, WebPage, JoinDialog };

Phase phase();
bool isUser();
bool isGuest();
/// Somebody is signed in, and the connection stands.
bool isConnected();
/// An attempt, up to its outcome; for a guest who joins, up to the meeting.
bool isUnderWay();
bool isByWebPage();
/// That of the attempt or the session; without one, that of the last sign-in.
QString mode();

void begin(const QString& mode, Asker asker);
/// Also after a broken connection, where there was no attempt.
void succeed();
void cutOff();
/// What the tenant offers is known.
void learn();
/// Nothing is under way any more: an attempt has failed, or a guest needn't wait longer. He stays signed in.
void settle();
/// Nobody is signed in any more.
void end();

} // namespace SignIn
