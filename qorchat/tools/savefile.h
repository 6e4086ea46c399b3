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
/// Whether a file can be read, and the whole one begins with all that it holds: it is the same, or a part of it.
bool isBeginningOf(const QString& path, const QString& whole);
/// Marks a file that the client has just written.
void markUntouched(const QString& path);
/// Whether a file still has that mark, and so is as the client wrote it. Any other may be the user's own work.
bool isUntouched(const QString& path);
/// The path, or else the first of "name(1).suffix", "name(2).suffix", … at which nothing stands.
QString freePath(const QString& path);
/// In the format that the target's name asks for, else as PNG.
bool savePicture(const QImage& picture, const QString& target);
/// The suffix in lower case, if pictures can be written in such a format; otherwise empty.
QString pictureFormatOf(const QString& path);
