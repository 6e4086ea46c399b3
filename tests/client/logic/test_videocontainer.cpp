/*
 * Takes a signed-in client into a conference and checks where the device's video appears. The
 * layout is set before the conference starts, and the tile must then show up inside the given
 * container, not in a window of its own. Leaving the conference must remove it again.
 */
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "confsdk.h"
#include "logic/wqconfctrl.h"
#include "support/signedinclient.h"

using namespace QORCLOUD;

using VideoContainer = SignedInClient;

TEST_F(VideoContainer, showsADevicesTileInPlaceOfTheEnginesWindow)
{
    ASSERT_TRUE(signIn());
    auto& controller = *WqConfCtrl::Instance();
    ASSERT_TRUE(waitFor([&] { return controller.isMeetingReady(); }));
    QWidget area;
    area.resize(640, 360);
    area.show();
    controller.setVideoContainerHandle(reinterpret_cast<void*>(area.winId()), 0);
    const QString device = appContext()->myDeviceId;
    controller.setLayout({{{}, device.toStdString(), {}, CONF::Tile_Fixed, {10, 20, 330, 200}, true}}, nullptr, 1);
    EXPECT_TRUE(controller.checkDeviceInLayout(device));
    EXPECT_FALSE(controller.checkDeviceInLayout("another"));

    auto& library = *QorConfSDK_Factory::getInstance();
    library.sendCommand(CONF::STARTCONF, R"({"conferenceDialNumber":"603000001"})");
    // Returns null until the tile exists, so waitFor can poll it.
    const auto tile = [&area] {
        const auto children = area.findChildren<QWidget*>();
        const auto found = std::find_if(children.begin(), children.end(),
                                        [](auto* each) { return each->inherits("ParticipantTile"); });
        return found == children.end() ? nullptr : *found;
    };
    ASSERT_TRUE(waitFor(tile));
    // The layout gives edges, not a size: 330 - 10 makes the width 320, and 200 - 20 the height
    // 180.
    EXPECT_EQ(tile()->geometry(), QRect(10, 20, 320, 180));
    EXPECT_EQ(shown<QWidget>("window"), nullptr);

    library.sendCommand(CONF::LEAVECONF, "{}");
    EXPECT_TRUE(waitFor([&] { return area.children().isEmpty(); }));
}
