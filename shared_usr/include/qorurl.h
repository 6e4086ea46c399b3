#pragma once

#include <string>
#include <string_view>

namespace Qor::Url {

/// One path segment or query value: everything but letters, digits and "-._~" becomes %XX.
/// The segments "." and ".." would still walk the path, so their dots are written as %2E.
std::string encode(const std::string& value);

/// For log lines: leaves of each link in the text the scheme and the host. The rest may hold a passcode in any form;
/// that of an invitation is in Base64.
std::string withoutLinks(std::string_view text);

} // namespace Qor::Url
