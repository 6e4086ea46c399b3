/*
 * Cuts pictures to circles, joins several into one tile picture and looks at a file's first bytes.
 * The functions share no state; fromImage() loads the files and leaves the drawing to
 * mergerImage().
 */
#include "common/wqimageconvertor.h"

#include "filemanager/picturefile.h"
#include "filemanager/wqavatarmanager.h"

#include <QDebug>
#include <QFile>
#include <QGuiApplication>
#include <QPainter>

namespace {

constexpr int TILE = 100;

} // namespace

WqImageConvertor::WqImageConvertor(QObject* parent)
    : QObject(parent)
{
}

QPixmap WqImageConvertor::PixmapToRound(const QPixmap& picture, int radius)
{
    if (picture.isNull()) {
        return {};
    }
    // In physical pixels: radius 20 at a ratio of 1.5 gives 60, and the ratio set at the end makes
    // that 40 logical pixels again. A picture that isn't square gets distorted.
    const int side = static_cast<int>(2 * radius * qApp->devicePixelRatio());
    QPixmap scaled = picture.scaled(side, side, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
    // The picture may bring its own ratio, which would shrink it as a brush; with 1, its pixels
    // match those of `round`.
    scaled.setDevicePixelRatio(1);

    QPixmap round(side, side);
    round.fill(Qt::transparent);
    QPainter painter(&round);
    painter.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    painter.setPen(Qt::NoPen);
    painter.setBrush(scaled);
    // One pixel stays free on each side for the smoothed edge.
    painter.drawEllipse(1, 1, side - 2, side - 2);
    painter.end();
    round.setDevicePixelRatio(qApp->devicePixelRatio());
    return round;
}

bool WqImageConvertor::nameToPng(const QString& name, const QString& path)
{
    WqAvatarManager::Instance()->nameToPng(name, path);
    return true;
}

bool WqImageConvertor::isSVG(const QString& path)
{
    QFile file(path);
    if (!file.open(QIODevice::ReadOnly)) {
        qDebug() << "the file can't be opened";
        return false;
    }
    return file.read(4) == "<svg";
}

void WqImageConvertor::fromImage(const QStringList& files, const QString& path) const
{
    QVector<QImage> pictures;
    for (const QString& file : files) {
        const QImage picture = readPictureFile(file);
        if (picture.isNull()) {
            // Skipped without a gap: the next picture moves up into its tile.
            qDebug() << "no picture:" << file;
        } else {
            pictures.append(picture);
        }
    }
    mergerImage(pictures, path);
}

void WqImageConvertor::mergerImage(const QVector<QImage>& pictures, const QString& path) const
{
    // Five pictures make a square of 300 pixels, where index 4 lands at (100, 100). A single one
    // is centred at (50, 50) in a square of 200; with none, the white square is saved.
    const int columns = pictures.size() < 5 ? 2 : 3;
    QImage merged(columns * TILE, columns * TILE, QImage::Format_RGB32);
    merged.fill(Qt::white);
    QPainter painter(&merged);
    for (int i = 0; i < pictures.size(); ++i) {
        const QPoint place =
            pictures.size() == 1 ? QPoint(TILE / 2, TILE / 2) : QPoint(i % columns * TILE, i / columns * TILE);
        painter.drawImage(place, pictures.at(i).scaled(TILE, TILE));
    }
    painter.end();
    merged.save(path, "PNG");
}
