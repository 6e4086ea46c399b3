#pragma once

#include "camera.h"
#include "cameraview.h"
#include "meetingsdkwindow.h"
#include "microphone.h"
#include "speaker.h"

#include <chrono>
#include <map>
#include <QPointer>

/// Records a microphone and plays that, sounds a chime, and shows a camera, each for as long as it is wanted.
class DeviceTests : public QObject
{
    Q_OBJECT
public:
    using Test = MeetingSdkDeviceTest;

    DeviceTests(MeetingSdk& sdk, Media& media);
    ~DeviceTests() override;

    MeetingSdkError start(const Test& test);
    void stop(Test::Kind kind);
    /// Everything, and what was recorded is forgotten.
    void end();
    /// Reads the volumes and the options again.
    void refresh();

private:
    void keep(const Sound::Samples& sound);
    MeetingSdkError show(const Test& test);
    void tellLevel(MeetingSdkDeviceKind kind, double level);

    MeetingSdk& m_sdk;
    Microphone m_microphone;
    Speaker m_playback;
    Speaker m_chime;
    Camera m_camera;
    QPointer<CameraView> m_view;
    Sound::Samples m_recording;

    struct Level
    {
        int value = 0;
        std::chrono::steady_clock::time_point time;
    };
    std::map<MeetingSdkDeviceKind, Level> m_told;
};
