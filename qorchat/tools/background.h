#pragma once

#include <QFutureWatcher>
#include <QObject>
#include <QtConcurrentRun>

/// Runs the work on a background thread and hands its result to the receiver's thread, unless the receiver has gone.
template<class Work, class Done>
void inBackground(QObject* receiver, const Work& work, const Done& done)
{
    using Watcher = QFutureWatcher<decltype(work())>;
    auto* watcher = new Watcher(receiver);
    QObject::connect(watcher, &Watcher::finished, receiver, [watcher, done] {
        watcher->deleteLater();
        done(watcher->result());
    });
    watcher->setFuture(QtConcurrent::run(work));
}
