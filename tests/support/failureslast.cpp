/*
 * Registers the listener for standard output while globals are initialised, before main().
 */
#include "failureslast.h"

#include <iostream>

[[maybe_unused]] static const bool listens = FailuresLast::listen(std::cout);
