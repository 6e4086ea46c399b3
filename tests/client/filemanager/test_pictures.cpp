/*
 * Builds picture files, partly by hand, and reads them back with readPictureFile and
 * PictureReader. The helpers make the parts of a format, such as PNG chunks, JPEG segments and GIF
 * frames, and put them together, so that a test can slip in extra, oversized or contradictory
 * ones. The tests cover pictures that must be shown, sizes told from the first bytes, small files
 * that unfold to huge ones, and files cut off at many lengths.
 */
#include "filemanager/picturefile.h"
#include "support/session.h"

#include <ctime>
#include <QImageWriter>
#include <QtEndian>
#include <zlib.h>

namespace {

// Written out again as 64 and 48 in png() and as \x40 and \x30 in frame(), so it can't be changed
// here alone.
const QSize SIZE(64, 48);

QImage red(const QSize& size = SIZE, QImage::Format format = QImage::Format_RGB32)
{
    QImage picture(size, format);
    picture.fill(Qt::red);
    return picture;
}

QByteArray encoded(const QImage& picture, const char* format, bool isProgressive = false)
{
    QByteArray data;
    QBuffer buffer(&data);
    QImageWriter writer(&buffer, format);
    writer.setProgressiveScanWrite(isProgressive);
    writer.write(picture);
    return data;
}

QByteArray number(quint32 value)
{
    QByteArray bytes(4, 0);
    qToBigEndian(value, bytes.data());
    return bytes;
}

QByteArray chunk(const QByteArray& name, const QByteArray& content)
{
    // The checksum covers the name and the content, while the length counts the content alone.
    const QByteArray checked = name + content;
    return number(quint32(content.size())) + checked +
           number(quint32(crc32(0, reinterpret_cast<const Bytef*>(checked.constData()), uInt(checked.size()))));
}

/// As zlib makes it.
QByteArray packed(const QByteArray& content)
{
    // qCompress puts four bytes with the size in front of the zlib stream.
    return qCompress(content, 9).mid(4);
}

QByteArray png(const QByteArray& pixels, const QByteArray& others = {})
{
    const QByteArray head = number(64) + number(48) + QByteArray("\x8\x2\0\0\0", 5);
    return "\x89PNG\r\n\x1a\n" + chunk("IHDR", head) + others + pixels + chunk("IEND", {});
}

QByteArray rows()
{
    // Each row is a zero byte and 64 pixels of three bytes, 193 in all, so the picture unpacks to
    // 48 × 193 = 9264 bytes. The lengths are given because the literals contain zeros.
    return (QByteArray(1, 0) + QByteArray("\xff\0\0", 3).repeated(64)).repeated(48);
}

/// A part of a JPEG.
QByteArray segment(char marker, const QByteArray& content)
{
    // The length counts its own two bytes, and just the lower half of the number is written, so
    // the content may have at most 65533 bytes.
    return QByteArray("\xff") + marker + number(quint32(content.size() + 2)).mid(2) + content;
}

QByteArray withSegments(const QByteArray& segments)
{
    return encoded(red(), "jpg").insert(2, segments);
}

/// That the picture lies on its side.
QByteArray exif()
{
    return segment('\xe1', QByteArray("Exif\0\0MM\0*\0\0\0\x8\0\x1\x1\x12\0\x3\0\0\0\x1\0\x6\0\0\0\0\0\0", 32));
}

QByteArray littleEndian(int value, int bytes)
{
    const quint32 ordered = qToLittleEndian(quint32(value));
    return {reinterpret_cast<const char*>(&ordered), bytes};
}

QByteArray gif(const QByteArray& frames, const QSize& size = SIZE)
{
    return "GIF89a" + littleEndian(size.width(), 2) + littleEndian(size.height(), 2) +
           QByteArray("\x80\0\0\xff\0\0\0\0\xff", 9) + frames + ';';
}

/// One that is red in its first pixel.
QByteArray frame(const QByteArray& codes = QByteArray("\x44\x01", 2))
{
    QByteArray blocks;
    // GIF data comes in blocks of up to 255 bytes, each after a byte with its length: 600 bytes
    // make 255, 255 and 90. An empty block ends them.
    for (int at = 0; at < codes.size(); at += 255) {
        const QByteArray block = codes.mid(at, 255);
        blocks += char(block.size()) + block;
    }
    return QByteArray("!\xf9\x4\x4\x2\0\0\0,\0\0\0\0\x40\0\x30\0\0\x2", 19) + blocks + '\0';
}

/// Each code stands for one pixel more than the one before, and the last ones for four thousand.
QByteArray longCodes()
{
    QByteArray bytes;
    // Begins with the three bits of code 4, which clears the table.
    quint32 waiting = 4;
    int count = 3;
    int size = 3;
    const auto put = [&](int code) {
        waiting |= quint32(code) << count;
        for (count += size; count >= 8; count -= 8) {
            bytes += char(waiting);
            waiting >>= 8;
        }
    };
    put(0);
    for (int code = 6; code < 4096;) {
        put(code++);
        // Codes grow by a bit when the next one no longer fits: after 7 comes 8, which needs four.
        // Twelve bits is the limit.
        size += code == 1 << size && size < 12 ? 1 : 0;
    }
    // At 12 bits a code, a million bytes hold over 600,000 of them, which makes more than two
    // billion pixels for a frame of 3072.
    while (bytes.size() < 1'000'000) {
        put(4095);
    }
    return bytes;
}

/// An animation with one frame.
QByteArray movingWebp(const QSize& size)
{
    const auto part = [](const QByteArray& name, const QByteArray& content) {
        return name + littleEndian(content.size(), 4) + content;
    };
    const auto area = [](const QSize& shown) {
        return littleEndian(shown.width() - 1, 3) + littleEndian(shown.height() - 1, 3);
    };
    // Drops the twelve bytes of RIFF, length and WEBP in front, since a frame holds the bare
    // picture parts. Its area stays SIZE whatever ground the animation claims.
    const QByteArray frame = QByteArray(6, 0) + area(SIZE) + QByteArray(4, 0) + encoded(red(), "webp").mid(12);
    return part("RIFF", "WEBP" + part("VP8X", QByteArray("\x12\0\0\0", 4) + area(size)) +
                            part("ANIM", QByteArray(6, 0)) + part("ANMF", frame));
}

class Pictures : public NewUser
{
protected:
    QImage read(const QByteArray& data)
    {
        writeFile(home.filePath("picture"), data);
        return readPictureFile(home.filePath("picture"));
    }
};

} // namespace

TEST_F(Pictures, areShownHoweverTheyWereMade)
{
    const QByteArray jpeg = encoded(red(), "jpg");
    const QByteArray pixels = packed(rows());
    const std::pair<const char*, QByteArray> cases[] = {
        {"PNG", encoded(red(), "png")},
        {"PNG with a palette", encoded(red().convertToFormat(QImage::Format_Indexed8), "png")},
        {"PNG with texts, a profile and more frames",
         png(chunk("IDAT", pixels),
             chunk("tEXt", QByteArray("k\0v", 3)) + chunk("iCCP", "p") + chunk("acTL", number(2) + number(0)))},
        {"PNG in pieces", png(chunk("IDAT", pixels.left(9)) + chunk("IDAT", {}) + chunk("IDAT", pixels.mid(9)))},
        {"JPEG", jpeg},
        {"JPEG in scans", encoded(red(), "jpg", true)},
        {"JPEG with a profile and a small picture",
         withSegments(segment('\xe2', QByteArray("ICC_PROFILE\0\1\1", 14) + QByteArray(60'000, 'x')) +
                      segment('\xe1', "http://" + jpeg))},
        {"JPEG with other pictures and a film behind it", jpeg + jpeg + QByteArray("\xff\xda\0").repeated(1000)},
        {"GIF", gif(frame() + "!\xfe\5words" + '\0' + frame())},
        {"BMP", encoded(red(), "bmp")},
        {"WebP", encoded(red(), "webp")},
        {"WebP that moves", movingWebp(SIZE)},
    };
    for (const auto& [name, data] : cases) {
        const QImage picture = read(data);
        EXPECT_EQ(picture.size(), SIZE) << name;
        const QColor first = picture.pixelColor(0, 0);
        EXPECT_TRUE(first.red() > 250 && first.green() < 5 && first.alpha() == 255) << name;
        EXPECT_EQ(PictureReader(pictureBeginning(home.filePath("picture"))).size(), SIZE) << name;
    }
    EXPECT_EQ(read(withSegments(exif())).size(), SIZE.transposed());
    EXPECT_EQ(read(encoded(red({1, 1}), "png")).size(), QSize(1, 1));
    QImage clear(SIZE, QImage::Format_ARGB32);
    clear.fill(Qt::transparent);
    EXPECT_EQ(read(encoded(clear, "png")).pixelColor(0, 0).alpha(), 0);
}

TEST_F(Pictures, tellTheirSizeFromTheirBeginning)
{
    const QByteArray profile = segment('\xe2', QByteArray(60'000, 'x')).repeated(2);
    // Two segments of 60,004 bytes push the orientation far back, and 20 MiB follow the picture.
    // The beginning has to reach past the segments and still leave out nearly all of the rest.
    writeFile(home.filePath("photo"), withSegments(profile + exif()) + QByteArray(20 << 20, 'x'));
    const QByteArray beginning = pictureBeginning(home.filePath("photo"));
    EXPECT_EQ(PictureReader(beginning).uprightSize(), SIZE.transposed());
    EXPECT_LT(beginning.size(), 2 << 20);
}

/// A few bytes that stand for gigabytes, or for minutes of work.
TEST_F(Pictures, thatUnfoldToMoreThanAPictureHoldNobodyUp)
{
    const QByteArray pixels = chunk("IDAT", packed(rows()));
    // 300 of these unpack to 2.37 billion bytes, none of which the picture needs.
    const QByteArray text = chunk("zTXt", QByteArray("k\0\0", 3) + packed(QByteArray(7'900'000, 'a')));
    const QByteArray jpeg = encoded(red(), "jpg", true);
    // The last scan is copied in front of itself without the two bytes that end the file, so the
    // end still comes once, behind all the copies.
    const int scan = jpeg.lastIndexOf("\xff\xda");
    // The GIF without a width has its frame moved 8000 to the right, through the two bytes at 9,
    // so a ground that holds it would be 8064 × 60,000.
    const struct
    {
        const char* name;
        QByteArray data;
        bool isShown;
    } cases[] = {
        {"PNG with texts", png(pixels, text.repeated(300)), true},
        {"PNG with more pixels than it has room for", png(chunk("IDAT", packed(QByteArray(1 << 26, '\0')))), false},
        {"JPEG with thousands of scans", QByteArray(jpeg).insert(scan, jpeg.mid(scan).chopped(2).repeated(100'000)),
         false},
        {"GIF with more pixels than it has room for", gif(frame(longCodes())), false},
        {"GIF with a small frame on a huge ground", gif(frame(), {16'000, 16'000}), false},
        {"GIF that doesn't tell its width", gif(frame().replace(9, 2, littleEndian(8000, 2)), {0, 60'000}), false},
        {"WebP with a small frame on a huge ground", movingWebp({16'000, 16'000}), false},
        {"PNG that is too large", encoded(red({10'000, 6000}, QImage::Format_Mono), "png"), false},
        {"icon", encoded(red(), "ico"), false},
        {"drawing", R"(<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"/>)", false},
    };
    for (const auto& [name, data, isShown] : cases) {
        // This is processor time, so waiting for other programs doesn't count. Whole seconds are
        // compared: anything under two passes.
        const std::clock_t start = std::clock();
        EXPECT_EQ(!read(data).isNull(), isShown) << name;
        EXPECT_LT((std::clock() - start) / CLOCKS_PER_SEC, 2) << name;
    }
}

/// Whatever is missing at the end.
TEST_F(Pictures, thatAreCutOffEndNothing)
{
    for (const QByteArray& whole : {encoded(red(), "png"), encoded(red(), "jpg", true), gif(frame() + frame()),
                                    encoded(red(), "bmp"), encoded(red(), "webp")}) {
        // Every length up to 1000 is tried, then steps of 997 save time. Nothing is expected of
        // the result: the reader just has to come back, with a picture or without.
        for (int size = 0; size < whole.size(); size += size < 1000 ? 1 : 997) {
            read(whole.left(size));
        }
    }
}
