#pragma once

#include "confsdk.h"
#include "transsdk.h"

#include <condition_variable>
#include <gmock/gmock.h>
#include <nlohmann/json.hpp>
#include <optional>

/// Lines of text, written by any thread.
class Record
{
public:
    void add(const std::string& line);
    std::vector<std::string> lines();
    void clear();
    /// The lines, which are then forgotten.
    std::vector<std::string> take();
    /// Waits until the line is there; false after 10 s.
    bool waitFor(const std::string& line);
    /// What follows the beginning in the first line that has it; waits in the same way.
    std::optional<std::string> restOf(const std::string& beginning);

private:
    std::mutex m_mutex;
    std::condition_variable m_changed;
    std::vector<std::string> m_lines;
};

/// Writes down what the application hears: "reply TYPE DATA", "notify TYPE DATA" and "av TYPE DATA".
class Application : public QORCLOUD::ConfSDK::Listener, public QORCLOUD::AVSDK::Listener, public Record
{
public:
    void onCtrlCommand(const std::string& type, const std::string& data) override;
    void onCtrlNotify(const std::string& type, const std::string& data) override;
    void onNotify(std::string group, std::string type, std::string data) override;
};

/// Writes down what it is asked for, such as "login anna secret".
class Engine : public QORCLOUD::AVSDK, public Record
{
public:
    void setNotifier(AVSDK::Listener* listener) override { notifier = listener; }
    int init(const std::string& initPara) override;
    int cleanup() override;
    int login(const std::string& user, const std::string& password) override;
    int logout() override;
    int join(const std::string& number, const std::string& password, const std::string& displayName) override;
    int leave() override;
    int endMeeting() override;
    bool checkIsHost() override;
    int getAttendeeStatusByUserid(QORCLOUD::_st_AttendeeStatus& status, const std::string& userid) override;
    int getAllAttendeeStatus(std::map<std::string, QORCLOUD::_st_AttendeeStatus>& all) override;
    int changeUserName(const std::string& userid, const std::string& name, bool) override;
    int startCloudRecording() override;
    int callH323device(const std::string& name, const std::string& address, const std::string&,
                       const std::string&) override;
    int cancelCallH323device() override;
    int hangupH323device(const std::string& userid, const std::string&) override;
    int muteAudio(const std::string& userid, bool flag) override;
    bool setAllowUnmute(const std::string& userid, bool allow) override;
    int unmuteAudioLocal() override;
    int admitToMeeting(const std::string& userid) override;
    int setLayout(std::vector<QORCLOUD::QorUserLayout>& given, QORCLOUD::QorRECT* rect, int index) override;
    void setCustomUIOption(QORCLOUD::CustomUIType type, bool flag) override;
    QORCLOUD::MeetingUiControlInterface* getMeetingUiControlInterface() override { return uiControl; }
    std::vector<QORCLOUD::DeviceInfo> getMicList() override { return microphones; }

    void report(const std::string& type, const std::string& data) { notifier.load()->onNotify("Group", type, data); }

    std::atomic<AVSDK::Listener*> notifier{nullptr};
    QORCLOUD::MeetingUiControlInterface* uiControl = nullptr;
    std::vector<QORCLOUD::QorUserLayout> tiles; ///< the latest
    int joinResult = 7;
    std::atomic<bool> isHost{false};
    std::map<std::string, QORCLOUD::_st_AttendeeStatus> attendees;
    std::vector<QORCLOUD::DeviceInfo> microphones;
};

/// What AVSDK_Factory gives to whoever asks; may be null.
extern Engine* g_engine;

/// The transport's side of the connection: the frames that were sent. The server answers each call signal at once.
struct Wire : Record
{
    std::atomic<bool> isConnected{true};
    std::atomic<bool> isGuest{false};
    std::atomic<const char*> signalResult{"SUCCESS"};
};
extern Wire* g_wire;

/// Hands a message of the server, or of the transport itself, to whoever is registered with the transport.
void receive(const nlohmann::json& message);
/// The event is the only element of the arguments.
void push(const std::string& eventName, const nlohmann::json& event);
std::size_t registeredProcesses();
