// The list of chats and the conversation's page, through all real layers.

#include "client/ui/ChatUI/chatpage.h"
#include "common/wqconnectmanager.h"
#include "directory.h"
#include "files.h"
#include "logic/settingworkflow.h"
#include "logic/wqconfctrl.h"
#include "logic/wqenterprisecachectrl.h"
#include "logic/wqmsgctrl.h"
#include "support/plainclient.h"
#include "ui/ChatUI/atpersonlistwgt.h"
#include "ui/ChatUI/lastmsglistdelegate.h"
#include "ui/ChatUI/messageactions.h"
#include "ui/CustomUI/wqmsgbox.h"
#include "ui/CustomUI/wqnotifywgt.h"
#include "ui/SelectPersonUI/selectpersonwgt.h"

#include <QAbstractButton>
#include <QClipboard>
#include <QTest>

TEST_F(ChatPage, sendsInTheDocumentsOrderAndKeepsWhatIsRefused)
{
    const QTemporaryDir folder;
    writeFile(folder.filePath("here.txt"), "words");
    writeFile(folder.filePath("gone.txt"), "words");
    EXPECT_FALSE(shown<PageChatMsg>());
    open(TEAM);
    editor->insertText("a😄😄 @b");
    // The list of persons can open only when the group's members are there, and it is asked for by
    // typing.
    ASSERT_TRUE(waitFor([&] {
        editor->textCursor().deletePreviousChar(); // Typed anew until the members have come.
        editor->insertText("b");
        return shown<AtPersonListWgt>();
    }));
    // With the list of persons open, Return takes the one found for "b" and puts in the name and a
    // space. The next two, with Ctrl and with Shift, only break the line, hence the " \n\n" at the
    // end of the first message.
    press(editor, Qt::Key_Return);
    press(editor, Qt::Key_Return, Qt::ControlModifier);
    press(editor, Qt::Key_Return, Qt::ShiftModifier);
    editor->insertFile(folder.filePath("here.txt"));
    editor->insertText("c");
    editor->insertFile(folder.filePath("gone.txt"));
    editor->insertText("d");
    // Removed only after it was put into the document, so the loss comes to light at sending.
    QFile::remove(folder.filePath("gone.txt"));
    // One Return sends the document piece by piece: the text with its mention, here.txt, then "c".
    // The missing file ends it, so that file and the "d" behind it stay in the editor.
    press(editor, Qt::Key_Return);

    EXPECT_EQ(sent(1).text,
              "a😄😄 @" + appContext()->getGroupByID(TEAM)->getByUserID("u-ben")->getName().toStdString() + " \n\n");
    EXPECT_EQ(sent(1).userData, R"({"mentions":["u-ben"]})");
    EXPECT_EQ(sent(2).type, MsgKind::File);
    EXPECT_EQ(sent(3).text, "c");
    EXPECT_EQ(sent(3).userData, sent(1).userData) << "what follows a file is meant for the same people";
    // U+FFFC is the character by which a Qt document stands for an embedded object, here the file.
    EXPECT_EQ(editor->toPlainText(), QString("\uFFFCd"));
}

TEST_F(ChatPage, getsTheKeysOnlyWhenTheUserChoosesAConversation)
{
    open(TEAM);
    const QWidget* const window = view->window();
    auto* search = window->findChild<QLineEdit*>("searchLineEdit");
    EXPECT_EQ(window->focusWidget(), editor);
    window->findChild<QAbstractButton*>("reddotBtn_AdBk")->click();
    search->setFocus();
    window->findChild<QAbstractButton*>("reddotBtn_Msg")->click();
    EXPECT_EQ(window->focusWidget(), editor) << "whoever has looked elsewhere writes on";
    emit hub->sig_ctrlJumpPage(Navigation::ContactsTab, Navigation::ContactList, Navigation::LastContactPage);
    search->setFocus();
    // The conversation closes without a choice of the user, who is typing in the search, so the
    // focus has to stay there.
    emit WqMsgCtrl::Instance()->sig_setCurChatInfo({}, SessionType::NoSession); // The group is lost meanwhile.
    EXPECT_EQ(window->focusWidget(), search);

    showChats();
    // Return on an empty search opens nothing, and after the loss above no conversation is
    // current. Only "Sofia" leads to one, and with it the keys go to the editor.
    for (const auto& [text, opened] : {std::pair("", ""), {"Sofia", SOFIA}}) {
        search->setText(text);
        press(search, Qt::Key_Return);
        EXPECT_EQ(list()->getCurSessionId(), opened);
    }
    EXPECT_EQ(window->focusWidget(), editor);
}

TEST_F(ChatPage, anInputMethodGetsAWordsFirstLetterAfterAClickOnAMessageAndBesideTheStickers)
{
    open(TEAM);
    WqQuickWgt* const messages = view->quickWidget();
    const QString row = "row_" + newest().msgId;
    ASSERT_TRUE(waitFor([&] { return isInView(*view, row) && itemIn(*view, row, "words"); }));
    // A point just inside the words' upper left corner, so on the first word, "Let", which the
    // double click selects.
    const QPoint word = itemIn(*view, row, "words")->mapToScene({8, 8}).toPoint();
    QTest::mouseClick(messages, Qt::LeftButton, {}, word);
    EXPECT_TRUE(waitFor([&] { return editor->hasFocus(); }));

    QTest::mouseDClick(messages, Qt::LeftButton, {}, word);
    // A single click hands the focus to the editor with some delay. Without this pause, a handover
    // that wrongly follows the double click would come after the check.
    settle();
    EXPECT_TRUE(messages->hasFocus()) << "what is selected can be copied";
    QTest::keyClick(messages, Qt::Key_C, Qt::ControlModifier);
    EXPECT_EQ(QApplication::clipboard()->text(), "Let");

    shown<QAbstractButton>("emojiBtn")->click();
    EXPECT_TRUE(editor->hasFocus() && shown("EmojiSelectWgt"));
    // An event without text or composition begins no word and must leave the stickers open. The
    // next one, with "ni" in composition, closes them.
    QInputMethodEvent nothing;
    QApplication::sendEvent(editor, &nothing);
    EXPECT_TRUE(shown("EmojiSelectWgt"));
    QInputMethodEvent composing("ni", {});
    QApplication::sendEvent(editor, &composing);
    EXPECT_FALSE(shown("EmojiSelectWgt"));
}

TEST_F(ChatPage, aPastedPictureLeavesAndItsFileGoes)
{
    open(TEAM);
    QImage picture(400, 200, QImage::Format_RGB32);
    picture.fill(Qt::red);
    QApplication::clipboard()->setImage(picture);
    editor->paste();
    press(editor, Qt::Key_Return);
    EXPECT_EQ(sent(1).type, MsgKind::Picture);
    // The pasted picture lies in this folder as a file until it has been sent; sent() has waited
    // for that.
    EXPECT_TRUE(QDir(appContext()->myPath() + "/tempImage").isEmpty());
    EXPECT_TRUE(waitFor([&] {
        const QQuickItem* shownPicture = itemIn(*view, "picture");
        // The picture is 400 wide and has to be scaled down to fit its bubble.
        return shownPicture && shownPicture->width() == 180;
    }));
}

TEST_F(ChatPage, aWithdrawnTextCanBeEditedAgain)
{
    open(TEAM);
    editor->insertText("a <slip> 😄");
    press(editor, Qt::Key_Return);
    const QString id = QString::fromStdString(sent(1).id);
    // The service has the message before the client hears of it, so sent() alone is too early for
    // the menu.
    ASSERT_TRUE(waitFor([&] { return view->model()->getData(id).msgState == SendState::Sent; }));
    view->model()->qml_bubbleRightClicked(id);
    choose("Withdraw");
    ASSERT_TRUE(waitFor([&] { return view->model()->getData(id).msgBtnShow; }));
    view->model()->qml_reeditMsg(id);
    // The tag and the emoji have to come back as typed, not as markup.
    EXPECT_EQ(typed(), QString("a <slip> 😄"));
}

TEST_F(ChatPage, theSendKeyIsTheStoredOneAndEndsNoComposition)
{
    // Stored before the conversation is opened, so the editor is used with this key from the
    // start.
    SettingWorkflow().setScSendMsg("Ctrl+Enter");
    open(TEAM);
    editor->insertText("ab");
    editor->moveCursor(QTextCursor::Left);
    // Return doesn't send now but breaks the line at the cursor: "ab" becomes "a", a break and
    // "b".
    press(editor, Qt::Key_Return);
    QInputMethodEvent composing("ni", {});
    QApplication::sendEvent(editor, &composing);
    // "ni" is still in composition, so this must send nothing. The character chosen next lands at
    // the cursor, which gives "a\n你b".
    press(editor, Qt::Key_Return, Qt::ControlModifier);
    QInputMethodEvent chosen;
    chosen.setCommitString("你");
    QApplication::sendEvent(editor, &chosen);
    press(editor, Qt::Key_Return, Qt::ControlModifier, true);
    EXPECT_FALSE(editor->isEmpty());
    // The Enter key of the number pad counts as the same key, though Qt reports it with another
    // code and a modifier of its own.
    press(editor, Qt::Key_Enter, Qt::ControlModifier | Qt::KeypadModifier);
    EXPECT_EQ(sent(1).text, "a\n你b");
    EXPECT_TRUE(editor->isEmpty());
}

TEST_F(ChatPage, aDraftStaysWithItsConversationThroughAReconnectionAndADeletion)
{
    open(TEAM);
    editor->insertText("<b>for the team 😄");
    open(SOFIA);
    EXPECT_TRUE(editor->isEmpty());

    bool isReloaded = false;
    // As the connection's context it ends the connection when the test ends, and the lambda refers
    // to locals of the test.
    const QObject listener;
    QObject::connect(WqMsgCtrl::Instance(), &WqMsgCtrl::sig_onGetLastMsgList, &listener, [&] { isReloaded = true; });
    service.dropConnections();
    // The list has been fetched again by now, so the draft's mark below has survived the new data.
    ASSERT_TRUE(waitFor([&] { return isReloaded; }));
    EXPECT_EQ(LastMsgListDelegate::prefixOf(row(TEAM)), QString("[Draft]"));
    // The content is prepared as rich text, so the draft's own tag must be escaped.
    EXPECT_TRUE(LastMsgListDelegate::contentOf(row(TEAM)).startsWith("&lt;b&gt;"));

    // Deleting a chat that isn't open must not move the choice away from Sofia's.
    list()->slot_delete(DINNER);
    press(shown<WqMsgBox>(), Qt::Key_Return);
    ASSERT_TRUE(waitFor([] { return !row(DINNER).isValid(); }));
    EXPECT_EQ(list()->currentIndex().data(LastMsgModelData::Role_SessionId), SOFIA);

    // Text in the editor of a conversation that is about to go. It must not turn up in the team's,
    // whose own draft is checked after the deletion.
    editor->insertText("for Sofia");
    list()->slot_delete(SOFIA);
    press(shown<WqMsgBox>(), Qt::Key_Return);
    ASSERT_TRUE(waitFor([] { return !row(SOFIA).isValid() && !shown<PageChatMsg>(); }));
    open(TEAM);
    EXPECT_EQ(typed(), QString("<b>for the team 😄"));
    // While the conversation is open, its draft is in the editor and the list has no mark for it.
    EXPECT_EQ(LastMsgListDelegate::prefixOf(row(TEAM)), QString());
}

TEST_F(ChatPage, theListPinsAndFindsByPinyin)
{
    // Read from the view's model, which has the order and the filter applied, while dataFilter()
    // is called on the sessions behind it.
    const auto first = [] { return list()->model()->index(0, 0).data(LastMsgModelData::Role_SessionId); };
    benSays("newest");
    ASSERT_TRUE(waitFor([&] { return first() == TEAM; }));
    list()->slot_showSessionMenu(SOFIA);
    choose("Top");
    ASSERT_TRUE(waitFor([&] { return first() == SOFIA; }));
    // The chat is found by the sound of its Chinese name, and capitals don't matter.
    list()->sessions()->dataFilter("JUCAN");
    EXPECT_EQ(list()->model()->rowCount(), 1);
    EXPECT_EQ(first(), DINNER);

    // The press falls on the dinner's row, then the filter goes and another chat moves under the
    // same point. The double click has to open the chat that was pressed, not the one that now
    // lies there.
    const QPoint place = list()->visualRect(list()->model()->index(0, 0)).center();
    mouse(list()->viewport(), QEvent::MouseButtonPress, place);
    list()->sessions()->dataFilter({});
    ASSERT_NE(first(), DINNER);
    mouse(list()->viewport(), QEvent::MouseButtonDblClick, place);
    EXPECT_EQ(WqMsgCtrl::Instance()->curSessionId(), DINNER);
}

TEST_F(ChatPage, onlyWhatIsSeenIsRead)
{
    open(TEAM);
    benSays("seen");
    ASSERT_TRUE(waitFor([&] { return newest().msgId == "seen" && unreadIn(TEAM) == 0; }));
    EXPECT_FALSE(shown<WqNotifyWgt>());

    // With the contacts in sight the conversation is still the current one, but what comes now
    // counts as unread and brings up a notification.
    emit hub->sig_ctrlJumpPage(Navigation::ContactsTab, Navigation::ContactList, Navigation::LastContactPage);
    benSays("unseen", 15);
    ASSERT_TRUE(waitFor([] { return unreadIn(TEAM) == 15 && shown<WqNotifyWgt>(); }));
    showChats();
    view->activateWindow();
    EXPECT_TRUE(waitFor([] { return unreadIn(TEAM) == 0; }));
    // Fifteen messages are more than the view holds: it stands at the last, and the tip leads up
    // to the first unread one.
    ASSERT_TRUE(waitFor([&] { return isInView(*view, "row_unseen14") && itemIn(*view, "unreadTip"); }));
    EXPECT_EQ(itemIn(*view, "unreadTip")->property("text"), "▲ 15 new message(s)");
    click(*view, "unreadTip");
    EXPECT_TRUE(waitFor([&] { return isInView(*view, "row_unseen0"); }));
}

TEST_F(ChatPage, theListTellsWhatHasNotLeft)
{
    // The row may be missing while the list is being fetched. That reads as no prefix, so waiting
    // for "[Not sent]" can't end too early.
    const auto prefix = [] { return row(TEAM).isValid() ? LastMsgListDelegate::prefixOf(row(TEAM)) : QString(); };
    open(TEAM);
    // Only the next request is refused, so sending the message again below gets through.
    service.refuseNext("sendMessage");
    editor->insertText("lost");
    press(editor, Qt::Key_Return);
    ASSERT_TRUE(waitFor([&] { return newest().msgState == SendState::Failed; }));
    open(SOFIA);
    EXPECT_TRUE(waitFor([&] { return prefix() == "[Not sent]"; }));

    // A new sign-in builds the list afresh. The mark must come back with it, not just live on in
    // the old list.
    ASSERT_TRUE(signIn());
    showChats();
    ASSERT_TRUE(waitFor([&] { return list() && prefix() == "[Not sent]"; }));
    open(TEAM);
    view->model()->qml_resendMsg(newest().msgId);
    EXPECT_TRUE(waitFor([&] { return prefix().isEmpty() && newest().msgState == SendState::Sent; }));
}

TEST_F(ChatPage, aTabIsTypedAndAloneIsNoMessage)
{
    open(TEAM);
    QTest::keyClick(editor, Qt::Key_Tab);
    EXPECT_EQ(editor->toPlainText(), "\t");
    // isEmpty() tells whether there is anything to send, not whether the document has characters.
    EXPECT_TRUE(editor->isEmpty());
}

TEST_F(ChatPage, aFloodOfMessagesRenewsTheListOnlyNowAndThen)
{
    constexpr int many = 300;
    int renewals = 0;
    const QObject listener;
    QObject::connect(list()->sessions(), &QAbstractItemModel::modelReset, &listener, [&] { ++renewals; });
    const int before = unreadIn(TEAM);
    benSays("m", many);
    // All messages are counted at once, even those for which the list hasn't been renewed yet.
    ASSERT_TRUE(waitFor([&] { return unreadIn(TEAM) == before + many; }));
    // The last id shows that holding back renewals doesn't lose the final one.
    EXPECT_TRUE(waitFor([] { return row(TEAM).data(LastMsgModelData::Role_MsgId) == "m299"; }));
    EXPECT_LT(renewals, many);
}

TEST_F(ChatPage, theNoticeOfAGroupsEventNamesItsAuthorOnce)
{
    ChatMsgData event;
    event.setSessionId(TEAM);
    event.setSenderId("u-ben");
    event.setMsgType(MsgKind::Notice);
    // The content already begins with the name. A sender put before it, as for ordinary messages,
    // would name him twice.
    event.setMsgContent("Ben Okafor left the group");
    emit WqMsgCtrl::Instance()->sig_onMsgTip({}, event);
    EXPECT_EQ(WqNotifyWgt::instance()->NotifyInfo().text, event.getMsgContent());
}

TEST_F(ChatPage, manyUnreadMessagesLoadInPiecesUpToTheFirst)
{
    open(TEAM);
    // From zero, so that the count below is exactly what Ben adds. Sofia's chat is opened so that
    // the team's messages stay unread.
    ASSERT_TRUE(waitFor([] { return unreadIn(TEAM) == 0; }));
    open(SOFIA);
    benSays("m", 1020);
    ASSERT_TRUE(waitFor([] { return unreadIn(TEAM) == 1020; }));
    open(TEAM);
    // 1020 are unread, but at most 1000 load at first. The first 20 come only when the tip is
    // clicked, which then leads to m0.
    EXPECT_EQ(view->model()->rowCount(), 1000);
    ASSERT_TRUE(waitFor([&] { return isInView(*view, "row_m1019") && itemIn(*view, "unreadTip"); }));
    click(*view, "unreadTip");
    EXPECT_TRUE(waitFor([&] { return isInView(*view, "row_m0"); }));
}

TEST_F(ChatPage, scrollingUpBringsTheOlderPages)
{
    open(TEAM);
    benSays("m", 30);
    ASSERT_TRUE(waitFor([&] { return newest().msgId == "m29" && unreadIn(TEAM) == 0; }));
    open(SOFIA);
    open(TEAM);
    // Opened anew, the conversation starts with one page of 20, m10 to m29, out of 34.
    EXPECT_EQ(view->model()->rowCount(), 20);
    view->quickWidget()->setFocus();
    // The key is pressed again on each try, as an older page has to load before the view can go
    // further up.
    EXPECT_TRUE(waitFor([&] {
        press(view->quickWidget(), Qt::Key_PageUp);
        return isInView(*view, "row_m0");
    }));
    EXPECT_TRUE(waitFor([&] {
        // Pressed in the editor, PageDown still moves the messages, so nobody has to leave the
        // text to scroll.
        press(editor, Qt::Key_PageDown);
        return isInView(*view, "row_m29");
    }));
}

TEST_F(ChatPage, aFileThatLeavesAfterAPageOfTextsStandsBelowThem)
{
    open(TEAM);
    writeFile(home.filePath("film.mp4"), "film");
    // Holds the upload back long enough for a whole page of texts to arrive after the sending
    // began.
    service.delayNext("/file/upload/", std::chrono::seconds(2));
    ASSERT_TRUE(WqMsgCtrl::Instance()->sendFile(SessionType::Group, TEAM, home.filePath("film.mp4")));
    ASSERT_TRUE(waitFor([&] { return !service.received("/file/upload/").empty(); }));
    benSays("m", 20);
    ASSERT_TRUE(waitFor([&] { return newest().msgId == "m19" && unreadIn(TEAM) == 0; }));
    // Leaving and coming back loads the newest page again. Placed by the time its sending began,
    // the file would lie above those 20 texts and not be on the page.
    open(SOFIA);
    open(TEAM);
    EXPECT_TRUE(waitFor([&] { return newest().fileName == "film.mp4"; }));
}

TEST_F(ChatPage, checkedMessagesAreForwardedAsOneRecord)
{
    open(TEAM);
    // The message on which the menu was opened is checked at once, so one click on another makes
    // two.
    view->model()->qml_bubbleRightClicked(newest().msgId);
    choose("Multi-select");
    const QString other = "row_" + view->model()->getAll()[1].msgId;
    ASSERT_TRUE(waitFor([&] { return isInView(*view, other); }));
    click(*view, other);
    EXPECT_EQ(view->model()->checkedIds().size(), 2);
    // Coming back to the messages gives the keys to the editor at other times, but not while
    // messages are being checked.
    for (const char* tab : {"reddotBtn_AdBk", "reddotBtn_Msg"}) {
        shown<QAbstractButton>(tab)->click();
    }
    EXPECT_NE(view->window()->focusWidget(), editor);
    editor->insertText("draft");
    press(editor, Qt::Key_Return);
    EXPECT_EQ(editor->toPlainText(), "draft") << "Nobody sees what would be sent.";
    shown<QAbstractButton>("forwardMergeBtn")->click();
    shown<SelectPersonWgt>()->close(); // Nobody was chosen.
    EXPECT_EQ(view->model()->checkedIds().size(), 2);
    ASSERT_TRUE(waitFor([] { return !shown<SelectPersonWgt>(); }));
    // The first round is refused because the group is encrypted, and both messages stay checked.
    // The second goes through and ends the checking.
    for (const bool isEncrypted : {true, false}) {
        appContext()->getGroupByID(DINNER)->setIsEncrypted(isEncrypted);
        shown<QAbstractButton>("forwardMergeBtn")->click();
        emit shown<SelectPersonWgt>()->sig_Accept({DINNER});
        EXPECT_EQ(view->model()->checkedIds().size(), isEncrypted ? 2 : 0) << "What can't go there stays checked.";
        shown<SelectPersonWgt>()->close();
        ASSERT_TRUE(waitFor([] { return !shown<SelectPersonWgt>(); }));
    }
    // Counted in the dinner's group: the refused round has left nothing there, and the two
    // messages came as one.
    EXPECT_EQ(sent(1, DINNER).type, MsgKind::Merged);
    EXPECT_TRUE(editor->isVisible());
}

TEST_F(ChatPage, noRemarkLeavesInAQuoteOrARecord)
{
    // The remark is Anna's own name for Ben. She sees it in her bubbles, but whatever goes out to
    // others must have the name Ben gave himself.
    appContext()->updateRemarkName("u-ben", "Skipper");
    open(TEAM);
    benSays("ahoy");
    ASSERT_TRUE(waitFor([&] { return newest().msgContent == "ahoy"; }));
    EXPECT_EQ(newest().senderNickName, "Skipper");
    EXPECT_EQ(MessageActions::messageOf(newest()).getSenderName(), "Ben Okafor");
    view->model()->qml_bubbleRightClicked(newest().msgId);
    choose("Quote");
    EXPECT_TRUE(typed().startsWith("「Ben Okafor:ahoy")) << typed().toStdString();
}

TEST_F(ChatPage, theVideoButtonCallsThePartner)
{
    // Stays empty until the signal comes, so the wait tells a call that was made from none.
    std::optional<WqConference> call;
    const QObject listener;
    QObject::connect(WqConfCtrl::Instance(), &WqConfCtrl::sig_confCreate, &listener,
                     [&](const WqConference& conference) { call = conference; });
    open(SOFIA);
    shown<QAbstractButton>("videoBtn")->click();
    ASSERT_TRUE(waitFor([&] { return call.has_value(); }));
    EXPECT_EQ(call->getCallType(), QString("P2P"));
    EXPECT_EQ(call->getTitle(), QString("Anna Berg's conference with Sofia Marin"));
    EXPECT_EQ(call->getParticipants().last().getId(), QString("u-sofia"));
}

TEST_F(ChatPage, aMessageThatBurnsShowsOnlyAfterTheClick)
{
    open(TEAM);
    // The mark travels in the message's user data.
    benSays("secret", 1, BURN_MARK);
    ASSERT_TRUE(waitFor([&] { return isInView(*view, "row_secret"); }));
    EXPECT_FALSE(itemIn(*view, "row_secret", "words"));
    // The list mustn't give the text away either, not even before the message is opened.
    EXPECT_FALSE(LastMsgListDelegate::contentOf(row(TEAM)).contains("secret"));
    // The bubble is shown without its words, and the click on it brings them.
    click(*view, "row_secret", "bubble");
    EXPECT_TRUE(waitFor([&] { return itemIn(*view, "row_secret", "words"); }));
}

TEST_F(ChatPage, showsPicturesOfAnySizeFetchesDamagedOnesAgainAndHasDrawingsAsFiles)
{
    open(TEAM);
    const QTemporaryDir folder;
    const auto benShows = [&](const std::string& id, const std::string& name, const QByteArray& content) {
        service.run([&](State& state) {
            const std::string bytes = content.toStdString();
            // The file is entered before the message that refers to it, in the same run.
            state.part<Files>().files[id] = {name, "t-harbour", "u-ben", {TEAM}, bytes.size(), 1, {{1, bytes}}, true};
            Chat::Message message;
            message.id = id;
            message.senderId = "u-ben";
            message.type = MsgKind::Picture;
            message.userData = R"({"PictureInfo":{"FileUuid":")" + id + R"(","FileName":")" + name + "\"}}";
            state.part<Chat>().post(state, *state.part<Chat>().group(TEAM), message);
        });
    };
    const auto encoded = [&](int side) {
        QImage picture(side, side, QImage::Format_RGB32);
        picture.fill(Qt::red);
        picture.save(folder.filePath("picture"), "PNG");
        return readFile(folder.filePath("picture"));
    };
    // The picture item alone isn't enough, since a placeholder stands there until the file can be
    // drawn.
    const auto showsPicture = [&](const QString& row) {
        return waitFor([&] { return itemIn(*view, row, "picture") && !itemIn(*view, row, "placeholder"); });
    };
    benShows("drawing", "plan.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"/>)");
    benShows("dot", "dot.png", encoded(1));
    benShows("photo", "photo.png", encoded(90));
    EXPECT_TRUE(showsPicture("row_dot"));
    ASSERT_TRUE(showsPicture("row_photo"));
    EXPECT_FALSE(itemIn(*view, "row_drawing", "picture"));
    EXPECT_TRUE(itemIn(*view, "row_drawing", "bubble"));
    // The drawing has a bubble but nothing was fetched for it: it is offered as a file, though it
    // was sent as a picture.
    EXPECT_TRUE(service.received("/drawing").empty());
    // Forgets the first download, so that the count at the end is of the second alone.
    service.forgetReceived();

    const QString thumbnail =
        view->model()->index(view->model()->getIndex("photo")).data(ChatMsgModelData::Role_ThumPicLocalPath).toString();
    // The thumbnail is damaged while another chat is open, so that the team's has to read it from
    // the disk again.
    open(SOFIA);
    writeFile(thumbnail, "damaged");
    open(TEAM);
    EXPECT_TRUE(showsPicture("row_photo"));
    EXPECT_EQ(service.received("/photo").size(), 1U);
}

TEST_F(ChatPage, strangersInAGroupGetTheirNewNames)
{
    open(TEAM);
    const auto hasSender = [this](const QString& name) {
        const auto rows = view->model()->getAll();
        return std::any_of(rows.begin(), rows.end(), [&](const auto& row) { return row.senderNickName == name; });
    };
    ASSERT_TRUE(waitFor([&] { return hasSender("刘洋"); }));
    service.run([](State& state) { DirectoryEditor(state, "t-harbour").renamePerson("u-liuyang", "Leo"); });
    // The new name reaches rows that are already on display, with no message from him in between.
    EXPECT_TRUE(waitFor([&] { return hasSender("Leo"); }));
    open(SOFIA);
    open(TEAM);
    // Without a wait: the new name must be known at once when the conversation is opened again.
    EXPECT_TRUE(hasSender("Leo"));
}

TEST_F(ChatPage, whoeverWasPutOutOfAGroupHasNoDetailsOfIt)
{
    open(DINNER);
    EXPECT_TRUE(waitFor([] { return shown("chatDetailBtn"); }));
    // A second client, as another member, puts Anna out, so she learns of it only through the
    // service.
    PlainClient chen(service);
    chen.login("chen@harbour.test");
    chen.call("removeUsersFromRoom", nlohmann::json::array({{{"rid", DINNER}, {"userIds", {"u-anna"}}}}));
    ASSERT_TRUE(waitFor([] { return !shown<PageChatMsg>(); }));
    // The conversation stays in her list and can be read, but it has no button for details.
    open(DINNER);
    EXPECT_FALSE(shown("chatDetailBtn"));
    EXPECT_TRUE(waitFor([] { return shown<QLabel>("chatStateLbl")->text() == "(no longer a member)"; }));
}

TEST_F(ChatPage, noGroupIsLostBeforeTheGroupsHaveCome)
{
    // The request for the groups gets no answer, so the wait below asks only for the three chats,
    // unlike SetUp().
    service.ignoreNext("/operation/group");
    ASSERT_TRUE(signIn());
    showChats();
    ASSERT_TRUE(waitFor([] { return list() && list()->model()->rowCount() == 3; }));
    open(TEAM);
    // A group that isn't known yet looks like one that she has left. Nothing may say so before the
    // groups have come.
    EXPECT_EQ(shown<QLabel>("chatStateLbl")->text(), "");
}

TEST_F(ChatPage, aGroupThatIsKnownLaterThanItsConversationGetsItsMembers)
{
    // A group with nothing but its id, as if known before its members. The five have to be fetched
    // when the signal tells that the groups are there.
    const WqGroupPtr group = WqGroupPtr::create();
    group->setId(TEAM);
    appContext()->delGroup(TEAM);
    open(TEAM);
    appContext()->addGroup(group);
    emit WqEnterpriseCacheCtrl::instance()->sig_onGetAllGroupData({});
    EXPECT_TRUE(waitFor([] { return shown<QLabel>("chatStateLbl")->text() == "(5)"; }));
}

TEST_F(ChatPage, anEncryptedGroupTakesNoWritingAndLosesNone)
{
    open(TEAM);
    editor->insertText("half a sentence");
    emit WqConnectManager::Instance()->sig_groupChangeEncrypted(TEAM, true);
    ASSERT_TRUE(waitFor([] { return shown("encryptedLbl") && shown("chatEncryptIcon"); }));
    EXPECT_TRUE(shown("selectMoreMsgBtn") && !shown("openFileBtn"));
    emit WqConnectManager::Instance()->sig_groupChangeEncrypted(TEAM, false);
    // The editor was only hidden, so the text begun before is still in it.
    ASSERT_TRUE(waitFor([&] { return editor->isVisible(); }));
    EXPECT_EQ(typed(), QString("half a sentence"));
}
