/*
 * Wraps OpenSSL digests, HMACs, Base64 and AES-256 in functions over std::string, which serves
 * here as a plain byte container. The private helpers return raw bytes; the public functions pick
 * the algorithm and decide whether the result stays raw or passes through hex. Buffers for
 * OpenSSL's output are made as large as the result can get and then cut to the length it reports.
 * No state is kept between calls.
 */
#include "crypto.h"

#include <memory>
#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <openssl/rand.h>

namespace {

unsigned char* bytes(std::string& text)
{
    return reinterpret_cast<unsigned char*>(text.data());
}

const unsigned char* bytes(const std::string& text)
{
    return reinterpret_cast<const unsigned char*>(text.data());
}

std::string hex(const std::string& raw)
{
    static const char digits[] = "0123456789abcdef";
    std::string text;
    // The byte is unsigned because a negative char would index before the table. The high half
    // comes first: 0x4F gives "4f", so the text is twice as long as the input.
    for (const unsigned char byte : raw) {
        text += digits[byte >> 4];
        text += digits[byte & 15];
    }
    return text;
}

std::string digest(const EVP_MD* kind, const std::string& text)
{
    // EVP_MAX_MD_SIZE has room for the longest digest; SHA-256 reports a size of 32 and the rest
    // is cut off.
    std::string result(EVP_MAX_MD_SIZE, '\0');
    unsigned size = 0;
    EVP_Digest(text.data(), text.size(), bytes(result), &size, kind, nullptr);
    result.resize(size);
    return result;
}

std::string hmac(const EVP_MD* kind, const std::string& key, const std::string& text)
{
    std::string result(EVP_MAX_MD_SIZE, '\0');
    unsigned size = 0;
    HMAC(kind, key.data(), static_cast<int>(key.size()), bytes(text), text.size(), bytes(result), &size);
    result.resize(size);
    return result;
}

} // namespace

std::string randomHex(std::size_t count)
{
    // The count is in bytes, not characters: randomHex(8) returns 16 digits.
    std::string random(count, '\0');
    RAND_bytes(bytes(random), static_cast<int>(count));
    return hex(random);
}

std::string sha256Hex(const std::string& text)
{
    return hex(digest(EVP_sha256(), text));
}

std::string md5Hex(const std::string& text)
{
    return hex(digest(EVP_md5(), text));
}

std::string hmacSha1(const std::string& key, const std::string& text)
{
    return hmac(EVP_sha1(), key, text);
}

std::string hmacSha256Hex(const std::string& key, const std::string& text)
{
    return hex(hmac(EVP_sha256(), key, text));
}

std::string toBase64(const std::string& raw)
{
    // Each started group of three bytes becomes four characters, and EVP_EncodeBlock also writes a
    // closing zero, hence the + 1. Four bytes need 4 * 2 + 1 = 9; the call returns 8, and the
    // resize drops the zero.
    std::string text(4 * ((raw.size() + 2) / 3) + 1, '\0');
    text.resize(static_cast<std::size_t>(EVP_EncodeBlock(bytes(text), bytes(raw), static_cast<int>(raw.size()))));
    return text;
}

std::string fromBase64(const std::string& text)
{
    std::string raw(text.size() * 3 / 4 + 3, '\0');
    int size = 0;
    int rest = 0;
    const std::unique_ptr<EVP_ENCODE_CTX, decltype(&EVP_ENCODE_CTX_free)> context(EVP_ENCODE_CTX_new(),
                                                                                  EVP_ENCODE_CTX_free);
    EVP_DecodeInit(context.get());
    // EVP_DecodeUpdate returns 0 when it has met the end of the data and 1 when more may follow,
    // so a negative value alone is an error. EVP_DecodeFinal then fails if an incomplete group is
    // left over.
    if (EVP_DecodeUpdate(context.get(), bytes(raw), &size, bytes(text), static_cast<int>(text.size())) < 0 ||
        EVP_DecodeFinal(context.get(), bytes(raw) + size, &rest) != 1) {
        return {};
    }
    raw.resize(static_cast<std::size_t>(size + rest));
    return raw;
}

std::string encryptAes256Ecb(const std::string& key, const std::string& text)
{
    // Padding adds 1 to 16 bytes, so 32 spare bytes are enough. Of a text of 20 bytes, the update
    // writes one block of 16 and the final call the padded second one behind it: 32 in all.
    std::string cipher(text.size() + 32, '\0');
    int size = 0;
    int rest = 0;
    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(),
                                                                                  EVP_CIPHER_CTX_free);
    EVP_EncryptInit_ex(context.get(), EVP_aes_256_ecb(), nullptr, bytes(key), nullptr);
    EVP_EncryptUpdate(context.get(), bytes(cipher), &size, bytes(text), static_cast<int>(text.size()));
    EVP_EncryptFinal_ex(context.get(), bytes(cipher) + size, &rest);
    cipher.resize(static_cast<std::size_t>(size + rest));
    return cipher;
}
