#pragma once

#include <QtGlobal>

/// What comes from other people is limited where it is read, so that nobody holds the window or fills the disk of
/// another.
namespace Limits {

// In characters.
constexpr int NAME = 200;
constexpr int FIELD = 4000;        ///< of a record: an announcement, a remark, an address
constexpr int TEXT_SHOWN = 4000;   ///< of a message, also when it is copied; this client sends a quarter of it at most
constexpr int USER_DATA = 100'000; ///< of a message: its file, or thousands of people whom it mentions
constexpr int EMOJI_SHOWN = 300;   ///< of them: each can take milliseconds to draw
constexpr int SUMMARY_SHOWN = 600; ///< of a text that has room for a few lines

constexpr int PEOPLE_NAMED = 30; ///< by one notice

constexpr qint64 RECORD_BYTES = 4 << 20;
constexpr int RECORD_MESSAGES = 500;

/// A file that nobody here has asked for.
constexpr qint64 UNASKED_BYTES = 2 << 20;
constexpr qint64 PICTURE_PIXELS = 55'000'000; ///< phones of "50 megapixels" make a few more
constexpr int PORTRAIT_SIDE = 4096;

} // namespace Limits
