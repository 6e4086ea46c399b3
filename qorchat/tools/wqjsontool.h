#pragma once

#include <QJsonArray>
#include <QJsonObject>
#include <QObject>

/// Reads JSON from files and texts. What is missing, broken or of another kind is empty.
class WqJsonTool : public QObject
{
    Q_OBJECT

public:
    explicit WqJsonTool(QObject* parent = nullptr);
    static WqJsonTool* Instance();

    QJsonObject file2JsonObj(const QString& path);
    QJsonArray file2JsonArr(const QString& path);
    /// The file's object as compact text.
    QString file2JsonStr(const QString& path);

    // Not used by the client itself.
    QJsonObject string2Json(const QString& text);
};
