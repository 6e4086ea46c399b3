/*
 * Runs the camera preview, the microphone recording and the speaker tone through the service's
 * test helpers. Each operation fetches its helper from the current settings and passes it to
 * tryOut, which calls and logs. The only state used is the preview's window and frame, guarded by
 * _mutex: they are stored first and read when a preview starts, so a later change has no effect
 * here until the next start.
 */
#include "avengine_meetingsdk_macos.h"
#include "qorlogger.h"
#include "sdkaccess.h"

namespace QORCLOUD {

namespace {

/// Before the sign-in there is no helper, and that is no success.
template<class Helper, class... Parameters, class... Arguments>
int tryOut(const char* what, Helper* helper, MeetingSdkError (Helper::*method)(Parameters...),
           const Arguments&... arguments)
{
    // A null helper is logged like any other result, with -1.
    const int result = helper ? (helper->*method)(arguments...) : -1;
    QOR_DEBUG("{}: {}", what, result);
    return result;
}

// The microphone and speaker helpers share one type, so the compiler won't notice if the two are
// mixed up.
MeetingSdkSettingTestAudioHelper* microphone()
{
    return ask(Sdk::audioSetting(), &MeetingSdkAudioSetting::getSettingMicrophoneTestHelper);
}

MeetingSdkSettingTestAudioHelper* speaker()
{
    return ask(Sdk::audioSetting(), &MeetingSdkAudioSetting::getSettingSpeakerTestHelper);
}

MeetingSdkSettingTestVideoHelper* camera()
{
    return ask(Sdk::videoSetting(), &MeetingSdkVideoSetting::getSettingVideoTestHelper);
}

} // namespace

/// The right and bottom edges belong to the rectangle; one without a size means the whole window.
int AVEngine_MeetingSdk_Macos::SetVideoPreviewParentWnd(void* window, const QorRECT& rect)
{
    // An inverted rectangle counts as one without a size, just like the default one with four
    // zeros.
    const bool isEmpty = rect.right <= rect.left || rect.bottom <= rect.top;
    const auto x = static_cast<double>(rect.left);
    const auto y = static_cast<double>(rect.top);
    // Window and frame change under one lock, so a preview can't start with the new window and the
    // old frame.
    const std::lock_guard lock(_mutex);
    _preview_window = window;
    // Cleared first, so that an empty rectangle doesn't leave the previous frame in force.
    _preview_frame = {};
    if (!isEmpty) {
        // Since the edges are included, left 10 and right 109 give a width of 100. Calculating in
        // double keeps the added 1 from overflowing a long.
        _preview_frame = {x, y, static_cast<double>(rect.right) - x + 1, static_cast<double>(rect.bottom) - y + 1};
    }
    return 0;
}

int AVEngine_MeetingSdk_Macos::StartSettingVideoPreview(const std::string& cameraId)
{
    // Both values are copied and the lock is released before the service is called, so the mutex
    // isn't held while the preview starts.
    std::unique_lock lock(_mutex);
    void* const window = _preview_window;
    const MeetingSdkRect frame = _preview_frame;
    lock.unlock();
    return tryOut("StartSettingVideoPreview", camera(), &MeetingSdkSettingTestVideoHelper::startPreview, cameraId,
                  window, frame);
}

int AVEngine_MeetingSdk_Macos::StopSettingVideoPreview()
{
    // The stored window and frame remain, and the next start uses them again.
    return tryOut("StopSettingVideoPreview", camera(), &MeetingSdkSettingTestVideoHelper::stopPreview);
}

int AVEngine_MeetingSdk_Macos::TestMicStartRecording(const std::string& micId)
{
    return tryOut("TestMicStartRecording", microphone(), &MeetingSdkSettingTestAudioHelper::startMicRecording, micId);
}

int AVEngine_MeetingSdk_Macos::TestMicStopTesting()
{
    return tryOut("TestMicStopTesting", microphone(), &MeetingSdkSettingTestAudioHelper::stopMicRecording);
}

int AVEngine_MeetingSdk_Macos::TestMicPlayRecording()
{
    // Playback uses the same helper that made the recording.
    return tryOut("TestMicPlayRecording", microphone(), &MeetingSdkSettingTestAudioHelper::playMicRecording);
}

int AVEngine_MeetingSdk_Macos::TestMicStopPlayingRecording()
{
    // Ends playback only; the recording has its own stop in TestMicStopTesting.
    return tryOut("TestMicStopPlayingRecording", microphone(),
                  &MeetingSdkSettingTestAudioHelper::stopPlayingMicRecording);
}

int AVEngine_MeetingSdk_Macos::TestSpeakerStartPlaying(const std::string& speakerId)
{
    return tryOut("TestSpeakerStartPlaying", speaker(), &MeetingSdkSettingTestAudioHelper::startSpeakerTone, speakerId);
}

int AVEngine_MeetingSdk_Macos::TestSpeakerStopPlaying()
{
    return tryOut("TestSpeakerStopPlaying", speaker(), &MeetingSdkSettingTestAudioHelper::stopSpeakerTone);
}

} // namespace QORCLOUD
