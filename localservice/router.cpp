#include "router.h"

#include "forms.h"
#include "state.h"

#include <charconv>
#include <optional>

using nlohmann::json;

namespace {

std::vector<std::string> split(const std::string& text, char separator)
{
    std::vector<std::string> parts;
    std::size_t begin = 0;
    for (std::size_t end; (end = text.find(separator, begin)) != std::string::npos; begin = end + 1) {
        parts.push_back(text.substr(begin, end - begin));
    }
    parts.push_back(text.substr(begin));
    return parts;
}

/// The parameters when the path fits the pattern.
std::optional<std::map<std::string, std::string>> match(const std::vector<std::string>& pattern,
                                                        const std::vector<std::string>& path)
{
    std::map<std::string, std::string> parameters;
    for (std::size_t i = 0; i < pattern.size(); ++i) {
        if (i >= path.size()) {
            return std::nullopt;
        }
        const std::string& expected = pattern[i];
        const bool isParameter = expected.size() > 2 && expected.front() == '{';
        if (!isParameter && expected != path[i]) {
            return std::nullopt;
        }
        if (!isParameter) {
            continue;
        }
        if (expected.compare(expected.size() - 4, 4, "...}") == 0) {
            std::string rest = path[i];
            for (std::size_t next = i + 1; next < path.size(); ++next) {
                rest += "/" + path[next];
            }
            parameters[expected.substr(1, expected.size() - 5)] = decodeUrl(rest);
            return parameters;
        }
        parameters[expected.substr(1, expected.size() - 2)] = decodeUrl(path[i]);
    }
    if (path.size() != pattern.size()) {
        return std::nullopt;
    }
    return parameters;
}

std::string valueOr(const std::map<std::string, std::string>& values, const std::string& name,
                    const std::string& fallback)
{
    const auto found = values.find(name);
    return found == values.end() ? fallback : found->second;
}

/// A request that a handler stumbles over must not end the service.
template<class Handler>
Answer guarded(Handler handler)
{
    try {
        return handler();
    } catch (const std::exception& error) {
        return Answer::failure("INTERNAL_SERVER_ERROR", 500, error.what());
    }
}

} // namespace

std::string Request::parameter(const std::string& name) const
{
    return valueOr(parameters, name, {});
}

std::string Request::queryText(const std::string& name, const std::string& fallback) const
{
    return valueOr(query, name, fallback);
}

long Request::queryNumber(const std::string& name, long fallback) const
{
    const std::string text = queryText(name);
    long number = fallback;
    std::from_chars(text.data(), text.data() + text.size(), number);
    return number;
}

Answer Answer::success(json data)
{
    Answer answer;
    answer.body = {{"status", 200}, {"type", "SUCCESS"}, {"data", std::move(data)}};
    return answer;
}

Answer Answer::failure(const std::string& type, int status, const std::string& message)
{
    Answer answer;
    answer.status = status;
    answer.body = {{"status", status}, {"type", type}};
    if (!message.empty()) {
        answer.body["errMsg"] = message;
    }
    return answer;
}

Answer Answer::file(Content content, std::string contentType)
{
    Answer answer;
    answer.content = std::move(content);
    answer.contentType = std::move(contentType);
    return answer;
}

Answer Answer::page(const std::string& title, const std::string& body)
{
    return file("<!DOCTYPE html><html><head><meta charset=\"utf-8\"><title>" + title +
                    "</title></head><body style=\"font-family:sans-serif;max-width:40em;margin:4em auto\"><h1>" +
                    title + "</h1>" + body + "</body></html>",
                "text/html;charset=UTF-8");
}

void Router::add(const std::string& verb, const std::string& pattern, Route route, Access access)
{
    m_routes.push_back({verb, split(pattern, '/'), std::move(route), access});
}

void Router::addOpen(const std::string& verb, const std::string& pattern, Route route)
{
    add(verb, pattern, std::move(route), Access::Anyone);
}

void Router::addMethod(const std::string& name, Method method, Access access)
{
    m_methods[name] = {std::move(method), access};
}

void Router::addQueue(const std::string& name, Method method, Access access)
{
    m_queues[name] = {std::move(method), access};
}

Answer Router::answer(Request& request) const
{
    const auto mark = request.path.find('?');
    if (mark != std::string::npos) {
        request.query = readForm(request.path.substr(mark + 1));
        request.path.resize(mark);
    }
    const auto path = split(request.path, '/');
    for (const Entry& entry : m_routes) {
        if (entry.verb != request.verb) {
            continue;
        }
        auto parameters = match(entry.pattern, path);
        if (!parameters) {
            continue;
        }
        if (request.userId.empty() && entry.access == Access::SignedIn) {
            return Answer::failure("UNAUTHORIZED", 401);
        }
        request.parameters = std::move(*parameters);
        return guarded([&] { return entry.route(m_state, request); });
    }
    return Answer::failure("NOT_FOUND", 404, request.verb + " " + request.path + " is not served here");
}

Answer Router::call(Session& session, const std::string& method, const json& params) const
{
    return callOneOf(m_methods, method, session, params);
}

Answer Router::take(Session& session, const std::string& queue, const json& payload) const
{
    return callOneOf(m_queues, queue, session, payload);
}

Answer Router::callOneOf(const Methods& methods, const std::string& name, Session& session, const json& params)
{
    const auto found = methods.find(name);
    if (found == methods.end()) {
        return Answer::failure("METHOD_NOT_FOUND", 404, name + " is not served here");
    }
    const auto& [method, access] = found->second;
    if (session.userId.empty() && access == Access::SignedIn) {
        return Answer::failure("UNAUTHORIZED", 401);
    }
    return guarded([&, &method = method] { return method(session, params); });
}
