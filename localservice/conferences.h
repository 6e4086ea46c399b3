#pragma once

#include "state.h"

/// A conference that somebody planned or started.
struct Conference
{
    /// A device that takes part.
    struct Endpoint
    {
        std::string deviceId;
        std::string userId;
        std::string meetingId;   ///< who it is in the meeting service
        bool isOperator = false; ///< may lead the conference beside its owner
        bool isHandUp = false;
    };

    std::string id;
    std::string tenantId;
    std::string number; ///< under which it is called, here and at the meeting service
    std::string ownerId;
    nlohmann::json plan; ///< title, times, participants and options, as the clients write them
    std::vector<Endpoint> endpoints;
    std::set<std::string> ringing; ///< devices that are being called
    bool isOver = false;

    std::int64_t start() const;
    std::int64_t end() const;
    bool isInvited(const std::string& userId) const; ///< its owner is, too
    bool isThere(const std::string& userId) const;   ///< with any device
    Endpoint* endpoint(const std::string& deviceId);
};

/// A meeting room, which has a number of its own.
struct MeetingRoom
{
    std::string id;
    std::string tenantId;
    std::string number;
    std::string ownerId; ///< empty for rooms that everybody may use
    nlohmann::json settings;
};

/// A room with walls, and with equipment.
struct MeetingPlace
{
    std::string id;
    std::string tenantId;
    std::string title;
    std::string description;
    std::string departmentId;
    std::vector<std::string> deviceIds;
};

struct Conferences
{
    std::map<std::string, Conference> all;
    std::map<std::string, Conference> templates; ///< they have neither times nor endpoints
    std::map<std::string, MeetingRoom> rooms;
    std::map<std::string, MeetingPlace> places;

    /// The one that a caller of this number means: the running one, else the next.
    Conference* called(State& state, const std::string& tenantId, const std::string& number);
};

/// Plans it, and opens its number at the meeting service.
Conference& planConference(State& state, const std::string& tenantId, const std::string& ownerId, nlohmann::json plan,
                           const std::string& id = {});

/// Lets people into the meeting service by this conference's plan. Several conferences may share a number.
void openNumber(State& state, const Conference& conference);

/// As the clients read it.
nlohmann::json conferenceForm(State& state, const Conference& conference);

/// A conference event to everybody whom it concerns.
void tellConference(State& state, const Conference& conference, nlohmann::json event);

/// The conference itself as an event ("confmgr_launched") to them.
void announceConference(State& state, const Conference& conference, const char* event);

/// The text and the link with which people are asked to join; "zh_cn" gives Chinese.
nlohmann::json invitationText(State& state, const std::string& tenantId, const std::string& title,
                              const std::string& number, const std::string& passcode, const std::string& language);

/// Calls the devices of these users, and these devices.
void ring(State& state, Conference& conference, const nlohmann::json& participants);

/// Ends it for all, for this reason.
void endConference(State& state, Conference& conference, const std::string& reason);

// Of the area's other sources
void addMeetingRoomRoutes(Router& router);
void addCallRoutes(Router& router, State& state);
