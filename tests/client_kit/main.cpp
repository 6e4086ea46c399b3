/*
 * Runs the tests under an application with the global style applied; closing the last window
 * doesn't quit it.
 */
#include "ui/CustomUI/wqcustomstyle.h"

#include <gtest/gtest.h>
#include <QApplication>

int main(int argc, char** argv)
{
    testing::InitGoogleTest(&argc, argv);
    QApplication application(argc, argv);
    QApplication::setQuitOnLastWindowClosed(false);
    WqCustomStyle::instance()->initGlobalStyle();
    return RUN_ALL_TESTS();
}
