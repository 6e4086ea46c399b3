#include "tools/aes/caeshelper.h"

#include "tools/aes/aes.h"
#include "tools/aes/base64.h"

#include <algorithm>
#include <array>
#include <cstring>
#include <limits>

namespace {

constexpr int BLOCK = 16;
using Key = std::array<unsigned char, BLOCK>;

Key keyOf(const std::string& text)
{
    Key key{};
    std::copy_n(text.begin(), std::min(text.size(), key.size()), key.begin());
    return key;
}

/// The cipher counts in 32 bits, and Base64 adds a third.
bool isTooLong(std::size_t size)
{
    return size > std::numeric_limits<int>::max() / 2;
}

} // namespace

std::string CAesHelper::Encrypt(const void* data, unsigned long size, const std::string& key, int&, bool base64)
{
    if (isTooLong(size)) {
        return {};
    }
    aes_context context;
    aes_setkey_enc(context, keyOf(key).data(), 128);
    int length = 0;
    const auto encrypted =
        aes_crypt_ecb(context, 1, static_cast<const unsigned char*>(data), static_cast<int>(size), &length);
    if (!encrypted) {
        return {};
    }
    return base64 ? base64_encode(encrypted.get(), static_cast<unsigned int>(length))
                  : std::string(encrypted.get(), encrypted.get() + length);
}

std::unique_ptr<unsigned char[]> CAesHelper::Decrypt(const std::string& encrypted, int, const std::string& key,
                                                     int& length, bool base64)
{
    length = 0;
    if (encrypted.empty() || isTooLong(encrypted.size())) {
        return nullptr;
    }
    std::string bytes = encrypted;
    if (base64) {
        int size = 0;
        bytes.resize(encrypted.size() + 1);
        if (!base64_decode_string(encrypted.c_str(), reinterpret_cast<unsigned char*>(bytes.data()), &size)) {
            return nullptr;
        }
        bytes.resize(static_cast<std::size_t>(size));
    }
    aes_context context;
    aes_setkey_dec(context, keyOf(key).data(), 128);
    return aes_crypt_ecb(context, 0, reinterpret_cast<const unsigned char*>(bytes.data()),
                         static_cast<int>(bytes.size()), &length);
}

void CAesHelper::StringToHex(const char* text, unsigned char* block)
{
    const std::size_t length = text ? std::strlen(text) : 0;
    std::copy_n(text, length, block);
    Padding(block, static_cast<int>(std::min<std::size_t>(length, BLOCK)));
}

void CAesHelper::Padding(unsigned char* block, int length)
{
    if (length >= 0 && length < BLOCK) {
        std::fill(block + length, block + BLOCK, static_cast<unsigned char>(BLOCK - length));
    }
}
