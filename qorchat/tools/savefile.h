#pragma once

#include <QString>

class QImage;

// What was at the target stays unless the new file is whole. For any thread.

/// A file can also be saved onto itself.
bool copyWhole(const QString& source, const QString& target);
/// In the format that the target's name asks for, else as PNG.
bool savePicture(const QImage& picture, const QString& target);
/// The suffix in lower case, if pictures can be written in such a format; otherwise empty.
QString pictureFormatOf(const QString& path);
