/*
 * Draws a square portrait from a name and returns it as the bytes of a PNG file. A hash of the
 * name picks a hue, which gives a background colour and a lighter figure colour with a slightly
 * shifted hue. Each pixel averages four sample points, and the finished rows are then compressed
 * and wrapped in chunks.
 */
#include "pictures.h"

#include <array>
#include <cmath>
#include <functional>
#include <zlib.h>

namespace {

constexpr int SIZE = 72;

using Colour = std::array<double, 3>;

/// Hue in turns; all portraits are equally light and soft.
Colour colour(double hue, double lightness)
{
    // Each channel swings by 45 around the lightness: 165 gives 120 to 210 and 205 gives 160 to
    // 250, so the values fit in a byte.
    const auto channel = [&](double shift) { return lightness + 45 * std::cos(2 * M_PI * (hue + shift)); };
    return {channel(0), channel(1.0 / 3), channel(2.0 / 3)};
}

/// What a point shows, from 0 to 1 across the picture.
const Colour& at(double x, double y, const Colour& ground, const Colour& figure)
{
    const bool isHead = std::hypot(x - 0.5, (y - 0.4) * 0.9) < 0.17;
    const bool isBody = std::hypot(x - 0.5, (y - 1.02) * 0.95) < 0.34;
    return isHead || isBody ? figure : ground;
}

// The most significant byte comes first, as PNG wants it: 72 becomes 00 00 00 48 in hex.
std::string number(std::uint32_t value)
{
    std::string bytes;
    for (int shift = 24; shift >= 0; shift -= 8) {
        bytes += static_cast<char>(value >> shift);
    }
    return bytes;
}

// The length leaves out the four letters of the name, but the checksum covers them.
std::string chunk(const std::string& nameAndData)
{
    const auto size = static_cast<uInt>(nameAndData.size());
    const auto sum = crc32(0, reinterpret_cast<const Bytef*>(nameAndData.data()), size);
    return number(size - 4) + nameAndData + number(static_cast<std::uint32_t>(sum));
}

std::string png(const std::string& rows)
{
    // This is the worst case; compress() then writes the real size back into it, and the buffer is
    // cut to that.
    uLongf size = compressBound(rows.size());
    std::string packed(size, '\0');
    compress(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(rows.data()), rows.size());
    packed.resize(size);
    // The length is given because the string would otherwise end at the first zero byte.
    const std::string format("\x08\x02\x00\x00\x00", 5); // eight bits for each of red, green and blue
    return "\x89PNG\r\n\x1a\n" + chunk("IHDR" + number(SIZE) + number(SIZE) + format) + chunk("IDAT" + packed) +
           chunk("IEND");
}

} // namespace

std::string portrait(const std::string& name)
{
    const double hue = static_cast<double>(std::hash<std::string>()(name) % 360) / 360;
    const Colour ground = colour(hue, 165);
    const Colour figure = colour(hue + 0.08, 205);
    std::string rows;
    for (int y = 0; y < SIZE; ++y) {
        rows += '\0'; // no filter
        for (int x = 0; x < SIZE; ++x) {
            Colour sum = {};
            for (const auto& [dx, dy] : {std::array{0.25, 0.25}, {0.75, 0.25}, {0.25, 0.75}, {0.75, 0.75}}) {
                const Colour& point = at((x + dx) / SIZE, (y + dy) / SIZE, ground, figure);
                for (std::size_t i = 0; i < sum.size(); ++i) {
                    sum[i] += point[i] / 4;
                }
            }
            for (const double value : sum) {
                rows += static_cast<char>(static_cast<unsigned char>(value));
            }
        }
    }
    return png(rows);
}
