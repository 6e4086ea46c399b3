#include "common/wqconfigmgr.h"
#include "logic/metatypes.h"

#include <cstdio>
#include <cstring>
#include <gtest/gtest.h>
#include <QApplication>

namespace {

/// Writes settings until it is killed: what a test does to the program in the middle of its work.
[[noreturn]] void writeForever()
{
    std::puts("writing");
    std::fflush(stdout);
    for (int round = 0;; ++round) {
        WqConfigMgr().setMyName(QString(20'000, QChar('a' + round % 26)));
    }
}

} // namespace

/// The offscreen platform never deletes its screen: held here, it doesn't count as a leak of ours.
QScreen* screen = nullptr;

int main(int argc, char** argv)
{
    testing::InitGoogleTest(&argc, argv);
    QApplication application(argc, argv);
    QApplication::setApplicationName("Qorcloud");
    screen = QApplication::primaryScreen();
    registerMetaTypes();
    if (argc > 1 && std::strcmp(argv[1], "write-settings") == 0) {
        writeForever();
    }
    return RUN_ALL_TESTS();
}
