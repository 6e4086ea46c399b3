/*
 * Checks which tiles the engine is given for a video window, depending on the people, the window's
 * size, the layout model and the page, or on a layout set by the application or pushed by the
 * server. The fixture enters a meeting, listens for page and model changes and switches off the
 * periodic refresh, so the tests decide when a layout is made. Most tests then read the result
 * through tiles(); the last one calls the placing function itself with a time of its own.
 */
#include "ccmanager_internal.h"
#include "controltest.h"
#include "serverplacement.h"

#include <fmt/format.h>

using namespace QORCLOUD;
using namespace QORCLOUD::CONF;
using nlohmann::json;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// A window group with one full-height window on a screen of 16 by 9 units. The order counts from 1
// and sets the column: order 2 spans 4 to 8, and order 4 ends at the right edge, 16.
json group(const char* type, int order, const json& displayList = nullptr)
{
    const json location = {{"top", 0}, {"bottom", 9}, {"left", 4 * order - 4}, {"right", 4 * order}, {"order", order}};
    return {{"windowGroupId", std::to_string(order)},
            {"type", type},
            {"windows", {{{"location", location}}}},
            {"displayList", displayList},
            {"loopInterval", 15000},
            {"loopStartTime", 100000}};
}

json entry(const char* type, const char* id)
{
    return {{"type", type}, {"id", id}, {"name", "Ghost"}};
}

// The default c1 is the conference the fixture is in; a layout for another one must be ignored.
json serverLayout(const std::vector<json>& groups, const char* confId = "c1")
{
    return {{"event", "confmgr_conference_change_layout"},
            {"confId", confId},
            {"screen", {{"conferenceId", confId}, {"width", 16}, {"height", 9}, {"windowGroups", groups}}}};
}

/// A meeting of Anna (1) and Ben (2) with the gallery 0.
class Containers : public Calls,
                   public ConfSDK::LayoutPageService::Listener,
                   public ConfSDK::LayoutManagerService::Listener
{
protected:
    Containers()
    {
        sdk->getLayoutPageService()->setListener(this);
        sdk->getLayoutManagerService()->setListener(this);
        sdk->setVideoContainerHandle(this, 0, Render_Participants, 25);
        enter();
        sdk->runInGate([this] { sdk->layout.refreshLayout(false); }); // the tests make the passes
    }
    ~Containers() override
    {
        // The fixture's own part is destroyed before the base class, so the SDK must not keep
        // pointers to these listeners.
        sdk->getLayoutPageService()->setListener(nullptr);
        sdk->getLayoutManagerService()->setListener(nullptr);
    }

    void onPageInfoChanged(int page, int pages, int) override { shownPage = fmt::format("{}/{}", page, pages); }
    void onLayoutModelChanged(LayoutModel model) override { models.push_back(model); }

    void fillTo(int people)
    {
        // Ids run on from the people already there, and nobody is ever removed. A table that calls
        // this repeatedly must therefore list its head counts in rising order.
        for (int id = int(engine.attendees.size()) + 1; id <= people; ++id) {
            const auto user = std::to_string(id);
            engine.attendees[user].userid = user;
            engine.report("onUserJoin", json{{"userid", user}, {"participantID", "tarvex"}}.dump());
        }
    }

    /// The tiles that the engine has last been given, as "ID@LEFT,TOP-RIGHT,BOTTOM".
    Lines tiles()
    {
        // Lives until the return, so the engine's tiles are read inside the gate.
        const Gate::Event event(sdk->gate);
        Lines lines;
        for (const auto& tile : engine.tiles) {
            const auto& r = tile.rect;
            lines.push_back(fmt::format("{}@{},{}-{},{}", tile.userid, r.left, r.top, r.right, r.bottom));
        }
        return lines;
    }

    std::string shownPage;
    std::vector<int> models;
};

} // namespace

TEST_F(Containers, tilesFollowThePeopleTheWindowAndTheModel)
{
    // Tiles keep 16:9 and are centred. Two people in 1920x1080 get 960x540 each, with (1080 - 540)
    // / 2 = 270 free above; in a width of 480 they are stacked instead. The speaker, -2, takes
    // 960x540 and leaves a row of 90, where three thumbnails of 160 start at (960 - 480) / 2 =
    // 240. A scale of 2 turns 640x360 into 1280x720.
    const std::tuple<int, QorRECT, float, LayoutModel, Lines> cases[] = {
        {2, {0, 0, 1920, 1080}, 1, Layout_Gallery_Auto, {"1@0,270-960,810", "2@960,270-1920,810"}},
        {2, {0, 0, 480, 1080}, 1, Layout_Gallery_Auto, {"1@0,270-480,540", "2@0,540-480,810"}},
        {3,
         {0, 0, 960, 630},
         1,
         Layout_Speaker_Auto,
         {"-2@0,0-960,540", "1@240,540-400,630", "2@400,540-560,630", "3@560,540-720,630"}},
        {3, {0, 0, 640, 360}, 1, LayoutModel(34), {"1@0,0-320,180", "2@320,0-640,180", "3@160,180-480,360"}},
        {4,
         {0, 0, 640, 360},
         2,
         Layout_Gallery_Auto,
         {"1@0,0-640,360", "2@640,0-1280,360", "3@0,360-640,720", "4@640,360-1280,720"}},
    };
    for (const auto& [people, rect, scale, model, expected] : cases) {
        fillTo(people);
        sdk->setLayoutModel(model, 0);
        sdk->noticeVideoWindowSizeChanged(rect, scale, 0);
        EXPECT_EQ(tiles(), expected);
    }
    // A model set again is not reported again, and 34 never appears under its own number.
    EXPECT_THAT(models, ElementsAre(20, 10, 20));
    asked();
    sdk->noticeVideoWindowVisible(true, 0);
    EXPECT_THAT(asked(), IsEmpty()) << "nothing has changed";

    sdk->setVideoContainerHandle(this, 1, Render_ActiveSpeaker, 0);
    sdk->noticeVideoWindowSizeChanged({0, 0, 320, 180}, 1, 1);
    // The speaker's tile is expected one pixel higher than the window, while the local video below
    // fits it exactly.
    EXPECT_THAT(tiles(), ElementsAre("-2@0,0-320,181"));
    sdk->setVideoContainerHandle(this, 1, Render_LocalVideo, 0);
    sdk->noticeVideoWindowVisible(true, 1);
    EXPECT_THAT(tiles(), ElementsAre("1@0,0-320,180"));
}

TEST_F(Containers, everybodyIsOnSomePage)
{
    fillTo(26);
    EXPECT_EQ(shownPage, "1/2");
    EXPECT_TRUE(sdk->hasNextPage(0));
    sdk->gotoNextPage(0);
    // Already on the last page, so this second step must change nothing.
    sdk->gotoNextPage(0);
    EXPECT_THAT(tiles(), ElementsAre("26@0,0-1920,1080"));
    // 25 people fit on one page, so the second vanishes and the view has to fall back to the
    // first.
    engine.report("onUserLeft", R"({"userid":"3"})");
    EXPECT_EQ(shownPage, "1/1");
    EXPECT_EQ(sdk->getCurrentPageSize(0), 25);

    sdk->setLayoutModel(Layout_Speaker_Auto, 0);
    // 25 people at six a page need five pages, the last with one person.
    EXPECT_EQ(shownPage, "1/5"); // six thumbnails each
    engine.report("onActiveSpeakerVideoUserChanged", R"({"userid":"20"})");
    sdk->gotoPreviousPage(0);
    // Tile 0 is the speaker's own; the person speaking also comes first among the thumbnails.
    EXPECT_THAT(tiles()[1], testing::StartsWith("20@"));
    // A page size of 0 is treated as one person per page, hence 25 pages.
    sdk->setVideoContainerHandle(this, 0, Render_Participants, 0);
    EXPECT_EQ(shownPage, "1/25");
    EXPECT_EQ(sdk->getTotalCount(7), -1);
}

TEST_F(Containers, theRefreshRunsInACallAlone)
{
    engine.attendees["3"].userid = "3";
    joinEvent("d3", "3");
    engine.report("onUserJoin", R"({"userid":"3","participantID":"tarvex"})");
    EXPECT_TRUE(engine.waitFor("setLayout 0 [1/ 2/ 3/]"));
    sdk->sendCommand(LEAVECONF, "{}");
    endMeeting();
    EXPECT_EQ(sdk->getCurrentPageNo(0), -1);
    // Both messages come too late, after the call has ended. They must not start the refresh
    // again.
    joinEvent("d3", "3");
    receive({{"msg", "result"}, {"id", ENDPOINTS}, {"type", "SUCCESS"}});
    const Gate::Event event(sdk->gate);
    EXPECT_TRUE(sdk->timers.empty());
}

TEST_F(Containers, theApplicationsOwnTilesGetTheirEngineIds)
{
    const auto tile = [](const char* device, long left) {
        return UserLayout{{}, device, {}, Tile_Fixed, {left, 0, left + 9, 9}, true};
    };
    // The application names devices, not engine ids. d3 is unknown at first, so its tile is held
    // back and appears once the device has joined, without a second setLayout.
    sdk->setLayout({tile("d2", 0), tile("d3", 10)}, nullptr, 0);
    EXPECT_THAT(tiles(), ElementsAre("2@0,0-9,9"));
    fillTo(3);
    joinEvent("d3", "3");
    EXPECT_THAT(tiles(), ElementsAre("2@0,0-9,9", "3@10,0-19,9"));
    sdk->noticeVideoWindowSizeChanged({0, 0, 800, 600}, 1, 0);
    // A gallery would show three people here; two tiles mean that the application's layout
    // outlives a resize.
    EXPECT_EQ(tiles().size(), 2U);
}

TEST_F(Containers, theServersLayoutHoldsUntilItIsTakenBack)
{
    // A column of 4 in 16 units is 480 of 1920 pixels. Ben is fixed in the first, so the automatic
    // one goes to Anna.
    const Lines pushed = {"2@0,0-480,1080", "1@480,0-960,1080"};
    push("u/confmanager_event",
         serverLayout({group("FIX", 1, json::array({entry("ENDPOINT", "d2")})), group("AUTO", 2)}));
    EXPECT_EQ(tiles(), pushed);

    auto broken = serverLayout({group("AUTO", 1)});
    // A width that is no number makes the layout unreadable, and the one in force must stay.
    broken["screen"]["width"] = "wide";
    push("u/confmanager_event", broken);
    push("u/confmanager_event", serverLayout({group("AUTO", 1)}, "another"));
    sdk->setLayoutByJsonString("{}");
    sdk->noticeVideoWindowVisible(true, 0);
    EXPECT_EQ(tiles(), pushed);

    // A layout without a screen is the server's way to take its own back; the gallery returns.
    push("u/confmanager_event", without(serverLayout({}), "screen"));
    EXPECT_THAT(tiles(), ElementsAre("1@0,270-960,810", "2@960,270-1920,810"));
    EXPECT_THAT(models, ElementsAre(20, Layout_Server, 12));
}

TEST_F(Containers, windowsAreFilledByTheRulesOfTheirGroups)
{
    fillTo(3);
    const json ben = json::array({entry("USER", "u")});
    const json loop = {entry("ENDPOINT", "d1"), entry("USER", "u")};
    // Expected are the cells as "userid:type". Fixed groups are filled before automatic ones,
    // whatever their order, and automatic ones skip people shown elsewhere. A loop advances by
    // (now - 100000) / 15000: at 100000 it shows its first entry, at 115000 the second. People in
    // the loop's list stay out of automatic windows even when it is not their turn. A time before
    // the start, 80000, must still pick an entry.
    const std::tuple<std::vector<json>, std::int64_t, const char*> cases[] = {
        {{group("FIX", 1, ben), group("AUTO", 2), group("AUTO", 3), group("FIX", 4, ben)}, 0, "2:2 2:2 1:0 3:0 "},
        {{group("LOOP", 1, loop), group("AUTO", 2), group("AUTO", 3)}, 100000, "1:3 3:0 "},
        {{group("LOOP", 1, loop), group("AUTO", 2)}, 115000, "2:3 3:0 "},
        {{group("LOOP", 1, loop)}, 80000, "2:3 "},
        {{group("ACTIVE_SPEAKER", 1), group("FIX", 2), group("OTHER", 3)}, 0, "-1:1 3:2 "},
        {{group("FIX", 1, json::array({entry("DISPNAME", "")})), group("AUTO", 3)}, 0, ":2 "},
    };
    for (const auto& [groups, now, expected] : cases) {
        const auto layout = WqConfLayout::parse(json::array({serverLayout(groups)}).dump());
        std::string shown;
        for (const auto& cell : placeServerLayout(layout, {0, 0, 160, 90}, *sdk->getCCAgentService(), now)) {
            shown += fmt::format("{}:{} ", cell.userid, cell.type);
        }
        EXPECT_EQ(shown, expected);
    }
}
