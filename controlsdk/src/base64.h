#pragma once

#include <string>

/// In the standard alphabet, with padding.
std::string b64_encode(const std::string& bytes);

/// Reads the standard alphabet up to the first other character; the padding may be missing.
std::string b64_decode(const std::string& text);
