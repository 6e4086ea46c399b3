#include "whiteboardclient/entity/wqgraffiti.h"

#include "tools/background.h"

#include <QGraphicsScene>
#include <QGuiApplication>
#include <QPainter>

#include <cmath>

namespace {

constexpr int MOST_POINTS = 10000;
constexpr qreal LONGEST = 100000;

// What is longer gets a picture.
constexpr int FEW_POINTS = 100;
constexpr qreal SHORT = 2000;

/// The time that it takes to draw a line grows faster than the line, so a long one is drawn in pieces of so many
/// points.
constexpr int PIECE = 500;

constexpr qint64 LARGEST_PICTURE = 9'000'000;           ///< In bytes. One that fills a large screen is smaller.
constexpr qint64 ROOM_FOR_PICTURES = 512 * 1024 * 1024; ///< Nobody draws so much, but a program can.
constexpr qint64 ALWAYS_LEFT = 16 * 1024;               ///< For each picture, however many there are.

/// Two strokes at a time leave the machine to others. It ends with the application, without which nothing can be drawn.
QThreadPool* pool()
{
    static QThreadPool* threads = nullptr;
    if (!threads) {
        threads = new QThreadPool;
        threads->setMaxThreadCount(2);
        qAddPostRoutine([] {
            threads->clear();
            delete std::exchange(threads, nullptr);
        });
    }
    return threads;
}

/// One byte for each pixel, since many such pictures may be kept. Each is half as wide as the one before it: shrunk at
/// once for a thumbnail, a thin line would get gaps.
QVector<QImage> drawn(const QPolygonF& points, QPen pen, const QRectF& place, const QSize& size)
{
    QVector<QRgb> shades(256);
    for (int cover = 0; cover < 256; ++cover) {
        const QColor colour = pen.color();
        shades[cover] = qRgba(colour.red(), colour.green(), colour.blue(), qRound(colour.alpha() * cover / 255.0));
    }
    QImage image(size, QImage::Format_Alpha8);
    image.fill(0);
    QPainter painter(&image);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.scale(size.width() / place.width(), size.height() / place.height());
    painter.translate(-place.topLeft());
    pen.setColor(Qt::black);
    for (int first = 0; first < points.size() - 1; first += PIECE) {
        QPainterPath piece;
        piece.addPolygon(points.mid(first, PIECE + 1));
        painter.strokePath(piece, pen);
    }
    painter.end();
    QVector<QImage> images{image};
    while (qMin(image.width(), image.height()) > 1) {
        image = image.scaled(image.size() / 2, Qt::IgnoreAspectRatio, Qt::SmoothTransformation)
                    .convertToFormat(QImage::Format_Alpha8);
        images << image;
    }
    image = {}; // Else the last one would be copied.
    for (QImage& each : images) {
        each.reinterpretAsFormat(QImage::Format_Indexed8);
        each.setColorTable(shades);
    }
    return images;
}

} // namespace

/// For the GUI thread, apart from the question whether anybody still holds it.
struct WqGraffiti::Picture
{
    Picture(const QPolygonF& shownPoints, const QPen& usedPen, const QRectF& around, bool isStrokeSeen)
        : points(shownPoints)
        , pen(usedPen)
        , isSeen(isStrokeSeen)
    {
        const QRect room = around.toAlignedRect();
        const qreal most = qBound(ALWAYS_LEFT, (ROOM_FOR_PICTURES - taken) / 16, LARGEST_PICTURE);
        const qreal scale = qMin(qApp->devicePixelRatio(), std::sqrt(most / room.width() / room.height()));
        size = QSize(int(std::ceil(room.width() * scale)), int(std::ceil(room.height() * scale)));
        place = QRectF(room.topLeft(), QSizeF(size) / scale);
        taken += bytes();
    }
    ~Picture() { taken -= bytes(); }
    Picture(const Picture&) = delete;
    Picture& operator=(const Picture&) = delete;

    /// With the smaller images.
    qint64 bytes() const { return qint64(size.width()) * size.height() * 4 / 3; }

    const QPolygonF points;
    const QPen pen;
    const bool isSeen;
    QSize size;             ///< In pixels of the screen.
    QRectF place;           ///< As the stroke sees it.
    QVector<QImage> images; ///< None until it is drawn.

    static qint64 taken;
};

qint64 WqGraffiti::Picture::taken = 0;

WqGraffiti::WqGraffiti()
    : Shapes(FigureType::Graffiti)
{
}

void WqGraffiti::setStartPoit(const QPointF& point)
{
    m_points = QVector<QPointF>{point};
    m_length = 0;
    reshape();
}

void WqGraffiti::setEndPoint(const QPointF& point)
{
    extend(point);
    reshape();
}

void WqGraffiti::setPath(const QPainterPath& path)
{
    m_points.clear();
    m_length = 0;
    for (int index = 0; index < path.elementCount(); ++index) {
        extend(path.elementAt(index));
    }
    reshape();
}

void WqGraffiti::setPoints(const QJsonArray& numbers)
{
    QPainterPath path(pointAt(numbers, 0));
    for (int index = 1; index < qMin(numbers.size() / 2, MOST_POINTS); ++index) {
        path.lineTo(pointAt(numbers, index));
    }
    setPath(path);
}

void WqGraffiti::extend(const QPointF& point)
{
    if (m_points.isEmpty()) {
        m_points << point;
    } else if (point != m_points.last() && m_points.size() < MOST_POINTS && m_length < LONGEST) {
        m_length += QLineF(m_points.last(), point).length();
        m_points << point;
    }
}

QPainterPath WqGraffiti::outline() const
{
    QPainterPath path;
    path.addPolygon(m_points.translated(-origin()));
    return path;
}

QPen WqGraffiti::pen() const
{
    return {m_strokeColor, m_strokeWidth, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin};
}

// Long strokes

void WqGraffiti::restore(const JsonReader& record)
{
    Shapes::restore(record);
    keepPicture(false);
}

bool WqGraffiti::hasPicture() const
{
    return m_picture && m_picture->points == m_points && m_picture->pen == pen();
}

bool WqGraffiti::isWaiting() const
{
    return hasPicture() && m_picture->images.isEmpty();
}

void WqGraffiti::keepPicture(bool isSeen)
{
    if (!scene() || hasPicture()) {
        return;
    }
    m_picture.reset();
    if (m_points.size() <= FEW_POINTS && m_length <= SHORT) {
        return;
    }
    m_picture = std::make_shared<Picture>(m_points, pen(), boundingRect(), isSeen);
    const std::weak_ptr<Picture> wanted = m_picture;
    const auto work = [wanted, points = m_points.translated(-origin()), pen = pen(), place = m_picture->place,
                       size = m_picture->size] {
        return wanted.expired() ? QVector<QImage>() : drawn(points, pen, place, size);
    };
    const auto show = [wanted, canvas = scene()](const QVector<QImage>& images) {
        if (const auto picture = wanted.lock()) {
            picture->images = images;
            canvas->update();
        }
    };
    inBackground(scene(), work, show, pool());
}

void WqGraffiti::draw(QPainter* painter, bool onScreen) const
{
    if (!hasPicture() || (m_picture->images.isEmpty() && (m_picture->isSeen || !onScreen))) {
        Shapes::draw(painter, onScreen);
    } else if (!m_picture->images.isEmpty()) {
        painter->setRenderHint(QPainter::SmoothPixmapTransform, !onScreen); // There each pixel has its own.
        const qreal wanted = m_picture->place.width() * painter->deviceTransform().m11();
        const int halvings = int(std::log2(m_picture->size.width() / wanted));
        painter->drawImage(m_picture->place, m_picture->images[qBound(0, halvings, m_picture->images.size() - 1)]);
    }
}

/// The outline of a long stroke has far too many pieces to be asked at each move of the pointer.
bool WqGraffiti::contains(const QPointF& point) const
{
    const QPointF at = point + origin();
    const qreal reach = qMax(HIT_WIDTH, m_strokeWidth) / 2;
    for (int index = 1; index < m_points.size(); ++index) {
        const QPointF piece = m_points[index] - m_points[index - 1];
        const QPointF way = at - m_points[index - 1];
        const qreal along = qBound(0.0, QPointF::dotProduct(way, piece) / QPointF::dotProduct(piece, piece), 1.0);
        const QPointF off = way - along * piece;
        if (QPointF::dotProduct(off, off) <= reach * reach) {
            return true;
        }
    }
    return false;
}

bool WqGraffiti::collidesWithPath(const QPainterPath& path, Qt::ItemSelectionMode) const
{
    return contains(path.boundingRect().center());
}
