// The list of chats, and a conversation with a bubble of every kind.

#include "client/show/show.h"
#include "client/ui/ChatUI/everykind.h"

#include "common/appsignals.h"
#include "common/navigation.h"
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "logic/wqmsgctrl.h"
#include "ui/ChatUI/chatmsglistmodel.h"
#include "ui/ChatUI/chatmsgqmlwgt.h"
#include "ui/ChatUI/chattextedit.h"
#include "ui/ChatUI/historymsgwgt.h"
#include "ui/ChatUI/pagechatmsg.h"
#include "ui/CommonUI/wqdialogmanager.h"
#include "ui/ImageViewerUI/imageviewer.h"
#include "ui/MainUI/mainpanelwgt.h"

#include <QAbstractButton>
#include <QVariantAnimation>

namespace {

// Session id of the one group that knowPeople() adds. The exhibits look the group up by it, so
// both sides have to use this constant.
constexpr char GROUP[] = "g-redesign";

// Fills the app context with one group and its four members. The functions below use the group
// they look up without a null check, so this has to run before any of them.
void knowPeople()
{
    WqAppContext& context = *appContext();
    context.setEnableIM(true);
    context.setEnableAV(true);
    const auto group = WqGroupPtr::create();
    group->setId(GROUP);
    group->setName("Harbour redesign");
    group->setOwner("u-anna");
    // Each person goes both into the context, where getPersonByID("u-ben") looks later, and into
    // the group as a member.
    for (const auto& [id, name] : {std::pair("u-anna", "Anna Lindqvist"), std::pair("u-ben", "Ben Okafor"),
                                   std::pair("u-liu", "刘洋"), std::pair("u-sofia", "Sofia Rossi")}) {
        const auto person = WqUserPointer::create();
        person->setId(id);
        person->setName(name);
        context.addPerson(person);
        group->addMember(person);
    }
    context.addGroup(group);
}

// Builds a text message from u-ben for the list of chats. The unread count isn't part of the
// message: it is set on the room as a side effect, so the room has to exist for this id.
ChatMsgData lastIn(const QString& sessionId, const QString& text, int daysAgo, int unread)
{
    appContext()->getRoomPtrByID(sessionId)->setUnReadCount(unread);
    ChatMsgData message;
    message.setSessionId(sessionId);
    message.setSenderId("u-ben");
    message.setMsgType(MsgKind::Text);
    message.setMsgContent(text);
    // The time is passed as decimal text in milliseconds since the epoch. It counts back from now,
    // so 0 is today and 9 is more than a week ago on whichever day this runs.
    message.setMsgTime(QString::number(QDateTime::currentDateTime().addDays(-daysAgo).toMSecsSinceEpoch()));
    return message;
}

QList<ChatMsgModelData> samples()
{
    return everyKind(appContext()->myPath() + "/samples");
}

/// The main frame, with these of the sample messages.
QWidget* conversation(int first, int count)
{
    // The frame is made first because a signal reaches only the receivers connected when it is
    // emitted, and all that follows is driven by signals.
    auto* frame = new MainPanelWgt_dtk;
    WqMsgCtrl* const messages = WqMsgCtrl::Instance();
    appContext()->getRoomPtrByID("u-annau-liu")->setTop(true);
    appContext()->getRoomPtrByID("u-annau-sofia")->setMute(true);
    // The arguments are evaluated before the signal goes out, so lastIn() has set the unread
    // counts 0, 3, 0 and 120 on the rooms by the time a receiver reads them.
    emit messages->sig_onGetLastMsgList(
        {lastIn(GROUP, "Thanks 👍", 0, 0), lastIn("u-annau-ben", "See you at ten", 1, 3),
         lastIn("u-annau-liu", "好的，明天见", 9, 0),
         lastIn("u-annau-sofia", "A message that is much too long for the room in a row", 3, 120)},
        {});
    emit AppSignals::Instance()->sig_ctrlJumpPage(Navigation::MessagesTab, Navigation::SessionList,
                                                  Navigation::GroupChatPage);
    // The text is inserted while the chat with Ben is the current one, and only then is the group
    // selected. Swapping these steps would put the text into the group's chat.
    emit messages->sig_setCurChatInfo(appContext()->getPersonByID("u-ben"), SessionType::Person);
    frame->findChild<ChatTextEdit*>()->insertText("I'll bring the prints 😄");
    emit messages->sig_setCurChatInfo(appContext()->getGroupByID(GROUP), SessionType::Group);
    // mid() cuts at the end of the list: (0, 5) gives the samples 0 to 4, while a start beyond the
    // last sample gives no rows and no error.
    frame->findChild<ChatMsgListModel*>()->addDataList(samples().mid(first, count), true);
    frame->show();
    return frame;
}

QWidget* writing()
{
    // The group is the current chat when conversation() returns, so the files, the mention and the
    // text below go into an editor that belongs to the group.
    QWidget* frame = conversation(0, 2);
    auto* editor = frame->findChild<ChatTextEdit*>();
    editor->insertFile(appContext()->myPath() + "/samples/sky.png");
    editor->insertFile(appContext()->myPath() + "/samples/damaged.png");
    editor->insertMention("Ben Okafor", "u-ben");
    editor->insertText("look 😄 @");
    return frame;
}

QWidget* emoji()
{
    QWidget* frame = conversation(0, 4);
    // click() runs the button's own handlers, as a real click would, but does nothing on a
    // disabled button.
    frame->findChild<QAbstractButton*>("emojiBtn")->click();
    return frame;
}

QWidget* multiSelect()
{
    QWidget* frame = conversation(1, 4);
    // Selection is switched on before the one message is ticked.
    frame->findChild<ChatMsgQMLWgt*>()->slot_multiselect(true);
    frame->findChild<ChatMsgListModel*>()->qml_msgChecked("2", true);
    return frame;
}

QWidget* encrypted()
{
    // Set before conversation() selects the group, so whatever reads the flag on that signal finds
    // it.
    appContext()->getGroupByID(GROUP)->setIsEncrypted(true);
    return conversation(20, 1);
}

// A message view by itself, without the main frame, holding every sample. The type and the session
// are set before the rows are added.
QWidget* tall(MsgShowType type)
{
    auto* view = new ChatMsgQMLWgt;
    view->setMsgShowType(type);
    view->setCurInfo(GROUP);
    view->model()->addDataList(samples(), true);
    view->resize(720, 2150);
    return view;
}

QWidget* sidePanel(bool ofGroup)
{
    appContext()->setIMEncrypt(true);
    appContext()->getGroupByID(GROUP)->setAnnouncement("The new colours are due on Friday.\nBring your prints.");
    QWidget* frame = conversation(0, 4);
    // conversation() leaves the group selected, so only the panel for a person needs another
    // signal.
    if (!ofGroup) {
        emit WqMsgCtrl::Instance()->sig_setCurChatInfo(appContext()->getPersonByID("u-ben"), SessionType::Person);
    }
    frame->findChild<QAbstractButton*>("chatDetailBtn")->click();
    // Moves the slide animation on by hand, as no time passes here. Qt limits the value to the
    // animation's length, so one of up to a second is at its end at once. Only direct children are
    // searched, which leaves out animations of widgets deeper inside the page.
    frame->findChild<PageChatMsg*>()
        ->findChild<QVariantAnimation*>({}, Qt::FindDirectChildrenOnly)
        ->setCurrentTime(1000);
    frame->findChild<QAbstractButton*>("groupDetailBtn")->click();
    return frame;
}

/// With the samples of these kinds, or with the first few.
QWidget* history(const char* tab, const QList<int>& kinds = {})
{
    auto* window = new HistoryMsgWgt;
    window->setSessionGetHistoryData(GROUP);
    // The dialog around the window is what gets returned, while "window" stays the handle for its
    // contents. tr() finds a translation by the exact source text within PageChatMsg, so an edit
    // to this string could lose it.
    QWidget* frame = WqDialogManager::Instance()->createDialogUnModal(window, PageChatMsg::tr("Hicsory Msg"));
    window->findChild<QAbstractButton*>(tab)->click();
    QList<ChatMsgModelData> rows;
    for (const ChatMsgModelData& row : samples()) {
        // Without kinds this stops after five rows. With kinds, such as File alone, it takes every
        // sample of that kind, however many there are.
        if (kinds.isEmpty() ? rows.size() < 5 : kinds.contains(row.msgType)) {
            rows << row;
        }
    }
    // Each view in the window gets the same rows, so the one on the chosen tab is filled whichever
    // it is.
    for (MessageView* view : window->findChildren<MessageView*>()) {
        view->model()->addDataList(rows, true);
    }
    return frame;
}

QWidget* viewer()
{
    auto* window = new ImageViewer;
    // Needs at least five samples, as index 4 is read without a check.
    window->setShowImgInfo({}, samples()[4].fileLocalPath);
    return window;
}

// The entries are functions, not widgets, because this object is constructed before main() has
// made the QApplication that a widget needs. A lambda is used where a builder takes arguments.
const Exhibits
    chats("chat",
          {{"conversation", [] { return conversation(0, 5); }},
           {"bubbles", [] { return tall(ChatMsgShow); }},
           {"record", [] { return tall(HistoryMsgShow); }},
           {"writing", writing},
           {"emoji", emoji},
           {"side.group", [] { return sidePanel(true); }},
           {"side.person", [] { return sidePanel(false); }},
           {"history.all", [] { return history("historyAllBtn"); }},
           {"history.files", [] { return history("historyFileBtn", {MsgKind::File}); }},
           {"history.pictures", [] { return history("historyPicVidBtn", {MsgKind::Picture, MsgKind::Video}); }},
           {"history.sender", [] { return history("historySenderBtn"); }},
           {"history.date", [] { return history("historyDateBtn"); }},
           {"viewer", viewer},
           {"multiselect", multiSelect},
           {"encrypted", encrypted}},
          knowPeople);

} // namespace
