#include "qorjson.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace Qor::Json {

namespace {

const json& emptyOf(json::value_t type)
{
    static const auto& none = *new json;
    static const auto& list = *new json(json::array());
    static const auto& record = *new json(json::object());
    return type == json::value_t::array ? list : type == json::value_t::object ? record : none;
}

bool isSecret(std::string name)
{
    static constexpr std::array words{"password", "passwd", "pwd",     "passcode",    "token",    "secret",
                                      "zak",      "jwt",    "filekey", "bindingcode", "authcode", "hostkey"};
    std::transform(name.begin(), name.end(), name.begin(), [](unsigned char c) { return std::tolower(c); });
    return std::any_of(words.begin(), words.end(),
                       [&](const char* word) { return name.find(word) != std::string::npos; });
}

void maskIn(json& value)
{
    if (value.is_object()) {
        for (auto& item : value.items()) {
            if (isSecret(item.key()) && !item.value().is_boolean()) {
                item.value() = "***";
            } else {
                maskIn(item.value());
            }
        }
    } else if (value.is_array()) {
        for (auto& item : value) {
            maskIn(item);
        }
    } else if (value.is_string()) { // requests carry whole JSON texts as members
        const auto inner = parse(value.get_ref<const std::string&>());
        if (inner.is_structured()) {
            value = masked(inner);
        }
    }
}

} // namespace

json parse(const std::string& text)
{
    // Writing a value walks it by recursion, so what is nested too deeply is left out.
    const auto isShallow = [](int depth, json::parse_event_t, const json&) { return depth < 100; };
    auto value = json::parse(text, isShallow, false);
    if (value.is_discarded()) { // dump() replaces invalid UTF-8; it quotes the text, which is taken back
        value = json::parse(json::parse(dump(json(text))).get_ref<const std::string&>(), isShallow, false);
    }
    return value.is_discarded() ? json() : value;
}

std::string dump(const json& value)
{
    return value.dump(-1, ' ', false, json::error_handler_t::replace);
}

const json& member(const json& object, const char* name)
{
    if (object.is_object()) {
        if (const auto found = object.find(name); found != object.end()) {
            return *found;
        }
    }
    return emptyOf(json::value_t::null);
}

std::string text(const json& object, const char* name, const std::string& fallback)
{
    const auto& value = member(object, name);
    return value.is_string() ? value.get<std::string>() : fallback;
}

std::int64_t number(const json& object, const char* name, std::int64_t fallback)
{
    const auto& value = member(object, name);
    if (value.is_number_unsigned()) {
        const auto wide = value.get<std::uint64_t>();
        return wide <= std::uint64_t(INT64_MAX) ? std::int64_t(wide) : fallback;
    }
    if (value.is_number_integer()) {
        return value.get<std::int64_t>();
    }
    if (value.is_number_float()) {
        const auto real = value.get<double>();
        return std::abs(real) < 9.0e18 ? std::int64_t(real) : fallback;
    }
    return fallback;
}

bool flag(const json& object, const char* name, bool fallback)
{
    const auto& value = member(object, name);
    return value.is_boolean() ? value.get<bool>() : fallback;
}

const json& array(const json& object, const char* name)
{
    const auto& value = member(object, name);
    return value.is_array() ? value : emptyOf(json::value_t::array);
}

const json& object(const json& object, const char* name)
{
    const auto& value = member(object, name);
    return value.is_object() ? value : emptyOf(json::value_t::object);
}

std::string masked(const json& value)
{
    auto copy = value;
    maskIn(copy);
    return dump(copy);
}

std::string masked(const std::string& text)
{
    const auto value = parse(text);
    return value.is_structured() ? masked(value) : std::to_string(text.size()) + " bytes";
}

} // namespace Qor::Json
