// Clients in processes of their own, which chat through the local service.

#include "storedchat.h"
#include "support/errand.h"
#include "support/program.h"
#include "support/signedinclient.h"

#include <iostream>
#include <QSocketNotifier>
#include <random>
#include <unistd.h>

namespace {

constexpr char GROUP[] = "g-redesign";
constexpr char ANSWER[] = "answer: ";

// The other one of Anna and Ben, so that one command serves the devices of both.
QString partner()
{
    return partnerIn(WITH_BEN, appContext()->currentUserID());
}

/// "ID:KIND" of all that has left, then the unread count; "busy" while something is under way.
QString summary(const QString& sessionId)
{
    QStringList rows;
    for (const ChatMsgData& msg : stored(sessionId)) {
        if (msg.getIsSuccess() == SendState::Sending) {
            // Never equal to what expected() builds, so expectAsServed goes on asking. Failed
            // messages are simply left out.
            return "busy";
        }
        if (msg.getIsSuccess() == SendState::Sent) {
            rows.append(msg.getMsgId() + ':' + QString::number(msg.getMsgType()));
        }
    }
    return rows.join(' ') + " unread " + QString::number(unread(sessionId));
}

/// What a message holds, its file being fetched; of a merged record, what its records hold.
QString contentOf(ChatMsgData msg)
{
    if (WqMsgCtrl::getMsgSendWay(msg.getMsgType()) != 1) {
        // A card has its person's id in the file field: Anna's card gives "u-anna".
        return msg.getMsgType() == MsgKind::Card ? msg.getFileUuid() : msg.getMsgContent() + msg.getUserData();
    }
    const QString id = msg.getMsgId();
    // Records of a merged message are not asked for one by one here; downloadMergeMsgsFile below
    // has requested their files.
    if (!id.contains('|')) {
        WqMsgCtrl::Instance()->downloadMessage(msg);
    }
    waitFor([&] {
        for (const ChatMsgData& now : stored(msg.getSessionId())) {
            // Takes the stored state of the message on each look, because the local path may be
            // set only once the file is fetched.
            msg = now.getMsgId() == id ? now : msg;
        }
        return QFile::exists(msg.getFileLocalPath());
    });
    if (msg.getMsgType() != MsgKind::Merged) {
        // Makes file content fit for one line of an answer: a PNG file comes out beginning with
        // "PNG", and "Review at ten" just fits into the 13 characters. Commas go too, since they
        // separate the contents.
        return QString::fromUtf8(readFile(msg.getFileLocalPath())).left(13).remove(QRegExp("[^a-zA-Z ]"));
    }
    // The merged file has to be on disk by now, as it names the files to fetch. Its records go
    // through this function again, so a merged message inside another is opened as well, giving
    // "(a+(b+c))".
    WqMsgCtrl::downloadMergeMsgsFile(msg.getFileLocalPath());
    QStringList records;
    for (const ChatMsgData& record : WqMsgCtrl::praseMergeMsgsFile(msg.getFileLocalPath())) {
        records.append(contentOf(record));
    }
    return '(' + records.join('+') + ')';
}

// Questions are answered with what the store holds. The other commands just start something and
// answer "done" at once; whoever asks must find out by "summary" or "failed" when it is over.
QString obey(const QString& command, const QString& argument)
{
    WqMsgCtrl* const ctrl = WqMsgCtrl::Instance();
    if (command == "summary") {
        return summary(argument);
    }
    if (command == "failed") {
        const QList<ChatMsgData> all = stored();
        // Counts messages still being sent as well, so "0" means that everything has left.
        return QString::number(std::count_if(all.begin(), all.end(),
                                             [](const auto& msg) { return msg.getIsSuccess() != SendState::Sent; }));
    }
    if (command == "content") {
        QStringList contents;
        for (const ChatMsgData& msg : stored(argument)) {
            contents.append(contentOf(msg));
        }
        return contents.join(',');
    }
    const QMap<QString, std::function<void()>> actions{
        {"text", [&] { ctrl->sendText(SessionType::Person, partner(), argument); }},
        {"mention", [&] { ctrl->sendText(SessionType::Group, GROUP, "look ", argument + '|'); }},
        {"file", [&] { ctrl->sendFile(SessionType::Person, partner(), argument); }},
        {"card", [&] { ctrl->sendPersonCard(SessionType::Person, partner(), appContext()->getMySelfInfo()); }},
        {"forward", [&] { ctrl->forwardMsg(SessionType::Person, partner(), newest(argument)); }},
        {"merge", [&] { ctrl->forwardMsgsMerge(SessionType::Person, partner(), stored(argument).mid(2)); }},
        {"withdraw", [&] { emit ctrl->sig_withdrawMessage(newest()); }},
        {"resend",
         [&] {
             // Hands over the whole conversation, whatever the state of a message.
             for (const ChatMsgData& msg : stored()) {
                 ctrl->reSendMessage(msg);
             }
         }},
    };
    // The command must be one of those above: for another name value() gives an empty function,
    // and calling it throws.
    actions.value(command)();
    return "done";
}

/// The libraries' log shares the output, and its buffer without a lock.
void say(const QString& answer)
{
    QFile output;
    output.open(STDOUT_FILENO, QIODevice::WriteOnly | QIODevice::Unbuffered);
    output.write((ANSWER + answer + '\n').toUtf8());
}

/// Answers each line of its input with one line.
const Errand device("chat-device", [](const QStringList& arguments) {
    WholeClient client(arguments.value(0));
    if (!client.signIn(arguments.value(1)) || !waitForChat()) {
        return 1;
    }
    say("ready");
    for (std::string line;;) {
        // Waits for input in an event loop, because the client has to go on receiving meanwhile; a
        // blocking read would stop it. Commands must come one at a time: std::cin may take two
        // lines from the pipe together, and the notifier would not report the second.
        QEventLoop idle;
        QSocketNotifier input(STDIN_FILENO, QSocketNotifier::Read);
        QObject::connect(&input, &QSocketNotifier::activated, &idle, &QEventLoop::quit);
        idle.exec();
        // Commands run event loops of their own, in which input that is waiting would make the
        // notifier fire over and over.
        input.setEnabled(false);
        if (!std::getline(std::cin, line)) {
            return 0;
        }
        const QString words = QString::fromStdString(line);
        // The first word is the command and the rest its argument, spaces included: "text
        // unanswered 30" sends "unanswered 30".
        say(obey(words.section(' ', 0, 0), words.section(' ', 1)));
    }
});

// A client process as seen from the test. Commands go to its input, one line each, and ask waits
// for the answer before the next can be sent. Its folders belong to this object and not to the
// process, so a restarted client finds its old store, and two devices of one account share
// nothing.
class Device
{
public:
    Device(const LocalService& service, const QString& account)
        : m_arguments{"chat-device", QString::fromStdString(service.address()), account}
    {
        restart();
    }

    /// Kills it, and starts it with the files that it left.
    void restart()
    {
        QProcessEnvironment environment = with("XDG_CONFIG_HOME", m_home.filePath("config"));
        environment.insert("XDG_CACHE_HOME", m_home.filePath("cache"));
        environment.insert("XDG_DATA_HOME", m_home.filePath("data"));
        // The old process has to be gone before the new one opens the same files; assigning alone
        // would create the new program first.
        m_program.reset();
        m_program = std::make_unique<Program>(environment);
        m_program->start(QCoreApplication::applicationFilePath(), m_arguments);
        m_isReady = false;
    }

    // "ready" comes once per start and is used up by reading it, so the result is kept until the
    // next restart.
    bool isReady() { return m_isReady = m_isReady || nextAnswer() == "ready"; }

    QString ask(const QString& line)
    {
        EXPECT_TRUE(isReady());
        m_program->write(line.toUtf8() + '\n');
        return nextAnswer();
    }

private:
    QString nextAnswer()
    {
        QString line;
        // Passes over log lines, and cuts off what the log has written in front of the marker. The
        // line "nothing" ends the search too and is returned as it is, so that a silent client
        // gives a wrong answer and not an endless loop.
        while (!line.contains(ANSWER) && line != "nothing") {
            line = m_program->nextLine();
        }
        return line.section(ANSWER, -1);
    }

    const QStringList m_arguments;
    // Declared before the program, so that the folder is removed after the process has ended.
    QTemporaryDir m_home;
    std::unique_ptr<Program> m_program;
    bool m_isReady = false;
};

class ChatDevices : public NewUser
{
protected:
    // Builds from the service's room the same text as summary() does from the client's store, and
    // has to change together with it. Unread are the messages of others beyond the member's
    // confirmed number: with 4 confirmed, 5 and 6 from Ben and 7 from Anna, Anna has two.
    QString expected(const std::string& userId, const std::string& roomId)
    {
        const Chat::Room room = served(service, roomId);
        QStringList rows;
        int unreadCount = 0;
        for (const Chat::Message& message : room.messages) {
            rows.append(QString::fromStdString(message.id + ':' + std::to_string(message.type)));
            unreadCount += message.senderId != userId && message.number > room.members.at(userId).confirmed ? 1 : 0;
        }
        return rows.join(' ') + " unread " + QString::number(unreadCount);
    }

    void expectAsServed(Device& device, const std::string& userId, const std::string& roomId = WITH_BEN)
    {
        QString seen;
        EXPECT_TRUE(waitFor([&] {
            // Both sides are read again on each look, since messages and confirmations may still
            // be on their way.
            seen = device.ask("summary " + QString::fromStdString(roomId));
            return seen == expected(userId, roomId);
        })) << seen.toStdString()
            << "\nserved:\n"
            << expected(userId, roomId).toStdString();
    }

    // Makes the service drop its answer to a message and then the connection, so that the device
    // can't know whether the message has arrived. Resending is repeated until a request is seen,
    // because the device may have been offline when the text was given to it.
    void loseAnswerWithConnection(Device& device, int step)
    {
        service.loseAnswerNext("sendMessage");
        service.forgetReceived();
        device.ask("text unanswered " + QString::number(step));
        waitFor([&] { return device.ask("resend") == "done" && !service.received("sendMessage").empty(); });
        service.dropConnections();
    }

    // Declared before the devices, which need its address to start and are destroyed before it.
    LocalService service;
    Device anna{service, "anna@harbour.test"};
    Device ben{service, "ben@harbour.test"};
};

TEST_F(ChatDevices, exchangeEveryKindOfMessageAndKeepThem)
{
    QImage(1, 1, QImage::Format_Mono).save(home.filePath("a.png"));
    writeFile(home.filePath("a.pdf"), "pages");
    for (const QString& line :
         {QString("text hello"), "file " + home.filePath("a.png"), "file " + home.filePath("a.pdf"), QString("card"),
          QString("forward g-dinner"), QString("text oops")}) {
        ASSERT_EQ(anna.ask(line), "done");
    }
    // "withdraw" takes the newest message, so all six have to be there first.
    ASSERT_TRUE(waitFor([&] { return served(service).messages.size() == 6; }));
    expectAsServed(anna, "u-anna");
    anna.ask("withdraw");
    anna.ask("merge u-annau-sofia"); // Its files are of a room that Ben isn't in.
    anna.ask("mention u-ben");
    ASSERT_TRUE(
        waitFor([&] { return served(service).messages.size() == 7 && served(service, GROUP).messages.size() == 5; }));
    expectAsServed(ben, "u-ben");

    ben.restart();
    expectAsServed(ben, "u-ben");
    expectAsServed(ben, "u-ben", GROUP);
    const QString content = ben.ask(QString("content ") + WITH_BEN);
    // The contents in the order of sending: the text, the picture, the document, the card, the
    // forwarded question and the notice left by the withdrawal.
    EXPECT_TRUE(content.contains(QRegExp("^hello,PNG\\w*,pages,u-anna,@.* book the table\\?,Anna.* a message,")))
        << content.toStdString();
    EXPECT_TRUE(content.contains(QRegExp(",\\(PNG.*\\+Review at ten"))) << content.toStdString();
    EXPECT_TRUE(ben.ask(QString("content ") + GROUP).endsWith("look u-ben|"));
}

TEST_F(ChatDevices, endWithWhatTheServiceHoldsThroughCutsAndKills)
{
    Device annasSecond(service, "anna@harbour.test");
    Device* const devices[] = {&anna, &annasSecond, &ben};
    ASSERT_TRUE(anna.isReady() && annasSecond.isReady() && ben.isReady());
    // One seed gives the same devices and commands again, though not the same timing. CHAT_SEED
    // tries another sequence.
    const unsigned seed = qEnvironmentVariableIsSet("CHAT_SEED") ? qEnvironmentVariableIntValue("CHAT_SEED") : 16;
    std::mt19937 random(seed);
    constexpr int steps = 52;
    for (int step = 1; step <= steps; ++step) {
        Device& device = *devices[random() % 3];
        device.ask(random() % 10 == 0 ? "withdraw" : "text " + QString::number(step));
        // Restarts at steps 10 and 50, and a lost answer at step 30. The device is the one that
        // has just been given a command, so it may be killed while sending.
        if (step % 40 == 10) {
            device.restart();
        } else if (step % 40 == 30) {
            loseAnswerWithConnection(device, step);
        }
    }
    // Whatever is marked failed is sent again, whether it had left or not.
    for (Device* device : devices) {
        // Repeated until nothing is left unsent, because a message may fail again while the device
        // is still connecting.
        ASSERT_TRUE(waitFor([&] { return device->ask("resend") == "done" && device->ask("failed") == "0"; }));
    }
    expectAsServed(anna, "u-anna");
    expectAsServed(annasSecond, "u-anna");
    expectAsServed(ben, "u-ben");
    std::set<std::string> texts;
    for (const Chat::Message& message : served(service).messages) {
        // Each text carries its step number, so a second one that is equal is the same message
        // sent twice. Messages without text are not compared.
        EXPECT_TRUE(message.text.empty() || texts.insert(message.text).second) << message.text << " came twice";
    }
    // More than 26 different texts must be left; otherwise the comparisons above could pass on a
    // nearly empty room.
    EXPECT_GT(texts.size(), steps / 2U);
}

} // namespace
