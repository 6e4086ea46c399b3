#pragma once

#include "precompiled_library.h"

#include <future>
#include <gmock/gmock.h>
