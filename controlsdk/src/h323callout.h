#pragma once

#include "timermanager.h"

#include <deque>
#include <nlohmann/json.hpp>

class QorConfSDKPrivate;

struct H323DeviceInfo
{
    std::string deviceName;
    std::string deviceIp;
    std::string deviceType;
    std::string cmdId; ///< of the server's command, which gets one answer
};

/// Calls the room devices that the server names into the meeting. The engine doesn't say which call a report is about,
/// so they are called one after another.
class H323Callout
{
public:
    explicit H323Callout(QorConfSDKPrivate& core);

    void callH323device(H323DeviceInfo device);
    /// The engine's word on a call, also on one that the user has dialled; a failure is told to the application.
    void onStatus(const std::string& status);
    /// A room device has joined. Returns whether it is news to the server: it came unasked and for the first time.
    bool onDeviceJoin(std::int64_t userid);
    void respond(const std::string& cmdId, const char* retCode, const nlohmann::json& retData);
    /// Forgets every call.
    void reset();

    std::chrono::milliseconds timeout = std::chrono::seconds(30);

private:
    void trueCallH323device();
    void callh323timeoutFunc();
    void fail(const std::string& status);
    void advance();

    QorConfSDKPrivate& m_core;
    std::deque<H323DeviceInfo> device_vector; ///< the first is being called
    timer::Id time_id = timer::NONE;
    /// The first has been given up and answered; the engine's report of the cancelled call mustn't hit the next.
    bool m_isCancelling = false;
    std::int64_t last_h323_userid = 0;
};
