#pragma once

#include "recurrence.h"
#include "state.h"

struct Answer;
struct Request;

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
        std::int64_t mayShareUntil = 0; ///< so long it may take to begin the share that was asked for
        bool hasMicrophone = true;
        bool hasCamera = true;
        std::string name = {}; ///< with the "endpointType", of those that aren't clients
        std::string type = {};

        /// Not a room device or a caller, whom a client brought or reported.
        bool isClient() const { return !userId.empty(); }
    };

    /// A check-in or a roll call.
    struct Poll
    {
        bool isOpen = false;
        std::int64_t start = 0;
        std::int64_t end = 0;                     ///< 0 when it has none
        std::map<std::string, bool> results = {}; ///< by device

        bool runsAt(std::int64_t time) const { return isOpen && (end == 0 || time <= end); }
    };

    /// What is forgotten when the last has left.
    struct Running
    {
        std::string controllerId;                    ///< the device that carries out the service's commands
        std::set<std::string> wantedEquipment;       ///< to be called once there is such a device
        std::map<std::string, std::string> callOuts; ///< equipment that is being called, by "cmdId"
        std::int64_t remindedEnd = 0;
        std::set<std::string> answeredMentions; ///< reminders by which it was extended
        Poll checkIn;
        Poll rollCall;
        nlohmann::json screen; ///< the layout that everybody is to show, or null
    };

    std::string id;
    std::string tenantId;
    std::string number; ///< under which it is called, here and at the meeting service
    std::string ownerId;
    nlohmann::json plan; ///< title, times, participants and options, as the clients write them
    std::vector<Endpoint> endpoints;
    struct Ring
    {
        std::string callId;
        std::int64_t since = 0;
    };
    std::map<std::string, Ring> ringing;             ///< devices that are being called
    std::set<std::string> admitted;                  ///< devices that were accepted or called, and haven't hung up
    std::map<std::string, std::int64_t> formerHosts; ///< users who left as host, and until when that counts
    Running running;
    std::map<std::string, nlohmann::json> visitors; ///< every endpoint that has been in the meeting, by device
    std::int64_t announcedStart = 0;                ///< the start of which its owner was told
    bool isOver = false;

    std::string seriesId() const; ///< empty unless it is an occurrence
    std::int64_t start() const;
    std::int64_t end() const;
    bool isInvited(const std::string& userId) const; ///< its owner is, too
    bool isThere(const std::string& userId) const;   ///< with any device
    bool isFull() const;
    bool isForNow() const; ///< it runs, or was booked for now
    Endpoint* endpoint(const std::string& deviceId);
};

/// What occurrences are made from. Its plan's "startTime" is the time of the day.
struct Series : Conference
{
    std::set<std::string> dropped; ///< occurrences that were deleted or moved away, and don't come back
};

/// A meeting room, which has a number of its own.
struct MeetingRoom
{
    std::string id;
    std::string tenantId;
    std::string number;
    std::string ownerId; ///< empty for rooms that everybody may use
    nlohmann::json settings;
    std::vector<std::string> userIds = {}; ///< who may book it beside its owner

    bool isOpenTo(const std::string& tenant, const std::string& userId) const;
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
    std::map<std::string, Series> series;        ///< their occurrences are among all
    std::map<std::string, Conference> templates; ///< they have neither times nor endpoints
    std::map<std::string, MeetingRoom> rooms;
    std::map<std::string, MeetingPlace> places;

    /// The one that a caller of this number means: the running one, else the next.
    Conference* called(State& state, const std::string& tenantId, const std::string& number);

    /// Those that hold the room at any of these times. What is only planned is in nobody's way now, and what a
    /// conference or series meets already isn't in the way of its change.
    std::vector<Conference*> holding(const std::string& roomId, const std::vector<Span>& times,
                                     const std::string& changedId, bool isForNow = false);
};

/// Plans it, and opens its number at the meeting service.
Conference& planConference(State& state, const std::string& tenantId, const std::string& ownerId, nlohmann::json plan,
                           const std::string& id = {});

/// Plans the series and its occurrences.
Series& planSeries(State& state, const std::string& tenantId, const std::string& ownerId, nlohmann::json plan,
                   const std::string& id = {});

/// The times of the occurrences that the series would make by this plan.
std::vector<Span> comingTimes(State& state, const Series& series, const nlohmann::json& plan);

/// Deletes what this user has booked in the room and not begun.
void clearBookings(State& state, const std::string& roomId, const std::string& userId);

/// Adds or replaces a place, and removes one. Everybody in its tenant is told.
void setPlace(State& state, const MeetingPlace& place);
void removePlace(State& state, const std::string& id);

/// Lets people into the meeting service by this conference's plan. Several conferences may share a number.
void openNumber(State& state, const Conference& conference);

/// As the clients read it.
nlohmann::json conferenceForm(State& state, const Conference& conference);

/// A conference event to everybody whom it concerns.
void tellConference(State& state, const Conference& conference, nlohmann::json event);

/// The conference itself as an event ("confmgr_launched") to them.
void announceConference(State& state, const Conference& conference, const char* event);

/// The text and the link with which people are asked to join; "zh_cn" gives Chinese. A room has no time.
nlohmann::json invitationText(State& state, const std::string& tenantId, const std::string& title,
                              const std::string& time, const std::string& number, const std::string& passcode,
                              const std::string& language);

/// Calls the devices of these users, and these devices.
void ring(State& state, Conference& conference, const nlohmann::json& participants);

/// Sends everybody home, without telling those who aren't there.
void closeConference(State& state, Conference& conference, const std::string& reason);

/// Ends it for all, for this reason.
void endConference(State& state, Conference& conference, const std::string& reason);

// Of the area's other sources
/// The conference that the path names, for those who have to do with it.
Conference* namedConference(State& state, const Request& request);
Answer conferenceNotFound();
/// Where the caller's clock stands, as he said when he signed in; empty when he didn't.
std::string timeZoneOf(const Request& request);
void addPlanningRoutes(Router& router);
void addMeetingRoomRoutes(Router& router);
void addCallRoutes(Router& router, State& state);
