#pragma once

#include "mainqueue.h"

#include <array>

/// Devices, volumes and what happens on entering a meeting. In memory, for the life of the process.
class SdkSettings final : public MeetingSdkSettingService,
                          public MeetingSdkAudioSetting,
                          public MeetingSdkVideoSetting,
                          public MeetingSdkSettingTestAudioHelper,
                          public MeetingSdkSettingTestVideoHelper
{
public:
    explicit SdkSettings(MainQueue& queue);

    /// The settings are offered from now on.
    void open() { m_isOpen = true; }

    void setDevices(MeetingSdkDeviceKind kind, const std::vector<MeetingSdkDeviceInfo>& devices);
    MeetingSdkError selectDevice(MeetingSdkDeviceKind kind, const std::string& deviceID);
    void setTestLevel(MeetingSdkDeviceKind kind, unsigned level);

    // MeetingSdkSettingService. There is nothing general to set.
    MeetingSdkAudioSetting* getAudioSetting() override { return m_isOpen ? this : nullptr; }
    MeetingSdkVideoSetting* getVideoSetting() override { return m_isOpen ? this : nullptr; }
    MeetingSdkGeneralSetting* getGeneralSetting() override { return nullptr; }
    /// The settings window has no links to show or to hide.
    MeetingSdkError configToShowUrlLinksInSetting(int, bool) override { return MeetingSdkError_Success; }

    // MeetingSdkAudioSetting
    void setDelegate(std::shared_ptr<MeetingSdkSettingAudioDeviceDelegate> delegate) override;
    MeetingSdkSettingTestAudioHelper* getSettingSpeakerTestHelper() override { return this; }
    MeetingSdkSettingTestAudioHelper* getSettingMicrophoneTestHelper() override { return this; }
    std::vector<MeetingSdkDeviceInfo> getAudioDeviceList(bool microphones) const override;
    MeetingSdkError setAudioDeviceVolume(MeetingSdkDeviceKind kind, int volume) override;
    int getAudioDeviceVolume(MeetingSdkDeviceKind kind) const override;
    bool isJoinAudoWhenJoinMeetingOn() const override { return m_joinsAudio; }
    MeetingSdkError enableAutoJoinVoip(bool enable) override;
    bool isMuteMicWhenJoinMeetingOn() const override { return m_mutesMicrophone; }
    MeetingSdkError enableMuteMicJoinVoip(bool enable) override;
    bool isAutoAdjustMicOn() const override { return m_adjustsMicrophone; }
    MeetingSdkError enableAutoAdjustMic(bool enable) override;

    // MeetingSdkVideoSetting
    MeetingSdkSettingTestVideoHelper* getSettingVideoTestHelper() override { return this; }
    std::vector<MeetingSdkDeviceInfo> getCameraList() const override;
    bool isMuteMyVideoWhenJoinMeetingOn() const override { return m_mutesVideo; }
    MeetingSdkError disableVideoJoinMeeting(bool disable) override;
    bool isHDVideoOn() const override { return m_filmsHd; }
    MeetingSdkError enableHDVideo(bool enable) override;

    // The test helpers
    using Test = MeetingSdkDeviceTest;
    void setDelegate(std::shared_ptr<MeetingSdkSettingTestAudioDelegate> delegate) override;
    MeetingSdkError startMicRecording(const std::string& id) override { return start(Test::MicRecording, id); }
    MeetingSdkError stopMicRecording() override { return stop(Test::MicRecording); }
    MeetingSdkError playMicRecording() override { return start(Test::MicPlayback); }
    MeetingSdkError stopPlayingMicRecording() override { return stop(Test::MicPlayback); }
    MeetingSdkError startSpeakerTone(const std::string& id) override { return start(Test::SpeakerTone, id); }
    MeetingSdkError stopSpeakerTone() override { return stop(Test::SpeakerTone); }
    void setDelegate(std::shared_ptr<MeetingSdkSettingVideoDelegate> delegate) override;
    MeetingSdkError startPreview(const std::string& id, void* window, const MeetingSdkRect& frame) override
    {
        return start(Test::CameraPreview, id, window, frame);
    }
    MeetingSdkError stopPreview() override { return stop(Test::CameraPreview); }

private:
    struct Devices
    {
        std::vector<MeetingSdkDeviceInfo> list;
        bool isKnown = false;
    };
    std::vector<MeetingSdkDeviceInfo> devices(MeetingSdkDeviceKind kind) const;
    Report statusReport(MeetingSdkDeviceKind kind, MeetingSdkDeviceStatus status) const;
    Report selectionReport(MeetingSdkDeviceKind kind, const std::string& deviceID) const;
    template<class Value>
    MeetingSdkError change(std::atomic<Value>& setting, Value value);
    MeetingSdkError start(Test::Kind kind, std::string deviceID = {}, void* window = nullptr,
                          const MeetingSdkRect& frame = {});
    MeetingSdkError stop(Test::Kind kind);

    MainQueue& m_queue;
    DelegateSlot<MeetingSdkSettingAudioDeviceDelegate> m_audioDelegate;
    DelegateSlot<MeetingSdkSettingVideoDelegate> m_videoDelegate;
    DelegateSlot<MeetingSdkSettingTestAudioDelegate> m_testDelegate;

    std::atomic<bool> m_isOpen = false;
    std::atomic<bool> m_joinsAudio = true;
    std::atomic<bool> m_mutesMicrophone = false;
    std::atomic<bool> m_mutesVideo = false;
    std::atomic<bool> m_adjustsMicrophone = false;
    std::atomic<bool> m_filmsHd = false;
    std::array<std::atomic<int>, 2> m_volumes = {204, 204};

    mutable std::mutex m_mutex; ///< guards the devices
    std::array<Devices, 3> m_devices;
};
