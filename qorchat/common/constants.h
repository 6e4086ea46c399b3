#pragma once

// Dates and times as the user sees them.
constexpr char DATE_FORMAT[] = "yyyy-MM-dd";
constexpr char MINUTE_FORMAT[] = "yyyy-MM-dd hh:mm";

constexpr char PASSCODE_PATTERN[] = "^[0-9]{4,6}$";

/// In the user's cache folder: what fields offer while he types.
constexpr char COMPLETER_FOLDER[] = "completercache";
constexpr char QUICK_JOIN_FILE[] = "joinconf.data";

/// In the cache folder: the version that the user doesn't want.
constexpr char SKIPPED_VERSION_FOLDER[] = "skipver";
constexpr char SKIPPED_VERSION_FILE[] = "skipver.data";

/// The event loop's code that asks for a new start.
constexpr int EXIT_RESTART = 666;
