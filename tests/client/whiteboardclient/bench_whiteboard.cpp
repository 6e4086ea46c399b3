// How a whiteboard copes with a full canvas.

#include "openboard.h"
#include "support/figures.h"

#include <QElapsedTimer>

namespace {

// Writes the mean time of one turn: 20 turns in 50,000,000 ns give 2.5 ms.
void measure(const char* what, int times, const std::function<void(int)>& work)
{
    QElapsedTimer clock;
    clock.start();
    for (int turn = 0; turn < times; ++turn) {
        work(turn);
    }
    figures() << what << ": " << double(clock.nsecsElapsed()) / 1e6 / times << " ms\n";
}

} // namespace

TEST_F(OpenBoard, withFiveThousandFigures)
{
    constexpr int FIGURES = 5000;
    const QString canvas = open()->curScene()->curCanvasID();
    // Closed while the figures are written, so that the measured opening has to bring them all.
    shown<WBMainWindow>()->close();
    for (int i = 0; i < FIGURES; ++i) {
        writeLine(canvas, 40 + i * 37 % 400, 40 + i * 91 % 397);
        settle();
    }

    WBMainWindow* window = nullptr;
    measure("opening", 1, [&](int) {
        window = open();
        settle();
    });
    PainterScene* scene = window->curScene();
    measure("a thumbnail", 1, [scene](int) { scene->picture(Canvas::THUMBNAIL_SIZE); });
    measure("another's stroke", 20, [&](int turn) {
        writeLine(canvas, 100, 100);
        // Each turn adds one figure, so turn 0 waits for more than 5000 items and turn 1 for more
        // than 5001.
        waitFor([&] { return scene->items().size() > FIGURES + turn; });
    });
    window->onDrawGraffitiAction();
    // The button stays down, so the 200 moves all lengthen one stroke.
    pointAt(scene, QEvent::MouseButtonPress, {10, 10});
    measure("a move of the pointer", 200, [scene](int turn) {
        pointAt(scene, QEvent::MouseMove, {12.0 + 2 * turn, 12.0 + 2 * turn});
        settle();
    });
    // Must come last, as the window and the scene go with the client.
    measure("quitting", 1, [this](int) { client.reset(); });
}
