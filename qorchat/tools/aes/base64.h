#pragma once

#include <string>

// Base64 with the standard alphabet.

extern const char* const EnBase64Tab;

/// The output needs 4 characters for every 3 bytes, and one for the zero at its end. Null for no bytes.
char* base64_encode_string(const unsigned char* bytes, unsigned int length, char* output);
char* base64_encode_line(const char* text, char* output);
std::string base64_encode(const unsigned char* bytes, unsigned int length);

/// White space may stand between groups of four characters. The output needs 3 bytes for every 4 characters, and one
/// more. Null when the text is empty or malformed.
unsigned char* base64_decode_string(const char* text, unsigned char* output, int* length);
/// The decoded bytes up to the first zero.
std::string base64_decode(const std::string& text);
