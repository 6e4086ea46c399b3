// The side panel, the history and merged records, through all real layers.

#include "client/logic/storedchat.h"
#include "client/ui/ChatUI/chatpage.h"
#include "common/wqconnectmanager.h"
#include "filemanager/wqavatarmanager.h"
#include "filemanager/wqfilemanager.h"
#include "pictures.h"
#include "ui/AddressBookUI/groupmemberlist.h"
#include "ui/ChatUI/historymsgqmlwgt.h"
#include "ui/ChatUI/historymsgwgt.h"
#include "ui/ChatUI/mergemsgwgt.h"
#include "ui/CustomUI/wqmsgbox.h"
#include "ui/ImageViewerUI/imagelabel.h"
#include "ui/SelectPersonUI/selectpersonwgt.h"

#include <QCalendarWidget>
#include <QComboBox>
#include <QLineEdit>
#include <QPushButton>

namespace {

// Adds the history, the dialogs and the picture viewer to the page. Its helpers find each window
// anew by type or object name and wait for it first, since windows open and close between the
// steps of a test.
class ChatWindows : public ChatPage
{
protected:
    static void push(const char* name)
    {
        ASSERT_TRUE(waitFor([=] { return shown<QAbstractButton>(name); })) << name;
        shown<QAbstractButton>(name)->click();
    }

    static void agree()
    {
        ASSERT_TRUE(waitFor([] { return shown<WqMsgBox>(); }));
        press(shown<WqMsgBox>(), Qt::Key_Return);
    }

    // Emits the dialog's own signal instead of choosing a row, then closes it, as that signal
    // alone isn't relied on to do so.
    static void pick(const QString& id)
    {
        ASSERT_TRUE(waitFor([] { return shown<SelectPersonWgt>(); }));
        emit shown<SelectPersonWgt>()->sig_Accept({id});
        shown<SelectPersonWgt>()->close();
    }

    static HistoryMsgQMLWgt* history() { return shown<HistoryMsgQMLWgt>(); }
    // Returns the outcome, so that the caller decides whether a failure ends the test. The history
    // may not be open yet, hence the first condition.
    static bool lists(int count)
    {
        return waitFor([=] { return history() && history()->model()->rowCount() == count; });
    }
    // Rows run from the newest, so this is the newest of the kind, or an empty id.
    static QString firstOf(const MessageView* view, int kind)
    {
        for (const ChatMsgModelData& row : view->model()->getAll()) {
            if (row.msgType == kind) {
                return row.msgId;
            }
        }
        return {};
    }
    static bool viewerShowsAPicture()
    {
        return waitFor([] { return shown<ImageLabel>(); });
    }
};

} // namespace

TEST_F(ChatWindows, theHistoryFindsAMessageAndShowsItsContextInPieces)
{
    open(TEAM);
    benSays("note", 60);
    benSays("note of a secret", 1, BURN_MARK);
    // The secret is the newest message here, yet the history begins with note59 and a search for
    // the secret finds nothing: messages that burn are left out of it.
    ASSERT_TRUE(waitFor([&] { return newest().msgBurnState == 1; }));
    push("selectMoreMsgBtn");
    ASSERT_TRUE(lists(20));
    EXPECT_EQ(history()->model()->getAll().first().msgId, "note59");

    shown<QLineEdit>("searchLet")->setText("secret");
    EXPECT_TRUE(waitFor([] { return itemIn(*history(), "emptyText"); }));
    shown<QLineEdit>("searchLet")->setText("note10");
    ASSERT_TRUE(lists(1));
    history()->model()->qml_bubbleRightClicked("note10");
    choose("ViewContext");
    // The message found and 20 others.
    ASSERT_TRUE(lists(21));
    EXPECT_TRUE(waitFor([] { return isInView(*history(), "row_note10"); }));

    // Far more than the height of the rows, so it runs into the end and the next 20 load. The view
    // must stay by note30, where the pieces meet, and not jump on to note50.
    QMetaObject::invokeMethod(history()->quickWidget()->rootObject(), "scrollBy", Q_ARG(QVariant, -5000));
    ASSERT_TRUE(lists(41));
    EXPECT_TRUE(waitFor([] { return isInView(*history(), "row_note30"); }));
    EXPECT_FALSE(isInView(*history(), "row_note50"));
    push("backBtn");
    // Going back leads to the result of the search, not to the whole list.
    EXPECT_TRUE(lists(1));
}

TEST_F(ChatWindows, theHistoryListsByKindSenderAndDayAndIsCleared)
{
    open(SOFIA);
    ASSERT_TRUE(waitFor([&] { return view->model()->rowCount() == 4; }));
    // Rows run from the newest, so the last is the oldest. Its day is chosen in the calendar
    // further down.
    const ChatMsgModelData oldest = view->model()->getAll().last();
    push("selectMoreMsgBtn");
    ASSERT_TRUE(lists(4));
    push("historyFileBtn");
    ASSERT_TRUE(lists(1));
    EXPECT_TRUE(waitFor([] { return itemIn(*history(), "fileName"); }));

    push("historySenderBtn");
    auto* const senders = shown<SelectedPersonListView>("historySenderListView");
    EXPECT_EQ(senders->getPersonList(), QStringList({"u-sofia", "u-anna"}));
    // Anna is taken out of the senders. The one file is still listed, so it is Sofia's.
    emit senders->sig_unCheckedPerson(appContext()->getMySelfInfo());
    EXPECT_TRUE(lists(1));

    push("historyDateBtn");
    emit shown<QCalendarWidget>()->clicked(QDateTime::fromMSecsSinceEpoch(oldest.msgTimeInt).date());
    EXPECT_TRUE(waitFor([&] { return shown("historyContextPage") && isInView(*history(), "row_" + oldest.msgId); }));
    push("backBtn");

    push("historyPicVidBtn");
    ASSERT_TRUE(lists(1));
    const QString row = "row_" + firstOf(history(), MsgKind::Picture);
    ASSERT_TRUE(waitFor([&] { return isInView(*history(), row); }));
    // While messages are being chosen a click checks the picture. Once that has ended, the same
    // click opens the viewer.
    history()->slot_multiselect();
    click(*history(), row);
    EXPECT_EQ(history()->model()->checkedIds().size(), 1);
    history()->slot_clearSelectMsg();
    click(*history(), row);
    EXPECT_TRUE(viewerShowsAPicture());

    push("clearBtn");
    agree();
    // The history, the viewer and the conversation all close, as nothing is left to show in them,
    // and the store has no message of this chat either.
    EXPECT_TRUE(waitFor([] { return !shown<HistoryMsgWgt>() && !shown<ImageLabel>() && !shown<PageChatMsg>(); }));
    EXPECT_TRUE(stored(SOFIA).isEmpty());
}

TEST_F(ChatWindows, aTokenSearchThatHasRoomNarrowsTheListToASender)
{
    open(TEAM);
    push("selectMoreMsgBtn");
    ASSERT_TRUE(lists(SEEDED));
    QQuickWidget* const list = history()->quickWidget();
    // The search gets its height by hand, so that its editor can be clicked.
    list->rootObject()->findChild<QQuickItem*>("tokenSearch")->setHeight(32);
    click(*history(), "tokenEditor");
    itemIn(*history(), "tokenEditor")->setProperty("text", "sofi");
    // Down goes to the suggestion for "sofi" and Return makes it a token, which narrows the list
    // to her one message. Backspace in the empty text takes the token away again.
    press(list, Qt::Key_Down);
    press(list, Qt::Key_Return);
    EXPECT_TRUE(lists(1));
    press(list, Qt::Key_Backspace);
    EXPECT_TRUE(lists(SEEDED));
}

TEST_F(ChatWindows, aMergedRecordFetchesItsPicturesWhichTheViewerForwardsOnce)
{
    open(SOFIA);
    ASSERT_TRUE(waitFor([&] { return view->model()->rowCount() == 4; }));
    WqMsgCtrl* const messages = WqMsgCtrl::Instance();
    ASSERT_TRUE(messages->forwardMsgsMerge(SessionType::Person, "u-sofia", stored(SOFIA)));
    ASSERT_TRUE(waitFor([&] { return newest().msgType == MsgKind::Merged && newest().msgState == SendState::Sent; }));
    // The record's folder goes from the disk, so its pictures have to be fetched when it is
    // opened.
    ASSERT_TRUE(QFileInfo(newest().fileLocalPath).dir().removeRecursively());

    view->model()->qml_bubbleLeftClicked(newest().msgId);
    ASSERT_TRUE(waitFor([] { return shown<MergeMsgWgt>(); }));
    const MessageView* record = shown<MessageView>("MergeMsgQMLWgt");
    EXPECT_EQ(record->model()->rowCount(), 4);
    const QString picture = firstOf(record, MsgKind::Picture);
    EXPECT_TRUE(waitFor([&] { return itemIn(*record, "row_" + picture) && !itemIn(*record, "placeholder"); }));
    // Reports a failed download by hand for a picture that the record has, and the record has to
    // say so.
    emit WqFileManager::Instance()->sig_downloadError(picture, {}, {});
    EXPECT_TRUE(shown<QLabel>("recordFailureLbl"));
    record->model()->qml_bubbleLeftClicked(picture);
    ASSERT_TRUE(viewerShowsAPicture());

    QContextMenuEvent rightButton(QContextMenuEvent::Mouse, {}, {});
    QApplication::sendEvent(shown<ImageLabel>(), &rightButton);
    choose("Forward");
    pick("u-ben");
    // A viewer that forwarded twice would have a second dialog open here.
    EXPECT_FALSE(shown<SelectPersonWgt>());
    // The global function, not the fixture's own, which reads the open conversation: that is still
    // Sofia's, while the picture went to Ben.
    EXPECT_TRUE(waitFor([] { return ::newest().getIsSuccess() == SendState::Sent; }));
    EXPECT_EQ(::newest().getMsgType(), MsgKind::Picture);
}

/// Marco has written in the group, and no other page shows him.
class ChatWithMarco : public ChatWindows
{
protected:
    // GoogleTest runs the constructor before SetUp(), so the service has Marco and his message
    // before the client signs in.
    ChatWithMarco()
    {
        service.run([](State& state) {
            state.people["u-marco"].picture = portrait("marco");
            auto& group = *state.part<Chat>().group(TEAM);
            group.members["u-marco"] = {};
            group.order.push_back("u-marco");

            Chat::Message message;
            message.id = message.text = "hello";
            message.senderId = "u-marco";
            state.part<Chat>().post(state, group, message);
        });
    }
};

TEST_F(ChatWithMarco, aSendersPortraitTakesThePlaceOfHisInitial)
{
    const QString path = appContext()->remoteUserAvatar("u-marco");
    const QImage initial = WqAvatarManager::nameToImage("Marco");
    QDir().mkpath(QFileInfo(path).path());
    ASSERT_TRUE(initial.save(path, "PNG")); // As after a message that came before the list of members.
    open(TEAM);
    // The two pictures are told apart by their size. An empty size means that the file can't be
    // read just now, perhaps because it is being replaced.
    EXPECT_TRUE(waitFor([&] {
        const QSize size = QImage::fromData(readFile(path)).size();
        return !size.isEmpty() && size != initial.size();
    }));
}

TEST_F(ChatWindows, noQmlIsLoadedBeforeTheFirstConversation)
{
    const auto quickWidgets = [] {
        const QWidgetList all = QApplication::allWidgets();
        // Goes by the class name and so counts derived classes too.
        return std::count_if(all.begin(), all.end(), [](QWidget* widget) { return widget->inherits("QQuickWidget"); });
    };
    EXPECT_EQ(quickWidgets(), 0);
    open(TEAM);
    EXPECT_EQ(quickWidgets(), 1);
}

TEST_F(ChatWindows, checkedMessagesOfTheHistoryAreDeletedFromTheConversationToo)
{
    open(TEAM);
    push("selectMoreMsgBtn");
    ASSERT_TRUE(lists(SEEDED));
    history()->slot_multiselect();
    // Checked by the id that the conversation has for it, which is the same in the history.
    history()->model()->qml_msgChecked(newest().msgId, true);
    history()->slot_deleteMsgMerge();
    EXPECT_TRUE(lists(SEEDED - 1));
    EXPECT_EQ(view->model()->rowCount(), SEEDED - 1);
}

TEST_F(ChatWindows, theOwnerManagesHisGroupHandsItOverAndLeavesIt)
{
    open(TEAM);
    const WqGroupPtr group = appContext()->getGroupByID(TEAM);
    // Left in the editor until the end, to show that the draft outlasts the loss of the group.
    editor->insertText("Goodbye");
    push("chatDetailBtn");
    GroupMemberList* const members = shown<GroupMemberList>();
    ASSERT_TRUE(waitFor([&] { return members->count() == 5; }));
    push("groupDetailBtn");
    push("groupNameBtn");
    QLineEdit* const name = shown<QLineEdit>("groupNameLet");
    // insert() replaces what is selected, so "Quay" as the result means that the old name was
    // selected and the mark was dropped.
    name->insert(QChar(0x200f) + QString("Quay")); // A mark that nobody sees, as copied texts have it.
    press(name, Qt::Key_Return);
    EXPECT_TRUE(waitFor([] { return shown("groupNameTextLbl"); }));
    EXPECT_EQ(shown<QLabel>("groupNameTextLbl")->text(), "Quay");

    QComboBox* const inviteWay = shown<QComboBox>("groupInviteWayCbb");
    // With two entries, 0 and 1, this is the one not chosen.
    const int other = 1 - inviteWay->currentIndex();
    // The first change is refused, and the box has to go back to what holds. The second is granted
    // and stays.
    service.refuseNext("quivvelSetEnrollmentType");
    inviteWay->setCurrentIndex(other);
    ASSERT_TRUE(service.waitFor("quivvelSetEnrollmentType"));
    EXPECT_NE(inviteWay->currentIndex(), other); // Not before the service has agreed.
    inviteWay->setCurrentIndex(other);
    EXPECT_TRUE(waitFor([&] { return inviteWay->currentIndex() == other; }));

    push("delGroupMemberBtn");
    pick("u-chen");
    EXPECT_TRUE(waitFor([&] { return members->count() == 4 && shown<QLabel>("chatStateLbl")->text() == "(4)"; }));
    push("transferGroupBtn");
    pick("u-ben");
    // The new owner moves to the head of the list, and what only an owner may do disappears from
    // Anna's panel.
    ASSERT_TRUE(waitFor([&] { return members->getPersonList().first() == "u-ben"; }));
    EXPECT_FALSE(shown("dismissGroupBtn") || shown("groupNameBtn") || shown("groupInviteWayCbb"));

    push("quitGroupBtn");
    agree();
    EXPECT_TRUE(waitFor([] { return !shown<PageChatMsg>(); }));
    // Opens the conversation by signal and with the group kept from before, since she has left it.
    emit WqMsgCtrl::Instance()->sig_setCurChatInfo(group, SessionType::Group);
    EXPECT_EQ(typed(), "Goodbye");
}

TEST_F(ChatWindows, theOwnerCanAlwaysSwitchEncryptionOff)
{
    // Encryption is off for the client as a whole, while the group is still encrypted. The owner
    // must be offered the box all the same, or nobody could write there any more.
    appContext()->setIMEncrypt(false);
    open(TEAM);
    emit WqConnectManager::Instance()->sig_groupChangeEncrypted(TEAM, true);
    ASSERT_TRUE(waitFor([] { return shown("encryptedLbl"); }));
    push("chatDetailBtn");
    push("groupDetailBtn");
    ASSERT_TRUE(shown<QComboBox>("groupEncryptedCbb"));
    shown<QComboBox>("groupEncryptedCbb")->setCurrentIndex(1);
    // Once the group is open again the box goes too, as encryption can't be switched on here.
    EXPECT_TRUE(waitFor([&] { return editor->isVisible() && !shown("groupEncryptedCbb"); }));
}
