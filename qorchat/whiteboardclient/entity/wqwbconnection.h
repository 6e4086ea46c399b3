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
    // These three are lines of text, not commands.
    void deleteFigure(int globalId);
    void clearFigure(int ownerId);
    void left();
    void write(const QString& text);

    /// Takes one line of JSON with its line feed, and nothing else.
    void readyRead(const QString& message) override;
    void onConnected() override;

signals:
    void sig_figureAdded(int globalId, const QJsonObject& figure);
    void sig_figureMoved(int globalId, const QJsonObject& figure);
    void sig_figureDeleted(int globalId, const QJsonObject& figure);
    void sig_figureCleared(int ownerId);

private:
    void publish(const QJsonObject& change);

    WqCentrifugoClient m_client;
};
