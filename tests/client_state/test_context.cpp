/*
 * Checks that a new context reports -1 as its SDK result.
 */
#include "common/wqappcontext.h"

#include <gtest/gtest.h>

TEST(Context, starts)
{
    WqAppContext context;
    EXPECT_EQ(context.getSdkInitRet(), -1);
}
