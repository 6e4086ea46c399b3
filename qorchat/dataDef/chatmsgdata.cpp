#include "dataDef/chatmsgdata.h"

#include "tools/jsonreader.h"

struct ChatMsgData::TextMember
{
    const char* name;
    QString ChatMsgData::* field;
};

const ChatMsgData::TextMember ChatMsgData::textMembers[] = {
    {"sessionId", &ChatMsgData::m_sessionId},
    {"senderId", &ChatMsgData::m_senderId},
    {"senderName", &ChatMsgData::m_senderName},
    {"senderHeadUrl", &ChatMsgData::m_senderHeadUrl},
    {"receiverId", &ChatMsgData::m_receiverId},
    {"msgId", &ChatMsgData::m_msgId},
    {"msgTime", &ChatMsgData::m_msgTime},
    {"msgContent", &ChatMsgData::m_msgContent},
    {"userData", &ChatMsgData::m_userData},
    {"fileUuid", &ChatMsgData::m_fileUuid},
    {"fileName", &ChatMsgData::m_fileName},
    {"filePreviewUrl", &ChatMsgData::m_filePreviewUrl},
    {"fileDownloadUrl", &ChatMsgData::m_fileDownloadUrl},
    {"fileLocalPath", &ChatMsgData::m_fileLocalPath},
    {"fileEncryptKey", &ChatMsgData::m_fileEncryptKey},
};

QJsonObject ChatMsgData::toJson() const
{
    // Readers count on three numbers being texts.
    QJsonObject json{
        {"sessionType", QString::number(m_sessionType)},
        {"msgType", QString::number(m_msgType)},
        {"fileSize", QString::number(m_fileSize)},
        {"msgSeq", m_msgSeq},
    };
    for (const auto& [name, field] : textMembers) {
        json.insert(QLatin1String(name), this->*field);
    }
    return json;
}

void ChatMsgData::setData(const QJsonObject& object)
{
    const JsonReader json(object);
    for (const auto& [name, field] : textMembers) {
        this->*field = json.text(name);
    }
    m_sessionType = json.text("sessionType").toInt();
    m_msgType = json.text("msgType").toInt();
    m_fileSize = json.text("fileSize").toULongLong();
    m_msgSeq = json.integer64("msgSeq");
}

QString ChatMsgData::printInfo() const
{
    // The log may be sent in: it tells how long a text is, not what it says.
    const auto size = [](const QString& text) {
        return text.isEmpty() ? QString() : QStringLiteral("(%1 characters)").arg(text.size());
    };
    const std::pair<const char*, QString> lines[] = {
        {"sessionId", m_sessionId},
        {"sessionType", QString::number(m_sessionType)},
        {"senderId", m_senderId},
        {"senderName", size(m_senderName)},
        {"senderHeadUrl", size(m_senderHeadUrl)},
        {"receiverId", m_receiverId},
        {"msgId", m_msgId},
        {"msgType", QString::number(m_msgType)},
        {"msgTime", m_msgTime},
        {"msgContent", size(m_msgContent)},
        {"userData", size(m_userData)},
        {"msgSeq", QString::number(m_msgSeq)},
        {"fileUuid", m_fileUuid},
        {"fileName", size(m_fileName)},
        {"fileSize", QString::number(m_fileSize)},
        {"filePreviewUrl", size(m_filePreviewUrl)},
        {"fileDownloadUrl", size(m_fileDownloadUrl)},
        {"fileLocalPath", size(m_fileLocalPath)},
        {"msgState", QString::number(m_msgStatus)},
        {"lastMsgUnreadCount", QString::number(m_lastMsgUnreadCount)},
    };
    const QString separator = "\n ----- ----- ----- ----- ----- -----";
    QString info = separator;
    for (const auto& [name, value] : lines) {
        info += QStringLiteral("\n ") + name + " = " + value;
    }
    return info + separator;
}
