#include "ui/CustomUI/wqcustomstyle.h"

#include <gtest/gtest.h>
#include <QApplication>

int main(int argc, char** argv)
{
    testing::InitGoogleTest(&argc, argv);
    QApplication application(argc, argv);
    // The offscreen platform never deletes its screen: held here, it doesn't count as a leak of ours.
    [[maybe_unused]] static const QScreen* volatile screen = QApplication::primaryScreen();
    QApplication::setQuitOnLastWindowClosed(false);
    WqCustomStyle::instance()->initGlobalStyle();
    return RUN_ALL_TESTS();
}
