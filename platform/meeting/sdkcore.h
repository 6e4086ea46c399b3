/*
 * Puts the services together behind one object that is both the SDK and its window service. Calls
 * are passed on to the queue, window, settings and meeting it holds. The getters for
 * authentication, meeting and settings give null until initSDKWithParams has run and again after
 * stop, while the window service is there from the start. What has to run on the main thread goes
 * through the shared queue, which deliverReports serves.
 */
#pragma once

#include "sdkmeeting.h"
#include "sdksettings.h"
#include "sdkwindow.h"

/// The SDK itself: the services put together.
class SdkCore final : public MeetingSdk, public MeetingSdkWindowService
{
public:
    // The window serves the meeting twice, as its UI controller and as its configuration.
    SdkCore()
        : m_window(m_queue)
        , m_settings(m_queue)
        , m_meeting(m_queue, m_settings, m_window, m_window)
    {
    }

    // MeetingSdk
    MeetingSdkError initSDKWithParams(const MeetingSdkInitParams&) override
    {
        // The parameters aren't used; this flag alone opens the getters below.
        m_isInitialised = true;
        return MeetingSdkError_Success;
    }
    MeetingSdkError setMeetingSdkDomain(const std::string& domain) override
    {
        return m_meeting.session().setDomain(domain);
    }
    MeetingSdkAuthService* getAuthService() override { return m_isInitialised ? &m_meeting.session() : nullptr; }
    MeetingSdkMeetingService* getMeetingService() override { return m_isInitialised ? &m_meeting : nullptr; }
    MeetingSdkSettingService* getSettingService() override { return m_isInitialised ? &m_settings : nullptr; }
    // Not bound to initialisation, so a front end can be set before it.
    MeetingSdkWindowService* getWindowService() override { return this; }

    void runOnMainThread(std::function<void()> function) override
    {
        m_queue.post(std::move(function));
        m_queue.wake();
    }
    int deliverReports(int waitMilliseconds = 0) override { return m_queue.deliver(waitMilliseconds); }

    std::vector<MeetingSdkScreen> getScreens() const override
    {
        const auto frontEnd = m_queue.frontEnd.get();
        return frontEnd ? frontEnd->screens() : std::vector<MeetingSdkScreen>();
    }
    MeetingSdkPoint getMouseLocation() const override
    {
        const auto frontEnd = m_queue.frontEnd.get();
        return frontEnd ? frontEnd->mouseLocation() : MeetingSdkPoint();
    }

    void stop() override
    {
        // The session goes first, as leaving still posts reports; clearing the queue then drops
        // them, and only after that is the room forgotten.
        m_meeting.session().stop();
        m_queue.clear();
        m_meeting.forget();
        m_isInitialised = false;
        // Posted after the clearing, or it would be dropped with the rest.
        runOnMainThread([this] { // where the window sees that it is over
            if (const auto frontEnd = m_queue.frontEnd.get()) {
                frontEnd->endTests();
            }
        });
    }

    // MeetingSdkWindowService
    void setFrontEnd(std::shared_ptr<MeetingSdkFrontEnd> frontEnd) override
    {
        m_queue.frontEnd.set(std::move(frontEnd));
        m_queue.wake();
    }
    MeetingSdkWindowState state() const override
    {
        MeetingSdkWindowState state = m_window.options();
        // One copy of the room serves all the fields taken from it, so they belong to the same
        // moment.
        const MeetingState room = m_meeting.room();
        state.status = room.status;
        state.meetingNumber = m_meeting.meetingNumber();
        state.sharingUser = room.sharing;
        state.speaker = room.speaker;
        state.recording = room.recording;
        state.waitingRoom = room.waiting;
        return state;
    }
    void clicked(MeetingSdkWindowClick button) override { m_window.clicked(button, m_meeting.room().self); }
    MeetingSdkError admit(std::uint32_t userID) override { return m_meeting.admit(userID); }
    void setTalking(bool talking) override { m_meeting.setTalking(talking); }
    void setDevices(MeetingSdkDeviceKind kind, const std::vector<MeetingSdkDeviceInfo>& devices) override
    {
        m_settings.setDevices(kind, devices);
    }
    MeetingSdkError selectDevice(MeetingSdkDeviceKind kind, const std::string& deviceID) override
    {
        return m_settings.selectDevice(kind, deviceID);
    }
    void setTestLevel(MeetingSdkDeviceKind kind, unsigned level) override { m_settings.setTestLevel(kind, level); }

private:
    // Declared first, as the members below are built with it. Destruction runs the other way: the
    // meeting, which keeps references to the other three, goes before them.
    MainQueue m_queue;
    SdkWindow m_window;
    SdkSettings m_settings;
    SdkMeeting m_meeting;
    std::atomic<bool> m_isInitialised = false;
};
