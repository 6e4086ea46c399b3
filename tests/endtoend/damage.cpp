/*
 * Makes copies of a JSON value, each altered in at most one place, to try out code that reads it.
 * damagedCopies and spoilt call each other to reach nested values, and this ends at scalars and
 * empty containers, for which damagedCopies returns nothing.
 */
#include "damage.h"

using nlohmann::json;

namespace {

std::vector<json> replacementsFor(const json& value)
{
    const auto largest = std::numeric_limits<std::int64_t>::max();
    if (value.is_number()) {
        return {"many", -1, 0, std::numeric_limits<int>::max(), largest, -largest, 1e300};
    }
    if (value.is_string()) {
        return {json::array({7}), 1e300, "", "../unknown%1'<b>", std::to_string(largest)};
    }
    return {"text", value.is_array() ? json::object() : json::array({nullptr})};
}

/// What may stand in its place: something else, or itself with a fault inside.
std::vector<json> spoilt(const json& value)
{
    std::vector<json> all = replacementsFor(value);
    for (json& copy : damagedCopies(value)) {
        all.push_back(std::move(copy));
    }
    // Ordinary text does not parse and gives a discarded value instead of an exception; as that is
    // no object, nothing is added for it.
    const json inner = value.is_string() ? json::parse(value.get<std::string>(), nullptr, false) : json();
    for (const json& copy : inner.is_object() ? damagedCopies(inner) : std::vector<json>()) {
        all.push_back(copy.dump());
    }
    return all;
}

} // namespace

std::vector<json> damagedCopies(const json& whole)
{
    std::vector<json> copies;
    const auto damage = [&](const auto& place) {
        // The member is missing in the first copy and replaced in the others: {"a":1} gives {} and
        // seven copies with another a.
        copies.emplace_back(whole).erase(place);
        for (json& replacement : spoilt(whole[place])) {
            copies.emplace_back(whole)[place] = std::move(replacement);
        }
    };
    if (whole.is_object()) {
        for (const auto& member : whole.items()) {
            damage(member.key());
        }
    } else if (whole.is_array() && !whole.empty()) {
        damage(whole.size() - 1); // Its elements are read alike.
    }
    return copies;
}
