#pragma once

#include "calls.h"
#include "conferences.h"
#include "localservice.h"

#include <QString>

/// A conference in Harbour Studio that has begun a minute ago and lasts an hour, with a number of its own and nobody
/// invited but its owner; the changes replace members of that plan. Gives its number.
inline QString planNow(LocalService& service, const std::string& id, const std::string& ownerId,
                       const nlohmann::json& changes = nlohmann::json::object())
{
    std::string number;
    service.run([&](State& state) {
        nlohmann::json plan{{"title", "About " + id},
                            {"startTime", state.tick() - 60'000},
                            {"duration", 3'600'000},
                            {"participantLimit", 100},
                            {"usePmi", false},
                            {"enableNotification", {0, 0}},
                            {"participants", nlohmann::json::array({{{"type", "USER"}, {"userId", ownerId}}})}};
        plan.update(changes);
        Conference& conference = planConference(state, "t-harbour", ownerId, plan, id);
        conference.announcedStart = conference.start(); // Its owner isn't asked to enter.
        number = conference.number;
    });
    return QString::fromStdString(number);
}

/// As if somebody in the conference had invited him.
inline void ringUser(LocalService& service, const std::string& conferenceId, const std::string& userId)
{
    service.run([&](State& state) {
        Conference& conference = state.part<Conferences>().all.at(conferenceId);
        const nlohmann::json invitee{{"type", "USER"}, {"userId", userId}};
        if (!conference.isInvited(userId)) {
            conference.plan["participants"].push_back(invitee);
        }
        ring(state, conference, nlohmann::json::array({invitee}));
    });
}

inline void refuseCall(LocalService& service, const std::string& conferenceId, const std::string& userId)
{
    service.run([&](State& state) {
        const Conference& conference = state.part<Conferences>().all.at(conferenceId);
        tellOfRefusal(state, conference, state.describe(state.people.at(userId)));
    });
}

inline bool isInConference(LocalService& service, const std::string& conferenceId, const std::string& userId)
{
    bool isThere = false;
    service.run([&](State& state) { isThere = state.part<Conferences>().all.at(conferenceId).isThere(userId); });
    return isThere;
}

/// Harbour Studio meets in the meeting service's window instead of the client's own, from the next sign-in on.
inline void useStandardWindow(LocalService& service)
{
    service.run([](State& state) { state.tenants.at("t-harbour").settings["conference.confUIMode"] = "Standard"; });
}
