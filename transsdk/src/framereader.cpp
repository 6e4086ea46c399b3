/*
 * Turns a received message into text: a text message passes through untouched, a binary one is
 * inflated as a complete zlib stream into a buffer that serves one message after the other.
 */
#include "framereader.h"

#include "qorlogger.h"
#include "transsettings.h"

#include <algorithm>
#include <new>

namespace Transport {

namespace {

constexpr std::size_t KEPT_BUFFER = 256 * 1024; ///< a larger one is given back after its message

} // namespace

FrameReader::FrameReader()
{
    if (inflateInit(&m_stream) != Z_OK) {
        throw std::bad_alloc();
    }
}

FrameReader::~FrameReader()
{
    inflateEnd(&m_stream);
}

std::string_view FrameReader::read(std::string_view message, bool isBinary)
{
    if (!isBinary) {
        return message;
    }
    // Given back only now, since the text returned by the last call may still have pointed into
    // it. The swap frees the memory, which clear() would keep.
    if (m_text.size() > KEPT_BUFFER) {
        std::string().swap(m_text);
    }
    if (inflateAll(message)) {
        return std::string_view(m_text).substr(0, m_size);
    }
    QOR_ERROR("a message of {} bytes was dropped: {}", message.size(),
              m_size >= transSettings().largestMessage ? "it grows beyond the limit" : "it is damaged");
    return {};
}

bool FrameReader::inflateAll(std::string_view message)
{
    const auto limit = transSettings().largestMessage;
    inflateReset(&m_stream);
    m_stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(message.data()));
    m_stream.avail_in = static_cast<uInt>(message.size());
    m_size = 0;
    int result = Z_OK;
    while (result == Z_OK && m_size < limit) {
        if (m_size == m_text.size()) {
            // Grows to 16 KiB, 32 KiB, 64 KiB and so on up to the limit. The string keeps its
            // length for later messages, so m_size alone tells how much of it is text.
            m_text.resize(std::min(limit, std::max<std::size_t>(m_size * 2, 16 * 1024)));
        }
        const auto room = m_text.size() - m_size;
        m_stream.next_out = reinterpret_cast<Bytef*>(m_text.data() + m_size);
        m_stream.avail_out = static_cast<uInt>(room);
        result = inflate(&m_stream, Z_NO_FLUSH);
        m_size += room - m_stream.avail_out;
    }
    // Input that ends too early gives Z_BUF_ERROR and a text that reaches the limit without ending
    // leaves Z_OK, so both are refused.
    return result == Z_STREAM_END;
}

} // namespace Transport
