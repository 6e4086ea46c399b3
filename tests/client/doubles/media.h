/*
 * Lets a test play the devices of a meeting: it fills the public lists and flags, the client reads
 * and changes them through the overridden calls, and the test looks at the fields and the log
 * afterwards. Selections and device tests are logged and return answer; volumes and switches are
 * stored and their setters return 0. One engine is current at a time, the last one constructed.
 */
#pragma once

#include "avsdk.h"

#include <QStringList>

/// A meeting engine with devices, which notes what it is asked to do. The client finds it in place of the real one.
class Media : public QORCLOUD::AVSDK
{
public:
    using Devices = std::vector<QORCLOUD::DeviceInfo>;

    // The client is told at once and may ask for devices straight away; the members below are
    // already initialised when this body runs.
    Media() { use(this); }
    // Runs before the members are destroyed, so the service is null by the time the lists go.
    ~Media() override { use(nullptr); }

    Devices getMicList() override { return microphones; }
    Devices getSpeakerList() override { return speakers; }
    Devices getCameraList() override { return cameras; }
    int selectMic(std::string& id, std::string&) override { return select(microphones, id); }
    int selectSpeaker(std::string& id, std::string&) override { return select(speakers, id); }
    int selectCamera(std::string& id) override { return select(cameras, id); }

    // The comma stores the value first and then returns 0. Fractions are cut off, so 70.9 becomes
    // 70.
    int setMicVol(float& volume) override { return micVolume = int(volume), 0; }
    int getMicVol(float& volume) override { return volume = float(micVolume), 0; }
    int setSpeakerVol(float& volume) override { return speakerVolume = int(volume), 0; }
    int getSpeakerVol(float& volume) override { return volume = float(speakerVolume), 0; }

    int SetVideoPreviewParentWnd(void*, QORCLOUD::QorRECT) override { return 0; }
    int StartSettingVideoPreview(const std::string& id) override { return note("film " + id); }
    int StopSettingVideoPreview() override { return note("film nothing"); }
    int TestMicStartRecording(const std::string& id) override { return note("listen to " + id); }
    int TestMicStopTesting() override { return note("listen to nothing"); }
    int TestMicPlayRecording() override { return note("play recording"); }
    int TestMicStopPlayingRecording() override { return note("play nothing"); }
    int TestSpeakerStartPlaying(const std::string& id) override { return note("sound on " + id); }
    int TestSpeakerStopPlaying() override { return note("sound on nothing"); }

    bool isMuteAudioOnEntry() override { return mutesAudio; }
    int muteAudioOnEntry(bool mute) override { return mutesAudio = mute, 0; }
    bool isMuteVideoOnEntry() override { return mutesVideo; }
    int muteVideoOnEntry(bool mute) override { return mutesVideo = mute, 0; }
    int enableAutoAdjustMic(bool enable) override { return adjustsMic = enable, 0; }
    int enableHDVideo(bool enable) override { return filmsHd = enable, 0; }

    Devices microphones{{"mic-1", "Built-in Microphone", true}, {"mic-2", "Headset Müller", false}};
    Devices speakers{{"out-1", "Built-in Speakers", true}};
    Devices cameras{{"cam-1", "Integrated Camera", true}, {"cam-2", "USB Camera", false}};
    int micVolume = 70;
    int speakerVolume = 45;
    bool mutesAudio = true;
    bool mutesVideo = false;
    bool adjustsMic = false;
    bool filmsHd = false;
    int answer = 0; ///< To selections and tests.
    QStringList log;

private:
    static void use(Media* engine);

    int note(const std::string& what)
    {
        log.append(QString::fromStdString(what));
        return answer;
    }

    int select(Devices& devices, const std::string& id)
    {
        // A failing answer leaves the selection as it was but is logged all the same. On success
        // the device with this id is selected and the others are not, so an unknown id leaves
        // none.
        if (note("use " + id) == 0) {
            for (auto& device : devices) {
                device.selected = device.id == id;
            }
        }
        return answer;
    }
};
