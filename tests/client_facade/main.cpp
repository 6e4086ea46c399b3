#include "common/trustedauthorities.h"
#include "facadetest.h"
#include "logic/metatypes.h"

#include <QApplication>

LocalService& service()
{
    static LocalService instance;
    return instance;
}

int main(int argc, char** argv)
{
    testing::InitGoogleTest(&argc, argv);
    qputenv("QOR_ASSUME_NETWORK", "1");
    service();
    QApplication application(argc, argv);
    QApplication::setApplicationName("Qorcloud");
    // The offscreen platform never deletes its screen: held here, it doesn't count as a leak of ours.
    [[maybe_unused]] static const QScreen* volatile screen = QApplication::primaryScreen();
    trustAuthorityFile();
    registerMetaTypes();
    return RUN_ALL_TESTS();
}
