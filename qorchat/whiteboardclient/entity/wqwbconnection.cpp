/*
 * Publishes changes of figures as JSON objects, or sends them as lines of text through write(),
 * and turns incoming messages into signals. The constructor registers the object as the client's
 * callback, so messages arrive through readyRead() and end in onReadyRead(), which also subscribes
 * to the channel.
 */
#include "whiteboardclient/entity/wqwbconnection.h"

#include "tools/jsonreader.h"

#include <QDebug>

WqWBConnection::WqWBConnection(QObject* parent)
    : QObject(parent)
{
    m_client.setPCallBack(this);
}

void WqWBConnection::addFigure(const QJsonObject& figure)
{
    publish({{"type", "add"}, {"figure", figure}});
}

void WqWBConnection::moveFigure(int globalId, const QJsonObject& figure)
{
    publish({{"type", "move"}, {"figure", figure}, {"globalId", globalId}});
}

void WqWBConnection::deleteFigure(const QJsonObject& figure)
{
    publish({{"type", "delete"}, {"figure", figure}});
}

void WqWBConnection::deleteFigure(int globalId)
{
    // write() adds no line feed, so the text brings its own.
    write(QString(R"({"type":"delete","global_id":%1})").arg(globalId) + '\n');
}

void WqWBConnection::clearFigure(int ownerId)
{
    write(QString(R"({"type":"clear","owner_id":%1})").arg(ownerId) + '\n');
}

void WqWBConnection::left()
{
    write(QString(R"({"type":"left"})") + '\n');
}

void WqWBConnection::publish(const QJsonObject& change)
{
    m_client.pub(WqCentrifugoClient::PUBLIC_CHANNEL, change);
}

void WqWBConnection::write(const QString& text)
{
    m_client.sentTextMsg(text);
}

void WqWBConnection::onConnected()
{
    qDebug() << "onConnected";
}

void WqWBConnection::onReadyRead(const QString& message)
{
    const QStringList lines = message.split('\n');
    const JsonReader push = JsonReader::fromText(lines.first());
    // A text with one line feed splits into two parts. With none, or with more, as when two
    // messages arrive together, nothing is handled.
    if (lines.size() != 2 || push.isEmpty()) {
        return;
    }
    // A reply carries the id of its command, and the one with id 1 starts the subscription.
    if (push.integer("id") == 1) {
        m_client.sub(WqCentrifugoClient::PUBLIC_CHANNEL);
    }
    // What a participant published lies two levels inside the result.
    const JsonReader change = push.object("result").object("data").object("data");
    const QString type = change.text("type");
    const int globalId = change.integer("globalId");
    const QJsonObject figure = change.object("figure").toObject();
    if (type == "add") {
        emit sig_figureAdded(globalId, figure);
    } else if (type == "move") {
        emit sig_figureMoved(globalId, figure);
    } else if (type == "delete") {
        emit sig_figureDeleted(globalId, figure);
    } else if (type == "clear") {
        emit sig_figureCleared(change.integer("owner_id"));
    } else {
        qDebug() << "unknown type of change" << type;
    }
}
