#pragma once

#include <string>

namespace CtrlSDKUtils {

/// Who asks; a few requests name him.
struct Identity
{
    bool isMeetingRoomDevice = false;
    std::string deviceid;
    std::string userid;
};

/// Turns conference commands into REST calls that travel over the websocket.
class WqCmdToJson
{
public:
    /// Whether the command goes to the server. CONF::ROOMCREATE and CONF::LAYOUT have a frame, but clients send none.
    static bool isRequest(const std::string& type);
    /// The frame, whose id is the command's name. Empty when the data lacks a member or has one of another type.
    static std::string build(const std::string& type, const std::string& data, const Identity& identity);

    static std::string quivvlCommonWrapper(const std::string& id, const std::string& url, const std::string& verb,
                                           const std::string& payload);
};

} // namespace CtrlSDKUtils
