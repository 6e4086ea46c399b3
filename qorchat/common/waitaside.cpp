#include "common/waitaside.h"

#include <memory>
#include <QThread>

namespace {

constexpr int PATIENCE_MS = 100; ///< After which the caller's thread looks whether it is to end.

} // namespace

void waitAside(const std::function<void()>& work)
{
    const std::unique_ptr<QThread> thread(QThread::create(work));
    thread->start();
    while (!thread->wait(PATIENCE_MS)) {
        if (QThread::currentThread()->isInterruptionRequested()) {
            thread->quit();
        }
    }
}
