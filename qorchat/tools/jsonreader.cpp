/*
 * Looks up members by name and converts each with Qt's own checks, so that a wrong type gives the
 * caller's fallback and nothing throws. Numbers for the 64-bit readers pass through whole(), which
 * guards the step from double to integer.
 */
#include "tools/jsonreader.h"

#include <cmath>
#include <QJsonDocument>

JsonReader JsonReader::fromText(const QString& text)
{
    return QJsonDocument::fromJson(text.toUtf8()).object();
}

QString JsonReader::text(const char* name, const QString& fallback) const
{
    return value(name).toString(fallback);
}

bool JsonReader::flag(const char* name, bool fallback) const
{
    return value(name).toBool(fallback);
}

double JsonReader::number(const char* name, double fallback) const
{
    return value(name).toDouble(fallback);
}

int JsonReader::integer(const char* name, int fallback) const
{
    return value(name).toInt(fallback);
}

qint64 JsonReader::integer64(const char* name, qint64 fallback) const
{
    return whole(number(name, double(fallback)), fallback);
}

qint64 JsonReader::looseInteger64(const char* name, qint64 fallback) const
{
    const QJsonValue found = value(name);
    switch (found.type()) {
    case QJsonValue::Double:
        // Rounded before the range check: 2.5 gives 3 here, but 2 in integer64().
        return whole(std::round(found.toDouble()), fallback);
    case QJsonValue::Bool:
        return found.toBool();
    case QJsonValue::String: {
        bool isNumber = false;
        // A text never becomes a double, so it keeps all 64 bits; "2.5" or an empty text gives the
        // fallback.
        const qint64 number = found.toString().toLongLong(&isNumber);
        return isNumber ? number : fallback;
    }
    default:
        return fallback;
    }
}

QStringList JsonReader::texts(const char* name) const
{
    QStringList found;
    for (const QJsonValue& element : array(name)) {
        found += element.toString();
    }
    return found;
}

qint64 JsonReader::whole(double number, qint64 fallback)
{
    constexpr double limit = 9007199254740992.0; // 2^53: JSON is exact up to here, and sums of a few can't overflow
    // The check has to come before the cast, which is undefined for a double beyond qint64. NaN
    // fails the comparison and gives the fallback too.
    return std::abs(number) <= limit ? static_cast<qint64>(number) : fallback;
}
