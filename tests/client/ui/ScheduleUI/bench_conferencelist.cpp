// How long the list takes for a thousand conferences, and what scrolling through them reads.

#include "client/ui/ScheduleUI/listtest.h"
#include "support/figures.h"
#include "ui/CommonUI/rowpictures.h"
#include "ui/MainUI/conferencelistwidget.h"

#include <QElapsedTimer>
#include <QScrollBar>

// Fills the list with a thousand copies of one conference and reports how long setting and
// painting them takes, then how long paging down takes and how many files RowPictures read during
// it.
TEST_F(AtTheConferenceList, listsAThousand)
{
    ASSERT_NO_FATAL_FAILURE(begin());
    WqConferenceList conferences;
    for (int i = 0; i < 1000; ++i) {
        WqConference conference = appContext()->getConfById("c-review");
        conference.setId(QString::number(i));
        // Each copy is fetched afresh, so the offsets don't add up: number 3 starts twelve hours
        // after the original.
        conference.setStartTime(conference.getStartTime() + i * 4 * 3'600'000.0);
        conferences.append(conference);
    }
    QElapsedTimer clock;
    clock.start();
    shown<ConferenceListWidget>()->setConfList(conferences);
    // repaint() paints at once, so the painting falls into the measured time; update() would only
    // queue it.
    tree()->viewport()->repaint();
    figures() << "listed and painted in " << clock.restart() << " ms\n";

    const int filesBefore = RowPictures::filesRead();
    QScrollBar* bar = tree()->verticalScrollBar();
    int screens = 0;
    for (; bar->value() + bar->pageStep() < bar->maximum(); ++screens) {
        bar->triggerAction(QAbstractSlider::SliderPageStepAdd);
        tree()->viewport()->repaint();
    }
    figures() << screens << " screens scrolled in " << clock.elapsed() << " ms, with "
              << RowPictures::filesRead() - filesBefore << " files read\n";
}
