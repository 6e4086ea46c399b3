#pragma once

#include <string>
#include <string_view>
#include <zlib.h>

namespace Transport {

/// Reads what the server sends: binary messages are zlib-compressed, text messages stand as they are. None may inflate
/// to more than the largest message of the settings.
class FrameReader
{
public:
    FrameReader();
    ~FrameReader();
    FrameReader(const FrameReader&) = delete;
    FrameReader& operator=(const FrameReader&) = delete;

    /// The text, valid until the next call. Empty when the message is damaged or too large, which is logged.
    std::string_view read(std::string_view message, bool isBinary);

private:
    bool inflateAll(std::string_view message);

    z_stream m_stream{}; // kept, since setting it up costs more than inflating a small message
    std::string m_text;
    std::size_t m_size = 0;
};

} // namespace Transport
