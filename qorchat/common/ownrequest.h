#pragma once

#include <QJsonObject>
#include <QObject>

/// The request for whose answer a window waits. Its tag goes with it to the service and comes back with the answer:
/// neither what another window has asked counts, nor what this one has asked before.
class OwnRequest : public QObject
{
    Q_OBJECT

public:
    explicit OwnRequest(QObject* parent);

    /// The tag for the next request.
    unsigned int begin();
    /// The answer doesn't count any more.
    void drop() { m_tag = 0; }
    bool isUnderWay() const { return m_tag != 0; }
    bool hasTag(unsigned int tag) const { return isUnderWay() && tag == m_tag; }

signals:
    // One of them, after the signals that bring what the answer holds.
    void sig_done(QJsonObject result);
    /// Nobody has answered: the service may have done it all the same.
    void sig_lost();
    void sig_refused(QString type);

private:
    void end(unsigned int tag, bool isDone, const QJsonObject& result);

    unsigned int m_tag = 0;
};
