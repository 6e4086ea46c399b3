/*
 * Feeds messages to the chat list's model and checks both the model's rows and the QML items drawn
 * from them. The fixture signs in as one user, opens one conversation and shows the view. Rows
 * then enter through addDataList(), and items are found by names such as "row_" plus the message
 * id. QML catches up with the model later, so tests poll with waitFor() before they look at items.
 * The last test draws a row with the widget delegate instead, from the same model.
 */
#include "client/ui/ChatUI/everykind.h"
#include "client/ui/ChatUI/qmlitems.h"
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "logic/wqmsgctrl.h"
#include "support/timezone.h"
#include "tools/clockwatch.h"
#include "tools/limits.h"
#include "ui/ChatUI/chatmsglistdelegate.h"
#include "ui/ChatUI/chatmsglistmodel.h"
#include "ui/ChatUI/chatmsgqmlwgt.h"
#include "ui/ChatUI/chatpictures.h"

#include <QClipboard>
#include <QMenu>

using Row = ChatMsgModelData;

namespace {

/// A message view that is fed by hand.
class MessageList : public InSession
{
protected:
    MessageList()
    {
        // Makes "u-anna" the reader: rows that she sends count as her own, and a mention of her id
        // is meant for her. The menu, mention and delegate tests depend on this id.
        appContext()->setCurrentUserID("u-anna");
        view.setMsgShowType(ChatMsgShow);
        view.setCurInfo("g-team");
        view.resize(600, 400);
        view.show();
    }

    // Joins the ids in the model's order, which puts the newest first. With ids of one letter the
    // whole order reads as one word.
    QString order() const
    {
        QString ids;
        for (const Row& row : model.getAll()) {
            ids += row.msgId;
        }
        return ids;
    }

    // Id and time are the same number, so page(100, 40) gives the messages 100 to 139 in the order
    // of their times.
    static QList<Row> page(int first, int count)
    {
        QList<Row> rows;
        for (int i = first; i < first + count; ++i) {
            rows << textRow(QString::number(i), i);
        }
        return rows;
    }

    // Asks for the menu with the model's own signal, then gives it time to open. It is closed
    // again before returning, so the next call finds its own menu and not this one.
    QString menuOf(const Row& row)
    {
        emit model.sig_showContextMenu(row, {});
        settle();
        QStringList entries;
        for (const QAction* action : shown<QMenu>()->actions()) {
            entries << action->text();
        }
        shown<QMenu>()->close();
        return entries.join(',');
    }

    // Order matters here: noWarnings is constructed before the view and outlives it, and the model
    // reference can be bound only once the view exists.
    const NoQmlWarnings noWarnings;
    const QTemporaryDir folder;
    ChatMsgQMLWgt view;
    ChatMsgListModel& model = *view.model();
};

} // namespace

TEST_F(MessageList, holdsEachMessageOnceWhereItsTimeSays)
{
    // Three pages that overlap: c and e arrive twice and must be kept once. Where times are equal,
    // the later one in a page counts as newer, so b stands before a and f before e.
    model.addDataList({textRow("c", 500'000), textRow("e", 700'000)}, true);
    model.addDataList({textRow("a", 1000), textRow("b", 1000), textRow("c", 500'000)}, true);
    model.addDataList({textRow("d", 600'000), textRow("e", 700'000), textRow("f", 700'000)}, false);
    EXPECT_EQ(order(), QString("fedcba"));

    // Whether a row shows its time depends on the gap to the row before it. e comes 100 s after d
    // and shows none; with d deleted its neighbour is c, 200 s earlier, and the time has to
    // appear. Deleting a row therefore changes what another row shows.
    const auto showsTime = [&](const char* id) { return model.index(model.getIndex(id)).data(Row::Role_MsgTimeShow); };
    EXPECT_EQ(showsTime("e"), false);
    model.delDataByMsgId("d");
    EXPECT_EQ(showsTime("e"), true);

    // The new time puts c after e and f, so an update has to move the row and not just rewrite it.
    model.updateData(textRow("c", 800'000));
    model.canFetchMore(true);
    model.addDataList({textRow("z", 1)}, false); // It would hide the pages in between.
    EXPECT_EQ(order(), QString("cfeba"));

    // Checked in the order b, a but reported as a, b: the ids come oldest first, whatever the
    // order of the clicks.
    model.qml_msgChecked("b", true);
    model.qml_msgChecked("a", true);
    EXPECT_EQ(model.checkedIds(), QStringList({"a", "b"}));
}

TEST_F(MessageList, drawsEveryKindAndFetchesNothingThatAPeerNames)
{
    ChatMsgQMLWgt record;
    record.setMsgShowType(HistoryMsgShow);
    const QList<Row> rows = everyKind(folder.path());
    for (ChatMsgQMLWgt* list : {&view, &record}) {
        // A list view creates items just for what is in or near its window, so the window is made
        // tall enough to have every row drawn at once.
        list->resize(600, 2600);
        list->show();
        list->model()->addDataList(rows, true);
        list->slot_multiselect(true);
        // Items exist before their pictures are loaded. The width of 180 shows that the picture in
        // row 4 has arrived and the layout can be measured.
        ASSERT_TRUE(
            waitFor([&] { return itemIn(*list, "row_0") && itemIn(*list, "row_4", "picture")->width() == 180; }));
        for (const Row& row : rows) {
            EXPECT_GT(itemIn(*list, "row_" + row.msgId, "bubble")->width(), 30) << row.msgType;
        }
        for (const QQuickItem* item : itemsIn(list->quickWidget()->rootObject())) {
            // QML loads a source that starts with http by itself, so no item may carry one. Markup
            // from a message must not show up in a text property either.
            EXPECT_FALSE(item->property("source").toString().startsWith("http"));
            EXPECT_FALSE(item->property("text").toString().contains(QRegularExpression("4711|<b>|<i>")));
        }
    }
}

TEST_F(MessageList, staysWhereTheUserReadsAndTellsWhatIsNew)
{
    model.addDataList(page(100, 40), true);
    ASSERT_TRUE(waitFor([&] { return isInView(view, "row_139"); }));
    // Moves away from the newest message. From here on, new rows must not pull the view along.
    model.qml_jumpToMessage("110");
    ASSERT_TRUE(waitFor([&] { return isInView(view, "row_110"); }));

    Row mention = textRow("mention", 200);
    mention.msgType = MsgKind::Mention;
    mention.userData = "u-anna|";
    // Adds 21 newer messages at one end and then 10 older ones at the other. Row 110 has to stay
    // in view through both, while the tip tells of the new ones.
    model.addDataList(page(140, 20) << mention, false);
    model.addDataList(page(90, 10), true);
    ASSERT_TRUE(waitFor([&] { return isInView(view, "newMessageTip"); }));
    EXPECT_TRUE(isInView(view, "row_110"));
    EXPECT_TRUE(itemIn(view, "mentionTip"));

    // The tip leads to the newest message. That is the mention, so its own tip has to go once it
    // is in view.
    click(view, "newMessageTip");
    EXPECT_TRUE(waitFor([&] { return isInView(view, "row_mention") && !itemIn(view, "mentionTip"); }));
}

TEST_F(MessageList, theMenuOffersWhatTheMessageAllows)
{
    const qint64 now = QDateTime::currentMSecsSinceEpoch();
    writeFile(folder.filePath("here"), "bytes");
    // The default file "gone" is not written anywhere, while "here" exists on disk. That is how a
    // case chooses between a message with its file and one without.
    const auto row = [&](int kind, const char* sender, qint64 age, const char* file = "gone",
                         int state = SendState::Sent) {
        Row result = textRow("m", now - age, sender);
        result.msgType = kind;
        result.fileLocalPath = folder.filePath(file);
        result.msgState = state;
        return result;
    };
    Row burning = row(MsgKind::Text, "u-anna", 0);
    burning.msgBurnState = 1;
    Row whiteboard = row(MsgKind::Card, "u-ben", 0);
    whiteboard.fileName = "whiteboard_test";
    // The same text loses Withdraw at an age of 121 s and nearly everything while it is still
    // being sent. A picture without its file can just be deleted, whereas a file without its local
    // copy can still be forwarded.
    const std::pair<Row, const char*> cases[] = {
        {row(MsgKind::Text, "u-anna", 0), "Copy,Forward,Withdraw,Delete,Multi-select,Quote"},
        {row(MsgKind::Text, "u-anna", 121'000), "Copy,Forward,Delete,Multi-select,Quote"},
        {row(MsgKind::Text, "u-anna", 0, "gone", SendState::Sending), "Delete"},
        {row(MsgKind::Picture, "u-ben", 0, "here"), "Copy,Save as,Forward,Delete,Multi-select"},
        {row(MsgKind::Picture, "u-ben", 0), "Delete"},
        {row(MsgKind::File, "u-ben", 0), "Forward,Delete,Multi-select"},
        {row(MsgKind::Merged, "u-ben", 0), "Forward,Delete"},
        {row(MsgKind::VideoCall, "u-anna", 0), "Delete"},
        {burning, "Delete"},
        {whiteboard, "Delete"},
    };
    for (const auto& [message, entries] : cases) {
        EXPECT_EQ(menuOf(message), QString(entries));
    }
}

/// The renderer repaints what it takes for changed, which is less than what has.
TEST_F(MessageList, leavesNoScrapsOfWhatHasMoved)
{
    // Both images are brought to one format, so that comparing them compares pixels.
    const auto seen = [this] { return view.quickWidget()->grab().toImage().convertToFormat(QImage::Format_RGB32); };
    const auto whole = [this] {
        return view.quickWidget()->grabFramebuffer().convertToFormat(QImage::Format_RGB32); // This paints everything.
    };
    QList<Row> rows = page(0, 4);
    for (Row& row : rows) {
        row.sessionType = SessionType::Group;
        row.senderNickName = "Ben Okafor";
    }
    model.addDataList(rows, true);
    // Turning selection on, off and on again shifts the rows in both directions. Each time the
    // picture on screen has to become equal to a full repaint.
    for (const bool isSelecting : {true, false, true}) {
        view.slot_multiselect(isSelecting);
        EXPECT_TRUE(waitFor([&] { return seen() == whole(); }));
    }
}

TEST_F(MessageList, itsTimesFollowTheComputersClock)
{
    const qint64 moment = QDateTime::currentMSecsSinceEpoch();
    // The expected text is computed anew at each call, so after the change of time zone it is the
    // new local time that is looked for.
    const auto showsTime = [&] {
        const QList<QQuickItem*> items = itemsIn(itemIn(view, "row_a"));
        return std::any_of(items.begin(), items.end(), [&](const QQuickItem* item) {
            return item->property("text") == WqMsgCtrl::getFullMsgTime(moment);
        });
    };
    model.addDataList({textRow("a", moment)}, true);
    ASSERT_TRUE(waitFor(showsTime));
    // Nepal is 5:45 ahead of UTC, so its clock differs from that of places with whole or half
    // hours. The row keeps its old text until ClockWatch looks at the clock.
    const TimeZone elsewhere("Asia/Kathmandu");
    EXPECT_FALSE(showsTime());
    model.findChild<ClockWatch*>()->look();
    EXPECT_TRUE(waitFor(showsTime));
}

TEST_F(MessageList, aNameFromRightToLeftStandsBesideItsPicture)
{
    Row message = textRow("a", 1000);
    message.senderNickName = QString::fromUtf8("שרה");
    model.addDataList({message}, true);
    // Gives null until the name has been drawn, which waitFor() takes as not yet. The return type
    // is spelled out because the two return statements have different types.
    const auto name = [&]() -> const QQuickItem* {
        for (const QQuickItem* item : itemsIn(itemIn(view, "row_a"))) {
            if (item->property("text") == message.senderNickName) {
                return item;
            }
        }
        return nullptr;
    };
    ASSERT_TRUE(waitFor(name));
    // Left to itself, QML aligns a Hebrew text to the right, away from the picture.
    EXPECT_EQ(name()->property("effectiveHorizontalAlignment"), Qt::AlignLeft);
}

TEST_F(MessageList, aVoiceMessageKeepsItsPlayState)
{
    Row voice = textRow("v", 1);
    voice.msgType = MsgKind::Voice;
    voice.msgPlayState = PlayState::Stopped;
    model.addDataList({voice}, true);
    ASSERT_TRUE(waitFor([&] { return isInView(view, "row_v") && itemIn(view, "unheard"); }));
    // Each click starts from the state the last one left: stopped to playing, playing to paused,
    // paused to playing. Waiting for each state keeps the next click from coming too early.
    for (const int state : {PlayState::Playing, PlayState::Paused, PlayState::Playing}) {
        click(view, "row_v", "bubble");
        EXPECT_TRUE(waitFor([&] { return model.getData("v").msgPlayState == state; }));
    }
    view.slot_onFinishedPlaying("v", 200);
    EXPECT_EQ(model.getData("v").msgPlayState, PlayState::Stopped);
}

TEST_F(MessageList, noHugePictureAndNoDeviceIsDecoded)
{
    // At one bit per pixel this takes 8 MB, but 256 MB once decoded to 32 bits. A small file can
    // thus ask for a lot of memory, so the size has to be checked before decoding.
    QImage(8000, 8000, QImage::Format_Mono).save(folder.filePath("huge.bmp"));
    // An SVG under the name of a PNG: the content has to decide, not the suffix.
    writeFile(folder.filePath("drawing.png"), R"(<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"/>)");
    for (const QString& path : {folder.filePath("huge.bmp"), folder.filePath("drawing.png"), QString("/dev/zero")}) {
        EXPECT_TRUE(ChatPictures::read(path, {100, 100}).isNull());
    }
}

TEST_F(MessageList, aHugeTextIsShownInPartAndCopiedWhole)
{
    Row row = textRow("m", 1);
    // Each emoji takes two UTF-16 units, so the message is 20,000 units long.
    row.msgContent = QString("\U0001F600").repeated(10'000);
    model.addDataList({row}, true);
    ASSERT_TRUE(waitFor([&] { return itemIn(view, "row_m", "words"); }));
    QQuickItem* words = itemIn(view, "row_m", "words");
    EXPECT_LE(words->property("length").toInt(), Limits::EMOJI_SHOWN + 1);

    // The key press goes to the widget, which passes it to the item with the focus. Without focus
    // the copy would not reach this text.
    words->forceActiveFocus();
    QMetaObject::invokeMethod(words, "selectAll");
    press(view.quickWidget(), Qt::Key_C, Qt::ControlModifier);
    // Compared outside EXPECT_EQ, so a failure doesn't print both long texts.
    EXPECT_TRUE(QGuiApplication::clipboard()->text() == row.msgContent);
}

TEST_F(MessageList, theWidgetDelegateDrawsOwnMessagesOnTheRight)
{
    model.addDataList({textRow("a", 1, "u-anna")}, true);
    const ChatMsgListDelegate delegate;
    QStyleOptionViewItem option;
    option.rect = {0, 0, 490, 60};
    // The bubble spans 145 to 445 and the tail starts exactly there, on the right. The pixel
    // checked below, at 380 by 40, lies inside the bubble, so it must have the bubble's colour and
    // not the white of the background.
    EXPECT_EQ(delegate.calculateRect(option, -ChatMsgListDelegate::Bubble), QRect(145, 25, 300, 30));
    EXPECT_EQ(delegate.calculateRect(option, -ChatMsgListDelegate::Tail), QRect(445, 35, 10, 10));

    QImage image(option.rect.size(), QImage::Format_RGB32);
    image.fill(Qt::white);
    QPainter painter(&image);
    delegate.paint(&painter, option, model.index(0));
    EXPECT_EQ(image.pixelColor(380, 40), QColor("#D0EAE4"));
}
