#pragma once

#include <map>
#include <string>

struct FormPart
{
    std::string fileName; ///< empty for a plain field
    std::string content;
};

/// The parts of a multipart/form-data body by name; empty when it is none.
std::map<std::string, FormPart> readMultipart(const std::string& contentType, const std::string& body);

/// "a=b&c=d", decoded: a query, or the body of a simple web form.
std::map<std::string, std::string> readForm(const std::string& text);

/// "A%20b" to "A b"; a damaged escape stays as it is.
std::string decodeUrl(const std::string& text);

/// For texts that stand in an HTML page.
std::string escapeHtml(const std::string& text);
