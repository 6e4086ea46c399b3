// How fast the client's own meeting window is with 200 people.

#include "inownwindow.h"
#include "support/figures.h"

#include <ctime>
#include <QElapsedTimer>
#include <QLineEdit>
#include <QTimer>

namespace {

// A failed wait returns from this helper only: its figures are left out, while the next
// measurement still runs. std::clock() counts the processor time of the whole process, so it can
// exceed the elapsed time when several threads work.
void measure(const char* what, const std::function<void()>& cause, const std::function<bool()>& effect)
{
    QElapsedTimer watch;
    watch.start();
    const std::clock_t before = std::clock();
    cause();
    ASSERT_TRUE(waitFor(effect));
    QApplication::processEvents(); // Paints it.
    figures() << what << ": " << watch.elapsed() << " ms, with " << (std::clock() - before) * 1000 / CLOCKS_PER_SEC
              << " ms of processor time in client and service\n";
}

} // namespace

TEST_F(InOwnWindow, withTwoHundredPeople)
{
    ASSERT_TRUE(addPeople(199));
    button("tbtnConfMgr")->click();
    auto* list = shown<ConfControlListView>();
    // Anna comes in muted.
    const auto muted = [list] {
        const wqUserPtrList all = list->getPersonList();
        return std::count_if(all.begin(), all.end(), [](const WqUserPointer& one) { return one->getAudioMute(); });
    };

    QEventLoop quiet;
    QTimer::singleShot(std::chrono::seconds(2), &quiet, &QEventLoop::quit);
    quiet.exec();
    // The two seconds before let the work for 199 arrivals die down. Over the five that follow,
    // 0.25 s of processor time would read as 5 %.
    const std::clock_t before = std::clock();
    QTimer::singleShot(std::chrono::seconds(5), &quiet, &QEventLoop::quit);
    quiet.exec();
    figures() << "quiet: " << 100.0 * double(std::clock() - before) / CLOCKS_PER_SEC / 5 << " % of a core\n";

    // addPeople() itself waits until the client lists the newcomer, so nothing is left to wait
    // for.
    measure("a join", [&] { addPeople(1); }, [] { return true; });
    measure("a mute", [&] { meetings->reqAudioMute(deviceOf(people[0]), true); }, [&] { return muted() == 2; });
    // There are 200 people by now, and Anna makes it 201.
    measure(
        "mute all", [&] { emit meetings->sig_confControlmuteAll("c-now", true, true); },
        [&] { return muted() == people.size() + 1; });
    measure("a keystroke", [] { shown<QLineEdit>("confControlSearchLet")->setText("p"); }, [] { return true; });
}
