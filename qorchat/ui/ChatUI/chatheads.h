#pragma once

#include <QQuickImageProvider>

/// People's round pictures for the chat's QML: the very ones that the lists show.
class ChatHeads : public QQuickImageProvider
{
public:
    /// Under which a QML engine knows it.
    static constexpr char NAME[] = "heads";

    ChatHeads();

    /// Where the path is no local file, such as a peer's web address, the picture is drawn from the name.
    static QString urlOf(const QString& path, const QString& name, int side);
    /// Has these people's portraits fetched where only their initials are drawn. The addresses are the directory's and
    /// the group's, never a message's.
    static void fetchPortraits(const QSet<QString>& userIds, const QString& sessionId);

    QPixmap requestPixmap(const QString& id, QSize* size, const QSize& requestedSize) override;
};
