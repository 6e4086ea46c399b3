#pragma once

#include <atomic>
#include <chrono>
#include <condition_variable>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

#include <nlohmann/json.hpp>
#include <spdlog/spdlog.h>

/// Never called: what it uses is instantiated once, here, and not again for every source.
inline std::string instantiateJson(const std::string& text)
{
    nlohmann::json json = nlohmann::json::parse(text, nullptr, false);
    json["list"].push_back({{"text", text}, {"number", 1}, {"flag", true}});
    return json == json.at("list") || json.contains(text) ? json.value("text", text) : json.dump();
}
