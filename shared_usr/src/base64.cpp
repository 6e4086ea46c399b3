#include "base64.h"

#include <algorithm>
#include <stdexcept>

namespace {

constexpr char alphabets[2][65] = {"ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/",
                                   "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_"};

bool isPad(unsigned char c)
{
    return c == '=' || c == '.';
}

} // namespace

std::string base64_encode(const unsigned char* data, unsigned len, bool url)
{
    const char* alphabet = alphabets[url];
    const char pad = url ? '.' : '=';
    std::string encoded;
    encoded.reserve((std::size_t(len) + 2) / 3 * 4);
    for (std::size_t i = 0; i < len; i += 3) {
        const std::size_t count = std::min<std::size_t>(3, len - i);
        const unsigned bits = data[i] << 16 | (count > 1 ? data[i + 1] << 8 : 0) | (count > 2 ? data[i + 2] : 0);
        encoded += alphabet[bits >> 18];
        encoded += alphabet[bits >> 12 & 63];
        encoded += count > 1 ? alphabet[bits >> 6 & 63] : pad;
        encoded += count > 2 ? alphabet[bits & 63] : pad;
    }
    return encoded;
}

std::string base64_encode(const std::string& text, bool url)
{
    return base64_encode(reinterpret_cast<const unsigned char*>(text.data()), unsigned(text.size()), url);
}

std::string base64_encode_pem(const std::string& text)
{
    return insert_linebreaks(base64_encode(text), 64);
}

std::string base64_encode_mime(const std::string& text)
{
    return insert_linebreaks(base64_encode(text), 76);
}

std::string insert_linebreaks(std::string text, std::size_t n)
{
    for (std::size_t position = n; position < text.size(); position += n + 1) {
        text.insert(position, 1, '\n');
    }
    return text;
}

unsigned pos_of_char(unsigned char c)
{
    if (c >= 'A' && c <= 'Z') {
        return c - 'A';
    }
    if (c >= 'a' && c <= 'z') {
        return c - 'a' + 26;
    }
    if (c >= '0' && c <= '9') {
        return c - '0' + 52;
    }
    if (c == '+' || c == '-') {
        return 62;
    }
    if (c == '/' || c == '_') {
        return 63;
    }
    throw std::runtime_error("If input is correct, this line should never be reached.");
}

std::string base64_decode(const std::string& text, bool remove_linebreaks)
{
    if (remove_linebreaks) {
        std::string plain = text;
        plain.erase(std::remove(plain.begin(), plain.end(), '\n'), plain.end());
        return base64_decode(plain);
    }
    const auto at = [&](std::size_t i) { return i < text.size() ? (unsigned char)text[i] : (unsigned char)0; };
    std::string decoded;
    decoded.reserve(text.size() / 4 * 3 + 3);
    for (std::size_t i = 0; i < text.size(); i += 4) {
        const unsigned second = pos_of_char(at(i + 1));
        decoded += char(pos_of_char(at(i)) << 2 | second >> 4);
        if (isPad(at(i + 2))) {
            continue;
        }
        const unsigned third = pos_of_char(at(i + 2));
        decoded += char(second << 4 | third >> 2);
        if (!isPad(at(i + 3))) {
            decoded += char(third << 6 | pos_of_char(at(i + 3)));
        }
    }
    return decoded;
}

std::string b64_decode(const std::string& text)
{
    std::string plain = text.substr(0, text.find_first_not_of(alphabets[0]));
    if (plain.size() % 4 == 1) { // not yet a byte
        plain.pop_back();
    }
    plain.resize((plain.size() + 3) / 4 * 4, '=');
    return base64_decode(plain);
}
