#include "instance.h"
#include "qorchat/wqsingleapplication.h"

#include <gmock/gmock.h>
#include <QTemporaryDir>

/// The tests, or with "--client LINK" a start of the client up to where a second one ends.
int main(int argc, char** argv)
{
    setApplicationIdentity();
    if (argc == 3 && QByteArray(argv[1]) == "--client") {
        WqSingleApplication application(argc, argv, instanceNames().server);
        return application.handOver(argv[2]) ? 0 : 1;
    }
    const QTemporaryDir home;
    qputenv("TZ", "UTC");
    qputenv("XDG_CONFIG_HOME", home.filePath("config").toLocal8Bit());
    qputenv("XDG_CACHE_HOME", home.filePath("cache").toLocal8Bit());
    qputenv("XDG_RUNTIME_DIR", home.path().toLocal8Bit());
    WqSingleApplication application(argc, argv, instanceNames().server);
    testing::InitGoogleMock(&argc, argv);
    return RUN_ALL_TESTS();
}
