#pragma once

#include "whiteboardclient/control/wqcentrifugoclient.h"

/// Passes changes of figures directly between the participants, on the channel "public". The whiteboard's window
/// doesn't use it: it shares through the service's records.
class WqWBConnection : public QObject, public CallBack
{
    Q_OBJECT

public:
    explicit WqWBConnection(QObject* parent = nullptr);

    /// Keeps the name under which the user takes part.
    void join(const QString& name) { m_name = name; }

    void addFigure(const QJsonObject& figure);
    void moveFigure(int globalId, const QJsonObject& figure);
    void deleteFigure(const QJsonObject& figure);
    // These three are lines of text, not commands.
    void deleteFigure(int globalId);
    void clearFigure(int ownerId);
    void left();
    void write(const QString& text);

    void readyRead(const QString& message) override { onReadyRead(message); }
    void onConnected() override;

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
