/*
 * Puts the texts of one language into the items of a local schema file, then overlays values from
 * a second JSON document. mergeSchema() parses those values first, then calls translateSchema()
 * and goes over the items in the text it returns. Both steps match an item to its counterpart
 * through entryFor(). Parsing doesn't throw, so a failure travels as an empty string up to the
 * final result.
 */
#include "provisioning/provisioninterface.h"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <QDebug>
#include <QFile>

namespace {

using Json = nlohmann::json;

/// The documents may hold secrets: none of their texts is logged.
Json parsed(const std::string& text, const char* complaint)
{
    Json document = Json::parse(text, nullptr, false);
    if (document.is_discarded()) {
        qCritical() << "[ERROR]" << complaint << text.size() << "bytes";
    }
    return document;
}

/// Null where there is none.
Json member(const Json& object, const std::string& name)
{
    // The const operator[] must not meet an absent key. contains() is false for anything but an
    // object, so a discarded document gives null too.
    return object.contains(name) ? object[name] : Json();
}

/// What the table holds under the item's key.
const Json* entryFor(const Json& item, const Json& table)
{
    // The pointer leads into the table and is valid only as long as that is.
    const Json key = member(item, "key");
    return key.is_string() && table.contains(key.get<std::string>()) ? &table[key.get<std::string>()] : nullptr;
}

// An enumeration goes before a range and admits only strings. A range needs both numbers and
// excludes them: with min 1 and max 10, 2 passes, but 1 and 10 don't.
bool accepts(const Json& item, const Json& value)
{
    if (!item.contains("constrants")) {
        return true;
    }
    const Json& constraints = item["constrants"];
    if (constraints.contains("enum")) {
        const Json& allowed = constraints["enum"];
        return allowed.is_array() && value.is_string() && std::count(allowed.begin(), allowed.end(), value) > 0;
    }
    const Json least = member(constraints, "min");
    const Json most = member(constraints, "max");
    return least.is_number() && most.is_number() && value.is_number() && least < value && value < most;
}

} // namespace

ProvisionInterface* ProvisionInterface::instance()
{
    static ProvisionInterface ins;
    return &ins;
}

std::string ProvisionInterface::mergeSchema(const std::string& serverSchema, const std::string& clientSchemaPath,
                                            const std::string& sysLang) const
{
    const Json values = parsed(serverSchema, "serverSchema is invalid:");
    const std::string translated = values.is_discarded() ? std::string() : translateSchema(clientSchemaPath, sysLang);
    if (translated.empty()) {
        return {};
    }
    Json items = Json::parse(translated);
    qDebug() << "Number of items in Data:" << items.size();
    for (Json& item : items) {
        if (const Json* value = entryFor(item, values)) {
            // A refused value leaves the item's own, or an empty text. item.value() needs an
            // object, which the key found by entryFor() proves.
            item["value"] = accepts(item, *value) ? *value : item.value("value", Json(""));
        }
    }
    return items.dump();
}

std::string ProvisionInterface::translateSchema(const std::string& clientSchemaPath, const std::string& sysLang) const
{
    std::string translationPath = clientSchemaPath;
    replace_str(translationPath, "client-provision", "client-provision-translate");
    Json items = member(parsed(readFileIntoString(clientSchemaPath), "clientSchema is invalid:"), "schema");
    const Json languages = member(parsed(readFileIntoString(translationPath), "translateFile is invalid:"), "resource");
    qDebug() << "translateSchema"
             << "sysLang=" << sysLang.c_str();
    if (!items.is_array() || !languages.contains(sysLang)) {
        return {};
    }
    for (Json& item : items) {
        if (const Json* texts = entryFor(item, languages[sysLang]); texts && texts->is_object()) {
            // A text that the translation lacks becomes null, even over one from the schema file.
            item["label"] = member(*texts, "label");
            item["category"] = member(*texts, "category");
        }
    }
    return items.dump();
}

std::string ProvisionInterface::readFileIntoString(const std::string& path) const
{
    QFile file(QString::fromStdString(path));
    return file.open(QIODevice::ReadOnly) ? file.readAll().toStdString() : std::string();
}

void replace_str(std::string& text, const std::string& from, const std::string& to)
{
    // Going on behind the inserted text ends the loop even if "to" contains "from": after
    // "client-provision" at 0 has become "client-provision-translate", the search resumes at 26.
    for (auto at = text.find(from); !from.empty() && at != std::string::npos; at = text.find(from, at + to.size())) {
        text.replace(at, from.size(), to);
    }
}
