#pragma once

#include <cstddef>
#include <string>

// The URL-safe alphabet ends in "-_" and pads with "."; decoding takes both alphabets in any mix.

std::string base64_encode(const unsigned char* data, unsigned len, bool url = false);
std::string base64_encode(const std::string& text, bool url = false);
std::string base64_encode_pem(const std::string& text);  ///< lines of 64 characters
std::string base64_encode_mime(const std::string& text); ///< lines of 76 characters
std::string insert_linebreaks(std::string text, std::size_t n);

/// Throws std::runtime_error for what is no Base64. Line feeds are allowed only when they are to be removed.
std::string base64_decode(const std::string& text, bool remove_linebreaks = false);

// The conference library's names.
inline std::string b64_encode(const std::string& bytes)
{
    return base64_encode(bytes);
}
/// Reads the standard alphabet up to the first other character; the padding may be missing.
std::string b64_decode(const std::string& text);

/// The value of one encoded character; throws like base64_decode().
unsigned pos_of_char(unsigned char c);
