#pragma once

#include <string>

/// A picture file made small enough for a chat's list, upright; empty for what can't be shown as a picture.
std::string thumbnailOf(const std::string& picture);
