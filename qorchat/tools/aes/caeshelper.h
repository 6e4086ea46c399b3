#pragma once

#include <memory>
#include <string>

/// Encrypts or decrypts a whole buffer with AES-128, each block for itself, under a key text.
class CAesHelper
{
public:
    /// Empty on failure. The int isn't used.
    std::string Encrypt(const void* data, unsigned long size, const std::string& key, int&, bool base64);
    /// All decrypted blocks; the length is that of the content. Null on failure. The first int isn't used.
    std::unique_ptr<unsigned char[]> Decrypt(const std::string& encrypted, int, const std::string& key, int& length,
                                             bool base64);
};
