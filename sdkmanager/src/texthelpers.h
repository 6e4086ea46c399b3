#pragma once

#include <string>
#include <vector>

namespace QORCLOUD {

/// The pieces between the separators, empty ones too; always at least one.
std::vector<std::string> qor_split(const std::string& text, char separator);
/// The text without one trailing "/".
std::string processSuffixSlashProperly(const std::string& text);
bool string_contains(const std::string& text, const std::string& part);
/// True for the empty text, too.
bool is_string_all_num(const std::string& text);
std::string str_toupper(std::string text);
std::string deleteBracesFromString(std::string text);
std::string deleteAllColonFromString(std::string text);

} // namespace QORCLOUD
