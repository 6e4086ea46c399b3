#pragma once

#include "transsdk.h"

#include <nlohmann/json.hpp>
#include <string>

/// What the transport of these tests does: it keeps the frames and says what the test wants it to say.
namespace Wire {

extern bool connected;

/// Answers each frame at once, from inside the sending; an empty text is no answer.
extern std::function<nlohmann::json(const nlohmann::json& frame)> answer;

void reset();
std::vector<std::string> frames();
nlohmann::json lastFrame();

void deliver(const std::string& text);
void deliver(const nlohmann::json& frame);
void push(const std::string& event, const nlohmann::json& elements);

} // namespace Wire
