/*
 * Moves sound between one PulseAudio device and a QIODevice, driven by the library's callbacks.
 * Each answer of the sound server leads to open(), which connects a stream if the device is listed
 * and no good stream is held. From then on record() empties the server's fragments into the
 * QIODevice, and play() fills the room the server reports. The callbacks hold a bare pointer to
 * the object, so close() must detach them before the object or its stream goes.
 */
#include "soundstream.h"

#include <algorithm>
#include <pulse/pulseaudio.h>
#include <utility>

namespace {

constexpr int RECORDED_AT_ONCE = 40; // milliseconds
// At 16000 samples a second and 2 bytes each, these 200 ms become 6400 bytes, and the 40 ms above
// 1280.
constexpr int PLAYED_AHEAD = 200;

constexpr std::uint32_t WHATEVER = -1; // The server chooses.

/// The server may take long to make a stream. One that has lost its owner meanwhile is ended then. What isn't made in
/// half a minute would be made still later, and kept for good, unless the connection goes.
void follow(pa_stream* stream, void* owner)
{
    const pa_stream_state_t state = pa_stream_get_state(stream);
    if (state == PA_STREAM_READY && !owner) {
        pa_stream_disconnect(stream);
    } else if (state == PA_STREAM_FAILED && pa_context_errno(pa_stream_get_context(stream)) == PA_ERR_TIMEOUT) {
        SoundServer::instance().lose();
    }
}

} // namespace

SoundStream::SoundStream(SoundServer::Kind kind, const QString& device, int rate, QIODevice& end)
    : m_kind(kind)
    , m_device(device)
    , m_rate(rate)
    , m_end(end)
{
    connect(&SoundServer::instance(), &SoundServer::answered, this, &SoundStream::open);
    open();
}

SoundStream::~SoundStream()
{
    close();
}

bool SoundStream::isOpen() const
{
    // A stream still being made counts as good too, so a further answer of the server doesn't
    // start a second one.
    return m_stream && PA_STREAM_IS_GOOD(pa_stream_get_state(m_stream));
}

void SoundStream::open()
{
    const SoundServer& server = SoundServer::instance();
    const auto& devices = server.devices(m_kind);
    const bool isThere =
        std::any_of(devices.begin(), devices.end(), [this](const auto& each) { return each.id == m_device; });
    if (isOpen() || !isThere || !server.context()) {
        return;
    }
    // A stream that failed or ended is still held here, and must be let go before the pointer is
    // overwritten.
    close();
    const pa_sample_spec format{PA_SAMPLE_S16LE, std::uint32_t(m_rate), 1};
    const auto bytes = [&](int milliseconds) { return std::uint32_t(pa_usec_to_bytes(milliseconds * 1000, &format)); };
    // The order is maxlength, tlength, prebuf, minreq, fragsize. Playback heeds tlength and
    // recording fragsize, so one set serves both.
    const pa_buffer_attr buffer{WHATEVER, bytes(PLAYED_AHEAD), WHATEVER, WHATEVER, bytes(RECORDED_AT_ONCE)};
    m_stream = pa_stream_new(server.context(), "Qorcloud", &format, nullptr);
    pa_stream_set_state_callback(m_stream, follow, this);
    if (m_kind == SoundServer::Microphone) {
        pa_stream_set_read_callback(
            m_stream, [](pa_stream*, std::size_t, void* self) { static_cast<SoundStream*>(self)->record(); }, this);
        pa_stream_connect_record(m_stream, m_device.toUtf8().constData(), &buffer, PA_STREAM_ADJUST_LATENCY);
    } else {
        pa_stream_set_write_callback(
            m_stream,
            [](pa_stream*, std::size_t size, void* self) { static_cast<SoundStream*>(self)->play(int(size)); }, this);
        pa_stream_connect_playback(m_stream, m_device.toUtf8().constData(), &buffer, PA_STREAM_ADJUST_LATENCY, nullptr,
                                   nullptr);
    }
}

void SoundStream::close()
{
    if (m_stream) {
        pa_stream_set_read_callback(m_stream, nullptr, nullptr);
        pa_stream_set_write_callback(m_stream, nullptr, nullptr);
        // Disconnecting fails while the server hasn't made the stream yet. Then follow() stays,
        // with a null owner, and disconnects it once it is ready.
        pa_stream_set_state_callback(m_stream, pa_stream_disconnect(m_stream) < 0 ? follow : nullptr, nullptr);
        pa_stream_unref(std::exchange(m_stream, nullptr));
    }
}

void SoundStream::record()
{
    QByteArray sound;
    const void* part = nullptr;
    std::size_t size = 0;
    while (pa_stream_peek(m_stream, &part, &size) == 0 && size > 0) {
        if (part) { // Else the server has lost some.
            sound.append(static_cast<const char*>(part), int(size));
        }
        // A gap without data must be dropped as well, or the next peek would give it again. An
        // empty buffer has ended the loop before, as there is nothing to drop.
        pa_stream_drop(m_stream);
    }
    m_end.write(sound); // This may be the end of the stream.
}

void SoundStream::play(int size)
{
    while (size > 0) {
        // The read may give less than asked: of 1000 bytes wanted, 600 leave 400 for the next
        // round. An empty read ends the loop, which would otherwise spin.
        const QByteArray sound = m_end.read(size);
        if (sound.isEmpty()) {
            return;
        }
        pa_stream_write(m_stream, sound.constData(), std::size_t(sound.size()), nullptr, 0, PA_SEEK_RELATIVE);
        size -= sound.size();
    }
}
