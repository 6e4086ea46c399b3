#pragma once

#include "dataDef/wqperson.h"
#include "dataDef/wqroom.h"

#include <QJsonArray>
#include <QJsonObject>

/// JSON text to records and back.
class WqJsonConvert
{
public:
    WqJsonConvert() = delete;

    /// Compact text.
    static QString QJsonToString(const QJsonObject& json);
    /// Empty when the text holds no object.
    static QJsonObject stringToObject(const QString& text);

    // Not used by the client itself.
    /// Appends the persons of the text's "users"; one without a user name is left out.
    static void toWqUserList(const QString& text, QList<WqPerson>& users);
    /// Appends the rooms of the text's "result".
    static void ToWqBelongRoom(const QString& text, QList<WqRoom>& rooms);
    static QString QJsonToString(const QJsonArray& json);
};
