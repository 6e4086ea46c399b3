// How long a conversation takes to stand, and what it costs while messages pour in and while it is left alone.

#include "chat.h"
#include "client/ui/ChatUI/qmlitems.h"
#include "common/navigation.h"
#include "logic/wqmsgctrl.h"
#include "logic/wqsqlmgr.h"
#include "support/figures.h"
#include "support/signedinclient.h"
#include "ui/ChatUI/chatmsglistmodel.h"
#include "ui/ChatUI/lastmsglistview.h"

#include <QElapsedTimer>
#include <QTimer>

namespace {

constexpr char TEAM[] = "g-redesign";

int megabytes()
{
    // The second field of statm is the resident memory in pages. With pages of 4 KB, 256 make a
    // megabyte.
    return QString::fromLatin1(readFile("/proc/self/statm")).section(' ', 1, 1).toInt() / 256;
}

/// Of the GUI thread, which other programs on a busy computer don't change.
double processorMs()
{
    // The clock belongs to the calling thread, so this has to be called from the GUI thread.
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return time.tv_sec * 1e3 + time.tv_nsec / 1e6;
}

// Elapsed time includes waiting, processor time doesn't: an idle stretch of three seconds shows
// about 3000 ms of the first and little of the second. Memory can also shrink, which gives a
// negative figure.
void measure(const char* what, const std::function<void()>& work)
{
    const int memory = megabytes();
    const double processor = processorMs();
    QElapsedTimer clock;
    clock.start();
    work();
    figures() << what << ": " << clock.elapsed() << " ms, " << int(processorMs() - processor)
              << " ms on the GUI thread, " << megabytes() - memory << " MB more\n";
}

// The event loop keeps running, so messages and timers are handled meanwhile; a sleep would block
// them.
void pass(int milliseconds)
{
    QEventLoop loop;
    QTimer::singleShot(milliseconds, &loop, &QEventLoop::quit);
    loop.exec();
}

void open(const char* sessionId)
{
    shown<LastMsgListView>()->slot_changeCurSession(sessionId);
    const MessageView* view = shown<MessageView>();
    // With an empty model, value(0) gives a blank message instead of failing, so the wait simply
    // goes on until a first message is there and in view.
    ASSERT_TRUE(waitFor([&] { return isInView(*view, "row_" + view->model()->getAll().value(0).msgId); }));
}

/// Old texts of Ben's, straight into the store.
void store(const char* sessionId, int count)
{
    QList<ChatMsgData> messages;
    for (int i = 0; i < count; ++i) {
        ChatMsgData message;
        message.setMsgId("old" + QString::number(i));
        message.setSessionId(sessionId);
        message.setSenderId("u-ben");
        message.setMsgType(MsgKind::Text);
        message.setIsSuccess(SendState::Sent);
        message.setMsgContent("An old sentence of ordinary length");
        // The times are in milliseconds, one second apart. The product is an int, which is enough
        // for 100'000 messages but would overflow beyond about two million.
        message.setMsgTime(QString::number(1'600'000'000'000 + i * 1000));
        messages << message;
    }
    QEventLoop loop;
    // The connection must precede the request, or the reply could be missed. A quit() before
    // exec() has no effect, so this relies on the reply coming later through the event loop.
    QObject::connect(WqMsgCtrl::Instance(), &WqMsgCtrl::sig_onAddDataList, &loop, &QEventLoop::quit);
    emit WqSqlMgr::Instance()->sig_addDataList(sessionId, messages);
    loop.exec();
}

} // namespace

TEST_F(SignedInClient, conversationFigures)
{
    const auto benWrites = [&](int count) {
        service.run([&](State& state) {
            Chat::Room& room = *state.part<Chat>().group(TEAM);
            for (int i = 0; i < count; ++i) {
                Chat::Message message;
                // The id is taken from the number of messages already in the room, so later calls
                // continue the numbering.
                message.id = "m" + std::to_string(room.messages.size());
                message.text = "A sentence of ordinary length, which is number " + message.id;
                message.senderId = "u-ben";
                state.part<Chat>().post(state, room, message);
            }
        });
    };
    // Written before signing in, these messages are waiting as unread when the client starts.
    benWrites(900);
    ASSERT_TRUE(signIn());
    emit hub->sig_ctrlJumpPage(Navigation::MessagesTab, Navigation::SessionList, Navigation::LastChatPage);
    ASSERT_TRUE(waitFor([] { return appContext()->getRoomPtrByID(TEAM)->getUnReadCount() >= 900; }));
    // The pauses let leftover work finish, so that it isn't charged to the next figure.
    pass(1000);

    measure("first conversation", [] { open("u-annau-sofia"); });
    pass(500);
    measure("next one", [] { open("g-dinner"); });
    pass(500);
    measure("one with 900 unread", [] { open(TEAM); });
    pass(500);
    // The team's conversation is still open, so this includes showing each message. The pauses
    // alone add up to a second.
    measure("100 messages in a second", [&] {
        for (int i = 0; i < 100; ++i) {
            benWrites(1);
            pass(10);
        }
    });
    pass(2000);
    measure("3 seconds left alone", [] { pass(3000); });

    store("g-dinner", 100'000);
    // Messages put straight into the store don't pass the service, so the unread count has to be
    // set by hand.
    appContext()->getRoomPtrByID("g-dinner")->setUnReadCount(5000);
    pass(1000);
    measure("one with 100,000 stored and 5,000 unread", [] { open("g-dinner"); });
}
