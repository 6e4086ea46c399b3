/*
 * Makes round pictures when a row asks for them, and keeps them by file, or by name where there is
 * no file, and by side. A request looks in the cache, then in the file, then draws from the name,
 * and last falls back on an icon. For an address book entry it goes the same way, then starts a
 * download if the result was only an initial. A finished download drops that file's pictures, and
 * the views' repaint makes them again.
 */
#include "ui/CommonUI/rowpictures.h"

#include "common/appsignals.h"
#include "common/wqimageconvertor.h"
#include "dataDef/wqaddressbook.h"
#include "filemanager/picturefile.h"
#include "filemanager/wqavatarmanager.h"
#include "ui/CustomUI/wqcustomstyle.h"

#include <QAbstractItemView>
#include <QApplication>
#include <QPainter>
#include <QPointer>

namespace {

/// Enough for a department of five thousand.
constexpr int CACHE_BYTES = 16 * 1024 * 1024;
constexpr int BYTES_PER_PIXEL = 4;
const QString NOBODY = ":/Common/QrcFile/Common/icon_person.svg";

/// A built-in icon stands in the middle of a pale disc, which would else cut its corners off.
QPixmap onDisc(const QString& icon, int side)
{
    // In device pixels: at a ratio of 2, a side of 40 gives a disc of 80 with margins of 16, which
    // leaves 48 for the icon.
    QPixmap ground(QSize(side, side) * qApp->devicePixelRatio());
    ground.fill(skinColor(&ColorStyle::delegateColor_selected));
    QPainter painter(&ground);
    const int margin = ground.width() / 5;
    QIcon(icon).paint(&painter, ground.rect().adjusted(margin, margin, -margin, -margin));
    return ground;
}

/// Null when there is none.
QPixmap pictureIn(const QString& path, int side)
{
    if (path.startsWith(':')) {
        return onDisc(path, side);
    }
    return QPixmap::fromImage(readPictureFile(path));
}

QPixmap pictureOfName(const QString& name, int side)
{
    const QImage picture = WqAvatarManager::nameToImage(name);
    return picture.isNull() ? QIcon(NOBODY).pixmap(side, side) : QPixmap::fromImage(picture);
}

/// A portrait of just that size costs one download too many.
bool hasSizeOfInitial(const QPixmap& picture)
{
    static const QSize size = WqAvatarManager::nameToImage("A").size();
    return picture.size() == size;
}

} // namespace

RowPictures::RowPictures()
    : QObject(qApp)
    , m_pictures(CACHE_BYTES)
{
    connect(AppSignals::Instance(), &AppSignals::sig_onDownloadAvatar, this,
            [this](const QString&, const QString& path) {
                // The side is part of the key, so the file may be kept once for each side that was
                // ever asked for.
                for (const int side : std::as_const(m_sides)) {
                    m_pictures.remove({path, side});
                }
            });
    // What couldn't be fetched may be there now.
    connect(AppSignals::Instance(), &AppSignals::sig_serverConnectedStatusChanged, this, [this](bool isConnected) {
        if (isConnected) {
            m_fetched.clear();
        }
    });
    qAddPostRoutine([] { instance().m_pictures.clear(); });
}

RowPictures& RowPictures::instance()
{
    // The object belongs to the application and is deleted with it; the pointer then turns null
    // instead of dangling.
    static QPointer<RowPictures> pictures;
    if (!pictures) {
        pictures = new RowPictures;
    }
    return *pictures;
}

QPixmap RowPictures::round(const QString& path, const QString& name, int side)
{
    RowPictures& self = instance();
    const QPair<QString, int> key(path.isEmpty() ? name : path, side);
    // A picture from a file holds whatever the name is. One drawn from the name is made again when
    // the name differs, as after a renaming.
    if (const Picture* known = self.m_pictures.object(key); known && (!known->isDrawn || known->name == name)) {
        return known->pixmap;
    }
    self.m_filesRead += path.isEmpty() ? 0 : 1;
    const QPixmap stored = pictureIn(path, side);
    const bool isDrawn = stored.isNull();
    const QPixmap pixmap = WqImageConvertor::PixmapToRound(isDrawn ? pictureOfName(name, side) : stored, side / 2);
    self.m_sides.insert(side);
    // The cache owns the new entry and may delete it at once or later to stay within its limit, so
    // the caller gets the local pixmap. The cost is in bytes: 40 by 40 pixels count as 6400.
    self.m_pictures.insert(key, new Picture{isDrawn, isDrawn || hasSizeOfInitial(stored), name, pixmap},
                           qMax(side * side, pixmap.width() * pixmap.height()) * BYTES_PER_PIXEL);
    return pixmap;
}

QPixmap RowPictures::round(const WqAddressBook& entry, int side)
{
    RowPictures& self = instance();
    const QString path = entry.getLocalPath();
    const QPixmap pixmap = round(path, entry.getName(), side);
    const Picture* picture = self.m_pictures.object({path, side});
    if (picture && picture->isInitial && !entry.getHeadUrl().isEmpty() && !self.m_fetched.contains(path)) {
        // Noted before the download begins, because each repaint of the row comes through here and
        // would ask again.
        self.m_fetched.insert(path);
        WqAvatarManager::Instance()->getAvatar(entry.getId(), entry.getHeadUrl(), entry.getName(), path, true);
    }
    return pixmap;
}

void RowPictures::keepCurrent(QAbstractItemView* view)
{
    // This only schedules a paint. After a reconnection it lets the rows in sight ask again for
    // portraits that are still initials. With the view as context, the connections end when it
    // does.
    const auto repaint = [view] { view->viewport()->update(); };
    connect(AppSignals::Instance(), &AppSignals::sig_onDownloadAvatar, view, repaint);
    connect(AppSignals::Instance(), &AppSignals::sig_serverConnectedStatusChanged, view, repaint);
}

int RowPictures::filesRead()
{
    return instance().m_filesRead;
}
