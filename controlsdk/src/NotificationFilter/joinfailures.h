#pragma once

#include <string>

/// The error code for the reason with which the engine's join has failed. A reason without one stands for itself.
std::string parseJoinMeetingFailReason(const std::string& reason);
