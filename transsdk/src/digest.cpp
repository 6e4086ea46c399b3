/*
 * Wraps OpenSSL's one-shot hash, keyed hash and random generator; each result leaves as
 * hexadecimal text through one shared helper.
 */
#include "digest.h"

#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <openssl/rand.h>
#include <stdexcept>

namespace Transport::Digest {

namespace {

std::string hex(const unsigned char* bytes, std::size_t size)
{
    static constexpr char digits[] = "0123456789abcdef";
    std::string text;
    for (std::size_t i = 0; i < size; ++i) {
        // The high half of the byte comes first: 0xAF gives the places 10 and 15, thus "af".
        text += digits[bytes[i] >> 4];
        text += digits[bytes[i] & 15];
    }
    return text;
}

} // namespace

std::string sha256(const std::string& text)
{
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned size = 0;
    EVP_Digest(text.data(), text.size(), digest, &size, EVP_sha256(), nullptr);
    return hex(digest, size);
}

std::string hmacSha256(const std::string& key, const std::string& text)
{
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned size = 0;
    HMAC(EVP_sha256(), key.data(), static_cast<int>(key.size()), reinterpret_cast<const unsigned char*>(text.data()),
         text.size(), digest, &size);
    return hex(digest, size);
}

// The argument counts random bytes, not characters: 16 gives a text of 32. A failing generator
// throws, so the zeros the buffer starts with never pass for a result.
std::string random(std::size_t bytes)
{
    std::string value(bytes, '\0');
    auto* data = reinterpret_cast<unsigned char*>(value.data());
    if (RAND_bytes(data, static_cast<int>(bytes)) != 1) {
        throw std::runtime_error("the system gives no random bytes");
    }
    return hex(data, bytes);
}

} // namespace Transport::Digest
