/*
 * Turns files and texts into JSON objects and arrays. Both sources end in one parser, which logs
 * broken text and yields a null document, so callers get an empty object or array instead of an
 * error.
 */
#include "tools/wqjsontool.h"

#include <QDebug>
#include <QFile>
#include <QJsonDocument>

namespace {

QJsonDocument parse(const QByteArray& text)
{
    QJsonParseError error;
    const QJsonDocument document = QJsonDocument::fromJson(text, &error);
    if (error.error != QJsonParseError::NoError) {
        qDebug() << "json error!";
    }
    return document;
}

QJsonDocument read(const QString& path)
{
    QFile file(path);
    if (!file.open(QIODevice::ReadOnly)) {
        qDebug() << "could't open projects json";
        return {};
    }
    return parse(file.readAll());
}

} // namespace

WqJsonTool::WqJsonTool(QObject* parent)
    : QObject(parent)
{
}

WqJsonTool* WqJsonTool::Instance()
{
    static auto& tool = *new WqJsonTool; // Threads may use it to the very end.
    return &tool;
}

QJsonObject WqJsonTool::file2JsonObj(const QString& path)
{
    return read(path).object();
}

QJsonArray WqJsonTool::file2JsonArr(const QString& path)
{
    return read(path).array();
}

QString WqJsonTool::file2JsonStr(const QString& path)
{
    // A missing or broken file gives "{}", not an empty string, because an empty object still
    // makes an object document.
    return QJsonDocument(file2JsonObj(path)).toJson(QJsonDocument::Compact);
}

QJsonObject WqJsonTool::string2Json(const QString& text)
{
    return parse(text.toUtf8()).object();
}
