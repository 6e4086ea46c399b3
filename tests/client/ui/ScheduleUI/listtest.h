/*
 * Signs a user in, waits until the conference list has come to rest, and gives tests access to its
 * tree by kind and id. A test calls begin() first; that ends with catchUp(), which choose() runs
 * again after a selection, so that later checks don't meet answers still under way. The helpers
 * look their widgets up anew on each call and keep no pointer to one that may have gone.
 */
#pragma once

#include "logic/wqconfctrl.h"
#include "support/picking.h"
#include "support/planned.h"
#include "support/signedinclient.h"
#include "ui/ScheduleUI/confrows.h"
#include "ui/ScheduleUI/confsidetreemodel.h"
#include "ui/ScheduleUI/confsidetrvw.h"

#include <QDateTime>

/// The names of all rows from the top down, or what else the role tells.
inline QStringList rowsOf(const QAbstractItemModel& model, int role = ConfSideTreeModel::Role_Name,
                          const QModelIndex& below = {})
{
    QStringList rows;
    for (int row = 0; row < model.rowCount(below); ++row) {
        const QModelIndex index = model.index(row, 0, below);
        rows << index.data(role).toString() << rowsOf(model, role, index);
    }
    // A row without this role gives an empty string, which equals the null one here and drops out.
    rows.removeAll({});
    return rows;
}

/// Somebody in front of his conferences.
class AtTheConferenceList : public SignedInClient
{
protected:
    void begin(const QString& account = "anna@harbour.test")
    {
        ASSERT_TRUE(signIn(account));
        ASSERT_TRUE(waitFor([] {
            return !appContext()->getLocalConfRoomList().isEmpty() && WqConfCtrl::Instance()->isMeetingReady();
        }));
        catchUp();
    }

    /// Until everything that was asked so far has been answered, and what those answers ask.
    static void catchUp()
    {
        for (int round = 0; round < 2; ++round) {
            settle();
            // The connection ends with ear at the end of the round, so that no later answer writes
            // to an isAnswered that is gone.
            QObject ear;
            bool isAnswered = false;
            QObject::connect(WqConfCtrl::Instance(), &WqConfCtrl::sig_onConfCalendarPreview, &ear,
                             [&] { isAnswered = true; });
            // This request goes out behind the earlier ones, so its answer serves as the sign that
            // theirs have come.
            emit WqConfCtrl::Instance()->sig_confCalendarPreview(0, 1, appContext()->currentUserID());
            ASSERT_TRUE(waitFor([&] { return isAnswered; }));
        }
        settle();
    }

    /// Conferences of Anna's, one a day from a hundred days on, named "c0", "c1" ...
    void planMany(int count)
    {
        const qint64 first = QDateTime::currentDateTime().addDays(100).toMSecsSinceEpoch();
        for (int i = 0; i < count; ++i) {
            planNow(service, "c" + std::to_string(i), "u-anna",
                    {{"startTime", first + i * 86'400'000LL}, {"roomId", "r-anna"}});
        }
    }

    static ConfSideTrvw* tree() { return shown<ConfSideTrvw>(); }
    static QStringList ids() { return rowsOf(*tree()->model(), ConfSideTreeModel::Role_Id); }
    static void click(const char* button) { shown<QAbstractButton>(button)->click(); }

    static QString text(const char* label)
    {
        const QLabel* found = shown<QLabel>(label);
        return found ? found->text() : QString();
    }

    static QModelIndex rowOf(const char* kind, const QString& id)
    {
        // The cast holds only while the tree shows the model itself, with no proxy in between.
        return static_cast<ConfSideTreeModel*>(tree()->model())->find(kind, id);
    }

    static void choose(const char* kind, const QString& id)
    {
        ASSERT_TRUE(rowOf(kind, id).isValid()) << id.toStdString();
        tree()->setCurrentIndex(rowOf(kind, id));
        ASSERT_TRUE(waitFor([&] { return appContext()->getCurShowDetailId() == id; }));
        catchUp();
    }
};
