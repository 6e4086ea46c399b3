#pragma once

#include <string>

/// A random identifier of version 4, in lower case. Any thread may ask.
std::string uuid4_generate();
