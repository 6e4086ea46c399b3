#pragma once

#include <QFutureWatcher>
#include <QJsonArray>
#include <QObject>
#include <QString>
#include <QtConcurrent>

/// Which tenants an account, a domain or a conference belongs to.
struct TenantAnswer
{
    int result = 0; ///< An SDK result.
    QJsonArray tenants;
    QString error;
};

/// Asks the service, and waits for its answer: for a background thread. The type is "ACCOUNT", "DOMAINNAME" or
/// "DIALNUMBER". A good answer holds at least one tenant.
TenantAnswer lookUpTenants(const char* type, const QString& value);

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
