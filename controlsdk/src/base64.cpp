#include "base64.h"

#include <cstring>

std::string b64_decode(const std::string& text)
{
    static constexpr char ALPHABET[] = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
    std::string decoded;
    unsigned bits = 0;
    int count = 0;
    for (const char c : text) {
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
