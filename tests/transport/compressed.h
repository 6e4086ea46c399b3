#pragma once

#include <string>
#include <zlib.h>

/// A message as the service sends it.
inline std::string compressed(const std::string& text)
{
    uLongf size = compressBound(text.size());
    std::string packed(size, '\0');
    compress(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(text.data()), text.size());
    packed.resize(size);
    return packed;
}
