#pragma once

#include <QFutureWatcher>
#include <QObject>
#include <QtConcurrentRun>
#include <QThreadPool>

/// Runs the work on a background thread and hands its result to the receiver's thread, unless the receiver has gone.
/// What may take very long needs a pool of its own, or everybody else's work waits for it.
template<class Work, class Done>
void inBackground(QObject* receiver, const Work& work, const Done& done,
                  QThreadPool* pool = QThreadPool::globalInstance())
{
    using Watcher = QFutureWatcher<decltype(work())>;
    auto* watcher = new Watcher(receiver);
    QObject::connect(watcher, &Watcher::finished, receiver, [watcher, done] {
        watcher->deleteLater();
        done(watcher->result());
    });
    watcher->setFuture(QtConcurrent::run(pool, work));
}
