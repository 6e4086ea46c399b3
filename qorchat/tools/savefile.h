#pragma once

#include <QString>

class QImage;
class QSaveFile;

// What was at the target stays unless the new file is whole. For any thread.

/// In place of the file's own commit(), which takes a part for the whole when the disk becomes full with the last
/// bytes.
bool commitWhole(QSaveFile& file);
/// A file can also be saved onto itself.
bool copyWhole(const QString& source, const QString& target);
/// Whether both can be read and hold the same.
bool isSameFile(const QString& one, const QString& other);
/// The path, or else the first of "name(1).suffix", "name(2).suffix", … at which nothing stands.
QString freePath(const QString& path);
/// In the format that the target's name asks for, else as PNG.
bool savePicture(const QImage& picture, const QString& target);
/// The suffix in lower case, if pictures can be written in such a format; otherwise empty.
QString pictureFormatOf(const QString& path);
