#include "requestinput.h"

#include "qorurl.h"
#include "wqimsdkutils.h"

using nlohmann::json;

RequestInput::RequestInput(const std::string& id, const std::string& data)
    : m_id(id)
    , m_data(Qor::Json::parse(data))
{
}

bool RequestInput::has(const char* name) const
{
    return m_data.is_object() && m_data.contains(name);
}

json RequestInput::any(const char* name)
{
    m_complete = m_complete && has(name);
    return Qor::Json::member(m_data, name);
}

json RequestInput::text(const char* name)
{
    const auto value = any(name);
    m_complete = m_complete && value.is_string();
    return value;
}

json RequestInput::text(const char* name, const char* fallback)
{
    return has(name) ? text(name) : json(fallback);
}

json RequestInput::flag(const char* name, bool fallback)
{
    if (!has(name)) {
        return fallback;
    }
    m_complete = m_complete && m_data[name].is_boolean();
    return m_data[name];
}

json RequestInput::integer(const char* name)
{
    const auto value = any(name);
    m_complete = m_complete && value.is_number_integer();
    return value;
}

std::string RequestInput::segment(const char* name)
{
    const auto value = text(name);
    const auto plain = value.is_string() ? value.get<std::string>() : std::string();
    m_emptySegment = m_emptySegment || plain.empty();
    return Qor::Url::encode(plain);
}

std::string RequestInput::rest(const char* verb, const std::string& url, const json& body) const
{
    return restWithText(verb, url, Qor::Json::dump(body));
}

std::string RequestInput::restWithText(const char* verb, const std::string& url, const std::string& payload) const
{
    // Without its id, the deletion of one thing would read as the deletion of all.
    const bool tooWide = m_emptySegment && verb == std::string("delete");
    return m_complete && !tooWide ? WqIMSDKUtils::quivvlCommonWrapper(m_id, url, verb, payload) : std::string();
}

std::string RequestInput::method(const char* name, const json& params) const
{
    return m_complete ? Qor::Json::dump({{"id", m_id}, {"method", name}, {"msg", "method"}, {"params", params}})
                      : std::string();
}

std::string RequestInput::chat(const char* name)
{
    const json call{{"method", name}, {"params", any("msgobj")}};
    return method("quivvel", json::array({{{"payload", Qor::Json::dump(call)}, {"type", "MQ_CHAT"}}}));
}
