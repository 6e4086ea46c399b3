/*
 * Converts between bytes and Base64 by shifting input into a bit buffer, with count telling how
 * many low bits are still unused.
 */
#include "base64.h"

#include <cstring>

namespace {

constexpr char ALPHABET[] = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

} // namespace

std::string b64_encode(const std::string& bytes)
{
    std::string text;
    unsigned bits = 0;
    int count = 0;
    for (const unsigned char byte : bytes) {
        bits = bits << 8 | byte;
        for (count += 8; count >= 6; count -= 6) {
            text += ALPHABET[bits >> (count - 6) & 0x3f];
        }
    }
    // The single byte 77 gives 'T' above and leaves two bits, which become 'Q' here; padding makes
    // it "TQ==".
    if (count > 0) {
        text += ALPHABET[bits << (6 - count) & 0x3f];
    }
    text.resize((text.size() + 3) / 4 * 4, '=');
    return text;
}

std::string b64_decode(const std::string& text)
{
    std::string decoded;
    unsigned bits = 0;
    int count = 0;
    for (const char c : text) {
        // strchr() would also find the terminating zero, so a zero character is ruled out first.
        const auto place = c ? std::strchr(ALPHABET, c) : nullptr;
        if (!place) {
            break;
        }
        bits = bits << 6 | unsigned(place - ALPHABET);
        count += 6;
        if (count >= 8) {
            count -= 8;
            decoded += char(bits >> count & 0xff);
        }
    }
    return decoded;
}
