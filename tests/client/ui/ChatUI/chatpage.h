/*
 * Fixture for tests that drive the chat pages of a signed-in client against a test service.
 * SetUp() signs in, installs the check for QML warnings and waits for the list of chats. open()
 * then chooses a conversation and fills view and editor, so typed(), newest() and direct uses of
 * the two need an earlier open(). Incoming messages are posted into the service's state by
 * benSays(), and sent() reads from that same state what has arrived from Anna.
 */
#pragma once

#include "chat.h"
#include "client/ui/ChatUI/qmlitems.h"
#include "common/navigation.h"
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "support/signedinclient.h"
#include "ui/ChatUI/chatmsglistmodel.h"
#include "ui/ChatUI/chatmsgqmlwgt.h"
#include "ui/ChatUI/chattext.h"
#include "ui/ChatUI/chattextedit.h"
#include "ui/ChatUI/lastmsglistmodel.h"
#include "ui/ChatUI/lastmsglistview.h"
#include "ui/ChatUI/pagechatmsg.h"

#include <QMenu>

inline constexpr char TEAM[] = "g-redesign";
inline constexpr char DINNER[] = "g-dinner";
inline constexpr char SOFIA[] = "u-annau-sofia";

/// Anna, with her list of chats in sight.
class ChatPage : public SignedInClient
{
protected:
    void SetUp() override
    {
        ASSERT_TRUE(signIn());
        noWarnings.emplace();
        showChats();
        // The groups come apart from the list, so three rows alone don't mean that TEAM is known
        // yet.
        ASSERT_TRUE(
            waitFor([] { return list() && list()->model()->rowCount() == 3 && appContext()->haveGroup(TEAM); }));
    }

    void showChats()
    {
        emit hub->sig_ctrlJumpPage(Navigation::MessagesTab, Navigation::SessionList, Navigation::LastChatPage);
    }

    static LastMsgListView* list() { return shown<LastMsgListView>(); }
    // An invalid index if the list has no such chat.
    static QModelIndex row(const char* sessionId) { return list()->sessions()->getModelIndex(sessionId); }
    static int unreadIn(const char* sessionId) { return appContext()->getRoomPtrByID(sessionId)->getUnReadCount(); }

    // Both pointers are looked up anew, as the page may have been made or replaced since. A failed
    // ASSERT leaves only this method, and the test goes on behind it.
    void open(const char* sessionId)
    {
        list()->slot_changeCurSession(sessionId);
        view = shown<ChatMsgQMLWgt>();
        editor = shown<PageChatMsg>()->findChild<ChatTextEdit*>();
        view->activateWindow();
        ASSERT_TRUE(waitFor([&] { return view->model()->rowCount() > 0 && view->isActiveWindow(); }));
    }

    // The menu is closed before the action runs, so that whatever the action opens meets no open
    // popup. The entry must match the whole text.
    void choose(const QString& entry)
    {
        ASSERT_TRUE(waitFor([] { return shown<QMenu>(); }));
        QMenu* menu = shown<QMenu>();
        menu->close();
        for (QAction* action : menu->actions()) {
            if (action->text() == entry) {
                return action->trigger();
            }
        }
        FAIL() << "No entry " << entry.toStdString();
    }

    // One message takes the id as it stands; several get numbers behind it, so ("unseen", 15)
    // posts unseen0 to unseen14. Text and id are the same.
    void benSays(const std::string& id, int count = 1, const std::string& userData = {})
    {
        service.run([&](State& state) {
            for (int i = 0; i < count; ++i) {
                Chat::Message message;
                message.id = message.text = count == 1 ? id : id + std::to_string(i);
                message.senderId = "u-ben";
                message.userData = userData;
                state.part<Chat>().post(state, *state.part<Chat>().group(TEAM), message);
            }
        });
    }

    /// The message of this number that Anna has sent.
    Chat::Message sent(std::size_t number, const char* group = TEAM)
    {
        // Counted from 1. The request is awaited first, then the message in the group's state.
        EXPECT_TRUE(waitFor([&] { return service.received("sendMessage").size() >= number; }));
        Chat::Message found;
        EXPECT_TRUE(waitFor([&] {
            service.run([&](State& state) {
                std::size_t count = 0;
                for (const Chat::Message& message : state.part<Chat>().group(group)->messages) {
                    // The seeded messages have numbers up to 4 and are passed over. The count
                    // rises only for Anna's later ones, so number 2 takes her second and no
                    // further one replaces it.
                    if (message.number > SEEDED && message.senderId == "u-anna" && ++count == number) {
                        found = message;
                    }
                }
            });
            return !found.id.empty();
        }));
        return found;
    }

    QString typed() const { return ChatText::textOf(*editor->document()); }
    // The model has the newest row first. Without rows this is a default row, not an error.
    ChatMsgModelData newest() const { return view->model()->getAll().value(0); }

    static constexpr int SEEDED = 4;
    std::optional<NoQmlWarnings> noWarnings;
    ChatMsgQMLWgt* view = nullptr;
    ChatTextEdit* editor = nullptr;
};
