#pragma once

#include <string>

namespace Qor::Url {

/// One path segment or query value: everything but letters, digits and "-._~" becomes %XX.
/// The segments "." and ".." would still walk the path, so their dots are written as %2E.
std::string encode(const std::string& value);

} // namespace Qor::Url
