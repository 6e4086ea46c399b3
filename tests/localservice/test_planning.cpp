/*
 * Checks how conferences are booked, repeated, moved, replaced and ended, and how the rooms they
 * take are shared out. Most tests book as Ben through ask and plan and then look at the result as
 * Emma, whom plan invites, either in her list of coming conferences or in the events that reach
 * her. Where no request would do, such as reading the service's clock or putting somebody into a
 * conference, the tests reach into the state with service.run. The recurrence test stands apart:
 * it calls the date calculation directly and needs no service.
 */
#include "conferences.h"
#include "localservice.h"
#include "support/plainclient.h"

#include <gtest/gtest.h>

using nlohmann::json;

namespace {

// Times are in milliseconds. The 64-bit type matters for sums such as 60 * DAY, which is
// 5,184,000,000 and too large for 32 bits.
constexpr std::int64_t HOUR = 60 * 60 * 1000;
constexpr std::int64_t DAY = 24 * HOUR;

class Planning : public testing::Test
{
protected:
    Planning()
    {
        ben.login("ben@harbour.test");
        emma.login("emma@harbour.test");
        // A day may last 23 or 25 hours when the clocks change, so a day and a half is added and
        // then cut back to midnight. On a 25-hour day, 24 hours after midnight is 23:00 of the
        // same day, which would give today again; 36 hours give 11:00 tomorrow.
        service.run([&](State& state) { tomorrow = localMidnight(localMidnight(state.tick()) + DAY + 12 * HOUR); });
    }

    static json ask(PlainClient& client, const std::string& verb, const std::string& path, const json& body = nullptr)
    {
        return client.rest(verb, "/api/quivvel/confmgr/2.0" + path, body);
    }

    // A one-hour booking for tomorrow at ten, counted from midnight, with Emma invited. The given
    // fields replace those of the same name as a whole, so a new participants list drops Emma
    // unless it names her too.
    json plan(const json& more = json::object()) const
    {
        json plan = {{"title", "Retro"}, {"startTime", tomorrow + 10 * HOUR},
                     {"duration", HOUR}, {"roomId", "r-lighthouse"},
                     {"usePmi", false},  {"participants", {{{"userId", "u-emma"}}}}};
        plan.update(more);
        return plan;
    }

    /// A series on four days.
    std::string planDaily()
    {
        // For a series, startTime is the time since midnight and not a date. The recurrence ends
        // twelve hours into the fourth day, after that day's start at ten, so the days are
        // tomorrow and the three that follow.
        return ask(ben, "post", "/conference",
                   plan({{"type", "1"},
                         {"cron", "0 0 0 * * ?"},
                         {"startTime", 10 * HOUR},
                         {"recurrenceStartTime", tomorrow},
                         {"recurrenceEndTime", tomorrow + 3 * DAY + 12 * HOUR}}))["data"];
    }

    // Reads the service's clock at each call, so two calls may differ slightly. Multiplying before
    // dividing keeps whole milliseconds: 30 gives 1,800,000, and a negative number gives a time in
    // the past.
    std::int64_t inMinutes(int minutes)
    {
        std::int64_t now = 0;
        service.run([&](State& state) { now = state.tick(); });
        return now + minutes * HOUR / 60;
    }

    /// Somebody is there.
    void join(const std::string& id)
    {
        // Written straight into the state, without a request to join. The id must be that of a
        // known conference, since at throws otherwise, and there must be a session to borrow a
        // device id from, which the sign-ins in the constructor provide.
        service.run([&](State& state) {
            state.part<Conferences>().all.at(id).endpoints.push_back(
                {state.sessions.begin()->second.deviceId, "u-emma", "1"});
        });
    }

    // Asks the service anew each time, so an index refers to the list as it is now; tests that
    // need lasting ids keep a copy.
    json emmasList() { return ask(emma, "get", "/conference/search?future=true")["data"]["list"]; }

    LocalService service;
    PlainClient ben{service};
    PlainClient emma{service};
    std::int64_t tomorrow = 0;
};

} // namespace

TEST(Recurrence, patternsGiveTheirDaysAtTheTimeThatTheClockShows)
{
    const char* zone = "Europe/Berlin";
    constexpr std::int64_t FIRST_OF_MARCH = 1740783600000; // 2025; the clocks change on the 30th
    // The sixty days run to the end of April. April has no 31st, so the first pattern gives one
    // day. Day 1 is Sunday: 3#2 is the second Tuesday, 1L the last Sunday, and 2#1,7#1 the first
    // Monday and the first Saturday, which come out by date and not in the order written. A
    // pattern that can't be read gives no days.
    const std::pair<const char*, std::vector<std::string>> cases[] = {
        {"0 0 0 31 * ?", {"20250331"}},
        {"0 0 0 ? * 3#2", {"20250311", "20250408"}},
        {"0 0 0 ? * 1L", {"20250330", "20250427"}},
        {"0 0 0 ? * 2#1,7#1", {"20250301", "20250303", "20250405", "20250407"}},
        {"rubbish", {}},
    };
    for (const auto& [cron, expected] : cases) {
        std::vector<std::string> days;
        for (const Span& time :
             occurrenceTimes({cron, FIRST_OF_MARCH, FIRST_OF_MARCH + 60 * DAY, 9 * HOUR, HOUR, zone})) {
            days.push_back(localDay(time.start, zone));
            // Nine o'clock in Berlin is 08:00 UTC in winter and 07:00 from March 30th on, so the
            // remainder changes while the local time stays. Days written as year, month and day
            // compare as text in the order of the calendar.
            EXPECT_EQ(time.start % DAY, days.back() < "20250330" ? 8 * HOUR : 7 * HOUR) << days.back();
        }
        EXPECT_EQ(days, expected) << cron;
    }
}

TEST_F(Planning, theInvitationTellsWhenItIs)
{
    const std::string id = ask(ben, "post", "/conference", plan())["data"];
    const std::string text = ask(ben, "get", "/conference/" + id + "/sharedlink?l=en")["data"]["content"];
    EXPECT_NE(text.find("Time: " + localTime(tomorrow + 10 * HOUR)), std::string::npos) << text;
    EXPECT_EQ(localTime(1740783600000, "Europe/Berlin"), "2025-03-01 00:00 (GMT+01:00)");
}

TEST_F(Planning, aSeriesHasOccurrencesThatAreMovedAndDeletedAloneOrTogether)
{
    const std::string series = planDaily();
    EXPECT_EQ(emma.event("confmgr_scheduled_success")["parentId"], series);
    // This copy is kept for the whole test, so that path(0) and path(1) still name the first two
    // dates after one is moved and the other deleted.
    const json list = emmasList();
    ASSERT_EQ(list.size(), 4U);
    const auto path = [&](int day) { return "/conference/" + list[day]["confId"].get<std::string>(); };
    EXPECT_EQ(ask(emma, "post", "/conference", plan({{"startTime", list[3]["startTime"]}}))["type"],
              "CONFERENCE_ROOM_CONFLICT");

    // One date is moved and one deleted before the series is renamed. The moved date keeps the
    // title Retro, the deleted one doesn't come back, and the two left become Review.
    ask(ben, "put", path(0), {{"startTime", tomorrow + 15 * HOUR}});
    ask(ben, "delete", path(1));
    ask(ben, "put", "/conference/" + series, {{"title", "Review"}});
    json titles;
    for (const json& conference : emmasList()) {
        titles.push_back(conference["title"]);
    }
    EXPECT_EQ(titles, json({"Retro", "Review", "Review"}));

    EXPECT_EQ(ask(emma, "put", "/conference/" + series + "/control/terminate")["type"], "OPERATION_NOT_PERMIT");
    // Ending the series ends the dates that still follow it; the one that was moved to 15:00 is
    // left as the only entry.
    ask(ben, "put", "/conference/" + series + "/control/terminate");
    EXPECT_EQ(emma.event("confmgr_terminated_success")["status"], "2");
    ASSERT_EQ(emmasList().size(), 1U);
    EXPECT_EQ(emmasList()[0]["startTime"], tomorrow + 15 * HOUR);
}

TEST_F(Planning, aSeriesTellsThoseWhoAreInvitedToALaterDateAlone)
{
    PlainClient chen(service);
    chen.login("chen@harbour.test");
    const std::string series = "/conference/" + planDaily();
    // Invites Chen to the third date alone and waits until he hears of it. The id is looked up in
    // each call, so the test doesn't rely on its staying the same after the series was changed.
    const auto inviteToThird = [&] {
        const std::string third = emmasList()[2]["confId"];
        ask(ben, "put", "/conference/" + third, {{"participants", {{{"userId", "u-chen"}}, {{"userId", "u-emma"}}}}});
        EXPECT_EQ(chen.event("confmgr_scheduled_success")["confId"], third);
        return third;
    };
    std::string third = inviteToThird();
    // Chen is not among the people of the series, so changing the series takes his date away from
    // him; he is then invited again to see that deleting the series tells him too.
    ask(ben, "put", series, {{"title", "Review"}});
    EXPECT_EQ(chen.event("confmgr_deleted_success")["confId"], third);
    third = inviteToThird();
    ask(ben, "delete", series);
    EXPECT_EQ(chen.event("confmgr_deleted_success")["confId"], third);
}

TEST_F(Planning, aSeriesFindsItsRoomFreeBesideItsOwnDateThatWasMovedALittle)
{
    const std::string series = planDaily();
    const json list = emmasList();
    const auto later = [&](int day, std::int64_t time) {
        return json{{"startTime", list[day]["startTime"].get<std::int64_t>() + time}};
    };
    // The first date now runs from 10:30 to 11:30 and overlaps the series' usual hour from 10:00
    // to 11:00. Emma's booking at 14:00 on the second day is the real obstacle to compare with.
    ask(ben, "put", "/conference/" + list[0]["confId"].get<std::string>(), later(0, HOUR / 2));
    ask(emma, "post", "/conference", plan(later(1, 4 * HOUR)));

    // The cron text is percent-encoded for the URL and reads 0 0 0 * * ? again once decoded.
    // Leaving out the series by its id must also leave out the date that was moved.
    const std::string question = "/meetingroom/available?cron=0%200%200%20*%20*%20%3F&excludeconferenceid=" + series +
                                 "&recurrencestarttime=" + std::to_string(tomorrow) +
                                 "&recurrenceendtime=" + std::to_string(tomorrow + 3 * DAY + 12 * HOUR);
    // The time is counted from midnight, as for a series, and has to be free on each of the days.
    // At 14:00 Emma's single booking on the second day is enough for a no.
    const auto isFreeAt = [&](std::int64_t time) {
        const std::string times = "&starttime=" + std::to_string(time) + "&endtime=" + std::to_string(time + HOUR);
        const json free = ask(ben, "get", question + times)["data"];
        return std::any_of(free.begin(), free.end(), [](const json& room) { return room["roomId"] == "r-lighthouse"; });
    };
    EXPECT_TRUE(isFreeAt(10 * HOUR));
    EXPECT_FALSE(isFreeAt(14 * HOUR));
    EXPECT_EQ(ask(ben, "put", "/conference/" + series, {{"title", "Review"}})["type"], "SUCCESS");
}

TEST_F(Planning, anInviteeOnlyAddsPeopleAndOnlyIfTheOwnerLetsHim)
{
    const std::string path = "/conference/" + ask(ben, "post", "/conference", plan())["data"].get<std::string>();
    const json wish = {{"title", "Mine"}, {"participants", {{{"userId", "u-chen"}}}}};
    const json changed = ask(emma, "put", path, wish)["data"];
    EXPECT_EQ(changed["title"], "Retro");
    // The plan names Emma and the wish names only Chen, so three people with Ben show that the
    // wish adds to the list and doesn't replace it.
    EXPECT_EQ(changed["participants"].size(), 3U);
    ask(ben, "put", path, {{"inviteMode", "1"}});
    // The same wish is now refused altogether, where before its title was merely passed over.
    EXPECT_EQ(ask(emma, "put", path, wish)["type"], "OPERATION_NOT_PERMIT");
}

TEST_F(Planning, theOwnerIsInvitedAtTheStartAndForceEndsWhatIsInTheWay)
{
    json now = plan({{"roomId", "r-ben"}, {"startTime", 0}, {"immediate", true}, {"callType", "ADHOC"}});
    const std::string first = ask(ben, "post", "/conference", now)["data"];
    EXPECT_EQ(ben.event("confmgr_invitation")["callType"], "ADHOC");
    EXPECT_EQ(ask(ben, "post", "/conference", now)["type"], "CONFERENCE_ADHOC_CONFLICT");
    // The call is otherwise unchanged, so force alone decides between a refusal and ending the
    // first conference. What was ended can't be changed afterwards.
    now["force"] = true;
    EXPECT_EQ(ask(ben, "post", "/conference", now)["type"], "SUCCESS");
    EXPECT_EQ(emma.event("confmgr_terminated_success")["confId"], first);
    EXPECT_EQ(ask(ben, "put", "/conference/" + first, {{"title", "Late"}})["type"], "CONFERENCE_JOIN_FAIL_NOT_FOUND");

    // A start that has passed by the time that it is booked brings no invitation, so it must lie well ahead.
    std::int64_t soon = 0;
    service.run([&](State& state) { soon = state.tick() + 3000; });
    ask(emma, "post", "/conference", plan({{"startTime", soon}}));
    EXPECT_EQ(emma.event("confmgr_invitation")["callType"], "SCHEDULE");
}

TEST_F(Planning, whatIsOnlyPlannedStaysBesideACallUnderTheRoomsNumber)
{
    // Begins in half an hour, so the one-hour calls below overlap it in the same room.
    const json planned = plan({{"title", "Next"}, {"roomId", "r-ben"}, {"usePmi", true}, {"startTime", inMinutes(30)}});
    const std::string next = ask(ben, "post", "/conference", planned)["data"];
    json call =
        plan({{"roomId", "r-ben"}, {"usePmi", true}, {"startTime", 0}, {"immediate", true}, {"callType", "P2P"}});
    const std::string first = ask(ben, "post", "/conference", call)["data"];
    // The one reason is the first call: the planned conference overlaps as well but isn't counted
    // as being in the way.
    EXPECT_EQ(ask(ben, "post", "/conference", call)["reason"].size(), 1U);
    call["force"] = true;
    const std::string second = ask(ben, "post", "/conference", call)["data"];

    const auto show = [&](const std::string& id) { return ask(ben, "get", "/conference/" + id)["data"]; };
    EXPECT_EQ(show(first)["status"], "2");
    EXPECT_EQ(show(next)["status"], "0");
    // Takes the number that Ben is shown and lets Emma look it up, which proves that the call and
    // the planned conference can be reached under different numbers.
    const auto called = [&](const std::string& id) {
        const std::string number = show(id)["conferenceDialNumber"];
        return ask(emma, "get", "/conference/dialnumber/" + number)["data"]["confId"];
    };
    join(second);
    EXPECT_EQ(called(second), second);
    EXPECT_EQ(called(next), next);
    EXPECT_EQ(show(second)["usePmi"], false); // Whoever is in it is given the call's own link, not the room's.

    // It may also be changed meanwhile, and begins beside the call.
    EXPECT_EQ(ask(ben, "put", "/conference/" + next, {{"startTime", inMinutes(0) + 3000}})["type"], "SUCCESS");
    // Ben's invitations are read in the order in which the three began; the one for the planned
    // conference comes only when its new start is reached.
    for (const std::string& id : {first, second, next}) {
        EXPECT_EQ(ben.event("confmgr_invitation")["confId"], id);
    }
    EXPECT_EQ(called(next), next);
    EXPECT_EQ(show(second)["status"], "1");
}

TEST_F(Planning, aCallThatReplacesAConferenceBeforeItsTimeLeavesThatPlanned)
{
    const json early = plan({{"roomId", "r-ben"}, {"startTime", inMinutes(30)}});
    const std::string id = ask(ben, "post", "/conference", early)["data"];
    // Somebody being there is what puts the conference in the way of the call although its start
    // is half an hour off. Once it has been replaced by force, its status is 0, as for one that
    // hasn't begun.
    join(id);
    json call = plan({{"roomId", "r-ben"}, {"startTime", 0}, {"immediate", true}, {"callType", "P2P"}});
    EXPECT_EQ(ask(ben, "post", "/conference", call)["type"], "CONFERENCE_ADHOC_CONFLICT");
    call["force"] = true;
    EXPECT_EQ(ask(ben, "post", "/conference", call)["type"], "SUCCESS");
    EXPECT_EQ(ask(ben, "get", "/conference/" + id)["data"]["status"], "0");
}

TEST_F(Planning, aRoomThatIsOnlyPlannedForLaterIsFreeNow)
{
    ask(ben, "post", "/conference", plan({{"startTime", inMinutes(30)}}));
    const auto isFreeIn = [&](int minutes) {
        const json free = ask(emma, "get",
                              "/meetingroom/available?starttime=" + std::to_string(inMinutes(minutes)) +
                                  "&endtime=" + std::to_string(inMinutes(minutes + 60)))["data"];
        return std::any_of(free.begin(), free.end(), [](const json& room) { return room["roomId"] == "r-lighthouse"; });
    };
    // The question covers an hour from now and so overlaps the booking in thirty minutes, but a
    // start at the present moment is still granted. A start in five minutes counts as planning
    // ahead, and there the overlap decides.
    EXPECT_TRUE(isFreeIn(0));
    EXPECT_TRUE(isFreeIn(-1)); // asked again, a minute after "now" was chosen
    EXPECT_FALSE(isFreeIn(5));
    ask(ben, "post", "/conference", plan({{"startTime", 0}}));
    EXPECT_FALSE(isFreeIn(0));
}

TEST_F(Planning, aRoomIsGivenAndTakenBackWithItsBookings)
{
    const json booking = plan({{"roomId", "r-ben"}, {"usePmi", true}});
    EXPECT_EQ(ask(emma, "post", "/conference", booking)["type"], "ROOM_NOT_FOUND");
    const json room = ask(ben, "put", "/meetingroom/r-ben", {{"userIds", {"u-emma", "u-ben"}}})["data"];
    EXPECT_EQ(room["userInfos"][1]["name"], "Emma Vance");
    // The ids come back with Ben first although the request named Emma first, so the order is not
    // that of the request.
    EXPECT_EQ(emma.event("confmgr_meetingroom_change")["userIds"], json({"u-ben", "u-emma"}));
    ask(emma, "post", "/conference", booking);
    EXPECT_EQ(emmasList()[0]["conferenceDialNumber"], room["number"]);

    // Emma is still told of the change that shuts her out, and the booking she made in the room
    // goes with it.
    ask(ben, "put", "/meetingroom/r-ben", {{"userIds", {"u-ben"}}});
    EXPECT_EQ(emma.event("confmgr_meetingroom_change")["userIds"], json({"u-ben"}));
    EXPECT_TRUE(emmasList().empty());
}

TEST_F(Planning, aConferenceNamesItsPlacesWhileTheyExist)
{
    service.run([](State& state) { setPlace(state, {"p-deck", "t-harbour", "Deck", "", "", {"e-pier"}}); });
    EXPECT_EQ(emma.event("devicemgr_localroom_create")["title"], "Deck");
    ask(ben, "post", "/conference", plan({{"localRooms", {{{"localRoomId", "p-deck"}}}}}));
    EXPECT_EQ(emmasList()[0]["localRooms"][0]["title"], "Deck");
    // Only the place goes: the conference stays in Emma's list, with no places left.
    service.run([](State& state) { removePlace(state, "p-deck"); });
    EXPECT_EQ(emma.event("devicemgr_localroom_delete")["localRoomId"], "p-deck");
    EXPECT_TRUE(emmasList()[0]["localRooms"].empty());
}

TEST_F(Planning, theInvitationToAPersonalRoomIsAlsoForThoseWhoMeetUnderItsNumber)
{
    ask(ben, "post", "/conference", plan({{"roomId", "r-ben"}, {"usePmi", true}}));
    const auto asked = [&] { return ask(emma, "get", "/meetingroom/sharedlink?roomid=r-ben"); };
    // Being invited is not enough, for the plan names Emma; she gets the link once she is present
    // in the conference under the room's number.
    EXPECT_EQ(asked()["type"], "ROOM_NOT_FOUND");
    service.run([](State& state) {
        // The pointer that called gives is used without a test, which relies on the booking above
        // to be found under the room's number.
        auto& known = state.part<Conferences>();
        known.called(state, known.rooms.at("r-ben").tenantId, known.rooms.at("r-ben").number)
            ->endpoints.push_back({"her-device", "u-emma", "1"});
    });
    EXPECT_TRUE(asked()["data"].contains("link"));
}
