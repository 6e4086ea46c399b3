#include "filemanager/plainpicture.h"

#include <array>
#include <QList>
#include <QtEndian>
#include <zlib.h>

namespace {

uchar byteAt(const QByteArray& file, int at)
{
    return at < file.size() ? static_cast<uchar>(file[at]) : 0;
}

namespace Png {

constexpr int SIGNATURE = 8;
/// Length, name and checksum of a chunk.
constexpr int FRAME = 12;

struct Chunk
{
    QByteArray name;
    int start = 0; ///< of its content
    int size = 0;
};

/// At that place of the file, or as much of it as there is.
Chunk chunkAt(const QByteArray& file, int at)
{
    const int rest = file.size() - at - FRAME;
    if (rest < 0) {
        return {};
    }
    const quint32 size = qFromBigEndian<quint32>(file.constData() + at);
    return {file.mid(at + 4, 4), at + 8, static_cast<int>(qMin<quint32>(size, quint32(rest)))};
}

/// Gives the chunk at the end of the picture its length and its checksum.
void endChunk(QByteArray& picture, int at)
{
    const int size = picture.size() - at - 8;
    const auto* const checked = reinterpret_cast<const Bytef*>(picture.constData() + at + 4);
    std::array<char, 4> sum{};
    qToBigEndian(quint32(crc32(0, checked, uInt(size + 4))), sum.data());
    qToBigEndian(quint32(size), picture.data() + at);
    picture.append(sum.data(), sum.size());
}

/// Without texts, profiles and further frames. The pixels may stand in a million pieces, and are put together.
QByteArray plain(const QByteArray& file)
{
    QByteArray picture;
    picture.reserve(file.size() + 2 * FRAME);
    picture.append(file.constData(), SIGNATURE);
    QList<QByteArray> needed{"IHDR", "PLTE", "tRNS"};
    int pixels = 0;
    int at = SIGNATURE;
    for (Chunk part = chunkAt(file, at); !part.name.isEmpty() && part.name != "IEND"; part = chunkAt(file, at)) {
        if (part.name == "IDAT") {
            if (pixels == 0) {
                pixels = picture.size();
                picture.append("\0\0\0\0IDAT", 8);
            }
            picture.append(file.constData() + part.start, part.size);
        } else if (pixels == 0 && needed.removeOne(part.name)) {
            picture.append(file.constData() + at, part.size + FRAME);
        }
        at += part.size + FRAME;
    }
    if (pixels == 0) {
        return {};
    }
    endChunk(picture, pixels);
    picture.append("\0\0\0\0IEND", 8);
    endChunk(picture, picture.size() - 8);
    return picture;
}

bool unfoldsBeyond(const char* packed, int size, qint64 most)
{
    std::array<Bytef, 1 << 15> piece{};
    z_stream stream{};
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(packed));
    stream.avail_in = uInt(size);
    inflateInit(&stream);
    do {
        stream.next_out = piece.data();
        stream.avail_out = uInt(piece.size());
    } while (inflate(&stream, Z_NO_FLUSH) == Z_OK && qint64(stream.total_out) <= most);
    inflateEnd(&stream);
    return qint64(stream.total_out) > most;
}

} // namespace Png

namespace Jpeg {

enum Marker : uchar {
    Temporary = 0x01,
    FirstFrame = 0xc0,
    LastFrame = 0xcf,
    FirstRestart = 0xd0,
    Start = 0xd8,
    End = 0xd9,
    Scan = 0xda,
    Quantization = 0xdb,
    RestartInterval = 0xdd,
    Jfif = 0xe0,
    Exif = 0xe1,
    Adobe = 0xee,
};

/// Each takes a few bytes and goes over the whole picture. Real ones have about ten.
constexpr int MOST_SCANS = 50;

/// Where the next marker stands, or the file's end.
int markerFrom(const QByteArray& file, int at)
{
    at = file.indexOf('\xff', at);
    while (at >= 0 && byteAt(file, at + 1) == 0xff) {
        ++at;
    }
    return at < 0 ? file.size() : at;
}

bool standsAlone(uchar marker)
{
    return marker <= Temporary || (marker >= FirstRestart && marker <= Start);
}

/// Where the part ends that the marker there begins. In a scan's data there are markers of its own.
int endOfPart(const QByteArray& file, int at)
{
    const uchar marker = byteAt(file, at + 1);
    if (standsAlone(marker)) {
        return at + 2;
    }
    int end = qMin(file.size(), at + 2 + byteAt(file, at + 2) * 256 + byteAt(file, at + 3));
    if (marker == Scan) {
        end = markerFrom(file, end);
        while (end < file.size() && standsAlone(byteAt(file, end + 1))) {
            end = markerFrom(file, end + 2);
        }
    }
    return end;
}

/// The frames' range holds their code tables as well.
bool isNeeded(uchar marker)
{
    return (marker >= FirstFrame && marker <= LastFrame) || marker == Scan || marker == Quantization ||
           marker == RestartInterval;
}

/// Up to its own end: phones put films and other pictures behind it.
QByteArray plain(const QByteArray& file)
{
    QByteArray picture;
    picture.reserve(file.size());
    picture.append(file.constData(), 2);
    const char howItIsMeant[] = {char(Jfif), char(Exif), char(Adobe), 0};
    QByteArray neededOnce(howItIsMeant);
    int scans = 0;
    for (int at = markerFrom(file, 2); at < file.size() && byteAt(file, at + 1) != End;) {
        const uchar marker = byteAt(file, at + 1);
        scans += marker == Scan ? 1 : 0;
        if (scans > MOST_SCANS) {
            return {};
        }
        const int end = endOfPart(file, at);
        const bool isOther = marker == Exif && file.mid(at + 4, 4) != "Exif";
        const int once = isOther ? -1 : neededOnce.indexOf(static_cast<char>(marker));
        if (once >= 0) {
            neededOnce.remove(once, 1);
        }
        if (once >= 0 || isNeeded(marker)) {
            picture.append(file.constData() + at, end - at);
        }
        at = markerFrom(file, end);
    }
    return scans == 0 ? QByteArray() : picture.append("\xff\xd9");
}

} // namespace Jpeg

namespace Gif {

constexpr int HEAD = 13;
constexpr int SCREEN = 6; ///< where the head tells the size
constexpr int MOST_CODES = 4096;
/// Encoders that aren't exact write a little more than a frame holds.
constexpr qint64 SLACK = 1 << 16;
/// A small animation may have frames that reach over its edge.
constexpr qint64 SMALL = 1 << 20;

int tableSize(uchar flags)
{
    return flags & 0x80 ? 3 << ((flags & 7) + 1) : 0;
}

/// Counts the pixels for which a frame's codes stand. Each can stand for thousands.
class Unfolding
{
public:
    explicit Unfolding(int bits)
        : m_clear(1 << bits)
    {
        clear();
    }

    void take(uchar byte)
    {
        m_waiting |= quint32(byte) << m_count;
        m_count += 8;
        while (m_count >= m_bits) {
            const int code = int(m_waiting & ((1U << m_bits) - 1));
            m_waiting >>= m_bits;
            m_count -= m_bits;
            take(code);
        }
    }
    qint64 pixels() const { return m_pixels; }

private:
    void clear()
    {
        m_next = m_clear + 2;
        m_last = 0;
        for (m_bits = 1; 1 << m_bits < m_next;) {
            ++m_bits;
        }
    }

    void take(int code)
    {
        if (code == m_clear) {
            clear();
            return;
        }
        const int length = code < m_clear ? 1 : code < m_next ? m_lengths[size_t(code)] : m_last + 1;
        m_pixels += length;
        if (m_last > 0 && m_next < MOST_CODES) {
            m_lengths[size_t(m_next++)] = m_last + 1;
            m_bits += m_next == 1 << m_bits && m_next < MOST_CODES ? 1 : 0;
        }
        m_last = length;
    }

    const int m_clear;
    int m_next = 0;
    int m_last = 0; ///< the length of the last code's pixels; 0 at the start
    int m_bits = 0;
    quint32 m_waiting = 0;
    int m_count = 0;
    qint64 m_pixels = 0;
    std::array<int, MOST_CODES> m_lengths{};
};

/// Where the blocks end that begin there. The frame's codes in them are counted.
int endOfBlocks(const QByteArray& file, int at, Unfolding* frame = nullptr)
{
    while (const int size = byteAt(file, at)) {
        for (int i = at + 1; frame && i <= at + size; ++i) {
            frame->take(byteAt(file, i));
        }
        at += size + 1;
    }
    return at + 1;
}

QSize sizeAt(const QByteArray& file, int at)
{
    return {byteAt(file, at) + byteAt(file, at + 1) * 256, byteAt(file, at + 2) + byteAt(file, at + 3) * 256};
}

/// It plays from its own file, so that nothing can be taken out.
bool isPlain(const QByteArray& file)
{
    enum Part : uchar { Extension = 0x21, Frame = 0x2c, Control = 0xf9, Application = 0xff };
    const auto areaAt = [&](int at) {
        const QSize size = sizeAt(file, at);
        return qint64(size.width()) * size.height();
    };
    const qint64 most = qMax(SMALL, areaAt(SCREEN));
    int at = HEAD + tableSize(byteAt(file, 10));
    bool hasFrame = false;
    while (byteAt(file, at) == Extension || byteAt(file, at) == Frame) {
        if (byteAt(file, at) == Extension) {
            const uchar kind = byteAt(file, at + 1);
            if ((kind == Control || kind == Application) && byteAt(file, at + 2) == 0) {
                return false; // Decoders disagree about where it ends.
            }
            at = endOfBlocks(file, at + 2);
            continue;
        }
        hasFrame = true;
        const qint64 area = areaAt(at + 5);
        at += 10 + tableSize(byteAt(file, at + 9));
        const int bits = byteAt(file, at);
        if (area > most || bits < 1 || bits > 8) {
            return false;
        }
        Unfolding pixels(bits);
        at = endOfBlocks(file, at + 1, &pixels);
        if (pixels.pixels() > 2 * area + SLACK) {
            return false;
        }
    }
    return hasFrame;
}

} // namespace Gif

} // namespace

QByteArray pictureFormatIn(const QByteArray& file)
{
    const std::pair<const char*, const char*> beginnings[] = {
        {"\x89PNG\r\n\x1a\n", "png"}, {"\xff\xd8\xff", "jpeg"}, {"GIF8", "gif"}, {"BM", "bmp"}};
    for (const auto& [beginning, format] : beginnings) {
        if (file.startsWith(beginning)) {
            return format;
        }
    }
    return file.startsWith("RIFF") && file.mid(8, 4) == "WEBP" ? "webp" : "";
}

QByteArray plainPicture(const QByteArray& file)
{
    const QByteArray format = pictureFormatIn(file);
    if (format == "png") {
        return Png::plain(file);
    }
    if (format == "jpeg") {
        return Jpeg::plain(file);
    }
    return format.isEmpty() || (format == "gif" && !Gif::isPlain(file)) ? QByteArray() : file;
}

QSize animationSize(const QByteArray& file)
{
    const QByteArray format = pictureFormatIn(file);
    if (format == "gif") {
        return Gif::sizeAt(file, Gif::SCREEN);
    }
    if (format != "webp" || file.mid(12, 4) != "VP8X") {
        return {};
    }
    const auto sideAt = [&](int at) {
        return 1 + byteAt(file, at) + (byteAt(file, at + 1) << 8) + (byteAt(file, at + 2) << 16);
    };
    return {sideAt(24), sideAt(27)};
}

bool isOverfullPng(const QByteArray& plain)
{
    const Png::Chunk head = Png::chunkAt(plain, Png::SIGNATURE);
    if (head.name != "IHDR" || head.size < 13) {
        return true;
    }
    constexpr int channels[] = {1, 0, 3, 1, 2, 0, 4}; // by colour type
    constexpr qint64 slack = 4096;
    const char* const fields = plain.constData() + head.start;
    const qint64 width = qFromBigEndian<quint32>(fields);
    const qint64 height = qFromBigEndian<quint32>(fields + 4);
    const qint64 line = width * fields[8] * channels[qBound(0, int(fields[9]), 6)] / 8 + 2;
    int at = Png::SIGNATURE;
    Png::Chunk pixels = head;
    while (pixels.name != "IDAT" && !pixels.name.isEmpty()) {
        at += pixels.size + Png::FRAME;
        pixels = Png::chunkAt(plain, at);
    }
    // An interlaced picture has more lines, and shorter ones.
    return Png::unfoldsBeyond(plain.constData() + pixels.start, pixels.size, 2 * height * line + slack);
}
