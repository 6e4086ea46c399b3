// How long the picker and the scheduling form take with 20,000 people in the directory.

#include "directory.h"
#include "support/figures.h"
#include "support/picking.h"
#include "support/signedinclient.h"
#include "ui/ScheduleUI/createconferencewgt.h"
#include "ui/SelectPersonUI/creategroupwgt.h"
#include "ui/SelectPersonUI/selectedpersonlistview.h"

#include <ctime>
#include <QElapsedTimer>

namespace {

// CPU time of the calling thread in whole milliseconds, so that waiting for the service isn't
// counted: 1 s and 250,000,000 ns give 1250.
qint64 busyMs()
{
    timespec time = {};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return time.tv_sec * 1000 + time.tv_nsec / 1000000;
}

void measure(const char* what, const std::function<void()>& work)
{
    QElapsedTimer clock;
    clock.start();
    const qint64 before = busyMs();
    work();
    // What the work has left in the event loop belongs to its cost, so it is dealt with before the
    // clocks are read.
    settle();
    figures() << what << ": " << clock.elapsed() << " ms; the GUI thread worked " << busyMs() - before << " ms\n";
}

} // namespace

TEST_F(SignedInClient, picksFromACrowd)
{
    service.run(seedCrowd);
    ASSERT_TRUE(signIn());
    ASSERT_TRUE(waitFor([] { return !appContext()->getMyavalibleConfRoom().isEmpty(); }));
    // Opened twice, since the first form may also pay for what is set up only once.
    for (const char* which : {"the first form, from the click", "the second form, from the click"}) {
        measure(which, [&] {
            emit hub->sig_showCreateConferenceWgt();
            waitFor([] { return shown<CreateConferenceWgt>(); });
        });
        shown<CreateConferenceWgt>()->close();
    }

    emit hub->sig_showCreateGroupWgt({});
    auto* dialog = shown<CreateGroupWgt>();
    clickRow(dialog, "ENTERPRISE");
    ASSERT_TRUE(waitFor([&] { return pickerRow(dialog, "d-crowd"); }));
    measure("opening a department of 5,000", [&] {
        clickRow(dialog, "d-crowd");
        // The click returns before the rows are there; the time runs until the first have come in.
        waitFor([&] { return pickerRow(dialog, "d-crowd")->childCount() > 0; });
    });
    measure("ticking 500", [&] { clickRow(dialog, "d-crowd", true); });
    // The department has 5,000 people, yet one tick chooses 500 of them.
    EXPECT_EQ(dialog->findChild<SelectedPersonListView*>()->count(), 500);
    dialog->close();
}
