/*
 * GoogleTest finds these overloads through their argument types, as Qt's classes and the functions
 * all stand in the global namespace.
 */
#pragma once

// How a failed test shows Qt's values.

#include <ostream>
#include <QJsonDocument>
#include <QJsonObject>
#include <QStringList>

inline void PrintTo(const QString& text, std::ostream* out)
{
    *out << '"' << text.toStdString() << '"';
}

inline void PrintTo(const QStringList& texts, std::ostream* out)
{
    // The joint closes one quote and opens the next: a and b print as "a", "b".
    PrintTo(texts.join("\", \""), out);
}

inline void PrintTo(const QJsonObject& json, std::ostream* out)
{
    *out << QJsonDocument(json).toJson().toStdString();
}
