/*
 * Turns connect, subscribe and publish requests into JSON commands that share one envelope of id,
 * method and parameters, and hands each text to sentTextMsg(), which logs its length. In the other
 * direction, the two slots pass a connection or a message on to the callback, if one is set.
 */
#include "whiteboardclient/control/wqcentrifugoclient.h"

#include "whiteboardclient/wqwhiteboardtools.h"

#include <QDebug>
#include <QMessageAuthenticationCode>

namespace {

// The ids are fixed for each kind of command, so two publishes both carry id 4 and can't be told
// apart by it.
enum Method { Connect = 0, Subscribe = 1, Publish = 3 };
enum CommandId { ConnectId = 0, SubscribeId = 2, PublishId = 4 };

} // namespace

void WqCentrifugoClient::sendConnect()
{
    sentTextMsg(commonGen(ConnectId, Connect, {{"token", ""}, {"data", ""}, {"user", "virev"}}));
}

void WqCentrifugoClient::sub(const QString& channel)
{
    sentTextMsg(
        commonGen(SubscribeId, Subscribe,
                  {{"channel", channel}, {"token", ""}, {"recover", false}, {"seq", 0}, {"gen", 0}, {"epoch", ""}}));
}

void WqCentrifugoClient::pub(const QString& channel, const QJsonValue& data)
{
    sentTextMsg(commonGen(PublishId, Publish, {{"channel", channel}, {"data", data}}));
}

void WqCentrifugoClient::sentTextMsg(const QString& text)
{
    qDebug() << "sends" << text.size() << "characters";
}

QString WqCentrifugoClient::commonGen(int id, int method, const QJsonObject& params)
{
    return WqWhiteboardTools::jsonToString({{"id", id}, {"method", method}, {"params", params}});
}

QString WqCentrifugoClient::signatra(const QString& header, const QString& payload, const QString& secret)
{
    const auto part = [](const QString& text) { return text.toUtf8().toBase64(QByteArray::Base64UrlEncoding); };
    // Each part is encoded before the join, so a dot inside the header or payload can't be
    // mistaken for the separator.
    const QByteArray input = part(header) + '.' + part(payload);
    return QMessageAuthenticationCode::hash(input, secret.toUtf8(), QCryptographicHash::Sha256).toBase64();
}

void WqCentrifugoClient::slot_onconnect()
{
    qDebug() << "connectEd";
    // The callback is a plain pointer that isn't owned here. It must outlive its use or be set
    // back to null, in which case the notice is dropped.
    if (m_callBack) {
        m_callBack->onConnected();
    }
}

void WqCentrifugoClient::slot_onMessage(const QString& msg)
{
    qDebug() << "channel message of" << msg.size() << "characters";
    if (m_callBack) {
        m_callBack->readyRead(msg);
    }
}
