#pragma once

#include "tools/plaintext.h"

#include <QJsonArray>
#include <QJsonObject>
#include <QString>
#include <QStringList>
#include <variant>

/// Typed reading of a JSON object that comes from outside: a member that is missing, of another type or out of range
/// gives the default.
class JsonReader
{
public:
    JsonReader(const QJsonObject& object)
        : m_object(object)
    {
    }
    /// Reads nothing from a text that holds no object.
    static JsonReader fromText(const QString& text);

    const QJsonObject& toObject() const { return m_object; }
    bool isEmpty() const { return m_object.isEmpty(); }
    bool has(const char* name) const { return m_object.contains(QLatin1String(name)); }
    bool isText(const char* name) const { return value(name).isString(); }

    QString text(const char* name, const QString& fallback = {}) const;
    bool flag(const char* name, bool fallback = false) const;
    double number(const char* name, double fallback = 0) const;
    /// A whole number of 32 bits; a fraction counts as another type.
    int integer(const char* name, int fallback = 0) const;
    /// A number, cut toward zero.
    qint64 integer64(const char* name, qint64 fallback = 0) const;
    /// A number, rounded, or a text or flag that stands for one.
    qint64 looseInteger64(const char* name, qint64 fallback = 0) const;

    JsonReader object(const char* name) const { return value(name).toObject(); }
    QJsonArray array(const char* name) const { return value(name).toArray(); }
    /// The array's texts; an element that isn't one is empty.
    QStringList texts(const char* name) const;

    /// The array's elements, each made into a record by the function.
    template<class Function>
    auto list(const char* name, Function make) const
    {
        QList<decltype(make(std::declval<JsonReader>()))> records;
        for (const QJsonValue& element : array(name)) {
            records.append(make(JsonReader(element.toObject())));
        }
        return records;
    }

    /// Cuts a number toward zero; one out of range gives the fallback.
    static qint64 whole(double number, qint64 fallback = 0);

private:
    QJsonValue value(const char* name) const { return m_object.value(QLatin1String(name)); }

    QJsonObject m_object;
};

/// What becomes of one member of a record's JSON.
enum class JsonUse {
    Both,   ///< Read, and always written.
    Filled, ///< Read, and written; an update leaves it out while it is empty or not above 0.
    ReadOnly,
    WriteOnly
};

/// One member of a record's JSON and the field that holds it.
template<class Fields>
struct JsonMember
{
    const char* name;
    std::variant<QString Fields::*, bool Fields::*, int Fields::*, double Fields::*, qint64 Fields::*,
                 QStringList Fields::*, QJsonArray Fields::*>
        field;
    JsonUse use = JsonUse::Both;
};

namespace JsonDetail {

inline void read(const JsonReader& json, const char* name, QString& value)
{
    value = asLongText(json.text(name));
}
inline void read(const JsonReader& json, const char* name, bool& value)
{
    value = json.flag(name);
}
inline void read(const JsonReader& json, const char* name, int& value)
{
    value = json.integer(name);
}
inline void read(const JsonReader& json, const char* name, double& value)
{
    value = json.number(name);
}
inline void read(const JsonReader& json, const char* name, qint64& value)
{
    value = json.looseInteger64(name);
}
inline void read(const JsonReader& json, const char* name, QStringList& value)
{
    value = json.texts(name);
}
inline void read(const JsonReader& json, const char* name, QJsonArray& value)
{
    value = json.array(name);
}

template<class T>
bool isFilled(const T& value)
{
    if constexpr (std::is_arithmetic_v<T>) {
        return value > 0;
    } else {
        return !value.isEmpty();
    }
}

inline QJsonValue toJson(const QStringList& texts)
{
    return QJsonArray::fromStringList(texts);
}
template<class T>
QJsonValue toJson(const T& value)
{
    return value;
}

} // namespace JsonDetail

/// Every member of the table replaces its field, also one that is missing.
template<class Fields, std::size_t Size>
void readMembers(const JsonReader& json, const JsonMember<Fields> (&table)[Size], Fields& fields)
{
    for (const JsonMember<Fields>& member : table) {
        if (member.use != JsonUse::WriteOnly) {
            std::visit([&](auto field) { JsonDetail::read(json, member.name, fields.*field); }, member.field);
        }
    }
}

enum class JsonForm { Whole, Update };

template<class Fields, std::size_t Size>
void writeMembers(QJsonObject& json, const JsonMember<Fields> (&table)[Size], const Fields& fields, JsonForm form)
{
    for (const JsonMember<Fields>& member : table) {
        if (member.use == JsonUse::ReadOnly) {
            continue;
        }
        std::visit(
            [&](auto field) {
                const auto& value = fields.*field;
                if (form == JsonForm::Whole || member.use != JsonUse::Filled || JsonDetail::isFilled(value)) {
                    json.insert(QLatin1String(member.name), JsonDetail::toJson(value));
                }
            },
            member.field);
    }
}
