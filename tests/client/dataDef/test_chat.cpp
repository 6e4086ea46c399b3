/*
 * Checks that chat messages survive the way through JSON, that their log text keeps private fields
 * out, and that the chat models keep the role numbers and names QML relies on.
 */
#include "support/json.h"

#include "dataDef/chatmsgdata.h"
#include "dataDef/chatmsgmodeldata.h"
#include "dataDef/lastmsgmodeldata.h"

namespace {

TEST(ChatMessage, comesBackAsItWasSent)
{
    const QJsonObject empty = json(R"({"sessionId": "", "sessionType": "0", "senderId": "", "senderName": "",
        "senderHeadUrl": "", "receiverId": "", "msgId": "", "msgType": "0", "msgTime": "", "msgContent": "", "userData": "",
        "msgSeq": 0, "fileUuid": "", "fileName": "", "fileSize": "0", "filePreviewUrl": "", "fileDownloadUrl": "",
        "fileLocalPath": "", "fileEncryptKey": ""})");
    EXPECT_EQ(ChatMsgData().toJson(), empty);

    // The sequence number is 2^52 + 1, which a JSON double still holds exactly. The file size is
    // the largest unsigned 64-bit value, which a double cannot hold, so it travels as text.
    const QJsonObject sent = with(empty, json(R"({"sessionType": "1", "msgType": "4", "msgSeq": 4503599627370497,
        "fileSize": "18446744073709551615", "msgContent": "Hi", "fileEncryptKey": "k"})"));
    ChatMsgData message;
    message.setIsSuccess(2);
    message.setData(sent);
    EXPECT_EQ(message.toJson(), sent);
    EXPECT_EQ(message.getMsgSeq(), 4503599627370497);
    EXPECT_EQ(message.getIsSuccess(), 2);

    // A value of the wrong kind, or a negative size, falls back to its default. Fields that are
    // absent are reset too: the earlier "Hi" and "k" must be gone.
    message.setData(json(R"({"msgType": 4, "msgSeq": "5", "fileSize": "-1"})"));
    EXPECT_EQ(message.toJson(), empty);
}

TEST(ChatMessage, tellsTheLogNothingPrivate)
{
    ChatMsgData message;
    message.setMsgId("m1");
    message.setMsgContent("hush");
    // The user data holds a field's name, so neither this content nor a label of that spelling may
    // turn up in the log text.
    message.setUserData("FileEncryptKey");
    message.setFileDownloadUrl("https://files/secret");
    const QString info = message.printInfo();
    EXPECT_EQ(info.count('\n'), 22);
    EXPECT_TRUE(info.contains("\n msgId = m1\n"));
    for (const char* secret : {"hush", "FileEncryptKey", "secret"}) {
        EXPECT_FALSE(info.contains(secret)) << secret;
    }
}

TEST(ChatModels, nameTheirRolesForQml)
{
    EXPECT_EQ(ChatMsgModelData::roleNames().size(), 31);
    EXPECT_EQ(ChatMsgModelData::roleNames().value(266), "Role_SendeHeadUrl");
    EXPECT_EQ(ChatMsgModelData::roleNames().value(287), "Role_UserData");
    EXPECT_EQ(LastMsgModelData::roleNames().size(), 20);
    EXPECT_EQ(LastMsgModelData::roleNames().value(276), "Role_SortKey");
}

} // namespace
