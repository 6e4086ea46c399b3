/*
 * Runs the message code as the signed-in user u-anna and compares the texts and flags that come
 * out of it. Static functions of WqMsgCtrl judge mentions and format sizes and times, while
 * transferMsgData turns a stored message into what a list item shows. Messages from the service go
 * through readChatMessage, whose result is empty when the message is not to be shown.
 */
#include "business/chatmessagereader.h"
#include "logic/wqmsgctrl.h"
#include "support/session.h"
#include "tools/jsonreader.h"
#include "tools/limits.h"

#include <QDateTime>

namespace {

using MessageRecords = InSession;

TEST_F(MessageRecords, mentionOnlyWholeIds)
{
    // A mention counts when a whole field between the bars matches, in either the bar form or the
    // JSON form.
    for (const char* mentions : {"u-anna|", "u-ben|0|", "ALL|", R"({"mentions":["u-anna"]})"}) {
        EXPECT_TRUE(WqMsgCtrl::mentionsMe(mentions)) << mentions;
    }
    // These come close without matching: u-annabel begins with the user's id, u10 contains a 0,
    // and u-sally contains "all".
    for (const char* mentions : {"u-annabel|", "u10|", "u-sally|", ""}) {
        EXPECT_FALSE(WqMsgCtrl::mentionsMe(mentions)) << mentions;
    }
    ChatMsgData msg;
    msg.setMsgType(MsgKind::Mention);
    // The JSON becomes the bar form. The number 1 is no string and doesn't appear as an id, and
    // the burn mark comes last.
    msg.setUserData(R"({"mentions":["a",1],"burn":"BURN_ON"})");
    WqMsgCtrl::praseUserData(msg);
    EXPECT_EQ(msg.getUserData(), "a||BURN_ON");
}

TEST_F(MessageRecords, showSizesAndTimes)
{
    // Units change at powers of 1024, before rounding: 1048575 is one byte short of a megabyte, so
    // it stays in KB and rounds up to 1024.0. The last size doesn't fit into 32 bits.
    const std::pair<quint64, const char*> sizes[] = {
        {0, "0B"}, {1023, "1023B"}, {1536, "1.5KB"}, {1048575, "1024.0KB"}, {1048576, "1.0MB"}, {5368709120, "5.0GB"}};
    for (const auto& [bytes, text] : sizes) {
        EXPECT_EQ(WqMsgCtrl::getFileSize(bytes), text);
    }
    const qint64 old = QDateTime({2020, 3, 4}, {14, 30}).toMSecsSinceEpoch();
    EXPECT_EQ(WqMsgCtrl::getMsgTime(0), "");
    EXPECT_EQ(WqMsgCtrl::getMsgTime(old), "20-03-04");
    EXPECT_EQ(WqMsgCtrl::getFullMsgTime(old), "2020-03-04 14:30");
    const qint64 today = QDateTime(QDate::currentDate(), {16, 24}).toMSecsSinceEpoch();
    EXPECT_EQ(WqMsgCtrl::getMsgTime(today), "16:24");
    EXPECT_EQ(WqMsgCtrl::getFullMsgTime(today), "16:24");
}

TEST_F(MessageRecords, offerAnOwnWithdrawnTextForTenMinutes)
{
    const auto offersEditing = [](const char* sender, qint64 age) {
        ChatMsgData msg;
        msg.setMsgType(MsgKind::Withdrawn);
        msg.setSenderId(sender);
        msg.setUserData("text");
        msg.setMsgTime(QString::number(QDateTime::currentMSecsSinceEpoch() - age));
        ChatMsgModelData item;
        WqMsgCtrl::Instance()->transferMsgData(msg, item);
        return item.msgBtnShow;
    };
    // Ten minutes are 600'000 ms, so an age of 601'000 is one second too old.
    EXPECT_TRUE(offersEditing("u-anna", 1000));
    EXPECT_FALSE(offersEditing("u-anna", 601'000));
    EXPECT_FALSE(offersEditing("u-ben", 1000));
}

TEST_F(MessageRecords, putNoticesIntoWords)
{
    const char* two = R"([{"_id":"a","name":"Al"},{"_id":"b","name":"Bo"}])";
    const char* me = R"([{"_id":"u-anna"},{"_id":"a","name":"Al"}])";
    // The sentence "dropped" stands for an empty result. That happens when others remove people
    // other than the user, and when the user's own leaving is reported.
    const struct
    {
        const char *kind, *sender, *text, *sentence;
    } cases[] = {
        {"au", "u-anna", two, "you invited Al、Bo to join the group"},
        {"au", "u-ben", me, "Ben invited you to join the group"},
        {"ru", "u-ben", me, "You were removed from the group chat by Ben"},
        {"ru", "u-anna", two, "You removed Al、Bo from the group chat"},
        {"ru", "u-ben", two, "dropped"},
        {"ul", "a", R"({"_id":"a","name":"Al"})", "Al leave the group"},
        {"ul", "u-anna", R"({"_id":"u-anna"})", "dropped"},
        {"r", "u-ben", "Team", "Ben changed group name to \"Team\""},
        {"subscription-role-added", "u-ben", R"({"_id":"a","name":"Al"})", "Al becomes the new group manager"},
        {"room_changed_announcement", "u-ben", "Hello", "@Mention All \nHello"},
        {"room_changed_privacy", "u-ben", "", "dropped"},
        {"other", "u-ben", "as it came", "as it came"},
    };
    for (const auto& [kind, sender, text, sentence] : cases) {
        const QJsonObject notice{{"_id", "1"},       {"rid", "g"},
                                 {"msgType", "246"}, {"t", kind},
                                 {"msg", text},      {"u", QJsonObject{{"_id", sender}, {"senderName", "Ben"}}}};
        const auto msg = readChatMessage(notice, context);
        EXPECT_EQ(msg ? msg->getMsgContent() : "dropped", sentence);
    }
}

TEST_F(MessageRecords, holdNoMoreThanCanBeShown)
{
    const QString flood(1'000'000, 'x');
    QJsonObject message{{"_id", "1"}, {"rid", "g"}, {"msgType", 1}, {"msg", flood}, {"userData", flood}};
    const auto msg = readChatMessage(message, context);
    ASSERT_TRUE(msg);
    // Long text is cut to its beginning, but oversized user data is discarded whole, and an
    // oversized id makes the whole message fail.
    EXPECT_EQ(msg->getMsgContent(), beginningOf(flood, Limits::TEXT_SHOWN));
    EXPECT_EQ(msg->getUserData(), "");
    message.insert("_id", flood);
    EXPECT_FALSE(readChatMessage(message, context));
}

} // namespace
