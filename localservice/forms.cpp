#include "forms.h"

#include <algorithm>
#include <charconv>

namespace {

/// The value of name="..." in a header line.
std::string quotedValue(const std::string& header, const std::string& name)
{
    const std::string start = name + "=\"";
    const auto begin = header.find("; " + start);
    if (begin == std::string::npos) {
        return {};
    }
    const auto from = begin + 2 + start.size();
    return header.substr(from, header.find('"', from) - from);
}

} // namespace

std::map<std::string, FormPart> readMultipart(const std::string& contentType, const std::string& body)
{
    const auto mark = contentType.find("boundary=");
    if (mark == std::string::npos) {
        return {};
    }
    std::string boundary = contentType.substr(mark + 9);
    boundary = boundary.substr(0, boundary.find(';'));
    boundary.erase(std::remove(boundary.begin(), boundary.end(), '"'), boundary.end());

    std::map<std::string, FormPart> parts;
    const std::string separator = "\r\n--" + boundary;
    // The first boundary has no line break before it.
    auto begin = body.compare(0, boundary.size() + 2, "--" + boundary) == 0 ? boundary.size() + 2
                                                                            : body.find(separator) + separator.size();
    while (begin < body.size() && body.compare(begin, 2, "\r\n") == 0) {
        const auto headersEnd = body.find("\r\n\r\n", begin);
        if (headersEnd == std::string::npos) {
            break;
        }
        const auto end = body.find(separator, headersEnd + 2);
        if (end == std::string::npos) {
            break;
        }
        const std::string headers = body.substr(begin, headersEnd - begin);
        const auto from = std::min(headersEnd + 4, end);
        parts[quotedValue(headers, "name")] = {quotedValue(headers, "filename"), body.substr(from, end - from)};
        begin = end + separator.size();
    }
    return parts;
}

std::map<std::string, std::string> readForm(const std::string& text)
{
    std::map<std::string, std::string> form;
    for (std::size_t begin = 0; begin < text.size();) {
        const auto end = std::min(text.find('&', begin), text.size());
        std::string pair = text.substr(begin, end - begin);
        std::replace(pair.begin(), pair.end(), '+', ' ');
        const auto equals = std::min(pair.find('='), pair.size());
        form[decodeUrl(pair.substr(0, equals))] = equals < pair.size() ? decodeUrl(pair.substr(equals + 1)) : "";
        begin = end + 1;
    }
    return form;
}

std::string decodeUrl(const std::string& text)
{
    std::string decoded;
    for (std::size_t i = 0; i < text.size(); ++i) {
        unsigned value = 0;
        const char* digits = text.data() + i + 1;
        if (text[i] == '%' && i + 2 < text.size() && std::from_chars(digits, digits + 2, value, 16).ptr == digits + 2) {
            decoded += static_cast<char>(value);
            i += 2;
        } else {
            decoded += text[i];
        }
    }
    return decoded;
}

std::string escapeHtml(const std::string& text)
{
    static const std::map<char, const char*> escapes = {
        {'&', "&amp;"}, {'<', "&lt;"}, {'>', "&gt;"}, {'"', "&quot;"}, {'\'', "&#39;"}};
    std::string escaped;
    for (const char letter : text) {
        const auto found = escapes.find(letter);
        if (found == escapes.end()) {
            escaped += letter;
        } else {
            escaped += found->second;
        }
    }
    return escaped;
}
