#pragma once

#include <string>

/// Reads the standard alphabet up to the first other character; the padding may be missing.
std::string b64_decode(const std::string& text);
