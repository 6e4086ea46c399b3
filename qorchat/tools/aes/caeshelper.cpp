/*
 * Encrypts and decrypts whole buffers with AES-128 through OpenSSL, each block for itself, with
 * optional Base64 around the encrypted bytes. Encrypt adds the filling before crypt and Decrypt
 * measures it afterwards, so crypt itself sees only whole blocks. Failure shows as an empty string
 * from Encrypt and as null from Decrypt.
 */
#include "tools/aes/caeshelper.h"

#include <algorithm>
#include <array>
#include <limits>
#include <openssl/evp.h>
#include <QByteArray>

namespace {

constexpr int BLOCK = 16;

/// The cipher counts in 32 bits, and Base64 adds a third.
bool isTooLong(std::size_t size)
{
    // At this limit of about 1.07 billion bytes, Base64 makes about 1.43 billion characters, which
    // still fits an int.
    return size > std::numeric_limits<int>::max() / 2;
}

/// Whole blocks in, whole blocks out; null on failure.
std::unique_ptr<unsigned char[]> crypt(bool encrypts, const std::string& keyText, const std::string& blocks)
{
    // Shorter key text leaves zeros at the end, and whatever goes beyond 16 bytes is ignored.
    std::array<unsigned char, BLOCK> key{};
    std::copy_n(keyText.begin(), std::min(keyText.size(), key.size()), key.begin());
    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(),
                                                                                  EVP_CIPHER_CTX_free);
    auto output = std::make_unique<unsigned char[]>(blocks.size());
    int length = 0;
    // OpenSSL's own padding is off because the callers handle the filling. With it on, decryption
    // would hold back the last block until a final call.
    const bool isDone =
        EVP_CipherInit_ex(context.get(), EVP_aes_128_ecb(), nullptr, key.data(), nullptr, encrypts) == 1 &&
        EVP_CIPHER_CTX_set_padding(context.get(), 0) == 1 &&
        EVP_CipherUpdate(context.get(), output.get(), &length, reinterpret_cast<const unsigned char*>(blocks.data()),
                         int(blocks.size())) == 1;
    return isDone ? std::move(output) : nullptr;
}

} // namespace

std::string CAesHelper::Encrypt(const void* data, unsigned long size, const std::string& key, int&, bool base64)
{
    if (isTooLong(size)) {
        return {};
    }
    std::string blocks(static_cast<const char*>(data), size);
    const int filling = BLOCK - int(size % BLOCK); // There is always one, and each of its bytes tells its length.
    // 20 bytes get 12 more, and 16 bytes get a whole further block.
    blocks.append(std::size_t(filling), char(filling));
    const auto encrypted = crypt(true, key, blocks);
    if (!encrypted) {
        return {};
    }
    const QByteArray bytes(reinterpret_cast<const char*>(encrypted.get()), int(blocks.size()));
    return (base64 ? bytes.toBase64() : bytes).toStdString();
}

std::unique_ptr<unsigned char[]> CAesHelper::Decrypt(const std::string& encrypted, int, const std::string& key,
                                                     int& length, bool base64)
{
    // Set before any return: AESTool::AesDecrypt adds it to the pointer even when that is null.
    length = 0;
    if (isTooLong(encrypted.size())) {
        return nullptr;
    }
    std::string blocks = encrypted;
    if (base64) {
        // Line breaks have to go first, since the strict decoding rejects them.
        const QByteArray text = QByteArray::fromStdString(encrypted).replace('\r', "").replace('\n', "");
        const auto decoded = QByteArray::fromBase64Encoding(text, QByteArray::AbortOnBase64DecodingErrors);
        blocks = decoded ? decoded.decoded.toStdString() : std::string();
    }
    // Also catches Base64 that failed to decode, and guarantees a last byte to read the filling
    // from.
    if (blocks.empty() || blocks.size() % BLOCK != 0) {
        return nullptr;
    }
    auto output = crypt(false, key, blocks);
    if (output) {
        // Under a wrong key the filling is nonsense.
        const int size = int(blocks.size());
        const int filling = output[blocks.size() - 1];
        // 32 bytes ending in 12 leave 20; 16 bytes ending in 16 leave none.
        length = filling < size ? size - filling : 0;
    }
    return output;
}
