/*
 * Keeps a connection to the PulseAudio server through the GLib main loop, and a list of its
 * devices. connectToServer() begins, and follow() hears how the connection fares. Once it is
 * ready, ask() requests the standard devices, the loudspeakers and the microphones; the callbacks
 * gather them in m_coming until take() publishes them as a whole. Later changes lead to ask()
 * again by way of m_soon. When the connection fails, lose() drops it and m_again tries anew.
 */
#include "soundserver.h"

#include <pulse/glib-mainloop.h>
#include <pulse/pulseaudio.h>
#include <QCoreApplication>
#include <utility>

using namespace std::chrono_literals;

namespace {

void finish(pa_operation* operation)
{
    // Gives up just our reference: the request goes on and its callback still comes. Null means
    // that it couldn't be made.
    if (operation) {
        pa_operation_unref(operation);
    }
}

} // namespace

bool operator==(const SoundServer::Device& one, const SoundServer::Device& other)
{
    // take() compares whole lists with this, so a new name or standard device counts as a change,
    // too.
    return one.id == other.id && one.name == other.name && one.isStandard == other.isStandard;
}

SoundServer& SoundServer::instance()
{
    // Made on the first call, which needs the application to exist, since that becomes its owner.
    static auto* const server = new SoundServer(qApp);
    return *server;
}

SoundServer::SoundServer(QObject* parent)
    : QObject(parent)
    , m_loop(pa_glib_mainloop_new(nullptr))
{
    m_again.setSingleShot(true);
    m_again.setInterval(3s);
    connect(&m_again, &QTimer::timeout, this, &SoundServer::connectToServer);
    m_soon.setSingleShot(true); // Changes come in swarms, and the devices after a server that starts again.
    m_soon.setInterval(1s);
    connect(&m_soon, &QTimer::timeout, this, &SoundServer::ask);
    connectToServer();
}

SoundServer::~SoundServer()
{
    disconnectFromServer();
    pa_glib_mainloop_free(m_loop);
}

pa_context* SoundServer::context() const
{
    // While the connection is still being made there is a context already, but nobody can use it
    // yet.
    return m_context && pa_context_get_state(m_context) == PA_CONTEXT_READY ? m_context : nullptr;
}

void SoundServer::connectToServer()
{
    m_context = pa_context_new(pa_glib_mainloop_get_api(m_loop), "Qorcloud");
    // Doesn't start a server when none is running. The callback is set afterwards, so follow()
    // can't be called from within this.
    if (pa_context_connect(m_context, nullptr, PA_CONTEXT_NOAUTOSPAWN, nullptr) < 0) {
        lose();
        return;
    }
    pa_context_set_state_callback(
        m_context, [](pa_context*, void* self) { static_cast<SoundServer*>(self)->follow(); }, this);
}

void SoundServer::follow()
{
    const pa_context_state_t state = pa_context_get_state(m_context);
    if (state == PA_CONTEXT_READY) {
        ++m_starts;
        pa_context_set_subscribe_callback(
            m_context,
            [](pa_context*, pa_subscription_event_type_t, uint32_t, void* self) {
                QTimer& soon = static_cast<SoundServer*>(self)->m_soon;
                if (!soon.isActive()) { // Else somebody who turns the volume for long would put it off.
                    soon.start();
                }
            },
            this);
        const auto events = PA_SUBSCRIPTION_MASK_SINK | PA_SUBSCRIPTION_MASK_SOURCE | PA_SUBSCRIPTION_MASK_SERVER;
        finish(pa_context_subscribe(m_context, pa_subscription_mask_t(events), nullptr, nullptr));
        // The first time somebody may be waiting for the answer; later, a server that has just
        // started gets a second to find its devices.
        m_state == Asked ? ask() : m_soon.start();
    } else if (!PA_CONTEXT_IS_GOOD(state)) {
        lose();
    }
}

void SoundServer::disconnectFromServer()
{
    if (m_context) {
        // Disconnecting changes the state as well, and follow() would then call lose() once more.
        pa_context_set_state_callback(m_context, nullptr, nullptr);
        pa_context_disconnect(m_context); // The streams have it, too.
        pa_context_unref(std::exchange(m_context, nullptr));
    }
}

void SoundServer::lose()
{
    // One that is there and says nothing may still answer.
    const bool isAbsent = m_state == Asked && pa_context_errno(m_context) != PA_ERR_TIMEOUT;
    // Drops the context, so the error had to be read before.
    disconnectFromServer();
    // ask() must not run without a context; m_again makes a new one.
    m_soon.stop();
    m_again.start();
    // Reported once: further failures find the state Absent and stay quiet, and Present is kept.
    if (isAbsent) {
        m_state = Absent;
        emit changed();
    }
}

void SoundServer::ask()
{
    const auto takeStandard = [](pa_context*, const pa_server_info* info, void* self) {
        auto& server = *static_cast<SoundServer*>(self);
        // The first answer of a round starts the list afresh.
        server.m_coming = {};
        // In the order of Kind, microphone first, because add() uses the kind as the index.
        server.m_standard = {info ? info->default_source_name : nullptr, info ? info->default_sink_name : nullptr};
    };
    const auto takeLoudspeaker = [](pa_context*, const pa_sink_info* info, int isEnd, void* self) {
        // After the last one, or on failure, it is called once more without any info.
        if (!isEnd) {
            static_cast<SoundServer*>(self)->add(Loudspeaker, info->name, info->description);
        }
    };
    const auto takeMicrophone = [](pa_context*, const pa_source_info* info, int isEnd, void* self) {
        if (isEnd < 0) { // It has been silent for half a minute.
            static_cast<SoundServer*>(self)->lose();
        } else if (isEnd) {
            static_cast<SoundServer*>(self)->take();
        } else if (info->monitor_of_sink == PA_INVALID_INDEX) { // Else it records what a loudspeaker plays.
            static_cast<SoundServer*>(self)->add(Microphone, info->name, info->description);
        }
    };
    // It answers one after the other.
    finish(pa_context_get_server_info(m_context, takeStandard, this));
    finish(pa_context_get_sink_info_list(m_context, takeLoudspeaker, this));
    // Must stay the last request, as its end makes take() publish the round.
    finish(pa_context_get_source_info_list(m_context, takeMicrophone, this));
}

void SoundServer::add(Kind kind, const char* id, const char* name)
{
    // Relies on the server's own answer having come first, with the names of the standard devices.
    m_coming[kind].push_back({id, name, m_standard[kind] == id});
}

void SoundServer::take()
{
    // The state becomes Present in any case; the lists are compared only if it was so already, and
    // before the old one is overwritten.
    const bool isNew = std::exchange(m_state, Present) != Present || m_coming != m_devices;
    m_devices = m_coming;
    // Both signals come after the devices are stored, so whoever hears them finds the new list.
    emit answered();
    if (isNew) {
        emit changed();
    }
}
