#pragma once

#include <nlohmann/json.hpp>
#include <string>

// Two tables of error texts: code -> {"en", "cn", "tw"}. They have no code in common.
extern const nlohmann::json& g_sdk_errcode_fallback;
extern const nlohmann::json& g_server_errcode_fallback;

/// One row of such a table.
struct QorErrorText
{
    const char* code;
    const char* en;
    const char* cn;
    const char* tw;
};

/// The JSON form of a table. The object is never destroyed: threads look texts up until the process ends.
template<std::size_t N>
const nlohmann::json& qorErrorTable(const QorErrorText (&rows)[N])
{
    auto& table = *new nlohmann::json(nlohmann::json::object());
    for (const auto& row : rows) {
        table[row.code] = {{"en", row.en}, {"cn", row.cn}, {"tw", row.tw}};
    }
    return table;
}

/// Turns error codes and SDK result numbers into texts for people, in one language for the whole process.
class QorErrcodeHelper
{
public:
    /// "en", "cn" or "tw"; at start it is "cn". With any other key each code is its own text.
    static int set_language(const std::string& lang);

    /// Joins the two tables; the first look-up does it by itself.
    static int load_fallback_file();

    /// Empty for "SUCCESS"; the code itself when there is no text for it.
    static std::string get_errmsg_from_code(const std::string& code);
    /// Empty for 0 and for numbers that mean nothing.
    static std::string get_errmsg_from_code(int number);
};
