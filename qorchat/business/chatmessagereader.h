#pragma once

#include "dataDef/chatmsgdata.h"

#include <optional>

class JsonReader;
class WqAppContext;

/// The service's message object as a record, a system notice being put into words. Nothing for a notice that isn't
/// shown, and for an object that names no message.
std::optional<ChatMsgData> readChatMessage(const JsonReader& object, const WqAppContext& context);
