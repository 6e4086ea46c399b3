/*
 * Flattens nested JSON categories into one map of items under dotted keys. Each document goes
 * through readDocument() to recursiveLookup(), which walks the levels and carries the key and
 * label prefixes down, while insertItem() turns each leaf into a SchemaItem. Documents are read in
 * the order given into the same map. Input that can't be parsed, or has no "schema", adds nothing
 * and leaves what is there.
 */
#include "provisioning/wqprovision.h"

#include <limits>
#include <nlohmann/json.hpp>
#include <QDebug>

// nlohmann-json, since it tells whole numbers from others.

namespace {

using Json = nlohmann::json;
using Items = QMap<QString, SchemaItem>;

/// The text of a member; a null text where there is none.
QString textOf(const Json& object, const char* name)
{
    const auto member = object.is_object() ? object.find(name) : object.end();
    return member != object.end() && member->is_string() ? QString::fromStdString(member->get<std::string>())
                                                         : QString();
}

// Unlike textOf(), this takes a member of any type in its JSON form: the number 5 gives 5, but a
// string keeps its quotation marks. The caller must pass an object.
QString compactTextOf(const Json& object, const char* name)
{
    const auto member = object.find(name);
    return member == object.end() ? QString() : QString::fromStdString(member->dump());
}

Constrants constrantsOf(const Json& json)
{
    Constrants constrants;
    const auto enumeration = json.find("enum");
    // Three outcomes: without "enum" it is a range, whose absent ends stay null; an array gives
    // its strings and skips other elements; an "enum" of another type leaves the type at -1.
    if (enumeration == json.end()) {
        constrants.type = 0;
        constrants.min = compactTextOf(json, "min");
        constrants.max = compactTextOf(json, "max");
    } else if (enumeration->is_array()) {
        constrants.type = 0;
        for (const Json& element : *enumeration) {
            if (element.is_string()) {
                constrants.enumeration.append(QString::fromStdString(element.get<std::string>()));
            }
        }
    }
    return constrants;
}

QVariant valueOf(const Json& json)
{
    if (json.is_number_integer()) {
        // Both ends of what an int holds, whatever the number's own type.
        const double number = json.get<double>();
        // A double holds every int exactly, so the comparison is reliable at both ends: 2147483647
        // stays an int, while 2147483648 becomes a float and may lose digits.
        const bool fits = number >= std::numeric_limits<int>::min() && number <= std::numeric_limits<int>::max();
        return fits ? QVariant(json.get<int>()) : QVariant(static_cast<float>(number));
    }
    if (json.is_number()) {
        return json.get<float>();
    }
    if (json.is_boolean()) {
        return json.get<bool>();
    }
    // Null, arrays and objects give an invalid QVariant, which differs from the empty text that
    // getValue() returns for an unknown key.
    return json.is_string() ? QVariant(QString::fromStdString(json.get<std::string>())) : QVariant();
}

void insertItem(Items& items, const QString& key, const QString& category, const Json& json)
{
    SchemaItem item;
    item.key = key;
    item.category = category;
    item.label = textOf(json, "label");
    item.type = textOf(json, "type");
    if (json.is_object()) {
        if (const auto constrants = json.find("constrants"); constrants != json.end() && constrants->is_object()) {
            item.constrants = constrantsOf(*constrants);
        }
        if (const auto value = json.find("value"); value != json.end()) {
            item.value = valueOf(*value);
        }
    }
    // An item already under this key is replaced as a whole: its old label or constraints don't
    // survive if the later document leaves them out.
    items.insert(key, item);
}

/// Reads the categories of one level. The prefixes are empty or end with a dot.
void recursiveLookup(Items& items, const Json& level, const QString& keyPrefix, const QString& labelPrefix)
{
    if (!level.is_object()) {
        return;
    }
    for (const auto& [name, category] : level.items()) {
        if (!category.is_object()) {
            continue;
        }
        // A category "IM" with the label "Chat" and a member "enableIM" gives the key
        // "IM.enableIM" and the category text "Chat".
        const QString key = keyPrefix + QString::fromStdString(name) + '.';
        const QString label = textOf(category, "label");
        QString path = labelPrefix + label;
        // An empty label below "Chat." would otherwise leave the dot at the end.
        if (path.endsWith('.')) {
            path.chop(1);
        }
        for (const auto& [member, value] : category.items()) {
            if (member == "label") {
                continue;
            }
            // "dir" holds the next level and doesn't appear in keys: "size" in a category "Group"
            // under the "dir" of "IM" becomes "IM.Group.size". Any other member except "label" is
            // an item.
            if (member != "dir") {
                insertItem(items, key + QString::fromStdString(member), path, value);
            } else if (category.contains("label")) {
                recursiveLookup(items, value, key, labelPrefix + label + '.');
            } else {
                qCritical() << "[ERROR]"
                            << "can not find \"label\"" << QString::fromStdString(name);
                return;
            }
        }
    }
}

void readDocument(Items& items, const std::string& document)
{
    // With exceptions off, broken text gives a discarded value, which is no object and so is
    // passed over.
    const Json json = Json::parse(document, nullptr, false);
    if (json.is_object() && json.contains("schema")) {
        recursiveLookup(items, json["schema"], {}, {});
    }
}

} // namespace

WqProvision::WqProvision(const std::string& document)
{
    readDocument(m_items, document);
}

WqProvision::WqProvision(const QStringList& documents)
{
    for (const QString& document : documents) {
        readDocument(m_items, document.toStdString());
    }
}

QVariant WqProvision::getValue(const QString& key) const
{
    const auto item = m_items.find(key);
    return item == m_items.end() ? QVariant(QString("")) : item->value;
}

void WqProvision::printfKeys() const
{
    for (const SchemaItem& item : m_items) {
        qDebug() << item.key;
    }
}

WqProvision ProvisionHandler::provisionVerify(const std::map<std::string, std::string>&,
                                              const WqProvision& provision) const
{
    return provision;
}
