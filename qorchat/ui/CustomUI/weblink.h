#pragma once

#include <functional>
#include <QString>

class QJsonObject;
class QObject;

/// Pages that open in the user's browser. Nothing here is logged: an address may hold a token.
namespace WebLink {

/// Opens http and https alone, whoever the address is from. False for anything else.
bool open(const QString& address);

/// The same for an address that the user has read in a text and clicked, which may also be an ftp one.
bool openFromText(const QString& address);

/// Opens a page of the tenant's web console, over https alone. The values are secrets or ids, percent-encoded into the
/// path's %1 and %2; no other account on the computer sees them.
void openConsole(const QString& path, const QString& first, const QString& second);

/// Asks the service for the addresses of its pages: "helpUrl", "privacyUrl" and "slaUrl". Returns at once. The answer
/// has none if the service refuses, and doesn't come once the asker is gone.
void askForPages(QObject* asker, const std::function<void(bool isReached, const QJsonObject& pages)>& onAnswer);

/// Asks the service for its help page and opens it. Returns at once.
void openHelpPage();

} // namespace WebLink
