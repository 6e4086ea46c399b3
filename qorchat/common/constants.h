#pragma once

/// A date and a time as the user sees them.
constexpr char MINUTE_FORMAT[] = "yyyy-MM-dd hh:mm";

constexpr char PASSCODE_PATTERN[] = "^[0-9]{4,6}$";

/// In the user's cache folder: what fields offer while he types.
constexpr char COMPLETER_FOLDER[] = "completercache";
constexpr char QUICK_JOIN_FILE[] = "joinconf.data";
