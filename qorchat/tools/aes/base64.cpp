/*
 * Converts bytes to Base64 text and back. The pointer functions do the work in buffers that the
 * caller must have made large enough, and the std::string versions size such buffers and call
 * them. Both directions rest on EnBase64Tab: encoding indexes it, and decoding uses a reverse
 * table built from it on first use.
 */
#include "tools/aes/base64.h"

#include <array>
#include <cstring>
#include <vector>

const char* const EnBase64Tab = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

namespace {

// One above the largest digit value, 63, so it can't be mistaken for a digit.
constexpr unsigned char NO_DIGIT = 64;

std::array<unsigned char, 256> makeDecodingTable()
{
    std::array<unsigned char, 256> values;
    values.fill(NO_DIGIT);
    for (unsigned char value = 0; value < 64; ++value) {
        values[static_cast<unsigned char>(EnBase64Tab[value])] = value;
    }
    return values;
}

const char* skipSpace(const char* text)
{
    return text + std::strspn(text, " \t\n\v\f\r");
}

} // namespace

char* base64_encode_string(const unsigned char* bytes, unsigned int length, char* output)
{
    // Nothing is written in this case, not even the closing zero.
    if (length == 0) {
        return nullptr;
    }
    char* end = output;
    // Missing bytes count as zero and their digits become '='. The single byte 77 gives the digits
    // 19 and 16, so "TQ==".
    for (unsigned int at = 0; at < length; at += 3) {
        const unsigned int rest = length - at;
        const unsigned char b0 = bytes[at];
        const unsigned char b1 = rest > 1 ? bytes[at + 1] : 0;
        const unsigned char b2 = rest > 2 ? bytes[at + 2] : 0;
        *end++ = EnBase64Tab[b0 >> 2];
        *end++ = EnBase64Tab[(b0 & 3) << 4 | b1 >> 4];
        *end++ = rest > 1 ? EnBase64Tab[(b1 & 15) << 2 | b2 >> 6] : '=';
        *end++ = rest > 2 ? EnBase64Tab[b2 & 63] : '=';
    }
    *end = 0;
    return output;
}

char* base64_encode_line(const char* text, char* output)
{
    return base64_encode_string(reinterpret_cast<const unsigned char*>(text),
                                static_cast<unsigned int>(std::strlen(text)), output);
}

std::string base64_encode(const unsigned char* bytes, unsigned int length)
{
    // Rounds up to whole groups: 4 bytes need 8 characters. Widening first keeps the addition from
    // wrapping in 32 bits.
    std::string text((std::size_t(length) + 2) / 3 * 4, 0);
    base64_encode_string(bytes, length, text.data());
    return text;
}

unsigned char* base64_decode_string(const char* text, unsigned char* output, int* length)
{
    static const std::array<unsigned char, 256> values = makeDecodingTable();
    if (*text == 0) {
        return nullptr;
    }
    *length = 0;
    unsigned char* end = output;
    for (text = skipSpace(text); *text != 0; text = skipSpace(text + 4)) {
        // Checked before the digits are read, so that a short last group doesn't lead past the
        // closing zero.
        if (strnlen(text, 4) < 4) {
            return nullptr;
        }
        unsigned char digits[4];
        for (int i = 0; i < 4; ++i) {
            digits[i] = values[static_cast<unsigned char>(text[i])];
            // '=' has no digit value and passes only in the third and fourth place.
            if (digits[i] == NO_DIGIT && (i < 2 || text[i] != '=')) {
                return nullptr;
            }
        }
        *end++ = static_cast<unsigned char>(digits[0] << 2 | digits[1] >> 4);
        // "TQ==" stops here after one byte: 19 << 2 | 16 >> 4 = 77.
        if (text[2] != '=') {
            *end++ = static_cast<unsigned char>(digits[1] << 4 | digits[2] >> 2);
            if (text[3] != '=') {
                *end++ = static_cast<unsigned char>(digits[2] << 6 | digits[3]);
            }
        }
    }
    *end = 0;
    *length = static_cast<int>(end - output);
    return output;
}

std::string base64_decode(const std::string& text)
{
    // Decoded bytes take at most three quarters of the text's length, so this also has room for
    // the closing zero.
    std::vector<unsigned char> bytes(text.size() + 1);
    int length = 0;
    if (!base64_decode_string(text.c_str(), bytes.data(), &length)) {
        return {};
    }
    return reinterpret_cast<const char*>(bytes.data());
}
