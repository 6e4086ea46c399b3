#pragma once

#include <QCache>
#include <QObject>
#include <QPixmap>
#include <QSet>

class QAbstractItemView;
class WqAddressBook;

/// The round pictures that lists paint beside a name. One is made when its row is first painted and kept in a cache of
/// bounded size, until the hub tells that its file has changed. For the GUI thread.
class RowPictures : public QObject
{
    Q_OBJECT

public:
    /// The picture in the file, this many logical pixels across; without a file, the first character of the name.
    static QPixmap round(const QString& path, const QString& name, int side);
    /// If the entry has a picture at the service, it is fetched in the place of the name's first character, once in
    /// each connection.
    static QPixmap round(const WqAddressBook& entry, int side);
    /// Repaints the view, without a new layout, whenever a picture has changed, or may have.
    static void keepCurrent(QAbstractItemView* view);
    /// How often a file was asked for since the start.
    static int filesRead();

private:
    struct Picture
    {
        bool isDrawn;   ///< From the name, which may change.
        bool isInitial; ///< Drawn here, or drawn into the file earlier.
        QString name;
        QPixmap pixmap;
    };

    RowPictures();
    /// Ends with the application object, as pixmaps must.
    static RowPictures& instance();

    QCache<QPair<QString, int>, Picture> m_pictures; ///< By file and side.
    QSet<int> m_sides;
    QSet<QString> m_fetched; ///< Files.
    int m_filesRead = 0;
};
