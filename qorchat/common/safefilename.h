#pragma once

#include <QString>

/// The file or folder name for an id that comes from outside: the id itself where it is a plain name, else a digest of
/// it. The name never holds a separator and is never "." or "..".
QString safeFileName(const QString& id);
