#pragma once

#include <cstddef>
#include <cstdio>
#include <string>

void md5bin(const void* data, std::size_t length, unsigned char digest[16]);

// 32 lower-case hexadecimal digits
std::string md5(const void* data, std::size_t length);
std::string md5(const std::string& text);
std::string md5file(const char* path); ///< empty when the file can't be read
std::string md5file(std::FILE* file);  ///< from the current position to the end

/// Six characters out of letters and digits, for a short name.
std::string md5sum6(const void* data, std::size_t length);
std::string md5sum6(const std::string& text);

char hb2hex(unsigned char byte); ///< the digit of the low four bits
