#include "ui/CustomUI/sounds.h"

#include <QHash>
#include <QSound>

QSound* playerOf(const QString& file)
{
    static auto& players = *new QHash<QString, QSound*>;
    QSound*& player = players[file];
    if (!player) {
        player = new QSound(file);
    }
    return player;
}
