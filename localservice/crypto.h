#pragma once

#include <string>

std::string randomHex(std::size_t bytes);

std::string sha256Hex(const std::string& text);
std::string md5Hex(const std::string& text);

/// The bytes of the code, not their text.
std::string hmacSha1(const std::string& key, const std::string& text);
std::string hmacSha256Hex(const std::string& key, const std::string& text);

std::string toBase64(const std::string& bytes);
std::string fromBase64(const std::string& text); ///< empty when it is none

/// With PKCS#7 padding; the key has 32 bytes.
std::string encryptAes256Ecb(const std::string& key, const std::string& text);
