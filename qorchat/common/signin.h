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

/// Who is signed in, how and where. It alone writes the stored mode and the context's guest flag. An attempt changes
/// nothing that is stored before it has succeeded, so the stored mode is always that of the stored token. For any
/// thread.
namespace SignIn {

bool isUser();
bool isGuest();
/// That of the attempt under way; without one, that of the last sign-in.
QString mode();

/// Only a guest signs in at another server than the deployment's: anybody else comes home first.
void begin(const QString& mode);
/// Also after a broken connection, where there was no attempt.
void succeed(bool asGuest);
void fail();

/// A link leads to another server, for one meeting. Nothing of that server is stored.
void visit(const QString& server);
bool isVisiting();
void returnHome();
/// Whether the session was begun at the server that is in use now.
bool isAtServerInUse();

} // namespace SignIn
