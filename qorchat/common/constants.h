#pragma once

// Dates and times as the user sees them.
constexpr char DATE_FORMAT[] = "yyyy-MM-dd";
constexpr char MINUTE_FORMAT[] = "yyyy-MM-dd hh:mm";
constexpr char SECOND_FORMAT[] = "yyyy-MM-dd hh:mm:ss";
constexpr char MIDNIGHT[] = "00:00:00";

/// The service's own provisioning, then the tenant's, which holds over it.
constexpr const char* PROVISION_KEYS[] = {"provision-sg", "provision-tenant"};

/// The systems as the service names them.
namespace PlatformName {
constexpr char WINDOWS[] = "WINDOWS";
constexpr char MAC[] = "MAC";
constexpr char LINUX[] = "LINUX";
constexpr char UOS[] = "UOS";
constexpr char ANDROID[] = "ANDROID";
constexpr char IOS[] = "IOS";
} // namespace PlatformName

constexpr char PASSCODE_PATTERN[] = "^[0-9]{4,6}$";

/// In the user's cache folder: what fields offer while he types.
constexpr char COMPLETER_FOLDER[] = "completercache";
constexpr char QUICK_JOIN_FILE[] = "joinconf.data";

/// In the cache folder: the version that the user doesn't want.
constexpr char SKIPPED_VERSION_FOLDER[] = "skipver";
constexpr char SKIPPED_VERSION_FILE[] = "skipver.data";

/// The event loop's code that asks for a new start.
constexpr int EXIT_RESTART = 666;
