#pragma once

#include <nlohmann/json.hpp>
#include <vector>

/// Copies of a document with one member each missing, of a wrong type, huge or unknown. A text that holds a JSON
/// object is damaged within, too.
std::vector<nlohmann::json> damagedCopies(const nlohmann::json& whole);
