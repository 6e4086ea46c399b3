/*
 * Plays a participant of a meeting over two connections to the service. The inherited one logs in
 * and carries the signalling; the second, authorised by a token taken from the service's own
 * state, carries the meeting. enter() needs both in turn: it dials on the first, sits down on the
 * second, and acknowledges on the first with the id that the second was given.
 */
#pragma once

#include "localservice.h"
#include "meetings.h"
#include "state.h"
#include "support/plainclient.h"

#include <gtest/gtest.h>

/// Somebody with both connections of a client.
struct Member : PlainClient
{
    using json = nlohmann::json;

    Member(LocalService& service, const std::string& name)
        : PlainClient(service)
        , meeting(service)
    {
        login(name + "@harbour.test");
        device = event("device_register")["deviceId"];
        std::string key;
        // Comes after login(), which sets the userId that the host token is made for.
        service.run([&](State& state) {
            key = meetingToken(state);
            zak = meetingHostToken(state, userId);
        });
        meeting.call("meeting.auth", {{{"token", key}}});
    }

    void queue(const char* name, const json& payload) { call("quivvel", {{{"type", name}, {"payload", payload}}}); }

    void signal(const char* command, const std::string& number, const json& body = json::object())
    {
        queue("MQ_CALLMASTER", {{"startLine", {{"command", command}}},
                                {"signalHeader", {{"to", {{"dialNumber", number}}}, {"callId", "c"}}},
                                {"signalBody", body}});
    }

    /// "ACCEPTED", or why not.
    std::string dial(const std::string& number)
    {
        signal("INVITE", number);
        const json line = event("callmaster_event")["startLine"];
        return line.contains("statusCode") ? line["statusCode"]["message"] : line["command"];
    }

    json sitDown(const std::string& number)
    {
        // New for each join, so that enter() can tell the state that answers this one.
        seat = randomHex(16);
        return meeting.call("meeting.join", {{{"number", std::stoll(number)},
                                              {"seat", seat},
                                              {"zak", zak},
                                              {"participantId", "tarvex"},
                                              {"microphone", "on"}}});
    }

    void enter(const std::string& number)
    {
        ASSERT_EQ(dial(number), "ACCEPTED");
        sitDown(number);
        json state;
        // States of another seat are passed over. The null value at the start has no seat, so at
        // least one state is read.
        while (state["seat"] != seat) {
            state = meeting.event("state");
        }
        id = state["self"];
        signal("ACK", number, {{"externalGuid", std::to_string(id)}});
    }

    void control(const char* action, std::uint32_t user = 0)
    {
        EXPECT_EQ(meeting.call("meeting.control", {{{"action", action}, {"user", user}}})["type"], "SUCCESS");
    }

    PlainClient meeting;
    std::string device;
    std::string zak;
    std::string seat;
    std::uint32_t id = 0;
};
