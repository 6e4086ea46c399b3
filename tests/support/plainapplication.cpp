/*
 * Supplies an ordinary QApplication that needs no further preparation.
 */
#include "support/application.h"

std::unique_ptr<QApplication> newApplication(int& argc, char** argv)
{
    return std::make_unique<QApplication>(argc, argv);
}

void prepareApplication() {}
