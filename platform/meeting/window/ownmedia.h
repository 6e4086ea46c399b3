#pragma once

#include "camera.h"
#include "meetingsdkwindow.h"
#include "microphone.h"

/// The own microphone and camera in a meeting. The others are told when the microphone hears somebody.
class OwnMedia
{
public:
    OwnMedia(MeetingSdk& sdk, Media& media);

    /// Each is open, as the settings say, while the local user has it on.
    void follow(const std::optional<MeetingSdkUserInfo>& self);

    Microphone microphone;
    Camera camera;

private:
    MeetingSdk& m_sdk;
};
