#pragma once

#include "conf_state.h"
#include "qorconfsdkprivate.h"

/// One state of the call. An operation returns whether the event is valid in it.
class ConfStateBase
{
public:
    using json = nlohmann::json;
    /// The command of a signal, and the method of its cseq: what it answers, or the command again.
    using ConfStateExpectation = std::pair<std::string, std::string>;

    ConfStateBase(QorConfSDKPrivate& core, ConfStateMachine& machine);
    virtual ~ConfStateBase() = default;

    // A reconnection registers the device anew in any state.
    virtual bool send_register();
    virtual void on_registered() {}

    virtual bool on_invite(const json& invite);
    /// No signal but these and an INVITE reaches the state.
    virtual std::vector<ConfStateExpectation> expectations() const { return {}; }
    virtual bool on_recv_callsignal(const std::string& /*command*/, const json& /*signal*/) { return false; }
    /// No state needs it: a call learns of its conference from the call server.
    virtual bool on_recv_confinfo(const std::string& /*info*/) { return false; }
    virtual bool on_avsdk_join_ok() { return false; }
    virtual bool on_avsdk_call_failed() { return false; }
    virtual bool on_avsdk_call_end() { return false; }
    virtual bool start_conf() { return false; }
    virtual bool leave_conf(bool /*is_leave*/) { return false; }
    virtual bool reject_conf() { return false; }
    virtual bool on_timeout() { return false; }

protected:
    static constexpr char IN_LOBBY[] = "-3";

    /// The server keeps the user until the host has come.
    bool isLobby() const { return conf.ext_dialnum.find("LOBBY") != std::string::npos; }
    void waitInLobby();
    void enterMeeting();
    void tellOfConference(const char* type);
    void ring(const json& invite);
    bool isFromThisConference(const json& invite) const;
    void tellOfInvite(const json& invite);
    /// The engine's meeting is over before its time, which the engine's own report tells the application.
    bool abandon(const std::string& message);
    bool giveUpOnEngine();

    QorConfSDKPrivate& core;
    QorConference& conf;
    ConfStateMachine& machine;
    CallServer& server;
};

/// Before the call server knows this device.
class ConfStateUnregistered : public ConfStateBase
{
public:
    using ConfStateBase::ConfStateBase;
    bool start_conf() override;
};

class ConfStateInit final : public ConfStateUnregistered
{
public:
    using ConfStateUnregistered::ConfStateUnregistered;
    bool send_register() override;
};

class ConfStateWaitRegOK final : public ConfStateUnregistered
{
public:
    using ConfStateUnregistered::ConfStateUnregistered;
    void on_registered() override;
};

class ConfStateIdle final : public ConfStateBase
{
public:
    using ConfStateBase::ConfStateBase;
    bool on_invite(const json& invite) override;
    std::vector<ConfStateExpectation> expectations() const override;
    bool on_recv_callsignal(const std::string& command, const json& signal) override;
    bool start_conf() override;
    bool leave_conf(bool is_leave) override;
};

class ConfStateActive_WaitInviteResult final : public ConfStateBase
{
public:
    using ConfStateBase::ConfStateBase;
    std::vector<ConfStateExpectation> expectations() const override;
    bool on_recv_callsignal(const std::string& command, const json& signal) override;
    bool leave_conf(bool is_leave) override;
    bool on_timeout() override;

private:
    void onAccepted(const json& signal);
    void onRefused(const json& status);
};

/// The wait for the engine, whoever began the call.
class ConfStateWaitAvUserid : public ConfStateBase
{
public:
    using ConfStateBase::ConfStateBase;
    std::vector<ConfStateExpectation> expectations() const override;
    bool on_recv_callsignal(const std::string& command, const json& signal) override;
    bool on_avsdk_call_failed() override { return abandon(name() + "::on_avsdk_call_failed"); }
    bool on_avsdk_call_end() override { return abandon(name() + "::on_avsdk_call_end"); }
    bool leave_conf(bool is_leave) override;
    bool on_timeout() override { return giveUpOnEngine(); }

private:
    virtual std::string name() const = 0;
};

class ConfStateActive_WaitAvUserid final : public ConfStateWaitAvUserid
{
public:
    using ConfStateWaitAvUserid::ConfStateWaitAvUserid;
    bool on_avsdk_join_ok() override;

private:
    std::string name() const override { return "ConfStateActive_WaitAvUserid"; }
};

/// It rings.
class ConfStatePassive_WaitUserConfirm final : public ConfStateBase
{
public:
    using ConfStateBase::ConfStateBase;
    bool on_invite(const json& invite) override;
    std::vector<ConfStateExpectation> expectations() const override;
    bool on_recv_callsignal(const std::string& command, const json& signal) override;
    bool start_conf() override;
    bool reject_conf() override;
    bool leave_conf(bool is_leave) override;
};

class ConfStatePassive_WaitAvUserid final : public ConfStateWaitAvUserid
{
public:
    using ConfStateWaitAvUserid::ConfStateWaitAvUserid;
    bool on_avsdk_join_ok() override;
    bool leave_conf(bool is_leave) override;

private:
    std::string name() const override { return "ConfStatePassive_WaitAvUserid"; }
};

/// The server has been told that the user is there, so it must hear when he goes.
class ConfStateAnswered : public ConfStateBase
{
public:
    using ConfStateBase::ConfStateBase;
    bool on_avsdk_call_end() override;
    bool leave_conf(bool is_leave) override;
};

class ConfStatePassive_WaitAck final : public ConfStateAnswered
{
public:
    using ConfStateAnswered::ConfStateAnswered;
    std::vector<ConfStateExpectation> expectations() const override;
    bool on_recv_callsignal(const std::string& command, const json& signal) override;
    /// The server hears of it after its ACK.
    bool on_avsdk_join_ok() override { return true; }
    bool on_avsdk_call_failed() override { return abandon("ConfStatePassive_WaitAck::on_avsdk_call_failed"); }
    bool on_timeout() override;
};

/// Also while the user waits to be let in.
class ConfStateInMeeting final : public ConfStateAnswered
{
public:
    using ConfStateAnswered::ConfStateAnswered;
    std::vector<ConfStateExpectation> expectations() const override;
    bool on_recv_callsignal(const std::string& command, const json& signal) override;
    bool on_avsdk_join_ok() override;
    bool on_avsdk_call_failed() override { return abandon("ConfStateInMeeting::on_avsdk_call_failed"); }
    bool on_timeout() override { return giveUpOnEngine(); }

private:
    void onEnded(const json& signal);
    void onMoved(const json& signal);
};
