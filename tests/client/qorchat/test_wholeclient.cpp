#include "support/signedinclient.h"

TEST_F(SignedInClient, anotherPersonSignsInAfterTheFirst)
{
    ASSERT_TRUE(signIn());
    EXPECT_EQ(appContext()->currentUserID(), "u-anna");
    ASSERT_TRUE(signIn("ben@harbour.test"));
    EXPECT_EQ(appContext()->currentUserID(), "u-ben");
}
