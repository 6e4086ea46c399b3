/*
 * Builds and reads the JSON texts of the service's requests and answers; restCall() gives an
 * object that can go into methodCall()'s parameters.
 */
#include "whiteboardclient/wqwhiteboardtools.h"

#include <QJsonDocument>

namespace WqWhiteboardTools {

QJsonObject stringToJson(const QString& text)
{
    return QJsonDocument::fromJson(text.toUtf8().constData()).object();
}

QString jsonToString(const QJsonObject& object)
{
    return QString::fromUtf8(QJsonDocument(object).toJson(QJsonDocument::Compact));
}

QString methodCall(const QString& id, const QJsonArray& params)
{
    return jsonToString({{"id", id}, {"msg", "method"}, {"method", "quivvel"}, {"params", params}});
}

QJsonObject restCall(const QString& verb, const QString& path, const QJsonObject& payload)
{
    // The payload goes in as text, so its quotes are escaped when methodCall() writes the whole.
    return {{"type", verb}, {"url", "/api/quivvel/chatmgr/1.0/whiteboard/" + path}, {"payload", jsonToString(payload)}};
}

} // namespace WqWhiteboardTools
