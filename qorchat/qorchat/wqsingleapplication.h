#pragma once

#include <QApplication>
#include <QLocalServer>

/// The client's application object. It takes links from the desktop and from a second start of the program:
///
///     setApplicationIdentity();
///     WqSingleApplication application(argc, argv, instanceNames().server);
///     if (application.handOver(link) == WqSingleApplication::Start::HandedOver) {
///         return 0;
///     }
class WqSingleApplication : public QApplication
{
    Q_OBJECT

public:
    /// The key names the local server on which running clients take messages.
    WqSingleApplication(int& argc, char** argv, QString key);
    ~WqSingleApplication() override;

    /// Alone: this is the one client from now on, and takes what later starts hand over. HandedOver: another one runs
    /// with these settings, has been raised and given the link. Blocked: it doesn't answer, and doesn't end either.
    enum class Start { Alone, HandedOver, Blocked };
    Start handOver(const QString& link);

    /// Gives one message to the running client: "new instances" raises it, anything else is a link. True once that has
    /// taken it, for which it has ten seconds.
    bool sendMessage(const QString& message);

    /// Takes no more messages: whoever starts the program now waits until this process has ended.
    void clean();

    bool eventFilter(QObject* watched, QEvent* event) override;

    // Not used by the client itself.
    /// Always false: handOver() tells.
    bool isRunning() const { return false; }

signals:
    void messageAvailable(QString message);

public slots:
    void receiveMessage();

private:
    void handle(const QString& message);

    QString m_instanceKey;
    QLocalServer m_localServer;
    bool m_isStray = false; ///< Whether the second half of a double click falls on what the first one wasn't meant for.
    const QWidget* m_pressed = nullptr; ///< The window or part of it that was clicked last. It may be gone.
};
