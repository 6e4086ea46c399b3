#pragma once

#include <cstdint>
#include <nlohmann/json.hpp>
#include <string>

/// Reading JSON from outside without exceptions: a missing member, a wrong type or a number out of range gives the
/// fallback. Writing never throws either: invalid UTF-8 is replaced.
namespace Qor::Json {

using nlohmann::json;

/// The parsed text, or a null value when it isn't JSON. One bad byte doesn't hide the rest: invalid UTF-8 is replaced,
/// and what is nested more than 100 levels deep is left out.
json parse(const std::string& text);

/// Compact text.
std::string dump(const json& value);

/// The member, or a null value; works on anything, also on what isn't an object.
const json& member(const json& object, const char* name);

std::string text(const json& object, const char* name, const std::string& fallback = {});
std::int64_t number(const json& object, const char* name, std::int64_t fallback = 0);
bool flag(const json& object, const char* name, bool fallback = false);

/// The member when it is an array, else an empty array; the same for objects.
const json& array(const json& object, const char* name);
const json& object(const json& object, const char* name);

/// For log lines: the compact text with every password, passcode, token, key and the like replaced by "***".
/// A text that isn't JSON gives only its size.
std::string masked(const json& value);
std::string masked(const std::string& text);

} // namespace Qor::Json
