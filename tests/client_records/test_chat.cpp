/*
 * Checks the data classes behind the chat: messages survive the way through JSON, their log text
 * keeps private values out, and the models keep their role names. The last test compares the
 * meta-objects of three classes with the types known to Qt.
 */
#include "recordtest.h"

#include "common/wqappcontext.h"
#include "common/wqconnectmanager.h"
#include "dataDef/chatmsgdata.h"
#include "dataDef/chatmsgmodeldata.h"
#include "dataDef/lastmsgmodeldata.h"
#include "dataDef/metatypes.h"
#include "logic/wqconfctrl.h"

#include <QMetaMethod>

namespace {

TEST(ChatMessage, comesBackAsItWasSent)
{
    // The complete form of a message without values. The types, and the file size, are numbers
    // written as strings, while msgSeq is a plain number.
    const QJsonObject empty = json(R"({"sessionId": "", "sessionType": "0", "senderId": "", "senderName": "",
        "senderHeadUrl": "", "receiverId": "", "msgId": "", "msgType": "0", "msgTime": "", "msgContent": "", "userData": "",
        "msgSeq": 0, "fileUuid": "", "fileName": "", "fileSize": "0", "filePreviewUrl": "", "fileDownloadUrl": "",
        "fileLocalPath": "", "fileEncryptKey": ""})");
    EXPECT_EQ(ChatMsgData().toJson(), empty);

    // The sequence number is 2^52 + 1, which a double in JSON still holds exactly but 32 bits
    // don't. The file size is 2^64 - 1, which a double would round, hence the string.
    const QJsonObject sent = with(empty, json(R"({"sessionType": "1", "msgType": "4", "msgSeq": 4503599627370497,
        "fileSize": "18446744073709551615", "msgContent": "Hi", "fileEncryptKey": "k"})"));
    ChatMsgData message;
    message.setIsSuccess(2);
    message.setData(sent);
    EXPECT_EQ(message.toJson(), sent);
    EXPECT_EQ(message.getMsgSeq(), 4503599627370497);
    EXPECT_EQ(message.getIsSuccess(), 2);

    // Each value has the wrong form: a number for a string, a string for a number, and a negative
    // size. All fall back to their defaults, and fields that are absent, such as msgContent, are
    // reset too.
    message.setData(json(R"({"msgType": 4, "msgSeq": "5", "fileSize": "-1"})"));
    EXPECT_EQ(message.toJson(), empty);
}

TEST(ChatMessage, tellsTheLogNothingPrivate)
{
    ChatMsgData message;
    message.setMsgId("m1");
    message.setMsgContent("hush");
    // The value equals the name of a field, so the check below fails if either of them is printed.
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
    // QML finds roles by these exact names. The samples by number notice a role that moves because
    // another was inserted before it.
    EXPECT_EQ(ChatMsgModelData::roleNames().size(), 31);
    EXPECT_EQ(ChatMsgModelData::roleNames().value(266), "Role_SendeHeadUrl");
    EXPECT_EQ(ChatMsgModelData::roleNames().value(287), "Role_UserData");
    EXPECT_EQ(LastMsgModelData::roleNames().size(), 20);
    EXPECT_EQ(LastMsgModelData::roleNames().value(276), "Role_SortKey");
}

/// Qt drops a signal between threads when a parameter isn't registered under the name that the signal uses.
TEST(MetaTypes, coverEverySignal)
{
    registerMetaTypes();
    for (const QMetaObject* type :
         {&WqConnectManager::staticMetaObject, &WqConfCtrl::staticMetaObject, &WqAppContext::staticMetaObject}) {
        // Starts at methodOffset() to skip what is inherited from QObject. Slots and invokable
        // methods are covered along with the signals.
        for (int i = type->methodOffset(); i < type->methodCount(); ++i) {
            const QMetaMethod method = type->method(i);
            for (const QByteArray& parameter : method.parameterTypes()) {
                // A reference can't cross threads, and a pointer may only within one.
                const bool crosses = !parameter.endsWith('&') && !parameter.endsWith('*');
                // QMetaType::type() gives 0 for a name that isn't registered.
                EXPECT_TRUE(!crosses || QMetaType::type(parameter)) << method.methodSignature().data();
            }
        }
    }
}

} // namespace
