/*
 * Gives a test program the client's own application object, and registers its metatypes and global
 * style for the tests.
 */
#include "support/application.h"

#include "instance.h"
#include "logic/metatypes.h"
#include "qorchat/wqsingleapplication.h"
#include "ui/CustomUI/wqcustomstyle.h"

std::unique_ptr<QApplication> newApplication(int& argc, char** argv)
{
    return std::make_unique<WqSingleApplication>(argc, argv, instanceNames().server);
}

void prepareApplication()
{
    registerMetaTypes();
    WqCustomStyle::instance()->initGlobalStyle();
}
