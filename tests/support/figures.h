#pragma once

#include <ostream>

/// Where a program that measures prints. What it logs goes to a file beside it.
std::ostream& figures();
