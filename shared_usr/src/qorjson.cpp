#include "qorjson.h"

#include "qorsecrets.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <iterator>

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
    std::transform(name.begin(), name.end(), name.begin(), [](unsigned char c) { return std::tolower(c); });
    return std::any_of(std::begin(SECRET_WORDS), std::end(SECRET_WORDS),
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

/// Writing a value walks it by recursion, so what is nested too deeply is left out.
void prune(json& value, int levels)
{
    if (!value.is_structured()) {
        return;
    }
    if (levels == 0) {
        value.clear();
    }
    for (auto& item : value) {
        prune(item, levels - 1);
    }
}

/// The UTF-16 unit of the escape with which the text begins; 0 for anything else.
unsigned escapedUnit(std::string_view text)
{
    unsigned unit = 0;
    const bool isEscape = text.size() >= 6 && text.substr(0, 2) == "\\u" &&
                          std::from_chars(text.data() + 2, text.data() + 6, unit, 16).ptr == text.data() + 6;
    return isEscape ? unit : 0;
}

/// Copies the escape with which the text begins, and tells its length. Half a surrogate pair becomes U+FFFD.
std::size_t mendEscape(std::string_view text, std::string& mended)
{
    const auto kindOf = [](unsigned unit) { return unit & 0xFC00; };
    const unsigned kind = kindOf(escapedUnit(text));
    const bool isPair = kind == 0xD800 && kindOf(escapedUnit(text.substr(6))) == 0xDC00;
    if (!isPair && (kind == 0xD800 || kind == 0xDC00)) {
        mended += "\\ufffd";
        return 6;
    }
    const auto escape = text.substr(0, isPair ? 12 : 2);
    mended += escape;
    return escape.size();
}

/// Copies the number with which the text begins, and tells its length. One that no double can hold becomes null.
std::size_t mendNumber(std::string_view text, std::string& mended)
{
    const auto number = text.substr(0, text.find_first_not_of("+-.0123456789eE"));
    double value = 0;
    const auto [end, error] = std::from_chars(number.data(), number.data() + number.size(), value);
    mended += error == std::errc::result_out_of_range ? "null" : number;
    return number.size();
}

/// The text without the faults for which the parser would refuse all of it, though they spoil one value only.
std::string mend(const std::string& damaged)
{
    // dump() replaces invalid UTF-8; it quotes the text, which is taken back.
    const auto valid = json::parse(dump(json(damaged))).get<std::string>();
    std::string mended;
    bool isInText = false;
    for (std::string_view rest = valid; !rest.empty();) {
        const char first = rest.front();
        if (isInText && first == '\\') {
            rest.remove_prefix(mendEscape(rest, mended));
        } else if (!isInText && (first == '-' || (first >= '0' && first <= '9'))) {
            rest.remove_prefix(mendNumber(rest, mended));
        } else {
            isInText = isInText != (first == '"');
            mended += first;
            rest.remove_prefix(1);
        }
    }
    return mended;
}

} // namespace

json parse(const std::string& text)
{
    constexpr int MOST_LEVELS = 100;
    auto value = json::parse(text, nullptr, false);
    if (value.is_discarded()) {
        value = json::parse(mend(text), nullptr, false);
    }
    if (value.is_discarded()) {
        return {};
    }
    prune(value, MOST_LEVELS - 1);
    return value;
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
