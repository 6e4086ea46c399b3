#pragma once

#include "tools/jsonreader.h"

#include <functional>
#include <QNetworkAccessManager>
#include <QNetworkReply>

/// One transfer over the service's storage: a series of requests, one at a time, that ends exactly once.
class StorageTask : public QObject
{
    Q_OBJECT

public:
    ~StorageTask() override;

    /// How long a request may be silent before it fails.
    static void setSilenceLimit(int milliseconds);

protected:
    struct Error
    {
        QString type;
        QString text;
    };

    /// Each network runs a thread of its own, so whoever has many tasks gives them one.
    explicit StorageTask(QObject* parent, QNetworkAccessManager* network = nullptr);

    /// The id fills the path's "%1", as one segment. The sign-in token goes to the service's host alone.
    static QNetworkRequest request(const char* path, const QString& id);
    static QNetworkRequest jsonRequest(const char* path, const QString& id);
    static bool hasSucceeded(const QNetworkReply& reply);
    /// What the service says in a refusal, else the fallback.
    static Error errorIn(const QByteArray& body, const Error& fallback);

    /// Makes the reply the one under way. The step follows its end, unless it is aborted.
    void follow(QNetworkReply* reply, const std::function<void(QNetworkReply&)>& step);
    /// The same for a JSON answer: the step gets the "data" of a success, and anything else fails.
    void followAnswer(QNetworkReply* reply, const Error& fallback, const std::function<void(const JsonReader&)>& step);
    void abort();
    virtual void fail(const Error& error) = 0;

    QNetworkAccessManager& m_network;

private:
    QNetworkReply* m_reply = nullptr;
};
