/*
 * Runs the widget tests under an application with the global style applied. Initialising
 * GoogleMock initialises GoogleTest as well.
 */
#include "ui/CustomUI/wqcustomstyle.h"

#include <gmock/gmock.h>
#include <QApplication>

int main(int argc, char** argv)
{
    testing::InitGoogleMock(&argc, argv);
    QApplication application(argc, argv);
    QApplication::setApplicationName("Qorcloud");
    QApplication::setQuitOnLastWindowClosed(false);
    WqCustomStyle::instance()->initGlobalStyle();
    return RUN_ALL_TESTS();
}
