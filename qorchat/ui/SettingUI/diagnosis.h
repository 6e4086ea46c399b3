#pragma once

#include <chrono>
#include <QMap>
#include <QNetworkAccessManager>

/// Tries a deployment's server and, if it answers, one by one the addresses that it lists. Deleting it ends that.
class Diagnosis : public QObject
{
    Q_OBJECT

public:
    static constexpr std::chrono::seconds PROBE_LIMIT{10};

    Diagnosis(const QString& server, QObject* parent);

signals:
    /// Results come in the order of the names.
    void sig_named(QString name);
    void sig_probed(bool passed);
    void sig_finished();

private:
    void diagnose(const QString& url, void (Diagnosis::*next)(bool passed));
    void onServerProbed(bool passed);
    void on_getDiagnoseUrl(const QByteArray& list);
    void onEntryProbed(bool passed);
    void probeNext();

    QNetworkAccessManager m_network;
    const QString m_server;
    QMap<QString, QString> m_diagnoseUrls; ///< Still to be tried, with their names.
};
