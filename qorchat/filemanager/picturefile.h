#pragma once

#include <QByteArray>
#include <QString>

/// Whether the file holds a picture, whatever its name says.
bool isPictureFile(const QString& path);

/// Replaces the file whole. The disk isn't waited for, since thousands of pictures may come at once, and one that a
/// power failure destroys is simply made again.
bool writePictureFile(const QString& path, const QByteArray& picture);
