// The message controller in a whole client, against the local service.

#include "files.h"
#include "logic/msgpaths.h"
#include "logic/wqsqlmgr.h"
#include "storedchat.h"
#include "support/fulldisk.h"
#include "support/plainclient.h"
#include "support/signedinclient.h"
#include "tools/limits.h"
#include "tools/savefile.h"
#include "ui/CustomUI/wqmsgtip.h"
#include "ui/MainUI/mainpanelwgt.h"

#include <QSqlDatabase>
#include <QSqlQuery>
#include <QThread>

namespace {

// Runs a real client against the local service and watches it from three sides: what the service
// holds, what the client has stored, and what its signals announced. The counters belong to the
// fixture, not to the client, so they go on counting when a test ends one client and starts the
// next. Connections hang on ears, a member, so they end before the base class is taken down.
class Messages : public SignedInClient
{
protected:
    Messages()
    {
        keepToasts();
        QObject::connect(ctrl, &WqMsgCtrl::sig_onMsgTip, &ears,
                         [this](const QString&, const ChatMsgData& msg) { tips.append(msg.getMsgContent()); });
        QObject::connect(ctrl, &WqMsgCtrl::sig_onAddDataList, &ears,
                         [this](const QString& sessionId, const QList<ChatMsgData>& list) {
                             // Adds up list entries rather than distinct messages, and only for
                             // Ben's conversation. A message announced twice therefore counts
                             // twice, which is how the tests notice repeats that the stored list
                             // would not show.
                             shownCount += sessionId == WITH_BEN ? list.size() : 0;
                         });
    }

    bool start() { return signIn() && waitForChat(); }

    /// Ben writes, and whoever is connected hears it.
    void benWrites(const std::string& text, int count = 1, int kind = 1, const std::string& userData = {},
                   const std::string& id = {})
    {
        service.run([&](State& state) {
            Chat::Room& room = *state.part<Chat>().room(state, WITH_BEN, "u-ben", "t-harbour");
            for (int made = 0; made < count; ++made) {
                Chat::Message message;
                message.id = id.empty() ? "ben-" + std::to_string(++m_lastId) : id;
                message.senderId = "u-ben";
                message.text = text;
                message.type = kind;
                message.userData = userData;
                state.part<Chat>().post(state, room, message);
            }
        });
    }

    // Puts the file on the service first, six bytes in a single piece, and only then posts the
    // message that refers to it, so that the client can fetch it as soon as it hears of it. The
    // text "secret" is there to be missed: it must not turn up in a tip when the mark asks for
    // burning.
    void benSendsPicture(const std::string& id, const std::string& name, const std::string& mark = {})
    {
        service.run([](State& state) {
            state.part<Files>().files["f-1"] = {"a", "t-harbour", "u-ben", {WITH_BEN}, 6, 1, {{1, "pixels"}}, true};
        });
        const nlohmann::json info{{"PictureInfo", {{"FileUuid", "f-1"}, {"FileName", name}}}, {"mark", mark}};
        benWrites("secret", 1, MsgKind::Picture, info.dump(), id);
    }

    /// Whether the conversation with Ben is seen is then for the test to say.
    void openUnseen()
    {
        shown<MainPanelWgt>()->window()->hide();
        const auto ben = QSharedPointer<WqPerson>::create();
        ben->setId("u-ben");
        emit ctrl->sig_setCurChatInfo(ben, SessionType::Person);
        settle();
        ctrl->setChatSeen(false);
    }

    bool holds(int count)
    {
        return waitFor([=] { return stored().size() == count; });
    }
    bool newestIs(int state)
    {
        // The id is checked as well, because an empty conversation has no newest message, and the
        // state of a blank one must not pass for an answer.
        return waitFor([=] { return !newest().getMsgId().isEmpty() && newest().getIsSuccess() == state; });
    }
    // Writes into the test's home folder and returns the full path. The default content matters
    // only in not being empty, since an empty file is refused.
    QString file(const QString& name, const QByteArray& content = "content")
    {
        writeFile(home.filePath(name), content);
        return home.filePath(name);
    }

    WqMsgCtrl* const ctrl = WqMsgCtrl::Instance();
    QObject ears;
    QStringList tips;
    int shownCount = 0;

private:
    int m_lastId = 0;
};

TEST_F(Messages, areUnreadUntilTheirConversationIsSeen)
{
    ASSERT_TRUE(start());
    EXPECT_TRUE(waitFor([] { return unread("u-annau-sofia") == 2; })) << "what followed her own last message";
    openUnseen();
    benWrites("hello", 3);
    benWrites("a notice", 1, MsgKind::Notice);
    ASSERT_TRUE(holds(4));
    // Four are stored and four tips were given, but the notice does not count as unread: 3 + 1
    // stored, 3 unread.
    EXPECT_EQ(unread(), 3);
    EXPECT_EQ(tips.size(), 4);

    ctrl->setChatSeen(true);
    EXPECT_TRUE(waitFor([] { return unread() == 0; }));
    benWrites("while she looks");
    // The fifth message, after three greetings and a notice, has number 5. Waiting for its
    // confirmation first makes the next check mean something, as the count was already 0 before
    // the message came.
    EXPECT_TRUE(waitFor([&] { return served(service).members.at("u-anna").confirmed == 5; }));
    EXPECT_EQ(unread(), 0);
}

TEST_F(Messages, thatWereReadAreConfirmedAfterARestart)
{
    ASSERT_TRUE(start());
    openUnseen();
    benWrites("hello", 2);
    ASSERT_TRUE(waitFor([] { return unread() == 2; }));
    service.forgetReceived();
    // The service gets the confirmation but does not act on it. The client has then read two
    // messages of which the service knows nothing, and only a restarted client can put that right.
    service.ignoreNext("confirmMessage");
    ctrl->setChatSeen(true);
    ASSERT_TRUE(waitFor([&] { return !service.received("confirmMessage").empty(); }));
    client.reset();
    benWrites("meanwhile");

    ASSERT_TRUE(start());
    // The confirmed number must reach 2 and not 3: the two greetings were read, while "meanwhile"
    // came with no client running and has to stay unread.
    EXPECT_TRUE(waitFor([&] { return served(service).members.at("u-anna").confirmed == 2; }));
    EXPECT_TRUE(waitFor([] { return unread() == 1; }));
}

TEST_F(Messages, withdrawnBeforeTheirAcceptanceAreWithdrawnForTheSender)
{
    ASSERT_TRUE(start());
    QObject::connect(ctrl, &WqMsgCtrl::sig_sendMessage, &ears, [this](const ChatMsgData& msg) {
        // Without an event loop: the service has the message, and its acceptance waits.
        for (const QDeadlineTimer limit(30'000); served(service).messages.empty() && !limit.hasExpired();) {
            QThread::yieldCurrentThread();
        }
        // Asks for the withdrawal inside the handler, before control returns to the event loop, so
        // the client has not yet handled the answer that brings the message its number.
        emit ctrl->sig_withdrawMessage(msg);
    });
    ctrl->sendText(SessionType::Person, "u-ben", "too hasty");
    ASSERT_TRUE(waitFor([] { return newest().getMsgType() == MsgKind::Withdrawn; }));
    EXPECT_TRUE(newest().getMsgContent().startsWith("You withdr"));
    // The number shows that the acceptance was still taken in, while the type and text show that
    // it did not turn the message back into a sent one.
    EXPECT_EQ(newest().getMsgSeq(), 1);
}

TEST_F(Messages, tellWhatOfThemHasChanged)
{
    ASSERT_TRUE(start());
    QStringList news;
    const auto hear = [&](auto signal, const QString& name) {
        QObject::connect(ctrl, signal, &ears, [&news, name](const QString&, const QString&, int value) {
            news << name + QString::number(value);
        });
    };
    hear(&WqMsgCtrl::sig_onUpdateIsSuccess, "left ");
    hear(&WqMsgCtrl::sig_onUpdateReadStatus, "read ");
    hear(&WqMsgCtrl::sig_onUpdateUnReadCount, "unread ");
    QObject::connect(ctrl, &WqMsgCtrl::sig_onUpdateFileInfo, &ears, [&](const QString& id, const ChatMsgData& msg) {
        if (id == WITH_BEN && !msg.getFileDownloadUrl().isEmpty()) {
            news << msg.getFileName();
        }
    });
    service.refuseNext("sendMessage");
    ctrl->sendFile(SessionType::Person, "u-ben", file("plan.txt"));
    ASSERT_TRUE(newestIs(SendState::Failed));
    ctrl->reSendMessage(newest());
    ASSERT_TRUE(newestIs(SendState::Sent));
    // Stands in for the database's own announcement that the message was read; the next line
    // relies on the change being visible as soon as the emit returns.
    emit WqSqlMgr::Instance()->sig_updateReadStatus(WITH_BEN, newest().getMsgId(), ReadState::Read);
    EXPECT_EQ(newest().getReadStatus(), ReadState::Read);
    // The order is the point. The download address is known before the first sending is refused
    // (left 0), the second sending succeeds (left 1), and reading changes the status before the
    // count. The file name appears once, so sending again does not announce the file a second
    // time.
    EXPECT_EQ(news.join(", ").toStdString(), "plan.txt, left 0, left 1, read 1, unread 0");
    // The handlers hold references to news, a local variable that is gone before ears is, so they
    // must be cut off here.
    QObject::disconnect(ctrl, nullptr, &ears, nullptr);
}

TEST_F(Messages, followWhatAnotherDeviceDoes)
{
    ASSERT_TRUE(start());
    benWrites("hello", 3);
    ASSERT_TRUE(waitFor([] { return unread() == 3; }));
    PlainClient phone(service);
    phone.login("anna@harbour.test", "t-harbour");
    // Confirms up to number 2 of 3 from the other device, which leaves one message unread here.
    phone.chat("confirmMessage", "confirm-message", {{"rid", WITH_BEN}, {"lsMsgSeq", 2}});
    EXPECT_TRUE(waitFor([] { return unread() == 1; }));

    phone.chat("setRoomProfile", "set-room-profile",
               {{"rid", WITH_BEN}, {"profile", {{"key", "top"}, {"value", true}}}});
    phone.chat("sendMessage", "send-message", {{"rid", WITH_BEN}, {"_id", "own"}, {"msg", "from the phone"}});
    ASSERT_TRUE(holds(4));
    // Her own message comes in from the service like one of Ben's, but must be filed with Ben as
    // its receiver. It raises neither the unread count, still 1, nor the tips, still 3.
    EXPECT_EQ(newest().getReceiverId(), "u-ben");
    EXPECT_EQ(unread(), 1) << "it may be something forwarded";
    EXPECT_EQ(tips.size(), 3);
    EXPECT_TRUE(appContext()->getRoomPtrByID(WITH_BEN)->getTop());

    phone.chat("withdrawMessage", "withdraw-message", {{"rid", WITH_BEN}, {"_id", "own"}});
    EXPECT_TRUE(waitFor([] { return newest().getMsgContent().startsWith("You withdr"); }));
}

TEST_F(Messages, ofALongAbsenceAllComeOnceDespiteRefusals)
{
    // The variable can only raise the number: when it is unset or not a number it reads as 0, and
    // 1600 is used.
    const int many = std::max(1600, qEnvironmentVariableIntValue("MESSAGES_WHILE_AWAY")); // a batch and two pieces
    ASSERT_TRUE(start());
    benWrites("before", 2);
    ASSERT_TRUE(holds(2));
    // Deletes the second message on this computer only. The service still has it, so the later
    // batch must not bring it back.
    emit ctrl->sig_delDataByMsgId(WITH_BEN, "ben-2");
    client.reset();

    PlainClient ben(service);
    ben.login("ben@harbour.test", "t-harbour");
    ben.chat("withdrawMessage", "withdraw-message", {{"rid", WITH_BEN}, {"_id", "ben-1"}});
    service.dropConnections();
    benWrites("meanwhile", many);
    // Each of these requests fails once, so catching up succeeds only if the client asks again at
    // every one of the three stages.
    service.refuseNext("getRoomList");
    service.refuseNext("getOfflineMessages");
    service.refuseNext("loadMissedMessages");
    ASSERT_TRUE(signIn());
    ASSERT_TRUE(waitFor([&] { return shownCount >= many + 2; }));

    const QList<ChatMsgData> all = stored();
    // Of the two early messages ben-1 remains, now withdrawn, and ben-2 stays deleted, which makes
    // 1 + many. With 1600 that is 1601 stored, while 2 + 1600 = 1602 were shown and the last
    // number is 1602.
    ASSERT_EQ(all.size(), many + 1);
    EXPECT_EQ(shownCount, many + 2);
    EXPECT_EQ(all.first().getMsgType(), MsgKind::Withdrawn);
    EXPECT_EQ(all.last().getMsgSeq(), many + 2);
    EXPECT_EQ(unread(), many + 1);
    // Both tips are from before the absence; messages caught up on afterwards give none.
    EXPECT_EQ(tips.size(), 2);
}

TEST_F(Messages, ofBeforeTheFirstBatchStayAwayAndGapsAfterItAreFilled)
{
    benWrites("old", 1200);
    ASSERT_TRUE(start());
    // The first batch ends at 1000 messages, so the oldest 200 of the 1200 are left out, and the
    // later filling of a gap must not fetch them.
    ASSERT_TRUE(holds(1000));
    ASSERT_TRUE(waitFor([] { return unread("u-annau-sofia") == 2; })); // Ben's have filled the batch.
    // Clears the record of requests, so that the count at the end covers only what the gap causes.
    service.forgetReceived();
    service.run([](State& state) {
        // Puts a message straight into the room's list instead of posting it, so no client is
        // told. It takes the next number, and the message posted after it makes the client find
        // one number missing.
        auto& messages = state.part<Chat>().room(state, WITH_BEN, "u-ben", "t-harbour")->messages;
        Chat::Message unheard = messages.back();
        unheard.id = "unheard";
        unheard.time = state.tick();
        ++unheard.number;
        unheard.type = MsgKind::Notice;
        unheard.notice = "r";
        // The name ends at the last underscore, so "a_1b %2" is expected back. The underscore
        // inside it must survive, and so must %2, which looks like a placeholder of QString::arg.
        unheard.text = "a_1b %2_1";
        messages.push_back(unheard);
    });
    benWrites("new");
    ASSERT_TRUE(holds(1002));
    EXPECT_TRUE(stored().at(1000).getMsgContent().endsWith("changed group name to \"a_1b %2\""));
    // The message that filled the gap gives no tip, although it is stored between the old ones and
    // the new one.
    EXPECT_EQ(tips, QStringList{"new"});
    EXPECT_EQ(service.received("loadMissedMessages").size(), 1U);
}

TEST_F(Messages, ofAQuietConversationComeToANewComputer)
{
    service.run([](State& state) {
        Chat::Room& sofia = *state.part<Chat>().room(state, "u-annau-sofia", "u-anna", "t-harbour");
        // Marks everything in Sofia's conversation as read on the service. With nothing unread
        // there, and Ben's 1000 messages filling the batch, her messages must still come, and with
        // an unread count of 0.
        sofia.members.at("u-anna").confirmed = sofia.messages.back().number;
    });
    benWrites("busy", 1000);
    ASSERT_TRUE(start());
    ASSERT_TRUE(holds(1000));
    EXPECT_TRUE(waitFor([] { return !stored("u-annau-sofia").isEmpty(); }));
    EXPECT_EQ(unread("u-annau-sofia"), 0);
}

TEST_F(Messages, comeOnAfterTheServiceHasForgottenTheirRoom)
{
    benWrites("before", 1100);
    ASSERT_TRUE(start());
    ASSERT_EQ(shownCount, 1000);
    client.reset();
    // Erases the room under its key, tenant and room id joined by a slash. The next message makes
    // a new room whose numbers start over: they reach only 1050, below the 1100 the client could
    // know of, and must not be taken for old ones.
    service.run([](State& state) { state.part<Chat>().rooms.erase(std::string("t-harbour/") + WITH_BEN); });
    benWrites("after", 1050);
    ASSERT_TRUE(signIn());
    // 1000 from the first batch and 1050 from the new room. The ids go on from ben-1101, so none
    // of them repeats one from before.
    EXPECT_TRUE(waitFor([&] { return shownCount == 2050; }));
}

TEST_F(Messages, thatFailedKeepTheirIdAndLeaveOnce)
{
    ASSERT_TRUE(start());
    service.refuseNext("sendMessage");
    // The last argument lists the mentioned ids, each ended by a bar; "u-ben|" arrives at the
    // service as a list with one entry.
    ASSERT_TRUE(ctrl->sendText(SessionType::Group, "g-redesign", "@Ben look", "u-ben|"));
    ASSERT_TRUE(waitFor([] { return newest("g-redesign").getIsSuccess() == SendState::Failed; }));
    const ChatMsgData failed = newest("g-redesign");
    ASSERT_TRUE(ctrl->reSendMessage(failed));
    // The first call has already put the message on its way, so a second one with the same old
    // copy is refused instead of sending it twice.
    EXPECT_FALSE(ctrl->reSendMessage(failed));
    ASSERT_TRUE(waitFor([] { return newest("g-redesign").getIsSuccess() == SendState::Sent; }));
    EXPECT_EQ(served(service, "g-redesign").messages.back().id, failed.getMsgId().toStdString());
    EXPECT_EQ(served(service, "g-redesign").messages.back().userData, R"({"mentions":["u-ben"]})");

    // The answer is lost with the connection; the next batch shows that the message did leave.
    service.loseAnswerNext("sendMessage");
    ctrl->sendText(SessionType::Person, "u-ben", "did it leave?");
    ASSERT_TRUE(waitFor([&] { return served(service).messages.size() == 1; }));
    service.dropConnections();
    EXPECT_TRUE(newestIs(SendState::Sent));
    EXPECT_EQ(newest().getMsgSeq(), 1);
    // The message comes back with the batch but is recognised by its id: it gets its number and
    // the state Sent without being shown again.
    EXPECT_EQ(shownCount, 1);
}

TEST_F(Messages, leaveInTheirOrderAndABrokenUploadKeepsItsMessage)
{
    ASSERT_TRUE(start());
    // Holds up the end of the file's upload, so that "cd" is ready long before the file and would
    // overtake it if the order were not kept.
    service.delayNext("/finish/", std::chrono::milliseconds(200));
    ctrl->sendText(SessionType::Person, "u-ben", "ab");
    ASSERT_TRUE(ctrl->sendFile(SessionType::Person, "u-ben", file("main.m")));
    // The chosen file disappears as soon as sendFile has returned; the message must go all the
    // same.
    QFile::remove(home.filePath("main.m"));
    ctrl->sendText(SessionType::Person, "u-ben", "cd");
    ASSERT_TRUE(waitFor([&] { return served(service).messages.size() == 3; }));
    EXPECT_EQ(served(service).messages[1].type, MsgKind::File);
    ASSERT_TRUE(newestIs(SendState::Sent));

    service.cutNext("/file/upload/");
    // A text of 1001 characters travels as an uploaded file, which is why cutting an upload makes
    // a typed message fail.
    ctrl->sendText(SessionType::Person, "u-ben", QString(1001, 'x'));
    ASSERT_TRUE(waitFor([] { return stored().size() == 4 && newest().getIsSuccess() == SendState::Failed; }));
    // A new client has to find the failed message with its content still there, as the check of
    // all 1001 characters on the service shows.
    ASSERT_TRUE(start());
    ASSERT_TRUE(ctrl->reSendMessage(newest()));
    ASSERT_TRUE(newestIs(SendState::Sent));
    service.run([id = newest().getFileUuid().toStdString()](State& state) {
        EXPECT_EQ(state.part<Files>().files[id].content(), std::string(1001, 'x'));
    });

    service.answerNext("/finish/", {{"msg", {{"errorType", "FILE_EXPIRED"}, {"message", "The file has expired."}}}},
                       404);
    ctrl->sendFile(SessionType::Person, "u-ben", file("forgotten.bin"));
    EXPECT_TRUE(tells("Upload failed"));
    ASSERT_TRUE(newestIs(SendState::Failed));

    ChatMsgData again = newest();
    // Hands over a copy whose time is a minute later than that of the stored message, so the
    // message must be found without relying on its time.
    again.setMsgTime(QString::number(again.getMsgTime().toLongLong() + 60'000)); // Others have written meanwhile.
    service.answerNext("/upload/ready", {{"msg", {{"errorType", "IMAGE_TOO_LARGE"}, {"message", "1048576"}}}}, 413);
    ASSERT_TRUE(ctrl->reSendMessage(again));
    // The service states its limit in bytes: 1048576 is 1024 * 1024 and is shown as 1.0MB.
    EXPECT_TRUE(tells("Image can not be larger than 1.0MB"));
    EXPECT_FALSE(QFile::exists(again.getFileLocalPath()));

    service.answerNext("/upload/ready", {{"msg", {{"errorType", "FILE_TOO_LARGE"}, {"message", "1048576"}}}}, 413);
    ctrl->sendFile(SessionType::Person, "u-ben", file("large.bin"));
    EXPECT_TRUE(tells("File can not be larger than 1.0MB"));
    // What is left is "ab", main.m, "cd" and the long text. A file refused for its size takes its
    // message with it, both when it had failed before, like forgotten.bin, and when it is new,
    // like large.bin.
    EXPECT_TRUE(holds(4));
}

TEST_F(Messages, passAFileWhoseUploadTakesLongButOnlyTexts)
{
    ASSERT_TRUE(start());
    for (const char* name : {"film.mp4", "cover.zip"}) {
        // Set once for each file, so that both uploads are slow and neither text can arrive behind
        // a quick one.
        service.delayNext("/file/upload/", std::chrono::seconds(4));
        ASSERT_TRUE(ctrl->sendFile(SessionType::Person, "u-ben", file(name)));
    }
    ctrl->sendText(SessionType::Person, "u-ben", "What do you think?");
    ctrl->sendText(SessionType::Person, "u-ben", "I'll be late.");
    ASSERT_TRUE(waitFor([&] { return served(service).messages.size() == 4; }));
    const auto arrived = served(service).messages;
    EXPECT_EQ(arrived[0].text, "What do you think?");
    EXPECT_EQ(arrived[1].text, "I'll be late.");
    // Texts may pass the files, but the files do not pass each other: the film was sent first and
    // still arrives ahead of the archive.
    EXPECT_NE(arrived[2].userData.find("film.mp4"), std::string::npos);
}

TEST_F(Messages, thatAreLongPassFilmsToo)
{
    ASSERT_TRUE(start());
    for (const char* name : {"1.mp4", "2.mp4", "3.mp4", "4.mp4"}) {
        service.delayNext("/file/upload/", std::chrono::seconds(5));
        ASSERT_TRUE(ctrl->sendFile(SessionType::Person, "u-ben", file(name)));
    }
    // All four uploads must be under way before the long text is sent, since it needs an upload of
    // its own and has to get one beside them.
    ASSERT_TRUE(waitFor([&] { return service.received("/file/upload/").size() == 4; }));
    ctrl->sendText(SessionType::Person, "u-ben", QString(1001, 'x'));
    ctrl->sendText(SessionType::Person, "u-ben", "What do you think?");
    ASSERT_TRUE(waitFor([&] { return served(service).messages.size() >= 2; }));
    // The short text stays behind the long one, which was sent before it and takes the first
    // place; the two pass the films together.
    EXPECT_EQ(served(service).messages[1].text, "What do you think?");
}

TEST_F(Messages, thatWereTypedStayWhenTheirFileIsRefused)
{
    ASSERT_TRUE(start());
    service.answerNext("/upload/ready", {{"msg", {{"errorType", "OVER_MAX_UPLOADS"}}}}, 429);
    ctrl->sendText(SessionType::Person, "u-ben", QString(1001, 'x'));
    EXPECT_TRUE(tells("simultaneous uploads"));
    // Unlike a chosen file that is too large, a typed text is kept as a failed message, because
    // nothing else holds what was written. It can be sent again after each refusal, and the third
    // attempt meets no prepared answer.
    ASSERT_TRUE(newestIs(SendState::Failed));
    service.answerNext("/upload/ready", {{"msg", {{"errorType", "INVALID_FILE_TYPE"}}}}, 415);
    ASSERT_TRUE(ctrl->reSendMessage(newest()));
    EXPECT_TRUE(tells("Invalid file type"));
    ASSERT_TRUE(newestIs(SendState::Failed));
    ASSERT_TRUE(ctrl->reSendMessage(newest()));
    EXPECT_TRUE(newestIs(SendState::Sent));
}

TEST_F(Messages, carryAsPicturesWhatCanBeShown)
{
    ASSERT_TRUE(start());
    QImage(9, 9, QImage::Format_Mono).save(home.filePath("dot.png"));
    // 64 million pixels at one bit each, so only about 8 MB on disk. This one must go as a file
    // although it is a valid image.
    QImage(8000, 8000, QImage::Format_Mono).save(home.filePath("huge.bmp"));
    const std::pair<QString, int> files[] = {{home.filePath("dot.png"), MsgKind::Picture},
                                             {home.filePath("huge.bmp"), MsgKind::File},
                                             {file("renamed.jpg"), MsgKind::File},
                                             {file("plan.svg"), MsgKind::Picture}};
    for (const auto& [path, kind] : files) {
        ASSERT_TRUE(ctrl->sendFile(SessionType::Person, "u-ben", path));
        // The path is copied into the capture by name because a lambda cannot capture a structured
        // binding directly before C++20. Waiting for the file's own name keeps the check from
        // looking at the message of the previous round.
        ASSERT_TRUE(waitFor([path = path] { return path.endsWith('/' + newest().getFileName()); }));
        EXPECT_EQ(newest().getMsgType(), kind) << qPrintable(path);
    }
}

TEST_F(Messages, thatCannotGoAreRefusedWithAReason)
{
    ASSERT_TRUE(start());
    const std::pair<QString, const char*> files[] = {{file("empty.txt", ""), "empty file"},
                                                     {file("it's.txt"), "special characters"},
                                                     {file(QString(34, QChar(0x6D77))), "too long"},
                                                     {home.filePath("absent"), "can't be read"}};
    for (const auto& [path, reason] : files) {
        EXPECT_FALSE(ctrl->sendFile(SessionType::Person, "u-ben", path));
        EXPECT_TRUE(tells(reason));
    }
    service.run([](State& state) { state.part<Chat>().group("g-redesign")->isEncrypted = true; });
    // Set in the client as well as on the service, so the refusals do not depend on when the
    // client hears of the change.
    appContext()->getGroupByID("g-redesign")->setIsEncrypted(true);
    const ChatMsgData some = newest("g-redesign");
    EXPECT_FALSE(ctrl->sendText(SessionType::Group, "g-redesign", "plain"));
    EXPECT_FALSE(ctrl->sendFile(SessionType::Group, "g-redesign", file("plain.txt")));
    EXPECT_FALSE(ctrl->forwardMsg(SessionType::Group, "g-redesign", some));
    EXPECT_FALSE(ctrl->forwardMsgsMerge(SessionType::Group, "g-redesign", {some}));
    EXPECT_TRUE(tells("encrypted group"));
    // The refusal has to come before any upload: no request for a file in a room may have been
    // made.
    EXPECT_TRUE(service.received("/storemgr/1.0/file/room").empty());

    emit ctrl->sig_withdrawMessage(newest("g-dinner")); // Ben's, in a group that isn't hers
    EXPECT_TRUE(tells("could not be withdrawn"));
    service.refuseNext("setRoomProfile");
    emit ctrl->sig_setRoomProfile("g-dinner", "mute", true);
    EXPECT_TRUE(tells("could not be changed"));
    // The client must not keep a setting that the service has turned down.
    EXPECT_FALSE(appContext()->getRoomPtrByID("g-dinner")->getMute());
}

TEST_F(Messages, ofAPeerReachNoPathOutsideTheirFolder)
{
    ASSERT_TRUE(start());
    benSendsPicture("../../id", "../../../name.png");
    ASSERT_TRUE(waitFor([] { return !newest().getFileLocalPath().isEmpty(); }));
    const QString path = newest().getFileLocalPath();
    // Two steps up from the file lead to the folder for received files, so the file lies in a
    // folder of its own directly below it, whatever "../" the id and name contain. cleanPath works
    // on the text alone.
    EXPECT_EQ(QDir::cleanPath(path + "/../.."), appContext()->myRecvFilePath());
    EXPECT_EQ(readFile(thumbnailPath(path)), "pixels");

    const QString record = file("r/record.json", R"({"MergeMsgs": [
        {"msgId": "x", "msgType": "6", "fileName": "..", "fileLocalPath": "/etc/passwd"},
        {"msgId": "x|1", "msgType": "1", "fileLocalPath": "/etc/passwd"}]})");
    const QList<ChatMsgData> records = WqMsgCtrl::praseMergeMsgsFile(record);
    ASSERT_EQ(records.size(), 2);
    // The path given in the record is ignored. The file is placed beside the record, in a folder
    // named after the entry's position, and the name ".." becomes "_". The position is also added
    // to the id, so "x" becomes "x|0".
    EXPECT_EQ(records[0].getFileLocalPath(), home.filePath("r/0/_"));
    EXPECT_EQ(records[0].getMsgId(), "x|0");
    // The second entry is a text, which has no file, so the path it brings is dropped.
    EXPECT_EQ(records[1].getFileLocalPath(), "");
}

TEST_F(Messages, bringNoLargeFileThatNobodyAskedFor)
{
    ASSERT_TRUE(start());
    service.run([](State& state) {
        const std::string film(Limits::UNASKED_BYTES + 1, 'x');
        state.part<Files>().files["f-1"] = {"a", "t-harbour", "u-ben", {WITH_BEN}, film.size(), 1, {{1, film}}, true};
    });
    // The message speaks of 9 bytes while the file is one byte over the limit, so the size in the
    // message cannot be what decides. Only the thumbnail may be fetched until the user opens the
    // message.
    benWrites("", 1, MsgKind::Picture, R"({"PictureInfo": {"FileUuid": "f-1", "FileName": "a.gif", "FileSize": "9"}})");
    ASSERT_TRUE(waitFor([&] { return !service.received("/download/thumbnail/f-1").empty(); }));
    EXPECT_TRUE(service.received("/download/stream/f-1").empty());
    ctrl->openFileMessage(newest());
    EXPECT_TRUE(waitFor([] { return QFileInfo(newest().getFileLocalPath()).size() > Limits::UNASKED_BYTES; }));
}

TEST_F(Messages, thatBurnShowNowhereAndGoWithTheirFilesAfterARestart)
{
    ASSERT_TRUE(start());
    benSendsPicture("burning", "a.png", BURN_MARK);
    ASSERT_TRUE(waitFor([] { return !newest().getFileLocalPath().isEmpty(); }));
    const ChatMsgData msg = newest();
    LastMsgModelData row;
    WqMsgCtrl::transferLastMsgData(msg, row);
    EXPECT_EQ(row.msgContent, "[Burn after reading]");
    EXPECT_EQ(tips, QStringList{row.msgContent});
    EXPECT_FALSE(ctrl->forwardMsg(SessionType::Person, "u-chen", msg));
    // -1 means that the time has not begun to run; receiving the picture does not start it.
    EXPECT_EQ(ctrl->burnSecondsLeft("burning"), -1);

    // One second is started and the client is then replaced, so the new client has to finish what
    // the old one began.
    ctrl->startBurning(WITH_BEN, "burning", 1);
    QFile::remove(appContext()->myTenantPath() + "/LastMsgTime.ini"); // The next batch brings it again.
    ASSERT_TRUE(start());
    EXPECT_TRUE(holds(0));
    EXPECT_FALSE(QFileInfo(msg.getFileLocalPath()).dir().exists());
}

TEST_F(Messages, thatBurnLeaveWhatTheUserHasWritten)
{
    ASSERT_TRUE(start());
    benSendsPicture("burning", "a.png", BURN_MARK);
    ASSERT_TRUE(waitFor([] { return !newest().getFileLocalPath().isEmpty(); }));
    const QString path = newest().getFileLocalPath();
    const QString own = QFileInfo(path).path() + "/own.txt";
    ctrl->downloadMessage(newest());
    // Waits until the picture is there as it was downloaded; only then does writing over it count
    // as a change by the user.
    ASSERT_TRUE(waitFor([&] { return isUntouched(path); }));
    writeFile(path, "painted over");
    writeFile(own, "more work");
    ctrl->downloadMessage(newest());
    // A changed file is not overwritten: the second download goes to another path, and the message
    // points there from then on.
    ASSERT_TRUE(waitFor([&] { return newest().getFileLocalPath() != path; }));
    const QString again = newest().getFileLocalPath();
    ctrl->startBurning(WITH_BEN, "burning", 0);
    ASSERT_TRUE(holds(0));
    // Burning removes the thumbnail and the fresh download, but neither the picture that was
    // painted over nor the user's own file beside it.
    EXPECT_TRUE(waitFor([&] { return !QFile::exists(thumbnailPath(path)) && !QFile::exists(again); }));
    EXPECT_EQ(readFile(path), "painted over");
    EXPECT_TRUE(QFile::exists(own));
}

TEST_F(Messages, thatCannotBeStoredAreShownAndStoredLater)
{
    ASSERT_TRUE(start());
    const qint64 mark = ctrl->getLastMsgTime();
    {
        const FullDisk disk;
        benWrites("no room");
        EXPECT_TRUE(tells("can't be saved"));
        ctrl->sendText(SessionType::Person, "u-ben", "so it seems");
        EXPECT_TRUE(newestIs(SendState::Sent));
        EXPECT_EQ(shownCount, 2);
        // The mark must not move while nothing can be stored, or the next batch would begin after
        // messages that are not on disk.
        EXPECT_EQ(ctrl->getLastMsgTime(), mark);
    }
    client.reset();
    service.refuseNext("getRoomList");
    ASSERT_TRUE(start());
    EXPECT_EQ(stored().size(), 2);
    // Still 2 after the restart: both messages are stored by now and are not announced a second
    // time.
    EXPECT_EQ(shownCount, 2);
}

TEST_F(Messages, comeAgainWhenTheirFileIsLost)
{
    ASSERT_TRUE(start());
    benWrites("hello", 3);
    ASSERT_TRUE(holds(3));
    const QString file = appContext()->myTenantPath() + "/TestMsg1.db";
    // The client is ended first, so that the database file is not in use while it is overwritten
    // or removed.
    client.reset();
    writeFile(file, QByteArray(4096, 'x'));
    ASSERT_TRUE(start());
    EXPECT_TRUE(holds(3));
    EXPECT_TRUE(tells("was damaged"));

    client.reset();
    QFile::remove(file);
    ASSERT_TRUE(start());
    EXPECT_TRUE(holds(3));
}

TEST_F(Messages, thatFailStandBelowThoseThatWereReadBefore)
{
    benWrites("by whose clock this computer's is an hour slow");
    service.run([](State& state) {
        // Moves Ben's message 3,600,000 ms, one hour, ahead. A message that fails gets no time
        // from the service, and going by the local clock alone it would stand above his.
        state.part<Chat>().room(state, WITH_BEN, "u-ben", "t-harbour")->messages.back().time += 3'600'000;
    });
    ASSERT_TRUE(start());
    ASSERT_TRUE(holds(1));
    service.refuseNext("sendMessage");
    ctrl->sendText(SessionType::Person, "u-ben", "unsent");
    EXPECT_TRUE(newestIs(SendState::Failed));
    EXPECT_EQ(newest().getMsgContent(), "unsent");
}

TEST_F(Messages, leaveTheirFilesToTheUser)
{
    ASSERT_TRUE(start());
    ctrl->sendFile(SessionType::Person, "u-ben", file("plan.txt"));
    ASSERT_TRUE(newestIs(SendState::Sent));
    const ChatMsgData first = newest();
    ctrl->sendFile(SessionType::Person, "u-ben", file("plan.txt"));
    // Both conditions are needed: until the second message is stored, the newest is still the
    // first one, which has been sent already.
    ASSERT_TRUE(waitFor([] { return stored().size() == 2 && newest().getIsSuccess() == SendState::Sent; }));
    const ChatMsgData second = newest();
    emit ctrl->sig_delDataByMsgId(WITH_BEN, first.getMsgId());
    ASSERT_TRUE(holds(1));
    emit ctrl->sig_withdrawMessage(second);
    ASSERT_TRUE(waitFor([] { return newest().getMsgType() == MsgKind::Withdrawn; }));
    // Lets the pending work of the store finish, since files removed late would otherwise still be
    // there when they are checked.
    SqlStore::waitForAll();
    for (const ChatMsgData& gone : {first, second}) {
        EXPECT_TRUE(QFile::exists(gone.getFileLocalPath()));
    }
}

TEST_F(Messages, thatWereForwardedHaveAFileOfTheirOwn)
{
    ASSERT_TRUE(start());
    ctrl->sendFile(SessionType::Person, "u-ben", file("plan.txt"));
    ASSERT_TRUE(newestIs(SendState::Sent));
    const ChatMsgData first = newest();
    ASSERT_TRUE(ctrl->forwardMsg(SessionType::Person, "u-sofia", first));
    ASSERT_TRUE(waitFor([] { return isUntouched(newest("u-annau-sofia").getFileLocalPath()); }));
    writeFile(first.getFileLocalPath(), "changed");
    // The forwarded message must not share the file of the first one, or the change made there
    // would show here too.
    EXPECT_EQ(readFile(newest("u-annau-sofia").getFileLocalPath()), "content");

    ASSERT_TRUE(ctrl->forwardMsg(SessionType::Person, "u-ben", first));
    ASSERT_TRUE(waitFor([] { return stored().size() == 2 && newest().getIsSuccess() == SendState::Sent; }));
    ctrl->downloadMessage(newest());
    ASSERT_TRUE(waitFor([] { return QFile::exists(newest().getFileLocalPath()); }));
    // The first message's local file says "changed" by now, yet its forwarded copy delivers
    // "content", as it was uploaded.
    EXPECT_EQ(readFile(newest().getFileLocalPath()), "content");
}

TEST_F(Messages, waitForACopyOnlyInItsConversation)
{
    // 101 * 1048576 = 105,906,176 bytes, one megabyte over the limit of 100.0MB.
    constexpr qint64 tooLarge = 101 << 20;
    ASSERT_TRUE(start());
    QStringList order;
    QObject::connect(ctrl, &WqMsgCtrl::sig_onAddDataList, &ears, [&](const QString& sessionId) { order << sessionId; });
    QFile large(home.filePath("large.iso"));
    ASSERT_TRUE(large.open(QIODevice::WriteOnly) && large.resize(tooLarge));
    ASSERT_TRUE(ctrl->sendFile(SessionType::Person, "u-ben", large.fileName()));
    ctrl->sendText(SessionType::Person, "u-sofia", "elsewhere");
    EXPECT_TRUE(tells("larger than 100.0MB"));
    // The text to Sofia was sent second but appears first, because the file's message is shown
    // only when its copy is done, and only Ben's conversation waits for that.
    EXPECT_EQ(order, QStringList({"u-annau-sofia", WITH_BEN}));
    EXPECT_TRUE(holds(0));
    EXPECT_TRUE(waitFor([] { return QDir(appContext()->mySendFilePath()).isEmpty(); })) << "the refused file's copy";
    EXPECT_FALSE(ctrl->sendFile(SessionType::Person, "u-ben", large.fileName())) << "The limit is known now.";
}

TEST_F(Messages, whoseFileIsStillBeingCopiedAtTheEndHaveFailed)
{
    ASSERT_TRUE(start());
    QFile huge(home.filePath("huge.iso"));
    // 8 GiB, enough for the copying to be still under way when the next client starts.
    ASSERT_TRUE(huge.open(QIODevice::WriteOnly) && huge.resize(8LL << 30));
    ASSERT_TRUE(ctrl->sendFile(SessionType::Person, "u-ben", huge.fileName()));
    ASSERT_TRUE(start());
    EXPECT_TRUE(newestIs(SendState::Failed));
    // With the copy unfinished, the message goes back to naming the file the user chose, and the
    // partial copy is removed.
    EXPECT_EQ(newest().getFileLocalPath(), huge.fileName());
    EXPECT_TRUE(QDir(appContext()->mySendFilePath()).isEmpty());
}

TEST_F(Messages, stayHereUntilItIsKnownWhetherTheirGroupIsEncrypted)
{
    service.run([](State& state) { state.part<Chat>().group("g-redesign")->isEncrypted = true; });
    // The client asks about the group and gets no answer, so it does not know that the group is
    // encrypted.
    service.refuseNext("getRoomByIds");
    ASSERT_TRUE(start());
    const ChatMsgData some = newest("u-annau-sofia");
    // A typed text is accepted and then fails, so it is not lost, while forwarding is refused at
    // once. In neither case may a message reach the service.
    EXPECT_TRUE(ctrl->sendText(SessionType::Group, "g-redesign", "in the clear"));
    EXPECT_FALSE(ctrl->forwardMsg(SessionType::Group, "g-redesign", some));
    EXPECT_TRUE(waitFor([] { return newest("g-redesign").getIsSuccess() == SendState::Failed; }));
    EXPECT_TRUE(service.received("sendMessage").empty());
}

} // namespace
