/*
 * Declares a dialog that works directly on the SDK's settings and keeps no copy of them. It holds
 * the SDK and the style by reference, so both must outlive it.
 */
#pragma once

#include "look.h"
#include "meetingsdkwindow.h"

#include <QCheckBox>
#include <QComboBox>
#include <QDialog>
#include <QSlider>

/// Devices, volumes, and what happens on joining.
class SettingsDialog : public QDialog
{
    Q_OBJECT
public:
    SettingsDialog(MeetingSdk& sdk, const Look::Style& style);

    /// Reads the SDK's state again.
    void refresh();

private:
    // One row of the device grid, kept so that refresh() can fill it again.
    struct Choice
    {
        MeetingSdkDeviceKind kind;
        QComboBox* box;
        QSlider* volume; ///< none for cameras
    };
    void addDevice(class QGridLayout* rows, const char* title, MeetingSdkDeviceKind kind);
    QCheckBox* addOption(class QLayout* layout, const char* title, std::function<void(bool)> change);
    void showDevices(QComboBox& box, const std::vector<MeetingSdkDeviceInfo>& devices) const;
    std::vector<MeetingSdkDeviceInfo> devices(MeetingSdkDeviceKind kind) const;

    // Looked up at each call. The SDK must have its setting service by the time the dialog is
    // constructed, since the constructor already reads from it.
    MeetingSdkAudioSetting& audio() const { return *m_sdk.getSettingService()->getAudioSetting(); }
    MeetingSdkVideoSetting& video() const { return *m_sdk.getSettingService()->getVideoSetting(); }

    MeetingSdk& m_sdk;
    const Look::Style& m_style;
    std::vector<Choice> m_choices;
    // Set by the constructor before its call of refresh(), which uses all three unchecked.
    QCheckBox* m_joinsAudio = nullptr;
    QCheckBox* m_mutesMicrophone = nullptr;
    QCheckBox* m_mutesVideo = nullptr;
};
