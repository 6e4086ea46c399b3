#pragma once

#include <QString>
#include <QStringList>

class WqAppContext;

/// The session behind the records: Anna is signed in, and knows Ben.
namespace FakeSession {

WqAppContext* context();
/// For whom pictures were asked, as "ID PATH".
QStringList& avatars();

} // namespace FakeSession
