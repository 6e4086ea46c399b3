/*
 * Declares the meeting service, which is also its own controller for actions, sharing, recording,
 * room devices, the waiting room, webinars and breakout rooms: the getters hand out the same
 * object under different interfaces. The UI controller and the configuration are given from
 * outside. Requests go out through the session, and what it tells comes back through
 * SessionListener, which is inherited privately so that users of the class can't call those
 * methods. Successive rooms are compared to find what to report, and each kind of delegate has its
 * own slot.
 */
#pragma once

#include "sdksession.h"
#include "sdksettings.h"

/// The meeting as the main thread knows it, and what can be done in it.
class SdkMeeting final : public MeetingSdkMeetingService,
                         public MeetingSdkMeetingActionController,
                         public MeetingSdkASController,
                         public MeetingSdkMeetingRecordController,
                         public MeetingSdkH323Helper,
                         public MeetingSdkWaitingRoomController,
                         public MeetingSdkWebinarController,
                         public MeetingSdkBreakoutRoomsController,
                         private SessionListener
{
public:
    // All four references are kept and must outlive this object.
    SdkMeeting(MainQueue& queue, SdkSettings& settings, MeetingSdkMeetingUIController& uiController,
               MeetingSdkMeetingConfiguration& configuration);

    // Also the authentication service that SdkCore hands out.
    SdkSession& session() { return m_session; }
    // Takes m_mutex, so it must not be called with the lock held.
    MeetingState room() const;
    // Empties the room without a report; the meeting number stays.
    void forget();
    // Read without the lock and not tied to the room: it changes as soon as a join begins, when no
    // state of that meeting has come yet.
    std::int64_t meetingNumber() const { return m_number; }
    MeetingSdkError admit(std::uint32_t userID);
    void setTalking(bool talking);

    // MeetingSdkMeetingService. There are no telephones here and nothing to stream.
    void setDelegate(std::shared_ptr<MeetingSdkMeetingServiceDelegate> delegate) override;
    MeetingSdkError joinMeeting(const MeetingSdkJoinMeetingElements& elements) override;
    MeetingSdkError leaveMeetingWithCmd(MeetingSdkLeaveMeetingCmd cmd) override;
    // No ownership passes with these pointers; they are good for as long as this object is.
    MeetingSdkMeetingActionController* getMeetingActionController() override { return this; }
    MeetingSdkMeetingUIController* getMeetingUIController() override { return &m_uiController; }
    MeetingSdkMeetingConfiguration* getMeetingConfiguration() override { return &m_configuration; }
    MeetingSdkASController* getASController() override { return this; }
    MeetingSdkMeetingRecordController* getRecordController() override { return this; }
    MeetingSdkH323Helper* getH323Helper() override { return this; }
    MeetingSdkPhoneHelper* getPhoneHelper() override { return nullptr; }
    MeetingSdkWaitingRoomController* getWaitingRoomController() override { return this; }
    MeetingSdkWebinarController* getWebinarController() override { return this; }
    MeetingSdkBreakoutRoomsController* getBreakoutRoomsController() override { return this; }
    MeetingSdkLiveStreamHelper* getLiveStreamHelper() override { return nullptr; }

    // MeetingSdkMeetingActionController
    void setDelegate(std::shared_ptr<MeetingSdkMeetingActionControllerDelegate> delegate) override;
    // Empty until a state with the local user in it has come, and again after the end.
    std::optional<MeetingSdkUserInfo> getMyself() const override;
    std::optional<MeetingSdkUserInfo> getUserByUserID(std::uint32_t userID) const override;
    std::vector<std::uint32_t> getParticipantsList() const override;
    // onScreen has no effect. In commands for one person, userID 0 means the local user.
    MeetingSdkError actionMeetingWithCmd(MeetingSdkActionMeetingCmd cmd, std::uint32_t userID, bool onScreen) override;
    MeetingSdkError makeHost(std::uint32_t userID) override;
    MeetingSdkError assignCoHost(std::uint32_t userID) override;
    MeetingSdkError revokeCoHost(std::uint32_t userID) override;
    MeetingSdkError changeUserName(std::uint32_t userID, const std::string& newName) override;
    MeetingSdkError expelUser(std::uint32_t userID) override;
    // Concerns nobody in particular, hence user 0; control still asks for the role of host or
    // co-host.
    MeetingSdkError lockMeeting(bool lock) override { return control(lock ? "lock" : "unlock", 0); }
    bool isMeetingLocked() const override { return room().locked; }

    // The other controllers
    void setDelegate(std::shared_ptr<MeetingSdkASControllerDelegate> delegate) override;
    MeetingSdkError startShare() override;
    MeetingSdkError stopShare() override;
    void setDelegate(std::shared_ptr<MeetingSdkMeetingRecordDelegate> delegate) override;
    void setDelegate(std::shared_ptr<MeetingSdkH323HelperDelegate> delegate) override;
    MeetingSdkError calloutH323Device(const H323DeviceInfo& device) override;
    // Ends the latest call if several are running.
    MeetingSdkError cancelCallout() override { return m_session.cancelCall(); }
    void setDelegate(std::shared_ptr<MeetingSdkWaitingRoomDelegate> delegate) override;
    void setDelegate(std::shared_ptr<MeetingSdkWebinarControllerDelegate> delegate) override;
    MeetingSdkError leaveBreakoutRoom() override;

private:
    using Reports = std::vector<Report>;

    // The session posts these to the queue and doesn't call them under its own lock, so they may
    // call the session back, as onRegistrationNeeded does.
    void onAuthenticated() override;
    void onStatus(MeetingSdkMeetingStatus status, MeetingSdkMeetingError error, EndMeetingReason reason) override;
    // Gets the whole room each time, not just what has changed.
    void onRoom(const MeetingState& room) override;
    void onAsked(const std::string& what) override;
    void onShareRefused() override;
    void onCallout(MeetingSdkH323CalloutStatus status) override;
    void onRegistrationNeeded() override;

    // What is to be told when one room follows another.
    void compareStatus(const MeetingState& old, const MeetingState& now, Reports& reports) const;
    // Like the others here, it only gathers reports and doesn't touch m_room, which already holds
    // the new state by then.
    void comparePresence(const MeetingState& old, const MeetingState& now, Reports& reports) const;
    void compareRoles(const MeetingState& old, const MeetingState& now, Reports& reports) const;
    void compareMedia(const MeetingState& old, const MeetingState& now, Reports& reports) const;
    void compareSharing(const MeetingState& old, const MeetingState& now, Reports& reports) const;
    void compareWaitingRoom(const MeetingState& old, const MeetingState& now, Reports& reports) const;

    /// Something that only a host or co-host may do to somebody.
    MeetingSdkError control(const char* action, std::uint32_t userID, const std::string& name = {});

    MainQueue& m_queue;
    SdkSettings& m_settings;
    MeetingSdkMeetingUIController& m_uiController;
    MeetingSdkMeetingConfiguration& m_configuration;

    // Filled by the setDelegate overload of the same type.
    DelegateSlot<MeetingSdkMeetingServiceDelegate> m_statusDelegate;
    DelegateSlot<MeetingSdkMeetingActionControllerDelegate> m_actionDelegate;
    DelegateSlot<MeetingSdkASControllerDelegate> m_shareDelegate;
    DelegateSlot<MeetingSdkMeetingRecordDelegate> m_recordDelegate;
    DelegateSlot<MeetingSdkH323HelperDelegate> m_h323Delegate;
    DelegateSlot<MeetingSdkWaitingRoomDelegate> m_waitingRoomDelegate;
    DelegateSlot<MeetingSdkWebinarControllerDelegate> m_webinarDelegate;

    mutable std::mutex m_mutex; ///< guards the room
    // Replaced whole by onRoom; between two states onStatus changes its status alone, or empties
    // it when the meeting is over.
    MeetingState m_room;
    // Put back by joinMeeting if the session refuses the join.
    std::atomic<std::int64_t> m_number = 0;

    SdkSession m_session; ///< last, so that its thread ends first
};
