/*
 * Runs a private PulseAudio server whose microphones record its own loudspeaker, and checks that
 * device names, recording and playback come and go with it. PULSE_SERVER is set before the server
 * exists, so the client first finds none, then sees one start, end and start again. The server is
 * another process, so the effects of its coming and going are awaited, not expected at once.
 */
#include "microphone.h"
#include "soundserver.h"
#include "support/program.h"
#include "ui/CustomUI/sounds.h"

#include <gmock/gmock.h>
#include <QSound>
#include <QTemporaryDir>

using testing::ElementsAre;

namespace {

/// A sound server with a loudspeaker, and two microphones that hear what it plays.
class SoundServerTest : public testing::Test
{
protected:
    SoundServerTest() { qputenv("PULSE_SERVER", "unix:" + socket.toLocal8Bit()); }

    void startServer()
    {
        QProcessEnvironment environment = with("XDG_RUNTIME_DIR", folder.path());
        environment.insert("HOME", folder.path());
        server = std::make_unique<Program>(environment);
        const QString microphone =
            "module-remap-source master=speaker.monitor source_properties=device.description=Headset";
        // The sink must be loaded before the sources, which take speaker.monitor as their master.
        // An idle time of -1 keeps the server from quitting when no client is connected.
        server->start("pulseaudio",
                      {"-n", "--daemonize=no", "--exit-idle-time=-1", "-L",
                       "module-native-protocol-unix auth-anonymous=1 socket=" + socket, "-L",
                       "module-null-sink sink_name=speaker sink_properties=device.description=Loudspeaker", "-L",
                       microphone + " source_name=one", "-L", microphone + " source_name=other"});
    }

    static std::vector<std::string> names(MeetingSdkDeviceKind kind)
    {
        std::vector<std::string> found;
        for (const MeetingSdkDeviceInfo& device : Media::real().devices(kind)) {
            found.push_back(device.getDeviceName());
        }
        return found;
    }

    // This has to be declared before socket, whose path is built from it.
    const QTemporaryDir folder;
    const QString socket = folder.filePath("socket");
    std::unique_ptr<Program> server;
};

TEST_F(SoundServerTest, devicesAndSoundsComeBackWithTheServer)
{
    const auto microphones = [] { return names(MeetingSdkDeviceKind_Microphone); };
    EXPECT_THAT(microphones(), ElementsAre("default")) << "of the system itself";

    startServer();
    ASSERT_TRUE(waitFor([&] { return microphones() == std::vector<std::string>{"Headset", "Headset (2)"}; }));
    EXPECT_THAT(names(MeetingSdkDeviceKind_Speaker), ElementsAre("Loudspeaker"));

    Microphone ear(Media::real());
    double loudest = 0;
    QObject::connect(&ear, &Microphone::levelChanged, [&](double level) { loudest = std::max(loudest, level); });
    ASSERT_TRUE(ear.listen("one"));
    const auto rings = [&] {
        QSound* const ring = playerOf(QCoreApplication::applicationDirPath() + "/Sound/Ring.wav");
        // The sound repeats so that a slow recording cannot miss it, and loudest is cleared after
        // the start so that an earlier sound does not count.
        ring->setLoops(QSound::Infinite);
        ring->play();
        loudest = 0;
        const bool isHeard = waitFor([&] { return loudest > 0.1; });
        ring->stop();
        return isHeard;
    };
    EXPECT_TRUE(rings());

    server.reset();
    // The client may notice the loss later than reset() returns, so the test waits for the context
    // to go before it expects a refusal.
    ASSERT_TRUE(waitFor([&] { return !SoundServer::instance().context(); }));
    EXPECT_FALSE(Media::real().record("other", ear));
    startServer();
    ASSERT_TRUE(waitFor([&] { return Media::real().record("other", ear) != nullptr; }));
    EXPECT_TRUE(rings());
}

} // namespace
