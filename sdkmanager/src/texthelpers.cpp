#include "texthelpers.h"

#include <algorithm>

namespace QORCLOUD {

namespace {

std::string without(std::string text, const std::string& letters)
{
    const auto unwanted = [&](char c) { return letters.find(c) != std::string::npos; };
    text.erase(std::remove_if(text.begin(), text.end(), unwanted), text.end());
    return text;
}

} // namespace

std::vector<std::string> qor_split(const std::string& text, char separator)
{
    std::vector<std::string> pieces;
    std::size_t start = 0;
    for (auto end = text.find(separator); end != std::string::npos; end = text.find(separator, start)) {
        pieces.push_back(text.substr(start, end - start));
        start = end + 1;
    }
    pieces.push_back(text.substr(start));
    return pieces;
}

std::string processSuffixSlashProperly(const std::string& text)
{
    return !text.empty() && text.back() == '/' ? text.substr(0, text.size() - 1) : text;
}

bool string_contains(const std::string& text, const std::string& part)
{
    return text.find(part) != std::string::npos;
}

bool is_string_all_num(const std::string& text)
{
    return text.find_first_not_of("0123456789") == std::string::npos;
}

std::string str_toupper(std::string text)
{
    for (auto& c : text) {
        c = c >= 'a' && c <= 'z' ? char(c - 'a' + 'A') : c;
    }
    return text;
}

std::string deleteBracesFromString(std::string text)
{
    return without(std::move(text), "{}");
}

std::string deleteAllColonFromString(std::string text)
{
    return without(std::move(text), ":");
}

} // namespace QORCLOUD
