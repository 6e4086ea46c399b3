/*
 * Checks that text is appended as GBK escapes, whole or not at all.
 */
#include "logic/encodeuri.h"

#include <gtest/gtest.h>

TEST(EncodeUri, appendsTheChineseBytesOrNothing)
{
    QByteArray out("=");
    encodeURI("a 中", out);
    encodeURI("b한", out);
    EXPECT_EQ(out.toStdString(), "=a %D6%D0");
}
