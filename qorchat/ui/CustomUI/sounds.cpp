#include "ui/CustomUI/sounds.h"

#include <QCoreApplication>
#include <QHash>
#include <QSound>

namespace {

QHash<QString, QSound*> players;

/// The toolkit waits for the files that it still reads, which it can do only as long as there is an application.
void endPlayers()
{
    qDeleteAll(players);
    players.clear();
}

} // namespace

QSound* playerOf(const QString& file)
{
    if (players.isEmpty()) {
        qAddPostRoutine(endPlayers);
    }
    QSound*& player = players[file];
    if (!player) {
        player = new QSound(file);
    }
    return player;
}
