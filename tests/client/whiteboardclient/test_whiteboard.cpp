/*
 * Runs whole whiteboard windows against a local service and checks that users, windows and stored
 * records end up alike. Strokes and typing go into a window's scene, its controller turns them
 * into requests, and answers and notifications come back to change the scenes. A second window
 * with a connection of its own, which hears the service only on demand, shows stale states and
 * what is really stored. Many tests make the service refuse a request, ignore it or lose its
 * answer, and then expect the window to take back, repeat or merge its changes.
 */
#include "filemanager/wqfilemanager.h"
#include "openboard.h"
#include "qorchat/workmananger.h"
#include "ui/CustomUI/wqmsgbox.h"
#include "whiteboardclient/customwidget/canvaslistview.h"
#include "whiteboardclient/wqwhiteboardqor.h"

#include <QMenu>
#include <QPointer>
#include <QPushButton>
#include <QToolButton>
#include <random>

using namespace WqWhiteboardTools;

namespace {

/// A window whose connection is the test's: it hears the service only when the test lets it.
class SecondWindow
{
public:
    // Connects before open(), because the requests for the canvases and their history go out from
    // there. hear() then takes in the answers, so the window is filled when the constructor
    // returns.
    SecondWindow(const LocalService& service, const QString& rid, const QString& board)
        : m_client(service)
        , m_ctrl(new WBMainWindowCtrl(rid, board, "m1"))
        , window(m_ctrl, {})
    {
        m_client.login("anna@harbour.test", "t-harbour");
        QObject::connect(m_ctrl, &WBMainWindowCtrl::sig_sendCommand, [this](const QString& command) {
            // Each command is kept until its answer comes, since the controller wants the request
            // back together with the result.
            m_requests << command;
            m_client.send(nlohmann::json::parse(command.toStdString()));
        });
        m_ctrl->open();
        hear();
    }

    /// Until all its requests are answered.
    void hear()
    {
        // An answer or a notification can lead to new requests, so both conditions are checked
        // again after each frame.
        while (!m_requests.isEmpty() || !m_client.isSilent(1)) {
            const QJsonObject frame = stringToJson(QString::fromStdString(m_client.receive().dump()));
            if (frame["msg"] == "result") {
                // A refusal has no "result". The whole frame is passed on instead, so that the
                // controller finds the error in it.
                const QJsonValue result = frame.contains("result") ? frame["result"] : QJsonValue(frame);
                // Takes the oldest request, which relies on the service answering in the order of
                // sending.
                m_ctrl->slot_onOperationReturn(frame["id"].toString(),
                                               jsonToString({{"reqdata", m_requests.takeFirst()}, {"result", result}}));
            } else {
                // Anything that isn't an answer is handled as news about the board, whose content
                // is the first of the event's arguments.
                m_ctrl->slot_onWhiteboardNotify(frame["fields"]["args"][0].toObject());
            }
        }
    }

private:
    PlainClient m_client;
    QStringList m_requests;
    // Has to stay above the window, because members are initialised in the order of their
    // declaration and the window is built from this pointer.
    WBMainWindowCtrl* m_ctrl;

public:
    WBMainWindow window;
};

/// Each canvas with its figures, and which one is shown.
QStringList contentOf(const WBMainWindow* window)
{
    // The shown canvas comes first, then each canvas id followed by its figures. A board with one
    // empty canvas gives its id twice, and mid(2) leaves just the figures of a single canvas.
    QStringList content{window->getWBMainWindowCtrl()->curCanvasID()};
    for (const auto& canvas : window->findChild<CanvasListView*>()->getCanvasList()) {
        for (const PainterScene* scene : window->findChildren<PainterScene*>()) {
            if (scene->curCanvasID() == canvas->id()) {
                content << canvas->id() << figuresOf(scene);
            }
        }
    }
    return content;
}

/// What a window shows that is opened afresh.
QStringList storedContent(const LocalService& service, const QString& rid, const QString& board)
{
    // The constructor has heard all answers, so the content comes from the service alone, without
    // anything that another window still holds back.
    const SecondWindow fresh(service, rid, board);
    return contentOf(&fresh.window);
}

// Does one random step of a user. Of 100 choices, 3 make a canvas, 4 switch, 1 deletes one, 2
// clear, 15 write a text, 35 draw, 28 move a figure and 12 erase one.
void doSomething(WBMainWindow* window, std::mt19937& random)
{
    // The standard fixes the numbers of mt19937 but not those of its distributions, so a plain
    // remainder gives the same steps with each library.
    const auto below = [&random](int limit) { return int(random() % unsigned(limit)); };
    WBMainWindowCtrl* ctrl = window->getWBMainWindowCtrl();
    const auto canvases = window->findChild<CanvasListView*>()->getCanvasList();
    PainterScene* scene = window->curScene();
    // All six numbers are drawn before the branches, so a step uses up equally many whatever it
    // does, and the sequence doesn't shift.
    const int choice = below(100);
    const QPointF from(20 + below(400), 20 + below(300));
    const QPointF to(20 + below(400), 20 + below(300));
    const int pick = below(1000);
    // Without a scene there is nothing to draw on, so making a canvas is the one step left.
    if (!scene || choice < 3) {
        ctrl->slot_canvasCreateNew();
    } else if (choice < 8) {
        // The last entry of the list is left out: with one canvas the list counts two entries.
        // That gives pick % 1, the canvas itself.
        const QString id = canvases[pick % (canvases.size() - 1)]->id();
        choice < 7 ? ctrl->slot_canvasSwitch(id) : ctrl->slot_canvasDelete(id);
    } else if (choice < 10) {
        ctrl->slot_recordClearAll();
    } else if (choice < 25) {
        window->onDrawText();
        stroke(scene, from, from);
        typeInto(scene, QString::number(pick));
        typeInto(scene, "\r");
    } else if (choice < 60 || scene->items().isEmpty()) {
        pick % 2 ? window->onDrawArrow() : window->onDrawGraffitiAction();
        stroke(scene, from, to);
    } else {
        choice < 88 ? window->onCursorSelectAction() : window->onErase();
        // The figures are straight strokes or texts, so the middle of the bounding rectangle lies
        // on them.
        stroke(scene, scene->items()[pick % scene->items().size()]->sceneBoundingRect().center(), to);
    }
}

using Whiteboard = OpenBoard;

} // namespace

TEST_F(Whiteboard, endsAlikeInAllWindowsAfterMixedWork)
{
    WBMainWindow* first = open();
    ASSERT_TRUE(first);
    SecondWindow second(service, ROOM, board);
    std::mt19937 random(19);
    for (int step = 0; step < 200; ++step) {
        doSomething(random() % 2 ? first : &second.window, random);
        // Each window catches up in only about a quarter of the steps. In between, both work on
        // old states, so changes cross, for example when one erases what the other moves.
        if (random() % 4 == 0) {
            settle();
        }
        if (random() % 4 == 0) {
            second.hear();
        }
    }
    QStringList stored;
    // Both windows are compared with a freshly opened one, not just with each other, since they
    // could agree on something that the service doesn't have. Each try hears first, as the second
    // window gets nothing by itself.
    const bool isAlike = waitFor([&] {
        second.hear();
        stored = storedContent(service, ROOM, board);
        return contentOf(first) == stored && contentOf(&second.window) == stored;
    });
    EXPECT_TRUE(isAlike) << (stored + QStringList{""} + contentOf(first) + QStringList{""} + contentOf(&second.window))
                                .join('\n')
                                .toStdString();
    // Makes sure that the random work really contained moves or edited texts and erasing.
    // Otherwise the windows could be alike without having been tested.
    EXPECT_FALSE(service.received("whiteboardRecordUpdate").empty());
    EXPECT_FALSE(service.received("whiteboardRecordDelete").empty());
}

TEST_F(Whiteboard, hasOneWindowAndIgnoresOtherWhiteboards)
{
    ASSERT_TRUE(waitFor([] { return appContext()->haveGroup(ROOM); }));
    // Asks for the same board right before open() does. Both must lead to one window, and the
    // single whiteboardCreate shows that the empty board got one canvas.
    emit hub->sig_openOneWhiteboard("whiteboard_test", ROOM, board, "m1");
    WBMainWindow* window = open();
    ASSERT_TRUE(window);
    EXPECT_EQ(window->windowTitle(), "Whiteboard - Harbour redesign");
    EXPECT_EQ(service.received("whiteboardCreate").size(), 1U);

    PainterScene* scene = window->curScene();
    // Makes a canvas on another whiteboard of the same room. The line written next serves as a
    // marker: once it has arrived, the earlier news has come too, and the list must still count
    // two.
    operate("whiteboardCreate", {{"groupId", newBoard().toStdString()}});
    writeLine(scene->curCanvasID(), 10, 10);
    ASSERT_TRUE(waitFor([scene] { return scene->items().size() == 1; }));
    EXPECT_EQ(window->findChild<CanvasListView*>()->count(), 2);
}

TEST_F(Whiteboard, sendsItsCardToTheRoomThatAsked)
{
    QStringList rooms;
    const QObject listener;
    QObject::connect(hub, &AppSignals::sig_prepareSendWhiteboardCard, &listener,
                     [&rooms](const QString&, const QString& rid) { rooms << rid; });
    service.refuseNext("/whiteboard/group/create");
    // The first request meets the refusal. The two for "g-dinner" follow each other without a
    // pause and must make one card, so four requests end with two cards.
    for (const char* rid : {ROOM, "g-dinner", "g-dinner", "u-annau-ben"}) {
        emit hub->sig_createOneWhiteboard("wb title test", rid);
    }
    ASSERT_TRUE(waitFor([] { return toast() == "The whiteboard could not be created."; }));
    ASSERT_TRUE(waitFor([&rooms] { return rooms.size() == 2; }));
    EXPECT_EQ(rooms, QStringList({"g-dinner", "u-annau-ben"}));
}

TEST_F(Whiteboard, tellsWhenItCannotOpenAndCanBeTriedAgain)
{
    const auto fails = [this](const QString& rid, const QString& wbid) {
        emit hub->sig_openOneWhiteboard("whiteboard_test", rid, wbid, "m1");
        const bool isTold = waitFor([] { return toast() == "The whiteboard could not be opened."; });
        // Ends the message, so that the next call can't take it for its own.
        endToast();
        settle();
        return isTold && !shown<WBMainWindow>();
    };
    EXPECT_TRUE(fails("g-dinner", board));
    // The id is escaped as one part of the path. Sent as it is, "../" would lead to another
    // address and "?" would begin a query.
    EXPECT_TRUE(fails(ROOM, "../a_b?c"));
    EXPECT_EQ(service.received("/group/%2E%2E%2Fa_b%3Fc").size(), 1U);
    // Opening takes several requests. A failure in either of these must leave nothing behind that
    // blocks the next attempt, as the last line checks.
    for (const char* step : {"whiteboardCreate", "/record/history"}) {
        service.refuseNext(step);
        EXPECT_TRUE(fails(ROOM, board)) << step;
    }
    EXPECT_TRUE(open());
}

TEST_F(Whiteboard, takesBackWhatTheServiceRefuses)
{
    WBMainWindow* window = open();
    ASSERT_TRUE(window);
    PainterScene* scene = window->curScene();
    writeLine(scene->curCanvasID(), 100, 100);
    ASSERT_TRUE(waitFor([scene] { return scene->items().size() == 1; }));
    const QStringList shared = figuresOf(scene);
    // Each row has the request to refuse, the tool that causes it and where the stroke begins.
    // (115, 105) is on the line written before, while the oval starts on free ground.
    const std::tuple<const char*, void (WBMainWindow::*)(), QPoint> changes[] = {
        {"whiteboardRecordWrite", &WBMainWindow::onDrawOvalAction, {300, 300}},
        {"whiteboardRecordUpdate", &WBMainWindow::onCursorSelectAction, {115, 105}},
        {"whiteboardRecordDelete", &WBMainWindow::onErase, {115, 105}},
    };
    for (const auto& [method, tool, from] : changes) {
        SCOPED_TRACE(method);
        service.refuseNext(method);
        // Forgets the earlier requests for the history, so that the one awaited below must follow
        // this refusal.
        service.forgetReceived();
        (window->*tool)();
        stroke(scene, from, {200, 200});
        // The change shows at once, before the service has answered. That is why it has to be
        // taken back after a refusal.
        EXPECT_NE(figuresOf(scene), shared);
        ASSERT_TRUE(waitFor([] { return toast() == "Your change could not be shared."; }));
        endToast();
        ASSERT_TRUE(
            waitFor([&] { return figuresOf(scene) == shared && !service.received("/record/history").empty(); }));
    }
}

TEST_F(Whiteboard, letsTheUserFinishHisTextAndSharesItOnceItCan)
{
    WBMainWindow* window = open();
    ASSERT_TRUE(window);
    PainterScene* scene = window->curScene();
    // Refuses the next write, lets the user go on and waits until he is told and the history has
    // been read again. After that the scene has dealt with the failure.
    const auto refusesAndRecovers = [this](const std::function<void()>& writing) {
        service.forgetReceived();
        service.refuseNext("whiteboardRecordWrite");
        writing();
        const bool isTold = waitFor([] { return toast() == "Your change could not be shared."; });
        endToast();
        return isTold && waitFor([this] { return !service.received("/record/history").empty(); });
    };
    window->onDrawText();
    ASSERT_TRUE(refusesAndRecovers([scene] {
        stroke(scene, {50, 50}, {50, 50});
        typeInto(scene, "Ten ");
    }));
    // Another canvas appears while the user is still writing. The window must not leave the scene
    // under his hands, so "words" has to continue the same text.
    operate("whiteboardCreate", {{"groupId", board.toStdString()}});
    ASSERT_TRUE(waitFor([window] { return window->findChild<CanvasListView*>()->count() == 3; }));
    typeInto(scene, "words");
    EXPECT_EQ(window->curScene(), scene);

    ASSERT_TRUE(refusesAndRecovers([scene] { typeInto(scene, "\r"); }));
    // Once the text is finished, the window may move on to the new canvas, although the text
    // itself still waits to be shared.
    EXPECT_NE(window->curScene(), scene);
    // The new connection gives the waiting text another chance. "Ten " and "words" must then
    // arrive as one.
    service.dropConnections();
    EXPECT_TRUE(waitFor([&] { return storedContent(service, ROOM, board).join("").contains("Ten words"); }));
    EXPECT_TRUE(waitFor([&] { return contentOf(window) == storedContent(service, ROOM, board); }));
}

TEST_F(Whiteboard, sendsWhatWaitsForItsRecordAlsoAfterClosing)
{
    // Becomes null when the window is deleted, which tells a window that is merely closed from one
    // that is gone.
    const QPointer<WBMainWindow> window = open();
    ASSERT_TRUE(window);
    PainterScene* scene = window->curScene();
    stroke(scene, {200, 200}, {300, 300});
    window->onErase();
    // Erases the line before the answer to its write has been handled, so the deletion must wait
    // for the record id.
    stroke(scene, {250, 250}, {250, 250});
    window->onDrawText();
    stroke(scene, {50, 50}, {50, 50});
    typeInto(scene, "Last words");
    window->close();
    emit hub->sig_openOneWhiteboard("whiteboard_test", ROOM, board, "m1");
    // Closing just hides the window while changes wait. Opening the board again in that time
    // brings the same window back.
    EXPECT_TRUE(window->isVisible());
    window->close();

    ASSERT_TRUE(waitFor([&window] { return !window; }));
    ASSERT_TRUE(service.waitFor("whiteboardRecordDelete"));
    const auto update = service.waitFor("whiteboardRecordUpdate");
    ASSERT_TRUE(update);
    EXPECT_EQ(update->body["params"]["data"]["msg"], "Last words");
}

TEST_F(Whiteboard, sendsWhatIsBeingTypedBeforeTheClientEnds)
{
    WBMainWindow* window = open();
    ASSERT_TRUE(window);
    window->onDrawText();
    stroke(window->curScene(), {50, 50}, {50, 50});
    typeInto(window->curScene(), "Last words");
    emit hub->sig_logout();
    auto* limit = client->workflow().findChild<WqWhiteBoardQor*>()->findChild<QTimer*>();
    ASSERT_TRUE(limit);
    // The logout waits for unsent changes no longer than this timer allows. An hour keeps it from
    // running out on a slow machine before the text is sent.
    limit->start(std::chrono::hours(1)); // The machine may be busy.

    ASSERT_TRUE(waitFor([this] { return !service.received("whiteboardRecordUpdate").empty(); }));
    EXPECT_EQ(service.received("whiteboardRecordUpdate").front().body["params"]["data"]["msg"], "Last words");
    // The waiting must also end: once the text is out, the logout goes through.
    EXPECT_TRUE(waitFor([] { return !appContext()->userLogined(); }));
}

TEST_F(Whiteboard, getsOneCanvasWhenTwoPeopleFindItEmpty)
{
    PlainClient ben(service);
    ben.login("ben@harbour.test", "t-harbour");
    emit hub->sig_openOneWhiteboard("whiteboard_test", ROOM, board, "m1");
    // The window has asked for the board by now, and Ben adds his canvas before the window can
    // have made one of its own.
    ASSERT_TRUE(service.waitFor("/group/" + board.toStdString()));
    operate("whiteboardCreate", {{"groupId", board.toStdString()}}, &ben);
    WBMainWindow* window = open();
    ASSERT_TRUE(window);

    const QString his = window->curScene()->curCanvasID();
    // His canvas is the one shown and the only one in the list, and it has no figures.
    const QStringList one{his, his};
    EXPECT_TRUE(waitFor([&] { return storedContent(service, ROOM, board) == one && contentOf(window) == one; }));
}

TEST_F(Whiteboard, catchesUpAfterABrokenConnection)
{
    WBMainWindow* window = open();
    ASSERT_TRUE(window);
    // The service carries out both requests, but their answers get lost. The window therefore
    // doesn't know that its line and its canvas exist.
    service.loseAnswerNext("whiteboardRecordWrite");
    stroke(window->curScene(), {10, 10}, {90, 90});
    service.loseAnswerNext("whiteboardCreate");
    window->getWBMainWindowCtrl()->slot_canvasCreateNew();
    // The first whiteboardCreate came from opening the empty board.
    ASSERT_TRUE(service.waitFor("whiteboardCreate", 2));
    const QStringList stored = storedContent(service, ROOM, board);
    // Four entries: the shown canvas, the first canvas, its line and the second canvas. After the
    // reconnection the window must show just these, without making the line or the canvas again.
    ASSERT_EQ(stored.size(), 4);

    service.dropConnections();
    EXPECT_TRUE(waitFor([&] { return contentOf(window) == stored; }));
}

/// Of five lines, three don't reach the service, and two do without an answer. One of those is erased, the other moved.
TEST_F(Whiteboard, sharesOnceWhatWasDrawnWhileTheNetworkWasGone)
{
    const QPointer<WBMainWindow> window = open();
    ASSERT_TRUE(window);
    PainterScene* scene = window->curScene();
    for (const int y : {50, 100, 150, 200, 250}) {
        // The remainder is 0 for 100 and 200, so these two are stored without an answer. The
        // writes of the other three are ignored.
        y % 100 ? service.ignoreNext("whiteboardRecordWrite") : service.loseAnswerNext("whiteboardRecordWrite");
        stroke(scene, {10, qreal(y)}, {90, qreal(y)});
    }
    window->onErase();
    stroke(scene, {50, 100}, {50, 100});
    window->onCursorSelectAction();
    // Moves the line at y = 200 by (100, 30), while the one at y = 100 was erased. Neither has a
    // known record yet, so both changes wait.
    stroke(scene, {50, 200}, {150, 230});
    QStringList drawn = figuresOf(scene);
    // Sorted, because lines that are sent again are stored after those that had arrived, so the
    // order may differ from the order of drawing.
    drawn.sort();
    ASSERT_EQ(drawn.size(), 4);
    ASSERT_TRUE(service.waitFor("whiteboardRecordWrite", 5));
    // Closed while the changes still wait. The window has to live on until the new connection has
    // let it share them.
    window->close();
    service.dropConnections();

    EXPECT_TRUE(waitFor([&] { return !window; })) << "all is shared";
    QStringList stored = storedContent(service, ROOM, board).mid(2);
    stored.sort();
    EXPECT_EQ(stored, drawn);
}

TEST_F(Whiteboard, takesBackOnlyTheFigureThatWasRefused)
{
    const WBMainWindow* window = open();
    ASSERT_TRUE(window);
    // Both settings concern the same request: the first line is refused, the second gets no answer
    // at all. Taking back the first must not take the second along, which has to be sent again.
    service.refuseNext("whiteboardRecordWrite");
    service.ignoreNext("whiteboardRecordWrite");
    stroke(window->curScene(), {10, 50}, {90, 50});
    stroke(window->curScene(), {10, 100}, {90, 100});
    const QStringList second = figuresOf(window->curScene()).mid(1);
    EXPECT_TRUE(waitFor([&] { return storedContent(service, ROOM, board).mid(2) == second; }));
    EXPECT_EQ(figuresOf(window->curScene()), second);
}

TEST_F(Whiteboard, staysUsableWhenItsLastCanvasGoesUnderThePointer)
{
    WBMainWindow* window = open();
    ASSERT_TRUE(window);
    window->onDrawText();
    // Pressed without a release, so the canvas disappears in the middle of a click and of an
    // unfinished text.
    pointAt(window->curScene(), QEvent::MouseButtonPress, {50, 50});
    typeInto(window->curScene(), "Unfinished");
    auto* list = window->findChild<CanvasListView*>();
    list->slot_showMenu(list->model()->index(0, 0), {});
    // The last entry of the menu deletes the canvas. As it was the only one, the notice that there
    // is no canvas appears.
    shown<QMenu>()->actions().constLast()->trigger();
    shown<QMenu>()->close();
    ASSERT_TRUE(waitFor([] { return shown("noCanvasLbl"); }));

    // With all canvases gone, the first row is the entry that makes a new one, and Return
    // activates it.
    list->setCurrentIndex(list->model()->index(0, 0));
    press(list, Qt::Key_Return);
    ASSERT_TRUE(waitFor([window] { return window->curScene(); }));
    stroke(window->curScene(), {50, 50}, {50, 50});
    const auto write = service.waitFor("whiteboardRecordWrite");
    ASSERT_TRUE(write);
    EXPECT_EQ(write->body["params"]["wid"], window->curScene()->curCanvasID().toStdString());
    // The text tool is still chosen on the new canvas, and the write names that canvas, not the
    // deleted one.
    EXPECT_EQ(write->body["params"]["data"]["type"], "T_Text");
}

TEST_F(Whiteboard, isClearedOnlyOnceTheUserHasAgreed)
{
    const WBMainWindow* window = open();
    ASSERT_TRUE(window);
    ASSERT_TRUE(waitFor([window] { return window->curScene(); }));
    writeLine(window->curScene()->curCanvasID(), 10, 10);
    ASSERT_TRUE(waitFor([window] { return figuresOf(window->curScene()).size() == 1; }));
    for (const char* answer : {"cancelBtn", "okBtn"}) {
        // Checked at the start of both rounds: the second time it proves that cancelling sent
        // nothing, as settle() had left time for a request to arrive.
        EXPECT_TRUE(service.received("whiteboardRecordClear").empty());
        shown<QToolButton>("clearBtn")->click();
        ASSERT_TRUE(shown<WqMsgBox>());
        shown<WqMsgBox>()->findChild<QPushButton*>(answer)->click();
        settle();
    }
    EXPECT_TRUE(waitFor([window] { return figuresOf(window->curScene()).isEmpty(); }));
}

TEST_F(Whiteboard, savesAlsoWhatLiesBeyondTheWindow)
{
    WBMainWindow* window = open();
    ASSERT_TRUE(window);
    writeLine(window->curScene()->curCanvasID(), 2000, 1500);
    ASSERT_TRUE(waitFor([window] { return window->curScene()->items().size() == 1; }));
    // The folder doesn't exist, so the saving fails, and the user must be told.
    window->saveInto(home.filePath("missing"), window->curScene()->curCanvasID());
    ASSERT_TRUE(waitFor([] { return toast() == "The picture could not be saved."; }));

    window->saveInto(home.path(), window->curScene()->curCanvasID());
    ASSERT_TRUE(waitFor([this] { return QFile::exists(home.filePath("wqimage.png")); }));
    const QImage picture(home.filePath("wqimage.png"));
    EXPECT_EQ(picture.pixelColor(5, 5), QColor("#F8F8F8"));
    // The line lies at the same coordinates in the picture as on the canvas, so the picture is
    // neither scaled nor cut off at the window's edge.
    EXPECT_LT(picture.pixelColor(2015, 1505).lightness(), 200);
    // A second picture in the same folder gets a number and doesn't replace the first.
    window->saveInto(home.path(), window->curScene()->curCanvasID());
    EXPECT_TRUE(waitFor([this] { return QFile::exists(home.filePath("wqimage(1).png")); }));
}

TEST_F(Whiteboard, runsTransfersSideBySideAndReleasesThem)
{
    WBMainWindowCtrl ctrl("u-annau-sofia", board, "m1");
    ctrl.slot_downloadFile("f-agenda", home.filePath("agenda.txt"));
    ctrl.slot_downloadFile("f-portrait", home.filePath("portrait.png"));
    // This file doesn't exist. The failed upload must release its file manager just like the two
    // downloads, or the wait below would not end well.
    ctrl.slot_uploadFile(home.filePath("missing"));
    // Each transfer is over once the controller has no file manager left among its children, so
    // the files can be read after this.
    ASSERT_TRUE(waitFor([&ctrl] { return !ctrl.findChild<WqFileManager*>(); }));
    EXPECT_TRUE(readFile(home.filePath("agenda.txt")).startsWith("Review at ten"));
    EXPECT_TRUE(QFile::exists(home.filePath("portrait.png")));
}
