#pragma once

#include <string>

/// Everything in lower-case hexadecimal.
namespace Transport::Digest {

std::string sha256(const std::string& text);
std::string hmacSha256(const std::string& key, const std::string& text);
std::string random(std::size_t bytes);

} // namespace Transport::Digest
