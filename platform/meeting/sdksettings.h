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

    // MeetingSdkSettingService. There is no recording on this computer, and nothing general to set.
    MeetingSdkAudioSetting* getAudioSetting() override { return m_isOpen ? this : nullptr; }
    MeetingSdkVideoSetting* getVideoSetting() override { return m_isOpen ? this : nullptr; }
    MeetingSdkGeneralSetting* getGeneralSetting() override { return nullptr; }
    MeetingSdkRecordSetting* getRecordSetting() override { return nullptr; }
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

    // MeetingSdkVideoSetting
    MeetingSdkSettingTestVideoHelper* getSettingVideoTestHelper() override { return this; }
    std::vector<MeetingSdkDeviceInfo> getCameraList() const override;
    bool isMuteMyVideoWhenJoinMeetingOn() const override { return m_mutesVideo; }
    MeetingSdkError disableVideoJoinMeeting(bool disable) override;

    // The test helpers
    /// Nothing starts a test of microphone or speaker, so there is nothing to report.
    void setDelegate(std::shared_ptr<MeetingSdkSettingTestAudioDelegate>) override {}
    void setDelegate(std::shared_ptr<MeetingSdkSettingVideoDelegate> delegate) override;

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

    MainQueue& m_queue;
    DelegateSlot<MeetingSdkSettingAudioDeviceDelegate> m_audioDelegate;
    DelegateSlot<MeetingSdkSettingVideoDelegate> m_videoDelegate;

    std::atomic<bool> m_isOpen = false;
    std::atomic<bool> m_joinsAudio = true;
    std::atomic<bool> m_mutesMicrophone = false;
    std::atomic<bool> m_mutesVideo = false;
    std::array<std::atomic<int>, 2> m_volumes = {204, 204};

    mutable std::mutex m_mutex; ///< guards the devices
    std::array<Devices, 3> m_devices;
};
