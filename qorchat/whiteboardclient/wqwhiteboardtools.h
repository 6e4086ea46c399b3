#pragma once

#include <QJsonArray>
#include <QJsonObject>

/// The first part of a request's id, by which its answer is known.
namespace WhiteboardOperation {
inline constexpr char GroupCreate[] = "quivvelWhiteboard-groupCreate";
inline constexpr char PageList[] = "quivvelWhiteboard-pageList";
inline constexpr char History[] = "quivvelWhiteboard-history";
inline constexpr char PageCreate[] = "quivvelWhiteboard-pageCreate";
inline constexpr char PageSwitch[] = "quivvelWhiteboard-pageSwitch";
inline constexpr char PageDelete[] = "quivvelWhiteboard-pageDelete";
inline constexpr char PageClear[] = "quivvelWhiteboard-pageClear";
inline constexpr char RecordWrite[] = "whiteboardRecord-Write";
inline constexpr char RecordUpdate[] = "whiteboardRecord-Update";
inline constexpr char RecordDelete[] = "whiteboardRecord-Delete";
} // namespace WhiteboardOperation

/// The texts in which the whiteboard speaks with the service.
namespace WqWhiteboardTools {

/// Reads up to the first NUL. Empty for a text that holds no object.
QJsonObject stringToJson(const QString& text);
QString jsonToString(const QJsonObject& object);

/// A whole request. Its one parameter is a REST call or a message for the queue.
QString methodCall(const QString& id, const QJsonArray& params);
/// The path is taken from the whiteboard service's root.
QJsonObject restCall(const QString& verb, const QString& path, const QJsonObject& payload);

} // namespace WqWhiteboardTools
