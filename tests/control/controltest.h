#pragma once

#include "doubles.h"
#include "qorconfsdkprivate.h"

constexpr char RUN_ONE_CALL[] = "notify confsdknotify_do_internal_task_must_in_ui_thread ";

extern const nlohmann::json REGISTRATION;

nlohmann::json with(nlohmann::json value, const char* name, const nlohmann::json& member);
nlohmann::json without(nlohmann::json value, const char* name);

/// The library as the SDK manager starts it, over a recording engine and transport.
class Control : public testing::Test
{
protected:
    Control();
    ~Control() override;

    void startEngine();
    /// Registers Anna's device "d1" with the dial number 4711, as after every sign-in.
    void registerDevice();
    /// Starts the engine and registers the device.
    void becomeReady();
    /// Waits until the application has heard everything, also what another thread has taken on to tell.
    void settle();
    /// Waits for the first answer to this command.
    nlohmann::json replyTo(const std::string& type);

    Application application;
    Engine engine;
    Wire wire;
    QORCLOUD::TransSDK trans;
    QorConfSDKPrivate* sdk;
};

/// Anna's calls to and from the conference "c1", whose number is 100 and whose meeting is 9100. The engine knows her
/// as 1 and Ben, with the device "d2", as 2.
class Calls : public Control
{
protected:
    using json = nlohmann::json;
    using Lines = std::vector<std::string>;

    Calls();

    void dial(const json& information = {{"conferenceDialNumber", "100"}});
    /// The server's answer to the latest INVITE.
    void accept(const json& meeting = "9100");
    void refuse(const char* message, const char* answered = "INVITE", const json& reason = {});
    /// A signal of the server's own for the conference.
    void signal(const char* command, json body = json::object());
    void ring(const char* meeting = "9100");
    void connect(const char* userid = "1");
    /// As the engine tells it.
    void endMeeting(const char* reason = "EndMeetingReason_None");
    /// Dials and gets in, where Ben is; nothing of it is remembered.
    void enter(bool asHost = false);
    void joinEvent(const char* deviceId, const char* userid, const char* confId = "c1");

    // Each gives what has happened since it was last asked.
    /// Call signals as "ACK 1" (the engine's id) or "ERROR 603", requests by name, the rest by queue with its payload.
    Lines sent();
    /// The types of notifications, with the code of an exception or the reason of an end. Replies are left out.
    Lines heard();
    /// What the engine was asked for, once the UI thread has done its part.
    Lines asked();
    void forget();

    json lastSignal; ///< the latest that sent() has seen
    std::string callId;
};
