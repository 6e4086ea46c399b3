#pragma once

#include <QFile>

/// Whoever has this home folder has a microphone and a loudspeaker, too: silent ones.
inline void addSilentSound(const QString& home)
{
    QFile settings(home + "/.asoundrc");
    settings.open(QIODevice::WriteOnly);
    settings.write(R"(pcm.!default { type null hint { show on description "Silence" } })");
}
