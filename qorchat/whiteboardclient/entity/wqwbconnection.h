#pragma once

#include "whiteboardclient/control/wqcentrifugoclient.h"

/// Passes changes of figures directly between the participants, on the channel "public". The whiteboard's window
/// doesn't use it: it shares through the service's records.
class WqWBConnection : public QObject, public CallBack
{
    Q_OBJECT

public:
    explicit WqWBConnection(QObject* parent = nullptr);

    void addFigure(const QJsonObject& figure);
    void moveFigure(int globalId, const QJsonObject& figure);
    void deleteFigure(const QJsonObject& figure);
    /// A line of text, not a command.
    void left();
    void write(const QString& text);

    void readyRead(const QString& message) override { onReadyRead(message); }
    void onConnected() override;

    // Not used by the client itself.
    /// Keeps the name under which the user takes part.
    void join(const QString& name) { m_name = name; }
    /// These two are lines of text, too.
    void deleteFigure(int globalId);
    void clearFigure(int ownerId);

signals:
    void sig_figureAdded(int globalId, const QJsonObject& figure);
    void sig_figureMoved(int globalId, const QJsonObject& figure);
    void sig_figureDeleted(int globalId, const QJsonObject& figure);
    void sig_figureCleared(int ownerId);

private:
    /// Takes one line of JSON with its line feed, and nothing else.
    void onReadyRead(const QString& message);
    void publish(const QJsonObject& change);

    QString m_name;
    WqCentrifugoClient m_client;
};
