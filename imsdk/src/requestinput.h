#pragma once

#include "qorjson.h"

/// Reads what a request needs from a command's JSON text, and writes the frame. Once a member was missing or had
/// another type, every frame is empty.
class RequestInput
{
public:
    using json = nlohmann::json;

    RequestInput(const std::string& id, const std::string& data);

    json any(const char* name);
    json text(const char* name);
    json text(const char* name, const char* fallback); ///< when it is missing
    json flag(const char* name, bool fallback);
    json integer(const char* name);
    std::string segment(const char* name); ///< a text, escaped to stand in a path or a query

    const json& all() const { return m_data; }

    /// A REST call through the websocket.
    std::string rest(const char* verb, const std::string& url, const json& body = nullptr) const;
    std::string restWithText(const char* verb, const std::string& url, const std::string& payload) const;

    /// A direct call of a server method.
    std::string method(const char* name, const json& params) const;

    /// A call of the chat service, whose parameter is "msgobj".
    std::string chat(const char* name);

private:
    bool has(const char* name) const;

    const std::string& m_id;
    const json m_data;
    bool m_complete = true;
    bool m_emptySegment = false;
};
