#pragma once

namespace Qor {

/// What a log must not hold: the value of whatever has one of these words in its name, in any case.
constexpr const char* SECRET_WORDS[] = {"passw", "pwd",     "passcode",    "token",    "secret",  "zak",
                                        "jwt",   "filekey", "bindingcode", "authcode", "hostkey", "streamkey"};

} // namespace Qor
