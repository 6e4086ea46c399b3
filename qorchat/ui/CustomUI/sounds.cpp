#include "ui/CustomUI/sounds.h"

#include "soundserver.h"

#include <QCoreApplication>
#include <QHash>
#include <QSound>

namespace {

/// By file, and by the sound server's start: once that has gone, a player stays silent for good.
QHash<QPair<QString, int>, QSound*> players;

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
    QSound*& player = players[{file, SoundServer::instance().starts()}];
    if (!player) {
        player = new QSound(file);
    }
    return player;
}
