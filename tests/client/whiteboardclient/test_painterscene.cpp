/*
 * Exercises a PainterScene through its view with strokes, typing and clicks, and compares the JSON
 * that it emits with what the service should get. The fixture plays the service: outgoing messages
 * gather in one list, and report() hands records back as if they had been stored. A figure gets
 * its record id only by such a report, so many tests turn on what happens between sending and
 * reporting. Later tests merge texts that several people edit, and check hit areas, rendering,
 * limits on foreign records and a dropped background.
 */
#include "drawing.h"
#include "support/json.h"
#include "whiteboardclient/entity/painterview.h"
#include "whiteboardclient/entity/wqarrow.h"

#include <QDropEvent>
#include <QMimeData>

namespace {

/// A canvas without a service: the test reads what it sends, and reports back.
class Scene : public testing::Test
{
protected:
    // The ids set here come back in the tests: "c1" as the "wid" of outgoing messages, and
    // "u-anna" as the default author in report(), which makes a reported record the scene's own.
    Scene()
    {
        scene.setCurCanvasID("c1");
        scene.setCurrentUserID("u-anna");
        QObject::connect(&scene, &PainterScene::sig_sendOperation, [this](const QString&, const QJsonObject& message) {
            // The params are flattened together with the method, so a test can compare a whole
            // message with one object.
            sent << with(message["params"].toObject(), {{"method", message["method"]}});
        });
        view.resize(800, 600);
        view.show();
        view.activateWindow();
        // A QGraphicsScene is active only while a view of it is in the active window, and its
        // items get the keyboard focus only then. The typing tests depend on this.
        waitFor([this] { return scene.isActive(); });
    }

    // Feeds one record in as history. The "_id" is derived from the number, so globalId 3 becomes
    // "r3", the name by which later updates and deletions refer to it. The number is also put into
    // the data, as in the messages that the scene sends afterwards.
    void report(int globalId, const QJsonValue& data, const QString& userId = "u-anna")
    {
        scene.replayHistory({{"_id", "r" + QString::number(globalId)},
                             {"globalId", globalId},
                             {"userId", userId},
                             {"data", with(data.toObject(), {{"globalId", globalId}})}});
    }

    // Declared before the scene, so it is destroyed after it, and a signal sent while the scene
    // goes down still finds the list.
    QList<QJsonObject> sent;
    PainterScene scene;
    PainterView view{&scene};
    // 4294901760 is 0xFFFF0000, opaque red, the same value that Qt::red gives when the first test
    // draws this line. There is no "posx" or "posy", so the points alone place the figure.
    const QJsonObject line = json(
        R"({"type": "T_Line", "data": {"color": 4294901760, "fill_color": 0, "line_width": 2, "points": [10, 20, 110, 20]}})");
};

} // namespace

TEST_F(Scene, writesAFigureAsItsRecord)
{
    scene.setCurrentColor(Qt::red);
    scene.setCurrentPenWidth(2);
    // No tool has been chosen, so this also shows that a new scene draws lines. The expected
    // localId 10001 is the first number that a scene gives to a figure.
    stroke(&scene, {10, 20}, {110, 20});
    ASSERT_EQ(sent.size(), 1);
    EXPECT_EQ(
        sent[0],
        QJsonObject({{"method", "whiteboardRecordWrite"}, {"wid", "c1"}, {"data", with(line, {{"localId", 10001}})}}));
}

TEST_F(Scene, keepsOnlyShapesThatAreLargeEnoughAndRebuildsThemAlike)
{
    // Both points are offsets from the start. The first leaves the figure too small, as {30, 0}
    // does for a rectangle without height. The second is just enough, and its negative values
    // check strokes that run to the left or upwards.
    const std::tuple<const char*, QPoint, QPoint> tooSmallAndEnough[] = {
        {"T_Line", {0, 0}, {1, 0}},        {"T_Rectangle", {30, 0}, {-1, 1}}, {"T_Oval", {0, 30}, {1, -1}},
        {"T_Triangle", {30, 0}, {-9, -9}}, {"T_Graffiti", {0, 0}, {-5, 3}},   {"T_ArrowSoild", {20, 20}, {0, -21}},
    };
    const QPoint start(200, 200);
    for (const auto& [tool, tooSmall, enough] : tooSmallAndEnough) {
        SCOPED_TRACE(tool);
        sent.clear();
        scene.setToolType(tool);
        stroke(&scene, start, start + tooSmall);
        // Nothing may stay behind from the short stroke. The size check after the second stroke
        // also proves that the short one sent nothing.
        EXPECT_TRUE(scene.items().isEmpty());
        stroke(&scene, start, start + enough);
        ASSERT_EQ(sent.size(), 1);
        const QStringList drawn = figuresOf(&scene);
        // The drawn figure is removed first, so the one compared below is built from the JSON
        // alone.
        scene.clearAll();
        report(1, sent[0]["data"]);
        EXPECT_EQ(figuresOf(&scene), drawn);
        scene.clearAll();
    }
}

TEST_F(Scene, holdsBackChangesUntilTheRecordIsKnown)
{
    stroke(&scene, {10, 20}, {110, 20});
    stroke(&scene, {10, 80}, {110, 80});
    scene.openMoveModel();
    // The way from (50, 22) to (70, 32) moves the line by (20, 10). It began at (10, 20), hence
    // the position (30, 30) expected further down.
    stroke(&scene, {50, 22}, {70, 32}); // Beside the line is near enough.
    scene.closeMoveModel();
    scene.setToolType("T_Erase");
    stroke(&scene, {50, 78}, {50, 78});
    // Only the two writes are out. The move and the erasing need a record id, which the scene
    // doesn't have yet.
    ASSERT_EQ(sent.size(), 2);

    report(1, sent[0]["data"], "u-ben");         // An equal figure of somebody else.
    // The user and the localId fit here, but this line is red and the drawn one isn't. The localId
    // alone must not decide, since each device counts for itself.
    report(2, with(line, {{"localId", 10001}})); // Another one of the user's other device.
    EXPECT_EQ(sent.size(), 2);
    // Now the records match, and each report releases the change that waited for it: the move goes
    // out with "r3", the erasing with "r4".
    report(3, sent[0]["data"]);
    report(4, sent[1]["data"]);
    ASSERT_EQ(sent.size(), 4);
    EXPECT_EQ(sent[2]["_id"].toString(), "r3");
    EXPECT_EQ(sent[2]["data"].toObject(),
              with(sent[0]["data"].toObject(), {{"posx", 30}, {"posy", 30}, {"globalId", 3}}));
    EXPECT_EQ(sent[3], json(R"({"method": "whiteboardRecordDelete", "wid": "c1", "_id": "r4"})"));
    // What remains is the moved line and the two foreign ones. The erased line must not return
    // with its late report.
    EXPECT_EQ(scene.items().size(), 3);
}

TEST_F(Scene, movesShapesOnlyInMoveModeAndSendsNothingForAClick)
{
    report(1, line);
    const QStringList before = figuresOf(&scene);
    // Outside move mode a click on a figure neither moves it nor draws another one.
    stroke(&scene, {50, 20}, {50, 20});
    scene.openMoveModel();
    stroke(&scene, {50, 20}, {50, 20});
    EXPECT_TRUE(sent.isEmpty());
    EXPECT_EQ(figuresOf(&scene), before);
}

TEST_F(Scene, sharesATextWhenItIsLeftAndKeepsTheTypingMeanwhile)
{
    scene.setToolType("T_Text");
    stroke(&scene, {200, 150}, {200, 150});
    typeInto(&scene, "Hel");
    // The record of the new text arrives in the middle of the typing. value(0) gives an empty
    // object if nothing was sent, where an index would be out of range.
    report(1, sent.value(0)["data"]);
    // Somebody moves the text while it is being typed into. The final message must join both:
    // "Hello" from the keyboard, 300 from this update and 150 from the first click.
    scene.slot_recordUpdateByID(1, {{"posx", 300}});
    typeInto(&scene, "lo");
    scene.clearFocus();
    ASSERT_EQ(sent.size(), 2);
    EXPECT_EQ(sent[1]["data"].toObject(), json(R"({"type": "T_Text", "msg": "Hello", "posx": 300, "posy": 150,
        "color": 4278190080, "fontsize": 12, "localId": 10001, "globalId": 1})"));
}

TEST_F(Scene, keepsATextUntilTheServiceHasIt)
{
    scene.setToolType("T_Text");
    stroke(&scene, {200, 150}, {200, 150});
    typeInto(&scene, "Hel");
    // The text's first write counts as lost now, while the user is still typing. The item and its
    // "Hel" must stay, so that "lo" completes the word and leaving the text writes it anew.
    scene.revertUnconfirmed();
    typeInto(&scene, "lo");
    scene.clearFocus();
    ASSERT_EQ(sent.size(), 2);
    EXPECT_EQ(sent[1]["data"].toObject()["msg"], "Hello");

    // The second write is given up as well. The text is kept as a waiting change, and
    // finishInput() sends the same data a third time.
    scene.revertUnconfirmed();
    EXPECT_TRUE(scene.hasWaitingChanges());
    scene.finishInput();
    ASSERT_EQ(sent.size(), 3);
    EXPECT_EQ(sent[2]["data"], sent[1]["data"]);
    // The first report gives the text its record. The repeated one with the same number changes
    // nothing, while number 2 is a second copy of the same text, which the scene has to delete as
    // "r2".
    for (const int globalId : {1, 1, 2}) { // The former one had come after all.
        report(globalId, sent[1]["data"]);
    }
    EXPECT_EQ(scene.items().size(), 1);
    EXPECT_EQ(sent.mid(3),
              QList<QJsonObject>{json(R"({"method": "whiteboardRecordDelete", "wid": "c1", "_id": "r2"})")});
    EXPECT_FALSE(scene.hasWaitingChanges());
}

// A text in which something was typed survives the loss of its record, whether by a single
// deletion or by a clearing, and becomes a new record when the typing ends.
TEST_F(Scene, whatIsBeingTypedOutlivesItsRecordAndIsWrittenAnew)
{
    const QJsonObject note = json(R"({"type": "T_Text", "msg": "Note", "posx": 50, "posy": 50, "color": 4278190080})");
    const std::function<void()> deletions[] = {
        [this] { scene.slot_recordDeleteByID("r1"); },
        [this] { scene.onFigureCleared(); },
    };
    for (const auto& deletion : deletions) {
        report(1, note, "u-ben");
        // beginEdit(false) keeps the words and lets typing go on behind them, so "1" makes "Note1"
        // below. With true, as in later tests, typing replaces them.
        dynamic_cast<WqTextItem*>(scene.items().constFirst())->beginEdit(false);
        deletion();
        EXPECT_TRUE(scene.items().isEmpty()) << "nothing was typed";

        // The empty string stands for a user who types nothing more after the deletion. What he
        // had typed before it is reason enough to keep the text.
        for (const char* typed : {"s", ""}) {
            report(1, note, "u-ben");
            dynamic_cast<WqTextItem*>(scene.items().constFirst())->beginEdit(false);
            typeInto(&scene, "1");
            deletion();
            typeInto(&scene, typed);
            // As long as the editing goes on, nothing is sent. It ends below in one of two ways,
            // by losing the focus or by finishInput().
            EXPECT_TRUE(sent.isEmpty());
            *typed ? scene.clearFocus() : scene.finishInput();
            ASSERT_EQ(sent.size(), 1);
            EXPECT_EQ(sent[0]["method"], "whiteboardRecordWrite");
            EXPECT_EQ(sent[0]["data"].toObject()["msg"], QString("Note1") + typed);
            report(2, sent[0]["data"]);
            // The editing is over, so the same kind of deletion now takes the text away.
            scene.slot_recordDeleteByID("r2");
            EXPECT_TRUE(scene.items().isEmpty()) << "it is finished";
            sent.clear();
        }
    }
}

/// Each hears of the former one's words before he finishes, or all finish at once.
TEST(Scenes, ofThreeWhoWriteIntoOneNewTextShowTheWordsOfAll)
{
    // In alphabetical order, so that the sorted lines can be compared with them directly.
    const QStringList words{"Lunch", "Plan", "Tea"};
    for (const bool isInTurn : {true, false}) {
        PainterScene scenes[3];
        QList<QJsonObject> sent;
        const auto tellAll = [&] {
            // Telling a scene of a change can make it send a merged text, which is appended to the
            // same list. The loop therefore runs until no scene has anything to answer.
            while (!sent.isEmpty()) {
                const QJsonObject change = sent.takeFirst();
                for (PainterScene& scene : scenes) {
                    scene.slot_recordUpdateByID(1, change);
                }
            }
        };
        const auto textIn = [](const PainterScene& scene) {
            return dynamic_cast<WqTextItem*>(scene.items().constFirst());
        };
        for (int at = 0; at < words.size(); ++at) {
            QObject::connect(&scenes[at], &PainterScene::sig_sendOperation,
                             [&sent](const QString&, const QJsonObject& message) {
                                 sent << message["params"].toObject()["data"].toObject();
                             });
            scenes[at].onFigureAdded("r1", 1, json(R"({"type": "T_Text", "msg": "Edit by double click"})"));
            // Only the second writer begins with true. The text still holds its invitation, and
            // typing has to replace that in either mode, as no line of it may be left at the end.
            textIn(scenes[at])->beginEdit(at == 1);
            typeInto(&scenes[at], words[at]);
        }
        for (PainterScene& scene : scenes) {
            typeInto(&scene, "\r");
            if (isInTurn) {
                tellAll();
            }
        }
        tellAll();
        // The order of the three lines is left open, but all scenes must agree on it, so the other
        // two are compared unsorted.
        QStringList lines = textIn(scenes[0])->getMsg().split('\n');
        lines.sort();
        EXPECT_EQ(lines, words);
        EXPECT_EQ(textIn(scenes[1])->getMsg(), textIn(scenes[0])->getMsg());
        EXPECT_EQ(textIn(scenes[2])->getMsg(), textIn(scenes[0])->getMsg());
    }
}

TEST_F(Scene, aTextLeavesOthersTheWordsThatTheyWroteMeanwhile)
{
    const QJsonObject note = json(R"({"type": "T_Text", "msg": "Note", "posx": 50, "posy": 50, "color": 4278190080})");
    report(1, note, "u-ben");
    dynamic_cast<WqTextItem*>(scene.items().constFirst())->beginEdit(true);
    typeInto(&scene, "Mine");
    scene.clearFocus();
    scene.revertUnconfirmed(); // The network was gone.
    // From here the unsent text waits for the history. Sent at once, "Mine" would overwrite what
    // the other person wrote during the break, and the count of two below would not hold.
    scene.sendTextsWithHistory();
    const QJsonObject his = with(note, {{"globalId", 1}, {"msg", "His"}});
    scene.setHistory({QJsonObject{{"_id", "r1"}, {"globalId", 1}, {"userId", "u-ben"}, {"data", his}}});
    ASSERT_EQ(sent.size(), 2);
    // Both replaced "Note", so it is gone, and each one's words get a line of their own with the
    // foreign line first.
    EXPECT_EQ(sent[1]["data"].toObject()["msg"], "His\nMine");
    for (const QJsonObject& told : {sent[0], sent[1]}) {
        scene.slot_recordUpdateByID(1, told["data"].toObject());
    }
    EXPECT_FALSE(scene.hasWaitingChanges());
}

TEST_F(Scene, whatItsOnlyWriterTookOutOfATextStaysOutHoweverLateTheReportsCome)
{
    report(1, json(R"({"type": "T_Text", "msg": "Note", "posx": 50, "posy": 50, "color": 4278190080})"));
    auto* text = dynamic_cast<WqTextItem*>(scene.items().constFirst());
    const auto write = [&](const QString& words) {
        text->beginEdit(true);
        typeInto(&scene, words);
    };
    // The first and the third text are equal, so a late report of "Tea" doesn't show by its words
    // which of the two writes it belongs to.
    for (const char* words : {"Tea", "Tea at 4", "Tea"}) {
        write(words);
        scene.clearFocus();
    }
    write("Coffee");
    ASSERT_EQ(sent.size(), 3);
    // Two old reports arrive while "Coffee" is being typed. Taken for somebody else's words, "Tea
    // at 4" would be merged in as a line.
    scene.slot_recordUpdateByID(1, sent[0]["data"].toObject());
    scene.slot_recordUpdateByID(1, sent[1]["data"].toObject());
    scene.clearFocus();
    for (int at = 2; at < sent.size(); ++at) {
        scene.slot_recordUpdateByID(1, sent[at]["data"].toObject());
    }
    // Three texts and "Coffee" make four messages. A fifth would mean that a report of her own had
    // been answered.
    EXPECT_EQ(sent.size(), 4);
    EXPECT_EQ(text->getMsg(), "Coffee");
}

TEST_F(Scene, aTextKeepsWhatOthersWriteWhileItsWriterGoesOnTyping)
{
    const QJsonObject note = json(R"({"type": "T_Text", "msg": "Note", "posx": 50, "posy": 50, "color": 4278190080})");
    report(1, note, "u-ben");
    auto* text = dynamic_cast<WqTextItem*>(scene.items().constFirst());
    // The second round first leaves the text, which sends "Mine", and then opens it again. "Mine,
    // longer" is thus still being typed when the foreign words arrive.
    for (const char* words : {"Mine", "Mine, longer"}) {
        scene.clearFocus();
        text->beginEdit(true);
        typeInto(&scene, words);
    }
    scene.slot_recordUpdateByID(1, {{"msg", "His"}}); // Before the service has the first of them.
    scene.clearFocus();
    EXPECT_EQ(text->getMsg(), "His\nMine\nMine, longer");
}

TEST_F(Scene, aLineThatIsTakenOutTakesNoneAlongThatIsAddedMeanwhile)
{
    report(1, json(R"({"type": "T_Text", "msg": "Coffee\nMilk", "posx": 50, "posy": 50})"), "u-ben");
    dynamic_cast<WqTextItem*>(scene.items().constFirst())->beginEdit(true);
    // Typing over both lines takes "Milk" out. The other person's text still has it and adds "Tea"
    // right behind it, and the merged text keeps all three lines.
    typeInto(&scene, "Coffee");
    scene.clearFocus();
    scene.slot_recordUpdateByID(1, {{"msg", "Coffee\nMilk\nTea"}}); // Before the service has hers.
    ASSERT_EQ(sent.size(), 2);
    EXPECT_EQ(sent[1]["data"].toObject()["msg"], "Coffee\nMilk\nTea");
}

/// Else people who write at the same time would answer each other with the same lines, hundreds of times.
TEST_F(Scene, aTextThatOthersHaveInAnotherOrderIsNotSentAgain)
{
    report(1, json(R"({"type": "T_Text", "msg": "Coffee", "posx": 50, "posy": 50})"), "u-ben");
    dynamic_cast<WqTextItem*>(scene.items().constFirst())->beginEdit(true);
    typeInto(&scene, "Tea");
    scene.clearFocus();
    // "Milk" meets her unreported "Tea", and the scene sends "Milk\nTea". Then "Tea\nMilk" arrives
    // with the same lines in another order, and there must be no third message.
    for (const char* his : {"Milk", "Tea\nMilk"}) {
        scene.slot_recordUpdateByID(1, {{"msg", his}});
    }
    ASSERT_EQ(sent.size(), 2);
    EXPECT_EQ(sent[1]["data"].toObject()["msg"], "Milk\nTea");
}

TEST_F(Scene, aClearingSendsNothingAgain)
{
    stroke(&scene, {10, 20}, {110, 20});
    scene.revertUnconfirmed();
    scene.onFigureCleared();
    EXPECT_EQ(sent.size(), 1) << "the next history tells whether the service has it";
}

TEST_F(Scene, aFigureThatWasSentAgainOutlivesAHistoryFromBefore)
{
    stroke(&scene, {10, 20}, {110, 20});
    scene.revertUnconfirmed();
    // An empty history shows that the service doesn't have the line, so it is sent a second time.
    scene.setHistory({});
    ASSERT_EQ(sent.size(), 2);
    report(1, sent[1]["data"]);
    // This history is older than the record just reported. When the report comes once more, there
    // must be one figure, and it must not be deleted as a copy of itself.
    scene.setHistory({});
    report(1, sent[1]["data"]);
    EXPECT_EQ(scene.items().size(), 1);
    EXPECT_EQ(sent.size(), 2) << "nothing was deleted";
}

TEST_F(Scene, aNewTextIsSharedAsItIsAlsoWhenItWasWrittenTwice)
{
    scene.setToolType("T_Text");
    stroke(&scene, {200, 150}, {200, 150});
    scene.revertUnconfirmed(); // Another request has failed.
    typeInto(&scene, "Hello");
    scene.clearFocus();
    ASSERT_EQ(sent.size(), 2);
    // The first write had arrived after all, with the text as it was before the typing. Taking
    // that record over calls for another message with "Hello".
    report(1, sent[0]["data"]);
    ASSERT_EQ(sent.size(), 3);
    EXPECT_EQ(sent[2]["data"].toObject()["msg"], "Hello");
}

TEST_F(Scene, aDoubleClickOpensATextWhateverWasPressedBefore)
{
    for (const int id : {1, 2}) {
        report(id, QJsonObject{{"type", "T_Text"}, {"msg", "Note"}, {"posx", 50}, {"posy", 100 * id}});
    }
    scene.setToolType("T_Text");
    // A click with the text tool on an existing text makes no new one. The single message expected
    // below shows this, and also that leaving the first text unchanged sends nothing.
    stroke(&scene, {60, 110}, {60, 110});
    scene.setToolType("T_Line");
    stroke(&scene, {60, 210}, {60, 210});
    pointAt(&scene, QEvent::MouseButtonDblClick, {60, 210});
    typeInto(&scene, "!");
    scene.clearFocus();
    ASSERT_EQ(sent.size(), 1);
    EXPECT_EQ(sent[0]["data"].toObject()["msg"], "Note!");
}

TEST_F(Scene, typingReplacesTheInvitationOfATextThatADoubleClickHasMade)
{
    scene.setToolType("T_Text");
    stroke(&scene, {200, 150}, {200, 150});
    pointAt(&scene, QEvent::MouseButtonDblClick, {200, 150});
    typeInto(&scene, "Hello");
    scene.clearFocus();
    EXPECT_EQ(dynamic_cast<WqTextItem*>(scene.items().constFirst())->getMsg(), "Hello");
}

TEST_F(Scene, aFigureBeginsOnAnotherOneAndLeavesItWhereItIs)
{
    scene.setToolType("T_Text");
    stroke(&scene, {200, 150}, {200, 150});
    typeInto(&scene, "Station");
    int figures = 1;
    for (const char* tool : {"T_Graffiti", "T_Line", "T_ArrowSoild"}) {
        scene.setToolType(tool);
        stroke(&scene, {210, 155}, {310, 255});
        // (260, 205) is the middle of the stroke before, so this one begins on a figure just
        // drawn, as the first began on the text. Both must count, so each tool adds two: 3, 5, 7.
        stroke(&scene, {260, 205}, {400, 155});
        EXPECT_EQ(scene.items().size(), figures += 2) << tool;
    }
}

TEST_F(Scene, anArrowIsOnlyWhereItIsDrawn)
{
    scene.setToolType("T_ArrowSoild");
    stroke(&scene, {100, 100}, {400, 300});
    scene.setToolType("T_Erase");
    // (380, 120) is inside the arrow's bounding rectangle but far from its shaft. (250, 200) is
    // the middle of the shaft, where the erasing must work.
    stroke(&scene, {380, 120}, {380, 120});
    EXPECT_EQ(scene.items().size(), 1);
    stroke(&scene, {250, 200}, {250, 200});
    EXPECT_TRUE(scene.items().isEmpty());
}

/// It could hold the window for seconds whenever the canvas is painted.
TEST_F(Scene, drawsALongStrokeOnceAndNoOtherwise)
{
    QJsonArray spiral;
    for (int i = 0; i < 2000; ++i) {
        // The radius grows by one every eight steps, from 0 to 249, so the spiral stays between 51
        // and 549 in both directions.
        spiral << std::round(300 + i / 8 * std::cos(i / 20.0)) << std::round(300 + i / 8 * std::sin(i / 20.0));
    }
    // The red is half transparent. Where pieces of the stroke were painted over each other, the
    // colour would be deeper, which the comparison would notice.
    report(1, QJsonObject{{"type", "T_Graffiti"},
                          {"data", QJsonObject{{"points", spiral}, {"line_width", 5}, {"color", 0x80FF0000LL}}}});
    const QSize size = scene.sceneRect().size().toSize();
    // The first picture is taken while the scene still waits, the second after that. Both ways of
    // painting must look alike.
    ASSERT_TRUE(scene.isWaiting());
    const QImage drawn = scene.picture(size);
    ASSERT_TRUE(waitFor([this] { return !scene.isWaiting(); }));
    const QImage kept = scene.picture(size);
    int different = 0;
    // One running index covers all pixels: with a width of 800, index 1605 is the pixel (5, 2).
    // Red on a light ground shows in the green channel, and differences up to 3 are ignored as
    // rounding.
    for (int at = 0; at < size.width() * size.height(); ++at) {
        const QPoint pixel(at % size.width(), at / size.width());
        different += std::abs(qGreen(drawn.pixel(pixel)) - qGreen(kept.pixel(pixel))) > 3;
    }
    EXPECT_LT(qGreen(kept.pixel(300, 300)), 200);
    EXPECT_LT(different, 50); // Where its pieces meet.

    scene.setToolType("T_Erase");
    // The first eight points all lie at the centre (300, 300), so the stroke must be hit there,
    // also once its drawing is kept.
    stroke(&scene, {300, 300}, {300, 300});
    EXPECT_TRUE(scene.items().isEmpty());
}

TEST_F(Scene, aLongStrokeHasNoGapsInAThumbnail)
{
    QJsonArray slope;
    for (int x = 100; x < 700; ++x) {
        slope << x << 100 + x / 3;
    }
    report(1, QJsonObject{{"type", "T_Graffiti"},
                          {"data", QJsonObject{{"points", slope}, {"line_width", 1}, {"color", 0xFF000000LL}}}});
    ASSERT_TRUE(waitFor([this] { return !scene.isWaiting(); }));
    const QImage thumbnail = scene.picture(scene.sceneRect().size().toSize() / 6);
    for (int x = 20; x < 110; ++x) {
        // At a sixth of the size the line is about a sixth of a pixel wide and spreads faintly
        // over a column. The differences from the empty corner are summed, roughly 40 for black on
        // a light ground, so 20 separates a thin line from a gap.
        int ink = 0;
        for (int y = 0; y < thumbnail.height(); ++y) {
            ink += qGreen(thumbnail.pixel(0, 0)) - qGreen(thumbnail.pixel(x, y));
        }
        EXPECT_GT(ink, 20) << x;
    }
}

TEST_F(Scene, outlivesTheFigureUnderThePointer)
{
    report(1, line);
    scene.openMoveModel();
    pointAt(&scene, QEvent::MouseButtonPress, {50, 20});
    pointAt(&scene, QEvent::MouseMove, {60, 40});
    // The record is deleted between press and release. The remaining mouse events must neither
    // reach for the removed item nor send a move.
    scene.slot_recordDeleteByID("r1");
    pointAt(&scene, QEvent::MouseMove, {70, 50});
    pointAt(&scene, QEvent::MouseButtonRelease, {70, 50});
    EXPECT_TRUE(sent.isEmpty());

    report(2, line);
    stroke(&scene, {50, 20}, {55, 25});
    // Moved by (5, 5) from (10, 20). Anything left over from the broken drag would show in this
    // position.
    EXPECT_EQ(scene.items().constFirst()->pos(), QPointF(15, 25));
}

TEST_F(Scene, takesAnyRecordWithinLimits)
{
    QJsonArray scribble;
    for (int i = 0; i < 100000; ++i) {
        // The largest product, 99999 * 7919, is about 792 million and fits into an int.
        scribble << (i * 7919) % 8000;
    }
    const QJsonObject records[] = {
        json(R"({"type": "T_Graffiti", "data": {"points": [5]}})"),
        json(R"({"type": "T_Oval", "data": {"points": [-1e300, 0, 1e300, 1e9], "line_width": 1e9, "color": 1e300}})"),
        json(R"({"type": "T_ArrowSoild", "data": "none", "posx": 1e99, "posy": []})"),
        json(R"({"type": "T_Text", "msg": "<b>bold</b>", "fontsize": 99999, "color": "red"})"),
        {{"type", "T_Graffiti"},
         {"data", QJsonObject{{"points", scribble}, {"line_width", 8}, {"color", 4278190080.0}}}},
        json(R"({"type": 7})"),
        json(R"({"type": "T_Arrow"})"),
    };
    int globalId = 0;
    for (const QJsonObject& record : records) {
        report(++globalId, record, "u-ben");
    }
    const auto items = scene.items(Qt::AscendingOrder);
    // Seven records make five items. As ascending order begins with the lowest item, finding the
    // text at index 3 shows that the three odd records before it were kept.
    ASSERT_EQ(items.size(), 5);
    EXPECT_EQ(dynamic_cast<WqTextItem*>(items[3])->toPlainText(), "<b>bold</b>");
    EXPECT_LT(figuresOf(&scene).last().size(), 10000);
    EXPECT_TRUE(scene.sceneRect().contains(scene.itemsBoundingRect()));
    EXPECT_LT(scene.width(), 20000);
    // Painting has to cope with these figures too, not just reading them.
    EXPECT_FALSE(view.grab().isNull());
}

TEST_F(Scene, comesToRestWithAFigureJustOverItsEdge)
{
    int changes = 0;
    // The scene outlives the test body. As the context of the connection, this object ends it
    // before the counter goes out of scope.
    const QObject listener;
    QObject::connect(&scene, &QGraphicsScene::sceneRectChanged, &listener, [&changes] { ++changes; });
    // At posx 0 the width of the pen reaches over the left edge, so the scene has to grow once. If
    // growing led to further growing, the turns below would raise the count.
    report(1, with(line, {{"posx", 0}, {"posy", 50}}));
    for (int turn = 0; turn < 10; ++turn) {
        QCoreApplication::sendPostedEvents();
    }
    EXPECT_EQ(changes, 1);
}

TEST_F(Scene, takesADroppedPictureAsItsBackground)
{
    const QTemporaryDir folder;
    QImage green(4, 4, QImage::Format_RGB32);
    green.fill(Qt::green);
    green.save(folder.filePath("green.ico"));
    QMimeData files;
    files.setUrls({QUrl::fromLocalFile(folder.filePath("green.ico"))});
    QDragEnterEvent enter({5, 5}, Qt::CopyAction, &files, Qt::LeftButton, {});
    // QApplication passes a drop to the widget that accepted the drag before, so the enter event
    // must come first.
    QApplication::sendEvent(view.viewport(), &enter);
    QDropEvent drop({5, 5}, Qt::CopyAction, &files, Qt::LeftButton, {});
    QApplication::sendEvent(view.viewport(), &drop);
    EXPECT_TRUE(waitFor([this] { return scene.picture({800, 600}).pixelColor(9, 9) == Qt::green; }));
    // The background stays with this user and isn't shared.
    EXPECT_TRUE(sent.isEmpty());
}

TEST(Arrow, hasItsHeadAcrossTheShaft)
{
    // The result is a line across the shaft, 4 long and 10 back from the first point: from (100,
    // 0) towards the origin that is x = 90, with y from -2 to 2.
    EXPECT_EQ(getVerticalLine({100, 0}, {0, 0}, 10, 4), QLineF(90, -2, 90, 2));
    EXPECT_EQ(getVerticalLine({0, 100}, {0, 0}, 10, 4), QLineF(-2, 90, 2, 90));
    // Without a length there is no direction. The shaft then counts as vertical, which gives y = 5
    // - 10 = -5 and x = 5 ± 2.
    EXPECT_EQ(getVerticalLine({5, 5}, {5, 5}, 10, 4), QLineF(3, -5, 7, -5));
}
