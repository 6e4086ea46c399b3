/*
 * Records what the service pushes to a running client and sends it again in damaged copies, to see
 * that the client neither crashes nor hangs. The fixture puts a recorder in place of state.send,
 * Ben and the service's own functions cause the pushes, and sendDamaged() closes a round by
 * replaying the kept ones. The recorder runs within the service, so the test touches what they
 * share inside service.run(). The rounds build on each other: the canvas, the figure, the plan and
 * the meeting have to exist before everythingEnds() can remove them.
 */
#include "calls.h"
#include "damage.h"
#include "directory.h"
#include "qorjson.h"
#include "support/builtclient.h"
#include "support/member.h"
#include "support/planned.h"

using nlohmann::json;
namespace Json = Qor::Json;

namespace {

constexpr char ROOM[] = "g-redesign";
const std::string CONFERENCES = "/api/quivvel/confmgr/2.0/conference";

// One call of state.send, kept so that it can be repeated to the same peer.
struct Push
{
    std::uint64_t peer = 0;
    std::string collection;
    std::string eventName;
    json args;

    // The first argument carries the event. at() throws when there is none, so a push without
    // arguments can't be sorted by kind.
    const json& event() const { return args.at(0); }

    /// Pushes of one kind take the same road through the client.
    std::string kind() const
    {
        // Adds the values of those members that are there, so a push "x" with the event
        // "receive-message" and msgType 4 is of the kind: x "receive-message" 4. dump() keeps the
        // quotes, so the number 4 and the text "4" stay apart.
        std::string kind = eventName;
        for (const char* place :
             {"/event", "/operation", "/action", "/startLine/command", "/msgType", "/t", "/data/type"}) {
            // contains() is asked first, because a constant document can't be indexed at a place
            // it doesn't have.
            kind += event().contains(json::json_pointer(place)) ? ' ' + event()[json::json_pointer(place)].dump() : "";
        }
        return kind;
    }
};

/// Anna has every page open, and Ben does what makes the service push.
class DamagedPushes : public testing::Test
{
protected:
    // Runs after the members are built: Ben has his session by now and Anna hasn't signed in, so
    // the sessions found here are his.
    DamagedPushes()
    {
        service.run([this](State& state) {
            send = state.send;
            state.send = [this](auto peer, const auto& collection, const auto& name, const json& args) {
                const bool isBens = bensPeers.count(peer);
                // Kept even while it is held back. That is how a push can reach the client first
                // in its damaged form.
                if (!isBens) {
                    keep({peer, collection, name, args});
                }
                // Holding back concerns Anna alone. Ben needs his events, since draw() reads its
                // results from them.
                if (isBens || !holdsBack) {
                    send(peer, collection, name, args);
                }
            };
            for (const auto& [peer, session] : state.sessions) {
                bensPeers.insert(peer);
            }
        });
    }
    ~DamagedPushes() override
    {
        // The recorder points into this fixture, so the service gets its own function back before
        // the members go.
        service.run([this](State& state) { state.send = send; });
    }

    /// The latest of each kind.
    void keep(const Push& push)
    {
        // A known kind is overwritten where it stands, so a push that comes ten times is damaged
        // once, with its latest content. A new kind goes to the end, which hasCaughtUp() relies
        // on.
        const auto known =
            std::find_if(kept.begin(), kept.end(), [&](const Push& other) { return other.kind() == push.kind(); });
        (known == kept.end() ? kept.emplace_back() : *known) = push;
    }

    void openAllPages()
    {
        ASSERT_TRUE(anna.signIn("anna@harbour.test"));
        for (const char* thing : {"reddotBtn_confSetting", "reddotBtn_AdBk", "row=Groups", "row=~Harbour redesign",
                                  "reddotBtn_Msg", "row=~Harbour redesign", "openWhiteBoard", "Click to open"}) {
            ASSERT_TRUE(anna.click(thing));
        }
        ASSERT_TRUE(anna.sees("row=Canvas 1"));
        service.run([this](State&) { holdsBack = true; }); // A call, which she gets only outside of a meeting.
        planNow(service, "c-other", "u-chen");
        ringUser(service, "c-other", "u-anna");
        // Both the ringing and its end are recorded before the holding back stops, so Anna has
        // heard of neither.
        service.run([this](State& state) {
            cancelCalls(state, state.part<Conferences>().all.at("c-other"), "u-anna");
            holdsBack = false;
        });
        // The link carries its parameters in Base64, here only "d=" and the number of the meeting.
        anna.openLink("qorcloud://join/?p=" + ("d=" + number).toUtf8().toBase64());
        ASSERT_TRUE(anna.click("joinBtn"));
        ASSERT_TRUE(anna.click("tbtnConfMgr"));
        ben.enter(number.toStdString());
        // Ben has to be in the meeting that she sees, or its later events would have no page to
        // meet.
        ASSERT_TRUE(anna.sees("endPointCountLbl=Participants: 2"));
    }

    // Doesn't stop the test. The refused answer is printed, and pushes that are missing for it can
    // show in the count of sendDamaged().
    static void succeeds(const json& answer) { EXPECT_EQ(Json::text(answer, "type"), "SUCCESS") << answer; }

    // The id comes from the type, "m1" for type 1, so a type can be used only once. userData is
    // sent as a text that holds JSON, whose inside is damaged as well.
    void write(int type, const json& userData = json::object())
    {
        const json message = {{"_id", "m" + std::to_string(type)},
                              {"rid", ROOM},
                              {"msg", "Look"},
                              {"msgType", type},
                              {"userData", userData.dump()}};
        EXPECT_EQ(ben.chat("sendMessage", "send-message", message)["status"], "200");
    }

    void benChats()
    {
        const json file = {{"FileUuid", "f-portrait"}, {"FileName", "portrait.png"}, {"FileSize", "900"}};
        write(1);
        write(4, {{"PictureInfo", file}});
        write(6, {{"FileInfo", file}});
        write(11, {{"mentions", {"u-anna"}}});
        write(241, {{"ShareCard", {{"Id", "u-chen"}, {"Name", "Chen"}, {"HeadUrl", ""}, {"PhoneNum", "1"}}}});
        write(245, {{"MergeMsgs", {{"Title", "Chat"}, {"Describe", "Hi"}, {"FileId", "f-agenda"}}}});
        // Comes last, as it takes back the message that write(1) has sent.
        ben.chat("withdrawMessage", "withdraw-message", {{"_id", "m1"}, {"rid", ROOM}});
    }

    void benPartsAndAsksAgain()
    {
        const std::string book = "/api/quivvel/addressbook/1.0";
        // The contact ends first, so that the request comes from somebody who isn't one any more.
        succeeds(ben.rest("delete", book + "/user/u-ben/contact/u-anna", {{"type", "HUMANS"}}));
        succeeds(ben.rest("post", book + "/contactrequest",
                          {{"applyUserId", "u-ben"}, {"receiveUserId", "u-anna"}, {"requestDetail", "Hello"}}));
    }

    void benLeadsAGroup()
    {
        const json made = ben.call("createPrivateGroup", {"Crew", {"u-anna"}});
        succeeds(made);
        // The service chooses the id of the group, and the calls that follow need it.
        const std::string group = Json::text(made["data"], "rid");
        succeeds(ben.call("addUsersToRoom", {{{"rid", group}, {"users", {"u-dora"}}}}));
        succeeds(ben.call("saveRoomSettings", {group, "roomName", "Deck"}));
        succeeds(ben.call("saveRoomSettings", {group, "roomAnnouncement", "At nine"}));
        succeeds(ben.call("saveRoomSettings", {group, "encrypted", false}));
        succeeds(ben.call("quivvelSetEnrollmentType", {group, "all"}));
        succeeds(ben.call("removeUsersFromRoom", {{{"rid", group}, {"userIds", {"u-dora"}}}}));
        // Handed over at the end, because the group is Anna's after that and no longer Ben's to
        // change.
        succeeds(ben.call("quivvelRoomTransfer", {group, "u-anna"}));
    }

    // Adds the room and the canvas to the parameters, so canvas has to be set before. Returns the
    // event that Ben gets for it, where the caller finds the id of a new record.
    json draw(const char* method, const char* event, json params)
    {
        params.update({{"rid", ROOM}, {"groupId", canvas["groupId"]}, {"wid", canvas["_id"]}});
        ben.queue("MQ_WHITEBOARD", {{"method", method}, {"params", params}});
        return ben.event(event);
    }

    void benDraws()
    {
        // The canvas was made when Anna opened the whiteboard, and its id is known only from that
        // recorded push. This must therefore run before sendDamaged() empties the list.
        service.run([this](State&) {
            for (const Push& push : kept) {
                canvas = Json::text(push.event(), "event") == "whiteboard-create" ? push.event() : canvas;
            }
        });
        const json shape = {{"color", 0xFF000000U}, {"line_width", 2}, {"points", {10, 10, 90, 60}}};
        const json text = {{"type", "T_Text"}, {"msg", "Hi"}, {"fontsize", 12}, {"posx", 5}, {"posy", 5}};
        // A text has its members directly in "data", while the figures below carry theirs one
        // level deeper.
        json record = draw("whiteboardRecordWrite", "whiteboard-record-write", {{"data", text}});
        for (const char* type : {"T_Oval", "T_Graffiti", "arrow"}) {
            record =
                draw("whiteboardRecordWrite", "whiteboard-record-write", {{"data", {{"type", type}, {"data", shape}}}});
        }
        // The record of the last turn, the arrow. It is changed here and deleted in
        // everythingEnds().
        figure = record["_id"];
        draw("whiteboardRecordUpdate", "whiteboard-record-update",
             {{"_id", figure}, {"data", {{"posx", 40}, {"posy", 40}}}});
        draw("whiteboardSwitch", "whiteboard-switch", {{"_id", canvas["_id"]}});
    }

    void benPlans()
    {
        // Anna is invited too, so that the plan is pushed to her.
        const json invitees = {{{"type", "USER"}, {"userId", "u-ben"}}, {{"type", "USER"}, {"userId", "u-anna"}}};
        const json made = ben.rest("post", CONFERENCES,
                                   {{"title", "Next year"},
                                    {"roomId", "r-ben"},
                                    {"startTime", QDateTime::currentDateTime().addYears(1).toMSecsSinceEpoch()},
                                    {"duration", 3'600'000},
                                    {"participants", invitees}});
        succeeds(made);
        // Remembered for everythingEnds(), which deletes the plan.
        planned = Json::text(made, "data");
        succeeds(ben.rest("put", "/api/quivvel/confmgr/2.0/meetingroom/r-ben", {{"userIds", {"u-ben", "u-anna"}}}));
    }

    void theAdministratorWorks()
    {
        service.run([](State& state) {
            DirectoryEditor directory(state, "t-harbour");
            directory.renamePerson("u-sofia", "Sofia Verdi");
            directory.renameDepartment("d-design", "Drawing");
            setPlace(state, {"p-attic", "t-harbour", "Attic", "", "", {}});
            // The same id with another name, so the place is first added and then changed.
            setPlace(state, {"p-attic", "t-harbour", "Loft", "", "", {}});
        });
    }

    void theMeetingGoesOn()
    {
        const std::string endpoint = CONFERENCES + "/c-now/endpoint/" + ben.device;
        succeeds(ben.rest("put", endpoint + "/handup?handup=1"));
        succeeds(ben.rest("put", endpoint + "/contentshare?contentshare=true"));
        service.run([this](State& state) {
            Conference& conference = state.part<Conferences>().all.at("c-now");
            // Right 16 and bottom 9 equal the width and height of the layout below, so this one
            // window fills it.
            const json place = {{"top", 0}, {"bottom", 9}, {"left", 0}, {"right", 16}, {"order", 1}};
            const json tiles = {{"windowGroupId", "1"},
                                {"type", "FIX"},
                                {"windows", {{{"location", place}}}},
                                {"displayList", {{{"type", "ENDPOINT"}, {"id", ben.device}, {"name", "Ben"}}}},
                                {"loopInterval", 15000},
                                {"loopStartTime", 100000}};
            pushLayout(state, conference,
                       {{"conferenceId", "c-now"}, {"width", 16}, {"height", 9}, {"windowGroups", {tiles}}});
            beginCheckIn(state, conference, 600);
            remindOfEnd(state, conference);
            // This command names one device and the next a list of them, so both forms get
            // damaged.
            commandController(state, conference,
                              {{"event", "ctrl_cmd_mute"}, {"deviceId", ben.device}, {"mute", true}});
            commandController(state, conference,
                              {{"event", "ctrl_cmd_block_video"}, {"deviceIds", {ben.device}}, {"blockVideo", true}});
        });
        ringUser(service, "c-other", "u-anna");
    }

    /// The client meets these first as damaged ones, while there is still something to end.
    void everythingEnds()
    {
        // Set before the first deletion and lifted after the last push, so that nothing arrives
        // whole in between.
        service.run([this](State&) { holdsBack = true; });
        // From the small to the large: the figure needs its canvas, and clearing needs one that
        // isn't deleted yet.
        draw("whiteboardRecordDelete", "whiteboard-record-delete", {{"_id", figure}});
        draw("whiteboardRecordClear", "whiteboard-record-clear", json::object());
        draw("whiteboardDelete", "whiteboard-delete", {{"_id", canvas["_id"]}});
        succeeds(ben.rest("delete", CONFERENCES + '/' + planned));
        ben.signal("BYE", number.toStdString());
        service.run([this](State& state) {
            removePlace(state, "p-attic");
            DirectoryEditor(state, "t-harbour").deletePerson("u-sofia");
            Conference& conference = state.part<Conferences>().all.at("c-now");
            // front() needs an endpoint to be there. Ben has said BYE, so it is Anna's that is
            // hung up.
            hangUp(state, conference, conference.endpoints.front().deviceId);
            endMeeting(state, number.toLongLong());
            holdsBack = false;
        });
    }

    /// A client drops what it knows already, so each copy is made a new one, where that member is still whole.
    void renew(json& copy, const json& real)
    {
        // Shared with the marks of hasCaughtUp(), so a number is used only once.
        const int serial = ++renewals;
        const std::string event = Json::text(real[0], "event");
        const bool isAdded = event == "receive-message" || event == "whiteboard-record-write";
        for (const char* name : {"/0/version", "/0/cmdId", "/0/seq", "/0/_id", "/0/globalId", "/0/data/globalId"}) {
            const json::json_pointer place(name);
            // A version or command number is always raised. An id changes only where something is
            // added, since a change or deletion with a new id would concern nothing that the
            // client has.
            const bool counts = isAdded || place.back() == "version" || place.back() == "cmdId";
            // A member that differs from the real one is the damaged one, and renewing it would
            // undo the damage.
            if (counts && real.contains(place) && copy.contains(place) && copy[place] == real[place]) {
                // With serial 12, version 7 becomes 19 and the id "m4" becomes "m412".
                copy[place] = real[place].is_number() ? json(real[place].get<int>() + serial)
                                                      : json(real[place].get<std::string>() + std::to_string(serial));
            }
        }
    }

    /// The business thread logs a family that it doesn't know, behind all that came before; the GUI thread tells what
    /// is in sight.
    BuiltClient::Result hasCaughtUp()
    {
        const std::string mark = "mark" + std::to_string(++renewals);
        service.run([&](State& state) {
            // Needs a client that is signed in and nothing held back, or the mark wouldn't arrive.
            state.push("u-anna", mark, json::array({json::object()}));
            // The recorder has kept the mark too. Its name is new, so it stands at the end and can
            // be taken off there.
            kept.pop_back();
        });
        const auto isInSight = [this] { return !anna.things().isEmpty(); }; // One window may go before the next comes.
        // The closing quote is part of what is looked for, or "mark1" would be found in "mark12"
        // as well.
        if (!anna.logs(QByteArray::fromStdString(mark + '"')) || !waitFor(isInSight)) {
            return testing::AssertionFailure() << "The client has crashed or hangs.";
        }
        return testing::AssertionSuccess();
    }

    /// Of all that was pushed since the last time.
    void sendDamaged(std::size_t leastKinds)
    {
        // Lets the real pushes of this round go through before the list is taken.
        ASSERT_TRUE(hasCaughtUp());
        std::vector<Push> pushes;
        service.run([&](State&) { pushes.swap(kept); });
        // Guards against an empty round: if nothing had been pushed, there would be nothing to
        // damage and the test would pass.
        EXPECT_GE(pushes.size(), leastKinds);
        for (const Push& push : pushes) {
            SCOPED_TRACE(push.kind());
            for (json& copy : damagedCopies(push.args)) {
                renew(copy, push.args);
                // Goes by the service's own function and past the recorder, so copies are neither
                // kept nor held back.
                service.run([&](State&) { send(push.peer, push.collection, push.eventName, copy); });
            }
            // Once for each kind and not for each copy. The trace then names the kind that did the
            // harm.
            ASSERT_TRUE(hasCaughtUp());
        }
        // What the client caused by its reactions doesn't belong to the next round.
        service.run([&](State&) { kept.clear(); });
    }

    // Under the service's mutex.
    decltype(State::send) send;
    // Filled once in the constructor. A peer that comes later counts as Anna's.
    std::set<std::uint64_t> bensPeers;
    std::vector<Push> kept;
    // While this is set, pushes for others than Ben are recorded but not delivered.
    bool holdsBack = false;

    LocalService service;
    // Planned after the service is up and before Ben and Anna are built, who both use the number
    // later.
    const QString number = planNow(service, "c-now", "u-anna");
    Member ben{service, "ben"};
    BuiltClient anna{service};
    std::string planned;
    json canvas;
    json figure;
    int renewals = 0;
};

} // namespace

TEST_F(DamagedPushes, crashAndHangNothing)
{
    anna.set("app/autoLogin", true);
    // A fatal failure in a helper only leaves the helper, so the macro is needed to end the test
    // here.
    ASSERT_NO_FATAL_FAILURE(openAllPages());
    benChats();
    benPartsAndAsksAgain();
    benLeadsAGroup();
    benDraws();
    ASSERT_NO_FATAL_FAILURE(sendDamaged(30));

    // Opens the page of the meetings first, so that the plans arrive at one that is shown.
    ASSERT_TRUE(anna.click("reddotBtn_Conf"));
    benPlans();
    theAdministratorWorks();
    ASSERT_NO_FATAL_FAILURE(sendDamaged(6));
    anna.desktop.takePicture("damaged-plans");

    theMeetingGoesOn();
    ASSERT_NO_FATAL_FAILURE(sendDamaged(7));
    // The meeting must have outlasted the damage, because everythingEnds() hangs up its endpoint.
    ASSERT_TRUE(anna.sees("ConferenceMainWgt"));
    everythingEnds();
    ASSERT_NO_FATAL_FAILURE(sendDamaged(10));

    // What it has stored of them does no harm either.
    anna.program.kill();
    anna.program.result();
    // Signs in by itself, through the setting made at the start, and reads what the killed run has
    // stored.
    anna.start();
    ASSERT_TRUE(anna.click("reddotBtn_Msg"));
    ASSERT_TRUE(anna.click("row=~Harbour redesign")); // A call that still rings may stand over the field.
    anna.type("Still here");
    anna.press({"Return"});
    EXPECT_TRUE(anna.sees("words=Still here"));
}
