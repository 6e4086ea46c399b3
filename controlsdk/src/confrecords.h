#pragma once

#include <nlohmann/json.hpp>
#include <string>

/// Who this client is, as the server said after the sign-in and with the registration of the device.
struct _st_MyUserInfo
{
    std::string my_dial_num;
    std::string user_id;
    std::string serial_number;
    std::string device_name;
    std::string device_type;
    std::string device_id;
    std::string tenant_id;
    bool is_meeting_room_device = false;
    std::string register_user_id;
    std::string register_user_name;
    std::string av_user; ///< the account at the engine's meeting service
    std::string av_pwd;  ///< Base64; for the engine's login alone
};

/// The conference of the call that rings, is being set up or is held. Empty between calls.
struct QorConference
{
    void reset() { *this = {}; }

    std::string dispname;
    std::string passcode;
    std::string dialnum;     ///< at the call server
    std::string ext_dialnum; ///< at the engine's meeting service
    std::string confid;
    std::string zak;
    bool force = false;
    nlohmann::json grpcInfo; ///< where the agent of the platform "JC" connects to

    nlohmann::json signal_json; ///< the call's latest signal, from which answers are made
    std::string callid;         ///< of the call's INVITE, sent or received
    bool is_signal_due = false; ///< the latest signal is this client's, and the server hasn't taken it yet

    /// The engine's id for the local user. While he waits it is -1 for the host, -2 in the waiting room and -3 in the
    /// server's lobby.
    std::string av_userid;
    bool is_waiting_myself_join = true; ///< until the agent is told that he is in the meeting
    bool is_syncing = false;            ///< the server wants the host's reports for its control panel
    nlohmann::json pro_join;            ///< his own join event, in a meeting of the engine's own service
};
