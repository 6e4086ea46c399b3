#include "requestinput.h"
#include "wqimsdkutils.h"

std::string WqIMSDKUtils::chat_sendMessage(const std::string& id, const std::string& data)
{
    return RequestInput(id, data).chat("sendMessage");
}

std::string WqIMSDKUtils::chat_withdrawMessage(const std::string& id, const std::string& data)
{
    return RequestInput(id, data).chat("withdrawMessage");
}

std::string WqIMSDKUtils::chat_confirmMessage(const std::string& id, const std::string& data)
{
    return RequestInput(id, data).chat("confirmMessage");
}

std::string WqIMSDKUtils::chat_getRoomList(const std::string& id, const std::string& data)
{
    return RequestInput(id, data).chat("getRoomList");
}

std::string WqIMSDKUtils::chat_getRoomInfo(const std::string& id, const std::string& data)
{
    return RequestInput(id, data).chat("getRoomInfo");
}

std::string WqIMSDKUtils::chat_setRoomProfile(const std::string& id, const std::string& data)
{
    return RequestInput(id, data).chat("setRoomProfile");
}

std::string WqIMSDKUtils::chat_getOfflineMessage(const std::string& id, const std::string& data)
{
    return RequestInput(id, data).chat("getOfflineMessages");
}

std::string WqIMSDKUtils::chat_getOfflineNotice(const std::string& id, const std::string& data)
{
    return RequestInput(id, data).chat("getOfflineNotices");
}

std::string WqIMSDKUtils::chat_loadMissedMessage(const std::string& id, const std::string& data)
{
    return RequestInput(id, data).chat("loadMissedMessages");
}

std::string WqIMSDKUtils::chat_createDirectRoom(const std::string& id, const std::string& data)
{
    return RequestInput(id, data).chat("createDirectRoom");
}
