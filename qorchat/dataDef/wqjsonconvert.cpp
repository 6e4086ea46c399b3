/*
 * Converts JSON text to persons, rooms or objects, and JSON values to text. Both list readers go
 * through forEachElement, which parses the text and hands over the elements of one named array;
 * they append to the caller's list and only log a warning when the text isn't JSON.
 */
#include "dataDef/wqjsonconvert.h"

#include <QDebug>
#include <QJsonDocument>

namespace {

/// Hands over each element of the array as an object; false when the text isn't JSON.
template<class Function>
bool forEachElement(const QString& text, const char* arrayName, Function take)
{
    // Broken text gives a null document, whose object and array are empty, so the loop doesn't
    // run. Valid JSON without the array also yields nothing, but returns true.
    const QJsonDocument document = QJsonDocument::fromJson(text.toUtf8());
    for (const QJsonValue& element : document.object().value(QLatin1String(arrayName)).toArray()) {
        // An element that isn't an object arrives as an empty one.
        take(element.toObject());
    }
    return !document.isNull();
}

} // namespace

void WqJsonConvert::toWqUserList(const QString& text, QList<WqPerson>& users)
{
    const bool isJson = forEachElement(text, "users", [&users](const QJsonObject& json) {
        WqPerson person;
        person.parse(json);
        if (!person.getUserName().isEmpty()) {
            users.append(person);
        }
    });
    if (!isJson) {
        qWarning() << "toWqUserList failed";
    }
}

void WqJsonConvert::ToWqBelongRoom(const QString& text, QList<WqRoom>& rooms)
{
    const bool isJson = forEachElement(text, "result", [&rooms](const QJsonObject& json) {
        WqRoom room;
        room.parse(json);
        rooms.append(room);
    });
    if (!isJson) {
        qWarning() << "ToWqBelongRoom json decode failed";
    }
}

QString WqJsonConvert::QJsonToString(const QJsonObject& json)
{
    return QString::fromUtf8(QJsonDocument(json).toJson(QJsonDocument::Compact));
}

QString WqJsonConvert::QJsonToString(const QJsonArray& json)
{
    return QString::fromUtf8(QJsonDocument(json).toJson(QJsonDocument::Compact));
}

QJsonObject WqJsonConvert::stringToObject(const QString& text)
{
    // Broken text and "{}" give the same empty object, so callers can't tell them apart by the
    // result.
    return QJsonDocument::fromJson(text.toUtf8()).object();
}
