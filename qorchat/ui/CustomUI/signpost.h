#pragma once

#include <QTcpServer>
#include <QUrl>

class QTcpSocket;

/// Leads the user's browser to an address that holds a secret. Every account on the computer can read what a program is
/// started with, so that names a page of this process, which leads on, but only a program of this user. A private file
/// would do for some browsers, but one in a sandbox sees few folders.
///
/// Deletes itself after a minute.
class Signpost : public QTcpServer
{
    Q_OBJECT

public:
    explicit Signpost(const QUrl& target);

    /// What to start the browser with; empty if nothing can listen.
    QUrl address() const;

signals:
    void sig_notVisited();

private:
    void receive(QTcpSocket* visitor);
    void answer(QTcpSocket* visitor);

    const QByteArray m_target;
    const QByteArray m_path; ///< Unguessable, for the pages of other sites in the same browser.
    bool m_isVisited = false;
};
