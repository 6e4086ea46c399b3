/*
 * Checks that names and texts lose the hidden characters that reorder or break a line, and are
 * shortened to a limit.
 */
#include "tools/limits.h"
#include "tools/plaintext.h"

#include <gtest/gtest.h>

TEST(OtherPeoplesWords, cannotTurnOrFillTheLineAroundThem)
{
    EXPECT_EQ(asFileName("Invoice \u202efdp.desktop"), "Invoice fdp.desktop");
    EXPECT_EQ(asName("A\u2066nn\u200ba\n\u2028B"), "Anna  B");
    const QString family = "\U0001F468\u200d\U0001F469\u200d\U0001F467"; // One picture, which hidden joiners make.
    EXPECT_EQ(asName(family), family);

    EXPECT_TRUE(asFileName("report" + QString(300, ' ') + ".desktop").endsWith(".desktop"));
    EXPECT_LE(asFileName(QString(1'000'000, 'W')).size(), Limits::NAME + 1);
    // The picture takes two UTF-16 units, so a cut at 3 would halve it; it goes entirely.
    EXPECT_EQ(beginningOf("ab\U0001F468", 3), "ab\u2026");
}
