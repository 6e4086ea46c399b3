/*
 * Plays one long day with four clients at one service, which is stopped and started again in the
 * midst of planning, chatting, sending files, drawing and a meeting. The steps run in a fixed
 * order and build on each other: planning yields the meeting's number, the meeting the link, and
 * the chat and the drawing are looked for again after a restart. Tokens are gathered on the way,
 * and at the end all logs are searched for them and for the private texts. Most helpers return a
 * Result, so a chain stops at the first failure and passes on its message.
 */
#include "accounts.h"
#include "meetingservice.h"
#include "settings.h"
#include "support/builtclient.h"
#include "support/planned.h"
#include "uploads.h"

#include <QDirIterator>
#include <QImage>

namespace {

using Result = BuiltClient::Result;
using Logs = QMap<QString, QByteArray>;

const QString TITLE = "Quarter review";
const QString PASSWORD = "seven-gulls";
// Short and made of digits, it can turn up by chance in an identifier, so search() has a pattern
// of its own for it.
const QString PASSCODE = "073915";
const QString QUESTION = "Shall we start with the figures?";
const QString ANSWER = "Gladly, they look good";
const QString LATE_WORDS = "Written while cut off";
// Typed into the chat but not sent, so it may turn up neither for the next user nor in a log.
const QString DRAFT = "Not meant for Dora";
const QString OFFLINE = "connectedStatusWgt";
const QString RECONNECTING = "~Reconnecting";

// Stops at the first thing that can't be clicked, and returns that failure. An empty list
// succeeds.
Result click(BuiltClient& client, const QStringList& things)
{
    for (const QString& thing : things) {
        if (const Result clicked = client.click(thing); !clicked) {
            return clicked;
        }
    }
    return testing::AssertionSuccess();
}

/// Types it into the field, and presses Return.
Result enter(BuiltClient& client, const QString& field, const QString& text)
{
    // The result tells whether the field was filled, not what Return has brought about; callers
    // look for the effect themselves.
    const Result filled = client.fill(field, text);
    client.press({"Return"});
    return filled;
}

// Each step runs only if the one before succeeded; otherwise the earlier failure is handed on with
// its message. The other helpers are chained in the same way.
Result showContact(BuiltClient& client, const QString& name)
{
    const Result opened = client.click("reddotBtn_AdBk");
    const Result searched = opened ? client.fill("searchLineEdit", name) : opened;
    return searched ? client.click("row=~" + name) : searched;
}

Result sendFile(BuiltClient& client, const QString& path)
{
    const Result opened = client.click("openFileBtn");
    const Result chosen = opened ? enter(client, "fileNameEdit", path) : opened;
    // Success means that the dialog is gone, so the next click can't land in it. Whether the file
    // was sent shows elsewhere, by "reSend" or at the receiver.
    return chosen ? client.seesNo("QFileDialog") : chosen;
}

/// So far below the upper part of the whiteboard.
void drawStroke(BuiltClient& client, int down)
{
    // With down = 0 the stroke begins 200 above the centre, with 100 it begins 100 above. As a
    // stroke is 50 high, the two don't touch.
    const QPoint from = client.find("painterView").value_or(Thing()).centre + QPoint(-300, down - 200);
    client.desktop.xdotool(QString("mousemove %1 %2 mousedown 1 mousemove_relative 200 50 mouseup 1")
                               .arg(from.x())
                               .arg(from.y())
                               .split(' '));
}

bool showsFigures(BuiltClient& client, int count)
{
    // The count must be exact: a figure too many keeps this waiting until it fails.
    return waitFor([&] {
        const QVector<Thing> all = client.things();
        return std::count_if(all.begin(), all.end(), [](const Thing& thing) { return thing.kind == "figure"; }) ==
               count;
    });
}

/// Closes the window in which this stands.
Result closeWindow(BuiltClient& client, const QString& part)
{
    // The click also gives the window the keyboard, so that alt+F4 closes this one and not
    // another.
    const Result clicked = client.click(part);
    client.press({"alt+F4"});
    return clicked ? client.seesNo(part) : clicked;
}

Result ends(BuiltClient& client)
{
    const int code = client.program.result();
    return code == 0 ? testing::AssertionSuccess() : testing::AssertionFailure() << "The client ends with " << code;
}

Result quit(BuiltClient& client, const QString& part)
{
    // A box still in front could take alt+F4 for itself, so it has to go first.
    const Result clicked = client.seesNo("WqMsgBox") ? client.click(part) : testing::AssertionFailure();
    client.press({"alt+F4"});
    return clicked ? ends(client) : clicked;
}

/// The client starts itself anew.
Result signOut(BuiltClient& client)
{
    const Result chosen = click(client, {"RoundHeadLabel", "entry=Log Out"});
    // The old process must have ended before the login page is awaited, since that page belongs to
    // the new one.
    const Result ended = chosen ? ends(client) : chosen;
    return ended ? client.sees("LoginMainWgt") : ended;
}

Logs logsOnDisk(const BuiltClient& client)
{
    Logs logs;
    // Takes in the logs of all folders below the client's home, under their full paths. One that
    // can't be read counts as empty, and noLogHoldsASecret() then misses its known lines.
    for (QDirIterator files(client.desktop.home(), {"*.log"}, QDir::Files, QDirIterator::Subdirectories);
         files.hasNext();) {
        QFile file(files.next());
        logs[file.fileName()] = file.open(QIODevice::ReadOnly) ? file.readAll() : "";
    }
    return logs;
}

/// Where the logs hold any of these texts, other than by chance within a longer number.
QStringList search(const Logs& logs, const QStringList& texts)
{
    QStringList places;
    for (auto log = logs.begin(); log != logs.end(); ++log) {
        const QString content = QString::fromUtf8(*log);
        for (const QString& text : texts) {
            // The passcode counts only without a hexadecimal digit on either side: "pw=073915&" is
            // a find, "a073915f" is not.
            const QString pattern = text == PASSCODE ? "(?<![0-9a-f])%1(?![0-9a-f])" : "%1";
            // The texts are escaped because some hold signs with a meaning in a pattern, such as
            // the question mark at the end of QUESTION.
            const int at = content.indexOf(QRegularExpression(pattern.arg(QRegularExpression::escape(text))));
            if (at >= 0) {
                // The first find of a text in a log is enough. The excerpt starts 200 characters
                // before it and has up to 300 characters.
                places << log.key() + ": " + content.mid(at - 200, 300);
            }
        }
    }
    return places;
}

/// Anna, Ben and Chen at their computers, and Zoe, who has no account. All log in full.
class WorkingDay : public testing::Test
{
protected:
    WorkingDay()
    {
        service.run([](State& state) {
            // The day starts without any conference, so that the list of a user who isn't invited
            // is empty, as Dora's has to be.
            state.part<Conferences>().all.clear();
            setMeetingSeatTime(state, std::chrono::hours(1));
            for (auto& [id, person] : state.people) { // The usual one is a part of every address.
                person.passwordDigest = sha256Hex(PASSWORD.toStdString());
            }
        });
    }

    void allArrive()
    {
        for (BuiltClient* client : {&ben, &chen}) {
            // Has to be set before the start. Ben's later restart relies on it, as nobody signs
            // him in again.
            client->set("app/autoLogin", true);
            client->start();
        }
        ASSERT_TRUE(signIn(anna, "anna"));
        ASSERT_TRUE(signIn(ben, "ben"));
        ASSERT_TRUE(signIn(chen, "chen"));
    }

    /// For next year, so that it doesn't begin by itself on the way.
    void annaPlans()
    {
        ASSERT_TRUE(anna.click("scheduleConfBtn"));
        ASSERT_TRUE(anna.fill("nameEdit", TITLE));
        // Tab leads from the name to the date, Home to its first part, the year, and Up raises
        // that by one. The last Tab leaves the date.
        anna.press({"Tab", "Home", "Up", "Tab"});
        ASSERT_TRUE(anna.fill("searchLineEdit", "Ben"));
        ASSERT_TRUE(click(anna, {"row=Ben Okafor", "pwdSetCbx"}));
        ASSERT_TRUE(anna.fill("pwdEdit", PASSCODE));
        // The connection breaks while the form is half done; its entries must survive, and OK must
        // work afterwards.
        ASSERT_TRUE(cutOff());
        ASSERT_TRUE(comeBack());
        ASSERT_TRUE(anna.click("OK"));
        ASSERT_TRUE(anna.seesNo("CreateConferenceWgt"));
        ASSERT_TRUE(ben.sees("confTitleLbl=" + TITLE));
        // Taken from Ben's window, so it also shows that the invitation has reached him. The link,
        // the joining by number and the later searches use it.
        number = ben.find("lblToBeAtndConfNumber").value_or(Thing()).text;
    }

    void theyChat()
    {
        ASSERT_TRUE(showContact(anna, "Ben") && anna.click("sendMsgBtn"));
        ASSERT_TRUE(showContact(ben, "Anna") && ben.click("sendMsgBtn"));
        ASSERT_TRUE(enter(anna, "chatTextEdit", QUESTION));
        ASSERT_TRUE(ben.sees("words=" + QUESTION));
        ASSERT_TRUE(enter(ben, "chatTextEdit", ANSWER));
        ASSERT_TRUE(anna.sees("words=" + ANSWER));

        ASSERT_TRUE(cutOff());
        // Entered while the service is down, so the message has to fail first; Ben gets it only
        // after it is sent again.
        ASSERT_TRUE(enter(anna, "chatTextEdit", LATE_WORDS));
        ASSERT_TRUE(sendAgainOnceBack());
        ASSERT_TRUE(ben.sees("words=" + LATE_WORDS));
    }

    void annaSendsAFileAndAPicture()
    {
        QFile figures(anna.desktop.home() + "/figures.txt");
        // The file object stays open to the end of this method, so flush() is what brings the text
        // to the disk before the client reads it.
        ASSERT_TRUE(figures.open(QIODevice::WriteOnly) && figures.write("Up by a tenth") > 0 && figures.flush());
        QImage sketch(160, 100, QImage::Format_RGB32);
        sketch.fill(Qt::darkCyan);
        ASSERT_TRUE(sketch.save(anna.desktop.home() + "/sketch.png"));

        ASSERT_TRUE(cutOff());
        ASSERT_TRUE(sendFile(anna, figures.fileName()));
        ASSERT_TRUE(sendAgainOnceBack());
        ASSERT_TRUE(ben.sees("item=figures.txt"));
        ASSERT_TRUE(sendFile(anna, anna.desktop.home() + "/sketch.png"));
        // An image file arrives as a picture and not as an item with a file name, as the text file
        // does.
        ASSERT_TRUE(ben.sees("picture"));
    }

    void theyDraw()
    {
        // The first click puts a card into the chat, and the card opens the board, here for Anna
        // and below for Ben.
        ASSERT_TRUE(click(anna, {"openWhiteBoard", "Click to open"}));
        ASSERT_TRUE(anna.sees("row=Canvas 1"));
        ASSERT_TRUE(ben.click("Click to open") && ben.sees("row=Canvas 1"));
        ASSERT_TRUE(click(anna, {"drawBtn", "drawArrowTbtn"}) && anna.seesNo("DrawToolPanel"));
        drawStroke(anna, 0);
        ASSERT_TRUE(showsFigures(ben, 1));

        ASSERT_TRUE(cutOff());
        ASSERT_TRUE(comeBack());
        drawStroke(anna, 100);
        // Two means that the figure from before the break is still there and that the new one got
        // through after it.
        ASSERT_TRUE(showsFigures(ben, 2));
        ASSERT_TRUE(closeWindow(anna, "selectBtn"));
        ASSERT_TRUE(closeWindow(ben, "selectBtn"));
    }

    /// The guest comes first.
    void theyMeet()
    {
        // Kept in a member because it is a secret as well: it holds the passcode in Base64, where
        // a search for the plain digits would miss it.
        link = ("d=" + number + "&dispname=Zoe&pw=" + PASSCODE).toUtf8().toBase64();
        zoe.start({"qorcloud://join/?p=" + link});
        ASSERT_TRUE(zoe.click("tbtnConfMgr"));
        ASSERT_TRUE(zoe.sees("row=Zoe, muted")); // Not its host.

        // Three ways lead into the meeting: Zoe has come by a link, Anna types the number, and Ben
        // starts it from his list.
        ASSERT_TRUE(click(anna, {"reddotBtn_Conf", "joinConfBtn"}));
        ASSERT_TRUE(enter(anna, "confNumCbx", number));
        ASSERT_TRUE(anna.click("tbtnConfMgr"));
        ASSERT_TRUE(click(ben, {"reddotBtn_Conf", "row=" + TITLE, "btnStart", "tbtnConfMgr"}));
        for (BuiltClient* client : {&anna, &ben, &zoe}) {
            ASSERT_TRUE(client->sees("endPointCountLbl=Participants: 3"));
            // Anna is the host everywhere, although the guest was there before her.
            ASSERT_TRUE(client->sees("row=~Anna Berg, host"));
        }
    }

    void chenCallsMeanwhile()
    {
        ASSERT_TRUE(showContact(chen, "Anna") && chen.click("New"));
        ASSERT_TRUE(anna.sees("~is asking for a video with you"));
        ASSERT_TRUE(cutOff());
        // cutOff() waits for the three with accounts only. The guest's loss of connection shows in
        // her meeting window.
        ASSERT_TRUE(zoe.sees(RECONNECTING));
        ASSERT_TRUE(comeBack());
        for (BuiltClient* client : {&anna, &ben, &chen, &zoe}) {
            ASSERT_TRUE(client->seesNo(RECONNECTING));
        }
        // The call can also end between the look and the click, so a failed click is no failure of
        // the test. In either case "Reject" must be gone afterwards.
        if (anna.find("Reject") && anna.click("Reject")) { // On a slow computer it has rung out.
            ASSERT_TRUE(chen.seesNo("ConferenceMainWgt"));
        }
        ASSERT_TRUE(anna.seesNo("Reject"));
    }

    void theMeetingGoesOnAndEnds()
    {
        ASSERT_TRUE(ben.click("handUpBtn"));
        ASSERT_TRUE(anna.sees("row=~hand raised"));
        ASSERT_TRUE(zoe.sees("row=~hand raised"));
        ASSERT_TRUE(click(anna, {"tbtnTerminate", "WqPublicBtn=End"}));
        for (BuiltClient* client : {&anna, &ben, &zoe}) {
            // "End" closes the meeting for the others too, and not just for the host who clicks
            // it.
            ASSERT_TRUE(client->seesNo("ConferenceMainWgt"));
        }
        ASSERT_TRUE(zoe.sees("gotoJoinConfBtn"));
    }

    void doraSeesNothingOfAnna()
    {
        ASSERT_TRUE(click(anna, {"reddotBtn_Msg", "row=~Ben"}));
        ASSERT_TRUE(anna.fill("chatTextEdit", DRAFT));
        noteTokens();
        ASSERT_TRUE(signOut(anna));
        // The same client with the same home directory, so whatever Anna's session has left on the
        // disk could come to light here.
        ASSERT_TRUE(signIn(anna, "dora"));
        ASSERT_TRUE(anna.sees("pageEmptyTip"));
        ASSERT_TRUE(anna.click("reddotBtn_Msg") && anna.sees("Your chats will appear here."));
        ASSERT_TRUE(showContact(anna, "Ben") && anna.click("sendMsgBtn") && anna.sees("chatTitleLbl=Ben Okafor"));
        // Read while the chat with Ben is open, the likeliest place for Anna's messages and her
        // draft to appear.
        const QString inSight = anna.describe();
        for (const QString& hers : {TITLE, LATE_WORDS, DRAFT, QString("figures.txt"), QString("Click to open")}) {
            EXPECT_FALSE(inSight.contains(hers)) << inSight.toStdString();
        }
        // The last click goes to the number field, where numbers used before would be offered.
        ASSERT_TRUE(click(anna, {"reddotBtn_Conf", "joinConfBtn", "confNumCbx"}));
        EXPECT_FALSE(anna.find('~' + number));
        anna.press({"Escape"});
        ASSERT_TRUE(anna.seesNo("JoinConferenceWgt"));
        ASSERT_TRUE(signOut(anna));
    }

    void theyQuitAndFindTheirThingsAgain()
    {
        ASSERT_TRUE(quit(zoe, "logoLabel"));
        ASSERT_TRUE(quit(ben, "reddotBtn_Conf"));
        // Comes in by the automatic login, while Anna, who has signed out, has to sign in again
        // below.
        ben.start();
        ASSERT_TRUE(signIn(anna, "anna"));
        // The number is back although Dora didn't see it on this computer, so it is kept for each
        // account.
        ASSERT_TRUE(anna.click("joinConfBtn") && anna.sees("confNumCbx=" + number));
        ASSERT_TRUE(closeWindow(anna, "confNumCbx"));
        for (const auto& [client, other] : {std::pair(&anna, "row=~Ben"), std::pair(&ben, "row=~Anna")}) {
            ASSERT_TRUE(client->sees("row=" + TITLE)); // It was early: its time is yet to come.
            ASSERT_TRUE(click(*client, {"reddotBtn_Msg", other}));
            ASSERT_TRUE(client->sees("picture") && client->sees("item=figures.txt"));
            // Both strokes must have been stored by the service, also the one drawn after the
            // break.
            ASSERT_TRUE(client->click("Click to open") && showsFigures(*client, 2));
            ASSERT_TRUE(closeWindow(*client, "selectBtn"));
        }
    }

    void noLogHoldsASecret()
    {
        QList<Logs> all;
        for (BuiltClient* client : {&anna, &ben}) {
            ASSERT_TRUE(click(*client, {"RoundHeadLabel", "entry=Help And Feedback", "entry=Upload Log", "comboBox",
                                        "row=~All", "uploadBtn"}));
            // Taken before the next client uploads, so that the two uploads stay apart.
            all << takeUpload(service);
        }
        // Ben's restart has logged him in without signIn(), so his newest token isn't noted yet.
        noteTokens();
        // Makes six sets: the two uploads and the files of all four clients, including Zoe's,
        // which has already ended.
        all << logsOnDisk(anna) << logsOnDisk(ben) << logsOnDisk(chen) << logsOnDisk(zoe);
        // The password counts in plain form and as the digest that the service stores.
        const QStringList secrets = tokens + QStringList{PASSWORD,   sha256Hex(PASSWORD.toStdString()).c_str(),
                                                         PASSCODE,   link,
                                                         QUESTION,   ANSWER,
                                                         LATE_WORDS, DRAFT};
        for (const Logs& logs : all) {
            // The search finds what is there, in the client's log and in the libraries'.
            EXPECT_FALSE(search(logs, {"slot_onLogin"}).isEmpty());
            EXPECT_FALSE(search(logs, {"send onMeetingReady"}).isEmpty());
            // Compared with an empty text rather than tested for emptiness, so that a failure
            // prints the excerpts.
            EXPECT_EQ(search(logs, secrets).join("\n\n").toStdString(), "");
        }
    }

    Result signIn(BuiltClient& client, const QString& name)
    {
        const Result result = client.signIn(name + "@harbour.test", "Harbour", PASSWORD);
        // Noted after each sign-in, whatever its result, since a token given out now may be
        // forgotten by the service before the end.
        noteTokens();
        return result;
    }

    Result cutOff()
    {
        service.stop();
        // The break counts only once all three clients show it; otherwise a step could still act
        // on the old connection. Joining two Results with && gives a bool, so only Chen's failure
        // keeps its message.
        return anna.sees(OFFLINE) && ben.sees(OFFLINE) ? chen.sees(OFFLINE) : testing::AssertionFailure();
    }

    Result comeBack()
    {
        service.start();
        return anna.seesNo(OFFLINE) && ben.seesNo(OFFLINE) ? chen.seesNo(OFFLINE) : testing::AssertionFailure();
    }

    Result sendAgainOnceBack()
    {
        // The message must be marked as failed before the service returns; the click on that same
        // mark then sends it again.
        const Result failed = anna.sees("reSend");
        const Result back = failed ? comeBack() : failed;
        const Result sent = back ? anna.click("reSend") : back;
        return sent ? anna.seesNo("reSend") : sent;
    }

    /// Before a sign-out makes the service forget them.
    void noteTokens()
    {
        // Gathers the tickets, the hosts' tokens, the meeting token and the secret for log access,
        // all as they stand at this moment. Repeated calls find many of them again, hence the
        // removal of duplicates.
        service.run([this](State& state) {
            for (const auto& [token, ticket] : state.tickets) {
                tokens << QString::fromStdString(token);
            }
            for (const auto& [token, user] : state.part<MeetingService::Meetings>().hostTokens) {
                tokens << QString::fromStdString(token);
            }
            tokens << QString::fromStdString(meetingToken(state))
                   << QString::fromStdString(state.part<Settings>().logAccessSecret);
        });
        tokens.removeDuplicates();
    }

    // Comes before the four clients that are bound to it, so it outlives them when the fixture is
    // destroyed.
    LocalService service;
    BuiltClient anna{service};
    BuiltClient ben{service};
    BuiltClient chen{service};
    BuiltClient zoe{service};
    QString number;
    QString link;
    QStringList tokens;
};

} // namespace

TEST_F(WorkingDay, goesThroughBrokenConnectionsAndLeavesNoSecretInALog)
{
    // A fatal failure ends only the step in which it happens. Without this check, the following
    // steps would go on with a state that was never reached.
    ASSERT_NO_FATAL_FAILURE(allArrive());
    ASSERT_NO_FATAL_FAILURE(annaPlans());
    ASSERT_NO_FATAL_FAILURE(theyChat());
    ASSERT_NO_FATAL_FAILURE(annaSendsAFileAndAPicture());
    ASSERT_NO_FATAL_FAILURE(theyDraw());
    ASSERT_NO_FATAL_FAILURE(theyMeet());
    ASSERT_NO_FATAL_FAILURE(chenCallsMeanwhile());
    ASSERT_NO_FATAL_FAILURE(theMeetingGoesOnAndEnds());
    ASSERT_NO_FATAL_FAILURE(doraSeesNothingOfAnna());
    ASSERT_NO_FATAL_FAILURE(theyQuitAndFindTheirThingsAgain());
    ASSERT_NO_FATAL_FAILURE(noLogHoldsASecret());
}
