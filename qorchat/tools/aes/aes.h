#pragma once

#include <cstdint>
#include <memory>

// The block cipher AES (FIPS-197), from tables that are made when the program is built.

/// An expanded key for one direction.
struct aes_context
{
    std::int32_t rounds;
    const std::uint32_t* schedule;
    std::uint32_t schedule_words[68];

    aes_context() = default;
    aes_context(const aes_context&) = delete;
    aes_context& operator=(const aes_context&) = delete;
};

/// The size is 128, 192 or 256; the key has as many bits.
void aes_setkey_enc(aes_context& context, const unsigned char* key, int bits);
void aes_setkey_dec(aes_context& context, const unsigned char* key, int bits);

/// One block of 16 bytes; 0 decrypts. Input and output may be the same.
void aes_crypt_ecb_update(const aes_context& context, int mode, const unsigned char* input, unsigned char* output);

/// Each block for itself. Mode 1 encrypts, and fills up the last block: there is always a filling of 1 to 16 bytes,
/// each of which tells how many there are. Any other mode decrypts whole blocks and reports the length without the
/// filling, 0 when that makes no sense. Null when the size is impossible.
std::unique_ptr<unsigned char[]> aes_crypt_ecb(const aes_context& context, int mode, const unsigned char* input,
                                               int size, int* outputSize);
