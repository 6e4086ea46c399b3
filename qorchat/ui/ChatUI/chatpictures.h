#pragma once

#include <QQuickImageProvider>

/// The pictures of the chat's QML: local files alone, decoded off the GUI thread at the size shown, with round corners.
class ChatPictures : public QQuickImageProvider
{
public:
    /// Under which a QML engine knows it.
    static constexpr char NAME[] = "chat";

    ChatPictures();

    /// Empty unless the path names a file on this computer. With "fills" the picture is cut to the size asked for,
    /// otherwise it is made to fit into it.
    static QString urlOf(const QString& path, int radius, bool fills);
    /// The file's own address if it is an animation of a harmless size, otherwise empty.
    static QString animationUrlOf(const QString& path);

    /// Invalid for what is no picture file, or too large to decode.
    static QSize sizeOf(const QString& path);
    /// No larger than needed to fit or fill the box; null where sizeOf() is invalid. For any thread.
    static QImage read(const QString& path, const QSize& box, Qt::AspectRatioMode mode = Qt::KeepAspectRatio);

    QImage requestImage(const QString& id, QSize* size, const QSize& requestedSize) override;
};
