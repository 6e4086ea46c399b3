#pragma once

#include <nlohmann/json.hpp>
#include <string>

/// The frames in which call signals, and everything else for the server's queues, travel.
class WqConfSignalToJson
{
public:
    /// Whether this is one of CONFSIGNAL::METHOD.
    static bool isSignal(const std::string& method);
    /// Empty for a signal that isn't JSON.
    static std::string commonSend(const std::string& method, const std::string& signal);
    /// Whose frame has this id; empty when it is no signal's.
    static std::string methodOf(const std::string& id);
    /// A call of the server's one method with this parameter.
    static std::string rabbitmqWrapper(const std::string& id, const nlohmann::json& carrier);
};
