// How the contacts' windows bear a directory of 20,000 people. Prints its figures.

#include "contactstest.h"
#include "support/figures.h"
#include "ui/AddressBookUI/addressbooksearchlistview.h"
#include "ui/CommonUI/rowpictures.h"

#include <QElapsedTimer>
#include <QScrollBar>
#include <QTimer>

namespace {

/// Prints how long it takes until the work has shown, and the longest time for which the GUI thread was held.
void measure(const char* what, const std::function<void()>& work, const std::function<bool()>& isShown)
{
    // A timer that is due after each millisecond shows how long the event loop was stuck: the time
    // between two of its ticks is the time for which something held the thread, and the longest is
    // kept.
    QElapsedTimer whole;
    QElapsedTimer turn;
    qint64 longest = 0;
    QTimer pulse;
    QObject::connect(&pulse, &QTimer::timeout, [&] { longest = qMax(longest, turn.restart()); });
    pulse.start(1);
    whole.start();
    turn.start();
    work();
    EXPECT_TRUE(waitFor(isShown)) << what;
    settle();
    // The span since the last tick has not been counted yet, so it is compared here.
    figures() << what << ": " << whole.elapsed() << " ms, held for " << qMax(longest, turn.elapsed()) << " ms\n";
}

} // namespace

TEST_F(InContacts, bearsTwentyThousandPeople)
{
    // The crowd must be in the service before the client signs in and loads its contacts.
    service.run(seedCrowd);
    ASSERT_TRUE(openAsAnna());
    ASSERT_TRUE(clickRow("ENTERPRISE") && hasRow("d-crowd"));
    measure(
        "opening a department of 5,000", [&] { clickRow("d-crowd"); },
        [&] { return tree->model()->hasChildren(tree->currentIndex()); });

    // The passes tell a first sight of the rows from a repeated one. filesRead() is a running
    // total, so the value from before the pass is subtracted.
    for (const char* pass : {"first", "second"}) {
        const int before = RowPictures::filesRead();
        QElapsedTimer time;
        time.start();
        int pages = 0;
        QScrollBar* const bar = tree->verticalScrollBar();
        for (int top = 0; top < bar->maximum(); top += bar->pageStep(), ++pages) {
            bar->setValue(top);
            // repaint() draws at once, inside the measured time; update() would merely ask for it.
            tree->viewport()->repaint();
        }
        // The division needs a list longer than the view, or pages would be 0.
        figures() << pass << " scrolling through it: " << time.elapsed() / pages << " ms a page, "
                  << RowPictures::filesRead() - before << " files asked for\n";
    }

    QMap<QString, bool> ticks;
    // Takes rows 0, 10 and so on up to 4990, spread over the department.
    for (int i = 0; i < 500; ++i) {
        ticks.insert(tree->model()->index(i * 10, 0, row("d-crowd")).data(TreeModel::Role_Id).toString(), true);
    }
    measure("ticking 500 rows", [&] { tree->treeModel()->setChecked(ticks); }, [] { return true; });
    measure(
        "opening a group of 500", [&] { clickRow("g-crowd"); },
        [] { return shown<QLabel>("groupMemberCountLbl")->text().contains("500"); });

    shown<QLineEdit>("searchLineEdit")->setText("e");
    auto* const hits = shown<AddressBookSearchListView>();
    // Restarting the timer at 0 skips the pause after the typing, which would otherwise count in
    // the figure.
    measure(
        "a search, after the pause in the typing", [&] { hits->findChild<QTimer*>("searchTimer")->start(0); },
        [&] { return hits->treeModel()->getItem(hits->model()->index(0, 0))->childCount() > 1000; });
    figures() << hits->model()->rowCount(hits->model()->index(0, 0)) << " people found\n";
}
