// The named commands: the whole client against the local service.

#include "common/wqconnectmanager.h"
#include "instance.h"
#include "logic/wqconfctrl.h"
#include "qorchat/workmananger.h"
#include "qorchat/wqdbussendthread.h"
#include "support/plainclient.h"
#include "support/planned.h"
#include "support/signedinclient.h"
#include "ui/ConferenceUI/joinconferencewgt.h"

#include <QJsonDocument>

namespace {

// A 64-bit type, since 60 * 24 * HOUR below is 5,184,000,000, more than an int holds.
constexpr qint64 HOUR = 3'600'000;

QJsonObject byName(const QString& name)
{
    return {{"name", name}};
}

QJsonObject byId(const QString& id)
{
    return {{"userId", id}};
}

/// One member of each entry.
QStringList column(const JsonReader& reply, const char* list, const char* member)
{
    return reply.list(list, [&](const JsonReader& entry) { return entry.text(member); });
}

JsonReader firstOf(const JsonReader& reply)
{
    return reply.array("list").at(0).toObject();
}

// Commands go in as a name and JSON text, and replies come back as a signal with the name. The
// fixture queues them by name, so a test can send several commands first and take their replies
// later, oldest first.
class Commands : public SignedInClient
{
protected:
    void SetUp() override
    {
        client = std::make_unique<WholeClient>(QString::fromStdString(service.address()));
        // The listener is the connection's context. As the last member it is destroyed first, so
        // no reply can be written to a map that is gone.
        QObject::connect(client->workflow().commands(), &WqDbusSendThread::actionReturn, &listener,
                         [this](const QString& command, const QString& reply) {
                             replies[command].append(JsonReader::fromText(reply));
                         });
    }

    // Signing in isn't enough: the tests use the friends, the room, the conference list and the
    // name, which this waits for. A refused sign-in returns false without the wait.
    bool asAnna()
    {
        return client->signIn("anna@harbour.test") && waitFor([] {
                   return WqConfCtrl::Instance()->isMeetingReady() && appContext()->isMyFiends("u-sofia") &&
                          !appContext()->getMyConfRoom().getRoomId().isEmpty() &&
                          !appContext()->getWqconfList().isEmpty() &&
                          !appContext()->getMySelfInfo()->getName().isEmpty();
               });
    }
    void send(const QString& command, const QJsonObject& parameters = {})
    {
        emit hub->sig_invoke(command, QJsonDocument(parameters).toJson());
    }
    // Removes what it returns, so a second call waits for the next reply. When none comes in time,
    // an empty object is returned, and the comparison in the test fails instead of hanging.
    JsonReader replyTo(const QString& command)
    {
        return waitFor([&] { return !replies[command].isEmpty(); }) ? replies[command].takeFirst() : QJsonObject();
    }
    JsonReader ask(const QString& command, const QJsonObject& parameters = {})
    {
        send(command, parameters);
        return replyTo(command);
    }
    QString ret(const QString& command, const QJsonObject& parameters = {})
    {
        return ask(command, parameters).text("ret");
    }
    // The call, the SDK and, on entering, the current conference are separate states, so all must
    // agree. On leaving, the conference's id isn't looked at.
    bool isInMeeting(bool wanted = true)
    {
        return waitFor([=] {
            return isInCall == wanted && WqConfCtrl::Instance()->getSdkIsRunning() == wanted &&
                   (!wanted || !appContext()->getCurConf().getId().isEmpty());
        });
    }

    const qint64 later = QDateTime::currentMSecsSinceEpoch() + 60 * 24 * HOUR;
    QMap<QString, QList<JsonReader>> replies;
    QObject listener;
};

TEST_F(Commands, planFindChangeAndDeleteAConference)
{
    ASSERT_TRUE(asAnna());
    send("Create Conference",
         {{"startTime", QString::number(later)}, {"members", QJsonArray{byId("u-ben"), byName("Nobody")}}});
    // Sent before the first is answered, to come too soon after it. A slow machine may leave
    // enough time between them, hence the two permitted answers.
    send("Create Conference", {{"startTime", later + 2 * HOUR}});
    const JsonReader created = replyTo("Create Conference");
    const QString second = replyTo("Create Conference").text("ret");
    EXPECT_TRUE(second == "Conference Create Too Frequently" || second == "OK") << "by the machine's speed";
    // "Return" instead of "OK" says that only some members were found. The entry for Nobody comes
    // before Ben's, although Ben was named first.
    EXPECT_EQ(created.text("ret"), "Return");
    EXPECT_EQ(column(created, "users", "status"), (QStringList{"Not Found", "OK"}));
    EXPECT_EQ(firstOf(created).integer64("startTime"), later);
    EXPECT_EQ(firstOf(created).text("title"), appContext()->getMySelfInfo()->getName() + "'s conference");
    EXPECT_FALSE(appContext()->getMySelfInfo()->getIsOperator());

    const QString id = firstOf(created).text("confId");
    EXPECT_TRUE(column(ask("Search Conference"), "list", "confId").contains(id));

    QJsonObject change{{"conferenceId", id}, {"startTime", later + HOUR}, {"duration", HOUR / 2}};
    const JsonReader changed = firstOf(ask("Update Conference", change));
    EXPECT_EQ(changed.integer64("duration"), HOUR / 2);
    EXPECT_EQ(changed.integer("participantLimit"), firstOf(created).integer("participantLimit"));
    ASSERT_EQ(ret("Search Conference"), "OK");
    service.refuseNext("put /conference");
    EXPECT_EQ(ret("Update Conference", change), "Update Failed");
    change["conferenceId"] = "c-weekly";
    EXPECT_EQ(ret("Update Conference", change), "Update Failed") << "somebody else's";

    // Sent without waiting, so the replies must keep the order: the first deletes, the second
    // finds nothing left, and the third names a conference of somebody else.
    for (const QString& named : {id, id, QString("c-weekly")}) {
        send("Delete Conference", {{"conferenceId", named}});
    }
    for (const char* expected : {"OK", "Not Found", "Failed"}) {
        EXPECT_EQ(replyTo("Delete Conference").text("ret"), expected);
    }
}

TEST_F(Commands, nameWhatHoldsTheRoomAndCreateBeyondTheFirstPage)
{
    // c-1 begins two hours before later, c-16 thirty-two hours. Sixteen are one more than a search
    // returns, so its list can't hold them all.
    for (int i = 1; i <= 16; ++i) {
        planNow(service, "c-" + std::to_string(i), "u-anna",
                {{"roomId", "r-anna"}, {"startTime", later - 2 * i * HOUR}});
    }
    ASSERT_TRUE(asAnna());
    // The same start as c-1, in the same room; two hours further on, at later, the room is free.
    const JsonReader refusal = ask("Create Conference", {{"startTime", later - 2 * HOUR}});
    EXPECT_EQ(refusal.text("ret"), "Time Overlap");
    EXPECT_EQ(firstOf(refusal).text("confId"), "c-1");
    const JsonReader created = ask("Create Conference", {{"startTime", later}});
    EXPECT_EQ(created.text("ret"), "OK");
    EXPECT_EQ(firstOf(created).integer64("startTime"), later);
    EXPECT_EQ(ask("Search Conference").array("list").size(), 15);
}

TEST_F(Commands, holdAMeeting)
{
    ASSERT_TRUE(asAnna());
    PlainClient ben(service);
    ben.login("ben@harbour.test", "t-harbour");
    const QJsonObject invitation{{"members", QJsonArray{byId("u-ben"), byName("")}}};
    EXPECT_EQ(ret("Invite Members", invitation), "Conference Not Start");
    EXPECT_EQ(ret("Exit Conference"), "No Conference");

    // The held lock stands for a visit under way. It must be released before the real meeting,
    // which would be refused as well.
    InstanceLock visit(instanceNames().visitLock);
    ASSERT_EQ(visit.take(), InstanceLock::Taken);
    EXPECT_EQ(ret("Create Conference"), "In Other Conference");
    EXPECT_EQ(ret("Join My Conference"), "In Other Conference");
    visit.release();

    // Without a start time the conference begins at once and the client enters it. The reply may
    // come before the entry is complete, so the test waits for that.
    const std::string id = firstOf(ask("Create Conference")).text("confId").toStdString();
    ASSERT_TRUE(isInMeeting());
    EXPECT_EQ(ret("Is Conference Host"), "True");
    EXPECT_EQ(ret("Create Conference"), "In Other Conference");
    EXPECT_EQ(ret("Join My Conference"), "In Other Conference");

    // Broken text gets no reply here: one would be queued and taken for the answer to the crowd
    // below.
    emit hub->sig_invoke("Invite Members", "{");
    QJsonArray crowd;
    std::fill_n(std::back_inserter(crowd), 10'000, byName("Nobody"));
    EXPECT_EQ(ret("Invite Members", {{"members", crowd}}), "Exceed Members Limit");
    // The count is checked before the meeting: a moment ago the same command without the crowd
    // gave "In Other Conference".
    EXPECT_EQ(ret("Create Conference", {{"members", crowd}}), "Exceed Members Limit");
    service.refuseNext("/participant");
    EXPECT_EQ(ret("Invite Members", invitation), "Failed");
    EXPECT_EQ(column(ask("Invite Members", invitation), "users", "status"), (QStringList{"Not Found", "OK"}));
    service.run([&](State& state) { EXPECT_TRUE(state.part<Conferences>().all.at(id).isInvited("u-ben")); });

    // Anna is the host, so her exit ends the conference itself, as isOver on the service shows.
    EXPECT_EQ(ret("Exit Conference"), "OK");
    EXPECT_TRUE(isInMeeting(false));
    service.run([&](State& state) { EXPECT_TRUE(state.part<Conferences>().all.at(id).isOver); });
}

TEST_F(Commands, joinAndLeaveAsAParticipant)
{
    planNow(service, "c-mine", "u-anna");
    service.run([](State& state) { // A room system is there, so it is in progress.
        Conference::Endpoint room;
        room.deviceId = "e-pier";
        state.part<Conferences>().all.at("c-mine").endpoints.push_back(room);
    });
    const QString number = planNow(service, "c-bens", "u-ben", {{"passcode", "2468"}});
    ASSERT_TRUE(asAnna());
    EXPECT_EQ(ret("Join Conference", {{"conferenceId", "c-weekly"}}), "Conference Not Start");
    EXPECT_EQ(ret("Join Conference", {{"conferenceId", "../1"}}), "Not Found");
    EXPECT_EQ(ret("Join Conference", {{"conferenceId", number}, {"password", "1111"}}), "Invalid Passcode");
    ASSERT_TRUE(waitFor([] { return shown<JoinConferenceWgt>(); }));
    shown<JoinConferenceWgt>()->close();

    EXPECT_EQ(ret("Join Conference", {{"conferenceId", number}, {"password", "2468"}}), "OK");
    ASSERT_TRUE(isInMeeting());
    EXPECT_EQ(ret("Is Conference Host"), "False");
    EXPECT_EQ(ret("Exit Conference"), "OK");
    ASSERT_TRUE(isInMeeting(false));
    EXPECT_TRUE(waitFor([&] { return !isInConference(service, "c-bens", "u-anna"); }));

    ASSERT_EQ(ret("Search Conference"), "OK");
    EXPECT_EQ(ret("Join My Conference"), "OK");
    EXPECT_TRUE(waitFor([&] { return isInConference(service, "c-mine", "u-anna"); }));
}

TEST_F(Commands, befriendOnlyWhomTheyName)
{
    ASSERT_TRUE(client->signIn("luis@lagoon.test", "t-lagoon"));
    ASSERT_TRUE(waitFor([] { return appContext()->isMyFiends("u-ines"); }));
    // Meets the first request that gets through to the service. The first four cases are settled
    // without one, so it falls on u-kofi: "Failed" at first, then "Success", two requests in all.
    service.refuseNext("post /contactrequest");
    const std::pair<const char*, const char*> cases[] = {{"u-ines", "Is Your Friend"}, {"u-luis", "Is Yourself"},
                                                         {"kofi", "Not Found"},        {"", "Not Found"},
                                                         {"u-kofi", "Failed"},         {"u-kofi", "Success"}};
    for (const auto& [id, expected] : cases) {
        send("Add Friends", byId(id));
        emit WqConnectManager::Instance()->sig_userSearchByPhone("fangyu"); // The user looks somebody up meanwhile.
        EXPECT_EQ(replyTo("Add Friends").text("ret"), expected) << id;
    }
    EXPECT_EQ(service.received("post /contactrequest").size(), 2u);
}

TEST_F(Commands, knowPeopleByNameAndRemark)
{
    ASSERT_TRUE(asAnna());
    // Both are known as Kim, one by name and one by remark, so the name fits two people. u-y is
    // added first, but its address comes last.
    for (const char* id : {"u-y", "u-x"}) {
        const auto person = WqUserPointer::create();
        person->setId(id);
        id == QString("u-x") ? person->setName("Kim") : person->setRemarkName("Kim");
        person->setEmail(id + QString("@harbour.test"));
        appContext()->addColleague(person);
    }
    EXPECT_EQ(ask("Get Emails", {{"members", QJsonArray{"Kim", "Nobody", 3}}}).texts("emails"),
              (QStringList{"u-x@harbour.test", "u-y@harbour.test"}));
    const JsonReader reply =
        ask("Create Conference", {{"members", QJsonArray{byId("u-ben"), byName("?"), byName("Kim")}}});
    // Two people fit Kim, so the client doesn't choose: it answers "Duplicate", ahead of the
    // unknown name and of Ben, who was named first.
    EXPECT_EQ(column(reply, "users", "status"), (QStringList{"Duplicate", "Not Found", "OK"}));
    // With no member found the whole command fails, where a partial find would give "Return".
    EXPECT_EQ(ret("Create Conference", {{"members", QJsonArray{byId("u-nobody")}}}), "Not Found");
}

TEST_F(Commands, answerWhateverTheyAreGiven)
{
    ASSERT_TRUE(asAnna());
    for (const char* command : {"Update Conference", "Delete Conference", "Add Friends", "Join Conference"}) {
        for (const char* rubbish : {"", "[1", R"({"conferenceId":7,"userId":{}})"}) {
            emit hub->sig_invoke(command, rubbish);
            EXPECT_EQ(replyTo(command).text("ret"), "Not Found") << command << rubbish;
        }
    }
    // 1e300 doesn't fit into 64 bits, 9e18 just does (the limit is about 9.22e18) but is no usable
    // date, and -5 lies before 1970.
    for (const double time : {1e300, 9e18, -5.0}) {
        EXPECT_EQ(ret("Create Conference", {{"startTime", time}}), "Failed");
    }
    // Put into a request's path unescaped, these would name a room, the parent folder, or c-weekly
    // with a query.
    for (const char* id : {"../meetingroom/r-anna", "..", "c-weekly?x="}) {
        EXPECT_NE(ret("Delete Conference", {{"conferenceId", id}}), "OK");
    }
    // What follows "/conference/" must be one plain segment. "../meetingroom/r-anna" left as it is
    // would fail by its slash.
    for (const LocalService::Received& request : service.received("delete")) {
        const QString rest = QString::fromStdString(request.name).section("/conference/", 1);
        EXPECT_FALSE(rest.isEmpty() || rest == ".." || rest.contains('/') || rest.contains('?')) << request.name;
    }
    send("open conference list");
    EXPECT_EQ(ret("Open Conference List"), "OK");
    EXPECT_FALSE(replies.contains("open conference list"));
}

TEST_F(Commands, failWhenTheServiceDoesNotAnswer)
{
    ASSERT_TRUE(asAnna());
    const std::string deletion = "delete /conference";
    service.ignoreNext(deletion);
    client->workflow().commands()->setAnswerLimit(std::chrono::milliseconds(50));
    EXPECT_EQ(ret("Delete Conference", {{"conferenceId", "c-review"}}), "Failed");

    // Now the time limit can't end the wait, so the failure at the end comes from the lost
    // connection.
    client->workflow().commands()->setAnswerLimit(std::chrono::hours(1));
    service.ignoreNext(deletion);
    send("Delete Conference", {{"conferenceId", "c-review"}});
    // Two with the one ignored above. The deletion must be under way before the connections drop.
    ASSERT_TRUE(waitFor([&] { return service.received(deletion).size() == 2; }));
    emit WqConfCtrl::Instance()->sig_onConfDel("c-other");
    EXPECT_EQ(ret("Search Conference"), "OK") << "other commands pass it";
    service.dropConnections();
    EXPECT_EQ(replyTo("Delete Conference").text("ret"), "Failed");
}

TEST_F(Commands, areNotAnsweredByWhatTheUserDoesMeanwhile)
{
    ASSERT_TRUE(asAnna());
    const QString id = firstOf(ask("Create Conference")).text("confId");
    ASSERT_TRUE(isInMeeting());
    WqConfCtrl* meetings = WqConfCtrl::Instance();
    int results = 0;
    QObject counter;
    QObject::connect(meetings, &WqConfCtrl::sig_onConfControlAddParticipant, &counter, [&] { ++results; });
    QObject::connect(meetings, &WqConfCtrl::sig_onConfRequestEnded, &counter, [&] { ++results; });
    const char* const requests[] = {"/participant", "delete /conference"};
    const auto haveCome = [&](std::size_t count) {
        return service.received(requests[0]).size() == count && service.received(requests[1]).size() == count;
    };
    for (const char* request : requests) { // The user's is answered late, the command's never.
        service.delayNext(request, std::chrono::seconds(1));
        service.ignoreNext(request);
    }
    emit meetings->sig_confControlAddParticipant(id, {*appContext()->getPersonByID("u-sofia")}, {});
    emit meetings->sig_confDel("c-unknown");
    // Both must have arrived before the commands are sent, or a command's request might take the
    // delay meant for the user's.
    ASSERT_TRUE(waitFor([&] { return haveCome(1); }));
    send("Invite Members", {{"members", QJsonArray{byId("u-ben")}}});
    send("Delete Conference", {{"conferenceId", "c-review"}});
    // By now the user's answers are in and the commands still wait; the lost connections are what
    // ends them.
    ASSERT_TRUE(waitFor([&] { return haveCome(2) && results >= 2; }));

    service.dropConnections();
    EXPECT_EQ(replyTo("Invite Members").text("ret"), "Failed");
    EXPECT_EQ(replyTo("Delete Conference").text("ret"), "Failed");
}

TEST_F(Commands, needASignInForWhichRelaysWait)
{
    // Comes before the sign-in and is kept. Once Anna is signed in, it creates and enters a
    // meeting for 5 without being sent again.
    emit hub->sig_createConferenceT(5, 600);
    // Unlike a relay, a command is refused at once; even an unknown name gets this answer first.
    EXPECT_EQ(ret("Anything"), "User Not Login");
    ASSERT_TRUE(client->signIn("anna@harbour.test"));
    ASSERT_TRUE(isInMeeting());
    EXPECT_EQ(appContext()->getCurConf().getParticipantLimit(), 5);
}

TEST_F(Commands, letTheClientEndWhileARelayWaits)
{
    emit hub->sig_inviteConferenceMemberT({"Ben"});
    // The answer shows that the client has handled events and is still signed out, so the relay
    // waits when the client ends.
    EXPECT_EQ(ret("Get Emails"), "User Not Login");
    client.reset();
}

} // namespace
