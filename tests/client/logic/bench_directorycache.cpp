// How long a directory of 20,000 people takes to come from the service and from the cache.

#include "directorytest.h"
#include "logic/sqlstore.h"
#include "support/figures.h"

#include <QElapsedTimer>
#include <QTimer>

TEST_F(DirectoryClient, listsTwentyThousandPeople)
{
    service.run(seedCrowd);
    ASSERT_TRUE(start());
    // The large department comes first and its 30 branches after it: mid(0, 1) is the one, mid(1)
    // the others.
    QStringList all{"d-crowd"};
    for (int branch = 1; branch <= 30; ++branch) {
        all << QString("d-branch%1").arg(branch);
    }
    const auto measure = [this](const char* what, const QStringList& departments) {
        QElapsedTimer pause;
        qint64 longestPause = 0;
        QTimer pulse;
        // The pulse is due each millisecond on this thread, so a longer gap between two ticks is
        // time in which the thread was held.
        QObject::connect(&pulse, &QTimer::timeout, [&] { longestPause = std::max(longestPause, pause.restart()); });
        pause.start();
        pulse.start(1);
        QElapsedTimer whole;
        whole.start();
        int people = 0;
        for (const QString& id : departments) {
            // A listing that failed counts as no people, and shows as a low number in the figures.
            people += listing(id).value_or(WqAddressBookOutMap()).size();
        }
        const qint64 listed = whole.elapsed();
        pulse.stop();
        SqlStore::waitForAll();
        figures() << what << ": " << people << " people listed in " << listed << " ms, stored after " << whole.elapsed()
                  << " ms; the GUI thread was held for " << longestPause << " ms at most\n";
    };
    // The order matters: a department comes from the cache only after it has been listed from the
    // service.
    measure("from the service", all.mid(0, 1));
    measure("from the cache", all.mid(0, 1));
    measure("from the service", all.mid(1));
    measure("from the cache", all);
}
