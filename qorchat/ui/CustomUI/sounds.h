#pragma once

class QSound;
class QString;

/// The player of this sound. There is one for each file and start of the sound server, made once and kept: without a
/// server, each new one would go on looking for it until the client ends. For the GUI thread.
QSound* playerOf(const QString& file);
