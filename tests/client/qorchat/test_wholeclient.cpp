/*
 * Runs a whole client against a service on this machine, to check what only shows when the parts
 * work together: a change of user, the effect of a link on the meeting's controls, and the server
 * that a look-up goes to.
 */
#include "qorchat/workmananger.h"
#include "sdkmanager.h"
#include "support/signedinclient.h"
#include "ui/LoginUI/tenantlookup.h"

TEST_F(SignedInClient, anotherPersonSignsInAfterTheFirst)
{
    ASSERT_TRUE(signIn());
    EXPECT_EQ(appContext()->currentUserID(), "u-anna");
    ASSERT_TRUE(signIn("ben@harbour.test"));
    EXPECT_EQ(appContext()->currentUserID(), "u-ben");
}

TEST_F(SignedInClient, aGuestsLinkHidesOnlyTheControlThatItNames)
{
    client = std::make_unique<WholeClient>(QString::fromStdString(service.address()));
    client->workflow().slot_onJoinConfFromWeb("qorcloud://join/?p=" +
                                              QByteArray("d=601234567&hideinvitebutton=1").toBase64());
    auto* sdk = QORCLOUD::SDKManager::getInstance();
    // The link takes effect only after a while. The other two controls are checked after that,
    // when a mistake would show.
    ASSERT_TRUE(waitFor([&] { return !sdk->getUICustomization(QORCLOUD::INVITE_BUTTON); }));
    EXPECT_TRUE(sdk->getUICustomization(QORCLOUD::MEETING_PANEL));
    EXPECT_TRUE(sdk->getUICustomization(QORCLOUD::SHARE_BUTTON));
}

TEST_F(SignedInClient, aConferenceIsLookedUpAtTheServerInUse)
{
    LocalService elsewhere;
    client = std::make_unique<WholeClient>(QString::fromStdString(service.address()));
    // The client was created with the first address, but the look-up must follow the context: one
    // request here, none there.
    appContext()->setServer(QString::fromStdString(elsewhere.address()));
    lookUpTenants("DIALNUMBER", "601234567");
    EXPECT_EQ(elsewhere.received("/tenantlogin").size(), 1u);
    EXPECT_EQ(service.received("/tenantlogin").size(), 0u);
}
