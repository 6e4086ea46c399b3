#pragma once

#include "conflayout.h"
#include "wqconflayout.h"

class CCManagerInternal;

/// The tiles of a server's layout in a rectangle: the windows in their order, then the automatic ones that found
/// somebody. The time, in milliseconds since 1970, turns the loops.
std::vector<QORCLOUD::CONF::UserLayout> placeServerLayout(const QORCLOUD::WqConfLayout& layout,
                                                          const QORCLOUD::QorRECT& rect, CCManagerInternal& agent,
                                                          std::int64_t now);
